// J is for jam, jet and jellyfish. Such things glide across a stage, and a tap on the ring tosses it over the one in
// the middle. A miss, a fire or a mine costs one of seven rings.
#pragma once

#include "activities/letter_games/LetterGameActivityLayer.h"
#include "schema/RealWorldObjectSchema.h"

namespace WhApp::ActivityCommon {

class RingTossActivityLayer : public LetterGameActivityLayer {
public:
    explicit RingTossActivityLayer(const Url& uri);

private:
    void loadView() override;
    void loadBackGround();
    void createAndShowObject();
    void reloadObject();
    void tossRing();
    void detectObjectHit();
    void showSuccessEffect(const std::string& name);
    void createNewRing();
    void replayRefused() override;

    std::vector<RealWorldObjectSchema*> objectList_;  // the catalogue's
    std::vector<Sprite*> gliding_;
    std::vector<Sprite*> ringed_;  // on show until the next thing is due; no toss meanwhile
    Sprite *ringBack_ = nullptr, *ringFront_ = nullptr;
    Point ringHome_;
    int ringsRemaining_ = 7;
    bool isTossInProgress_ = false;
};

}  // namespace WhApp::ActivityCommon
