/*
 * Runs the game from the menu to the replay screen: `loadView` offers the rooms, `loadRoom` puts
 * random letters into the hiding places, and each tap leads through `alphabetTouchListener` to
 * `alphabetFound`, which shows the letter large. `foundCount` rises with each tap, and once it
 * equals the number of hiding places the replay screen follows.
 */
#include "activities/playtime/AlphabetFindingActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings hunt{.name = "AlphabetFindingActivityLayer",
                            .folder = "activities/alphabet_finding_activity/",
                            .sceneKeys = {.rotation = true}};
const GameRow<AlphabetFindingActivityLayer> row{hunt.name};

constexpr float RoomButtonX[] = {0.18f, 0.82f, 0.5f}, RoomButtonY = 0.35f;  // shares of the screen
constexpr int ButtonZ = 100;
const std::vector<std::string_view> HidingPlaces{"alphabet_1", "alphabet_2", "alphabet_3", "alphabet_4", "alphabet_5",
                                                 "alphabet_6", "alphabet_7", "alphabet_8", "alphabet_9"};
constexpr float PraiseSeconds = 1.5f, LargeLetterSeconds = 5.5f;

}  // namespace

AlphabetFindingActivityLayer::AlphabetFindingActivityLayer(const Url& uri) : ActivityLayer(hunt, uri) {}

void AlphabetFindingActivityLayer::loadView() {
    loadBackground(asset("menu_background.png"));
    for (int room = 1; float x : RoomButtonX) {
        // `room` is copied into the handler, since the loop goes on counting. Rooms 1, 2 and 3
        // stand left, right and in the middle.
        addButton(contentNode, asset("menu_room{0}.png", room), onScreen(x, RoomButtonY), ButtonZ, "room",
                  [this, room] { loadRoom(room); });
        ++room;
    }
    speak(clip("screen_1"));
}

void AlphabetFindingActivityLayer::loadRoom(int room) {
    roomIndex = room;
    if (!loadScene(asset("alphabet_finding_room_{0}.json", roomIndex), HidingPlaces)) return;
    showScene();
    std::string letters = "abcdefghijklmnopqrstuvwxyz";
    // Taking letters from the front of a shuffled alphabet keeps them distinct: if it begins with
    // "qdm", the first place gets q and the second d.
    std::ranges::shuffle(letters, rng());
    for (std::size_t index = 0; std::string_view name : HidingPlaces) {
        const std::string letter = letters.substr(index++, 1);
        Sprite* place = sprite(name);
        place->setTexture(asset("alphabet_{0}.png", letter));
        alphabetTouchListener(place, letter);
    }
    speak(clip("screen_2_3_4"));
}

void AlphabetFindingActivityLayer::alphabetTouchListener(Node* place, const std::string& letter) {
    // The tap counts at once, though the large letter comes 1.5 seconds later; `onTapOnce` keeps a
    // place from counting twice.
    onTapOnce(place, [this, place, letter] {
        playAlone(clip("correct"));
        ++foundCount;
        place->setVisible(false);
        after(PraiseSeconds, [this, letter] { alphabetFound(letter); });
    });
}

void AlphabetFindingActivityLayer::alphabetFound(const std::string& letter) {
    Sprite* large = addPictureInCenter(contentNode, asset("alphabets/{0}.png", letter), Topmost);
    speak(clip("screen_" + letter));
    // With all places found the large letter gets no removal of its own: the replay screen comes
    // after the same 5.5 seconds.
    if (foundCount == std::ssize(HidingPlaces))
        after(LargeLetterSeconds, [this] { showReplayButton(); });
    else
        large->run(sequence(wait(LargeLetterSeconds), removeSelf()));
}

void AlphabetFindingActivityLayer::showReplayButton() {
    newScreen(asset("room_{0}.png", roomIndex));
    ActivityLayer::showReplayButton();
}

}  // namespace WhApp::ActivityCommon
