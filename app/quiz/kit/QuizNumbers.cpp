/*
 * Draws numbers, throws bursts of small pictures and fills the blanks in a question's texts. The
 * text functions work on their own copy, so the caller's texts stay as they were.
 */
#include "quiz/kit/QuizNumbers.h"

#include "common/Utilities.h"
#include "kit/Effects.h"
#include "kit/Pictures.h"

namespace WhApp::Quiz {

int numberFromTo(int lowest, int highest) {
    // The helper leaves out its upper end, hence the 1: for 3 to 5 it is given 6.
    return Utilities::getRandomNumberWithinRange(lowest, highest + 1);
}

std::vector<int> numbersAmongOthers(std::vector<int> given, int lowest, int highest, std::size_t count) {
    std::vector<int> others = Utilities::getNumbersInRange(lowest, highest);
    std::ranges::shuffle(others, rng());
    for (int other : others) {
        // Given 3, a range of 1 to 5 and a count of 3, two of 1, 2, 4 and 5 join the 3. If the
        // range runs out the list stays shorter, without any failure.
        if (given.size() < count && std::ranges::count(given, other) == 0) given.push_back(other);
    }
    std::ranges::shuffle(given, rng());
    return given;
}

void addSymbolBurst(Node* parent, Point at, std::string_view picture) {
    Particles* burst = addBurst(parent, at, picture);
    burst->settings.duration = 0.2f;
    burst->settings.rate = 70;
    burst->settings.life.value = 1.2f;
    burst->setScale(0.7f);
}

void addNumberBurst(Node* parent, Point at, std::string_view number) {
    addSymbolBurst(parent, at,
                   filled("common/numbers/number_set20/number_set20_small/number_set20_small_{0}.png", number));
}

QuizTextsSchema askingFor(QuizTextsSchema texts, const std::string& word0, const std::string& word1) {
    texts.question = filled(texts.question, word0, word1);
    texts.bgMusic = filled(texts.bgMusic, word0, word1);
    return texts;
}

QuizTextsSchema askingAloud(QuizTextsSchema texts, const std::string& word) {
    // The copy is made before the blanks are filled, so the sound gets the word as well.
    texts.bgMusic = texts.question;
    return askingFor(std::move(texts), word);
}

}  // namespace WhApp::Quiz
