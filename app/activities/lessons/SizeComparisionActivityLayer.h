// Big or small, long or short, same or different? The child taps the one that is asked for. Each file holds the scenes
// of one pair of words, and a picture with a few sentences introduces it.
#pragma once

#include "activities/lessons/SceneChainActivityLayer.h"

namespace WhApp::ActivityCommon {

class SizeComparisionActivityLayer : public SceneChainActivityLayer {
public:
    explicit SizeComparisionActivityLayer(const Url& uri);

protected:
    struct Opening {  // what introduces the first file; names in the lesson's folder
        std::string_view picture, sound;
        float seconds;
    };
    SizeComparisionActivityLayer(const SceneChainSettings& lesson, const Opening& opening, const Url& uri);

    virtual bool isExtraCharacter(const SceneChainObjectSchema& object) const;
    void startScene() override;  // lets the characters be tapped
    virtual void praise();

    std::vector<Node*> extraCharacters;  // the wrong answers

private:
    void loadView() override;
    void showStartScreen();
    void startFile();
    void showNextScene();
    void applyRole(Sprite* picture, const SceneChainObjectSchema& object) override;

    std::string startScreenImage, startAudio, praiseAudio;
    float startDelay;
    std::size_t sceneIndex = 0;  // of the file's next scene
};

}  // namespace WhApp::ActivityCommon
