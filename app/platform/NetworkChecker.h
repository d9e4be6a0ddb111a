// Shows a dialog over the page while the device is offline. Its owner asks it regularly.
#pragma once

#include "common/Singleton.h"
#include "common/WhApp.h"

namespace WhApp::Common {

class NetworkChecker : public Singleton<NetworkChecker> {
public:
    static constexpr std::string_view networkDialogSelectorTag = "wh_ensure_network_selector_tag";

    bool handleAsPerNetworkState();
    bool showNoInternetDialog();
    bool disposeNoInternetDialog();
    bool hideNoInternetDialog();  // keeps it for the next time

private:
    friend Singleton;
    NetworkChecker() = default;
};

}  // namespace WhApp::Common
