/*
 * Runs a train whose plates carry a number sequence with gaps. getData gets the sequence and the
 * options from the SequenceManager, and isMissing tells from commonValues which plates are gaps
 * and which tiles are right. The plates change parents as the train moves: loadView gathers them
 * into a carrier that rolls in, addTrainBackToScene hands them to the layer for play, and
 * moveTrain puts them back together with the right tiles. These steps find their nodes by the
 * selectors set on the records.
 */
#include "quiz/ordering/NumberSequenceQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<NumberSequenceQuiz> row("NumberSequenceQuiz");

constexpr int SequenceLength = 5, OptionCount = 4;
constexpr int NumberFontSize = 30;
constexpr int TrainZ = 501, CargoZ = 502, WheelZ = 511;
constexpr float JourneySeconds = 3;
constexpr float WheelSpeed = -450;  // degrees a second

constexpr std::string_view Plate = "destination_item", RightTile = "solution_item", WrongTile = "option_item";
constexpr std::string_view Wheel = "train_wheel";
constexpr std::string_view WheelImage = "common/scenes/scene218/train_wheel.png";
constexpr std::string_view SmokeFrame = "common/scenes/scene218/smoke_{0}.png";
constexpr Point SmokePlace{147, 121};

constexpr std::string_view MainScene = "RealWorldScene_218";
// Twelve wheels, in coordinates that loadView passes through shifted; scenes other than the main
// one use the second list.
constexpr Point MainWheels[] = {{110, 32}, {138, 32}, {179, 32}, {207, 32}, {246, 32}, {274, 32},
                                {312, 32}, {340, 32}, {378, 32}, {406, 32}, {444, 32}, {472, 32}};
constexpr Point OtherWheels[] = {{102, 29}, {129, 31}, {174, 29}, {198, 29},    {242, 29}, {266, 29},
                                 {309, 29}, {334, 29}, {377, 29}, {400.5f, 29}, {444, 29}, {469, 29}};

// A tile or a plate; those of one number belong together. None can be touched before the train stands.
AttributeSpriteSchema* createQuizSprite(const std::string& imageId, const std::string& text, int number, Point place) {
    AttributeSpriteSchema* record = AttributeBasedQuizLayer::createPegSprite(
        PotpourriSprite::createLabelInsideSpriteUri(imageId, text, "000000", NumberFontSize),
        filled("item_{0}", number), place);
    record->attributes[AttributeBasedQuizLayer::PegHoleOverlapKey] = "25";
    record->zIndex = 0;
    record->isTouchable = false;
    return record;
}

}  // namespace

AttributeQuizSchema* NumberSequenceQuiz::getData() {
    openQuizSet({.fullBleed = QuizOpening::FullBleed::Always});
    scene_.emplace(quizSet->bgImg);
    sequenceManager_ = SequenceManager::create("number_sequence_quiz", SequenceLength);
    add(sequenceManager_);
    sequenceData_ = sequenceManager_->getSequenceData(OptionCount);
    // With no common value no plate would show a question mark and no tile would be right.
    requireContent(!sequenceData_->commonValues.empty(), "there is no sequence of numbers");

    AttributeQuizSchema* quiz = createQuizSchema(*quizSet, "word_object", "word_pattern");
    quiz->hashKeys = {PegHoleKey};
    sparklesTwice = true;
    createDestinationSprites(quiz);
    createOptionSprites(quiz);
    return quiz;
}

// With a sequence of 3 to 7 and common values 4 and 6, plates 4 and 6 show a question mark and
// tiles 4 and 6 are the right ones.
bool NumberSequenceQuiz::isMissing(int number) const {
    return std::ranges::count(sequenceData_->commonValues, number) > 0;
}

void NumberSequenceQuiz::createDestinationSprites(AttributeQuizSchema* quiz) const {
    const std::vector<int>& numbers = sequenceData_->sequence;
    const std::vector<Point> slots = scene_->slots("destination_background", numbers.size());
    for (std::size_t i = 0; i < numbers.size(); ++i) {
        const std::string text = isMissing(numbers[i]) ? "?" : Utilities::itos(numbers[i]);
        auto* plate = quiz->add(createQuizSprite(scene_->named("destination_background"), text, numbers[i], slots[i]));
        plate->selector = Plate;
        plate->isReference = isMissing(numbers[i]);
        plate->isDraggable = false;
    }
}

void NumberSequenceQuiz::createOptionSprites(AttributeQuizSchema* quiz) const {
    const std::vector<int>& numbers = sequenceData_->options;
    const std::vector<Point> slots = scene_->slots("option_background", numbers.size());
    for (std::size_t i = 0; i < numbers.size(); ++i) {
        const std::string text = Utilities::itos(numbers[i]);
        auto* tile = quiz->add(createQuizSprite(scene_->named("option_background"), text, numbers[i], slots[i]));
        tile->selector = isMissing(numbers[i]) ? RightTile : WrongTile;
    }
}

void NumberSequenceQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    // The nodes have to exist already, so this follows absolutePositionView. Wheels and smoke are
    // then added to the carrier itself and stay there when the other parts move to the layer.
    trainNode_ = gatherInCarrier(this, findNodes({scene_->named("main_object"), Plate}), TrainZ);
    for (Point place : scene_->id() == MainScene ? MainWheels : OtherWheels) {
        addPicture(trainNode_, WheelImage, shifted(place), WheelZ, Wheel);
    }
    addPicture(trainNode_, filled(SmokeFrame, 1), shifted(SmokePlace))->run(forever(film(SmokeFrame, 1, 3, 0.5f)));
    bringTrainIn();
}

void NumberSequenceQuiz::bringTrainIn() {
    trainNode_->setPosition(Utilities::getWinSize().width, 0);
    trainNode_->run(
        sequence(moveTo(JourneySeconds, Utilities::getVisibleOrigin()), call([this] { addTrainBackToScene(); })));
    // 3 matches JourneySeconds, so the wheels stop as the train does.
    turnWheels(3);
    playSound("effect_train");
}

// Only plates that are the layer's own children take drops.
void NumberSequenceQuiz::addTrainBackToScene() {
    for (Node* part : findNodes({scene_->named("main_object"), Plate})) part->moveOver(this, part->z());
    // The tiles were made untouchable, so none can be dragged while the plates are still rolling
    // in.
    for (Node* tile : findNodes({RightTile, WrongTile})) AttributeQuizBaseSprite::of(tile)->isTouchable = true;
}

void NumberSequenceQuiz::onQuizProcessingComplete() {
    sequenceManager_->recordExperience(wrongAttempts);
    for (Node* tile : findNodes({WrongTile})) tile->run(sequence(scaleTo(1, 0), hide()));
    // The last wait is a second shorter than JourneySeconds, so completion comes while the train
    // is still on its way out.
    run(sequence(say("effect_train"), wait(2.8f), call([this] { moveTrain(); }), wait(2), completion()));
}

void NumberSequenceQuiz::moveTrain() {
    // The right tiles ride along now, while the wrong ones stay on the layer. CargoZ lies below
    // WheelZ, so the wheels stay in front of the coaches.
    for (Node* part : findNodes({scene_->named("main_object"), Plate, RightTile})) part->moveOver(trainNode_, CargoZ);
    // 20 seconds outlast the journey of 3, so the wheels don't stop in view.
    turnWheels(20);
    trainNode_->run(moveTo(JourneySeconds, {-Utilities::getVisibleSize().width, 0}));
}

void NumberSequenceQuiz::turnWheels(std::uint32_t seconds) {
    // One turn lasts a second, so the number of repeats is the number of seconds: 3 gives 3 * -450
    // = -1350 degrees.
    for (Node* wheel : findNodes({Wheel})) wheel->run(repeat(seconds, rotateBy(1, WheelSpeed)));
}

}  // namespace WhApp::Quiz
