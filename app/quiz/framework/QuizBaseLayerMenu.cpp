// What stands around every game: the home and next buttons, the question and the hint.
#include "common/AppConstants.h"
#include "common/AppManager.h"
#include "common/AudioManager.h"
#include "common/Navigator.h"
#include "common/Utilities.h"
#include "controls/dialogs/WhLabel.h"
#include "controls/ui/DomUtils.h"
#include "controls/ui/div.h"
#include "platform/Instrumentation.h"
#include "quiz/framework/QuizBaseLayer.h"
#include "services/ConfigurationBase.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

// No pointer to the menu is kept here, so removeNavigationMenu finds it again by this selector.
constexpr std::string_view MenuSelector = "NavigationMenu";
constexpr float BarHeight = 39;
constexpr float QuestionTextSize = 13;
constexpr int QuestionOpacity = 170;
constexpr float QuestionShownSeconds = 4;

// The div takes exactly the picture's size, so its contentSize can be used for placing, as the
// hint button does.
div* createPictureDiv(const std::string& image) {
    Sprite* picture = Utilities::createSprite(image);
    div* box = div::create(picture->contentSize());
    box->addChildInCenter(picture);
    return box;
}

// Fades in after `appearTime` seconds and can be pressed `activationTime` seconds later.
div* createMenuButton(const std::string& image, const std::string& selector, int appearTime, int activationTime) {
    div* button = createPictureDiv(image);
    button->setDivTouchEffect(DivTouchEffect::Button);
    // Until the sequence below ends, the selector reads "disabledhomeButton" or
    // "disablednextButton". quizBaseLayerMenuCallback matches neither, so an early press does
    // nothing.
    DomUtils::setSelector(button, "disabled" + selector);
    // The picture is a child of the div, so the div's fade reaches it only if opacity cascades.
    button->setOpacityCascades(true);
    button->setOpacity(0);
    // Below 1 the button shows at once, with no wait or fade. With appearTime 3 and activationTime
    // 2 it starts to fade in at 3 s, is fully visible at 4 s and reacts from 6 s on.
    const bool isLate = appearTime >= 1;
    button->run(sequence(wait(isLate ? float(appearTime) : 0), fadeIn(isLate ? 1 : 0),
                         wait(float(std::max(activationTime, 0))),
                         callWithNode([selector](Node* self) { QuizBaseLayer::changeNodeSelector(self, selector); })));
    return button;
}

}  // namespace

void QuizBaseLayer::renderNavigationMenu(const std::string& question, const std::string&, const std::string& color,
                                         const std::string& questionAudio, const std::string& hintImage,
                                         bool withQuestion) {
    div* menu = div::create(Utilities::getVisibleSize());
    DomUtils::setSelector(menu, MenuSelector);
    div* bar = div::create({std::trunc(Utilities::getVisibleSize().width - 10), BarHeight});

    div* home = createMenuButton(config()->getHomeButtonUri(), "homeButton", config()->getHomeButtonAppearTime(),
                                 config()->getHomeButtonActivationTime());
    home->onClick([this, home] { quizBaseLayerMenuCallback(home); });
    bar->addChildToLeft(home);
    div* next = createMenuButton(config()->getQuizButtonUri(), "nextButton", config()->getSkipButtonAppearTime(),
                                 config()->getSkipButtonActivationTime());
    next->onClick([this, next] { quizBaseLayerMenuCallback(next); });
    bar->addChildToRight(next);

    menu->addChildToBottom(bar);
    // Must follow addChildToBottom, since it shifts the position set there: the bar ends up 5
    // above the lower edge.
    bar->setPosition(bar->position() + Point{0, 5});
    menu->setPosition(Utilities::getWinCenter());
    add(menu, Topmost);

    if (!withQuestion) return;
    questionBubble = createQuestionBubble(question, color, questionAudio);
    // Comes after createQuestionBubble, which makes the hint button; createHintBubble places
    // itself by that button and answers null without it.
    if (!hintImage.empty()) hintBubble = createHintBubble(hintImage);
}

void QuizBaseLayer::removeNavigationMenu() {
    if (Node* menu = DomUtils::querySelector(this, MenuSelector)) menu->remove();
    for (Node* node : {static_cast<Node*>(hintButton), static_cast<Node*>(hintBubble)}) {
        if (node) node->remove();
    }
    // Cleared so that a second call, or createHintBubble, doesn't touch a removed node.
    hintButton = nullptr;
    hintBubble = nullptr;
}

// The sender's current selector decides what happens. Without a sender it just navigates back,
// with no event logged or sent.
void QuizBaseLayer::quizBaseLayerMenuCallback(Node* sender) {
    if (!sender) {
        Navigator::navigateBack();
        return;
    }
    const std::string selector = DomUtils::getSelector(sender);
    if (selector == "homeButton") {
        AppManager::get()->getInstMgr()->logEventWithName(EventType::click, "quizHome");
        // The quiz's own hook runs before the event goes out; the skip branch keeps the same
        // order.
        onQuizQuitEvent();
        events().send(GameLayer::GameLayerEvent_RaiseGameQuitEvent);
    } else if (selector == "nextButton") {
        AppManager::get()->getInstMgr()->logEventWithName(EventType::click, "quizSkip");
        onQuizSkippedEvent();
        events().send(GameLayer::GameLayerEvent_RaiseGameSkipEvent);
    }
}

// --- the question, which waits below the screen and comes up for a few seconds

div* QuizBaseLayer::createQuestionBubble(const std::string& question, const std::string&,
                                         const std::string& questionAudio) {
    Sprite* bar = Utilities::createSprite(AssetStore::Image_Common_Button_QuizQsBar);
    bar->setColor(Color3::Black);
    bar->setOpacity(QuestionOpacity);
    const Size size = bar->contentSize();
    Label* text = WhLabel::createQuizTitleLabel(Utilities::inCapitals(question), QuestionTextSize);
    text->setColor(Color3::White);
    text->setOpacity(0);
    // Long text shrinks to leave 20 of the bar's width free, short text is never enlarged: in a
    // bar 300 wide, text of 350 gets 280 / 350 = 0.8. The lower limit of 1 avoids dividing by zero
    // for an empty question.
    text->setScale(std::min(1.f, (size.width - 20) / std::max(text->contentSize().width, 1.f)));

    div* bubble = div::create(size);
    bubble->addChildInCenter(bar);
    bubble->addChildInCenter(text);
    // Stretches bar and text together to the visible width less 120: for a width of 480 and a bar
    // of 300 the factor is 360 / 300 = 1.2.
    bubble->setScaleX((Utilities::getVisibleSize().width - 120) / size.width);
    // Set before the return because moveQuestionBubbleOutOfscreen works on the member and would do
    // nothing while it is null.
    questionBubble = bubble;
    moveQuestionBubbleOutOfscreen();
    add(bubble, Topmost);
    createQuestionBubbleControlButton(questionAudio);
    return bubble;
}

void QuizBaseLayer::createQuestionBubbleControlButton(const std::string& questionAudio) {
    hintButton = createPictureDiv("common/chrome/quiz/button_hint.png");
    const Size size = hintButton->contentSize();
    const Rect screen(Utilities::getVisibleOrigin(), Utilities::getVisibleSize());
    const float inset = size.width / 2 + 5;
    // A button 40 wide gets an inset of 25, which leaves 5 to the screen's edge. The 53 below it
    // clears the menu bar, which reaches up to 5 + 39 = 44.
    hintButton->setPosition(isHintOnLeft ? screen.minX() + inset : screen.maxX() - inset,
                            screen.minY() + 53 + size.height / 2);
    hintButton->onClick([this, questionAudio] { showQuestionBubble(questionAudio); });
    DomUtils::setSelector(hintButton, "hintButton");
    add(hintButton, Topmost);
}

// The flag stays set until the bubble is back below the screen, so further presses meanwhile
// neither restart the sound nor start a second timer.
void QuizBaseLayer::showQuestionBubble(const std::string& questionAudio) {
    if (isQuestionBubbleShown || !questionBubble) return;
    AudioManager::getInstance()->playQuestionEffect(questionAudio);
    isQuestionBubbleShown = true;
    const float height = Utilities::getSpriteDimensions("common/chrome/quiz/question_bang.png").height;
    questionBubble->setPosition(Utilities::getVisibleOrigin() +
                                Point{Utilities::getVisibleSize().width / 2, height / 2 + 5});
    DomUtils::fadeTo(questionBubble, 0.2f, QuestionOpacity);
    // The wait runs alongside the 0.2 s fade-in. The bubble starts to fade after 4 s and can be
    // called up again after about 5 s.
    run(sequence(wait(QuestionShownSeconds), call([this] { hideQuestionBubble(); })));
}

void QuizBaseLayer::hideQuestionBubble() {
    if (!questionBubble) return;
    DomUtils::fadeTo(questionBubble, 1, 0);
    // Waits as long as the fade lasts; a shorter wait would make the bubble vanish while still
    // partly visible.
    run(sequence(wait(1), call([this] { moveQuestionBubbleOutOfscreen(); })));
}

// Also used at creation to park the bubble. Clearing the flag here is what lets showQuestionBubble
// work again.
void QuizBaseLayer::moveQuestionBubbleOutOfscreen() {
    if (!questionBubble) return;
    questionBubble->setPosition(Utilities::getVisibleSize().width / 2,
                                Utilities::getVisibleOrigin().y - questionBubble->contentSize().height);
    isQuestionBubbleShown = false;
}

Sprite* QuizBaseLayer::createHintBubble(const std::string& image) {
    if (!hintButton) return nullptr;
    Sprite* content = PotpourriSprite::create(image);
    Sprite* bubble = Utilities::createSprite("common/chrome/quiz/hint_bubble_small.png");
    const Size size = bubble->contentSize();
    bubble->add(content);
    content->setPosition(size.width / 2, size.height / 2 + 4);
    // A margin of a fifth of the picture's own size; a large picture gets a smaller one, or it would vanish.
    const float fit = Utilities::getScaleF(content->contentSize(), size);
    // The two rules meet at a fit of 0.5, where both give 0.3. A fit of 1 gives 0.8; a fit of 0.3
    // gives 0.18 instead of 0.1.
    content->setScale(std::max(fit - 0.2f, fit * 0.6f));
    // Stands above the hint button, so that button must already have its final position.
    bubble->setPosition(hintButton->position() + Point{0, hintButton->contentSize().height + 8});
    add(bubble, Topmost);
    return bubble;
}

}  // namespace WhApp::Quiz
