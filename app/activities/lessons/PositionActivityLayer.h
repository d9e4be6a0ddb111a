// Above or below, inside or outside, before or after? The child hears the question out, and taps the one in that place.
#pragma once

#include "activities/lessons/SizeComparisionActivityLayer.h"

namespace WhApp::ActivityCommon {

class PositionActivityLayer : public SizeComparisionActivityLayer {
public:
    explicit PositionActivityLayer(const Url& uri);

private:
    bool isExtraCharacter(const SceneChainObjectSchema& object) const override;
    void startScene() override;
    void praise() override;
};

}  // namespace WhApp::ActivityCommon
