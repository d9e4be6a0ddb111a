/*
 * Follows sprite records from the schema to the sprites on the stage: cloning, sorting by role,
 * and the place, size, order and motion that a sprite takes from its record. The fixture starts a
 * quiz without records, record() makes one with a picture of a given size, and show() turns it
 * into a sprite inside that quiz. Sprites that the quiz makes are also listed in its quizSprites,
 * which some tests read instead of the returned pointer. The layout tests hand a whole schema to
 * the quiz instead.
 */
#include "tests/quiz/quiz_table.h"

#include "controls/ui/DomUtils.h"

namespace WhApp {
namespace {

using testing::ElementsAre;
using testing::SizeIs;

class QuizRecords : public QuizTable {
protected:
    // Member initializers run after the base constructor, so the stage and its scene are ready by
    // the time play() needs them.
    TestQuiz* quiz = play([](AttributeQuizSchema&) {});
    AttributeSpriteSchema* record(int width, int height) {
        AttributeSpriteSchema* made = AttributeSpriteSchema::create();
        // The name comes from the size, so two records of the same size share one picture file.
        made->imageUri = picture("p" + std::to_string(width) + "x" + std::to_string(height), width, height);
        return made;
    }
    AttributeQuizBaseSprite* show(AttributeSpriteSchema* made) {
        AttributeQuizBaseSprite* sprite = quiz->createSpriteFromAttributeSpriteSchemaObject(made);
        // Making the sprite and adding it are separate steps. querySelector on the quiz finds it
        // because it is a child by then.
        quiz->add(sprite);
        return sprite;
    }
};

TEST_F(QuizRecords, aCloneCarriesTheRoleButNotWhatMakesItOne) {
    AttributeSpriteSchema* one = AttributeBasedQuizLayer::createPegSprite("a.png", "key", {10, 20});
    one->selector = "a";
    one->isTouchable = false;
    one->opacity = 10;
    one->objectId = "apple";
    one->spriteName = "apple_audio";
    one->velocityX = 3;
    const AttributeSpriteSchema* copy = one->clone();
    EXPECT_EQ(copy->imageUri, "a.png");
    EXPECT_EQ(copy->position, (Point{10, 20}));
    EXPECT_EQ(copy->attributes, one->attributes);
    EXPECT_EQ(copy->spriteName, "apple_audio");
    EXPECT_TRUE(copy->isDraggable);
    // The joined text is empty just when both parts are, so neither the selector nor the object id
    // was copied.
    EXPECT_EQ(copy->selector + copy->objectId, "");
    EXPECT_TRUE(copy->isTouchable);
    EXPECT_EQ(copy->opacity, 255);
    EXPECT_EQ(copy->velocityX, NoVelocity);
}

TEST_F(QuizRecords, areSortedByTheirRole) {
    AttributeQuizSchema* all = AttributeQuizSchema::create();
    EXPECT_THAT(AttributeQuizSchema::getNonReferenceData(all), SizeIs(0));
    AttributeSpriteSchema* hole = AttributeBasedQuizLayer::createHoleSprite("a.png", "key", {});
    // Being decorative doesn't exclude being a reference: the hole must turn up in both lists, and
    // the peg in neither.
    hole->isDecorative = true;
    AttributeSpriteSchema* peg = AttributeBasedQuizLayer::createPegSprite("a.png", "key", {});
    all->sprites = {hole, peg};
    EXPECT_THAT(AttributeQuizSchema::getReferenceData(all), ElementsAre(hole));
    EXPECT_THAT(AttributeQuizSchema::getDecorativeData(all), ElementsAre(hole));
    EXPECT_THAT(AttributeQuizSchema::getNonReferenceData(all), ElementsAre(peg));
    EXPECT_EQ(hole->homePositions, peg->homePositions);
    EXPECT_FALSE(hole->isTouchable || hole->isDraggable);
}

TEST_F(QuizRecords, becomeSpritesWithTheirPlaceAndSize) {
    AttributeSpriteSchema* plain = record(400, 100);
    // Places are cut towards zero, not rounded down: 12.9 becomes 12 and -3.7 becomes -3, not -4.
    plain->position = {12.9f, -3.7f};
    plain->zIndex = 7;
    plain->finalZIndex = 5;
    plain->tag = 3;
    plain->attributes["kind"] = "fruit";
    plain->selector = "apple";
    AttributeQuizBaseSprite* sprite = show(plain);
    EXPECT_EQ(sprite->position(), (Point{12, -3}));
    // Both orders are raised by 100: 7 becomes 107 and 5 becomes 105. A final order of 0 is the
    // exception and comes out as -1, as the next record shows.
    EXPECT_EQ(sprite->z(), 107);
    EXPECT_EQ(sprite->finalZOrder, 105);
    EXPECT_EQ(sprite->tag(), 3);
    EXPECT_EQ(DomUtils::getAttribute(sprite, "kind"), "fruit");
    EXPECT_EQ(DomUtils::querySelector(quiz, "apple"), sprite);
    EXPECT_EQ(AttributeSpriteSchema::of(sprite), plain);
    EXPECT_EQ(sprite->scale(), 1);

    AttributeSpriteSchema* fitted = record(400, 100);
    fitted->fitSize = {200, 100};
    fitted->finalZIndex = 0;
    // The tighter side decides: 200/400 is 0.5 and 100/100 is 1, so the scale is 0.5. It is also
    // written back to the record.
    EXPECT_FLOAT_EQ(show(fitted)->scale(), 0.5f);
    EXPECT_FLOAT_EQ(fitted->scale, 0.5f);
    EXPECT_EQ(quiz->quizSprites.back()->finalZOrder, -1);

    AttributeSpriteSchema* missing = AttributeSpriteSchema::create();
    missing->imageUri = "nowhere.png";
    missing->fitSize = {10, 10};
    // A picture that can't be found still gives a sprite, of size zero, and fitting it to 10 by 10
    // must cope with that.
    EXPECT_EQ(show(missing)->contentSize(), Size());
}

TEST_F(QuizRecords, onlyWhatCanBeTappedSwings) {
    struct Case {
        int effect;
        bool isTouchable, isReference, moves;
    };
    // Effect 1 moves a sprite if it is touchable and leaves it still if not. Effect 0 moves even
    // an untouchable reference. Effects 2 and 7 leave touchable sprites still, while 3 moves one.
    for (const Case& c : {Case{0, false, true, true}, Case{2, true, false, false}, Case{1, true, false, true},
                          Case{1, false, false, false}, Case{7, true, true, false}, Case{3, true, false, true}}) {
        AttributeSpriteSchema* made = record(10, 10);
        made->motionEffect = c.effect;
        made->isTouchable = c.isTouchable;
        made->isReference = c.isReference;
        EXPECT_EQ(show(made)->actionCount() > 0, c.moves) << c.effect << c.isTouchable << c.isReference;
    }
}

TEST_F(QuizRecords, aListIsLaidOutSideBySideInTheMiddle) {
    AttributeQuizSchema* row = AttributeQuizSchema::create();
    for (int height : {131, 71, 71}) row->sprites.push_back(record(71, height));  // an eighth of the canvas wide
    quiz->listView(row);
    const auto& sprites = quiz->quizSprites;
    ASSERT_THAT(sprites, SizeIs(3));
    EXPECT_FLOAT_EQ(sprites[1]->position().x, 284);
    // The centres are 142 apart, which is one width of 71 and a gap of 71. With the middle one at
    // 284, half of 568, the row is centred.
    EXPECT_FLOAT_EQ(sprites[2]->position().x - sprites[1]->position().x, 142);
    // The bottoms are level: 172 - 131/2 and 142 - 71/2 both give 106.5.
    EXPECT_FLOAT_EQ(sprites[0]->position().y, 172);  // on the same line as the last, which is centred
    EXPECT_FLOAT_EQ(sprites[2]->position().y, 142);
    // The width is the tighter side, as 100/100 is less than 200/100, and the result here is 0.87
    // of that ratio.
    EXPECT_FLOAT_EQ(AttributeBasedQuizLayer::calcScale(show(record(100, 100)), 100, 200), 0.87f);
}

TEST_F(QuizRecords, getTheKeysOfTheScreenThatIsLaidOut) {
    AttributeQuizSchema* other = AttributeQuizSchema::create();
    other->hashKeys = {"colour"};
    other->add(record(10, 10));
    // The quiz was loaded with another schema before, so the keys must come from the one passed in
    // here.
    quiz->absolutePositionView(other);
    EXPECT_THAT(quiz->quizSprites.back()->hashKeys, ElementsAre("colour"));
}

TEST_F(QuizRecords, aFixedSpeedAlongOneAxisFixesTheOtherToo) {
    AttributeSpriteSchema* fish = record(10, 10);
    fish->velocityX = 10;
    fish->velocityY = 4;
    AttributeQuizBaseSprite* sprite = show(fish);
    EXPECT_FLOAT_EQ(sprite->getVelX(), 0.35f);
    EXPECT_FLOAT_EQ(sprite->getVelY(), 2.1f);
}

TEST_F(QuizRecords, showWhatIsSeenOfAnItemInAWindow) {
    Rect seen;
    // The result tells whether the whole item is seen, and the first argument receives the visible
    // part. Moved 40 to the right, an item of 100 in a window of 100 keeps 100 - 40 = 60 of its
    // width.
    EXPECT_TRUE(AttributeBasedQuizLayer::boundingRect(seen, 0, 0, {100, 100}, {100, 100}));
    EXPECT_EQ(seen, Rect(0, 0, 100, 100));
    EXPECT_FALSE(AttributeBasedQuizLayer::boundingRect(seen, 40, 0, {100, 100}, {100, 100}));
    EXPECT_EQ(seen, Rect(40, 0, 60, 100));
    EXPECT_FALSE(AttributeBasedQuizLayer::boundingRect(seen, 0, 50, {100, 100}, {100, 100}));
    // The list is repeated as a whole and keeps its order, rather than each element being doubled
    // in place.
    EXPECT_THAT(AttributeBasedQuizLayer::duplicateSpriteForMcq(std::vector{1, 2, 3}, 2), ElementsAre(1, 2, 3, 1, 2, 3));
}

}  // namespace
}  // namespace WhApp
