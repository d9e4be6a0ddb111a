// What travels along the road of the race: potholes, fuel cans, coins and cars. Each knows its look, its pace, and
// what it does when the child's car runs into it; the race keeps the count.
#pragma once

#include "kit/kit.h"

#include <span>

namespace WhApp::ActivityCommon {

inline constexpr float RoadStep = 5;  // points by which the road, and all that stands on it, moves in each step

std::string racePicture(std::string_view name);  // the path of a file in the race's folder

struct GameObjectsDataSchema {
    int score = -10;                       // what a hit adds to the fuel
    std::string_view rewardType = "fuel";  // or "currency"
    std::string_view objectType;           // "vehicle", "fuelcan", "coin", "mudhole" or "waterhole"
};

// By itself a pothole.
class GameObjects : public div {
public:
    GameObjects(const std::string& imagePath, GameObjectsDataSchema objectData);

    virtual void start();
    void stopAllAnimations();
    virtual void reactToCollision(const Node* meter);  // the one that it counts for
    virtual void reactToPassingBy() {}

    const GameObjectsDataSchema objectData;

protected:
    void travel(float pointsPerStep);
    void flyTo(Point target, float scale);

    Sprite* picture = nullptr;
    std::vector<Node*> animatedNodes;
};

class fuelCan : public GameObjects {
public:
    fuelCan();
    void reactToCollision(const Node* meter) override;
};

class CurrencyCoin : public GameObjects {
public:
    CurrencyCoin();
    void reactToCollision(const Node* meter) override;
};

struct CarKind {
    struct Wheels {  // how far each stands from its lower corner of the body
        Point left, right;
    };
    std::string_view carType, bodyImage, wheelImage;
    Wheels wheels;
    Color3 bodyColor;
};
inline constexpr CarKind::Wheels PoliceWheels{{22, 0}, {-22, 0}}, TaxiWheels{{35, -10}, {-33, -10}},
    SmallWheels{{13, -5}, {-20, -5}}, MustangWheels{{42, -10}, {-25, -10}};
inline constexpr CarKind CarKinds[] = {
    {"policecar", "police_car.png", "police_wheel.png", PoliceWheels, Color3::Gray},
    {"texi", "taxi.png", "taxi_wheel.png", TaxiWheels, Color3::Yellow},
    {"bluecar", "blue_car.png", "wheel.png", SmallWheels, Color3::Blue},
    {"redcar", "car.png", "wheel.png", SmallWheels, Color3::Red},
    {"mustangblack", "black_mustang.png", "mustang_wheel.png", MustangWheels, Color3::Black},
    {"mustanggreen", "green_mustang.png", "green_mustang_wheel.png", MustangWheels, Color3::Green},
};
inline constexpr int PoliceKind = 0, CarKindCount = std::size(CarKinds);
inline constexpr std::span SelectableCars = std::span(CarKinds).subspan(PoliceKind + 1);

class Car : public GameObjects {
public:
    explicit Car(const CarKind& kind);
    static void preloadFilms();  // of all that happens on the road

    void start() override;
    void rotateWheels();
    void shift(Point target);
    void reactToCollision(const Node* meter) override;
    void reactToPassingBy() override;

private:
    void addSmokeAnimationUnderWheel(const Node* wheel);

    const CarKind& kind;
    std::vector<Node*> wheels;
    bool hasPassed = false;
};

}  // namespace WhApp::ActivityCommon
