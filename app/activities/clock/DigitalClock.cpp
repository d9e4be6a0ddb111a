/*
 * Lays out four digits and a blinking separator in one row over a background picture, and shows a
 * new time by swapping the digits' pictures. The sprites are made once and found again by
 * selectors built from their cell index.
 */
#include "activities/clock/DigitalClock.h"

#include "controls/ui/LayoutHelper.h"
#include "kit/kit.h"

namespace WhApp::ActivityCommon {

namespace {
// The order is that of the cells in the row, and the values are also the numbers in the selectors.
enum Cell { HourTens, HourOnes, Separator, MinuteTens, MinuteOnes, CellCount };
}

DigitalClock* DigitalClock::create(int hours, int minutes, std::string_view backgroundImage) {
    return make<DigitalClock>(hours, minutes, backgroundImage);
}

DigitalClock::DigitalClock(int hours, int minutes, std::string_view backgroundImage) {
    setContentSize(sizeOf(backgroundImage));
    setAnchor(0.5f, 0.5f);
    addPictureInCenter(this, backgroundImage);
    // The digits start as zeros and must exist before the update, which looks them up.
    createArtifacts();
    update(hours, minutes);
}

void DigitalClock::createArtifacts() {
    // The middle 70 percent, with a margin of 15 percent on each side.
    const Rect display{shareOf(this, 0.15f, 0.15f), {0.7f * contentSize().width, 0.7f * contentSize().height}};
    const GridSchema digitGrid = LayoutHelper::getLocationsInGrid(display, LayoutGrid::Regular, 1, CellCount);
    for (int cell = 0; cell < int(digitGrid.cells.size()); ++cell) {
        Sprite* digit = addPicture(this, getDigitSpriteUri(cell == Separator ? "dots" : "0"), digitGrid.cells[cell], 0,
                                   filled(SelectorFormat, cell));
        if (cell == Separator) digit->run(forever(blink(1, 1)));
    }
}

void DigitalClock::update(int hours, int minutes) {
    // 9:05 becomes 0, 9, 0 and 5. Hours and minutes must lie between 0 and 99, as each cell has
    // pictures for a single digit only.
    updateDigitAtIndex(HourTens, hours / 10);
    updateDigitAtIndex(HourOnes, hours % 10);
    updateDigitAtIndex(MinuteTens, minutes / 10);
    updateDigitAtIndex(MinuteOnes, minutes % 10);
}

void DigitalClock::updateDigitAtIndex(int index, int digit) {
    if (Sprite* cell = findSprite(this, filled(SelectorFormat, index)))
        cell->setTexture(getDigitSpriteUri(std::to_string(digit)));
}

std::string DigitalClock::getDigitSpriteUri(std::string_view value) {
    return Utilities::getRealWorldObjectUriFromObjId(filled(DigitalNumberIdFormat, value));
}

}  // namespace WhApp::ActivityCommon
