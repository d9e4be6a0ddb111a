// Shows a dialog over the page while the device is offline. Its owner asks it regularly.
#pragma once

#include "common/Singleton.h"
#include "controls/ui/div.h"

namespace WhApp::Common {

class NetworkChecker : public Singleton<NetworkChecker> {
public:
    static constexpr std::string_view networkDialogSelectorTag = "wh_ensure_network_selector_tag";

    bool handleAsPerNetworkState();
    bool showNoInternetDialog() { return showNoInternetDialogImpl(); }
    bool disposeNoInternetDialog();

    bool disposeNoInternetDialogImpl();  // false when none is shown
    bool hideNoInternetDialogImpl();     // keeps it for the next time; false when there is none
    bool showNoInternetDialogImpl();
    static Controls::div* createNoInternetDialogImpl();

private:
    friend Singleton;
    NetworkChecker() = default;
};

}  // namespace WhApp::Common
