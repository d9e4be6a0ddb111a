// A child playing the app; README.md beside this file tells how stories are written. Each story runs in a
// process of its own, and time passes as fast as the machine can take steps.
//
//     TEST(BalloonPopQuiz, TheRightBalloonPops) {
//         play::play([](Player& child) {
//             child.opensGame("BalloonPopQuiz", "set_id=balloon_number");
//             EXPECT_TRUE(child.said("Pop the"));
//             child.makesWrongMove();
//             child.solves();
//             EXPECT_TRUE(child.heardId("effect_balloon_pop_1"));
//             child.waitsForScoreboard();
//         });
//     }
//
// What a child can't do (tap a thing that isn't there, wait in vain) ends the story as a failure, and so
// does missing content.
#pragma once

#include "engine/engine.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace play {

using Nodes = std::vector<engine::Node*>;
using Texts = std::vector<std::string>;

// An analytics event.
struct Report {
    std::string type;  // "click", "quizStart" ...
    std::string name;  // its "eventName"
    std::map<std::string, std::string> parameters;
};

class Tablet;

class Player {
public:
    // --- pages. The home page lies beneath what is opened.
    // A quiz, an activity or a game's page, with the page's parameters ("set_id=ufo_number&scene=3"). Fails
    // when it doesn't open.
    void opensGame(std::string_view name, std::string_view parameters = {});
    template <class Layer>
    Layer* opensGame(std::string_view name, std::string_view parameters = {}) {
        opensGame(name, parameters);
        return waitsFor<Layer>(1);
    }
    void opens(const std::string& uri);
    void waitsForHome();       // from the start, through the splash
    void leaves();             // by the back key; fails unless that leads home, and only home's own sounds play there
    std::string page() const;  // the URI of the page that is shown
    bool hasLeft() const;      // the app has ended

    // --- time, in played seconds. Waiting in vain fails; `what` tells the reader what was missed.
    void waits(float seconds);
    void waitsUntil(const std::function<bool()>& holds, std::string_view what, float limit = 20);
    engine::Node* waitsFor(std::string_view selector, float limit = 20);  // until it can be seen
    engine::Node* waitsForPicture(std::string_view part, float limit = 20);
    template <class Kind>
    Kind* waitsFor(float limit = 20) {
        waitsUntil([this] { return sees<Kind>() != nullptr; }, "to see a node of the class asked for", limit);
        return sees<Kind>();
    }
    void waitsUntilGone(std::string_view selector, float limit = 20);
    void waitsUntilStill(engine::Node* node, float limit = 20);  // it has kept its place and size for a moment
    // These are content with what came since the last touch.
    void waitsForSound(std::string_view part, float limit = 20);
    void waitsForWords(std::string_view part, float limit = 20);
    void waitsForSilence(float limit = 60);  // nobody speaks
    float seconds() const;                   // played so far

    // --- looking. A node is seen when something of it or its children is on the screen, and neither hidden
    // nor wholly transparent; it may lie under another. Null when there is none; lists are in drawing order.
    engine::Node* sees(std::string_view selector) const;  // by selector or by node name
    Nodes seesAll(std::string_view selector) const;
    Nodes seesAll(const std::function<bool(engine::Node*)>& passes) const;
    engine::Node* seesPicture(std::string_view part) const;  // a part of its path or "potsprite://" URI
    Nodes seesPictures(std::string_view part) const;
    engine::Node* seesText(std::string_view text) const;  // a label with just this text
    template <class Kind>
    Kind* sees() const {  // the foremost of a class
        const Nodes found = seesAll([](engine::Node* node) { return dynamic_cast<Kind*>(node) != nullptr; });
        return found.empty() ? nullptr : dynamic_cast<Kind*>(found.back());
    }
    bool canSee(engine::Node* node) const;
    std::string pictureOf(engine::Node* node) const;              // its own, or else the first of its children's
    bool shows(engine::Node* node, std::string_view part) const;  // it or a child is seen with such a picture
    // The picture, text or coloured area that is seen at this point. Lines and particles don't count.
    engine::Node* topmostAt(engine::Point point) const;
    bool isOnTop(engine::Node* node) const;       // it is seen, and nothing but its own children covers its middle
    engine::Color4 colorAt(engine::Point point);  // on the screen; this draws a frame, which is slow
    // What has to be touched or dropped on, stands still and has its middle under the home, next or hint
    // button; in words. Watches for a second.
    Texts findsUnderButtons();
    std::size_t nodeCount() const;  // of the whole scene, seen or not

    // --- touching. A node has to be seen, and is touched in its middle.
    void taps(std::string_view selector);  // waits for it for a moment
    void tapsPicture(std::string_view part);
    void taps(engine::Node* node);
    void taps(engine::Point point);
    void tapsTogether(const std::vector<engine::Point>& points);  // with a finger each
    void holds(engine::Point point, float seconds);
    void drags(engine::Node* node, engine::Node* onto, float seconds = 0.5f);  // follows a target that moves
    void drags(engine::Node* node, engine::Point to, float seconds = 0.5f);
    // One finger along a path; with one point it only rests there.
    void strokes(const std::vector<engine::Point>& path, float seconds = 1);
    // To and fro over an area, in lines that lie `spacing` points apart.
    void scribbles(engine::Rect area, float spacing = 10);
    void scribbles(engine::Node* node, float spacing = 10);
    // By hand, with any finger. The last three need one that is down.
    void putsDown(engine::Point point, int finger = 0);
    void movesTo(engine::Point point, float seconds = 0.3f, int finger = 0);
    void lifts(int finger = 0);
    void losesTouch(int finger = 0);                   // the system cancels it
    engine::Point middleOf(engine::Node* node) const;  // fails unless that is seen
    void pressesBack();
    void goesToBackground(float seconds = 5);  // and comes back; only the wall clock goes on meanwhile

    // --- quizzes on `AttributeBasedQuizLayer`, by touches alone: tapping, dragging into holes and dark holes,
    // hopping, joining, scratching, tracing and filling. Each waits until its move can be made.
    void makesRightMove();
    void makesWrongMove();  // taps a wrong thing, or brings a right one to a wrong place
    // Right moves, through all rounds, until the quiz has ended; a piece has arrived after 0.6 seconds.
    void solves(float secondsForEach = 0.6f);
    // --- any quiz
    int quizzesFinished() const;
    void waitsForScoreboard(float limit = 30);  // or for the choice of a sticker that comes in its place

    // --- what happened since the last touch or key began, or since the page was opened
    bool heard(std::string_view part) const;  // a sound whose path holds this text
    bool heardId(std::string_view id) const;
    bool said(std::string_view part) const;  // in words, small or capital
    std::string words() const;               // one clip after the other, with a space between
    bool noticed(std::string_view event) const;
    const Texts& sounds() const;  // "effect:PATH" and "music:PATH"

    // --- what happened in the whole story. Sounds last their length in played time.
    std::string allWords() const;
    Texts cutOff() const;                         // the words of each clip that was stopped before its end
    Texts playing() const;                        // the paths of what sounds now, music too
    bool isPlaying(std::string_view part) const;  // of such a path
    const std::vector<Report>& reports() const;
    int reported(std::string_view type, std::string_view name = {}) const;  // how often; no name: any
    std::string log() const;

    // --- what stays, in the child's own store
    std::string stored(std::string_view key) const;
    void stores(std::string_view key, std::string_view value);
    // The app is killed in this very moment; the story ends here, and that is no failure.
    [[noreturn]] void killsTheApp();

    // --- the story itself
    void takesPicture(const std::string& caption);  // for the sheet (tools/sheet); otherwise nothing is drawn
    void allowsMissing(std::string_view part);      // of a "Missing content: " line
    [[noreturn]] void fails(const std::string& why) const;
    unsigned seed() const;  // of the app's chance

    ~Player();
    struct State;

private:
    friend class Tablet;
    explicit Player(const Tablet& tablet);
    void launch(const Tablet& tablet);
    void finish();
    bool hasFailed() const;
    void step();
    void begins();  // something new: what happened before is forgotten
    void touch(engine::TouchPhase phase, int finger, engine::Point point);
    engine::Point placeOf(int finger) const;
    std::unique_ptr<State> state_;
};

using Story = std::function<void(Player&)>;

inline constexpr engine::Size Wide{1366, 768}, FourByThree{1024, 768};
engine::Size usualFrame();  // the wide one, unless FRAME=1024x768 names another

// A device that keeps what the app stores. Each story starts the app anew.
class Tablet {
public:
    explicit Tablet(engine::Size frame = usualFrame());
    ~Tablet();
    Tablet(const Tablet&) = delete;
    Tablet& operator=(const Tablet&) = delete;
    void play(const Story& story);
    const std::string& data() const { return data_; }  // the app's writable folder
    // From now on this file of the package has another content.
    void replaces(const std::string& file, std::string_view content);
    void offers(const Texts& quizzes);  // the play button's list, in place of the shipped one
    void stores(const std::string& key, const std::string& value);  // before the next start

    float playedLimit = 1800;  // seconds; a story that takes longer fails
    unsigned realLimit = 120;
    // Sound files are really loaded and played, in real time; the child knows nothing of words and lengths.
    bool hasSoundDevice = false;

private:
    friend class Player;
    [[noreturn]] void tell(const Story& story) const;
    engine::Size frame_;
    std::string data_, content_;
    std::map<std::string, std::string> keys_;
    unsigned seed_ = 0;
};

// One story on a new tablet.
void play(const Story& story, engine::Size frame = usualFrame());
void playOnBothFrames(const Story& story);

}  // namespace play
