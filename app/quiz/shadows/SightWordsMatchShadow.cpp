/*
 * Shows a sight word with one letter missing, which the child drags into its gap. getData takes
 * the word whose turn it is and getAllSprites lays it out in a single row, with the middle letter
 * as a shadow and its piece above. The right drop starts a reading of the word, letter by letter
 * and then whole, and the scoreboard's delay is worked out from its length.
 */
#include "quiz/shadows/SightWordsMatchShadow.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizObjects.h"
#include "quiz/kit/QuizTurns.h"
#include "schema/SightWordsSchema.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<SightWordsMatchShadow> row("SightWordsMatchShadow");

constexpr std::string_view Counter = "SightWordsMatchShadowCounter";
constexpr std::string_view SmallLetter = "alphabet_set32_x_large_{0}", CapitalLetter = "alphabet_set28_{0}";
constexpr std::string_view WordSound = "common/words/sight_words/word_{0}.mp3";
constexpr std::string_view Letter = "word_sprite", Shadow = "shadow_word_sprite";
constexpr float SecondsPerLetter = 0.7f;

}  // namespace

AttributeQuizSchema* SightWordsMatchShadow::getData() {
    AttributeQuizSchema* quiz = openShadowQuiz();
    const auto sightWords = loadObjectFile("sight_words_set2", parseSightWordsJson);
    requireContent(!sightWords->empty(), "there are no sight words");
    // The count is bounded by the number of words, so it can serve directly as the index of the
    // word.
    playNumber = countPlay(*this, Counter, quizName, sightWords->size());
    currentWord = (*sightWords)[std::size_t(*playNumber)].word;
    Utilities::tolower(currentWord);
    requireContent(!currentWord.empty(), "a sight word is empty");
    quiz->sprites = getAllSprites();
    return quiz;
}

AttributeQuizSchema::Sprites SightWordsMatchShadow::getAllSprites() const {
    const RealWorldObjectSchema& widest = objectWithId(filled(SmallLetter, "m"));
    const std::size_t length = currentWord.size();
    // Cells are sized for an "m", so other letters fit too. If it is 100 wide, three letters take
    // 315; a long word is held to 82 percent of the canvas and its cells get narrower.
    const float width = std::min(widest.w * float(length) * 1.05f, 0.82f * canvasSize.width);
    const GridSchema grid =
        gridOver({canvas().midX() - width / 2, canvasOrigin.y + 10, width, widest.h}, 1, int(length));

    AttributeQuizSchema::Sprites sprites;
    for (std::size_t i = 0; i < length; ++i) {
        // The word "i" on its own is written as a capital; within other words the letter stays
        // small.
        const RealWorldObjectSchema& letter =
            objectWithId(filled(currentWord == "i" ? CapitalLetter : SmallLetter, currentWord.substr(i, 1)));
        AttributeSpriteSchema* inRow = createReferenceQuizSprite(letter.imageUri, letter.name, grid.cells[i]);
        sprites.push_back(inRow);
        // The gap is at index 1 for "the", 2 for a word of four letters and 0 for a single letter.
        if (i == length / 2) {
            inRow->selector = Shadow;
            const Point above{canvas().midX(), canvasOrigin.y + 0.65f * canvasSize.height};
            sprites.push_back(createQuizSprite(letter.imageUri, letter.name, above));
        } else {
            inRow->isShadowSprite = false;
            inRow->attributes.erase(PegHoleKey);  // or a second "e" would take the piece, and the gap would stay
        }
        // The last sprite is the piece at the gap and the row's own letter elsewhere. Thus this
        // selector covers the whole word once, without the shadow.
        sprites.back()->selector = Letter;
    }
    for (AttributeSpriteSchema* sprite : sprites) sprite->fitSize = grid.cellSize;
    return sprites;
}

// The base method comes last, when scoreboardDelay has already been set to cover the reading.
void SightWordsMatchShadow::onSolutionSpriteClicked(Node* piece) {
    playSound("effect_drop");
    handleFinalAnimationOfNodeSprite();
    AttributeBasedQuizLayer::onSolutionSpriteClicked(piece);
}

void SightWordsMatchShadow::handleFinalAnimationOfNodeSprite() {
    findNode(Shadow)->setOpacity(0);
    std::vector<Node*> letters = findNodes({Letter});
    // Sorted by place, as the reading goes from left to right. The piece may not be exactly in the
    // gap yet, so the place of its target counts.
    std::ranges::sort(letters, {}, [](Node* node) {
        const AttributeQuizBaseSprite* letter = AttributeQuizBaseSprite::of(node);
        return (letter->targetNode ? letter->targetNode : letter)->position().x;
    });
    float delay = 0.1f;
    for (Node* letter : letters) {
        const AttributeSpriteSchema* record = AttributeSpriteSchema::of(letter);
        letter->run(sequence(wait(delay), say(record->spriteName), scaleTo(1, 1.3f * record->scale),
                             scaleTo(1, record->scale)));
        // Three letters start at 0.1, 0.8 and 1.5 seconds, the whole word follows at 2.2, and the
        // scoreboard waits 2.7. A letter grows and shrinks for two seconds, so neighbours overlap.
        delay += SecondsPerLetter;
    }
    run(sequence(wait(delay), call([this] { playSound(filled(WordSound, currentWord)); })));
    scoreboardDelay = delay + 0.5f;
}

}  // namespace WhApp::Quiz
