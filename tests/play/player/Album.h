// Collects the screens of a story for its sheet, with the words spoken at each: the start, each change of
// screen, some moments before a touch, the end, and wherever the story asks. tools/sheet sets SHEET to a folder,
// which gets the pictures and "screens.txt", and SHEET_GAME to the game that it wants to see.
#pragma once

#include "tests/play/Player.h"
#include "tests/play/player/Ears.h"

#include <set>

namespace play {

std::string testName();  // of the one that is running

class Album {
public:
    static std::unique_ptr<Album> ifWanted(const Player& child, const Ears& ears);
    Album(const Player& child, const Ears& ears, std::string folder, std::string game);

    void opensGame(const std::string& uri);
    void afterStep();
    void beforeTouch();
    void take(const std::string& caption);
    void close();  // takes the last screen and writes what was collected; opening a game begins anew

private:
    using Things = std::set<std::string>;
    struct Screen {
        std::string file, caption;
        float time = 0;
        Things things;
    };
    Things thingsSeen() const;
    void takeByItself(const std::string& caption);
    bool isInEarlierStory(const std::string& caption, const Things& things) const;
    bool isCutOffByGame(const Ears::Clip& clip) const;

    const Player& child_;
    const Ears& ears_;
    std::string folder_, game_;
    bool isOpen_ = false;
    std::vector<Screen> screens_;
    std::size_t firstClip_ = 0;
    Things taken_, glimpsed_;  // on the last screen that was taken, and at the last look
    float nextLook_ = 0;
    std::vector<float> touches_;  // when
};

}  // namespace play
