// The zoo opens, and on its map three zebras run away. The child finds one in the jungle, one at the pond and one in
// the desert; then they are home again and the gate closes.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class ZooActivityLayer : public ActivityLayer {
public:
    explicit ZooActivityLayer(const Url& uri);

private:
    void loadView() override;
    bool loadSceneAndStartGamePlay(std::string_view sceneName, const std::vector<std::string_view>& needed = {});
    void makeClickable(Sprite* picture, const SceneObjectDataSchema& object);
    void executeScene1Animations();

    void createAndLoadMapLayer();
    void letZebrasEscape();
    void runOnMap(std::string_view selector, Action action);

    void loadSearchScene();
    void onZebraFound();
    void loadSavannahScene();

    Node* mapNode = nullptr;
    std::size_t zebrasFound = 0;
};

}  // namespace WhApp::ActivityCommon
