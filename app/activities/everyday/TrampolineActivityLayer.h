// The child joins the two halves of a shape, six times. Each shape goes onto a trampoline, on which a boy then shows
// two tricks before the park scrolls on to the next.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class TrampolineActivityLayer : public ActivityLayer {
public:
    explicit TrampolineActivityLayer(const Url& uri);

private:
    void loadView() override;

    // --- a turn
    void showNextShape();
    div* getHalfPartOfShape(const std::string& picture, std::string_view side, Point at, Size cell);
    void dragOnto(div* half, div* partner);
    void onShapesMatched(div* half, div* partner);
    void showTrampolineShape();
    void jumpOnTramp();
    void moveToNextShape();

    // --- the end
    void jumpOff();
    void completeActivity() override;

    void addStand(float x);
    void leapTo(Point place, int lastFrame);

    struct Jump {
        std::string_view name;
        int frames;
    };
    std::vector<Jump> jumps = {{"jump_one", 21},  {"jump_two", 32},  {"jump_three", 17},
                               {"jump_four", 22}, {"jump_five", 27}, {"jump_six", 21}};
    std::vector<std::string> shapeNames = {"circle", "hexagon", "oval", "rectangle", "square", "triangle"};
    std::size_t shapeIndex = 0;
    Sprite* currentStand = nullptr;
    Sprite* boySprite = nullptr;
};

}  // namespace WhApp::ActivityCommon
