/*
 * Lets the child colour with crayons and remembers the pulled-out one in a static index that
 * outlives the page. getData chooses the landscape and the picture, moves the stored index on at
 * once, and matches the picker's colour to a crayon; loadView then puts up the drawing, the
 * crayons, the flap and, on a wide screen, the monster. A colour change goes from the picker to
 * checkAndSetColorButtonActive, which updates the index, the crayons' places and the monster's
 * tint together.
 */
#include "quiz/colouring/ColorTheObjectsQuizV2.h"

#include "common/AppManager.h"
#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"
#include "platform/Instrumentation.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizObjects.h"
#include "quiz/kit/QuizTurns.h"
#include "sprites/PotpourriSprite.h"
#include "storage/DataStore.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<ColorTheObjectsQuizV2> row("ColorTheObjectsQuizV2");

constexpr std::string_view NextPictureKey = "ColorTheObjectsQuizV2ObjectIndex";
constexpr std::string_view Background = "common/scenes/scene187/fill_the_colors_background_{0}.png";
constexpr std::string_view Flap = "common/scenes/scene187/flap_{0}.png";  // the crayons stick out from under it
constexpr const char* MonsterBody = "rws187_character_body";

// Below this the drawing moves left, above it the monster appears; at exactly 1.5 the drawing is
// in the middle and there is no monster.
constexpr float WideEnoughForMonster = 1.5f;  // of the screen's aspect
constexpr Point PulledOut{-18, 0};

Color4 colorOfCrayon(int index) {
    return Utilities::parseHexColor4B(ColorPicker::getColor4BFromColorIndex(index));
}

}  // namespace

// "customKey1": the landscape, which names the background and the flap.
AttributeQuizSchema* ColorTheObjectsQuizV2::getData() {
    openDescription("ColorTheObjectsQuizV2");
    panelAdSupported = true;
    const ColorTheObjectSetSchema& set = description->sets.at(std::size_t(getSetIndex(description->sets.size())));
    objectIndex_ = getNextObjectIndex();
    AttributeQuizSchema* quiz = setupPageMetadata(set, objectIndex_);
    quiz->backgroundImage = filled(Background, set.customKey1);
    quiz->flipBackground = true;
    // Has to be set before the colour board is made, which measures this image.
    flapImage_ = filled(Flap, set.customKey1);
    quiz->colorBoard = createColorboardData();

    // The colour that was used last stays, if there is such a crayon.
    const ColorPicker* picker = ColorPicker::getInstance();
    const Color4 currentColor =
        picker->noColorSelected() ? Utilities::parseHexColor4B(ColorPicker::RED) : picker->getColor();
    const int index = std::atoi(ColorPicker::getColorIndexFromColor4B(currentColor).c_str());
    // A colour that matches no crayon on this board leaves colorButtonIndex as it was.
    if (std::ranges::count(quiz->colorBoard, index, &ColorBoardSchema::colorCode) > 0) colorButtonIndex = index;
    return quiz;
}

// Choosing also moves the stored index on, so a second call for the same page would pass over a
// picture.
int ColorTheObjectsQuizV2::getNextObjectIndex() const {
    const int wanted = getLinkNumber("q1_imgSetIndex").value_or(AppManager::userSettings()->getIntKey(NextPictureKey));
    const int index = indexOrFirst(wanted, description->objectsList.size());
    storeIndex(NextPictureKey, index + 1);
    Instrumentation* analytics = Instrumentation::getInstance();
    // The stored number may run one past the end: after index 9 of 10, 10 is stored, the next
    // visit falls back to 0, and wanted being larger than index marks the restart.
    if (wanted > index) {
        analytics->logEventWithName(EventType::quizStart, "ColorTheObjects_image_cycle_restarted");
        logQuizEvent(EventType::CycleRestarted, {});
    } else {
        analytics->logEventWithName(EventType::quizStart, filled("ColorTheObjects_image_{0}", index));
    }
    return index;
}

// Turned round like the background, along the flap's edge. They have the palette's own colours.
std::vector<ColorBoardSchema> ColorTheObjectsQuizV2::createColorboardData() const {
    std::vector<ColorBoardSchema> crayons = description->colorSets;
    for (ColorBoardSchema& crayon : crayons) {
        crayon.colorValue.clear();
        crayon.rotation += 180;
        // Counted from the middle of the screen: a canvas 480 wide and a flap of 100 give 140, or
        // 155 on a 3 by 2 screen.
        crayon.x = int(canvasSize.width / 2 - sizeOf(flapImage_).width + (Utilities::isAspect3by2() ? 15 : 0));
    }
    return crayons;
}

// --- the screen

void ColorTheObjectsQuizV2::loadView(AttributeQuizSchema* quiz) {
    const float across = Utilities::getAspectRatio() < WideEnoughForMonster ? 0.42f : 0.5f;
    const float height = 0.95f * (canvasSize.height - (hasNavButtonsOffset ? 18 : 0));
    addDrawings(canvasOrigin + Point{across * canvasSize.width, height / 2});

    ColorPicker* picker = ColorPicker::getInstance();
    add(picker->getCrayonsColorBoard(quiz->colorBoard), ColorBoardZ);
    // The picker and the crayons are both set from colorButtonIndex, so the colour in hand and the
    // crayon pulled out agree from the start.
    picker->setColor(colorOfCrayon(colorButtonIndex));
    setColorButtonActive();
    on(ColorPicker::ColorChangedEvent, [this](void*) { checkAndSetColorButtonActive(); });
    createFlapSprite();
    if (Utilities::getAspectRatio() > WideEnoughForMonster) createMonsterSprite();
}

AttributeSpriteSchema* ColorTheObjectsQuizV2::createQuizSprite(const Element& drawing, Point position) const {
    AttributeSpriteSchema* record = ColouringQuiz::createQuizSprite(drawing, position);
    // animateResultAndCallComplete relies on finding the drawing by this selector, so the two
    // names must stay the same.
    record->selector = "FillableSprite";
    record->scale = float(drawing.scale);
    return record;
}

void ColorTheObjectsQuizV2::createFlapSprite() {
    const auto [width, height] = sizeOf(flapImage_);
    addPicture(this, flapImage_, {canvas().maxX() - width / 2, canvasOrigin.y + height / 2}, Topmost - 1)
        ->setFlippedX(true);
}

void ColorTheObjectsQuizV2::createMonsterSprite() {
    const float left = canvasOrigin.x + (Utilities::isAspect3by2() ? 0 : 35);
    auto* monsterSprite =
        PotpourriSprite::create(PotpourriSprite::createSpriteInsideSpriteUri(MonsterBody, "rws187_character_eye"));
    monsterSprite->setPosition(left + sizeOf(imageOf(MonsterBody)).width / 2, 80);
    add(monsterSprite, ChromeZ + 1);
    if (Node* fur = findNode("objectOut")) fur->setColor(colorOfCrayon(colorButtonIndex).rgb());
}

// --- the crayons

void ColorTheObjectsQuizV2::setColorButtonActive() {
    for (Node* crayon : findNodes({"menuItem"})) {
        // Starting from the stored home position, not the present one, keeps repeated calls from
        // pushing a crayon further out each time.
        const Point home = *DomUtils::getData<Point>(crayon, ColorPicker::DefaultPositionsKey);
        crayon->setPosition(crayon->tag() == colorButtonIndex ? home + PulledOut : home);
    }
}

// The picker has marked the tapped crayon with a sparkle; here it is pulled out instead.
void ColorTheObjectsQuizV2::checkAndSetColorButtonActive() {
    for (Node* crayon : findNodes({"menuItem"})) {
        Node* sparkle = crayon->child(ColorPicker::colorMenuItemSparkelsTag);
        // Crayons without the sparkle child are passed over; if none has it, the index stays and
        // the same crayon is pulled out again.
        if (!sparkle) continue;
        sparkle->setOpacity(0);
        colorButtonIndex = crayon->tag();
    }
    setColorButtonActive();
    if (Node* fur = findNode("objectOut")) fur->run(tintTo(1, ColorPicker::getInstance()->getColor().rgb()));
}

// --- the end

void ColorTheObjectsQuizV2::animateResultAndCallComplete() {
    constexpr float Small = 0.15f, Pause = 0.75f;
    constexpr float LeftOfMiddle = 256, TopEdge = 180, Margin = 8;  // of the place where it ends
    Node* drawing = findNode("FillableSprite");
    const auto [width, height] = drawing->contentSize();
    // With a drawing 600 wide on a canvas 480 wide that starts at 0, the middle less 256 is -16,
    // so the limit of 8 + 45 = 53 is used; on a canvas 1024 wide, 256 wins.
    const float leftmost = canvasOrigin.x + Margin + Small * width / 2;  // in sight on a narrow screen too
    const Point away{std::trunc(std::max(canvas().center().x - LeftOfMiddle, leftmost)),
                     std::trunc(TopEdge - Small * height / 2)};
    drawing->run(sequence(wait(Pause), together(scaleTo(1, Small), moveTo(1, away)), wait(Pause), completion()));
}

QuizReport ColorTheObjectsQuizV2::getQuizReport(EventType) const {
    return {"coloring_image_" + std::to_string(objectIndex_) + "_{0}"};
}

void ColorTheObjectsQuizV2::leave() {
    // The picker is shared and outlives the page, so it must not keep pointing at one of this
    // page's crayons.
    ColorPicker::getInstance()->setPreviouslyActiveItem(nullptr);
    ColouringQuiz::leave();
}

}  // namespace WhApp::Quiz
