#include "page/HomePageLayer.h"

#include "common/AppConstants.h"
#include "common/AppManager.h"
#include "common/Utilities.h"
#include "controls/ui/DomUtils.h"
#include "page/HomePageLayerController.h"
#include "platform/WhAd.h"
#include "quiz/framework/QuizFactory.h"
#include "services/ConfigurationBase.h"

namespace WhApp::Page {

namespace {

const PageRow layer{"VaveZoz.HomePageLayer", [](const std::string&) { return make<HomePageLayer>(); }};

// The apps whose home page looks like this one's.
constexpr std::string_view homePages[] = {
    RegisteredApps::Bramblewick, RegisteredApps::Tallycove,  RegisteredApps::Brindlefen, RegisteredApps::Thistlebay,
    RegisteredApps::Oakumbra,    RegisteredApps::Quillhaven, RegisteredApps::Ferncastle, RegisteredApps::Duskmeadow,
    RegisteredApps::Ashlingford, RegisteredApps::Hobthorne,  RegisteredApps::Yarrowick,  RegisteredApps::Ivyreach,
    RegisteredApps::Tansywold,   RegisteredApps::Sloebridge};

constexpr int PageZ = 1000;

}  // namespace

bool HomePageLayer::load(const std::string& uri) {
    if (std::none_of(std::begin(homePages), std::end(homePages), [&](auto name) { return uri.find(name) != uri.npos; }))
        return false;
    controller_ = std::make_unique<HomePageLayerController>(Utilities::getArgMap(uri)["id"]);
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
    if (panelAd_ || !config()->hasPlatformPanelAdSupport()) return;
    panelAd_ = WhAd::create("WHAdId_HomePage_Panel");
    add(panelAd_, Topmost);
}

void HomePageLayer::showPanelAd() {
    if (panelAd_) panelAd_->show();
}

void HomePageLayer::disposePanelAd() {
    if (!panelAd_) return;
    panelAd_->hide();
    std::exchange(panelAd_, nullptr)->remove();
}

}  // namespace WhApp::Page
