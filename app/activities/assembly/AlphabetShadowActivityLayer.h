// The child builds a small letter: two pieces at a time are dragged onto its grey outline. Then the letter gives way to
// a thing that begins with it, and the next letter comes. Two buttons step through the alphabet.
#pragma once

#include "activities/assembly/AssemblyActivityLayer.h"

namespace WhApp::ActivityCommon {

// The thing that a letter stands for.
struct AlphabetObjectSchema {
    std::string objectId, imageUri;
    std::string audioSrc1, audioSrc2, audioSrc3;
};

class AlphabetShadowActivityLayer : public AssemblyActivityLayer {
public:
    explicit AlphabetShadowActivityLayer(const Url& uri);
    void leave() override;

private:
    void loadView() override;
    void loadLettterParts();
    void loadPictureObject();
    void createNextPreviousButtons();
    void onNavButtonsCallback(std::string_view type, int step);

    void onPartPlaced(DraggableSprite* piece) override;
    void onAssembled() override;
    void showCompleteEffect();

    void report(Moment moment) override;
    void reportStage(EventType type) const;

    int shownIndex_ = 0;
    std::string letter_;
    std::optional<AlphabetObjectSchema> pictureObject_;
};

}  // namespace WhApp::ActivityCommon
