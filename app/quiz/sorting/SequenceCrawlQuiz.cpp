/*
 * Builds a caterpillar from five neighbouring objects of a set, hides two of them, and plays a
 * closing round of names. Each object is drawn as two sprites, a coloured body part and the
 * picture on it. The body part takes the tap and carries the name; the tap handler uses that name
 * to find the hidden picture and fade it in. Once all is found, the body parts are looked up by
 * their shared selector and animated one after the other.
 */
#include "quiz/sorting/SequenceCrawlQuiz.h"

#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<SequenceCrawlQuiz> row("SequenceCrawlQuiz");

constexpr int PartCount = 5, missingCount = 2;  // the head takes a sixth cell
// Pictures lie over the bodies, and the tail behind them.
constexpr int TailZ = 500, BodyZ = 501, FaceZ = 502, ObjectZ = 503;
constexpr float Overlap = 15, ObjectScale = 0.6f, SecondsPerPart = 1.2f;
constexpr std::string_view BodyPart = ".caterpillarBodyPart";

}  // namespace

AttributeQuizSchema* SequenceCrawlQuiz::getData() {
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet());
    getCaterpillarQuizSprites(quiz, generateSequenceQbjectList());
    return quiz;
}

// Neither the set's first object nor its last, where it is long enough.
QuizObjects SequenceCrawlQuiz::generateSequenceQbjectList() const {
    const QuizObjects objects = objectsOfSet(quizSet->objectSrc);
    const int spare = int(objects.size()) - PartCount;
    requireContent(spare >= 0, "a caterpillar needs five things");
    // The cap keeps the five within the list. With exactly five objects spare is 0, so the start
    // is 0 even if the draw gives 1.
    const auto first = objects.begin() + std::min(Utilities::getRandomNumberWithinRange(1, spare), spare);
    return {first, first + PartCount};
}

void SequenceCrawlQuiz::getCaterpillarQuizSprites(AttributeQuizSchema* quiz, const QuizObjects& objects) const {
    const Rect bodyStripRect(canvasOrigin.x + 60, canvasOrigin.y, canvasSize.width - 80, 150);
    const GridSchema bodyGrid = gridOver(bodyStripRect, 1, PartCount + 1);
    // Parts are 15 larger than their cells, so neighbours overlap and the body has no gaps: cells
    // 140 wide give parts of up to 155.
    const Size bodyPartSize{bodyGrid.cellSize.width + Overlap, bodyGrid.cellSize.height + Overlap};
    std::vector<int> missingIndices;
    Utilities::getNRandomNumbers(missingIndices, missingCount, 0, PartCount);
    std::vector<std::string> colors = ColorPicker::getRandUISafeColorList();
    std::ranges::shuffle(colors, rng());
    const auto addPart = [quiz](const std::string& image, Point place, int z) {
        AttributeSpriteSchema* part = quiz->add(AttributeSpriteSchema::create(image, place, z));
        // Nothing reacts to touch by default; the loop below turns it on for the bodies of hidden
        // objects.
        part->isTouchable = false;
        return part;
    };

    for (std::size_t i = 0; i < objects.size(); ++i) {
        auto* body = addPart(objectWithId("quizchrome_set1_caterpillar_body").imageUri, bodyGrid.cells[i], BodyZ);
        body->fitSize = bodyPartSize;
        // One colour for each part, so the list must hold at least five.
        body->color = Utilities::parseHexColor(colors[i]);
        body->selector = BodyPart;
        body->spriteName = body->touchAudioId = objects[i]->name;
        // A touched body would otherwise come to lie over its own picture.
        body->bringToFrontOnTouch = false;
        auto* object = addPart(objects[i]->imageUri, bodyGrid.cells[i], ObjectZ);
        object->scale = ObjectScale;
        if (std::ranges::count(missingIndices, int(i)) == 0) continue;
        body->isSolution = body->isTouchable = true;
        // Still there but invisible, and selectable by name for onSolutionSpriteClicked.
        object->opacity = 0;
        object->selector = objects[i]->name;
    }
    auto* face = addPart("common/chrome/quiz/caterpillar_face.png", bodyGrid.cells.back() + Point{-30, 60}, FaceZ);
    // Smaller on a narrow screen, or it would hide half of the last part.
    face->scale = std::min(1.f, bodyPartSize.width / sizeOf(face->imageUri).width);
    // Centred 10 inside the left edge of the first part and 20 below its middle.
    addPart("common/chrome/quiz/caterpillar_tail.png", bodyGrid.cells.front() + Point{10 - bodyPartSize.width / 2, -20},
            TailZ);
}

void SequenceCrawlQuiz::onSolutionSpriteClicked(Node* bodyPart) {
    if (Node* hidden = findNode(AttributeQuizBaseSprite::of(bodyPart)->recordName)) hidden->run(fadeIn(1));
    AttributeBasedQuizLayer::onSolutionSpriteClicked(bodyPart);
}

void SequenceCrawlQuiz::onQuizProcessingComplete() {
    float delay = 0.3f;
    // The parts start at 0.3, 1.5, 2.7, 3.9 and 5.1 seconds.
    for (Node* part : findNodes({BodyPart})) {
        // The record's scale: the part that was tapped last is still swollen from the finger.
        const AttributeSpriteSchema* record = AttributeSpriteSchema::of(part);
        part->run(sequence(wait(delay), scaleTo(0.2f, record->scale + 0.08f), say(record->spriteName), wait(0.2f),
                           scaleTo(0.2f, record->scale), rotateBy(0.1f, 2), rotateBy(0.1f, -2), rotateBy(0.1f, 2)));
        delay += SecondsPerPart;
    }
    // By now delay is 6.3 seconds, a full turn after the last part started, so its name can be
    // heard before the quiz closes.
    completeAfter(delay);
}

}  // namespace WhApp::Quiz
