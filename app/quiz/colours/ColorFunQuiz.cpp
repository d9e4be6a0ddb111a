/*
 * Sets three swinging clouds or cans over a scene and lets each tap play rain, growth and a
 * colour's name in turn. The tag, counted from 1, ties a cloud to the seed and the rain place with
 * the same number in the scene. The view checks that these nodes exist before a tap can ask for
 * them. One test on the set's id switches the picture, the spacing and the extra pouring step
 * together.
 */
#include "quiz/colours/ColorFunQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<ColorFunQuiz> row("ColorFunQuiz");

constexpr int CloudCount = 3;
constexpr float CloudHeight = 225, CloudScale = 0.8f;
constexpr float CloudSpacing = 140, CanSpacing = 170, CanShift = 30;
// Each name is used for two flower pictures and for a "color_" sound, so a new colour needs all
// three.
constexpr std::array Colours{"black",  "blue", "brown",  "cyan", "green", "grey",
                             "orange", "pink", "purple", "red",  "white", "yellow"};

// In the scene, numbered from 1.
constexpr std::string_view SeedSelector = "rws165_seed_1_{0}", RainSelector = "rws165_rain_frame_0_{0}";
constexpr std::string_view RainFrame = "common/scenes/scene165/rws165_rain_frame_{0}.png";
constexpr std::string_view SeedFrame = "common/scenes/scene165/rws165_seed_{0}.png";
constexpr std::string_view FlowerFrame = "common/scenes/scene165/rws165_seed_{0}_{1}.png";
constexpr std::string_view CanFrame = "common/scenes/scene165/rws165_watercan_{0}.png";

}  // namespace

AttributeQuizSchema* ColorFunQuiz::getData() {
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet({.ownBanner = false}));
    panelAdSupported = true;
    const std::string& image = objectWithId(hasCans() ? "rws165_watercan_1" : "rws165_cloud").imageUri;
    const float middle = Utilities::getVisibleSize().width / 2 + (hasCans() ? CanShift : 0);
    for (int i = 0; i < CloudCount; ++i) {
        // The middle one has an offset of 0. On a screen 480 wide the clouds are at 100, 240 and
        // 380, and the cans, shifted by 30, at 100, 270 and 440.
        const float x = middle + float(i - 1) * (hasCans() ? CanSpacing : CloudSpacing);
        AttributeSpriteSchema* cloud = quiz->add(AttributeSpriteSchema::create(image, {x, CloudHeight}));
        cloud->motionEffect = AttributeSpriteSchema::Swing;
        cloud->scale = CloudScale;
        cloud->selector = filled("item_{0}", i);
        // The scene counts from 1 while the loop counts from 0, and the tap handler reads this
        // number back.
        cloud->tag = i + 1;
        cloud->isSolution = true;
    }
    return quiz;
}

void ColorFunQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    for (int number = 1; number <= CloudCount; ++number) {
        // The animations use these nodes without a null test, so a scene that lacks one has to
        // fail here.
        requireContent(findNode(filled(SeedSelector, number)) && findNode(filled(RainSelector, number)),
                       "its scene lacks a seed or a place for the rain");
    }
}

// It earns no answer. The cloud isn't marked as found either, so a second tap on it is a wrong one.
void ColorFunQuiz::onSolutionSpriteClicked(Node* cloud) {
    // The base handler isn't called, so this call and the one in the script's last step have to
    // frame the tap themselves.
    onStartSpriteProcessing();
    const int number = cloud->tag();
    // Picked once for each tap, so that the flower and the spoken name agree.
    const std::string flowerColour = anyOf(Colours);
    if (hasCans()) cloud->run(film(CanFrame, 1, 3, 0.1f));
    // The steps run after this function has returned, so the number and the colour are captured by
    // value.
    cloud->run(script({{hasCans() ? 0.4f : 0, [this, number] { cloudAnimation(number); }},
                       {0.4f, [=, this] { plantGrowingAnimation(number, flowerColour); }},
                       {0.8f, say("color_" + flowerColour)},
                       {0.8f, [this] { onSpriteProcessed(); }}}));
}

void ColorFunQuiz::cloudAnimation(int number) {
    // The place is a node somewhere in the scene, so its world position is converted to this
    // layer's coordinates. The rain starts 20 below it.
    const Point place = toLocal(findNode(filled(RainSelector, number))->worldPosition()) - Point{0, 20};
    // Under the buttons, which have the very top.
    addPicture(this, filled(RainFrame, 0), place, Topmost - 1)
        ->run(sequence(film(RainFrame, 1, 8, 0.1f), forever(film(RainFrame, 7, 8, 0.1f))));
}

void ColorFunQuiz::plantGrowingAnimation(int number, std::string_view flowerColour) {
    // The early stages look the same for every colour, and just stages 8 and 9 have it in their
    // file name. Nine frames of 0.15 seconds take 1.35 seconds.
    Frames frames = Utilities::numberedFrames(SeedFrame, 1, 7);
    for (int stage : {8, 9}) frames.emplace_back(filled(FlowerFrame, stage, flowerColour));
    findNode(filled(SeedSelector, number))->run(animate(frames, 0.15f));
}

}  // namespace WhApp::Quiz
