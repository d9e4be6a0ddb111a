// A is for apple, apricot and avocado. An arrow bobs up and down, and a tap shoots it into the fruit of a tree. A page
// plays one of nine stages; the stage is stored, and the score runs on from one to the next.
#pragma once

#include "activities/letter_games/LetterGameActivityLayer.h"

namespace WhApp::ActivityCommon {

class ArcheryActivityLayer : public LetterGameActivityLayer {
public:
    explicit ArcheryActivityLayer(const Url& uri);

private:
    void loadView() override;
    void loadMoreTargets();
    void loadArrows();
    void moveArrow();
    void showHandHint();
    Node* addTextPanel(std::string_view picture, const std::string& text, int z);

    void shootArrow();
    void detectCollision();
    void targetFallingAnimation(Sprite* fruit, bool isBullseye);
    void reloadArrow(bool hasHit, bool isBullseye);
    void score(int points);

    void showReplayButton() override;
    void winStage();
    void showSuccessfullEffect();
    void showFailureEffect();
    void fadeInEndScreen(std::string_view picture);
    void report(Moment moment) override;
    void navigateBackCallback() override;
    void reportBack() override;

    int currentSetIndex_;  // once this page's stage is won, that of the next
    const int stageIndex_;
    std::string arrowImage_;
    Sprite* currentArrow_ = nullptr;
    std::vector<Sprite*> spareArrows_;
    std::vector<Sprite*> targets_;  // still on the tree
    int arrowsRemaining_ = 0;       // besides the one that is to fly
    int batches_ = 0;
};

}  // namespace WhApp::ActivityCommon
