/*
 * Leads four menu tiles into nineteen screens: five of trees, five of houses, five of fruit, three
 * for collecting garbage and one for sorting it. startScreen turns the screen number into a round
 * counted from 0 and hands it to a start method, which puts listeners on pictures that applyRole
 * has given selectors. Taps and drops then play timed scripts of sounds and pictures, and the
 * finished job leads to the next screen. A prompt still waiting on contentNode has to be stopped
 * before a handler plays its own script. The counters are set afresh by the start methods.
 */
#include "activities/lessons/CommunityHelpActivityLayer.h"

#include <set>

namespace WhApp::ActivityCommon {

namespace {

// Trees take screens 1 to 5, houses 6 to 10, fruit 11 to 15, collecting 16 to 18. BlockCounts and
// Fruits are indexed by round and have five entries for that reason, so moving a boundary means
// resizing them.
constexpr int FirstTree = 1, FirstHouse = 6, FirstFood = 11, FirstGarbage = 16, Sorting = 19;  // screens

const SceneChainSettings lesson{
    .activity = {.name = "CommunityHelpActivityLayer", .folder = "activities/community_help_activity/"},
    .firstFile = "subMenu.json"};
const GameRow<CommunityHelpActivityLayer> row{lesson.activity.name};
// A tile's number must be the screen its file belongs to, as startScreen goes by the number alone:
// house_1.json is screen 6.
const TaskMenu menu{.sound = "background_music",
                    .tasks = {{"submenu_tile_1", "tree_1.json", FirstTree},
                              {"submenu_tile_2", "house_1.json", FirstHouse},
                              {"submenu_tile_3", "food_1.json", FirstFood},
                              {"submenu_tile_4", "garbage_1.json", FirstGarbage}},
                    .backButtonZ = 75};

// Roles. From `FirstNumberedRole` on the number is the selector; block 61 belongs into place 51, and so on.
const std::map<int, std::string_view> NamedRoles{{2, "frame"}, {1, "correct"}, {-1, "wrong"}};
// Places 51 to 59 stay hidden until their block arrives, which allows a house nine blocks at most.
constexpr int FirstNumberedRole = 41, FirstPlace = 51, LastPlace = 59, FirstBlock = 61;
constexpr std::string_view Garbage = "100", Waste = "waste_1", DryBin = "dry_waste_bin", WetBin = "wet_waste_bin";

constexpr int FrontZ = 20, CelebrationZ = 50;
constexpr float CelebrationSeconds = 5;

constexpr int TreeFrames = 13;
// Thirteen frames of 0.5 s make 6.5 s, which fits into the 7 s that startTree waits before it
// clears the screen.
constexpr float TreeSecondsPerFrame = 0.5f;
constexpr float TreeShift = 1.015f, TreeRise = 1.46f;  // the film is taller than the mound whose place it takes
constexpr int BlockCounts[] = {3, 4, 5, 5, 6};
constexpr std::string_view Fruits[] = {"apple", "banana", "cherry", "grapes", "orange"};

// Places are shares of the screen.
constexpr int PiecesPerScreen = 5, WasteCount = 15, PraiseCount = 5;
constexpr Point FirstDigit{0.5f, 0.7f};
constexpr float DigitPitch = 0.075f;
constexpr Point GarbageBin{0.1f, 0.27f};
constexpr float DryBinX = 0.45f, WetBinX = 0.8f, AboveBin = 0.8f, InBin = 0.7f;
// A collected piece is gone after 1.5 + 0.25 = 1.75 s, inside the 3 s before the next screen
// loads.
constexpr float MoveSeconds = 1.5f, VanishSeconds = 0.25f, CleanSeconds = 3;
// Values of wasteIndex, from 1 to 15; a number not listed here counts as dry.
const std::set<int> WetWaste{1, 3, 5, 9, 10};

}  // namespace

CommunityHelpActivityLayer::CommunityHelpActivityLayer(const Url& uri) : TaskMenuActivityLayer(lesson, menu, uri) {}

// Picks the selector by which the other methods find a picture. A tile keeps its object id
// whatever its answer is; otherwise a named role comes first, then the number from 41 on, then the
// id. An answer of 2 gives "frame", 61 gives "61".
void CommunityHelpActivityLayer::applyRole(Sprite* picture, const SceneChainObjectSchema& object) {
    const bool isTile = std::ranges::count(menu.tasks, object.objectId, &TaskMenu::Task::tile) > 0;
    if (!isTile && NamedRoles.contains(object.answer))
        DomUtils::setSelector(picture, NamedRoles.at(object.answer));
    else if (!isTile && object.answer >= FirstNumberedRole)
        DomUtils::setSelector(picture, std::to_string(object.answer));
    else if (!object.objectId.empty())
        DomUtils::setSelector(picture, object.objectId);
    // The tile test is repeated so that a tile whose answer falls between 51 and 59 isn't hidden
    // as a place.
    picture->setVisible(isTile || object.answer < FirstPlace || object.answer > LastPlace);
}

// The limits are tested in rising order, so the upper end is enough: screen 13 fails the first two
// tests and becomes round 2 of the fruit.
void CommunityHelpActivityLayer::startScreen() {
    if (screenIndex < FirstHouse) return startTree(screenIndex - FirstTree);
    if (screenIndex < FirstFood) return startHouse(screenIndex - FirstHouse);
    if (screenIndex < FirstGarbage) return startFood(screenIndex - FirstFood);
    if (screenIndex < Sorting) return startCollecting(screenIndex - FirstGarbage);
    if (screenIndex == Sorting) startSorting();
}

// --- what the tasks share

void CommunityHelpActivityLayer::prompt(bool isFirst, std::string_view opening, float openingSeconds,
                                        std::string_view task) {
    play(isFirst ? sequence(saying(opening), wait(openingSeconds), saying(task)) : saying(task));
}

// Wrong pictures can be tapped again and again, the right one once. The caller builds whenRight in
// advance, and the listener keeps it until that tap.
void CommunityHelpActivityLayer::offerOptions(std::string_view wrongSound, Action whenRight) {
    for (Node* wrong : DomUtils::querySelectorAll(contentNode, "wrong"))
        onTap(wrong, [this, wrongSound] { playAudioFromFile(wrongSound); });
    onTapOnce(node("correct"), [this, whenRight] {
        // Without this, a late tap on a wrong picture would play its sound over the celebration.
        for (Node* wrong : DomUtils::querySelectorAll(contentNode, "wrong")) wrong->removeListeners();
        contentNode->stopActions();  // a question that is still to come has been answered
        play(whenRight);
    });
}

// Returns a step, so nothing changes until the script reaches it. Clearing contentNode takes the
// back button away too, hence the new one.
Action CommunityHelpActivityLayer::loadTreeCelebrationScreen(const std::string& picture) {
    return call([this, path = asset(picture)] {
        contentNode->removeChildren();
        addTopBackButton();
        addPictureInCenter(contentNode, path, CelebrationZ);
    });
}

// --- trees

void CommunityHelpActivityLayer::startTree(int round) {
    if (!sceneHas({"frame", "correct"})) return;
    prompt(round == 0, "tree_audio_1", 3.5f, "tree_audio_2");
    offerOptions("tree_wrong", script({{0, saying("tree_correct")},
                                       {2.85f, [this] { treeAnimation(); }},
                                       {0, saying("tree_plant_animation")},
                                       {7, loadTreeCelebrationScreen("tree_celebration_screen.png")},
                                       {0, saying("celebration_screen")},
                                       {CelebrationSeconds, nextScene()}}));
}

// The new position is worked out while the sprite still has the mound's picture, so the rise is
// 1.46 times the mound's height: 146 for a height of 100.
void CommunityHelpActivityLayer::treeAnimation() {
    Sprite* tree = sprite("frame");
    tree->setPosition(TreeShift * tree->position().x, tree->position().y + TreeRise * tree->contentSize().height);
    tree->setTexture(asset("anim_1.png"));
    tree->run(film(asset("anim_{0}.png"), 1, TreeFrames, TreeSecondsPerFrame));
}

// --- houses

void CommunityHelpActivityLayer::startHouse(int round) {
    placedBlockCount = 0;
    for (int number = 0; number < BlockCounts[round]; ++number) {
        // Block and place share a number: round 0 needs 61 to 63 and 51 to 53, round 4 needs 61 to
        // 66 and 51 to 56. A missing one ends the setup before the prompt.
        if (!sceneHas({std::to_string(FirstBlock + number), std::to_string(FirstPlace + number)})) return;
        buildingBlockDragDropListener(number, round);
    }
    prompt(round == 0, "house_audio_1", 3, "house_audio_2");
}

void CommunityHelpActivityLayer::buildingBlockDragDropListener(int number, int round) {
    Node* block = node(std::to_string(FirstBlock + number));
    Node* place = node(std::to_string(FirstPlace + number));
    const auto arrived = [this, place, round] {
        place->setVisible(true);
        playAudioFromFile("house_correct");
        // The block just dropped is counted first: in round 0 the third makes 3 < 3 false and
        // starts the celebration.
        if (++placedBlockCount < BlockCounts[round]) return;
        contentNode->stopActions();
        // The 0.2 s before the second picture is taken off the last pause, so the next screen
        // still comes 5 s after the celebration sound.
        play(script({{1.4f, saying("house_celebration_screen")},
                     {0, loadTreeCelebrationScreen(filled("house_{0}/celebration_screen.png", round + 1))},
                     {2.8f, saying("celebration_screen")},
                     {0.2f, loadTreeCelebrationScreen("house_celebration_screen.png")},
                     {CelebrationSeconds - 0.2f, nextScene()}}));
    };
    onDropInto(block, place, arrived, {.missed = [this] { playAudioFromFile("house_wrong"); }, .heldZ = FrontZ});
}

// --- fruit

void CommunityHelpActivityLayer::startFood(int round) {
    if (!sceneHas({"correct"})) return;
    // The name picks both files: round 1 has the prompt food_screen_banana and the picture
    // celebration_b.png. As the picture goes by the first letter, two fruits can't share an
    // initial.
    const std::string_view fruit = Fruits[round];
    prompt(round == 0, "food_audio", 3.35f, filled("food_screen_{0}", fruit));
    offerOptions("food_wrong",
                 script({{0, saying("food_correct")},
                         {2.35f, loadTreeCelebrationScreen(filled("celebration_{0}.png", fruit.substr(0, 1)))},
                         {1.75f, loadTreeCelebrationScreen("food_celebration_screen.png")},
                         {0, saying("celebration_screen")},
                         {CelebrationSeconds, nextScene()}}));
}

// --- picking up garbage

void CommunityHelpActivityLayer::startCollecting(int round) {
    if (!sceneHas({Garbage})) return;
    collectedGarbageCount = 0;
    // The tally runs on across the screens: round 1 starts from 5, so its pieces show 6 to 10. For
    // this, and for collect to move on, a screen needs five pieces.
    garbageTally = round * PiecesPerScreen;
    for (Node* piece : DomUtils::querySelectorAll(contentNode, Garbage))
        onTapOnce(piece, [this, piece] { collect(piece); });
    prompt(round == 0, "garbage_audio_1", 3.75f, "garbage_audio_2");
}

void CommunityHelpActivityLayer::collect(Node* piece) {
    if (collectedGarbageCount == 0) contentNode->stopActions();  // a prompt that is still to come isn't needed
    if (++collectedGarbageCount == PiecesPerScreen) after(CleanSeconds, [this] { loadView(); });
    showUpperNumber();
    piece->run(sequence(moveTo(MoveSeconds, onScreen(GarbageBin.x, GarbageBin.y)), wait(VanishSeconds), removeSelf()));
}

void CommunityHelpActivityLayer::showUpperNumber() {
    for (Node* digit : DomUtils::querySelectorAll(contentNode, "currentNumber")) digit->remove();
    float x = FirstDigit.x;
    for (char digit : std::to_string(++garbageTally)) {
        addPicture(contentNode, asset("number_{0}.png", digit - '0'), onScreen(x, FirstDigit.y), FrontZ,
                   "currentNumber");
        x += DigitPitch;
    }
}

// --- sorting it

void CommunityHelpActivityLayer::startSorting() {
    if (!sceneHas({Waste, DryBin, WetBin})) return;
    wasteIndex = 1;
    // Later pieces are put here, so it has to be read before the first one moves.
    wasteStartPosition = node(Waste)->position();
    // The bins don't react while a piece is on its way or once the fifteenth is gone. The index is
    // tested first because no Waste node is left by then.
    for (std::string_view bin : {DryBin, WetBin})
        onTap(node(bin), [this, bin] { sortInto(bin); },
              {.allowed = [this] { return wasteIndex <= WasteCount && node(Waste)->actionCount() == 0; }});
    prompt(true, "garbage_audio_3", 2.17f, "garbage_audio_4");
}

void CommunityHelpActivityLayer::sortInto(std::string_view bin) {
    // Piece 2 on the wet bin gives false != true and is refused; it stays where it is for another
    // try.
    if (WetWaste.contains(wasteIndex) != (bin == WetBin)) return playAudioFromFile("garbage_wrong");
    contentNode->stopActions();
    // Five praises take turns: piece 5 gets number 5, piece 6 gets number 1 again.
    playAudioFromFile(filled("garbage_correct_{0}", (wasteIndex - 1) % PraiseCount + 1));
    const float x = bin == DryBin ? DryBinX : WetBinX;
    // The opening wait is an action of the piece as well, which keeps the bins closed for the
    // whole 4.5 s.
    node(Waste)->run(sequence(wait(MoveSeconds), moveTo(MoveSeconds, onScreen(x, AboveBin)),
                              moveTo(MoveSeconds, onScreen(x, InBin)), call([this] { removeAndMakeGarbage(); })));
}

void CommunityHelpActivityLayer::removeAndMakeGarbage() {
    node(Waste)->remove();
    if (++wasteIndex <= WasteCount) {
        // The new picture takes over the selector waste_1, even when it shows waste_2.png, so the
        // bins' handlers find it without being set again.
        addPicture(contentNode, asset("waste_{0}.png", wasteIndex), wasteStartPosition, FrontZ, Waste);
        return playAudioFromFile("garbage_audio_4");
    }
    play(script({{0, saying("celebration_screen")},
                 {0, loadTreeCelebrationScreen("garbage_celebration_screen.png")},
                 {CelebrationSeconds, nextScene()},
                 {0, [this] { completeActivity(); }}}));
}

}  // namespace WhApp::ActivityCommon
