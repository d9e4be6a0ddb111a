// Bubbles, balloons, UFOs and spaceships that carry a digit, a letter, a shape or fishes.
#include "common/Utilities.h"
#include "controls/interactive/ColorPicker.h"
#include "controls/ui/DomUtils.h"
#include "sprites/SpriteParts.h"

namespace WhApp::Common {

// Fishes and bubble are mirrored unless `face` is exactly "right".
std::string PotpourriSprite::createFishesInBubbleUri(int numberOfFishes, Text face) {
    return SpriteParts::describe("potsprite://fishesInBubble", {{"numberOfFishes", numberOfFishes}, {"face", face}});
}

std::string PotpourriSprite::createAlienSpaceshipUri(Text color) {
    return SpriteParts::describe("potsprite://alienspaceship", {{"color", color}});
}

}  // namespace WhApp::Common

namespace WhApp::Common::SpriteParts {

namespace {

// --- what is carried

Sprite* digit(const Url& url) {
    // The number is put into the file name as text, so what can be shown depends on which pictures
    // the set has.
    return Sprite::create(Utilities::format("common/numbers/number_set3/number_set3_{0}.png", text(url, "number")));
}
Sprite* boldDigit(const Url& url) {
    return Sprite::create(Utilities::format("common/numbers/number_set17/number_set17_{0}.png", text(url, "number")));
}

// The carrier's colour, and whether it is white, on which a white letter couldn't be seen.
struct Paint {
    Color3 color;
    // Decides in `load` whether the content is blackened.
    bool isWhite = false;
};
Paint paint(const Url& url, bool isWhiteByDefault) {
    // Whiteness is judged by the text of the code and not by the parsed colour, so the default
    // must be spelt just as the comparison below has it.
    std::string code = text(url, "color", isWhiteByDefault ? "ffffff" : "");
    // White is left out of the random choice, so `isWhite` may stay false.
    if (code.empty()) return {ColorPicker::getRandColorExcept(Color3::White)};
    return {Utilities::parseHexColor(code), code == "ffffff"};
}
// Names for the second argument of `paint`, which decides what happens when the URI gives no
// colour.
constexpr bool white = true, random = false;  // colours of carriers that name none

// --- bubbles: the content is coloured

Node* bubble(Sprite* body, Sprite* content, Color3 color, float scale) {
    // The content may be missing, when its picture can't be found; then the colouring is skipped.
    if (content) {
        content->setColor(color);
        content->setScale(scale);
    }
    putInCentre(body, content);
    return onOrigin(body);
}

constexpr std::string_view bubbleImage = "common/chrome/quiz/bubble.png";

// Here the paint is for the digit, not the carrier: it is white unless the URI says otherwise.
Node* createBubbleNumber(const Url& url) {
    return bubble(Sprite::create(bubbleImage), digit(url), paint(url, white).color, 1);
}

// `otherwise` is worked out by the caller even when the URI names a colour, so a random colour is
// drawn each time.
Color3 colorOr(const Url& url, Color3 otherwise) {
    std::string code = text(url, "color");
    return code.empty() ? otherwise : Utilities::parseHexColor(code);
}

Node* createBubbleAlphabet(const Url& url) {
    Sprite* body = objectImage(text(url, "bubbleRWOId", "quizchrome_set1_bubble"));
    return bubble(body, letterImage(url), colorOr(url, ColorPicker::getRandUISafeDarkColor()), 0.8f);
}

// The URI gives only the last part of the object's name: the id "7" asks for "shape_set2_7".
Node* createBubbleShape(const Url& url) {
    Sprite* shape = objectImage("shape_set2_" + text(url, "id"));
    return bubble(Sprite::create(bubbleImage), shape, colorOr(url, ColorPicker::getRandColor()), 0.7f);
}

// --- balloons and vehicles: the carrier is coloured, and a little of what is behind shines through

constexpr int carrierOpacity = 230;

// Finishes a carrier whose colour is already set. The content keeps its own colours except on
// white, where it turns black. `place` is in the carrier's coordinates, and the opacity of 230 out
// of 255 lets about a tenth of the background through.
void load(Sprite* carrier, Sprite* content, Point place, float scale, const Paint& paint) {
    if (!carrier) return;
    if (content && paint.isWhite) content->setColor(Color3::Black);
    if (content) content->setScale(scale);
    put(carrier, content, place);
    carrier->setOpacity(carrierOpacity);
}

Node* balloon(Sprite* content, float scale, const Paint& paint) {
    Sprite* body = Sprite::create("common/chrome/quiz/balloon.png");
    if (!body) return nullptr;
    auto [width, height] = body->contentSize();
    body->setColor(paint.color);
    // A little above the middle, where the round part of the balloon is: on a body 180 high the
    // content sits at 100, not 90.
    load(body, content, {width / 2, height / 1.8f}, scale, paint);
    return onOrigin(body);
}

// Like `balloon`, but on one of the numbered drawn balloons, which gets its colour as it is made.
// Its sprite is returned as it came, without `onOrigin`.
Node* boldBalloon(int number, Sprite* content, float scale, const Paint& paint) {
    Sprite* body = drawnBalloon(number, paint.color);
    if (!body) return nullptr;
    auto [width, height] = body->contentSize();
    load(body, content, {width / 2, height / 1.9f}, scale, paint);
    return body;
}

Node* createBalloonNumber(const Url& url) {
    return balloon(digit(url), 0.9f, paint(url, white));
}
Node* createBalloonAlphabet(const Url& url) {
    logDetail("PotpourriSprite::createBalloonAlphabet: " + url.getUri());
    return balloon(letterImage(url), 0.6f, paint(url, random));
}
Node* createBalloonBoldNumber(const Url& url) {
    return boldBalloon(anyBalloon(), boldDigit(url), 0.9f, paint(url, white));
}
// The URI may fix which balloon is drawn; otherwise it is a random one.
Node* createBalloonBoldAlphabet(const Url& url) {
    return boldBalloon(number(url, "balloon", anyBalloon()), letterImage(url), 0.6f, paint(url, random));
}

// The pictures and measures in which the two vehicles differ; `vehicle` does the rest for both.
struct Vehicle {
    std::string_view top, lower, passenger, passengerSelector;
    // 2 is the exact middle, and a larger divisor moves the content to the left: with 2.2, a top
    // 220 wide has it at 100 instead of 110.
    float contentDivisor;  // of the top's width
};
constexpr Vehicle ufo = {"common/scenes/scene162/rws162_ufo_top.png", "common/scenes/scene162/rws162_ufo_light.png",
                         "common/scenes/scene162/rws162_cow_frame_1.png", "cow_selector", 2.2f};
constexpr Vehicle spaceship = {"common/scenes/scene205/spaceship_top.png",
                               "common/scenes/scene205/spaceship_bottom.png",
                               "common/scenes/scene205/animation_sequence/gnome_animation_0.png", "gnome_selector", 2};

// As large as its lower part, over which the passenger floats.
Node* vehicle(const Vehicle& vehicle, Sprite* content, float scale, const Paint& paint) {
    Sprite* top = Sprite::create(vehicle.top);
    Sprite* lower = Sprite::create(vehicle.lower);
    // Both sizes are needed for the layout, so without either picture there is no vehicle.
    if (!top || !lower) return nullptr;
    auto [width, height] = top->contentSize();
    auto [boxWidth, boxHeight] = lower->contentSize();

    Sprite* box = emptyBox({boxWidth, boxHeight});
    top->setColor(paint.color);
    // The lower part and the content are children of the top, so the opacity that `load` sets at
    // the end reaches them too. The passenger is a child of the box and stays opaque.
    top->setOpacityCascades(true);
    putOnOrigin(box, top);
    putOnOrigin(top, lower);
    Sprite* passenger = Sprite::create(vehicle.passenger);
    DomUtils::setSelector(passenger, vehicle.passengerSelector);
    // Added after the top, so it is drawn over it, in the middle and a quarter of the way up the
    // box.
    put(box, passenger, {boxWidth * 0.5f, boxHeight * 0.25f});
    load(top, content, {width / vehicle.contentDivisor, height / 1.15f}, scale, paint);
    return onOrigin(box);
}

Node* createUfoNumber(const Url& url) {
    return vehicle(ufo, digit(url), 0.7f, paint(url, white));
}
Node* createUfoAlphabet(const Url& url) {
    return vehicle(ufo, letterImage(url), 0.5f, paint(url, random));
}
Node* createSpaceshipNumber(const Url& url) {
    return vehicle(spaceship, digit(url), 0.7f, paint(url, white));
}
Node* createSpaceshipAlphabet(const Url& url) {
    return vehicle(spaceship, letterImage(url), 0.5f, paint(url, random));
}

// --- the alien spaceship, and fishes

Node* createAlienSpaceship(const Url& url) {
    struct Layer {
        std::string_view id, selector;
        int z;  // and tag
    };
    // The ship must stay first, as its entry gives the box its size. The drawing order comes from
    // `z` instead: the beam at 99 is behind the ship at 100, and the light at 101 is in front.
    static constexpr Layer layers[] = {{"quizchrome_set1_spaceship", "spaceship", 100},
                                       {"quizchrome_set1_spaceship_beam", "spaceshipbeam", 99},
                                       {"quizchrome_set1_spaceship_light_frame_1", "spaceshiplight", 101}};
    auto* ship = object(layers[0].id);
    if (!ship) return nullptr;
    Sprite* box = emptyBox({ship->w, ship->h});
    for (const Layer& layer : layers) {
        Sprite* image = objectImage(layer.id);
        // A missing layer is left out and the others are still shown.
        if (!image) continue;
        DomUtils::setSelector(image, layer.selector);
        image->setTag(layer.z);
        putInCentre(box, image, layer.z);
    }
    // Only the ship takes the colour, so it is looked up again by its selector; beam and light
    // keep theirs.
    tint(DomUtils::querySelector(box, "spaceship"), text(url, "color"));
    return onOrigin(box);
}

// Scatters fishes over a grid of six cells and lays the bubble over them. The bubble's object is
// looked up first, because its size determines the box and the grid.
Node* createFishesInBubble(const Url& url) {
    constexpr int bubbleTag = 60;
    constexpr unsigned cells = 6;
    auto* bubble = object("quizchrome_set1_blured_ellipse");
    if (!bubble) return nullptr;
    auto [w, h] = Size{bubble->w, bubble->h};
    bool isMirrored = text(url, "face") != "right";

    std::vector<std::string> fishes;
    // `i % 4` gives the fishes 5, 6, 7, 8, 5, 6, so two kinds occur twice; the shuffle then
    // decides which cell gets which.
    for (unsigned i = 0; i < cells; ++i)
        fishes.push_back(Utilities::format("sea_animal_set1_fish_{0}", Utilities::itos(5 + int(i % 4))));
    std::shuffle(fishes.begin(), fishes.end(), rng());

    Sprite* box = emptyBox({w, h});
    // The grid takes the middle of the bubble, away from its edge: for 200 by 100 it starts at
    // (15, 25) and measures 170 by 50. Its 2 by 3 places must match `cells`, since one index
    // serves both lists.
    auto grid =
        LayoutHelper::getLocationsInGrid({w / 2 - 0.425f * w, h / 4, 0.85f * w, h / 2}, LayoutGrid::Regular, 2, 3);
    // A negative number becomes 0 here, because the cast to unsigned below would make it a huge
    // count.
    int count = std::max(number(url, "numberOfFishes"), 0);
    for (int cell : Utilities::getNRandomNumbersV1(unsigned(count), 0, cells)) {
        Sprite* fish = objectImage(fishes[std::size_t(cell)]);
        if (!fish) continue;
        fish->setScale(0.6f);
        fish->setFlippedX(isMirrored);
        put(box, fish, grid.cells[std::size_t(cell)]);
    }
    // Put in after the fishes, so that they appear to be inside it.
    if (Sprite* image = objectImage(bubble->objectId)) {
        image->setTag(bubbleTag);
        image->setFlippedX(isMirrored);
        putInCentre(box, image);
    }
    return onOrigin(box);
}

}  // namespace

// The names are the hosts of the "potsprite" URIs, so those written by the makers above must be
// spelt the same here, capitals included.
std::span<const Kind> carrierKinds() {
    static constexpr Kind kinds[] = {{"bubble_number", createBubbleNumber},
                                     {"bubble_alphabet", createBubbleAlphabet},
                                     {"bubble_shape", createBubbleShape},
                                     {"balloon_number", createBalloonNumber},
                                     {"balloon_alphabet", createBalloonAlphabet},
                                     {"balloon_bold_number", createBalloonBoldNumber},
                                     {"balloon_bold_alphabet", createBalloonBoldAlphabet},
                                     {"ufo_number", createUfoNumber},
                                     {"ufo_alphabet", createUfoAlphabet},
                                     {"spaceship_number", createSpaceshipNumber},
                                     {"spaceship_alphabet", createSpaceshipAlphabet},
                                     {"alienspaceship", createAlienSpaceship},
                                     {"fishesInBubble", createFishesInBubble}};
    return kinds;
}

}  // namespace WhApp::Common::SpriteParts
