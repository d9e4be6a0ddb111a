/*
 * Finds the suggestions for one quiz or activity, lays them out in a strip that waits below the
 * visible area, and slides it in and out. onFirstEnter() runs getData(), loadView() and listen()
 * in that order; with nothing to suggest it stops early and strip_ stays null. The upward flick,
 * the page's event and a touch beside the open strip all end in toggle(), which alone flips
 * isOpen_ and starts show() or hide(). A tap on a thumbnail goes to clickHandler(), which
 * navigates and logs. AppManager keeps the scroll position for the next strip.
 */
#include "controls/dialogs/SuggestionListView.h"

#include "common/AppManager.h"
#include "common/Navigator.h"
#include "common/Utilities.h"
#include "controls/dialogs/WhButton.h"
#include "controls/dialogs/WhListView.h"
#include "controls/interactive/SwipeGestureRecognizer.h"
#include "controls/ui/div.h"
#include "platform/Instrumentation.h"
#include "services/ConfigurationBase.h"

namespace WhApp::Controls {

namespace {

constexpr float slideSeconds = 0.5f;

bool isEnabled() {
    return config()->isSuggestionListViewEnabled();
}

// Hears only flicks that the game hasn't taken: a child who drags, traces or rubs in a hurry is playing.
class FreeSwipeRecognizer : public SwipeGestureRecognizer {
protected:
    void onTouchMoved(const Touch& touch) override {
        // Tested before the base class sees the move, which might otherwise complete the swipe.
        // Only a gesture that is still Possible fails; one already recognised keeps its state.
        if (state == GestureState::Possible && events().isTaken(touch.id, parent())) state = GestureState::Failed;
        SwipeGestureRecognizer::onTouchMoved(touch);
    }
};

}  // namespace

SuggestionListView* SuggestionListView::create(std::string_view key) {
    return make<SuggestionListView>(key);
}

void SuggestionListView::onFirstEnter() {
    // Starts fully transparent; show() fades the layer in and hide() fades it out again.
    initWithColor({0, 0, 0, 0});
    const Items items = getData();
    if (items.empty()) return;
    loadView(items);
    listen();
}

SuggestionListView::Items SuggestionListView::getData() const {
    const std::string path = Utilities::format("json/suggestions/{0}.json", AppManager::appName());
    const auto listed = DataController::getInstance()->Request({.localPath = path}, parseLevelJson);
    // An entry in the document wins over the defaults even if its list is empty. The defaults need
    // both the function to be set and the strip to be enabled.
    if (listed && listed->contains(key_)) return listed->at(key_);
    return defaultSuggestions && isEnabled() ? defaultSuggestions(key_) : Items{};
}

SuggestionListView::Suggestions SuggestionListView::parseLevelJson(const JsonDictionary& json) {
    auto addItems = [](const JsonDictionary& page, Items& items) {
        for (const JsonDictionary& item : page.getItems("suggestionItemList"))
            items.push_back({item.getItemStringValue("targetQuizName"), item.getItemStringValue("imageUri"),
                             item.getItemStringValue("clickTarget")});
    };
    Suggestions suggestions;
    Items shared;
    const auto pages = json.getItems("quizList");
    // The first page only supplies the shared items, and its name isn't read. With no page after
    // it the result is empty.
    if (!pages.empty()) addItems(pages.front(), shared);
    for (std::size_t i = 1; i < pages.size(); ++i) {
        // A new name starts with a copy of the shared items and its own follow: two shared and
        // three own make five. A second page with the same name is ignored.
        auto [entry, isNew] = suggestions.try_emplace(pages[i].getItemStringValue("sourceQuizName"), shared);
        if (isNew) addItems(pages[i], entry->second);
    }
    return suggestions;
}

void SuggestionListView::loadView(const Items& items) {
    const Size visible = Utilities::getVisibleSize();
    const Size band{visible.width, visible.height * 0.2f};
    div* container = div::create(visible);
    container->setPosition(Utilities::getWinCenter());
    add(container);
    strip_ = div::create(band);
    strip_->setColor(Color3::Black);
    strip_->setOpacity(100);
    container->addChildToBottom(strip_);
    // Read while the strip is still in its open position. The next line lowers it by its own
    // height, for example from 32 to -32 for a band 64 high.
    shownY_ = strip_->position().y;
    strip_->setPosition(strip_->position().x, shownY_ - band.height);

    listView_ = ListView::create(Direction::Horizontal);
    listView_->setContentSize(band.width * 0.8f, band.height);
    listView_->setItemMargin(5);
    listView_->setGravity(ListView::Gravity::Center);
    for (const SuggestionItemDataSchema& item : items) {
        WhButton* button =
            WhButton::createButton("suggestionThumb", item.imageUri, [this, item] { clickHandler(item); });
        const float height = button->contentSize().height;
        // Only shrinks: in a band of 64 a picture 128 high gets the scale 0.5, while a lower one
        // keeps its size.
        if (height > band.height) button->setScale(band.height / height);
        Layout* thumb = Layout::create();
        // The bounding box includes the scale and the content size doesn't, so the scale has to be
        // set before this.
        thumb->setContentSize(button->boundingBox().size());
        button->setPosition(thumb->contentSize().center());
        thumb->add(button);
        listView_->append(thumb);
    }
    if (isEnabled()) {
        // Peeks out above the screen's edge while the strip is closed.
        Sprite* hint = Utilities::createSprite("common/chrome/quiz/suggestion_hint_bar.png");
        strip_->addChildToTop(hint);
        hint->setPosition(hint->position() + Point{0, hint->contentSize().height});
    }
    strip_->addChildInCenter(listView_);
    // Comes after the thumbnails are in, because a percentage needs the full length of the list.
    listView_->jumpToPercent(AppManager::get()->suggestionScrollPercent);
}

void SuggestionListView::listen() {
    auto* recognizer = make<FreeSwipeRecognizer>();
    recognizer->onSwipe = [this](const SwipeGestureRecognizer* swipe) {
        if (swipe->state == GestureState::Recognized && swipe->direction == SwipeDirection::Up) toggle();
    };
    add(recognizer, Topmost);
    on(Event_ShowSuggestionListView, [this](void*) { toggle(); });
}

void SuggestionListView::toggle() {
    // A call during a slide is dropped, not queued.
    if (!strip_ || !isEnabled() || isAnimating_) return;
    isAnimating_ = true;
    // Flipped first, so the branch and the logged name below go by the new state.
    isOpen_ = !isOpen_;
    isOpen_ ? show() : hide();
    Instrumentation::getInstance()->logEventWithName(EventType::suggestionListViewClick,
                                                     isOpen_ ? "suggestionListViewOpen" : "suggestionListViewClose");
    // Waits as long as the slide takes, so the next toggle finds the strip at rest.
    run(sequence(wait(slideSeconds), call([this] { isAnimating_ = false; })));
    AppManager::get()->suggestionScrollPercent = WhListView::getScrollPercent(listView_);
}

void SuggestionListView::show() {
    touchListener_ = onTouch({.began =
                                  [this](const Touch&) {
                                      // A touch during the opening slide is swallowed, but
                                      // toggle() ignores it until the slide is over.
                                      toggle();
                                      return true;
                                  },
                              .swallow = true});
    run(fadeTo(slideSeconds, 100));
    strip_->run(moveTo(slideSeconds, {strip_->position().x, shownY_}));
}

void SuggestionListView::hide() {
    run(fadeTo(slideSeconds, 0));
    // The goal is reckoned from shownY_, not from the current position, so repeated slides can't
    // drift. The listener goes only when the strip is down, which keeps touches from the page
    // until then.
    strip_->run(sequence(moveTo(slideSeconds, {strip_->position().x, shownY_ - strip_->contentSize().height}),
                         call([this] { touchListener_->remove(); })));
}

void SuggestionListView::clickHandler(const SuggestionItemDataSchema& item) {
    logDetail("SuggestionListView::clickHandler");
    EventParameters parameters{{"eventName", "suggestionListViewThumbClick"},
                               {"sourceQuizName", key_},
                               {"targetQuizName", item.targetQuizName}};
    Navigator::navigateToUri(item.clickTarget, true);
    Instrumentation::getInstance()->logEventWithCustomAttribute(EventType::suggestionListViewClick, parameters);
    // The same parameters serve a second event, quizExit, as the tap also leaves the current page;
    // the name of the click has no place there.
    parameters.erase("eventName");
    Instrumentation::getInstance()->logEventWithCustomAttribute(EventType::quizExit, parameters);
}

}  // namespace WhApp::Controls
