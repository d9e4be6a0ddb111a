// A lesson whose scenes lie in files, each of which names the next. The base shows one after the other and then the
// end buttons; a lesson says what the objects' roles mean, starts each scene, and calls `loadView` when it is done.
// `AnimalAndFoodActivityLayer` is the one to copy from.
#pragma once

#include "activities/kit/ActivityLayer.h"
#include "activities/lessons/SceneChainSchema.h"

namespace WhApp::ActivityCommon {

struct SceneChainSettings {
    ActivitySettings activity;
    std::string_view firstFile;  // in its folder; empty: the lesson sets `currentJsonPath` itself
    // A child who comes back goes on with the file that was in play, unless that was the last one.
    bool resumes = false;
    std::optional<std::string_view> counterKey;  // under which such a lesson also stores its `sceneCounter`
    bool beginsSilent = false;                   // each scene ends the sounds of the one before
};

class SceneChainActivityLayer : public ActivityLayer {
protected:
    SceneChainActivityLayer(const SceneChainSettings& chain, const Url& uri);

    void enterPage() override;
    void loadView() override;  // the next file's scene on a cleared screen; after the last, `completeActivity`
    Action nextScene();        // the same as a step

    // --- what a lesson fills in
    virtual void applyRole(Sprite*, const SceneChainObjectSchema&) {}  // for each object, as it is placed
    virtual void startScene() {}                                       // all objects stand
    // Let go with the finger inside the place, which may be hidden, the piece goes; anywhere else it jumps home.
    static void onDropInto(Node* piece, Node* place, std::function<void()> arrived, Drag drag = {.heldZ = Topmost});
    // The child taps one of these. A wrong one lets it try again; the right one is praised, and `afterwards` follows.
    void offerOptions(const std::vector<std::string_view>& options, std::string_view right, const Action& afterwards);
    void blink(std::string_view eyes, float secondsPerFrame, int times);  // with "eyes_open.png" and "eyes_closed.png"

    // --- the steps of `loadView`, for a lesson that takes them in another way
    bool loadJson();  // stores the place, reads `sceneFile` and moves on; false as above, for a broken file
    // An object's children come before it, hidden and named by their "objectId"; they have no role.
    void placeSceneObjects(const SceneChainObjects& objects, Point offset = {});
    void storePlace() const;

    std::string currentJsonPath;  // the file to come; empty when the chain has ended
    int sceneCounter = 0;         // files loaded, those of an earlier visit included: 1 in the first scene
    bool hasResumed = false;
    std::shared_ptr<const SceneChainSchema> sceneFile;

private:
    std::string runningJsonKey() const { return activityName + "_CurrentRunningJson"; }
    void resume();
    void choose(bool isRight, std::vector<std::string_view> options, Action afterwards);

    const SceneChainSettings chain_;
};

}  // namespace WhApp::ActivityCommon
