// The child colours a picture with crayons, and a monster turns the colour of each crayon that is pulled out. Every
// visit brings the next picture, whether the last one was finished or not.
#pragma once

#include "quiz/colouring/ColouringQuiz.h"

namespace WhApp::Quiz {

class ColorTheObjectsQuizV2 : public ColouringQuiz {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    QuizReport getQuizReport(EventType type) const override;
    void leave() override;

private:
    int getNextObjectIndex() const;
    std::vector<ColorBoardSchema> createColorboardData() const;
    AttributeSpriteSchema* createQuizSprite(const Element& drawing, Point position) const override;
    void createFlapSprite();
    void createMonsterSprite();

    void setColorButtonActive();
    void checkAndSetColorButtonActive();
    void animateResultAndCallComplete() override;

    static inline int colorButtonIndex = 4;  // the crayon that is pulled out, from page to page: red
    int objectIndex_ = 0;
    std::string flapImage_;
};

}  // namespace WhApp::Quiz
