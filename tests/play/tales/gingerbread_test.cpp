/*
 * Bakes the gingerbread man from mixing bowl to decoration and starts again with replay. Along the
 * way it tries the whisk too early and off target, and taps ingredients twice. Later steps depend
 * on earlier ones: the whisk works once the four ingredients are in, and the oven follows the
 * whisking.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

TEST(GingerBreadActivityLayer, HeIsMixedBakedAndDecorated) {
    play::play([](Player& child) {
        child.opensGame("GingerBreadActivityLayer");
        Node* whisk = child.waitsFor("screen2_whisk");
        const Point home = whisk->position();
        child.drags(whisk, child.sees("bowl"));
        EXPECT_EQ(whisk->position(), home) << "the bowl is still empty";

        int count = 0;
        for (std::string number : {"3", "1", "4", "2"}) {
            child.taps("screen2_ingredient" + number);
            child.taps("screen2_ingredient" + number);  // counts once
            // The batter picture follows how many ingredients are in, not which. Tapping 3, 1, 4,
            // 2 shows batter 0, 1, 2, 3, and a second tap that counted would skip a picture.
            EXPECT_TRUE(child.seesPicture("screen2_batter" + std::to_string(count++)));
        }
        child.takesPicture("all is in");
        child.drags(whisk, home + Point{0, 100});
        EXPECT_EQ(whisk->position(), home);
        child.drags(whisk, child.sees("screen2_batter0"));
        child.waitsFor("whisk1");
        child.takesPicture("whisking");
        child.waitsForWords("dough is ready");
        EXPECT_FALSE(child.sees("whisk1"));

        child.taps(child.waitsFor("screen3_oven2"));
        child.waitsForSound("toasteraudio");
        child.waitsForPicture("screen3_cookie4");
        child.takesPicture("baked");

        child.waitsFor("screen4_ingredient1");
        for (std::string number : {"4", "2", "1", "3"}) {
            // The first decoration has an irregular name: ingredient 1 brings screen4_decorate1ai,
            // while ingredient 4 brings screen4_decorate4.
            const std::string decoration = "screen4_decorate" + (number == "1" ? "1ai" : number);
            EXPECT_FALSE(child.sees(decoration));
            child.taps("screen4_ingredient" + number);
            EXPECT_TRUE(child.sees(decoration));
        }
        child.takesPicture("decorated");
        child.waitsForWords("Thank you");
        child.taps(child.waitsFor("replayButton"));
        child.waitsForWords("Today I am baking");
        EXPECT_EQ(child.reported("ActivityReplay"), 1);
        child.leaves();
    });
}
