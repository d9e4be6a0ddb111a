/*
 * Adds a colouring stage to the dots game. getData lets the base class choose the picture, then
 * finds the colouring page with the same sound and checks it before play begins. Once the dots are
 * joined, animateFinalImage sends the picture off the top and, three seconds later,
 * activateColoringMode brings in the easel, the palette, the colours and the drawing. The round
 * isn't completed after the dots, as the colouring has to end it.
 */
#include "quiz/dots/ConnectTheDotsAndFillColorQuiz.h"

#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<ConnectTheDotsAndFillColorQuiz> row("ConnectTheDotsAndFillColorQuiz");

const DotsSettings fillSettings{.ownBanner = true, .secondStage = "coloring"};
// Kept outside the layer, so that a later layer can go on from the set and picture of the last
// one.
DotsTurn fillTurn;

constexpr int ChromeZ = 500, ColorBoardZ = 20000;
constexpr float SlideSeconds = 2;

// The easel stands to the right of the middle, to leave room for the palette.
float easelX() {
    return onScreen(Utilities::isSmallDevice() ? 0.642f : 0.55f, 0).x;
}

// The node must already stand where it is to end, because that position is read as its home. With
// a home of (500, 200) and an offset of (960, 0) it starts at (1460, 200).
void slideIn(Node* node, Point from, float seconds) {
    const Point home = node->position();
    node->setPosition(home + from);
    node->run(moveTo(seconds, home));
}

}  // namespace

ConnectTheDotsAndFillColorQuiz::ConnectTheDotsAndFillColorQuiz() : DotsQuizLayer(fillSettings, fillTurn) {}

// The set's keys: 1 the dots' labels, 2 "frameAnimation" where the picture moves, 3 the file of the colouring pages.
AttributeQuizSchema* ConnectTheDotsAndFillColorQuiz::getData() {
    // Comes first, since it sets the quiz set, its index and the final audio id, which the lookups
    // below need.
    AttributeQuizSchema* quiz = DotsQuizLayer::getData();
    quiz->hashKeys = {"colored_object"};
    const std::string& name = quizSet->customKey3;
    requireContent(Utilities::isPlainName(name), "its set names no colouring pages");
    const auto pages = loadQuizJson(name, parseColorTheObjectJson);
    requireContent(pages && quizSetIndex < pages->sets.size(), quizPath(name) + " has too few sets");
    // Page and picture are matched by sound alone, so a page's sound has to equal the final audio
    // id exactly.
    const auto page = std::ranges::find(pages->objectsList, finalAudioId, &ColorTheObjectQuizSetSchema::sound);
    requireContent(page != pages->objectsList.end(), quizPath(name) + " has no page for " + finalAudioId);
    // Copied, because the loaded pages end with this method and the colouring starts much later.
    page_ = *page;
    // A drawing receives the fill markers listed before it, so the list has to begin with one.
    requireContent(!page_.drawing().img.empty() && page_.imgSet.front().isFillMarker(),
                   quizPath(name) + " has nothing to colour for " + finalAudioId);
    createColorboardData(quiz, pages->colorSets);
    return quiz;
}

// Two columns at the left. A colour board counts from the middle of the screen.
void ConnectTheDotsAndFillColorQuiz::createColorboardData(AttributeQuizSchema* quiz,
                                                          std::vector<ColorBoardSchema> colors) const {
    const float width = canvasSize.width, blob = sizeOf("common/chrome/quiz/color_blob.png").width;
    float offset = (Utilities::isSmallDevice() ? 0.055f : 0.0275f) * width;
    // Replaces the offset chosen above. On a width of 1400 it is -289.6 - 77 = -366.6, which moves
    // the columns to the right instead of the left.
    if (Utilities::isAspect19by9()) offset = (676 - width) * 0.4f - 0.055f * width;
    for (std::size_t i = 0; i < colors.size(); ++i) {
        // The first half of the colours goes into the left column. With a width of 960, a blob of
        // 80 and an offset of 26.4, the columns come to x = -348 and x = -256. Of five colours,
        // two stand at the left and three at the right.
        const float column = i < colors.size() / 2 ? 1.975f : 3.125f;
        colors[i].x = int(std::floor(blob * column - width / 2) - offset);
    }
    quiz->colorBoard = std::move(colors);
}

void ConnectTheDotsAndFillColorQuiz::animateFinalImage() {
    const Action rise = moveBy(1.2f, {0, canvasSize.height});
    imageSprite->run(quizSet->customKey2 == "frameAnimation" ? sequence(frameAnimation(1), wait(0.5f), rise) : rise);
    playSound(finalAudioId);
    // These three seconds run beside the picture's own action and don't wait for its end.
    run(sequence(wait(3), call([this] { activateColoringMode(); })));
}

// --- colouring

void ConnectTheDotsAndFillColorQuiz::activateColoringMode() {
    // The chrome and the colours come in while the drawing still waits at scale 0. The stage's
    // report is named after the last image of the page.
    createChromeElements();
    addColorBoard();
    addDrawing();
    startSecondStage(page_.imgSet.back().img);
    playSound("dots_now_colour");
}

void ConnectTheDotsAndFillColorQuiz::createChromeElements() {
    const Point across{Utilities::getVisibleSize().width, 0}, bottom = onScreen(0.5f, 0);
    auto addChrome = [this](const std::string& id) { return addPicture(this, imageOf(id), {}, ChromeZ); };

    Sprite* frame = addChrome("quizchrome_set1_canvas_1");
    // Each piece is put in its final place before slideIn reads it. The frame comes from the
    // right, the base from below and the palette from the left.
    frame->setPosition(easelX(), onScreen(0, 0.46f).y - 14);
    slideIn(frame, across, SlideSeconds);

    Sprite* base = addChrome("quizchrome_set1_canvas_base");
    const Size baseSize = base->contentSize();
    base->setPosition(bottom + Point{0, baseSize.height / 2 - 1});
    // One and a half heights down puts even the top edge of the base below the screen.
    slideIn(base, {0, -1.5f * baseSize.height}, 1.5f);

    Sprite* palette = addChrome("quizchrome_set1_color_palette_background");
    const Size size = palette->contentSize();
    // On larger screens the palette's unscaled left edge lines up with that of the base: with the
    // middle at 480, a base of 900 and a palette of 300, x is 480 - 450 + 150 = 180.
    const float x =
        Utilities::isSmallDevice() ? onScreen(1.f / 6, 0).x : bottom.x - baseSize.width / 2 + size.width / 2;
    palette->setPosition(x, bottom.y + size.height / 2 + 29);
    palette->setScale(1.2f);
    slideIn(palette, across * -1, SlideSeconds);
}

void ConnectTheDotsAndFillColorQuiz::addColorBoard() {
    ColorPicker* picker = ColorPicker::getInstance();
    Node* board = picker->getColorBoard(quizSchema->colorBoard);
    DomUtils::setSelector(board, "colorMenu");
    add(board, ColorBoardZ);
    // The board has to be added before this search, which looks for its buttons by their selector.
    for (Node* button : findNodes({"menuItem"})) addPictureInCenter(button, imageOf("quizchrome_set1_color_effect"), 1);
    slideIn(board, {-canvasSize.width, 0}, SlideSeconds);
    // The picker is shared, so it may still hold a colour that has no index. Then a starting
    // colour is set; otherwise the last choice stays.
    if (ColorPicker::getColorIndexFromColor4B(picker->getColor()).empty())
        picker->setColor(Utilities::parseHexColor4B("01FFFF"));
}

// It is finished when as many white regions are coloured as fill targets stand before it.
void ConnectTheDotsAndFillColorQuiz::addDrawing() {
    const Point middle{easelX(), canvasOrigin.y - 8 + heightBelowBanner() / 2};
    std::vector<FloodFillCoordSchema> fillTargets;
    for (const ColorTheObjectImageSetSchema& element : page_.imgSet) {
        if (element.isFillMarker()) {
            // A marker counts from the middle of the drawing, and the target from the layer's
            // origin. With the middle at (528, 250), a marker at (-30, 40) becomes (498, 290).
            fillTargets.push_back({int(middle.x) + element.x, int(middle.y) + element.y, element.color()});
            continue;
        }
        AttributeSpriteSchema* record = AttributeSpriteSchema::create(element.img, middle);
        record->selector = "quiz";
        record->isSolution = true;
        // Touch stays off until the drawing has its full size, 2 + 0.8 seconds from now, so that
        // no colouring starts on a picture that is still growing.
        record->hasTouchActions = record->bringToFrontOnTouch = record->isTouchable = false;
        AttributeQuizBaseSprite* drawing = addToPlay(record);
        drawing->setZ(element.zIndex);
        drawing->isFillable = true;
        drawing->fillMode = AttributeQuizBaseSprite::FillFreely;
        // The list isn't emptied between drawings, so a later one also gets the targets of those
        // before it.
        drawing->markConnectingPoints(fillTargets);
        drawing->setScale(0);
        drawing->run(sequence(wait(SlideSeconds), scaleTo(0.8f, 1), call([drawing] { drawing->isTouchable = true; })));
        texturesToPurge.push_back(element.img);
    }
}

void ConnectTheDotsAndFillColorQuiz::onQuizProcessingComplete() {
    DotsQuizLayer::onQuizProcessingComplete();
    // The second completion event of the round. The base class logged the first for the dots, and
    // by now the stage is 2, so this one tells of the colouring.
    logStage(EventType::quizComplete);
}

}  // namespace WhApp::Quiz
