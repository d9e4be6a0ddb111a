/*
 * Stretches a picture to fill a given rectangle, and puts a word and its letter in opposite
 * corners of a canvas. Both labels come from one helper that adds them in black at the top, and
 * each is then placed by its own measured size, so the text has to be final before the position is
 * worked out.
 */
#include "quiz/colouring/ColouringCanvas.h"

#include "controls/dialogs/WhLabel.h"
#include "kit/kit.h"
#include "quiz/framework/NothingToPlay.h"

namespace WhApp::Quiz {

namespace {

constexpr float TextSize = 20, Margin = 5;

Label* addLabel(Node* canvas, const std::string& text, std::string_view selector) {
    Label* label = WhLabel::createQuizTextLabel(text, TextSize);
    label->setColor(Color3::Black);
    DomUtils::setSelector(label, selector);
    canvas->add(label, Node::Topmost);
    return label;
}

}  // namespace

Sprite* addStretchedPicture(Node* parent, std::string_view path, Rect room, int z, std::string_view selector) {
    Sprite* picture = addPicture(parent, path, room.center(), z, selector);
    const auto [width, height] = picture->contentSize();
    // The size divides the room below, so a zero width or height has to stop here.
    requireContent(width > 0 && height > 0, "the picture " + std::string(path) + " is missing");
    // Each axis has its own scale, so the proportions may change: a 200 by 100 picture in a 400 by
    // 400 room is scaled by 2 and by 4.
    picture->setScale(room.width / width, room.height / height);
    return picture;
}

void addNameAndLetterForImage(Node* canvas, const std::string& word, const std::string& letter, float wordInset) {
    Label* name = addLabel(canvas, word, "nameLabel");
    // Half the label's size plus the inset gives its middle: a label of 60 by 20 with an inset of
    // 5 is centred at (35, 15).
    name->setPosition(name->boundingBox().size().center() + Point{wordInset, Margin});

    std::string small = letter;
    Utilities::tolower(small);
    Label* both = addLabel(canvas, Utilities::inCapitals(letter) + small, "letterLabel");
    both->setPosition(shareOf(canvas, 1, 1) - both->boundingBox().size().center() - Point{Margin, Margin});
}

}  // namespace WhApp::Quiz
