// A toy instrument to play freely: a top panel with two speakers, from which notes rise, over a panel with the keys.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::Controls {
class PianoKeySprite;
}

namespace WhApp::ActivityCommon {

inline constexpr std::string_view InstrumentFolder = "activities/piano_activity_v2/";

class InstrumentActivityLayer : public ActivityLayer {
public:
    void leave() override;

protected:
    static constexpr std::string_view Piano = "piano", Xylophone = "xylo", Drums = "drums";
    static constexpr int KeyCount = 8;

    InstrumentActivityLayer(const ActivitySettings& settings, const Url& uri, std::string instrumentType);

    void loadActivityContainer(std::string_view instrument);  // the room, and that instrument's two panels
    void loadTopMenu(int speakersLowered);
    void loadPianoKeyContainer();
    void loadXyloKeyContainer();
    void showMusicNote();

    div* createPanel(std::string_view name) const;  // as large as its picture, which lies in its middle
    void reportInstrument(EventType event, std::string_view what, EventParameters more = {}) const;

    const std::string instrumentType;
    div* bottomPanel = nullptr;
    div* menuContainer = nullptr;
    div* topMenu = nullptr;

private:
    PianoKeySprite* createKey(std::string_view instrument, std::string_view soundPattern, int number);

    std::vector<Node*> speakers_;
};

}  // namespace WhApp::ActivityCommon
