/*
 * Leads from an opening to painting an egg and then to finding it, and from there back to painting
 * without end. The painted egg is the canvas itself: loadSecondScene creates it, useTool paints on
 * it, loadThirdScene detaches it, and addBasket puts it into one of the baskets. The right basket
 * calls completeActivity, which goes straight on to replayActivity and a new egg. paintColor is
 * kept from egg to egg.
 */
#include "activities/playtime/EasterEggActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings eggSettings{.name = "EasterEggActivityLayer",
                                   .folder = "activities/easter_egg_activity/",
                                   .usesAssetPack = true,
                                   .music = {"activities/easter_egg_activity/screen_1/easter_loop.mp3", 0.5f}};
const GameRow<EasterEggActivityLayer> row{eggSettings.name};

constexpr std::string_view PaintPots[] = {"ff97a6", "ffde73", "86efa6"};
constexpr std::string_view NextButton = "common/chrome/buttons/next_button_4.png";
constexpr std::string_view Character = "screen_3/character_{0}.png", PrintedEgg = "screen_3/easter_egg_{0}.png";
constexpr std::string_view Basket = "screen_3/egg_basket.png";
// These numbers fill the gap in the Character path, so each must match a picture.
constexpr int Waiting = 1, Happy = 2, Sad = 3;
constexpr int OwnEgg = 10;  // the printed ones are 1 to 3
constexpr float OpeningSeconds = 6.5f, HappySeconds = 7.5f;
constexpr float BrushScale = 0.9f, EraserScale = 0.7f, HeldRotation = 200;
// The stencil adds no colour of its own and multiplies what lies under it by its alpha: paint
// under an opaque part stays, under a transparent part it vanishes.
constexpr Blend KeepsWhatItCovers{BlendFactor::Zero, BlendFactor::SourceAlpha};

}  // namespace

EasterEggActivityLayer::EasterEggActivityLayer(const Url& uri)
    : ActivityLayer(eggSettings, uri), paintColor(Utilities::parseHexColor(PaintPots[0])) {}

void EasterEggActivityLayer::loadFirstScene() {
    speak("easter_intro");
    newScreen(asset("screen_1/background.png"));
    const std::string character = asset("screen_1/character.png");
    addPicture(contentNode, character, sizeOf(character).center(), 1000);

    auto slideIn = [this](const std::string& picture, float edge, float side) {
        // Side is -1 for below and 1 for above. A picture 200 high that comes from the bottom of a
        // screen 600 high starts with its centre at -140, fully out of sight, and stops at 220,
        // just below the middle.
        const Point height{0, side * sizeOf(picture).height};
        addPicture(contentNode, picture, onScreen(0.5f, edge) + height * 0.7f, 100)
            ->run(sequence(wait(0.3f), moveTo(2.5f, visibleSize.center() + height * 0.4f)));
    };
    slideIn(asset("screen_1/easter_eggs.png"), 0, -1);
    slideIn(asset("screen_1/title.png"), 1, 1);
    after(OpeningSeconds, [this] { loadSecondScene(); });
}

// --- painting

void EasterEggActivityLayer::loadSecondScene() {
    newScreen(asset("screen_2/background.png"));
    speak("easter_tap_to_select_color");

    Sprite* brush = addPicture(contentNode, asset("screen_2/brush_shadow.png"), onScreen(0.2f, 0), 4000, "brush");
    addPictureInCenter(brush, asset("screen_2/brush.png"));
    const std::string tip = asset("screen_2/brush_color.png");
    // The tip's upper edge meets the upper edge of the brush. It is a child of the brush and so
    // moves and turns with it.
    addPicture(brush, tip, shareOf(brush, 0.5f, 1) - Point{0, sizeOf(tip).height / 2}, 100, "brushColor")
        ->setColor(paintColor);
    enableTouchListener(Tool::Brush, brush);
    const std::string eraser = asset("screen_2/eraser.png");
    const Point eraserPlace{0.4f * visibleSize.width, 0.3f * sizeOf(eraser).height};
    enableTouchListener(Tool::Eraser, addPicture(contentNode, eraser, eraserPlace, 4000, "eraser"));

    const std::string egg = asset("screen_2/egg_inner.png");
    const Size size = sizeOf(egg);
    const Point place = onScreen(1, 0.5f) - Point{0.65f * size.width, 0};
    // The order on the table is egg 1, paint 1000, top layer 3000, pots 3500 and tools 4000, so
    // the paint shows on the egg but under its top layer.
    addPicture(contentNode, egg, place, 1);
    addPicture(contentNode, asset("screen_2/egg_top_layer.png"), place, 3000);
    // The canvas has the size and place of the egg, so that the stencil fits it exactly.
    canvas = ScratchCover::create(size);
    canvas->setPosition(place);
    DomUtils::setSelector(canvas, "overlayCanvas");
    contentNode->add(canvas, 1000);
    eggStencil = Utilities::createSprite(egg);
    // The stencil is drawn in the canvas's own coordinates, so it sits at the middle of that size
    // and not at the egg's place on the screen.
    eggStencil->setPosition(size.center());
    eggStencil->setBlend(KeepsWhatItCovers);

    const Size next = sizeOf(NextButton) * 0.6f;
    addButton(contentNode, NextButton, {visibleSize.width - next.width, next.height}, 1000, "next",
              [this] { loadThirdScene(); });
    addPaintPots();
}

void EasterEggActivityLayer::addPaintPots() {
    const std::string body = asset("screen_2/ball_color_code.png");
    const float width = sizeOf(body).width;
    Point place{0.55f * width, 0.7f * visibleSize.height};
    for (std::string_view hex : PaintPots) {
        const Color3 color = Utilities::parseHexColor(hex);
        div* pot = addButton(contentNode, body, place, 3500, filled("pot_{0}", hex), [this, color] {
            paintColor = color;
            sprite("brushColor")->setColor(color);
        });
        // The first child is the pot's body. It alone takes the colour, while the top layer added
        // next keeps its own.
        pot->children().front()->setColor(color);
        addPictureInCenter(pot, asset("screen_2/ball_top_layer.png"));
        // Pots stand 0.91 of a width apart, so neighbours overlap a little.
        place.x += 0.91f * width;
    }
}

void EasterEggActivityLayer::enableTouchListener(Tool kind, Sprite* tool) {
    const Point grip = kind == Tool::Brush ? shareOf(tool, 0.5f, 0.325f) : shareOf(tool, 0.2f, -0.125f);
    const Point home = tool->position();
    auto pickUp = [=](const Touch& touch) {
        tool->setRotation(HeldRotation);
        tool->setPosition(home + grip + Point{0, touch.location.y});
    };
    auto putDown = [tool] { tool->setRotation(0); };
    onDrag(tool,
           {.began = pickUp, .moved = [=, this](const Touch& touch) { useTool(kind, touch); }, .missed = putDown});
}

void EasterEggActivityLayer::useTool(Tool kind, const Touch& touch) {
    // Away from the canvas the tool moves without leaving a mark.
    if (!canvas->containsWorldPoint(touch.location)) return;
    // Both tools work through the canvas's one brush, so its size has to be set again at each
    // move.
    canvas->brush()->setScale(kind == Tool::Brush ? BrushScale : EraserScale);
    canvas->brush()->setColor(paintColor);
    // Rubbing adds no paint, so it needs no trimming to the egg's outline.
    if (kind == Tool::Eraser) return canvas->rub(touch.previousLocation, touch.location);
    // Drawing from the previous place to the present one leaves no gaps when the finger moves
    // fast.
    canvas->paint(touch.previousLocation, touch.location);
    canvas->cover(eggStencil);  // no paint stays beside the egg
}

// --- searching

void EasterEggActivityLayer::loadThirdScene() {
    speak("easter_find_the_egg");
    // This has to come before newScreen clears the table, because the canvas is added to a new
    // parent in addBasket.
    canvas->detach();
    newScreen(asset("screen_3/background.png"));
    addPictureInCenter(contentNode, asset("screen_3/bushes.png"), 1000);
    const std::string character = asset(Character, Waiting);
    addPicture(contentNode, character, {visibleSize.width / 2, 0.65f * sizeOf(character).height}, 500, "character");

    std::array eggs{1, 2, 3, OwnEgg};
    std::ranges::shuffle(eggs, rng());
    const Size basket = sizeOf(asset(Basket));
    const float pitch = 0.88f * basket.width;
    // Four baskets centred on the screen stand at -1.5, -0.5, 0.5 and 1.5 pitches. With a basket
    // 200 wide the pitch is 176, and the first stands 264 left of the middle.
    Point place = onScreen(0.5f, 0.4f) + Point{-1.5f * pitch, basket.height / 2};
    for (int egg : eggs) {
        addBasket(egg, place);
        place.x += pitch;
    }
    // Taps count only from here on; onBasketTapped locks them again after the right basket.
    canPickEgg = true;
}

void EasterEggActivityLayer::addBasket(int egg, Point at) {
    const Size size = sizeOf(asset(PrintedEgg, 1));
    const Point offset{0.07f * size.width, 0.1f * size.height};
    auto tapped = [this, at, egg] { onBasketTapped(at, egg == OwnEgg); };
    if (egg != OwnEgg) {
        div* basket = addButton(contentNode, asset(Basket), at, 400, "basket", tapped);
        addPicture(basket, asset(PrintedEgg, egg), shareOf(basket, 0.5f, 0.5f) + offset, 450);
        return;
    }
    // The child's own egg is built in layers: white egg at 200, paint at 300, and at 350 a
    // transparent basket that takes the tap and lets the egg show through.
    addPicture(contentNode, asset("screen_3/easter_egg_white.png"), at + offset, 200);
    canvas->setPosition(at);
    // The canvas was made at the size of the egg on the table and has to shrink to that of an egg
    // in a basket.
    canvas->setScale(0.29f, 0.3f);
    contentNode->add(canvas, 300);
    addButton(contentNode, asset("screen_3/transparent_egg_basket.png"), at, 350, "ownBasket", tapped);
}

void EasterEggActivityLayer::onBasketTapped(Point at, bool isRight) {
    if (!canPickEgg) return;
    // A wrong basket leaves the choice open for another try. The right one closes it, so that
    // completeActivity is not scheduled twice.
    canPickEgg = !isRight;
    Sprite* character = sprite("character");
    character->stopActions();  // it has nothing more to say of the basket before
    character->setTexture(asset(Character, Waiting));
    // Both shares are of the character's width: one 300 wide stops 75 to the right of the basket's
    // centre and 120 below it.
    const Point goal = at + Point{0.25f, -0.4f} * character->contentSize().width;
    const std::string mood = asset(Character, isRight ? Happy : Sad);
    character->run(sequence(moveTo(1.5f, goal), wait(0.75f), say(isRight ? "easter_right_egg" : "easter_wrong_egg"),
                            call([character, mood] { character->setTexture(mood); })));
    // The time counts from the tap. Walking and waiting take 2.25 seconds of it, which leaves 5.25
    // for the words and the happy face.
    if (isRight) after(HappySeconds, [this] { completeActivity(); });
}

void EasterEggActivityLayer::completeActivity() {
    report(Moment::Complete);
    replayActivity();
}

void EasterEggActivityLayer::replayActivity() {
    report(Moment::Replay);
    // Goes back to the painting and skips the opening. The new canvas made there replaces the one
    // in the basket.
    loadSecondScene();
}

}  // namespace WhApp::ActivityCommon
