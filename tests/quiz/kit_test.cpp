// What the quizzes share: the opening, the choice of things, turns, reports and the hand.
#include "tests/quiz/quiz_table.h"

#include "kit/Pictures.h"
#include "platform/InstEvent.h"
#include "quiz/kit/QuizGuide.h"
#include "quiz/kit/QuizObjects.h"
#include "quiz/kit/QuizScene.h"
#include "quiz/kit/QuizTurns.h"
#include "storage/DataStore.h"

namespace WhApp {
namespace {

using testing::ElementsAre;
using testing::UnorderedElementsAre;

class QuizKit : public QuizTable {
protected:
    // Loads a plain quiz from a descriptor. The pointer passed to load() refers to this function's
    // own copy, which ends with the call.
    static QuizBaseLayer* loaded(AvailableQuizTypeSetSchema descriptor) {
        QuizBaseLayer* quiz = make<QuizBaseLayer>();
        quiz->load(&descriptor);
        return quiz;
    }
    // Makes one thing for each word, with an id such as "english_cat" for "cat". The list holds
    // only pointers, while things_ owns the objects until the test ends. Repeated words give
    // separate things.
    QuizObjects things(std::initializer_list<const char*> words) {
        QuizObjects list;
        for (const char* word : words) list.push_back(&things_.emplace_back(word, std::string("english_") + word));
        return list;
    }
    static std::vector<std::string> wordsOf(const QuizObjects& objects) {
        std::vector<std::string> words;
        for (const RealWorldObjectSchema* object : objects) words.push_back(wordOf(*object));
        return words;
    }

private:
    // A deque, because adding at its end leaves earlier elements where they are. In a vector,
    // growth would move them and break the pointers handed out by things().
    std::deque<RealWorldObjectSchema> things_;
};

TEST_F(QuizKit, aSetThatIsAskedForOutOfRangeIsTheFirst) {
    ship("json/quiz/Linked.json", R"({"sets": [{"id": "pears"}, {"id": "figs"}]})");
    // Only indexes 0 and 1 exist, so 2 and -1 both fall back to "pears". With quizSkipped=true the
    // set in the link is passed over, although 1 would be in range.
    const std::pair<const char*, const char*> cases[] = {{"q1={id=Linked,set=1}", "figs"},
                                                         {"q1={id=Linked,set=2}", "pears"},
                                                         {"q1={id=Linked,set=-1}", "pears"},
                                                         {"q1={id=Linked,set=1}&quizSkipped=true", "pears"}};
    for (const auto& [link, set] : cases) {
        QuizBaseLayer* quiz = loaded({.quizId = "Linked", .uri = std::string("appprotocol://scene/?") + link});
        // The key joins the link's part "q1" with its field "set". The lambda ignores its argument
        // and checks no range, so a wrong index has to be dealt with outside it.
        auto linked = [quiz](std::size_t) { return quiz->getLinkNumber("q1_set").value_or(0); };
        EXPECT_EQ(quiz->openQuizSet({.chooseSet = linked}).id, set) << link;
    }
}

TEST_F(QuizKit, aQuizThatLacksContentIsPassedOverWithoutAScore) {
    const std::function<void()> needs[] = {[this] {
                                               // Two of the three things have the same word, so
                                               // there are not three different ones to pick.
                                               pickObjects(things({"cat", "cat", "dog"}), 3);
                                           },
                                           [] { objectsOfSet("no_such_set"); },
                                           [] { objectWithId("no_such_thing"); },
                                           [] { objectFilePath("../config/Tallycove"); },
                                           [] { QuizScene("potsprite://scene/?id=RealWorldScene_0"); },
                                           [] { SetRotation("Empty").getLocalListIndex(0, 0); }};
    for (const auto& need : needs) {
        AvailableQuizTypeSetSchema descriptor{.quizId = "TestQuiz"};
        // Each case gets a fresh quiz. The lambda runs while the quiz is loading, and tryLoad()
        // turns the failure into false instead of letting it escape.
        EXPECT_FALSE(make<TestQuiz>([&need](AttributeQuizSchema&) { need(); })->tryLoad(&descriptor));
    }
    EXPECT_THAT(heard, ElementsAre());
}

TEST_F(QuizKit, aSetWithAPatternHasAThingForEachPicture) {
    picture("cart_wheel", 30, 20);
    // The object list is empty, so things can come only from the pattern: the id is the set's
    // name, an underscore and the picture's name. That name may hold underscores itself, as
    // "cart_wheel" does, and the thing takes its width from the picture.
    ship("json/objectMeta/props_set9.json", R"({"name": "props_set9", "imagePattern": "{0}.png", "objectList": []})");
    EXPECT_EQ(imageOf("props_set9_cart_wheel"), "cart_wheel.png");
    EXPECT_EQ(objectWithId("props_set9_cart_wheel").w, 30);
    EXPECT_THROW(objectWithId("props_set9_horse"), NothingToPlay);
}

TEST_F(QuizKit, optionsHoldTheRightOneAndNothingLikeIt) {
    const QuizObjects all = things({"cat", "cow", "dog", "duck", "elephant"});
    // Things with the same key count as alike. "cow" shares its letter with the answer "cat" and
    // may not appear, and only one of "dog" and "duck" may, which leaves "elephant" as the third
    // option.
    auto firstLetter = [](const RealWorldObjectSchema& object) { return wordOf(object).substr(0, 1); };
    std::set<std::ptrdiff_t> places;
    // The choice is random, so it is repeated. If the three places are equally likely, the chance
    // that "cat" misses a given one in 60 rounds is (2/3)^60, far below one in a billion.
    for (int i = 0; i < 60; ++i) {
        const std::vector<std::string> options = wordsOf(pickOptions({all[0]}, all, 3, firstLetter));
        ASSERT_THAT(options, UnorderedElementsAre("cat", testing::StartsWith("d"), "elephant"));
        places.insert(std::ranges::find(options, "cat") - options.begin());
    }
    EXPECT_EQ(places.size(), 3u);
    // The lower limit is inclusive: "duck" has 4 letters, the three animals before it have 3, and
    // "elephant" has 8.
    EXPECT_THAT(wordsOf(withWordLength(all, 4, 5)), ElementsAre("duck"));
}

TEST_F(QuizKit, setsAndTheirItemsComeInTurnAlsoAfterARestart) {
    SetRotation rotation("Turn");
    // Writes a turn as set and item. Set 0 has three items and set 1 has one, so set 1 can only
    // ever give "1.0".
    auto next = [&rotation] {
        const int set = rotation.getLocalSetIndex(2);
        return std::to_string(set) + "." +
               std::to_string(rotation.getLocalListIndex(std::size_t(set), set == 0 ? 3 : 1));
    };
    for (auto expected : {"0.0", "1.0", "0.1"}) EXPECT_EQ(next(), expected);
    rotation.updateIdxListOnQuit();
    // After quitting, the order of the sets goes on with set 1, but item 0.1, the last one given
    // from set 0, comes once more.
    for (auto expected : {"1.0", "0.1", "1.0", "0.2", "1.0"}) EXPECT_EQ(next(), expected);
    // The stored index is one past the last set, so it is brought back to 0 only when it is used
    // next.
    EXPECT_EQ(AppManager::userSettings()->getKey("Turn_setIndex"), "2");

    // A new rotation with the same name goes on from the stored values. It repeats 0.2, the last
    // item given from set 0, before that set starts over at 0.0.
    rotation = SetRotation("Turn");
    for (auto expected : {"0.2", "1.0", "0.0"}) EXPECT_EQ(next(), expected);
    // A negative stored index leads to set 0, whose items go on undisturbed from 0.0 to 0.1.
    storeIndex("Turn_setIndex", -4);
    EXPECT_EQ(next(), "0.1");
}

TEST_F(QuizKit, analyticsHearsTheGamesOwnWords) {
    struct Robot : QuizBaseLayer {
        QuizReport getQuizReport(EventType type) const override {
            // The {0} is filled in for the event, so a skip is reported as "building_tin_skip".
            return {.context = "building_tin_{0}", .event = type, .more = {{"stage", "2"}}};
        }
    };
    struct Analytics : PlatformInteropBase {
        std::vector<std::string> heard;
        void logFBAEvent(EventType type, const EventParameters& parameters) override {
            heard.push_back(InstEvent::GetStringFromInstType(type));
            // Copying the parameters into a map sorts them by key, so the expected text doesn't
            // depend on the order in which they arrive.
            for (const auto& [key, value] : std::map(parameters.begin(), parameters.end())) heard.back() += " " + value;
        }
    } analytics;
    AppManager::get()->setPlatformInteropInstance(&analytics);
    Robot* quiz = make<Robot>();
    quiz->quizName = "Robot";
    quiz->onQuizSkippedEvent();
    EXPECT_EQ(countPlay(*quiz, "RobotCounter", "Robots", 2), 0);
    // With a limit of 2 the calls return 0 and 1, after which the stored counter is back at 0.
    EXPECT_EQ(countPlay(*quiz, "RobotCounter", "Robots", 2), 1);
    EXPECT_THAT(
        analytics.heard,
        ElementsAre("quizSkip building_tin_skip robot_quizskip Robot 2", "quizStart Robots_0 robot_quizstart Robot",
                    "quizStart Robots_restart robot_quizcomplete Robot", "quizStart Robots_1 robot_quizstart Robot"));
    EXPECT_EQ(AppManager::userSettings()->getKey("RobotCounter"), "0");
    // analytics is a local object, so the fixture's own platform has to be put back before it goes
    // out of scope.
    AppManager::get()->setPlatformInteropInstance(&platform);
}

TEST_F(QuizKit, theHandShowsTheWayAndGoes) {
    TestQuiz* quiz = play([](AttributeQuizSchema&) {});
    const Ref<Sprite> hand = showGuideHand(quiz, {100, 100}, {300, 200});
    // By 1.7 the hand has reached its goal and is still there. After 2 more it is gone from the
    // quiz.
    stage().play(1.7f);
    EXPECT_EQ(hand->position(), (Point{300, 200}));
    stage().play(2);
    EXPECT_EQ(quiz->findNode("guideHand"), nullptr);
}

TEST_F(QuizKit, aCarrierTakesThingsAlongFromWhereTheyStand) {
    TestQuiz* quiz = play([](AttributeQuizSchema&) {});
    Sprite* cart = addPicture(quiz, picture("cart", 100, 40), {200, 100}, 1, "cart");
    Sprite* wheel = addPicture(cart, picture("wheel", 10, 10), {10, 0}, 2, "wheel");
    // Before the move the wheel stands at {160, 80}: the cart's lower left corner is {150, 80},
    // and the wheel sits at {10, 0} from it. The carrier adds 50 to x just once, although the
    // wheel is both listed here and a child of the cart.
    gatherInCarrier(quiz, quiz->findNodes({"cart", "wheel"}), 501)->setPosition(50, 0);
    EXPECT_EQ(cart->worldPosition(), (Point{250, 100}));
    EXPECT_EQ(wheel->worldPosition(), (Point{210, 80}));
}

}  // namespace
}  // namespace WhApp
