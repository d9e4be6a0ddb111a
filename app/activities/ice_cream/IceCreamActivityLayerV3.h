// A truck drives down the street and opens its window, and one of two kids orders an ice cream. The child picks its
// cone, two scoops, syrup and topping as the ticket shows them, and the kid gets it.
#pragma once

#include "activities/ice_cream/IceCreamLayer.h"

namespace WhApp::ActivityCommon {

class IceCreamActivityLayerV3 : public IceCreamLayer {
public:
    enum Piece { Cone, FirstScoop, SecondScoop, Syrup, Topping, PieceCount };

    explicit IceCreamActivityLayerV3(const Url& uri);

private:
    using Order = std::array<std::string_view, PieceCount>;
    struct Customers {
        Sprite *bubble, *firstKid, *secondKid;
    };

    static Order createRandomIceCreamParams();

    // --- the story
    void loadView() override;
    void loadTruckInsideView(Node* truck);
    void showKids(Sprite* window);
    Sprite* addWindow(std::string_view vendor);
    Customers addCustomers(Sprite* window) const;
    void loadFinalScreen();
    void showReplayButton() override { addReplayButton(activitySettings.replay, onScreen(0.85f, 0.15f)); }

    // --- the choice pages
    void populateSelectedCone();
    void createTicket(float x);
    void populateOptions(Piece piece);
    void openPage(Piece piece, float promptDelay);
    void addOptions(Piece piece, Node* parent, int z, const std::vector<Rect>& rows);
    void onItemPlaced(Piece piece, std::string_view item);
    void putOnIceCream(Piece piece, std::string_view item);

    const Order iceCreamParams;
    std::string_view firstKidName, secondKidName;  // the first one orders
    Sprite* coneSprite = nullptr;                  // each further piece is a child of the one below
    Node* topPiece = nullptr;                      // the last right one
    bool isServed = false;
};

}  // namespace WhApp::ActivityCommon
