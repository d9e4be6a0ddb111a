/*
 * Finds two short words with a common ending and two objects without it, and builds the truck
 * scene around them. getFilteredObjectList sets wordEnding_, which the schema, the keys of the
 * options and the label rely on, so it comes first. Once the views exist, loadView gathers the
 * truck's parts under one node, so that moving this node moves the whole truck. The options can be
 * touched only after the truck has driven in; when the quiz is solved, the loaded containers join
 * that node and leave with it.
 */
#include "quiz/words/WordRecognitionQuiz.h"

#include "controls/dialogs/WhLabel.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<WordRecognitionQuiz> row("WordRecognitionQuiz");

constexpr std::size_t OptionCount = 4, EndingLength = 2;
constexpr int TruckNodeTag = 220288;
constexpr int GreenLightZ = 501, TruckZ = 502;  // the second also for all that the truck carries
constexpr float TruckEntryDuration = 2, TruckExitDuration = 3;
// The holes on the truck carry the first key. Options with the second have no hole here that
// shares it.
constexpr const char *FittingKey = "pegholekey", *OtherKey = "emptypegholekey";
constexpr const char* StartSound = "voice_truck_start";

}  // namespace

AttributeQuizSchema* WordRecognitionQuiz::getData() {
    scene_.emplace(openQuizSet().objectSrc);
    const QuizObjects words = getFilteredObjectList(objectsOfSet(quizSet->id));

    AttributeQuizSchema* quiz = createQuizSchema(*quizSet, wordEnding_);
    quiz->backgroundImage = scene_->record().bgImgSrc;
    quiz->hashKeys = {PegHoleKey};
    setupSceneElements(quiz);
    setupOptionGridElements(quiz, words);
    return quiz;
}

// Two short words that differ only in their first letter, and two in which that ending doesn't occur at all.
QuizObjects WordRecognitionQuiz::getFilteredObjectList(QuizObjects objects) {
    std::ranges::shuffle(objects, rng());
    const QuizObjects shortWords = withWordLength(objects, ShortWord, ShortWord);
    for (RealWorldObjectSchema* target : shortWords) {
        // Leaves out the first letter: "cat" gives "at".
        wordEnding_ = wordOf(*target).substr(ShortWord - EndingLength);
        const auto partner = std::ranges::find_if(shortWords, [&](const RealWorldObjectSchema* other) {
            // Comparing the words, not the records, also rules out a second record of the same
            // word.
            return wordOf(*other) != wordOf(*target) && wordOf(*other).ends_with(wordEnding_);
        });
        if (partner == shortWords.end()) continue;
        // This also removes the target and its partner, so neither can come up again as a wrong
        // option. Longer words go too if they contain the ending anywhere, as "water" does "at".
        // The pointers in shortWords are copies and remain usable.
        std::erase_if(objects, [this](const RealWorldObjectSchema* object) { return hasEnding(*object); });
        return pickOptions({target, *partner}, std::move(objects), OptionCount);
    }
    throw NothingToPlay("no two of its words end alike");
}

bool WordRecognitionQuiz::hasEnding(const RealWorldObjectSchema& word) const {
    return wordOf(word).find(wordEnding_) != std::string::npos;
}

void WordRecognitionQuiz::setupSceneElements(AttributeQuizSchema* quiz) const {
    for (const RealWorldSceneObjectSchema* thing : scene_->objects()) {
        const bool isHole = thing->imgSrc.find("rws138_container_empty") != std::string::npos;
        AttributeSpriteSchema* record = quiz->add(
            isHole ? createHoleSprite(thing->imgSrc, FittingKey, {thing->x, thing->y}) : createSceneSprite(*thing));
        // nodesOf later finds the sprite by this selector.
        record->selector = thing->objectId;
        record->isTouchable = false;
    }
}

// None can be touched before the truck stands.
void WordRecognitionQuiz::setupOptionGridElements(AttributeQuizSchema* quiz, const QuizObjects& words) const {
    // The row starts at the height of the strips and is as tall as a container, so the scene must
    // have both objects.
    const Rect area(canvasOrigin.x, scene_->objects("rws138_strips").front()->y, canvasSize.width,
                    scene_->objects("rws138_container_empty_1").front()->h);
    const GridSchema optionGrid = gridOver(area, 1, OptionCount);
    const std::string& container = objectWithId("rws138_container_full").objectId;
    for (std::size_t i = 0; i < words.size(); ++i) {
        auto* option = quiz->add(createPegSprite(PotpourriSprite::createBundleSpriteUri(container, words[i]->objectId),
                                                 hasEnding(*words[i]) ? FittingKey : OtherKey, optionGrid.cells[i]));
        option->object = words[i];
        option->spriteName = words[i]->name;
        option->selector = option->objectId = words[i]->objectId;
        option->isTouchable = false;
    }
}

// Works only after absolutePositionView has made the sprites; the nodes come in the order of the
// things.
std::vector<Node*> WordRecognitionQuiz::nodesOf(const QuizScene::Objects& things) const {
    std::vector<Node*> nodes;
    for (const RealWorldSceneObjectSchema* thing : things) nodes.push_back(findNode(thing->objectId));
    return nodes;
}

// The order counts: first the sprites are made, then the truck's parts are gathered, then the
// label is hung on the truck, and only then is it moved out of sight.
void WordRecognitionQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    greenSignal_ = nodesOf(scene_->objects("rws138_signal_green")).back();
    QuizScene::Objects parts = scene_->objects();
    std::erase_if(parts, [](const auto* thing) { return thing->parentId != "rws138_truck"; });
    const std::vector<Node*> partNodes = nodesOf(parts);
    for (Node* part : partNodes) part->setZ(TruckZ);
    truckNode_ = gatherInCarrier(this, partNodes, TruckZ);
    truckNode_->setTag(TruckNodeTag);
    addHintLabel();
    placeTruckOutOfScreen();
}

void WordRecognitionQuiz::addHintLabel() {
    Label* hintLabel = WhLabel::createTextLabel(wordEnding_, 24);
    // The truck node's place of rest is the origin, so a position in the scene also holds inside
    // the node.
    hintLabel->setPosition(scene_->slots("rws138_lable_container").front());
    truckNode_->add(hintLabel, TruckZ);
}

void WordRecognitionQuiz::placeTruckOutOfScreen() {
    truckNode_->setPosition(-Utilities::getVisibleSize().width, 0);
    const Action releaseContainers = call([this] {
        // Only what can be dragged becomes touchable; the scenery stays as it was.
        for (AttributeQuizBaseSprite* sprite : quizSprites) sprite->isTouchable = sprite->isDraggable;
    });
    // Moving to the origin brings the parts back to their places in the scene.
    truckNode_->run(sequence(moveTo(TruckEntryDuration, {}), releaseContainers));
    playSound(StartSound);
    rotateTruckWheels();
}

void WordRecognitionQuiz::rotateTruckWheels() {
    // 20 turns of 0.1 seconds make 2 seconds, as long as the truck's entry, and 20 * 20 = 400
    // degrees.
    for (Node* wheel : nodesOf(scene_->objects("rws138_tire", 0))) wheel->run(repeat(20, rotateBy(0.1f, 20)));
}

void WordRecognitionQuiz::onSolutionSpriteClicked(Node* container) {
    sparkleAndSayWord(container);
    AttributeBasedQuizLayer::onSolutionSpriteClicked(container);
}

void WordRecognitionQuiz::onQuizProcessingComplete() {
    // Each time counts from the step before: the sound comes after 1 second, the truck leaves
    // after 2, and the quiz completes after 4.
    run(script({{1, say(StartSound)}, {1, [this] { startAnimation(); }}, {2, completion()}}));
}

void WordRecognitionQuiz::startAnimation() {
    // The containers must hang on the truck before it moves, or they would be left standing.
    for (AttributeQuizBaseSprite* container : solutionSprites) container->moveOver(truckNode_, TruckZ);
    greenSignal_->setZ(GreenLightZ);
    rotateTruckWheels();
    truckNode_->run(moveBy(TruckExitDuration, {canvasSize.width, 0}));
}

}  // namespace WhApp::Quiz
