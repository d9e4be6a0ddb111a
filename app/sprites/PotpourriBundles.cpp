// The all-purpose answer tile: a background, and on it as much as is named of a box, a picture, a title
// and a cover.
#include "common/Utilities.h"
#include "controls/dialogs/WhLabel.h"
#include "controls/ui/DomUtils.h"
#include "sprites/SpriteParts.h"

namespace WhApp::Common {

using SpriteParts::describe;

namespace {
constexpr std::string_view bundle = "potsprite://bundlesprite";
}

// The overloads differ only in which keys they write, and `createBundleSprite` reads the same keys
// back, so a key has to be renamed in both places.
std::string PotpourriSprite::createBundleSpriteUri(Text bgId, Text imgId) {
    return describe(bundle, {{"bgId", bgId}, {"imgId", imgId}});
}
std::string PotpourriSprite::createBundleSpriteUri(Text bgId, Text boxId, Text imgId) {
    return describe(bundle, {{"bgId", bgId}, {"boxId", boxId}, {"imgId", imgId}});
}
std::string PotpourriSprite::createBundleSpriteUri(Text bgId, Text boxId, Text imgId, Text boxColor) {
    return describe(bundle, {{"bgId", bgId}, {"boxId", boxId}, {"imgId", imgId}, {"boxColor", boxColor}});
}
// Mind the order among the overloads: with four texts the fourth is the box colour, but here it is
// the title. With a number as the fifth argument, the third text is the title and no picture is
// named.
std::string PotpourriSprite::createBundleSpriteUri(Text bgId, Text boxId, Text imgId, Text title, Text boxColor) {
    return describe(bundle,
                    {{"bgId", bgId}, {"boxId", boxId}, {"imgId", imgId}, {"title", title}, {"boxColor", boxColor}});
}
std::string PotpourriSprite::createBundleSpriteUri(Text bgId, Text title, int titleFontSize) {
    return describe(bundle, {{"bgId", bgId}, {"title", title}, {"titleFontSize", titleFontSize}});
}
std::string PotpourriSprite::createBundleSpriteUri(Text bgId, Text boxId, Text title, Text boxColor,
                                                   int titleFontSize) {
    return describe(
        bundle,
        {{"bgId", bgId}, {"boxId", boxId}, {"title", title}, {"titleFontSize", titleFontSize}, {"boxColor", boxColor}});
}
// Names no box, so the picture is fitted to the background and `innerPadding` takes effect; a
// picture alone in a box ignores it.
std::string PotpourriSprite::createColoredImgBundleSpriteUri(Text bgId, Text imgId, Text imgColor, float innerPadding) {
    return describe(bundle, {{"bgId", bgId}, {"imgId", imgId}, {"imgColor", imgColor}, {"innerPadding", innerPadding}});
}
// The only maker here that names a cover. Its kind has a name of its own but is built by the same
// function as the plain bundle.
std::string PotpourriSprite::createRhymingObjectSpriteUri(Text bgId, Text boxId, Text imgId, Text coverId, Text title,
                                                          Text boxColor) {
    return describe("potsprite://rhymebundlesprite", {{"bgId", bgId},
                                                      {"boxId", boxId},
                                                      {"imgId", imgId},
                                                      {"coverId", coverId},
                                                      {"title", title},
                                                      {"boxColor", boxColor}});
}

}  // namespace WhApp::Common

namespace WhApp::Common::SpriteParts {

namespace {

// Null without a title, which is what `createBundleSprite` goes by when it chooses the layout. The
// size is 24 unless the URI gives another.
Label* createTitle(const Url& url) {
    std::string title = text(url, "title");
    if (title.empty()) return nullptr;
    Label* label = WhLabel::createBoldTextLabel(title, float(number(url, "titleFontSize", 24)));
    label->setColor(Color3::Black);
    DomUtils::setSelector(label, "bundle_label_text");
    return label;
}

// Builds the tile from the outside in: the background gives the size, the box lies in its centre,
// and picture and title go into the box or, without one, straight onto the background. Only a
// missing background makes it give up; the other parts may be absent.
Node* createBundleSprite(const Url& url) {
    Sprite* background = objectImage(text(url, "bgId"));
    if (!background) return nullptr;
    background->setTag(PotpourriSprite::bgId);
    DomUtils::setSelector(background, "bundle_background_sprite");
    tintIfGiven(background, text(url, "bgColor"));
    // An empty sprite of the background's size is the root, so that the cover can be a sibling of
    // the background and lie over everything in it.
    Sprite* tile = emptyBox(background->contentSize());
    putInCentre(tile, background);

    Sprite* box = objectImage(text(url, "boxId"));
    if (box) {
        box->setTag(PotpourriSprite::Tag_InnerRectange);
        DomUtils::setSelector(box, "bundle_inner_sprite");
        tintIfGiven(box, text(url, "boxColor"));
        putInCentre(background, box);
    }
    Sprite* holder = box ? box : background;
    Point middle = holder->contentSize().center();
    Label* title = createTitle(url);
    Sprite* image = objectImage(text(url, "imgId"));
    if (image) {
        tintIfGiven(image, text(url, "imgColor"));
        float share = image->contentSize().width / holder->contentSize().width;
        float fitted = Utilities::getScaleF(image->contentSize(), holder->contentSize());
        // A picture alone in a box keeps its size up to 70% of the box's width, and beyond that is
        // scaled by 0.7: in a box 100 wide, one of 60 stays 60 and one of 80 becomes 56. Otherwise
        // the padding comes off the fitting scale, so a fit of 0.9 with the default 0.2 gives 0.7.
        bool isAloneInBox = box && !title;
        image->setScale(isAloneInBox ? (share > 0.7f ? 0.7f : 1)
                                     : visibleScale(fitted - decimal(url, "innerPadding", 0.2f)));
    }
    // In a box of 100 by 80 the middle is (50, 40), so the picture goes to (50, 50) and the title
    // to (50, 5), near the lower edge.
    if (box && image && title) {
        put(box, image, middle + Point{0, 10});
        put(box, title, {middle.x, 5});
    } else if (title) {  // instead of a picture
        put(holder, title, middle);
    } else {
        put(holder, image, middle);
    }
    // Added last, to lie over the finished tile.
    putOnOrigin(tile, objectImage(text(url, "coverId")));
    return onOrigin(tile);
}

}  // namespace

// The array is static because the span only points to it and is used after the return.
std::span<const Kind> bundleKinds() {
    static constexpr Kind kinds[] = {{"bundlesprite", createBundleSprite}, {"rhymebundlesprite", createBundleSprite}};
    return kinds;
}

}  // namespace WhApp::Common::SpriteParts
