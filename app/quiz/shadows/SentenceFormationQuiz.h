// The words of a sentence lie below their slots on a board. When the child has dragged each up, the whole sentence
// takes their place and is read. Each play takes the next sentence, category after category.
#pragma once

#include "quiz/shadows/ShadowQuiz.h"

namespace WhApp::Schema {

struct SFWordSchema {
    std::string word, audioId, imgUri, shadowImgUri;
};

struct SFSentenceSchema {
    std::string sentenceImgUri, sentenceAudio;
    std::vector<SFWordSchema> words;
};

struct SFCategorySchema {
    std::vector<SFSentenceSchema> sentences;
    std::string categoryId;
};

}  // namespace WhApp::Schema

namespace WhApp::Quiz {

class SentenceFormationQuiz : public ShadowQuiz {
public:
    AttributeQuizSchema* getData() override;
    void onSolutionSpriteClicked(Node* word) override;
    void onQuizProcessingComplete() override;

private:
    SFSentenceSchema takeNextSentence() const;
    void addChromeElements(AttributeQuizSchema* quiz);
    void getQuizSprites(AttributeQuizSchema* quiz, const SFSentenceSchema& sentence) const;
    void createQuizSpritesData(AttributeQuizSchema* quiz, const SFWordSchema& word, float x, float scale) const;
    void showCompleteSentence();

    Rect pieceBand_, slotBand_;
};

}  // namespace WhApp::Quiz
