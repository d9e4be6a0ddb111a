/*
 * Runs a pond round in which any bug may be eaten and the scene itself answers taps. getData lays
 * out the bugs and the clouds, and loadView adds the frog, the flowers, the tadpoles and a pulsing
 * shadow. addDecorations keeps each tadpole with its action, so that onQuizProcessingComplete can
 * set them all wriggling at the end.
 */
#include "quiz/pond/HungryFrogV3Quiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizScene.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<HungryFrogV3Quiz> row("HungryFrogV3Quiz");

constexpr int BugCount = 6, BugZ = 501, CloudZ = -1;
constexpr float TopMargin = 50;
constexpr std::string_view Pond = "RealWorldScene_190_2";

// What shows another picture for a moment when it is tapped.
struct Decoration {
    std::string_view id, otherPicture;
    bool isTadpole;
};
constexpr Decoration Decorations[] = {
    {"rws190_2_lotus_1", "common/scenes/scene190/rws190_lotus_2.png", false},
    {"rws190_2_lotus_3", "common/scenes/scene190/rws190_lotus_4.png", false},
    {"rws190_2_tadpole_1", "common/scenes/scene190/rws190_tadpole_2.png", true},
    {"rws190_2_tadpole_3", "common/scenes/scene190/rws190_tadpole_4.png", true},
};

}  // namespace

AttributeQuizSchema* HungryFrogV3Quiz::getData() {
    openQuizSet();
    AttributeQuizSchema* quiz = chooseBugs(BugCount, Utilities::getRandomNumberWithinRange(1, 4));
    const float width = canvasSize.width, height = 0.3f * canvasSize.height;
    // On a canvas 1000 wide and 600 high the band starts 200 left of the canvas, ends at its right
    // edge, and reaches from 230 to 50 below the top.
    addBugs(quiz, {canvasOrigin.x - 0.2f * width, canvas().maxY() - height - TopMargin, 1.2f * width, height},
            BugCount);
    for (AttributeSpriteSchema* bug : quiz->sprites) bug->zIndex = BugZ;

    // The clouds come after the loop over the sprites, which would otherwise lift them to BugZ as
    // well.
    for (const RealWorldSceneObjectSchema* object : QuizScene(Pond).objects("rws190_2_cloud_", 0)) {
        AttributeSpriteSchema* cloud = quiz->add(createSceneSprite(*object));
        cloud->isDecorative = true;
        cloud->velocityX = 0;
        cloud->zIndex = CloudZ;
    }
    return quiz;
}

void HungryFrogV3Quiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    findFrog("rws190_2_frog");
    addDecorations();
    for (Node* shadow : findNodes({"rws190_2_grass_water_shadow"})) {
        shadow->run(forever(sequence(fadeOut(1), wait(0.5f), fadeIn(1))));
    }
}

void HungryFrogV3Quiz::addDecorations() {
    for (const Decoration& decoration : Decorations) {
        for (const RealWorldSceneObjectSchema* object : QuizScene(Pond).objects(decoration.id, 0)) {
            Sprite* sprite = addPicture(this, object->imgSrc, {object->x, object->y}, object->zIndex, object->objectId);
            // The object's own picture is the last frame, so a tapped decoration ends up looking
            // as it did before.
            const Action answer =
                animate({std::string(decoration.otherPicture), object->imgSrc}, decoration.isTadpole ? 0.3f : 1);
            onTap(sprite, [sprite, answer] { sprite->run(answer); }, {.swallow = false});
            if (decoration.isTadpole) tadpoles_.emplace_back(sprite, answer);
        }
    }
}

void HungryFrogV3Quiz::onSolutionSpriteClicked(Node* bug) {
    eatAnyBug(bug, LateFlick);
    smackInColor(colorOf(bug));
}

void HungryFrogV3Quiz::onQuizProcessingComplete() {
    for (const auto& [tadpole, wriggle] : tadpoles_) tadpole->run(repeat(20, wriggle));
    // The time grows with the tadpoles and doesn't depend on the wriggling: two give 2 seconds,
    // none gives 1.
    completeAfter(1 + 0.5f * float(tadpoles_.size()));
}

}  // namespace WhApp::Quiz
