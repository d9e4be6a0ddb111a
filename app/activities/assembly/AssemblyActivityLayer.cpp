/*
 * Builds the thing from its set and runs the tray until no loose part is left. loadSet must
 * succeed first, because loadVehicleParts turns the records of vehicleSet into sprites: fixed
 * parts and shadows at their places, and a draggable part for each shadow. Parts beyond the slots
 * wait in pendingParts_. Each match event leads to pegMatched, which takes the part off the tray,
 * refills an empty tray and then tells the game.
 */
#include "activities/assembly/AssemblyActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

// A loose part and its shadow come from one record; the prefix keeps their selectors apart.
constexpr std::string_view pegSelectorFormat = "peg_{0}";
constexpr Point OffScreen{2000, 2000};
constexpr int PartsZ = 2;  // over the background, and over what the game has put on that

void addPart(Node* parent, Sprite* sprite, const PartsList& record, std::string_view selector) {
    sprite->setPosition(record.x, record.y);
    sprite->setRotation(record.rotateBy);
    sprite->setFlippedX(record.flipX);
    sprite->setFlippedY(record.flipY);
    sprite->setScale(record.scale);
    DomUtils::setSelector(sprite, selector);
    parent->add(sprite, record.zorder);
}

}  // namespace

bool AssemblyActivityLayer::loadSet(const std::string& path) {
    const auto set = loadVehicleSetJson(path);
    if (set)
        vehicleSet = *set;
    else
        giveUp(path + " can't be read");
    return set != nullptr;
}

void AssemblyActivityLayer::loadSetBackground(std::string_view fallback) {
    // The sprite is made just to learn whether the picture can be loaded.
    const bool hasItsOwn = !vehicleSet.background.empty() && Sprite::create(vehicleSet.background);
    loadBackground(hasItsOwn ? vehicleSet.background : fallback);
}

void AssemblyActivityLayer::loadVehicleParts(Tray tray, Silhouette silhouette) {
    tray_ = std::move(tray);
    std::ranges::shuffle(tray_.slots, rng());
    vehicleParent = addScreenNode(contentNode, PartsZ, "vehicleParent");
    vehicleParent->setOpacityCascades(true);

    // Two passes are needed: a loose part is given the shadows of the whole set, so all of them
    // must exist before the first one is made.
    std::vector<Sprite*> shadows;
    std::vector<const PartsList*> loose;
    for (const PartsList& record : vehicleSet.partsList) {
        Sprite* sprite =
            record.isShadow ? Utilities::createSpriteShadow(record.imageUri, Color4(silhouette.color), silhouette.alpha)
                            : Sprite::create(record.imageUri);
        if (!sprite) {  // nobody could place it, and the thing would never be whole
            log(activityName + " plays without the part " + record.imageUri);
            continue;
        }
        addPart(vehicleParent, sprite, record, record.objectId);
        if (!record.isShadow) continue;
        // The name is the picture and not the id, so shadows that look alike share it.
        sprite->setName(record.imageUri);
        shadows.push_back(sprite);
        loose.push_back(&record);
    }
    for (const PartsList* record : loose) addLoosePart(*record, shadows);
    vehicleParent->on(PegMatchedEvent, [this](void*) { pegMatched(); });
}

void AssemblyActivityLayer::addLoosePart(const PartsList& record, const std::vector<Sprite*>& shadows) {
    auto* part = make<DraggableSprite>(record);
    part->shadowSprites = shadows;
    part->flightSeconds = tray_.flightSeconds;
    addPart(vehicleParent, part, record, filled(pegSelectorFormat, record.objectId));
    draggableParts.push_back(part);
    if (tray_.slotSize) part->shrinkToFit(*tray_.slotSize);
    // With two slots the first two loose parts go on the tray, and the third and later ones wait
    // off the screen.
    if (trayParts.size() < tray_.slots.size()) return putOnTray(part);
    part->waitAt(OffScreen);
    pendingParts_.push_back(part);
}

// --- the tray

void AssemblyActivityLayer::putOnTray(DraggableSprite* part) {
    // The number of parts on the tray is the next free slot, so this must be read before the part
    // is added. It holds because the tray is filled from empty.
    part->waitAt(tray_.slots[trayParts.size()]);
    trayParts.push_back(part);
}

void AssemblyActivityLayer::pegMatched() {
    // The event doesn't say which part was placed; it is the one on the tray that can't be dragged
    // any more.
    const auto placed = std::ranges::find(trayParts, false, &DraggableSprite::isDraggable);
    if (placed == trayParts.end()) return;
    DraggableSprite* part = *placed;
    trayParts.erase(placed);
    // Refilling comes before the test for the end. With three parts the tray is empty after the
    // second, and the thing would count as whole while the third still waits.
    if (trayParts.empty()) showMorePegs();
    onPartPlaced(part);
    if (isAssembled()) onAssembled();
}

void AssemblyActivityLayer::showMorePegs() {
    // Slots may change places here because the tray is empty; otherwise a new part could get the
    // slot of a waiting one.
    std::ranges::shuffle(tray_.slots, rng());
    while (!pendingParts_.empty() && trayParts.size() < tray_.slots.size()) {
        // Of five parts, 1 and 2 come first, then 5 and 4, then 3.
        putOnTray(pendingParts_.back());
        pendingParts_.pop_back();
    }
}

}  // namespace WhApp::ActivityCommon
