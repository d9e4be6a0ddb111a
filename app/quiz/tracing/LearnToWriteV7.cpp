/*
 * Dresses the shared board quiz in its own art, with captioned set buttons, arrows at the board's
 * edges and seven pencils. loadView reads the current set to decide whether the art board appears
 * and how the character is placed on it. addButtons derives the button sizes and arrow positions
 * from the pictures, so new art shifts the layout with it.
 */
#include "quiz/tracing/LearnToWriteV7.h"

#include "common/Fonts.h"
#include "common/Utilities.h"
#include "controls/dialogs/WhLabel.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<LearnToWriteV7> row("LearnToWriteV7");
TracingTurn turn;

constexpr const char* Cursive = "cursive_alphabets";
constexpr std::string_view SetsWithBoard[] = {"capital_alphabets", "small_alphabets", Cursive};
constexpr std::string_view ArtBoard = "common/scenes/scene229/tracing_artboard.png";
constexpr const char* SetButton = "common/scenes/scene229/tracing_option.png";
constexpr int CrayonCount = 7;
constexpr int BoardZ = 500, ArrowZ = 510;

}  // namespace

const TracingSettings LearnToWriteV7::settings = boardSettings("crayon_set9_crayon_{0}", 0, false, {{Cursive, 0.5f}});

LearnToWriteV7::LearnToWriteV7() : TracingBoardQuiz(settings, turn) {}

void LearnToWriteV7::loadView(AttributeQuizSchema* quiz) {
    quiz->showQuestionBubble = false;
    addButtons();
    if (std::ranges::count(SetsWithBoard, quizSet->id) > 0) addPicture(this, ArtBoard, boardPosition(), BoardZ);
    // Cursive letters use a different offset on the board from the others.
    addCharacterOnBoard(quizSet->id == Cursive ? 27 : 20, "json/objectMeta/tracing_interacting_objects_set3.json");
    addCrayons(CrayonCount, 0.83f, 0.7f);
}

// "customKey3": the caption of the set's button.
void LearnToWriteV7::addButtons() {
    // The row is twice as wide as the board, so that the arrows stand on its edges.
    const auto [width, height] = Utilities::getVisibleSize();
    const float boardWidth = sizeOf(ArtBoard).width;
    // On a screen 1000 wide with a board 350 wide, the row runs from 150 to 850. Its halves are
    // centred on 325 and 675, just where the board's left and right edges are.
    createNextPreviousButtons({width / 2 - boardWidth, 0.03f * height, 2 * boardWidth, 0.1f * height}, ArrowZ,
                              "common/scenes/scene229/tracing_back.png", "common/scenes/scene229/tracing_next.png");

    const Size face = sizeOf(SetButton);
    // Walks through the sets in step with the buttons below, which relies on addSetButtons
    // returning one button for each set in the same order.
    auto set = quizDescription->sets.begin();
    for (Node* button :
         addSetButtons(0.01f * width, {face.width, 1.3f * face.height}, [](auto&&...) { return SetButton; })) {
        // set++ hands over the current set's caption and then moves on. The font size is half the
        // button's height, cut to a whole number: a face 45 high gives 22.
        Label* caption = WhLabel::createLabel(set++->customKey3, Fonts::PoppinsSemiBold, std::trunc(face.height / 2));
        caption->setColor(Color3::White);
        button->add(caption);
    }
}

}  // namespace WhApp::Quiz
