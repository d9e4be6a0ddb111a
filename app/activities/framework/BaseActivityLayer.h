// The base of activities whose screens are described in scene files: it reads them, builds their objects,
// runs their animations and speaks their narration.
//
//     sceneData = loadSceneJson(sceneJsonPath = "json/activities/zoo/scene_1.json");
//     if (!sceneData) return;
//     renderSceneData();
//     scheduleNarationAudios(sceneData->narationAudios);
//     Node* lion = DomUtils::querySelector(this, "lion");
#pragma once

#include "activities/framework/ActivityBaseLayer.h"
#include "activities/framework/SceneSchema.h"

#include <list>

namespace WhApp::ActivityCommon {

class BaseActivityLayer : public ActivityBaseLayer {
public:
    using Animations = std::vector<AnimationSchema>;
    using AnimationStarter = std::function<void(Node*, const AnimationSchema&)>;
    static constexpr std::string_view ObjectData = "objectData";

    virtual void onActivityComplete() {}
    void navigateToUri(const std::string& uri);  // in place of this page
    void dispatchCustomEvent(std::string_view name, void* data = nullptr);

    // --- files. One that can't be read is logged.
    // A record of the caller's own, to change at will; it lives as long as the layer. Null when unreadable.
    SceneDescriptionSchema* loadSceneJson(const std::string& path);
    static std::vector<SpriteDataSchema> loadSetJson(const std::string& path);  // empty when unreadable
    static SceneDescriptionSchema parseSceneJson(const JsonDictionary& json);
    static std::vector<SpriteDataSchema> parseSetJson(const JsonDictionary& json);
    static std::shared_ptr<AnimationAttributesSchema> getAnimationAttributes(std::string_view name,
                                                                             const JsonDictionary& json);

    // --- nodes. They point to their records, which have to outlive them. A missing picture leaves an empty sprite.
    // Obeys all keys but the flips, and turns clockwise only.
    void renderSceneData() { renderSceneData(this); }
    void renderSceneData(Node* parent);  // a node that lies like the layer, to clear a whole scene at once
    // One top-level object. Unlike `renderSceneData` it shows the picture of an object with children too. One that
    // can be clicked stands in a `div` of its own.
    Sprite* placeObject(SceneObjectDataSchema& object, Node* parent, const SceneKeys& keys = {});
    // Moves the record's x and y from the middle of its box to the corner that some anchors name.
    static Point getAnchor(SceneObjectDataSchema& object);
    // For nodes that a game builds itself: gives the node the object's selector and record.
    static void setObjectData(Node* node, SceneObjectDataSchema& object);
    static SceneObjectDataSchema* getObjectData(const Node* node);  // null when it has none

    // --- sound. Empty ids and paths play nothing.
    void scheduleNarationAudios(const std::vector<NarationAudioSchema>& clips);  // timers, keyed by audio id
    void playAudioFromUri(const std::string& path);
    void preloadAudioEffects(const std::vector<std::string>& ids);

    // --- animations. The layer waits out their delays; a node that has gone meanwhile is passed over.
    void runAnimations(Node* node, const Animations& animations);  // starts "time" ones, arms "click" ones
    void runAnimation(Node* node, const AnimationSchema& animation);
    void runDClickAnimations(Node* node, const Animations& animations, const std::vector<std::string>& ids);
    void enableClickBehavior(Node* node, const AnimationSchema& animation, const AnimationStarter& start);

    // Each kind, without its delay.
    void runWigglAnimation(Node* node, const AnimationSchema& animation);
    void runToAndFroAnimation(Node* node, const AnimationSchema& animation);
    void runNoddAnimation(Node* node, const AnimationSchema& animation);
    void runRotateAnimation(Node* node, const AnimationSchema& animation);
    void runFrameAnimation(Node* node, const AnimationSchema& animation);
    void runPulsatingAnimation(Node* node, const AnimationSchema& animation);
    void runPopingAnimation(Node* node, const AnimationSchema& animation);
    void runScaleToAnimation(Node* node, const AnimationSchema& animation);
    void runHintAnimation(Node* node, const AnimationSchema& animation);
    void runFadeToAnimation(Node* node, const AnimationSchema& animation);
    void runPulsatingV2Animation(Node* node, const AnimationSchema& animation);
    void runBounceAnimation(Node* node, const AnimationSchema& animation);
    void runCloudsMovementAnimation(Node* node, const AnimationSchema& animation);
    void runCloudsEndlessAnimation(Node* node, const AnimationSchema& animation);
    void runMoveToAnimation(Node* node, const AnimationSchema& animation);
    void runMoveToVecToAnimation(Node* node, const AnimationSchema& animation);
    void runWonderAnimation(Node* node, const AnimationSchema& animation);
    void runJumpToAnimation(Node* node, const AnimationSchema& animation);
    void runEmitAnimation(Node* node, const AnimationSchema& animation);
    void runReaddToAnimation(Node* node, const AnimationSchema& animation);
    void runZindexAnimation(Node* node, const AnimationSchema& animation);
    void runCancleAllActionAnimation(Node* node, const AnimationSchema& animation);

protected:
    // Calls after that long, unless the node has left the stage by then.
    void afterDelay(float seconds, Node* node, std::function<void()> then);
    // Drifts off to the left of a sky between two edges, and comes in again from the right so many times.
    static void driftAcross(Node* node, float leftEdge, float rightEdge, float speed, std::uint32_t times);

    std::string sceneJsonPath;
    SceneDescriptionSchema* sceneData = nullptr;
    Ref<Sprite> backgroundSprite;

private:
    // How the renderer has placed a node: in a group or a button, and with some anchors, not as its record tells.
    struct Home {
        Point position;
        float scale;
    };
    static constexpr std::string_view HomeKey = "home";
    static Home homeOf(const Node* node);

    Sprite* renderPicture(SceneObjectDataSchema& object, Node* parent, SceneKeys keys, float offset = 0);
    void renderGroup(SceneObjectDataSchema& object, Node* parent);
    void settle(Node* node, Node* box, SceneObjectDataSchema& object, Node* parent, SceneKeys keys, float offset);
    void leaveThrough(const SceneClickActionSchema& action);
    void answerTap(Node* node, const AnimationSchema& animation, const AnimationStarter& start);

    std::list<SceneDescriptionSchema> loadedScenes_;
    Run leaving_;
};

}  // namespace WhApp::ActivityCommon
