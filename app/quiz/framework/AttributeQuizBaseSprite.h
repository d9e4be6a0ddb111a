// The sprite that attribute quizzes are played with: it can be tapped, dragged, scratched, traced and
// filled, floats by itself, and knows the way into a hole and home again. Whether that was right is for
// its layer to decide, which reads `wasTouched` and the percentages after each gesture.
#pragma once

#include "quiz/framework/AttributeQuizSchema.h"
#include "quiz/framework/QuizBaseSprite.h"

namespace WhApp::Schema {
struct FloodFillCoordSchema;
}
namespace WhApp::Common {
class SpriteScratchUtils;
}

namespace WhApp::Quiz {

class AttributeQuizBaseSprite : public QuizBaseSprite {
public:
    // What a sprite does when it is pressed or let go, in the order of the lists below.
    enum TouchAction : int { Press = 2000, LetGo = 2001, Fade = 2002, Shrink = 2003, GrowBack = 2004 };

    static AttributeQuizBaseSprite* create();
    // Of a picture or a "potsprite://" URI. A missing one leaves the sprite empty.
    static AttributeQuizBaseSprite* create(std::string_view imageUri);
    // The node as a quiz sprite, or null.
    static AttributeQuizBaseSprite* of(Node* node) { return dynamic_cast<AttributeQuizBaseSprite*>(node); }
    AttributeQuizBaseSprite();
    ~AttributeQuizBaseSprite() override;
    bool initWithFile(std::string_view imageUri) override;
    bool initWithFile(std::string_view file, Rect cut) override;
    std::string filePath;  // what it was made from

    // --- its part in the quiz
    bool isDone = false;      // solved; of a hole: taken
    bool wasTouched = false;  // in this gesture
    std::string recordName;   // the record's `spriteName`
    std::vector<std::string> hashKeys;
    // Belong to the layer, which keeps them for as long as it lives.
    AttributeQuizBaseSprite* targetNode = nullptr;      // the hole it goes to
    std::vector<AttributeQuizBaseSprite*> peerSprites;  // the holes that it may go to
    bool isMatchingSprite = false;

    // --- fingers
    bool isTouchable = true;
    bool isDraggable = false;
    bool bringToFrontOnTouch = true;
    bool wiggleWhileMoving = false;
    bool keepsActions = false;  // for games that stop a sprite's actions before they animate it
    std::vector<int> pressActions, releaseActions;
    std::string releaseAudioId;  // an audio id or a file
    void onTouchesBegan(const Touches& touches) override;
    void onTouchesMoved(const Touches& touches) override;
    void onTouchesEnded(const Touches& touches) override;
    void onTouchesCancelled(const Touches& touches) override;

    // The effects by themselves; they need the sprite's record.
    static void executeAction(AttributeQuizBaseSprite* sprite, int action);
    static void scaleNormalAction(AttributeQuizBaseSprite* sprite);
    static void scaleUpAction(AttributeQuizBaseSprite* sprite);
    static void scaleDownAction(AttributeQuizBaseSprite* sprite);
    static void mouseDownAction(AttributeQuizBaseSprite* sprite);  // with the record's press sound

    // --- into the hole and home
    std::vector<Point> homePositions;  // the first is home
    int finalZOrder = -1;              // in the hole, when above 0
    void spriteMoveAction();           // home, with its own scale and rotation
    void spriteFinalMoveAction();      // onto the target, or in a jump to the next step of its path

    // --- moving by itself, one step at a time
    void tick(float seconds);
    bool floatsUp = false;
    bool exitsAtTop = false;  // flies off at the top and comes up again from below
    float exitMargin = 0;
    bool floatSuspended = false;
    bool hasVelocity();
    float getVel(bool horizontal);  // points a step

    // --- particles under the finger
    bool hasEmitter = false;
    std::string emitterImage;

    // --- scratching: a cover that fingers rub off
    bool isScratchable = false;
    std::string greyOverlayImage;
    void transformToGreyScale();
    void transformToShadow(Color4 color);
    void scratchIt();
    unsigned getScratchPercentage() const;

    // --- tracing: a trail along the picture's lines
    bool isTraceable = false;
    void generateTracePath(Point start);
    void traceIt();
    unsigned getTracePercentage() const;

    // --- filling: a tap colours a region of the picture
    bool isFillable = false;
    int fillMode = 0;
    void markConnectingPoints(const std::vector<FloodFillCoordSchema>& targets);  // in the layer's points
    void floodFill(Point location);
    unsigned getFillPercentage() const;
    bool isSuccessfulFill();  // whether the last tap brought the filling forward

    // --- pixels
    Image* getImageData();  // decoded once, then marked and painted; empty when there is no picture
    Image* getOriginalImageData();
    // The outline, in walking order, with the sprite's lower-left corner at `origin`.
    std::vector<Point> generateBoundaryPath(Point origin);
    static int getNonAlphaPixels(const Image* image);
    // `source` where `mask` is opaque.
    static AttributeQuizBaseSprite* maskedSpriteWithSprite(Sprite* source, Sprite* mask, Point offset);
};

}  // namespace WhApp::Quiz
