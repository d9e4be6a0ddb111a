// The frame of the nature stories. A visitor from space flies to Earth and shows the child one thing after another;
// a tap anywhere moves the story on. At the end the child sorts pictures on two boards.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

inline constexpr std::string_view GuidedStoryMusic =
    "activities/living_nonliving_things/sound_effects/background_music.mp3";

class GuidedStoryLayer : public ActivityLayer {
protected:
    using Step = std::function<void()>;
    struct Board {
        std::string background, box;
        std::vector<std::string> wanted, others;  // pictures; as many of each as a row has boxes
        std::string rightClip, wrongClip;
        Action task;  // the boxes answer when it is over
        Step done;
    };

    using ActivityLayer::ActivityLayer;

    // Pictures are named as for `asset`. A `ground` is the height of a lower edge, as a share of the screen's.
    void prepareStory(const std::vector<std::string_view>& earlyClips);
    Rect seenArea() const;  // in `contentNode`: a screen that shows the story smaller sees beyond its edges
    Action narration(std::string_view name) const { return say(clip(name)); }
    Sprite* addStanding(std::string_view picture, float x, float ground, int z, std::string_view selector = {});
    Sprite* addCaption(std::string_view picture, float ground, float showsAfter, float fadeSeconds = 0);
    void addTouchLayerOnScene(Step tapped);  // for one tap
    Action awaitTap(Step tapped);            // the same as a step of a timeline

    // --- what both stories show
    // `goal` lies so many shares of the background from its middle.
    void showTakeOff(std::string_view background, Point goal, Step next);
    Sprite* showMainCharacter(float left = 0.1f, float ground = 0.3f);  // `left` is a share too
    Sprite* addSnail(float ground);                                     // just beyond the right edge
    // `splashCorner` is in shares of the thing, from its middle.
    void water(const Node* thing, std::string_view folder, Point splashCorner, int z);
    static constexpr float WateringSeconds = 5.7f;
    static void swell(Node* thing, float seconds);

    // --- sorting, and the end
    void showBoard(Board board);
    void finishGame();

private:
    void setLayoutScale(float scale);
    static void characterEyeAnim(Sprite* eyes, const std::string& pattern);
    void addBox(const std::string& picture, bool isWanted, Point at, Size cell);
    void onCorrectItemChosen(div* box);
    void onWrongItemChosen();

    float layoutScale = 1;
    Board board;
    std::size_t remaining = 0;
    bool touchStatus = false;
};

}  // namespace WhApp::ActivityCommon
