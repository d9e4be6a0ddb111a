/*
 * Turns a path into a sprite's content: a plain image path goes to the base class, while a
 * description has its host looked up in the tables of kinds and the node built for it added as a
 * child. Nothing on the sprite changes until the builder has answered, so a description that
 * yields no node leaves it as it was. The parameter readers are the other half of `escaped`: what
 * that writes into a description, `readStringParam` turns back.
 */
#include "sprites/PotpourriSprite.h"

#include "controls/ui/DomUtils.h"
#include "sprites/SpriteParts.h"

namespace WhApp::Common {

PotpourriSprite* PotpourriSprite::create(std::string_view path) {
    PotpourriSprite* sprite = create();
    sprite->initWithFile(path);
    return sprite;
}

PotpourriSprite* PotpourriSprite::create() {
    return make<PotpourriSprite>();
}

bool PotpourriSprite::isPotpourriSprite(std::string_view path) {
    return Url(path).getProtocol() == protocolName;
}

namespace {

// The first table entry whose name equals the host decides, so a name must not occur twice. When
// its builder answers null the search ends too; later tables aren't tried.
Node* build(const Url& url) {
    using namespace SpriteParts;
    for (auto kinds : {carrierKinds(), colorKinds(), shapeKinds(), gridKinds(), propKinds(), pieceKinds(), textKinds(),
                       compositeKinds(), bundleKinds()})
        for (const Kind& kind : kinds)
            if (kind.name == url.getHostname()) return kind.build(url);
    return nullptr;
}

}  // namespace

bool PotpourriSprite::initWithFile(std::string_view path) {
    Url url(path);
    if (url.getProtocol() != protocolName) return Sprite::initWithFile(path);
    Node* built = build(url);
    if (!built) {
        log("PotpourriSprite: nothing to show for " + url.getUri());
        return false;
    }
    if (url.getHostname() == "balloon_color2") spriteName = DomUtils::getSelector(built);
    setOpacityCascades(true);
    setContentSize(built->contentSize());
    removeChild(TagId);
    add(built, 0, TagId);
    return true;
}

// --- parameters

std::string PotpourriSprite::escaped(std::string_view value) {
    // "%" has to be escaped as well as "&": a text holding a literal "%26" is written as "%2526"
    // and comes back unchanged, where otherwise it would be read as "&".
    std::string escaped;
    for (char character : value) {
        if (character == '&')
            escaped += "%26";
        else if (character == '%')
            escaped += "%25";
        else
            escaped += character;
    }
    return escaped;
}

std::string PotpourriSprite::readStringParam(const Url& url, std::string_view name, std::string_view otherwise) {
    std::string written = url.getParam(name);
    if (written.empty()) return std::string(otherwise);
    std::string value;
    for (std::size_t i = 0; i < written.size(); ++i) {
        std::string_view code = std::string_view(written).substr(i, 3);
        bool isEscape = code == "%26" || code == "%25";  // others stand for themselves
        value += isEscape ? (code == "%26" ? '&' : '%') : written[i];
        if (isEscape) i += 2;
    }
    return value;
}

int PotpourriSprite::readIntParam(const Url& url, std::string_view name, int otherwise) {
    // Only an empty value gives the default. Text without leading digits gives 0, and "12px" gives
    // 12.
    std::string value = url.getParam(name);
    return value.empty() ? otherwise : int(std::strtol(value.c_str(), nullptr, 10));
}

float PotpourriSprite::readFloatParam(const Url& url, std::string_view name, float otherwise) {
    std::string value = url.getParam(name);
    return value.empty() ? otherwise : std::strtof(value.c_str(), nullptr);
}

}  // namespace WhApp::Common
