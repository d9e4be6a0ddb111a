// What happens within a page: parts, click frames and stages, and the events that tie them together.
#include "activities/stories/ActivityStoryPageLayer.h"

namespace WhApp::ActivityCommon {

namespace {

// setClickAction puts this key on the picture, giveRole on the outer node, so it matters which of
// the two is passed. Callers must test the result for null.
const ASObjectsList* animDataOf(const Node* node) {
    return DomUtils::getData<ASObjectsList>(node, "animData");
}

void takeNoMoreClicks(Node* clickArea) {
    if (auto* area = dynamic_cast<div*>(clickArea)) area->pauseClickProcessing();
}

}  // namespace

void ActivityStoryPageLayer::giveRole(const std::string& role, Node* node, ASObjectsList& object) {
    // A tappable object is known here by its area's name, "div_" and the objectId; another one by
    // its objectId alone.
    const std::string name = DomUtils::getSelector(node);
    if (role == "item_stage") {
        // Two roles share this list, but "item_stage" alone attaches a stage. That is how
        // moveToNextPartOfPage tells them apart.
        partNodes_.push_back(name);
        DomUtils::setData(node, "clickFrameAnimData", &object.stage);
        // The page has as many parts as the highest number asked for: objects with 1, 3 and 2 give
        // 3.
        partCount_ = std::max(partCount_, object.stage.requiredPagePart);
    } else if (role == "visibleOnClickFrameAnim") {
        partNodes_.push_back(name);
    } else if (role == "hideOnClickFrameAnim") {
        clickFrameHideNodes_.push_back(name);
    } else if (role == "anim_stage") {
        animStageNodes_.push_back(name);
        DomUtils::setData(node, "animData", &object);
    } else if (role == StageChangedEvent) {
        stageFollowerNodes_.push_back(name);
        DomUtils::setData(node, "animData", &object);
    }
}

void ActivityStoryPageLayer::addCustomEventListenersToScene(const std::string& event) {
    std::function<void(void*)> heard;
    if (event == ClickFrameEvent) heard = [this](void*) { onClickFrameAnim(); };
    if (event == ClickFrameFinishedEvent) heard = [this](void*) { onClickFrameAnimFinished(); };
    if (event == StageFinishedEvent) heard = [this](void*) { animStageFinished(); };
    // The cast is unchecked, so whoever sends the two stage events must pass a Stage or null. The
    // "throwEvent" action keeps to this by sending null.
    if (event == StageClickEvent) heard = [this](void* data) { callCurrentStageAnim(static_cast<Stage*>(data)); };
    if (event == StageChangedEvent) heard = [this](void* data) { stageAnimStageChanged(static_cast<Stage*>(data)); };
    // An unknown event leaves the function empty and is ignored, and one listed twice gets a
    // single listener. clearPage removes what is recorded here.
    if (heard && !pageEventListeners_.contains(event)) pageEventListeners_[event] = on(event, std::move(heard));
}

// --- parts

void ActivityStoryPageLayer::proceedToNextPart() {
    if (!isPageTimeUp()) return;
    // With three parts, currentPart_ goes from 1 to 2 to 3, and the next step after that turns the
    // page.
    currentPart_ < partCount_ ? moveToNextPartOfPage() : moveToNextPage();
}

void ActivityStoryPageLayer::moveToNextPartOfPage() {
    for (const std::string& name : partNodes_) {
        Node* part = node(name);
        const Stage* stage = DomUtils::getData<Stage>(part, "clickFrameAnimData");
        // A node with just the "visibleOnClickFrameAnim" role has no stage and takes no part in
        // this.
        if (!stage) continue;
        // Going from part 1 to 2 removes the objects of part 1 that aren't retained and shows
        // those of part 2. Objects with the default requiredPagePart of 0 match neither test and
        // stay as they are. The stage lies in the page's record, so it can still be read after the
        // node is removed.
        if (stage->requiredPagePart == currentPart_ && !stage->shouldRetainInNextStages) part->remove();
        if (stage->requiredPagePart == currentPart_ + 1) {
            part->setOpacity(stage->finalOpacity);
            playAudioFromUri(stage->onAppearAudioUri);
        }
    }
    // Both tests in the loop compare with the old number, so it goes up only afterwards.
    ++currentPart_;
}

// --- click frames

void ActivityStoryPageLayer::playClickFrameAnim(Node* clickArea) {
    auto* sprite = clickArea ? dynamic_cast<Sprite*>(clickArea->child(ClickedSpriteTag)) : nullptr;
    const ASObjectsList* object = animDataOf(sprite);
    Stage* counter = DomUtils::getData<Stage>(sprite, "clickFrameAnimData");
    if (!object || !counter) return;
    const auto steps = std::ranges::find(object->animations, "clickFrame", &StoryAnimation::animationType);
    // Once the counter equals the number of frames there is no picture left to show; this also
    // covers an empty list of frames.
    if (steps == object->animations.end() || counter->nClicks >= std::ssize(steps->frames)) return;

    // The old count is the index: of three frames the first tap shows frame 0 and the third shows
    // frame 2, after which the count is 3 and wasLast holds.
    sprite->setTexture(steps->frames[counter->nClicks++]);
    playAudioFromUri(steps->audioUri);
    playAudioFromUri(steps->audioUri2);
    const bool wasLast = counter->nClicks == std::ssize(steps->frames);
    if (wasLast) takeNoMoreClicks(clickArea);
    // The last tap sends the finished event in place of the ordinary one, so a film of a single
    // frame sends just the finished one.
    dispatchCustomEvent(wasLast ? ClickFrameFinishedEvent : ClickFrameEvent);
}

void ActivityStoryPageLayer::onClickFrameAnim() {
    // Both lists are emptied as they are used, so the first such event does all the hiding and
    // showing and later ones find nothing.
    for (const std::string& name : std::exchange(clickFrameHideNodes_, {}))
        if (Node* part = node(name)) part->remove();
    for (const std::string& name : std::exchange(partNodes_, {}))
        if (Node* part = node(name)) part->setOpacity(255);
}

void ActivityStoryPageLayer::moveToNextPageAfterClickFrameAnim() {
    if (clickFrameAnimFinished_) moveToNextPage();
}

// --- stages

void ActivityStoryPageLayer::animStageElementClick(Node* clickArea) {
    Stage* stage = clickArea ? DomUtils::getData<Stage>(clickArea->child(ClickedSpriteTag), "clickAnimData") : nullptr;
    // Taps on an element of another stage are ignored and not counted.
    if (!stage || stage->animStageNumber != currentAnimStage_) return;
    // With animStageParts 3, the first two taps only count, and the third finishes the stage.
    const bool wasLast = ++stage->nClicks >= stage->animStageParts;
    // The click goes out before the finish, so that callCurrentStageAnim still compares it with
    // the stage it belongs to.
    dispatchCustomEvent(StageClickEvent, stage);
    if (!wasLast) return;
    takeNoMoreClicks(clickArea);
    dispatchCustomEvent(StageFinishedEvent);
}

void ActivityStoryPageLayer::callCurrentStageAnim(const Stage* clicked) {
    if (!clicked || clicked->animStageNumber != currentAnimStage_) return;
    // Followers get a small record with just the stage and the click reached, apart from the one
    // in which taps are counted.
    Stage reached{.nClicks = clicked->nClicks, .animStageNumber = clicked->animStageNumber};
    for (const std::string& name : animStageNodes_) {
        const ASObjectsList* object = animDataOf(node(name));
        // The listening node may be the area around a picture. The objectId is the name of the
        // sprite itself, which is what can take a new texture.
        auto* target = object ? dynamic_cast<Sprite*>(node(object->objectId)) : nullptr;
        if (!target) continue;
        for (const StoryAnimation& animation : object->animations) {
            if (animation.animationType != "stageTextureSeq" || animation.animStage != currentAnimStage_) continue;
            // Clicks count from 1 and frames from 0, so click 2 shows frame 1. A click beyond the
            // last frame changes nothing.
            if (reached.nClicks < 1 || reached.nClicks > std::ssize(animation.frames)) continue;
            target->setTexture(animation.frames[reached.nClicks - 1]);
            // Followers hear of the change only if the animation names this event, and once for
            // each animation that does.
            if (animation.dispatchEventOnFinish == StageChangedEvent) dispatchCustomEvent(StageChangedEvent, &reached);
        }
    }
}

void ActivityStoryPageLayer::stageAnimStageChanged(const Stage* reached) {
    if (!reached) return;
    // The third click of stage 2 gives "stage_anim_follow_stage_2_part_3". A follower's
    // animCustomeName must match this letter for letter.
    const std::string key =
        Utilities::format("stage_anim_follow_stage_{0}_part_{1}", Utilities::itos(reached->animStageNumber),
                          Utilities::itos(reached->nClicks));
    for (const std::string& name : stageFollowerNodes_) {
        Node* follower = node(name);
        const ASObjectsList* object = animDataOf(follower);
        if (!object) continue;
        for (const StoryAnimation& animation : object->animations) {
            if (animation.animCustomeName != key) continue;
            const std::string& kind = animation.animationType;
            if (kind == "playAudio") playAudioFromUri(animation.audioUri);
            if (kind == "stageShowElement" || kind == "stageMoveAndScaleToPos") follower->setOpacity(255);
            if (kind == "stageRemoveElement") {
                follower->remove();
                // The follower may no longer be used after its removal, so its remaining
                // animations are skipped.
                break;
            }
        }
    }
}

void ActivityStoryPageLayer::proceedAfterAnimStages() {
    // Stages count from 1, so a page with two of them goes on when currentAnimStage_ has reached
    // 3.
    if (currentAnimStage_ > animStageCount_) moveToNextPage();
}

}  // namespace WhApp::ActivityCommon
