/*
 * Shows the xylophone page on top of `InstrumentActivityLayer`: the constructor passes on the
 * settings and the instrument that the page's address asks for, `loadView` builds the screen and
 * plays the greeting, and `report` records the start.
 */
#include "activities/music/XylophoneActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings xylophoneSettings{.name = "XylophoneActivityLayer",
                                         .folder = InstrumentFolder,
                                         .adId = "WHAdId_XylophoneActivity_Top",
                                         .interstitialAdId = "WHAdId_XylophoneActivity_Interstitial",
                                         .pageName = "xylophoneactivitylayer",
                                         .color = {0, 0, 0, 255}};
const GameRow<XylophoneActivityLayer> row{xylophoneSettings.name};

constexpr int SpeakersLowered = 15;

}  // namespace

// Whatever instrument the page names, it shows the xylophone.
XylophoneActivityLayer::XylophoneActivityLayer(const Url& uri)
    : InstrumentActivityLayer(xylophoneSettings, uri, uri.getParam("params_instrumentType")) {}

void XylophoneActivityLayer::loadView() {
    loadActivityContainer(Xylophone);
    loadXyloKeyContainer();
    loadTopMenu(SpeakersLowered);
    playSound("caption_play_xylophone");
}

// Moments other than the start are dropped, as the base class's `report` isn't called. A start is
// recorded twice: as an event of the activity, and for the instrument.
void XylophoneActivityLayer::report(Moment moment) {
    if (moment != Moment::Start) return;
    recordEvent(EventType::ActivityStart, activityName);
    reportInstrument(EventType::ActivityStart, "start");
}

}  // namespace WhApp::ActivityCommon
