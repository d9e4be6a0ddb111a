// The child drags shapes onto the plan of a sand castle, and hears their names. One castle follows the other.
#pragma once

#include "activities/lessons/SceneChainActivityLayer.h"

namespace WhApp::ActivityCommon {

class SandCastleActivityLayer : public SceneChainActivityLayer {
public:
    explicit SandCastleActivityLayer(const Url& uri);

private:
    void loadView() override;
    void applyRole(Sprite* picture, const SceneChainObjectSchema& object) override;
    void startScene() override;
    void place(const std::string& fill, const std::string& name);
    void talk(std::string_view sentence);
    void celebrate();
    void completeActivity() override;

    struct Shape {
        Sprite* picture;
        std::string fill, name;  // the selector of its part of the castle, and what is said of it
    };
    std::vector<Shape> shapes;
    int placedShapeCount = 0;
};

}  // namespace WhApp::ActivityCommon
