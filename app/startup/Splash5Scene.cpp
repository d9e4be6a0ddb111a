/*
 * Strings the whole splash on one sequence: film and sound, then the voice, the splash picture and
 * the home page.
 */
#include "startup/Splash5Scene.h"

#include "common/AudioManager.h"
#include "common/Speech.h"
#include "common/Utilities.h"

namespace WhApp::Scenes {

void Splash5Scene::buildSplash() {
    run(sequence(noise("app/splash_animation.mp3"), call([this] { playAnimation(); }), wait(4),
                 say("app/splash_voice.mp3"), call([this] { loadSplash(); }), wait(3),
                 call([this] { disposeSplashScene(); })));
}

void Splash5Scene::playAnimation() {
    Frames frames = Utilities::numberedFrames("app/homepage_animation_frames/{0}.png", 1, 37);
    // Index 13 is picture 14, as the numbers start at 1; with its four copies it stands for 5 x
    // 0.1 = 0.5 s.
    frames.insert(frames.begin() + 14, 4, Frame(frames[13]));  // the film rests for a moment
    Sprite* film = Utilities::createSprite(frames.front().path);
    film->setPosition(stage().center());
    film->run(animate(std::move(frames), 0.1f));
    add(film);
}

void Splash5Scene::loadSplash() {
    Sprite* splash = Utilities::createSprite("app/splash.png");
    splash->setPosition(stage().center());
    splash->setOpacity(0);
    // Takes 3 s in all, the same as the last wait in buildSplash; change them together.
    splash->run(sequence(fadeIn(1), wait(1), fadeOut(1)));
    add(splash);
}

}  // namespace WhApp::Scenes
