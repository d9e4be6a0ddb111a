// The child turns two wheels, hours and minutes, and a clock with hands and a digital one both show that time.
// There is no goal and no end.
#pragma once

#include "activities/clock/DigitalClock.h"
#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class TimePlaygroundActivityLayer : public ActivityLayer {
public:
    explicit TimePlaygroundActivityLayer(const Url& uri);
    void leave() override;

private:
    void loadView() override;
    void createAnalogClock(Point at);
    void createPicker(std::string_view selector, int count, Point at, int& selected);
    Node* getScrollViewItem(int value) const;
    Sprite* getScrollViewItemArtifact(int digit) const;

    void onPickerSelectionChange();
    void syncAnalogClock(int hours, int minutes);

    int selectedHour = 0, selectedMinute = 0;
    Sprite *hourHand = nullptr, *minuteHand = nullptr;
    DigitalClock* digitalClock = nullptr;
};

}  // namespace WhApp::ActivityCommon
