/*
 * Builds the play in steps that follow from callbacks: a row of trees, the walk of the chosen one
 * to its place, then a board with tabs. loadView only puts up the row; a tap or a timer leads to
 * onTreeSelected, and the end of the walk to loadDecorationScene. From then on each press of a tab
 * makes populateTabContents refill decorations_. Balls, candies and socks get selectedTree_ as
 * their target, while a star only changes the picture of treeTopStar_. Both pointers are set along
 * the way, so the order of the steps must stay.
 */
#include "quiz/festivals/ChristmasTreeDecorationQuiz.h"

#include "controls/interactive/RespawnableDraggableSprite.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<ChristmasTreeDecorationQuiz> row("ChristmasTreeDecorationQuiz");

constexpr int TreeCount = 4, OptionRows = 2, OptionColumns = 3;
constexpr int TreeZ = 501, BoardZ = 5000, OptionZ = 5050, DecorationsZ = 20000;
constexpr float ChoiceSeconds = 3, TreeSpeed = 120, TreeScale = 1.1f, TabScale = 1.1f;
constexpr float LightsMargin = 30;  // of the tree stays dark, above and below
constexpr std::string_view ChoiceTimer = "treeSelectorScheduler", TreeName = "decorativeChristmasTree";
constexpr std::string_view TabSprite = "buttonSprite_{0}";
constexpr std::string_view LightFrame = "common/scenes/scene204/christmas_tree_light_{0}.png";

std::string image(std::string_view name) {
    return filled("common/scenes/scene204/{0}.png", name);
}

std::string tabImage(std::string_view tab, bool isOpen) {
    return image(filled(isOpen ? "christmas_tabs_{0}_selected" : "christmas_tabs_{0}", tab));
}

void addXmasLight(Node* tree) {
    const Size size = tree->contentSize();
    const float height = sizeOf(filled(LightFrame, 1)).height;
    Sprite* lights = addPicture(tree, {}, {size.width / 2, size.height - height / 2 - LightsMargin});
    // A tree 460 high with a frame 400 high gives (460 - 60) / 400 = 1. A frame of no height would
    // mean a division by zero, so the scale is then left alone.
    if (height > 0) lights->setScale((size.height - 2 * LightsMargin) / height);
    loopFilm(lights, LightFrame, 1, 2, 0.5f);
}

}  // namespace

struct ChristmasTreeDecorationQuiz::Tab {
    std::string_view name, pictures;
    int pictureCount;
    float largestScale;
};

// The order matters: the first tab is open at the start, and the last is the one treated as stars.
// Tabs are told apart by address, so hand on references into this array and not copies.
const std::array<ChristmasTreeDecorationQuiz::Tab, 4> ChristmasTreeDecorationQuiz::Tabs{
    {{"ball", "christmas_ball_{0}", 9, 1},
     {"candy", "christmas_candy_{0}", 6, 1},
     {"socks", "christmas_socks_{0}", 10, 0.8f},
     {"stars", "christmas_star_{0}", 6, 1}}};

AttributeQuizSchema* ChristmasTreeDecorationQuiz::getData() {
    suppressAutoComplete = true;
    AttributeQuizSchema* quiz =
        createQuizSchema(openQuizSet({.ownBanner = false, .fullBleed = QuizOpening::FullBleed::Always}));
    quiz->showQuestionBubble = false;
    return quiz;
}

void ChristmasTreeDecorationQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    createTreeOptions();
}

void ChristmasTreeDecorationQuiz::createTreeOptions() {
    const GridSchema grid = gridOver(partOf(canvas(), 0, 0, 1, 0.9f), 1, TreeCount);
    for (int number = 0; Point cell : grid.cells) {
        const std::string name = filled("christmas_tree_{0}", ++number);
        Sprite* tree = treeOptions_.emplace_back(addPicture(this, image(name), cell, TreeZ, name));
        scaleToFit(tree, grid.cellSize);
        onTap(tree, [this, tree] { onTreeSelected(tree); }, {.when = Tap::ReleasedAnywhere});
    }
    once(ChoiceSeconds, ChoiceTimer, [this] { onTreeSelected(anyOf(treeOptions_)); });
}

void ChristmasTreeDecorationQuiz::onTreeSelected(Sprite* tree) {
    // Without this the timer would choose a second time after a tap, from a list that is empty by
    // then.
    unschedule(ChoiceTimer);
    // The exchange empties the list, so that no pointers stay behind to trees that remove
    // themselves after fading. The chosen tree loses its listener too, or it could be chosen again
    // while it walks.
    for (Sprite* option : std::exchange(treeOptions_, {})) {
        option->removeListeners();
        if (option != tree) option->run(sequence(fadeOut(1), removeSelf()));
    }
    selectedTree_ = tree;
    tree->setName(TreeName);
    addXmasLight(tree);
    const Point place = canvasOrigin + Point{0.3f * canvasSize.width, 0.62f * tree->contentSize().height};
    // Only the way across sets the time: 240 points at 120 a second take 2 seconds, whatever the
    // change in height.
    const float seconds = std::abs(place.x - tree->position().x) / TreeSpeed;
    tree->run(sequence(together(moveTo(seconds, place), scaleTo(seconds, TreeScale)),
                       call([this] { loadDecorationScene(); })));
}

// Called when the walk is over, because the star is placed by the bounding box of the tree, which
// must have its final position and scale by then.
void ChristmasTreeDecorationQuiz::loadDecorationScene() {
    const auto [width, height] = sizeOf(image("christmas_board"));
    const Point middle{canvas().maxX() - (Utilities::isAspect4by3() ? 0.55f : 0.8f) * width,
                       canvasOrigin.y + 0.75f * height};
    Sprite* board = addPicture(this, image("christmas_board"), middle, BoardZ);
    board->setScale(1.2f);
    letAppear(board, 1);

    const Rect tabRow(middle + Point{-0.45f * width, 0.3f * height - 30}, {0.9f * width, 0.2f * height});
    const GridSchema tabGrid = gridOver(tabRow, 1, int(Tabs.size()));
    for (auto cell = tabGrid.cells.begin(); const Tab& tab : Tabs) {
        Sprite* picture = Utilities::createSprite(tabImage(tab.name, false));
        DomUtils::setSelector(picture, filled(TabSprite, tab.name));
        // The reference points into the static Tabs, which outlives the button. A copy would fail
        // the comparisons by address in populateTabContents.
        auto open = [this, &tab] { populateTabContents(tab); };
        div* button = createButton(picture, open, DivTouchEffect::Jelly);
        DomUtils::setSelector(button, filled("button_{0}", tab.name));
        button->setScale(TabScale);
        button->setPosition(*cell++);
        add(button, BoardZ + 1);
    }

    decorations_ = Node::create();
    decorations_->setContentSize(0.9f * width, 0.8f * height - 40);
    decorations_->setPosition(middle - Point{width, height} * 0.45f);
    add(decorations_, DecorationsZ);
    // Finds the tab pictures by their selectors and fills decorations_, so both have to be there
    // first.
    populateTabContents(Tabs.front());

    const std::string star = image("christmas_star_1");
    // For a star 100 high the middle lies 15 above the tree. At scale 0.6 it reaches 30 down from
    // there, and so covers the tip by 15.
    const Point top{selectedTree_->position().x, selectedTree_->boundingBox().maxY() + 0.15f * sizeOf(star).height};
    treeTopStar_ = addPicture(this, star, top, TreeZ + 1, "treeTopStar");
    // Faint until onStarOptionClicked gives it full opacity.
    treeTopStar_->setOpacity(50);
    treeTopStar_->setScale(0.6f);
}

// Sets the picture of every tab anew, so the one open before closes without being remembered. What
// still lies in decorations_ is removed before the new options go in.
void ChristmasTreeDecorationQuiz::populateTabContents(const Tab& tab) {
    for (const Tab& each : Tabs) {
        findSprite(this, filled(TabSprite, each.name))->setTexture(tabImage(each.name, &each == &tab));
    }
    decorations_->removeChildren();
    if (&tab == &Tabs.back()) return populateStarOptions(tab);
    populateObjectOptions(tab);
}

GridSchema ChristmasTreeDecorationQuiz::optionsGrid(float cellShare) const {
    GridSchema grid = gridOver({{}, decorations_->contentSize()}, OptionRows, OptionColumns);
    // Only the size shrinks and the middles stay, which leaves gaps: with a share of 0.7, a cell
    // 100 wide holds a picture of at most 70.
    grid.cellSize = grid.cellSize * cellShare;
    return grid;
}

void ChristmasTreeDecorationQuiz::populateObjectOptions(const Tab& tab) {
    const GridSchema grid = optionsGrid(0.7f);
    std::vector<int> numbers;
    // The upper bound is one past the last picture: nine balls give 1 and 10.
    Utilities::getNRandomNumbers(numbers, grid.cells.size(), 1, tab.pictureCount + 1);
    for (auto number = numbers.begin(); Point cell : grid.cells) {
        RespawnableDraggableSprite* option = RespawnableDraggableSprite::create();
        option->imagePath = image(filled(tab.pictures, *number++));
        option->initWithFile(option->imagePath);
        option->isDraggable = true;
        option->homePosition = cell;
        // Must equal the name that onTreeSelected gave the tree.
        option->pegKey = TreeName;
        option->targets = {{selectedTree_, image(DomUtils::getSelector(selectedTree_))}};
        // A sock that would fit at 0.9 is held to 0.8, and one that fits at 0.5 stays at 0.5. The
        // content size comes from the picture, so initWithFile has to run before this.
        option->restScale = std::min(tab.largestScale, Utilities::getScaleF(option->contentSize(), grid.cellSize));
        option->setScale(option->restScale);
        option->setPosition(cell);
        DomUtils::setSelector(option, option->imagePath);
        decorations_->add(option, OptionZ);
    }
}

void ChristmasTreeDecorationQuiz::populateStarOptions(const Tab& tab) {
    const GridSchema grid = optionsGrid(0.75f);
    // Shows the stars in order, one for each cell, without reading pictureCount. A larger grid
    // would need more pictures.
    for (int number = 0; Point cell : grid.cells) {
        const std::string name = filled(tab.pictures, ++number);
        auto putOnTop = [this, name] { onStarOptionClicked(name); };
        div* option = addButton(decorations_, image(name), cell, OptionZ, name, putOnTop, DivTouchEffect::Jelly);
        option->setScale(std::min(tab.largestScale, Utilities::getScaleF(option->contentSize(), grid.cellSize)));
    }
}

void ChristmasTreeDecorationQuiz::onStarOptionClicked(std::string_view star) {
    treeTopStar_->setTexture(image(star));
    treeTopStar_->setOpacity(255);
}

}  // namespace WhApp::Quiz
