// What the quizzes share that cut a picture into equal parts.
#pragma once

#include "quiz/framework/AttributeQuizSchema.h"

namespace WhApp::Quiz {

// One cell of a thing's picture; they count from the lower left.
struct Slice {
    std::string objectId;
    int index, rows, columns;
    std::string_view border;

    enum Role { Piece, Hole };  // a hole can't be seen
    std::string uri(Role role) const;
    AttributeSpriteSchema* createRecord(Role role, Point position) const;
};

// The finished picture comes to the front, fades in, swells, does `atItsLargest` and shrinks back.
void reinforce(Node* picture, float fadeSeconds, Action atItsLargest, Action afterwards);

}  // namespace WhApp::Quiz
