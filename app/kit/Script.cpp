/*
 * Plays sounds and joins actions in time. Functions that return an `Action` only build it, and it
 * takes effect when a node runs it; the plain sound functions, `glideForever` and `keepSafe` act
 * at once. Lists of sounds or cues become one step each, which are then joined one after another
 * or side by side.
 */
#include "kit/Script.h"

#include "common/Utilities.h"
#include "services/ResourceLoader.h"

namespace WhApp::Controls {

namespace {

constexpr const char* Praises[] = {"applause_goodjob_1",    "applause_greatjob_1",    "applause_bravo_1",
                                   "applause_terrific_1",   "applause_intelligent_1", "applause_superjob_1",
                                   "applause_youdid_1",     "applause_amazing_1",     "applause_brilliant_0",
                                   "applause_phenomenal_0", "applause_excellent_0",   "applause_youchamp_1"};

// A child without a picture that shares its parent's life, and so learns when the parent leaves.
// `save_` can run several times, once for each trip to the background and again at the end, so it
// must bear repeating.
class Keeper : public Node {
public:
    explicit Keeper(std::function<void()> save) : save_(std::move(save)) {
        on(EnterBackgroundEvent, [this](void*) { save_(); });
    }
    void leave() override { save_(); }

private:
    std::function<void()> save_;
};

}  // namespace

// --- sounds

void playSound(const std::string& sound) {
    AudioManager::getInstance()->playSound(sound);
}

void playAlone(const std::string& sound) {
    // Has to come first, or it would end the new sound as well.
    AudioManager::getInstance()->stopAllSoundEffects();
    playSound(sound);
}

std::uint32_t loopSound(const std::string& sound) {
    // An id is turned into its file here, because `playEffect` is handed a file.
    const std::string file = AudioManager::isFile(sound) ? sound : ResourceLoader::getInstance()->getAudio(sound);
    return AudioManager::getInstance()->playEffect(file, true);
}

Action sayInTurn(const std::vector<std::string>& sounds, float secondsEach) {
    // Each sound gets at least `secondsEach`. Only for a voice does `untilSaid` follow; a noise
    // gets an empty step, so the next sound may begin while it still rings.
    std::vector<Action> steps;
    for (const std::string& sound : sounds)
        steps.push_back(sequence(say(sound), wait(secondsEach), isNoise(sound) ? Action() : untilSaid()));
    return sequence(std::move(steps));
}

Action sayLetter(std::string letter, const std::string& wordSound) {
    // Changes the function's own copy, since the ids are in small letters: "B" gives "alphabet_b"
    // and "alphabet_phonic_b".
    Utilities::tolower(letter);
    return sayInTurn({"alphabet_" + letter, "alphabet_phonic_" + letter, wordSound}, 0.7f);
}

Action applause() {
    return call([] { playSound(anyOf(Praises)); });
}

// --- steps

Action script(const std::vector<Cue>& cues) {
    std::vector<Action> steps;
    // The wait starts when the step before has ended. With cues at 1 and 2 seconds and a first
    // action of 3, the second begins at 1 + 3 + 2 = 6.
    for (const Cue& cue : cues) steps.push_back(sequence(wait(cue.seconds), cue.action));
    return sequence(std::move(steps));
}

Action timeline(const std::vector<Cue>& cues) {
    std::vector<Action> steps;
    // All waits start together, so the same cues begin at 1 and 2 seconds, whatever the first
    // action takes.
    for (const Cue& cue : cues) steps.push_back(sequence(wait(cue.seconds), cue.action));
    return together(std::move(steps));
}

Action thereAndBack(const Action& way) {
    return sequence(way, reverse(way));
}

Action pulse(float secondsEachWay, float large, float normal) {
    return sequence(scaleTo(secondsEachWay, large), scaleTo(secondsEachWay, normal));
}

void glideForever(Node* node, Point entry, Point exit, float speed, const Action& atEntry) {
    // Time is distance by speed, so the first, often shorter way is as fast as the later ones: 300
    // points at 100 take 3 seconds. The speed must be above zero.
    auto glideFrom = [&](Point from) { return moveTo(from.distanceTo(exit) / speed, exit); };
    // The node's place is read now, so set it before the call. In each round it jumps to `entry`,
    // then `atEntry` runs to its end, then it glides.
    node->run(sequence(glideFrom(node->position()), forever(sequence(place(entry), atEntry, glideFrom(entry)))));
}

float anyBetween(int from, int below) {
    return float(Utilities::getRandomNumberWithinRange(from, below));
}

void keepSafe(Node* node, std::function<void()> save) {
    node->add(make<Keeper>(std::move(save)));
}

}  // namespace WhApp::Controls
