// One rule scores every quiz: a share of the maximum for being quick, and a little for each answer.
#include "common/Utilities.h"
#include "quiz/framework/QuizBaseLayer.h"

namespace WhApp::Quiz {

// A tick is a millisecond: 2.5 s on the stage clock gives 2500.
std::int64_t QuizBaseLayer::playedTicks() {
    return std::llround(stage().seconds() * 1000);
}

void QuizBaseLayer::endPlay() {
    // Only the first call stops the timer and the touches; later ones return here.
    if (std::exchange(isComplete, true)) return;
    stopTimer();
    disableTouches();
}

void QuizBaseLayer::complete() {
    endPlay();
    QuizStatsSchema stats = getGameStats();
    // The event carries the address of a local, which is gone once this method returns.
    events().send(GameLayer::GameLayerEvent_RaiseLevelCompleteEvent, &stats);
}

void QuizBaseLayer::setComplexityFactor(std::string_view complexity) {
    // Any other word, and an empty one, counts as 1.
    complexityFactor = complexity == "high" ? 3 : complexity == "medium" ? 2 : 1;
}

float QuizBaseLayer::getTimingFactor() const {
    // With a maximum of 60000, up to 30000 gives 1, up to 60000 gives 0.8, and anything later 0.5.
    if (getTimeTaken() <= getMaxTime() / 2) return 1;
    return getTimeTaken() <= getMaxTime() ? 0.8f : 0.5f;
}

int QuizBaseLayer::getScore() const {
    const int maximum = getMaxScore();
    // With a maximum of 100, a factor of 0.8, 7 right and 2 wrong: 80 + 25 = 105. The score may
    // exceed the maximum but never falls below a third of it.
    const float score = getTimingFactor() * float(maximum) + float(5 * (correctAttempts - wrongAttempts));
    return std::max(int(std::floor(score)), maximum / 3);
}

int QuizBaseLayer::getStars() const {
    // Integer division: of 100, a score of 66 gives 1 star and 67 gives 2. The maximum must not be
    // zero.
    return std::clamp(3 * getScore() / getMaxScore(), 1, 3);
}

QuizStatsSchema QuizBaseLayer::getGameStats() const {
    return {.score = getScore(),
            .stars = getStars(),
            .totalAttempts = correctAttempts + wrongAttempts,
            .correctAttempts = correctAttempts,
            .wrongAttempts = wrongAttempts,
            .timeTakenSeconds = int(std::ceil(float(getTimeTaken()) / 1000))};
}

std::string QuizBaseLayer::getFinalScoreStr() const {
    // A score above the maximum raises the second number too: "105/105", not "105/100".
    return Utilities::format("{0}/{1}", Utilities::itos(getScore()),
                             Utilities::itos(std::max(getMaxScore(), getScore())));
}

}  // namespace WhApp::Quiz
