// The child makes a burger in nine scenes: mixes and kneads the dough, bakes the bun, and adds the fillings. The files
// only lay out the pictures; what happens is decided by a scene's place in the chain.
#pragma once

#include "activities/lessons/SceneChainActivityLayer.h"

namespace WhApp::ActivityCommon {

class BurgerActivityLayer : public SceneChainActivityLayer {
public:
    explicit BurgerActivityLayer(const Url& uri);

private:
    void applyRole(Sprite* picture, const SceneChainObjectSchema& object) override;
    void startScene() override;
    void tell(std::vector<Cue> cues, float thenSeconds);  // and go on to the next scene

    void setBurgerOptions();
    void offerIngredients(std::string_view target);
    void addIngredient();
    void setRollTouchListener();
    void dragBunToOven();
    void dragInto(std::string_view piece, std::string_view target, std::function<void()> arrived);

    int placedIngredientCount = 0;
};

}  // namespace WhApp::ActivityCommon
