#include "startup/ExitAppScene.h"

#include "controls/dialogs/AppExitConfirmationDialog.h"

namespace WhApp::Scenes {

ExitAppScene* ExitAppScene::create() {
    return make<ExitAppScene>();
}

bool ExitAppScene::init() {
    if (!BaseScene::init()) return false;
    if (Node* dialog = AppExitConfirmationDialog::create()) add(dialog);
    return true;
}

}  // namespace WhApp::Scenes
