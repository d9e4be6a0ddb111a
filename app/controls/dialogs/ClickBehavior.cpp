/*
 * Turns presses on a widget into a shrink, its undoing and a click. A click goes to the owner's
 * handler if there is one, and otherwise to the action in the widget's record.
 */
#include "controls/dialogs/ClickBehavior.h"

#include "common/AudioManager.h"
#include "common/ProtocolHandler.h"
#include "controls/ui/DomUtils.h"
#include "platform/Instrumentation.h"

namespace WhApp::Controls {

CustomUserData* CustomUserData::of(const Node* widget) {
    return DomUtils::getData<CustomUserData>(widget, Key);
}

ClickBehavior::ClickBehavior(Widget* widget) : widget_(widget) {
    widget->onPress([this](Widget*, Press press) { genericBottonsTouchHandler(press); });
}

void ClickBehavior::addTo(Widget* widget, CustomUserData data) {
    DomUtils::setData(widget, CustomUserData::Key, std::make_shared<CustomUserData>(std::move(data)));
    auto behavior = Ref<ClickBehavior>::adopt(new ClickBehavior(widget));
    // The press handler holds a bare pointer to the behaviour, so the widget's data must keep it
    // alive.
    DomUtils::setData(widget, "ClickBehavior", std::make_shared<Ref<ClickBehavior>>(std::move(behavior)));
    widget->setTouchEnabled(true);
}

void ClickBehavior::genericBottonsTouchHandler(Press press) {
    constexpr float shrinking = 0.02f;
    auto* data = CustomUserData::of(widget_);
    // Leaves before the owner's handler too, so such a widget doesn't react at all.
    if (data && data->uri == ProtocolHandler::NoAction) return;
    if (press == Press::Began) {
        if (!std::exchange(isShrunk_, true))  // it still is when a release was never heard
            widget_->setScale(widget_->scaleX() - shrinking, widget_->scaleY() - shrinking);
        return;
    }
    if (press == Press::Moved) return;
    // Gives back just what was taken, 0.98 to 1, after a cancelled press as well, and nothing if
    // there was no shrink.
    if (std::exchange(isShrunk_, false))
        widget_->setScale(widget_->scaleX() + shrinking, widget_->scaleY() + shrinking);
    if (press == Press::Ended) handleTouchEnded();
}

void ClickBehavior::handleTouchEnded() {
    // Calls a copy, so a handler that replaces itself or removes the widget doesn't destroy the
    // function while it runs.
    if (auto clicked = clicked_) return clicked(widget_);
    if (auto* data = CustomUserData::of(widget_)) runAction(*data);
}

// An empty URI does nothing, and a sound is played without being logged.
void ClickBehavior::runAction(const CustomUserData& data) {
    if (data.uri == ProtocolHandler::playEffect) {
        AudioManager::getInstance()->playEffect(data.effectFile);
    } else if (!data.uri.empty()) {
        constexpr int buttonTap = 27;
        Instrumentation::getInstance()->logEventWithName(buttonTap, data.name);
        ProtocolHandler::getInstance()->execute(data.uri);
    }
}

}  // namespace WhApp::Controls
