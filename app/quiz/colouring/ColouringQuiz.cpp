/*
 * Loads a colouring description, picks one picture from it and turns that picture's elements into
 * drawings that can be filled. The description has to be opened first, because the page setup
 * reads it and leaves the chosen elements in shared fields. The drawings are then built from those
 * fields, and the ending looks up its animation there too.
 */
#include "quiz/colouring/ColouringQuiz.h"

#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"

namespace WhApp::Quiz {

void ColouringQuiz::openDescription(const std::string& name, bool ownBanner) {
    takeQuizName(name, ownBanner);
    description = loadQuizJson(name, parseColorTheObjectJson);
    // The null test comes first, and the next line dereferences the description without one, so it
    // relies on this check not returning when loading gave nothing.
    requireContent(description && !description->sets.empty(), "it has no sets");
    requireContent(!description->objectsList.empty(), "it has no pictures");
}

AttributeQuizSchema* ColouringQuiz::setupPageMetadata(const ColorTheObjectSetSchema& set, int pictureIndex) {
    if (set.isFullBleed) resetCanvasSizeForFullBleed();
    // The checked access throws for an index past the end. A negative index turns into a huge
    // unsigned one and throws as well.
    const ColorTheObjectQuizSetSchema& chosen = description->objectsList.at(std::size_t(pictureIndex));
    imageSets = chosen.imgSet;
    picture = chosen.drawing();

    AttributeQuizSchema* quiz = createQuizSchema({.bgImg = set.bgImage,
                                                  .bgMusic = set.bgMusic,
                                                  .question = set.question,
                                                  .qsBgColor = description->titleBGColor});
    quiz->hashKeys = {"colored_object"};
    return quiz;
}

void ColouringQuiz::addDrawings(Point center) {
    ColorPicker::getInstance()->resetColor();
    std::vector<FloodFillCoordSchema> fillTargets;
    for (const Element& element : imageSets) {
        const Point position = center + Point{float(element.x), float(element.y)};
        if (element.isFillMarker()) {
            // A marker makes no sprite, only a point with a colour. Coordinates lose their
            // fraction: a centre of 240.5 and an offset of 10 give 250.
            fillTargets.push_back({int(position.x), int(position.y), element.color()});
            continue;
        }
        AttributeSpriteSchema* record = createQuizSprite(element, position);
        requireContent(textures().get(record->imageUri) != nullptr, record->imageUri + " can't be read");
        AttributeQuizBaseSprite* drawing = addToPlay(record);
        drawing->setZ(element.zIndex);
        drawing->isFillable = true;
        drawing->fillMode = AttributeQuizBaseSprite::FillFreely;
        // The list holds just the markers met so far, so a marker has to stand before the drawing
        // it belongs to.
        drawing->markConnectingPoints(fillTargets);
    }
    // An element list with nothing but markers would leave the child nothing to colour.
    requireContent(!solutionSet.empty(), "a picture of it has no drawing");
}

AttributeSpriteSchema* ColouringQuiz::createQuizSprite(const Element& drawing, Point position) const {
    AttributeSpriteSchema* record = AttributeSpriteSchema::create(drawing.img, position);
    // The base ending finds its drawing by this selector, so an override that changes it needs an
    // ending of its own.
    record->selector = "quiz";
    record->isSolution = true;
    record->hasTouchActions = false;
    record->bringToFrontOnTouch = false;
    return record;
}

}  // namespace WhApp::Quiz
