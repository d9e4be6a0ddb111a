// What the two toys with balls share: a world whose walls are drawn over its pictures, and neither a name nor ad
// slots of their own.
#pragma once

#include "activities/kit/ActivityLayer.h"
#include "activities/kit/Bodies.h"

namespace WhApp::ActivityCommon {

class PhysicsToyLayer : public ActivityLayer {
protected:
    static constexpr int ShapesZ = 9999;

    PhysicsToyLayer(const Url& uri, b2Vec2 gravity)
        : ActivityLayer({.name = "ActivityBaseLayer", .hasAds = false, .reports = Reports::None}, uri),
          world(gravity) {}

    void showRoom(std::string_view background, const std::string& greeting) {
        loadBackground(background)->setZ(-1);
        contentNode->add(BodiesLayer::create(&world), ShapesZ);
        playSound(greeting);
    }

    b2World world;
};

}  // namespace WhApp::ActivityCommon
