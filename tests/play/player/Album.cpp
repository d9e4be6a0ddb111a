/*
 * Takes pictures of the stage while a story is played and writes them to a folder with the words
 * spoken at each. afterStep and beforeTouch notice when the things on the screen differ enough
 * from those last taken, and takeByItself then applies the limits and leaves out what an earlier
 * story has shown. close appends the collected screens and words to "screens.txt" and the things
 * to "things.txt", which later stories read back. Opening a game closes the story before it, so
 * the order of these calls decides where a screen belongs.
 */
#include "tests/play/player/Album.h"

#include "common/Navigator.h"
#include "desktop/Games.h"
#include "engine/window.h"
#include "tests/play/player/Screen.h"

#include <unistd.h>

#include <bit>
#include <filesystem>
#include <fstream>
#include <sstream>

namespace play {
namespace {

using namespace engine;

constexpr float LookEvery = 0.75f;  // seconds
constexpr float LongAgo = 5;
constexpr std::size_t MostByItself = 40;
constexpr char LargeMark = '#';  // before a picture that fills much of the screen

// Whether another screen is shown: a large picture has changed, or a good share of the small ones.
bool differ(const std::set<std::string>& a, const std::set<std::string>& b) {
    Texts changed;
    std::ranges::set_symmetric_difference(a, b, std::back_inserter(changed));
    if (std::ranges::any_of(changed, [](const std::string& thing) { return thing.starts_with(LargeMark); }))
        return true;
    // A thing that is replaced counts twice, once gone and once new. With up to 11 things two
    // changes are enough; with 20 it takes five, so three replaced things, which make six, are
    // another screen.
    return changed.size() >= std::max<std::size_t>(2, std::max(a.size(), b.size()) / 4);
}

// The frames of one film count as one picture.
std::string withoutFrame(const std::string& path) {
    // "walk_01.png" and "walk_12.png" both become "walk_". A path without a dot is used whole.
    const std::string stem = path.substr(0, path.rfind('.'));
    return stem.substr(0, stem.find_last_not_of("0123456789") + 1);
}

}  // namespace

std::string testName() {
    // GoogleTest has no current test outside a running one, so this must be called from within a
    // test.
    const testing::TestInfo* test = testing::UnitTest::GetInstance()->current_test_info();
    return std::string(test->test_suite_name()) + "." + test->name();
}

std::unique_ptr<Album> Album::ifWanted(const Player& child, const Ears& ears) {
    const char *folder = std::getenv("SHEET"), *game = std::getenv("SHEET_GAME");
    return folder && *folder ? std::make_unique<Album>(child, ears, folder, game ? game : "") : nullptr;
}

Album::Album(const Player& child, const Ears& ears, std::string folder, std::string game)
    : child_(child), ears_(ears), folder_(std::move(folder)), game_(std::move(game)) {
    isOpen_ = testName().find(game_) != std::string::npos;
}

void Album::opensGame(const std::string& uri) {
    // Must come first: it writes the screens of the game before, and still needs the old isOpen_
    // for its last one.
    close();
    const std::string wanted = desktop::uriOfGame(game_);
    // The added "&" makes the match end at a whole value: a wanted "id=Hop" fits "id=Hop&set=2"
    // but not "id=HopBig".
    isOpen_ = wanted.empty() ? testName().find(game_) != std::string::npos : (uri + "&").starts_with(wanted + "&");
    firstClip_ = ears_.clips().size();
    nextLook_ = child_.seconds() + LookEvery;
}

Album::Things Album::thingsSeen() const {
    Things things;
    for (Node* node : inDrawingOrder()) {
        const auto* label = dynamic_cast<Label*>(node);
        const std::string picture = ownPicture(node);
        if ((!label && picture.empty()) || !isSeen(node)) continue;
        const Rect box = node->worldBox();
        const bool isBackground = box.width >= screen().width * 0.9f && box.height >= screen().height * 0.8f;
        // A background keeps its full path, digits included, so that a change from one numbered
        // background to the next counts as a large one.
        things.insert(label ? label->text() : isBackground ? LargeMark + picture : withoutFrame(picture));
    }
    return things;
}

void Album::afterStep() {
    if (!isOpen_ || child_.page().empty() || child_.seconds() < nextLook_) return;
    nextLook_ = child_.seconds() + LookEvery;
    const Things things = thingsSeen();
    // Compares with the last look and stores this one in the same step. A screen is taken once two
    // looks, at least 0.75 seconds apart, agree, which leaves out most of a transition.
    const bool hasSettled = !differ(things, std::exchange(glimpsed_, things));
    if (hasSettled && (screens_.empty() || differ(things, taken_))) takeByItself("");
    // Words shouldn't stand under a screen of long ago.
    const auto isNewSpeech = [&](const Ears::Clip& clip) {
        // Reads the last screen, so it may run only when there is one, which the condition below
        // checks first. The clip must have begun since about the last look, or old speech would be
        // found again.
        return !clip.words.empty() && clip.start > screens_.back().time + LongAgo &&
               clip.start >= child_.seconds() - LookEvery;
    };
    if (!screens_.empty() && std::ranges::any_of(ears_.clips(), isNewSpeech)) takeByItself("speaking");
}

void Album::beforeTouch() {
    if (!isOpen_) return;
    // Added before it is counted, so the first, second, fourth and eighth touch are due, while the
    // third needs a changed screen.
    touches_.push_back(child_.seconds());
    // Ever more seldom, since a game goes on as it began.
    const bool isDue = std::has_single_bit(touches_.size()) &&
                       (screens_.empty() || child_.seconds() - screens_.back().time > 2 * LookEvery);
    if (isDue || differ(thingsSeen(), taken_)) takeByItself("before touch " + std::to_string(touches_.size()));
}

// Each line of "things.txt" is a screen: its caption and its things, between tabs.
bool Album::isInEarlierStory(const std::string& caption, const Things& things) const {
    // If the file isn't there yet, no line is read and nothing counts as shown before.
    std::ifstream earlier(folder_ + "/things.txt");
    for (std::string line, field; std::getline(earlier, line);) {
        std::istringstream fields(line);
        if (!std::getline(fields, field, '\t') || field != caption) continue;
        Things others;
        while (std::getline(fields, field, '\t')) others.insert(field);
        if (!differ(things, others)) return true;
    }
    return false;
}

// A story's first screen is always taken, for its words to stand under.
void Album::takeByItself(const std::string& caption) {
    // The "end" screen is let through beyond the limit, so a long story still shows how it
    // finished.
    if (!isOpen_ || (screens_.size() >= MostByItself && caption != "end")) return;
    if (WhApp::Navigator::isHome() && !desktop::uriOfGame(game_).empty()) return;  // no screen of the game
    // Set even if the screen is then left out, or the next look would find the same difference
    // again.
    taken_ = thingsSeen();
    if (screens_.empty() || !isInEarlierStory(caption, taken_)) take(caption);
}

// A story touches sooner than a child would, and needn't let a question end.
bool Album::isCutOffByGame(const Ears::Clip& clip) const {
    // For a clip stopped at 12.4, a touch at 12 is taken as the cause, one at 11 isn't, as more
    // than a second lies between.
    const auto isCause = [&](float touch) {
        return touch >= clip.start && clip.stop >= touch && clip.stop - touch < 1;
    };
    return std::ranges::none_of(touches_, isCause) && ears_.wasCutOff(clip);
}

void Album::take(const std::string& caption) {
    if (!isOpen_ || !stage().scene() || !demandGraphics()) return;
    static int count = 0;
    // The process number keeps test runs side by side from overwriting each other's pictures, and
    // the static count does so for the albums within one process.
    const std::string file = std::to_string(getpid()) + "-" + std::to_string(++count) + ".png";
    if (!stage().savePicture(folder_ + "/" + file)) return;
    taken_ = thingsSeen();
    screens_.push_back({file, caption, child_.seconds(), taken_});
}

void Album::close() {
    constexpr float Lead = 2 * LookEvery;  // a screen is taken up to this long after it came
    // Has to run before isOpen_ is cleared, since takeByItself does nothing on a closed album.
    if (!child_.page().empty() && !child_.hasLeft()) takeByItself("end");
    isOpen_ = false;
    if (screens_.empty()) return;
    std::ofstream out(folder_ + "/screens.txt", std::ios::app), things(folder_ + "/things.txt", std::ios::app);
    out << "story\t" << testName() << " (SEED=" << child_.seed() << ")\n";
    const auto& clips = ears_.clips();
    for (std::size_t i = 0; i < screens_.size(); ++i) {
        const Screen& shown = screens_[i];
        out << "screen\t" << shown.file << "\t" << int(shown.time) << " s " << shown.caption << "\n";
        things << shown.caption;
        for (const std::string& thing : shown.things) things << "\t" << thing;
        things << "\n";
        // With screens at 10 and 14 seconds, clips that start up to 12.5 go under the first. With
        // screens at 10 and 11 the bound would be 9.5 and is raised to 10. The last screen gets
        // all the rest.
        const float until = i + 1 < screens_.size() ? std::max(screens_[i + 1].time - Lead, shown.time) : INFINITY;
        // The index moves on across the screens, so a clip is written at most once, and words from
        // before the first screen stand under it.
        for (; firstClip_ < clips.size() && clips[firstClip_].start <= until; ++firstClip_) {
            const Ears::Clip& clip = clips[firstClip_];
            if (!clip.words.empty())
                out << "said\t" << clip.words << (isCutOffByGame(clip) ? " [cut off]" : "") << "\n";
        }
    }
    screens_.clear();
    taken_ = glimpsed_ = {};
    touches_.clear();
}

}  // namespace play
