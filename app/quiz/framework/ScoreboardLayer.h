// The board that follows a finished quiz: three stars, of which the earned ones light up one after the
// other, a word of praise, and the way on. It comes in eight looks, chosen by the configuration.
#pragma once

#include "common/BaseLayer.h"
#include "quiz/framework/QuizMetaInfo.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace WhApp::Quiz {

class ScoreboardLayer : public BaseLayer {
public:
    static constexpr std::string_view Selector = "scoreboardLayer";
    struct Look;

    ScoreboardLayer();
    void leave() override;

    // Runs when the child moves on; without one the page goes back.
    void setOnHideCallback(std::function<void(Node*)> callback) { onHideCallback_ = std::move(callback); }
    void setKudosInfo(const KudosInfo* kudos) { kudosInfo_ = kudos; }
    void setBackgroundUri(std::string_view path) { backgroundUri_ = path; }
    const std::string& getScoreboardType() const { return scoreboardType_; }

    void show(int stars, int score);
    void showScoreboard(int stars, int score);
    void hide();
    void close() { hide(); }
    void onBackKeyHandler() { hide(); }

    Node* createScoreboardBg();
    static Sprite* createScoreboardButton(float scale);
    static Sprite* createScoreboard2Button(std::string_view path);
    void removeButtonsGreyscale();
    void scoreboardAnimation();
    void starAnimation();
    void enableTouchAgain();

    // --- touches: none reaches the quiz beneath the board
    void registerTouchHandlers() override;
    void pauseTouchEventListener() override { takesTouches_ = false; }
    void resumeTouchEventListener() override { takesTouches_ = true; }
    void removeTouchEventListener() override;
    void onTouchesBegan(const Touches& touches) override;
    void onTouchesMoved(const Touches& touches) override;
    void onTouchesEnded(const Touches& touches) override;
    static bool checkIfAnyTouchPointIsInsideSprite(Node* sprite, const Touches& touches);

    // --- decorations
    void showWHBrandingSprite();
    void addLightsToBackground(Node* panel);
    void addLightsToBackgroundRight(Node* panel);
    void particalExplosion(Sprite* star);
    void addBalloonsToScoreboard();
    void balloonTouched(const std::string& name);
    void resetBalloon(Node* balloon);
    void populateScoreboard5Chromes();
    Node* createSpiderWithThread(float x, float y);
    Sprite* createHalloweenThemePumpkin(const std::vector<std::string>& frames, float x, float y);
    void createBatsParticles();
    void createGhostParticles();
    void createPromotionStrip();

private:
    void addLookItems(Node* panel);
    float addStars(Node* panel, int stars);  // answers the height at which they stand
    void addCaption(Node* panel, float starsY);
    void addScore(Node* panel, float starsY, int score);
    void riseBalloon(Node* balloon);

    const KudosInfo* kudosInfo_ = nullptr;
    Ref<Listener> backKeyListener_;
    Ref<Listener> touchListener_;
    std::function<void(Node*)> onHideCallback_;
    std::string backgroundUri_;
    std::string scoreboardType_;
    const Look* look_;
    float pressedScale_ = -1;       // of the button that is being pressed
    Sprite* homeButton_ = nullptr;  // null in the looks without one
    Sprite* nextButton_ = nullptr;
    Sprite* characterSprite_ = nullptr;
    std::vector<Sprite*> earnedStars_;  // the grey ones that will light up
    bool takesTouches_ = true;
};

}  // namespace WhApp::Quiz
