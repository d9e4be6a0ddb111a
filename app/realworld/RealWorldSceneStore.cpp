/*
 * Reads all scenes from one JSON file when the store is made and answers from that map afterwards.
 * A scene owns its objects through a shared pointer, while the lists that go in and out of the
 * filters hold bare pointers to the same objects. Sizes missing from the JSON are measured when a
 * filter first needs them and are written into those shared objects, so even a query can change a
 * scene's records. getSceneSprite takes the other way and turns the records into a tree of sprites
 * under the background.
 */
#include "realworld/RealWorldSceneStore.h"

#include "common/AppProfiler.h"
#include "common/Utilities.h"
#include "controls/ui/DomUtils.h"
#include "services/DataController.h"

#include <deque>

namespace WhApp::RealWorld {

namespace {

using Objects = RealWorldSceneStore::Objects;

// What objects and their components have in common.
RealWorldSceneObjectSchema parsePart(const JsonDictionary& json) {
    RealWorldSceneObjectSchema part;
    part.objectId = json.getItemStringValue("objectId");
    part.parentId = json.getItemStringValue("parentId");
    part.objectType = json.getItemStringValue("objectType");
    part.name = json.getItemStringValue("name");
    part.imgSrc = json.getItemStringValue("imgSrc");
    part.x = json.getItemFloatValue("x");
    part.y = json.getItemFloatValue("y");
    part.w = json.getItemFloatValue("w");
    part.h = json.getItemFloatValue("h");
    part.color = json.getItemStringValue("color");
    part.rotate = json.getItemFloatValue("rotate");
    // Scale and visibility need defaults of their own: with 0 and false, a thing that leaves them
    // out would not be seen.
    part.scale = json.getItemFloatValue("scale", 1);
    part.zIndex = json.getItemIntValue("zIndex");
    part.visible = json.getItemBoolvalue("visible", true);
    return part;
}

RealWorldSceneObjectSchema parseObject(const JsonDictionary& json) {
    RealWorldSceneObjectSchema object = parsePart(json);
    // Only the object itself is moved to suit the screen's width; its components keep the x of the
    // JSON.
    object.x += Utilities::getVisibleWidthAdjustmentFactor();
    object.isFlipX = json.getItemBoolvalue("isFlipX");
    object.isFlipY = json.getItemBoolvalue("isFlipY");
    object.opacity = json.getItemIntValue("opacity", 255);
    object.animationName = json.getItemStringValue("animationName");
    object.animationType = json.getItemStringValue("animationType");
    object.animationRepeatCount = json.getItemIntValue("animationRepeatCount");
    object.animationStartTime = json.getItemIntValue("animationStartTime");
    object.animationEndTime = json.getItemIntValue("animationEndTime");
    object.rhymeTimeLength = json.getItemIntValue("rhymeTimeLength");
    object.musicSrc = json.getItemStringValue("musicSrc");
    object.attributes = json.getAttributes();
    // Components are read one level deep and only with the common fields, so components of their
    // own, flips and animations in them are ignored.
    for (const JsonDictionary& component : json.getItems("components"))
        object.components.push_back(parsePart(component));
    return object;
}

RealWorldSceneSchema parseScene(const JsonDictionary& json) {
    RealWorldSceneSchema scene;
    scene.id = json.getItemStringValue("id");
    scene.name = json.getItemStringValue("name");
    scene.bgImgSrc = json.getItemStringValue("bgImgSrc");
    scene.bgMusicSrc = json.getItemStringValue("bgMusicSrc");
    scene.customKey1 = json.getItemStringValue("customKey1");
    scene.customKey2 = json.getItemStringValue("customKey2");
    scene.customKey3 = json.getItemStringValue("customKey3");
    scene.customKey4 = json.getItemStringValue("customKey4");
    scene.h = json.getItemFloatValue("h");
    scene.w = json.getItemFloatValue("w");
    // The pointers in objectList need elements that stay in place while more are added, which a
    // deque grants and a vector doesn't.
    auto objects = std::make_shared<std::deque<RealWorldSceneObjectSchema>>();
    for (const JsonDictionary& item : json.getItems("objectList"))
        scene.objectList.push_back(&objects->emplace_back(parseObject(item)));
    scene.objects = std::move(objects);
    return scene;
}

// Keeps the order and any duplicates, and copies pointers only. The test gets a pointer it may
// write through, which the size filters use to fill in dimensions.
template <class Keep>
Objects filtered(const Objects& objects, Keep keep) {
    Objects kept;
    std::ranges::copy_if(objects, std::back_inserter(kept), keep);
    return kept;
}

bool isSizeWithin(RealWorldSceneObjectSchema* object, Size minimum, Size maximum) {
    // Must come first: an unmeasured object has a size of 0 and would fail any real minimum.
    RealWorldSceneStore::populateObjectDimensions(object);
    // Both limits belong to the range: between 50 by 50 and 200 by 200, an object of 200 by 50
    // passes and one of 201 by 50 doesn't.
    return object->w >= minimum.width && object->h >= minimum.height && object->w <= maximum.width &&
           object->h <= maximum.height;
}

}  // namespace

std::vector<RealWorldSceneSchema> RealWorldSceneStore::parseRealWorldSceneJson(const JsonDictionary& json) {
    std::vector<RealWorldSceneSchema> scenes;
    for (const JsonDictionary& item : json.getItems("typesList")) scenes.push_back(parseScene(item));
    return scenes;
}

RealWorldSceneStore::RealWorldSceneStore() {
    AppProfiler::getInstance()->markS("RealWorldSceneStore::initialize");
    const auto scenes = DataController::getInstance()->Request(
        {.localPath = "json/RealWorldScenes.json", .noCache = true}, parseRealWorldSceneJson);
    // The store stays usable but empty, so getScene answers null for every id.
    if (!scenes) {
        log("the scenes of json/RealWorldScenes.json can't be read");
        return;
    }
    // If two scenes have the same id, the later one stays. After this loop the map doesn't change,
    // which keeps the pointers from getScene valid.
    for (const RealWorldSceneSchema& scene : *scenes) sceneMap_[scene.id] = scene;
    AppProfiler::getInstance()->markE("RealWorldSceneStore::initialize");
}

const RealWorldSceneSchema* RealWorldSceneStore::getScene(std::string_view id) const {
    const auto found = sceneMap_.find(id);
    return found == sceneMap_.end() ? nullptr : &found->second;
}

Sprite* RealWorldSceneStore::getSceneSprite(std::string_view id) const {
    logDetail("RealWorldSceneStore::getSceneSprite: " + std::string(id));
    const RealWorldSceneSchema* scene = getScene(id);
    if (!scene) return nullptr;
    Sprite* background = scene->bgImgSrc.empty() ? nullptr : Sprite::create(scene->bgImgSrc);
    float shift = 0;
    if (background) {
        // Moves the things by half of what the background is wider than the screen: 1400 against
        // 1280 gives 60, so a thing at 100 is put at 160. A narrower background gives a negative
        // shift.
        shift = (background->boundingBox().width - Utilities::getVisibleSize().width) / 2;
    } else {
        // The things need a parent even without a background picture, so a transparent sprite of
        // the scene's size takes its place, without a shift.
        background = Sprite::solid({scene->w, scene->h}, Color3::Black);
        background->setOpacity(0);
    }
    for (const RealWorldSceneObjectSchema* object : scene->objectList) {
        // Hidden things and those whose sprite can't be made are left out of the tree, so a search
        // for their id finds nothing there.
        Sprite* sprite = object->visible ? Sprite::create(object->imgSrc) : nullptr;
        if (!sprite) continue;
        sprite->setPosition(shift + object->x, object->y);
        DomUtils::setSelector(sprite, object->objectId);
        for (const auto& [name, value] : object->attributes) DomUtils::setAttribute(sprite, name, value);
        if (!object->color.empty()) sprite->setColor(Utilities::parseHexColor(object->color));
        sprite->setScale(object->scale);
        sprite->setFlippedX(object->isFlipX);
        background->add(sprite, object->zIndex);
    }
    DomUtils::setSelector(background, "realworld_scene_background");
    return background;
}

Sprite* RealWorldSceneStore::getSceneBackgroundRectange(std::string_view id, Point origin, float width,
                                                        float height) const {
    const RealWorldSceneSchema* scene = getScene(id);
    return scene ? Sprite::create(scene->bgImgSrc, Rect(origin, {width, height})) : nullptr;
}

std::unique_ptr<RealWorldSceneSchema> RealWorldSceneStore::getSceneWithObjectsInRectange(std::string_view id,
                                                                                         Point origin, float width,
                                                                                         float height) const {
    const RealWorldSceneSchema* scene = getScene(id);
    if (!scene) return nullptr;
    // The new scene has its own list but the same objects, with x and y still counted from the
    // origin of the whole scene, not of the rectangle. Fields not copied here, such as size, music
    // and custom keys, keep their defaults.
    auto part = std::make_unique<RealWorldSceneSchema>();
    part->id = scene->id;
    part->name = scene->name;
    part->bgImgSrc = scene->bgImgSrc;
    part->objectList =
        filtered(scene->objectList, [&](auto* object) { return isObjectInRectange(object, origin, width, height); });
    // Shares the ownership, so the pointers in the list stay good for as long as the part lives.
    part->objects = scene->objects;
    return part;
}

bool RealWorldSceneStore::isObjectInRectange(RealWorldSceneObjectSchema* object, Point origin, float width,
                                             float height) {
    populateObjectDimensions(object);
    // Scenes are laid out for boxes smaller than the pictures by the content scale.
    const float scale = stage().contentScale();
    // All four comparisons are strict, so touching the edge counts as outside. At a content scale
    // of 2, a picture 200 wide at x 10 reaches 110: it fits a box from 0 with a width of 120, but
    // not one of 110.
    return origin.x < object->x && origin.y < object->y && object->x + object->w / scale < origin.x + width &&
           object->y + object->h / scale < origin.y + height;
}
// One side below 1 is enough to have both replaced by the picture's. The result goes into the
// object itself, so later calls for it return at once if the picture has a real size.
bool RealWorldSceneStore::populateObjectDimensions(RealWorldSceneObjectSchema* object) {
    if (object->w >= 1 && object->h >= 1) return false;
    const Size size = textures().sizeOf(object->imgSrc);
    object->w = size.width;
    object->h = size.height;
    return true;
}

Objects RealWorldSceneStore::filterSceneObjectsBySize(const Objects& objects, Size minimum, Size maximum) {
    return filtered(objects, [&](auto* object) { return isSizeWithin(object, minimum, maximum); });
}
Objects RealWorldSceneStore::filterSceneObjectsBySizeAndBoundingRectange(const Objects& objects, Rect box, Size minimum,
                                                                         Size maximum) {
    return filtered(objects, [&](auto* object) {
        // The limits are compared with the stored size, whereas the test for the box divides that
        // size by the content scale first.
        return isSizeWithin(object, minimum, maximum) &&
               isObjectInRectange(object, box.origin(), box.width, box.height);
    });
}
// Despite the name nothing is filtered out: the included objects are added at the end, and one
// that is in both lists appears twice. Everything returned has been measured where its size was
// missing.
Objects RealWorldSceneStore::filterSceneObjectsWithInclusionList(const Objects& objects, const Objects& included) {
    Objects all = objects;
    all.insert(all.end(), included.begin(), included.end());
    std::ranges::for_each(all, populateObjectDimensions);
    return all;
}
Objects RealWorldSceneStore::filterSceneObjectsWithExclusionList(const Objects& objects, const Objects& excluded) {
    // Compares ids, not pointers, so the excluded objects may come from another copy of the scene,
    // and all objects that share an excluded id go.
    Objects left = filtered(objects, [&](auto* object) { return !getSceneObjectById(excluded, object->objectId); });
    std::ranges::for_each(left, populateObjectDimensions);
    return left;
}
RealWorldSceneObjectSchema* RealWorldSceneStore::getSceneObjectById(const Objects& objects, std::string_view id) {
    const auto found = std::ranges::find(objects, id, &RealWorldSceneObjectSchema::objectId);
    return found == objects.end() ? nullptr : *found;
}
Objects RealWorldSceneStore::getSceneObjectsMatchingId(const RealWorldSceneSchema* scene, std::string_view part) {
    // The text may stand anywhere in the id: "tree" finds "tree_1" and also "appletree", and an
    // empty text finds everything. The scene must not be null, so check the answer of getScene
    // before passing it on.
    return filtered(scene->objectList, [&](auto* object) { return object->objectId.find(part) != std::string::npos; });
}

}  // namespace WhApp::RealWorld
