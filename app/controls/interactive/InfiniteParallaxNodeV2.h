// A row of pictures that scrolls to the left for as long as it runs: a layer of a moving landscape.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

class InfiniteParallaxNodeV2 : public Sprite {
public:
    // `speed`: points a step.
    static InfiniteParallaxNodeV2* create(const std::vector<Node*>& nodes, float speed);
    static InfiniteParallaxNodeV2* create(const std::vector<std::string>& imagePaths, float speed);

    bool initialize(const std::vector<Node*>& nodes);
    float addNodesToParallax();  // lays the pictures out again; answers the last one's width
    void startScrolling();
    void stopScrolling();
    void scroll();

private:
    static constexpr std::string_view ScrollKey = "InfiniteParallaxNodeV2::scroll";
    std::vector<Ref<Node>> pictures_;
    float totalWidth_ = 0;
    float speed_ = 1;
};

}  // namespace WhApp::Controls
