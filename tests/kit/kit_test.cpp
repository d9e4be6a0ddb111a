// Taps, drags, scripts and saved pictures, as games use them.
#include "kit/kit.h"
#include "kit/Filling.h"
#include "kit/SavedPictures.h"
#include "kit/ScratchCover.h"
#include "tests/offscreen.h"
#include "tests/support/OnStage.h"

using namespace WhApp;
using testing::ElementsAre;

namespace {
struct Kit : testing_support::OnStage {};
}  // namespace

TEST_F(Kit, ATapCountsWhereTheThingIsSeen) {
    Node* holder = box({100, 100}, {200, 160});
    holder->setScale(2);
    Sprite* thing = addPictureInCenter(holder, "thing_20x20.png");
    thing->setScale(1.5f);  // 60 points wide on the screen
    onTap(thing, say("tap"));
    const struct {
        Point down, up;
        std::size_t taps;
    } cases[] = {{{228, 160}, {228, 160}, 1}, {{235, 160}, {235, 160}, 0}, {{200, 160}, {300, 160}, 0}};
    for (const auto& touch : cases) {
        said.clear();
        drag(touch.down, touch.up);
        EXPECT_EQ(said.size(), touch.taps) << touch.down.x << " to " << touch.up.x;
    }
    // Only the parent is hidden, yet the picture in it can't be tapped either.
    holder->setVisible(false);
    tap(thing);
    EXPECT_THAT(said, ElementsAre());
}

TEST_F(Kit, TwoFingersTapOnceAndACancelledOneNotAtAll) {
    Node* thing = box({40, 40});
    onTapOnce(thing, say("tap"));
    press({284, 160});
    // A cancelled touch must not use up the one tap that onTapOnce grants.
    touch(TouchPhase::Cancelled, {284, 160});
    EXPECT_THAT(said, ElementsAre());
    for (int finger : {0, 1}) press({284, 160}, finger);
    for (int finger : {0, 1}) lift({284, 160}, finger);
    // The two fingers have spent that tap already, so this one adds nothing.
    tap(thing);
    EXPECT_THAT(said, ElementsAre("tap"));
}

TEST_F(Kit, AThingIsTappedBesideAHandThatRestsOnIt) {
    onTap(box({200, 100}), say("tap"));
    // The box covers 184 to 384, so both the resting hand and the tap are on it; the hand's lift
    // must not count as a second tap.
    press({200, 160}, 1);
    tap(Point{300, 160});
    lift({200, 160}, 1);
    EXPECT_THAT(said, ElementsAre("tap"));
}

TEST_F(Kit, APieceStaysOnItsTargetAndOtherwiseGoesHome) {
    const Point home{100, 100};
    Node *piece = box({40, 40}, home), *target = box({40, 40}, {400, 100});
    onDragTo(piece, target, say("arrived"), {.missed = say("missed"), .homeSeconds = 1, .heldZ = 9});

    drag(home, {300, 200});
    play(0.5f);
    // Home stays the place where the piece stood at first, not the one where it was caught.
    drag(piece, {300, 250});  // caught on its way home
    play(1);
    EXPECT_LT(piece->position().distanceTo(home), 0.01f);

    press(home);
    slide({400, 100});
    // heldZ applies only while the piece is held; once it is home it has its old z again.
    EXPECT_EQ(piece->z(), 9);
    drag(Point{400, 100}, {0, 0});  // begins anew: the first touch is cancelled
    play(1);
    EXPECT_LT(piece->position().distanceTo(home), 0.01f);
    EXPECT_EQ(piece->z(), 0);

    said.clear();
    // Inside the target, which covers 380 to 420 by 80 to 120. The piece stays where it was
    // dropped and isn't moved to the target's middle.
    drag(piece, {390, 110});
    // A piece that has arrived can't be dragged any more: no move, no second arrival and no miss.
    drag(piece, {200, 200});
    play(1);
    EXPECT_LT(piece->position().distanceTo({390, 110}), 0.01f);
    EXPECT_THAT(said, ElementsAre("arrived"));
}

TEST_F(Kit, APieceFollowsItsOwnFingerInAScaledParent) {
    Node* holder = box({100, 100});
    holder->setScale(0.5f);
    Sprite* piece = addPictureInCenter(holder, "piece_80x80.png");
    onDrag(piece, {});
    press({284, 160});
    // 40 points on the screen are 80 in the parent, which is at half size. Without that conversion
    // the piece would fall behind the finger.
    slide({324, 160});
    press({324, 160}, 1);
    // A second finger on the piece must neither pull it away nor let it go when it lifts.
    slide({100, 100}, 1);
    lift({100, 100}, 1);
    EXPECT_LT(piece->worldPosition().distanceTo({324, 160}), 0.01f);
}

TEST_F(Kit, WhatStaysWhereItIsDroppedCanBeTakenAgain) {
    Node* tool = box({80, 80}, {200, 160});
    onDrag(tool, {.goesHome = false});
    // The finger's place, then where the tool ends up: its middle is brought back to the screen of
    // 568 by 320, and out of the corner at the lower left.
    const std::pair<Point, Point> drops[] = {
        {{300, 100}, {300, 100}}, {{-30, 200}, {0, 200}}, {{600, 330}, {568, 320}}, {{30, 20}, {CornerButtonRoom, 20}}};
    for (const auto& [finger, place] : drops) {
        // Each drag starts where the last one ended, so a tool left out of reach would fail the
        // next drop.
        drag(tool, finger);
        EXPECT_LT(tool->position().distanceTo(place), 0.01f) << finger.x << ", " << finger.y;
    }
}

TEST_F(Kit, WhatItsOwnerFixesOrTakesAwayAsItIsDroppedStaysSo) {
    const Point start{200, 160}, beyond{-30, 160};
    bool isFixed = false;
    Node *fixed = box({80, 80}, start), *taken = box({80, 80}, {400, 160});
    // The released callback sets the flag before the tool would be brought back to the screen, and
    // follows is asked again after it. So the tool stays at -30 instead of going to 0.
    onDrag(fixed, {.follows = [&] { return !isFixed; }, .released = [&] { isFixed = true; }, .goesHome = false});
    onDrag(taken, {.released = [=] { taken->remove(); }, .goesHome = false});
    drag(fixed, beyond);
    drag(taken, beyond);
    EXPECT_EQ(fixed->position(), beyond);
    EXPECT_FALSE(taken->parent());
}

TEST_F(Kit, AHandThatRestsOnAPictureColoursNothingAsItLifts) {
    onFill(box({100, 100}), [fill = say("fill")](Point) { fill(); });
    press({260, 160}, 1);
    tap(Point{300, 160});
    lift({260, 160}, 1);
    EXPECT_THAT(said, ElementsAre("fill"));
}

TEST_F(Kit, AScriptWaitsBetweenItsStepsAndATimelineCountsFromItsStart) {
    scene->run(script({{1, say("script 1")}, {1.5f, say("script 2.5")}}));
    scene->run(timeline({{2, say("timeline 2")}, {0.5f, say("timeline 0.5")}}));
    // Script waits add up, 1 and then 1 + 1.5 = 2.5, while timeline times all count from the
    // start, in whatever order they are listed.
    play(3);
    EXPECT_THAT(said, ElementsAre("timeline 0.5", "script 1", "timeline 2", "script 2.5"));
}

TEST_F(Kit, WhatIsKeptSafeIsSavedInTheBackgroundAndOnLeaving) {
    Node* page = box({10, 10});
    keepSafe(page, say("saved"));
    events().send(EnterBackgroundEvent);
    page->remove();
    events().send(EnterBackgroundEvent);
    // One save for the first event and one for the removal; the second event finds nothing left to
    // save.
    EXPECT_THAT(said, ElementsAre("saved", "saved"));
}

TEST_F(Kit, AColouredPictureComesBackAndABrokenOneIsTheSource) {
    const SavedPictures saved("kit_test");
    const std::string source = "animals\\cat_4x4.png";
    // Backslashes part folders as well; only the file's name is kept, with _user before the
    // ending.
    EXPECT_THAT(saved.getUserImgFilePath(source), testing::EndsWith("/kit_test/cat_4x4_user.png"));
    EXPECT_EQ(saved.pathToShow(source), source);
    for (int red : {10, 20}) {  // the second time over the first, which has been shown
        Image* picture = saved.getImageData(source);
        picture->pixel(1, 1)[0] = std::uint8_t(red);
        ASSERT_TRUE(saved.saveImageToDisk(source, picture));
        // Saving must drop the texture of the earlier picture, or the old colours would still be
        // shown.
        EXPECT_FALSE(textures().isLoaded(saved.getUserImgFilePath(source)));
        EXPECT_EQ(saved.getImageData(source)->pixel(1, 1)[0], red);
        EXPECT_EQ(saved.pathToShow(source), saved.getUserImgFilePath(source));
    }
    files().write(saved.getUserImgFilePath(source), "cut o");
    // Makes the next look read the damaged file instead of a picture still in memory.
    textures().dropAll();
    EXPECT_EQ(saved.getImageData(source)->pixel(1, 1)[0], 255);
    EXPECT_EQ(saved.pathToShow(source), source);
}

TEST_F(Offscreen, RubbingClearsTheFingersWholeWayAndCountsEachPlaceOnce) {
    files().setStandIn(testing_support::blankPicture);
    ScratchCover* sheet = ScratchCover::create("snow_200x100.png");
    sheet->brush()->setTexture("brush_20x20.png");
    sheet->setPosition(284, 160);
    sheet->setScale(2);
    scene->add(sheet);
    // The sheet covers 84 to 484 by 60 to 260, so the finger crosses it from beyond one edge to
    // beyond the other. The second pass rubs only what is already clear.
    for (int times = 0; times < 2; ++times) sheet->rub({50, 200}, {520, 200});
    for (float x : {86.f, 284.f, 482.f}) {
        // 86 and 482 lie just 2 points inside the edges, so a trail with gaps or short ends would
        // show here.
        EXPECT_EQ(shown({x, 200}), Black) << x;
        EXPECT_EQ(shown({x, 120}), White) << x;
    }
    // The brush of 20 is 40 high at double size, and 40 of 200 are 20 percent, however often it
    // passes.
    EXPECT_NEAR(sheet->percentDone(), 20, 1);
    files().setStandIn({});
}
