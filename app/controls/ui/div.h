// The system's general-purpose box. Children are stacked against its edges, each edge going on where its
// last child ended; places are worked out once, when a child is added. Any `div` becomes a button with
// `onClick`, or a piece to drag onto a peg with `DivTouchEffect::DraggableDiv`.
#pragma once

#include "common/WhApp.h"
#include "controls/ui/PressFeedback.h"

namespace WhApp::Controls {

enum class DivTouchEffect {
    Button = 0,         // shrinks a little
    Jelly = 1,          // trembles
    None = 2,           // sound only
    Key = 3,            // swaps its picture (`setImageSrc`)
    PianoButton = 4,    // shrinks without a sound
    TouchBegin = 5,     // clicks as soon as it is touched and lets the touch through
    ReverseButton = 6,  // grows
    ScrollingDiv = 7,   // for lists: a finger that moved on doesn't click
    DraggableDiv = 8,   // follows the finger and looks for its peg; never clicks
};

class div : public Node {
public:
    static div* create(Size size = {});
    static div* createDummyDiv(Size size) { return create(size); }
    div();

    // --- what drag-and-drop games set
    bool swallowTouches = true;    // read when a listener is installed
    bool isDraggable = false;      // follows the finger, and goes home when released
    Ref<Node> pegNode;             // what it is to be dropped on
    float pegMatchThreshold = 10;  // percent of the peg that has to be covered

    // --- paddings and margins; what is already placed stays
    void setPadding(float padding) { setPadding(padding, padding, padding, padding); }
    void setPadding(float top, float right, float bottom, float left);
    void setPaddingLeft(float points) { paddingLeft_ = points; }
    void setPaddingRight(float points) { paddingRight_ = points; }
    void setPaddingTop(float points) { paddingTop_ = points; }
    void setPaddingBottom(float points) { paddingBottom_ = points; }
    float getPaddingLeft() const { return paddingLeft_; }
    float getPaddingRight() const { return paddingRight_; }
    float getPaddingTop() const { return paddingTop_; }
    float getPaddingBottom() const { return paddingBottom_; }
    void setItemMargin(float x, float y);
    // Starts over at the bare edges, without paddings and margins. Children stay where they are.
    void reset();

    // --- placing children, each by its centre. The left edge counts a child's scale, the others don't.
    void addChildToLeft(Node* child, int lowered = 0);
    void addChildToLeftBottom(Node* child);
    void addChildToRight(Node* child, int lowered = 0);
    void addChildToRightBottom(Node* child);
    void addChildToBottonRight(Node* child);  // without the vertical paddings
    void addChildToTop(Node* child);
    void addChildToTopLeft(Node* child);
    void addChildToTopLeftBack(Node* child);  // ten points further in
    void addChildToTopRight(Node* child);
    void addChildToBottom(Node* child);
    void addChildToBottomLeft(Node* child);
    void addChildToTopRightCorner(Node* child);  // centred on the corner
    void addChildInCenter(Node* child);
    void setBackground(Node* child);  // centred, whatever the paddings
    Point getCenter() const;

    // --- look and sound
    void setColor(const Color3& color) override;  // the first one adds a background of the present size
    void setOpacity(int opacity) override;
    void setImageSrc(std::string_view normal, std::string_view pressed);
    void setDivTouchSfxId(std::string_view audioId) { touchSoundId_ = audioId; }
    void setTransitionDelay(float seconds) { transitionDelay_ = seconds; }
    void setDivTouchEffect(DivTouchEffect effect) { effect_ = effect; }  // takes hold at the next `onClick`

    // --- touch
    // Listens with the present effect, in place of any earlier listener. An empty callback ends that.
    void onClick(std::function<void()> clicked);
    void onClickOnce(std::function<void()> clicked);  // then it rests until `resumeClickProcessing`
    void onPegMatched(std::function<void()> matched);
    // A piece to drag until it is dropped on this node: there it stays, and can't be moved again.
    void allowDrop(Node* peg, std::function<void()> dropped);
    void lock();  // it stands still, and takes no touches
    void pauseClickProcessing();
    void resumeClickProcessing();
    // Clicks when released, at once and without any feedback.
    void enableTouchBehavior();
    void clickHandler();
    // Each listens with its effect, whichever one is set.
    void touchEffectButton() { listen(DivTouchEffect::Button); }
    void touchEffectJelly() { listen(DivTouchEffect::Jelly); }
    void touchEffectNone() { listen(DivTouchEffect::None); }
    void touchEffectKey() { listen(DivTouchEffect::Key); }
    void touchEffectPianoButton() { listen(DivTouchEffect::PianoButton); }
    void touchEffectTouchBegin() { listen(DivTouchEffect::TouchBegin); }
    void touchEffectReverseButton() { listen(DivTouchEffect::ReverseButton); }
    void touchEffectForScrollingDiv() { listen(DivTouchEffect::ScrollingDiv); }
    void touchEffectDraggableDiv() { listen(DivTouchEffect::DraggableDiv); }

    void onEnter() override;
    void leave() override;

private:
    void put(Node* child, Point position);
    void stackRight(Node* child, float y);
    void stackTop(Node* child, float x);
    void stackBottom(Node* child, float x);

    void listen(DivTouchEffect effect);
    void listen(OneTouch handlers);
    void stopListening();
    bool bend();
    void straighten();
    void follow(const Touch& touch);
    void lifted(const Touch& touch);
    void letGo();
    void drop();
    void clickAfter(float seconds);
    void showImage(std::string_view path);
    void playTouchSound();

    float leftOffset_ = 0, rightOffset_ = 0, topOffset_ = 0, bottomOffset_ = 0;
    float paddingLeft_ = 0, paddingRight_ = 0, paddingTop_ = 0, paddingBottom_ = 0;
    float itemMarginX_ = 0, itemMarginY_ = 0;
    std::string touchSoundId_ = "button_pressed";
    float transitionDelay_ = 0.2f;
    std::function<void()> clicked_, pegMatched_;
    Ref<ColorLayer> background_;

    DivTouchEffect effect_ = DivTouchEffect::Jelly;
    DivTouchEffect listenedEffect_ = DivTouchEffect::Jelly;  // of the installed listener
    Ref<Listener> listener_;
    PressFeedback press_{*this,
                         {.bend = [this] { return bend(); },
                          .straighten = [this](bool) { straighten(); },
                          .lifted = [this](const Touch& touch) { lifted(touch); }}};
    std::string normalImage_, pressedImage_;
    std::optional<Point> dragStart_;  // while a finger is on it
    bool scrolled_ = false;
};

}  // namespace WhApp::Controls
