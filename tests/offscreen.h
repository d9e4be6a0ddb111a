// For tests of what is drawn: a window that nobody sees, one pixel to a point, and a scene on it.
#pragma once

#include "engine/engine.h"

#include <GLES2/gl2.h>
#include <gtest/gtest.h>

#include <ostream>

namespace engine {

inline void PrintTo(const Color4& c, std::ostream* out) {
    *out << '(' << int(c.r) << ", " << int(c.g) << ", " << int(c.b) << ", " << int(c.a) << ')';
}
inline void PrintTo(const Size& size, std::ostream* out) {
    *out << size.width << " x " << size.height;
}

}  // namespace engine

class Offscreen : public testing::Test {
protected:
    static constexpr engine::Color4 Black{0, 0, 0, 255};
    static constexpr engine::Color4 White{255, 255, 255, 255};

    explicit Offscreen(float contentScale = 1) : contentScale_(engine::stage().contentScale()) {
        auto& stage = engine::stage();
        stage.reset();
        EXPECT_TRUE(stage.openWindow({"", {568, 320}, false}));
        stage.setContentScale(contentScale);
        scene = engine::Scene::create();
        stage.replaceScene(scene);
        stage.step();
    }
    ~Offscreen() override {
        scene = nullptr;
        engine::stage().reset();
        engine::stage().closeWindow();
        engine::stage().setContentScale(contentScale_);
    }

    // What the screen shows now at a point of the world.
    static engine::Color4 shown(engine::Point at) { return pixel(engine::stage().takePicture(), at); }
    static engine::Color4 pixel(const engine::Image* picture, engine::Point at) {
        const auto* p = picture->pixel(int(at.x), picture->height() - 1 - int(at.y));
        return {p[0], p[1], p[2], p[3]};
    }

    // Whether the next frame is. What was painted over the window stays where it isn't.
    static bool isDrawn() {
        glClearColor(0, 1, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
        engine::stage().draw();
        std::uint8_t pixel[4];
        glReadPixels(5, 5, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel);
        return pixel[1] == 0;
    }

    engine::Ref<engine::Scene> scene;

private:
    float contentScale_;
};
