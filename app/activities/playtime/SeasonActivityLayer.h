// A walk through the year. In each season the child dresses a friend, and then they play: they count butterflies, make
// lemonade, pile up leaves and build a snowman.
#pragma once

#include "activities/kit/ActivityLayer.h"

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
    struct Offers {  // things that lie in a bar one after the other
        std::vector<std::string_view> names;
        std::string picture;  // with "{0}" for the name
        std::function<void(std::string_view)> taken;
        float pause = 0;  // until the next
        std::function<void()> then;
        float scale = 1;
    };
    const Season& season() const;

    void loadView() override;
    void loadSeason();
    void tell(const Lines& lines, std::function<void()> then);
    void endSeasonAfter(float seconds);

    div* addTapTarget(Node* parent, const std::string& picture, Point at, int z, std::function<void(div*)> tapped);
    void offer(Node* bar, const Offers& offers, std::size_t index = 0);
    Point keptInSight(Point place, Size size) const;

    void showDressBar();
    void changeCloth(std::string_view garment);

    void countButterFly();
    void onButterFlyClicked(div* butterfly);

    void makeLemonade();
    bool showAtWork(std::string_view objectId, float seconds);

    void collectLeaves();
    void onLeafClicked(div* leaf);

    void makeSnowman();

    std::size_t seasonIndex = 0;
    int caughtButterflies = 0, leavesLeft = 0;
};

}  // namespace WhApp::ActivityCommon
