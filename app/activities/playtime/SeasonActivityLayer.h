// A walk through the year. In each season the child dresses a friend, and then they play: they count butterflies, make
// lemonade, pile up leaves and build a snowman.
#pragma once

#include "activities/kit/ActivityLayer.h"

#include <deque>

namespace WhApp::ActivityCommon {

class SeasonActivityLayer : public ActivityLayer {
public:
    explicit SeasonActivityLayer(const Url& uri);

private:
    struct Line {
        std::string_view clip;
        float seconds = 0;  // until what comes next
    };
    using Lines = std::vector<Line>;
    struct Season {
        std::string_view name;
        Lines opening;
        std::vector<std::string_view> garments;
        Lines handOver;  // from the dressing to the game
        void (SeasonActivityLayer::*game)();
        Lines finale;
    };
    static const Season Seasons[];
    const Season& season() const;

    void loadView() override;
    void loadSeason();
    void tell(const Lines& lines, std::function<void()> then);
    void endSeasonAfter(float seconds);

    div* addTapTarget(Node* parent, const std::string& picture, Point at, int z, std::function<void(div*)> tapped);
    div* offer(Node* bar, const std::string& picture, std::function<void()> tapped);
    Point keptInSight(Point place, Size size) const;

    void showDressBar();
    void checkAndShowNextCloth(Node* bar);
    void changeCloth(std::string_view garment);

    void countButterFly();
    void onButterFlyClicked(div* butterfly);

    void makeLemonade();
    void checkAndShowNextIngredient(Node* bar);
    void onIngredientClick(Node* bar, std::string_view ingredient);
    bool showAtWork(std::string_view objectId, float seconds);

    void collectLeaves();
    void onLeafClicked(div* leaf);

    void makeSnowman();
    void checkAndShowNextPart(Node* bar);
    void onSnowmanPartClicked(Node* bar, std::string_view part);

    std::size_t seasonIndex = 0;
    std::deque<std::string_view> pendingCloths, pendingItems;
    int caughtButterflies = 0, leavesLeft = 0;
};

}  // namespace WhApp::ActivityCommon
