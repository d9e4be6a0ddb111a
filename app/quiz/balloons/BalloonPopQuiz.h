// The child pops the balloon that carries the number, letter or colour that was asked for, or simply all of
// them. The set's theme dresses the balloons: as balloons, as soap bubbles, as UFOs that each carry off a
// cow, or as spaceships with a gnome.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class BalloonPopQuiz : public AttributeBasedQuizLayer {
public:
    static constexpr std::string_view bgOptionsFormat = "common/backgrounds/background_fullbleed/{0}";

    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* balloon) override;

private:
    AttributeSpriteSchema* createQuizSprite(const RealWorldObjectSchema& object, Point position) const;
    void processSolutionVehicle(Node* vehicle, std::string_view passengerSelector, const std::string& sound);
    void cowFloatsDown(Node* cow);
    void gnomeFloatsDown(Node* gnome);
};

}  // namespace WhApp::Quiz
