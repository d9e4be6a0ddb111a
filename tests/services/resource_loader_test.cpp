/*
 * Checks how ResourceLoader looks up texts and sounds by id, with English filling the gaps of
 * another language. The Language fixture ships small English and French files into the package,
 * and each test then loads a language before it asks for ids. The values differ from file to file,
 * so an answer tells which file it came from. Expanding tags in texts and logging unknown ids
 * build on the same lookups.
 */
#include "common/Configuration.h"
#include "services/ResourceLoader.h"
#include "tests/support/package.h"

using WhApp::Common::ResourceLoader;

namespace {

// Ids and targets are inserted without escaping, so they may not hold characters that are special
// in XML. Each file also ends with a unit "bare" that has a source but no target.
std::string xliff(const std::map<std::string, std::string>& units) {
    std::string text = "<xliff><file><body><group>";
    for (const auto& [id, target] : units)
        text += "<trans-unit id=\"" + id + "\"><source>s</source><target>" + target + "</target></trans-unit>";
    return text + "<trans-unit id=\"bare\"><source>s</source></trans-unit></group></body></file></xliff>";
}

// "hello" exists in both languages, "only" and "clap" in English alone, and "twice" in two English
// files, so fallback and file order can be told apart.
struct Language : PackageTest {
    Language() {
        ship("language/en/resource_caption_en.xlf",
             xliff({{"hello", "Hello"}, {"only", "Only here"}, {"twice", "first"}}));
        ship("language/en/resource_chrome_en.xlf", xliff({{"twice", "second"}, {"of", "{0} of {1}"}}));
        ship("language/fr/resource_caption_fr.xlf", xliff({{"hello", "Bonjour"}}));
        ship("audioxlf/audio_caption_en.xlf", xliff({{"hello", "voice/en/hello"}, {"clap", "effects/clap"}}));
        ship("audioxlf/audio_caption_fr.xlf", xliff({{"hello", "voice/fr/hello"}}));
    }
    ResourceLoader loader;
};

}  // namespace

TEST_F(Language, TextsAndSoundsFallBackToEnglishOneByOne) {
    loader.load("fr");
    EXPECT_EQ(loader.getLocString("hello"), "Bonjour");
    EXPECT_EQ(loader.getLocString("only"), "Only here");
    EXPECT_EQ(loader.getLocString("twice"), "second") << "the later file";
    EXPECT_EQ(loader.getLocString("none"), "#none");
    EXPECT_EQ(loader.getLocString("bare"), "") << "neither the source nor the id";
    // The files hold paths without an ending, and the loader adds it: "voice/fr/hello" becomes
    // "voice/fr/hello.mp3".
    EXPECT_EQ(loader.getAudio("hello"), "voice/fr/hello.mp3");
    EXPECT_EQ(loader.getAudio("clap"), "effects/clap.mp3");
    EXPECT_EQ(loader.getAudio("none"), "common/chrome/effects/effect_swish.mp3");
    // The same loader is used again, so the French "Bonjour" has to be gone before English can
    // answer.
    loader.load(ResourceLoader::getLangNameFromType(6));  // Dutch has no texts
    EXPECT_EQ(loader.getLocString("hello"), "Hello");
}

TEST_F(Language, TagsInTextsAreExpanded) {
    loader.load("en");
    // In the first text "of" is "{0} of {1}": 3 fills {0}, and whres:only is itself looked up to
    // fill {1}. In the second the empty argument takes no place, so 1 and 2 fill the two. A tag
    // that isn't closed stays as it is.
    const std::pair<const char*, const char*> texts[] = {{"a {whres:of,3,whres:only}!", "a 3 of Only here!"},
                                                         {"{whres:hello} {whres:of,,1,2}", "Hello 1 of 2"},
                                                         {"open {whres:hello", "open {whres:hello"},
                                                         {"plain {0}", "plain {0}"}};
    for (const auto& [text, expanded] : texts) EXPECT_EQ(loader.locStringContainingResTags(text), expanded);
    // {1} has no argument and becomes empty, while {3} is left as written.
    EXPECT_EQ(ResourceLoader::format("{0} of {1} {3}", "1"), "1 of  {3}");
}

TEST_F(Language, AFamilysFilesAreFoundWithoutAList) {
    // Nothing in this test tells the loader of the name "animals", so it has to find the files by
    // the pattern of their names. "hen" and the sound are missing in French and still fall back
    // one by one.
    ship("language/en/resource_animals_en.xlf", xliff({{"cow", "Cow"}, {"hen", "Hen"}}));
    ship("language/fr/resource_animals_fr.xlf", xliff({{"cow", "Vache"}}));
    ship("audioxlf/audio_animals_en.xlf", xliff({{"cow", "voice/en/cow"}}));
    WhApp::AppManager::get()->setConfigInstance(WhApp::Common::Configuration::getInstance());
    loader.load("fr");
    EXPECT_EQ(loader.getLocString("cow"), "Vache");
    EXPECT_EQ(loader.getLocString("hen"), "Hen");
    EXPECT_EQ(loader.getAudio("cow"), "voice/en/cow.mp3");
    EXPECT_EQ(loader.getLocString("twice"), "second") << "the shared files keep their order";
}

TEST_F(Language, AnUnknownIdIsLoggedOnceUnlessOneOnlyAsksWhetherItExists) {
    loader.load("en");
    // Capturing starts after load, so the comparison below sees just what the lookups write.
    testing::internal::CaptureStderr();
    EXPECT_FALSE(loader.hasAudio("perhaps"));
    EXPECT_EQ(loader.asWord("perhaps"), "perhaps");
    // "hello" is known and the empty id is passed over in silence. "none" is asked for twice as a
    // text and as a sound, which gives one line for each kind.
    for (const char* id : {"hello", "", "none", "none"}) {
        loader.getLocString(id);
        loader.getAudio(id);
    }
    EXPECT_EQ(testing::internal::GetCapturedStderr(),
              "Missing content: text id none\nMissing content: sound id none\n");
}
