/*
 * Runs two sequences side by side over the sky: the title at 3.2 s, its sound at 4 s, the home
 * page at 5.5 s.
 */
#include "startup/Splash2Scene.h"

namespace WhApp::Scenes {

void Splash2Scene::buildSplash() {
    Layer* screen = addBackdrop();
    screen->add(getBackgroundSprite());
    addClouds(screen);
    addLogo(screen);
    playBackgroundAudio();
    screen->run(sequence(wait(3.2f), call([this, screen] { addTitle(screen); })));
    screen->run(
        sequence(wait(4), call([this] { playTitleAudio(); }), wait(1.5f), call([this] { disposeSplashScene(); })));
}

}  // namespace WhApp::Scenes
