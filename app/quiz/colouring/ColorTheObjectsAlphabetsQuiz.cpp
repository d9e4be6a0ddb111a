/*
 * Shows one page of a colouring book and lets the child move between pages. The base class loads
 * the description and the stored page, then calls back for the screen built here. The page buttons
 * store the page to open next, mark the index as settled and only then report a skip, because the
 * skip handler of the base class would otherwise move the index on itself. A separate path writes
 * the coloured picture to the saved book, unless the one kept there is further on.
 */
#include "quiz/colouring/ColorTheObjectsAlphabetsQuiz.h"

#include "common/Url.h"
#include "kit/Filling.h"
#include "kit/SavedPictures.h"
#include "kit/kit.h"
#include "platform/Instrumentation.h"
#include "quiz/colouring/ColouringCanvas.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizTurns.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<ColorTheObjectsAlphabetsQuiz> row("ColorTheObjectsAlphabetsQuiz");

constexpr std::string_view ColorBox = "common/scenes/scene228/tracing_colour_box.png";
constexpr std::string_view Artboard = "common/scenes/scene228/tracing_artboard.png";
constexpr std::string_view PrevButton = "common/scenes/scene228/tracing_backward_button.png";
constexpr std::string_view NextButton = "common/scenes/scene228/tracing_forward_button.png";
constexpr std::string_view ReloadButton = "common/scenes/scene228/tracing_reload_icon.png";

constexpr float ArtboardGap = 5, WordInset = 30;
constexpr float RowHeight = 1.3f;  // in heights of a swatch
constexpr float Snug = 0.95f;      // the share of its room that the column and each swatch take
constexpr Point SwatchOffset{3, 0}, PulledOut{-10, 0};
constexpr int ButtonZ = 1000;

}  // namespace

AttributeQuizSchema* ColorTheObjectsAlphabetsQuiz::getData() {
    AttributeQuizSchema* quiz = ColorTheObjectsQuiz::getData();
    quiz->showQuestionBubble = false;
    return quiz;
}

// A link can open the book at any page.
int ColorTheObjectsAlphabetsQuiz::getCurrentObjectIndex() const {
    // The link's page counts only together with q1_loadFromUrl set to true; otherwise the stored
    // turn of the base class decides.
    const std::optional<int> linked = getLinkNumber("q1_set");
    if (linked && Url::getParam(descriptor->uri, "q1_loadFromUrl") == "true")
        return indexOrFirst(*linked, description->objectsList.size());
    return ColorTheObjectsQuiz::getCurrentObjectIndex();
}

// --- the screen

Node* ColorTheObjectsAlphabetsQuiz::populateCanvasElements() {
    const auto [width, height] = Utilities::getVisibleSize();
    const float boxWidth = sizeOf(ColorBox).width;
    populatePalette(addPicture(this, ColorBox, {width - boxWidth / 2, 0.47f * height}, ChromeZ));
    addPageButtons();
    keepSafe(this, [this] { keepColouring(); });

    const float inset = boxWidth + ArtboardGap;
    // The inset is left on both sides, though the box stands only at the right, which keeps the
    // artboard in the middle: a width of 480 and a box of 60 give an inset of 65 and a room 350
    // wide.
    const Rect room(inset, 0.015f * height, width - 2 * inset, 0.82f * height);
    Node* artboard = addStretchedPicture(this, Artboard, room, ChromeZ, "canvas_sprite");
    addNameAndLetterForImage(artboard, picture.word, picture.alphabet, WordInset);
    return artboard;
}

// A column that scrolls, with the first colour at its top.
void ColorTheObjectsAlphabetsQuiz::populatePalette(Node* box) {
    const std::vector<ColorBoardSchema>& colors = description->colorSets;
    // With no colours there is no first swatch to measure, so the height is 0 and front() is not
    // called on an empty list.
    const Size cell{box->contentSize().width, colors.empty() ? 0 : RowHeight * sizeOf(colors.front().src_img).height};
    div* column = div::create({cell.width, cell.height * float(colors.size())});
    DomUtils::setSelector(column, "colorsDiv");

    // Places are centres, counted down from the column's top: three cells 50 high give 125, 75 and
    // 25.
    Point place = shareOf(column, 0.5f, 1) + Point{0, -cell.height / 2} + SwatchOffset;
    for (const ColorBoardSchema& color : colors) {
        div* swatch = createButton(createSlot(color.src_img, cell * Snug), {});
        swatch->onClick([this, swatch, value = color.colorValue] { colorButtonClicked(swatch, value); });
        swatch->setPosition(place);
        column->add(swatch);
        place.y -= cell.height;
    }

    ScrollView* view = ScrollView::create();
    view->setContentSize(cell.width, Snug * box->contentSize().height);
    view->setAnchor(0.5f, 0.5f);
    view->setPosition(shareOf(box, 0.5f, 0.5f));
    view->setInnerSize(column->contentSize());
    column->setPosition(view->innerSize().center());
    view->put(column);
    box->add(view);
}

void ColorTheObjectsAlphabetsQuiz::addPageButtons() {
    const Point left = canvasOrigin + Point{15, 0.3f * canvasSize.height};
    const float prevWidth = sizeOf(PrevButton).width;
    const Size reload = sizeOf(ReloadButton);
    addButton(this, PrevButton, left + Point{prevWidth / 2, 0}, ButtonZ, "prevButton",
              [this] { onPrevButtonClicked(); });
    addButton(this, NextButton, left + Point{1.5f * prevWidth + sizeOf(NextButton).width / 2, 0}, ButtonZ, "nextButton",
              [this] { onNextButtonClicked(); });
    addButton(this, ReloadButton, left + Point{0.75f * prevWidth + reload.width / 2, 2 * reload.height}, ButtonZ,
              "reloadButton", [this] { onResetButtonClicked(); });
}

// Every visit begins with a blank page, so the picture that is there stays until this one is finished, or as far.
void ColorTheObjectsAlphabetsQuiz::keepColouring() const {
    // A page with nothing filled is not written. Otherwise it is written when no picture is kept
    // yet, when it is complete, or when its white share is no larger than the kept one's, give or
    // take Speck: against 0.4, an unfinished page with 0.4005 is written and one with 0.45 is not.
    AttributeQuizBaseSprite* drawing = AttributeQuizBaseSprite::of(findNode("quiz"));
    if (!drawing || drawing->getFillPercentage() == 0) return;
    const SavedPictures book(SavedPictures::AlphabetFolder);
    const Image* earlier = book.getImageData(picture.img);
    constexpr float Speck = 0.001f;  // where lines meet, or a window of another size cuts differently
    if (!earlier || drawing->getFillPercentage() == 100 ||
        whiteShare(drawing->getImageData()) <= whiteShare(earlier) + Speck)
        book.saveWithThumbnail(picture.img, drawing->getImageData());
}

// --- touches

void ColorTheObjectsAlphabetsQuiz::colorButtonClicked(Node* swatch, const std::string& color) {
    // The old swatch loses the active name before the new one gets it, so that findNode has one
    // match next time. Tapping the active swatch again shifts it back and out, which leaves it
    // where it was.
    if (Node* before = findNode("activeColorNode")) {
        displace(before, -PulledOut);
        changeNodeSelector(before, "oldActiveColorNode");
    }
    displace(swatch, PulledOut);
    changeNodeSelector(swatch, "activeColorNode");
    setActiveColor(color);
}

// All three count from the page on the screen: the stored one is the next already when this one is finished.
void ColorTheObjectsAlphabetsQuiz::onPrevButtonClicked() {
    // Adding the count first keeps the remainder from going negative: of 26 pages, page 0 leads
    // back to 25.
    turnTo((objectIndex + objectCount() - 1) % objectCount());
}

void ColorTheObjectsAlphabetsQuiz::onNextButtonClicked() {
    // On a finished page this does nothing, since the turn has already moved on; otherwise it
    // moves it, and the skip handler in leavePage then leaves it alone.
    incrementIndex();
    leavePage();
}

void ColorTheObjectsAlphabetsQuiz::onResetButtonClicked() {
    turnTo(objectIndex);
}

void ColorTheObjectsAlphabetsQuiz::turnTo(int index) {
    setCurrentSetIndex(index);
    // Makes incrementIndex return early, or the skip that follows would overwrite the chosen index
    // with the page after the current one.
    indexAdvanced = true;
    leavePage();
}

// Every page is a play of its own, so turning one is a skip.
void ColorTheObjectsAlphabetsQuiz::leavePage() {
    Instrumentation::getInstance()->logEventWithName(EventType::click, "quizSkip");
    onQuizSkippedEvent();
    events().send(GameLayer::GameLayerEvent_RaiseGameSkipEvent, this);
}

// --- the end

void ColorTheObjectsAlphabetsQuiz::animateResultAndCallComplete() {
    constexpr float WordBegins = 1.4f;
    if (Node* drawing = findNode("quiz")) showSparkleAnimation(drawing);
    run(timeline({{0, sayLetter(picture.alphabet, picture.audioId)}, {WordBegins, completion()}}));
}

}  // namespace WhApp::Quiz
