// The texts and sound ids as they are shipped, in a file for each family.
#include "common/Configuration.h"
#include "common/Utilities.h"
#include "services/XlfUtils.h"
#include "tests/support/package.h"

#include <tinyxml2.h>

using namespace WhApp;
using namespace WhApp::Common;
namespace fs = std::filesystem;

namespace {

struct ShippedIds : PackageTest {
    // Points the package at the content in the source tree, so the real files are judged.
    // SOURCE_FOLDER has to be a string literal, because it is joined to the next one at compile
    // time.
    ShippedIds() { files().setPackage(SOURCE_FOLDER "/content"); }

    // Every file below the folder is one that the app reads, can be read, and holds no id that another one holds.
    static void check(const std::string& folder, const std::vector<std::string>& templates) {
        std::map<std::string, std::string> places;  // of each language's ids
        // Nothing is put between the two parts, so package() has to end with a slash.
        for (const auto& entry : fs::recursive_directory_iterator(files().package() + folder)) {
            if (entry.is_directory()) continue;
            const std::string file = entry.path().lexically_relative(files().package());
            // "resource_caption_en" gives "en". Without an underscore rfind gives npos, and adding
            // 1 makes that 0, so the whole stem is taken as the language.
            const std::string stem = entry.path().stem(), language = stem.substr(stem.rfind('_') + 1);
            // The language is passed twice because a path can hold it twice, as in
            // language/en/resource_caption_en.xlf.
            const auto isThisFile = [&](const auto& path) {
                return Utilities::format(path, language, language) == file;
            };
            EXPECT_TRUE(std::ranges::any_of(templates, isThisFile)) << file << " is never read: look at its name";
            tinyxml2::XMLDocument document;
            document.LoadFile(entry.path().c_str());
            const auto* group = XlfUtils::find(&document, {"xliff", "file", "body", "group"});
            // The result of LoadFile isn't looked at, so this is where an unreadable file shows.
            // ASSERT leaves the function, as the lines below need a group.
            ASSERT_TRUE(group) << file << " can't be read. " << document.ErrorStr();
            EXPECT_FALSE(group->NextSiblingElement()) << file << ": only the first group is read";
            // Goes through elements of every name, so a misspelt trans-unit is reported and not
            // skipped.
            for (const auto* unit = group->FirstChildElement(); unit; unit = unit->NextSiblingElement()) {
                const char* id = unit->Attribute("id");
                ASSERT_TRUE(id && unit->Name() == std::string("trans-unit") && unit->FirstChildElement("target"))
                    << file << ", line " << unit->GetLineNum() << ": no trans-unit with an id and a target";
                // The language is part of the key, so "en hello" and "fr hello" don't clash.
                // emplace keeps an existing entry, so first still names the earlier file.
                const auto [first, isNew] = places.emplace(language + " " + id, file);
                EXPECT_TRUE(isNew) << id << " stands in " << first->second << " and in " << file;
            }
        }
        // An empty folder would pass all the checks above.
        EXPECT_GT(places.size(), 100u);
    }
};

}  // namespace

TEST_F(ShippedIds, EveryTextIsReadAndStandsOnce) {
    check("language", Configuration::getInstance()->getLanguageUriList());
}

TEST_F(ShippedIds, EverySoundIdIsReadAndStandsOnce) {
    check("audioxlf", Configuration::getInstance()->getAudioUriList());
}
