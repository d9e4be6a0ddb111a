#include "social/Data.h"

#include <cstdio>

namespace WhApp::Social {

Data::Data(const ValueMap& map, const std::string& file) : file_(file) {
    getValue() = !file.empty() && files().exists(file) ? readPropertyList(file) : map;
}

bool Data::save(const std::string& file) const {
    const bool written = !file.empty() && writePropertyList(file, getValue().asMap());
    if (!written) log("Data::save: not written: " + file);
    return written;
}

void Data::print() const {
    std::printf("Data at %s:\n%s\n", file_.c_str(), getValue().description().c_str());
}

}  // namespace WhApp::Social
