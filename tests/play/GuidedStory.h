// How a child goes through the nature stories: listening, tapping when asked, and sorting on the boards.
#pragma once

#include "tests/play/Player.h"

namespace play {

// Fails when the guide talks over his own words on the way.
inline void listensUntil(Player& child, const std::string& words) {
    auto hasBeenSaid = [&] {
        Texts voices = child.playing();
        std::erase_if(voices, [](const std::string& path) { return !std::isdigit(path[path.rfind('/') + 1]); });
        if (voices.size() > 1) child.fails(voices[0] + " and " + voices[1] + " speak at once");
        return child.said(words);
    };
    child.waitsUntil(hasBeenSaid, words, 40);
}

// A tap that comes too early does nothing; then the very edge of the screen will do, and two taps count as one.
inline void tapsWhenAsked(Player& child, const std::string& words) {
    const engine::Point edge{8, 250};
    listensUntil(child, words);
    child.taps(edge);
    child.waits(9);
    EXPECT_EQ(child.words(), "");
    child.takesPicture(words);
    child.taps(edge);
    child.taps(edge);
    child.waits(0.6f);
}

inline void sortsOut(Player& child, const std::string& task, const std::string& wanted, const std::string& others,
                     std::size_t count) {
    child.waitsForWords(task);
    child.tapsPicture(wanted);
    child.waits(3.5f);
    ASSERT_EQ(child.seesPictures(wanted).size(), count) << "the boxes wait for the task";
    child.takesPicture(task);
    child.tapsPicture(others);
    EXPECT_TRUE(child.said("Try again"));
    EXPECT_TRUE(child.shows(child.sees("MainCharacter"), "frame_2"));
    child.waitsForSilence();
    EXPECT_EQ(child.seesPictures(others).size(), count);

    const Nodes pictures = child.seesPictures(wanted);
    for (engine::Node* picture : pictures) {
        EXPECT_GE(picture->parent()->worldBox().width, 45);
        child.taps(picture);
        EXPECT_TRUE(child.shows(child.sees("MainCharacter"), "frame_1"));
        EXPECT_EQ(child.heardId("applause_intelligent_1"), picture == pictures.back());
        if (picture != pictures.back()) child.taps(picture);  // it counts once
    }
}

}  // namespace play
