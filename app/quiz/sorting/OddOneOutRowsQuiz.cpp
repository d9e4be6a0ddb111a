#include "quiz/sorting/OddOneOutRowsQuiz.h"

#include "kit/kit.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"

namespace WhApp::Quiz {

AttributeQuizSchema* OddOneOutRowsQuiz::setupPageProperties() {
    scoreboardDelay = 2;
    return createQuizSchema(openQuizSet());
}

// Bases and odd ones all differ in what matters, so each row has exactly one answer.
std::vector<OddOneOutRowsQuiz::Row> OddOneOutRowsQuiz::getFilteredObjectList(std::size_t rowCount,
                                                                             std::size_t sameGroupSize) const {
    const QuizObjects picked =
        pickObjects(objectsOfSet(quizSet->objectSrc), 2 * rowCount, &RealWorldObjectSchema::alphabet);
    std::vector<Row> rows;
    for (std::size_t i = 0; i < picked.size(); i += 2) {
        RealWorldObjectSchema *base = picked[i], *odd = picked[i + 1];
        QuizObjects candidates = getPairObjectList(*base);
        requireContent(candidates.size() >= sameGroupSize - 1, "too little belongs with " + base->objectId);
        candidates.resize(sameGroupSize - 1);
        candidates.insert(candidates.end(), {base, odd});
        std::ranges::shuffle(candidates, rng());
        const std::string shared = Utilities::getCanonicalName(quizSet->type, base->alphabet);
        rows.push_back({objectWithId(quizSet->customKey1 + "_" + shared).imageUri, candidates, odd});
    }
    return rows;
}

// One of each other set that has any.
QuizObjects OddOneOutRowsQuiz::getPairObjectList(const RealWorldObjectSchema& base) const {
    QuizObjects counterparts;
    for (const QuizSetDataSchema& other : quizDescription->sets) {
        const RealWorldTypeSchema* set = &other == quizSet ? nullptr : objectStore->getSet(other.objectSrc);
        if (!set) continue;
        auto* match = RealWorldObjectMetaInfoStore::queryObject(set->objectList, "alphabet", base.alphabet);
        if (match) counterparts.push_back(match);
    }
    return counterparts;
}

// The set's keys: 1 how the ids of the rows' pictures begin, 2 those of the words' sounds.
std::string OddOneOutRowsQuiz::voiceOf(const Node* picture) const {
    return quizSet->customKey2 + "_" + wordOf(*AttributeSpriteSchema::of(picture)->object);
}

void OddOneOutRowsQuiz::onNonSolutionSpriteClicked(Node* picture) {
    wrongAttempt();
    playSound(voiceOf(picture));
}

}  // namespace WhApp::Quiz
