// A keyboard with ten white keys, seven black ones and five buttons with funny sounds. The set tells its voice.
#pragma once

#include "quiz/music/InstrumentQuizLayer.h"

namespace WhApp::Quiz {

class MusicInstrumentV2Quiz : public InstrumentQuizLayer {
public:
    void loadView(AttributeQuizSchema* quiz) override;

private:
    void addWhiteKeys(Size keySize);
    void addBlackKeys(Size keySize);
    void adNNotesToMusicNodeContainer();  // the five buttons
    // Sounds when it is let go, and sends up a note.
    div* createSoundButton(Size size, const std::string& resting, const std::string& held, const std::string& suffix);
};

}  // namespace WhApp::Quiz
