/*
 * Draws two kinds of cookie with a character and a tray for each, and moves the characters' mouths
 * as cookies arrive. A derived quiz first calls setupPageProperties, which opens the set, then
 * setupQuizProperties, which reads the set's type and fills `one` and `two`. addCharacter and
 * addCookies build their sprites from these two groups. A group's key ties its cookies to its
 * tray, and its `character` lets the drop handlers find the mouth again.
 */
#include "quiz/sorting/CookieQuiz.h"

#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"

namespace WhApp::Quiz {

namespace {

constexpr std::string_view cookie_format_uri = "common/chrome/sort_the_objects/{0}_cookie_{1}.png";
constexpr std::string_view cookies_character_uri = "common/chrome/sort_the_objects/{0}_{1}.png";
constexpr std::string_view cookies_character_foreground_uri = "common/chrome/sort_the_objects/{0}_{1}_foreground.png";
// {0} is the frame and {1} the size: frame 1 for "big" is slurp_frame_1_big.png.
constexpr std::string_view slurp_frame_format_uri = "common/chrome/sort_the_objects/slurp_frame_{0}_{1}.png";
constexpr std::string_view eat_frame_uri = "common/chrome/sort_the_objects/eat_frame_4_{0}.png";
constexpr std::string_view smile_frame_uri = "common/chrome/sort_the_objects/smile_frame_2_{0}.png";

// Seven frames of 0.2 seconds, 1.4 in all: two bites, then the smile held for two frames.
Action animateWithFrames(const std::string& size) {
    const std::string shut = filled(slurp_frame_format_uri, 1, size);
    const std::string eating = filled(eat_frame_uri, size), smiling = filled(smile_frame_uri, size);
    return animate({shut, eating, shut, eating, shut, smiling, smiling}, 0.2f);
}

}  // namespace

std::string CookieQuiz::picture(std::string_view name) {
    return filled("common/chrome/sort_the_objects/{0}.png", name);
}

AttributeQuizSchema* CookieQuiz::setupPageProperties(bool ownBanner) {
    // Has to come first, as the lines below read quizDescription and quizSet.
    openQuizSet({.ownBanner = ownBanner});
    AttributeQuizSchema* quiz = createQuizSchema(
        {.bgImg = quizDescription->bgImg, .bgMusic = quizSet->bgMusic, .question = quizDescription->question});
    quiz->hashKeys = {DarkHoleKey};
    panelAdSupported = true;
    return quiz;
}

void CookieQuiz::setupQuizProperties(std::vector<std::string> colors, int cookieCount, int groupOneCount) {
    std::vector<std::string> shapes{"circle",    "diamond", "heart", "hexagon",   "octagon", "oval",
                                    "rectangle", "square",  "star",  "trapezium", "triangle"};
    // After the shuffle, the first two entries are two different shapes, drawn at random.
    std::ranges::shuffle(shapes, rng());
    colors = ColorPicker::getDistinctColors(std::move(colors));
    // Both kinds start out alike; the branches below then change a single trait of one of them.
    one.shape = two.shape = shapes[0];
    one.color = two.color = colors[0];
    one.size = two.size = "big";
    one.count = groupOneCount;
    // 6 cookies with 2 for group one leave 4. groupOneCount must lie between 0 and cookieCount, as
    // both counts become vector lengths.
    two.count = cookieCount - groupOneCount;

    const std::string& sortType = quizSet->type;
    if (sortType == "size") {
        (Utilities::getRandomNumberWithinRange(0, 2) == 0 ? one : two).size = "small";
    } else if (sortType == "shape") {
        two.shape = shapes[1];
    } else {
        requireContent(sortType == "color", "cookies can't be sorted by \"" + sortType + "\"");
        // Needs two colours left in the list, where the other types need one.
        two.color = colors[1];
    }
}

void CookieQuiz::addCharacter(AttributeQuizSchema* quiz, const Group& group, Point place, Point trayPlace) {
    const Color3 tint = Utilities::parseHexColor(group.color);
    const auto addPart = [quiz](const std::string& image, Point at) {
        return quiz->add(createDecorativeSprite(image, at));
    };
    addPart(filled(cookies_character_uri, group.shape, group.size), place)->color = tint;
    addPart(filled(cookies_character_foreground_uri, group.shape, group.size), place);
    // The mouth starts on frame 1 and takes the selector by which it is looked up later.
    addPart(filled(slurp_frame_format_uri, 1, group.size), place)->selector = group.character;
    // One cell for each cookie, all at the same point, so the eaten cookies pile up on the tray.
    const GridSchema pile{.cells = std::vector(std::size_t(group.count), trayPlace)};
    quiz->add(createDarkHoleSprite(group.trayImage, group.key, trayPlace, pile));
    addPart(picture("hand"), trayPlace)->color = tint;
}

void CookieQuiz::addCookies(AttributeQuizSchema* quiz, const GridSchema& grid) const {
    // With counts 2 and 4 this holds two pointers to `one` and four to `two`, shuffled below. The
    // grid needs at least as many cells, since the iterator advances unchecked.
    std::vector<const Group*> kinds(std::size_t(one.count), &one);
    kinds.insert(kinds.end(), std::size_t(two.count), &two);
    std::ranges::shuffle(kinds, rng());
    auto cell = grid.cells.begin();
    for (const Group* kind : kinds) {
        const std::string image = filled(cookie_format_uri, kind->shape, kind->size);
        AttributeSpriteSchema* cookie = quiz->add(createDarkHolePegSprite(image, kind->key, kind->trayImage, *cell++));
        cookie->color = Utilities::parseHexColor(kind->color);
        cookie->selector = Cookie;
    }
}

// For all but the last cookie, which is crunched instead.
void CookieQuiz::endSpriteMoveActionToHoleCallback(Node* cookie) {
    // Leads by way of the override in the class to onSolutionSpriteClicked, which moves the mouth.
    endSpriteMoveActionToHole(cookie);
    playSound("effect_slurp");
    addSparkle(this, cookie->position());
}

void CookieQuiz::onSolutionSpriteClicked(Node* cookie) {
    AttributeBasedQuizLayer::onSolutionSpriteClicked(cookie);
    const Group& eater = DomUtils::getAttribute(cookie, DarkHoleKey) == one.key ? one : two;
    Node* mouth = findNode(eater.character);
    // Cookies can follow each other quickly, so a slurp still running is stopped before the next
    // starts.
    mouth->stopActions();
    // Putting "{0}" in for itself fills in just the size and leaves the frame number open for
    // `film`. Frames 1, 2, 3, 4, 1 end on the shut mouth.
    mouth->run(film(filled(slurp_frame_format_uri, "{0}", eater.size), {1, 2, 3, 4, 1}, 0.1f));
}

void CookieQuiz::onQuizProcessingComplete() {
    run(sequence(wait(0.2f), call([this] { finalAnimation(); })));
    playSound("effect_crunch");
    AttributeBasedQuizLayer::onQuizProcessingComplete();
}

void CookieQuiz::finalAnimation() {
    for (const Group* eater : {&one, &two}) {
        Node* mouth = findNode(eater->character);
        if (!mouth) continue;
        mouth->stopActions();
        mouth->run(animateWithFrames(eater->size));
    }
}

}  // namespace WhApp::Quiz
