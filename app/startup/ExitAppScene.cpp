/*
 * Shows the exit confirmation dialog on a page of its own, listed as "exitAppScreen"; init still
 * succeeds when create returns no dialog.
 */
#include "startup/ExitAppScene.h"

#include "controls/dialogs/AppExitConfirmationDialog.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Scenes {

static const PageRow exitScreen{"exitAppScreen", [](const std::string&) { return ExitAppScene::create(); }};

ExitAppScene* ExitAppScene::create() {
    return make<ExitAppScene>();
}

bool ExitAppScene::init() {
    if (!BaseScene::init()) return false;
    if (Node* dialog = AppExitConfirmationDialog::create()) add(dialog);
    return true;
}

}  // namespace WhApp::Scenes
