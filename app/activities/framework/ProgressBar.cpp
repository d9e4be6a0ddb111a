/*
 * Builds a row of tinted markers and recolours them as answers come in. The constructor gives each
 * marker a selector made from its index, and later calls find it by that name, so no pointers are
 * kept. An answer enters through `recordState`, which starts the next marker blinking and settles
 * the answered one, while `processedItems_` tells whether that one already has a result.
 */
#include "activities/framework/ProgressBar.h"

#include "common/Utilities.h"
#include "controls/ui/DomUtils.h"
#include "controls/ui/div.h"
#include "kit/Pictures.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr std::string_view defaultColour = "525053", itemSelectorTemplate = "progress_bar_item_{0}";
constexpr float SecondsPerBlink = 0.5f, SecondsToTint = 0.5f;
// One blink takes 2 x 0.5 s, so the run lasts 10000 s unless `markItemProcessed` ends it sooner.
constexpr int Blinks = 10000;

std::string itemName(unsigned index) {
    return Utilities::format(itemSelectorTemplate, std::to_string(index));
}

}  // namespace

ProgressBar* ProgressBar::create(unsigned count, std::string_view itemImage, std::string_view backgroundImage) {
    return make<ProgressBar>(count, itemImage, backgroundImage);
}

ProgressBar::ProgressBar(unsigned count, std::string_view itemImage, std::string_view backgroundImage) {
    const Size item = Utilities::getSpriteDimensions(itemImage);
    setContentSize(item.width * float(count), item.height);
    setAnchor(0.5f, 0.5f);

    div* row = div::create(contentSize());
    for (unsigned index = 0; index < count; ++index) {
        Sprite* marker = Utilities::createSprite(itemImage);
        marker->setColor(Utilities::parseHexColor(defaultColour));
        DomUtils::setSelector(marker, itemName(index));
        row->addChildToLeft(marker);
    }
    row->setPosition(contentSize().center());
    add(row, 1);

    if (!backgroundImage.empty()) addPictureInCenter(this, backgroundImage);
    markItemActive(0);
}

void ProgressBar::recordState(unsigned index, bool correct, bool advance) {
    const std::string name = itemName(index);
    if (advance) markItemActive(index + 1);
    // Without `advance` a later result recolours the marker; with it the first one stands. After
    // the last question index + 1 finds no marker, and nothing new blinks.
    if (!advance || std::ranges::count(processedItems_, name) == 0) markItemProcessed(name, correct);
}

void ProgressBar::markItemActive(unsigned index) {
    if (Node* item = getItemAtIndex(index))
        item->run(repeat(Blinks, sequence(tintTo(0, Color3::White), wait(SecondsPerBlink), tintTo(0, Color3::Yellow),
                                          wait(SecondsPerBlink))));
}

void ProgressBar::markItemProcessed(const std::string& name, bool correct) {
    Node* item = getItem(name);
    if (!item) return;
    // The blinking has to end first, or its next step would put white or yellow over the result.
    item->stopActions();
    item->run(tintTo(SecondsToTint, correct ? Color3::Green : Color3::Red));
    processedItems_.push_back(name);
}

Node* ProgressBar::getItemAtIndex(unsigned index) const {
    return getItem(itemName(index));
}

Node* ProgressBar::getItem(const std::string& name) const {
    return DomUtils::querySelector(this, name);
}

}  // namespace WhApp::ActivityCommon
