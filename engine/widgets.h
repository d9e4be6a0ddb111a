// Buttons, menus, layouts and lists. A drag that begins on a button inside a list scrolls the list and
// cancels the press.
#pragma once

#include "engine/label.h"
#include "engine/scene.h"
#include "engine/sprite.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {

enum class Press { Began = 0, Moved = 1, Ended = 2, Cancelled = 3 };  // ended: released inside

// What can be pressed. Placed by its centre.
class Widget : public Node {
public:
    Widget();
    void onPress(std::function<void(Widget*, Press)> handler) { handler_ = std::move(handler); }
    void onClick(std::function<void()> handler);  // only `Press::Ended`
    virtual void setTouchEnabled(bool enabled);
    bool isTouchEnabled() const { return touchEnabled_; }
    void setSwallowTouches(bool swallow);
    bool isPressed() const { return finger_ != NoFinger; }
    Point touchStart() const { return touchStart_; }
    void onEnter() override;

protected:
    virtual void pressedStateChanged(bool pressed);  // replaces the built-in picture and zoom
    void report(Press press);

private:
    static constexpr int NoFinger = -1;
    void listen();
    std::function<void(Widget*, Press)> handler_;
    Ref<Listener> listener_;
    int finger_ = NoFinger;
    bool touchEnabled_ = false, swallow_ = true;
    Point touchStart_;
};

// As large as its normal picture.
class Button : public Widget {
public:
    static Button* create(std::string_view normal = {}, std::string_view pressed = {}, std::string_view disabled = {});
    Button();
    void setPictures(std::string_view normal, std::string_view pressed = {}, std::string_view disabled = {});
    void setTitle(std::string_view text, std::string_view font = {}, float size = 0, Color3 color = Color3::White);
    Label* title() const { return title_; }
    void setEnabled(bool enabled);

protected:
    void pressedStateChanged(bool pressed) override;

private:
    void showPicture();
    std::string normal_, pressedPicture_, disabled_;
    Ref<Sprite> picture_;
    Ref<Label> title_;
    bool enabled_ = true;
};

class ImageView : public Widget {
public:
    static ImageView* create(std::string_view path = {});
    ImageView();
    void setTexture(std::string_view path);
    Sprite* picture() const { return picture_; }

private:
    Ref<Sprite> picture_;
};

class Text : public Widget {
public:
    static Text* create(std::string_view text, std::string_view font, float size);
    Text();
    Label* label() const { return label_; }
    void setText(std::string_view text);

private:
    Ref<Label> label_;
};

class LoadingBar : public Widget {
public:
    static LoadingBar* create(std::string_view path, float percent = 0);
    LoadingBar();
    Sprite* picture() const { return picture_; }
    void setPercent(float percent);  // of its picture, from the left
    float percent() const { return percent_; }

private:
    Ref<Sprite> picture_;
    float percent_ = 0;
};

// Placed by its lower-left corner. Vertical stacks widgets from the top; nodes that aren't widgets stay where they
// were put.
class Layout : public Widget {
public:
    enum class Kind { Absolute, Vertical };
    static Layout* create(Kind kind = Kind::Absolute);
    explicit Layout(Kind kind = Kind::Absolute);
    void setBackgroundColor(Color3 color, int opacity = 255);
    void setBackgroundPicture(std::string_view path);  // stretched to the layout
    void setContentSize(const Size& size) override;
    using Node::setContentSize;
    void arrange();  // also done in every step
    void onEnter() override;
    void update(float seconds) override;

protected:
    static Size shownSize(const Node* node);  // with its scale
    // Places a node of this size by its lower-left corner, wherever its anchor is.
    static void putCorner(Node* node, Point corner, Size size);

private:
    void setBackground(Sprite* background);
    Kind kind_;
    Ref<Sprite> background_;
};

enum class ScrollEvent { Scrolled, Began, Ended };  // began and ended come in pairs, glides included
enum class Direction { Horizontal, Vertical };

// Vertical at first, clipped, without a bar. Starts at the top or the left. What lies in it hears touches
// first, until a drag takes the finger over; what lies behind it hears none.
class ScrollView : public Layout {
public:
    static ScrollView* create();
    ScrollView();
    ~ScrollView() override;
    virtual void setDirection(Direction direction);
    Direction direction() const { return direction_; }
    // Holds what is scrolled. Its size is the inner size, at least the view's own.
    Node* container() const { return container_; }
    virtual void setInnerSize(Size size);
    Size innerSize() const { return container_->contentSize(); }
    void put(Node* child) { container_->add(child); }
    void setClipping(bool clips) { clips_ = clips; }
    void setBounce(bool bounces) { bounces_ = bounces; }
    void setScrollEnabled(bool enabled) { scrollEnabled_ = enabled; }
    // 0 to 100; a jump to a place out of range is kept until the first drag.
    float percent() const;
    void jumpToPercent(float percent);
    void scrollToPercent(float percent, float seconds, bool attenuated = false);
    void onScroll(std::function<void(ScrollEvent)> handler) { onScroll_ = std::move(handler); }
    void setContentSize(const Size& size) override;
    using Node::setContentSize;
    void onEnter() override;
    void update(float seconds) override;

protected:
    void visit(Renderer& renderer, const Transform& parentToWorld) override;
    bool letsTouchThrough(Point world) const override;
    // A finger came and went here without scrolling.
    virtual void tapped(const Touch& touch) { (void)touch; }
    virtual void scrolled() {}
    // How far the view shows into its container, from the top or the left.
    float offset() const { return offset_; }

private:
    float range() const;
    void scrollTo(float offset);
    void setMoving(bool moving);
    bool isOver(const Touch& touch) const;
    struct Glide;

    Direction direction_ = Direction::Vertical;
    Ref<Node> container_;
    Size wantedInnerSize_;
    std::function<void(ScrollEvent)> onScroll_;
    Ref<Listener> drag_;
    std::unique_ptr<Glide> glide_;
    float offset_ = 0, offsetBefore_ = 0, velocity_ = 0;
    int finger_ = -1;
    bool clips_ = true, bounces_ = true, scrollEnabled_ = true, dragging_ = false, moving_ = false;
};

// Lays out its items one after another. Takes items of size zero and overlapping ones.
class ListView : public ScrollView {
public:
    enum class Gravity { Start, Center, End };  // across the scrolling direction
    static ListView* create(Direction direction = Direction::Vertical);
    void append(Node* item) { insert(item, itemCount()); }
    void insert(Node* item, int index);
    int itemCount() const { return int(items_.size()); }
    void setItemMargin(float points);
    void setGravity(Gravity gravity);
    // Also when a button inside the item took the tap.
    void onSelect(std::function<void(int index)> handler) { onSelect_ = std::move(handler); }
    void arrangeItems();  // needed only when an item has changed its size
    void setDirection(Direction direction) override;
    void setContentSize(const Size& size) override;
    using Node::setContentSize;

protected:
    void tapped(const Touch& touch) override;

private:
    std::vector<Ref<Node>> items_;
    std::function<void(int)> onSelect_;
    Gravity gravity_ = Gravity::Start;
    float itemMargin_ = 0;
};

// A list that asks for the cells it shows, as they come into view.
class TableView : public ScrollView {
public:
    struct Cells {
        virtual ~Cells() = default;
        virtual int numberOfCellsInTableView(TableView* table) = 0;
        virtual Size tableCellSizeForIndex(TableView* table, int index) = 0;
        virtual Node* tableCellAtIndex(TableView* table, int index) = 0;
        virtual void tableCellTouched(TableView* table, Node* cell) { (void)table, (void)cell; }
        virtual void scrollViewDidScroll(ScrollView* view) { (void)view; }
        virtual void scrollViewDidZoom(ScrollView* view) { (void)view; }
    };
    // `cells` must outlive the table, usually as the node that holds it.
    static TableView* create(Cells* cells, Size size, Direction direction = Direction::Vertical);
    void reload();  // asks for the count, the sizes, then the visible cells, at once

protected:
    void tapped(const Touch& touch) override;
    void scrolled() override;

private:
    void showCells();
    Cells* cells_ = nullptr;
    std::vector<float> ends_;  // where each cell ends, from the top or the left
    std::vector<Ref<Node>> shown_;
};

// A pressable pair of pictures. Extra children may be added to it.
class MenuItem : public Node {
public:
    static MenuItem* create(Node* normal, Node* selected, std::function<void(MenuItem*)> chosen);
    MenuItem();
    void setEnabled(bool enabled) { enabled_ = enabled; }
    bool isEnabled() const { return enabled_; }
    Node* normal() const { return normal_; }
    Node* selected() const { return selected_; }
    void showSelected(bool selected);
    void choose();  // as a tap does

private:
    Ref<Node> normal_, selected_;
    std::function<void(MenuItem*)> chosen_;
    bool enabled_ = true;
};

// Stands at the window's centre, and its items count from there. Claims only touches on enabled items.
class Menu : public Layer {
public:
    static Menu* create(const std::vector<MenuItem*>& items = {});
    Menu();
    void setEnabled(bool enabled) { enabled_ = enabled; }
    void onEnter() override;

private:
    MenuItem* itemAt(Point world) const;
    Ref<Listener> listener_;
    Ref<MenuItem> pressed_;
    int finger_ = 0;
    bool enabled_ = true;
};

// Shows each child at its own share of the parallax node's way: position x ratio + offset.
class ParallaxNode : public Node {
public:
    static ParallaxNode* create();
    void addLayer(Node* child, int z, Point ratio, Point offset);
    void setPosition(Point position) override;
    using Node::setPosition;

private:
    struct Strip {
        Ref<Node> node;
        Point ratio, offset;
    };
    std::vector<Strip> strips_;
};

}  // namespace engine
