// Ready-made buttons, navigation menus, bars, hints and small sprite helpers.
#include "common/AppConstants.h"
#include "common/AppManager.h"
#include "common/AudioManager.h"
#include "common/ProtocolHandler.h"
#include "common/Utilities.h"
#include "controls/dialogs/WhButton.h"
#include "controls/ui/DomUtils.h"
#include "controls/ui/div.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"
#include "services/ConfigurationBase.h"

namespace WhApp::Common {

// --- buttons of the home page and of dialogs

Layer* Utilities::createRateUsButton() {
    return WhButton::createButtonWithLayer("rateus", AssetStore::Image_Common_RateUs, ProtocolHandler::RateUs);
}

Layer* Utilities::createStickerButton() {
    return createStickerButton(AssetStore::Image_Common_Sticker_Button);
}
Layer* Utilities::createStickerButton(std::string_view image) {
    return WhButton::createButtonWithLayer("sticker", image, ProtocolHandler::Storypage);
}

Layer* Utilities::createParentsControlButton() {
    return createParentsControlButton(AssetStore::Image_Common_Parents_Button);
}
Layer* Utilities::createParentsControlButton(std::string_view image) {
    return WhButton::createButtonWithLayer("parents_section", image, ProtocolHandler::ParentsControlV2);
}

Layer* Utilities::createQuitButton() {
    return WhButton::createButtonWithLayer("quit", AssetStore::Image_Common_Quit_Button, ProtocolHandler::QuitGame);
}

Layer* Utilities::createShareButton() {
    return WhButton::createButtonWithLayer("share", AssetStore::Image_Common_Share_Button,
                                           ProtocolHandler::HomePageSocialMediaShare);
}

namespace {

// As large as the node, whose centre lies on its origin.
Layer* layerOf(Node* node) {
    Layer* layer = Layer::create();
    layer->setContentSize(node->contentSize());
    layer->add(node);
    return layer;
}

}  // namespace

// A bare picture in a layer: there is no `WhButton` inside, so `getButtonCore` gives null for it
// and nothing here reacts to a tap.
Layer* Utilities::createWHLogoButton() {
    return layerOf(createSprite(AssetStore::Image_Common_WH_Logo_Button));
}

// --- switches for music and sound. All are named "music", under which their taps are counted.

namespace {

// The "pressed" side of the toggle means off. With music disabled the button starts pressed and
// shows `off`; a tap then swaps to `on` and runs the action URI. The setting is read once, here,
// so a later change made elsewhere does not reach the picture.
WhButton* musicToggle(std::string_view on, std::string_view off) {
    return WhButton::createToggleButton("music", on, off, ProtocolHandler::MusicToggle,
                                        !AudioManager::getInstance()->isMusicEnabled());
}

WhButton* soundToggle(std::string_view on, std::string_view off) {
    return WhButton::createToggleButton("music", on, off, ProtocolHandler::SoundToggle,
                                        !AudioManager::getInstance()->isSoundEnabled());
}

div* centredIn(Size size, std::initializer_list<Node*> nodes) {
    div* box = div::create(size);
    for (Node* node : nodes) box->addChildInCenter(node);
    return box;
}

div* onBackground(WhButton* toggle) {
    Sprite* background = Utilities::createSprite(AssetStore::Image_Common_MusicSoundBackground);
    // The box takes the background's size, and the background goes in first so that the toggle
    // lies over it.
    return centredIn(background->contentSize(), {background, toggle});
}

}  // namespace

// Uses the same pictures as `createMusicButtonCoreV1`, but leaves the toggle centred on the
// layer's origin instead of in the middle of a box.
Layer* Utilities::createMusicButton() {
    return layerOf(
        musicToggle(AssetStore::Image_Common_normalMusicButton, AssetStore::Image_Common_DisabledMusicButton));
}

div* Utilities::createMusicButtonCore() {
    return onBackground(
        musicToggle(AssetStore::Image_Common_NormalMusicButton_v1, AssetStore::Image_Common_DisabledMusicButton_v1));
}

div* Utilities::createSoundButtonCore() {
    return onBackground(
        soundToggle(AssetStore::Image_Common_NormalSoundButton_v1, AssetStore::Image_Common_DisabledSoundButton_v1));
}

div* Utilities::createMusicButtonCoreV1() {
    WhButton* toggle =
        musicToggle(AssetStore::Image_Common_normalMusicButton, AssetStore::Image_Common_DisabledMusicButton);
    return centredIn(toggle->contentSize(), {toggle});
}

div* Utilities::createSoundButtonCoreV1() {
    WhButton* toggle =
        soundToggle(AssetStore::Image_Common_normalSoundButton, AssetStore::Image_Common_DisabledSoundButton);
    return centredIn(toggle->contentSize(), {toggle});
}

// --- navigation

namespace {

constexpr float topBarHeight = 56;  // of the strip that a banner takes

div* navigationButton(std::string_view image, std::string_view selector, std::function<void()> clicked) {
    Sprite* picture = Utilities::createSprite(image);
    DomUtils::setSelector(picture, selector);
    // The click handler and the touch effect go on this box, which is exactly as large as the
    // picture.
    div* button = centredIn(picture->contentSize(), {picture});
    button->setDivTouchEffect(DivTouchEffect::Button);
    button->onClick(std::move(clicked));
    return button;
}

// Puts the buttons on a bar at the bottom of a node as large as the visible area. `left` is
// required; `right` may be null and its side then stays empty.
div* navigationMenu(div* left, div* right) {
    constexpr float height = 39, margin = 5;
    Size visible = Utilities::getVisibleSize();
    // Leaves the margin free on both sides and drops fractions: a visible width of 375.5 gives
    // 365.5 and then 365.
    div* bar = div::create({std::trunc(visible.width - 2 * margin), height});
    DomUtils::setSelector(bar, "navMenuDiv");
    bar->addChildToLeft(left);
    if (right) bar->addChildToRight(right);
    div* menu = div::create(visible);
    DomUtils::setSelector(menu, "NavigationMenu");
    menu->addChildToBottom(bar);
    // Lifts the bar by the margin from where `addChildToBottom` has put it, so this has to come
    // after that call.
    bar->setPosition(bar->position() + Point{0, margin});
    menu->setPosition(Utilities::getWinCenter());
    return menu;
}

constexpr std::string_view homeButtonSelector = "homeButtonSp";

}  // namespace

div* Utilities::createActivityNavigationMenu(std::function<void()> home, std::function<void()> next) {
    div* left = navigationButton(config()->getHomeButtonUri(), homeButtonSelector, std::move(home));
    // `next` is tested before it is moved from. An empty one gives no button, and the menu shows
    // home alone.
    div* right = next ? navigationButton(config()->getQuizButtonUri(), "", std::move(next)) : nullptr;
    return navigationMenu(left, right);
}

div* Utilities::createBackNavigationButton(std::function<void()> back, std::string_view image) {
    // Takes the selector of the home button, so code that looks for that selector finds either of
    // the two.
    return navigationMenu(navigationButton(image, homeButtonSelector, std::move(back)), nullptr);
}

// The same constant sizes the top bar, so the offset and the bar change together.
float Utilities::getNavButtonsYOffset() {
    return topBarHeight;
}

Sprite* Utilities::getTopBarForAdsSafety(std::string_view color) {
    bool isTransparent = color == "transparent";
    Sprite* bar =
        createSprite(isTransparent ? "common/chrome/quiz/main_bar_v2.png" : "common/chrome/quiz/main_bar.png");
    Size visible = getVisibleSize(), picture = bar->contentSize();
    // A picture without a size would divide by zero, so it keeps its scale. Otherwise both
    // directions are stretched separately: 640 by 112 on a visible width of 320 gives 0.5 and 0.5.
    if (picture.width > 0 && picture.height > 0)
        bar->setScale(visible.width / picture.width, topBarHeight / picture.height);
    // Places the centre half a bar below the top edge: with a visible height of 480 that is 452
    // above the visible origin.
    bar->setPosition(getVisibleOrigin() + Point{visible.width / 2, visible.height - topBarHeight / 2});
    // "transparent" is a keyword and not a hex colour, so it must not reach the parser; that bar
    // keeps the colours of its own picture.
    if (!isTransparent) bar->setColor(parseHexColor(color));
    return bar;
}

div* Utilities::createAdSafeTopBar(std::string_view color) {
    div* page = div::create(getVisibleSize());
    page->setPosition(getWinCenter());
    page->add(getTopBarForAdsSafety(color));
    return page;
}

// --- hints

Run Utilities::showHintTilt(Node* node) {
    if (!node) return {};
    int opacity = node->opacity();
    // The remainder keeps the second opacity within 0 to 255 and visibly apart from the first: 255
    // becomes 99, and 100 becomes 200.
    Action back = fadeTo(1, opacity), away = fadeTo(1, (opacity + 100) % 256);
    Action right = rotateBy(0.5f, 10), left = rotateBy(0.5f, -10);
    // The turns add up to zero, going to +10, 0, -10 and 0 degrees, and the last fade restores the
    // opacity. The node therefore ends as it began, after two rounds of six seconds.
    return node->run(repeat(2, sequence(right, away, left, back, left, away, right, back)), HintTiltTag);
}

Run Utilities::showHintZoom(Node* node, int count) {
    // The test on `count` also protects the unsigned conversion below, where -1 would turn into
    // more than four billion rounds.
    if (!node || count < 1) return {};
    float x = node->scaleX(), y = node->scaleY();
    // Works from the node's present scale in both directions, so a stretched or mirrored node
    // keeps its shape: -1 goes to -1.1 and back.
    Action pulse = sequence(scaleTo(0.5f, 1.1f * x, 1.1f * y), scaleTo(0.5f, x, y));
    return node->run(repeat(std::uint32_t(count), pulse), HintZoomTag);
}

Sprite* Utilities::addHandHintToClickArea(Node* node) {
    if (!node) return nullptr;
    Sprite* hand = createSprite("common/chrome/quiz/hand.png");
    hand->setScale(0.8f);
    // Measured after scaling, so the offsets follow the visible size: a picture of 100 by 100
    // measures 80 by 80 and is placed at 60, 20. The size of `node` plays no part.
    auto [width, height] = hand->boundingBox().size();
    hand->setPosition(0.75f * width, 0.25f * height);
    node->add(hand);
    DomUtils::upDownEffect(hand, 0.5f, 2);
    return hand;
}

// --- sprites and frames

Frames Utilities::numberedFrames(std::string_view path, const std::vector<int>& numbers) {
    // Frames follow the order of the list, and a number may appear more than once.
    Frames frames;
    for (int number : numbers) frames.emplace_back(format(path, itos(number)));
    return frames;
}

Frames Utilities::numberedFrames(std::string_view path, int first, int last) {
    // Both ends are included and the range may run backwards: 3 to 1 makes three places, filled
    // with 3, 2, 1. Equal ends give a single frame.
    std::vector<int> numbers(std::size_t(std::abs(last - first)) + 1);
    for (int& number : numbers) number = std::exchange(first, first + (last < first ? -1 : 1));
    return numberedFrames(path, numbers);
}

// Paints the whole picture in one colour and keeps its outline through the alpha channel. The
// alpha of `color` is not used; null comes back if the image can't be loaded.
Sprite* Utilities::createSpriteShadow(std::string_view file, Color4 color, float alphaFactor) {
    Image* image = Image::fromFile(file);
    if (!image) return nullptr;
    std::uint8_t* pixel = image->data();
    // Walks the pixels in steps of four bytes with alpha last, so the image data must have that
    // layout.
    for (int left = image->width() * image->height(); left > 0; --left, pixel += 4) {
        pixel[0] = color.r;
        pixel[1] = color.g;
        pixel[2] = color.b;
        // Clamped before the conversion, since a float beyond the range of a byte has no defined
        // result: 200 times 2 becomes 255, 200 times 0.5 becomes 100.
        pixel[3] = std::uint8_t(std::clamp(float(pixel[3]) * alphaFactor, 0.f, 255.f));
    }
    return Sprite::create(Texture::fromImage(image));
}

Sprite* Utilities::createBorderedShadowSprite(std::string_view file, Color4 color) {
    Sprite* border = createSpriteShadow(file, Color4(Color3::Black), 1);
    Sprite* shape = createSpriteShadow(file, color, 1);
    if (!border || !shape) return nullptr;
    // The black copy beneath keeps its full size, so a 100 wide picture shows about 5 of black at
    // either side of the 90 wide shape.
    shape->setScale(0.9f);
    shape->setPosition(border->contentSize().center());
    border->add(shape, 1);
    return border;
}

namespace {

// Negative loop counts become 0 before the unsigned conversion, which would otherwise make them
// huge.
Action animation(Frames frames, float delay, int loops, bool restore) {
    return animate(std::move(frames), delay, std::uint32_t(std::max(loops, 0)),
                   restore ? Afterwards::BringBackFirst : Afterwards::KeepLast);
}

}  // namespace

Action Utilities::createAnimateFromFrameList(const std::vector<std::string>& images, Size frameSize, float delay,
                                             int loops, bool restore) {
    Frames frames;
    // One rectangle, starting at the image's origin, is used for the whole list, so the images
    // should share a size.
    for (auto& image : images) frames.emplace_back(image, Rect{{}, frameSize});
    return animation(std::move(frames), delay, loops, restore);
}

Action Utilities::createAnimateFromFrameList(const std::vector<RealWorldObjectSchema*>& objects, float delay, int loops,
                                             bool restore) {
    Frames frames;
    // Null entries are left out, which shortens the animation. Here the rectangle comes from the
    // object's own width and height.
    for (auto* object : objects)
        if (object) frames.emplace_back(object->imageUri, Rect{0, 0, object->w, object->h});
    return animation(std::move(frames), delay, loops, restore);
}

// Starts with an empty sprite and sets the texture afterwards. The methods around it use the
// result without a null test, so it has to return a sprite.
Sprite* Utilities::createSprite(std::string_view file) {
    Sprite* sprite = Sprite::create();
    sprite->setTexture(file);
    return sprite;
}

Size Utilities::getSpriteDimensions(std::string_view file) {
    return textures().sizeOf(file);
}

// The image is placed but not added to a parent. The position is copied from `node`, so the two
// overlap if the caller adds the image to the same parent. An unknown object gives null; without a
// node the position is left alone.
Sprite* Utilities::overlapImage(Node* node, std::string_view objectId) {
    auto* object = RealWorldObjectMetaInfoStore::getInstance()->getObject(objectId);
    Sprite* image = object ? Sprite::create(object->imageUri) : nullptr;
    if (image && node) image->setPosition(node->position());
    return image;
}

Node* Utilities::createSettingMenu(Node*) {
    return Node::create();
}

}  // namespace WhApp::Common
