// Three rows of letter boxes, of which one spells the picture's name.
#include "common/Url.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "tests/play/Player.h"

#include <filesystem>

namespace {

using engine::Color3;
using engine::Node;
using play::Player;
using Quiz = WhApp::Quiz::AttributeBasedQuizLayer;

std::map<std::string, Node*> rowsOf(const Quiz* quiz) {
    std::map<std::string, Node*> rows;
    // Each row is filed under the word it spells. Sprites without a "text" share the empty key, so
    // a single erase removes them. The map is sorted by word, so its first and last entries are
    // different rows as long as two remain.
    for (const auto& sprite : quiz->quizSprites) rows[WhApp::Common::Url::getParam(sprite->filePath, "text")] = sprite;
    rows.erase("");  // the picture
    return rows;
}

std::size_t boxesIn(const Player& child, Color3 color) {
    return std::ranges::count(child.seesAll("letter_box_item"), color, &Node::color);
}

TEST(WordsSpellingQuizV2, TheRightRowIsSpelledAloud) {
    play::play([](Player& child) {
        Quiz* quiz = child.opensGame<Quiz>("WordsSpellingQuizV2");
        EXPECT_TRUE(child.said("spelled right")) << child.words();
        // The picture's file name is the answer: ".../whale.png" gives "whale".
        const std::string word = std::filesystem::path(child.pictureOf(child.sees("main_object"))).stem();
        auto rows = rowsOf(quiz);
        ASSERT_EQ(rows.size(), 3u);
        Node* right = rows.at(word);
        // With the right row taken out, both ends of the map are wrong rows.
        rows.erase(word);
        child.waitsUntil([right] { return right->scale() > 1.04f; }, "for the hint", 4);

        child.taps(rows.begin()->second);
        // The wrong row turns red as a whole, and it has as many boxes as the word has letters.
        EXPECT_EQ(boxesIn(child, Color3::Red), word.size());
        child.taps(right);
        child.taps(rows.rbegin()->second);
        // The second wrong row was tapped while the right one was being spelled, so the count
        // stays at one.
        EXPECT_EQ(quiz->getWrongAttempts(), 1) << "the show can't be disturbed";
        // The first letter is green before the loop begins. For "whale", the first pass waits 1.7
        // seconds, then expects two green boxes and the sound of "h".
        for (std::size_t letter = 1; letter < word.size(); ++letter) {
            child.waits(letter == 1 ? 1.7f : 1.5f);
            EXPECT_EQ(boxesIn(child, Color3::Green), letter + 1);
            EXPECT_TRUE(child.heardId("alphabet_set3_" + word.substr(letter, 1)));
        }
        child.takesPicture("spelled");
        child.waitsForWords(word, 2);
        child.waitsForScoreboard(4);
    });
}

TEST(WordsSpellingQuizV2, AWordTooShortToJumbleIsNotAsked) {
    play::Tablet tablet;
    // "ox" has two letters and "zzz" looks the same in any order, so only "whale" can be jumbled
    // into wrong rows.
    tablet.replaces("json/objectMeta/spelling_objects_scene220.json",
                    R"({"name": "spelling_objects_scene220", "objectList": [
        {"objectId": "a", "name": "spelling_ox"}, {"objectId": "b", "name": "spelling_zzz"},
        {"objectId": "c", "name": "spelling_whale", "imageUri": "common/scenes/scene220/spelling/whale.png"}]})");
    tablet.play([](Player& child) {
        // A single opening could hit on the whale by luck, so the quiz is opened four times.
        for (int round = 0; round < 4; ++round) {
            EXPECT_TRUE(rowsOf(child.opensGame<Quiz>("WordsSpellingQuizV2")).contains("whale"));
            child.leaves();
        }
    });
}

}  // namespace
