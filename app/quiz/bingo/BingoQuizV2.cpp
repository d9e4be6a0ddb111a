/*
 * Turns the card into loose fruit and the vessel into a juicer with a glass and a straw, through
 * the base class's hooks. Each right fruit jumps to the juicer and takes the Fruit selector; the
 * last one's jump ends in animateJuicer, which hides those so marked and plays blending and
 * pouring as actions on several sprites. These actions run side by side, tied only by their waits,
 * so the time constants have to be changed together.
 */
#include "quiz/bingo/BingoQuizV2.h"

#include "common/AppManager.h"
#include "kit/kit.h"
#include "platform/PlatformInteropBase.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<BingoQuizV2> row("BingoQuizV2");

constexpr std::string_view juicerAnimationFrameFormat = "common/scenes/scene171/juicer_{0}.png";
constexpr std::string_view glassAnimationFrameFormat = "common/scenes/scene171/juice_{0}.png";
constexpr std::string_view Glass = "#glassSprite", Straw = "#strawSprite", Fruit = "fruit";
constexpr int MostColumns = 2;
constexpr Point CardCorner{28, 10};  // the first fruit keeps clear of the home button
constexpr int JuicerZ = 10, FruitZ = 11, StrawZ = 15;
constexpr float FrameSeconds = 0.25f, BlendSeconds = 1.75f, PourAfter = 2, EndingSeconds = 4.5f;
constexpr int VibrationMilliseconds = 1500;

// A colour not in the table gives white, which as a tint leaves the picture as it is.
Color3 getLiquidColor(std::string_view colorKey) {
    static const std::map<std::string_view, std::string_view> tints{
        {"color_red", "f95d68"}, {"color_yellow", "eed812"}, {"color_orange", "f6b518"}};
    return Utilities::parseHexColor(tints.contains(colorKey) ? tints.at(colorKey) : "ffffff");
}

}  // namespace

BingoQuizV2::BingoQuizV2() {
    mostColumns_ = MostColumns;
    cardZ_ = FruitZ;
    // From the last tap, the jump takes 0.6 seconds and the wait after it 0.4; the pour starts 2
    // later and is over after 1.2 more. That makes 4.2, within these 4.5.
    scoreboardDelay = EndingSeconds;
}

GridSchema BingoQuizV2::setupLayoutProperties(AttributeQuizSchema*, int rowCount, int columnCount) {
    const float width = std::trunc(0.7f * canvasSize.width - 80), height = std::trunc(heightBelowBanner() - 80);
    const Rect bingoCardRect(canvasOrigin + CardCorner, {width / 1.2f, std::min(width, height) * 1.3f});
    return LayoutHelper::getLocationsInGrid(bingoCardRect, LayoutGrid::Regular, rowCount, columnCount);
}

void BingoQuizV2::addSink(AttributeQuizSchema* quiz, const RealWorldObjectSchema& juicer) {
    const Point foot = canvasOrigin + Point{0.7f * Utilities::getVisibleSize().width - 20, 24};
    auto stand = [&](const RealWorldObjectSchema& thing, std::string_view selector, Point offset, int z) {
        // Half the height is added to the foot, so things of different heights stand on their
        // lower edges.
        auto* record = quiz->add(createBackgroundSprite(thing.imageUri, foot + offset + Point{0, thing.h / 2}));
        record->selector = selector;
        record->zIndex = z;
    };
    const RealWorldObjectSchema& glass = objectWithId("quizchrome_set1_glass");
    const RealWorldObjectSchema& straw = objectWithId("quizchrome_set1_straw");
    stand(juicer, Sink, {12, 0}, JuicerZ);
    stand(glass, Glass, {glass.w, 0}, JuicerZ);
    stand(straw, Straw, {2.4f * straw.w, foot.y / 2}, StrawZ);
}

void BingoQuizV2::sendToSink(Node* card, const Node* juicer) {
    const Rect box = juicer->boundingBox();
    const float scale = std::min(0.9f, Utilities::getScaleF(card->contentSize(), box.size() * 0.75f));
    // With the juicer at (700, 200) and 160 wide, the fruit lands at (660, 160).
    const Action jump = jumpInto({juicer->position().x - 0.25f * box.width, 0.8f * juicer->position().y}, scale);
    // solutionSet is read as the base class's handler left it, since BingoQuiz calls that before
    // this hook; a size of 0 or 1 counts as the last.
    const bool isLast = solutionSet.size() < 2;
    card->run(isLast ? sequence(jump, wait(0.4f), call([this] { animateJuicer(); })) : jump);
    changeNodeSelector(card, Fruit);
}

void BingoQuizV2::animateJuicer() {
    for (Node* fruit : findNodes({Fruit})) fruit->setVisible(false);
    Node* juicer = findNode(Sink);
    Node* glass = findNode(Glass);
    const std::string& answerColor = calledItem_->color;
    AppManager::get()->getPlatformInterop()->vibrateDevice(VibrationMilliseconds);

    Sprite* liquid = addPictureInCenter(juicer, filled(juicerAnimationFrameFormat, "white"), 100);
    liquid->run(sequence(wait(BlendSeconds), hide()));
    Sprite* top = addPictureInCenter(juicer, filled(juicerAnimationFrameFormat, 1), 120);
    top->run(together(say("effect_juicer"), film(juicerAnimationFrameFormat, 1, 6, FrameSeconds)));
    // The juicer's own picture changes at the moment the liquid over it is hidden, both after 1.75
    // seconds, and shows the answer's colour for 1.5.
    juicer->run(sequence(wait(BlendSeconds), animate({filled(juicerAnimationFrameFormat, answerColor)}, 1.5f, 1,
                                                     Afterwards::BringBackFirst)));

    // The stream becomes a child of the glass, so a point worked out from the juicer has to go by
    // way of world coordinates.
    const Point stream{0.965f * juicer->position().x + juicer->contentSize().width / 2, 0.75f * juicer->position().y};
    Sprite* pour =
        addPicture(glass, filled(glassAnimationFrameFormat, "pour"), glass->toLocal(toWorld(stream)), Topmost);
    pour->setVisible(false);
    Sprite* juice = Sprite::create();
    juice->setPosition(glass->contentSize().center());
    glass->add(juice, 12);
    juice->run(sequence(wait(PourAfter), say("effect_water_pour"), call([pour] { pour->setVisible(true); }),
                        film(glassAnimationFrameFormat, 1, 4, FrameSeconds), wait(0.2f),
                        call([pour] { pour->setVisible(false); })));
    for (Sprite* part : {liquid, pour, juice}) part->setColor(getLiquidColor("color_" + answerColor));
}

}  // namespace WhApp::Quiz
