/*
 * Puts scenery into a quiz's record and later moves or tints the sprites made from it. The add
 * functions give each sprite a selector, and the functions that take a layer find it again by that
 * selector, so the matching add call and the filling of the layer come first. The character is two
 * pictures at one position, which lets the body wave while the eyes change at their own pace.
 */
#include "quiz/balloons/Fairground.h"

#include "kit/kit.h"
#include "quiz/balloons/BalloonParts.h"

#include <numbers>

namespace WhApp::Quiz::Fairground {

namespace {

constexpr std::string_view sceneAssetsFormat = "common/scenes/scene174/{0}.png";
constexpr std::string_view Body = "ping", Eyes = "ping_eyes", Cart = "balloon_cart", Wheel = "giant_wheel";
constexpr std::string_view Splash = "balloon_pop_color_splash";
constexpr Color3 FirstColor{194, 255, 10};
constexpr std::string_view Glances[] = {"ping_looking_front", "ping_eyes_close", "ping_looking_front",
                                        "ping_looking_front", "ping_looking_up", "ping_looking_front"};

std::string picture(std::string_view name) {
    return filled(sceneAssetsFormat, name);
}

}  // namespace

void addCharacterToBackground(AttributeQuizSchema* quiz, Point position) {
    quiz->add(createScenery(picture("ping_body_2"), position, Body, 3))->color = FirstColor;
    quiz->add(createScenery(picture("ping_eyes_close"), position, Eyes, 4));
}

void addCartToBackground(AttributeQuizSchema* quiz, Point position) {
    quiz->add(createScenery(picture(Cart), position, Cart, 0));
}

void addGiantWheelToBackground(AttributeQuizSchema* quiz, Point position) {
    quiz->add(createScenery(picture(Wheel), position, Wheel));
}

void animateCharacter(Node* layer) {
    findSprite(layer, Body)->run(forever(film(picture("ping_waving_{0}"), 1, 2, 0.4f)));
    Frames glances;
    for (std::string_view glance : Glances) glances.emplace_back(picture(glance));
    findSprite(layer, Eyes)->run(forever(animate(std::move(glances), 0.45f)));
}

void paintCharacter(Node* layer, const std::string& color) {
    Sprite* body = findSprite(layer, Body);
    body->run(tintTo(0.6f, Utilities::parseHexColor(color)));
    // The splash is a child of the body, made at the first call and found again at later ones; its
    // opacity goes back to 255 because the last fade left it at 0.
    Sprite* splash = findSprite(body, Splash);
    if (!splash) splash = addPicture(body, picture(Splash), shareOf(body, 0.4f, 0.3f), 5, Splash);
    splash->setColor(Utilities::parseHexColor(color));
    splash->setOpacity(255);
    splash->run(sequence(wait(0.5f), fadeOut(0)));
}

void swingGiantWheel(Node* layer) {
    // Both angles are absolute, so the swing doesn't drift: 8 seconds for a full round between -20
    // and 20 degrees.
    findSprite(layer, Wheel)->run(forever(sequence(rotateTo(4, -20), rotateTo(4, 20))));
}

void turnGiantWheel(Node* layer) {
    constexpr int Gondolas = 12;
    const Action turn = rotateBy(2, -20), turnBack = rotateBy(2, 20);
    Sprite* wheel = findSprite(layer, Wheel);
    wheel->run(forever(turn));
    for (int i = 0; i < Gondolas; ++i) {
        // Gondola 0 sits at the top, at shares (0.5, 0.9) of the wheel, and gondola 3, a quarter
        // turn on, at (0.9, 0.5).
        const float angle = 2 * std::numbers::pi_v<float> * float(i) / Gondolas;
        const Point place = shareOf(wheel, 0.5f + 0.4f * std::sin(angle), 0.5f + 0.4f * std::cos(angle));
        addPicture(wheel, picture("box"), place, 1000, "wheel_box")->run(forever(turnBack));  // so it stays upright
    }
}

}  // namespace WhApp::Quiz::Fairground
