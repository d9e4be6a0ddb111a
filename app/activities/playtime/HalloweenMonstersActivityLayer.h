// Four friendly monsters as jigsaws. Finishing the newest one opens the next, also over visits; there is no end.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class HalloweenMonstersActivityLayer : public ActivityLayer {
public:
    explicit HalloweenMonstersActivityLayer(const Url& uri);

private:
    void loadView() override;  // the title
    void loadSecondScene();    // the monsters to choose from
    void addMonsterButton(int monster);
    void loadThirdScene();  // a jigsaw
    void pieceTouchListener(Node* piece, Node* slot);
    void showCompletedPuzzle();
    void playMusic(std::string_view name);

    // How many monsters are done; one more than all of them once the child has been congratulated.
    static int getCurrentSetIndex();
    static void incrementIndex();

    int currentSetIndex = 0;  // as it was when the monsters were last shown
    int selectedMonster = 1;
    int placedPieceCount = 0, pieceCount = 0;
};

}  // namespace WhApp::ActivityCommon
