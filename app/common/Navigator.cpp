#include "common/Navigator.h"

#include "common/AppConstants.h"
#include "common/AppManager.h"
#include "common/AudioManager.h"
#include "common/BigFactory.h"
#include "common/TransitionUtils.h"
#include "common/Url.h"
#include "common/Utilities.h"
#include "controls/dialogs/WhLabel.h"
#include "platform/Instrumentation.h"
#include "services/ConfigurationBase.h"
#include "social/FacebookManager.h"

namespace WhApp::Services {

namespace {

void trace(std::string_view function) {
    logDetail("WhLog::Navigator::" + std::string(function));
}

void reportPageChange(const std::string& uri) {
    Instrumentation* analytics = AppManager::get()->getInstMgr();
    if (stage().scene()) analytics->logEvent(EventType::pageout);
    analytics->logEventWithContext(EventType::pagein, uri);
}

// On builds that aren't ready for release: how many settings say so.
void addNotReadyToShipHeader(Scene* scene) {
    const int count = config()->isReadyToShip();
    if (count < 1) return;
    constexpr Point place{22, 62};
    DrawNode* dot = DrawNode::create();
    dot->drawDot(place, 12, Color4(255, 0, 0, 200));
    Label* label = WhLabel::createBoldTextLabel(Utilities::itos(count), 20);
    label->setPosition(place);
    dot->add(label);
    scene->add(dot, Node::Topmost - 1);
}

// On builds that show test ads: where the banner comes.
void addTestAdStrip(Scene* scene) {
    if (!config()->showTestAdStrip()) return;
    const Size screen = stage().visibleSize();
    DrawNode* strip = DrawNode::create();
    strip->drawSolidRect({}, {screen.width, 48}, Color4(255, 255, 255, 200));
    strip->setPosition(0, screen.height - 48);
    scene->add(strip);
}

// The way back with this page at its end.
std::vector<std::string> wayTo(const std::string& uri, std::vector<std::string> way) {
    if (uri.find("id=splashscreen") != uri.npos) return way;
    way.erase(std::find(way.begin(), way.end(), uri), way.end());
    way.push_back(uri);
    return way;
}

// Replaces the scene, unless that is being left already. A page that can't be built changes nothing: the present one
// goes on. The URI is a copy, since the caller's may be an entry of the stack or the current one.
bool showPage(const std::string uri, std::vector<std::string> way) {
    if (stage().isChangingScene()) return false;
    logDetail("APP_PROTOCOL: " + uri);
    PlatformServices* page = PlatformServices::getInstance();
    const PageState old = *page;
    page->currentUri = uri;
    page->navStack = std::move(way);
    page->backkeyPriorities = std::make_shared<std::vector<int>>(1, Navigator::MaxBackkeyListenerPriority);
    reportPageChange(uri);  // first: what the page reports while it is built belongs to it
    Scene* scene = Navigator::getSceneFromUri(uri);
    if (!scene) {
        log("There is no page for " + uri);
        static_cast<PageState&>(*page) = old;
        if (old.currentUri.empty()) return false;
        // A game may have taken itself off the way back already, to make room for the next one.
        page->navStack = wayTo(old.currentUri, old.navStack);
        reportPageChange(old.currentUri);
        return false;
    }
    page->navigated = true;
    if (page->currentPageRoot == old.currentPageRoot) page->currentPageRoot = nullptr;

    if (stage().scene()) AudioManager::getInstance()->stopAllAudio();
    stage().replaceScene(scene);
    AppManager::updatePageViewCount();
    if (FacebookManagerBase* social = AppManager::get()->getFacebookManagerInstance()) social->registerEvents(scene);
    addNotReadyToShipHeader(scene);
    addTestAdStrip(scene);
    return true;
}

// To another page, or to the one before with `replaceTop`.
bool goTo(const std::string& uri, bool replaceTop) {
    std::vector<std::string> way = Navigator::navStack();
    if (replaceTop && !way.empty()) way.pop_back();
    if (way.empty()) way.push_back(config()->getHomePageUri());  // for a link that comes during the goodbye
    if (way.size() % 10 == 9) textures().dropAll();              // a long way has shown many pictures
    return showPage(uri, wayTo(uri, std::move(way)));
}

std::optional<LayerTransitionEffect> transitionNamed(std::string_view name) {
    using enum LayerTransitionEffect;
    if (name == "flyInLeft") return FlyInFromRight;  // leftwards
    if (name == "flyIn_Top") return FlyInFromTop;
    if (name == "jumpInBottom") return JumpInFromBottom;
    if (name == "flyIn_Bottom") return FlyInFromBottom;
    if (name == "flyFadeInBottom") return FadeInFromBelow;
    return {};
}

}  // namespace

std::vector<std::string>& Navigator::navStack() {
    return PlatformServices::getInstance()->navStack;
}

void Navigator::navigateToUri(const std::string& uri) {
    navigateToUri(uri, false);
}

void Navigator::navigateToUri(const std::string& uri, bool replaceTop) {
    trace("navigateToUri");
    if (isLayerUri(uri))
        navigateToLayer(uri);
    else
        goTo(uri, replaceTop);
}

void Navigator::navigateToUriImpl(const std::string& uri) {
    showPage(uri, navStack());
}

void Navigator::navigateToPage(Pages page) {
    if (page == Pages::StickerBoard) navigateToUri("appprotocol://page?id=stickerboard");
}

void Navigator::navigateToScene(const std::string& sceneId) {
    navigateToUri("appprotocol://scene/?id=" + sceneId);
}

Scene* Navigator::getSceneFromUri(const std::string& uri) {
    const std::string id = Url::getParam(uri, "id");
    return BigFactory::getInstance()->createScene(id == config()->appName() ? std::string(PageName::HomePage) : id,
                                                  uri);
}

Node* Navigator::getLayerFromUri(const std::string& uri) {
    return BigFactory::getInstance()->createLayer(uri);
}

bool Navigator::navigateToLayer(const std::string& uri) {
    trace("navigateToLayer");
    Scene* scene = stage().scene();
    if (!isLayerUri(uri) || !scene) return false;
    Node* layer = getLayerFromUri(uri);
    if (!layer) {
        log("There is no layer for " + uri);
        return false;
    }
    const Url url(uri);
    if (const auto effect = transitionNamed(url.getParam("transition")))
        TransitionUtils::AddLayerWithTransitionEffect(scene, layer, *effect, Node::Topmost);
    else
        scene->add(layer);
    AppManager::get()->getInstMgr()->logEventWithName(EventType::showFlyout, url.getParam("id"));
    return true;
}

bool Navigator::navigateBack() {
    trace("navigateBack");
    if (stage().isChangingScene()) return false;
    if (isHome()) {
        quitApp();
        return false;
    }
    // A page that can't be built again is passed over.
    while (!isHome() && !goTo(navStack()[navStack().size() - 2], true)) navStack().erase(navStack().end() - 2);
    return true;
}

void Navigator::reloadCurrentPage() {
    if (!navStack().empty()) navigateToUri(navStack().back());
}

void Navigator::popNavStack() {
    if (!navStack().empty()) navStack().pop_back();
}

bool Navigator::navigateToHome() {
    trace("navigateToHome");
    const std::string home = config()->getHomePageUri();
    return showPage(home, {home}) && AppManager::get()->triggerFirstPageLoadEvent();
}

void Navigator::navigateToStoryPage() {
    trace("navigateToStoryPage");
    const std::string story = "appprotocol://scene/?id=storypage";
    if (showPage(story, {story})) AppManager::get()->triggerFirstPageLoadEvent();
}

void Navigator::navigateToSplashScreen() {
    // A setting may name a splash that this version doesn't have.
    if (!showPage("appprotocol://scene/?id=splashscreen", navStack())) navigateToHome();
}

void Navigator::navigateToExitAppScreen() {
    trace("navigateToExitAppScreen");
    if (!navStack().empty()) showPage("appprotocol://scene/?id=exitAppScreen", {});
}

void Navigator::quitApp() {
    stage().enterBackground();
    stage().quit();
}

bool Navigator::isLayerUri(std::string_view uri) {
    return uri.find("appprotocol://layer") != uri.npos;
}

bool Navigator::isHome() {
    return navStack().size() < 2;
}

bool Navigator::isHomeUri(std::string_view uri) {
    return uri == config()->getHomePageUri();
}

int Navigator::useAndGetCurrentBackkeyPriority() {
    const int priority = getCurrentBackkeyPriority() - 1;
    PlatformServices::getInstance()->backkeyPriorities->push_back(priority);
    logDetail("currentBackkeyListenerPriority " + Utilities::itos(priority));
    return priority;
}

}  // namespace WhApp::Services
