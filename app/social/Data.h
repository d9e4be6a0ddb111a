// A map of values that is kept in a property list. Nothing reaches the file before `save`.
#pragma once

#include "social/ValuePaths.h"

namespace WhApp::Social {

class Data : public ValueTree {
public:
    explicit Data(const std::string& file) : Data({}, file) {}
    // Starts with the map only where there is no such file yet.
    explicit Data(const ValueMap& map = {}, const std::string& file = {});

    bool save() const { return save(file_); }
    bool save(const std::string& file) const;
    void print() const;

private:
    std::string file_;
};

}  // namespace WhApp::Social
