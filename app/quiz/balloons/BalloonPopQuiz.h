// The child pops the balloon that carries the number or letter that was asked for, or simply all of them. The
// set's theme dresses the balloons: as balloons, as soap bubbles, as UFOs that each carry off a cow, or as
// spaceships with a gnome.
#pragma once

#include "quiz/balloons/BalloonQuizLayer.h"

namespace WhApp::Quiz {

class BalloonPopQuiz : public BalloonQuizLayer {
public:
    static constexpr std::string_view bgOptionsFormat = "common/backgrounds/background_fullbleed/{0}";

    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* balloon) override;

private:
    AttributeSpriteSchema* createQuizSprite(std::size_t index, Point position) const override;
    void popBalloon(Node* balloon) override;
    Sprite* setPassengerFree(Node* vehicle, std::string_view selector);
    static void cowFloatsDown(Sprite* cow);
    void gnomeFloatsDown(Sprite* gnome) const;
};

}  // namespace WhApp::Quiz
