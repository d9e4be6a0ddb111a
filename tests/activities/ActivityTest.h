// A small package with plain pictures, on a screen 668 points wide: scenes are shifted by 50.
#pragma once

#include "controls/ui/DomUtils.h"
#include "tests/support/fingers.h"
#include "tests/support/package.h"

// Prepares a small stage with a few pictures for the tests built on it, and looks up what stands
// there by selector. The constructor ships the pictures first and only then empties the sound
// history and starts the log. The destructor stops the log again, because that switch lies outside
// the fixture.
struct ActivityTest : PackageTest, testing_support::Fingers {
    ActivityTest() {
        engine::stage().setFrameSize({1336, 640});
        engine::stage().setContentScale(1);
        shipPicture("box.png", 40, 20);
        for (const char* frame : {"1.png", "2.png", "3.png"}) shipPicture(frame, 40, 20);
        engine::audio().takeHistory();
        engine::keepLog(true);
    }
    ~ActivityTest() override { engine::keepLog(false); }

    void shipPicture(const std::string& path, int width, int height) {
        ship(path, engine::Image::create(width, height));
    }

    template <class Thing>
    static Thing* onStage(Thing* thing) {
        engine::Scene* scene = engine::Scene::create();
        scene->add(thing);
        engine::stage().replaceScene(scene);
        engine::stage().step();
        return thing;
    }
    static engine::Node* find(std::string_view selector) {
        return WhApp::DomUtils::querySelector(engine::stage().scene(), selector);
    }
    static bool shows(std::string_view selector, std::string_view picture) {
        auto* sprite = dynamic_cast<engine::Sprite*>(find(selector));
        // The comparison is by texture identity, so it relies on two sprites made from one picture
        // sharing a texture.
        return sprite && sprite->texture() == engine::Sprite::create(picture)->texture();
    }
    static int timesIn(std::string_view text, std::string_view part) {
        int times = 0;
        // The search resumes one character on, so overlapping finds count too: "aa" is in "aaa"
        // twice.
        for (auto at = text.find(part); at != text.npos; at = text.find(part, at + 1)) ++times;
        return times;
    }
};
