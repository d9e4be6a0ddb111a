// The longest phones see more at both sides than a background of the usual size has.
#include "common/Utilities.h"
#include "tests/play/Player.h"

using engine::Color4;
using engine::Point;
using play::Player;

TEST(LongPhone, NoGameLeavesItsEdgesBare) {
    constexpr engine::Size Long{2400, 1080};
    // By what puts the background there: an activity, its scene file, a chain of scenes, a quiz's picture or scene.
    for (const std::string game : {"UmbrellaActivityLayer", "ZooActivityLayer", "BurgerActivityLayer", "LearnToWriteV3",
                                   "MusicInstrumentQuiz"}) {
        SCOPED_TRACE(game);
        play::play(
            [&](Player& child) {
                child.opensGame(game);
                child.waits(2);
                const engine::Size screen = WhApp::Utilities::getVisibleSize();
                ASSERT_GT(screen.width, WhApp::Utilities::getBgSize().width);
                for (const float x : {3.f, screen.width - 3})
                    for (const float height : {0.5f, 0.97f}) {
                        const Point edge{x, height * screen.height};
                        EXPECT_NE(child.colorAt(edge), (Color4{0, 0, 0, 255})) << edge.x << ", " << edge.y;
                    }
                child.takesPicture(game);
            },
            Long);
    }
}
