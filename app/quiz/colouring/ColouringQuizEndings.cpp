// What a finished picture does: it moves, gets a sky or a sea around it, or stars fall on it.
#include "kit/kit.h"
#include "quiz/colouring/ColouringQuiz.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

namespace {

// A fixed place for one small picture. Entries that give just a point keep the scale of 1, so
// {{113, 127}} is drawn at full size.
struct Decoration {
    Point position;
    float scale = 1;
};
constexpr Decoration Bubbles[] = {{{90, 60}, 0.7f},   {{113, 127}},       {{105, 168}, 0.8f}, {{126, 212}},
                                  {{454, 142}, 0.8f}, {{467, 198}, 0.9f}, {{466, 247}},       {{523, 235}}};
constexpr Decoration Fish[] = {{{33, 32}},        {{61, 276}, 0.9f}, {{98, 258}}, {{243, 59}, 0.9f},
                               {{274, 22}, 0.8f}, {{311, 64}},       {{504, 48}}};
constexpr Decoration Stars[] = {
    {{21, 269}, 0.5f},  {{32, 202}},        {{27, 110}},        {{54, 110}},        {{124, 226}},       {{132, 148}},
    {{201, 90}, 0.5f},  {{155, 11}, 0.5f},  {{282, 291}, 0.5f}, {{227, 244}, 0.5f}, {{305, 136}, 0.5f}, {{320, 32}},
    {{376, 226}, 0.5f}, {{444, 143}, 0.5f}, {{441, 53}},        {{522, 55}},        {{499, 271}},       {{552, 178}}};

// The position is in the layer's own coordinates and doesn't follow the canvas origin or size. The
// sprite is returned so that the caller can start its motion.
Sprite* addDecoration(Node* layer, const std::string& objectId, Decoration decoration, int z) {
    Sprite* sprite = addPicture(layer, imageOf(objectId), decoration.position, z);
    sprite->setScale(decoration.scale);
    return sprite;
}

}  // namespace

// Looks up the ending by the picture's animation name, starts it and books the completion. The
// completion is told just the seconds of the table entry, not what was started, so a change to an
// action's length doesn't change the wait.
void ColouringQuiz::animateResultAndCallComplete() {
    Node* drawing = findNode("quiz");
    // The place is read before anything moves, since the targets in the table are worked out from
    // it.
    const auto [x, y] = drawing->position();
    const float width = drawing->contentSize().width;
    // Wraps an action so that it starts when called. The whole table is built each time, but just
    // the chosen entry may run on the drawing.
    const auto moves = [drawing](Action way) { return [drawing, way] { drawing->run(way); }; };
    struct Ending {
        float seconds;
        std::function<void()> play;
    };
    // The sideways exits go a full drawing width past the edge. With an origin of 20, a canvas
    // width of 480 and a drawing 200 wide, the targets are x = -220 and x = 680, so no part of an
    // unscaled drawing stays in view.
    const std::map<std::string_view, Ending> endings{
        {"rotate", {1, moves(rotateBy(1, 360))}},
        {"rotation", {1, moves(rotateBy(1, 360))}},
        {"bounce", {1, moves(jumpTo(1, {x + 80, y - 10}, 30, 3))}},
        {"moveLeft", {1, moves(moveTo(1, {-(canvasOrigin.x + width), y}))}},
        {"moveRight", {1, moves(moveTo(1, {canvasSize.width + width, y}))}},
        {"backAndForthAnimation",
         {2.5f, moves(repeat(2, sequence(moveTo(0.7f, {x - 30, y}), moveTo(0.7f, {x + 30, y}))))}},
        {"flyCloud", {1, [this] { showCloudAnimation(); }}},
        {"seaAnimation", {2, [this] { showSeaAnimation(); }}},
        {"spaceAnimation", {2.5f, [this] { showSpaceAnimation(); }}},
    };
    const auto named = endings.find(picture.animationType);
    // A name that isn't in the table, an empty one included, gets the stars. Their lambda holds
    // the drawing by reference, which works because it is played before this function returns.
    const Ending ending = named == endings.end() ? Ending{1, [&] { showSparkleAnimation(drawing); }} : named->second;
    ending.play();
    completeAfter(ending.seconds);
}

void ColouringQuiz::showSparkleAnimation(Node* drawing) const {
    Particles* stars =
        addShower(drawing, "common/chrome/quiz/star_small.png", {.size = 18, .speed = 90, .gravity = 10, .z = 1});
    // The colours are protected fields, so a derived quiz can give its stars others by setting
    // them before the ending starts.
    stars->settings.startColor = sparkleStartColor;
    stars->settings.endColor = sparkleEndColor;
    stars->setPosition(onScreen(0.25f, 1));
}

void ColouringQuiz::showCloudAnimation() {
    const std::string image = imageOf("quizchrome_set1_background_sky_cloud");
    // The size is needed first, to start the cloud out of view. On a canvas 320 high, a cloud 100
    // high starts with its middle at 420 and sinks to -100.
    const auto [width, height] = sizeOf(image);
    const float x = canvasOrigin.x + width / 2;
    addPicture(this, image, {x, canvasSize.height + height}, ChromeZ)->run(moveTo(5, {x, -height}));
}

void ColouringQuiz::showSeaAnimation() {
    // The bubbles are one layer above the fish, so they pass in front where the two overlap.
    for (const Decoration& bubble : Bubbles)
        DomUtils::boxMotion(addDecoration(this, "quizchrome_set1_background_water_bubble", bubble, ChromeZ + 1));
    for (const Decoration& fish : Fish)
        DomUtils::pendulamEffect(addDecoration(this, "quizchrome_set1_background_water_fish", fish, ChromeZ));
}

void ColouringQuiz::showSpaceAnimation() {
    for (const Decoration& place : Stars) {
        Sprite* star = addDecoration(this, "quizchrome_set1_background_night_star", place, ChromeZ + 1);
        DomUtils::boxMotion(star);
        // Runs beside the box motion and fades between opacity 50 and 250, 0.8 seconds for a
        // round. It never ends by itself and lasts as long as the star does.
        star->run(forever(sequence(fadeTo(0.4f, 50), fadeTo(0.4f, 250))));
    }
}

}  // namespace WhApp::Quiz
