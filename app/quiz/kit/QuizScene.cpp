/*
 * Turns a scene record from the store into what a quiz works with: names, places and sprite
 * records. The constructor looks the record up once and ends the opening when there is none, so
 * the other methods use `record_` without a check. `slots` is built on `objects` and so makes the
 * same demand for a least number.
 */
#include "quiz/kit/QuizScene.h"

#include "common/Utilities.h"
#include "quiz/framework/NothingToPlay.h"
#include "realworld/RealWorldSceneStore.h"

namespace WhApp::Quiz {

namespace {

constexpr std::string_view IdPrefix = "RealWorldScene_", NarrowSuffix = "_4x3";

}  // namespace

QuizScene::QuizScene(std::string_view idOrBackground) {
    const std::size_t start = idOrBackground.find(IdPrefix);
    const std::string_view id = start == std::string_view::npos ? idOrBackground : idOrBackground.substr(start);
    record_ = RealWorldSceneStore::getInstance()->getScene(id);
    requireContent(record_ != nullptr, "there is no scene \"" + std::string(id) + "\"");
}

// The twin is looked up before it is constructed, since the constructor would end the opening for
// a scene that has none.
QuizScene QuizScene::forThisScreen() const {
    const std::string twin = id() + std::string(NarrowSuffix);
    return Utilities::isSmallDevice() && RealWorldSceneStore::getInstance()->getScene(twin) ? QuizScene(twin) : *this;
}

std::string QuizScene::uri() const {
    return "potsprite://scene/?id=" + id();
}

std::string QuizScene::named(std::string_view part) const {
    return Utilities::format("rws{0}_{1}", Utilities::strRemove(id(), IdPrefix), part);
}

QuizScene::Objects QuizScene::objects(std::string_view part, std::size_t atLeast) const {
    Objects found = RealWorldSceneStore::getSceneObjectsMatchingId(record_, part);
    requireContent(found.size() >= atLeast, id() + " has too few of \"" + std::string(part) + "\"");
    return found;
}

std::vector<Point> QuizScene::slots(std::string_view part, std::size_t atLeast) const {
    std::vector<Point> places;
    for (const RealWorldSceneObjectSchema* object : objects(part, atLeast)) places.push_back({object->x, object->y});
    // Stable, so places with the same x keep the scene's order.
    std::ranges::stable_sort(places, {}, &Point::x);
    return places;
}

AttributeSpriteSchema* createSceneSprite(const RealWorldSceneObjectSchema& object) {
    AttributeSpriteSchema* record = AttributeSpriteSchema::create(object.imgSrc, {object.x, object.y}, object.zIndex);
    record->selector = object.objectId;
    record->bringToFrontOnTouch = false;
    return record;
}

Node* gatherInCarrier(Node* layer, const std::vector<Node*>& nodes, int z) {
    Node* carrier = Node::create();
    layer->add(carrier, z);
    // Each node keeps its own z, and with it its order among the others in the carrier.
    for (Node* node : nodes) node->moveOver(carrier, node->z());
    return carrier;
}

}  // namespace WhApp::Quiz
