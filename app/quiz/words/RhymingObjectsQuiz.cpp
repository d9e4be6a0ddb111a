/*
 * Chooses a reference word that has at least one rhyme among the set's objects, and builds a row
 * of candidate cards below it. getFilteredObjectList has to run before the schema is created,
 * because it also sets reference_, which names the quiz and decides which cards are right. The
 * highlight colour is chosen once, drawn into the reference card and later painted on the right
 * cards that are tapped.
 */
#include "quiz/words/RhymingObjectsQuiz.h"

#include "common/Url.h"
#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<RhymingObjectsQuiz> row("RhymingObjectsQuiz");

constexpr std::size_t CandidateCount = 4, RhymingCount = 2;
constexpr int BackgroundCount = 3;
constexpr float SideMargin = 60, Gap = 10;

struct CardLook {
    std::string_view background, innerBox, cover, boxColor;
};
constexpr CardLook RowCard{"quizchrome_set1_rhymimg_circle", "quizchrome_set1_blured_circle_innerbox",
                           "quizchrome_set1_rhymimg_circle_cover", "ffd9ff"};
constexpr CardLook ReferenceCard{"quizchrome_set1_rhymimg_box", "quizchrome_set1_blured_box_innerbox",
                                 "quizchrome_set1_rhymimg_box_cover", "ffffff"};

// The colour is a separate argument because the reference card takes the random highlight colour,
// while the row uses the one in its look. The object must be set on the record: wordAudioOf reads
// the word from there.
AttributeSpriteSchema* createCard(RealWorldObjectSchema* object, const CardLook& look, std::string_view color,
                                  Point place, Size size) {
    const std::string title = Utilities::inCapitals(wordOf(*object));
    const std::string uri = PotpourriSprite::createRhymingObjectSpriteUri(
        look.background, look.innerBox, object->objectId, look.cover, title, look.boxColor);
    auto* card = AttributeBasedQuizLayer::createCandidateSprite(Url::updateParam(uri, "bgColor", color), place, size);
    card->object = object;
    card->spriteName = object->name;
    return card;
}

}  // namespace

AttributeQuizSchema* RhymingObjectsQuiz::getData() {
    openQuizSet();
    scoreboardDelay = 2;
    highlightColor_ = anyOf(ColorPicker::uiSafeLightColorV2List);
    const QuizObjects candidates = getFilteredObjectList();

    AttributeQuizSchema* quiz = createQuizSchema(*quizSet, reference_->name);
    // The backgrounds are numbered from 1, so this gives 1, 2 or 3.
    quiz->backgroundImage = filled(quizSet->bgImg, 1 + randomBelow(BackgroundCount));
    setupQuizElements(quiz, candidates);
    return quiz;
}

// Tries the shuffled objects as reference until one has a partner, and throws if none has. With
// three partners, two are kept and two others fill the row; with a single partner, three others
// do.
QuizObjects RhymingObjectsQuiz::getFilteredObjectList() {
    QuizObjects objects = getSetObjects();
    std::ranges::shuffle(objects, rng());
    for (RealWorldObjectSchema* reference : objects) {
        QuizObjects partners, others;
        for (RealWorldObjectSchema* object : objects) {
            if (object != reference) (object->rhyme == reference->rhyme ? partners : others).push_back(object);
        }
        if (partners.empty()) continue;
        // Partners cut off here are not moved to the others, so the row never gets more than
        // RhymingCount right cards.
        partners.resize(std::min(partners.size(), RhymingCount));
        reference_ = reference;
        return pickOptions(std::move(partners), std::move(others), CandidateCount);
    }
    throw NothingToPlay("none of its words rhyme");
}

void RhymingObjectsQuiz::setupQuizElements(AttributeQuizSchema* quiz, const QuizObjects& candidates) const {
    const Rect area(canvasOrigin.x + SideMargin, canvasOrigin.y / 2, canvasSize.width - 2 * SideMargin,
                    canvasSize.height / 2 - 32);
    const GridSchema grid = gridOver(area, 1, CandidateCount);
    const Size size = insideCell(grid, Gap);
    for (std::size_t i = 0; i < candidates.size(); ++i) {
        auto* card = quiz->add(createCard(candidates[i], RowCard, RowCard.boxColor, grid.cells[i], size));
        card->imageUri = Url::updateParam(card->imageUri, "titleFontSize", "10");
        card->isSolution = candidates[i]->rhyme == reference_->rhyme;
    }
    // The reference card has the same size as those in the row, but keeps the title size of its
    // own picture.
    quiz->add(createCard(reference_, ReferenceCard, highlightColor_, Utilities::getWinCenter() + Point{0, 40}, size));
}

void RhymingObjectsQuiz::onSolutionSpriteClicked(Node* card) {
    // The colour goes on the background part inside the card; a card without that part still
    // sparkles and says its word.
    if (Node* background = DomUtils::getChildByTagRecursive(card, PotpourriSprite::bgId)) {
        background->setColor(Utilities::parseHexColor(highlightColor_));
    }
    sparkleAndSayWord(card);
    AttributeBasedQuizLayer::onSolutionSpriteClicked(card);
}

// Doesn't pass the tap on to the base class, but calls wrongAttempt() itself before the card's
// word is played.
void RhymingObjectsQuiz::onNonSolutionSpriteClicked(Node* card) {
    wrongAttempt();
    playSound(wordAudioOf(card));
}

}  // namespace WhApp::Quiz
