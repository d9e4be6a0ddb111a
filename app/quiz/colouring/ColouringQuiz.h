// The base of the colouring quizzes: the child picks a colour and taps the white regions of a line drawing. When
// enough of them are coloured, the picture plays its ending. A game chooses the picture and offers the colours.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "schema/ColorTheObjectSchema.h"

namespace WhApp::Quiz {

class ColouringQuiz : public AttributeBasedQuizLayer {
public:
    void onQuizProcessingComplete() override { animateResultAndCallComplete(); }

protected:
    using Element = ColorTheObjectImageSetSchema;
    static constexpr int ChromeZ = 500, ColorBoardZ = 20000;

    // --- for `getData`, in this order
    void openDescription(const std::string& name, bool ownBanner = true);  // it has a set and a picture then
    AttributeQuizSchema* setupPageMetadata(const ColorTheObjectSetSchema& set, int pictureIndex);
    std::shared_ptr<const ColorTheObjectSchema> description;
    std::vector<Element> imageSets;  // of the picture that is played
    Element picture;                 // the one of them that tells its ending, word and letter

    // --- for `loadView`: a white page with the drawing around this point, and no colour chosen
    void addDrawings(Point center);
    virtual AttributeSpriteSchema* createQuizSprite(const Element& drawing, Point position) const;

    // --- the end. Base: what the picture's "animationType" names, or else stars.
    virtual void animateResultAndCallComplete();
    void showSparkleAnimation(Node* drawing) const;
    Color4F sparkleStartColor{0.8f, 0.019f, 0.176f, 0.8f}, sparkleEndColor{0.047f, 0.9f, 0.062f, 0.8f};

private:
    void showCloudAnimation();
    void showSeaAnimation();
    void showSpaceAnimation();
};

}  // namespace WhApp::Quiz
