/*
 * Sets up a train puzzle around one given number and sends the train off when it is solved.
 * getData fixes the number and the coach grid, which gives both tiles and holes their size, and
 * keys like "number_4" pair a tile with its hole. The numbers that are to leave with the train are
 * marked by an attribute while the schema is built, and moveTrainOffDisplay later finds them by
 * that mark. onQuizProcessingComplete adds the smoke, then times sound, departure and completion.
 */
#include "quiz/ordering/BeforeAfterNumberQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizNumbers.h"
#include "quiz/kit/QuizScene.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<BeforeAfterNumberQuiz> row("BeforeAfterNumberQuiz");

constexpr int FrameZ = 501, TileZ = 503, TrainZ = 501;
constexpr float BoardingSeconds = 2, MoveDuration = 3;
constexpr const char *TrainPart = "isMovableTrainPart", *Cargo = "isMovableTrainPart1";
constexpr std::string_view SmokeFrame = "common/scenes/scene140/smoke_{0}.png";

std::string numberImage(int number) {
    return objectWithId(filled("number_set17_{0}", number)).imageUri;
}

std::string keyOf(int number) {
    return filled("number_{0}", number);
}

}  // namespace

AttributeQuizSchema* BeforeAfterNumberQuiz::getData() {
    openQuizSet();
    // From 2 to 8, so that the numbers before and after it stay within 1 to 9.
    givenNumber_ = numberFromTo(2, 8);
    animals_ = objectsOfSet("animal_set11_medium");
    // The waggon's x and y are taken as its middle. With x 100 and w 80 the grid runs from 60 to
    // 300, three coaches of 80.
    const RealWorldSceneObjectSchema& first = *QuizScene("RealWorldScene_140").objects("rws140_train_waggon_").front();
    const GridSchema coaches =
        gridOver({first.x - first.w / 2, first.y - first.h / 4, 3 * first.w, 0.75f * first.h}, 1, 3);

    AttributeQuizSchema* quiz = createQuizSchema(*quizSet);
    quiz->hashKeys = {PegHoleKey};
    sparklesTwice = true;
    createOptionSpritesData(quiz, coaches.cellSize);
    createHoleSpritesData(quiz, coaches);
    return quiz;
}

void BeforeAfterNumberQuiz::createOptionSpritesData(AttributeQuizSchema* quiz, Size cell) const {
    // Four different numbers, less the one on the train.
    std::vector<int> options = numbersAmongOthers({givenNumber_ - 1, givenNumber_, givenNumber_ + 1}, 1, 9, 4);
    // The given number goes into the draw so that it can't come up as the extra one, and is then
    // taken out: for 5, a draw of 4, 5, 6 and 9 leaves tiles 4, 6 and 9.
    std::erase(options, givenNumber_);
    const GridSchema grid = gridOver({canvas().center().x - 1.5f * cell.width,
                                      canvasOrigin.y + 0.55f * canvasSize.height, 3 * cell.width, cell.height},
                                     1, 3);
    for (std::size_t i = 0; i < options.size(); ++i) {
        auto* tile = quiz->add(createPegSprite(numberImage(options[i]), keyOf(options[i]), grid.cells[i]));
        tile->color = Utilities::parseHexColor("CA4B9C");
        tile->zIndex = TileZ;
        if (std::abs(options[i] - givenNumber_) == 1) tile->attributes[Cargo] = "true";
        auto* frame = quiz->add(createDecorativeSprite(imageOf("quizchrome_set1_frame_yellow"), grid.cells[i]));
        frame->fitSize = cell;
        frame->zIndex = FrameZ;
    }
}

void BeforeAfterNumberQuiz::createHoleSpritesData(AttributeQuizSchema* quiz, const GridSchema& coaches) const {
    for (int step : {-1, 1}) {
        // Step -1 fills coach 0 and step 1 fills coach 2. For a given 5 the keys are number_4 and
        // number_6.
        auto* gap = quiz->add(createHoleSprite(imageOf("quizchrome_set1_question_mark"), keyOf(givenNumber_ + step),
                                               coaches.cells[1 + step]));
        gap->fitSize = {coaches.cellSize.width - 30, coaches.cellSize.height - 30};
        gap->opacity = 100;
    }
    // No tile has this key, since the options leave the given number out, so no tile matches the
    // middle coach.
    auto* given = quiz->add(createHoleSprite(numberImage(givenNumber_), keyOf(givenNumber_), coaches.cells[1]));
    given->color = Utilities::parseHexColor("DA1F32");
    given->attributes[Cargo] = "true";
}

void BeforeAfterNumberQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    for (Node* coach : DomUtils::queryAttributeAll(this, "hasAnimalInside", "true")) {
        addPicture(coach, pickObjects(animals_, 1).front()->imageUri, shareOf(coach, 0.5f, 0.55f));
    }
}

void BeforeAfterNumberQuiz::onSolutionSpriteClicked(Node* tile) {
    AttributeBasedQuizLayer::onSolutionSpriteClicked(tile);
    AttributeQuizBaseSprite::of(tile)->targetNode->run(fadeOut(0.5f));
}

void BeforeAfterNumberQuiz::onQuizProcessingComplete() {
    addSmokeToEngine();
    // The move runs on the train node and not in this sequence, so the second wait has to last as
    // long as the move, or completion would come while the train is still rolling.
    run(sequence(say("effect_train"), wait(BoardingSeconds), call([this] { moveTrainOffDisplay(); }),
                 wait(MoveDuration), completion()));
}

void BeforeAfterNumberQuiz::addSmokeToEngine() {
    Node* engine = findNode("rws140_train_engine");
    if (!engine) return;
    loopFilm(addPicture(engine, filled(SmokeFrame, 1), shareOf(engine, 0.38f, 0.9f)), SmokeFrame, 1, 3, 0.5f);
}

void BeforeAfterNumberQuiz::moveTrainOffDisplay() {
    std::vector<Node*> parts = DomUtils::queryAttributeAll(this, TrainPart, "true");
    std::ranges::copy(DomUtils::queryAttributeAll(this, Cargo, "true"), std::back_inserter(parts));
    Node* train = gatherInCarrier(this, parts, TrainZ);
    DomUtils::setSelector(train, "before_after_train_parent");
    for (Node* wheel : DomUtils::queryAttributeAll(train, "type", "train_wheel"))
        wheel->run(repeat(30, rotateBy(0.1f, -30)));
    train->run(moveBy(MoveDuration, {-canvasSize.width - 200, 0}));
}

}  // namespace WhApp::Quiz
