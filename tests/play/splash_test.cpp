// The splashes that a setting can choose.
#include "tests/play/Player.h"

using play::Player;

// A picture or a sound that the content lacks fails the story.
TEST(Splashes, EachIsWholeAndLeadsHome) {
    for (const std::string type : {"splash_1", "splash_2", "splash_3", "splash_4", "splash_5"}) {
        SCOPED_TRACE(type);
        play::Tablet tablet(play::Wide);
        tablet.replaces("config/Tallycove.xlf", R"(<xliff><app><platform id="Android"><custom><SplashType>)" + type +
                                                    "</SplashType></custom></platform></app></xliff>");
        tablet.play([](Player& child) { child.waitsForHome(); });
    }
}
