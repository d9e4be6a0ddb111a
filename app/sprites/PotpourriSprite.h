// A sprite made from a text that is either an image path or a description such as
// "potsprite://balloon_number/?number=7&color=ff0000", so that quizzes and catalogues can put either into
// the same field. A description names a kind and its parameters; the kind's builder makes a small tree of
// nodes, which becomes the sprite's only child and gives it its size.
#pragma once

#include "common/WhApp.h"
#include "controls/ui/LayoutHelper.h"

namespace WhApp::Common {

class Url;

class PotpourriSprite : public Sprite {
public:
    static constexpr std::string_view protocolName = "potsprite";
    static constexpr int TagId = 7777;                 // of the built node
    static constexpr int bgId = 8888;                  // of a bundle's background
    static constexpr int Tag_InnerRectange = 9898989;  // of a rectangle's fill and of a bundle's inner box

    static PotpourriSprite* create(std::string_view path);  // an empty one when there is nothing to show
    static PotpourriSprite* create();
    // Called once, right after `create`. False leaves an empty sprite.
    bool initWithFile(std::string_view path) override;
    using Sprite::initWithFile;
    static bool isPotpourriSprite(std::string_view path);

    std::string spriteName;  // "balloon_3": which of the drawn balloons the kind "balloon_color2" chose

    // One parameter; an absent or empty one gives the default.
    static float readFloatParam(const Url& url, std::string_view name, float otherwise);
    static int readIntParam(const Url& url, std::string_view name, int otherwise);
    static std::string readStringParam(const Url& url, std::string_view name, std::string_view otherwise);
    // For texts that are put into a description by hand: keeps "&" and the like from ending the value.
    static std::string escaped(std::string_view value);

    // The cells of a "gridsprite", in its own points.
    static GridSchema getGridLocations(const Url& url);

    // --- descriptions
    using Text = std::string_view;
    static std::string createFishesInBubbleUri(int numberOfFishes, Text face);
    static std::string createAlienSpaceshipUri(Text color);
    static std::string createSpriteOpUri(Text id, Text color, Text scale, Text rotate);
    static std::string createParamSpriteUri(Text id);
    static std::string createRectangleSpriteUri(Size size, Text color, int opacity, Text id);
    static std::string createRectangleMaskSpriteUri(Text id, Rect rect, Text color);
    static std::string createMaskSpriteUri(Text bgid, Text maskid, Point position, Text color);
    static std::string createJigsaw3LetterRectangleMaskSpriteUri(Text id, Rect rect, float scaleF, Text color);
    static std::string createCountSpriteUri(Text bgid, Text numid, Text numcolor, float numberItemScale);
    static std::string createReplicatedSpriteUri(Text imageRWOId, Text orientation, int nInstances, float spacing);
    static std::string createTensAndOnesBeadSpriteUri(Text outerImageRWOId, Text innerImageRWOId,
                                                      Text innerSpriteColor);
    static std::string createColorballSpriteUri(Text bgId, Text title, Text foregroundId, Text bgColor,
                                                int titleFontSize);
    static std::string createJigsawSpriteUri(Text bgId, Text maskId, Text label, Text color, Text bgcolor, int nRows,
                                             int nCols, int rowIndex, int colIndex);
    static std::string createJigsawSpriteUri(Text bgId, Text maskId, Text imgId, Text bgcolor, int nRows, int nCols,
                                             int rowIndex, int colIndex);
    static std::string createJigsawSpriteUri(Text bgId, Text maskId, Text bgcolor, int nRows, int nCols, int rowIndex,
                                             int colIndex);
    static std::string createJigsawSpriteUri(Text bgId, Text maskId, int nRows, int nCols, int rowIndex, int colIndex);
    static std::string createTickTockClockUri(int hours, int minutes);
    static std::string createSpriteWithTextUrl(Text text, Text id, Text color, int fontSize);
    static std::string createSpriteWithTextOnlyUrl(Text text, Text color, int bgOpacity, int size, Text fontColor);
    static std::string createTextSpriteUri(Text imageId, Text innerText, Text color, int fontSize);
    static std::string createLabelInsideSpriteUri(Text imageId, Text text, Text textColor, int fontSize);
    static std::string createLabelFromAlphabetSetUri(Text text, Text alphabetSetId);
    static std::string createWordSpellingUri(Text text, Text letterBoxId, Text selector);
    static std::string createNumberNamesOptionSpriteUri(Text number, Text text, Text color);
    static std::string createSpriteInsideBubble(Text bubbleObjId, Text spriteObjId, Text spriteColor);
    static std::string createSpriteInsideSpriteUri(Text ObjectIdOut, Text ObjectIdIn);
    static std::string createMatchSpriteUri(Text imgId, Text boxColor, Text imgColor, float boxScale);
    static std::string createMatchLabelUri(Text text, Text boxColor, float boxScale);
    static std::string createBorderedShadowSpriteUri(Text objectId, Text shadowColor);
    static std::string createBundleSpriteUri(Text bgId, Text imgId);
    static std::string createBundleSpriteUri(Text bgId, Text boxId, Text imgId);
    static std::string createBundleSpriteUri(Text bgId, Text boxId, Text imgId, Text boxColor);
    static std::string createBundleSpriteUri(Text bgId, Text boxId, Text imgId, Text title, Text boxColor);
    static std::string createBundleSpriteUri(Text bgId, Text title, int titleFontSize);
    static std::string createBundleSpriteUri(Text bgId, Text boxId, Text title, Text boxColor, int titleFontSize);
    static std::string createColoredImgBundleSpriteUri(Text bgId, Text imgId, Text imgColor, float innerPadding);
    static std::string createRhymingObjectSpriteUri(Text bgId, Text boxId, Text imgId, Text coverId, Text title,
                                                    Text boxColor);
};

}  // namespace WhApp::Common
