// Ready-made quiz sprites.
#include "quiz/framework/AttributeQuizBaseSprite.h"
#include "quiz/framework/QuizUtils.h"
#include "sprites/PotpourriSprite.h"
#include "tests/sprites/catalogue.h"

namespace WhApp {

// Builds quiz sprites through QuizUtils and PotpourriSprite and checks their size, colour, opacity
// and place. What is expected comes either from the arguments of the call or from a coloured
// sprite of the same scene, so that a cover is measured against the picture it has to hide.
struct QuizSprites : WithCatalogue {};

TEST_F(QuizSprites, ARectangleTakesItsHeightFirst) {
    // The 40 is the height and the 100 the width, which gives a size of 100 x 40; swapped
    // arguments would still compile.
    auto* rectangle = QuizUtils::createAttributeQuizRectangle(40, 100, "ff0000", 150);
    EXPECT_EQ(rectangle->contentSize(), Size(100, 40));
    EXPECT_EQ(rectangle->color(), Color3::Red);
    EXPECT_EQ(rectangle->opacity(), 150);
}

TEST_F(QuizSprites, ACoverLiesOverItsScene) {
    auto* colored = PotpourriSprite::create();
    colored->initWithFile("potsprite://scene/?id=farm");
    auto* cover = QuizUtils::getSceneGreyscaleSprite("farm");
    ASSERT_TRUE(cover);
    EXPECT_EQ(cover->contentSize(), colored->contentSize());
    EXPECT_EQ(cover->opacity(), 245);
    EXPECT_TRUE(cover->isScratchable);
    Node* scene = colored->child(PotpourriSprite::TagId);
    ASSERT_EQ(cover->childCount(), 1u);
    EXPECT_EQ(cover->children().front()->boundingBox(), scene->children().front()->boundingBox());
}

TEST_F(QuizSprites, TheGreyOfAMirroredThingIsMirroredWithIt) {
    const Node* cow = QuizUtils::getSceneGreyscaleSprite("field")->children().front();
    // On a mirrored node the local x axis runs to the left, so the point at 10 has to land left of
    // the one at 0.
    EXPECT_LT(cow->toWorld({10, 0}).x, cow->toWorld({0, 0}).x);
    EXPECT_FALSE(static_cast<const Sprite*>(cow)->isFlippedX());  // or the picture would be turned back
}

TEST_F(QuizSprites, AMaskedPictureCanBeTintedAsAWhole) {
    auto* masked = PotpourriSprite::create("potsprite://masksprite/?bgid=pic_200x100&maskid=pic_60x40&color=ff0000");
    const auto* picture = static_cast<Sprite*>(masked->child(PotpourriSprite::TagId));
    EXPECT_TRUE(picture->texture());
    EXPECT_EQ(picture->color(), Color3::Red);
}

TEST_F(QuizSprites, AnUnknownSceneHasNoCover) {
    EXPECT_EQ(QuizUtils::getSceneGreyscaleSprite("nowhere"), nullptr);
}

}  // namespace WhApp
