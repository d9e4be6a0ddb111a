// Reading scene files, building their objects, and their sounds and taps.
#include "activities/framework/BaseActivityLayer.h"

#include "common/AudioManager.h"
#include "common/Navigator.h"
#include "common/Speech.h"
#include "common/Utilities.h"
#include "controls/ui/DomUtils.h"
#include "controls/ui/div.h"
#include "services/DataController.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr float SecondsBeforeTransitionSound = 0.5f;
// `childLevels` counts down in `settle`: with 2, an object's children and grandchildren are drawn,
// and what lies deeper is not.
constexpr SceneKeys KeysOfGroups{
    .rotation = true, .onlyClockwise = true, .anchor = true, .clicks = true, .animations = true, .childLevels = 2};

struct NamedAnchor {
    std::string_view name;
    Point anchor;
    bool keepsCenter = false;  // x and y go on meaning the middle of the object's box
};
// Names that share an anchor can differ in `keepsCenter`: "zero" puts the lower left corner at x
// and y, while "bottomLeft" still takes them as the middle of the box.
constexpr NamedAnchor anchors[] = {
    {"one", {1, 1}},
    {"zero", {0, 0}},
    {"unitX", {1, 0}},
    {"unitY", {0, 1}},
    {"topLeft", {0, 1}, true},
    {"topRight", {1, 1}, true},
    {"middleTop", {0.5f, 1}, true},
    {"middleLeft", {0, 0.5f}},
    {"middleRight", {1, 0.5f}},
    {"bottomLeft", {0, 0}, true},
    {"bottomRight", {1, 0}, true},
    {"middleBottom", {0.5f, 0}},
};

}  // namespace

void BaseActivityLayer::navigateToUri(const std::string& uri) {
    Navigator::navigateToUri(uri, true);
}

void BaseActivityLayer::dispatchCustomEvent(std::string_view name, void* data) {
    events().send(name, data);
}

// --- files

SceneDescriptionSchema* BaseActivityLayer::loadSceneJson(const std::string& path) {
    // Not from the cache: taps and moves count down in the record.
    const auto scene = DataController::getInstance()->Request({.localPath = path, .noCache = true}, parseSceneJson);
    // The layer keeps the scene, because nodes hold pointers to its objects. The pointer returned
    // belongs to the layer and must not be deleted.
    if (scene) return &loadedScenes_.emplace_back(*scene);
    log("the scene file " + path + " can't be read");
    return nullptr;
}

std::vector<SpriteDataSchema> BaseActivityLayer::loadSetJson(const std::string& path) {
    const auto set = DataController::getInstance()->Request({.localPath = path}, parseSetJson);
    // A file that can't be read and one without objects come out alike, as an empty list, so
    // callers have one case to check.
    if (set && !set->empty()) return *set;
    log("the set file " + path + " can't be read or is empty");
    return {};
}

SceneDescriptionSchema BaseActivityLayer::parseSceneJson(const JsonDictionary& json) {
    SceneDescriptionSchema scene;
    scene.json = json;
    scene.sceneId = json.getItemStringValue("sceneId");
    scene.bgImageSrc = json.getItemStringValue("bgImageSrc");
    scene.bgAudioId = json.getItemStringValue("bgAudioId");
    scene.nextSceneUri = json.getItemStringValue("nextSceneUri");
    for (const JsonDictionary& clip : json.getItems("narationAudios"))
        scene.narationAudios.push_back({clip.getItemFloatValue("startTime", 1), clip.getItemStringValue("audioId")});
    for (const JsonDictionary& item : json.getItems("objects"))
        scene.objects.push_back(SceneObjectDataSchema::parse(item));
    return scene;
}

std::vector<SpriteDataSchema> BaseActivityLayer::parseSetJson(const JsonDictionary& json) {
    std::vector<SpriteDataSchema> set;
    for (const JsonDictionary& item : json.getItems("objects"))
        set.push_back({item.getItemStringValue("imageUri"), item.getItemStringValue("color")});
    return set;
}

// --- nodes

Point BaseActivityLayer::getAnchor(SceneObjectDataSchema& object) {
    // A name not in the table gives the centre. For the names that keep the centre, x and y move
    // to where the anchor lies: "topLeft" at (100, 50) with a size of 40 by 20 gives (80, 60), and
    // the box still has its middle at (100, 50). This changes the record; `settle` puts it back.
    const auto* named = std::ranges::find(anchors, object.anchor, &NamedAnchor::name);
    if (named == std::end(anchors)) return {0.5f, 0.5f};
    if (named->keepsCenter) {
        object.x += (named->anchor.x - 0.5f) * object.width;
        object.y += (named->anchor.y - 0.5f) * object.height;
    }
    return named->anchor;
}

void BaseActivityLayer::setObjectData(Node* node, SceneObjectDataSchema& object) {
    DomUtils::setSelector(node, object.objectId);
    DomUtils::setData(node, ObjectData, static_cast<void*>(nullptr));  // a key keeps its first value otherwise
    // The node gets the record's address and no copy, so the record must outlive the node, and
    // changes to it are seen through both.
    DomUtils::setData(node, ObjectData, &object);
}

SceneObjectDataSchema* BaseActivityLayer::getObjectData(const Node* node) {
    return DomUtils::getData<SceneObjectDataSchema>(node, ObjectData);
}

void BaseActivityLayer::renderSceneData(Node* parent) {
    if (!sceneData) return;
    for (SceneObjectDataSchema& object : sceneData->objects) {
        // An object with children becomes a group, whose picture isn't drawn; one without is drawn
        // itself.
        if (object.objects.empty())
            placeObject(object, parent, KeysOfGroups);
        else
            renderGroup(object, parent);
    }
}

Sprite* BaseActivityLayer::placeObject(SceneObjectDataSchema& object, Node* parent, const SceneKeys& keys) {
    // The offset shifts x for objects placed straight into the scene. `settle` doesn't pass it on
    // to children, which lie within their parent.
    return renderPicture(object, parent, keys, Utilities::getVisibleWidthAdjustmentFactor());
}

Sprite* BaseActivityLayer::renderPicture(SceneObjectDataSchema& object, Node* parent, SceneKeys keys, float offset) {
    // An object without a picture still gets a sprite, to carry its data, children and animations.
    Sprite* sprite = object.imgSrc.empty() ? Sprite::create() : Utilities::createSprite(assetPackRoot + object.imgSrc);
    sprite->setFlippedX(keys.flips && object.isFlippedX);
    sprite->setFlippedY(keys.flips && object.isFlippedY);
    Node* box = sprite;
    // A clickable picture is wrapped in a button of its own size. From here on the box is what
    // gets placed, while the sprite inside stands for the object and is returned.
    if (keys.clicks && object.hasClickAction) {
        div* button = div::create(sprite->contentSize());
        button->addChildInCenter(sprite);
        button->setDivTouchEffect(DivTouchEffect::Button);
        button->setDivTouchSfxId(object.clickAction.clickSfx);
        button->onClick([uri = object.clickAction.clickUri] { Navigator::navigateToUri(uri); });
        box = button;
    }
    settle(sprite, box, object, parent, keys, offset);
    return sprite;
}

// A group's own picture only gives it its size.
void BaseActivityLayer::renderGroup(SceneObjectDataSchema& object, Node* parent) {
    div* group = div::create(object.imgSrc.empty() ? Size{} : Utilities::getSpriteDimensions(object.imgSrc));
    if (object.hasClickAction) {
        group->setDivTouchEffect(DivTouchEffect::ReverseButton);
        group->setDivTouchSfxId(object.clickAction.clickSfx);
        // The action is copied into the handler, so a tap doesn't depend on the record.
        group->onClick([this, action = object.clickAction] { leaveThrough(action); });
    }
    settle(group, group, object, parent, KeysOfGroups, Utilities::getVisibleWidthAdjustmentFactor());
}

// The node stands for the object; what is placed is the box that it is in, or itself.
void BaseActivityLayer::settle(Node* node, Node* box, SceneObjectDataSchema& object, Node* parent, SceneKeys keys,
                               float offset) {
    setObjectData(node, object);
    node->setOpacity(int(object.opacity));
    box->setOpacity(int(object.opacity));
    // `getAnchor` may shift x and y, so it has to run before the position is read, and the
    // authored values go back afterwards. Without that, placing the same record again would shift
    // it a second time, from 100 to 80 and then to 60.
    const Point authored = object.position();
    box->setAnchor(keys.anchor ? getAnchor(object) : Point{0.5f, 0.5f});
    box->setPosition(object.x + offset, object.y);
    object.x = authored.x;
    object.y = authored.y;
    box->setScale(object.scale);
    // With `onlyClockwise`, a rotation of 30 turns the box and one of -30 is ignored.
    if (keys.rotation && (object.rotation > 0 || !keys.onlyClockwise)) box->setRotation(object.rotation);
    // Stored before animations start, so that it holds the resting place. For a wrapped picture
    // this is its place inside the button, not in the scene.
    DomUtils::setData(node, HomeKey, std::make_shared<Home>(node->position(), node->scale()));
    parent->add(box, int(object.zIndex));
    // `keys` is this call's own copy, so the count falls by one per level and siblings get the
    // same number.
    if (--keys.childLevels >= 0)
        for (SceneObjectDataSchema& child : object.objects) renderPicture(child, node, keys);
    // Animations come last, when the node has its parent, its children and its stored home.
    if (keys.animations) runAnimations(node, object.animations);
}

void BaseActivityLayer::leaveThrough(const SceneClickActionSchema& action) {
    // Further taps are ignored while a departure is under way, so the sound and the navigation
    // aren't started twice.
    if (!leaving_.isDone()) return;
    // The two waits add up: with a `transitionDelay` of 2 they take 2.5 seconds. The URI is
    // copied, because the sequence runs on after this call has returned.
    leaving_ = run(sequence(wait(SecondsBeforeTransitionSound), noise(action.transitionSfx),
                            wait(action.transitionDelay), call([this, uri = action.clickUri] { navigateToUri(uri); })));
}

// --- sound

void BaseActivityLayer::scheduleNarationAudios(const std::vector<NarationAudioSchema>& clips) {
    for (const NarationAudioSchema& clip : clips)
        once(clip.startTime, clip.audioId, [this, id = clip.audioId] { playAudioFromId(id); });
}

void BaseActivityLayer::playAudioFromUri(const std::string& path) {
    WhApp::Services::speak(path);
}

void BaseActivityLayer::preloadAudioEffects(const std::vector<std::string>& ids) {
    for (const std::string& id : ids) AudioManager::getInstance()->preloadAudioEffectFromId(id);
}

// --- taps

void BaseActivityLayer::enableClickBehavior(Node* node, const AnimationSchema& animation,
                                            const AnimationStarter& start) {
    // `answerTap` reads the attributes without a check, so an animation that has none never gets a
    // touch handler.
    if (!node || !animation.attributes) return;
    node->onTouch({.began = [node](const Touch& touch) { return node->containsWorldPoint(touch.location); },
                   .ended = [this, node, animation, start](const Touch&) { answerTap(node, animation, start); }});
}

void BaseActivityLayer::answerTap(Node* node, const AnimationSchema& animation, const AnimationStarter& start) {
    AnimationAttributesSchema& attributes = *animation.attributes;
    // `nRepeate` is the number of taps still answered. With 2, the first tap leaves 1, the second
    // leaves 0 and counts as the last, and a third does nothing.
    if (attributes.nRepeate < 1) return;
    start(node, animation);
    const bool wasLastTap = --attributes.nRepeate < 1;

    if (const SceneObjectDataSchema* tapped = getObjectData(node)) {
        // A tap can also set off other objects, found by their ids within this layer. Ids that
        // lead to no record are skipped.
        for (const std::string& id : tapped->dClickIds) {
            Node* target = DomUtils::querySelector(this, id);
            const SceneObjectDataSchema* record = getObjectData(target);
            if (!record) continue;
            runDClickAnimations(target, record->animations, tapped->dClickAnim);
            // What follows on the other objects waits for the last tap, as does the tapped node's
            // own follow-up below.
            if (!wasLastTap) continue;
            for (const AnimationSchema& each : record->animations)
                if (each.attributes) runAnimations(target, each.attributes->afterAnimations);
        }
    }
    if (wasLastTap) runAnimations(node, attributes.afterAnimations);
}

void BaseActivityLayer::runDClickAnimations(Node* node, const Animations& animations,
                                            const std::vector<std::string>& ids) {
    for (const AnimationSchema& animation : animations)
        if (animation.type == "dClick" && (ids.empty() || std::ranges::count(ids, animation.animId)))
            runAnimation(node, animation);
}

}  // namespace WhApp::ActivityCommon
