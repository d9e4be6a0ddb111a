// One screen of the bee's flight through the alphabet. A letter peeks out of a cloud three times with its sound; the
// cloud bursts, and there is a thing that begins with it. A screen is twice as wide as its background: the right half
// is the land that passes on the way to the next letter.
#pragma once

#include "kit/kit.h"

namespace WhApp::ActivityCommon {

// What a screen asks of the manager.
inline constexpr std::string_view MoveBeeToCenterEvent = "moveBeeToCeter";
inline constexpr std::string_view NextScreenEvent = "loadActivityLayer";
inline constexpr std::string_view HappyBeeEvent = "happyBee";

struct AVLV2ScreenSchema {
    std::string bgUri, tbgUri;
    std::string alphabet, alphabetUri, alphabetObjectUri;  // without a letter's picture there is only the land
    std::string phonicId, audioId, narationAudioId;
    float screenTime = 5;
};

// A letter in its cloud, with its thing.
struct AlphabetGameObjectSchema {
    Sprite *alphabetSprite = nullptr, *cloud = nullptr, *objectSprite = nullptr;
    std::vector<Sprite*> smallClouds;  // that still cover the letter
};

class AlphabetActivityLayer : public Node {
public:
    virtual void slideAway();  // nothing more happens on it

protected:
    struct CloudKind {
        std::string_view folder;
        float push, jump;  // of the letter, in points
        Action vanish;     // of the letter, as its cloud bursts
    };

    explicit AlphabetActivityLayer(AVLV2ScreenSchema screen);

    Size footerSize() const;  // the screen below the banner
    bool loadCloudAndAlphabet();
    Action letterSequence(const AlphabetGameObjectSchema& letter, const CloudKind& kind);  // up to the burst
    Action bigLetterSequence();

    const AVLV2ScreenSchema screen;
    AlphabetGameObjectSchema big;
};

// The child only watches.
class AlphabetActivityLayerV2 : public AlphabetActivityLayer {
public:
    explicit AlphabetActivityLayerV2(const AVLV2ScreenSchema& screen);
};

// Afterwards the letter hides four times behind little clouds, which the child drags away.
class AlphabetActivityLayerV3 : public AlphabetActivityLayer {
public:
    explicit AlphabetActivityLayerV3(const AVLV2ScreenSchema& screen);
    void slideAway() override;

private:
    void prepareForCloudActivity();
    void loadAlphabetGame();
    void addCloudGroup(int index, Point place);
    void updateGameState(AlphabetGameObjectSchema& group);
    void countFoundLetter();
    void hideSmallAlphabetObjects();
    void showSkipButton();
    void MoveToNextLetter();

    std::array<AlphabetGameObjectSchema, 4> groups;
    std::size_t foundCount = 0;
    Node* skipButton = nullptr;
};

// The clouds that pass in front of the bee between two screens.
Node* createAlphabetTransitionLayer();

}  // namespace WhApp::ActivityCommon
