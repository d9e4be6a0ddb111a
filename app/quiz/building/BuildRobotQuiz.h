// A robot has shaped holes with blinking rims, and four shapes lie on a rack. The child drags those that fit into the
// holes; then the robot waves.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

struct RobotHoleSchema {
    std::string shape;
    float shapePosX = 0, shapePosY = 0;  // from the robot's middle
};

struct RobotSetSchema {
    std::string objectId;
    std::string imageUri;
    std::string name;  // of its hand's pictures, and in analytics
    float width = 0, height = 0;
    int handFrames = 1;
    std::vector<RobotHoleSchema> holes;
};

struct RobotObjectListSchema {
    std::string name, type, suffix;
    std::vector<RobotSetSchema> robots;
};

class BuildRobotQuiz : public AttributeBasedQuizLayer {
public:
    static constexpr std::string_view sceneObjectUriFormat = "common/scenes/scene173/{0}.png";
    static std::unique_ptr<RobotObjectListSchema> parseRobotSetJson(const JsonDictionary& json);

    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void endSpriteMoveActionToHole(Node* piece) override;
    void onSolutionSpriteClicked(Node* piece) override;
    void onQuizProcessingComplete() override;
    QuizReport getQuizReport(EventType) const override { return {"building_" + robot_.name + "_{0}"}; }

private:
    Rect optionRect() const;
    Point robotPosition() const;
    QuizObjects getSelectedObjList(const QuizObjects& shapes) const;  // one for each hole, and others; shuffled
    void setupDecorativeElements(AttributeQuizSchema* quiz) const;
    void createRobotPieceSprites(AttributeQuizSchema* quiz) const;
    void createOptionSprites(AttributeQuizSchema* quiz, const QuizObjects& options) const;
    void colorAllTheShapes();

    RobotSetSchema robot_;
};

}  // namespace WhApp::Quiz
