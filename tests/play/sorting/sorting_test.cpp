// The quizzes about what belongs together: cookies, bins, odd ones out, and the caterpillar's order.
#include "quiz/kit/QuizObjects.h"
#include "tests/play/shadows/placing.h"

#include <set>

namespace {

using engine::Node;
using play::Player;
using Quiz = WhApp::AttributeBasedQuizLayer;
using Record = WhApp::AttributeSpriteSchema;

// --- cookies

TEST(SortTheObjectsQuiz, EveryKindOfSortingEndsWithAMeal) {
    // Each kind of sorting is a set of its own, and all three must go through the same course: one
    // mistake, one right cookie, then the rest.
    for (const std::string type : {"shape", "color", "size"}) {
        play::playOnBothFrames([&type](Player& child) {
            Quiz* quiz = child.opensGame<Quiz>("SortTheObjectsQuiz", "set_id=" + type);
            EXPECT_TRUE(child.said("Fill each friend's plate"));
            for (Node* tray : quiz->referenceSprites) EXPECT_LT(tray->worldBox().maxX(), quiz->canvas().maxX());
            misplacesOne(child);
            EXPECT_TRUE(child.heardId("negative_ding_3"));
            placesOne(child);
            EXPECT_TRUE(child.heardId("effect_slurp"));
            placesAll(child);
            // The checks below hold only once the meal has begun, so its picture is waited for
            // first. By then the crunch has taken the place of the slurp that answered the first
            // cookie, and no cookie is left in sight.
            child.waitsForPicture("eat_frame_4");
            child.takesPicture("they eat");
            EXPECT_TRUE(child.heardId("effect_crunch"));
            EXPECT_FALSE(child.heardId("effect_slurp"));
            EXPECT_FALSE(child.sees("cookie"));
            child.waitsForScoreboard();
        });
    }
}

TEST(SortTheObjectsV2Quiz, TheUnwantedCookiesStayOnTheirNapkins) {
    for (const std::string type : {"shape", "color"}) {
        play::play([&type](Player& child) {
            Quiz* quiz = child.opensGame<Quiz>("SortTheObjectsV2Quiz", "set_id=" + type);
            const play::Nodes cookies = child.seesAll("cookie");
            // The result is dereferenced at once, so the set must hold at least one cookie that
            // belongs on no tray.
            Node* unwanted = *std::ranges::find_if(cookies, [quiz](Node* one) { return !quiz->isInSolutionSet(one); });
            // Kept before the drag, as the place to which the cookie has to return.
            const engine::Point napkin = unwanted->position();
            child.waits(1);
            child.drags(unwanted, child.seesPicture("tray.png"));
            child.waits(0.5f);
            EXPECT_TRUE(child.heardId("negative_ding_3"));
            placesAll(child);
            child.waitsForPicture("eat_frame_4");
            // Half of the cookies are wanted: with eight on the napkins, four right moves end the
            // quiz. The refused one adds nothing to correctAttempts.
            EXPECT_EQ(std::size_t(quiz->correctAttempts), cookies.size() / 2);
            // It is laid out at whole points, and flies home to the exact place: less than one along each axis.
            EXPECT_LT(child.middleOf(unwanted).distanceTo(napkin), std::sqrt(2.f));
            child.waitsForScoreboard();
        });
    }
}

TEST(SortTheObjectsV2Quiz, TheTwoColoursAreNeverAlike) {
    play::play([](Player& child) {
        // The colours may differ from game to game, so one look would prove little.
        for (int round = 0; round < 40; ++round) {
            child.opensGame("SortTheObjectsV2Quiz", "set_id=color");
            const play::Nodes cookies = child.seesAll("cookie");
            double farthest = 0;
            for (Node* cookie : cookies) {
                const engine::Color3 a = cookie->color(), b = cookies[0]->color();
                // The distance between two colours as points in red, green and blue. With only two
                // colours in play it is enough to compare each cookie with the first: those like
                // it give 0, the others the distance sought. (255, 0, 0) and (255, 100, 0) are
                // exactly 100 apart and would just pass.
                farthest = std::max(farthest, std::hypot(a.r - b.r, a.g - b.g, a.b - b.b));
            }
            ASSERT_GE(farthest, 100);
        }
    });
}

// --- two bins

TEST(SortItOut, EightPicturesGoIntoTheirOwnBinsInEverySet) {
    play::play([](Player& child) {
        std::set<std::string> questions;
        child.opensGame("SortItOut");
        for (int round = 0; round < 4; ++round) {
            // Looked up again in each round, because nextButton brings the next set. The wrong
            // attempts below are 2 every time and don't add up over the rounds.
            Quiz* quiz = child.sees<Quiz>();
            questions.insert(quiz->quizSchema->questionText);
            child.takesPicture("a set");
            misplacesOne(child);  // also where both bins show the same picture
            // One call of misplacesOne counts as two wrong attempts in this quiz, where the odd
            // one out quizzes below count one.
            EXPECT_EQ(quiz->wrongAttempts, 2);
            // Seven of the eight pictures are placed, so the set must still be open. That also
            // lets nextButton be tried from an unfinished set.
            for (int picture = 0; picture < 7; ++picture) placesOne(child);
            child.waits(0.5f);
            child.takesPicture("one is left");
            EXPECT_FALSE(quiz->isComplete);
            if (round < 3) {
                child.taps("nextButton");
                child.waits(2);
            }
        }
        // Four different questions in four rounds: no set came twice.
        EXPECT_EQ(questions.size(), 4u);
        // The loop leaves the last set on the screen with one picture to go, and this one ends the
        // game.
        placesOne(child);
        child.waitsForScoreboard();
    });
}

TEST(SortItOut, ABinShowsThePartOfItsPictureThatIsAskedForAndALabelOnlyIfBothHaveOne) {
    const std::string fruit = R"({"path": "common/fruits/fruit_set1", "name": "apple.png"})";
    // Both bins get the same four apples, eight pictures in all, so the bins differ only in what
    // the JSON below gives them.
    const std::string objects = R"("objects": [)" + fruit + "," + fruit + "," + fruit + "," + fruit + "]";
    play::Tablet tablet;
    // Only the first bin has an extraObject, so its label must not be shown. Only the second has a
    // background, of which a part is cut out.
    tablet.replaces(
        "json/quiz/SortItOut.json",
        R"({"sets": [{"type": "shapes", "qValue": "caption_sort_shape", "bgMusicValue": "caption_sort_shape",
        "subtypes": [{"type": "whole", "extraObject": "common/chrome/sortitout/label_star.png", )" +
            objects + R"(},
        {"type": "cut", "background": "common/chrome/sortitout/frame.png",
         "bgTextureRectMeta": {"xAxisProportion": 50, "horizontalProportion": 25}, )" +
            objects + "}]}]}");
    tablet.play([](Player& child) {
        const Quiz* quiz = child.opensGame<Quiz>("SortItOut");
        const auto* bin = dynamic_cast<engine::Sprite*>(child.seesPicture("sortitout/frame.png"));
        // The cast gives null if the picture is drawn by anything but a Sprite, and the lines
        // below would then have nothing to read.
        ASSERT_TRUE(bin);
        // The proportions 50 and 25 make the cut begin at twice its own width. A picture 400 wide
        // would be cut at 200 for a width of 100, and the check holds for pictures of other sizes
        // too.
        EXPECT_FLOAT_EQ(bin->textureRect().x, 2 * bin->textureRect().width);
        EXPECT_NEAR(bin->worldBox().width, 0.35f * quiz->canvas().width, 1);
        EXPECT_FALSE(child.seesPicture("label_star"));
        child.solves();
        child.waitsForScoreboard();
    });
}

// --- odd ones out

TEST(OddOneOutV2Quiz, TheOddOneOfEachRowIsCrossedOut) {
    play::play([](Player& child) {
        Quiz* quiz = child.opensGame<Quiz>("OddOneOutV2Quiz", "set_id=kind_1");
        EXPECT_TRUE(child.said("does not belong"));
        misplacesOne(child);
        EXPECT_NE(child.words(), "");
        EXPECT_EQ(quiz->wrongAttempts, 1);
        // Chosen by hand instead of by placesOne, because the cross and the spoken word are
        // checked on this very sprite.
        Node* odd = quiz->solutionSet.front();
        child.taps(odd);
        child.waits(1);
        child.takesPicture("one is found");
        EXPECT_TRUE(child.shows(odd, "cross_set_0"));
        EXPECT_TRUE(child.heardId("english_" + WhApp::wordOf(*Record::of(odd)->object)));
        // One of the two rows is still open; its odd one ends the quiz.
        placesAll(child);
        child.waitsForScoreboard();
    });
}

TEST(OddOneOutV3Quiz, OnlyTheOddOneCrumplesInTheBin) {
    play::play([](Player& child) {
        Quiz* quiz = child.opensGame<Quiz>("OddOneOutV3Quiz", "set_id=color_2");
        misplacesOne(child);
        EXPECT_NE(child.words(), "");
        EXPECT_EQ(quiz->wrongAttempts, 1);
        placesOne(child);
        child.waits(0.6f);
        child.takesPicture("crumpled");
        EXPECT_TRUE(child.heardId("voice_paper_crumbled"));
        // The row has four things, and three stay when the odd one has gone.
        EXPECT_EQ(child.seesAll("objectIn").size(), 3u);
        child.waitsForScoreboard();
    });
}

TEST(OddOneOutRows, EveryRowHasExactlyOneThingThatDiffersFromItsSign) {
    for (const auto& [game, rowLength] : {std::pair{"OddOneOutV2Quiz", 3u}, {"OddOneOutV3Quiz", 4u}}) {
        play::play([game, rowLength](Player& child) {
            // The remainder chooses the type and the quotient the set. Round 0 plays kind_1, round
            // 1 color_1, round 3 kind_2, and round 7 color_3, since 7 / 3 % 3 + 1 is 3. The nine
            // sets come round after nine games, so each is played five times.
            for (int round = 0; round < 45; ++round) {
                const std::string type = std::array{"kind", "color", "letter"}[std::size_t(round % 3)];
                Quiz* quiz = child.opensGame<Quiz>(game, "set_id=" + type + "_" + std::to_string(round / 3 % 3 + 1));
                std::string sign;
                std::set<std::string> pictures;
                int odd = 0;
                for (Node* sprite : quiz->quizSprites) {
                    const Record* record = Record::of(sprite);
                    // The sign must stand before its row in quizSprites: each thing after it is
                    // compared with the latest sign seen.
                    if (record->isDecorative) sign = record->imageUri;
                    if (!record->object) continue;
                    // Cuts off the type and the one character behind it: for "color" the first six
                    // go, and "color_red" leaves "red".
                    const std::string shared = record->object->alphabet.substr(type.size() + 1);
                    // The slash makes the whole file name count: "b" fits a sign ending in
                    // "/b.png" but not one ending in "/ab.png".
                    const bool differs = !sign.ends_with("/" + shared + ".png");
                    EXPECT_EQ(quiz->isInSolutionSet(sprite), differs) << record->object->objectId << " by " << sign;
                    EXPECT_TRUE(type != "letter" || record->object->name.starts_with("thing_" + shared));
                    odd += differs;
                    pictures.insert(record->object->imageUri);
                }
                // With one odd thing to a row, odd is also the number of rows. V2 must show 2 * 3
                // = 6 different pictures and V3 1 * 4 = 4, so none appears twice.
                EXPECT_EQ(pictures.size(), std::size_t(odd) * rowLength);
                EXPECT_EQ(odd, rowLength == 3 ? 2 : 1);
            }
        });
    }
}

TEST(OddOneOut, TheAnswerIsTheSizeThatWasAskedFor) {
    play::play([](Player& child) {
        std::set<bool> asked;
        for (int round = 0; round < 30 && asked.size() < 2; ++round) {
            child.opensGame("OddOneOut");
            const bool smallest = child.said("smallest");
            // A question that was already played is skipped, and the loop goes on until the other
            // one comes, for thirty games at most.
            if (!asked.insert(smallest).second) continue;
            play::Nodes pictures = child.seesPictures("sizes/");
            ASSERT_EQ(pictures.size(), 4u);
            // Sorted from small to large, and turned round if the largest is asked for. Either way
            // the answer is at 0, and 1 to 3 are wrong.
            std::ranges::sort(pictures, {}, [](Node* picture) { return picture->scale(); });
            if (!smallest) std::ranges::reverse(pictures);
            child.waits(1);
            for (std::size_t wrong = 1; wrong < 4; ++wrong) {
                child.taps(pictures[wrong]);
                EXPECT_TRUE(child.heardId("negative_ding_3"));
            }
            child.taps(pictures[0]);
            child.waitsForScoreboard();
        }
        EXPECT_EQ(asked.size(), 2u);
    });
}

TEST(SameVsDifferent, TheAnswersAreTheThreeOrTheOne) {
    play::play([](Player& child) {
        std::set<bool> played;
        for (int round = 0; round < 30; ++round) {
            Quiz* quiz = child.opensGame<Quiz>("SameVsDifferent");
            const bool same = child.said("the same");
            std::map<std::string, int> copies;
            for (Node* picture : quiz->quizSprites) ++copies[child.pictureOf(picture)];
            ASSERT_EQ(copies.size(), 2u);
            for (Node* picture : quiz->quizSprites) {
                // Of the four pictures three are alike. "The same" asks for those with three
                // copies, the other question for the one with a single copy.
                EXPECT_EQ(quiz->isInSolutionSet(picture), copies[child.pictureOf(picture)] == (same ? 3 : 1));
            }
            // The solution is checked in all thirty games, but each of the two questions is played
            // to its end only once.
            if (!played.insert(same).second) continue;
            misplacesOne(child);
            placesAll(child);
            EXPECT_EQ(quiz->correctAttempts, same ? 3 : 1);
            child.waitsForScoreboard();
        }
    });
}

// --- the caterpillar

TEST(SequenceCrawlQuiz, TheHiddenOnesAppearAndAllAreSaidInOrder) {
    for (const std::string set : {"numbers", "letters"}) {
        play::play([&set](Player& child) {
            Quiz* quiz = child.opensGame<Quiz>("SequenceCrawlQuiz", "set_id=" + set);
            EXPECT_EQ(child.seesPictures("common/caterpillar/").size(), 3u);
            child.waits(1);
            child.taps(child.seesPicture("common/caterpillar/"));  // a full part does nothing
            // Two parts are hidden behind the three that show, and both must still be waiting
            // after the tap. Once placed they make the five counted below.
            EXPECT_EQ(quiz->solutionSet.size(), 2u);
            placesAll(child);
            child.waits(1);
            child.takesPicture("all are there");
            EXPECT_EQ(child.seesPictures("common/caterpillar/").size(), 5u);
            const Node* face = child.seesPicture("caterpillar_face");
            const Node* neck = child.seesAll(".caterpillarBodyPart").back();
            // The head may reach at most 10 points to the left of the last part's position.
            EXPECT_GT(face->boundingBox().minX(), neck->position().x - 10) << "the head hides the last part";
            for (Node* part : child.seesAll(".caterpillarBodyPart")) {
                child.waitsUntil([&] { return child.heardId(Record::of(part)->spriteName); }, "a part to speak", 4);
            }
            child.waitsForScoreboard();
        });
    }
}

TEST(SequenceCrawlQuiz, PlaysWithJustFiveOrSixThings) {
    for (const int count : {5, 6}) {
        std::string list;
        // Counts in characters: for 5 it runs from '1' to '5'. One character holds one digit, so
        // this works for up to nine things.
        for (char digit = '1'; digit < '1' + count; ++digit) {
            list += std::string(list.empty() ? "" : ",") + R"({"objectId": "caterpillar_number_set1_)" + digit +
                    R"(", "name": "number_)" + digit + R"(", "imageUri": "common/caterpillar/)" + digit + R"(.png"})";
        }
        play::Tablet tablet;
        // The short list takes the place of the file behind the set "numbers". Five things are
        // just enough for the five parts of the caterpillar, with none to spare.
        tablet.replaces("json/objectMeta/caterpillar_number_set1.json",
                        R"({"name": "caterpillar_number_set1", "objectList": [)" + list + "]}");
        tablet.play([](Player& child) {
            child.opensGame("SequenceCrawlQuiz", "set_id=numbers");
            placesAll(child);
            child.waitsForScoreboard();
        });
    }
}

}  // namespace
