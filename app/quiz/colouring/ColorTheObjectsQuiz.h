// The child colours a picture on an easel, between two palettes. Each play brings the next picture, and begins with
// the colour that was used last.
#pragma once

#include "quiz/colouring/ColouringQuiz.h"

#include <span>

namespace WhApp::Quiz {

class ColorTheObjectsQuiz : public ColouringQuiz {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onQuizProcessingComplete() override;
    void onQuizSkippedEvent() override;
    QuizReport getQuizReport(EventType type) const override;

protected:
    // --- the pictures in turn
    virtual int getCurrentObjectIndex() const;
    void setCurrentSetIndex(int index) const;  // of the picture that comes next time
    void incrementIndex();
    int objectCount() const { return int(description->objectsList.size()); }
    int objectIndex = 0;  // on the screen
    bool indexAdvanced = false;

    // --- the screen
    virtual Node* populateCanvasElements();  // all around the drawing; answers the canvas that it lies on
    AttributeSpriteSchema* createQuizSprite(const Element& drawing, Point position) const override;
    void setActiveColor(const std::string& color);  // and remembers it

private:
    std::string currentSetIndexKey() const { return quizName + "_CurrentSetIndexKey"; }
    std::string activeColorKey() const { return quizName + "ActiveColor"; }
    void populatePalette(const Node* palette, std::span<const ColorBoardSchema> colors);
    void addColorButtons();
    QuizReport reportOfPicture(EventType type) const;

    Node* canvas_ = nullptr;
};

}  // namespace WhApp::Quiz
