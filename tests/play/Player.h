// A child playing the app. Each story runs in a process of its own with a new tablet, so it can't disturb
// another one; time passes as fast as the machine can take steps.
//
//     TEST(BalloonPop, TheRightBalloonPops) {
//         play([](Player& child) {
//             child.opens("appprotocol://page?id=PlayGroundPage&type=play");
//             child.taps("balloon_3");
//             EXPECT_TRUE(child.heard("pop"));
//             child.waitsFor("scoreboard");
//             EXPECT_EQ(child.stored("stars"), "3");
//         });
//     }
//
// What a child can't do (tap a thing that isn't there, wait in vain) ends the story as a failure.
#pragma once

#include "engine/engine.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace play {

class Player {
public:
    // --- pages
    void opens(const std::string& uri);  // the home page lies beneath it
    void waitsForHome();                 // from the start, through the splash
    std::string page() const;            // the URI of the page that is shown
    bool hasLeft() const;                // the app has ended

    // --- time, in played seconds
    void waits(float seconds);
    // Fails when it doesn't come true within the limit; `what` tells the reader what was missed.
    void waitsUntil(const std::function<bool()>& holds, std::string_view what, float limit = 20);
    engine::Node* waitsFor(std::string_view selector, float limit = 20);  // until it can be seen
    void waitsForEvent(std::string_view event, float limit = 20);         // or it came since the last touch
    void waitsForSound(std::string_view part, float limit = 20);

    // --- looking: by selector or by node name. Null when there is none; hidden ones count as none.
    engine::Node* sees(std::string_view selector) const;
    // Every visible node that passes, in drawing order.
    std::vector<engine::Node*> seesAll(const std::function<bool(engine::Node*)>& passes) const;
    std::vector<engine::Node*> seesAll(std::string_view selector) const;

    // --- touching. A node is touched in its middle, and must be on the screen.
    void taps(std::string_view selector);  // waits for it for a moment
    void taps(engine::Node* node);
    void taps(engine::Point point);
    void holds(engine::Point point, float seconds);
    void drags(engine::Node* node, engine::Node* onto, float seconds = 0.5f);
    void drags(engine::Node* node, engine::Point to, float seconds = 0.5f);
    // One finger along a path; with one point it only rests there.
    void strokes(const std::vector<engine::Point>& path, float seconds = 1);
    void pressesBack();

    // --- what happened since the last touch or key
    bool heard(std::string_view part) const;                            // a sound whose path holds this text
    bool noticed(std::string_view event) const;                         // a named event
    const std::vector<std::string>& sounds() const { return sounds_; }  // "effect:PATH" and "music:PATH"
    const std::vector<std::string>& events() const { return events_; }

    std::string log() const;  // all that the app has logged since it started

    // --- what stays
    std::string stored(std::string_view key) const;  // in the child's own store
    // A picture of the screen for people to look at: build/pictures/NAME.png.
    void takesPicture(const std::string& name);
    // The app is killed in this very moment; the story ends here, and that is no failure.
    [[noreturn]] void killsTheApp();

private:
    friend class Tablet;
    Player(std::string data, std::string content, engine::Size frame);
    void step();
    void begins();  // something new: what happened before is forgotten
    engine::Point middleOf(engine::Node* node) const;

    std::string data_;
    engine::Size frame_;
    std::vector<std::string> sounds_, events_;
};

using Story = std::function<void(Player&)>;

// A device that keeps what the app stores. Each story starts the app anew.
class Tablet {
public:
    explicit Tablet(engine::Size frame = {1366, 768});
    ~Tablet();
    Tablet(const Tablet&) = delete;
    Tablet& operator=(const Tablet&) = delete;
    void play(const Story& story);
    const std::string& data() const { return data_; }  // the app's writable folder
    // From now on this file of the package has another content.
    void replaces(const std::string& file, std::string_view content);

private:
    engine::Size frame_;
    std::string data_, content_;
};

// One story on a new tablet.
void play(const Story& story, engine::Size frame = {1366, 768});

}  // namespace play
