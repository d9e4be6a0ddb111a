#include "engine/renderer.h"
#include "engine/transform.h"
#include "engine/widgets.h"

namespace engine {

namespace {
constexpr float DragStart = 8;       // points that a finger may tremble before it scrolls
constexpr float SlowestGlide = 15;   // points a second
constexpr float Friction = 3.5f;     // share of the speed lost a second, as an exponent
constexpr float BackIntoRange = 12;  // likewise, of the way back

bool isTapOn(const Node* item, const Touch& touch) {
    return item->containsWorldPoint(touch.startLocation) && item->containsWorldPoint(touch.location);
}
}  // namespace

struct ScrollView::Glide {
    float from, to, seconds, elapsed;
    bool attenuated;
};

ScrollView* ScrollView::create() {
    return make<ScrollView>();
}

ScrollView::ScrollView() : container_(Node::create()) {
    add(container_);
    auto released = [this](const Touch& touch) {
        if (touch.id != finger_) return;
        finger_ = -1;
        dragging_ = false;
    };
    drag_ = onTouch({.began =
                         [this](const Touch& touch) {
                             // A finger that only rests here gives way to the next.
                             if (!isTouchEnabled() || dragging_ || !isOver(touch)) return false;
                             finger_ = touch.id;
                             velocity_ = 0;
                             glide_ = nullptr;
                             return true;
                         },
                     .moved =
                         [this](const Touch& touch) {
                             if (touch.id != finger_ || !scrollEnabled_) return;
                             bool across = direction_ == Direction::Horizontal;
                             Point way = touch.location - touch.startLocation;
                             if (!dragging_) {
                                 if (std::abs(across ? way.x : way.y) < DragStart || range() <= 0) return;
                                 dragging_ = true;
                                 events().seize(touch.id, drag_);
                                 setMoving(true);
                             }
                             float step = across ? -touch.delta().x : touch.delta().y;
                             float next = offset_ + step;
                             if (next < 0 || next > range())
                                 next = bounces_ ? offset_ + step / 2 : std::clamp(next, 0.f, range());
                             scrollTo(next);
                         },
                     .ended =
                         [=, this](const Touch& touch) {
                             bool wasTap = touch.id == finger_ && !dragging_;
                             released(touch);
                             if (wasTap) tapped(touch);
                         },
                     .cancelled = released,
                     .watches = true});
    Widget::setTouchEnabled(true);
}

ScrollView::~ScrollView() = default;

void ScrollView::onEnter() {
    if (!drag_->isInService()) {  // the view had been taken off for good
        drag_->attachTo(this);
        finger_ = -1;
        dragging_ = false;
    }
    Layout::onEnter();
}

void ScrollView::setDirection(Direction direction) {
    direction_ = direction;
    scrollTo(offset_);
}

void ScrollView::setInnerSize(Size size) {
    wantedInnerSize_ = size;
    container_->setContentSize(std::max(size.width, contentSize().width), std::max(size.height, contentSize().height));
    scrollTo(offset_);
}

void ScrollView::setContentSize(const Size& size) {
    Layout::setContentSize(size);
    setInnerSize(wantedInnerSize_);
}

float ScrollView::range() const {
    return direction_ == Direction::Horizontal ? innerSize().width - contentSize().width
                                               : innerSize().height - contentSize().height;
}

float ScrollView::percent() const {
    return range() > 0 ? offset_ * 100 / range() : 0;
}

void ScrollView::jumpToPercent(float percent) {
    glide_ = nullptr;
    scrollTo(range() * percent / 100);
}

void ScrollView::scrollToPercent(float percent, float seconds, bool attenuated) {
    if (seconds <= 0) return jumpToPercent(percent);
    glide_ = std::make_unique<Glide>(Glide{offset_, range() * percent / 100, seconds, 0, attenuated});
    setMoving(true);
}

void ScrollView::scrollTo(float offset) {
    bool changed = offset != offset_;
    offset_ = offset;
    container_->setPosition(direction_ == Direction::Horizontal
                                ? Point{-offset, 0}
                                : Point{0, contentSize().height - innerSize().height + offset});
    scrolled();
    if (changed && onScroll_) onScroll_(ScrollEvent::Scrolled);
}

void ScrollView::setMoving(bool moving) {
    if (std::exchange(moving_, moving) != moving && onScroll_)
        onScroll_(moving ? ScrollEvent::Began : ScrollEvent::Ended);
}

void ScrollView::update(float seconds) {
    Layout::update(seconds);
    float moved = offset_ - std::exchange(offsetBefore_, offset_);
    if (dragging_) {
        velocity_ = velocity_ / 2 + moved / seconds / 2;
        return;
    }
    if (!moving_) return;
    if (glide_) {
        Glide& g = *glide_;
        g.elapsed = std::min(g.elapsed + seconds, g.seconds);
        float share = g.elapsed / g.seconds;
        if (g.attenuated) share = 1 - (1 - share) * (1 - share);
        bool done = g.elapsed >= g.seconds;
        scrollTo(g.from + (g.to - g.from) * share);
        if (done)
            glide_ = nullptr;
        else
            return;
    }
    float inRange = std::clamp(offset_, 0.f, std::max(0.f, range()));
    if (offset_ != inRange) {
        velocity_ = 0;
        float next = inRange + (offset_ - inRange) * std::exp(-BackIntoRange * seconds);
        scrollTo(std::abs(next - inRange) < 0.5f ? inRange : next);
    } else if (std::abs(velocity_) > SlowestGlide) {
        float next = offset_ + velocity_ * seconds;
        velocity_ *= std::exp(-Friction * seconds);
        scrollTo(bounces_ ? next : std::clamp(next, 0.f, range()));
    } else {
        velocity_ = 0;
        setMoving(false);
    }
    offsetBefore_ = offset_;
}

bool ScrollView::isOver(const Touch& touch) const {
    if (containsWorldPoint(touch.location)) return true;
    if (clips_) return false;
    if (events().isClaimedWithin(this, touch.id)) return true;
    auto items = container_->children();
    return std::any_of(items.begin(), items.end(),
                       [&](const auto& item) { return item->containsWorldPoint(touch.location); });
}

bool ScrollView::letsTouchThrough(Point world) const {
    return !clips_ || containsWorldPoint(world);
}

void ScrollView::visit(Renderer& renderer, const Transform& parentToWorld) {
    if (!isVisible()) return;
    if (clips_) renderer.pushClip((parentToWorld * toParent()).box(contentSize()));
    Layout::visit(renderer, parentToWorld);
    if (clips_) renderer.popClip();
}

// --- lists

ListView* ListView::create(Direction direction) {
    ListView* list = make<ListView>();
    if (list) list->setDirection(direction);
    return list;
}

void ListView::insert(Node* item, int index) {
    if (!item) return;
    items_.insert(items_.begin() + std::clamp(index, 0, itemCount()), item);
    put(item);
    arrangeItems();
}

void ListView::setItemMargin(float points) {
    itemMargin_ = points;
    arrangeItems();
}

void ListView::setGravity(Gravity gravity) {
    gravity_ = gravity;
    arrangeItems();
}

void ListView::setDirection(Direction direction) {
    ScrollView::setDirection(direction);
    arrangeItems();
}

void ListView::setContentSize(const Size& size) {
    ScrollView::setContentSize(size);
    arrangeItems();
}

void ListView::arrangeItems() {
    std::erase_if(items_, [this](const auto& item) { return item->parent() != container(); });
    bool across = direction() == Direction::Horizontal;
    float length = items_.empty() ? 0 : itemMargin_ * float(items_.size() - 1);
    for (const auto& item : items_) length += across ? shownSize(item).width : shownSize(item).height;
    setInnerSize(across ? Size{length, contentSize().height} : Size{contentSize().width, length});

    float share = gravity_ == Gravity::Start ? 0 : gravity_ == Gravity::Center ? 0.5f : 1;
    float at = 0;
    for (const auto& item : items_) {
        Size size = shownSize(item);
        Point corner = across ? Point{at, (innerSize().height - size.height) * (1 - share)}
                              : Point{(innerSize().width - size.width) * share, innerSize().height - at - size.height};
        at += (across ? size.width : size.height) + itemMargin_;
        putCorner(item, corner, size);
    }
}

void ListView::tapped(const Touch& touch) {
    for (int i = itemCount() - 1; i >= 0; --i)
        if (isTapOn(items_[std::size_t(i)], touch)) {
            auto handler = onSelect_;
            if (handler) handler(i);
            return;
        }
}

// --- tables

TableView* TableView::create(Cells* cells, Size size, Direction direction) {
    TableView* table = make<TableView>();
    if (!table) return nullptr;
    table->setDirection(direction);
    table->setContentSize(size);
    table->cells_ = cells;
    table->reload();
    return table;
}

void TableView::reload() {
    for (const auto& cell : std::exchange(shown_, {}))
        if (cell) cell->detach();
    ends_.clear();
    if (!cells_) return;
    bool across = direction() == Direction::Horizontal;
    float end = 0;
    for (int i = 0, count = cells_->numberOfCellsInTableView(this); i < count; ++i) {
        Size size = cells_->tableCellSizeForIndex(this, i);
        ends_.push_back(end += across ? size.width : size.height);
    }
    shown_.resize(ends_.size());
    setInnerSize(across ? Size{end, contentSize().height} : Size{contentSize().width, end});
    showCells();
}

void TableView::showCells() {
    bool across = direction() == Direction::Horizontal;
    float from = offset(), to = from + (across ? contentSize().width : contentSize().height);
    for (std::size_t i = 0; i < ends_.size(); ++i) {
        float start = i ? ends_[i - 1] : 0;
        bool inView = ends_[i] >= from && start <= to;
        if (!inView && shown_[i]) std::exchange(shown_[i], nullptr)->detach();  // `cells_` may keep it for later
        if (!inView || shown_[i]) continue;
        Ref<Node> cell = cells_->tableCellAtIndex(this, int(i));
        if (!cell) continue;
        Point corner = across ? Point{start, 0} : Point{0, innerSize().height - ends_[i]};
        putCorner(cell, corner, cell->contentSize());
        shown_[i] = cell;
        put(cell);
    }
}

void TableView::scrolled() {
    showCells();
    if (cells_) cells_->scrollViewDidScroll(this);
}

void TableView::tapped(const Touch& touch) {
    for (const auto& cell : std::vector(shown_))
        if (cell && isTapOn(cell, touch)) return cells_->tableCellTouched(this, cell);
}

}  // namespace engine
