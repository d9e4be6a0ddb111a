/*
 * Builds the goodbye screen and ends the app from it. The first entry sets the background colour
 * and, a tenth of a second later, adds the picture, the moving logo and the digit. The digit
 * carries the delayed call of `exit`, and creating it also logs the length of the visit, which has
 * to happen before `exit` clears the stored start. The variant with the question is built by
 * `onEnter_1`, and its two buttons lead to `exit` or `dismiss`.
 */
#include "controls/dialogs/AppExitConfirmationDialog.h"

#include "common/AppManager.h"
#include "common/Fonts.h"
#include "common/Utilities.h"
#include "controls/dialogs/WhLabel.h"
#include "controls/ui/DomUtils.h"
#include "platform/Instrumentation.h"
#include "storage/DataStore.h"

namespace WhApp::Controls {

namespace {

constexpr std::string_view goodByeImage = "common/chrome/dialog/app_exit/goodbye.png";
constexpr std::string_view questionImage = "common/chrome/dialog/app_exit/background.png";
constexpr std::string_view buttonImage = "common/chrome/dialog/app_exit/button.png";
constexpr std::string_view logoFrames =
    "app/common/splash/logo_animation/transforming_sequence/splash_screen_bird_{0}.png";
constexpr std::string_view timerSelector = "timer_label";
// In seconds. It delays the exit and is also added, as 1500 milliseconds, to the logged duration.
constexpr float timeToExit = 1.5f;

}  // namespace

AppExitConfirmationDialog* AppExitConfirmationDialog::create() {
    return make<AppExitConfirmationDialog>();
}

// --- goodbye

void AppExitConfirmationDialog::onFirstEnter() {
    initWithColor(Utilities::parseHexColor4B("C9FAFF"));
    run(sequence(wait(0.1f), call([this] { showGoodBye(); })));
}

void AppExitConfirmationDialog::showGoodBye() {
    constexpr float width = 350;
    Size visible = Utilities::getVisibleSize();
    // Two such halves make a box of 90% of the visible height: at a height of 320 each has 144,
    // the box 288.
    float half = 0.45f * visible.height;

    div* box = div::create({width, 2 * half});
    div* upper = div::create({width, half});
    upper->addChildToTop(Sprite::create(goodByeImage));
    box->addChildToTop(upper);
    div* lower = div::create({width, half});
    lower->addChildToBottom(createGoodByeTimer({width / 2, half / 2}));
    box->addChildToBottom(lower);
    box->setPosition(visible.center());
    add(box);

    // Starts with number 5, the first number that `getLogoAnimateObject` passes for its frames.
    Sprite* logo = Utilities::createSprite(Utilities::format(logoFrames, "5"));
    logo->setPosition(width / 2, half - 0.25f * logo->contentSize().height);
    logo->run(getLogoAnimateObject());
    box->add(logo);
    // Shrinks the finished box with all that it holds, so the measures above are those before
    // scaling: the width of 350 appears as 245.
    box->setScale(0.7f);
}

Action AppExitConfirmationDialog::getLogoAnimateObject() {
    return animate(Utilities::numberedFrames(logoFrames, 5, 9), 0.2f, 2);
}

// Not just a builder: each call schedules an exit and logs a session event, so call it once for a
// goodbye.
div* AppExitConfirmationDialog::createGoodByeTimer(Size size) {
    div* box = div::create(size);
    Sprite* digit = Utilities::createSprite(Utilities::format(timeCountSpriteUriFormat, "3"));
    DomUtils::setSelector(digit, timerSelector);
    box->addChildInCenter(digit);
    // With the anchor at the lower edge the digit turns about that edge. The shift by half its
    // height makes up for the moved anchor: a digit 40 high goes down by 20.
    digit->setAnchor(0.5f, 0);
    digit->setPosition(digit->position() - Point{0, digit->contentSize().height / 2});
    // Hidden and turned by -90 is the state from which `rotateTimerEffect` begins.
    digit->setOpacity(0);
    digit->setRotation(-90);
    digit->run(sequence(wait(timeToExit), call([this] { exit(); })));

    // Without a start the visit has only just begun.
    std::int64_t now = Utilities::getTicks();
    // `atoll` gives 0 for an empty or unreadable entry, which then counts as no start.
    std::int64_t start = std::atoll(AppManager::userSettings()->getKey("sessionStartTime").c_str());
    // In milliseconds. The event is logged before the goodbye has run, so its time is added: a
    // start at 1000 and a present of 61000 give 60000 + 1500 = 61500. A clock that was set back
    // counts as 0, not as a negative time.
    std::int64_t duration = (start > 0 ? std::max<std::int64_t>(now - start, 0) : 0) + std::int64_t(timeToExit * 1000);
    Instrumentation::getInstance()->logFBAEvent(
        EventType::sessionStart,
        {{"sessionDuration", Utilities::i64tos(duration)}, {"sessionAssumedToBeRestarted", "false"}});
    return box;
}

// The order matters: the two keys are cleared after `enterBackground`, so nothing it may store
// under them remains, and before `quit`. Until a new start is stored, `createGoodByeTimer` treats
// a visit as just begun.
void AppExitConfirmationDialog::exit() {
    logDetail("AppExitConfirmationDialog::exit");
    Instrumentation::getInstance()->logEventWithName(EventType::launch,
                                                     InstEvent::GetStringFromInstType(EventType::AppExitScreen));
    stage().enterBackground();
    DataStore* user = AppManager::userSettings();
    user->setKey("sessionStartTime", "");
    user->setKey("applicationEnterBackgroundTime", "");
    stage().quit();
}

void AppExitConfirmationDialog::dismiss() {
    remove();
}

Label* AppExitConfirmationDialog::createLabel(std::string_view text, Color3 color, int fontSize) {
    Label* label = WhLabel::createLabel(text, Fonts::PoppinsSemiBold, float(fontSize));
    label->setColor(color);
    return label;
}

// --- the question

void AppExitConfirmationDialog::onEnter_1() {
    constexpr int fontSize = 18;
    initWithColor(Color4(Color3::Black));
    Sprite* background = Utilities::createSprite(questionImage);
    // The picture sets all the measures: one of 400 x 200 gives halves of 400 x 100 and buttons of
    // 200 x 100.
    auto [width, height] = background->contentSize();
    div* box = div::create({width, height});
    box->addChildInCenter(background);
    div* upper = div::create({width, height / 2});
    upper->addChildInCenter(createLabel("Do you really want to exit the app?", Color3::Black, fontSize));
    box->addChildToTop(upper);
    div* lower = div::create({width, height / 2});
    lower->addChildToLeft(createRejectButton(fontSize, Color3::Green, {width / 2, height / 2}));
    lower->addChildToRight(createAcceptButton(fontSize, Color3::Red, {width / 2, height / 2}));
    box->addChildToTop(lower);
    box->setPosition(Utilities::getVisibleSize().center());
    add(box);
}

// Both answers share one picture, which `color` tints. The handlers passed in capture the dialog,
// so a button mustn't outlive it.
div* AppExitConfirmationDialog::createAnswerButton(std::string_view text, int fontSize, Color3 color, Size size,
                                                   std::function<void()> chosen) {
    div* button = div::create(size);
    Sprite* picture = Utilities::createSprite(buttonImage);
    picture->setColor(color);
    button->addChildInCenter(picture);
    button->addChildInCenter(createLabel(text, Color3::White, fontSize));
    button->setDivTouchEffect(DivTouchEffect::None);
    button->onClick(std::move(chosen));
    return button;
}

div* AppExitConfirmationDialog::createAcceptButton(int fontSize, Color3 color, Size size) {
    return createAnswerButton("Yes", fontSize, color, size, [this] { exit(); });
}

div* AppExitConfirmationDialog::createRejectButton(int fontSize, Color3 color, Size size) {
    return createAnswerButton("No", fontSize, color, size, [this] { dismiss(); });
}

void AppExitConfirmationDialog::registerTouchEvents() {
    // A second call keeps the listener that is already there.
    if (listener_) return;
    listener_ = onTouch(
        {.began = [this](const Touch& touch) { return onTouchBegan(touch); }, .cancelled = {}, .swallow = true});
}

bool AppExitConfirmationDialog::onTouchBegan(const Touch&) {
    logDetail("AppExitConfirmationDialog::onTouchesBegan");
    return false;
}

// `text` is the number in the picture's name, so "2" shows "number_2.png". If no sprite carries
// the selector, the call only logs.
void AppExitConfirmationDialog::updateTimer(std::string_view text) {
    if (auto* digit = dynamic_cast<Sprite*>(DomUtils::querySelector(this, timerSelector)))
        digit->setTexture(Utilities::format(timeCountSpriteUriFormat, text));
    logDetail("AppExitConfirmationDialog::updateTimer: " + std::string(text));
}

// Swings the digit in, holds it and swings it out, 0.4 seconds each. The last step takes no time
// and turns it back to -90, so that the effect can run again on the same sprite.
void AppExitConfirmationDialog::rotateTimerEffect(Node* sprite) {
    constexpr float time = 0.4f;
    sprite->run(sequence(together(fadeIn(time), rotateTo(time, 0)), wait(time),
                         together(fadeOut(time), rotateTo(time, 90)), rotateTo(0, -90)));
}

}  // namespace WhApp::Controls
