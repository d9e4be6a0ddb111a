// The kinds of described sprites with the shipped pictures and catalogue. Those that no game uses today are
// there for content to come, and no other story would miss their pictures.
#include "sprites/PotpourriSprite.h"
#include "tests/play/Player.h"

using namespace WhApp;

namespace {

// All that bring pictures of their own.
constexpr std::string_view kinds[] = {
    "bubble_number/?number=7&color=ff0000",
    "bubble_alphabet/?alphabet=a",
    "bubble_shape/?id=circle",
    "balloon_number/?number=7",
    "balloon_alphabet/?alphabet=a",
    "balloon_bold_number/?number=7",
    "balloon_bold_alphabet/?alphabet=a",
    "ufo_number/?number=7",
    "ufo_alphabet/?alphabet=a",
    "spaceship_number/?number=7",
    "spaceship_alphabet/?alphabet=a",
    "alienspaceship/?color=ff0000",
    "fishesInBubble/?numberOfFishes=6",
    "balloon_color/?color=red",
    "balloon_color2/?color=00ff00",
    "bug_color/?color=red&sceneId=129",
    "bug2_color/?color=red",
    "bug3_color/?color=red&sceneId=190",
    "symbol_math_button/?id=plus",
    "J3lrectmasksprite/?id=quizchrome_set1_watch&w=40&h=100",
    "woodenlogsprite/?flag=true",
    "flowerplantsprite/?color=red",
    "numberline/?length=200&n=5",
    "panstrip/?w=200&h=60&n=2",
    "balancesprite/?w=100&h=100",
    "ticktockclock/?hours=3&minutes=30",
    "wordSpellingSprite/?text=cab&letterBoxId=quizchrome_set1_swatch_round",
    "numberNamesOption/?number=9&text=nine",
    "numberNamesOption/?number=13&text=thirteen",
    "card_alphabet/?alphabet=a",
    "sticker_alphabet/?alphabet=a",
    "matchLabel/?text=cat&boxColor=ffcc00",
};

}  // namespace

TEST(DescribedSprites, EveryKindFindsItsPictures) {
    play::play([](play::Player& child) {
        // Eight cells of 70 make rows 560 wide, and the 32 kinds fill four of them, 280 high.
        constexpr int Columns = 8;
        constexpr float Cell = 70;
        child.waitsForHome();
        Node* board = ColorLayer::create({200, 220, 230, 255}, stage().visibleSize());
        // The board goes above all else in the scene, so that the home page doesn't cover the
        // sprites in the picture.
        stage().scene()->add(board, Node::Topmost);
        for (int i = 0; i < int(std::size(kinds)); ++i) {
            PotpourriSprite* sprite = PotpourriSprite::create("potsprite://" + std::string(kinds[i]));
            const Size size = sprite->contentSize();
            // This has to come before the scale is worked out, which divides by the longer side. A
            // failure leaves the lambda, so the kinds after it aren't tried.
            ASSERT_GT(size.width * size.height, 0) << kinds[i];
            // The longer side becomes 63, which leaves a small gap in the cell of 70. A sprite of
            // 200 by 100 gets the scale 0.315 and is drawn 63 by 31.5.
            sprite->setScale(0.9f * Cell / std::max(size.width, size.height));
            // The half moves the sprite to the middle of its cell. For i = 9 the column is 1 and
            // the row is 1, which gives (105, 105).
            sprite->setPosition(Cell * (float(i % Columns) + 0.5f), Cell * (float(i / Columns) + 0.5f));
            board->add(sprite);
        }
        child.waits(2);  // the insects show all their frames
        child.takesPicture("all kinds");
    });
}
