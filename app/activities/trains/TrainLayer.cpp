/*
 * Places the train one ride away from the middle of the screen, moves it by that same ride each
 * time, and judges the drops for the games built on it.
 */
#include "activities/trains/TrainLayer.h"

namespace WhApp::ActivityCommon {

namespace {
constexpr int TrainZ = 100;
}

void TrainLayer::createTrainNode(Heading heading) {
    ride_ = onScreen(float(heading), 0);
    trainNode = Node::create();
    trainNode->setContentSize(visibleSize);
    trainNode->setAnchor(0.5f, 0.5f);
    // For Left the ride is minus one screen, so the train starts a screen to the right. One ride
    // centres it and the next takes it out on the left.
    trainNode->setPosition(visibleSize.center() - ride_);
    contentNode->add(trainNode, TrainZ);
}

void TrainLayer::moveTrainIn(const std::string& words) {
    moveTrain();
    play(script({{RideSeconds, say(words)}}));
}

void TrainLayer::moveTrain() {
    playSound("effect_train");
    trainNode->run(moveBy(RideSeconds, ride_));
}

std::string TrainLayer::matchKey(std::string_view colour) {
    return filled("objectType_{0}", colour);
}

TrainLayer::Drop TrainLayer::judgeDrop(const Node* item, const std::vector<Node*>& targets, std::string_view key,
                                       float threshold) {
    Drop drop = Drop::Beside;
    for (const Node* target : targets) {
        if (DomUtils::rectOverlapPercentage(target->worldBox(), item->worldBox()) <= threshold) continue;
        if (target->name() == key) return Drop::Matched;
        // Only remembered, since a later target may still match.
        drop = Drop::Wrong;
    }
    return drop;
}

void TrainLayer::sayPlaced(const std::string& word) {
    playSound("effect_puzzle_piece_drop");
    play(sayInTurn({"effect_bubble_2", word}, 0.2f));
}

}  // namespace WhApp::ActivityCommon
