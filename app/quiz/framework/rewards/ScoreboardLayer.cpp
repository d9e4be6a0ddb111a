/*
 * Shows the result of a quiz as a panel of stars, caption and buttons, and leads the child on from
 * there. The constructor picks a row of the looks table by type, and the layout, the animations
 * and the touch handling then read their differences from that row instead of branching on the
 * type. Showing the board builds the panel with touches paused and starts a timed sequence that
 * lights the stars, sends up balloons and at last lets touches in. The layout steps fill the star
 * list and the button pointers that the later steps and the touch handlers rely on.
 */
#include "quiz/framework/rewards/ScoreboardLayer.h"

#include "common/AppManager.h"
#include "common/AudioManager.h"
#include "common/Fonts.h"
#include "common/Navigator.h"
#include "common/Utilities.h"
#include "controls/dialogs/WhLabel.h"
#include "controls/ui/DomUtils.h"
#include "platform/Instrumentation.h"
#include "quiz/framework/GameLayer.h"
#include "quiz/framework/rewards/BoardTouches.h"
#include "services/ConfigurationBase.h"

namespace WhApp::Quiz {

namespace {

// Stars, caption and the looks' items are placed from this size, so a change here shifts them on
// the boards of every type.
constexpr Size panelSize{208, 200};
constexpr std::uint32_t manyTimes = 500;

struct Item {
    std::string_view picture;
    Point place;  // from the panel's middle, 50 above its lower edge
};

// An empty picture means that the look has no such item. The null is kept in the board's pointers,
// where the layout and the touch handlers test for it.
Sprite* addItem(Node* holder, const Item& item, int z) {
    if (item.picture.empty()) return nullptr;
    Sprite* sprite = Utilities::createSprite(item.picture);
    sprite->setPosition(item.place);
    holder->add(sprite, z);
    return sprite;
}

}  // namespace

// One row of the table below; a field left out there keeps the default given here. The rows name
// their fields in the order of declaration, as C++ demands, so moving a field here means moving it
// there too.
struct ScoreboardLayer::Look {
    std::string_view type;
    Item banner{};  // behind the caption
    Item character{};
    Item home{};  // none: the whole board is the next button
    // Needed in each look: the button is used without a null test when it starts grey, when it is
    // animated in place of a character and when there is no home button.
    Item next{};
    std::string_view frames{};  // of the character, or of the next button where there is none
    float frameSeconds = 0;
    bool jumps = false;          // the character, once
    bool isMirrored = false;     // the character
    bool isGreyAtFirst = false;  // the next button, until the board can be left
    void (ScoreboardLayer::*addLights)(Node* panel) = nullptr;

    bool throwsCandy = false;
    bool hidesGreyStars = false;
    bool turnsStars = false;
    std::string_view litStarFrames{};

    int captionSize = 22;  // 0: no caption
    std::string_view captionColor = "ffffff";
    float captionOffset = 0;
    float starsOffset = 0;   // to the left
    Point starOffsets[3]{};  // from their places in a row
    float starRotation = 0;  // of the first one; the last one turns the other way
    float starColumn = 0;    // in star widths: where the stars stand, all one above the other
};

// The first one also serves every type that isn't listed.
const ScoreboardLayer::Look ScoreboardLayer::looks[] = {
    {.type = "scoreboard_1",
     .next = {"common/chrome/buttons/thumb_button.png", {0, 0}},
     .isGreyAtFirst = true,
     .captionSize = 16,
     .captionColor = "f4ae1a",
     .captionOffset = 5,
     .starsOffset = 5},
    {.type = "scoreboard_2",
     .banner = {"common/chrome/scoreboard_2/text_background.png", {0, 12}},
     .next = {"common/chrome/scoreboard_2/green_monster_1.png", {0, -40}},
     .frames = "common/chrome/scoreboard_2/green_monster_{0}.png",
     .frameSeconds = 0.25f,
     .captionOffset = 51,
     .starOffsets = {{15, -22}, {0, 0}, {-15, -22}},
     .starRotation = 24},
    {.type = "scoreboard_3",
     .banner = {"common/chrome/scoreboard_3/compliment_banner.png", {0, 90}},
     .next = {"common/chrome/scoreboard_3/scoreboard_ping_1.png", {0, 0}},
     .frames = "common/chrome/scoreboard_3/scoreboard_ping_{0}.png",
     .frameSeconds = 0.25f,
     .captionOffset = -10,
     .starOffsets = {{15, -1}, {0, 10}, {-15, -1}}},
    {.type = "scoreboard_4",
     .banner = {"common/chrome/scoreboard_4/compliment_banner.png", {0, 70}},
     .character = {"common/chrome/scoreboard_4/girl_1.png", {-45, 80}},
     .home = {"common/chrome/scoreboard_4/home_button.png", {-30, -70}},
     .next = {"common/chrome/scoreboard_4/next_button.png", {30, -70}},
     .frames = "common/chrome/scoreboard_4/girl_{0}.png",
     .frameSeconds = 0.6f,
     .jumps = true,
     .turnsStars = true,
     .captionOffset = 107,
     .starOffsets = {{0, -110}, {0, -50}, {0, 10}},
     .starColumn = 2.32f},
    {.type = "scoreboard_5",
     .banner = {"common/chrome/scoreboard_3/compliment_banner.png", {0, 90}},
     .next = {"common/theme/halloween/ping_1.png", {0, 0}},
     .hidesGreyStars = true,
     .litStarFrames = "common/theme/halloween/star_animation/star_{0}.png",
     .captionOffset = -10,
     .starsOffset = 5},
    {.type = "scoreboard_6",
     .banner = {"common/theme/christmas/compliment_banner.png", {0, 70}},
     .character = {"common/theme/christmas/girl_1.png", {-49, 90}},
     .home = {"common/theme/christmas/home_button.png", {-30, -70}},
     .next = {"common/theme/christmas/next_button.png", {30, -70}},
     .frames = "common/theme/christmas/girl_{0}.png",
     .frameSeconds = 0.6f,
     .jumps = true,
     .addLights = &ScoreboardLayer::addLightsToBackground,
     .throwsCandy = true,
     .hidesGreyStars = true,
     .captionOffset = 116,
     .starOffsets = {{0, -110}, {0, -50}, {0, 10}},
     .starColumn = 2.32f},
    {.type = "scoreboard_7",
     .character = {"common/theme/christmas/reindeer_1_1.png", {-200, 20}},
     .home = {"common/theme/christmas/home_button.png", {-30, 15}},
     .next = {"common/theme/christmas/next_button.png", {30, 15}},
     .frames = "common/theme/christmas/reindeer_1_{0}.png",
     .frameSeconds = 0.6f,
     .isMirrored = true,
     .addLights = &ScoreboardLayer::addLightsToBackgroundRight,
     .captionSize = 0,
     .starOffsets = {{15, -11}, {0, 0}, {-15, -11}}},
    {.type = "scoreboard_8",
     .character = {"common/theme/christmas/reindeer_2_1.png", {200, 110}},
     .home = {"common/theme/christmas/home_button_1.png", {-140, -60}},
     .next = {"common/theme/christmas/next_button_1.png", {140, -60}},
     .frames = "common/theme/christmas/reindeer_2_{0}.png",
     .frameSeconds = 0.6f,
     .isMirrored = true,
     .throwsCandy = true,
     .hidesGreyStars = true,
     .captionSize = 21,
     .captionOffset = 160,
     .starOffsets = {{-15, -105}, {0, -105}, {15, -105}}},
};

ScoreboardLayer::ScoreboardLayer() : ScoreboardLayer(config()->getScoreboardType()) {}

ScoreboardLayer::ScoreboardLayer(std::string_view scoreboardType)
    : look_([scoreboardType]() -> const Look& {
          auto found = std::find_if(std::begin(looks), std::end(looks),
                                    [=](const Look& look) { return look.type == scoreboardType; });
          // An unlisted type borrows the first look, but scoreboardType_ keeps the name that was
          // asked for, and the star pictures and the score setting are still looked up under that
          // name.
          return found == std::end(looks) ? looks[0] : *found;
      }()),
      scoreboardType_(scoreboardType) {
    setTag(SceneTag);
    // Named with its class because a constructor cannot reach an override in a derived class; this
    // version is the one that runs.
    ScoreboardLayer::registerTouchHandlers();
}

void ScoreboardLayer::show(int stars, int score) {
    backKey_ = BackKey(this, [this] { hide(); });
    showScoreboard(stars, score);
}

// Leaves the board by the callback if one is set, otherwise by going back a page, never both. The
// logging after it uses no member of the board, so it holds even if the board is gone by then.
void ScoreboardLayer::hide() {
    if (onHideCallback_)
        onHideCallback_(this);
    else
        Navigator::navigateBack();
    Instrumentation::getInstance()->logEvent(EventType::hideScoreboard);
}

Node* ScoreboardLayer::createScoreboardBg() {
    if (backgroundUri_.empty()) return ColorLayer::create({0, 0, 0, 160});
    Sprite* background = Utilities::createSprite(backgroundUri_);
    // With the anchor in the lower left corner, the picture stretched to the window's size covers
    // it from the origin.
    background->setAnchor(0, 0);
    background->setContentSize(Utilities::getWinSize());
    return background;
}

void ScoreboardLayer::showScoreboard(int stars, int score) {
    Instrumentation::getInstance()->logEvent(EventType::showScoreboard);
    // Starts opaque black; scoreboardAnimation later brings it down to 160.
    initWithColor({0, 0, 0, 255});
    add(createScoreboardBg(), 0);

    const Size window = Utilities::getWinSize();
    ColorLayer* panel = ColorLayer::create({}, panelSize);
    // Centred, then lowered by 10: a window of 480 by 320 puts the panel's lower left corner at
    // (136, 50).
    panel->setPosition((window.width - panelSize.width) / 2, (window.height - panelSize.height) / 2 - 10);
    add(panel, 0);
    addLookItems(panel);
    // The caption hangs below the stars, so the row has to be placed first; addStars returns its
    // height for that.
    addCaption(panel, addStars(panel, stars), score);
    DomUtils::setSelector(this, Selector);
    showWHBrandingSprite();

    // Touches stay off until the sequence's last step. Counted from here, the background lightens
    // at 0.5 seconds, the stars light up at 1.5, the balloons start at 2.3 and touches return at
    // 3.3.
    pauseTouchEventListener();
    run(sequence(wait(0.5f), call([this] { scoreboardAnimation(); }),      //
                 wait(1), call([this] { starAnimation(); }),               //
                 wait(0.8f), call([this] { addBalloonsToScoreboard(); }),  //
                 wait(1), call([this] { enableTouchAgain(); })));
}

void ScoreboardLayer::addLookItems(Node* panel) {
    Node* holder = Node::create();
    // The looks give their places from this point, (104, 50) in the panel: a button at (30, -70)
    // lands on (134, -20), just below the panel's lower edge.
    holder->setPosition(panelSize.width / 2, 50);
    panel->add(holder);
    addItem(holder, look_.banner, 1);
    characterSprite_ = addItem(holder, look_.character, 100);
    if (characterSprite_) characterSprite_->setFlippedX(look_.isMirrored);
    homeButton_ = addItem(holder, look_.home, 100);
    nextButton_ = addItem(holder, look_.next, 100);
    // Small and dark to show that the board cannot be left yet; enableTouchAgain gives the colour
    // back.
    if (look_.isGreyAtFirst) {
        nextButton_->setScale(0.8f);
        nextButton_->setColor({80, 80, 80});
    }
    if (look_.addLights) (this->*look_.addLights)(panel);
}

float ScoreboardLayer::addStars(Node* panel, int stars) {
    const std::string picture = config()->getScoreboardStarsDisabledUri(scoreboardType_);
    const Size star = Utilities::getSpriteDimensions(picture);
    Node* row = Node::create();
    row->setContentSize(3 * star.width, star.height);
    // A star 50 high puts the row at 200 - 35 = 165, so its upper part stands 15 above the panel.
    row->setPosition((panelSize.width - 3 * star.width) / 2 - look_.starsOffset, panelSize.height - 0.7f * star.height);
    panel->add(row);
    for (int i = 0; i < 3; ++i) {
        // In a row, stars 40 wide have their middles at 20, 60 and 100. A column of 2.32 puts all
        // three at 92.8, and the look's offsets then spread them in height.
        const float place = look_.starColumn > 0 ? look_.starColumn : float(i) + 0.5f;
        Sprite* grey = Utilities::createSprite(picture);
        grey->setPosition(Point{place * star.width, star.height / 2} + look_.starOffsets[i]);
        // The factor runs 1, 0, -1: a rotation of 24 turns the outer stars by 24 and -24 and
        // leaves the middle one upright.
        grey->setRotation(look_.starRotation * float(1 - i));
        row->add(grey);
        // Collects the stars that starAnimation will light. More than 3 earned still gives three,
        // and 0 or less gives none.
        if (i < stars) earnedStars_.push_back(grey);
    }
    return row->position().y;
}

void ScoreboardLayer::addCaption(Node* panel, float starsY, int score) {
    std::string text = kudosInfo_ ? kudosInfo_->caption + "!" : "";
    Utilities::capitalize(text);
    Label* caption = Label::create(text, Fonts::PoppinsSemiBold, float(look_.captionSize));
    // Measured even when the look shows no caption, because the score's place below depends on it.
    const Size size = caption->contentSize();
    if (look_.captionSize > 0) {
        caption->setColor(Utilities::parseHexColor(look_.captionColor));
        caption->setAnchor(0, 0);
        // A larger offset moves the caption down. With the stars at 165 and a caption 30 high, an
        // offset of 51 gives 82 and one of -10 gives 143.
        caption->setPosition((panelSize.width - size.width) / 2, starsY - size.height - look_.captionOffset - 2);
        panel->add(caption);
    }
    if (config()->hasScoreOnScoreBoard(scoreboardType_)) {
        Label* number = WhLabel::createTextLabel(Utilities::itos(score), 20);
        // The score ignores captionOffset: it stands 3 below the place the caption would have with
        // an offset of 0.
        number->setAnchor(0, 0);
        number->setPosition((panelSize.width - number->contentSize().width) / 2,
                            starsY - size.height - number->contentSize().height - 5);
        panel->add(number);
    }
}

Sprite* ScoreboardLayer::createScoreboardButton(float scale) {
    Sprite* button = createScoreboard2Button("common/chrome/buttons/thumb_button.png");
    button->setScale(scale);
    return button;
}

Sprite* ScoreboardLayer::createScoreboard2Button(std::string_view image) {
    return Utilities::createSprite(image);
}

void ScoreboardLayer::removeButtonsGreyscale() {
    if (homeButton_) homeButton_->setTexture(Utilities::getRealWorldObjectUriFromObjId("scoreboard_set1_home"));
    if (nextButton_) nextButton_->setTexture(Utilities::getRealWorldObjectUriFromObjId("scoreboard_set1_next"));
}

void ScoreboardLayer::scoreboardAnimation() {
    run(fadeTo(0.2f, 160));
}

void ScoreboardLayer::starAnimation() {
    const std::string picture = config()->getScoreboardStarsEnabledUri(scoreboardType_);
    for (std::size_t i = 0; i < earnedStars_.size(); ++i) {
        Sprite* grey = earnedStars_[i];
        Sprite* lit = Utilities::createSprite(picture);
        lit->setPosition(grey->position());
        lit->setRotation(grey->rotation());
        lit->setScale(0);
        grey->parent()->add(lit);
        // Each star starts 0.3 seconds after the one before, so the third begins at 0.6, is full
        // size at 0.7 and bursts then. The grey star, where the look hides it, goes just before
        // the lit one grows over it.
        lit->run(sequence(wait(float(i) * 0.3f), call([this, grey] {
                              if (look_.hidesGreyStars) grey->setOpacity(0);
                          }),
                          scaleTo(0.1f, 1), call([this, lit] { particalExplosion(lit); })));
        // Both copies turn at the same speed, 100 degrees a second, so the lit star stays in line
        // with the grey one beneath.
        if (look_.turnsStars)
            for (Sprite* star : {lit, grey}) star->run(forever(rotateBy(0.5f, 50)));
        // Runs beside the sequence above with its own wait of 0.6 seconds a star, so the frames of
        // later stars start well after they have grown.
        if (!look_.litStarFrames.empty())
            lit->run(
                sequence(wait(float(i) * 0.6f), animate(Utilities::numberedFrames(look_.litStarFrames, 1, 35), 0.06f)));
    }
}

void ScoreboardLayer::particalExplosion(Sprite* star) {
    // Looks without candy use the common star burst and skip the rest, including the sound played
    // here.
    if (!look_.throwsCandy) return DomUtils::particalExplosion(star);
    AudioManager::getInstance()->playAudioFromId("effect_sparkle");
    Particles* candies = Particles::explosion(25);
    candies->settings.speed = {-50, 0};
    candies->settings.life = {0.7f, 0};
    candies->settings.duration = 1;
    candies->setTexture(Utilities::format("common/theme/christmas/candy_{0}.png", Utilities::itos(1 + randomBelow(5))));
    // The candies become a child of the star, so their place is given in the star's own
    // coordinates.
    candies->setPosition(star->contentSize().center());
    star->add(candies, 11);
}

// Last step of the opening sequence: lets touches in and shows by colour and movement that the
// board can be left.
void ScoreboardLayer::enableTouchAgain() {
    resumeTouchEventListener();
    if (look_.isGreyAtFirst) {
        DomUtils::pulseEffect(nextButton_);
        nextButton_->setColor(Color3::White);
    }
    // A look without frames ends here, so setting jumps has no effect unless frames is set too.
    if (look_.frames.empty()) return;
    Sprite* character = characterSprite_ ? characterSprite_ : nextButton_;
    // Stops after 500 rounds instead of running forever.
    character->run(animate(Utilities::numberedFrames(look_.frames, 1, 2), look_.frameSeconds, manyTimes));
    // No sideways distance: one hop 20 high that lands where it started.
    if (look_.jumps) character->run(jumpBy(0.6f, {0, 0}, 20, 1));
}

void ScoreboardLayer::registerTouchHandlers() {
    touchListener_ = listenOnBoard(this);
}

// False for a null sprite, which lets callers pass a home button the look does not have. The
// bounding box is in the parent's coordinates, so the touch is converted to those first.
bool ScoreboardLayer::checkIfAnyTouchPointIsInsideSprite(const Node* sprite, const Touches& touches) {
    return sprite && std::any_of(touches.begin(), touches.end(), [sprite](const Touch& touch) {
               return sprite->boundingBox().contains(sprite->parent()->toLocal(touch.location));
           });
}

void ScoreboardLayer::onTouchesBegan(const Touches& touches) {
    // Remembers that this touch began while the board took touches; the end of one that did not is
    // ignored.
    isTouched_ = takesTouches_;
    if (!isTouched_) return;
    Sprite* pressed = nullptr;
    // Without a home button a touch anywhere presses the next button. With one, a touch beside
    // both buttons shrinks neither, yet lifting the finger there still leaves the board.
    if (!homeButton_ || checkIfAnyTouchPointIsInsideSprite(nextButton_, touches))
        pressed = nextButton_;
    else if (checkIfAnyTouchPointIsInsideSprite(homeButton_, touches))
        pressed = homeButton_;
    if (!pressed) return;
    // Kept to undo the press, as the next button may stand at another scale than 1: from 0.8 it
    // shrinks to 0.72 and returns to 0.8. A value above 0 also means that a button is pressed.
    pressedScale_ = pressed->scale();
    pressed->setScale(0.9f * pressedScale_);
}

void ScoreboardLayer::onTouchesMoved(const Touches&) {
    // The finger may slide on to somewhere else.
    if (pressedScale_ <= 0) return;
    // Both buttons get the pressed one's scale, which is right as long as a look with two buttons
    // shows them at the same scale.
    for (Sprite* button : {homeButton_, nextButton_})
        if (button) button->setScale(pressedScale_);
    pressedScale_ = -1;
}

// Clears the flag so that nothing is chosen, then undoes the shrinking. It also runs when a newer
// finger takes over from this one.
void ScoreboardLayer::onTouchesCancelled(const Touches& touches) {
    isTouched_ = false;
    onTouchesMoved(touches);
}

void ScoreboardLayer::onTouchesEnded(const Touches& touches) {
    // Reads and clears the flag in one step, so one touch can leave the board only once.
    if (!std::exchange(isTouched_, false)) return;
    onTouchesMoved(touches);
    // Where the finger lifts decides, not where it went down: sliding from the next button to the
    // home button goes home, and lifting elsewhere goes on.
    if (!checkIfAnyTouchPointIsInsideSprite(homeButton_, touches)) return hide();
    Instrumentation::getInstance()->logEventWithName(
        EventType::click, InstEvent::GetStringFromInstType(EventType::ScoreboardHomeButtonClicked));
    events().send(GameLayer::GameLayerEvent_RaiseGameQuitEvent);
}

}  // namespace WhApp::Quiz
