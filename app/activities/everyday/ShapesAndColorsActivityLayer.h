// A show to watch: six colours, or six shapes, say hello in turn, and each brings three things that are like it.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class ShapesAndColorsActivityLayer : public ActivityLayer {
public:
    struct Star {  // of a turn
        std::string_view name;
        std::array<std::string_view, 3> objects;
        std::string_view hexCode = {};
    };
    explicit ShapesAndColorsActivityLayer(const Url& uri);

private:
    void loadView() override;
    void showReplayButton() override;

    // --- a colour's turn
    void loadScene1();
    void loadScene2();
    void showColorObjects();
    void loadSneezeAnim();

    // --- a shape's turn
    void loadScene3();
    void loadScene4();
    void startShapeObjectAnim();
    void showShapeObjects();

    // --- what both share
    bool showPonies(std::string_view file, std::vector<std::string_view> otherObjects);
    void showParade(Point from, std::string_view labelFilm, float labelTop, Rect lineUp);
    void loadSplashAnim();
    // A film that is seen from one moment to another, hanging from the point `top`.
    Sprite* addCaption(const std::string& frames, int frameCount, Point top, int z, float from, float until);
    const Star& star(int turnsAhead = 0) const;
    std::string framesOf(std::string_view filmName) const;  // in the folder of the turn's colour or shape
    std::string branch() const { return isColors ? "colors" : "shapes"; }

    const std::string sceneType;
    const bool isColors;
    float scaleFactor = 1;
    int firstStar = 0, turnCount = 0;
};

}  // namespace WhApp::ActivityCommon
