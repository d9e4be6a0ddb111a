/*
 * Lays out the whole home screen: background, header, footer and, between them, the tiles that
 * TemplateFactory makes from the data's first component. render() is the way in and calls the
 * create methods, which read the configuration to decide what this app shows. With `shelf_` set,
 * the same screen serves a page below home: the header gets a shelf title and a back button, and
 * the footer stays empty. Presses leave through ProtocolHandler or Navigator, mostly as URIs.
 */
#include "page/HomeTilesViewBlock.h"

#include "common/AppConstants.h"
#include "common/AppManager.h"
#include "common/AppProfiler.h"
#include "common/Navigator.h"
#include "common/ProtocolHandler.h"
#include "common/Utilities.h"
#include "controls/dialogs/WhButton.h"
#include "controls/dialogs/WhLabel.h"
#include "controls/interactive/ColorPicker.h"
#include "controls/interactive/TouchableSprite.h"
#include "controls/ui/DomUtils.h"
#include "controls/ui/TemplateFactory.h"
#include "services/ConfigurationBase.h"
#include "services/ResourceLoader.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Page {

namespace {

// The tiles get what these two leave: on a screen 320 high that is 320 - 60 - 75 = 185.
constexpr float HeaderHeight = 60, FooterHeight = 75;
constexpr float SecondsPerFrame = 0.75f;
// The header lies above the footer, and both lie above the effects and the secondary background.
constexpr int HeaderZ = 100, FooterZ = 20, EffectsZ = 10;

// A picture in a box of its own size, ready to be stacked in a row.
div* boxed(Node* picture) {
    div* box = div::create(picture->contentSize());
    box->addChildInCenter(picture);
    return box;
}

}  // namespace

// Data that isn't a list, or is an empty one, still gives a screen with background and header, so
// the child isn't left without the buttons.
Node* HomeTilesViewBlock::render(const ViewData& data) {
    Size visible = Utilities::getVisibleSize();
    div* screen = div::create(visible);
    screen->setPosition(visible.center());
    add(screen);
    screen->add(createBackground());

    div* header = createPageHeader();
    header->setZ(HeaderZ);
    screen->addChildToTop(header);

    bool isSkillBased = config()->isSkillBasedHomepage();
    float footerHeight = 0;
    if (!isSkillBased) {
        // A skill-based page has no footer, and its tiles get that height too. A shelf has an
        // empty one, which keeps its tiles where the home page has them.
        div* footer = shelf_ ? div::create({visible.width, FooterHeight}) : createPageFooter();
        footerHeight = footer->contentSize().height;
        footer->setZ(FooterZ);
        screen->addChildToBottom(footer);
    }

    auto list = std::dynamic_pointer_cast<const ListViewData>(data);
    if (list && !list->components.empty()) {
        div* content = div::create({visible.width, visible.height - HeaderHeight - footerHeight});
        // Only the first component is used. If no template can be made from it, the box stays
        // empty but keeps its place.
        if (Node* tiles = TemplateFactory::Load(list->components.front())) content->addChildInCenter(tiles);
        screen->addChildToTop(content);
        // Replaces the place that addChildToTop() has just given, so it must come after it. On a
        // screen 320 high the middle lies at about 178, a little above the screen's own.
        if (isSkillBased) content->setPosition(visible.width / 2, visible.height / 1.8f);
    }
    AppProfiler::getInstance()->markE("AppInit");

    std::string second = config()->getHomepagSecondaryBackgroundUri();
    if (config()->hasSecondaryBgOnHomepage() && !second.empty()) {
        Sprite* picture = PotpourriSprite::create(second);
        picture->setPosition(visible.center());
        screen->add(picture, EffectsZ);
    }
    return this;
}

Node* HomeTilesViewBlock::createBackground() {
    // A shelf without a picture of its own falls back to the home page's background.
    const bool hasItsOwn = shelf_ && !shelf_->background.empty();
    Sprite* background = PotpourriSprite::create(hasItsOwn ? shelf_->background : config()->getHomepagBackgroundUri());
    // Anchored at the lower left corner, so the enlarged picture grows to the right and upwards
    // and leaves no gap on the left.
    background->setAnchor(0, 0);
    // Very wide screens see more than the picture has.
    float width = background->contentSize().width;
    // Enlarges but never shrinks: a picture 600 wide on a screen 720 wide gets 1.2, one 800 wide
    // stays at 1. The test for the width avoids dividing by zero when the picture has no size.
    if (width > 0) background->setScale(std::max(1.f, Utilities::getVisibleSize().width / width));
    animateBgChromeObjects(background);
    if (config()->isFireFliesEffectEnabledOnHomepage())
        DomUtils::addFireFlyAnimation(background, AssetStore::Image_Common_firefly);
    if (config()->isFloatingDropsEffectEnabledOnHomepage())
        DomUtils::addFloatingDropsAnimation(background, "app/common/dot_{0}.png", 3);
    if (config()->isChristmasThemeEnabledOnHomepage()) {
        Frames lights{"app/background_christmas/hanging_lights_1.png", "app/background_christmas/hanging_lights_2.png"};
        Sprite* garland = Utilities::createSprite(lights.front().path);
        garland->setPosition(Utilities::getWinCenter());
        // A child of the background, like the other effects here, so it is enlarged along with the
        // picture.
        background->add(garland, EffectsZ);
        garland->run(forever(animate(lights, SecondsPerFrame)));
    }
    return background;
}

div* HomeTilesViewBlock::createPageHeader() {
    bool isSkillBased = config()->isSkillBasedHomepage();
    div* header = div::create({Utilities::getVisibleSize().width, HeaderHeight});
    header->setItemMargin(10, 2);
    header->setPadding(config()->getHomePageHeaderPaddingTop(), 10, 0,
                       isSkillBased && ResourceLoader::isEnMarket() ? 0 : 10);

    // A shelf's title and back button take the place of the app's title and, further down, of the
    // logo. The other buttons depend on the configuration alone and appear on both kinds of page.
    if (shelf_) {
        header->addChildInCenter(createShelfTitle());
        header->addChildToLeft(createBackButton());
    } else if (config()->hasAppTitleOnHomePage()) {
        div* title = createPageTitle();
        if (isSkillBased)
            header->addChildToLeft(title);
        else
            header->addChildInCenter(title);
    }
    if (config()->isStoryEnabled())
        header->addChildToRight(isSkillBased ? Utilities::createStickerButton(AssetStore::Image_Common_Sticker_Button2)
                                             : Utilities::createStickerButton());
    if (config()->hasParentsControl())
        header->addChildToRight(Utilities::createParentsControlButton(
            isSkillBased ? std::string(AssetStore::Image_Common_Parents_Button2) : config()->getParentsButtonUrl()));
    if (!shelf_ && config()->hasWHLogoOnHomePage()) header->addChildToLeft(boxed(Utilities::createWHLogoButton()));
    if (config()->hasSocialShareOnHomePage()) {
        div* share = boxed(Utilities::createSprite("app/common/share_icon.png"));
        share->setDivTouchEffect(DivTouchEffect::Button);
        share->onClick([this] { navigateToUriCallback(ProtocolHandler::HomePageSocialMediaShare); });
        header->addChildToLeft(share);
    }
    if (config()->hasShareAppControlSupport()) header->addChildToRight(Utilities::createShareButton());
    return header;
}

// The title is a picture only for English and if the app has one. Otherwise it is made of up to
// two lines of text, whose keys end in the app's name.
div* HomeTilesViewBlock::createPageTitle() {
    bool isSkillBased = config()->isSkillBasedHomepage();
    div* title = div::create({isSkillBased ? 120.f : 150.f, HeaderHeight});
    if (ResourceLoader::isEnMarket() && config()->hasImageTitleOnHomePage()) {
        title->addChildInCenter(Utilities::createSprite(AssetStore::Image_App_HomePage_logo));
        return title;
    }
    auto addPart = [&](std::string_view part, std::string_view color) -> Label* {
        const std::string text = ResourceLoader::getInstance()->getLocString(std::string(part) + AppManager::appName());
        // Not every app needs two parts. A missing one gives null, and the other then keeps the
        // place it was given.
        if (text.empty()) return nullptr;
        Label* label = WhLabel::createTitleLabel(Utilities::inCapitals(text), 20);
        label->setColor(Utilities::parseHexColor(color));
        if (isSkillBased)
            title->addChildToLeft(label);
        else
            title->addChildInCenter(label);
        return label;
    };
    Label* first = addPart("apptitle_part1_", ColorPicker::YELLOW);
    Label* second = addPart("apptitle_part2_", ColorPicker::MAGENTA);
    if (first && second) {
        first->setPosition(first->position() + Point{0, 11});
        second->setPosition(isSkillBased ? first->position().x : second->position().x, second->position().y - 11);
    }
    return title;
}

// Reads `shelf_` without checking it, so it may be called only when there is a shelf, as
// createPageHeader() does.
div* HomeTilesViewBlock::createShelfTitle() const {
    // An empty box rather than null, as the caller adds the result to the header in any case.
    if (shelf_->title.empty()) return div::create();
    div* title = boxed(Utilities::createSprite("app/common/shelf_title.png"));
    Label* text = WhLabel::createBoldTextLabel(ResourceLoader::getInstance()->getLocString(shelf_->title), 14);
    text->setColor(Color3::Black);
    title->addChildInCenter(text);
    return title;
}

Node* HomeTilesViewBlock::createBackButton() {
    return boxed(WhButton::createButton("backButton", "app/common/shelf_back_button.png", [] {
        // With nothing beneath the page, going back would end the app.
        Navigator::isHome() ? Navigator::navigateToHome() : Navigator::navigateBack();
    }));
}

div* HomeTilesViewBlock::createPageFooter() {
    Size size{Utilities::getVisibleSize().width, FooterHeight};
    div* row = div::create(size);
    if (config()->hasQuizTimeButtonOnHomepage()) {
        if (config()->hasAnimatedQuizTimeButtonOnHomepage()) {
            auto* button = TouchableSprite::create(
                [this](auto*, Press press) {
                    // The callback gets other phases of a press as well; acting on the end alone
                    // opens the page once.
                    if (press == Press::Ended) navigateToUriCallback("appprotocol://page?id=PlayGroundPage&type=play");
                },
                true, SpriteTouchEffect::Jelly);
            button->setTexture(AssetStore::Image_Common_HomeBigPlay_Button2);
            row->addChildInCenter(button);
            // Shifts the place that addChildInCenter() has set, so it has to follow that call.
            button->setPosition(button->position() - Point{0, 5});
            DomUtils::toAndFroEffect(button);
            animateQuizTimeButton(button);
        } else {
            row->addChildInCenter(WhButton::createButtonWithLayer("play", AssetStore::Image_Common_HomeBigPlay_Button,
                                                                  ProtocolHandler::PlayNow));
        }
    }
    if (config()->hasMoreAppsButtonOnHomepage()) addMoreAppsButton(row);
    div* footer = div::create(size);
    footer->addChildToBottom(row);
    return footer;
}

Node* HomeTilesViewBlock::createTheBigPlayButton() {
    return WhButton::createButtonWithLayer("play", AssetStore::Image_Common_PlayButton_Background,
                                           ProtocolHandler::PlayNow);
}

Node* HomeTilesViewBlock::createMoreAppsButton() {
    auto* button = TouchableSprite::create(
        [](auto*, Press press) {
            if (press == Press::Ended)
                ProtocolHandler::getInstance()->execute(std::string(ProtocolHandler::HomePageMoreApps));
        },
        true, SpriteTouchEffect::Jelly);
    const std::string image = config()->moreAppsButtonImgUri();
    // The view points into the local `image`, so `image` must live until setTexture() has
    // returned.
    button->setTexture(image.empty() ? AssetStore::Image_Common_moreGames : std::string_view(image));
    DomUtils::pendulamEffect(button, 3, 3);
    return button;
}

void HomeTilesViewBlock::addMoreAppsButton(div* footer) {
    Node* button = createMoreAppsButton();
    footer->addChildToRightBottom(button);
    // Moves the button 40 to the left of the corner. For Quillhaven the 40 is added again, so it
    // ends up where the row put it; Brindlefen's is smaller and 7 lower.
    Point place = button->position() - Point{40, 0};
    std::string app = AppManager::appName();
    if (app == RegisteredApps::Brindlefen) {
        button->setScale(0.8f);
        place.y -= 7;
    } else if (app == RegisteredApps::Quillhaven) {
        place.x += 40;
    }
    button->setPosition(place);
    // The animation's frames are the standard pictures and would replace one that the
    // configuration chose.
    if (config()->moreAppsButtonImgUri().empty()) animateMoreAppsButton(button);
}

void HomeTilesViewBlock::navigateToUriCallback(std::string_view uri) {
    ProtocolHandler::getInstance()->execute(std::string(uri));
}

void HomeTilesViewBlock::animateQuizTimeButton(Node* button) {
    const char* rest = "common/chrome/buttons/quiz_time_button_1.png";
    // One frame in four differs, so the button rests for three quarters of each round.
    button->run(forever(animate({"common/chrome/buttons/quiz_time_button_2.png", rest, rest, rest}, SecondsPerFrame)));
}

void HomeTilesViewBlock::animateMoreAppsButton(Node* button) {
    const char* rest = "common/chrome/buttons/more_games_button_1.png";
    button->run(forever(animate({rest, rest, rest, "common/chrome/buttons/more_games_button_2.png"}, SecondsPerFrame)));
}

// Finds the moving parts by the selectors that the background scene gave its nodes. A scene
// without them simply stays still, so this can be called for any background.
void HomeTilesViewBlock::animateBgChromeObjects(const Node* background) {
    auto forEach = [background](std::string_view selector, auto move) {
        for (Node* node : DomUtils::querySelectorAll(background, selector)) move(node);
    };
    // Only the first wave moves, whereas forEach() moves every node that matches.
    if (Node* wave = DomUtils::querySelector(background, "rws189_sea_wave")) DomUtils::upDownEffect(wave, 1, 4);
    // The three kinds of jellyfish get different numbers so that they don't all move alike.
    forEach("rws189_jelly_fish_1", [](Node* node) { DomUtils::upDownEffect(node, 1.2f, 3); });
    forEach("rws189_jelly_fish_2", [](Node* node) { DomUtils::upDownEffect(node, 1.4f, 3); });
    forEach("rws189_jelly_fish_3", [](Node* node) { DomUtils::upDownEffect(node, 1.5f, 4); });
    forEach("rws189_bubble", [](Node* node) { DomUtils::boxMotion(node); });
    forEach("rws197_cloud_1", [](Node* node) { DomUtils::floatForeverMotion(node); });
    forEach("rws197_cloud_2", [](Node* node) { DomUtils::floatForeverMotion(node); });
    forEach("rws197_roadlight_1", [](Node* node) {
        node->run(forever(
            animate({"common/scenes/scene197/rws197_roadlight_1.png", "common/scenes/scene197/rws197_roadlight_2.png"},
                    SecondsPerFrame)));
    });
}

}  // namespace WhApp::Page
