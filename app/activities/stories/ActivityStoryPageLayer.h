// Plays the picture story that the URI's "storyId" names, page by page: pictures that move, narration, and
// things to tap. A page turns by itself or at a tap once its time is up; after the last one comes a replay button.
#pragma once

#include "activities/framework/ActivityAds.h"
#include "activities/kit/ActivityLayer.h"
#include "activities/stories/StorySchema.h"

namespace WhApp::ActivityCommon {

class ActivityStoryPageLayer : public ActivityLayer {
public:
    using StoryAnimation = ActivityStoryfAnimationSchema;
    using Stage = ActivityStoryObjStageSchema;

    static constexpr std::string_view StoryTimerKey = "StoryTimerKey";
    static inline std::string packLocation;  // in front of the pictures' paths; the newest player sets it

    explicit ActivityStoryPageLayer(const Url& uri);
    void leave() override;

    // --- files; null when unreadable. A page's places are shifted for the present screen.
    static std::shared_ptr<const ActivityStorySetSchema> loadStoryJson(const std::string& path);
    static std::unique_ptr<ActivityStorySceneSchema> loadSceneJson(const std::string& path);
    static ActivityStorySetSchema parseStoryJson(const JsonDictionary& json);
    static ActivityStorySceneSchema parseSceneJson(const JsonDictionary& json);

    // --- building a page
    void loadView() override;  // of the page that is due
    void loadBackground(const std::string& image);
    void renderStoryScene(ActivityStorySceneSchema& scene);  // which has to outlive its nodes

    // --- the page's clock
    void scheduleTimer();
    void unscheduleTimer() { unschedule(StoryTimerKey); }
    void resetTimer() { pageClock_ = 0; }
    void updateTick();

    // --- moving on
    void moveToNextPage();
    void moveToNextPageOnTimer();  // once the page's time is up
    void moveToPage(int number);   // `loadView` then shows it
    void playNextStory();
    void navigateCallback() override;

    // --- animations
    void runAnimations(Node* node, const std::vector<StoryAnimation>& animations);
    void runAnimation(Node* node, const StoryAnimation& animation);  // after its delay
    void runHideAnimation(Node* node, const StoryAnimation& animation);
    void runShowAnimation(Node* node, const StoryAnimation& animation);
    void runPlayAudioAnimation(Node* node, const StoryAnimation& animation);
    void runFrameAnimation(Node* node, const StoryAnimation& animation);
    void runRotationAnimation(Node* node, const StoryAnimation& animation);
    void runCloudsFloatingAnim(Node* node, const StoryAnimation& animation);
    void runMoveToPointWithFrameAnimation(Node* node, const StoryAnimation& animation);

    // --- a page answers only the events that it lists
    virtual void addCustomEventListenersToScene(const std::string& event);

    // --- parts: objects that take one another's place
    void proceedToNextPart();
    void moveToNextPartOfPage();

    // --- click frames: a picture that changes with each tap
    void playClickFrameAnim(Node* clickArea);
    void onClickFrameAnim();
    void onClickFrameAnimFinished() { clickFrameAnimFinished_ = true; }
    void moveToNextPageAfterClickFrameAnim();

    // --- stages: things to tap in their turn, which change other pictures
    void animStageElementClick(Node* clickArea);
    void callCurrentStageAnim(const Stage* clicked);
    void stageAnimStageChanged(const Stage* reached);
    void animStageFinished() { ++currentAnimStage_; }
    void proceedAfterAnimStages();

private:
    static constexpr std::string_view AutoProceedKey = "MoveToNextPageAfterTimerKey";
    static constexpr std::string_view ClickFrameEvent = "clickFrameAnim",
                                      ClickFrameFinishedEvent = "clickFrameAnimFinished",
                                      StageClickEvent = "callCurrentStageAnim",
                                      StageFinishedEvent = "animStageFinished",
                                      StageChangedEvent = "stageAnimStageChanged";
    static constexpr int ClickedSpriteTag = 5555;

    void enterPage() override;
    void report(Moment moment) override;
    bool chooseStory();
    bool openPage();  // false, and the page before stays, when the file can't be read
    void clearPage();
    void addObject(ASObjectsList& object);
    void setClickAction(div* area, Sprite* sprite, ASObjectsList& object);
    void giveRole(const std::string& role, Node* node, ASObjectsList& object);
    void addTapArea();
    bool isPageTimeUp() const;
    void logPage() const;

    std::string storyId_;
    ActivityStoryDataSchema story_;
    std::unique_ptr<ActivityStorySceneSchema> page_;
    int pageNumber_ = 1;
    double pageClock_ = 0;
    ActivityAds* ads_;

    int currentPart_ = 1, partCount_ = 1, currentAnimStage_ = 1, animStageCount_ = 1;
    bool clickFrameAnimFinished_ = false;
    std::vector<std::string> clickFrameHideNodes_, partNodes_, animStageNodes_, stageFollowerNodes_;  // selectors
    std::map<std::string, Ref<Listener>> pageEventListeners_;
    std::uint32_t loopedSound_ = 0;
};

}  // namespace WhApp::ActivityCommon
