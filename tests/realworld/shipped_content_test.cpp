// The catalogue as it is shipped: right, complete, and spoken.
#include "common/Configuration.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"
#include "realworld/RealWorldSceneStore.h"
#include "services/ResourceLoader.h"
#include "tests/support/package.h"

using namespace WhApp;
namespace fs = std::filesystem;

namespace {

// Reads the real content from the source folder instead of files written by a test.
struct ShippedPackage : PackageTest {
    ShippedPackage() {
        files().setPackage(SOURCE_FOLDER "/content");
        AppManager::get()->setConfigInstance(Common::Configuration::getInstance());  // which finds each family's files
    }
};
// Collects the names of the sets to check, from the set files and from the index. The base class
// is constructed before the members, so the shipped package is already in place when the store is
// created.
struct Shipped : ShippedPackage {
    Shipped() {
        texts.load("en");
        for (const auto& file : fs::directory_iterator(SOURCE_FOLDER "/content/json/objectMeta")) {
            // Games keep lists in formats of their own there too.
            const std::string text = files().text(fs::absolute(file).string());
            // A file counts as a set when its text mentions "objectList" and doesn't mention
            // "audioSrc1", which tells the games' own lists apart.
            const bool isSet = text.find("\"objectList\"") != text.npos && text.find("\"audioSrc1\"") == text.npos;
            if (isSet) sets.push_back(file.path().stem());
        }
        const auto small =
            DataController::getInstance()->Request({.localPath = "json/RealWorldObjectMetaInfo.json"},
                                                   RealWorldObjectMetaInfoStore::parseRealWorldObjectMetaInfoJson);
        for (const auto& set : *small) sets.push_back(set.name);
    }
    ResourceLoader texts;
    RealWorldObjectMetaInfoStore store;
    std::vector<std::string> sets;
};

}  // namespace

TEST_F(Shipped, EverySetIsWhole) {
    // Without this a folder that yields no names would let the loop pass having checked nothing.
    ASSERT_GT(sets.size(), 20u);
    for (const std::string& name : sets) {
        SCOPED_TRACE(name);
        const auto* set = store.getSet(name);
        ASSERT_TRUE(set);
        EXPECT_EQ(set->name, name);
        std::set<std::string> ids;
        for (const auto* object : set->objectList) {
            EXPECT_TRUE(object->objectId.starts_with(name + "_")) << object->objectId << ": can't be found by its id";
            EXPECT_TRUE(ids.insert(object->objectId).second) << object->objectId << " is there twice";
            EXPECT_NE(object->imageUri, "") << object->objectId;
        }
    }
}

TEST_F(Shipped, WordsBeginAndEndWithTheirLettersAndAreSpoken) {
    // Counts the words really compared, since names without the "english_" prefix are skipped and
    // the loop could otherwise succeed without a comparison.
    int words = 0;
    for (const std::string& name : sets) {
        for (const auto* object : store.getSet(name)->objectList) {
            SCOPED_TRACE(object->objectId);
            EXPECT_TRUE(object->audioId.empty() || texts.hasAudio(object->audioId)) << object->audioId;
            if (!object->name.starts_with("english_")) continue;
            ++words;
            // For the text "apple" the letters must be "a" and "e". The text of such a word must
            // not be empty, or the substr for the last letter throws.
            EXPECT_EQ(object->alphabet, object->text.substr(0, 1));
            EXPECT_EQ(object->endAlphabet, object->text.substr(object->text.size() - 1));
            EXPECT_NE(texts.getLocString(object->name)[0], '#');
        }
    }
    EXPECT_GT(words, 200);
}

TEST_F(Shipped, ScenesShowAllTheirThingsOnEveryScreen) {
    const RealWorldSceneStore scenes;
    // At a height of 320 a 4:3 screen is 426.67 wide and cuts 70.67 off each side of 568. The
    // rectangle runs from 80 to 488, so a position inside it keeps about 9 units from the edge.
    const Rect narrowest(80, 20, 408, 280);  // what a 4:3 screen shows of a layout 568 wide
    for (const char* id : {"RealWorldScene_1", "RealWorldScene_2"}) {
        const auto* scene = scenes.getScene(id);
        ASSERT_TRUE(scene) << id;
        for (const auto* object : scene->objectList)
            EXPECT_TRUE(narrowest.contains({object->x, object->y})) << object->objectId;
    }
}
