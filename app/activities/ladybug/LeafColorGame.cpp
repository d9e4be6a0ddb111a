/*
 * Pairs tinted leaves with holes of the same colour and hands them to LeafDragLayer, which runs
 * the dragging and the ending. loadView draws both sets at random, builds hole i and leaf i as a
 * pair, then mixes them before they get their places. Both games share this path: their Rules
 * supply the files, and createHoleSprite supplies the look of a hole.
 */
#include "activities/ladybug/LeafColorGame.h"

namespace WhApp::ActivityCommon {

namespace {

const GameRow<BugLeafMatchingGame> bugRow{"BugLeafMatchingGame"};
const GameRow<BasketLeafMatchingGame> basketRow{"BasketLeafMatchingGame"};

constexpr std::size_t MostPairs = 3;
constexpr float Margin = 25;

Sprite* createTinted(const std::string& picture, const std::string& color) {
    Sprite* tinted = Utilities::createSprite(picture);
    tinted->setColor(Utilities::parseHexColor(color));
    return tinted;
}

}  // namespace

LeafColorGame::LeafColorGame(const Rules& rules, const Url& uri)
    : LeafDragLayer(rules.settings, uri, rules.usualScene), rules(rules) {}

void LeafColorGame::LoadPageData() {
    holeSet = loadSetJson(std::string(rules.holeSetFile));
    pegSet = loadSetJson(std::string(rules.pegSetFile));
    // Shuffled before a pair is made, so that the first pairCount entries are a random choice from
    // the whole file.
    std::ranges::shuffle(holeSet, rng());
    std::ranges::shuffle(pegSet, rng());
}

void LeafColorGame::loadView() {
    LoadPageData();
    // The smaller set limits the pairs: 5 holes and 2 leaves give 2 pairs, 5 and 8 give 3.
    const int pairCount = int(std::min({MostPairs, holeSet.size(), pegSet.size()}));
    if (pairCount == 0) return giveUp({});  // the log has told
    if (!openScene()) return;
    renderSceneData(contentNode);

    for (int i = 0; i < pairCount; ++i) {
        // The hole's entry sets the colour for both. The colour in the leaf's entry isn't read, so
        // a leaf picture can go with whichever hole it meets.
        const std::string& color = holeSet[i].color;
        Sprite* hole = holeSprites.emplace_back(createHoleSprite(holeSet[i], pegSet[i]));
        Sprite* peg = pegSprites.emplace_back(createTinted(pegSet[i].imageUri, color));
        peg->setScale(rules.leafScale);
        // The colour doubles as the selector by which a drop is matched. Two holes of one colour
        // would therefore accept each other's leaves.
        for (Sprite* each : {hole, peg}) DomUtils::setSelector(each, color);
    }
    std::ranges::shuffle(pegSprites, rng());
    std::ranges::shuffle(holeSprites, rng());

    const Rect area{Margin, Margin, visibleSize.width - 2 * Margin, visibleSize.height - 2 * Margin};
    const GridSchema pairGrid = LayoutHelper::getLocationsInGrid(area, LayoutGrid::Regular, 2, pairCount);
    // The grid has two rows of pairCount cells. Holes read just the first pairCount cells of the
    // full list, and leaves get the rest: with 3 pairs, cells 0 to 2 and 3 to 5.
    renderPairs(pairGrid.cells, {pairGrid.cells.begin() + pairCount, pairGrid.cells.end()});
    playSound(std::string(rules.narration));
}

// --- bugs

BugLeafMatchingGame::BugLeafMatchingGame(const Url& uri)
    : LeafColorGame({.settings = ladybugSettings(FirstSeries, "BugLeafMatchingGame", "WHAdId_BugLeaf_Top",
                                                 "WHAdId_BugLeaf_Interstitial"),
                     .usualScene = "bug_leaf_game_scene",
                     .holeSetFile = "json/activities/ladybug/sets/bugs.json",
                     .pegSetFile = "json/activities/ladybug/sets/leaves.json",
                     .narration = "ladybug_3_game_narration"},
                    uri) {}

Sprite* BugLeafMatchingGame::createHoleSprite(const SpriteDataSchema& bug, const SpriteDataSchema&) const {
    return createTinted(bug.imageUri, bug.color);
}

// --- baskets

BasketLeafMatchingGame::BasketLeafMatchingGame(const Url& uri)
    : LeafColorGame({.settings = ladybugSettings(FirstSeries, "BasketLeafMatchingGame", "WHAdId_BasketLeaf_Top",
                                                 "WHAdId_BasketLeaf_Interstitial"),
                     .usualScene = "basket_leaf_game_scene",
                     .holeSetFile = "json/activities/ladybug/sets/baskets.json",
                     .pegSetFile = "json/activities/ladybug/sets/leavesV2.json",
                     .leafScale = 1.3f},
                    uri) {}

// Three leaves stand between its back and its front.
Sprite* BasketLeafMatchingGame::createHoleSprite(const SpriteDataSchema& basket, const SpriteDataSchema& leaf) const {
    Sprite* back = Utilities::createSprite(asset("basket_game/basket_back.png"));
    const std::string front = asset("basket_game/basket_front.png");
    // Shared by the leaves and the front, so that they stay lined up when one of the pictures
    // changes its size.
    const Point frontPlace{back->contentSize().width / 2, sizeOf(front).height / 2 + 5};

    div* leaves = div::create(sizeOf(front));
    leaves->addChildToLeft(createTinted(leaf.imageUri, basket.color));
    leaves->addChildInCenter(createTinted(leaf.imageUri, basket.color));
    leaves->addChildToRight(createTinted(leaf.imageUri, basket.color));
    for (const Ref<Node>& each : leaves->children()) displace(each, {0, 15});
    leaves->setScale(0.7f);
    leaves->setPosition(frontPlace);
    back->add(leaves);
    // Added after the leaves, so that it is drawn over them and they seem to stand inside.
    addPicture(back, front, frontPlace);
    return back;
}

}  // namespace WhApp::ActivityCommon
