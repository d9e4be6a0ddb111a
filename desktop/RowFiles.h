// A folder of JSON files that say something about paths: what a picture shows, what a sound says. A row's path may
// have blanks, which the row can use in turn: "{0}" takes anything but a "/", "{dog}" the names of that file's table
// "{dog}". The most exact path wins. content/pictures/README.md has examples.
#pragma once

#include <rapidjson/document.h>

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace desktop {

struct FoundRow {
    rapidjson::Document value;    // with its blanks filled in
    std::string pattern, source;  // the row's own path, and its file
    std::string fault;            // why a blank couldn't be filled
};

class RowFiles {
public:
    // `kind` names the files in the log: "picture".
    explicit RowFiles(std::string kind) : kind_(std::move(kind)) {}

    void read(const std::string& folder);
    // Also from JSON in memory; false when it had slips.
    bool add(std::string_view json, std::string_view source);

    // One line for each file that can't be read and each row that stands twice. They are logged as missing content.
    const std::vector<std::string>& slips() const { return slips_; }
    void noteSlip(std::string_view source, const std::string& what);

    std::optional<FoundRow> find(std::string_view path) const;
    // The paths of a file's rows, or of all, once for each name of their tables. Free blanks stay as they are.
    std::vector<std::string> paths(std::string_view source = {}) const;

private:
    struct Entry {
        std::string path, source;
        std::shared_ptr<const rapidjson::Document> file;  // which has its tables
        const rapidjson::Value* row;
    };
    void addRow(Entry entry);

    std::string kind_;
    std::vector<Entry> entries_;
    std::map<std::string, std::size_t, std::less<>> byPath_;  // a pattern's with the names that its blanks take
    std::vector<std::size_t> patterns_;
    std::vector<std::string> slips_;
};

// Puts in place of each "{...}" what `replacement` answers for it.
std::string replaceBlanks(std::string text, const std::function<std::string(const std::string&)>& replacement);
// A text as it is, anything else as JSON.
std::string textOf(const rapidjson::Value& value);

}  // namespace desktop
