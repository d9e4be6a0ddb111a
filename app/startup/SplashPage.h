// The first page of every start, which is one of five splash scenes.
#pragma once

namespace WhApp::Scenes {

// With `BigFactory`. The settings say which scene it is; a type that isn't known gives no page.
void registerSplashPage();

}  // namespace WhApp::Scenes
