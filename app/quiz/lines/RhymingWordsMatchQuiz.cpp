/*
 * Turns line matching into rhyming by overriding its hooks: only words with a partner are
 * candidates, the rhyme is the pair key, and both boxes are word labels. The base class still
 * picks, colours and places the pairs. As it picks each rhyme once, a word on the right fits just
 * one on the left.
 */
#include "quiz/lines/RhymingWordsMatchQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<RhymingWordsMatchQuiz> row("RhymingWordsMatchQuiz");

constexpr float SecondsPerWord = 0.7f;

}  // namespace

RhymingWordsMatchQuiz::RhymingWordsMatchQuiz() : LineMatchQuiz({}) {
    lineColor = Utilities::parseHexColor4F("C92228");
}

QuizObjects RhymingWordsMatchQuiz::getRhymesOf(const RealWorldObjectSchema& word) const {
    QuizObjects rhymes = getSetObjects();
    std::erase_if(rhymes,
                  [&word](const auto* other) { return other->rhyme != word.rhyme || other->name == word.name; });
    return rhymes;
}

QuizObjects RhymingWordsMatchQuiz::getCandidates() const {
    QuizObjects words = getSetObjects();
    std::erase_if(words, [this](const auto* word) { return word->rhyme.empty() || getRhymesOf(*word).empty(); });
    return words;
}

LineMatchQuiz::Box RhymingWordsMatchQuiz::createOption(const RealWorldObjectSchema& word,
                                                       const std::string& pairColor) const {
    // Lower case comes first, so "CAT" and "cat" look the same on their labels.
    std::string text = wordOf(word);
    Utilities::tolower(text);
    Utilities::capitalize(text);
    return {&word, PotpourriSprite::createMatchLabelUri(text, pairColor, 1)};
}

LineMatchQuiz::Box RhymingWordsMatchQuiz::createSolution(const RealWorldObjectSchema& word,
                                                         const std::string& pairColor) const {
    const QuizObjects rhymes = getRhymesOf(word);
    // `getCandidates` let through only words that have a rhyme, so there is one to choose. The box
    // carries the partner, whose key is the same rhyme.
    return createOption(*anyOf(rhymes), pairColor);
}

void RhymingWordsMatchQuiz::onCorrectSpriteMatch(Sprite* start, Sprite* partner) {
    LineMatchQuiz::onCorrectSpriteMatch(start, partner);
    // The wait gives the first word time to be heard before the second starts.
    run(sequence(wait(SecondsPerWord), call([partner] { playAudioOfWordSprite(partner); })));
}

}  // namespace WhApp::Quiz
