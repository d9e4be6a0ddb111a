/*
 * Draws the child's progress as a wide sea that can be dragged, and plays the scene in which a
 * newly earned sticker is tapped. load() collects the sticker pictures, builds foreground and sky,
 * and joins them in parallaxNode_, whose x is what drags, flicks and the glide to the boat change.
 * The foreground comes first because it sets panoramaWidth_, boat_ and the lists of dark rings and
 * treasure boxes. Tapping the active ring sends the boat on and, at the end of a milestone, opens
 * its treasure. StoryManager has already counted that sticker by then, so the tap changes only
 * what is seen.
 */
#include "quiz/framework/rewards/StoryPageLayer.h"

#include "common/AppProfiler.h"
#include "common/AudioManager.h"
#include "common/Navigator.h"
#include "common/Utilities.h"
#include "controls/dialogs/WhButton.h"
#include "controls/dialogs/WhLabel.h"
#include "controls/interactive/ColorPicker.h"
#include "controls/ui/AcceleratedScrollBehavior.h"
#include "controls/ui/DomUtils.h"
#include "kit/Pictures.h"
#include "platform/Instrumentation.h"
#include "quiz/framework/rewards/BoardTouches.h"
#include "quiz/framework/rewards/StoryManager.h"
#include "quiz/framework/session/QuizManager.h"

namespace WhApp::Page {

namespace {

constexpr std::string_view res_boat = "common/chrome/stickerboard/boat.png";
constexpr std::string_view res_sea = "common/chrome/stickerboard/waves.png";
constexpr std::string_view res_sky = "common/chrome/stickerboard/sky.png";
constexpr std::string_view res_sun = "common/chrome/stickerboard/sun.png";
constexpr std::string_view res_cloud_top = "common/chrome/stickerboard/cloud_top.png";
constexpr std::string_view res_cloud_bottom = "common/chrome/stickerboard/cloud_bottom.png";
constexpr std::string_view res_button_close = "common/chrome/buttons/cancel_button.png";
constexpr std::string_view res_score_coins = "common/chrome/stickerboard/coins_scoreicon.png";
constexpr std::string_view res_score_bar = "common/chrome/stickerboard/score_bar_empty.png";
constexpr std::string_view res_island2 = "common/chrome/stickerboard/island.png";
constexpr std::string_view res_island_dest = "common/chrome/stickerboard/end_island.png";
constexpr std::string_view res_island_number_bg = "common/chrome/stickerboard/island_number_block.png";
// The number of gold coins goes into the name, so a milestone with 3 coins needs a picture
// island_score_3.png.
constexpr std::string_view res_score_fmt = "common/chrome/stickerboard/island_score_{0}.png";
constexpr std::string_view res_treasure_box = "common/chrome/stickerboard/treasure_box.png";
constexpr std::string_view res_start_pivot = "common/chrome/stickerboard/start.png";
constexpr std::string_view res_sticker_ring1 = "common/chrome/stickerboard/sticker_ring_yellow_border.png";
constexpr std::string_view res_sticker_ring2 = "common/chrome/stickerboard/sticker_ring_blue_border.png";
constexpr std::string_view res_sticker_highlight = "common/chrome/stickerboard/sticker_highlight.png";

using enum StoryPageLayer::SubMileStoneType;

// Height of the first milestone's wall, which is built before there is a sea strip to measure.
// Later walls take the height of the strip before them.
constexpr float firstWallHeight = 100;
constexpr float ringGap = 22;

StoryManager& story() {
    return *StoryManager::getInstance();
}
// Without a story this is 0, and the page shows the start and the open sea with no islands.
int milestoneCount() {
    return story().getData() ? int(story().getData()->milestones.size()) : 0;
}

}  // namespace

int StoryPageLayer::stickersCreated_ = 0;

void StoryPageLayer::show() {
    if (!stage().scene()) return;
    AppProfiler::getInstance()->markS("StoryPageLayer::show");
    StoryPageLayer* page = make<StoryPageLayer>();
    // Tells close() that there is no page of its own to navigate back from.
    page->isOverlay_ = true;
    page->load("", false);
    stage().scene()->add(page, Topmost, SceneTag);
    AppProfiler::getInstance()->markE("StoryPageLayer::show");
}

void StoryPageLayer::hide() {
    if (!stage().scene()) return;
    Instrumentation::getInstance()->logEvent(EventType::hideGorslingStoryboard);
    // Found by its tag and removed directly, without passing through close(), so hideCallback_ is
    // not called on this way.
    stage().scene()->removeChild(SceneTag);
}

StoryPageLayer::StoryPageLayer()
    : scrollBehavior_(Ref<AcceleratedScrollBehavior>::adopt(new AcceleratedScrollBehavior(
          this, [this](float dx) { shiftPano(dx); }, AcceleratedScrollDirection::Horizontal))),
      backKey_(this, [this] { close(); }) {
    // Virtual calls do not reach a derived class from a constructor; the qualified name makes
    // plain that this class's version runs.
    StoryPageLayer::registerTouchHandlers();
}

// Defined here because the header only forward-declares AcceleratedScrollBehavior, which
// scrollBehavior_ refers to.
StoryPageLayer::~StoryPageLayer() = default;

bool StoryPageLayer::init() {
    return initWithColor({255, 255, 255, 0});
}

// Meant to run once for each page object: the sticker, ring and box lists are appended to, and
// nextSticker_ is not set back. The sticker list must be ready before createFgNode(), whose rings
// draw from it.
bool StoryPageLayer::load(const std::string&, bool highlightLast) {
    AppProfiler::getInstance()->markS("StoryPageLayer::load");
    Instrumentation::getInstance()->logEvent(EventType::showGorslingStoryboard);
    loadStickerList();

    Node* foreground = createFgNode(highlightLast);
    Node* background = createBgNode();
    // The distance the foreground can travel. With a screen of 1000, a panorama of 3000 and a sky
    // of 1500 it is 2000, and the sky moves at 500 / 2000 = 0.25 of the speed. A panorama no wider
    // than the screen gives the sky 0, which also avoids dividing by zero.
    const float visible = Utilities::getVisibleSize().width, way = panoramaWidth_ - visible;
    parallaxNode_ = ParallaxNode::create();
    // The sky goes so much slower that both ends are reached together.
    parallaxNode_->addLayer(background, -1, {way > 0 ? (background->contentSize().width - visible) / way : 0, 0}, {});
    parallaxNode_->addLayer(foreground, 2, {1, 0}, {});
    // Starts where the last glide to the boat ended, so a new page continues the voyage instead of
    // starting at the left edge.
    parallaxNode_->setPosition(story().getCurrSeaOffsetX(), 0);
    add(parallaxNode_, 0, ParallaxTag);
    // Needs the parallax node in its place in the page, since it asks where the boat stands on the
    // screen.
    shiftParallaxToShipView();
    addCloseButton();
    addScoreNode();
    AppProfiler::getInstance()->markE("StoryPageLayer::load");
    return true;
}

// The rings light up from the left, so the child's own stickers come first, in the order in which it earned them.
void StoryPageLayer::loadStickerList() {
    const QuizManager* quizzes = QuizManager::getInstance();
    for (const std::string& id : quizzes->getAppScore().stickers)
        stickerList_.push_back({.sticker = Utilities::getRealWorldObjectUriFromObjId(id), .isearned = true});
    // These fill the rings that the child's own stickers leave over. createSticker() takes the
    // entries strictly one after another, so the order here decides which picture lands in which
    // ring.
    for (const StickerSetSchema& set : quizzes->getStickersData())
        stickerList_.insert(stickerList_.end(), set.stickers.begin(), set.stickers.end());
}

Sprite* StoryPageLayer::createSrcFort() {
    return Utilities::createSprite(res_start_pivot);
}

Sprite* StoryPageLayer::createDestFort() {
    return Utilities::createSprite(res_island_dest);
}

Node* StoryPageLayer::createBgNode() {
    Node* root = Node::create();
    Sprite* sky = addPicture(root, res_sky, {}, 3);
    const Size size = sky->contentSize();
    sky->setPosition(size.width / 2, Utilities::getVisibleSize().height / 2);
    // load() works out the sky's speed from this size, so it has to be the sky's full width.
    root->setContentSize(size);
    addPicture(root, res_sun, {size.width * 0.75f, size.height * 0.875f}, 5);
    Sprite* cloud = addPicture(root, res_cloud_top, {}, 4);
    cloud->setPosition(size.width * 0.375f, size.height - cloud->contentSize().height / 2);
    addPicture(root, res_cloud_bottom, {size.width * 0.375f, size.height * 0.375f}, 8);
    return root;
}

Node* StoryPageLayer::createFgNode(bool highlightLast) {
    const StoryStateSchema& state = *story().getState();
    // A milestone takes about 74% of the screen, so part of the next one shows beside it: 1000 /
    // 1.35 is about 741.
    const float width = Utilities::getVisibleSize().width / 1.35f;
    Node* root = Node::create();
    Node* stickers = Node::create();
    seaNode_ = Node::create();
    // The left edge of the milestone being built, the height for its wall, and how far the boat
    // has come, counted from the first milestone.
    float x = 0, height = firstWallHeight, boatX = 0;
    for (int k = 0; k < milestoneCount(); ++k) {
        const SubMileStoneType place = k < state.currMilestoneIdx    ? Behind
                                       : k == state.currMilestoneIdx ? Current
                                                                     : Ahead;
        Node* wall = createSubSeaWall({width, height}, place, k, highlightLast);
        wall->setPosition(wall->position() + Point{x, 0});
        stickers->add(wall);
        const Node* last = DomUtils::querySelector(wall, "lastEarnedSticker");
        // A completed milestone has lost its treasure, except when its last sticker is the one now
        // waiting to be chosen. The state has then already moved on to the next milestone, but the
        // box must still be there for onMilestoneEvent() to collect.
        Node* strip = createSubSea(width, k, place != Behind || (last && highlightLast));
        height = strip->contentSize().height;
        strip->setPosition(x + width / 2, height / 2);
        seaNode_->add(strip);
        // The boat lies at the right edge of the last earned ring's slot, after the full width of
        // each milestone completed before. With rings 140 apart and the second one, at 210, earned
        // last, it has come 210 + 70 = 280 into that milestone. With no last ring known, it waits
        // at the start of the current milestone.
        if (last)
            boatX += last->position().x + stickerSpacing_ / 2;
        else if (place == Behind)
            boatX += width;
        x += width;
    }
    // The sea goes on past both ends.
    for (float end : {-width / 2, x + width / 2}) seaNode_->add(createSubSeaAtPos(end, {width, height}));

    Sprite* start = createSrcFort();
    root->add(start, 105);
    const Size startSize = start->contentSize();
    start->setPosition(startSize.width * 0.5f, startSize.height * 0.8f);
    // Sea and walls begin to the right of the start island. The boat is placed in root itself, so
    // its x has to add the same width.
    for (Node* node : {seaNode_, stickers}) {
        node->setContentSize(x, height);
        node->setPosition(startSize.width, 0);
    }
    // Sea 100, start island 105, boat 108, rings 110: the boat sails in front of the water but
    // passes behind the rings.
    root->add(seaNode_, 100);
    root->add(stickers, 110);
    // With a sticker still to be chosen the boat is held one ring back, and onStickerClick() lets
    // it sail that distance.
    boat_ =
        addPicture(root, res_boat, {boatX + startSize.width - (highlightLast ? stickerSpacing_ : 0), height + 10}, 108);
    DomUtils::pendulamEffect(boat_, 3, 1.5f);
    // The last island is centred on the right edge of the last strip, so half of it reaches beyond
    // the milestones and must be included, or dragging would stop short of it.
    panoramaWidth_ = x + startSize.width + Utilities::getSpriteDimensions(res_island_dest).width / 2;
    root->setContentSize(panoramaWidth_, height);
    return root;
}

Node* StoryPageLayer::createSubSeaWall(Size size, SubMileStoneType place, int milestone, bool highlightLast) {
    Node* wall = createStickerWall(size, place, milestone, highlightLast);
    // The wall is anchored at its middle, so placing that at half its size brings the lower-left
    // corner to the origin.
    wall->setPosition(size.center());
    return wall;
}

Node* StoryPageLayer::createStickerWall(Size size, SubMileStoneType place, int milestone, bool highlightLast) {
    const StoryStateSchema& state = *story().getState();
    // The result is not checked, so milestone must be an index below milestoneCount().
    const int count = story().getMilestoneMetaFromIdx(milestone)->nStickers;
    Node* wall = Node::create();
    wall->setAnchor(0.5f, 0.5f);
    wall->setContentSize(size);
    // Each ring gets an equal slot with half the gap on either side. With a width of 700 and 5
    // rings a slot is 140 and a ring 118; the centres lie at 70, 210, 350, 490 and 630, and the
    // last slot ends exactly at 700.
    const float ringSize = size.width / float(count) - ringGap;
    stickerSpacing_ = ringSize + ringGap;
    for (int i = 0; i < count; ++i) {
        const bool isEarned = place == Behind || (place == Current && i < state.currStickerIdx);
        const bool isLast = state.lastEarnedStickerMilestoneIdx == milestone && state.lastEarnedStickerIdx == i;
        // JustEarned has to be tested first: the state already counts that sticker, so it would
        // otherwise pass as Earned and could not be tapped.
        const StickerType type = isLast && highlightLast ? StickerType::JustEarned
                                 : isEarned              ? StickerType::Earned
                                                         : StickerType::ToEarn;
        Node* ring = createSticker(type, ringSize);
        ring->setPosition(ringSize / 2 + ringGap / 2 + float(i) * stickerSpacing_, size.height / 2 - 10);
        wall->add(ring, 1);
        // Walls and rings are built from left to right, so the front of this list is the next ring
        // to light up.
        if (type != StickerType::Earned) pendingStickers_.push_back(ring);
        // createFgNode() looks this name up to place the boat and to decide about the treasure.
        if (isLast) DomUtils::setSelector(ring, "lastEarnedSticker");
        if (i == count - 1) DomUtils::setAttribute(ring, "isMilestoneLastSticker", "true");
    }
    return wall;
}

Node* StoryPageLayer::createSticker(StickerType type, float size) {
    // Counted up before the test, so the very first ring is yellow, the second blue, and so on
    // across milestones.
    Sprite* ring = Utilities::createSprite(++stickersCreated_ % 2 ? res_sticker_ring1 : res_sticker_ring2);
    ring->setScale(Utilities::getScaleF(ring->contentSize(), {size, size}));
    // A story may have more rings than there are stickers; those stay empty.
    const StickerSchema sticker = nextSticker_ < stickerList_.size() ? stickerList_[nextSticker_++] : StickerSchema{};
    Sprite* image = addPicture(ring, sticker.sticker, ring->contentSize().center());
    image->setTag(StickerImageTag);
    // Kept on the image so that makeStickerActive() can build a button with the same picture
    // later, when the list entry is no longer at hand.
    DomUtils::setAttribute(image, "uri", sticker.sticker);
    // One that was earned is still to be chosen when the child hurried on.
    if (type != StickerType::Earned || !sticker.isearned) image->setColor({30, 30, 30});
    // Comes last because it reads the image and its uri from the finished ring.
    if (type == StickerType::JustEarned) makeStickerActive(ring);
    return ring;
}

// Puts a dark button with the sticker's picture on the ring, to be brightened by the tap. The ring
// must come from createSticker(), as the picture is looked up by StickerImageTag. One ring is
// active at a time; onScoreEarnedEvent() checks that before it calls this.
void StoryPageLayer::makeStickerActive(Node* ring) {
    activeSticker_ = ring;
    const Point center = ring->contentSize().center();
    const std::string picture = DomUtils::getAttribute(ring->child(StickerImageTag), "uri");
    Layer* button = WhButton::createButtonWithLayer("quizHome", picture, [this](Node*) { onStickerClick(); });
    button->setAnchor(0, 0);
    button->setPosition(center);
    ring->add(button);
    if (WhButton* core = WhButton::getButtonCore(button)) {
        core->setColorCascades(true);  // the button's picture is a child of its own
        core->setColor({20, 20, 20});
        // This name, like stickerHighlight and handHint below, is how onStickerClick() finds the
        // parts again. A name changed here must change there too.
        DomUtils::setSelector(core, "coreSticker");
    }
    Sprite* highlight = addPicture(ring, res_sticker_highlight, center, -1);
    DomUtils::setSelector(highlight, "stickerHighlight");
    highlight->run(forever(rotateBy(5, -60)));
    DomUtils::setSelector(Utilities::addHandHintToClickArea(ring), "handHint");
    ring->setColor({255, 140, 0});
}

Node* StoryPageLayer::createSubSea(float width, int milestone, bool hasTreasure) {
    const bool isFinal = milestone == milestoneCount() - 1;
    Sprite* strip = Utilities::createSprite(res_sea);
    const float height = strip->contentSize().height;
    // Fits the strip to the milestone's width and keeps the picture's own height, which
    // createFgNode() reads back for the next wall.
    strip->setTextureRect({0, 0, width, height});

    Sprite* island = addPicture(strip, isFinal ? res_island_dest : res_island2, {});
    const Size size = island->contentSize();
    // Centred on the strip's right edge, so the island ends its milestone and reaches half its
    // width into the next. Its foot lies 10 below the water's top, so that it does not seem to
    // float.
    island->setPosition(width, height + size.height / 2 - 10);
    DomUtils::setSelector(island, "island");
    if (isFinal) DomUtils::setAttribute(island, "isFinalMilestone", "true");

    Sprite* block = addPicture(island, res_island_number_bg, {});
    const Size blockSize = block->contentSize();
    block->setPosition(size.width - blockSize.width, size.height / 2);
    Label* number = WhLabel::createTextLabel(Utilities::itos(milestone + 1), 14);
    number->setPosition(blockSize.width / 2, blockSize.height / 2 + 2);
    block->add(number);

    if (hasTreasure) {
        Sprite* box = Utilities::createSprite(res_treasure_box);
        // The island's foot is at its centre less half its height; the box's centre goes one box
        // height above that.
        box->setPosition(width, island->position().y - size.height / 2 + box->contentSize().height);
        // Added to the strip and not to the island, because onMilestoneEvent() looks for the
        // island under the box's parent.
        strip->add(box);
        // Strips are built in milestone order, so the front box belongs to the earliest milestone
        // not yet collected.
        treasureBoxes_.push_back(box);
        const int coins = story().getMilestoneMetaFromIdx(milestone)->goldCoins;
        addPicture(island, Utilities::format(res_score_fmt, Utilities::itos(coins)),
                   isFinal ? Point{size.width / 4, size.height / 2} : Point{size.width / 2, size.height});
    }
    return strip;
}

// Plain sea without an island; x is the middle of the strip, not its left edge.
Node* StoryPageLayer::createSubSeaAtPos(float x, Size size) {
    Sprite* strip = Utilities::createSprite(res_sea);
    strip->setTextureRect({{}, size});
    strip->setPosition(x, size.height / 2);
    return strip;
}

void StoryPageLayer::movePanoramaBy(float dx) {
    logDetail("movePanoramaBy diff.x: " + std::to_string(dx));
    const float x = parallaxNode_->position().x + dx;
    // Keeps the panorama over the screen. With a screen of 1000 and a panorama of 3000, x stays
    // between -2000 and 0, so a drag of -100 from -1950 stops at -2000.
    parallaxNode_->setPosition(Utilities::saturateF(x, Utilities::getVisibleSize().width - panoramaWidth_, 0),
                               parallaxNode_->position().y);
}

void StoryPageLayer::shiftParallaxToShipView() {
    const Size visible = Utilities::getVisibleSize();
    // A boat in the left three quarters of the screen is in view well enough, and the panorama
    // stays put.
    if (Rect{0, 0, visible.width * 0.75f, visible.height}.contains(boat_->worldPosition())) return;
    // No further than the sky goes.
    const float x =
        Utilities::saturateF(visible.width * 0.15f - boat_->position().x, visible.width - panoramaWidth_, 0);
    // Stores the goal, not the current place, so a page opened before the glide ends starts from
    // there. With a screen of 1000 and the boat at 1400 the goal is 150 - 1400 = -1250, which
    // leaves the boat 150 from the left edge. Drags are not stored.
    story().setCurrSeaOffsetX(x);
    parallaxNode_->run(moveTo(2, {x, 0}));
}

void StoryPageLayer::onStickerClick() {
    if (!activeSticker_) return;
    // Cleared at once, so a second tap on the same button does nothing and onScoreEarnedEvent()
    // may activate another ring.
    Node* ring = std::exchange(activeSticker_, nullptr);
    std::erase(pendingStickers_, ring);
    Instrumentation::getInstance()->logEvent(EventType::gorslingStory_chooseSticker);
    AudioManager::getInstance()->playAudioFromId("effect_sparkle");

    std::vector<Action> voyage{moveTo(1, boat_->position() + Point{stickerSpacing_, 0})};
    // The treasure waits in the same sequence until the boat has arrived, since the box then jumps
    // aboard.
    if (DomUtils::getAttribute(ring, "isMilestoneLastSticker") == "true")
        voyage.insert(voyage.end(), {wait(0.2f), call([this] { onMilestoneEvent(); })});
    boat_->run(sequence(std::move(voyage)));

    // The ring's position is measured in its wall, so the sparkle goes there too; inside the ring
    // it would be misplaced and scaled with it.
    ring->parent()->add(DomUtils::createSparkleAtPosition(ring->position().x, ring->position().y), Topmost);
    for (auto hint : {"handHint", "stickerHighlight"})
        if (Node* node = DomUtils::querySelector(ring, hint)) node->remove();
    if (Node* core = DomUtils::querySelector(ring, "coreSticker")) core->setColor(Color3::White);
}

void StoryPageLayer::onMilestoneEvent() {
    if (treasureBoxes_.empty()) return;
    Sprite* box = treasureBoxes_.front();
    // Taken off the list before the animation removes the box, so no pointer to a removed node
    // stays behind.
    treasureBoxes_.erase(treasureBoxes_.begin());
    Node* island = DomUtils::querySelector(box->parent(), "island");
    const bool isFinal = DomUtils::getAttribute(island, "isFinalMilestone") == "true";
    Particles* fireworks = DomUtils::createFireworks(isFinal ? 3.f : 1.2f);
    fireworks->setPosition(island->contentSize().width / 2, 0);
    island->add(fireworks, 10);
    AudioManager::getInstance()->playAudioFromId("effect_twinkle1");

    // From here on the box is a child of the boat. The jump below is therefore measured from the
    // boat, to a quarter of its width and half its height, and the box moves along with it.
    box->moveOver(boat_, box->z());
    const Size boat = boat_->contentSize();
    box->run(sequence(jumpTo(0.5f, {boat.width * 0.25f, boat.height * 0.5f}, 25, 1), fadeOut(0.5f), removeSelf()));
    AudioManager::getInstance()->playAudioFromId("effect_pop_1");
}

void StoryPageLayer::addDummyScoreEventButton() {
    WhButton* button = WhButton::createButton("dummyScoreEventButton", "common/chrome/buttons/rate_us_button.png",
                                              [this] { onScoreEarnedEvent(); });
    button->setPosition(50, 25);
    // Lets the low opacity reach the button's picture, which is a child of its own.
    button->setOpacityCascades(true);
    button->setOpacity(40);
    add(button, Topmost);
}

void StoryPageLayer::onScoreEarnedEvent() {
    // A ring that waits to be tapped comes first; quizzes are not counted meanwhile.
    if (activeSticker_) return;
    // Goes through the real StoryManager, so it moves and saves the child's actual state. At 3
    // quizzes to a sticker it takes three presses to activate a ring.
    story().onScoreEarnedEvent("dummy", 3, 3);
    if (!story().isEligibleForReward() || pendingStickers_.empty()) return;
    // The leftmost ring that is still dark. The boat may be off the screen by now, hence the glide
    // that follows.
    makeStickerActive(pendingStickers_.front());
    shiftParallaxToShipView();
}

void StoryPageLayer::addScoreNode() {
    const StoryStateSchema& state = *story().getState();
    const Color3 magenta = Utilities::parseHexColor(ColorPicker::MAGENTA);
    const Size coins = Utilities::getSpriteDimensions(res_score_coins);
    const Size bar = Utilities::getSpriteDimensions(res_score_bar);

    Node* root = Node::create();
    root->setContentSize(coins.width + bar.width, coins.height);
    // Leaves a margin of 6 to the left and the top, counted from the coins' edges.
    root->setPosition(6 + coins.width / 2, Utilities::getWinSize().height - coins.height / 2 - 6);
    add(root, Topmost);
    addPicture(root, res_score_coins, {}, 5);

    Node* barNode = Node::create();
    barNode->setContentSize(bar);
    barNode->setPosition(bar.width / 2 + coins.width / 2 - 5, bar.height / 2);
    root->add(barNode);
    addPicture(barNode, res_score_bar, {}, 1);
    // The share of completed milestones in whole percent: 1 of 3 gives 33, and 3 of 3 gives 100.
    // Without a story it is 0, which avoids dividing by zero.
    const int percent = milestoneCount() ? state.currMilestoneIdx * 100 / milestoneCount() : 0;
    // The same picture as the empty bar, tinted magenta, so the filled part covers it exactly.
    LoadingBar* progress = LoadingBar::create(res_score_bar, float(percent));
    progress->setName("LoadingBar");
    progress->picture()->setColor(magenta);
    barNode->add(progress, 1);

    Label* gold = WhLabel::createTitleLabel(Utilities::itos(state.totalGoldCollected), 14);
    gold->setColor(magenta);
    gold->setPosition(-bar.width / 4, -bar.height - 2);
    barNode->add(gold, 1);
    // Milestones count from 0 but are shown from 1, as on the islands.
    Label* level = WhLabel::createTitleLabel("Level " + Utilities::itos(state.currMilestoneIdx + 1), 10);
    level->setColor(Utilities::parseHexColor(ColorPicker::BROWN));
    level->setPosition(bar.width / 4, -bar.height);
    barNode->add(level, 1);
}

void StoryPageLayer::addCloseButton() {
    WhButton* button = WhButton::createButton("stickerBoardClose", res_button_close, [this] { close(); });
    const Size visible = Utilities::getVisibleSize();
    button->setPosition(visible.width - button->contentSize().width / 2,
                        visible.height - button->contentSize().height / 2);
    add(button, Topmost);
}

void StoryPageLayer::close() {
    // The back key, the close button and the timer all end up here. A callback takes the place of
    // navigating back, but the page is logged and removed either way.
    if (hideCallback_)
        hideCallback_(this);
    else if (!isOverlay_)
        Navigator::navigateBack();  // an overlay only uncovers the page that it lies on
    Instrumentation::getInstance()->logEvent(EventType::hideGorslingStoryboard);
    // Stays last, because the page may be destroyed once it is removed and no member may be
    // touched after that.
    remove();
}

void StoryPageLayer::registerTimerForAutoClose() {
    // The tag lets onTouchesBegan() stop the countdown and onTouchesEnded() see whether one is
    // running.
    if (autoCloseDelay_ >= 0) run(sequence(wait(autoCloseDelay_), call([this] { close(); })), AutoCloseTag);
}

void StoryPageLayer::registerTouchHandlers() {
    touchListener_ = listenOnBoard(this);
}

void StoryPageLayer::onTouchesBegan(const Touches& touches) {
    // With the sticker chosen the page may be about to close by itself; a finger on it holds that
    // off until it is lifted.
    if (story().isEligibleForReward() && !activeSticker_) stopActions(AutoCloseTag);
    scrollBehavior_->onTouchesBegan(touches);
}

void StoryPageLayer::onTouchesMoved(const Touches& touches) {
    scrollBehavior_->onTouchesMoved(touches);
    // The drag itself moves the panorama here, by the first finger alone; scrollBehavior_ follows
    // along so that it can carry on with a flick through shiftPano().
    movePanoramaBy(touches.front().delta());
}

void StoryPageLayer::onTouchesEnded(const Touches& touches) {
    scrollBehavior_->onTouchesEnded(touches);
    // Starts the full delay afresh once the finger is up, but not while a countdown is still
    // running or a ring waits to be tapped.
    if (story().isEligibleForReward() && !activeSticker_ && findAction(AutoCloseTag).isDone())
        registerTimerForAutoClose();
}

}  // namespace WhApp::Page
