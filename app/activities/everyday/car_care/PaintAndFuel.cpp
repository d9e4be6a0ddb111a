// A new colour from the spray, and a full tank.
#include "activities/everyday/car_care/CarV2ActivityLayer.h"
#include "kit/ScratchCover.h"

namespace WhApp::ActivityCommon {

namespace {

// The hex value colours the swatch and the mist, while the name leads to the picture of the body
// in the car's folder. A new row entry therefore needs a picture of that name.
struct Paint {
    std::string_view hex, name;
};
// A row for each car.
// clang-format off
constexpr Paint Paints[][6] = {
    {{"42A7BF", "blue"}, {"69FF07", "green"}, {"FF063E", "red"}, {"AC52D7", "purple"}, {"3B3B3B", "black"}, {"FFB41C", "orange"}},
    {{"14D2FA", "blue"}, {"9508E9", "purple"}, {"FAEF14", "yellow"}, {"F91A12", "red"}, {"14FB6A", "green"}, {"FF0CA5", "pink"}},
    {{"31DC9D", "green"}, {"B02ED3", "purple"}, {"FE00B6", "pink"}, {"FBFF0F", "yellow"}, {"DE3A31", "red"}, {"30C4DA", "blue"}},
    {{"F5300E", "red"}, {"00F421", "green"}, {"00B9FF", "blue"}, {"CC00FF", "purple"}, {"FF0393", "pink"}, {"F4D60C", "yellow"}},
    {{"5790CD", "blue"}, {"FF60C5", "pink"}, {"FFD467", "yellow"}, {"FF3048", "red"}, {"B453C4", "purple"}, {"4ADF4D", "green"}}};
// clang-format on

const std::vector<std::string_view> Swatches = {"color_swatch_1", "color_swatch_2", "color_swatch_3",
                                                "color_swatch_4", "color_swatch_5", "color_swatch_6"};
constexpr std::string_view Spray = "spray_animation_1";
constexpr Point MistFromFinger{-70, 20};
// A body 600 by 250 has 150000 square points and so needs 150 strokes.
constexpr float StrokesPerSquarePoint = 0.001f;  // of the body, until it counts as painted
// OldPaintZ is a layer within the car, above the body at 150 and just below OverBodyZ at 200.
constexpr int ChoiceRingZ = 40, OldPaintZ = 199, RingZ = 490, IconZ = 500, PipeZ = 1000;

}  // namespace

// --- paint

void CarV2ActivityLayer::loadFourthScene() {
    Names icons = Swatches;
    icons.push_back("spray_icon");
    if (!showWorkshop(4, icons, {"icons_lit"}, {Spray}) || !loadVehicleParts(Painting)) return;
    // loadVehicleParts adds mud at this stage as well, though the car has been washed by now.
    removeMud();
    addPicture(contentNode, asset("color_lit.png"), {}, ChoiceRingZ, "color_lit")->setVisible(false);
    loadColors();
}

void CarV2ActivityLayer::loadColors() {
    announce("tap_color_swatch");
    for (std::size_t i = 0; i < Swatches.size(); ++i) {
        // The names here follow the order of the fields in Paint, hex first, while
        // colorTouchListener takes the name first.
        const auto [hex, name] = Paints[carSet - 1][i];
        Node* swatch = node(Swatches[i]);
        swatch->setColor(Utilities::parseHexColor(hex));
        colorTouchListener(swatch, name, hex);
    }
}

// The child may choose again at any time, even when the car is painted and about to leave.
void CarV2ActivityLayer::colorTouchListener(Node* swatch, std::string_view name, std::string_view hex) {
    onTap(swatch, [=, this] {
        // Cancels the move to the fuel scene that a finished paint job has scheduled, so the child
        // can go on painting.
        contentNode->stopActions();
        node("color_lit")->setPosition(swatch->position());
        node("color_lit")->setVisible(true);
        putAway(Spray);
        colorName = name;
        colorHex = hex;
        // Arming the icon replaces the listener of an earlier choice, so tapping several swatches
        // still brings the spray out once.
        buttonClickListener("spray_icon", "icons_lit", &Car::sprayTouchListener);
        announce("tap_spray_icon");
    });
}

// The new colour lies beneath a sheet with the old one, which the spray wipes away.
void CarV2ActivityLayer::sprayTouchListener() {
    Node* car = node("car_base");
    Sprite* body = sprite("body");
    // A sheet is left over if the child changed the colour before finishing the last one.
    if (Node* unfinished = node("overlayCanvas")) unfinished->remove();
    ScratchCover* oldPaint = ScratchCover::create(body->contentSize());
    // The sheet copies the picture the body wears at this moment. If another colour was already
    // being sprayed, that one now counts as the old paint.
    Sprite* copy = Sprite::create(body->texture());
    copy->setPosition(body->contentSize().center());
    oldPaint->cover(copy);
    oldPaint->setPosition(body->position());
    DomUtils::setSelector(oldPaint, "overlayCanvas");
    car->add(oldPaint, OldPaintZ);  // under the tyres of a car that wears them outside

    const std::string frames = asset("spray_animation/spray_animation_{0}.png");
    // Removes the mist of an earlier colour, which would otherwise share its selector with the new
    // one.
    node(Spray)->removeChildren();
    Sprite* mist = addPictureInCenter(node(Spray), filled(frames, 1), 0, "mist");
    mist->setColor(Utilities::parseHexColor(colorHex));
    mist->setVisible(false);

    auto began = [=, this](const Touch&) {
        // The body changes at the touch and not when the spray comes out. The sheet already hides
        // it, so no jump of colour shows.
        body->setTexture(carAsset(colorName + ".png"));
        mist->setVisible(true);
        loopFilm(mist, frames, 1, 3, 0.3f);
    };
    auto moved = [=, this](const Touch& touch) {
        // Both ends of the stroke are shifted like the mist, so the old paint goes where the mist
        // is seen and not under the finger.
        oldPaint->rub(touch.previousLocation + MistFromFinger, touch.location + MistFromFinger);
        ++sprayStrokeCount;
    };
    auto released = [=, this] {
        putAway("mist");
        const auto [width, height] = body->contentSize();
        // Checked only when the spray is let go. Strokes add up over several holds, so a child who
        // stops early can simply carry on.
        if (float(sprayStrokeCount) < width * height * StrokesPerSquarePoint) return;
        sprayStrokeCount = 0;
        // Whatever old paint remains goes all at once, and the new colour then covers the whole
        // body.
        oldPaint->remove();
        cheer();
        after(8, [this] { loadFifthScene(); });
        putAway(Spray);
    };
    bringOut(Spray, {}, "drag_spray_machine", {.began = began, .moved = moved, .missed = released});
}

// --- fuel

void CarV2ActivityLayer::loadFifthScene() {
    // This scene has no file of its own, so its objects are added by hand, under the selectors
    // that platformAnimation and characterAnimation look for.
    newScreen(asset("screens/screen_3.png"));
    addPictureInCenter(contentNode, asset("screens/platform.png"), 1, "platform");
    if (!loadVehicleParts(Fuelling)) return;
    loadFuelTank();

    const std::string icon = asset("fuel_icon.png"), mechanic = asset("character_animation/character_animation_1.png");
    // The same 0.6 of the width from the right edge as showWorkshop uses, so the icon keeps to the
    // column of the other scenes. The ring shares its place, on a lower layer.
    const Point iconPlace = onScreen(1, 0.5f) - Point{0.6f * sizeOf(icon).width, 0};
    addPicture(contentNode, icon, iconPlace, IconZ, "fuel_icon");
    addPicture(contentNode, asset("icons_lit.png"), iconPlace, RingZ, "fuel_icon_lit");
    addPicture(contentNode, asset("fuel_out.png"), onScreen(0.85f, 0.01f), PipeZ, "fuel_out")->setVisible(false);
    nudge(addPicture(contentNode, mechanic, {}, IconZ, "character_animation_1"), 0.45f, 0.5f);

    buttonClickListener("fuel_icon", "fuel_icon_lit", &Car::fuelTouchListener);
    announce("tap_fuel_icon");
}

// Wherever the pipe is taken, the finger holds its nozzle.
void CarV2ActivityLayer::fuelTouchListener() {
    Sprite* pipe = sprite("fuel_out");
    auto full = [this] {
        platformAnimation(-1);
        putAway("fuel_out");
        cheer();
        after(7, [this] { loadSixthScene(); });
    };
    // The pipe's centre is set off from the finger by shares of its size: for a pipe 200 by 400,
    // by 80 and -180.
    auto grip = [pipe](const Touch& touch) { pipe->setPosition(touch.location + shareOf(pipe, 0.4f, -0.45f)); };
    auto moved = [=, this](const Touch& touch) {
        grip(touch);
        // The finger decides, not the pipe's picture: the nozzle counts as in the tank once the
        // finger is over it.
        if (!node("fuel_tank_open")->containsWorldPoint(touch.location)) return;
        pipe->setTexture(asset("fuel_in.png"));
        after(6, full);
        // Ends the drag, so the pipe stays in the tank and further moves can't start the 6 seconds
        // again.
        pipe->removeListeners();
    };
    bringOut("fuel_out", {}, "drag_the_fuel_pipe", {.began = grip, .moved = moved});
}

}  // namespace WhApp::ActivityCommon
