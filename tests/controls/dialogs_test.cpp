// Buttons, toggles, lists, the message box and the goodbye screen.
#include "common/AppManager.h"
#include "common/ProtocolHandler.h"
#include "common/Utilities.h"
#include "controls/dialogs/AppExitConfirmationDialog.h"
#include "controls/dialogs/Flyout.h"
#include "controls/dialogs/LoadingNode.h"
#include "controls/dialogs/MessageBox.h"
#include "controls/dialogs/SuggestionListView.h"
#include "controls/dialogs/ToggleButton.h"
#include "controls/dialogs/WhButton.h"
#include "controls/dialogs/WhLabel.h"
#include "controls/dialogs/WhListView.h"
#include "controls/interactive/TouchableSprite.h"
#include "controls/ui/DomUtils.h"
#include "platform/PlatformInteropBase.h"
#include "storage/DataStore.h"
#include "tests/support/OnStage.h"
#include "tests/support/nodes.h"

namespace WhApp {

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Dialogs : testing_support::OnStage {
    // The middle of a 568 by 320 stage, where the tests tap nodes that onScene was given no place
    // for.
    static constexpr Point middle{284, 160};
};

}  // namespace

// --- buttons

TEST_F(Dialogs, AButtonCallsTheFirstHandlerThatIsSetOrRunsItsUri) {
    // Static, so that the handler given to the ProtocolHandler singleton needs no capture and
    // refers to nothing that ends with the test.
    static std::vector<std::string> executed;
    ProtocolHandler::getInstance()->registerwithProtocolHandler("tested://", [](const std::string& uri) {
        executed.push_back(uri);
        return true;
    });
    WhButton* button = onScene(WhButton::createButton("name", "button_80x40.png", "tested://go"));
    // Clears both records, taps once and waits until the button is back at full size, so each
    // result belongs to a single click.
    auto clicks = [&] {
        said.clear();
        executed.clear();
        tap(middle);
        play(0.1f);
        EXPECT_FLOAT_EQ(button->scale(), 1);
        return std::pair(said, executed);
    };
    using Texts = std::vector<std::string>;
    // One action runs for each click: the URI while no handler is set, then the handler added
    // last, although the earlier ones were never taken away.
    EXPECT_EQ(clicks(), std::pair(Texts{}, Texts{"tested://go"}));
    button->onClick([this](Node* sender) { said.push_back(sender->isOnStage() ? "sender" : ""); });
    EXPECT_EQ(clicks(), std::pair(Texts{"sender"}, Texts{}));
    button->onClick([this](std::string uri, Node* parent) { said.push_back(parent == scene ? uri : ""); });
    EXPECT_EQ(clicks(), std::pair(Texts{"tested://go"}, Texts{}));
    button->onClick(say("plain"));
    EXPECT_EQ(clicks(), std::pair(Texts{"plain"}, Texts{}));
}

TEST_F(Dialogs, AButtonShrinksWhilePressedWhateverEndsThePress) {
    WhButton* button = onScene(WhButton::createButton("name", "button_80x40.png", say("click")));
    // A release outside the button and a cancelled touch restore its size as well, but do not
    // click: three presses make one click.
    const std::pair<TouchPhase, Point> endings[] = {
        {TouchPhase::Ended, middle}, {TouchPhase::Ended, {500, 10}}, {TouchPhase::Cancelled, middle}};
    for (auto [phase, at] : endings) {
        press(middle);
        EXPECT_FLOAT_EQ(button->scale(), 0.98f);
        touch(phase, at);
        play(0.1f);
        EXPECT_FLOAT_EQ(button->scale(), 1);
    }
    EXPECT_EQ(said.size(), 1u);
}

TEST_F(Dialogs, SomeButtonsAreSilentAndSomeWithoutAction) {
    // Each row gives the name, the URI, the sounds expected for one press and the scale while
    // pressed. The noaction URI keeps the sound but not the shrinking.
    for (auto [name, uri, sounds, scale] : {std::tuple("play", "", 1, 0.98f),
                                            {"homeTile", "", 0, 0.98f},
                                            {"suggestionThumb", "", 0, 0.98f},
                                            {"x", "appprotocol://noaction", 1, 1}}) {
        WhButton* button = onScene(WhButton::createButton(name, "button_80x40.png", std::string_view(uri)));
        press(middle);
        EXPECT_EQ(soundsPlayed(), sounds) << name;
        EXPECT_FLOAT_EQ(button->scale(), scale) << name;
        lift(middle);
        // Makes room, as the next button goes to the same place.
        button->remove();
    }
}

TEST_F(Dialogs, AToggleButtonSwapsItsPictureBeforeItsHandler) {
    WhButton* button = onScene(WhButton::createToggleButton("music", "on_80x40.png", "off_60x40.png", "", true));
    // Starts with the width before any tap, 60, from the second picture. The handler then notes 80
    // and 60; if it ran before the swap, it would see the old widths instead.
    std::vector<float> widths{button->contentSize().width};
    button->onClick([&] { widths.push_back(button->contentSize().width); });
    tap(middle);
    tap(middle);
    EXPECT_THAT(widths, ElementsAre(60, 80, 60));
}

TEST_F(Dialogs, AFlyoutsNewTextsReplaceTheOldOnes) {
    Flyout* flyout = make<Flyout>("name", "old title", "old message", say("accepted"));
    flyout->setTitle("new title");
    flyout->setMsg("new message");
    std::vector<std::string> texts;
    // Gathers all labels under the flyout, so an old text that was merely covered by a new label
    // would still be found.
    for (const Label* label : testing_support::all<Label>(flyout)) texts.push_back(label->text());
    EXPECT_THAT(texts, testing::IsSupersetOf({"new title", "new message"}));
    EXPECT_THAT(texts, testing::Each(testing::Not(testing::StartsWith("old"))));
}

TEST_F(Dialogs, ButtonsInLayersAreFoundByTheirTag) {
    auto clicked = [](Node*) {};
    Layer* plain = WhButton::createButtonWithLayer("name", "button_80x40.png", clicked);
    EXPECT_TRUE(WhButton::getButtonCore(plain));
    EXPECT_EQ(plain->contentSize(), Size(80, 40));
    // Given a size, the layer holds a button scaled to fit: 80x40 in 40x40 takes the smaller of
    // 0.5 and 1. getButtonCore finds nothing in such a layer, so callers must be ready for null.
    Layer* fitted = WhButton::createButtonWithLayer("name", "button_80x40.png", clicked, {40, 40});
    EXPECT_FALSE(WhButton::getButtonCore(fitted));
    EXPECT_FLOAT_EQ(fitted->children().front()->scale(), 0.5f);
    EXPECT_FALSE(WhButton::getButtonCore(WhButton::createButtonWithLayer("name", "button_80x40.png", "uri")));
}

TEST_F(Dialogs, OnlyFontFilesMakeLabelsOfTheirOwn) {
    EXPECT_EQ(DomUtils::getSelector(WhLabel::createLabel("Hi", "fonts/poppins-semibold.ttf", 12)), "");
    EXPECT_EQ(DomUtils::getSelector(WhLabel::createLabel("Hi", "Arial.TTF", 12)), WhLabel::SystemFontSelector);
}

// --- toggles

TEST_F(Dialogs, ATogglesStateFollowsItsTapsAlsoAfterComingBack) {
    auto* toggle = onScene(ToggleButton::create(
        "off_40x40.png", "on_50x50.png",
        [this](ToggleButton* t, Press) { said.push_back(t->isPressed() ? "on" : "off"); }, false));
    bool state = false;
    // The second kind takes its "on" picture first, the reverse of ToggleButton. It also reports
    // its starting state by itself: state is true before any tap.
    auto* second = onScene(ToggleButtonV2::create(
                               "on_50x50.png", "off_40x40.png", [&](bool on) { state = on; }, true),
                           {100, 100});
    EXPECT_TRUE(state);
    tap(middle);
    EXPECT_EQ(soundsPlayed(), 2);
    EXPECT_EQ(toggle->contentSize().width, 50);
    // Leaving the scene and coming back must keep the state and must not make a toggle listen
    // twice, or one tap would switch it on and off again.
    for (Node* node : std::initializer_list<Node*>{toggle, second}) {
        node->detach();
        scene->add(node);
    }
    drag(middle, {500, 10});  // wherever it ends
    tap({100, 100});
    EXPECT_THAT(said, ElementsAre("on", "off"));
    EXPECT_FALSE(state);
    // One finger rests on each toggle when the touches are cancelled. Both return to full size and
    // neither switches, so said still has two entries.
    press(middle);
    press({100, 100}, 1);
    events().cancelTouches();
    EXPECT_EQ(toggle->scale(), 1);
    EXPECT_EQ(second->scale(), 1);
    EXPECT_EQ(said.size(), 2u);

    // At the end the picture is the "off" one while isPressed still says true, so for a disabled
    // toggle the picture does not tell the state.
    toggle->toggleOn();
    toggle->disable();
    tap(middle);
    toggle->toggleOff();
    EXPECT_TRUE(toggle->isPressed());
    EXPECT_EQ(toggle->contentSize().width, 40);
    EXPECT_EQ(toggle->opacity(), 100);
}

// --- lists

TEST_F(Dialogs, ArrowButtonsStepAListAndStopAtItsEnds) {
    // Builds a list 200 wide with items of 100 each, then plays briefly before anything reads its
    // scroll position.
    auto listOf = [this](int items) {
        ListView* list = onScene(ListView::create(Direction::Horizontal), {0, 0});
        list->setContentSize(200, 50);
        for (int i = 0; i < items; ++i) {
            Node* item = Node::create();
            item->setContentSize(100, 50);
            list->append(item);
        }
        play(0.1f);
        return list;
    };
    ListView* list = listOf(6);
    std::vector<int> percents;
    // A step is 45 percent, and scrollLeft raises the value: 0, 45, 90, then 135 is held at 100.
    // Going back gives 55, 10, and -35 is held at 0.
    for (auto step : {WhListView::scrollLeft, WhListView::scrollLeft, WhListView::scrollLeft, WhListView::scrollRight,
                      WhListView::scrollRight, WhListView::scrollRight}) {
        step(list);
        // Lets the scrolling finish, so that the percentage read is where the list comes to rest.
        play(1);
        percents.push_back(int(std::lround(WhListView::getScrollPercent(list))));
    }
    EXPECT_THAT(percents, ElementsAre(45, 90, 100, 55, 10, 0));

    // One item of 100 fits into 200, so there is no distance to scroll; the percentage must still
    // be 0 and the content stay in place.
    ListView* fitting = listOf(1);
    WhListView::scrollLeft(fitting);
    play(1);
    EXPECT_EQ(WhListView::getScrollPercent(fitting), 0);
    EXPECT_EQ(fitting->container()->position().x, 0);
}

// --- suggestions and loading

TEST_F(Dialogs, SuggestionsBeginWithThoseThatAllPagesShare) {
    JsonDictionary json;
    // Items listed under "Nobody" go in front of each page's own, and "Nobody" gets no entry
    // itself. Of two entries for one page the first counts, and a page without a list still gets
    // the shared items. Pages come out sorted by name, so Plain precedes Quiz.
    ASSERT_TRUE(json.initWithDescription(R"({"quizList": [
        {"sourceQuizName": "Nobody", "suggestionItemList": [{"targetQuizName": "shared"}]},
        {"sourceQuizName": "Quiz", "suggestionItemList": [{"targetQuizName": "own"}]},
        {"sourceQuizName": "Quiz", "suggestionItemList": [{"targetQuizName": "too late"}]},
        {"sourceQuizName": "Plain"}]})"));
    for (const auto& [page, items] : SuggestionListView::parseLevelJson(json))
        for (const SuggestionItemDataSchema& item : items) said.push_back(page + ": " + item.targetQuizName);
    EXPECT_THAT(said, ElementsAre("Plain: shared", "Quiz: shared", "Quiz: own"));
}

TEST_F(Dialogs, ALoadingPictureShowsOnceAndStepsBackWhenAllIsLoaded) {
    LoadingNode* loading = onScene(LoadingNode::create("wheel_40x30.png"));
    // Entering the scene a second time must not add a second picture.
    loading->detach();
    scene->add(loading);
    EXPECT_EQ(loading->childCount(), 1u);
    EXPECT_EQ(loading->contentSize(), Size(40, 30));
    // Hiding does not remove the node: it stays in the scene, now found as assetPackLoadingDone
    // and drawn behind its siblings.
    loading->hide();
    EXPECT_EQ(DomUtils::querySelector(scene, "assetPackLoadingDone"), loading);
    EXPECT_LT(loading->z(), 0);
}

// --- message box

TEST_F(Dialogs, AMessageComesAndGoesByItself) {
    // The ids "a" and "b" given to create end up as the last part of the event names.
    for (auto event : {"message_box_on_show_event_id_a", "message_box_on_hide_event_id_b"})
        scene->on(event, [this, event](void*) { said.push_back(event); });
    Node* content = Node::create();
    content->setContentSize(100, 30);
    MessageBox* message = MessageBox::create(content, "a", "b", MessageBoxType::HidesItself);
    // Keeps the box alive after it leaves the scene, so that parent() can still be asked at the
    // end.
    Ref<Node> held = message;
    // By 0.6 the box has arrived. The hide event comes between 4.9 and 5.0, and the box leaves the
    // scene between 6.7 and 6.8, so what listens for the event still finds it there.
    play(0.6f);
    EXPECT_NEAR(content->worldBox().minY(), 290, 0.1);
    play(4.3f);
    EXPECT_EQ(said.size(), 1u);
    play(0.1f);
    EXPECT_EQ(said.size(), 2u);
    play(1.7f);
    EXPECT_EQ(message->parent(), scene);
    play(0.1f);
    EXPECT_EQ(message->parent(), nullptr);
}

TEST_F(Dialogs, AnotherKindStaysUntilItIsClosedOnce) {
    scene->on("message_box_on_hide_event_id_b", [this](void*) { said.push_back("hidden"); });
    MessageBox* message = MessageBox::showMessageBox("Hello", "a", "b", MessageBoxType::StaysUntilClosed);
    // Far longer than the other kind takes to go by itself.
    play(20);
    EXPECT_THAT(said, IsEmpty());
    const auto buttons = testing_support::all<TouchableSprite>(message);
    ASSERT_FALSE(buttons.empty());
    // The second click falls while the box is already closing and must not send the event again.
    buttons.front()->clickHandler();
    buttons.front()->clickHandler();
    play(2);
    EXPECT_THAT(said, ElementsAre("hidden"));
    EXPECT_EQ(scene->childCount(), 0u);
}

// --- goodbye

TEST_F(Dialogs, TheGoodbyeScreenEndsTheVisitAndTheApp) {
    // Catches the visit's length from the logged event. at and stoll throw if the parameter is
    // missing or not a number, which fails the test.
    struct Platform : PlatformInteropBase {
        std::int64_t visit = 0;
        void logFBAEvent(EventType, const EventParameters& parameters) override {
            visit = std::stoll(parameters.at("sessionDuration"));
        }
    } platform;
    PlatformInteropBase* earlier = AppManager::get()->getPlatformInterop();
    AppManager::get()->setPlatformInteropInstance(&platform);
    DataStore* user = AppManager::userSettings();
    // Pretends that the visit began a minute ago; ticks are milliseconds.
    user->setKey("sessionStartTime", Utilities::i64tos(Utilities::getTicks() - 60000));
    auto* dialog = AppExitConfirmationDialog::create();
    scene->add(dialog);
    play(0.2f);
    Node* digit = DomUtils::querySelector(dialog, "timer_label");
    // Comes before the assertion, which would leave the test early and AppManager with a pointer
    // to a local object.
    AppManager::get()->setPlatformInteropInstance(earlier);
    ASSERT_TRUE(digit);
    EXPECT_EQ(digit->opacity(), 0);
    // 60000 for the minute and 1500 for the time the screen stays up; the margin allows for the
    // running time of the test.
    EXPECT_NEAR(double(platform.visit), 61500, 1000);  // with the moments until the end
    // 0.2 and 1.3 make 1.5, just before the end; the next 0.1 quits the app.
    play(1.3f);
    EXPECT_FALSE(stage().isQuitting());
    play(0.1f);
    EXPECT_TRUE(stage().isQuitting());
    // Both stamps are emptied, so nothing of this visit is left to be counted into the next.
    EXPECT_EQ(user->getKey("sessionStartTime"), "");
    EXPECT_EQ(user->getKey("applicationEnterBackgroundTime"), "");
}

}  // namespace WhApp
