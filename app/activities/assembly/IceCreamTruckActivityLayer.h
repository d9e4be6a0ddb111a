// An ice-cream truck drives up, and a boy dreams of an ice cream. The child makes him one from a shelf of four boxes:
// a base, up to three scoops, fruits, toppings. Every ice cream is right. The third in a row ends the visit.
#pragma once

#include "activities/kit/OwnPageActivityLayer.h"

namespace WhApp::ActivityCommon {

class IceCreamTruckActivityLayer : public OwnPageActivityLayer {
public:
    explicit IceCreamTruckActivityLayer(const Url& uri);

    // --- further ways of adding to the ice cream, for whoever places them at the station (IceCreamTruckStations.cpp)
    void createSoftyDispenser();
    void createSyrupOptions();
    void populateConesOptions(div* tray);
    void populateScoopsOptions(div* tray);
    void populateFruitsOptions(div* tray);
    void populateTopingsOptions(div* tray);

private:
    enum Category { Cones, Scoops, Fruits, Toppings };  // in the order of the stages
    struct Flavour {
        std::string_view name, color;
    };
    struct TrayItem {
        std::string_view picture;
        std::string_view name;  // on the shelf; empty: the same
    };
    static constexpr int maxScoops = 3;

    void loadView() override;
    void createAndLoadTruck();
    void showKid();
    Sprite* createBase(std::string_view name) const;
    Sprite* createSampleIceCream() const;
    void createTruckScene();
    void createOptionsShelf(Category category);
    void createFinalizeButton();
    void createPlatformBase();

    void onNextButton();
    void allowNext(bool isAllowed);
    void processIceCreamItem(Category category, std::string_view name);
    void placeBase(std::string_view name);
    void placeScoop(std::string_view name);
    void decorate(Category category, std::string_view name);
    void stack(Sprite* item, float firstY);
    static void disabledOptionChosen() { playSound("negative_ding_1"); }

    void softyDispenserButtonClicked(const Flavour& flavour);
    void syrupBottleClicked(const Flavour& flavour);
    void populateTray(div* tray, std::string_view selector, Category category, std::string_view folder,
                      const std::vector<TrayItem>& items);

    void finalizeIceCream();
    void showReplayButton() override;  // after the applause
    void reportBack() override;

    Category shelfCategory_ = Cones;
    div* doneButton_ = nullptr;
    Sprite *iceCreamBase_ = nullptr, *topItem_ = nullptr;  // the latter: the uppermost scoop or swirl
    std::string_view baseName_;
    int scoopCount_ = 0;
    bool hasSwirl_ = false;     // nothing is stacked on one
    bool softyServed_ = false;  // a swirl was the first thing on the base
    bool syrupAllowed_ = false;
};

}  // namespace WhApp::ActivityCommon
