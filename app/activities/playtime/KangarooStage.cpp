/*
 * Lays a stage from left to right with a cursor, `x_`: the constructor runs one of two fixed
 * layouts, pads it with single blocks, and takes the final `x_` as the stage's width. The scenery
 * comes last, because backgrounds, far tree and baby are placed from that width. Flowers and
 * floating blocks are measured from the cursor too, so the order of calls in a layout is the map
 * itself. Every column leaves one static body in the world and its centre in `blocks_`, which the
 * search for a foothold reads later.
 */
#include "activities/playtime/KangarooStage.h"

#include "kit/kit.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr float LeastScreens = 6;
constexpr float ColumnPitch = 0.8f, RowPitch = 0.9f;  // blocks overlap
constexpr int BackgroundCount = 3;
constexpr std::uint32_t SwayLoops = 10000;
constexpr std::string_view TopBlock = "block/top_box.png", BottomBlock = "block/bottom_box.png";
constexpr std::string_view Grass = "tall_grass/tall_grass.png", Tree = "backgrounds/tree.png";

std::string asset(std::string_view name) {
    return "activities/kangaroo_activity_v2/" + std::string(name);
}

// A missing picture has no size, and the ground would never reach the baby.
Size leastSizeOf(std::string_view name) {
    const Size size = sizeOf(asset(name));
    return {std::max(size.width, 10.f), std::max(size.height, 10.f)};
}

}  // namespace

KangarooStage::KangarooStage(int index, b2World& world)
    : world_(world), blockSize(leastSizeOf(TopBlock)), grassWidth_(leastSizeOf(Grass).width) {
    // Any index but 0 gets the second layout.
    if (index == 0)
        loadStage1();
    else
        loadStage2();
    // The layouts count in blocks, so how many screens they fill depends on the device. Single
    // blocks make up the rest; each moves `x_` on by 0.8 of a block, at least 8 with the least
    // size of 10, so the loop ends.
    const Size screen = Utilities::getVisibleSize();
    while (x_ < LeastScreens * screen.width) addBlocks(1, 1);
    setContentSize(x_, screen.height);
    addScenery();
}

void KangarooStage::addScenery() {
    const auto [width, height] = contentSize();
    float left = 0;
    for (int i = 0; left < width; ++i) {
        // The pictures go round as 1, 2, 3, 1 and so on. The name stays without its folder here
        // because `leastSizeOf` adds the folder itself, while `addPicture` needs the whole path.
        const std::string picture = filled("backgrounds/2/frame_{0}.png", i % BackgroundCount + 1);
        const float pictureWidth = leastSizeOf(picture).width;
        addPicture(this, asset(picture), {left + pictureWidth / 2, height / 2}, 1);
        left += pictureWidth - 0.5f;  // no seam shows
    }
    const Size tree = sizeOf(asset(Tree));
    // Pictures are placed by their centre, so a quarter of each tree stands outside the stage, and
    // its foot is sunk 0.05 of its height below the top of a single block.
    for (float x : {tree.width / 4, width - tree.width / 4})
        addPicture(this, asset(Tree), {x, blockSize.height + 0.45f * tree.height}, 2);
    start = {tree.width / 2, blockSize.height};
    // The baby is made first and placed afterwards, since the offset is a share of its own size.
    // It mirrors `start` at the far end.
    baby = addPicture(this, asset("kangaroo/baby_kangaroo/baby.png"), {}, 2, "baby");
    baby->setPosition(Point{width - start.x, start.y} + shareOf(baby, -0.5f, 0.45f));
}

// Of those within a gap's width, the one that was laid last; when there is none, the nearest.
Point KangarooStage::blockAfter(float x) const {
    // With a reach of 50 and blocks at 110, 126, 142 and 158, a fall at 100 gives 142. Searching
    // from the back finds the block laid last, which need not be the farthest right where blocks
    // float.
    auto isInReach = [&](Point block) { return block.x > x && block.x <= x + grassWidth_; };
    const auto inReach = std::find_if(blocks_.rbegin(), blocks_.rend(), isInReach);
    if (inReach != blocks_.rend()) return *inReach;
    // Needs at least one block. When nothing lies beyond `x`, the block laid last is returned,
    // even though it is behind.
    Point nearest = blocks_.back();
    for (Point block : blocks_)
        if (block.x > x && block.x < nearest.x) nearest = block;
    return nearest;
}

// Keeps the x of the found block and raises y to the highest centre less than one block width
// away. Columns stand 0.8 apart, so the direct neighbours count and the next ones, at 1.6, do not;
// blocks floating overhead count as well. The result is a block's centre, not its top edge.
Point KangarooStage::footholdAfter(float x) const {
    Point foothold = blockAfter(x);
    // Columns overlap, so she is set down above its highest neighbour.
    for (Point block : blocks_)
        if (std::abs(block.x - foothold.x) < blockSize.width) foothold.y = std::max(foothold.y, block.y);
    return foothold;
}

// --- building

void KangarooStage::addBlocks(int height, int count) {
    for (int i = 0; i < count; ++i) {
        // A single block rests whole on the ground, its centre at 0.5. Higher columns overlap by a
        // tenth per row: height 2 has its top centre at 1.5 * 0.9 = 1.35 block heights, height 3
        // at 2.25.
        addColumn(height, {x_, 0}, height == 1 ? 0.5f : (float(height) - 0.5f) * RowPitch);
        x_ += ColumnPitch * blockSize.width;
    }
}

// Since `x_` stays, ground blocks laid after this call run beneath the floating ones. A single
// block with a row shift of 3 has its centre at 2.7 + 0.45 = 3.15 block heights.
void KangarooStage::addFloatingBlocks(int height, int count, int columnShift, int rowShift) {
    for (int column = columnShift; column < columnShift + count; ++column) {
        const Point foot{x_ + ColumnPitch * blockSize.width * float(column),
                         RowPitch * blockSize.height * float(rowShift)};
        addColumn(height, foot, (float(height) - 0.5f) * RowPitch);
    }
}

// Only its top block is solid.
void KangarooStage::addColumn(int height, Point foot, float topRow) {
    foot.x += blockSize.width / 2;
    const float bottomHeight = sizeOf(asset(BottomBlock)).height;
    for (int row = 1; row < height; ++row) {
        // A foot at 0 marks a column on the ground, whose lowest block isn't sunk by the overlap.
        const float up = row == 1 && foot.y == 0 ? 0.5f : (float(row) - 0.5f) * RowPitch;
        addPicture(this, asset(BottomBlock), foot + Point{0, up * bottomHeight}, z_);
    }
    const Point top = foot + Point{0, topRow * blockSize.height};
    // The lower blocks took `z_` before this step, so the top lies over them, and each new column
    // lies over the one before.
    addPicture(this, asset(TopBlock), top, ++z_, "block");
    addBox(createBody(world_, b2_staticBody, top), blockSize, {.density = 1});
    // The same centre as the body's, so that footholds match what is solid.
    blocks_.push_back(top);
}

void KangarooStage::addHole() {
    // No body is made here, which is what makes it a hole. The next column starts at 0.8 of the
    // grass's width and, with a higher z, covers its last fifth.
    gaps.push_back(addPicture(this, asset(Grass), Point{x_, 0} + sizeOf(asset(Grass)).center(), 2, "gap"));
    x_ += ColumnPitch * grassWidth_;
}

void KangarooStage::addFlower(const Collectable& kind, float ahead, float up) {
    const std::string frames = asset("points/") + std::string(kind.folder) + "/frame_{0}.png";
    const float flowerHeight = sizeOf(asset("points/yellow_flower/frame_1.png")).height;
    // Half a yellow flower's height is added for every kind, so things with the same `up` share
    // one centre line.
    const Point place{x_ + ahead * blockSize.width, up * blockSize.height + flowerHeight / 2};
    Sprite* thing = addPicture(this, filled(frames, 1), place, 2);
    thing->setName(kind.name);
    thing->run(repeat(SwayLoops, sequence(film(frames, 1, kind.frames, 0.2f), film(frames, 1, 1, 0.2f))));
    collectables.push_back(thing);
}

// --- the two stages, from left to right

void KangarooStage::loadStage1() {
    // Half the grass's width, counted in blocks. A flower with this `ahead` hangs over the middle
    // of a gap, provided it is added before `addHole` moves the cursor.
    const float halfGrass = 0.5f * grassWidth_ / blockSize.width;
    addBlocks(1, 4);
    // An `ahead` of 0.5 is the middle of the next column, 1.3 that of the second and 2.1 that of
    // the third, as columns are 0.8 apart.
    addFlower(Leaf, 0.5f, 2);
    addBlocks(2, 2);
    addFlower(RedFlower, halfGrass, 3);
    addHole();
    addBlocks(2, 3);
    // The middle of the column just laid: it reaches from 0.8 behind the cursor to 0.2 ahead of
    // it.
    addFlower(Leaf, -0.3f, 2);
    addFlower(YellowFlower, 1.3f, 3);
    addBlocks(3, 2);
    addBlocks(2, 1);
    addFlower(Leaf, 2.1f, 1);
    addBlocks(1, 4);
    addFlower(RedFlower, 1.3f, 2);
    addBlocks(2, 2);
    addFlower(Leaf, 1.3f, 3);
    addBlocks(3, 3);
    addFlower(YellowFlower, halfGrass, 3.5f);
    addHole();
    addBlocks(3, 1);
    addFlower(Leaf, 0.5f, 2);
    addBlocks(2, 2);
    addBlocks(1, 3);
    addFlower(Leaf, 1.3f, 2);
    addBlocks(2, 2);
    addBlocks(1, 6);
    addHole();
    addBlocks(1, 1);
    addBlocks(2, 1);
    addFlower(RedStar, 0.5f, 3);
    addBlocks(3, 1);
    addBlocks(1, 1);
    addBlocks(2, 1);
    addHole();
    addFlower(RedStar, 0.5f, 3);
    addBlocks(3, 1);
    addBlocks(2, 1);
    addFlower(YellowFlower, halfGrass, 1);
    addBlocks(1, 2);
    addBlocks(2, 2);
    addBlocks(1, 2);
    addFlower(Leaf, 0.5f, 2);
    addBlocks(2, 1);
    addHole();
    addFlower(Leaf, 0.5f, 2);
    addBlocks(2, 1);
    addFlower(RedFlower, 2, 1);
    addBlocks(1, 3);
    addBlocks(2, 2);
    addFlower(RedStar, 0.5f, 3);
    addFlower(RedStar, 1.5f, 3);
    addBlocks(3, 4);
    addHole();
    addFlower(RedFlower, 2.1f, 1);
    addBlocks(1, 7);
}

void KangarooStage::loadStage2() {
    const float halfGrass = 0.5f * grassWidth_ / blockSize.width;
    addBlocks(1, 4);
    addFlower(Leaf, 0.5f, 2);
    addBlocks(2, 2);
    addFlower(YellowStar, halfGrass, 3);
    addHole();
    // Floats over the second to fifth of the six ground blocks laid below. Its underside is at
    // 2.65 block heights, and the two stars start at 2, in the space beneath.
    addFloatingBlocks(1, 4, 1, 3);
    addFlower(YellowStar, 2.3f, 2);
    addFlower(YellowStar, 3.3f, 2);
    addBlocks(1, 6);
    addBlocks(2, 1);
    addFlower(Leaf, 1.3f, 3);
    addBlocks(3, 2);
    addBlocks(1, 1);
    addHole();
    addFlower(Leaf, 1.3f, 3);
    addBlocks(3, 3);
    addFlower(YellowFlower, 1, 3.5f);
    addHole();
    addBlocks(3, 1);
    addFlower(Leaf, 0.5f, 2);
    addBlocks(2, 2);
    addFlower(RedStar, 1.3f, 1);
    addFlower(RedStar, 2, 1);
    addBlocks(1, 3);
    addBlocks(2, 1);
    addFlower(Leaf, 0.5f, 3);
    addBlocks(3, 1);
    addHole();
    addFlower(RedFlower, 0.5f, 1);
    addFlower(YellowStar, 1.3f, 3);
    addFlower(YellowStar, 2, 3);
    addFloatingBlocks(1, 2, 1, 3);
    addBlocks(1, 5);
    addBlocks(2, 1);
    addFlower(YellowFlower, 1.3f, 3);
    addBlocks(3, 2);
    addHole();
    addFlower(Leaf, 0.5f, 1);
    addBlocks(1, 1);
    addFlower(YellowStar, 1, 3);
    addHole();
    addFlower(RedStar, 0.5f, 1);
    addBlocks(1, 1);
    addHole();
    addBlocks(1, 2);
    addBlocks(2, 1);
    addFlower(Leaf, 0.5f, 3);
    const int z = std::exchange(z_, 90);  // this one lies over its neighbours
    addFloatingBlocks(1, 1, 0, 2);
    z_ = z;
    addBlocks(1, 4);
    addBlocks(2, 1);
    addFlower(RedStar, 1.7f, 3);
    addFlower(RedStar, 2.3f, 3);
    addBlocks(3, 3);
    addHole();
    addFlower(RedFlower, 0.5f, 3);
    // Two steps up to the columns of four: their top centres are at 2.25 and 3.15 block heights,
    // and a ground column of four has its own at 3.5 * 0.9 = 3.15.
    addFloatingBlocks(1, 1, 0, 2);
    addFloatingBlocks(2, 1, 1, 2);
    addBlocks(1, 2);
    addFlower(Leaf, 1.3f, 4);
    addBlocks(4, 2);
    addBlocks(1, 12);
}

}  // namespace WhApp::ActivityCommon
