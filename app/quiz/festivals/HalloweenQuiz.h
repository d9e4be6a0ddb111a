// A pumpkin party in stages. The child gathers the orange pumpkins, carves a face into one, sorts six by their faces
// and, in the longer set, counts what is in each box. No answer is scored.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class HalloweenQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;

private:
    void beginStage(int z, std::string_view background);
    Sprite* beginRoomStage(int z, const std::string& task);  // answers the table
    Sprite* addBox(int number);

    void initiateStage1();  // gathering
    void onPumpkinTouched(Node* pumpkin, bool isOrange);
    void finishStage1AndStartNextStage();
    void createCross(const Node* pumpkin);

    void initiateStage2();  // carving
    void pumpkinAndSpiderEntryAnim();
    void onFaceOptionTouched(int face);
    void takePumpkinAwayAndFinishStage();
    void finishStage2AndStartNextStage();

    void initiateStage3();  // sorting
    void pegMatched(Node* pumpkin);
    void finishStage3AndStartNextStage();

    void initiateStage4();  // counting
    void animateCountPumpkinBox(int number);
    void onCountPumpkinBoxTouch(int number);
    void onPumpkinCount(Node* pumpkin);
    void finishStage4AndStartNextStage();

    Node* stageNode_ = nullptr;  // the latest; the one before may still be fading in front of it
    int orangePumpkinsGathered_ = 0;
    Sprite *pumpkin_ = nullptr, *spider_ = nullptr;
    bool faceCarvingEnabled_ = false, finalizeButtonShown_ = false;
    int draggablePumpkinsLeft_ = 0;
    std::vector<Sprite*> countBoxes_;
    int currentCountBox_ = 1;
    bool countBoxTouchEnabled_ = false;
    int pumpkinsInBox_ = 0, countedPumpkins_ = 0;
};

}  // namespace WhApp::Quiz
