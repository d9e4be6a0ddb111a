// Two small aquariums and a large one. Each fish that the child taps is counted aloud and swims through the pipes,
// past plus and equals, into the large one.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/kit/QuizObjects.h"
#include "quiz/kit/QuizScene.h"

namespace WhApp::Quiz {

class AquariumNumberAddQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }
    void onSolutionSpriteClicked(Node* fish) override;

private:
    const RealWorldSceneObjectSchema& getAquariumSceneObject(const std::string& part) const;
    Point placeOf(const std::string& part) const;
    void createLabel(AttributeQuizSchema* quiz, const std::string& plate, const std::string& image) const;
    void createFishForAquarium(AttributeQuizSchema* quiz, const std::string& side, int count,
                               const QuizObjects& kinds) const;

    std::optional<QuizScene> scene_;
    std::vector<Point> finalLocations_;  // in the large aquarium, in the order of filling
};

}  // namespace WhApp::Quiz
