// A test on an empty page of 568 x 320 points, with fingers and time. Missing pictures are blank ones of
// the size in their name ("apple_40x20.png") or in `pictureSizes`, otherwise 100 x 100; "absent" in a name
// means that there is none.
#pragma once

#include "tests/support/fingers.h"

#include <gtest/gtest.h>

#include <filesystem>

namespace testing_support {

using namespace engine;

inline std::map<std::string, Size>& pictureSizes() {
    static std::map<std::string, Size> sizes;
    return sizes;
}

// "40x20" anywhere in a name.
inline Size sizeIn(const std::string& name) {
    for (std::size_t x = name.find('x'); x != std::string::npos; x = name.find('x', x + 1)) {
        std::size_t start = x;
        while (start > 0 && std::isdigit(name[start - 1])) --start;
        if (start < x && std::isdigit(name[x + 1]))
            return {std::stof(name.substr(start)), std::stof(name.substr(x + 1))};
    }
    return {100, 100};
}

inline std::optional<std::string> blankPicture(std::string_view path) {
    std::string name(path);
    if (!name.ends_with(".png") || name.find("absent") != std::string::npos) return std::nullopt;
    auto named = pictureSizes().find(name);
    Size size = named == pictureSizes().end() ? sizeIn(name) : named->second;
    int width = int(size.width), height = int(size.height);
    std::string file = files().writable() + std::to_string(width) + "x" + std::to_string(height) + ".png";
    if (!std::filesystem::exists(file)) {
        Image* image = Image::create(width, height);
        std::fill_n(image->data(), std::size_t(width) * std::size_t(height) * 4, std::uint8_t(255));
        image->save(file);
    }
    return file;
}

struct OnStage : testing::Test, Fingers {
    Ref<Scene> scene = Scene::create();
    std::vector<std::string> said;

    OnStage() {
        files().setStandIn(blankPicture);
        stage().reset();
        stage().setFrameSize({1136, 640});
        stage().setDesignSize({568, 320});
        stage().setContentScale(1);
        stage().replaceScene(scene);
        stage().step();
        audio().takeHistory();
    }
    ~OnStage() override {
        scene = nullptr;
        stage().reset();
        files().setStandIn({});
    }

    // A little more than that, so that what is due has happened.
    void play(float seconds) { stage().play(seconds + 0.02f); }

    template <class T>
    T* onScene(T* node, Point position = {284, 160}) {
        node->setPosition(position);
        scene->add(node);
        return node;
    }
    template <class T = Node>
    T* box(Size size, Point position = {284, 160}) {
        T* node = T::create();
        node->setAnchor(0.5f, 0.5f);
        node->setContentSize(size);
        return onScene(node, position);
    }
    std::function<void()> say(std::string what) {
        return [this, what] { said.push_back(what); };
    }
    int soundsPlayed() { return int(audio().takeHistory().size()); }
};

}  // namespace testing_support
