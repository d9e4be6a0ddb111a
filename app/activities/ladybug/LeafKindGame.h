// The second series' two leaf games: six leaves are sorted into the baskets on three ladybugs' backs, and then each
// basket is served to the ladybug whose plate shows its leaf. The second and the third wrong drop cost a point each.
#pragma once

#include "activities/ladybug/LeafDragLayer.h"

namespace WhApp::ActivityCommon {

class LeafKindGame : public LeafDragLayer {
public:
    void onActivityComplete() override;

protected:
    struct Rules {
        std::string_view usualScene, scoreKey;
        std::string_view bodyPicture, leafPicture;  // by colour, and by leaf number
        int leavesPerKind = 1;
        float leafScale = 1;
        LayoutGrid leafGrid = LayoutGrid::Regular;
        float ladybugsBottom = 0;  // a share of the screen's height
    };

    LeafKindGame(const Rules& rules, const Url& uri);
    virtual void dressLadybug(Sprite* body, Point place) = 0;  // with a face, and a sign of the leaf that it wants

private:
    void loadView() override;
    void createScoreboard();
    void setUpLayoutProperties();
    void createPairs();
    void onWrongDrop() override;

    const Rules rules;
    GridSchema pegGrid, holeGrid;
    int wrongDrops = 0;
};

class LadyBugActivityV2LeafMatching : public LeafKindGame {
public:
    explicit LadyBugActivityV2LeafMatching(const Url& uri);

private:
    void dressLadybug(Sprite* body, Point place) override;
};

class LadyBugActivityV2EatLeaves : public LeafKindGame {
public:
    explicit LadyBugActivityV2EatLeaves(const Url& uri);

private:
    void dressLadybug(Sprite* body, Point place) override;
};

}  // namespace WhApp::ActivityCommon
