/*
 * Sends a handful of objects up through the sea in bubbles and pops each one that is rightly
 * tapped. getData draws the objects, chooses the answer and gives each bubble a start from the
 * scene's slots; loadView then sets the bubbles and the leaves moving. The two steps meet through
 * selectors: the name createQuizSprite puts on a bubble is the one loadView looks for.
 */
#include "quiz/counting/FloatingBubblesQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/framework/QuizUtils.h"
#include "quiz/kit/QuizNumbers.h"
#include "quiz/kit/QuizObjects.h"
#include "quiz/kit/QuizScene.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"
#include "services/ResourceLoader.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<FloatingBubblesQuiz> row("FloatingBubblesQuiz");

constexpr std::size_t MostBubbles = 5, MostToBurst = 6;
constexpr float StartScale = 0.5f;
constexpr int BubbleZ = 20000;
constexpr SpriteVelocity ToTheLeft = 6, ToTheRight = 0;
constexpr std::string_view BubbleId = "rws182_bubble_1", Bubble = "bubble_selector";
constexpr const char* BurstAllCaption = "caption_burst_all_balloons";
constexpr std::array NumberColors{"FAFF94", "55FFEE", "32FC97", "B7FF71", "FDAEFF"};

AttributeSpriteSchema* addFishToBackground(const RealWorldSceneObjectSchema& object) {
    AttributeSpriteSchema* fish = createSceneSprite(object);
    fish->flipX = object.isFlipX;
    fish->isDecorative = true;
    fish->velocityX = object.isFlipX ? ToTheLeft : ToTheRight;
    return fish;
}

// The speed is drawn once, so a bubble keeps it in every round. The rise ends above the screen, at
// 1.1 times its height: from y 104 on a screen 640 high to 704, which is 600 points, or 30 seconds
// at speed 20.
void moveBubble(Node* bubble) {
    const Point start = bubble->position(), target{start.x, 1.1f * Utilities::getVisibleSize().height};
    const float speed = anyBetween(110, 300) / 10;
    bubble->run(forever(sequence(together(moveTo(start.distanceTo(target) / speed, target), scaleTo(9, 1.2f)),
                                 wait(0.5f), place(start), scaleTo(0, StartScale))));
}

void animateLeaf(Node* leaf) {
    // Sinking by half its height makes up for the anchor's move from the middle to the foot, about
    // which the leaf then sways. A leaf 80 high goes down by 40.
    displace(leaf, -Point{0, leaf->boundingBox().height / 2});
    leaf->setAnchor(0.5f, 0);
    leaf->run(forever(sequence(rotateTo(1.5f, -2), rotateTo(1.5f, 2))));
}

}  // namespace

AttributeQuizSchema* FloatingBubblesQuiz::getData() {
    const QuizSetDataSchema& set = openQuizSet({.ownBanner = false});
    const bool burstsAll = set.customKey4 == "burst_all";
    QuizObjects objects = getSetObjects();
    const std::string permutation = QuizUtils::random_shuffle_quiz(objects.begin(), objects.end());
    // The cut comes after the shuffle, so the choice varies, and before the answer is drawn, so
    // the answer has a bubble. Of ten objects five stay, or six if all are to burst; a smaller set
    // stays whole.
    objects.resize(std::min(objects.size(), burstsAll ? MostToBurst : MostBubbles));
    const RealWorldObjectSchema* answer = anyOf(objects);
    const std::string answerKey = answerKeyOf(*answer);

    QuizTextsSchema texts = set;
    if (burstsAll) texts.question = texts.bgMusic = BurstAllCaption;
    AttributeQuizSchema* quiz = createQuizSchema(texts, answerKey);

    const QuizScene scene("RealWorldScene_182");
    std::vector<Point> starts = scene.slots(BubbleId, objects.size());
    std::ranges::shuffle(starts, rng());
    for (std::size_t i = 0; i < objects.size(); ++i) {
        auto* bubble = quiz->add(createQuizSprite(*objects[i], starts[i]));
        bubble->isSolution = burstsAll || objects[i] == answer;
        // Where every bubble counts, there is no single number to show as the question.
        if (bubble->isSolution && !burstsAll) {
            quiz->questionSprite = AttributeSpriteSchema::create(
                filled("potsprite://spriteWithTextOnly/?text={0}&color=ffffff", bubble->answerText));
        }
    }
    for (const auto* fish : scene.objects("rws182_fish_secondary", 0)) quiz->add(addFishToBackground(*fish));
    setQuizRehydrationParameters(set.objectSrc, answerKey, permutation);
    return quiz;
}

std::string FloatingBubblesQuiz::answerKeyOf(const RealWorldObjectSchema& object) const {
    // Despite its name, the set's suffix is cut from the front of the id. With type "number" and
    // suffix "abc_", the id "abc_7" gives "number_7"; an id that doesn't begin with it is kept
    // whole.
    const std::string& suffix = objectStore->getSet(quizSet->objectSrc)->suffix;
    return quizSet->type + "_" + object.objectId.substr(object.objectId.starts_with(suffix) ? suffix.size() : 0);
}

AttributeSpriteSchema* FloatingBubblesQuiz::createQuizSprite(const RealWorldObjectSchema& object, Point start) const {
    auto* bubble = AttributeSpriteSchema::create(
        PotpourriSprite::createSpriteInsideBubble(BubbleId, object.objectId, anyOf(NumberColors)), start, BubbleZ);
    bubble->selector = Bubble;
    bubble->scale = StartScale;
    bubble->isDraggable = true;
    bubble->answerText = resourceLoader->getLocString(answerKeyOf(object));
    Utilities::capitalize(bubble->answerText);
    return bubble;
}

void FloatingBubblesQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    for (Node* bubble : findNodes({Bubble})) moveBubble(bubble);
    for (Node* leaf : findNodes({"rws182_leaf"})) animateLeaf(leaf);
}

void FloatingBubblesQuiz::onSolutionSpriteClicked(Node* bubble) {
    popBubble(bubble);
    // The bubble already stands still here, so its place is where it was popped. Place and text
    // are copied into the call, which runs 0.3 seconds later on the layer.
    run(sequence(wait(0.3f),
                 call([this, place = bubble->position(), text = AttributeSpriteSchema::of(bubble)->answerText] {
                     addNumberBurst(this, place, text);
                 })));
    AttributeBasedQuizLayer::onSolutionSpriteClicked(bubble);
}

// The set's keys: 1 the sound of a burst, 2 its film.
void FloatingBubblesQuiz::popBubble(Node* bubble) const {
    bubble->stopActions();
    if (Node* skin = DomUtils::querySelector(bubble, "bubble")) {
        skin->run(
            sequence(film(quizSet->customKey2, 1, 7, 0.1f), wait(0.2f), call([bubble] { bubble->setVisible(false); })));
    }
    playSound(quizSet->customKey1);
}

}  // namespace WhApp::Quiz
