// A shoal of one kind of sea animal drifts through the waves. Each that the child taps says its name and swims home.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class SeaWonderQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* animal) override;

private:
    void createSceneObjects(AttributeQuizSchema* quiz) const;
    AttributeSpriteSchema* createAnimal(Point place, int zIndex) const;

    std::string sceneKey_;  // with which the ids of the scene's things begin
    const RealWorldObjectSchema* animalObject_ = nullptr;
    Point home_;
};

}  // namespace WhApp::Quiz
