// The player itself: it notices what it is there to notice, and solves each usual kind of quiz.
#include "tests/play/Player.h"

#include "common/AudioManager.h"
#include "controls/interactive/ColorPicker.h"
#include "controls/ui/LayoutHelper.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/framework/QuizFactory.h"
#include "services/ResourceLoader.h"

#include <gtest/gtest-spi.h>

#include <thread>

using namespace WhApp;
using play::Player;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// The tests register quizzes of their own under this name. Each story runs in a forked process, so
// the replacement ends with it.
constexpr const char* Balloons = "BalloonPopQuiz";

// An empty stage over the home page.
Node* opensGround(Player& child) {
    // The home page has to be there first, or its arrival could take the place of the empty scene.
    child.waitsForHome();
    Scene* scene = Scene::create();
    stage().replaceScene(scene);
    child.waits(0.1f);
    return scene;
}

Sprite* addSquare(Node* parent, std::string_view name, Point place) {
    Sprite* square = Sprite::solid({40, 40}, Color3::White);
    square->setPosition(place);
    parent->add(square, 0, name);
    return square;
}

// A square of 60 points, in the tablet's own folder; `colorAt` takes pixels.
std::string picture(const std::string& name, const std::function<Color4(int x, int y)>& colorAt) {
    // Images are measured in pixels, so the side grows with the content scale: at a scale of 2 it
    // is 120.
    const int side = int(60 * stage().contentScale());
    Image* image = Image::create(side, side);
    for (int y = 0; y < side; ++y) {
        for (int x = 0; x < side; ++x) {
            const Color4 color = colorAt(x, y);
            std::ranges::copy(std::array{color.r, color.g, color.b, color.a}, image->pixel(x, y));
        }
    }
    // The name is what the tests look for later, as in "hole.png" or "wall.png". A second picture
    // of the same name overwrites the first.
    const std::string file = files().writable() + name + ".png";
    image->save(file);
    return file;
}

std::string plain(const std::string& name) {
    return picture(name, [](int, int) { return Color4{200, 80, 60, 255}; });
}

// --- quizzes of each kind

using QuizLayer = AttributeBasedQuizLayer;

// What sets one kind of quiz apart. fill writes the data before the layer has its sprites, and
// prepare, if there is one, changes the layer once they are placed. Without hasWrongMove the test
// skips the wrong move and expects no wrong attempt.
struct Kind {
    const char* name;
    void (*fill)(AttributeQuizSchema& quiz);
    void (*prepare)(QuizLayer& layer) = nullptr;
    bool hasWrongMove = true;
    // The test's name is made from this, so names in the table must differ and hold only letters,
    // digits and underscores.
    friend void PrintTo(const Kind& kind, std::ostream* out) { *out << kind.name; }
};

// A real quiz layer that takes its data from a Kind: getData lets it fill the schema, and loadView
// places the sprites and then lets it prepare them.
class TriedQuiz : public QuizLayer {
public:
    explicit TriedQuiz(const Kind& kind) : kind_(kind) {}
    AttributeQuizSchema* getData() override {
        AttributeQuizSchema* quiz = AttributeQuizSchema::create();
        quiz->questionAudioId = "common/chrome/effects/effect_swish.mp3";
        kind_.fill(*quiz);
        return quiz;
    }
    void loadView(AttributeQuizSchema* quiz) override {
        absolutePositionView(quiz);
        // Comes last because some kinds reach for quizSprites.front(), which must exist by then.
        if (kind_.prepare) kind_.prepare(*this);
    }
    // Holds back only a sprite of the solution set that has points left on its path. In kinds
    // without paths every click goes on to the base class.
    void onSolutionSpriteClicked(Node* sprite) override {
        if (!isInSolutionSet(sprite) || AttributeSpriteSchema::of(sprite)->pathPoints.empty())
            QuizLayer::onSolutionSpriteClicked(sprite);  // one that is still on its way stays in play
    }
    // A wrong pair is counted, so that the test finds it in wrongAttempts.
    void onWrongSpriteMatch(Sprite*, Sprite*) override { wrongAttempt(); }

private:
    Kind kind_;
};

void opens(Player& child, const Kind& kind) {
    child.allowsMissing("");  // of the framework, which no game may use yet
    // Has to come before opensGame, which is to find this quiz under the name. The kind is copied,
    // since the factory keeps the function after this call has returned.
    QuizFactory::addQuiz(Balloons, [kind] { return make<TriedQuiz>(kind); });
    child.opensGame(Balloons);
}

// A way of four points, 80 apart. By drags the frog itself is moved and stands alone; by taps it
// can't be touched, and stones on the last three points are there to be tapped.
void addPath(AttributeQuizSchema& quiz, bool isDragged) {
    AttributeSpriteSchema* frog = quiz.add(AttributeSpriteSchema::create(plain("frog"), {80, 150}, 5));
    frog->pathPoints = {{80, 150}, {160, 150}, {240, 150}, {320, 150}};
    frog->isDraggable = frog->isTouchable = isDragged;
    frog->attributes[QuizLayer::SequenceHoleKey] = "path";
    frog->attributes[QuizLayer::SequenceHoleOverlapKey] = "20";
    if (isDragged) return;
    // Added from the far end, so the order of adding is the reverse of the order along the path
    // and can't pass for it.
    for (float x : {320.f, 240.f, 160.f}) {
        AttributeSpriteSchema* stone = quiz.add(AttributeSpriteSchema::create(plain("stone"), {x, 150}));
        // The stones name their frog by the path of its picture, so this has to be the very string
        // the frog was given.
        stone->attributes = {{QuizLayer::SequenceHoleKey, "path"}, {QuizLayer::PeerUri, frog->imageUri}};
    }
}

// Each entry becomes a test of its own. The functions capture nothing, as they are kept as plain
// function pointers.
const Kind Kinds[] = {
    {"Tap",
     [](AttributeQuizSchema& quiz) {
         // The things at 140 and 300 are right, and the one at 100 is there for the wrong move.
         // Being 60 wide and 40 apart, the first two overlap, so a right thing and a wrong one
         // share some ground.
         for (float x : {100.f, 140.f, 300.f})
             quiz.add(QuizLayer::createCandidateSprite(plain("thing"), {x, 150}, {60, 60}))->isSolution = x > 100;
     }},
    {"Holes",
     [](AttributeQuizSchema& quiz) {
         quiz.hashKeys = {QuizLayer::PegHoleKey};
         // The holes run against the pegs: peg 1 at 90 belongs to the hole at 270, and peg 3 at
         // 270 to the one at 90. Only the second pair stands in one column.
         for (int i : {1, 2, 3}) {
             quiz.add(QuizLayer::createPegSprite(plain("peg"), std::to_string(i), {90.f * float(i), 90}));
             quiz.add(QuizLayer::createHoleSprite(plain("hole"), std::to_string(i), {360 - 90.f * float(i), 220}));
         }
     }},
    {"DarkHoles",
     [](AttributeQuizSchema& quiz) {
         quiz.hashKeys = {QuizLayer::DarkHoleKey};
         // Each box has two cells, 20 points apart, and two toys, which lie below the other box:
         // those of the box at 120 are at 265 and 335, those of the box at 300 at 85 and 155.
         for (float x : {120.f, 300.f}) {
             const std::string name = "box" + std::to_string(int(x)), box = plain(name);
             GridSchema grid;
             grid.cells = {{x - 10, 220}, {x + 10, 220}};
             quiz.add(QuizLayer::createDarkHoleSprite(box, name, {x, 220}, grid));
             for (float beside : {-35.f, 35.f})
                 quiz.add(QuizLayer::createDarkHolePegSprite(plain("toy"), name, box, {420 - x + beside, 100}));
         }
     }},
    {"HopByTaps", [](AttributeQuizSchema& quiz) { addPath(quiz, false); }},
    {"HopByDrags", [](AttributeQuizSchema& quiz) { addPath(quiz, true); }},
    {"Lines",
     [](AttributeQuizSchema& quiz) {
         // The pairs cross: on the left 1 and 2 are at heights 110 and 200, on the right at 200
         // and 110. Joining whatever is level would be wrong.
         for (int i : {1, 2}) {
             quiz.add(QuizLayer::createMatchingSprite(plain("left"), std::to_string(i), {120, 20 + 90.f * float(i)}));
             quiz.add(QuizLayer::createMatchingSprite(plain("right"), std::to_string(i), {300, 290 - 90.f * float(i)}));
         }
     },
     [](QuizLayer& layer) { layer.isLineDrawMode = true; }},
    {"Scratch",
     [](AttributeQuizSchema& quiz) {
         AttributeSpriteSchema* hidden = quiz.add(AttributeSpriteSchema::create(plain("hidden"), {200, 160}));
         hidden->isScratchable = true;
         hidden->attributes[QuizLayer::ScratchKey] = "1";
     },
     nullptr, false},
    {"Trace",
     [](AttributeQuizSchema& quiz) {
         const auto letterT = [](int x, int y) {
             // Two grey bars, each 15 pixels thick: columns 63 to 77 and rows 23 to 37. The rest
             // is transparent, so only the letter is left to be traced.
             return std::abs(x - 70) < 8 || std::abs(y - 30) < 8 ? Color4{200, 200, 200, 255} : Color4{0, 0, 0, 0};
         };
         quiz.add(AttributeSpriteSchema::create(picture("line", letterT), {200, 160}))->isSolution = true;
     },
     [](QuizLayer& layer) {
         // fill adds a single sprite, so the first one is the letter.
         layer.quizSprites.front()->isTraceable = true;
         layer.quizSprites.front()->generateTracePath({});
     },
     false},
    {"Fill",
     [](AttributeQuizSchema& quiz) {
         const auto halves = [](int x, int) {
             // A black line over columns 68 to 72 parts the white into two areas.
             return std::abs(x - 70) < 3 ? Color4{0, 0, 0, 255} : Color4{255, 255, 255, 255};
         };
         quiz.add(AttributeSpriteSchema::create(picture("halves", halves), {200, 160}))->isSolution = true;
     },
     [](QuizLayer& layer) {
         AttributeQuizBaseSprite* drawing = layer.quizSprites.front();
         drawing->isFillable = true;
         drawing->fillMode = AttributeQuizBaseSprite::FillFreely;
         drawing->markConnectingPoints({{}, {}});
         layer.add(ColorPicker::getInstance()->getNode());
     },
     false},
};

class PlayerSolves : public testing::TestWithParam<Kind> {};

}  // namespace

// The count of wrong attempts must be exactly the one made on purpose, or none, so solves() may
// not get there by trial and error. It is read before the scoreboard comes, while the quiz is
// still in play.
TEST_P(PlayerSolves, ByTouchesAfterAWrongMove) {
    play::play([](Player& child) {
        opens(child, GetParam());
        const QuizLayer* quiz = child.sees<QuizLayer>();
        if (GetParam().hasWrongMove) child.makesWrongMove();
        child.solves();
        EXPECT_EQ(quiz->wrongAttempts, int(GetParam().hasWrongMove));
        child.waitsForScoreboard();
    });
}
INSTANTIATE_TEST_SUITE_P(Kinds, PlayerSolves, testing::ValuesIn(Kinds), testing::PrintToStringParamName());

TEST(Player, FindsAHoleUnderAButton) {
    play::play([](Player& child) {
        opens(child, {"", [](AttributeQuizSchema& quiz) {
                          quiz.hashKeys = {QuizLayer::PegHoleKey};
                          quiz.add(QuizLayer::createPegSprite(plain("peg"), "1", {200, 200}));
                          // Close enough to the corner for the button to cover it. The peg in the
                          // open must not be listed, as ElementsAre accepts just the one finding.
                          quiz.add(QuizLayer::createHoleSprite(plain("hole"), "1", {25, 25}));
                      }});
        child.waitsFor("homeButton");
        EXPECT_THAT(child.findsUnderButtons(), ElementsAre(HasSubstr("hole.png' at 25, 25 lies under homeButton")));
    });
}

TEST(Player, SeesOnlyWhatShows) {
    play::play([](Player& child) {
        Node* ground = opensGround(child);
        addSquare(ground, "plain", {100, 100});
        // From here on each square is hidden for one reason of its own: beyond the left edge,
        // wholly transparent, or shrunk to nothing.
        addSquare(ground, "outside", {-30, 100});
        addSquare(ground, "transparent", {100, 100})->setOpacity(0);
        addSquare(ground, "shrunk", {100, 100})->setScale(0);
        Sprite* frame = addSquare(ground, "frame", {200, 100});
        // Transparent itself, the frame still counts as seen through the opaque square inside it.
        // Once opacity cascades, that square fades too, and both are gone.
        frame->setOpacity(0);
        addSquare(frame, "inside", {});
        for (const char* name : {"plain", "frame", "inside"}) EXPECT_TRUE(child.sees(name)) << name;
        frame->setOpacityCascades(true);
        for (const char* name : {"outside", "transparent", "shrunk", "frame", "inside"})
            EXPECT_FALSE(child.sees(name)) << name;
    });
}

TEST(Player, TellsPicturesAndWhatLiesOnTop) {
    play::play([](Player& child) {
        Node* ground = opensGround(child);
        Sprite* square = addSquare(ground, "square", {100, 100});
        Sprite* wall = Sprite::create(picture("wall", [](int x, int) { return Color4(255, 0, 0, x < 70 ? 255 : 0); }));
        // The point (100, 100) is then 15 points from the wall's left edge, in its red part.
        // Flipped, the wall shows there what was 45 points in, which is transparent.
        wall->setPosition(115, 100);
        ground->add(wall);
        EXPECT_EQ(child.seesPicture("wall.png"), wall);
        EXPECT_TRUE(child.shows(ground, "wall"));
        // The wall covers the square but isn't part of it; shows() asks for what belongs to the
        // node.
        EXPECT_FALSE(child.shows(square, "wall"));
        EXPECT_FALSE(child.isOnTop(square));
        EXPECT_EQ(child.colorAt({100, 100}), (Color4{255, 0, 0, 255}));
        wall->setFlippedX(true);  // its transparent half
        EXPECT_TRUE(child.isOnTop(square));
        EXPECT_EQ(child.topmostAt({100, 100}), square);
    });
}

TEST(Player, HearsInPlayedTimeAndKnowsWhatWasCutOff) {
    play::play([](Player& child) {
        opensGround(child);
        AudioManager* sound = AudioManager::getInstance();
        // Silences what the home page may be playing, so that the counts below concern only this
        // test's sounds.
        sound->stopAllAudio();
        sound->playAudioFromId("number_5");
        child.waits(0.1f);
        EXPECT_EQ(child.playing().size(), 1u);
        // Long enough for the number to end by itself, which is why it isn't among the sounds cut
        // off below.
        child.waits(5);
        EXPECT_THAT(child.playing(), IsEmpty());
        sound->playAudioFromId("question_pop_number_3");
        child.waits(0.1f);
        sound->stopAllAudio();
        EXPECT_THAT(child.cutOff(), ElementsAre(HasSubstr("op the")));
    });
}

TEST(Player, FindsKeysAndReports) {
    play::Tablet tablet;
    // Stored before the launch, which counts one session more: 41 becomes 42.
    tablet.stores("SessionCounter", "41");
    tablet.play([](Player& child) {
        EXPECT_EQ(child.stored("SessionCounter"), "42");
        child.opensGame(Balloons);
        EXPECT_EQ(child.reported("quizStart", Balloons), 1);
    });
}

TEST(Player, FailsAStoryAndSaysWhy) {
    // A piece of the expected message, and the story that should bring it about. Tablet::play
    // gathers all faults of a story into one failure, and EXPECT_NONFATAL_FAILURE accepts exactly
    // one.
    const std::pair<const char*, play::Story> cases[] = {
        {"Missing content: the dog", [](Player&) { log("Missing content: the dog"); }},
        {"Missing content: the cat",
         [](Player& child) {
             // Allowing the dog doesn't excuse the cat. The kill is noted in the log and so isn't
             // taken for a crash, but the missing content still counts.
             child.allowsMissing("dog");
             log("Missing content: the cat");
             child.killsTheApp();
         }},
        {"an exception was thrown: torn", [](Player&) { throw std::runtime_error("torn"); }},
        {"of an unknown kind", [](Player&) { throw 7; }},
        {"within 20 played seconds", [](Player& child) { child.waits(21); }},
        {"No game is named Nobody", [](Player& child) { child.opensGame("Nobody"); }},
        {"has no set nothing", [](Player& child) { child.opensGame(Balloons, "set_id=nothing"); }},
        {"found nothing to play",
         [](Player& child) {
             QuizFactory::addQuiz(Balloons, [] { return make<QuizLayer>(); });
             child.opensGame(Balloons);
         }},
        {"is spoken into",
         [](Player& child) {
             // Two spoken sounds start at the same moment, so one talks over the other.
             for (const char* id : {"caption_popping_balls", "caption_play_xylophone"})
                 audio().playEffect("audio_mid/" + ResourceLoader::getInstance()->getAudio(id));
             child.waits(1);
         }},
        {"engine.mp3 still plays",
         [](Player& child) {
             // Starts its sound only when it is taken off the stage, so the sound outlasts the
             // game that the player leaves.
             struct Noisy : Node {
                 void leave() override { audio().playEffect("engine.mp3", true); }
             };
             child.opensGame(Balloons);
             stage().scene()->add(make<Noisy>());
             child.leaves();
         }},
    };
    for (const auto& expected : cases) {
        play::Tablet tablet;
        // Low enough for the story that waits 21 seconds to overstep it.
        tablet.playedLimit = 20;
        EXPECT_NONFATAL_FAILURE(tablet.play(expected.second), expected.first);
    }
    play::Tablet slow;
    // Sleeping plays no steps, so the limit on played time can't end this story. The alarm set in
    // Tablet::tell does, after one real second instead of nine.
    slow.realLimit = 1;
    EXPECT_NONFATAL_FAILURE(slow.play([](Player&) { std::this_thread::sleep_for(std::chrono::seconds(9)); }),
                            "within 1 real seconds");
}
