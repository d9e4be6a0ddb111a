// A truck drives in, and two children order an ice cream. The child drags its base, scoops, sprinkles and fruit onto
// a plate, a page of options for each, and the two love it.
#pragma once

#include "activities/ice_cream/IceCreamLayer.h"

namespace WhApp::ActivityCommon {

class IceCreamActivityLayerV2 : public IceCreamLayer {
public:
    enum Category { Cones, Scoops, Sprinkles, Fruits };

    explicit IceCreamActivityLayerV2(const Url& uri);

private:
    struct Looks {
        Color3 skin, shirt, hair;
        int eyeType = 1;
        std::string hairPicture;
        bool isMirrored = false;
    };
    struct IceCream {
        Sprite *base = nullptr, *topScoop = nullptr;  // everything else lies in these
        float firstScoopShare = 0;                    // of the base's height
    };

    // --- the story
    void loadView() override;
    void loadScreen1();
    void loadScreen2();
    void loadFinalScreen();
    Sprite* showCustomers(float boyY, float girlY);  // answers their speech bubble
    void replayActivity() override;

    // --- the customers
    static Looks createCharacterParams(std::string hairPicture, bool isMirrored);
    Sprite* createCharacter(const Looks& looks) const;

    // --- ice creams. An item is its index among the four of its category.
    void chooseRandomParamsForIceCream();
    std::string pictureOf(Category category, int item) const;
    void processIceCreamItem(IceCream& iceCream, Category category, int item) const;
    Sprite* renderIceCreamFromSelectedParams(Node* parent) const;

    // --- the builder
    void loadScreen3();
    void populateOptionsLayout(Category category);
    void onItemPlaced(Category category, int item);
    void setNextButtonEnabled(Category category);
    void onNextButtonPressed(Category category);

    Looks boy, girl;
    std::array<std::vector<int>, Fruits + 1> order;  // by category; scoops from the bottom
    std::size_t scoopCount = 0;                      // of those, placed
    IceCream built;
    Sprite* buildArea = nullptr;
    Node* optionsNode = nullptr;
    GridSchema optionsGrid;
    bool isNextEnabled = false;
};

}  // namespace WhApp::ActivityCommon
