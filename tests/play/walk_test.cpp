// Opens everything that has a row in a table of quizzes, activities or pages, and plays there as a very
// small child would: taps and drags with both hands and the back key, without any sense. Nothing may crash.
#include "tests/play/Player.h"

#include "activities/framework/ActivityFactory.h"
#include "common/Navigator.h"
#include "common/ProtocolHandler.h"
#include "quiz/framework/QuizFactory.h"

#include <random>

using namespace engine;
using play::Player;

namespace {

struct Place {
    std::string name, uri;
    friend void PrintTo(const Place& place, std::ostream* out) { *out << place.uri; }
};

std::vector<Place> everyPlace() {
    std::vector<Place> places;
    for (const auto& name : WhApp::QuizFactory::getQuizNames())
        places.push_back({"Quiz_" + name, "appprotocol://scene/?id=PlayGroundPage&q1={id=" + name + "}"});
    for (const auto& name : WhApp::ActivityFactory::getActivityNames())
        places.push_back({"Activity_" + name, "appprotocol://page?id=ActivityPage&name=" + name});
    for (const auto& name : WhApp::QuizFactory::getPageNames())
        places.push_back({"Page_" + name, "appprotocol://page?id=" + name});
    for (auto& place : places)
        std::ranges::replace_if(
            place.name, [](char c) { return !std::isalnum(static_cast<unsigned char>(c)); }, '_');
    return places;
}

class Walk : public testing::TestWithParam<Place> {};

// The middle of something that can be seen, or any point at all.
Point somewhere(const Player& child, std::minstd_rand& chance) {
    Size screen = stage().visibleSize();
    Point any{float(chance() % int(screen.width)), float(chance() % int(screen.height))};
    if (chance() % 4 == 0) return any;
    auto nodes = child.seesAll([&](Node* node) {
        Rect box = node->worldBox();
        return box.width > 8 && box.width < screen.width / 2 && Rect({}, screen).contains(box.center());
    });
    return nodes.empty() ? any : nodes[chance() % nodes.size()]->worldBox().center();
}

// Comes down somewhere, and lifts somewhere else the next time.
class OtherHand {
public:
    void moves(Point point) {
        isDown_ = !isDown_;
        events().touch(isDown_ ? TouchPhase::Began : TouchPhase::Ended, {{1, point}});
    }

private:
    bool isDown_ = false;
};

}  // namespace

TEST_P(Walk, SurvivesASmallChild) {
    play::play([](Player& child) {
        const std::string& uri = GetParam().uri;
        std::minstd_rand chance(20);
        seedRandom(20);
        child.opens(uri);
        OtherHand otherHand;
        const std::string there = child.page();
        for (int i = 0; i < 150 && !child.hasLeft(); ++i) {
            if (i < 100 && child.page() != there) child.opens(uri);  // back to what is being tried
            switch (chance() % 12) {
                case 0:
                    child.waits(float(chance() % 40) / 10);
                    break;
                case 1:
                    child.pressesBack();
                    break;
                case 2:
                case 3:
                case 4:
                    child.strokes({somewhere(child, chance), somewhere(child, chance)}, 0.3f);
                    break;
                case 5:
                case 6:
                    otherHand.moves(somewhere(child, chance));
                    break;
                default:
                    child.taps(somewhere(child, chance));
            }
            if (i == 60 && !child.hasLeft()) child.takesPicture("walk/" + GetParam().name);
        }
    });
}

INSTANTIATE_TEST_SUITE_P(Everything, Walk, testing::ValuesIn(everyPlace()),
                         [](const auto& place) { return place.param.name; });

// From place to place without any order, with two hands, out of the app and back into it.
class WalkAbout : public testing::TestWithParam<unsigned> {};

TEST_P(WalkAbout, FindsTheWayHome) {
    play::play([](Player& child) {
        using WhApp::ProtocolHandler;
        std::minstd_rand chance(GetParam());
        seedRandom(GetParam());
        std::vector<std::string> uris;
        for (const Place& place : everyPlace())
            if (place.name != "Page_exitAppScreen") uris.push_back(place.uri);
        for (std::string_view action :
             {ProtocolHandler::GoHome, ProtocolHandler::PlayNow, ProtocolHandler::Stickers, ProtocolHandler::Score,
              ProtocolHandler::ParentsControl, ProtocolHandler::ParentsControlV2, ProtocolHandler::RateUs,
              ProtocolHandler::HomePageSocialShare, ProtocolHandler::MusicToggle, ProtocolHandler::SoundToggle})
            uris.emplace_back(action);

        child.waitsForHome();
        const std::string home = child.page();
        for (int i = 0; i < 250; ++i) {
            switch (chance() % 8) {
                case 0:
                case 1:
                    ProtocolHandler::getInstance()->execute(uris[chance() % uris.size()]);
                    break;
                case 2:
                    if (!WhApp::Navigator::isHome()) child.pressesBack();
                    break;
                case 3:
                    stage().enterBackground();
                    stage().enterForeground();
                    break;
                case 4:
                    child.waits(float(chance() % 30) / 10);
                    break;
                default: {
                    const Touch left{0, somewhere(child, chance)}, right{1, somewhere(child, chance)};
                    events().touch(TouchPhase::Began, {left});
                    events().touch(TouchPhase::Began, {right});
                    child.waits(0.1f);
                    events().touch(TouchPhase::Ended, {left, right});
                    child.waits(0.1f);
                }
            }
        }
        ProtocolHandler::getInstance()->execute(std::string(ProtocolHandler::GoHome));
        child.waits(0.1f);
        EXPECT_EQ(child.page(), home);
    });
}

INSTANTIATE_TEST_SUITE_P(Seeds, WalkAbout, testing::Range(1u, 4u));
