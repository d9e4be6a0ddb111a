#include "controls/ui/UIElement.h"

#include "common/AppManager.h"
#include "common/AudioManager.h"
#include "common/Navigator.h"
#include "controls/ui/CssClassFactory.h"

namespace WhApp::Controls {

namespace {

void playTarget(const std::string& target) {
    constexpr std::size_t PrefixLength = 15;  // stands for the app's own folder of sounds
    // Targets may come from the server, and end up in a path.
    if (target.size() <= PrefixLength || target.find("..") != target.npos)
        return log("a tile names no sound of the app: " + target);
    AudioManager::getInstance()->playEffect("audio/" + AppManager::appName() + target.substr(PrefixLength));
}

}  // namespace

bool UIElement::init() {
    return initWithColor({255, 255, 255, 0});
}

void UIElement::onTapGesture(Point point) {
    const UINodeData* data = UINodeData::of(this);
    if (!data || !Rect({}, contentSize()).contains(point)) return;
    const auto* tile = dynamic_cast<const TileSchema*>(data->component.templateData.get());
    if (!tile || tile->clicktarget.empty() || tile->clicktarget == "Home") return;
    if (tile->clicktarget.find("ms-audio") != std::string::npos)
        playTarget(tile->clicktarget);
    else
        Navigator::navigateToUri(tile->clicktarget);
}

}  // namespace WhApp::Controls
