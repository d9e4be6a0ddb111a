/*
 * Checks how listeners of the event hub are called, in what order, and what happens when they
 * come, go or raise the event again during a delivery; a last test covers the numbers and the
 * cancelling of promises. The hub is one shared instance, so the fixture collects the handle of
 * each listener and takes them all off after the test. Whatever a listener hears goes into one
 * list as name, value and text, so a single comparison checks both order and content.
 */
#include "common/GlobalEventHub.h"
#include "common/Promise.h"

using namespace WhApp;
using testing::ElementsAre;

namespace {

class Hub : public testing::Test {
protected:
    static constexpr GlobalEvent Event = GlobalEvent::FacebookLoginCompleted;

    GlobalEventHub::Handle listen(std::string name, std::function<void()> then = {}) {
        return keep(hub->registerEventType2(Event, hear(std::move(name), std::move(then))));
    }
    GlobalEventHub::Handle keep(GlobalEventHub::Handle handle) {
        handles.push_back(handle);
        return handle;
    }
    std::function<void(int, const std::string&)> hear(std::string name, std::function<void()> then = {}) {
        // Writes into the fixture through this, so it must be deregistered before the fixture
        // goes. Value 1 with "x" heard by "a" becomes "a1x".
        return [this, name, then](int value, const std::string& text) {
            heard.push_back(name + std::to_string(value) + text);
            if (then) then();
        };
    }
    void TearDown() override {
        for (auto handle : handles) hub->deregisterEvent(handle);
    }

    GlobalEventHub* hub = GlobalEventHub::getInstance();
    std::vector<std::string> heard;
    std::vector<GlobalEventHub::Handle> handles;
};

TEST_F(Hub, DeliversInOrderUntilTheListenerGoes) {
    const auto a = listen("a"), b = listen("b");
    hub->executeEvent(Event, 1, "x");
    hub->deregisterEvent(a);
    hub->deregisterEvent(a);
    hub->deregisterEvent(0);
    hub->executeEvent(Event, 2);
    hub->executeEvent(GlobalEvent::AppRatedOnStore, 3);
    EXPECT_THAT(heard, ElementsAre("a1x", "b1x", "b2"));
    EXPECT_NE(a, b);
}

TEST_F(Hub, ListenersComeAndGoMeanwhile) {
    GlobalEventHub::Handle later = 0;
    listen("a", [&] {
        hub->deregisterEvent(later);
        // The entry of "a" is added before this runs, so the size is 1 only for the first event;
        // at the second it is 3 and no further listener joins.
        if (heard.size() == 1) listen("new");
    });
    later = listen("b");
    hub->executeEvent(Event, 1);  // the one that is dropped still hears it, the new one doesn't
    hub->executeEvent(Event, 2);
    EXPECT_THAT(heard, ElementsAre("a1", "b1", "a2", "new2"));
}

TEST_F(Hub, AnEventCanRaiseItself) {
    keep(hub->registerOneTimeEventType2(Event, hear("once", [&] { hub->executeEvent(Event, 2); })));
    listen("always");
    hub->executeEvent(Event, 1);
    // The inner event is delivered in full before the outer one reaches "always". "once" must be
    // off the list before its function runs, or it would hear 2 and raise the event without end.
    EXPECT_THAT(heard, ElementsAre("once1", "always2", "always1"));
}

TEST(Promises, HaveNumbersAndCanBeCancelled) {
    Promise *first = Promise::create(), *second = Promise::create();
    EXPECT_EQ(second->id(), first->id() + 1);
    first->cancel();
    EXPECT_TRUE(first->isCancelled());
    EXPECT_FALSE(first->isPending());
    EXPECT_TRUE(second->isPending());
}

}  // namespace
