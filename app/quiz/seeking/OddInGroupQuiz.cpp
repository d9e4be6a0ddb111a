/*
 * Shows a row of pictures in which one differs from the rest in a chosen property, and lets a
 * catcher drive under that one when it is tapped. getData draws the common and the odd value,
 * getQuizSprites lays out the row, and loadView either finds the scene's bucket or builds a cart,
 * both kept in catcher_. A right tap then runs as a chain: the catcher drives, onCatcherMoved lets
 * the picture fall, an object may appear in the gap, the picture moves into the catcher and the
 * quiz is reported complete.
 */
#include "quiz/seeking/OddInGroupQuiz.h"

#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/framework/QuizUtils.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<OddInGroupQuiz> row("OddInGroupQuiz");

// The threads lie behind the pictures and the stands too, while a falling picture passes in front
// of them all.
constexpr int ThreadZ = 2, StandZ = 5, PictureZ = 10, GroupObjectZ = 100, FallingZ = 20000;
constexpr float CatcherSpeed = 400;                 // points a second
constexpr float CartAhead = 25;                     // of its basket
constexpr std::string_view ThreadColor = "FEFEFE";  // a rectangle in pure white would be drawn in cyan
constexpr std::string_view Wheel = "cartWheel";
constexpr std::string_view Pushers[] = {"character_boy", "character_girl", "character_monster"};

// By the set's type. Size and place of what was caught are shares of the bucket.
struct Bucket {
    std::string_view type, selector, mesh;
    float caughtSize = 0.2f;
    Point caughtAt{0.5f, 0.4f};
};
constexpr Bucket Buckets[] = {
    {"name", "rws147_bucket_0", "common/scenes/scene147/rws147_bucket_mesh_0.png"},
    {"color", "rws145_bucket_0", "common/scenes/scene145/rws145_bucket_mesh_0.png"},
    {"shape", "rws146_bucket_0", "", 0.14f, {0.53f, 0.18f}},
};
constexpr Bucket PlainBucket{"", "rws130_bucket_0", ""};

// A type that isn't in the table gets the plain bucket. The reference stays valid, as it points to
// constants and not to the set.
const Bucket& bucketOf(const QuizSetDataSchema& set) {
    const auto* bucket = std::ranges::find(Buckets, set.type, &Bucket::type);
    return bucket == std::end(Buckets) ? PlainBucket : *bucket;
}

std::string chrome(std::string_view name) {
    return imageOf(filled("quizchrome_set1_{0}", name));
}

}  // namespace

// The set's keys: 1 the property in which one differs, 3 "showObject" where a thing appears in its place.
AttributeQuizSchema* OddInGroupQuiz::getData() {
    openQuizSet();
    // The completion is reported by onCatcherMoved, once the picture lies in the catcher.
    panelAdSupported = suppressAutoComplete = true;
    QuizObjects objects = getSetObjects();
    // The order is drawn before the queries below, and the string that describes it goes into the
    // rehydration parameters with the odd value.
    const std::string permutation = QuizUtils::random_shuffle_quiz(objects.begin(), objects.end());
    const std::string& property = quizSet->customKey1;
    std::vector<std::string> values = objectStore->getObjectPropertyValueSet(objects, property);
    // Two values are needed, one for the group and one for the odd picture. If red, yellow and
    // green are shuffled to yellow, red, green, the row is yellow with one red, and green isn't
    // used.
    requireContent(values.size() >= 2, "nothing in " + quizSet->objectSrc + " differs in its " + property);
    std::ranges::shuffle(values, rng());
    groupValue_ = values[0];
    oddObject_ = objectStore->queryObject(objects, property, values[1]);

    AttributeQuizSchema* quiz = createQuizSchema(*quizSet);
    getQuizSprites(quiz, *objectStore->queryObject(objects, property, groupValue_), values[1]);
    setQuizRehydrationParameters(quizSet->objectSrc, values[1], permutation);
    return quiz;
}

void OddInGroupQuiz::getQuizSprites(AttributeQuizSchema* quiz, const RealWorldObjectSchema& usual,
                                    const std::string& oddValue) {
    // Five pictures hang over a bucket; a cart gets four, or three on a 4:3 screen.
    const int itemCount = !hasCart() ? 5 : Utilities::isAspect4by3() ? 3 : 4;
    // The row fills the band from 53 to 83 percent of the canvas height, which leaves the room
    // below for the catcher.
    const Rect itemsRect(canvasOrigin + Point{0, 0.53f * canvasSize.height},
                         {canvasSize.width, 0.3f * canvasSize.height});
    itemCells_ = LayoutHelper::getLocationsInGrid(
        itemsRect, hasCart() ? LayoutGrid::Regular : LayoutGrid::ColumnStaggered, 1, itemCount);
    const Point oddPlace = anyOf(itemCells_.cells);

    for (Point place : itemCells_.cells) {
        // The exact comparison works because oddPlace is one of these very cells. As no two cells
        // share a point, just one picture is odd.
        const bool isOdd = place == oddPlace;
        auto* picture =
            quiz->add(AttributeSpriteSchema::create((isOdd ? *oddObject_ : usual).imageUri, place, PictureZ));
        picture->fitSize = {0.9f * itemCells_.cellSize.width, 0.9f * itemCells_.cellSize.height};
        picture->motionEffect = AttributeSpriteSchema::Swing;
        picture->isSolution = isOdd;
        // Where an object appears later, showGroupObject does the talking and the picture itself
        // gets no sound.
        if (isOdd && !showsObject()) picture->touchAudioId = oddValue;
        if (quizSet->type != "shape") continue;
        const float length = canvas().maxY();
        // The thread is placed by its middle, so half its length is added to let it end at the
        // picture. With a length of 320 and a picture at 200 it reaches from 200 to 520, beyond
        // the upper edge.
        auto* thread = quiz->add(createRectSprite(1, length, ThreadColor, place + Point{0, length / 2}));
        thread->zIndex = ThreadZ;
        thread->isTouchable = false;
    }
}

void OddInGroupQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    for (Node* cloud : findNodes({"rws130_cloud_0"})) cloud->setColor(Utilities::parseHexColor(ColorPicker::CYAN));
    if (!hasCart()) return findBucket();
    createCatcher();
    for (Point place : itemCells_.cells) addPicture(this, chrome("container"), {place.x, 0.83f * place.y}, StandZ);
}

void OddInGroupQuiz::findBucket() {
    const Bucket& bucket = bucketOf(*quizSet);
    catcher_ = findNode(bucket.selector);
    // The later steps use catcher_ without a test, so a scene without the bucket has to fail here.
    requireContent(catcher_ != nullptr, "its scene has no " + std::string(bucket.selector));
    if (!bucket.mesh.empty()) addPictureInCenter(catcher_, bucket.mesh, Topmost);
}

// Somebody pushes a cart with a basket of the fruit that is wanted.
void OddInGroupQuiz::createCatcher() {
    // An empty sprite carries the cart, basket, pusher and fruit, so that one move drives them all
    // and one negative scale turns them all round.
    catcher_ = Sprite::create();
    DomUtils::setSelector(catcher_, bucketOf(*quizSet).selector);
    catcher_->setAnchor(0.5f, 0);
    catcher_->setPosition(canvas().center().x, canvasOrigin.y + 0.2f * canvasSize.height);
    add(catcher_, Topmost);

    Sprite* cart = addPicture(catcher_, chrome("cart"), {}, 100);
    cart->setAnchor(0.5f, 0.44f);
    for (float x : {0.4f, 0.85f}) addPicture(cart, chrome("cart_wheel"), shareOf(cart, x, -0.05f), 103, Wheel);
    Sprite* basket = addPicture(catcher_, chrome("basket"), shareOf(cart, 0.5f, 0), 101);
    // The basket and the pusher hang to the left of their points, behind a cart that heads right.
    // For the way left the whole catcher is mirrored.
    basket->setAnchor(1, 0.5f);
    // The empty sprite has no size of its own, but the inset of the drive and the place of the
    // caught picture are worked out from it.
    catcher_->setContentSize(basket->contentSize());
    addPicture(catcher_, chrome(anyOf(Pushers)), {}, 102)->setAnchor(1.5f, 0.4f);
    const std::string fruits = filled("common/fruits/fruit_set34/basket_{0}.png", oddObject_->name);
    addPicture(catcher_, fruits, shareOf(cart, 0.5f, 0.93f), 102)->setAnchor(1.05f, 1);
}

void OddInGroupQuiz::onSolutionSpriteClicked(Node* picture) {
    endPlay();
    AttributeBasedQuizLayer::onSolutionSpriteClicked(picture);
    if (quizSet->type == "name") {
        // The children go first, or they would still lie on the paper ball.
        picture->removeChildren();
        AttributeQuizBaseSprite::of(picture)->setTexture("common/chrome/quiz/paperball.png");
    }
    picture->setZ(FallingZ);

    // Half the catcher's width and the room of the corner buttons stay free at both sides. Under
    // an outer picture the catcher may thus stop short, and the picture falls aslant.
    const float inset = CornerButtonRoom + catcher_->boundingBox().width / 2;
    const float goal = std::clamp(picture->worldPosition().x, canvas().minX() + inset, canvas().maxX() - inset);
    const float way = goal - catcher_->worldPosition().x;
    if (hasCart() && way < 0) catcher_->setScaleX(-1);
    // The cart goes past its goal so that the basket behind it comes to lie there. For a way of
    // -200 it turns left and moves by -225, in the 0.5 seconds that 200 points take.
    const float ahead = hasCart() ? std::copysign(CartAhead, way) : 0;
    for (Node* wheel : findNodes({Wheel})) wheel->run(repeat(10, rotateBy(0.1f, 30)));
    catcher_->run(sequence(moveBy(std::abs(way) / CatcherSpeed, {way + ahead, 0}), wait(0.1f),
                           call([this, picture] { onCatcherMoved(picture); })));
}

void OddInGroupQuiz::onCatcherMoved(Node* picture) {
    playSound("effect_whoosh");
    // Noted before the fall, as the object is to appear in the gap and not where the picture
    // lands.
    const Point place = picture->position();
    Point catcher = toLocal(catcher_->worldPosition());
    // Takes back the extra way to aim at the basket. The sign of the scale still tells the
    // direction: a cart turned left has -1, so 25 is added.
    if (hasCart()) catcher.x -= std::copysign(CartAhead, catcher_->scaleX());
    const Action fall = together(moveTo(0.4f, catcher), scaleTo(0.4f, 0.4f));
    const Action tell = sequence(call([this, place] { showGroupObject(place); }), wait(1.5f));
    // The steps run strictly in turn, and without an object the empty action takes the place of
    // the 1.5 seconds of showing it.
    picture->run(sequence(fall, say("effect_swish"), wait(0.4f), showsObject() ? tell : Action(), call([this, picture] {
                              addSolutionSpriteToCatcherContainer(picture);
                              onQuizProcessingComplete();
                          })));
}

// In the gap appears a thing that begins with the others' letter.
void OddInGroupQuiz::showGroupObject(Point place) {
    const RealWorldTypeSchema* things = objectStore->getSet("alphabet_object_set6_large");
    const auto* thing = things ? objectStore->queryObject(things->objectList, "alphabet", groupValue_) : nullptr;
    // Without the set or a matching entry the gap stays empty. The quiz still goes on, since the
    // waiting and the completion belong to onCatcherMoved.
    if (!thing) return;
    Sprite* sprite = addPicture(this, thing->imageUri, place, GroupObjectZ);
    sprite->setScale(0);
    sprite->run(scaleTo(1, 1));
    run(sayInTurn({thing->alphabet, thing->audioId}, 1));
}

void OddInGroupQuiz::addSolutionSpriteToCatcherContainer(Node* picture) {
    const Bucket& bucket = bucketOf(*quizSet);
    const Size size = catcher_->contentSize();
    const Size box{bucket.caughtSize * size.width, bucket.caughtSize * size.height};
    // The change of parent comes first, because the scale and the position that follow are meant
    // within the catcher.
    picture->moveOver(catcher_, FallingZ);
    // The cart already carries a picture of the fruit, so the fallen one vanishes. In a bucket it
    // shrinks to fit a box, by default a fifth of the bucket's width and height.
    picture->setScale(hasCart() ? 0 : Utilities::getScaleF(picture->contentSize(), box));
    picture->setPosition(shareOf(catcher_, bucket.caughtAt.x, bucket.caughtAt.y));
}

}  // namespace WhApp::Quiz
