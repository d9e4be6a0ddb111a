/*
 * Hosts a page whose content a controller builds from data. load() picks the controller by words
 * in the URI, keeps it in `controller_` and adds its root node to the layer. Each time the layer
 * enters, it makes sure of the panel ad and shows it.
 */
#include "page/HomePageLayer.h"

#include "common/AppConstants.h"
#include "common/AppManager.h"
#include "common/Utilities.h"
#include "controls/ui/DomUtils.h"
#include "controls/ui/PageControllers.h"
#include "page/HomePageLayerController.h"
#include "quiz/framework/QuizFactory.h"
#include "services/ConfigurationBase.h"

namespace WhApp::Page {

namespace {

// Registers the layer under its page name. The factory ignores its argument, as the URI arrives
// later through load().
const PageRow layer{"VaveZoz.HomePageLayer", [](const std::string&) { return make<HomePageLayer>(); }};

// The apps whose home page looks like this one's.
constexpr std::string_view homePages[] = {
    RegisteredApps::Bramblewick, RegisteredApps::Tallycove,  RegisteredApps::Brindlefen, RegisteredApps::Thistlebay,
    RegisteredApps::Oakumbra,    RegisteredApps::Quillhaven, RegisteredApps::Ferncastle, RegisteredApps::Duskmeadow,
    RegisteredApps::Ashlingford, RegisteredApps::Hobthorne,  RegisteredApps::Yarrowick,  RegisteredApps::Ivyreach,
    RegisteredApps::Tansywold,   RegisteredApps::Sloebridge};

constexpr int PageZ = 1000;

std::unique_ptr<ControllerBase> createController(const std::string& uri) {
    // Looks for the word anywhere in the URI, parameter values included, so the order of the tests
    // below decides. A URI with both "ChartPage" and an app's name gets the chart controller.
    const auto names = [&](std::string_view word) { return uri.find(word) != uri.npos; };
    auto arguments = Utilities::getArgMap(uri);
    if (names("ChartPage")) return std::make_unique<ChartPageController>(arguments["id"]);
    if (names("RhymePage")) return std::make_unique<RhymePageController>(arguments["rhymeid"]);
    if (std::ranges::any_of(homePages, names)) return std::make_unique<HomePageLayerController>(arguments["id"]);
    return std::make_unique<PageController>(arguments["id"]);
}

}  // namespace

bool HomePageLayer::load(const std::string& uri) {
    controller_ = createController(uri);
    add(controller_->getRoot(), PageZ);
    return true;
}

void HomePageLayer::onEnter() {
    BaseLayer::onEnter();
    createPanelAd();
    showPanelAd();
}

void HomePageLayer::dispose() {
    DomUtils::removeChildenRecursive(this);
}

void HomePageLayer::createPanelAd() {
    // onEnter() can run more than once, so an ad that is already there is kept.
    if (!panelAd_ && config()->hasPlatformPanelAdSupport()) panelAd_.create(this, "WHAdId_HomePage_Panel");
}

}  // namespace WhApp::Page
