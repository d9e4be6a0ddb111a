/*
 * Adds a drifting mountain range and a strip of grass between the clouds and the logo, and leaves
 * title, sound and ending to the inherited timeline.
 */
#include "startup/Splash3Scene.h"

#include "common/Utilities.h"
#include "controls/ui/div.h"

namespace WhApp::Scenes {

void Splash3Scene::buildSplash() {
    Layer* screen = addBackdrop();
    screen->add(getBackgroundSprite());
    addClouds(screen);
    screen->add(getMountains());
    screen->add(getGrassStrip());
    addLogo(screen);
    startTimeline(screen);
}

// A range of two kinds of mountains in any order, which passes by and fades.
Node* Splash3Scene::getMountains() {
    constexpr int Count = 20;
    constexpr std::string_view image = "app/common/splash/splash_mountain_{0}.png";
    const Size first = Utilities::getSpriteDimensions(Utilities::format(image, "0"));
    const Point start{stage().center().x, 30};

    Sprite* range = Sprite::create();
    range->setContentSize({Count * first.width / 2, first.height});
    // The pictures are children of range, so the fade in driftAway reaches them only if opacity
    // cascades.
    range->setOpacityCascades(true);
    range->setPosition(start);
    int x = 0;
    for (int i = 0; i < Count; ++i) {
        Sprite* mountain = Utilities::createSprite(
            Utilities::format(image, Utilities::itos(Utilities::getRandomNumberWithinRange(0, 2))));
        // Each centre lies half a picture further on, so neighbours overlap by half: pictures 200
        // wide stand at 100, 200 and so on to 2000, the width set for range.
        x = int(float(x) + mountain->contentSize().width / 2);
        mountain->setPosition(float(x), first.height / 2);
        // The order alternates between 100 and 101, which puts every second mountain in front of
        // its neighbours.
        range->add(mountain, 100 + i % 2);
    }
    range->run(driftAway({-100, start.y}));
    return range;
}

Node* Splash3Scene::getGrassStrip() {
    constexpr std::string_view image = "app/common/splash/splash_grass.png";
    const Size tuft = Utilities::getSpriteDimensions(image);
    div* strip = div::create({3 * tuft.width, tuft.height});
    for (int i = 0; i < 3; ++i) strip->addChildToLeft(Utilities::createSprite(image));
    strip->setPosition(0, tuft.height / 2);
    strip->run(moveTo(5, {-100, tuft.height / 2}));
    return strip;
}

}  // namespace WhApp::Scenes
