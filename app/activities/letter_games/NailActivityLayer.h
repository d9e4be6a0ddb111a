// N is for nail, needle, net and nut. They ride by on a belt, and a tap brings the hammer down on them. The golden nut
// gives a life; a closed box lets out spiders or worms and costs one.
#pragma once

#include "activities/letter_games/LetterGameActivityLayer.h"

namespace WhApp::ActivityCommon {

class NailActivityLayer : public LetterGameActivityLayer {
public:
    explicit NailActivityLayer(const Url& uri);

private:
    struct NailObjectData {
        std::string_view frame1, frame2, audioID;  // its picture before and after a hit, and its word
        std::string_view selector;
    };
    struct Rider {
        NailObjectData data;
        Sprite* node;
        bool isHit = false;  // on this ride
        bool isRiding() const { return node->actionCount() > 0; }
    };

    void loadView() override;
    void loadBackGround();
    void addChromeElements();
    void addObjects();
    void addRider(const NailObjectData& data, float beyondScreen, int z);

    void moveObject();
    void showHurdleElement();
    void ride(Rider& rider);

    void hitHammer();
    void detectObjectHit();
    void knockOpen(Rider& rider);
    void showSmiley(std::string_view picture);
    void stopPlaying() override;

    std::vector<Rider> objects_;  // the words in the order of their turns, the golden nut, the two boxes
    std::vector<Sprite*> movingBelts_;
    std::size_t objectIndex_ = 0;
    Sprite *hammer_ = nullptr, *smiley_ = nullptr;
    Run swing_;
};

}  // namespace WhApp::ActivityCommon
