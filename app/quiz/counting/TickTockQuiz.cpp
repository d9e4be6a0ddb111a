/*
 * Shows three clocks with different random times and a plate that names the time of one of them.
 * getData draws the times, marks one clock as the solution and has digitalTimeString make both the
 * plate's words and the id of the spoken time. loadView then starts the ticking sound and a timer
 * that turns the second hands. The right clock stops the sound, and a wrong one gets a cross.
 */
#include "quiz/counting/TickTockQuiz.h"

#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizGuide.h"
#include "services/ResourceLoader.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<TickTockQuiz> row("TickTockQuiz");

constexpr int ClockCount = 3;
constexpr int MinHour = 1, MaxHour = 12;
// The share of the canvas height that the plate's strip takes. The clocks' area is reckoned from
// it too.
constexpr float DigitalClockHeightRatio = 0.26f;
constexpr int DecorationTag = 100;
constexpr std::string_view MinuteWords[] = {"oclock", "quarterpast", "halfpast", "quarterto"};

}  // namespace

AttributeQuizSchema* TickTockQuiz::getData() {
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet({.ownBanner = false}));
    const GridSchema clockGrid =
        gridOver(partOf(canvas(), 0, 0.25f, 1, 0.95f - DigitalClockHeightRatio), 1, ClockCount);
    const Size cell = clockGrid.cellSize;
    // The margin follows the shorter side of the cell. A cell of 300 by 400 gives 90, and the
    // clock has to fit 210 by 310.
    const float margin = 0.3f * std::trunc(std::min(cell.width, cell.height));

    const auto answerIndex = std::size_t(Utilities::getRandomNumberWithinRange(0, ClockCount));
    // Times are drawn as counts of half hours from 2 to 25, so that no two clocks agree. 7 is 7 /
    // 2 = 3 hours and 7 % 2 * 30 = 30 minutes, and 25 is half past twelve.
    const std::vector<int> halfHours = Utilities::getNRandomNumbersV1(ClockCount, 2 * MinHour, 2 * (MaxHour + 1));
    std::string askedTime;
    for (std::size_t i = 0; i < halfHours.size(); ++i) {
        const int hour = halfHours[i] / 2, minute = halfHours[i] % 2 * 30;
        auto* clock = quiz->add(AttributeSpriteSchema::create(PotpourriSprite::createTickTockClockUri(hour, minute),
                                                              clockGrid.cells[i], 2));
        clock->fitSize = {cell.width - margin, cell.height - margin};
        clock->isSolution = i == answerIndex;
        // Called for the solution alone, because it also sets the audio id. A call for a later
        // clock would overwrite it.
        if (clock->isSolution) askedTime = digitalTimeString(hour, minute);
    }

    auto* plate = quiz->add(AttributeSpriteSchema::create(
        PotpourriSprite::createTextSpriteUri("quizchrome_set1_watch_rectangle", askedTime, ColorPicker::ORANGE, 0),
        partOf(canvas(), 0, 0, 1, DigitalClockHeightRatio).center()));
    plate->isReference = true;
    plate->touchAudioId = timeAudioId_;
    once(2.5f, "PlayTimeAudioCallback", [this] { playSound(timeAudioId_); });
    return quiz;
}

std::string TickTockQuiz::digitalTimeString(int hour, int minute) {
    if (minute == 45) hour = hour % MaxHour + MinHour;  // a quarter to the next
    // The words stand in steps of a quarter of an hour: 0 minutes take entry 0, and 30 take entry
    // 2.
    const std::string_view minuteWord = MinuteWords[minute / 15];
    std::string hourWord = resourceLoader->getLocString(filled("number_spell_{0}", hour));
    if (minute != 0) Utilities::tolower(hourWord);  // it doesn't begin the phrase
    // If the hour's word is "Three", half past gives "time_halfpast_three". The id is put in lower
    // case as a whole, since on the full hour the word keeps its capital for the plate.
    timeAudioId_ = filled("time_{0}_{1}", minuteWord, hourWord);
    Utilities::tolower(timeAudioId_);
    return filled(resourceLoader->getLocString(filled("time_string_{0}_format", minuteWord)), hourWord);
}

void TickTockQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    // Five turns of 1.2 degrees a second make 6 degrees, so a hand goes round once in 60 seconds.
    every(0.2f, "TickTock_SecondHandTimerUpdateScheculerKey", [this](float seconds) { updateSecondTick(seconds); });
    AudioManager::getInstance()->playBackgroundMusicFromId("clock_ticking", 0.2f);
}

void TickTockQuiz::updateSecondTick(float seconds) {
    logDetail("TickTockQuiz::updateSecondTick: " + std::to_string(seconds));
    for (Node* hand : findNodes({"TickTockClockSecondHand"})) hand->run(rotateBy(0.1f, 1.2f));
}

void TickTockQuiz::onSolutionSpriteClicked(Node* clock) {
    addSparkleEffectToNode(clock);
    AttributeBasedQuizLayer::onSolutionSpriteClicked(clock);
    // Ten turns of 0.2 seconds spin the decoration for two seconds. A clock without one is left as
    // it is.
    if (Node* decoration = DomUtils::getChildByTag(clock, DecorationTag))
        decoration->run(repeat(10, rotateBy(0.2f, 10)));
    // Ends the ticking that loadView began.
    AudioManager::getInstance()->stopAllBackgroundAudio();
}

void TickTockQuiz::onNonSolutionSpriteClicked(Node* clock) {
    AttributeBasedQuizLayer::onNonSolutionSpriteClicked(clock);
    showCross(this, clock->boundingBox().center());
}

}  // namespace WhApp::Quiz
