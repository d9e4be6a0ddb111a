// The same flight with shapes in place of the letter clouds. Each says its name when the plane collects it.
#include "activities/tales/aeroplane/AeroplaneActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr std::string_view Shapes[] = {"circle", "oval", "rectangle", "square", "star", "triangle"};

class AeroplaneActivityLayerV2 : public AeroplaneActivityLayer {
public:
    using AeroplaneActivityLayer::AeroplaneActivityLayer;

private:
    void addLesson() override {
        const std::string_view name = Shapes[randomBelow(int(std::size(Shapes)))];
        spawn(asset("shapes/{0}.png", name), {aaGOSchema::Shape, filled("shape_{0}", name)});
    }
};

const GameRow<AeroplaneActivityLayerV2> row{"AeroplaneActivityLayerV2"};

}  // namespace

}  // namespace WhApp::ActivityCommon
