// The board that follows a finished quiz: three stars, of which the earned ones light up one after the
// other, a word of praise, and the way on. It comes in eight looks, chosen by the configuration.
#pragma once

#include "common/BackKey.h"
#include "common/BaseLayer.h"
#include "quiz/framework/session/QuizMetaInfo.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace WhApp::Controls {
class div;
}

namespace WhApp::Quiz {

class ScoreboardLayer : public BaseLayer {
public:
    static constexpr std::string_view Selector = "scoreboardLayer";
    static constexpr int SceneTag = 9013;

    ScoreboardLayer();  // in the configured look
    explicit ScoreboardLayer(std::string_view scoreboardType);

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
    static Sprite* createScoreboard2Button(std::string_view image);
    void removeButtonsGreyscale();

    // --- the steps of the opening
    void scoreboardAnimation();
    void starAnimation();
    void particalExplosion(Sprite* star);
    void enableTouchAgain();

    // --- touches, one finger at a time. None reaches the quiz beneath the board, also while they are paused.
    void registerTouchHandlers() override;
    void pauseTouchEventListener() override { takesTouches_ = false; }
    void resumeTouchEventListener() override { takesTouches_ = true; }
    void removeTouchEventListener() override { touchListener_->remove(); }
    void onTouchesBegan(const Touches& touches) override;
    void onTouchesMoved(const Touches& touches) override;
    void onTouchesEnded(const Touches& touches) override;
    void onTouchesCancelled(const Touches& touches) override;
    static bool checkIfAnyTouchPointIsInsideSprite(const Node* sprite, const Touches& touches);

    // --- decorations
    void showWHBrandingSprite();
    void addLightsToBackground(Node* panel);
    void addLightsToBackgroundRight(Node* panel);
    void addBalloonsToScoreboard();
    void balloonTouched(const std::string& name);
    void resetBalloon(Node* balloon);
    // For looks that want more; no look asks for them yet.
    div* createPromotionStrip();  // the maker's other apps, in the lower left corner
    void populateScoreboard5Chromes();
    Node* createSpiderWithThread(float x, float y);
    Sprite* createHalloweenThemePumpkin(Point position);
    void createBatsParticles();
    void createGhostParticles();

private:
    struct Look;
    static const Look looks[];

    void addLookItems(Node* panel);
    float addStars(Node* panel, int stars);  // answers their height on the panel
    void addCaption(Node* panel, float starsY, int score);

    const Look& look_;
    std::string scoreboardType_;
    std::string backgroundUri_;
    const KudosInfo* kudosInfo_ = nullptr;
    std::function<void(Node*)> onHideCallback_;
    BackKey backKey_;
    Ref<Listener> touchListener_;
    bool takesTouches_ = true;
    bool isTouched_ = false;        // by a finger that came down while touches were taken
    float pressedScale_ = -1;       // of the button that is being pressed
    Sprite* homeButton_ = nullptr;  // null in the looks without one
    Sprite* nextButton_ = nullptr;
    Sprite* characterSprite_ = nullptr;
    std::vector<Sprite*> earnedStars_;  // the grey ones that will light up
};

}  // namespace WhApp::Quiz
