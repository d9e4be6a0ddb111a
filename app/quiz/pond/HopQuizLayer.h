// What the hopping games share: nine staggered places along the bottom, and a bee that crosses them to its hive.
#pragma once

#include "controls/ui/LayoutHelper.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class HopQuizLayer : public AttributeBasedQuizLayer {
public:
    void loadView(AttributeQuizSchema* quiz) override;

protected:
    static constexpr int GridRows = 3, GridColumns = 3;
    static constexpr std::size_t MaxTiles = GridRows * GridColumns;
    static constexpr std::string_view Hopper = "hopper";

    void setupLayoutProperties(float bottom, float height, float tileMargin);
    AttributeSpriteSchema* createQuizSprite(const RealWorldObjectSchema& object, Point position) const;
    void animateResultAndCallComplete();  // the last jump, to the node that "customKey3" names

    Rect gridRect;
    GridSchema gridLocations;
    Size tileSize;
};

}  // namespace WhApp::Quiz
