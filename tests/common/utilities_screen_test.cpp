/*
 * Checks how hex texts become colours and back, and how the shape of the frame chooses layout
 * flags and shifts. The screen table resizes the stage that all tests share, so it resets the
 * stage at its end.
 */
#include "common/Utilities.h"

using namespace engine;
using WhApp::Common::Utilities;

TEST(HexColors, AreReadLeniently) {
    // Six digits get full alpha, five give white, and a pair that is not hex counts as 0.
    const std::pair<std::string_view, Color4> colors[] = {{"80FF0040", {128, 255, 0, 64}},
                                                          {"80ff00", {128, 255, 0, 255}},
                                                          {"12345", {255, 255, 255, 255}},
                                                          {"zz0010", {0, 0, 16, 255}}};
    for (const auto& [hex, color] : colors) EXPECT_EQ(Utilities::parseHexColor4B(hex), color) << hex;
    EXPECT_EQ(Utilities::parseHexColor("FF0000"), Color3::Red);
    EXPECT_EQ(Utilities::parseHexColor("abc"), Color3::White);
    // ab is 171 and cd is 205; the missing blue pair becomes 255.
    EXPECT_EQ(Utilities::parseHexColor("abcd"), (Color3{171, 205, 255}));
    EXPECT_EQ(Utilities::color4bToHex({10, 255, 0, 7}), "0AFF00");
}

TEST(Screen, LayoutsAreChosenByItsShape) {
    struct Case {
        Size frame;
        bool is19by9, is4by3, is3by2, is2by1;
        float shift, wideShift;
    };
    // The flags overlap: 1024x768 is 4:3, 3:2 and 2:1 at once. The shift is half the width beyond
    // 568 at a height of 320: 2000x1000 scales to 640, and (640 - 568) / 2 = 36.
    const Case cases[] = {{{1136, 640}, false, false, false, true, 0, 0},
                          {{1024, 768}, false, true, true, true, -70.667f, 0},
                          {{960, 640}, false, false, true, true, -44, 0},
                          {{2000, 1000}, true, false, false, true, 36, 36},
                          {{2160, 1023}, true, false, false, false, 53.83f, 53.83f}};
    for (const Case& c : cases) {
        stage().setFrameSize(c.frame);
        SCOPED_TRACE(c.frame.width);
        EXPECT_EQ(Utilities::isAspect19by9(), c.is19by9);
        EXPECT_EQ(Utilities::isAspect4by3(), c.is4by3);
        EXPECT_EQ(Utilities::isAspect3by2(), c.is3by2);
        EXPECT_EQ(Utilities::isAspect2by1(), c.is2by1);
        EXPECT_NEAR(Utilities::getVisibleWidthAdjustmentFactor(), c.shift, 0.01f);
        EXPECT_NEAR(Utilities::getVisWidthAdjIf19by9(), c.wideShift, 0.01f);
    }
    stage().reset();
}

TEST(Screen, ScalesToFitABox) {
    // The smaller of 200/100 and 200/50 wins, so the whole picture fits.
    EXPECT_EQ(Utilities::getScaleF({100, 50}, {200, 200}), 2);
    EXPECT_EQ(Utilities::getScaleF({0, 0}, {200, 200}), 1) << "a missing picture";
}
