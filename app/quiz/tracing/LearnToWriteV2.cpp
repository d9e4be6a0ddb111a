/*
 * Lets the player trace one character at a time with a crayon from a box of three. getData opens
 * the set and takes the next object, then loadView lays out the set buttons, arrows, crayon box
 * and character from screen and picture sizes. While the quiz runs, setCrayonActive moves the
 * marks to the picked crayon, and patternMatchedEvent ends the round with sound and effects.
 */
#include "quiz/tracing/LearnToWriteV2.h"

#include "common/Utilities.h"
#include "controls/interactive/ColorPicker.h"
#include "controls/ui/DomUtils.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<LearnToWriteV2> row("LearnToWriteV2");

const TracingSettings settings{
    .setChoice = TracingSettings::SetChoice::ButtonsOrLink,
    .setName = &QuizSetDataSchema::type,
    .crayons = {.objectId = "crayon_set4_crayon_{0}",
                .firstColor = ColorPicker::OLIVE,
                .keptColors = {5, 11, 13, ColorPicker::GoldTextureTag, ColorPicker::BlueTextureTag}},
    .brushScales = {{"hindi", 0.7f}},
    .redrawsGlitter = false,
    .reports = {.walk = TracingSettings::Reports::Walk::ByName,
                .context = "tracing_{0}",
                .namesEvent = false,
                .start = TracingSettings::Reports::Start::Own},
};
// Lives at file scope, so every layer of this quiz is built with the same turn and it outlasts
// each of them.
TracingTurn turn;

constexpr std::string_view SpokenKinds[] = {"sound_shape", "sound_number", "letter_spanish", "alphabets_small",
                                            "sound_alphabets"};
constexpr std::string_view Highlight = "crayonSelectedHighlight", SelectedCover = "crayonSelectedCover";
constexpr int CrayonCount = 3;
constexpr int BoxZ = 1000, ButtonZ = 1500, CrayonZ = 6000;
// The layers on one crayon build up in this order: the plain cover, then the coloured wax of the
// picked crayon over it, then the selected cover on top. If the wax were below CoverZ, the plain
// cover would hide it.
constexpr int CoverZ = 1000, HighlightZ = 1500, SelectedCoverZ = 2000;  // on a crayon

std::string picture(std::string_view name) {
    return filled("marshwillow/tracing/{0}.png", name);
}

}  // namespace

LearnToWriteV2::LearnToWriteV2() : TracingQuizLayer(settings, turn) {}

AttributeQuizSchema* LearnToWriteV2::getData() {
    // quizSet is read only after this call, here and in the later methods.
    openTracingSet();
    panelAdSupported = quizSet->type == "hindi" || quizSet->type == "numbers" || quizSet->type == "shapes";
    return createQuestion(takeNextObject().text);
}

void LearnToWriteV2::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    addButtons();
    putCrayonBoardSprite();
    const Point middle = canvas().center() - Point{0, 7};
    addCharacter(middle);
    addInteractingObject("json/objectMeta/tracing_interacting_objects_set1.json", middle);
}

void LearnToWriteV2::addButtons() {
    const auto [width, height] = Utilities::getVisibleSize();
    // Each set gets a tenth of the height, and the column is centred. With four sets on a height
    // of 600 it is 240 tall and starts at (600 - 240) / 2 = 180. Each set type needs two pictures,
    // one with its bare name and one ending in "_selected".
    const float column = 0.1f * height * float(quizDescription->sets.size());
    createOptionButtons(
        {0, (height - column) / 2, sizeOf(picture("alphabets_capital")).width, column}, ButtonZ,
        [](const std::string& type, bool isPlayed) { return picture(isPlayed ? type + "_selected" : type); });
    createNextPreviousButtons({0.35f * width, 0.02f * height, 0.3f * width, 0.1f * height}, ButtonZ,
                              picture("previous_alphabet"), picture("next_alphabet"));
}

// On 4:3 there is no room beside the next button, so the box stands above it.
void LearnToWriteV2::putCrayonBoardSprite() {
    logDetail("LearnToWriteV2::putCrayonBoardSprite");
    if (Utilities::isAspect4by3()) logDetail("Utilities::isAspect4by3 true");
    const float width = Utilities::getVisibleSize().width;
    const Size box = sizeOf(picture("crayon_base")), crayon = sizeOf(picture("crayon_white_nonselected"));
    const Point middle = Utilities::isAspect4by3() ? Point{width - box.width / 2, CornerButtonRoom + box.height / 2}
                                                   : Point{0.787f * width, box.height / 2};
    addPicture(this, picture("crayon_base"), middle, BoxZ);
    // Three crayons share 3.25 crayon widths, so a quarter of a width is left over as air between
    // them.
    const float rowWidth = 3.25f * crayon.width;
    add(createColorBoard({middle.x - rowWidth / 2, middle.y, rowWidth, crayon.height}, 1, CrayonCount), CrayonZ);
    putCoverOnCrayons(picture("crayon_cover_nonselected"), CoverZ);
}

void LearnToWriteV2::setCrayonActive(Node* crayon) {
    // Both marks go before new ones are added, so at most one crayon looks picked.
    for (Node* mark : findNodes({Highlight, SelectedCover})) mark->remove();
    const bool isGold = crayon->tag() == ColorPicker::GoldTextureTag,
               isBlue = crayon->tag() == ColorPicker::BlueTextureTag;
    const char* wax = isGold ? "crayon_gold_selected" : isBlue ? "crayon_blue_selected" : "crayon_white_selected";
    Sprite* highlight = addPictureInCenter(crayon, picture(wax), HighlightZ, Highlight);
    // The white wax is tinted with the picker's current colour, not with anything read from the
    // crayon. Gold and blue have wax pictures of their own, which a tint would spoil.
    if (!isGold && !isBlue) highlight->setColor(ColorPicker::getInstance()->getColor().rgb());
    addPictureInCenter(crayon, picture("crayon_cover_selected"), SelectedCoverZ, SelectedCover);
}

// "customKey1": the kind of character; some kinds say their names.
void LearnToWriteV2::patternMatchedEvent(TraceableSprite* character) {
    // A kind that is not listed skips the sound but still gets the same wait and effects.
    if (std::ranges::count(SpokenKinds, quizSet->customKey1) > 0) playSound(character->audioId);
    run(sequence(wait(0.8f), showCompletionEffects(character)));
}

}  // namespace WhApp::Quiz
