// A toy piano with one octave, from do to do, and a dog that dances when it is tapped.
#pragma once

#include "quiz/music/InstrumentQuizLayer.h"

namespace WhApp::Quiz {

class MusicInstrumentQuiz : public InstrumentQuizLayer {
public:
    void loadView(AttributeQuizSchema* quiz) override;

private:
    void createKeyContainer();
    void adNNotesToMusicNodeContainer();  // nine that rock on the lid
    void addDogToScreen();
};

}  // namespace WhApp::Quiz
