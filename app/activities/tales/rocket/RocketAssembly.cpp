// The workshop: section by section, carts bring the options, and the one that is tapped fills the outline.
#include "activities/tales/rocket/RocketActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

// The rocket lies on its side here; only the boosters are drawn that way.
constexpr struct {
    std::string_view name;
    // Also the number of carts; the option pictures are numbered from 1 to this.
    int options;
    // For the middle and the side the path has no placeholder, so every option there shares one
    // line drawing.
    std::string_view line;  // filled with the name and the option
    float rotation;
} Sections[] = {{"head", 5, "screen2/assemble/linear/{0}/{1}.png", -90},
                {"middle", 4, "screen2/assemble/linear/middle.png", -90},
                {"bottom", 3, "screen2/assemble/linear/{0}/{1}.png", -90},
                {"side", 3, "screen2/assemble/linear/side.png", 0}};

constexpr float IntroductionSeconds = 14.9f;
constexpr float RollInSpeed = 250, RollOutSpeed = 350, TyreDegreesPerSecond = -240;

void spinTyres(Node* cart, float seconds) {
    // The turns are whole seconds, rounded up so that the tyres do not stop before the cart: a
    // ride of 2.4 seconds gets 3. Both tyres must already be on the cart, as they are used without
    // a test.
    for (std::string_view selector : {"leftTyre", "rightTyre"})
        findSprite(cart, selector)->run(repeat(std::uint32_t(std::ceil(seconds)), rotateBy(1, TyreDegreesPerSecond)));
}

}  // namespace

void RocketActivityLayer::loadScreen2() {
    // The four outlines are demanded here because populateOptions and onRocketPartChosen use them
    // without a test.
    if (!loadScreen(2, {"section_1", "section_2", "section_3", "section_4"})) return;
    showTransitionEndAnimation();
    startDialogue(1);
    after(IntroductionSeconds, [this] { startRocketAssembling(); });
}

void RocketActivityLayer::startRocketAssembling() {
    removeDialogue();
    speak("rocket_activity_instruction_1");
    populateOptions(Head);
}

void RocketActivityLayer::populateOptions(Part part) {
    // From here on only carts of this part react to a tap.
    currentPart = part;
    // Parts count from 0, but the outlines and their pictures from 1.
    sprite(filled("section_{0}", part + 1))->setTexture(asset("screen2/section/selected{0}.png", part + 1));
    // A band along the bottom, from 2 to 24 percent of the height. It starts to the right of the
    // corner button and leaves 3 percent free at the right edge.
    const Rect strip{onScreen(0, 0.02f) + Point{CornerButtonRoom, 0},
                     {0.97f * visibleSize.width - CornerButtonRoom, 0.22f * visibleSize.height}};
    const GridSchema grid = LayoutHelper::getLocationsInGrid(strip, LayoutGrid::Regular, 1, Sections[part].options);
    int option = 0;
    for (Point centre : grid.cells) bringOptionCartIn(part, ++option, centre, grid.cellSize);
}

void RocketActivityLayer::bringOptionCartIn(Part part, int option, Point cellCentre, Size cell) {
    const std::string_view name = Sections[part].name;
    const std::string cartPicture = asset("screen2/show/cart/for_{0}.png", name);
    const std::string tyrePicture = asset("screen2/show/cart/tyre.png");
    const std::string optionPicture = asset("screen2/show/{0}/{1}.png", name, option);
    const Size size = sizeOf(cartPicture), tyre = sizeOf(tyrePicture);
    // Stands the cart on the floor of its cell: with a centre at 50, a cell 60 high and a cart 40
    // high, y is 50 - 30 + 20 = 40, so the cart spans 20 to 60.
    const Point rest{cellCentre.x, cellCentre.y - cell.height / 2 + size.height / 2};

    // Each cart starts exactly one screen width to the right of its place, so the carts of a
    // section keep their spacing and arrive together.
    Sprite* cart = addPicture(contentNode, cartPicture, rest + onScreen(1, 0), 10, filled("cart_{0}", name));
    cart->setScale(std::min(1.f, size.width / cell.width));
    addPicture(cart, tyrePicture, {0.6f * tyre.width, 0.4f * tyre.height}, 0, "leftTyre");
    addPicture(cart, tyrePicture, {size.width - 0.6f * tyre.width, 0.4f * tyre.height}, 0, "rightTyre");
    const auto choose = [this, part, option] {
        // Carts that are rolling out can still be tapped. By then showNextOption has moved
        // currentPart on, so a second tap cannot change the choice or skip a section.
        if (currentPart != part) return;
        onRocketPartChosen(part, option);
        cartOptionsMoveOut(part);
        showNextOption(part);
    };
    addButton(cart, optionPicture, {size.width / 2, size.height + sizeOf(optionPicture).height / 2}, 100, "container",
              choose, DivTouchEffect::TouchBegin);

    const float seconds = visibleSize.width / RollInSpeed;
    cart->run(moveTo(seconds, rest));
    spinTyres(cart, seconds);
}

void RocketActivityLayer::onRocketPartChosen(Part part, int option) {
    const auto& section = Sections[part];
    // Kept beyond this screen: the launch draws all four parts from it, and the capsule in space
    // and at the landing is the chosen head.
    choices[part] = option;
    Sprite* outline = sprite(filled("section_{0}", part + 1));
    // The chosen part becomes a child of the outline. With cascading left on, the zero opacity of
    // the outline would hide it too.
    outline->setOpacityCascades(false);
    outline->setOpacity(0);
    Sprite* fill =
        addPictureInCenter(outline, asset("screen2/assemble/fill/{0}/{1}.png", section.name, option), 0, "sectionSp");
    fill->setRotation(section.rotation);
    // As a child of the fill the line turns with it, so it needs no rotation of its own; -1 puts
    // it behind.
    addPictureInCenter(fill, asset(section.line, section.name, option), -1);
    playAlone("rocket_activity_effect_selection_sound");
}

void RocketActivityLayer::cartOptionsMoveOut(Part part) {
    for (Node* cart : DomUtils::querySelectorAll(contentNode, filled("cart_{0}", Sections[part].name))) {
        // One that is still rolling in has further to go.
        const float way = std::max(visibleSize.width, cart->boundingBox().maxX());
        const float seconds = way / RollOutSpeed;
        // The roll-in may still be running and would compete with the move to the left.
        cart->stopActions();
        cart->run(sequence(moveBy(seconds, {-way, 0}), removeSelf()));
        spinTyres(cart, seconds);
    }
}

void RocketActivityLayer::showNextOption(Part part) {
    // The sections follow the order of the enum, and Side ends the round.
    if (part != Side) return populateOptions(Part(part + 1));
    // No cart belongs to PartCount, so late taps on the last carts are ignored as well.
    currentPart = PartCount;
    speak("rocket_activity_instruction_2");
    const std::string picture = asset("screen2/next_button.png");
    const Point at = onScreen(1, 0.5625f) - Point{0.7f * sizeOf(picture).width, 0};
    const auto goOn = [this] {
        // The button stays in view while the transition closes, and a second tap would start
        // another one.
        node("nextBtnContainer")->removeListeners();
        showTransitionStartAnimation([this] { loadScreen3(); });
    };
    addButton(contentNode, picture, at, 1000, "nextBtnContainer", goOn, DivTouchEffect::TouchBegin);
}

}  // namespace WhApp::ActivityCommon
