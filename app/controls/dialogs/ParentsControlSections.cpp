// What the panel shows, section by section.
#include "common/AppManager.h"
#include "common/Fonts.h"
#include "common/Utilities.h"
#include "controls/dialogs/AppRaterBadge.h"
#include "controls/dialogs/ParentsControl.h"
#include "controls/dialogs/WhButton.h"
#include "controls/dialogs/WhLabel.h"
#include "controls/interactive/ColorPicker.h"
#include "controls/ui/LayoutHelper.h"
#include "controls/ui/div.h"
#include "services/ConfigurationBase.h"
#include "services/ResourceLoader.h"

namespace WhApp::Controls {

namespace {

constexpr float Width = ParentsControl::Width;
constexpr Color3 PaleGray{240, 240, 240};

std::string text(std::string_view id) {
    // An empty id is not looked up, so a section without a title gets a blank heading.
    return id.empty() ? "" : ResourceLoader::getInstance()->getLocString(id);
}

Layout* createBox(Size size, Color3 background, Layout::Kind kind = Layout::Kind::Absolute) {
    Layout* box = Layout::create(kind);
    box->setContentSize(size);
    box->setBackgroundColor(background);
    return box;
}

void addInCenter(Layout* box, Node* node) {
    // The box needs its final size before this call, as the centre is worked out once and doesn't
    // follow later changes.
    node->setPosition(box->contentSize().center());
    box->add(node);
}

Layout* createStrip(Size size, Color3 background, Label* label, Color3 color) {
    Layout* strip = createBox(size, background);
    label->setColor(color);
    addInCenter(strip, label);
    return strip;
}

Label* createCaption(std::string_view textId, Size size, Color3 color) {
    Label* caption = WhLabel::createLabel(text(textId), Fonts::text(), 8, size, Align::Center);
    caption->setColor(color);
    return caption;
}

// A heading and a row for each item, every other one a little lighter.
Layout* createTable(const ParentsControl::Section& section, const std::function<Label*(const std::string&)>& caption) {
    constexpr float headingHeight = 30, rowHeight = 20;
    // An empty section vanishes altogether, heading included.
    if (section.list.empty()) return ParentsControl::createEndFillerHeader(0);
    // Three items make 30 + 20 * 3 = 90, exactly what the heading and the rows fill in the
    // vertical box.
    const Size size{Width, headingHeight + rowHeight * float(section.list.size())};
    Layout* table = createBox(size, Color3::White, Layout::Kind::Vertical);
    table->add(ParentsControl::createLoudText(section.title, 12, headingHeight, Color3::White));
    for (std::size_t i = 0; i < section.list.size(); ++i) {
        // Rows 0, 2, 4 get E0FFFF and rows 1, 3, 5 the lighter F4FFFF.
        const Color3 background = Utilities::parseHexColor(i % 2 ? "F4FFFF" : "E0FFFF");
        const auto& item = section.list[i];
        // The caller's function decides what a title means: the links look it up as a text id, the
        // credits take it as it is written.
        Layout* row = createStrip({Width, rowHeight}, background, caption(item.title), {60, 60, 60});
        // A row without a target is plain text and gets no click behaviour.
        if (!item.target.empty()) ClickBehavior::addTo(row, {.uri = item.target});
        table->add(row);
    }
    return table;
}

Layout* createTile(const ParentsControl::Item& item) {
    constexpr Size size{Width / 2, 100}, captionSize{Width / 2, 20};
    Layout* tile = createBox(size, Color3::White);
    ImageView* picture = ImageView::create(item.imgSrc);
    // The caption takes the lowest 20 of the tile's 100, so the picture is centred in the 80 above
    // it, at (100 + 20) / 2 = 60.
    picture->setPosition(size.width / 2, (size.height + captionSize.height) / 2);
    tile->add(picture);
    Label* caption = createCaption(item.title, captionSize, {30, 30, 30});
    caption->setPosition(captionSize.center());
    tile->add(caption);
    ClickBehavior::addTo(tile, {.name = item.id, .uri = item.target});
    return tile;
}

}  // namespace

// --- sections

Layout* ParentsControl::createButtonRow(const std::vector<Item>& items, float height, Color3 background) {
    const int count = int(items.size());
    // This also keeps the division by count below from dividing by zero.
    if (count == 0) return createEndFillerHeader(0);
    Layout* row = createBox({Width, height}, background);
    // The division is between whole numbers: four items get 75 each, seven get 42, not 42.86.
    const Size cell{float(int(Width) / count), height};
    // One row of count cells, so every index of items has its place in grid.cells.
    const GridSchema grid = LayoutHelper::getLocationsInGrid(row->boundingBox(), LayoutGrid::Regular, 1, count);
    for (std::size_t i = 0; i < items.size(); ++i) {
        Layout* button = createButtonWithText(items[i], cell);
        // With the anchor in the middle, the position taken from the grid marks the button's
        // centre, not its corner.
        button->setAnchor(0.5f, 0.5f);
        button->setPosition(grid.cells[i]);
        row->add(button);
    }
    return row;
}

Layout* ParentsControl::createActionLayout() const {
    // A copy, because an item may be removed below and the document itself is shared and const.
    Section actions = section("actions");
    const int rateUs = getVectorIndexOfSubsectionBasedOnId(actions, "rateus");
    // The index has to be tested first, as -1 would make erase() point before the list. The row is
    // divided among the items that are left: when four become three, each cell grows from 75 to
    // 100.
    if (rateUs >= 0 && !config()->hasRateUs()) actions.list.erase(actions.list.begin() + rateUs);
    return createButtonRow(actions.list, 90, Color3::White);
}

Layout* ParentsControl::createMoreAppsLayout() const {
    constexpr float headingHeight = 20, rowHeight = 105;
    const Section& apps = section("moreapps");
    if (apps.list.empty()) return createEndFillerHeader(0);
    // Rounds up, so an odd last tile gets a row of its own: five apps make three rows and a layout
    // of 105 * 3 + 20 = 335.
    const std::size_t count = apps.list.size(), rows = (count + 1) / 2;
    Layout* layout = createBox({Width, rowHeight * float(rows) + headingHeight}, Color3::White);
    Layout* heading = createLoudText(apps.title, 12, headingHeight, Color3::White);
    // Y grows upwards, so the heading stands on top of the rows, at 315 when there are three.
    heading->setPosition(0, rowHeight * float(rows));
    layout->add(heading);
    for (std::size_t i = 0; i < count; ++i) {
        // Runs through the list backwards. Of five apps, item 4 comes first, at 0, 210, and item 0
        // last, alone on the left of the bottom row at 0, 0. Tiles are 100 high in rows of 105,
        // which leaves a gap of 5.
        Layout* tile = createTile(apps.list[count - 1 - i]);
        tile->setPosition(i % 2 ? Width / 2 : 0, rowHeight * float(rows - 1 - i / 2));
        layout->add(tile);
    }
    return layout;
}

Layout* ParentsControl::createLinksLayout() const {
    return createTable(section("links"),
                       [](const std::string& title) { return WhLabel::createTextLabel(text(title), 8); });
}

Layout* ParentsControl::createCreditsLayout() const {
    return createTable(section("credits"), [](const std::string& title) { return WhLabel::createTextLabel(title, 6); });
}

Layout* ParentsControl::createSocialLayout() const {
    constexpr float headingHeight = 30, rowHeight = 100;
    // Copied because the loop below overwrites the targets.
    Section social = section("social");
    if (social.list.empty()) return createEndFillerHeader(0);
    const std::map<std::string_view, std::string> pages = {{"facebook", config()->getWrenhollowFacebookPageUri()},
                                                           {"twitter", config()->getWrenhollowTwitterPageUri()},
                                                           {"youtube", config()->getWrenhollowYoutubePageUri()},
                                                           {"googleplus", config()->getWrenhollowGooglePlusPageUri()}};
    for (Item& item : social.list) {
        const auto page = pages.find(item.id);
        // The configuration replaces whatever target the document gives. An item whose id isn't
        // among the four pages ends up with an empty one.
        item.target = page == pages.end() ? "" : page->second;
    }
    Layout* layout = createBox({Width, headingHeight + rowHeight}, PaleGray, Layout::Kind::Vertical);
    layout->add(createLoudText(social.title, 12, headingHeight, PaleGray));
    // The list was found not to be empty above, so the row really has the height that the layout
    // sets aside for it.
    layout->add(createButtonRow(social.list, rowHeight, PaleGray));
    return layout;
}

Layout* ParentsControl::createConnectLayout() const {
    // The 60 is the heading's 20 and the button row's 40; change them together.
    Layout* layout = createBox({Width, 60}, PaleGray, Layout::Kind::Vertical);
    layout->add(createLoudText("caption_sharetohelp", 10, 20, PaleGray));
    Layout* row = createBox({Width, 40}, PaleGray);
    addInCenter(row, WhButton::createButton("facebook_post", "common/chrome/buttons/facebook_share_button.png",
                                            "appprotocol://parents_facebook_share"));
    layout->add(row);
    return layout;
}

Layout* ParentsControl::createAppRaterBadgeLayout() {
    AppRaterBadge* badge = AppRaterBadge::create();
    // The badge is created first because the strip takes its height from it.
    Layout* strip = createBox({Width, badge->contentSize().height}, Color3::White);
    // Anchored at the middle of its lower edge, the badge stands on the strip's bottom at x = 150.
    badge->setAnchor(0.5f, 0);
    badge->setPosition(Width / 2, 0);
    strip->add(badge);
    return strip;
}

Layout* ParentsControl::createTitleLayout() const {
    // Without a document the title is empty, but the heading keeps its height of 22, so the
    // panel's measures hold.
    return createSectionHeader(corner_ ? corner_->title : "", 10, 22);
}

Layout* ParentsControl::createGap(float height) {
    return createBox({Width, height}, Color3::White);
}

Layout* ParentsControl::createEndFillerHeader(float height) {
    // Has no background of its own, unlike createGap(). At height 0 it adds nothing to the sum in
    // stack(), so an absent section needs no special case there.
    Layout* filler = Layout::create();
    filler->setContentSize(Width, height);
    return filler;
}

// --- what they are made of

Layout* ParentsControl::createSectionHeader(std::string_view textId, int fontSize, float height) {
    // The capitals are made from the looked-up text, not from the id, which must reach the lookup
    // unchanged.
    return createStrip({Width, height}, {220, 220, 220},
                       WhLabel::createTitleLabel(Utilities::inCapitals(text(textId)), float(fontSize)), Color3::Black);
}

Layout* ParentsControl::createLoudText(std::string_view textId, int fontSize, float height, Color3 background) {
    return createStrip({Width, height}, background, WhLabel::createTextLabel(text(textId), float(fontSize)),
                       {50, 50, 50});
}

Layout* ParentsControl::createButtonWithText(const Item& item, Size size) {
    // The ids "sound" and "music" select the switches, and the item's picture and target are then
    // ignored. The casts give the branches the common type Node*.
    Node* control = item.id == "sound"   ? static_cast<Node*>(Utilities::createSoundButtonCoreV1())
                    : item.id == "music" ? static_cast<Node*>(Utilities::createMusicButtonCoreV1())
                                         : WhButton::createButton(item.id, item.imgSrc, item.target);
    Layout* cell = createBox(size, PaleGray, Layout::Kind::Vertical);
    Layout* holder = Layout::create();
    // Leaves 8 above and below the control. In the action row, 90 high, a caption of 20 leaves 90
    // - 20 - 16 = 54 for the control itself.
    holder->setContentSize(size.width, control->contentSize().height + 16);
    addInCenter(holder, control);
    cell->add(holder);
    // An item without a title gets no caption strip at all. Otherwise the caption is 4 narrower
    // than the cell, 2 on each side, so neighbouring captions don't touch.
    if (!item.title.empty()) {
        const Size captionSize{size.width, 20};
        Layout* strip = Layout::create();
        strip->setContentSize(captionSize);
        addInCenter(strip, createCaption(item.title, {size.width - 4, captionSize.height},
                                         Utilities::parseHexColor(ColorPicker::GREEN)));
        cell->add(strip);
    }
    return cell;
}

}  // namespace WhApp::Controls
