// The child drags the litter on a beach into a bin. Then, again and again, one of three pieces belongs into a bin for
// food scraps, for paper, or for plastic and metal.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class GarbageActivityLayer : public ActivityLayer {
public:
    explicit GarbageActivityLayer(const Url& uri);

private:
    enum class Heading { RightToLeft, LeftToRight };

    void loadView() override;
    void carMove(Heading heading);
    void loadFirstScene();
    void loadSecondScene();
    void addItem(const std::string& picture, Point slot, bool isCorrect);
    void onCorrectDrop(Node* item);

    int remainingCorrectItems = 0;
    bool isSorting = false;
};

}  // namespace WhApp::ActivityCommon
