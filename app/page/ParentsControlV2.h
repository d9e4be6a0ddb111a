// The parents' page: tabs with the child's progress and with more apps, beside them the switches for sound
// and music. It shows what "json/parents/parentscorner_V2_{0}.json" says, "{0}" being the system's name.
#pragma once

#include "controls/dialogs/ParentsControl.h"
#include "page/WhTabWidget.h"
#include "platform/WhAd.h"

namespace WhApp::Quiz {
struct ProgressGraphSchema;
}

namespace WhApp::Controls {

// A row of the progress table, as texts.
struct StatsTableItemSchema {
    std::string titleText;
    std::string playedText;
    std::string totalAttemptsText;
    std::string correctAttemptsText;
    std::string incorrectAttemptsText;
    std::string averageTimeText;
};

class ParentsControlV2 : public ParentsControl {
public:
    static constexpr std::string_view backgroundUri = "common/chrome/parents_section/parents_background.png";

    static ParentsControlV2* create();
    ParentsControlV2() : ParentsControl(getData()) {}
    static std::shared_ptr<const ParentsControlSchema> getData();
    bool init() override;  // builds the whole page
    void onEnter() override;
    void leave() override;
    WhTabWidget* getTabWidget() const { return tabWidget_; }

    void createPanelAd();
    void showPanelAd() { panelAd_.show(); }
    void disposePanelAd() { panelAd_.dispose(); }

    // --- the page's parts
    std::vector<WhTabItemSchema> getMainTabViewItemsData();
    div* createRightTrailContainer() const;
    static div* createRightTrailItem(const Item& item);  // null for all but "sound" and "music"
    div* createExternalLinksContainer() const;
    static div* createHomeButton();

    // --- the tab with more apps
    Node* createMoreAppsSection() const;
    Node* createMoreAppsLayout() const;
    static div* createMoreAppsItem(const Item& item);
    Node* createSocialLayout() const;  // six items at most, in rows of three, two and one
    static div* createSocialItem(const Item& item);

    // --- the tab with the child's progress
    Node* createChildsProgressLayout() const { return createChildPerformanceStats(); }
    Node* createChildPerformanceStats() const;                       // the table
    std::vector<StatsTableItemSchema> getChildProgressData() const;  // the heading, then a row for each quiz
    div* createStatsTableRow(const StatsTableItemSchema& item, std::size_t index) const;
    static std::string getChildProgressAVTStatString(int seconds);  // "01:02:05", or "-" for none
    static std::string getChildProgressStatString(int count);
    // A chart of the accuracy of the last days.
    static Node* createChildPerformanceGraph();
    // Where each day stands on axes that span `area`.
    static std::vector<Point> getGraphPoints(const std::vector<ProgressGraphSchema>& days, Size area);

private:
    using ParentsControl::hide;  // of the panel, which this page isn't
    using ParentsControl::show;

    WhTabWidget* tabWidget_ = nullptr;
    AdSlot panelAd_;
};

}  // namespace WhApp::Controls
