/*
 * Opens a quiz without banner or question bubble and builds the parts that a toy keyboard stands
 * on. createPianoBase must come first, because the lid is measured from the body and attached to
 * it.
 */
#include "quiz/music/InstrumentQuizLayer.h"

#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"

namespace WhApp::Quiz {

AttributeQuizSchema* InstrumentQuizLayer::getData() {
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet({.ownBanner = false}));
    quiz->showQuestionBubble = false;
    return quiz;
}

void InstrumentQuizLayer::createPianoBase(std::string_view picture, std::string_view backgroundNote) {
    constexpr int BodyZ = 10;
    pianoBase = div::create(sizeOf(picture));
    addPictureInCenter(pianoBase, picture);
    // Half its own height up, the body rests on the lower edge.
    pianoBase->setPosition(Utilities::getWinSize().width / 2, pianoBase->contentSize().height / 2);
    add(pianoBase, BodyZ);
    DomUtils::addMusicNodeAnimation(backgroundNode, backgroundNote);
}

void InstrumentQuizLayer::createMusicNodeContainer() {
    const Size body = pianoBase->contentSize();
    // A body 400 high gets a lid of 158.
    musicNodeContainer = div::create({body.width, LidShare * body.height});
    pianoBase->addChildToTop(musicNodeContainer);
}

Sprite* InstrumentQuizLayer::createNote(std::string_view pattern) {
    // The pattern's number runs from 1 to 4.
    Sprite* note = Utilities::createSprite(filled(pattern, 1 + randomBelow(4)));
    note->setColor(ColorPicker::getRandColor());
    return note;
}

}  // namespace WhApp::Quiz
