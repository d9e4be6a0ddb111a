// V is for virus. Six people get off a bus and queue for an escalator. Now and then one loses their mask or steps out
// of line; viruses appear, and the queue waits until the child has dragged the mask or the person back.
#pragma once

#include "activities/kit/ActivityLayer.h"
#include "controls/interactive/CommonDraggableSprite.h"

namespace WhApp::ActivityCommon {

class VirusActivityLayer : public ActivityLayer {
public:
    explicit VirusActivityLayer(const Url& uri);

private:
    struct Character {
        CommonDraggableSprite* person;
        Node* maskTarget;  // named "masked" or "unmasked"
        std::size_t spot = 0;
    };

    void loadView() override;
    void addScenery();
    void moveScene();
    void onBusReached();
    void createGameElements();

    void showNextCharacter();
    void moveQueueAhead();
    void triggerCharacterAction();
    void onCharacterInCheck();

    void maskFallsOff();
    void characterMovesOutOfLine();
    void onItemPlaced(CommonDraggableSprite* item);

    void showContamination(const std::string& name);
    void stopContamination();
    void fadeViruses(int opacity);

    Node* backgroundStrip = nullptr;
    Sprite* bus = nullptr;
    std::vector<Ref<Node>> spotTargets;
    std::vector<int> characterIds{1, 2, 3, 4, 5, 6};  // of those still in the bus
    std::vector<Character> characterQueue;            // the first is nearest to the escalator
    float contaminationTime = 0;
};

}  // namespace WhApp::ActivityCommon
