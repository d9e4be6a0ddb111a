// Who may include whom: a family's games are its own, headers know nothing of the floors above them, and the engine
// knows nothing of the app.
#include <filesystem>
#include <fstream>
#include <regex>

namespace {

namespace fs = std::filesystem;

// "quiz/balloons" for a file of that family; empty for the frameworks, the kits and all the rest.
std::string familyOf(const std::string& pathInApp) {
    static const std::regex family("^(quiz|activities)/(?!framework/|kit/)[^/]+(?=/)");
    std::smatch found;
    return std::regex_search(pathInApp, found, family) ? found.str() : "";
}

// Each source file below the folder with each header that it names in quotes.
std::vector<std::pair<fs::path, std::string>> includesBelow(const fs::path& folder) {
    constexpr std::string_view Directive = "#include \"";
    std::vector<std::pair<fs::path, std::string>> includes;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder)) {
        const fs::path& file = entry.path();
        if (file.extension() != ".h" && file.extension() != ".cpp") continue;
        std::ifstream source(file);
        for (std::string line; std::getline(source, line);) {
            if (!line.starts_with(Directive)) continue;
            line.erase(0, Directive.size());
            includes.emplace_back(file, line.substr(0, line.find('"')));
        }
    }
    EXPECT_FALSE(includes.empty()) << folder;
    return includes;
}

TEST(Layering, OnlyAFamilyIncludesItsGames) {
    for (const auto& [file, header] : includesBelow("app")) {
        const std::string owner = familyOf(header);
        EXPECT_TRUE(owner.empty() || owner == familyOf(file.lexically_relative("app"))) << file << " has " << header;
    }
}

TEST(Layering, NoHeaderIncludesAFloorAbove) {
    static const std::vector<std::vector<std::string>> floors{
        {"common", "services", "storage", "platform", "social", "schema", "realworld"},
        {"controls"},
        {"sprites", "kit"},
        {"quiz"},
        {"page", "scenes", "activities"},
        {"startup"}};
    const auto floorOf = [](const std::string& pathInApp) {
        const std::string folder = pathInApp.substr(0, pathInApp.find('/'));
        return std::ranges::find_if(floors, [&](const auto& floor) { return std::ranges::count(floor, folder) > 0; }) -
               floors.begin();
    };
    for (const auto& [file, header] : includesBelow("app")) {
        if (file.extension() != ".h" || !fs::exists("app/" + header)) continue;
        EXPECT_LE(floorOf(header), floorOf(file.lexically_relative("app"))) << file << " has " << header;
    }
}

TEST(Layering, TheEngineIncludesNothingOfTheApp) {
    for (const auto& [file, header] : includesBelow("engine"))
        EXPECT_FALSE(fs::exists("app/" + header)) << file << " has " << header;
}

}  // namespace
