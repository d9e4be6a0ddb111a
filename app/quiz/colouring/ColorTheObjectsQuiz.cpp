/*
 * Runs a colouring game that goes through its pictures in order, with the next index and the last
 * colour stored under keys made from the quiz name. getData picks the picture, loadView builds the
 * easel and then the drawing on it, and finishing or skipping moves the stored index on.
 * Subclasses can replace the choice of picture and the surroundings, while a flag keeps
 * incrementIndex from advancing more than once for a page.
 */
#include "quiz/colouring/ColorTheObjectsQuiz.h"

#include "common/AppManager.h"
#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"
#include "platform/Instrumentation.h"
#include "quiz/colouring/ColouringCanvas.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizObjects.h"
#include "quiz/kit/QuizTurns.h"
#include "storage/DataStore.h"

namespace WhApp::Quiz {

namespace {

// One game under three names, each with its own pictures, turn and colour.
const QuizRow<ColorTheObjectsQuiz> row("ColorTheObjects"), rowV4("ColorTheObjectsQuizV4"),
    rowV5("ColorTheObjectsQuizV5");

constexpr float PaletteGap = 5, BannerRoom = 55;

}  // namespace

AttributeQuizSchema* ColorTheObjectsQuiz::getData() {
    // Only the first of the three names differs from its description's name; the other two open
    // the one named like themselves.
    openDescription(descriptor->quizId == "ColorTheObjects" ? "ColorTheObjectsQuiz" : descriptor->quizId);
    // The description must be open by now, since the choice is bounded by its list. The index is
    // stored again at once, so a page that is left unfinished comes back, even one chosen by an
    // override.
    objectIndex = getCurrentObjectIndex();
    setCurrentSetIndex(objectIndex);
    return setupPageMetadata(description->sets.front(), objectIndex);
}

// --- the pictures in turn

int ColorTheObjectsQuiz::getCurrentObjectIndex() const {
    return storedIndex(currentSetIndexKey(), description->objectsList.size());
}

void ColorTheObjectsQuiz::setCurrentSetIndex(int index) const {
    storeIndex(currentSetIndexKey(), index);
}

void ColorTheObjectsQuiz::incrementIndex() {
    // Finishing, skipping and a page button can all lead here for one page; the flag lets only the
    // first call through.
    if (std::exchange(indexAdvanced, true)) return;
    // After the last picture comes the first: of 12, index 11 leads to 0, which also logs a
    // restart. The event after that names the picture just played, not the next.
    const int next = (objectIndex + 1) % objectCount();
    setCurrentSetIndex(next);
    Instrumentation* analytics = Instrumentation::getInstance();
    if (next == 0) analytics->logEventWithName(EventType::quizStart, quizName + "_restart");
    analytics->logEventWithName(EventType::quizStart, filled(quizName + "_{0}", objectIndex));
}

// --- the screen

void ColorTheObjectsQuiz::loadView(AttributeQuizSchema*) {
    // createQuizSprite takes its place and size limit from canvas_, so the canvas comes before the
    // drawings.
    canvas_ = populateCanvasElements();
    addDrawings(canvas_->position());
    const std::string color = AppManager::userSettings()->getKey(activeColorKey());
    setActiveColor(color.empty() ? std::string(ColorPicker::RED) : color);
    logQuizEvent(EventType::quizStart, reportOfPicture(EventType::quizStart));
}

Node* ColorTheObjectsQuiz::populateCanvasElements() {
    const auto [width, height] = Utilities::getVisibleSize();
    const std::string baseImage = imageOf("quizchrome_set1_canvas_base");
    const std::string paletteImage = imageOf("quizchrome_set1_color_palette_background_1");
    const std::string canvasImage = imageOf("quizchrome_set1_canvas_1");
    const Rect base(CornerButtonRoom, 0, width - 2 * CornerButtonRoom, sizeOf(baseImage).height);
    addStretchedPicture(this, baseImage, base, ChromeZ);

    const Size palette = sizeOf(paletteImage);
    const float y = base.maxY() + palette.height / 2;
    // An odd colour goes to the right: nine are split into four and five. Both calls only append
    // to the schema's colour board, so addColorButtons has to come after them.
    const std::span colors(description->colorSets);
    populatePalette(addPicture(this, paletteImage, {base.minX() + palette.width / 2, y}, ChromeZ),
                    colors.first(colors.size() / 2));
    populatePalette(addPicture(this, paletteImage, {base.maxX() - palette.width / 2, y}, ChromeZ),
                    colors.subspan(colors.size() / 2));
    addColorButtons();

    const float inset = palette.width + PaletteGap;
    const Rect paper(base.minX() + inset, base.maxY(), base.width - 2 * inset, height - base.height - BannerRoom);
    return addStretchedPicture(this, canvasImage, paper, ChromeZ, "canvas_sprite");
}

// From the bottom up. A colour board counts from the middle of the screen.
void ColorTheObjectsQuiz::populatePalette(const Node* palette, std::span<const ColorBoardSchema> colors) {
    const GridSchema grid = gridOver(palette->boundingBox(), int(colors.size()), 1);
    for (std::size_t i = 0; i < colors.size(); ++i) {
        // On a screen of 480 by 320 a cell at (300, 100) becomes (60, -60).
        const Point place = grid.cells[i] - Utilities::getWinCenter();
        ColorBoardSchema& button = quizSchema->colorBoard.emplace_back(colors[i]);
        button.x = int(place.x);
        button.y = int(place.y);
    }
}

void ColorTheObjectsQuiz::addColorButtons() {
    ColorPicker* picker = ColorPicker::getInstance();
    add(picker->getColorBoard(quizSchema->colorBoard), ColorBoardZ);
    // The menu items can be found once the board has been added, so the effect pictures are put on
    // afterwards.
    for (Node* button : findNodes({"menuItem"})) addPictureInCenter(button, imageOf("quizchrome_set1_color_effect"), 1);
    on(ColorPicker::ColorChangedEvent,
       [this, picker](void*) { setActiveColor(Utilities::color4bToHex(picker->getColor())); });
}

// In the middle of the canvas, and made smaller when it is too large for it.
AttributeSpriteSchema* ColorTheObjectsQuiz::createQuizSprite(const Element& drawing, Point) const {
    AttributeSpriteSchema* record = ColouringQuiz::createQuizSprite(drawing, canvas_->position());
    // A factor of 0.6 is used as it is, while 1.4 is cut to 1, so small drawings are not blown up.
    record->scale = std::min(1.f, Utilities::getScaleF(sizeOf(drawing.img), canvas_->boundingBox().size()));
    return record;
}

void ColorTheObjectsQuiz::setActiveColor(const std::string& color) {
    ColorPicker::getInstance()->setColor(Utilities::parseHexColor4B(color));
    AppManager::userSettings()->setKey(activeColorKey(), color);
}

// --- the end. A picture that is finished or skipped has had its turn; one that is left comes again.

void ColorTheObjectsQuiz::onQuizProcessingComplete() {
    incrementIndex();
    ColouringQuiz::onQuizProcessingComplete();
}

void ColorTheObjectsQuiz::onQuizSkippedEvent() {
    incrementIndex();
    ColouringQuiz::onQuizSkippedEvent();
}

QuizReport ColorTheObjectsQuiz::reportOfPicture(EventType type) const {
    return {"coloring_image_" + Utilities::getAbsFileName(picture.img) + "_{0}", type};
}

// The start is reported twice: as that of any quiz, and by `loadView` with its picture.
QuizReport ColorTheObjectsQuiz::getQuizReport(EventType type) const {
    return type == EventType::quizStart ? ColouringQuiz::getQuizReport(type) : reportOfPicture(type);
}

}  // namespace WhApp::Quiz
