// The base of the quizzes in which a child joins dots. They stand on the outline of a hidden picture, and each one
// that is touched in its turn draws the outline up to it. After the last the picture comes into view. A quiz brings
// its settings, and plays what follows.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/kit/QuizObjects.h"
#include "quiz/kit/QuizTurns.h"

namespace WhApp::Quiz {

struct DotsSettings {
    // Sets and pictures come in turn, under stored keys that begin like this. Empty: the link names the set.
    std::string_view storedKeys;
    bool ownBanner = false;
    bool joinsByItself = false;  // after the set's "customKey3" seconds without a touch
    bool slides = true;          // the finger may go from dot to dot, with a line behind it
    bool drawsSlowly = false;
    float spacing = 45;
    float belowMiddle = 0.08f;  // of the canvas height
    float largeScale = 0.75f;   // for a picture that is higher than this share of the canvas
    float lineRadius = 3;
    Color4 lineColor{0xBA, 0, 0, 255};
    std::string_view secondStage;  // its name in analytics; empty: there is none
};

// How far a quiz has come through its pictures. Each quiz keeps one while the app runs.
struct DotsTurn {
    std::optional<SetRotation> rotation;
    std::optional<std::size_t> previousSetIndex;
    int setRepeatCount = 0;
};

class DotsQuizLayer : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onQuizSkippedEvent() override { logStage(EventType::quizSkip); }
    void onQuizQuitEvent() override { logStage(EventType::quizExit); }

protected:
    enum class DotLabelType { None, Number, Alphabet };
    struct DotLook {
        std::string image, joinedImage;
        DotLabelType dotLabelType = DotLabelType::None;
        Color3 labelColor = Color3::White;
        std::optional<Color3> tint;  // none: the dots keep their own colours throughout
    };

    DotsQuizLayer(const DotsSettings& settings, DotsTurn& turn);

    virtual DotLook chooseDotLook() const;
    // The picture stands there, and dots and lines are gone. Base: the ending that the set names, and the scoreboard.
    virtual void animateFinalImage();
    virtual void logStage(EventType type) const;
    void startSecondStage(const std::string& image);

    // --- endings
    void moveImageAway(bool toTheRight);
    void bounceImage();
    Action frameAnimation(std::uint32_t loops);

    const RealWorldObjectSchema* shownObject = nullptr;
    AttributeQuizBaseSprite* imageSprite = nullptr;
    std::string finalAudioId;

private:
    const RealWorldObjectSchema& takeNextObject();
    std::string getSelectedBubbleType() const;
    void addConnectingDots();
    void glowEffect(Sprite* dot) const;
    void followFinger(Point finger);
    bool drawLine(Point finger);
    void joinNextDot();
    void drawStretch(std::size_t from, std::size_t to, float delay = 0);
    void scheduleAutoConnect();
    void revealImage();
    bool isConnectComplete() const { return joinedCount_ == dots_.size(); }

    const DotsSettings& settings_;
    DotsTurn& turn_;
    DotLook look_;
    std::vector<Point> boundaryPoints_;
    std::vector<std::size_t> dotPointIndices_;  // for each dot, its place among those
    std::vector<Ref<Sprite>> dots_;
    std::size_t joinedCount_ = 0;
    Ref<DrawNode> outline_, rubberBand_;
    std::string imageName_;
    int currentStage_ = 1;
};

}  // namespace WhApp::Quiz
