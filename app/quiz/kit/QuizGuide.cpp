#include "quiz/kit/QuizGuide.h"

#include "common/AudioManager.h"
#include "common/Utilities.h"
#include "controls/ui/DomUtils.h"
#include "quiz/framework/QuizBaseLayer.h"

namespace WhApp::Quiz {

Sprite* showGuideHand(Node* layer, Point from, Point to, float pauseBeforeAgain) {
    constexpr int HandZ = 5050;
    Sprite* hand = QuizBaseLayer::addSpriteTo(layer, "common/chrome/quiz/hand.png", from, HandZ, "guideHand");
    hand->setScale(0.6f);
    DomUtils::pendulamEffect(hand);
    hand->run(sequence(wait(0.5f), moveTo(1, to), wait(0.5f), moveTo(0.2f, from), wait(pauseBeforeAgain), moveTo(1, to),
                       fadeOut(0.2f), removeSelf()));
    return hand;
}

Action sayInTurn(const std::vector<std::string>& audioIds, float pause) {
    std::vector<Action> steps;
    for (const std::string& id : audioIds) {
        if (!steps.empty()) steps.push_back(wait(pause));
        steps.push_back(say(id));
    }
    return sequence(std::move(steps));
}

Action sayLetterAndWord(std::string letter, const std::string& wordAudioId, float pause) {
    if (letter.empty()) return sayInTurn({"", "", wordAudioId}, pause);
    Utilities::tolower(letter);
    return sayInTurn({"alphabet_" + letter, "alphabet_phonic_" + letter, wordAudioId}, pause);
}

Action sayNumber(int number) {
    return say("number_" + Utilities::itos(number));
}

}  // namespace WhApp::Quiz
