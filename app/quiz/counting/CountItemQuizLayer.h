// Counting in a scene. The child taps all things of one kind, and each gets the next number. A set's "customKey1" is
// a part of their ids, and its "customKey2" the text id of their name.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "schema/RealWorldSceneSchema.h"

namespace WhApp::Quiz {

class CountItemQuizLayer : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }

    void onSolutionSpriteClicked(Node* object) override;

private:
    AttributeSpriteSchema* createQuizSprite(const RealWorldSceneObjectSchema& object) const;
};

// Has no screen. It isn't offered, and where a list names it all the same, it is passed over.
class CountTheFeaturesQuiz : public AttributeBasedQuizLayer {};

}  // namespace WhApp::Quiz
