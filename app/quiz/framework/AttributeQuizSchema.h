// What a quiz game hands to the framework: one record for the screen and one for each sprite on it.
//
//     auto* quiz = AttributeQuizSchema::create();
//     quiz->questionText = "Find the red balloon";
//     quiz->add(AttributeSpriteSchema::create("common/balloon.png", {100, 160}))->isSolution = true;
//
// Records are reference-counted: a list, a sprite or a `Ref` keeps them, nobody deletes them.
#pragma once

#include "common/WhApp.h"
#include "schema/ColorBoardSchema.h"

#include <map>
#include <string>
#include <vector>

namespace WhApp::Quiz {
class AttributeQuizBaseSprite;
}

namespace WhApp::Schema {

struct RealWorldObjectSchema;

// How a sprite floats along one axis, in points a step. 9 to 17 are fixed speeds, 0 to 8 the same ones
// with a little chance; 6 to 8 and 15 to 17 go down or left.
using SpriteVelocity = int;
inline constexpr SpriteVelocity NoVelocity = 18;

// One sprite of a quiz screen.
class AttributeSpriteSchema : public Object {
public:
    static constexpr Color3 NoTint{254, 254, 254};
    static constexpr std::string_view DataKey = "AttributeSpriteSchema";
    // Values of `motionEffect`. 1 and those above 5 swing only sprites that can be tapped.
    enum : int { Swing = 0, Still = 2, BoxMotion = 3, HintTilt = 4, HintZoom = 5 };

    static AttributeSpriteSchema* create(const std::string& imageUri = {}, Point position = {}, int zIndex = 0);
    // The record that a quiz sprite was made from, or null.
    static AttributeSpriteSchema* of(const Node* sprite);
    // Makes this the sprite's record, which lives as long as the sprite.
    void attachTo(Node* sprite);
    // A template's copy, to be changed where it differs. Takes what describes the look and the role, not
    // `selector`, `objectId`, `object`, `isTouchable`, `opacity`, flips, rotation, speeds or children.
    AttributeSpriteSchema* clone() const;

    // --- what it shows
    std::string imageUri;  // a picture's path or a "potsprite://" URI
    std::string text;      // a white label in the middle
    int textFontSize = 0;
    Color3 color = NoTint;
    int opacity = 255;
    bool flipX = false;
    bool flipY = false;
    bool showBorder = false;
    bool isShadowSprite = false;  // the picture in the one colour below
    Color4 shadowColor;

    // --- where: `position` is cut to whole points, the sprite's z is 100 more than `zIndex`
    Point position;
    int zIndex = 0;
    Size fitSize{-1, -1};  // scales the picture into this box and replaces `scale`; -1: natural size
    float scale = 1;
    int rotation = 0;
    int tag = 0;

    // --- what it is in the quiz
    std::map<std::string, std::string> attributes;  // equal values under a hash key pair a peg with its hole
    bool isSolution = false;                        // has to be found before the quiz ends
    bool isReference = false;                       // a target, such as a hole
    bool isDecorative = false;                      // counts no attempts
    bool isMatchingSprite = false;                  // joined by a line to the one with the same `selector`
    bool showOnCompletion = false;                  // hidden until the quiz is solved
    std::string selector;                           // the name to find the sprite by
    std::string spriteName;                         // copied to the sprite's `recordName`
    std::string answerText;
    std::string objectId;                                     // in the object catalogue
    RealWorldObjectSchema* object = nullptr;                  // the same, owned by the catalogue
    std::vector<Quiz::AttributeQuizBaseSprite*> peerSprites;  // found through the attribute "PeerUri"
    std::vector<Ref<AttributeSpriteSchema>> children;         // made with the sprite, on top of it

    // --- fingers
    bool isTouchable = true;
    bool isDraggable = false;
    bool hasTouchActions = true;  // grows while pressed
    bool bringToFrontOnTouch = true;
    bool wiggleWhileMoving = false;
    bool hasEmitter = false;       // particles follow the finger
    std::string emitterTexture;    // empty: stars
    std::string touchDownAudioId;  // an audio id, played on press
    std::string touchAudioId;      // an audio id or a file, played when the touch ends
    bool isScratchable = false;    // covered until scratched free
    std::string overlayImage;      // the cover; empty: a grey copy of the picture

    // --- where it can go
    std::vector<Point> homePositions;    // the first is where a failed drop returns to
    std::vector<Point> targetPositions;  // cells of a dark hole; the last is filled first
    std::vector<Point> pathPoints;       // steps of a path, first to last
    int filledCount = 0;                 // the step it stands on
    float dropScale = -1;                // after every touch and in a hole; -1: `scale`
    int settledRotation = -1;            // in the hole; -1: `rotation`
    int finalZIndex = -1;                // in the hole, when above 0

    // --- moving by itself
    int motionEffect = Still;
    SpriteVelocity velocityX = NoVelocity;
    SpriteVelocity velocityY = NoVelocity;
    bool floatsUp = false;
    bool respawnAtBottom = false;  // flies off at the top and comes up again from below
    float topMargin = 55;          // how far below the top edge it flies off
    bool isMotionPaused = false;

    // --- the games' own: one that uses a field says what it means there
    std::string auxText, auxText2, auxText3;
    std::vector<std::string> auxList;
    int auxValue = 0, auxValue2 = 0, auxValue3 = 0;
    int itemCount = 0;
    Rect bounds;
    Point traceStart;
    bool gameFlagA = false, gameFlagB = false, gameFlagC = false, gameFlagD = false, gameFlagF = false;
    bool gameFlagE = false;  // copied to the sprite's `keepsActions`

protected:
    AttributeSpriteSchema() = default;
};

// One quiz screen, as a game's `getData` answers it.
class AttributeQuizSchema : public Object {
public:
    using Sprites = std::vector<Ref<AttributeSpriteSchema>>;

    static AttributeQuizSchema* create();
    // Puts a sprite on the screen, over the earlier ones of its z, and answers it for further settings.
    AttributeSpriteSchema* add(AttributeSpriteSchema* sprite) {
        sprites.push_back(sprite);
        return sprite;
    }
    static Sprites getReferenceData(const AttributeQuizSchema* quiz);
    static Sprites getNonReferenceData(const AttributeQuizSchema* quiz);
    static Sprites getDecorativeData(const AttributeQuizSchema* quiz);

    std::string questionText;
    std::string backgroundImage;  // a picture's path or a "potsprite://" URI
    bool flipBackground = false;
    std::string backgroundTopColor;  // six hex digits; both are used when there is no picture
    std::string backgroundBottomColor;
    std::string questionAudioId;  // the sound file of the spoken question
    std::string questionBgColor;
    std::string titleText;      // empty: the quiz's tile title
    bool hintsEnabled = false;  // shows where to go on after nine seconds without progress
    bool showQuestionBubble = true;
    Ref<AttributeSpriteSchema> questionSprite;  // its picture is shown in the hint bubble
    Sprites sprites;                            // in the order in which they are made
    std::vector<ColorBoardSchema> colorBoard;
    std::vector<std::string> hashKeys;  // the attributes on which sprites are paired

protected:
    AttributeQuizSchema() = default;
};

}  // namespace WhApp::Schema
