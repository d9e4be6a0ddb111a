// What a tracing quiz can choose by its settings, tried on the plainest such quiz.
#include "common/Utilities.h"
#include "controls/interactive/ColorPicker.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/tracing/TracingQuizLayer.h"
#include "tests/play/Player.h"

namespace WhApp {
namespace {

using play::Player;
using enum TracingSettings::SetChoice;

// Two tests open a bare quiz and look at which set, brush and crayon it starts with. The settings
// and the turn live outside the quiz and are handed to each new PlainTracing, so a test changes
// them before it calls opens. What one test writes into them stays there for whatever runs later
// in the same process.
TracingSettings settings{.crayons = {.objectId = "crayon_set1_crayon_{0}", .firstColor = ColorPicker::RED},
                         .brushScales = {{"numbers", 0.5f}}};
TracingTurn turn;

struct PlainTracing : TracingQuizLayer {
    PlainTracing() : TracingQuizLayer(settings, turn) {}
    AttributeQuizSchema* getData() override {
        // The set has to be open before quizSet is dereferenced and an object taken from it;
        // loadView then draws currentObject.
        openTracingSet();
        return createQuizSchema(*quizSet, takeNextObject().text);
    }
    void loadView(AttributeQuizSchema*) override {
        add(createColorBoard(canvas(), 1, 3), 2);
        add(createTraceableSprite(*currentObject), 2);
    }
    void patternMatchedEvent(TraceableSprite*) override {}
};

// inQuiz goes inside the braces and starts with a comma, inPage goes behind them and starts with
// an ampersand: ",set=2" and "&set_id=numbers" give "q1={id=LearnToWrite,set=2}&set_id=numbers".
void opens(Player& child, const std::string& inQuiz = {}, const std::string& inPage = {}) {
    QuizFactory::addQuiz("LearnToWrite", [] { return make<PlainTracing>(); });
    child.opens("appprotocol://page?id=PlayGroundPage&q1={id=LearnToWrite" + inQuiz + "}" + inPage);
    child.waitsFor<PlainTracing>();
}

TEST(TracingSettings, TheLinkChoosesTheSetOnlyWhereItMay) {
    struct Case {
        TracingSettings::SetChoice choice;
        std::string inQuiz, inPage, picture;
        float brushScale;
    };
    // Buttons ignores both ways of naming a set. With ButtonsOrLink, set=3 leads to the numbers
    // and their brush scale of 0.5, while set=7 falls back to the capitals.
    const Case cases[] = {{Buttons, ",set=2", "&set_id=numbers", "capital_a", 1},
                          {ButtonsOrLink, ",set=3", "", "digit_0", 0.5f},
                          {ButtonsOrLink, ",set=7", "", "capital_a", 1},
                          {InTurn, "", "&set_id=small_alphabets", "small_a", 1}};
    for (const Case& c : cases) {
        play::play([&c](Player& child) {
            settings.setChoice = c.choice;
            opens(child, c.inQuiz, c.inPage);
            EXPECT_TRUE(child.seesPicture(c.picture)) << c.picture;
            EXPECT_EQ(child.sees<TraceableSprite>()->brushScale, c.brushScale);
        });
    }
}

TEST(TracingSettings, OnlyTheNamedColoursAreKept) {
    play::play([](Player& child) {
        settings.crayons.keptColors = {2, ColorPicker::GoldTextureTag};
        const Color4 blue = Utilities::parseHexColor(ColorPicker::BLUE);
        const std::pair<Color4, Color4> cases[] = {{blue, blue},
                                                   {ColorPicker::GoldTexture, ColorPicker::GoldTexture},
                                                   {ColorPicker::BlueTexture, Color3::Red},
                                                   {Color3::Yellow, Color3::Red}};
        for (const auto& [brought, active] : cases) {
            // The colour is brought along before the quiz opens, since opening is what replaces
            // one that isn't kept by the first colour, red. Leaving at the end gives the next case
            // a quiz of its own.
            ColorPicker::getInstance()->setColor(brought);
            opens(child);
            EXPECT_EQ(ColorPicker::getInstance()->getColor(), active);
            child.leaves();
        }
    });
}

}  // namespace
}  // namespace WhApp
