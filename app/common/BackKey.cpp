/*
 * Gives a node the back key at a priority of its own, and through `BackKey` for just as long as
 * the owning object lives. Its end takes back both the listener and the priority.
 */
#include "common/BackKey.h"

#include "common/Navigator.h"
#include "common/Utilities.h"

namespace WhApp::Common {

Listener* Utilities::addBackKeyListeners(Node* node, std::function<void()> pressed, std::optional<int> priority) {
    Keys keys;
    keys.released = [node, pressed = std::move(pressed)](KeyEvent& event) {
        if (event.code != KeyEvent::Back || !node->isOnStage()) return;
        event.stop();
        pressed();
    };
    return events().onKey(priority ? *priority : Navigator::useAndGetCurrentBackkeyPriority(), std::move(keys));
}

BackKey::BackKey(Node* owner, std::function<void()> pressed) {
    const Ref<Listener> listener = Utilities::addBackKeyListeners(owner, std::move(pressed));
    // The list of the present page, kept alive by this copy. A page change installs a new list,
    // and the priority has to leave the one it was pushed to.
    const auto inUse = PlatformServices::getInstance()->backkeyPriorities;
    // A shared_ptr over nullptr still runs its deleter, once, when the last copy goes. `back()` is
    // the priority that the call above has just pushed.
    release_ = {nullptr, [=, priority = inUse->back()](void*) {
                    listener->remove();
                    std::erase(*inUse, priority);
                }};
}

}  // namespace WhApp::Common
