/*
 * Checks how a list of scenes becomes positioned records and then a tree of sprites, and how
 * things in a scene are picked by place, size or id. The fixture draws its pictures first, because
 * the JSON names them by full path and sizes are measured from them. The stage's content scale and
 * frame size feed into the positions, so they are set before a store is built. The filters are
 * static and work on lists of pointers, both from a loaded scene and from a record made by hand.
 */
#include "controls/ui/DomUtils.h"
#include "realworld/RealWorldSceneStore.h"
#include "tests/support/package.h"

using namespace WhApp;
using testing::ElementsAre;

namespace {

// At a content scale of 2 the picture of 1336 pixels is 668 units wide and the one of 40 is 20.
// The room gives no size, so its background decides; "plain" has a size but no background.
struct Scenes : PackageTest {
    Scenes() {
        stage().setContentScale(2);
        for (const auto& [name, width, height] : {std::tuple{"wide.png", 1336, 640}, {"thing.png", 40, 40}})
            Ref<Image>(Image::create(width, height))->save(files().writable() + name);
        ship("json/RealWorldScenes.json", R"({"typesList": [
            {"id": "plain", "w": 400, "h": 300, "objectList": []},
            {"id": "room", "bgImgSrc": ")" + files().writable() +
                                              R"(wide.png", "objectList": [
                {"objectId": "room_cup_1", "imgSrc": ")" +
                                              files().writable() + R"(thing.png", "x": 100, "y": 50, "zIndex": 7,
                 "scale": 0.5, "color": "FF0000", "isFlipX": true, "attributes": [{"name": "kind", "value": "cup"}],
                 "components": [{"objectId": "handle", "x": 3}]},
                {"objectId": "room_hidden", "visible": false, "w": 30, "h": 30, "x": 10, "y": 10}]}]})");
    }
};

}  // namespace

TEST_F(Scenes, BecomeATreeOfSprites) {
    const RealWorldSceneStore store;
    Sprite* room = store.getSceneSprite("room");
    ASSERT_TRUE(room);
    EXPECT_EQ(room->childCount(), 1u) << "hidden things aren't drawn";
    auto* cup = dynamic_cast<Sprite*>(DomUtils::querySelector(room, "room_cup_1"));
    ASSERT_TRUE(cup);
    // The background is 668 wide: what is placed for a screen of 568 moves right by half the difference.
    EXPECT_NEAR(cup->position().x, 150, 0.01f);
    EXPECT_EQ(cup->z(), 7);
    EXPECT_EQ(cup->scale(), 0.5f);
    EXPECT_EQ(cup->color(), Color3::Red);
    EXPECT_TRUE(cup->isFlippedX());
    EXPECT_EQ(DomUtils::getAttribute(cup, "kind"), "cup");

    EXPECT_EQ(store.getSceneSprite("plain")->contentSize(), (Size{400, 300}));
    // Without a background picture the scene is still a sprite of the given size, but an invisible
    // one.
    EXPECT_EQ(store.getSceneSprite("plain")->opacity(), 0);
    EXPECT_FALSE(store.getSceneSprite("none"));
    EXPECT_FALSE(store.getSceneWithObjectsInRectange("none", {}, 1, 1));
    EXPECT_EQ(store.getSceneBackgroundRectange("room", {10, 10}, 50, 40)->contentSize(), (Size{50, 40}));
}

// The layout is 568 by 320, and x moves by half of what the screen's width differs from 568. For
// 1024 by 768 the width is 320 * 1024 / 768 = 426.67, so 100 becomes 100 - 70.67 = 29.33. On the
// 668 wide background the cup is then at 29.33 + (668 - 426.67) / 2 = 150, as on the other
// screens.
TEST_F(Scenes, ThingsKeepTheirPlaceOnTheBackgroundOfEveryScreen) {
    // Seen from the screen's left edge they move with its width.
    const std::pair<Size, float> screens[] = {{{1136, 640}, 100}, {{1024, 768}, 29.33f}, {{2160, 1023}, 153.83f}};
    for (const auto& [frame, x] : screens) {
        stage().setFrameSize(frame);
        // Built anew in each round, after the frame size is set, so that its positions belong to
        // this screen.
        const RealWorldSceneStore store;
        EXPECT_NEAR(store.getScene("room")->objectList[0]->x, x, 0.01f);
        Node* cup = DomUtils::querySelector(store.getSceneSprite("room"), "room_cup_1");
        EXPECT_NEAR(cup->position().x, 150, 0.01f) << frame.width;
    }
}

TEST_F(Scenes, ThingsAreChosenByPlaceAndSize) {
    using Store = RealWorldSceneStore;
    RealWorldSceneObjectSchema thing;
    thing.x = thing.y = 10;
    thing.w = thing.h = 20;
    // The thing's middle is at 10 and it is 20 wide, so it ends at 20. A rectangle of 21 holds it,
    // while one of exactly 20 does not.
    EXPECT_TRUE(Store::isObjectInRectange(&thing, {0, 0}, 21, 21));
    EXPECT_FALSE(Store::isObjectInRectange(&thing, {0, 0}, 20, 20));
    EXPECT_FALSE(Store::isObjectInRectange(&thing, {10, 0}, 50, 50));
    // Both limits are inclusive: 20 passes when the least and the greatest size are 20.
    EXPECT_THAT(Store::filterSceneObjectsBySize({&thing}, {20, 20}, {20, 20}), ElementsAre(&thing));
    EXPECT_THAT(Store::filterSceneObjectsBySize({&thing}, {21, 0}, {99, 99}), testing::IsEmpty());
    const auto inBox = [&](Rect box, Size minimum) {
        return Store::filterSceneObjectsBySizeAndBoundingRectange({&thing}, box, minimum, {99, 99});
    };
    // The thing is at x 10: a box that begins at 5 takes it in, one that begins at 15 does not.
    // The size limit applies on top of that.
    EXPECT_THAT(inBox({5, 5, 50, 50}, {20, 20}), ElementsAre(&thing));
    EXPECT_THAT(inBox({5, 5, 50, 50}, {21, 20}), testing::IsEmpty());
    EXPECT_THAT(inBox({15, 5, 50, 50}, {20, 20}), testing::IsEmpty());

    const Store store;
    const auto* room = store.getScene("room");
    EXPECT_EQ(Store::getSceneObjectsMatchingId(room, "cup").size(), 1u);
    // The text may stand anywhere in the id, and the empty text is in both, the hidden thing's
    // included.
    EXPECT_EQ(Store::getSceneObjectsMatchingId(room, "").size(), 2u);
    auto* cup = Store::getSceneObjectById(room->objectList, "room_cup_1");
    EXPECT_THAT(Store::filterSceneObjectsWithExclusionList(room->objectList, {cup}), ElementsAre(room->objectList[1]));
    const Store::Objects all = Store::filterSceneObjectsWithInclusionList({&thing, cup}, {cup});
    EXPECT_THAT(all, ElementsAre(&thing, cup, cup)) << "also what is there already";
    EXPECT_EQ(cup->w, 20) << "measured";
    EXPECT_FALSE(Store::populateObjectDimensions(cup)) << "measured once";
    ASSERT_EQ(cup->components.size(), 1u);
    EXPECT_EQ(cup->components[0].x, 3) << "parts aren't shifted";
}
