// Opens everything that has a row in a table of quizzes, activities or pages, and plays there as a very
// small child would: taps and drags with both hands and the back key, without any sense. Nothing may crash,
// end the app or be missing. WALK=1000 makes the walks that many moves long.
#include "tests/play/Player.h"

#include "common/Navigator.h"
#include "common/ProtocolHandler.h"
#include "desktop/Games.h"
#include "quiz/framework/QuizFactory.h"

#include <random>

using namespace engine;
using play::Player;
using WhApp::Navigator;

namespace {

constexpr int UsualMoves = 60;

std::vector<std::string> gamesWithAScreen() {
    std::vector<std::string> games = desktop::gameNames();
    std::erase(games, "CountTheFeaturesQuiz");  // always passed over
    return games;
}

// What isn't a game: the home page, the stickers ... Its parts don't open by themselves, and the parents' page doesn't
// open to a child.
std::vector<std::string> otherPages() {
    std::vector<std::string> pages = WhApp::QuizFactory::getPageNames();
    std::erase_if(pages, [](const std::string& id) {
        return id == "exitAppScreen" || id == "VaveZoz.ParentPageScene" || id.starts_with("VaveZoz.Home") ||
               !desktop::uriOfGame(id).empty();
    });
    pages.push_back("Tallycove");
    return pages;
}

std::string uriOfPage(const std::string& id) {
    return "appprotocol://page?id=" + id;
}

std::string asTestName(const testing::TestParamInfo<std::string>& place) {
    std::string name = place.param;
    std::ranges::replace(name, '.', '_');
    return name;
}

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

// `opens` leads to what is being tried, whenever the child has found the way home.
void playsWithoutSense(Player& child, const std::function<void()>& opens) {
    constexpr int OtherHand = 1, RestingHand = 2;
    const char* wanted = std::getenv("WALK");
    const int moves = wanted ? std::atoi(wanted) : UsualMoves;
    std::minstd_rand chance(child.seed() + unsigned(stage().frameSize().width));
    bool isOtherHandDown = false, isHandResting = false;
    for (int i = 0; i < moves; ++i) {
        if (Navigator::isHome()) {
            opens();
            if (std::exchange(isHandResting, false)) child.losesTouch(RestingHand);
        }
        // In the second half, a hand lies on something all the time.
        if (i >= moves / 2 && !std::exchange(isHandResting, true))
            child.putsDown(somewhere(child, chance), RestingHand);
        switch (chance() % 24) {
            case 0:
            case 1:
                child.waits(float(chance() % 40) / 10);
                break;
            case 2:
                if (!Navigator::isHome()) child.pressesBack();
                break;
            case 3:
                child.goesToBackground();
                isOtherHandDown = isHandResting = false;
                break;
            case 4:
            case 5:
            case 6:
            case 7:
                if (!std::exchange(isOtherHandDown, !isOtherHandDown)) {
                    child.putsDown(somewhere(child, chance), OtherHand);
                } else {
                    child.movesTo(somewhere(child, chance), Stage::Step, OtherHand);
                    child.lifts(OtherHand);
                }
                break;
            default:
                if (chance() % 3 == 0)
                    child.strokes({somewhere(child, chance), somewhere(child, chance)}, 0.3f);
                else
                    child.taps(somewhere(child, chance));
        }
        if (child.hasLeft()) child.fails("the app has ended, though nobody asked it to");
    }
    if (isOtherHandDown) child.losesTouch(OtherHand);
    if (isHandResting) child.losesTouch(RestingHand);
}

class Walk : public testing::TestWithParam<std::string> {};
class WalkOnPage : public testing::TestWithParam<std::string> {};

}  // namespace

TEST_P(Walk, SurvivesASmallChild) {
    play::playOnBothFrames([&](Player& child) {
        const auto opens = [&] { child.opensGame(GetParam()); };
        opens();
        child.waits(2);
        for (const std::string& fault : child.findsUnderButtons()) ADD_FAILURE() << fault;
        playsWithoutSense(child, opens);
        child.waits(0.5f);  // for a button that was just tapped
        if (Navigator::isHome()) opens();
        child.leaves();
    });
}

// The longest phones show the widest page, and beside it its outermost pixels.
TEST_P(Walk, SeesNoBareEdgesOnALongPhone) {
    constexpr Size Long{800, 360};
    play::play(
        [](Player& child) {
            child.opensGame(GetParam());
            child.waits(2);
            const Size page = stage().visibleSize();
            for (const float x : {1.f, page.width - 1})
                for (const float height : {0.03f, 0.5f, 0.97f}) {
                    const Point edge{x, height * page.height};
                    EXPECT_TRUE(child.topmostAt(edge) || child.colorAt(edge) != Color4(Color3::Black))
                        << edge.x << ", " << edge.y;
                }
        },
        Long);
}
INSTANTIATE_TEST_SUITE_P(Games, Walk, testing::ValuesIn(gamesWithAScreen()), asTestName);

TEST_P(WalkOnPage, SurvivesASmallChild) {
    play::playOnBothFrames([](Player& child) {
        const auto opens = [&] { child.opens(uriOfPage(GetParam())); };
        opens();
        ASSERT_EQ(child.page(), uriOfPage(GetParam()));
        playsWithoutSense(child, opens);
    });
}
INSTANTIATE_TEST_SUITE_P(Others, WalkOnPage, testing::ValuesIn(otherPages()), asTestName);

// From place to place without any order, with two hands, out of the app and back into it.
class WalkAbout : public testing::TestWithParam<unsigned> {};

TEST_P(WalkAbout, FindsTheWayHome) {
    play::play([](Player& child) {
        using WhApp::ProtocolHandler;
        std::minstd_rand chance(child.seed());
        std::vector<std::string> uris;
        for (const std::string& id : otherPages()) uris.push_back(uriOfPage(id));
        for (const std::string& game : desktop::gameNames())
            uris.push_back(desktop::uriOnTile(desktop::uriOfGame(game)));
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
                    if (!Navigator::isHome()) child.pressesBack();
                    break;
                case 3:
                    child.goesToBackground();
                    break;
                case 4:
                    child.waits(float(chance() % 30) / 10);
                    break;
                default:
                    child.tapsTogether({somewhere(child, chance), somewhere(child, chance)});
                    child.waits(0.1f);
            }
        }
        child.waits(0.1f);  // for the page that the last touch has led to
        ProtocolHandler::getInstance()->execute(std::string(ProtocolHandler::GoHome));
        child.waits(0.1f);
        EXPECT_EQ(child.page(), home);
    });
}

INSTANTIATE_TEST_SUITE_P(Seeds, WalkAbout, testing::Range(1u, 4u));
