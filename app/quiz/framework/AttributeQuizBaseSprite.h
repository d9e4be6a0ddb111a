// The sprite that attribute quizzes are played with: it can be tapped, dragged, scratched, traced and
// filled, floats by itself, and knows the way into a hole and home again. Whether that was right is for
// its layer to decide, which reads `wasTouched` and the percentages after each gesture.
#pragma once

#include "quiz/framework/AttributeQuizSchema.h"
#include "quiz/framework/QuizBaseSprite.h"
#include "schema/FloodFillCoordSchema.h"

namespace WhApp::Common {
struct TraceGrid;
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
    bool takesEveryFinger() const override { return isScratchable || isTraceable || isFillable; }

    // The effects by themselves; they need the sprite's record.
    static void executeAction(AttributeQuizBaseSprite* sprite, int action);
    static void scaleNormalAction(AttributeQuizBaseSprite* sprite);
    static void scaleUpAction(AttributeQuizBaseSprite* sprite);
    static void scaleDownAction(AttributeQuizBaseSprite* sprite);
    static void mouseDownAction(AttributeQuizBaseSprite* sprite);  // with the record's press sound
    static void mouseUpAction(AttributeQuizBaseSprite* sprite) { scaleNormalAction(sprite); }
    static void mouseUp1Action(AttributeQuizBaseSprite* sprite);  // to a fixed small size; needs no record

    // --- into the hole and home
    std::vector<Point> homePositions;  // the first is home
    int finalZOrder = -1;              // in the hole, when above 0
    void spriteMoveAction();           // home, with its own scale and rotation
    void spriteFinalMoveAction();      // onto the target, or in a jump to the next step of its path
    void returnUnjudged();             // a drag that came to nothing: home, or back onto its path

    // --- moving by itself, one step at a time
    void tick(float seconds);
    bool floatsUp = false;
    bool exitsAtTop = false;  // flies off at the top and comes up again from below
    float exitMargin = 0;
    bool floatSuspended = false;
    bool hasVelocity();
    bool hasVelocityX() const;
    bool hasVelocityY();
    static bool isConstVelocity(SpriteVelocity kind);
    float getVel(bool horizontal);  // points a step
    float getVelX() { return getVel(true); }
    float getVelY() { return getVel(false); }
    void floatIt();
    void changeTransitionState(Point leftAt);  // it has flown off, and comes up from below that place
    void shakeIt();                            // one swing of the wiggle

    // --- particles under the finger
    bool hasEmitter = false;
    std::string emitterImage;
    Particles* getEmitter();  // a new trail; null without `hasEmitter`
    void processEmitter(Point location);

    // --- scratching: a cover that fingers rub off
    bool isScratchable = false;
    std::string greyOverlayImage;
    void transformToGreyScale();
    void transformToShadow(Color4 color);
    void scratchIt(const Touch& touch);
    // Counts what was scratched at these points, given in the sprite's own space.
    void calculateScratchPercentage(const std::vector<Point>& points);
    unsigned getScratchPercentage() const;

    // --- tracing: a trail along the grey line in the picture
    bool isTraceable = false;
    void generateTracePath(Point start);  // once, before it can be traced
    void traceIt(const Touch& touch);
    unsigned getTracePercentage() const;

    // --- filling: a tap colours a region of the picture
    // `FillInTurn` uses the colours of the targets one after the other, the others the chosen colour.
    enum FillMode : int { FillNothing = 10001, FillInTurn = 10002, FillInTurnToo = 10003, FillFreely = 10004 };
    bool isFillable = false;
    int fillMode = 0;
    void markConnectingPoints(const std::vector<FloodFillCoordSchema>& targets);  // in the world's points
    std::vector<FloodFillCoordSchema> fillTargets;                                // the same in the picture's pixels
    void floodFill(Point location);
    unsigned getFillPercentage() const;
    bool isSuccessfulFill();  // whether the last tap brought the filling forward

    // --- pixels
    void setUpCanvasAndBrush();  // what is scratched or traced on; made when it is first needed
    Image* getImageData();       // decoded once, then painted on; empty when there is no picture
    Image* getOriginalImageData();
    // The outline, in walking order, with the sprite's lower-left corner at `origin`. A picture that is
    // nowhere transparent has none.
    std::vector<Point> generateBoundaryPath(Point origin);
    static int getNonAlphaPixels(const Image* image);
    // `source` where `mask` is opaque.
    static AttributeQuizBaseSprite* maskedSpriteWithSprite(Sprite* source, Sprite* mask, Point offset);

private:
    void forgetPicture(std::string_view newPicture);
    void letGo();
    void abandon();
    void stopEmitter();
    void flyOff();
    void drawOver(Sprite* cover);
    void placeTracer(Point position);
    Point imagePixel(Point own);  // of a point in the sprite's own space, from the top left
    std::vector<Point> lastStroke(const Touch& touch) const;
    void stampBrush(Point own);
    bool traceCellsAt(Point own);

    bool isHeld_ = false;  // enlarged and in front, until the finger lifts
    Point touchOffset_;
    Ref<Particles> emitter_;

    float speedFactor_;
    float savedScale_ = 1;
    Rect floatBounds_;

    Ref<Node> described_;  // shows the picture of a "potsprite://" URI
    Ref<Image> image_, originalImage_;
    Ref<RenderTarget> canvas_;
    Ref<Sprite> brush_;
    std::vector<Point> uncountedScratches_;
    float uncountedWay_ = 0;
    std::vector<bool> scratchedCells_;
    unsigned scratchedCount_ = 0, expectedScratchCells_ = 0, extraScratchCells_ = 0;
    int opaquePixelCount_ = 0;
    std::unique_ptr<TraceGrid> traceGrid_;
    Ref<Sprite> tracer_;
    unsigned tracedCells_ = 0, traceCellTotal_ = 0;
    bool hasFillTargets_ = false;
    std::vector<Color3> remainingFillColors_;
    unsigned filledCount_ = 0;
    unsigned lastFillPercent_ = 0;
};

}  // namespace WhApp::Quiz
