// The touch handling of the app's buttons: a slight shrink while pressed, and on release either the
// owner's handler or the action that the widget's record names.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

// What a button is and does; carried by the widget under `CustomUserData::Key`.
struct CustomUserData {
    static constexpr std::string_view Key = "CustomUserData";
    std::string name;
    std::string uri;          // run on click; "appprotocol://noaction" also switches the feedback off
    std::string soundEffect;  // for the page's own handler
    std::string effectFile;   // played by "appprotocol://playeffect"

    static CustomUserData* of(const Node* widget);  // null for a widget without one
};

class ClickBehavior : public Object {
public:
    // The widget isn't owned: it holds this behaviour.
    explicit ClickBehavior(Widget* widget);
    // Makes any widget a button that runs the action in this record, which both stay with it.
    static void addTo(Widget* widget, CustomUserData data);
    void onClick(std::function<void(Node*)> clicked) { clicked_ = std::move(clicked); }
    void handleTouchEnded();

    // Runs the record's action: a sound, or a URI that is logged and executed.
    static void runAction(const CustomUserData& data);

private:
    void genericBottonsTouchHandler(Press press);

    Widget* widget_;
    std::function<void(Node*)> clicked_;
    bool isShrunk_ = false;
};

}  // namespace WhApp::Controls
