// A pilot takes off, and the child steers his plane up and down into letter clouds, fuel cans, hearts and loops, and
// past the birds. It lands when the fuel is used up; with the last life gone, the pilot comes down by parachute.
#pragma once

#include "activities/kit/ActivityLayer.h"
#include "controls/interactive/InfiniteParallaxNodeV2.h"

namespace WhApp::ActivityCommon {

struct AeroplaneSceneObjectDataSchema {
    std::string type, imgSrc, objectId;
    float x = 0, y = 0;
    int zIndex = 0;
};

struct AeroplaneSceneDataSchema {
    std::vector<std::string> backImages, middleImages, frontImages;
    std::vector<AeroplaneSceneObjectDataSchema> objects;
};

// Of a thing to fly into.
struct aaGOSchema {
    enum Kind { Fuel, Bird, Life, Rotate, Letter, Shape };
    Kind kind;
    std::string audioId;  // heard when it is collected
};

class AeroplaneActivityLayer : public ActivityLayer {
public:
    explicit AeroplaneActivityLayer(const Url& uri);

protected:
    virtual void addLesson();  // the thing that this flight teaches: a cloud with an A
    Sprite* spawn(const std::string& picture, aaGOSchema record);

private:
    // --- the story
    void loadView() override;
    void loadPano(const AeroplaneSceneDataSchema& scene);
    void loadObjects(const AeroplaneSceneDataSchema& scene);
    void loadHeader();
    void moveAeroplaneIn();
    void changeOut();  // the pilot, out of the plane
    void changeIn();
    void speak(const std::string& audioId, int times);
    void movePano();
    void movePanoBy(float height);
    void moveAeroplaneToSky();
    void tiltAndMove(float degrees, Point to);
    void runFlyingAnimation(std::uint32_t times = Endless);
    void runRotateAnimation();
    void stopPano();
    void showReplayButton() override;

    // --- the game (AeroplaneGame.cpp)
    void loadGameControls();
    div* createSteeringButton(std::string_view name, int direction);
    void movePlane(int direction);
    void addGameObject();
    void addAnimated(aaGOSchema::Kind kind);
    void detectCollision();
    void updateGameScore(const aaGOSchema& record);
    void updateFuelBar();
    void updateLifeCount();
    void crash();
    void moveAeroplaneToLand();
    void endFlight();

    static constexpr float FlightHeight = 320, SecondsPerFrame = 0.1f;

    std::vector<InfiniteParallaxNodeV2*> strips;  // from the back
    Sprite *plane = nullptr, *pilotInPlane = nullptr, *pilotSpeaking = nullptr;
    Sprite *smokeSprite = nullptr, *blastSprite = nullptr, *parachuteSprite = nullptr;
    Sprite* fuelMeter = nullptr;
    div *livesCountBox = nullptr, *controlsBox = nullptr;  // the second only while the child steers
    float cruiseY = 0;                                     // of the plane on the runway
    const Node* heldButton = nullptr;
    int fuelLevel = 10, livesLeft = 3;
};

}  // namespace WhApp::ActivityCommon
