// A child playing the app. Each story runs in a process of its own, with a new data folder, so it can't
// disturb another one; time passes as fast as the machine can take steps.
//
//     TEST(BalloonPop, theRightBalloonPops) {
//         play([](Player& child) {
//             child.opens("appprotocol://page?id=PlayGroundPage&type=play");
//             child.taps("balloon_3");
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
    std::string page() const;            // the URI on top of the navigation stack
    bool hasLeft() const;                // the app was ended

    // --- time, in played seconds
    void waits(float seconds);
    void waitsUntil(const std::function<bool()>& holds, std::string_view what, float limit = 20);
    engine::Node* waitsFor(std::string_view selector, float limit = 20);  // until it can be seen
    void waitsForEvent(std::string_view event, float limit = 20);         // also when it was sent before

    // --- looking: by selector or node name, nearest to the root first; null when there is none
    engine::Node* sees(std::string_view selector) const;
    std::vector<engine::Node*> seesAll(std::string_view selector) const;
    // Every node that passes, in drawing order.
    std::vector<engine::Node*> finds(const std::function<bool(engine::Node*)>& passes) const;

    // --- touching
    void taps(std::string_view selector);
    void taps(engine::Node* node);       // its middle
    void taps(engine::Point point);
    void holds(engine::Point point, float seconds);
    void drags(engine::Point from, engine::Point to, float seconds = 0.5f);
    void drags(engine::Node* node, engine::Point to, float seconds = 0.5f);
    void drags(engine::Node* node, engine::Node* to, float seconds = 0.5f);
    void strokes(const std::vector<engine::Point>& path, float seconds = 1);  // one finger along a path
    void pressesBack();

    // --- what happened
    bool heard(std::string_view part);           // a sound whose path holds this text was played
    std::vector<std::string> takeSounds();       // since the last call, as "effect:PATH" and "music:PATH"
    std::vector<std::string> takeEvents();       // names of the events sent since the last call
    std::string stored(std::string_view key) const;  // of the child's own store
    std::string log() const;                     // all that was logged so far
    // A picture of the screen for people to look at: build/pictures/NAME.png.
    void takesPicture(const std::string& name);

private:
    friend class Tablet;
    explicit Player(const std::string& data, engine::Size frame);
    std::vector<std::string> sounds_, events_;
    mutable std::string log_;
};

using Story = std::function<void(Player&)>;

// A device with its stored data. The app is started anew for each story, and ended the hard way after it.
class Tablet {
public:
    explicit Tablet(engine::Size frame = {1366, 768});
    ~Tablet();                                   // its data goes with it
    void play(const Story& story);
    // The same, but the app is killed without warning as soon as the story has gone on for this long.
    const std::string& data() const { return data_; }  // the writable folder

private:
    engine::Size frame_;
    std::string data_;
};

// One story on a new tablet.
void play(const Story& story, engine::Size frame = {1366, 768});

}  // namespace play
