// The picture books, read from cover to cover.
#include "tests/play/Player.h"

using play::Player;

namespace {

// One touch and what has to follow it. Empty words or an empty picture mean that this part isn't
// checked; some sound is required in either case.
struct Tap {
    std::string thing;
    std::string words = {};    // that answer it
    std::string picture = {};  // that is seen then
};
// The words are a part of the narration that opens the page. They also name the page in pictures
// and in failure messages.
struct Page {
    std::string words;
    std::vector<Tap> taps = {};
    bool isTask = false;  // the page can't be turned before its taps
};
struct Book {
    std::string storyId;
    std::vector<Page> pages;
    // GoogleTest finds this friend when it prints a parameter, so a failure shows the story's id
    // instead of the raw bytes of the struct.
    friend void PrintTo(const Book& book, std::ostream* out) { *out << book.storyId; }
};

// A thing that is listed several times is tapped that often, and only some steps have an answer to
// check: the third tap on the crow expects "Thank you" and jug_low, the second just a sound. The
// last page has no taps, because the story stops before playing along with it.
const Book books[] = {
    {"the_thirsty_crow",
     {{"very thirsty", {{"sun"}}},
      {"looked everywhere",
       {{"pond", "all dry", "pond_found"},
        {"bucket", "Only me", "bucket_found"},
        {"can", "Not one drop"},
        {"can", "Not one drop"}}},
      {"a jug"},
      {"Tap the pebbles",
       {{"pebbles", "One", "jug_1"},
        {"pebbles", "Two"},
        {"pebbles", "Three"},
        {"pebbles", "Four"},
        {"pebbles", "Five", "jug_5"}},
       true},
      {"help her drink", {{"cora", "", "sip"}, {"cora"}, {"cora", "Thank you", "jug_low"}}, true},
      {"The end"}}},
    {"ant_and_grasshopper",
     {{"All summer", {{"gus"}, {"annie", "Busy"}}},
      {"Tap the strawberry",
       {{"corn", "", "basket_0"}, {"strawberry", "acorn", "basket_1"}, {"acorn", "corn"}, {"corn", "full", "basket_3"}},
       true},
      {"Come and play", {{"flower_pink"}, {"flower_orange"}}},
      {"autumn", {{"tree", "", "tree_1"}, {"tree"}, {"tree", "Oh dear", "tree_3"}}, true},
      {"Knock", {{"home"}, {"home"}, {"home", "Come in", "home_open"}}, true},
      {"soup", {{"soup"}, {"soup"}, {"soup", "Next summer", "soup_3"}}, true},
      {"The end"}}},
};

class ActivityStoryPageLayer : public testing::TestWithParam<Book> {};

// Hears the narration to its end before it looks for invitations, so one that is visible at that
// moment came too early.
void listens(Player& child, const Page& page) {
    child.waitsForWords(page.words);
    child.waitsForSilence();
    // The narration fits its page: nothing invites the child to go on before it has ended.
    for (const char* invitation : {"arrow", "hand", "replayButton"}) EXPECT_FALSE(child.sees(invitation)) << page.words;
    child.takesPicture(page.words);
}

// Expects the narration to be over, as after listens. A task page invites with a hand, another
// page with an arrow.
void playsAlong(Player& child, const Page& page) {
    child.waitsFor(page.isTask ? "hand" : "arrow", 2);
    const engine::Size screen = engine::stage().visibleSize();
    // The stray tap: on a screen 800 wide it falls at (770, 30) on a task page and at (400, 250)
    // on another.
    child.taps(page.isTask ? engine::Point{screen.width - 30, 30} : engine::Point{screen.width / 2, 250});
    child.waits(0.5f);
    // A page that had turned would have begun its own narration, so any words here give it away.
    EXPECT_EQ(child.words(), "") << "a stray tap turned the page " << page.words;
    for (const Tap& tap : page.taps) {
        child.taps(tap.thing);
        child.waits(0.5f);
        EXPECT_FALSE(child.sounds().empty()) << tap.thing;
        EXPECT_TRUE(tap.words.empty() || child.said(tap.words)) << tap.words;
        EXPECT_TRUE(tap.picture.empty() || child.seesPicture(tap.picture)) << tap.picture;
        // The next tap waits for silence, since two voices at once fail a story.
        child.waitsForSilence();
    }
    if (!page.taps.empty()) child.takesPicture("after the taps");
}

}  // namespace

TEST_P(ActivityStoryPageLayer, IsReadToItsEndAndAgain) {
    play::playOnBothFrames([](Player& child) {
        const auto& [storyId, pages] = GetParam();
        child.opensGame("ActivityStoryPageLayer", "storyId=" + storyId);
        for (const Page& page : pages) {
            listens(child, page);
            // Compares addresses, so page has to stay a reference: a copy would never match, and
            // the child would wait for an arrow on the last page, where the replay button comes
            // instead.
            if (&page == &pages.back()) break;
            playsAlong(child, page);
            child.taps("arrow");
        }
        child.waitsFor("replayButton", 4);
        child.takesPicture("the end");
        EXPECT_THAT(child.cutOff(), testing::IsEmpty());
        EXPECT_THAT(child.playing(), testing::IsEmpty());
        EXPECT_EQ(child.reported("GameComplete"), 1);
        EXPECT_EQ(child.stored("UserScreenCounter"), "1");

        child.taps("replayButton");
        // Starting again means hearing the first page's narration anew, not only seeing its
        // picture.
        child.waitsForWords(pages.front().words);
        EXPECT_EQ(child.reported("GameReplay"), 1);
        child.leaves();
    });
}

TEST(PictureBooks, ImpatientTapsMakeNoChorus) {  // two voices at once fail a story
    play::play([](Player& child) {
        child.opensGame("ActivityStoryPageLayer", "storyId=the_thirsty_crow");
        child.waitsFor("arrow", 30);
        child.taps("arrow");
        child.waitsForWords("looked everywhere");
        // The taps come 0.4 seconds apart without waiting for the answers, and the pond is tapped
        // twice. Whatever is dropped on the way, the answer to the last thing, the can, must be
        // heard.
        for (const char* thing : {"pond", "pond", "bucket", "can"}) {
            child.taps(thing);
            child.waits(0.4f);
        }
        EXPECT_TRUE(child.said("Not one drop"));
        child.waitsForSilence();
    });
}

// The story's id becomes a part of the test's name, so it has to be unique and made of letters,
// digits and underscores only.
INSTANTIATE_TEST_SUITE_P(Books, ActivityStoryPageLayer, testing::ValuesIn(books),
                         [](const auto& book) { return book.param.storyId; });
