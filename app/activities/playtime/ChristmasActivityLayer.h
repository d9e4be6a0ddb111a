// A Christmas story in ten short parts. Between them the child builds a tree, a snowman and two gloves out of shapes
// and colours each in; at the end all four stand together.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class ChristmasActivityLayer : public ActivityLayer {
public:
    explicit ChristmasActivityLayer(const Url& uri);

private:
    void loadView() override;

    // --- the story
    void showStory();
    void showPage(int page);
    void endStory();
    void loadNextStory();
    void finalScene();
    void showReplayButton() override;

    // --- what the child makes
    void assembleObject(std::string_view name);
    void objectTouchListener(Node* shape, Node* slot);
    void loadColoringScene(std::string_view name, const std::string& imagePath);
    void addSwatches(Node* tray);
    void enableTouchBehavior(Sprite* picture, const std::string& imagePath);

    int storyNumber = 1;
    int remainingPieces = 0;
    Color4 fillColor;
    Node* coloredObjectsNode = nullptr;  // keeps them from one step to the next
    Sprite *background = nullptr, *caption = nullptr;
};

}  // namespace WhApp::ActivityCommon
