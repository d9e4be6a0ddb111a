// A tile that advertises another of the maker's apps. It shows what its file says, and changes when the server has a
// newer one. Whatever leads out of the app lies behind the parental gate.
#pragma once

#include "controls/ui/div.h"
#include "services/DataController.h"

namespace WhApp::Common {

struct PromoTileMeta {
    std::string tileType, appId, tileId, version;
    std::string title, ageGroup, description;
    std::string logoUri, backgroundUri, targetUri, buttonImgUri;
};

// A picture with a logo, texts, an age and a button. Without a file, or of an unknown type, it has no size.
class PromotionTile : public Node {
public:
    // The app's name, the tile's id and the system's name.
    static constexpr std::string_view jsonUriFormat = "json/promotionalTiles/{0}/{1}/promotionalTileConfig_{2}.json";

    static PromotionTile* create(const std::string& appId, const std::string& tileId);
    explicit PromotionTile(std::string tileId) : tileId_(std::move(tileId)) {}
    bool init() override;
    void leave() override;

    std::string getJsonUri() const;
    std::shared_ptr<const PromoTileMeta> getTileMetaData();  // what is at hand; also asks the server
    void updateTileMetaData(std::shared_ptr<const PromoTileMeta> meta) { meta_ = std::move(meta); }
    void updateTileLayout();  // builds it anew
    void updateTile() { updateTileLayout(); }
    static void executeProtocolHandlerUri(const std::string& uri);

    static PromoTileMeta parseJson(const JsonDictionary& json);
    static std::string serializeTileData(const PromoTileMeta& meta);
    static std::shared_ptr<const PromoTileMeta> deserializeTileData(const std::string& text);

protected:
    virtual Node* createTile(const PromoTileMeta& meta);  // null: nothing to show
    static Sprite* createButton(const PromoTileMeta& meta, const std::string& picture);

private:
    static Node* createPanoAppHomePagePromoTile(const PromoTileMeta& meta);
    static Node* createVaveZozHomePagePromoTile(const PromoTileMeta& meta);
    static Node* createLayout(const PromoTileMeta& meta, const std::vector<Label*>& texts);

    std::string tileId_;
    std::shared_ptr<const PromoTileMeta> meta_;
    Ref<Promise> answer_;
};

// Only the picture, which is the button.
class PromotionTileV2 : public PromotionTile {
public:
    static PromotionTileV2* create(const std::string& appId, const std::string& tileId);
    using PromotionTile::PromotionTile;

protected:
    Node* createTile(const PromoTileMeta& meta) override;
};

}  // namespace WhApp::Common
