// One colouring scene. The child taps a picture, which flies onto the art board and is filled tap by tap. When the
// board is closed the picture is kept, flies back and is named, the scene plays its ending, and the next one comes.
#pragma once

#include "activities/journeys/ColoringAreaSchema.h"
#include "activities/kit/Lists.h"
#include "kit/kit.h"

namespace WhApp::ActivityCommon {

inline constexpr std::string_view NextColoringSceneEvent = "ColoringAreaManager_reLoadActivityLayer";

class ColoringPageLayer : public Node {
public:
    explicit ColoringPageLayer(ColoringSceneDataSchema scene);
    void leave() override;

private:
    using Object = ColoringObjectDataSchema;

    // --- the scene
    void renderScene();
    void renderImage(const Object& object);
    void runActions(std::vector<sceneActionSchema> Object::*which);
    void runAction(const sceneActionSchema& action);
    void navigateToNextPage();

    // --- the art board
    void loadArtBoard(const Object& object, Sprite* sprite);
    div* createBoard(float scale);
    void loadColorMenu(div* menuArea);
    void fillAt(Point world);
    void removeArtBoard();
    Action playPhonicSound(const std::string& word) const;
    void saveImageToDisk();

    const ColoringSceneDataSchema sceneData;
    div* boardContainer = nullptr;

    const Object* chosen = nullptr;  // from the opening of the board on, which happens once
    Sprite* picture = nullptr;
    Point pictureHome;
    Ref<Image> pixels;
    div* board = nullptr;
    PencilList pencils{Utilities::parseHexColor4B("a4da01")};
    bool hasUnsavedColors = false, isBoardClosed = false;
};

}  // namespace WhApp::ActivityCommon
