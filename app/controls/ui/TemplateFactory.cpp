/*
 * Draws components as trees of nodes. Load looks up the template's name in a table, checks that
 * the record is of the kind that template needs, and only then calls its loader. The loaders share
 * a few helpers that make rectangles, texts and scaled pictures, all placed by their lower-left
 * corner. Tiles made through styled carry their component and their class, which taps and tables
 * read later. A loader leaves its node with the content size that lists are to measure.
 */
#include "controls/ui/TemplateFactory.h"

#include "common/Utilities.h"
#include "controls/dialogs/WhLabel.h"
#include "controls/ui/ClusterControl.h"
#include "controls/ui/CssClassFactory.h"
#include "controls/ui/UIElement.h"
#include "controls/ui/div.h"
#include "services/ResourceLoader.h"

namespace WhApp::Controls {

namespace {

constexpr Color3 Navy{0, 0x33, 0x66}, PaleGrey{0xF2, 0xF2, 0xF2};
constexpr float SideBandWidth = 20;  // of a big tile's title; cards keep as much free beside them

template <class Record>
const Record& recordOf(const IUIComponentData& component) {
    // A cast to a reference throws when the record is of another kind, and a null record must not
    // get here at all. Load rules out both by asking takes first; whoever calls a loader directly
    // has to do the same.
    return dynamic_cast<const Record&>(*component.templateData);
}

std::string titleOf(std::string_view id) {
    // An empty id means no title, so the loader is not asked for it.
    return id.empty() ? "" : Utilities::inCapitals(ResourceLoader::getInstance()->getLocString(id));
}

// --- the parts of tiles, each lying by its lower-left corner

template <class Kind>
Kind* byCorner(Kind* node) {
    // The positions worked out in the loaders are those of lower-left corners, so a part with
    // another anchor would land beside its place.
    node->setAnchor(0, 0);
    return node;
}

Sprite* createRectangle(Size size, Color3 color = Color3::White) {
    Sprite* rectangle = byCorner(Sprite::create());
    rectangle->setTextureRect({{}, size});
    rectangle->setColor(color);
    return rectangle;
}

Label* createText(std::string_view text, float size, Color3 color = Color3::Black) {
    Label* label = byCorner(WhLabel::createTextLabel(text, size));
    label->setColor(color);
    return label;
}

// As large as fits into the box. A picture that is missing leaves an empty sprite.
Sprite* createImage(std::string_view path, Size box) {
    Sprite* image = byCorner(Utilities::createSprite(path));
    const Size size = image->contentSize();
    // An empty sprite has no size to work out a scale from, so it is left as it is.
    if (size.width > 0 && size.height > 0) image->setScale(Utilities::getScaleF(size, box));
    return image;
}

Size shownSize(const Node* node) {
    // The bounding box includes the scale, which the content size does not: a picture 400 wide at
    // a scale of 0.5 counts as 200 here.
    return node->boundingBox().size();
}

void addInMiddle(Node* parent, Node* child, int z = 0) {
    // In a parent 100 wide a child shown 40 wide gets x = 50 - 20 = 30. The parent must have its
    // final size by now, and the child its final scale, since nothing is centred again later.
    child->setPosition(parent->contentSize().center() - shownSize(child).center());
    parent->add(child, z);
}

// Gives the node its class, and that class's size.
template <class Kind>
Kind* styled(Kind* node, const IUIComponentData& component, std::string_view className) {
    // The attached component is what UIElement reads on a tap, and the class is what
    // TableViewLayer reads for the margins of a cell.
    UINodeData::attach(node, component);
    CssClassFactory::addClass(node, className);
    node->setContentSize(CssClassFactory::GetCssClass(className).size());
    return node;
}

UIElement* createTile(const IUIComponentData& component, std::string_view className) {
    return styled(make<UIElement>(), component, className);
}

UIElement* createTintedTile(const IUIComponentData& component, std::string_view className) {
    UIElement* tile = createTile(component, className);
    tile->setColor(Utilities::parseHexColor(recordOf<TileSchema>(component).backgroundColor));
    return tile;
}

Node* createImageTile(const IUIComponentData& component, std::string_view className) {
    const auto& record = recordOf<TileSchema>(component);
    UIElement* tile = createTintedTile(component, className);
    const Size size = tile->contentSize();
    Sprite* band = TemplateFactory::getTitle(titleOf(record.title), size);
    Sprite* image = createImage(record.image, {size.width, size.height * 0.8f});
    image->setAnchor(0.5f, 0.5f);
    // The image is centred, then raised by half the band to make up for the title below. In a tile
    // of 200 by 100 with a band 12 high its centre is at 100, 56; at most 80 high, it then reaches
    // from 16 to 96 and stays clear of the band.
    image->setPosition(std::floor(size.width / 2), band->contentSize().height / 2 + std::floor(size.height / 2));
    tile->add(image, 1);
    tile->add(band, 2);
    return tile;
}

// Draws a frame on the card, and answers the white field in it.
Sprite* addFrame(Node* card, Size size) {
    Sprite* frame = createRectangle(size, PaleGrey);
    Sprite* field = createRectangle({size.width - 2, size.height - 2});
    addInMiddle(frame, field);
    card->add(frame);
    // The card becomes wider than its frame, 320 for a frame of 300, and the free strip lies on
    // the right. A caller that needs the frame's size has to read it before this.
    card->setContentSize(size.width + SideBandWidth, size.height);
    return field;
}

// A part of a card that is tapped by itself.
UIElement* createCardPart(Node* content, Size size, const std::string& title, const std::string& image,
                          const std::string& clicktarget) {
    // A tap on a UIElement looks for a TileSchema with a click target, so each part gets a record
    // of its own. It is never drawn from, and therefore its template name is empty.
    auto record = std::make_shared<LargeImgTileTemplateSchema>();
    record->title = title;
    record->image = image;
    record->clicktarget = clicktarget;
    record->backgroundColor = "FFFFFF";
    UIElement* part = make<UIElement>();
    UINodeData::attach(part, {"", record});
    // This is also the area that answers to a tap, because onTapGesture checks the point against
    // the content size.
    part->setContentSize(size);
    addInMiddle(part, content);
    return part;
}

UIElement* createCardText(const std::string& text, const std::string& clicktarget) {
    Label* label = createText(text, 18);
    return createCardPart(label, label->contentSize(), text, "", clicktarget);
}

// The loader of a template, and the test that its record has to pass before the loader may run.
struct Template {
    Node* (*load)(const IUIComponentData&);
    bool (*takes)(const ViewRecord*);
};

template <class Record>
bool is(const ViewRecord* record) {
    // A null record gives null here as well, so a component without a record is turned away.
    return dynamic_cast<const Record*>(record) != nullptr;
}

using Factory = TemplateFactory;
// A new template needs a row here, with a test for the same record type that its loader reads.
// Names are matched exactly, including upper and lower case. Several rows may share a record type,
// as those with LargeImgTileTemplateSchema do; there the name alone decides how it looks.
const std::map<std::string_view, Template> templates{
    {"ClusterWrapperTemplate", {Factory::Load_ClusterWrapperTemplate, is<ClusterConfigSchema>}},
    {"adTile300x250", {Factory::Load_AdTile300x250Template, is<AdTileTemplateSchema>}},
    {"wideHeaderTemplate", {Factory::Load_WideHeaderTemplate, is<WideHeaderTemplateSchema>}},
    {"smallTileTemplateV2", {Factory::Load_SmallTileTemplateV2, is<SmallTileTemplateV2Schema>}},
    {"largeImgTileTemplate", {Factory::Load_LargeImgTileTemplate, is<LargeImgTileTemplateSchema>}},
    {"homePageModuletilev2", {Factory::Load_HomePageModuletileV2, is<LargeImgTileTemplateSchema>}},
    {"moreButtonTileTemplateV5", {Factory::Load_MoreButtonTileTemplateV5, is<LargeImgTileTemplateSchema>}},
    {"AbsolutePositionTemplateSchema", {Factory::Load_AbsolutePositionTemplate, is<AbsolutePositionTemplateSchema>}},
    {"genericChartTemplate", {Factory::Load_GenericChartTemplate, is<GenericChartTemplateSchema>}},
    {"alphabetsChartTemplate", {Factory::Load_AlphabetChartTemplate, is<AlphabetChartTemplateSchema>}},
    {"numberChartTemplate", {Factory::Load_NumberChartTemplate, is<NumberChartTemplateSchema>}},
    {"numbersBigObjectTemplate", {Factory::Load_NumbersBigObjectTemplate, is<NumbersBigObjectTemplateSchema>}},
    {"alphabetBigObjectTemplate", {Factory::Load_AlphabetBigObjectTemplate, is<AlphabetBigObjectTemplateSchema>}},
};

}  // namespace

Node* TemplateFactory::Load(const IUIComponentData& component) {
    const auto found = templates.find(component.templateName);
    // The order matters: found may only be followed once it is known not to be the end of the map.
    if (found != templates.end() && found->second.takes(component.templateData.get()))
        return found->second.load(component);
    log("no template draws \"" + component.templateName + "\"; it is left out");
    return nullptr;
}

Node* TemplateFactory::Load_ClusterWrapperTemplate(const IUIComponentData& component) {
    div* wrapper = styled(div::create(), component, "Tov.HomeTile");
    Node* cluster = ClusterControl().fetchAndRender(recordOf<ClusterConfigSchema>(component));
    // The cluster's size replaces that of the class, so that a list leaves room for all of the
    // cluster.
    wrapper->setContentSize(cluster->contentSize());
    wrapper->add(cluster);
    return wrapper;
}

Node* TemplateFactory::Load_AdTile300x250Template(const IUIComponentData&) {
    return ColorLayer::create({}, {300, 250});
}

Node* TemplateFactory::Load_WideHeaderTemplate(const IUIComponentData& component) {
    Label* title = createText(titleOf(recordOf<TileSchema>(component).title), 24);
    // A title 30 high gives a band of 45, with 7.5 free above and below it. The width is that of
    // the screen, whatever the title's length.
    Sprite* band = createRectangle({Utilities::getVisibleSize().width, title->contentSize().height + 15});
    addInMiddle(band, title);
    ColorLayer* header = ColorLayer::create({}, band->contentSize());
    header->add(band);
    return header;
}

// --- pictures with a title

Node* TemplateFactory::Load_SmallTileTemplateV2(const IUIComponentData& component) {
    return createImageTile(component, "Jiv.SmallTile");
}

Node* TemplateFactory::Load_LargeImgTileTemplate(const IUIComponentData& component) {
    return createImageTile(component, "Tov.GameTile");
}

Sprite* TemplateFactory::getTitle(std::string_view text, Size size) {
    Label* title = createText(text, 8, Color3::White);
    // Only the width of the given size is used. The height follows the text, with 1 to spare above
    // and below: a text 10 high makes a band of 12.
    Sprite* band = createRectangle({size.width, title->contentSize().height + 2}, Navy);
    addInMiddle(band, title);
    return band;
}

Node* TemplateFactory::Load_HomePageModuletileV2(const IUIComponentData& component) {
    const auto& record = recordOf<TileSchema>(component);
    UIElement* tile = createTintedTile(component, "Jiv.BigTile");
    const Size size = tile->contentSize();
    Sprite* image = createImage(record.image, {size.width, size.height * 0.9f});
    addInMiddle(tile, image);
    // Makes room for the upright title on the left. In a tile 200 wide an image shown 180 wide
    // moves from x = 10 to 30, and the tile grows to 220. The image was centred in the old width,
    // so the tile must not be widened before that.
    image->setPosition(image->position() + Point{SideBandWidth, 0});
    tile->setContentSize(size.width + SideBandWidth, size.height);
    Add_Vertical_Title(image, record.title);
    return tile;
}

void TemplateFactory::Add_Vertical_Title(Sprite* image, std::string_view titleId) {
    // The band is hung on the image's parent, so the image has to be added to its tile first.
    // Without a parent no title is drawn.
    if (!image->parent()) return;
    Sprite* band =
        createRectangle({SideBandWidth, CssClassFactory::GetCssClass("Jiv.BigTile").size().height}, PaleGrey);
    Label* title = createText(titleOf(titleId), 16);
    // The text turns about its lower-left corner and then reads upwards, lying to the left of this
    // x. With a text 12 high x is (20 + 12) / 2 = 16, so it covers 4 to 16 and is centred in the
    // band of 20.
    title->setPosition((SideBandWidth + title->contentSize().height) / 2, 2);
    title->setRotation(270);
    band->add(title);
    image->parent()->add(band);
}

Node* TemplateFactory::Load_MoreButtonTileTemplateV5(const IUIComponentData& component) {
    constexpr float Gap = 5;
    UIElement* tile = createTintedTile(component, "Jiv.MoreTile");
    Label* word = createText("MORE", 16, Navy);
    Sprite* arrow = byCorner(Utilities::createSprite(recordOf<TileSchema>(component).image));
    const Size wordSize = word->contentSize(), arrowSize = arrow->contentSize();
    // A word 50 wide and an arrow 10 wide give a group of 50 + 5 + 10 = 65. Its height is the
    // word's; the arrow is centred on that, and one taller than the word gets a negative y and
    // stands out evenly at both ends. The arrow is shown in its own size, not fitted to a box.
    Sprite* group = createRectangle({wordSize.width + Gap + arrowSize.width, wordSize.height}, PaleGrey);
    arrow->setPosition(wordSize.width + Gap, (wordSize.height - arrowSize.height) / 2);
    group->add(word);
    group->add(arrow);
    Sprite* background = createRectangle(tile->contentSize(), PaleGrey);
    addInMiddle(background, group);
    tile->add(background);
    return tile;
}

Node* TemplateFactory::Load_AbsolutePositionTemplate(const IUIComponentData& component) {
    const auto& record = recordOf<AbsolutePositionTemplateSchema>(component);
    UIElement* tile = createTintedTile(component, "Tov.GameTile");
    addInMiddle(tile, createImage(record.image, {tile->contentSize().width, tile->contentSize().height * 0.9f}));
    // This place only lasts where the parent adds the tile as it is, as AbsolutePositionViewBlock
    // does. addByCorner would move it to a corner of its own choosing.
    tile->setPosition(float(record.posX), float(record.posY));
    return tile;
}

// --- the tiles of charts

Node* TemplateFactory::Load_GenericChartTemplate(const IUIComponentData& component) {
    const auto& record = recordOf<GenericChartTemplateSchema>(component);
    UIElement* tile = createTile(component, "Jiv.ChartTile");
    const Size size = tile->contentSize();
    Label* word = createText(Utilities::inCapitals(record.text), 10);
    word->setPosition((size.width - word->contentSize().width) / 2, 0);
    // The image gets the height that the word leaves: in a tile 100 high with a word of 12 its box
    // is 88 high and begins at y = 12.
    Sprite* image = createImage(record.image, {size.width, size.height - word->contentSize().height});
    image->setPosition(0, word->contentSize().height);
    Sprite* background = createRectangle(size);
    background->add(image);
    background->add(word);
    tile->add(background);
    return tile;
}

Node* TemplateFactory::Load_AlphabetChartTemplate(const IUIComponentData& component) {
    const auto& record = recordOf<TileSchema>(component);
    UIElement* tile = createTile(component, "Jiv.AlphabetChartTile");
    Sprite* background = createRectangle(tile->contentSize(), Utilities::parseHexColor(record.backgroundColor));
    // The image keeps its proportions and lies in the lower-left corner, so the background colour
    // shows wherever it does not fill the tile.
    background->add(createImage(record.image, tile->contentSize()));
    tile->add(background);
    return tile;
}

Node* TemplateFactory::Load_NumberChartTemplate(const IUIComponentData& component) {
    const auto& record = recordOf<NumberChartTemplateSchema>(component);
    UIElement* tile = createTile(component, "Jiv.NumberChartTile");
    const float width = tile->contentSize().width;
    Label* word = createText(Utilities::inCapitals(record.alpha), 10);
    word->setPosition((width - word->contentSize().width) / 2, 0);
    Label* number = createText(record.number, 48, Utilities::parseHexColor(record.color));
    number->setPosition((width - number->contentSize().width) / 2, word->contentSize().height);
    Sprite* background = createRectangle({width, word->contentSize().height + number->contentSize().height});
    background->add(word, 1);
    background->add(number, 2);
    // Only the width comes from the class. The height is that of the two texts, so a word of 12
    // below a number of 56 makes a tile 68 high.
    tile->setContentSize(background->contentSize());
    tile->add(background);
    return tile;
}

// --- cards

Node* TemplateFactory::Load_NumbersBigObjectTemplate(const IUIComponentData& component) {
    const auto& record = recordOf<NumbersBigObjectTemplateSchema>(component);
    const Size size = CssClassFactory::GetCssClass("Jiv.NumberBigTile").size();
    ColorLayer* card = ColorLayer::create();
    Sprite* field = addFrame(card, size);
    // The frame is drawn before this check, so a card without items still takes its usual room.
    // Taking the front of an empty list would be undefined.
    if (record.subItems.empty()) {
        log("the card of the number " + Utilities::itos(record.number) + " has no \"subItems\"; it stays empty");
        return card;
    }
    const auto& shown = record.subItems.front();
    Sprite* image = createImage(shown.image, {field->contentSize().width, size.height * 0.8f});
    // The part is as large as the scaled picture, so a tap on the white field around it does not
    // count.
    addInMiddle(field, createCardPart(image, shownSize(image), "", shown.image, shown.clicktarget));
    return card;
}

Node* TemplateFactory::Load_AlphabetBigObjectTemplate(const IUIComponentData& component) {
    const auto& record = recordOf<AlphabetBigObjectTemplateSchema>(component);
    ColorLayer* card = styled(ColorLayer::create(), component, "Jiv.AlphabetBigTile");
    // Read before addFrame widens the card, because the places below are worked out from the
    // frame.
    const Size size = card->contentSize();
    Sprite* field = addFrame(card, size);

    UIElement* letter = createCardText(record.letter, record.letterAudio);
    UIElement* word = createCardText(record.word, record.wordAudio);
    const Size letterSize = letter->contentSize(), wordSize = word->contentSize();
    // The height left between the two texts. On a card 200 high with a letter of 24 and a word of
    // 22 that is 154, and the picture in it is at most 140 high.
    const Size between{size.width - 2, size.height - letterSize.height - wordSize.height};
    UIElement* picture = createCardPart(createImage(record.image, {between.width, size.height * 0.7f}), between,
                                        record.letter, record.image, record.imageAudio);
    // The letter goes to the upper left, the word to the lower right. With the numbers above the
    // letter begins at y = 174, which puts its top at 198, the top of the field. The picture's
    // part covers 22 to 176 and so overlaps both texts by 2, which is why they are added above it.
    letter->setPosition(2, size.height - letterSize.height - 2);
    word->setPosition(size.width - wordSize.width - 4, 2);
    picture->setPosition(0, wordSize.height);
    field->add(letter, 2);
    field->add(word, 2);
    field->add(picture, 1);
    return card;
}

Node* imageTileView::render(const ViewData& data) {
    const auto tile = std::dynamic_pointer_cast<const imageTileSchema>(data);
    // A record of another kind gives the empty view itself; otherwise the answer is the picture,
    // and this view is not part of it.
    if (!tile) return ViewBlock::render(data);
    Sprite* picture = Utilities::createSprite(tile->image);
    Sprite* strip = byCorner(Utilities::createSprite("mtbs.png"));
    strip->setOpacity(200);
    Label* caption = WhLabel::createTextLabel(tile->caption, 16);
    // The strip lies at the picture's lower-left corner, unscaled, so its centre is also the right
    // point in the picture's own coordinates.
    caption->setPosition(strip->contentSize().center());
    picture->add(strip, 1);
    picture->add(caption, 2);
    return picture;
}

}  // namespace WhApp::Controls
