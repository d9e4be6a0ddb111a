// The quizzes about the body, animals and matter.
#include "tests/play/shadows/placing.h"

#include <set>

namespace {

using engine::Node;
using play::Player;
using Quiz = WhApp::AttributeBasedQuizLayer;
using Record = WhApp::AttributeSpriteSchema;

// "key" for a picture "common/science/things/key.png".
std::string nameOf(Player& child, Node* node) {
    const std::string path = child.pictureOf(node);
    // Without a slash rfind gives npos, and adding 1 makes that 0, so a bare file name works as
    // well.
    const std::size_t start = path.rfind('/') + 1;
    return path.substr(start, path.rfind('.') - start);
}

// Only things that can be touched at this moment count, so the list may change while a quiz goes
// on. The order is that of the quiz's sprites, and front() needs at least one wrong one.
play::Nodes wrongOnes(const Quiz* quiz) {
    play::Nodes wrong;
    for (const auto& sprite : quiz->quizSprites) {
        if (sprite->isTouchable && !quiz->isInSolutionSet(sprite)) wrong.push_back(sprite);
    }
    return wrong;
}

bool reportedContext(const Player& child, const std::string& context) {
    return std::ranges::any_of(child.reports(), [&context](const play::Report& report) {
        // The key is looked for first because at() throws when a report has no context.
        return report.parameters.contains("context") && report.parameters.at("context") == context;
    });
}

// --- the body

TEST(BodyPartsQuiz, EachThingGoesAlongItsLineToItsPartOfTheBody) {
    using Pairs = std::vector<std::pair<std::string, std::string>>;
    for (const auto& [set, pairs] :
         std::map<std::string, Pairs>{{"wear", {{"glasses", "eye"}, {"glove", "hand"}, {"sock", "foot"}}},
                                      {"sense", {{"bell", "ear"}, {"flower", "nose"}, {"apple", "mouth"}}},
                                      {"care", {{"cap", "head"}, {"toothbrush", "tooth"}, {"trousers", "leg"}}}}) {
        play::play([&](Player& child) {
            Quiz* quiz = child.opensGame<Quiz>("BodyPartsQuiz", "set_id=" + set);
            auto picture = [&child](const std::string& name) { return child.seesPicture("chart/" + name + ".png"); };
            EXPECT_TRUE(child.said("along its line"));
            EXPECT_TRUE(child.sees("guideHand"));
            for (Node* box : child.seesPictures("body_parts_rectangle")) EXPECT_GT(box->worldBox().y, 44);
            // The first thing goes to the second one's part, for example the glasses to the hand.
            // This counts as wrong, and the loop below needs the thing to be free to drag again.
            child.drags(picture(pairs[0].first), picture(pairs[1].second));
            child.waits(0.5f);
            EXPECT_EQ(quiz->wrongAttempts, 1);
            for (const auto& [thing, part] : pairs) {
                child.drags(picture(thing), picture(part));
                child.waits(0.4f);
            }
            child.takesPicture("all joined");
            EXPECT_EQ(quiz->correctAttempts, 3);
            child.waitsForScoreboard();
        });
    }
}

TEST(BodyPartsQuiz, WithoutThingsTheChartIsOnlyShown) {
    play::Tablet tablet;
    // The set has a chart but no things to drag.
    tablet.replaces("json/quiz/BodyPartsQuiz.json",
                    R"({"sets": [{"id": "wear", "customKey1": "body_figure_set1_1"}]})");
    tablet.play([](Player& child) {
        child.opensGame("BodyPartsQuiz");
        for (Node* box : child.seesPictures("body_parts_rectangle")) child.taps(box);
        child.waits(3);
        // Taps on the boxes neither take one away nor end the quiz.
        EXPECT_EQ(child.seesPictures("body_parts_rectangle").size(), 6u);
        EXPECT_EQ(child.quizzesFinished(), 0);
    });
}

TEST(FiveSensesQuiz, OnlyOneThingIsForTheSenseThatIsAsked) {
    play::play([](Player& child) {
        const std::map<std::string, std::string> organs{
            {"sight", "eyes"}, {"hear", "ears"}, {"smell", "nose"}, {"touch", "hands"}, {"taste", "tongue"}};
        std::set<std::string> seen;
        // The quiz picks the sense itself, so it is opened again until all five have come up. The
        // limit of 100 keeps bad luck or a missing sense from running on for ever; the count at
        // the end then fails.
        for (int round = 0; round < 100 && seen.size() < organs.size(); ++round) {
            Quiz* quiz = child.opensGame<Quiz>("FiveSensesQuiz");
            for (const auto& [sense, organ] : organs) {
                // The sense that is asked is known by its picture. The other four are passed over
                // in this round.
                if (!child.sees("rws195_" + sense + "_sense_1")) continue;
                // insert tells whether the sense is new, so each one is pictured only once.
                if (seen.insert(sense).second) child.takesPicture(sense);
                EXPECT_TRUE(child.said(organ)) << child.words();
                EXPECT_EQ(child.seesPictures("senses/" + sense).size(), 1u);
                EXPECT_EQ(quiz->solutionSet.size(), 1u);
                EXPECT_TRUE(child.shows(quiz->solutionSet.front(), "senses/" + sense));
                if (sense != "touch") continue;
                // For touch the four wrong things are taken from smell and hearing alone.
                EXPECT_EQ(child.seesPictures("senses/smell").size() + child.seesPictures("senses/hear").size(), 4u);
            }
            child.leaves();
        }
        EXPECT_EQ(seen.size(), organs.size());
    });
}

TEST(FiveSensesQuiz, TappedThingsShowTheirNamesAndTheMonkIsGlad) {
    play::play([](Player& child) {
        Quiz* quiz = child.opensGame<Quiz>("FiveSensesQuiz");
        child.waits(1);
        // This tap must not count: after the wrong thing below there is still only one wrong
        // attempt.
        child.taps(child.seesPicture("_sense_1"));
        Node* wrong = wrongOnes(quiz).front();
        child.taps(wrong);
        EXPECT_TRUE(wrong->child("FlyingMessageLabel"));
        EXPECT_EQ(quiz->wrongAttempts, 1);
        child.makesRightMove();
        // The right move changes the picture ending in 1 for the one ending in 2.
        child.waitsForPicture("_sense_2");
        child.takesPicture("found");
        child.waitsForScoreboard();
    });
}

TEST(HealthIsWealthQuiz, TreatsGoBackAndFullPlatesAreEaten) {
    play::playOnBothFrames([](Player& child) {
        Quiz* quiz = child.opensGame<Quiz>("HealthIsWealthQuiz");
        EXPECT_TRUE(child.said("healthy"));
        child.waits(1);
        ASSERT_EQ(wrongOnes(quiz).size(), 2u);
        Node* treat = wrongOnes(quiz).front();
        // A copy of the place, since the node itself moves with the drag.
        const engine::Point shelf = treat->position();
        child.drags(treat, child.sees("rws196_plate3"));
        child.waits(0.5f);
        EXPECT_LT(treat->position().distanceTo(shelf), 2);
        EXPECT_EQ(quiz->wrongAttempts, 1);

        // The foods are listed once, before any is placed, so the indices below keep meaning the
        // same foods.
        const play::Nodes foods = child.seesAll("food_sprite_");
        // Both go to plate 6. The first stays, the second is turned away and is still free for the
        // loop below.
        for (Node* food : {foods[0], foods[1]}) child.drags(food, child.sees("rws196_plate6"));
        child.waits(0.5f);
        EXPECT_EQ(quiz->correctAttempts, 1);  // a plate takes one
        for (int plate = 1; plate <= 5; ++plate) {
            if (plate == 5) child.takesPicture("nearly full");
            // Food 1, which plate 6 refused, goes to plate 1, and so on up to food 5 on plate 5.
            // With food 0 on plate 6 all six plates are full, and that starts the meal.
            child.drags(foods[std::size_t(plate)], child.sees("rws196_plate" + std::to_string(plate)));
        }
        child.waitsForPicture("eating_2");
        child.takesPicture("they eat");
        EXPECT_EQ(child.seesPictures("eating_2").size(), 3u);
        EXPECT_FALSE(child.sees("food_sprite_"));
        child.waitsForScoreboard();
    });
}

TEST(BodyPartsV2Quiz, PiecesComeOneAtATimeAndLandOnTheFigure) {
    play::playOnBothFrames([](Player& child) {
        Quiz* quiz = child.opensGame<Quiz>("BodyPartsV2Quiz");
        child.waits(1);
        Node* first = child.sees("bodyparts_item_1");
        const engine::Point waiting = first->position();
        EXPECT_FALSE(child.sees("bodyparts_item_2"));
        // Only 70 upwards, which isn't where the piece belongs. It has to slide back to where it
        // waited.
        child.drags(first, waiting + engine::Point{0, 70});
        EXPECT_TRUE(child.said("legs"));
        child.waits(0.5f);
        EXPECT_LT(first->position().distanceTo(waiting), 1);
        placesAll(child);
        child.takesPicture("dressed");
        // The stray drag above isn't counted here: ten pieces make ten right attempts.
        EXPECT_EQ(quiz->correctAttempts, 10);
        // The first piece was dropped in the wrong place before, yet in the end its middle must
        // lie on the figure's, to within 1.
        EXPECT_NEAR(child.middleOf(first).x, child.middleOf(child.sees("rws208_body_parts_figure_grey")).x, 1);
        child.waitsUntilGone("grey_screen", 1);
        child.waitsForScoreboard();
    });
}

// --- animals

TEST(HomeSweetHomeQuiz, TheAnimalMovesIntoItsHome) {
    for (const std::string set : {"farm", "wild"}) {
        play::play([&set](Player& child) {
            Quiz* quiz = child.opensGame<Quiz>("HomeSweetHomeQuiz", "set_id=" + set);
            // The name is read at the start because this sprite is gone once the animal is at
            // home. Its picture, the picture of the home and the one at home share the file name.
            const std::string animal = nameOf(child, child.sees("homeSprite"));
            child.makesWrongMove();
            EXPECT_EQ(quiz->wrongAttempts, 1);
            child.tapsPicture("homes/animal/" + animal);
            EXPECT_TRUE(child.said(animal));
            child.waitsForPicture("homes/at_home/" + animal);
            EXPECT_FALSE(child.sees("homeSprite"));
            child.waits(0.6f);
            child.takesPicture("at home");
            child.waitsForScoreboard();
        });
    }
}

TEST(HomeSweetHomeQuiz, EndsWithoutThePictureOfTheAnimalAtHome) {
    play::Tablet tablet;
    // The list of pictures with the animal at home is empty. The quiz has to finish without one.
    tablet.replaces("json/objectMeta/habitat_picture_set1.json",
                    R"({"name": "habitat_picture_set1", "objectList": []})");
    tablet.play([](Player& child) {
        child.opensGame("HomeSweetHomeQuiz");
        child.makesRightMove();
        child.waitsForScoreboard();
    });
}

TEST(MumAndBabyQuiz, TheBabySpeaksAndGoesToItsMum) {
    struct Case {
        // stored is the index before the quiz opens and next the one after it. The ending is the
        // end of the report on completion: the mum with the index that was played, or with "last"
        // for the end of the set.
        std::string set, stored, baby, sound, next, ending;
    };
    // A set has seven pairs. Index 6 is the last, so the next is 0. An index of 7 lies past the
    // end and is played as 0, which is why dolphin_0 is reported and 1 comes next.
    for (const Case& one : {Case{"animal_set", "0", "calf", "cow", "1", "cow_0"},
                            Case{"animal_set", "6", "chick", "chick", "0", "hen_last"},
                            Case{"animal_set_2", "7", "baby dolphin", "dolphin", "1", "dolphin_0"},
                            Case{"animal_set_2", "1", "baby sea horse", "sea_horse", "2", "sea_horse_1"}}) {
        play::play([&one](Player& child) {
            // Has to be stored before the quiz opens, which is when the index is read.
            child.stores("MumAndBabyQuizObjectIndex", one.stored);
            Quiz* quiz = child.opensGame<Quiz>("MumAndBabyQuiz", "set_id=" + one.set);
            // The index moves on as soon as the quiz opens and not when it is solved. A restart is
            // reported only when it comes back to 0.
            EXPECT_EQ(child.stored("MumAndBabyQuizObjectIndex"), one.next);
            EXPECT_EQ(reportedContext(child, "MumAndBabyQuiz_restart"), one.next == "0");
            Node* baby = quiz->solutionSet.front();
            child.makesWrongMove();
            EXPECT_EQ(quiz->wrongAttempts, 1);
            child.taps(baby);
            child.waits(1.5f);
            child.takesPicture("with its mum");
            EXPECT_TRUE(child.said(one.baby));
            EXPECT_TRUE(child.heardId("sound_of_" + one.sound));
            EXPECT_TRUE(baby->worldBox().intersects(child.sees("mumSprite")->worldBox()));
            child.waitsForScoreboard();
            EXPECT_TRUE(reportedContext(child, "MumAndBabyQuiz_complete_" + one.ending));
        });
    }
}

TEST(MumAndBabyQuiz, EveryBabyHasItsTurnAndItsMum) {
    play::play([](Player& child) {
        std::set<std::string> asked;
        for (const std::string set : {"animal_set", "animal_set_2"}) {
            // Seven rounds go once through a set and bring the index back to 0, where the second
            // set begins. Leaving each time is enough to move on, as the index was already raised
            // on opening.
            for (int round = 0; round < 7; ++round) {
                Quiz* quiz = child.opensGame<Quiz>("MumAndBabyQuiz", "set_id=" + set);
                const std::string kind = nameOf(child, quiz->solutionSet.front());
                // Mum and baby have pictures of the same file name, which shows that they belong
                // together.
                EXPECT_EQ(nameOf(child, child.sees("mumSprite")), kind);
                asked.insert(kind);
                child.makesRightMove();
                child.waits(1.5f);
                child.leaves();
            }
        }
        // Two sets of seven without a repeat.
        EXPECT_EQ(asked.size(), 14u);
    });
}

TEST(LifeCycleQuiz, EachStageTakesThePlaceOfItsName) {
    // Each set with the name of its second stage, which stands written on the chart.
    for (const auto& [set, second] : std::map<std::string, std::string>{
             {"butterfly", "Caterpillar"}, {"frog", "Tadpole"}, {"hen", "Hatchling"}, {"flower", "Sprout"}}) {
        play::play([&](Player& child) {
            Quiz* quiz = child.opensGame<Quiz>("LifeCycleQuiz", "set_id=" + set);
            EXPECT_TRUE(child.sees("guideHand"));
            EXPECT_TRUE(child.seesText(second));
            misplacesOne(child);
            EXPECT_EQ(quiz->wrongAttempts, 1);
            placesOne(child);
            EXPECT_FALSE(child.words().empty());
            placesAll(child);
            child.takesPicture("the whole life");
            // The name is covered or taken away once the stage lies in its place.
            EXPECT_FALSE(child.seesText(second));
            child.waitsForScoreboard();
        });
    }
}

TEST(AlienColorMatchQuiz, TheAliensOfTheShipsColourFlyAway) {
    play::playOnBothFrames([](Player& child) {
        Quiz* quiz = child.opensGame<Quiz>("AlienColorMatchQuiz");
        const std::string kind = Record::of(quiz->solutionSet.front())->selector;
        // The colour is what follows the first underscore: a kind called alien_red would have to
        // be spoken of as "red aliens".
        EXPECT_TRUE(child.said(kind.substr(kind.find('_') + 1) + " aliens")) << child.words();
        child.makesWrongMove();
        EXPECT_EQ(quiz->wrongAttempts, 1);
        // The list is made once before the first tap, so the loop isn't disturbed by what happens
        // to the aliens meanwhile. The bubbles go to the left and the right half in turn,
        // beginning on the left.
        for (bool isLeft = true; Node * alien : child.seesAll(kind)) {
            child.taps(alien);
            EXPECT_TRUE(child.shows(alien, kind + "_4"));
            child.waits(1.1f);
            child.takesPicture("in its bubble");
            EXPECT_EQ(child.middleOf(alien).x < quiz->canvas().midX(), isLeft);
            isLeft = !isLeft;
        }
        child.waitsUntilGone("spaceship");
        EXPECT_TRUE(child.heardId("effect_object_moving"));
        EXPECT_FALSE(child.sees(kind));
        child.waitsForScoreboard();
    });
}

// --- matter

TEST(FloatSinkQuiz, EverythingTappedDropsAndWrongOnesSayTheirOwnNames) {
    // The height that tells the two apart: what rests below it has sunk, what stays above it
    // floats.
    constexpr float Shallow = 80;
    for (const std::string type : {"floating", "sinking"}) {
        play::play([&type](Player& child) {
            Quiz* quiz = child.opensGame<Quiz>("FloatSinkQuiz", "set_id=" + type);
            Node* answer = quiz->solutionSet.front();
            const engine::Point hook = answer->position();
            child.waits(1);
            for (Node* wrong : wrongOnes(quiz)) {
                child.taps(wrong);
                EXPECT_TRUE(child.said(nameOf(child, wrong))) << child.words();
                // The right answer is tapped while the wrong thing is still falling. This tap must
                // have no effect, so the answer still hangs at exactly the same place further
                // down.
                child.taps(answer);  // too early
                child.waitsForPicture("water_splash_3");
                child.takesPicture("splash");
                child.waits(3);
                // The wrong ones do the opposite of what is asked: when floating things are
                // wanted, they end below 80.
                EXPECT_EQ(wrong->position().y < Shallow, type == "floating");
                EXPECT_EQ(answer->position(), hook);
            }
            child.taps(answer);
            child.waits(4.5f);
            child.takesPicture("all in the water");
            EXPECT_EQ(answer->position().y > Shallow, type == "floating");
            // After 4.5 seconds the thing is in the water but the quiz isn't over yet, so there is
            // time to see how it ended.
            EXPECT_EQ(child.quizzesFinished(), 0);
            child.waitsForScoreboard();
        });
    }
}

TEST(StatesOfMatterQuiz, EachMachineLoadsTheVan) {
    for (const auto& [machine, state] : std::map<int, std::string>{{0, "solid"}, {1, "liquid"}, {2, "gas"}}) {
        play::play([&](Player& child) {
            Quiz* quiz = child.opensGame<Quiz>("StatesOfMatterQuiz", "set_id=" + state);
            // Where the right thing stands changes from one opening to the next. The quiz is
            // opened again until it stands at the machine this case is about.
            while (quiz->solutionSet.front() != child.seesAll("solutionObject")[std::size_t(machine)]) {
                child.leaves();
                quiz = child.opensGame<Quiz>("StatesOfMatterQuiz", "set_id=" + state);
            }
            EXPECT_TRUE(child.said(state));
            child.waits(0.7f);
            child.taps(wrongOnes(quiz).front());
            // After 0.7 seconds the van is on its way and a touch counts for nothing. One second
            // later the same kind of mistake is counted.
            EXPECT_EQ(quiz->wrongAttempts, 0);  // the van is still arriving
            child.waits(1);
            child.takesPicture("the van waits");
            child.makesWrongMove();
            EXPECT_EQ(quiz->wrongAttempts, 1);

            // Boxes and things stand in the same order, so the index of the machine finds the box
            // that belongs to the right thing.
            Node* box = child.seesPictures("pulley_box")[std::size_t(machine)];
            Node* van = child.seesPicture("truck_" + state);
            child.tapsPicture("matter/" + state);
            child.waitsForSound("carStart");
            child.waits(1.75f);
            child.takesPicture("loaded");
            // The middle of the box must lie inside the van 1.75 seconds after the sound of the
            // engine, or the van would drive off without its load.
            EXPECT_TRUE(van->worldBox().contains(child.middleOf(box)));
            child.waitsForPicture("horn_2");
            child.waitsForScoreboard();
        });
    }
}

TEST(StatesOfMatterQuiz, OneOfTwoRightThingsEndsIt) {
    play::Tablet tablet;
    // Two of the three sources are gas, so two things are right. One of them must be enough to end
    // the quiz.
    tablet.replaces("json/quiz/StatesOfMatterQuiz.json", R"({"sets": [{"type": "gas", "objectSrc": "matter_gas_set1",
        "customKey1": "matter_gas_set1", "customKey2": "matter_solid_set1"}]})");
    tablet.play([](Player& child) {
        child.opensGame("StatesOfMatterQuiz");
        child.waits(1.5f);
        child.tapsPicture("matter/gas");
        child.waitsForScoreboard();
    });
}

}  // namespace
