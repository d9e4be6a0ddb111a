// The child drags pictures onto their shadows: a row of them, or a single one that has two shadows to choose from.
// The set decides what a placed picture shows (so many things, its letter, another picture); fruit is loaded onto a
// tractor's trolley and driven away.
#pragma once

#include "quiz/shadows/ShadowQuiz.h"

namespace WhApp::Quiz {

class MatchTheShadow : public ShadowQuiz {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* piece) override;
    void onQuizProcessingComplete() override;

private:
    using Objects = std::vector<QuizSetObjectDataSchema>;
    using Sprites = AttributeQuizSchema::Sprites;

    bool hasTractor() const { return quizSet->id == "fruit_set_2"; }
    Sprites getOneToOneQuizSpriteSet(const Objects& objects) const;
    Sprites getOneToManyQuizSpriteSet(const Objects& objects);
    Sprites getQuizSpriteSet(const Objects& objects, const std::vector<Point>& shadowPlaces,
                             const std::vector<Point>& piecePlaces) const;
    void addTractorNodeToScene();

    void handleFinalAnimationOfNodeSprite(AttributeQuizBaseSprite* piece);
    void showNumberObject(const std::string& name);
    void showWithSounds(const std::string& image, Point place, const std::vector<std::string>& sounds);
    void swapPicture(AttributeQuizBaseSprite* piece, const std::string& setName);
    RealWorldObjectSchema* findObject(const std::string& setName, std::string_view property,
                                      const std::string& value) const;

    Rect targetRect;  // the band of the single piece
    Node* tractorParent_ = nullptr;
};

}  // namespace WhApp::Quiz
