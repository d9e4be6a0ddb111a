// What both train games have: a train that rolls in and out, and coaches that take things of their own colour.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class TrainLayer : public ActivityLayer {
protected:
    static constexpr float RideSeconds = 5;
    enum class Heading { Left = -1, Right = 1 };
    enum class Drop { Matched, Wrong, Beside };

    using ActivityLayer::ActivityLayer;

    void createTrainNode(Heading heading);       // empty, as large as the screen, and a screen away
    void moveTrainIn(const std::string& words);  // which are said when it has come
    void moveTrain();                            // by a screen

    static std::string matchKey(std::string_view colour);  // the name of that colour's coach
    // The target with this name counts first, if the item lies on several by more than so many percent.
    static Drop judgeDrop(const Node* item, const std::vector<Node*>& targets, std::string_view key, float threshold);
    void sayPlaced(const std::string& word);

    Node* trainNode = nullptr;

private:
    Point ride_;
};

}  // namespace WhApp::ActivityCommon
