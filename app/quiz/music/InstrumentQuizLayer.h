// What the toy keyboards share: a body at the lower edge, before drifting notes. Nothing is asked or counted, and
// the child leaves by the buttons.
#pragma once

#include "controls/ui/div.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class InstrumentQuizLayer : public AttributeBasedQuizLayer {
public:
    InstrumentQuizLayer() { hasOwnMusic = true; }
    AttributeQuizSchema* getData() override;

protected:
    static constexpr float LidShare = 0.395f;  // of the body's height; the keys have the rest

    // Both make the member of their name.
    void createPianoBase(std::string_view picture, std::string_view backgroundNote);
    void createMusicNodeContainer();
    static Sprite* createNote(std::string_view pattern);  // one of four, in any colour

    div* pianoBase = nullptr;
    div* musicNodeContainer = nullptr;  // the lid, above the keys
    std::string instrumentAudioPrefix;  // with which the id of each of its sounds begins
};

}  // namespace WhApp::Quiz
