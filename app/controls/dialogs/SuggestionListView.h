// A band of thumbnails that slides up from the bottom of a quiz or activity page and suggests what to
// play next. The page only adds it: a flick upwards opens and closes it, and so does its event.
#pragma once

#include "common/WhApp.h"
#include "services/DataController.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace WhApp::Controls {

class div;

struct SuggestionItemDataSchema {
    std::string targetQuizName;
    std::string imageUri;
    std::string clickTarget;  // the URI of the suggested page
};

class SuggestionListView : public ColorLayer {
public:
    using Items = std::vector<SuggestionItemDataSchema>;
    using Suggestions = std::map<std::string, Items, std::less<>>;
    // What is suggested beside a game that "json/suggestions/APP.json" doesn't name.
    static inline Items (*defaultSuggestions)(std::string_view game) = nullptr;
    // Opens or closes the strip of the page.
    static constexpr std::string_view Event_ShowSuggestionListView = "Event_ShowSuggestionListView";

    static SuggestionListView* create(std::string_view key);
    explicit SuggestionListView(std::string_view key) : key_(key) {}  // the name of the quiz or activity
    void onFirstEnter() override;

    // By the page's name. Every page also gets the items that all have in common.
    static Suggestions parseLevelJson(const JsonDictionary& json);
    void toggle();

private:
    Items getData() const;
    void loadView(const Items& items);
    void listen();
    void show();
    void hide();
    void clickHandler(const SuggestionItemDataSchema& item);

    std::string key_;
    div* strip_ = nullptr;  // null when there is nothing to suggest
    ListView* listView_ = nullptr;
    float shownY_ = 0;
    Ref<Listener> touchListener_;  // while open: a touch beside the thumbnails closes it
    bool isOpen_ = false;
    bool isAnimating_ = false;
};

}  // namespace WhApp::Controls
