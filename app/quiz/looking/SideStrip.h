// The strip along the right edge in which a quiz shows what there is to find or to choose from.
#pragma once

#include "controls/interactive/Touches.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/kit/QuizGrid.h"

namespace WhApp::Quiz {

// From the bottom up, and clear of the next button in the corner.
inline std::vector<Point> placesInSideStrip(const AttributeBasedQuizLayer& quiz, std::size_t count) {
    const Rect canvas = quiz.canvas();
    const Rect strip(canvas.maxX() - quiz.sideStripWidth, canvas.minY() + CornerButtonRoom, quiz.sideStripWidth,
                     canvas.height - CornerButtonRoom);
    return gridOver(strip, int(count), 1).cells;
}

// At which a thing of this width just fits.
inline float scaleInSideStrip(const AttributeBasedQuizLayer& quiz, float width) {
    constexpr float Margins = 6;
    return (quiz.sideStripWidth - Margins) / std::max(width, 1.f);
}

}  // namespace WhApp::Quiz
