// The fairground where the balloons never run out: a Ferris wheel, a cart, and Ping, who waves and holds a
// balloon. The records are for `getData`; the rest finds their sprites on the layer.
#pragma once

#include "quiz/framework/AttributeQuizSchema.h"

namespace WhApp::Quiz::Fairground {

void addCharacterToBackground(AttributeQuizSchema* quiz, Point position);
void addCartToBackground(AttributeQuizSchema* quiz, Point position);
void addGiantWheelToBackground(AttributeQuizSchema* quiz, Point position);

void animateCharacter(Node* layer);
void paintCharacter(Node* layer, const std::string& color);  // his balloon has burst over him
void swingGiantWheel(Node* layer);
void turnGiantWheel(Node* layer);  // with its gondolas

}  // namespace WhApp::Quiz::Fairground
