/*
 * Shows an advertisement as a tile whose pictures, texts and target come from a JSON file. While
 * the tile is set up it asks for the file, builds a layout from the data it gets at once, and
 * builds it anew if a later answer brings changed data. Without usable data it stays in place with
 * no content and no size, and setting it up still succeeds. The first kind of tile picks its
 * layout by the type in the file, the second is nothing but a picture to tap. Taps on either go
 * through one check that decides whether the target opens directly or behind the gate.
 */
#include "page/PromotionTile.h"

#include "common/AppManager.h"
#include "common/ProtocolHandler.h"
#include "common/Utilities.h"
#include "controls/dialogs/WhLabel.h"
#include "controls/interactive/TouchableSprite.h"
#include "kit/Pictures.h"
#include "platform/DeviceInfoBase.h"
#include "services/ConfigurationBase.h"

#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

namespace WhApp::Common {

namespace {

constexpr int MinutesValid = 5;

// In the order in which they are written.
constexpr std::pair<const char*, std::string PromoTileMeta::*> members[] = {
    {"tileType", &PromoTileMeta::tileType},
    {"appId", &PromoTileMeta::appId},
    {"tileId", &PromoTileMeta::tileId},
    {"version", &PromoTileMeta::version},
    {"title", &PromoTileMeta::title},
    {"ageGroup", &PromoTileMeta::ageGroup},
    {"description", &PromoTileMeta::description},
    {"logoUri", &PromoTileMeta::logoUri},
    {"backgroundUri", &PromoTileMeta::backgroundUri},
    {"buttonImgUri", &PromoTileMeta::buttonImgUri},
    {"targetUri", &PromoTileMeta::targetUri},
};

// The right beginning isn't enough: a uri of the app's own that carries a web or store address
// anywhere inside is refused too, and so ends up behind the gate.
bool staysInTheApp(const std::string& uri) {
    // An empty part is ruled out first, since find reports it in any text. An empty store protocol
    // would otherwise send every uri behind the gate.
    const auto holds = [&](const std::string& part) { return !part.empty() && uri.find(part) != uri.npos; };
    return (uri.starts_with("appprotocol://") || uri.starts_with("assetspack://")) && !holds("http://") &&
           !holds("https://") && !holds(config()->getStoreProtocol());
}

}  // namespace

// The file names the advertised app once more, so the tile has no use for the first argument.
PromotionTile* PromotionTile::create(const std::string&, const std::string& tileId) {
    return make<PromotionTile>(tileId);
}

PromotionTileV2* PromotionTileV2::create(const std::string&, const std::string& tileId) {
    return make<PromotionTileV2>(tileId);
}

bool PromotionTile::init() {
    updateTileMetaData(getTileMetaData());
    if (!meta_) log("no file for the promotion tile \"" + tileId_ + "\"; it is left out");
    updateTileLayout();
    return true;
}

void PromotionTile::leave() {
    // The callback of the request refers to this tile, so the tile lets go of the pending answer
    // before it leaves.
    answer_ = nullptr;
    Node::leave();
}

std::string PromotionTile::getJsonUri() const {
    return Utilities::format(jsonUriFormat, AppManager::appName(), tileId_,
                             AppManager::get()->getDeviceInfo()->getOsName());
}

std::shared_ptr<const PromoTileMeta> PromotionTile::getTileMetaData() {
    // The id becomes part of a path. One that isn't a plain name ends here, before a path is
    // built, and counts as a missing file.
    if (!Utilities::isPlainName(tileId_)) return nullptr;
    const Query query{.localPath = getJsonUri(),
                      .serverPath = Utilities::getServerResPathFromLocalResPath(getJsonUri()),
                      .validity = MinutesValid,
                      .member = "backgroundUri"};
    // Data can come in two ways: at once in the response, which init uses, or later through the
    // callback, which then has to update the layout itself.
    const auto response =
        DataController::getInstance()->RequestV2(query, parseJson, [this](const ResponseSchema<PromoTileMeta>* answer) {
            // No answer, an unchanged file or one without data leaves the tile as it is, so a
            // failed request doesn't wipe out what is already shown.
            if (!answer || !answer->isModified || !answer->data) return;
            updateTileMetaData(answer->data);
            updateTileLayout();
        });
    answer_ = response.promise;
    return response.data;
}

void PromotionTile::updateTileLayout() {
    // The old layout goes first, because this runs again when newer data arrives.
    removeChildren();
    Node* layout = meta_ ? createTile(*meta_) : nullptr;
    // Set before the layout is positioned, since the centre is computed from it. Without a layout
    // the size falls back to nothing, so an earlier one doesn't linger.
    setContentSize(layout ? layout->contentSize() : Size{});
    if (!layout) return;
    layout->setPosition(contentSize().center());
    add(layout);
}

// --- layouts

Node* PromotionTile::createTile(const PromoTileMeta& meta) {
    if (meta.tileType == "PanoAppHomePagePromoTile") return createPanoAppHomePagePromoTile(meta);
    if (meta.tileType == "VaveZozHomePagePromoTile") return createVaveZozHomePagePromoTile(meta);
    // A type that isn't known is treated like a missing file: the null leads updateTileLayout to
    // an empty tile.
    log("no promotion tile has the type \"" + meta.tileType + "\"; it is left out");
    return nullptr;
}

// The type isn't looked at here. Title, logo and age group aren't drawn either; the background
// picture itself is the button.
Node* PromotionTileV2::createTile(const PromoTileMeta& meta) {
    return createButton(meta, meta.backgroundUri);
}

Node* PromotionTile::createPanoAppHomePagePromoTile(const PromoTileMeta& meta) {
    // The picture is measured beforehand because the title needs its box when it is created: a
    // picture 300 wide gives it 270 by 60.
    const float width = Utilities::getSpriteDimensions(meta.backgroundUri).width;
    return createLayout(meta, {WhLabel::createTextLabelWithDimensions(meta.title, 18, {0.9f * width, 60})});
}

Node* PromotionTile::createVaveZozHomePagePromoTile(const PromoTileMeta& meta) {
    return createLayout(meta,
                        {WhLabel::createTextLabel(meta.title, 20), WhLabel::createTextLabel(meta.description, 10)});
}

Node* PromotionTile::createLayout(const PromoTileMeta& meta, const std::vector<Label*>& texts) {
    constexpr float Inset = 10, BubbleInset = 5;
    Sprite* picture = Utilities::createSprite(meta.backgroundUri);
    const Size size = picture->contentSize();
    auto* layout = Controls::div::create(size);
    layout->addChildInCenter(picture);

    Sprite* bubble = Utilities::createSprite("common/promotional_promo/common/age_bubble.png");
    Label* age = WhLabel::createTextLabel(meta.ageGroup, 16);
    age->setPosition(bubble->contentSize().center());
    bubble->add(age);
    layout->addChildToRight(bubble);
    // Moves the bubble from the middle of the right edge to the upper corner. With a picture 200
    // high and a bubble of 40 it goes up by 80 - 5 = 75, which leaves 5 above it, and 5 to the
    // left.
    displace(bubble, {-BubbleInset, (size.height - bubble->contentSize().height) / 2 - BubbleInset});

    Sprite* button = createButton(meta, meta.buttonImgUri);
    layout->addChildToBottom(button);
    displace(button, {0, Inset});

    auto* block = Controls::div::create();
    block->addChildToTop(Utilities::createSprite(meta.logoUri));
    // The texts follow the logo downwards in the order in which the caller lists them.
    for (Label* text : texts) block->addChildToTop(text);
    layout->addChildToTop(block);
    displace(block, {0, -Inset});
    return layout;
}

Sprite* PromotionTile::createButton(const PromoTileMeta& meta, const std::string& picture) {
    auto* button =
        TouchableSprite::create([uri = meta.targetUri](TouchableSprite*, Press) { executeProtocolHandlerUri(uri); },
                                true, SpriteTouchEffect::Button);
    button->setTexture(picture);
    return button;
}

void PromotionTile::executeProtocolHandlerUri(const std::string& uri) {
    if (uri.empty()) return;
    if (staysInTheApp(uri))
        ProtocolHandler::getInstance()->execute(uri);
    else
        ProtocolHandler::getInstance()->executeBehindGate(uri);
}

// --- the file

PromoTileMeta PromotionTile::parseJson(const JsonDictionary& json) {
    PromoTileMeta meta;
    // Reading and writing go through the same table, so a new text member needs just a row there
    // to be handled by both.
    for (const auto& [key, member] : members) meta.*member = json.getItemStringValue(key);
    return meta;
}

std::string PromotionTile::serializeTileData(const PromoTileMeta& meta) {
    rapidjson::StringBuffer text;
    rapidjson::Writer writer(text);
    writer.StartObject();
    for (const auto& [key, member] : members) {
        writer.Key(key);
        writer.String((meta.*member).c_str());
    }
    writer.EndObject();
    return text.GetString();
}

std::shared_ptr<const PromoTileMeta> PromotionTile::deserializeTileData(const std::string& text) {
    // Empty text gives null without being parsed. Other text is read with the same parser as the
    // file, so it takes what serializeTileData writes.
    return text.empty() ? nullptr : DataController::ResponseDeserializer(text, parseJson);
}

}  // namespace WhApp::Common
