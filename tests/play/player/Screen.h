// What is on the screen, as the player's eyes, hands and album need it.
#pragma once

#include "tests/play/Player.h"

namespace play {

engine::Rect screen();
Nodes inDrawingOrder();  // all that isn't hidden, from the back to the front
bool isSeen(engine::Node* node);
std::string ownPicture(engine::Node* node);  // a path or a "potsprite://" URI; empty when it has none
Nodes menuButtons();                         // home, next and hint, as far as they are seen
bool isWithin(const engine::Node* node, const engine::Node* ancestor);  // or is that itself

// As the tablet's screen does: the app hears of a move with the next step.
void reportTouch(engine::TouchPhase phase, int finger, engine::Point point);

// For messages.
std::string inWords(engine::Node* node);
std::string screenInWords();

}  // namespace play
