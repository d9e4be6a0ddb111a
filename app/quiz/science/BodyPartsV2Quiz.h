// The child builds and dresses a grey figure. The pieces slide in one at a time: first the body, then eyes, hair,
// glasses, clothes and shoes, each drawn anew for every play.
#pragma once

#include "quiz/science/BodyPartsQuizSchema.h"
#include "quiz/science/ScienceQuiz.h"

namespace WhApp::Quiz {

class BodyPartsV2Quiz : public ScienceQuiz {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* peg) override;

private:
    static std::unique_ptr<BodyPartsQuizSchema> parseQuizJson(const JsonDictionary& json);
    void addPiece(AttributeQuizSchema* quiz, const BodyPartsObjectDataSchema& piece, int number) const;
    void showNextItemForMatch();

    float aspectShiftX = 0;  // makes room for the strip on a narrow screen
    int offered_ = 0;        // the number of the piece that waits
};

}  // namespace WhApp::Quiz
