/*
 * Fills a small crossword with three words and leaves two of its letters to be dragged in. The id
 * of the quiz set selects a fixed layout, whose cell numbers are used directly as indexes into the
 * grid. The search returns the words in the order of that layout, and the later steps rely on it:
 * the same index stands for a word and its place. The set must be open before any tile is made,
 * because the tile images depend on it.
 */
#include "quiz/words/BasicCrossWordQuiz.h"

#include "common/Url.h"
#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "sprites/PotpourriSprite.h"

#include <set>

namespace WhApp::Quiz {

// Cells count row by row from the bottom left.
struct BasicCrossWordQuiz::Layout {
    // The cells are in reading order. In "layout_1" the second word has its picture in cell 13 and
    // runs down through 9, 5 and 1, and the first word starts in cell 1, so the two share that
    // letter.
    struct Word {
        std::size_t picture;
        std::array<std::size_t, ShortWord> letters;
    };
    std::string_view id;
    int gridRows, gridColumns;
    std::array<Word, 3> words;  // the first and the last begin with a hole
};

namespace {

const QuizRow<BasicCrossWordQuiz> row("BasicCrossWordQuiz");

using Layout = BasicCrossWordQuiz::Layout;
// In each layout the second and third words meet the first but have no cell in common with each
// other. A new layout must keep to this, because the word search compares partners with the first
// word alone.
constexpr Layout Layouts[] = {{"layout_1", 4, 4, {{{0, {1, 2, 3}}, {13, {9, 5, 1}}, {15, {11, 7, 3}}}}},
                              {"layout_2", 4, 5, {{{17, {12, 7, 2}}, {11, {12, 13, 14}}, {5, {0, 1, 2}}}}},
                              {"layout_3", 5, 4, {{{8, {9, 10, 11}}, {16, {17, 13, 9}}, {15, {11, 7, 3}}}}},
                              {"layout_4", 4, 4, {{{13, {9, 5, 1}}, {8, {9, 10, 11}}, {0, {1, 2, 3}}}}}};
constexpr Layout LargeLayout{"", 5, 5, {{{10, {11, 12, 13}}, {16, {11, 6, 1}}, {24, {23, 18, 13}}}}};

constexpr int OptionCount = 4, PanelZ = 5;
constexpr float TileScale = 1.2f, Gap = 5;
constexpr const char* BoxId = "quizchrome_set1_box";

// A set whose id isn't in the table gets the 5 by 5 layout. The result refers to a constant, so it
// may be kept for as long as needed.
const Layout& layoutOf(const QuizSetDataSchema& set) {
    const auto* layout = std::ranges::find(Layouts, set.id, &Layout::id);
    return layout == std::end(Layouts) ? LargeLayout : *layout;
}

// Do two words have the same letter where they cross?
bool agree(const Layout::Word& onePlace, const std::string& one, const Layout::Word& otherPlace,
           const std::string& other) {
    // With "layout_1", "cat" in cells 1, 2, 3 and "mic" in 9, 5, 1 share only cell 1, and both
    // have "c" there, so they agree; "dog" would put "g" there and fail. Neither word may be
    // longer than ShortWord, or the index would leave the array of cells.
    for (std::size_t i = 0; i < one.size(); ++i) {
        for (std::size_t j = 0; j < other.size(); ++j) {
            if (onePlace.letters[i] == otherPlace.letters[j] && one[i] != other[j]) return false;
        }
    }
    return true;
}

// Three different words that fit the layout, in its order.
QuizObjects getCrossWordGridFilteredObjectList(const Layout& layout, QuizObjects objects) {
    std::ranges::shuffle(objects, rng());
    // Each word gets a turn as the first one. If a partner is lacking for either place, the list
    // stays shorter than three and the next word is tried.
    for (RealWorldObjectSchema* first : objects) {
        QuizObjects words{first};
        for (std::size_t place : {1, 2}) {
            const auto partner = std::ranges::find_if(objects, [&](const RealWorldObjectSchema* object) {
                // Words are told apart by name, so two objects with the same name can't both be
                // used. This also keeps the first word from becoming its own partner.
                return std::ranges::count(words, object->name, &RealWorldObjectSchema::name) == 0 &&
                       agree(layout.words[0], wordOf(*first), layout.words[place], wordOf(*object));
            });
            if (partner != objects.end()) words.push_back(*partner);
        }
        if (words.size() == layout.words.size()) return words;
    }
    throw NothingToPlay("no three of its words make a crossword");
}

std::string firstLetterOf(const RealWorldObjectSchema& object) {
    return wordOf(object).substr(0, 1);
}

std::vector<std::string> shuffledColors() {
    std::vector<std::string> colors = ColorPicker::getRandUISafeLightColorV1List();
    std::ranges::shuffle(colors, rng());
    return colors;
}

}  // namespace

AttributeQuizSchema* BasicCrossWordQuiz::getData() {
    const Layout& layout = layoutOf(openQuizSet());
    const QuizObjects objects = getSetObjects();
    // The grid takes only words of exactly ShortWord letters, as each layout has that many cells
    // per word. The options below draw on the whole set.
    const QuizObjects words = getCrossWordGridFilteredObjectList(layout, withWordLength(objects, ShortWord, ShortWord));

    AttributeQuizSchema* quiz = createQuizSchema(*quizSet);
    quiz->hashKeys = {PegHoleKey};
    sparklesTwice = true;
    setupCrossWordGridElements(quiz, layout, words);
    // The first and last words supply the missing letters, as their first cells are the holes. An
    // option stands for a letter here, hence the key function.
    setupOptionGridElements(quiz, pickOptions({words.front(), words.back()}, objects, OptionCount, firstLetterOf));
    return quiz;
}

void BasicCrossWordQuiz::setupCrossWordGridElements(AttributeQuizSchema* quiz, const Layout& layout,
                                                    const QuizObjects& words) const {
    const RealWorldObjectSchema& box = objectWithId(BoxId);
    // A box 100 wide in 4 columns gives a board 1.2 * 100 * 4 = 480 wide, which leaves room for
    // the enlarged tiles.
    const Size board{TileScale * box.w * float(layout.gridColumns), TileScale * box.h * float(layout.gridRows)};
    const Point middle = canvas().center() + Point{box.w / 2, -box.h / 2 - 3};
    const GridSchema grid = gridOver({middle - board.center(), board}, layout.gridRows, layout.gridColumns);
    const std::set holes{layout.words.front().letters.front(), layout.words.back().letters.front()};
    std::set<std::size_t> filledCells;  // where words cross there is only one box
    for (std::size_t i = 0; i < words.size(); ++i) {
        const std::string word = wordOf(*words[i]);
        const std::vector<std::string> colors = shuffledColors();
        for (std::size_t place = 0; place < word.size(); ++place) {
            const std::size_t cell = layout.words[i].letters[place];
            // The earlier word keeps a shared cell, with its colour and its object. In "layout_1"
            // the last letter of the second word is skipped, because cell 1 already belongs to the
            // first.
            if (!filledCells.insert(cell).second) continue;
            const std::string letter = word.substr(place, 1);
            // The cell decides, not the word. In "layout_3" cell 11 opens the third word but is
            // reached earlier as the end of the first, and still has to become a hole. The letter
            // is right for both, because the words agree where they cross.
            auto* tile = quiz->add(
                holes.contains(cell) ? createHoleSprite(box.imageUri, letter, grid.cells[cell])
                                     : AttributeSpriteSchema::create(tileUri(letter, colors[place]), grid.cells[cell]));
            tile->object = words[i];
            tile->scale = TileScale;
        }
        auto* picture = quiz->add(createDecorativeSprite(words[i]->imageUri, grid.cells[layout.words[i].picture]));
        picture->object = words[i];
        picture->fitSize = insideCell(grid, Gap);
    }
}

void BasicCrossWordQuiz::setupOptionGridElements(AttributeQuizSchema* quiz, const QuizObjects& options) {
    const bool isNarrow = Utilities::isAspect4by3();
    // On a canvas 1000 high the strip starts at y = 156 on a narrow screen and at 110 on a wide
    // one, and is 700 high on both.
    const Rect strip(canvasOrigin.x + (isNarrow ? 10 : 60), 0.15f * canvasSize.height + (isNarrow ? 6 : -40),
                     objectWithId("quizchrome_set1_crossword_strip").w, 0.7f * canvasSize.height);
    Sprite* panel = DomUtils::createRectangle(strip.height + 10, strip.width, "000000", 100);
    panel->setPosition(strip.center());
    add(panel, PanelZ);

    const GridSchema grid = gridOver(strip, OptionCount, 1);
    const std::vector<std::string> colors = shuffledColors();
    for (std::size_t i = 0; i < options.size(); ++i) {
        const std::string letter = firstLetterOf(*options[i]);
        AttributeSpriteSchema* tile = quiz->add(createPegSprite(tileUri(letter, colors[i]), letter, grid.cells[i]));
        tile->fitSize = insideCell(grid, Gap);
        // The same factor as the boxes of the grid, so that a dropped letter matches its
        // neighbours.
        tile->dropScale = TileScale;
    }
}

// "customKey1": the set of the letters.
std::string BasicCrossWordQuiz::tileUri(const std::string& letter, const std::string& color) const {
    // With "letters" as customKey1 and the letter "b", the text passed on is "letters_b".
    const std::string tile =
        PotpourriSprite::createBundleSpriteUri(BoxId, BoxId, quizSet->customKey1 + "_" + letter, color);
    return Url::updateParam(withLetterPadding(tile), "imgColor", "000000");
}

}  // namespace WhApp::Quiz
