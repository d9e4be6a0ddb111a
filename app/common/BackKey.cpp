#include "common/BackKey.h"

namespace WhApp::Common {

BackKey::BackKey(Node* owner, std::function<void()> pressed) {
    Keys keys;
    keys.released = [owner, pressed = std::move(pressed)](KeyEvent& event) {
        if (event.code != KeyEvent::Back || !owner->isOnStage()) return;
        event.stop();
        pressed();
    };
    static int priority = 0;  // the lower number hears first
    listener_ = events().onKey(--priority, std::move(keys));
}

BackKey& BackKey::operator=(BackKey&& other) noexcept {
    release();
    listener_ = std::move(other.listener_);
    return *this;
}

BackKey::~BackKey() {
    release();
}

void BackKey::release() {
    if (listener_) listener_->remove();
    listener_ = nullptr;
}

}  // namespace WhApp::Common
