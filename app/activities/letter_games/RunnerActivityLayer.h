// A letter game in which the runner keeps its place while the world comes at it. Hurdles set off in turn, now and then
// a bonus instead; a tap anywhere makes the runner jump, or change lanes where there are lanes. A game hands in its
// numbers, and builds its scenery, runner, hurdles and bonuses. `HurdleJumpActivityLayer` is the one to copy from.
#pragma once

#include "activities/letter_games/LetterGameActivityLayer.h"

namespace WhApp::ActivityCommon {

struct RunnerSettings {
    struct Range {
        int from = 0, below = 0;
        float any() const;
    };
    struct Film {
        std::string_view pattern;
        std::vector<int> frames;
        float secondsPerFrame = 0.1f;
    };
    struct Jump {
        float seconds = 0.7f, height = 110;
        std::string_view sound;
        bool endsBlink = false;  // of a hit
    };
    enum Way { Leftwards, Downwards };

    LetterGameSettings game;
    std::string_view scoreboard;  // its selector; empty: no board
    float scoreboardBelowTop = 50;
    Point scoreboardTextAt{0.5f, 0.5f};
    Hearts hearts;

    Film running;
    Jump jump;

    Way way = Leftwards;            // of all that comes at the runner
    float speed = 0, maxSpeed = 0;  // points a second. With a maximum it sweeps up and down, a step at each launch.
    float firstLaunchSeconds = 3;   // 0: never, the game moves its hurdles itself
    Range launchPause;              // hundredths of a second
    Range overshoot;                // how far beyond the screen a flight ends
    int pointsPerLaunch = 0;
    int bonusesInTen = 0;             // launches
    bool bonusesComeBetween = false;  // one at a time, and no hurdle misses its turn for it

    float checkSeconds = 0.05f;
    float hitOverlap = 12, bonusOverlap = 20;  // percent of the runner
    std::string_view hitSound = "effect_drop";
};

class RunnerActivityLayer : public LetterGameActivityLayer {
protected:
    struct Hurdle {
        Node* node;
        Node* solidPart;        // the node itself, or the child that hurts
        Node* front = nullptr;  // a part that flies along, in front of the runner
        bool hasHit = false;
        Run flight;
    };
    struct Bonus {
        Node* node;
        Node* prize = nullptr;  // the child that has to be caught; null: the node itself
        Action sound;
        bool givesLife = false;
        Action farewell;     // what it does when caught, before it goes
        float slowness = 1;  // times as long as a hurdle's flight
    };

    RunnerActivityLayer(const RunnerSettings& rules, const Url& uri);
    void loadView() override;

    // --- what a game fills in, in this order
    virtual void loadBackGround() = 0;
    virtual void createAndAddRunnerNode() = 0;
    virtual void addHurdles() = 0;
    virtual Bonus createBonusElement() { return {}; }  // a new one for each flight, at its start beyond the screen

    // --- and what it builds them with
    // Pictures of one size, edge to edge from the screen's lower left corner, with their middles on a line this far
    // from the edge along which they scroll; 0: they touch it. All but one of them have to span the screen.
    std::vector<Sprite*> addScenery(const std::vector<std::string>& pictures, float speed, int z,
                                    std::string_view selector, float line = 0);
    // To `first`, then from `last` again and again; `comesAgain` runs there.
    void moveBgPart(Node* part, Point first, Point last, float speed, const Action& comesAgain = {});
    void addRunner(Point home, float scale = 1);
    void addHurdle(Node* node, Node* solidPart = nullptr);  // it waits where it stands, beyond the screen
    bool isLifeBonusDue() const;                            // by chance, and only while a heart is missing

    // --- where a game differs
    virtual void addChromeElements();                           // the score and the lives
    virtual float launchHurdle(Hurdle& hurdle);                 // answers the seconds of its flight
    virtual float pauseAfterLaunch(float hurdleFlightSeconds);  // 0 seconds: it was a bonus
    virtual void startJump() {}                                 // just before the runner leaves the ground
    virtual void runnerHit(const Hurdle& hurdle);               // has to take a life
    virtual void lifeGained() {}
    void stopPlaying() override;

    Action flightOf(const Node* node, float slowness = 1) const;  // from where it is until it has left the screen
    void runningAnimation();

    Sprite* runner = nullptr;
    Point runnerHome;
    std::vector<Point> lanes;  // the runner's places, the first of them its home; none: it jumps
    std::vector<Hurdle> hurdles;
    std::vector<Node*> movingNodes;  // they stand still at the end
    Run running;
    float hurdleSpeed;

private:
    void scheduleHurdleMove(float seconds);
    void moveHurdle();
    void showBonusElement();
    void changeHurdleSpeed();
    void jumpRunner();
    void shiftLane();
    void detectHurdleCollision();
    void detectBonusCollection();
    void forgetBonus(const Node* node);

    const RunnerSettings rules_;
    std::vector<Bonus> bonuses_;  // in flight
    std::size_t hurdleIndex_ = 0, laneIndex_ = 0;
    bool speedRising_ = true;
    Run dodging_;  // the jump, or the change of lanes
};

}  // namespace WhApp::ActivityCommon
