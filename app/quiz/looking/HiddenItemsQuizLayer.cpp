/*
 * Makes a search picture: the things of a scene are in play, and a strip at the side shows up to
 * three of them to be found. `getData` first drops what lies outside the free part of the canvas,
 * then chooses the wanted ones by size and by being there once. A thing and its strip picture
 * belong together through their image, stored under one key. A find frames the thing and darkens
 * its strip picture.
 */
#include "quiz/looking/HiddenItemsQuizLayer.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizScene.h"
#include "quiz/looking/SideStrip.h"
#include "realworld/RealWorldSceneStore.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<HiddenItemsQuizLayer> row("HiddenItems");

constexpr const char* PairKey = "find_objects_inscene";
constexpr std::size_t MostToFind = 3;
constexpr int StripPictureZ = 5050;

AttributeSpriteSchema* createQuizSprite(const RealWorldSceneObjectSchema& object, Point position, int z) {
    AttributeSpriteSchema* record = AttributeSpriteSchema::create(object.imgSrc, position, z);
    record->attributes[PairKey] = object.imgSrc;
    record->bringToFrontOnTouch = false;
    return record;
}

// Only what is there once.
QuizScene::Objects chooseWanted(const QuizScene::Objects& candidates) {
    QuizScene::Objects wanted = candidates;
    // Counts in `candidates` and not in `wanted`, whose elements are being moved while `erase_if`
    // runs.
    std::erase_if(wanted, [&candidates](const RealWorldSceneObjectSchema* object) {
        return std::ranges::count(candidates, object->objectId, &RealWorldSceneObjectSchema::objectId) > 1;
    });
    std::ranges::shuffle(wanted, rng());
    // There may be fewer than three, or none at all, which the caller has to check.
    wanted.resize(std::min(wanted.size(), MostToFind));
    return wanted;
}

}  // namespace

AttributeQuizSchema* HiddenItemsQuizLayer::getData() {
    openQuizSet({.name = "HiddenItemsQuiz", .ownBanner = false, .fullBleed = QuizOpening::FullBleed::Never});
    AttributeQuizSchema* quiz = createQuizSchema(*quizSet);
    const QuizScene scene(quizSet->objectSrc);
    quiz->backgroundImage = scene.record().bgImgSrc;
    quiz->questionBgColor = quizDescription->qsBgColor;
    quiz->hashKeys = {PairKey};

    QuizScene::Objects objects = scene.objects();
    // The strip's width is taken off, so that nothing has to be found underneath it.
    std::erase_if(objects, [this](RealWorldSceneObjectSchema* object) {
        return !RealWorldSceneStore::isObjectInRectange(object, canvasOrigin, canvasSize.width - sideStripWidth,
                                                        canvasSize.height);
    });
    // Limits for what may be asked for, not for what is shown: on a canvas 900 high, wanted things
    // measure from 60 to 300, while others stay in the scene as distraction.
    const float largest = canvasSize.height / 3, smallest = 0.2f * largest;
    const auto candidates =
        RealWorldSceneStore::filterSceneObjectsBySize(objects, {smallest, smallest}, {largest, largest});
    const QuizScene::Objects wanted = chooseWanted(candidates);
    requireContent(!wanted.empty(), scene.id() + " has nothing to find");

    // The wanted things are a part of the candidates under the same limit, so the places asked for
    // are never fewer than the pictures. Three candidates of which two are alike give three places
    // and one picture.
    const std::vector<Point> places = placesInSideStrip(*this, std::min(candidates.size(), MostToFind));
    for (std::size_t i = 0; i < wanted.size(); ++i) {
        AttributeSpriteSchema* picture = quiz->add(createQuizSprite(*wanted[i], places[i], StripPictureZ));
        picture->isReference = picture->isDecorative = picture->showBorder = true;
        // The strip only shows what to look for; the finding is done in the scene.
        picture->isTouchable = false;
        // Wide things shrink to fit the strip, but small ones aren't blown up.
        picture->scale = std::min(scaleInSideStrip(*this, wanted[i]->w), 1.f);
    }
    for (const RealWorldSceneObjectSchema* object : objects) {
        // Compared by image, since that is also the value that pairs a thing with its strip
        // picture.
        quiz->add(createQuizSprite(*object, {object->x, object->y}, object->zIndex))->hasTouchActions =
            std::ranges::count(wanted, object->imgSrc, &RealWorldSceneObjectSchema::imgSrc) > 0;
    }
    return quiz;
}

void HiddenItemsQuizLayer::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    addVerticalStripAtRight("FFFFFF", 220);
}

// A find earns no bonus, and stays in play: tapping it again is a wrong attempt.
void HiddenItemsQuizLayer::onSolutionSpriteClicked(Node* found) {
    AttributeQuizBaseSprite* thing = AttributeQuizBaseSprite::of(found);
    addSparkleEffectToNode(thing);
    DomUtils::wrapNodeWithRectangle(thing, "D80073", 255);
    addCorrectSolutionDecorationToNode(thing);

    // The picture in the strip that belongs to the thing: dark, faint and framed in black, it
    // reads as done.
    Node* picture = thing->targetNode;
    picture->setColor(Color3::Black);
    picture->setOpacity(100);
    DomUtils::wrapNodeWithRectangle(picture, "000000", 255);
}

}  // namespace WhApp::Quiz
