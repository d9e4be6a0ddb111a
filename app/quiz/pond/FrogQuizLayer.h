// What the hungry frogs share: bugs that drift across the sky, and a tongue that fetches the tapped one.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

class FrogQuizLayer : public AttributeBasedQuizLayer {
protected:
    // When the tongue is out, in seconds after the tap.
    struct Flick {
        float after, lasts;
    };
    static constexpr Flick LateFlick{0.3f, 0.1f};

    // Draws so many of the set's bugs, each up to `copies` times, and one of them for the question.
    AttributeQuizSchema* chooseBugs(std::size_t count, int copies);
    // A record for each, in staggered rows over the area. All are right.
    void addBugs(AttributeQuizSchema* quiz, Rect area, int columns) const;
    void findFrog(std::string_view selector);

    // Counts the answer, and the bug is gone. `mouth` counts from the frog's middle.
    void eatSpriteAndCallComplete(Node* bug, Point mouth, Flick flick, const std::string& soundAfter);
    // The same for frogs that eat any bug and say its colour; taps decide nothing meanwhile.
    void eatAnyBug(Node* bug, Flick flick);
    static std::string colorOf(const Node* bug);  // "red"
    void smackInColor(const std::string& color);  // the frog stays in that colour

    QuizObjects bugs;
    std::string matchValue, permutation;  // the asked bug's property "customKey1"; how the bugs were shuffled
    Sprite* frog = nullptr;
};

}  // namespace WhApp::Quiz
