/*
 * Feeds the parrot by dragging chillies to it and checks what it says and which chillies remain.
 * The colour and the number are taken from its spoken request by hearsRequest, so the first two
 * tests don't depend on the order in which it asks. feeds then carries one chilli of a colour to
 * the parrot's ring. The last test drops a chilli before any request has been made.
 */
#include "tests/play/Player.h"

#include <set>

using namespace engine;
using play::Player;

namespace {

constexpr const char* Game = "ParrotActivityLayer";

struct Request {
    std::string colour;
    int count;
};

// Finds the colour in the words and looks for "two" directly before it: "two red" gives {"red",
// 2}, and "red" without it gives {"red", 1}. If no colour is found there is no Request to return,
// so fails must not come back.
Request hearsRequest(Player& child) {
    child.waitsForWords("to my beak");
    const std::string words = child.words();
    for (std::string colour : {"red", "yellow", "green"})
        if (words.find(colour) != words.npos) return {colour, words.find("two " + colour) != words.npos ? 2 : 1};
    child.fails("no colour is named in: " + words);
}

void feeds(Player& child, const std::string& colour) {
    child.drags(child.waitsFor("chilli_" + colour), child.waitsFor("parrot_ring_2"));
}

}  // namespace

TEST(ParrotActivityLayer, ItIsFedEachColourOnceAndThenTheStoryCanBeToldAgain) {
    play::play([](Player& child) {
        child.opensGame(Game);
        std::set<std::string> colours;
        for (int turn = 0; turn < 3; ++turn) {
            const auto [colour, count] = hearsRequest(child);
            colours.insert(colour);
            child.waitsForSilence();
            child.takesPicture("it asks");
            // Counted before the feeding, because a chilli that is eaten disappears: if two are
            // asked for, two fewer must be left.
            const std::size_t before = child.seesAll("chilli_" + colour).size();
            for (int fed = 0; fed < count; ++fed) {
                feeds(child, colour);
                EXPECT_TRUE(child.said("Thank you"));
            }
            EXPECT_EQ(child.seesAll("chilli_" + colour).size(), before - count);
            EXPECT_TRUE(child.sees("parrot_chilli"));
            child.takesPicture("it has enough");
            child.waitsForWords("Bye bye");
            child.waits(1.8f);
            if (turn == 0) child.takesPicture("it flies off");
        }
        // Three turns and three different colours mean that none was asked for twice.
        EXPECT_EQ(colours.size(), 3);
        child.waitsFor("replayButton");
        EXPECT_EQ(child.reported("ActivityComplete"), 2);  // entering any activity records one too
        child.taps("replayButton");
        child.waitsForWords("hungry parrot");
        EXPECT_EQ(child.reported("ActivityReplay"), 1);
    });
}

TEST(ParrotActivityLayer, AWrongChilliGoesBackAndTheParrotAsksAgainUnlessItHasEnough) {
    play::play([](Player& child) {
        child.opensGame(Game);
        const auto [colour, count] = hearsRequest(child);
        // Always differs from the requested colour: green if that is red, otherwise red.
        const std::string other = colour == "red" ? "green" : "red";
        Node* wrong = child.sees("chilli_" + other);
        const Point home = wrong->position();
        feeds(child, other);
        EXPECT_EQ(wrong->position(), home);
        EXPECT_TRUE(child.said(colour));

        // Let go away from the parrot, even the right chilli gets no answer.
        child.drags(child.sees("chilli_" + colour), Point{60, 200});
        EXPECT_EQ(child.words(), "");

        for (int fed = 0; fed < count; ++fed) feeds(child, colour);
        // It has had enough by now, so a wrong chilli must not make it ask again.
        child.drags(wrong, child.sees("parrot"));
        EXPECT_FALSE(child.said("bring"));
        child.leaves();
    });
}

TEST(ParrotActivityLayer, AChilliThatComesTooEarlyGoesBackAndTheParrotNeverTalksOverItself) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.waitsForWords("I love chillies");
        child.waits(2);
        const std::size_t before = child.seesAll("chilli_red").size();
        child.drags(child.sees("chilli_red"), child.sees("parrot"));
        EXPECT_EQ(child.seesAll("chilli_red").size(), before);
        EXPECT_TRUE(child.said("to my beak"));
        child.waits(1);  // now it asks by itself
        // Requests are known by "_want_" in their path. The early chilli has already made the
        // parrot ask, so a second request started on top of that one would make the count 2.
        const auto isRequest = [](const std::string& sound) { return sound.find("_want_") != sound.npos; };
        EXPECT_EQ(std::ranges::count_if(child.playing(), isRequest), 1);
    });
}
