// Joining pairs. Pictures stand in a column on the left and their partners on the right: a word, a colour, a
// shape or a second picture. The child draws a line from each to its partner. For the first ten plays the
// colours of the boxes give the pairs away.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

struct LineMatchSettings {
    // The types of set that it pairs in their own way. Any other set pairs pictures with their words.
    std::vector<std::string_view> types;
    std::optional<std::size_t> longestWord;
    std::string_view levelKey = "dlmV2Level";
    int backgroundCount = 2;
    float roomAbove = 50;          // of the columns
    std::optional<float> margin;   // beside them; none: a share of the width
    std::optional<int> pairCount;  // none: as the set says
    bool speaksByName = false;     // never with the object's own sound
};

class LineMatchQuiz : public AttributeBasedQuizLayer {
public:
    explicit LineMatchQuiz(LineMatchSettings settings) : settings_(std::move(settings)) {}

    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }
    void onCorrectSpriteMatch(Sprite* start, Sprite* partner) override;
    void onWrongSpriteMatch(Sprite* start, Sprite* other) override;
    void onQuizProcessingComplete() override;

protected:
    struct Box {
        const RealWorldObjectSchema* object;
        std::string image;
        float scale = 1;
    };
    virtual QuizObjects getCandidates() const;
    virtual std::string pairKeyOf(const RealWorldObjectSchema& object) const;
    // The two boxes of an object's pair.
    virtual Box createOption(const RealWorldObjectSchema& object, const std::string& pairColor) const;
    virtual Box createSolution(const RealWorldObjectSchema& object, const std::string& pairColor) const;
    static void playAudioOfWordSprite(const Node* item);

private:
    void setupLayoutProperties();
    std::vector<std::string> getPairColors() const;
    AttributeSpriteSchema* createItem(const Box& box, Point place) const;

    const LineMatchSettings settings_;
    std::string type_;  // of the set; empty for one that pairs pictures with words
    int level_ = 0, pairCount_ = 0;
    float boxScale_ = 1;
    std::vector<Point> optionGrid_, solutionGrid_;
};

}  // namespace WhApp::Quiz
