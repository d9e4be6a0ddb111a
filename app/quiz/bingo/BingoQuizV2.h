// Bingo with fruit. The called ones jump into a juicer; after the last it runs, and juice of their colour
// pours into a glass.
#pragma once

#include "quiz/bingo/BingoQuiz.h"

namespace WhApp::Quiz {

class BingoQuizV2 : public BingoQuiz {
public:
    BingoQuizV2();

private:
    GridSchema setupLayoutProperties(AttributeQuizSchema* quiz, int rowCount, int columnCount) override;
    void addSink(AttributeQuizSchema* quiz, const RealWorldObjectSchema& juicer) override;
    void sendToSink(Node* card, const Node* juicer) override;
    void animateJuicer();
};

}  // namespace WhApp::Quiz
