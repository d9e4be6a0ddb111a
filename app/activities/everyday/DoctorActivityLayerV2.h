// A boy's check-up. A nurse greets him, and the doctor asks for three tools in turn: the child taps each in his speech
// bubble, to weigh the boy, measure him and listen to his heart.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class DoctorActivityLayerV2 : public ActivityLayer {
public:
    explicit DoctorActivityLayerV2(const Url& uri);

private:
    struct Line {
        int text, dialogue;  // the numbers of its picture and its sound
        float talkSeconds;
    };
    struct Check {
        std::string_view icon;
        Line request, result;
        void (DoctorActivityLayerV2::*use)();
        std::vector<std::string_view> tools;  // they go when the result is told
    };
    static const std::vector<Check> Checks;

    void loadView() override;
    void loadScene1();
    Sprite* createBoySprite(Point feet, int z);  // on the screen, blinking

    // --- the doctor
    void loadScene2();
    void showDoctorBubble(Line line, std::function<void()> then);
    void showObjectInSpeachBubble();
    void onObjectClicked();
    void tellResult(float afterSeconds);

    // --- his tools
    void weigh();
    void measure();
    void listen();

    std::size_t currentCheck = 0;
};

}  // namespace WhApp::ActivityCommon
