/*
 * Turns the lights and cookies of a stored scene into solution sprites and answers each right tap
 * with a show. getData() must pick lightTheme_ before it creates the records, because it goes into
 * their picture names; glowLight() reads it again, so that a plain light switches on in the family
 * it was drawn in. The selector set on each record carries the kind of object over to
 * onSolutionSpriteClicked(), which lights or wakes accordingly. The base layer judges the taps and
 * decides when the quiz is over.
 */
#include "quiz/festivals/ThemesInteractionQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizObjects.h"
#include "quiz/kit/QuizScene.h"
#include "services/ResourceLoader.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<ThemesInteractionQuiz> row("ThemesInteractionQuiz");

constexpr std::string_view Light = "type1", Cookie = "type2";
constexpr std::string_view EyesImage = "common/scenes/scene199/rws199_reindeer_eyes_{0}.png";
constexpr std::string_view Carols[] = {"jingle_bell_piano", "joy_to_the_world", "we_wish_you_a_merry_christmas"};
// Each pair holds the two shades that one light swings between once it is on.
constexpr std::pair<std::string_view, std::string_view> LightColors[] = {{"651FFF", "7C4DFF"}, {"FF1744", "FF5252"},
                                                                         {"00E5FF", "84FFFF"}, {"00E676", "69F0AE"},
                                                                         {"FFEA00", "FFFF8D"}, {"FF3D00", "FF6E40"}};
constexpr int LightThemeCount = 3;
constexpr int Overlay = 1, Lit = 2, Glow = 3;  // the pictures of a light that is on

// The counter is static, so it outlives the quiz: each new one gets the next carol, and the fourth
// starts again with the first (3 % 3 = 0).
void playNextCarol() {
    static std::size_t carolCounter = 0;
    const std::string_view carol = Carols[carolCounter++ % std::size(Carols)];
    AudioManager::getInstance()->playBackgroundMusicFromFile(filled("common/music/christmas/{0}.mp3", carol), 1.f,
                                                             true);
}

// Wakes up and swings from its top.
void animateCookieMan(Sprite* cookie) {
    cookie->setTexture("common/scenes/scene199/rws199_cookie_enable_1.png");
    cookie->setAnchor(0.5f, 1);
    // With the anchor moved from the middle to the top edge the picture would hang half its height
    // too low, so it is lifted by that much.
    displace(cookie, {0, cookie->contentSize().height / 2});
    DomUtils::pendulamEffect(cookie, 0.75f, 4);
}

}  // namespace

AttributeQuizSchema* ThemesInteractionQuiz::getData() {
    openQuizSet();
    panelAdSupported = true;
    // randomBelow(3) gives 0 to 2, so the themes run from 1 to 3.
    lightTheme_ = 1 + randomBelow(LightThemeCount);
    AttributeQuizSchema* quiz = createQuizSchema(*quizSet);
    quiz->questionText = ResourceLoader::format(resourceLoader->getLocString(quizSet->question), "Objects");

    const QuizScene scene(quizSet->bgImg);
    for (std::string_view kind : {"rws199_light_", "rws199_cookie_disable_"}) {
        for (const RealWorldSceneObjectSchema* object : scene.objects(kind, 0)) {
            // Only left and right are checked. A light beyond the side edges could not be tapped,
            // yet would stay in the solution set and keep the quiz from ending.
            const bool isInReach = object->x >= canvas().minX() && object->x <= canvas().maxX();
            if (isInReach) quiz->add(createLightOrCookie(*object));
        }
    }
    requireContent(!quiz->sprites.empty(), scene.id() + " has no lights");
    playNextCarol();
    return quiz;
}

AttributeSpriteSchema* ThemesInteractionQuiz::createLightOrCookie(const RealWorldSceneObjectSchema& object) const {
    const std::string image =
        Utilities::strReplace(object.imgSrc, quizSet->customKey1, filled("rws199_light_{0}", lightTheme_));
    AttributeSpriteSchema* record = AttributeSpriteSchema::create(image, {object.x, object.y}, object.zIndex);
    record->rotation = int(object.rotate);
    const bool isLight = object.objectType == "solution";
    record->isSolution = isLight || object.objectType == "solution_2";
    if (record->isSolution) record->selector = isLight ? Light : Cookie;
    if (!isLight) return record;

    const auto eyes = object.attributes.find("eyeNumber");
    // Without an eyeNumber the tag is 0; atoi also makes 0 of text that is no number.
    record->tag = eyes == object.attributes.end() ? 0 : std::atoi(eyes->second.c_str());
    if (hasShapes()) {
        const QuizObjects shapes = objectsOfSet(quizSet->customKey3);
        record->object = anyOf(shapes);
        record->imageUri = record->object->imageUri;
        record->touchAudioId = record->object->name;
    }
    return record;
}

void ThemesInteractionQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    DomUtils::showSnowEffect(this);
}

void ThemesInteractionQuiz::onSolutionSpriteClicked(Node* node) {
    // The base goes first because it counts the attempt, and the number spoken next is read from
    // correctAttempts.
    AttributeBasedQuizLayer::onSolutionSpriteClicked(node);
    if (quizSet->type == "number") playSound(filled("number_{0}", correctAttempts));
    Sprite* sprite = AttributeQuizBaseSprite::of(node);
    if (DomUtils::getSelector(sprite) == Light) {
        glowLight(sprite);
        if (Sprite* eyes = findSprite(this, "rws199_reindeer_eyes_1")) eyes->setTexture(filled(EyesImage, node->tag()));
    } else {
        animateCookieMan(sprite);
        if (hasShapes()) playSound("effect_monkey_laugh");
    }
}

// "customKey2" is the pattern of its pictures: of their paths, or for shapes of their ids in the catalogue.
void ThemesInteractionQuiz::glowLight(Sprite* light) const {
    const auto picture = [&](int variant) {
        const std::string& pattern = quizSet->customKey2;
        // A shape's pattern takes the variant and the shape in one go. The other is filled twice,
        // first with the theme and then with the variant, so it must still have a place for the
        // variant after the first round.
        return hasShapes() ? imageOf(filled(pattern, variant, AttributeSpriteSchema::of(light)->object->shape))
                           : filled(filled(pattern, lightTheme_), variant);
    };
    light->setTexture(picture(Lit));
    addPicture(light, picture(Glow), {}, -1)->setAnchor(0, 0);
    addPicture(light, picture(Overlay), {}, 1)->setAnchor(0, 0);

    const auto& colors = anyOf(LightColors);
    const Color3 first = Utilities::parseHexColor(colors.first), second = Utilities::parseHexColor(colors.second);
    light->setColor(first);
    // One round takes 0.6 seconds. The light already has the first shade, so the first 0.3 seconds
    // of the first round show no change.
    light->run(forever(sequence(tintTo(0.3f, first), tintTo(0.3f, second))));
}

}  // namespace WhApp::Quiz
