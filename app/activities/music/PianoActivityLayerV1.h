// A piano with animal voices, a xylophone and a drum kit, to switch between and play freely. A button starts nursery
// rhymes to play along with, one after the other; they can be paused.
#pragma once

#include "activities/music/InstrumentActivityLayer.h"

namespace WhApp::ActivityCommon {

class PianoActivityLayerV1 : public InstrumentActivityLayer {
public:
    explicit PianoActivityLayerV1(const Url& uri);
    void leave() override;

private:
    static std::string instrumentOf(const Url& uri);
    void loadView() override;
    void report(Moment moment) override;
    void reportClick(std::string_view button) const;

    // --- the menu
    div* createMenuButton(std::string_view name, std::string_view selector, std::function<void()> clicked,
                          DivTouchEffect effect = DivTouchEffect::PianoButton) const;
    void loadRhymeControl();
    void loadMusicTypeControl();
    void loadPlayPauseControl();
    void loadBottomMenu();
    void navigateToUri(const std::string& page, std::string_view button);

    // --- the drum kit
    void loadDrumsContainer();
    div* createDrum(int picture, const std::string& sound);
    div* createDisk(int picture, const std::string& sound);
    void soundWhenStruck(div* pad, const std::string& sound, std::function<void()> struck);

    // --- the rhymes
    void playRhyme();
    void startTimer();
    void endRhyme();
    void pauseRhyme();
    void resumeRhyme();

    bool isRhymeStarted = false, isRhymePlaying = false;
    float rhymeDuration = 0, rhymeElapsed = 0;           // seconds
    double playTotalTime = 0, accumulatedRhymeTime = 0;  // seconds in which the app was in front
};

}  // namespace WhApp::ActivityCommon
