// The base of the quizzes about the body, animals and matter: things at fixed places, some with their names.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

class ScienceQuiz : public AttributeBasedQuizLayer {
public:
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }

protected:
    static constexpr int FrontZ = 20000;

    static const std::string& pictureOf(const std::string& objectId) { return objectWithId(objectId).imageUri; }
    static std::string labelOf(const RealWorldObjectSchema& object);  // "key" for the name "word_key"
    // The description of a name plate: the label in black on a shape of the catalogue.
    static std::string createSpriteWithColoredText(const RealWorldObjectSchema& object, std::string_view shapeId);
    static AttributeSpriteSchema* createSprite(const RealWorldObjectSchema& animal, Point at);
};

}  // namespace WhApp::Quiz
