// Balloons rise while the land sinks away beneath them. A popped one bursts into a shower of its number or
// letter; every third one whizzes off instead.
#pragma once

#include "quiz/balloons/BalloonQuizLayer.h"

namespace WhApp::Quiz {

class BalloonPopV2Quiz : public BalloonQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;

private:
    bool isBalloonShaped() const;  // the number or letter itself is the balloon
    AttributeSpriteSchema* createQuizSprite(std::size_t index, Point position) const override;
    void popBalloon(Node* balloon) override;
    void particalExplosion(Point position, std::string_view kind, const std::string& value);
    static void balloonDeflationAnimation(Node* balloon);

    std::size_t balloonCount_ = 0;  // counts down with each right tap
};

}  // namespace WhApp::Quiz
