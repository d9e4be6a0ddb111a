// Buttons, layouts and lists, as fingers meet them.
#include "tests/support/OnStage.h"

using namespace engine;
using testing::ElementsAre;

namespace {

// Gives the widget tests two helpers: sized returns the widget in its own type, so that it can be
// sized where it is made, and drag plays a frame after each of ten slides. The tenth slide already
// reaches the goal, so the lift adds no movement.
struct Widgets : testing_support::OnStage {
    template <class W>
    W* sized(W* widget, float width, float height) {
        widget->setContentSize(width, height);
        return widget;
    }
    // Slowly, as lists are scrolled.
    static void drag(Point from, Point to) {
        press(from);
        for (int i = 1; i <= 10; ++i) {
            slide(from + (to - from) * (float(i) / 10));
            stage().step();
        }
        lift(to);
    }
};

}  // namespace

TEST_F(Widgets, AButtonClicksOnReleaseInside) {
    Button* button = sized(Button::create(), 60, 40);
    button->setPosition(100, 100);
    std::vector<int> presses;
    button->onPress([&](Widget*, Press press) { presses.push_back(int(press)); });
    scene->add(button);
    // The button hangs by its middle and covers 70 to 130 by 80 to 120, so this is just inside its
    // lower left corner.
    tap({75, 85});
    drag({100, 100}, {200, 100});
    // A tap gives 0 and 2. The drag gives 0, a 1 for each of its ten slides, even those beyond the
    // button's edge, and then 3 because the finger lifts outside.
    EXPECT_THAT(presses, ElementsAre(0, 2, 0, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 3));
    button->setEnabled(false);
    tap({100, 100});
    EXPECT_EQ(presses.size(), 14u);
}

// Both buttons lie on the same spot, and the one added last is in front. The second finger takes
// the press over, so its release clicks, and the first finger's release neither clicks again nor
// reaches the button behind.
TEST_F(Widgets, TheLatestFingerPressesAButton) {
    Button* back = sized(Button::create(), 60, 40);
    Button* front = sized(Button::create(), 60, 40);
    for (Button* button : {back, front}) {
        button->setPosition(100, 100);
        button->onClick([this, button, front] { said.push_back(button == front ? "front" : "back"); });
        scene->add(button);
    }
    touch(TouchPhase::Began, {100, 100});
    events().touch(TouchPhase::Began, {{2, {110, 100}}});
    events().touch(TouchPhase::Ended, {{2, {110, 100}}});
    EXPECT_THAT(said, ElementsAre("front"));
    touch(TouchPhase::Ended, {100, 100});
    EXPECT_EQ(said.size(), 1u);
}

TEST_F(Widgets, WhatWasTakenOffWhilePressedWorksWhenItComesBack) {
    Button* button = sized(Button::create(), 60, 40);
    button->setPosition(100, 100);
    button->onClick([this] { said.push_back("button"); });
    MenuItem* item =
        MenuItem::create(Sprite::solid({40, 40}, Color3::Red), nullptr, [this](MenuItem*) { said.push_back("item"); });
    ListView* list = sized(ListView::create(), 100, 100);
    list->append(sized(Layout::create(), 100, 300));
    list->setPosition(300, 0);
    for (Node* node :
         {static_cast<Node*>(button), static_cast<Node*>(Menu::create({item})), static_cast<Node*>(list)}) {
        // The parent's reference goes with remove(), so this one keeps the node alive until it is
        // added again.
        Ref<Node> kept = node;
        scene->add(node);
        // The points lie on the button, the menu item and the list in turn, so each node is
        // pressed at its own place whichever round it is.
        for (Point at : {Point{100, 100}, stage().center(), Point{350, 50}}) {
            touch(TouchPhase::Began, at);
            touch(TouchPhase::Moved, at);
        }
        node->remove();
        // The release comes while the node is off the scene. A press that was still remembered
        // afterwards would spoil the taps and the drag below.
        touch(TouchPhase::Ended, {});
        scene->add(node);
    }
    tap({100, 100});
    tap(stage().center());
    EXPECT_THAT(said, ElementsAre("button", "item"));
    drag({350, 20}, {350, 90});
    // The content is 300 high in a view of 100, so 200 points can be scrolled and the drag covers
    // 70 of them.
    EXPECT_GT(list->percent(), 10);
}

TEST_F(Widgets, LayoutsStackWidgetsAndLeaveOthersAlone) {
    Layout* column = sized(Layout::create(Layout::Kind::Vertical), 200, 200);
    auto* first = sized(Button::create(), 60, 40);
    auto* second = sized(Layout::create(), 50, 30);
    Node* free = Node::create();
    free->setPosition(7, 7);
    column->add(first);
    column->add(free);
    column->add(second);
    scene->add(column);
    // Stacking starts at the top: 200 - 40 = 160 for the first, then 160 - 30 = 130 for the
    // second. The plain node between them takes no room.
    EXPECT_EQ(first->boundingBox(), Rect(0, 160, 60, 40));
    EXPECT_EQ(second->boundingBox(), Rect(0, 130, 50, 30));
    EXPECT_EQ(free->position(), Point(7, 7));
    first->setContentSize(60, 50);
    // A frame passes before the look at the new places: with a first button of 50, the second lies
    // at 200 - 50 - 30 = 120.
    stage().step();
    EXPECT_EQ(second->boundingBox(), Rect(0, 120, 50, 30));
}

TEST_F(Widgets, ADragThatBeginsOnAButtonScrollsTheListAndCancelsThePress) {
    ListView* list = ListView::create(Direction::Horizontal);
    sized(list, 200, 100)->setItemMargin(10);
    for (int i = 0; i < 10; ++i) {
        auto* button = sized(Button::create(), 90, 60);
        button->onPress([this, i](Widget*, Press press) {
            if (press == Press::Ended) said.push_back("button " + std::to_string(i));
            if (press == Press::Cancelled) said.push_back("cancelled " + std::to_string(i));
        });
        list->append(button);
    }
    list->onSelect([this](int i) { said.push_back("item " + std::to_string(i)); });
    list->onScroll([this](ScrollEvent event) {
        if (event != ScrollEvent::Scrolled) said.push_back(event == ScrollEvent::Began ? "scrolls" : "rests");
    });
    scene->add(list);
    // Ten buttons of 90 and nine gaps of 10. With a view of 200, 790 points are left to scroll.
    EXPECT_EQ(list->innerSize().width, 990);
    // Item 1 covers 100 to 190. The button hears of the tap before the list does.
    tap({110, 80});
    EXPECT_THAT(said, ElementsAre("button 1", "item 1"));
    said.clear();
    drag({150, 80}, {50, 80});
    // Long enough for the list to run out and report its rest.
    stage().play(5);
    EXPECT_THAT(said, ElementsAre("cancelled 1", "scrolls", "rests"));
    // The finger's 100 points would be 12.7 percent of 790; the bound lets a few of them be lost
    // before the scrolling begins.
    EXPECT_GT(list->percent(), 11);
    said.clear();
    tap({300, 80});  // an item that is clipped away
    touch(TouchPhase::Began, {50, 5});
    touch(TouchPhase::Ended, {50, 60});  // across the list, onto an item
    EXPECT_TRUE(said.empty());

    // A jump may go beyond the range and stays there; nothing pulls the list back in the second
    // that follows.
    list->jumpToPercent(-15);
    stage().play(1);
    EXPECT_FLOAT_EQ(list->percent(), -15);
    list->scrollToPercent(100, 0.6f);
    stage().play(0.3f);
    // Half the time covers half the way: -15 + 115 / 2 = 42.5.
    EXPECT_NEAR(list->percent(), 42.5f, 0.1f);
    stage().play(0.4f);
    EXPECT_FLOAT_EQ(list->percent(), 100);
    drag({100, 80}, {20, 80});  // beyond the end, and back
    stage().play(3);
    EXPECT_NEAR(list->percent(), 100, 0.01f);
}

TEST_F(Widgets, AListScrollsAndIsTappedBesideAThumbThatRestsOnIt) {
    ListView* list = sized(ListView::create(), 200, 200);
    for (int i = 0; i < 5; ++i) list->append(sized(Layout::create(), 200, 100));
    list->onSelect([this](int i) { said.push_back("item " + std::to_string(i)); });
    scene->add(list);
    // The thumb rests on item 0, which fills the upper half of the view; item 1 has the lower
    // half.
    press({5, 150}, 1);
    tap({100, 50});
    EXPECT_THAT(said, ElementsAre("item 1"));
    press({100, 50});
    for (float y = 50; y <= 100; y += 5) {
        slide({100, y});
        // The thumb trembles from 151 to 152 while the other finger moves, which must neither
        // scroll the list nor stop it.
        slide({5, 150 + y / 50}, 1);
        stage().step();
    }
    // The finger moves 50 points, but the first 5 only begin the scrolling: 45 of the 300 that can
    // be scrolled are 15 percent.
    EXPECT_FLOAT_EQ(list->percent(), 15);
    lift({100, 100});
    lift({5, 150}, 1);
    // Still only the tap from above: a finger that scrolled selects nothing, and neither does the
    // thumb.
    EXPECT_EQ(said.size(), 1u);
}

TEST_F(Widgets, ItemsOfSizeZeroAndOutsideAnUnclippedListCanBeTouched) {
    ListView* list = ListView::create(Direction::Horizontal);
    sized(list, 100, 50)->setClipping(false);
    Node* empty = Node::create();
    auto* outside = sized(Button::create(), 20, 20);
    // Above the list, which is only 50 high, and outside its own parent, which has no size. A
    // search for the touched node that stopped at the bounds of either would miss it.
    outside->setPosition(30, 80);
    outside->onClick([this] { said.push_back("outside"); });
    empty->add(outside);
    list->append(empty);
    Node* last = sized(Layout::create(), 40, 20);
    list->append(last);
    list->setGravity(ListView::Gravity::End);
    scene->add(list);
    // The empty item takes no width, so this one starts at x 0; the gravity puts it at the bottom,
    // not the top.
    EXPECT_EQ(last->boundingBox(), Rect(0, 0, 40, 20));
    tap({30, 80});
    EXPECT_THAT(said, ElementsAre("outside"));
    // Now 140 points wide in a view of 100, so there are 40 to scroll. Without this item the
    // content would fit.
    list->append(sized(Layout::create(), 100, 20));
    drag({30, 80}, {10, 80});
    EXPECT_THAT(said, ElementsAre("outside"));
    EXPECT_GT(list->percent(), 10);
}

TEST_F(Widgets, ATableAsksOnlyForTheCellsInView) {
    struct Numbers : TableView::Cells {
        // A local struct can't reach the test's members by itself, so it is handed the list to
        // write to.
        std::vector<std::string>& said;
        explicit Numbers(std::vector<std::string>& said) : said(said) {}
        int numberOfCellsInTableView(TableView*) override { return 100; }
        Size tableCellSizeForIndex(TableView*, int index) override { return {100, index % 2 ? 30.f : 50.f}; }
        Node* tableCellAtIndex(TableView* table, int index) override {
            said.push_back(std::to_string(index));
            Node* cell = Node::create();
            cell->setTag(index);
            cell->setContentSize(tableCellSizeForIndex(table, index));
            return cell;
        }
        void tableCellTouched(TableView*, Node* cell) override {
            said.push_back("touched " + std::to_string(cell->tag()));
        }
    } cells(said);
    TableView* table = TableView::create(&cells, {100, 100});
    scene->add(table);
    // From the top, cell 0 covers 100 to 50, cell 1 50 to 20, and cell 2 starts at 20 and runs out
    // of view. Cell 3 would start at -30, so it isn't asked for.
    EXPECT_THAT(said, ElementsAre("0", "1", "2"));
    tap({50, 30});
    EXPECT_EQ(said.back(), "touched 1");
    table->jumpToPercent(100);
    // Cells are looked up by their tag, which is the index: the first has been taken out, and the
    // last stands on the lower edge.
    EXPECT_EQ(table->container()->child(0), nullptr);
    ASSERT_NE(table->container()->child(99), nullptr);
    EXPECT_EQ(table->container()->child(99)->worldPosition(), Point(0, 0));
}

TEST_F(Widgets, MenuItemsCountFromTheMiddleOfTheWindow) {
    // Makes a new sprite at each call, since a node can hang in only one parent.
    auto face = [] { return Sprite::solid({40, 40}, Color3::Red); };
    MenuItem* left = MenuItem::create(face(), face(), [this](MenuItem*) { said.push_back("left"); });
    MenuItem* right = MenuItem::create(face(), nullptr, [this](MenuItem* item) {
        said.push_back("right");
        // Takes the whole menu away from inside its own click, which the menu has to survive. No
        // later touch could reach an item, so this click comes last.
        item->parent()->remove();
    });
    left->setPosition(-50, 0);
    right->setPosition(50, 0);
    scene->add(Menu::create({left, right}));
    Point middle = stage().center();
    tap(middle + Point{-50, 0});
    // Between the items, which cover -70 to -30 and 30 to 70 from the middle.
    tap(middle);
    left->setEnabled(false);
    tap(middle + Point{-50, 0});
    drag(middle + Point{50, 0}, middle);
    events().touch(TouchPhase::Began, {{0, middle + Point{50, 0}}});
    events().touch(TouchPhase::Began, {{1, middle}});  // another finger doesn't spoil the tap
    events().touch(TouchPhase::Ended, {{1, middle}});
    events().touch(TouchPhase::Ended, {{0, middle + Point{50, 0}}});
    EXPECT_THAT(said, ElementsAre("left", "right"));
}

TEST_F(Widgets, ParallaxStripsMoveByTheirShare) {
    ParallaxNode* parallax = ParallaxNode::create();
    Node* far = Node::create();
    parallax->addLayer(far, 0, {0.5f, 1}, {10, 20});
    scene->add(parallax);
    parallax->run(moveBy(1, {-100, 0}));
    stage().play(1);
    // The layer starts at 10 and takes half of the parent's -100: 10 - 50 = -40. Vertically the
    // parent doesn't move, so 20 stays.
    EXPECT_NEAR(far->worldPosition().x, -40, 0.01f);
    EXPECT_NEAR(far->worldPosition().y, 20, 0.01f);
}
