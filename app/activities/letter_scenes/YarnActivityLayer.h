// Y is for yarn. The child chooses what granny is to knit, and four times sends her cat for a ball of yarn, whose
// colour one part of the garment takes. Left waiting, granny falls asleep and the cat sits down.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class YarnActivityLayer : public ActivityLayer {
public:
    struct Garment {
        std::string_view kind;
        Point place;  // shares of the stand
        float popsInAfter;
        const char* narration;  // when it is finished
    };

    explicit YarnActivityLayer(const Url& uri);

private:
    enum class Errand { CatWaitingNearGranny, CatWaitingNearYarnCounter, CatWaitingHalfWayBackToGranny };
    static constexpr int partsTotal = 4;
    static constexpr float IdleSeconds = 10;
    static constexpr std::string_view GrannySleeping = "GrannySleeping", CatSittingIdle = "CatSittingIdle";

    // --- the room and granny: YarnActivityLayer.cpp
    void loadView() override;
    void showSplashScreen();
    void startLoadingGameScene();
    void createGrannyCharacter();
    void createClothChoosingStand();
    void createYarnCounter();
    Node* createGarmentObject(const Garment& garment) const;
    div* createClickableItemChoice(const Garment& garment);
    void onItemSelected(const Garment& garment);

    void letGrannyDoze();
    void toggleGrannySleepingAnimation(bool isAsleep);
    void grannyKnittingAnimation(Color3 color);
    void partKnitCompleted(Color3 color);

    // --- the cat's errand: YarnActivityLayerCat.cpp
    void createCat();
    void catTouched();
    void moveCatToYarnCounter();
    void yarnSelected(div* ball, Color3 color);
    void moveCatHalfwayBackToGranny();
    void moveCatBackToGranny();
    void walk(float shareOfTheWay, std::function<void()> arrived);  // below 0: back

    void letCatRest();
    void standCatUp();

    Node* sceneNode = nullptr;  // wider than the screen; it scrolls with the cat
    Sprite *stand = nullptr, *yarnBoard = nullptr, *catSprite = nullptr;
    div *cat = nullptr, *selectedYarn = nullptr;
    std::vector<div*> itemChoices;
    const Garment* selectedItem = nullptr;
    Color3 yarnColor;
    Errand errand = Errand::CatWaitingNearGranny;  // where the cat waits, or has set out from
    float wayToCounter = 0;
    int partsRemaining = partsTotal;
    bool catTouchable = false, yarnSelectable = false;
};

}  // namespace WhApp::ActivityCommon
