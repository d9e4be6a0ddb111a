// Ways of painting on a page of the test's own, with the app's pictures and sounds.
#include "controls/interactive/ColorPicker.h"
#include "controls/interactive/SpriteScratchUtils.h"
#include "controls/interactive/TraceableSprite.h"
#include "tests/play/Player.h"
#include "tests/support/tracing.h"

namespace WhApp {
namespace {

using play::Player;

// Two plays set up a bare scene and fill its three columns with variants of one letter. The first
// records a model from painted strokes, has a second sprite judge a wobblier painting against the
// saved file, then paints freely on a third. The second works on pixels: one copy is flood filled,
// another turned grey and scratched back from the first. Strokes take their colour from the shared
// ColorPicker, so it is set before them.
constexpr std::string_view Letter = "common/tracing/print_capital_s.png";

void opensEmptyPage(Player& child) {
    child.waitsForHome();
    Scene* page = Scene::create();
    page->add(ColorLayer::create({230, 240, 250, 255}));
    stage().replaceScene(page);
    child.waits(0.1f);
}

// In one of three columns.
template <class Picture>
Picture* show(Picture* picture, int column) {
    picture->setScale(0.6f);
    // Columns 0, 1 and 2 land at -135, 0 and +135 from the centre of the stage.
    picture->setPosition(stage().center() + Point{135 * float(column - 1), 0});
    stage().scene()->add(picture);
    return picture;
}

TEST(PaintingPage, AModelIsRecordedTracedAndComparedWithAFreePainting) {
    play::play([](Player& child) {
        opensEmptyPage(child);
        auto* trained = show(TraceableSprite::createTraceableSprite(Letter), 0);
        auto* tested = show(TraceableSprite::createTraceableSprite(Letter), 1);
        auto* free = show(TraceableSprite::createTraceableSprite(Letter), 2);
        // Needed before the first painting: writesOn takes the path for all three letters from the
        // modelPoints of this one.
        free->setTestingActive();
        auto writesOn = [&](TraceableSprite* letter, Color4 color, float wobble) {
            ColorPicker::getInstance()->setColor(color);
            child.strokes(testing_support::wobblyStrokes(letter, free->modelPoints, wobble).front(), 3);
        };

        trained->setTrainingActive();
        trained->brushScale = 0.4f;
        writesOn(trained, Color3::Blue, 1);
        EXPECT_TRUE(trained->finishTraining());

        // The path is set before testing starts, so that the model compared with is the one
        // trained has just recorded.
        tested->customDataPath = files().writable() + "training_data/print_capital_s.json";
        tested->setTestingActive();
        writesOn(tested, ColorPicker::GoldTexture, 5);
        EXPECT_TRUE(child.noticed("patternMatched"));

        free->setInActive();
        free->setScratching(true);
        writesOn(free, Color3::Red, 12);
        EXPECT_FALSE(child.noticed("patternMatched"));
        EXPECT_LT(free->getDTWCoefficient(), 12);
        child.takesPicture("trained, tested, free");
    });
}

TEST(PaintingPage, APictureIsFilledTurnedGreyAndScratchedBack) {
    play::play([](Player& child) {
        opensEmptyPage(child);
        const Ref<Image> filled = Image::fromFile(Letter), grey = Image::fromFile(Letter);
        // Multiplying before dividing matters with whole numbers: a height of 250 gives row 25,
        // while 25 / 250 alone would be 0.
        const Coordinate inside{filled->width() / 2, filled->height() * 25 / 250};
        SpriteFillUtils fill(filled);
        EXPECT_FALSE(fill.floodFillWithCoordinates(inside, Color3::Red));
        child.waitsForSound("voice_a_aa");
        fill.fillMode = SpriteFillUtils::FreeFill;
        EXPECT_TRUE(fill.floodFillWithCoordinates(inside, ColorPicker::BlueTexture));
        child.waitsForSound("water_drop");
        EXPECT_GT(fill.getColor(inside).b, fill.getColor(inside).r);
        show(Sprite::create(Texture::fromImage(filled)), 0);

        SpriteScratchUtils(grey).transformToGrayScale();
        // This texture is made between the two changes to grey, so the middle column shows the
        // picture before it is scratched.
        show(Sprite::create(Texture::fromImage(grey)), 1);
        SpriteScratchUtils(grey).scratch(inside, filled);
        EXPECT_EQ(SpriteFillUtils(grey).getColor(inside), fill.getColor(inside));
        show(Sprite::create(Texture::fromImage(grey)), 2);
        child.takesPicture("filled, grey, scratched");
    });
}

}  // namespace
}  // namespace WhApp
