// The first screen of the space game: the child picks the boy, the cat or the girl, who then puts on a space suit.
#pragma once

#include "activities/space/SpaceActivityBase.h"

namespace WhApp::ActivityCommon {

class GameIntroLayer : public SpaceActivityBase {
private:
    void loadView() override;
    void populateSpaceActivityTitle();
    void populatePlanetEarth();
    void populateCharacters();
    void populateHomeNavigationBtn();

    void selectDefaultCharacterAfterTimeout();
    void onCharacterSelection(std::size_t index);
    Action getCharacterAnimationActionSequence();
    void startWearSpacesuitAnimation();
    void showOriginalCharacterWithSpaceSuit();
    void onPlayButtonTouch();

    Sprite* title_ = nullptr;
    std::vector<Sprite*> characters_;    // until one is chosen
    std::vector<Sprite*> dressingRoom_;  // the chosen one and the two halves of the suit
    std::string chosenType_;
};

}  // namespace WhApp::ActivityCommon
