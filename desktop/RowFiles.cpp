/*
 * Reads JSON files whose rows are keyed by paths, and answers a path with the row that fits it
 * most exactly. add parses a file and tells tables from rows, addRow files the rows under keys
 * that reveal duplicates, and find matches a path, copies the row and fills in its blanks. The
 * entries point into parsed documents that they share, so a document must stay unchanged once it
 * is read. Faults in the files are gathered as slips, while a blank that can't be filled is told
 * in the found row.
 */
#include "desktop/RowFiles.h"

#include "engine/system.h"

#include <rapidjson/error/en.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>

namespace desktop {

using rapidjson::Document;
using rapidjson::Value;

namespace {

using Blanks = std::map<std::string, std::string>;  // "{0}" → "12"
constexpr auto None = std::string::npos;
constexpr int DeepestValue = 8;  // rows are copied and filled by recursion

// The first "{...}" from there on; empty when there is none.
std::string_view nextBlank(std::string_view text, std::size_t from = 0) {
    // The search for "}" starts at the "{", so one that stands earlier doesn't count. Without a
    // "{" the second search starts past the end and finds nothing either.
    auto open = text.find('{', from), close = text.find('}', open);
    return close == None ? std::string_view() : text.substr(open, close - open + 1);
}

// "{0}" to "{9}" are free. "{12}" is not and needs a table of that name.
bool isFree(std::string_view blank) {
    return blank.size() == 3 && std::isdigit(static_cast<unsigned char>(blank[1]));
}

// Null when there is no such member, and also when the value is no object, as with a table that is
// a mere list. Of two members with the same name it finds the first.
const Value* memberOf(const Value& object, const std::string& key) {
    if (!object.IsObject()) return nullptr;
    auto member = object.FindMember(key.c_str());
    return member == object.MemberEnd() ? nullptr : &member->value;
}

// A table is a list of names, or an object that gives each name a meaning.
std::vector<std::string> namesOf(const Value& table) {
    // Names in a list go through textOf, so a number 3 there is the name "3". A value that is
    // neither list nor object gives no names, which add reports.
    std::vector<std::string> names;
    if (table.IsArray())
        for (const auto& name : table.GetArray()) names.push_back(textOf(name));
    if (table.IsObject())
        for (const auto& member : table.GetObject()) names.push_back(member.name.GetString());
    return names;
}

// Fits "ball_{0}.png" to "ball_12.png" and notes what stands in the blanks. A free one never holds a "/".
bool fits(std::string_view pattern, std::string_view path, const Value& tables, Blanks& blanks) {
    while (!pattern.empty() && pattern[0] != '{') {
        if (path.empty() || path[0] != pattern[0]) return false;
        pattern.remove_prefix(1);
        path.remove_prefix(1);
    }
    if (pattern.empty()) return path.empty();
    const std::string blank(nextBlank(pattern));
    auto goesOnWith = [&](const std::string& value) {
        if (!path.starts_with(value)) return false;
        // A blank that has its value already must take the same one again: "{0}/{0}.png" fits
        // "a/a.png" but not "a/b.png".
        auto [entry, isNew] = blanks.emplace(blank, value);
        if (entry->second == value && fits(pattern.substr(blank.size()), path.substr(value.size()), tables, blanks))
            return true;
        // Takes back just what this try has noted, so the next value starts clean. The iterator
        // outlives the inner calls, since a map's entries stay where they are.
        if (isNew) blanks.erase(entry);
        return false;
    };
    // Names are tried in the table's order. With "dog" and "dogfish", "dogfish.png" first takes
    // "dog", fails at "fish.png" against ".png", and goes on to "dogfish".
    if (const Value* table = memberOf(tables, blank)) return std::ranges::any_of(namesOf(*table), goesOnWith);
    // The shortest text first, and at least one character: "a_{0}_{1}.png" takes "a_b_c_d.png"
    // apart into "b" and "c_d".
    for (std::size_t length = 1; isFree(blank) && length <= path.size() && path[length - 1] != '/'; ++length)
        if (goesOnWith(std::string(path.substr(0, length)))) return true;
    return false;
}

// What "{0}", "{dog}" or "{dog.2}" stands for in a row. Column 0 of a table is the name itself.
Value meaningOf(const std::string& blank, const Value& tables, const Blanks& blanks, Document::AllocatorType& memory) {
    auto dot = blank.find('.');
    std::string name = dot == None ? blank : blank.substr(0, dot) + "}";
    auto column = rapidjson::SizeType(dot == None ? 1 : std::atoi(blank.c_str() + dot + 1));
    auto filled = blanks.find(name);
    // A row may use just the blanks of its own path; find turns the exception into the row's
    // fault.
    if (filled == blanks.end()) throw std::invalid_argument("its path has no blank " + name);
    const Value* table = memberOf(tables, name);
    const Value* meaning = table ? memberOf(*table, filled->second) : nullptr;
    if (!meaning || column == 0) return Value(filled->second.c_str(), memory);
    if (column > (meaning->IsArray() ? meaning->Size() : 1))
        throw std::invalid_argument("\"" + filled->second + "\" has nothing for " + blank);
    return Value(meaning->IsArray() ? (*meaning)[column - 1] : *meaning, memory);
}

// A text that is nothing but a blank takes the table's value as it is, be that a number or a pair.
void fill(Value& value, const Value& tables, const Blanks& blanks, Document::AllocatorType& memory) {
    if (value.IsArray())
        for (auto& item : value.GetArray()) fill(item, tables, blanks, memory);
    if (value.IsObject())
        for (auto& member : value.GetObject()) fill(member.value, tables, blanks, memory);
    if (!value.IsString()) return;
    std::string text = value.GetString();
    auto meaning = [&](const std::string& blank) { return meaningOf(blank, tables, blanks, memory); };
    if (!text.empty() && nextBlank(text) == text)
        value = meaning(text);
    else
        value.SetString(replaceBlanks(text, [&](const auto& blank) { return textOf(meaning(blank)); }).c_str(), memory);
}

// The count of levels also bounds this function's own recursion. With 1 level, {"a": 1} passes and
// {"a": {"b": 1}} doesn't.
bool isShallow(const Value& value, int levels) {
    auto below = [levels](const Value& item) { return levels > 0 && isShallow(item, levels - 1); };
    if (value.IsArray()) return std::all_of(value.Begin(), value.End(), below);
    return !value.IsObject() ||
           std::all_of(value.MemberBegin(), value.MemberEnd(), [&](const auto& member) { return below(member.value); });
}

// The pattern once for each choice of names from its tables.
std::vector<std::string> withTables(const std::string& pattern, const Value& tables) {
    std::string first;
    // Used here just to walk over the blanks: each is put back as it was, and the first that has a
    // table is noted.
    replaceBlanks(pattern, [&](const std::string& blank) {
        if (first.empty() && memberOf(tables, blank)) first = blank;
        return blank;
    });
    if (first.empty()) return {pattern};
    std::vector<std::string> paths;
    for (const std::string& name : namesOf(*memberOf(tables, first))) {
        // One table is filled in all its places, and the inner call takes the next. Two tables
        // with 2 and 3 names so give 6 paths; free blanks remain.
        std::string filled = replaceBlanks(pattern, [&](const auto& blank) { return blank == first ? name : blank; });
        std::ranges::move(withTables(filled, tables), std::back_inserter(paths));
    }
    return paths;
}

}  // namespace

std::string replaceBlanks(std::string text, const std::function<std::string(const std::string&)>& replacement) {
    std::size_t at = 0;
    for (auto blank = nextBlank(text); !blank.empty(); blank = nextBlank(text, at)) {
        // Goes on behind the text it has put in, so a replacement that holds a blank isn't
        // replaced again. withTables depends on this, as it answers blanks with themselves.
        at = std::size_t(blank.data() - text.data());
        std::string value = replacement(std::string(blank));
        text.replace(at, blank.size(), value);
        at += value.size();
    }
    return text;
}

std::string textOf(const Value& value) {
    if (value.IsString()) return value.GetString();
    rapidjson::StringBuffer text;
    rapidjson::Writer writer(text);
    value.Accept(writer);
    return text.GetString();
}

void RowFiles::read(const std::string& folder) {
    // With an error code, a folder that can't be opened gives no files rather than an exception.
    std::error_code none;
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, none))
        if (entry.path().extension() == ".json") files.push_back(entry.path());
    // The order in a folder is not defined, and addRow keeps the first of two equal rows. Sorting
    // makes that the same one everywhere.
    std::sort(files.begin(), files.end());
    for (const auto& file : files) {
        std::ifstream stream(file, std::ios::binary);
        // The source is the path within the folder, which is also what `paths` compares with.
        add(std::string(std::istreambuf_iterator<char>(stream), {}), file.lexically_relative(folder).string());
    }
}

void RowFiles::noteSlip(std::string_view source, const std::string& what) {
    slips_.push_back(kind_ + " file " + std::string(source) + ": " + what);
    engine::log("Missing content: " + slips_.back());
}

bool RowFiles::add(std::string_view json, std::string_view source) {
    using namespace rapidjson;
    // Some slips don't stop the reading, so the answer at the end comes from whether the list has
    // grown.
    const std::size_t slipsBefore = slips_.size();
    auto file = std::make_shared<Document>();
    // Parsed without recursion, as the depth is checked only afterwards and a deeply nested file
    // could otherwise use up the stack.
    file->Parse<kParseCommentsFlag | kParseTrailingCommasFlag | kParseIterativeFlag>(json.data(), json.size());
    if (file->HasParseError()) {
        // The parser tells an offset; the line is the number of line breaks before it, plus one.
        auto line = std::ranges::count(json.substr(0, file->GetErrorOffset()), '\n') + 1;
        noteSlip(source, "line " + std::to_string(line) + ": " + GetParseError_En(file->GetParseError()));
        return false;
    }
    if (!file->IsObject() || !isShallow(*file, DeepestValue)) {
        noteSlip(source, "it is no object of rows");
        return false;
    }
    for (const auto& member : file->GetObject()) {
        const std::string key = member.name.GetString();
        const Value& value = member.value;
        // A key that is nothing but a blank, such as "{dog}", is a table; "ball_{dog}.png" is a
        // row.
        if (nextBlank(key) == key) {
            std::vector<std::string> names = namesOf(value);
            auto hasBlank = [](const std::string& name) { return name.find('{') != None; };
            // A name with a "{" would be taken for a blank when a path filled with it is searched
            // again.
            if (names.empty() || std::ranges::any_of(names, hasBlank)) {
                noteSlip(source, "the table " + key + " needs plain names");
                return false;
            }
            // Lookups find the first table of a name, so one at another address is a repetition.
            if (memberOf(*file, key) != &value) noteSlip(source, "the table " + key + " stands twice");
        } else {
            addRow({key, std::string(source), file, &value});
        }
    }
    return slips_.size() == slipsBefore;
}

void RowFiles::addRow(Entry entry) {
    bool isPattern = false;
    std::string unknown;
    // Patterns are the same when their blanks take the same names.
    std::string key = replaceBlanks(entry.path, [&](const std::string& blank) {
        isPattern = true;
        const Value* table = memberOf(*entry.file, blank);
        if (!table && !isFree(blank)) unknown = blank;
        std::string names = "{";
        if (table)
            for (const std::string& name : namesOf(*table)) names += name + ",";
        return names + "}";
    });
    if (!unknown.empty()) return noteSlip(entry.source, entry.path + " has no table " + unknown);
    // The size is the index that the entry gets below. Indexes stay right when the vector grows,
    // where pointers to entries wouldn't. Of equal rows the first stays.
    if (auto [first, isNew] = byPath_.emplace(key, entries_.size()); !isNew)
        return noteSlip(entry.source, entry.path + " stands in " + entries_[first->second].source + " already");
    if (isPattern) patterns_.push_back(entries_.size());
    entries_.push_back(std::move(entry));
}

// A plain path is looked up directly; otherwise all patterns are tried and the best is kept.
std::optional<FoundRow> RowFiles::find(std::string_view path) const {
    const Entry* best = nullptr;
    Blanks bestBlanks;
    if (auto exact = byPath_.find(path); exact != byPath_.end()) best = &entries_[exact->second];
    // The most exact pattern leaves least to its free blanks.
    std::size_t leastFree = best ? 0 : None;
    for (std::size_t i = 0; i < patterns_.size() && leastFree > 0; ++i) {
        const Entry& entry = entries_[patterns_[i]];
        Blanks blanks;
        if (!fits(entry.path, path, *entry.file, blanks)) continue;
        std::size_t free = 0;
        // Counts the characters that free blanks took, while names from tables cost nothing. For
        // "ball_red.png", "ball_{0}.png" leaves 3 and "{0}.png" leaves 8, so the former wins. On a
        // tie the earlier row stays.
        for (const auto& [blank, value] : blanks) free += isFree(blank) ? value.size() : 0;
        if (free >= leastFree) continue;
        best = &entry;
        bestBlanks = std::move(blanks);
        leastFree = free;
    }
    if (!best) return std::nullopt;
    FoundRow found{.pattern = best->path, .source = best->source};
    // Copied first, as the filling changes the value and the document is shared with other rows.
    found.value.CopyFrom(*best->row, found.value.GetAllocator());
    try {
        // When this fails, the row is still returned, with its fault and perhaps half filled;
        // callers must look at `fault`.
        fill(found.value, *best->file, bestBlanks, found.value.GetAllocator());
    } catch (const std::invalid_argument& fault) {
        found.fault = fault.what();
    }
    return found;
}

// An empty source means the rows of all files, in the order they were added.
std::vector<std::string> RowFiles::paths(std::string_view source) const {
    std::vector<std::string> all;
    for (const Entry& entry : entries_)
        if (source.empty() || entry.source == source)
            std::ranges::move(withTables(entry.path, *entry.file), std::back_inserter(all));
    return all;
}

}  // namespace desktop
