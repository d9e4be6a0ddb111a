/*
 * Runs the rocket puzzle, from the list of parts in a JSON file to the launch. Outlines are made
 * first, then the loose parts that fit them. The count partsToPlace_ rises with each part made and
 * falls with each match event that a part sends when it is dropped on a free outline. At zero the
 * rocket takes off, and the planet selection is asked for.
 */
#include "activities/space/SpaceshipAssemblyLayer.h"

#include "activities/kit/DraggableSprite.h"
#include "activities/space/ToggleSprite.h"
#include "controls/ui/LayoutHelper.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr const char* PartsFile = "json/activities/space_activity/space_activity_spaceship_assembly_meta.json";
constexpr std::string_view PartMatchedEvent = "SpaceshipPartOnMatchKey";
constexpr float StripHeight = 20;
constexpr float DrawnForWidth = 568;  // the screen on which the parts meet at their own size

std::vector<SpaceshipAssetObjectSchema> parseSpaceshipPartsSchema(const JsonDictionary& json) {
    std::vector<SpaceshipAssetObjectSchema> records;
    for (const JsonDictionary& item : json.getItems("objectList"))
        records.push_back({item.getItemStringValue("imageUri"), item.getItemStringValue("selector"),
                           item.getItemIntValue("zIndex", 5), item.getItemBoolvalue("isRefSprite")});
    return records;
}

// A loose part, whose shadows are the outlines that it fits. One that is taken has lost its name.
class SpaceshipAssetSprite : public DraggableSprite {
public:
    using DraggableSprite::DraggableSprite;

private:
    void detectOverlapping() override {
        for (Sprite* outline : shadowSprites) {
            // Skipping outlines without a name keeps two parts with the same selector from
            // settling on the same one.
            if (outline->name().empty() || !covers(outline)) continue;
            playSound("effect_puzzle_piece_drop");
            settleOn(outline);
            setZ(partData.zorder);
            // Leaving at the first fit sends one event for a drop, so the layer's count falls by
            // one even if the part covers two outlines.
            return events().send(PartMatchedEvent);
        }
    }
};

}  // namespace

void SpaceshipAssemblyLayer::loadView() {
    addPicture(this, SpaceActivityAssetStore::BackgroundSpaceWithStarsWithGradient, Utilities::getWinCenter());
    add(workbench_ = Node::create());
    // Has to come before the records are read into sprites, since both kinds take their places and
    // scale from it.
    setupLayouts();
    const auto records = loadList(PartsFile, parseSpaceshipPartsSchema);
    // The outlines need a pass of their own: a part looks for its targets among those already
    // made, and the file may list them in any order.
    for (const auto& record : records)
        if (record.isRefSprite) createReferenceSprite(record);
    for (const auto& record : records)
        if (!record.isRefSprite) createSolutionSprite(record);

    Layer* glass = Layer::create();  // over the parts, so that it hears every touch first
    // Without swallowing, the same touch goes on to the part beneath the glass and can start a
    // drag.
    onTap(glass, [] { playSound("SpaceActivity/chrome/spaceship_part_touchdown.mp3"); },
          {.when = Tap::Pressed, .swallow = false});
    add(glass);
    add(createActivityHomeNavButton(inLeftCorner(SpaceActivityAssetStore::HomeButton)));

    AudioManager::getInstance()->playBackgroundMusic("SpaceActivity/background/background_ambient_2.mp3", 1, true);
    showAds("WHAdId_SpaceActivity_Top");
    Utilities::countScreen(this);
    // When the file can't be read or no part has an outline, no match event would ever come and
    // the child would be stuck here, so the rocket starts at once.
    if (partsToPlace_ == 0) return onSpaceshipAssemblyComplete();
    on(PartMatchedEvent, [this](void*) { onSpaceshipPartMatched(); });
    playSound("space_activity_build_rocket");
}

// Cuts the screen into thirds, with a flat strip at half height in each. Four parts wait in the
// outer thirds, two on each side, and the outlines stand in the middle one. The fourth outline
// shares the centre cell with the second.
void SpaceshipAssemblyLayer::setupLayouts() {
    const float third = Utilities::getVisibleSize().width / 3;
    const auto cellsOfThird = [third](float index, int columns) {
        const Rect strip{onScreen(index / 3, 0.5f), Size{third, StripHeight}};
        return LayoutHelper::getLocationsInGrid(strip, LayoutGrid::Regular, 1, columns).cells;
    };
    const auto left = cellsOfThird(0, 2), middle = cellsOfThird(1, 3), right = cellsOfThird(2, 2);
    partPositions_ = {left[0], left[1], right[0], right[1]};
    outlinePositions_ = {middle[0], middle[1], middle[2], middle[1]};
    // On a screen 1136 wide the scale is 2. Outlines and parts both use it, so they keep matching
    // in size.
    partScale_ = Utilities::getVisibleSize().width / DrawnForWidth;
}

void SpaceshipAssemblyLayer::createReferenceSprite(const SpaceshipAssetObjectSchema& record) {
    // The index below is the number of outlines made so far, so a fifth one would reach past the
    // four places.
    if (outlines_.size() == outlinePositions_.size()) return;
    Sprite* outline = addPicture(workbench_, record.imageUri, outlinePositions_[outlines_.size()], record.zIndex);
    outline->setScale(partScale_);
    outline->setName(record.selector);
    outlines_.push_back(outline);
}

void SpaceshipAssemblyLayer::createSolutionSprite(const SpaceshipAssetObjectSchema& record) {
    // Keeps every outline with the part's selector, so that two equal parts can go on either of
    // two equal outlines.
    std::vector<Sprite*> targets = outlines_;
    std::erase_if(targets, [&](Sprite* outline) { return outline->name() != record.selector; });
    // A part without an outline could never be placed and would hold the count above zero for
    // good. The last test keeps the index into the four waiting places in range.
    if (record.selector.empty() || targets.empty() || partsToPlace_ == partPositions_.size()) return;

    PartsList look;
    look.imageUri = record.imageUri;
    look.scale = partScale_;
    look.zorder = record.zIndex;
    auto* part = make<SpaceshipAssetSprite>(look);
    part->setScale(partScale_);
    part->shadowSprites = targets;
    // The count serves as the index before it rises: the first part waits at place 0 and leaves
    // the count at 1.
    part->waitAt(partPositions_[partsToPlace_++]);
    workbench_->add(part, record.zIndex);
}

// --- the launch

void SpaceshipAssemblyLayer::onSpaceshipPartMatched() {
    if (--partsToPlace_ == 0) onSpaceshipAssemblyComplete();
}

void SpaceshipAssemblyLayer::onSpaceshipAssemblyComplete() {
    const auto moveOn = [] {
        AudioManager::getInstance()->stopAllAudio();
        SpaceActivityEvent::raiseGameLoad(
            {SpaceActivityEventArgs::PlanetSelection,
             "User completed spaceship assembly. Next action: To show planet selection layer."});
    };
    // The step that raises the event comes last, because this layer is off the stage once it has
    // run.
    run(script({{1, [this] { launch(); }}, {3, moveOn}}));
}

void SpaceshipAssemblyLayer::launch() {
    // These are plain pointers to children of the workbench, so they are dropped before the
    // children are removed.
    outlines_.clear();
    workbench_->removeChildren();
    auto* rocket = make<ToggleSprite>("SpaceActivity/spaceship/spaceship_flying_shadowgame_1.png",
                                      "SpaceActivity/spaceship/spaceship_flying_shadowgame_2.png", 0.2f);
    rocket->setPosition(Utilities::getWinCenter());
    rocket->run(moveTo(2, onScreen(0.5f, 1) + Point{0, 200}));
    workbench_->add(rocket);
    playSound("SpaceActivity/chrome/effect_rocket_launch.mp3");
}

}  // namespace WhApp::ActivityCommon
