// A letter, digit or shape that a child traces with a finger. The finger's way is compared with a model
// path, one list of points along all strokes in writing order, and a canvas over the picture takes the paint.
// The owner hears of it by named events:
//
//     TraceableSprite* letter = TraceableSprite::createTraceableSprite("letters/a.png");
//     letter->setTestingActive();  // reads json/tracing_data/a.json
//     letter->setPointMatcherActive();
//     on(TraceableSprite::patternMatchedEvent, [letter](void*) { letter->showFinalCompletedImage(); });
//
// All points and distances are in the sprite's own space, so they shrink and grow with it.
#pragma once

#include "common/WhApp.h"
#include "services/FileUtils.h"

namespace WhApp::Services {
class JsonDictionary;
}

namespace WhApp::Controls {

class TraceableSprite : public Sprite {
public:
    using Points = std::vector<Point>;

    // --- events. Only "patternMatched" carries something: the sprite.
    static constexpr std::string_view touchStartEvent = "touchStart";
    static constexpr std::string_view touchEndEvent = "touchEnd";
    static constexpr std::string_view deviatedWithinLimitEvent = "deviatedWithinLimit";
    static constexpr std::string_view outOfDeviationEvent = "outOfallowedDeviationLimit";
    static constexpr std::string_view patternMatchReturnedEvent = "patternMatchReturned";
    static constexpr std::string_view patternMatchedEvent = "patternMatched";

    // --- making one; null when the picture is missing
    static TraceableSprite* createTraceableSprite(std::string_view picture, float scale = 1);
    static TraceableSprite* createTraceableSprite(std::string_view picture, Points model);
    TraceableSprite();
    void convertToTraceableSprite(float scale);  // with a clean canvas, and everything as at the start
    TraceableSprite* getScaledTraceableSprite(float scale) const;  // a new one with the same model

    std::string imagePath;
    std::string customDataPath;  // the model's file, where it isn't named after the picture
    std::string audioId;         // kept for the owner
    Points modelPoints;

    // --- modes. Without one, a touch only sends its start and its end.
    // As children write: it shows the way, calls when it is traced, and then takes no more touches.
    void letTrace(std::function<void()> traced);
    void setTestingActive();       // loads the model; paints under the finger, and wipes off what went astray
    void setPointMatcherActive();  // paints the model path as far as the finger has followed it
    void setTrainingActive();      // records a new model along the bright pixels of the picture
    void setInActive();            // ends testing and training, but neither point matching nor scratching
    void setScratching(bool on) { scratching_ = on; }   // paints freely, and checks nothing
    bool hasModel() const;                              // one that is long enough to be traced
    static bool canBeTraced(std::string_view picture);  // the file of its model holds such a one

    virtual void registerTouchHandlers();
    void disableTouches();
    void enableTouches();

    // --- how strict it is. Windows count model points, from the one that the finger has reached.
    void forgiveShakyLines();  // as small children draw them
    void setBackWindow(int points) { rules_.backWindow = points; }
    void setFrontWindow(int points) { rules_.frontWindow = points; }
    void setVariableBackWindow(int points) { progress_.variableBackWindow = points; }
    // Nearer than this is on the path. Also how many model points may be left at the end.
    void setallowedDeviation(int distance) { rules_.allowedDeviation = distance; }
    // Nearer than this is close enough to go on.
    void setAllowedDeviationBuffer(int distance) { rules_.allowedDeviationBuffer = distance; }
    void setMatchRatio(float share) { rules_.matchRatio = share; }
    void setAllowedSlip(float distance) { rules_.allowedSlip = distance; }
    void setBackPointControlForSmoothness(int points) { rules_.backPointControl = points; }

    // --- how far the child has come
    int currentIndex() const { return progress_.currentIndex; }
    // The model point that a touch belongs to, near the index `from`; -1 when it is off the path.
    int getNearestIndex(Point touch, int from, Point& nearest);

    // --- paint, in the colour that `ColorPicker` holds
    static constexpr std::string_view DefaultBrush = "common/chrome/quiz/brush_2.png";
    static constexpr std::string_view DefaultHand = "common/chrome/quiz/hand_1.png";
    static constexpr Color3 goldSentinel{0, 0, 1}, blueSentinel{0, 0, 2};  // these have brushes of their own
    static bool isColorTextureType(Color3 color) { return color == goldSentinel || color == blueSentinel; }

    Ref<RenderTarget> canvas;
    Points paintedPoints;
    std::string brushImage{DefaultBrush};
    float brushScale = 1;
    bool trailMarksOn = false;  // each stamp leaves a mark that fades
    std::string trailImage{DefaultBrush};
    Color3 trailColor = Color3::Gray;

    void addTracingMarkTrail(Point point);
    void refreshCanvas();
    void restoreSprite();            // wipes off what came after the last good touch, and marks where to go on
    void showFinalCompletedImage();  // the whole model path in place of the child's strokes

    // --- the hand that shows the way
    bool guiderHandOnDeviation = false;  // in point matching, whenever the finger is off the path
    std::string guiderHandImage{DefaultHand};
    void showGuiderHand();
    void removeGuiderHand();
    void showGuideHandDemo();  // runs along the whole model once

    // --- points
    static float calculateDistance(Point a, Point b) { return a.distanceTo(b); }
    static float getAngle(Point from, Point to);                                // degrees, counter-clockwise
    static Point getNearestPointInSequence(Point point, const Points& points);  // (0, 0) among none
    Point getPosInSprite(Point inParent) const;
    static Points parseTrainingDataJson(const JsonDictionary& json);

    // --- making a model
    // Writes the recorded model to "training_data" in the writable folder, named as testing looks for it.
    // False when there are fewer than two points, or the file can't be written.
    bool finishTraining();
    static bool createDirectory(std::string_view name) { return FileUtils::createDirectory(name); }
    Image* getImageData();
    static Points getPointsFromImageTrain(const Image* picture);
    static Points scaleSequenceX(Points points, float factor);
    // A point with whole coordinates below 4096 fits into a colour, and so a model into a picture.
    static Color3 getColorFromxy(Point point);
    static Point getxyFromColor(Color3 color);
    static Points getPointsFromImageTest(const Image* picture);  // column by column, up to a black pixel
    static void writePointsInImage(Image* picture);              // covers it with a pale blue

    // --- judging a free painting: the smaller the value, the more it is like the model
    struct Heading {
        Point place;
        float direction = 0;  // in tens of degrees
    };
    using Headings = std::vector<Heading>;
    static constexpr float NothingAlike = 10000;
    float getDTWCoefficient();
    static Points deleteClosePointsInSequence(const Points& points);
    static Headings convertToAngleSequence(const Points& points);
    static Headings shiftSequence(Headings headings, float dx, float dy);
    static float calculateAngleDistance(Heading a, Heading b);
    static float computeDTWValue(const Headings& a, const Headings& b);

private:
    enum class Mode { None, Testing, PointMatcher, Training };
    struct Rules {
        int backWindow = 9;
        int frontWindow = 30;
        int allowedDeviation = 7;
        int allowedDeviationBuffer = 10;
        float matchRatio = 0.95f;
        float allowedSlip = 1.3f;  // a shorter move paints nothing new
        int backPointControl = 6;  // how far back a curve looks for its start
    };
    struct Progress {  // carries over from one touch to the next
        int currentIndex = 1;
        int lastGoodIndex = 0;       // of the last touch that was on the path
        int variableBackWindow = 9;  // shrinks while the finger goes backwards
        int paintedCount = -1;       // the painted points that a restore keeps
        bool returnedToPath = false;
    };

    void setDefaultParameters(float scale);
    void constructCanvasAndBrushes();

    std::pair<int, int> window(int from) const;  // the model points that a touch may belong to
    bool isOnPath(Point point) const;            // near enough to go on from there
    void onTouchesBeganExtended(Point point);
    void onTouchesMovedExtended(Point point);
    void onTouchesEndedExtended();
    void check(Point point);
    void countWay(float strayed, float followed);
    float scribbleLimit() const { return std::max(contentSize().width, contentSize().height); }
    void takeBackScribble();
    bool isNearTheEnd() const;
    void train(Point point);

    void makeCanvas(int z);
    void smoothCurve(Point to);
    Point getStartingPointForBezier(float distance) const;
    Points modelPathBetween(int first, int last) const;
    void markPositions(const Points& points);
    void putColor(const Points& points);
    void sparkleAt(Point point);
    Sprite* addHand(Point at, int z);

    Mode mode_ = Mode::None;
    bool scratching_ = false;
    Rules rules_;
    Progress progress_;
    Progress beforeStraying_;    // what is left when the touch turns out to be a scribble
    float strayed_ = 0;          // the finger's way off the path that it hasn't made up for
    std::optional<int> writer_;  // the finger that writes; others may rest on the sprite
    Point finger_;
    std::optional<Point> lastSparkle_;
    Points strokePoints_;  // of the present touch
    Points trainingCandidates_;
    Ref<Image> sourceImage_;
    Ref<Listener> touchListener_;
};

}  // namespace WhApp::Controls
