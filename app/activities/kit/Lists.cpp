/*
 * Builds scrolling lists, and remembers which pencil of a colouring page is taken up and its
 * colour. PencilList::create gives each pencil a cell, pushes it 10 points to the right and takes
 * one up at once; later clicks go through takeUp as well. The buttons' handlers hold the
 * PencilList itself, so it has to outlive their clicks.
 */
#include "activities/kit/Lists.h"

#include "common/Utilities.h"
#include "controls/dialogs/WhButton.h"
#include "controls/ui/DomUtils.h"
#include "kit/Pictures.h"
#include "services/DataController.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr Point PushedIn{10, 0};  // every pencil but the one that is taken up
constexpr std::size_t FirstPencil = 4;

std::vector<ColorObjectSchema> parseColorListJson(const JsonDictionary& json) {
    std::vector<ColorObjectSchema> pencils;
    for (const JsonDictionary& item : json.getItems("colors"))
        pencils.push_back({item.getItemStringValue("name"), item.getItemStringValue("imageUri"),
                           item.getItemStringValue("colorHash")});
    return pencils;
}

}  // namespace

ListView* createList(Size size, float itemMargin) {
    ListView* list = ListView::create();
    list->setBounce(false);
    list->setGravity(ListView::Gravity::Center);
    list->setContentSize(size);
    list->setItemMargin(itemMargin);
    return list;
}

// --- pencils

std::vector<ColorObjectSchema> PencilList::read(const std::string& file) {
    const auto pencils = DataController::getInstance()->Request({.localPath = file}, parseColorListJson);
    // A failed request answers null, which becomes an empty list.
    return pencils ? *pencils : std::vector<ColorObjectSchema>{};
}

ListView* PencilList::create(const std::vector<ColorObjectSchema>& pencils, Size size, float gap) {
    ListView* list = createList(size, gap);
    for (const ColorObjectSchema& each : pencils) {
        const Color4 color = Utilities::parseHexColor4B(each.colorHash);
        // Made with an empty handler first, since the real one captures the finished button.
        WhButton* pencil = WhButton::createButton("WhButton", each.imageUri, WhButton::Clicked{});
        pencil->onClick(WhButton::Clicked([this, pencil, color] { takeUp(pencil, color); }));
        DomUtils::setSelector(pencil, "color_pencil");
        Layout* cell = Layout::create();
        cell->setContentSize(pencil->contentSize());
        pencil->setPosition(cell->contentSize().center() + PushedIn);
        cell->add(pencil);
        // The cell isn't appended yet, so itemCount is this pencil's index. Of ten pencils the
        // fifth is taken up, of three the last. With none the loop doesn't run, and size() - 1
        // can't wrap round.
        if (std::size_t(list->itemCount()) == std::min(FirstPencil, pencils.size() - 1)) takeUp(pencil, color);
        list->append(cell);
    }
    return list;
}

void PencilList::takeUp(Node* pencil, Color4 color) {
    // Goes back before the new one comes out, so taking up the same pencil twice leaves it where
    // it was. A null pencil only puts the old one back.
    if (takenUp_) displace(takenUp_, PushedIn);
    if (pencil) displace(pencil, -PushedIn);
    takenUp_ = pencil;
    color_ = color;
}

}  // namespace WhApp::ActivityCommon
