/*
 * Asks for three pairs of opposites per scene, one after another. foundCount tells which pair is
 * due, and isAsking opens the answers from the prompt's pulse to the right tap. startScene lets
 * the scene's sentence play, askForNextPair pulses a prompt, choose judges the tap, and removePair
 * clears the pair, then asks again, loads the next scene or ends the activity.
 */
#include "activities/lessons/OppositeWordHuntActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const SceneChainSettings lesson{
    .activity = {.name = "OppositeWordHuntActivityLayer", .folder = "activities/opposite_word_hunt/"},
    .firstFile = "screen_1.json"};
const GameRow<OppositeWordHuntActivityLayer> row{lesson.activity.name};

// An object's role is its selector: 1 to 3 are the prompts, 4 to 6 their opposites.
constexpr int PairCount = 3;
constexpr float ThinkingSeconds = 0.5f, SentenceSeconds = 3;
constexpr std::string_view WrongSounds[] = {"wrong_1", "wrong_3", "wrong_5"};

std::string promptOf(int pair) {
    return std::to_string(pair);
}
// The opposite of prompt 2 is picture 5.
std::string answerOf(int pair) {
    return std::to_string(pair + PairCount);
}

}  // namespace

OppositeWordHuntActivityLayer::OppositeWordHuntActivityLayer(const Url& uri) : SceneChainActivityLayer(lesson, uri) {}

void OppositeWordHuntActivityLayer::applyRole(Sprite* picture, const SceneChainObjectSchema& object) {
    if (object.answer >= 1 && object.answer <= 2 * PairCount)
        DomUtils::setSelector(picture, std::to_string(object.answer));
}

void OppositeWordHuntActivityLayer::startScene() {
    foundCount = 0;
    for (int pair = 1; pair <= PairCount; ++pair) {
        if (!sceneHas({promptOf(pair), answerOf(pair)})) return;
        onTap(node(answerOf(pair)), [this, pair] { choose(pair); }, {.allowed = [this] { return isAsking; }});
    }
    play(script({{0, say(clip("screen{0}", sceneCounter))}, {SentenceSeconds, [this] { askForNextPair(); }}}));
}

void OppositeWordHuntActivityLayer::askForNextPair() {
    isAsking = true;
    DomUtils::pulseEffect(node(promptOf(foundCount + 1)));
}

void OppositeWordHuntActivityLayer::choose(int pair) {
    contentNode->stopActions();  // a "try again" that is still to come no longer holds
    playAlone(clip("select_sound"));
    // Pairs are due in the order 1, 2, 3. After a wrong tap isAsking stays true, so the child can
    // try again at once.
    if (pair != foundCount + 1) {
        play(script({{ThinkingSeconds, say(clip(anyOf(WrongSounds)))}}));
        return;
    }
    // Closed before the script starts, so that a second tap can't count again or stop the steps
    // that remove the pair.
    isAsking = false;
    ++foundCount;
    play(script({{ThinkingSeconds, say(clip("screen{0}{1}", sceneCounter, pair))},
                 {SentenceSeconds, [this] { removePair(); }}}));
}

void OppositeWordHuntActivityLayer::removePair() {
    // foundCount has already gone up and names the pair just found: 1 removes "4" and "1".
    node(answerOf(foundCount))->remove();
    node(promptOf(foundCount))->remove();
    if (foundCount < PairCount) return askForNextPair();
    if (!currentJsonPath.empty()) return loadView();
    speak(clip("screen8end"));
    after(SentenceSeconds, [this] { completeActivity(); });
}

}  // namespace WhApp::ActivityCommon
