// One of five cars drives through the mud. The child washes it, sprays it in a new colour and fills its tank, and it
// drives away.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class CarV2ActivityLayer : public ActivityLayer {
public:
    explicit CarV2ActivityLayer(const Url& uri);

private:
    using Car = CarV2ActivityLayer;
    using Names = std::vector<std::string_view>;
    using Step = void (Car::*)();
    enum Stage { Muddying = 1, Arriving, Washing, Painting, Fuelling, Leaving };

    void loadView() override;

    // --- driving (CarV2ActivityLayer.cpp)
    void loadFirstScene();
    void scrollBackground(const std::string& path, float seconds, int count);
    void loadSecondScene();
    void loadSixthScene();
    float carMoveIn(float toX, float speed);  // answers its seconds

    // --- the car
    std::string carAsset(const std::string& name) const { return asset("car_set_{0}/", carSet) + name; }
    bool loadVehicleParts(Stage stage);
    void loadCarBody();
    void loadCarTyres(const std::string& picture, std::string_view selector);
    void loadFuelTank();
    void removeMud();

    // --- what the workshop's scenes share
    bool loadSceneFile(int number, const Names& neededObjects);
    bool showWorkshop(int number, const Names& icons, const Names& hiddenIcons, const Names& tools);
    void announce(std::string_view task);
    void cheer();
    void characterAnimation(int frameCount, int firstFrame);
    void platformAnimation(float direction);  // 1 is up, -1 down
    void buttonClickListener(std::string_view icon, std::string_view ring, Step bringOutTool);
    // It stays where it is let go. While it is held it plays its film, if it has one.
    void bringOut(std::string_view tool, std::string_view filmName, std::string_view task, Drag drag);
    void putAway(std::string_view tool);

    // --- washing (CarWash.cpp)
    void loadThirdScene();
    void bringOutHose(std::string_view hose, std::function<void()> rinse, std::function<void()> done);
    void waterHoseTouchListener();
    void foamTouchListener();
    void spreadFoam(Point finger);
    void waterHoseTouchListener2();
    void clothTouchListener();

    // --- paint and fuel (PaintAndFuel.cpp)
    void loadFourthScene();
    void loadColors();
    void colorTouchListener(Node* swatch, std::string_view name, std::string_view hex);
    void sprayTouchListener();
    void loadFifthScene();
    void fuelTouchListener();

    int carSet = 1;
    std::string colorName = "blue", colorHex;
    int foamStrokeCount = 0, rinseStrokeCount = 0, sprayStrokeCount = 0;
};

}  // namespace WhApp::ActivityCommon
