/*
 * Builds a quiz of two columns whose boxes belong together when their pair keys are equal.
 * `getData` settles the set's type, the level and the layout first, because the choice of
 * candidates, keys, colours and boxes depends on them. It then makes two boxes for each chosen
 * object, and the right column's places are shuffled. The virtual methods let a subclass change
 * what is paired and how it looks, while picking, colouring and placing stay here.
 */
#include "quiz/lines/LineMatchQuiz.h"

#include "common/AppManager.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizTurns.h"
#include "sprites/PotpourriSprite.h"
#include "storage/DataStore.h"

namespace WhApp::Quiz {

namespace {

constexpr std::string_view Shapes = "shapes", Colors = "color";
constexpr std::string_view Letters = "alphabet", Numbers = "number", Animals = "animal";

// Constructing one registers a quiz under its name, so the table below does its work while the
// program's static objects are set up. The factory function holds its own copy of the settings,
// because those in the table's braces are temporary.
struct Version {
    Version(std::string_view name, const LineMatchSettings& settings) {
        QuizFactory::addQuiz(name, [settings] { return make<LineMatchQuiz>(settings); });
    }
};

const Version versions[] = {
    {"DrawLineMatchQuiz",
     {.longestWord = 4, .levelKey = "dlmLevel", .margin = 120, .pairCount = 4, .speaksByName = true}},
    {"DrawLineMatchV2Quiz", {.types = {Shapes, Colors}, .longestWord = 3, .backgroundCount = 4, .roomAbove = 40}},
    {"ShapeMatchQuiz", {.types = {Shapes, Colors}}},
    {"ColorMatchQuiz", {.types = {Shapes, Colors}}},
    {"NumberMatchQuiz", {.types = {Shapes, Colors, Numbers}}},
    {"AlphabetMatchQuiz", {.types = {Shapes, Colors, Numbers, Letters}}},
    {"AnimalMatchQuiz", {.types = {Shapes, Colors, Numbers, Letters, Animals}}},
};

constexpr int LevelThreshold = 10;  // from here on all boxes have one colour
constexpr int UsualPairCount = 4;
constexpr float MarginShare = 0.1775f;
constexpr std::array Palette = {"F27EB2", "FFF066", "73CDD9", "9DCB3B"};
constexpr std::string_view White = "ffffff";
constexpr std::string_view BoxImage = "common/chrome/quiz/matchQuiz/shadow.png";
constexpr std::string_view Background = "common/backgrounds/background_fullbleed/background_matching_{0}.png";

}  // namespace

AttributeQuizSchema* LineMatchQuiz::getData() {
    openQuizSet();
    level_ = AppManager::userSettings()->getIntKey(settings_.levelKey);
    // A set of a type that this version doesn't list leaves `type_` empty and is paired by words:
    // a "number" set does so in "ShapeMatchQuiz", but not in "NumberMatchQuiz".
    if (std::ranges::count(settings_.types, quizSet->type) > 0) type_ = quizSet->type;
    isLineDrawMode = true;
    scoreboardDelay = 2;
    setupLayoutProperties();

    AttributeQuizSchema* quiz = createQuizSchema(*quizSet);
    quiz->backgroundImage = filled(Background, Utilities::getRandomNumberWithinRange(1, settings_.backgroundCount + 1));
    quiz->hashKeys = {PegHoleKey};

    // The pair key is the likeness, so no two chosen objects share one. Otherwise a box on the
    // left would have two right partners.
    const QuizObjects objects = pickObjects(getCandidates(), std::size_t(pairCount_),
                                            [this](const RealWorldObjectSchema& object) { return pairKeyOf(object); });
    const std::vector<std::string> colors = getPairColors();
    // Only the places on the right are shuffled. Both boxes of object i use index i, so this alone
    // is what keeps partners from standing side by side.
    std::ranges::shuffle(solutionGrid_, rng());
    for (std::size_t i = 0; i < objects.size(); ++i) {
        // Colours are used in turn: with four of them a fifth pair gets the first again, and with
        // a single one all pairs look alike.
        const std::string& color = colors[i % colors.size()];
        quiz->add(createItem(createOption(*objects[i], color), optionGrid_[i]))->isDecorative = true;
        quiz->add(createItem(createSolution(*objects[i], color), solutionGrid_[i]));
    }
    return quiz;
}

// The set's keys: 1 how the ids of the words' sounds begin, 2 the number of pairs.
void LineMatchQuiz::setupLayoutProperties() {
    const std::string& wanted = quizSet->customKey2;
    // The settings go before the set's key, and the usual 4 stands in for an empty key. A key that
    // doesn't start with a number gives 0, which the next line refuses.
    pairCount_ = settings_.pairCount.value_or(wanted.empty() ? UsualPairCount : std::atoi(wanted.c_str()));
    // The test for more than zero comes first, since a negative count would turn into a huge one
    // in the cast.
    requireContent(pairCount_ > 0 && std::size_t(pairCount_) <= getSetObjects().size(), "it has too few pairs");
    // One or two pairs leave room for larger boxes.
    if (pairCount_ < 3) boxScale_ = Utilities::getAspectRatio() < 1.6f ? 1.3f : 1.7f;

    const float width = sizeOf(BoxImage).width;
    const float margin = settings_.margin.value_or(MarginShare * canvasSize.width);
    // Both columns stand on the canvas's foot and leave `roomAbove` free at the top. On a canvas
    // 1000 wide the usual margin is 177.5, measured from the left edge to the left column and from
    // the right column's far side to the right edge.
    auto column = [&](float left) {
        const Rect area(left, canvasOrigin.y, width, canvasSize.height - settings_.roomAbove);
        return gridOver(area, pairCount_, 1).cells;
    };
    optionGrid_ = column(canvas().minX() + margin);
    solutionGrid_ = column(canvas().maxX() - margin - width);
}

// Word length matters only where words are shown, so a set with a type of its own is never
// filtered. "DrawLineMatchQuiz" takes words of up to four letters.
QuizObjects LineMatchQuiz::getCandidates() const {
    if (!type_.empty() || !settings_.longestWord) return getSetObjects();
    return withWordLength(getSetObjects(), 1, *settings_.longestWord);
}

// To be used in turn.
std::vector<std::string> LineMatchQuiz::getPairColors() const {
    // This test comes first, so from level 10 on a colour set gets a palette colour too. One
    // colour for all pairs gives no hint.
    if (level_ >= LevelThreshold) return {anyOf(Palette)};
    // The right boxes of a colour set are painted in the object's own `colorcode` and ignore the
    // pair's colour, so a palette colour on the left would have no counterpart.
    if (type_ == Colors) return {std::string(White)};
    std::vector<std::string> colors(Palette.begin(), Palette.end());
    std::ranges::shuffle(colors, rng());
    return colors;
}

// Both boxes of a pair get this key through `createItem`, and it also keeps the chosen objects
// apart. A new type needs a case here as well as in `createSolution`, or it is paired by name.
std::string LineMatchQuiz::pairKeyOf(const RealWorldObjectSchema& object) const {
    if (type_ == Shapes) return object.shape;
    if (type_ == Colors) return object.color;
    if (type_ == Letters) return object.alphabet;
    if (type_ == Numbers) return object.number;
    if (type_ == Animals) return object.audioId;
    return object.name;
}

LineMatchQuiz::Box LineMatchQuiz::createOption(const RealWorldObjectSchema& object,
                                               const std::string& pairColor) const {
    return {&object, PotpourriSprite::createMatchSpriteUri(object.objectId, pairColor, "", 1), boxScale_};
}

LineMatchQuiz::Box LineMatchQuiz::createSolution(const RealWorldObjectSchema& object,
                                                 const std::string& pairColor) const {
    using P = PotpourriSprite;
    // Word labels keep scale 1, even when few pairs enlarge the pictures.
    if (type_.empty()) return {&object, P::createMatchLabelUri(wordOf(object), pairColor, 1)};
    if (type_ == Colors) return {&object, P::createMatchLabelUri(object.color, object.colorcode, 1), boxScale_};
    if (type_ == Shapes) {
        // The shape "circle" gives the id "shape_set3_large_circle". White goes where the other
        // pictures have the pair's colour, which moves to the next argument.
        return {&object, P::createMatchSpriteUri("shape_set3_large_" + object.shape, White, pairColor, 1), boxScale_};
    }
    // Letters, numbers and animals have their second picture's id in the object's `customKey1`.
    return {&object, P::createMatchSpriteUri(object.customKey1, pairColor, "", 1), boxScale_};
}

AttributeSpriteSchema* LineMatchQuiz::createItem(const Box& box, Point place) const {
    const RealWorldObjectSchema& object = *box.object;
    AttributeSpriteSchema* item = createMatchingSprite(box.image, pairKeyOf(object), place);
    item->scale = box.scale;  // and not the picture's own, which would grow out of the area that takes touches
    if (!settings_.speaksByName) item->touchAudioId = object.audioId;
    // `auxText` is what the item says when it is joined.
    item->auxText = item->touchAudioId.empty() ? quizSet->customKey1 + "_" + wordOf(object) : item->touchAudioId;
    return item;
}

void LineMatchQuiz::playAudioOfWordSprite(const Node* item) {
    playSound(AttributeSpriteSchema::of(item)->auxText);
}

void LineMatchQuiz::onCorrectSpriteMatch(Sprite* start, Sprite*) {
    playAudioOfWordSprite(start);
    correctAttempt();
}

void LineMatchQuiz::onWrongSpriteMatch(Sprite*, Sprite*) {
    wrongAttempt();
    playSound("negative_ding_3");
}

void LineMatchQuiz::onQuizProcessingComplete() {
    // Only a finished quiz raises the level. Versions that name no `levelKey` share the default
    // one, so playing one of them brings the others nearer to the single colour too.
    storeIndex(settings_.levelKey, level_ + 1);
    AttributeBasedQuizLayer::onQuizProcessingComplete();
}

}  // namespace WhApp::Quiz
