/*
 * Sends words, boxes and a golden nut along a conveyor belt under a hammer. `moveObject` keeps the
 * pace: it sets its own timer again at each turn and sends at most one rider across the screen.
 * Taps come in through `hitHammer`, and `knockOpen` turns a blow into points or a lost life. The
 * riders are made once in `loadView` and then used again and again. `ride` keeps references into
 * `objects_`, so that list must not grow or change its order once the rides have begun.
 */
#include "activities/letter_games/NailActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const LetterGameSettings game{
    .page = {.activity = {.name = "NailActivityLayer",
                          .folder = "activities/nail_activity/",
                          .usesAssetPack = true,
                          .adId = "WHAdId_NailActivity_Top",
                          .reports = Reports::Activity,
                          .pageName = "NailActivity",
                          .color = {8, 36, 64, 255},
                          .music = {"common/music/casual/bensound_buddy.mp3", 0.3f},
                          .replay = spinningReplay("StoryApps/Larchpool/chrome/button/button_replay.png")},
             .interstitial = OwnPageSettings::AfterAWhile,
             .topBarColor = "A3D5EC"},
    .instruction = "nut_game_narration",
    .highScoreKey = "NailActivityHighScore",
    .replayShift = {0.5f, 0.5f}};
const OwnPageRow<NailActivityLayer> row{game.page.activity.name};

constexpr std::string_view HappySmiley = "common/chrome/smiley/smiley_happy.png";
constexpr std::string_view SadSmiley = "common/chrome/smiley/smiley_sad.png";

enum Z { BeltZ = 10, LifeBarZ = 500, ObjectZ = 600, BoxZ = 700, HammerZ = 10000, SmileyZ = 20000 };
// Indexes into `objects_`: the words take 0 to 7, the golden nut 8 and the boxes 9 and 10. They
// are right only while `addObjects` adds the riders in that order.
constexpr std::size_t objectCount = 8, GoldenNut = objectCount, SpidersBox = GoldenNut + 1, WormsBox = SpidersBox + 1;
constexpr int maxLives = 5, PointsPerWord = 3, PointsPerGoldenNut = 10;
// Of the numbers 0 to 9 that `moveObject` draws, 0 to 3 belong to the golden nut, 4 to 7 to the
// boxes, and 8 and 9 to the words.
constexpr int GoldenNutsInTen = 4, BoxesInTen = 4;  // turns; the rest are the words'
// Belts and riders share `objectSpeed`, so that the things seem to lie on the belt. With another
// speed for one of them they would slide.
constexpr float objectSpeed = 180, FirstTurnSeconds = 3, HitSlack = 10;

// Only widths count, each laid about its box's left edge.
bool rectsCollide(Rect a, Rect b) {
    // With widths of 80 and 60 the left edges may lie 70 + 10 = 80 apart: 300 and 375 meet, 300
    // and 385 do not.
    return std::abs(a.x - b.x) <= (a.width + b.width) / 2 + HitSlack;
}

}  // namespace

NailActivityLayer::NailActivityLayer(const Url& uri) : LetterGameActivityLayer(game, uri) {}

// --- the view

void NailActivityLayer::loadView() {
    loadBackGround();
    addChromeElements();
    addObjects();
    once(FirstTurnSeconds, "objectKey", [this] { moveObject(); });
    onTapAnywhere([this](const Touch&) { hitHammer(); });
}

void NailActivityLayer::loadBackGround() {
    loadBackground(asset("background.png"));
    const Size size = sizeOf(asset("conveyor_belt.png"));
    // The grid for the belts starts one belt width left of the screen and is four widths long. The
    // one for the wheels covers the lower 0.4 of a single belt.
    const Rect places{-size.width, 0, 4 * size.width, size.height}, axles{0, 0, size.width, 0.4f * size.height};
    const auto beltLocations = LayoutHelper::getLocationsInGrid(places, LayoutGrid::Regular, 1, 4).cells;
    const auto wheelLocations = LayoutHelper::getLocationsInGrid(axles, LayoutGrid::Regular, 1, 5).cells;
    // The first place gets no belt, as it is only where they leave. From the last place to the
    // first is three widths, as many as there are belts, so they follow one another closely.
    for (std::size_t k = 1; k < beltLocations.size(); ++k) {
        Sprite* belt = addPicture(contentNode, asset("conveyor_belt.png"), beltLocations[k], BeltZ, "belt");
        belt->setScaleX(1 + 1 / std::max(size.width, 1.f));  // so that rounding never opens a gap
        // The wheels are children of the belt, so they travel with it while they turn.
        for (Point at : wheelLocations)
            addPicture(belt, asset("wheel.png"), at, BeltZ, "wheel")->run(forever(rotateBy(2, -360)));
        glideForever(belt, beltLocations.back(), beltLocations.front(), objectSpeed);
        movingBelts_.push_back(belt);
    }
    const Point hook = onScreen(0.5f, 1) - Point{0, sizeOf(asset("hammer.png")).height / 2};
    hammer_ = addPicture(contentNode, asset("hammer.png"), hook, HammerZ, "hammer");
}

void NailActivityLayer::addChromeElements() {
    const float topBar = Utilities::getNavButtonsYOffset();
    const std::string boardPicture = asset("scoreboard.png"), life = asset("life.png");
    const Sprite* board = addDigitBoard({.selector = "NailScoreboard",
                                         .picture = boardPicture,
                                         .textAt = {0.4f, 0.5f},
                                         .textColor = "0000FF",
                                         .digitColor = "0000FF",
                                         .digitsOffset = {0.1f * sizeOf(boardPicture).width, 0}},
                                        onScreen(0.99f, 0.984f) - Point{0, topBar}, {1, 1});

    Point smileyAt = shifted({401, 239});
    // Needs the finished scoreboard, whose left edge is the limit for the smiley's right one.
    smileyAt.x = std::min(smileyAt.x, board->boundingBox().minX() - sizeOf(HappySmiley).width / 2);  // on 4:3
    smiley_ = addPicture(contentNode, HappySmiley, smileyAt, SmileyZ, "smiley");
    smiley_->setOpacity(0);

    const Size barSize = sizeOf(asset("life_bar.png")), cell{barSize.width / maxLives, barSize.height};
    const Rect bar{onScreen(1, 0.82f) - Point{1.05f * barSize.width, 1.5f * topBar}, barSize};
    addPicture(contentNode, asset("life_bar.png"), bar.center(), LifeBarZ);
    const float scale = Utilities::getScaleF(sizeOf(life), cell);
    // The pitch is a fifth of the bar, so each life has its own cell, counted from the right end.
    // `addHearts` takes half a heart's height off the corner again, which brings the row to the
    // bar's middle. Two of the five places start empty, so the golden nut may come from the first
    // turn on.
    addHearts({.picture = life,
               .maxHearts = maxLives,
               .lives = maxLives - 2,
               .scale = scale,
               .pitch = cell.width,
               .selector = "lifeSet_{0}"},
              {bar.maxX(), bar.midY() + scale * sizeOf(life).height / 2});
}

void NailActivityLayer::addObjects() {
    std::array<NailObjectData, objectCount> words{{{"nail", "nail_after", "word_nail"},
                                                   {"needle", "needle_after", "word_needle"},
                                                   {"net", "net_after", "word_net"},
                                                   {"no", "no_after", "voice_no"},
                                                   {"nut_1", "nut_1_open", "word_nut"},
                                                   {"nut_2", "nut_2_open", "word_nut"},
                                                   {"nut_3", "nut_3_open", "word_nut"},
                                                   {"nut_4", "nut_4_open", "word_nut"}}};
    // Only the words are shuffled, before the nut and the boxes are added, so the fixed indexes of
    // those three stay right.
    std::ranges::shuffle(words, rng());
    for (const NailObjectData& word : words) addRider(word, anyBetween(50, 180), ObjectZ);
    const float bonusStart = anyBetween(80, 120);
    addRider({"nut_gold", "nut_gold_open", "word_nut", "nut_gold"}, bonusStart, ObjectZ);
    // The empty `audioID` is what marks a box for `knockOpen`, and the selector is also the name
    // of its animation's folder.
    addRider({"spiders_box", "box_open", "", "bugs"}, bonusStart, BoxZ);
    addRider({"worms_box", "box_open", "", "worms"}, bonusStart, BoxZ);
}

void NailActivityLayer::addRider(const NailObjectData& data, float beyondScreen, int z) {
    const std::string picture = asset("{0}.png", data.frame1);
    // Half the picture's height is added so that tall and low things stand on one line, at a fifth
    // of the screen's height.
    const Point start = onScreen(1, 0.2f) + Point{beyondScreen, sizeOf(picture).height / 2};
    const std::string selector =
        data.selector.empty() ? filled("object_{0}", objects_.size() + 1) : std::string(data.selector);
    objects_.push_back({data, addPicture(contentNode, picture, start, z, selector)});
}

// --- what rides by

void NailActivityLayer::moveObject() {
    const int lot = randomBelow(10);
    // While no heart is missing, or the nut is still on its way, its numbers fall through to the
    // next branch, and then 0 to 7 all call for a box.
    if (lot < GoldenNutsInTen && isHeartMissing() && !objects_[GoldenNut].isRiding())
        ride(objects_[GoldenNut]);
    else if (lot < GoldenNutsInTen + BoxesInTen)
        showHurdleElement();
    else
        ride(objects_[objectIndex_]);
    // Moves on even when the nut or a box was called, so the word whose turn it was waits for the
    // next round.
    objectIndex_ = (objectIndex_ + 1) % objectCount;
    // The next turn comes after 1.5 to 2 seconds. `callComplete` ends the timers, and this chain
    // with them.
    once(anyBetween(150, 200) / 100, "objectKey", [this] { moveObject(); });
}

void NailActivityLayer::showHurdleElement() {
    // The spiders come in half of the cases unless they are still riding, and then the worms take
    // their place. If the worms are riding too, `ride` does nothing and the turn stays empty.
    const bool bringsSpiders = randomBelow(2) == 0 && !objects_[SpidersBox].isRiding();
    ride(objects_[bringsSpiders ? SpidersBox : WormsBox]);
}

void NailActivityLayer::ride(Rider& rider) {
    // Running actions are the sign of a ride. A second run on the same node would pull it along
    // twice.
    if (rider.isRiding()) return;
    const Point start = rider.node->position(), end{-anyBetween(70, 120), start.y};
    // Runs at the end of the ride, so an opened thing stays open as long as it is in view. The
    // next ride then starts with the closed picture, without the crawling animals and ready to be
    // hit.
    const Action resetObject = call([this, &rider] {
        rider.isHit = false;
        rider.node->setTexture(asset("{0}.png", rider.data.frame1));
        rider.node->removeChildren();
    });
    // The time follows from the way, which keeps the speed equal for all starts and ends: 900
    // points at 180 a second take 5 seconds.
    rider.node->run(sequence(moveTo(start.distanceTo(end) / objectSpeed, end), place(start), resetObject));
}

// --- the hammer

void NailActivityLayer::hitHammer() {
    if (!swing_.isDone()) return;
    const Action strike = animate({asset("hammer_strike.png"), asset("hammer.png")}, 0.2f);
    // The test runs beside the animation, not after it, so things are struck where they are at the
    // tap. `swing_` makes further taps wait until the blow is over.
    swing_ = hammer_->run(together(strike, call([this] { detectObjectHit(); })));
}

void NailActivityLayer::detectObjectHit() {
    // One blow can open several things. `isComplete` is asked anew for each, because a box may
    // take the last life in the middle of the loop.
    for (Rider& rider : objects_)
        if (!isComplete() && !rider.isHit && rectsCollide(rider.node->boundingBox(), hammer_->boundingBox()))
            knockOpen(rider);
}

void NailActivityLayer::knockOpen(Rider& rider) {
    rider.isHit = true;
    rider.node->setTexture(asset("{0}.png", rider.data.frame2));
    if (rider.data.audioID.empty()) {  // a box
        // The path is filled in two steps. The selector goes in first, and the `{0}` added
        // afterwards stays open for the frame number, as in `bugs_{0}.png`.
        const std::string crawling =
            asset("animation_frames/{0}_frames/{1}_", rider.data.selector, rider.data.selector) + "{0}.png";
        addPictureInCenter(rider.node, filled(crawling, 0), 20, "childFrames")->run(film(crawling, 0, 7, 0.2f, 6));
        playSound("effect_drop");
        showSmiley(SadSmiley);
        // Comes last, since it can end the game through `callComplete`.
        return loseLife();
    }
    // Compared by address, which works because `detectObjectHit` hands on the element of
    // `objects_` itself and not a copy.
    const bool isGolden = &rider == &objects_[GoldenNut];
    playSound(isGolden ? "effect_coin_collect" : "effect_correct");
    playSound(std::string(rider.data.audioID));
    addPoints(isGolden ? PointsPerGoldenNut : PointsPerWord);
    showSmiley(HappySmiley);
    if (isGolden) gainLife();
}

void NailActivityLayer::showSmiley(std::string_view picture) {
    smiley_->setTexture(picture);
    // Cuts short the fades of an earlier blow, which would otherwise mix with the new ones.
    smiley_->stopActions();
    smiley_->run(sequence(fadeIn(0.6f), fadeOut(1)));
}

// --- the end

void NailActivityLayer::stopPlaying() {
    // No new rider sets out by now, because `callComplete` ends the timers before this call.
    for (Sprite* belt : movingBelts_) belt->stopActions();
}

}  // namespace WhApp::ActivityCommon
