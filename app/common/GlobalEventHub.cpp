/*
 * Keeps one list of listeners for all events and calls the matching ones in the order of
 * registration. The ways to register differ in whether the text is passed on and whether the
 * listener leaves after one event; all of them end in `add`.
 */
#include "common/GlobalEventHub.h"

namespace WhApp::Common {

GlobalEventHub::Handle GlobalEventHub::add(GlobalEvent event, bool isOneTime,
                                           std::function<void(int, const std::string&)> heard) {
    // Counted up before use, so the first handle is 1 and 0 stays free.
    listeners_.push_back({++lastHandle_, event, isOneTime, std::move(heard)});
    return lastHandle_;
}

GlobalEventHub::Handle GlobalEventHub::registerEventType1(GlobalEvent event, std::function<void(int)> heard) {
    // The wrapper drops the text, so both kinds of listener fit in one list.
    return add(event, false, [heard = std::move(heard)](int value, const std::string&) { heard(value); });
}

GlobalEventHub::Handle GlobalEventHub::registerEventType2(GlobalEvent event,
                                                          std::function<void(int, const std::string&)> heard) {
    return add(event, false, std::move(heard));
}

GlobalEventHub::Handle GlobalEventHub::registerOneTimeEventType1(GlobalEvent event, std::function<void(int)> heard) {
    return add(event, true, [heard = std::move(heard)](int value, const std::string&) { heard(value); });
}

GlobalEventHub::Handle GlobalEventHub::registerOneTimeEventType2(GlobalEvent event,
                                                                 std::function<void(int, const std::string&)> heard) {
    return add(event, true, std::move(heard));
}

void GlobalEventHub::deregisterEvent(Handle handle) {
    // A handle of 0, or of a one-time listener that has had its event, matches nothing and changes
    // nothing.
    std::erase_if(listeners_, [handle](const Listener& l) { return l.handle == handle; });
}

void GlobalEventHub::executeEvent(GlobalEvent event, int value, const std::string& text) {
    // Called from a copy: what they register, drop or raise doesn't disturb this round.
    std::vector<Listener> round;
    std::copy_if(listeners_.begin(), listeners_.end(), std::back_inserter(round),
                 [event](const Listener& l) { return l.event == event; });
    // This comes after the copy and before the calls. A one-time listener that raises the same
    // event again isn't called twice, and one that registers anew waits for the next event.
    std::erase_if(listeners_, [event](const Listener& l) { return l.event == event && l.isOneTime; });
    for (const Listener& listener : round) listener.heard(value, text);
}

}  // namespace WhApp::Common
