// The rules of the tree, of time and of touch that every game leans on.
#include "engine/window.h"
#include "tests/support/OnStage.h"

using namespace engine;
using testing::ElementsAre;

namespace {

struct Core : testing_support::OnStage {
    // The anchor is the middle, so `center` is where the middle of the box lies, counted from the
    // parent's lower left corner. At {50, 50} the usual box covers 30 to 70 on both axes, which
    // the touch tests rely on.
    Node* box(Point center, Size size = {40, 40}, Node* parent = nullptr) {
        Node* node = Node::create();
        node->setAnchor(0.5f, 0.5f);
        node->setContentSize(size);
        node->setPosition(center);
        (parent ? parent : scene.get())->add(node);
        return node;
    }
};

// Tells when it comes, leaves and is deleted.
struct Witness : Node {
    // The list is held by reference and is still written to by the destructor, so it must outlive
    // the node.
    Witness(std::string name, std::vector<std::string>& said) : said(said) { setName(name); }
    // This body runs before Node's own destructor lets go of the children, so a parent reports its
    // deletion ahead of its child.
    ~Witness() override { said.push_back(name() + " deleted"); }
    void onEnter() override {
        said.push_back(name() + " enters");
        Node::onEnter();
    }
    void leave() override { said.push_back(name() + " leaves"); }
    std::vector<std::string>& said;
};

}  // namespace

// --- scenes and the life of nodes

TEST_F(Core, SceneChangesAfterTheStepAndTheOldPageIsGoneBeforeTheNewOneEnters) {
    scene->add(make<Witness>("old", said));
    // The Ref keeps the page that is passed over alive to the end of the test, so its witness adds
    // nothing to the list that is checked.
    Ref<Scene> first = Scene::create();
    first->add(make<Witness>("skipped", said));
    scene->run(call([&] {
        // Of these requests the second replaces the first and the null one changes nothing, so
        // "new" is the page that enters. "still here" comes first because the change waits until
        // the step is over.
        stage().replaceScene(first);
        Scene* next = Scene::create();
        next->add(make<Witness>("new", said));
        stage().replaceScene(next);
        stage().replaceScene(nullptr);
        said.push_back("still here");
    }));
    said.clear();
    // The fixture's own reference would keep the old page from being deleted.
    scene = nullptr;
    stage().step();
    EXPECT_THAT(said, ElementsAre("still here", "old leaves", "old deleted", "new enters"));
}

// leave() is told at once, but deletion waits for the end of the step and for the last Ref. `kept`
// ends with the block, so a single step then deletes both nodes.
TEST_F(Core, LeavingComesOnceParentFirstAndBeforeDeletionAtTheLatest) {
    {
        Node* parent = make<Witness>("parent", said);
        parent->add(make<Witness>("child", said));
        scene->add(parent);
        Ref<Node> kept = parent;
        parent->remove();
        EXPECT_THAT(said, ElementsAre("parent enters", "child enters", "parent leaves", "child leaves"));
        scene->add(parent);
        parent->remove();
    }
    said.clear();
    stage().step();
    EXPECT_THAT(said, ElementsAre("parent deleted", "child deleted"));
    said.clear();
    // A node that was never added to a tree is still told to leave before the step deletes it.
    make<Witness>("never shown", said);
    stage().step();
    EXPECT_THAT(said, ElementsAre("never shown leaves", "never shown deleted"));

    scene->add(make<Witness>("it", said));
    stage().step();
    said.clear();
    scene->removeChild("it");
    EXPECT_THAT(said, ElementsAre("it leaves"));  // and can be used to the end of the step
    stage().step();
    EXPECT_THAT(said, ElementsAre("it leaves", "it deleted"));
}

// A step lasts a sixtieth of a second, so 0.1 s is due in the sixth step after the node is added.
// The second played before that must not count, and the first event must go unheard.
TEST_F(Core, WhatIsStartedOffStageWaitsAndACallbackMayRemoveItsOwnNode) {
    Ref<Node> node = Node::create();
    node->run(sequence(wait(0.1f), call(say("action"))));
    node->once(0.1f, "timer", say("timer"));
    node->on("event", [&](void*) { said.push_back("event"); });
    events().send("event");
    stage().play(1);
    EXPECT_TRUE(said.empty());
    scene->add(node);
    events().send("event");
    stage().step(5);
    EXPECT_THAT(said, ElementsAre("event"));
    stage().step();
    EXPECT_THAT(said, ElementsAre("event", "action", "timer"));

    said.clear();
    Node* mortal = make<Witness>("it", said);
    scene->add(mortal);
    // The lambda has its own copy of the pointer, so clearing `mortal` below doesn't touch it. The
    // node can be used until the step ends, and three steps with one "it leaves" show that the
    // timer doesn't come again.
    mortal->everyStep("goes", [mortal] {
        mortal->remove();
        static_cast<Witness*>(mortal)->said.push_back("still usable");
    });
    mortal = nullptr;
    stage().step(3);
    EXPECT_THAT(said, ElementsAre("it enters", "it leaves", "still usable", "it deleted"));
}

// The two rounds call remove() before and after Node::onEnter(). Either way add() must leave no
// child behind and no node that believes it is on stage.
TEST_F(Core, ANodeMayGoAgainWhileItEnters) {
    struct Shy : Node {
        explicit Shy(bool entersFirst) : entersFirst(entersFirst) {}
        void onEnter() override {
            if (entersFirst) Node::onEnter();
            remove();
        }
        bool entersFirst;
    };
    for (bool entersFirst : {false, true}) {
        Ref<Node> shy = make<Shy>(entersFirst);
        scene->add(shy);
        EXPECT_FALSE(shy->isOnStage());
        EXPECT_EQ(scene->childCount(), 0u);
    }
}

// detach() doesn't call leave(), so the page can come back, and the second visit adds nothing but
// "it enters".
TEST_F(Core, TheFirstEntryIsToldOnceAndAfterTheUsualOne) {
    struct Page : Witness {
        using Witness::Witness;
        void onFirstEnter() override { said.push_back(isOnStage() ? "first" : "too early"); }
    };
    const Ref<Node> page = make<Page>("it", said);
    for (int visit = 0; visit < 2; ++visit) {
        scene->add(page);
        page->detach();
    }
    EXPECT_THAT(said, ElementsAre("it enters", "first", "it enters"));
}

TEST_F(Core, WhatLeavesWithAnEndedTimerMayStartSomethingNew) {
    struct Starter : Node {
        explicit Starter(Node* other) : other(other) {}
        void leave() override {
            for (int i = 0; i < 50; ++i) other->once(0.1f, std::to_string(i), [] {});
            other->run(wait(1));
        }
        Node* other;
    };
    // The timer's lambda holds the only lasting reference to the Starter. When the timer ends, the
    // lambda goes, the Starter leaves, and fifty timers and an action are added to the very node
    // whose timer is being cleared away.
    scene->once(0, "holds it", [held = Ref<Node>(make<Starter>(scene))] {});
    stage().step(2);
    EXPECT_TRUE(scene->isScheduled("49"));
    EXPECT_EQ(scene->actionCount(), 1);
}

TEST_F(Core, DetachingPausesAndAddingElsewhereGoesOn) {
    Node* first = box({100, 100});
    Node* second = box({300, 100});
    second->setScale(2);
    Node* child = box({20, 20}, {10, 10}, first);
    child->run(moveBy(1, {60, 0}));
    stage().play(0.5f);
    // Halfway, the child has gone 30 of its 60 points, from x 100 to 130. moveOver() keeps that
    // place in the world, while the other 30 points count double in the new parent: 130 + 30 * 2 =
    // 190.
    Point before = child->worldPosition();
    child->moveOver(second, 3);
    EXPECT_NEAR(child->worldPosition().x, before.x, 0.01f);
    stage().play(0.5f);
    EXPECT_NEAR(child->worldPosition().x, before.x + 60, 0.01f);  // 30 points in a parent twice as large

    child->on("event", [this](void*) { said.push_back("event"); });
    Ref<Node> kept = child;
    child->detach();
    events().send("event");
    EXPECT_TRUE(said.empty());
    // Adding without a z must keep the 3 that moveOver() gave the child.
    first->add(child);
    events().send("event");
    EXPECT_THAT(said, ElementsAre("event"));
    EXPECT_EQ(child->z(), 3);
}

// --- space

TEST_F(Core, PlaceCountsFromTheParentsCornerAndTurnsAboutTheAnchor) {
    Node* parent = box({100, 100}, {40, 20});
    Node* child = box({0, 0}, {10, 10}, parent);
    EXPECT_EQ(child->worldPosition(), Point(80, 90));
    // Seen from the anchor, the corner lies at (-20, -10). A clockwise quarter turn makes (x, y)
    // into (y, -x), here (-10, 20), so the corner comes to (90, 120).
    parent->setRotation(90);  // clockwise: the left edge points up
    EXPECT_NEAR(child->worldPosition().x, 90, 0.001f);
    EXPECT_NEAR(child->worldPosition().y, 120, 0.001f);
    Rect turned = parent->boundingBox();
    EXPECT_NEAR(turned.width, 20, 0.001f);
    EXPECT_NEAR(turned.height, 40, 0.001f);
    EXPECT_NEAR(turned.midX(), 100, 0.001f);

    Layer* layer = Layer::create();
    layer->setContentSize(100, 50);
    layer->setPosition(10, 10);
    // Before shrinking, the layer covers 10 to 110 and 10 to 60, with its middle at (60, 35). Half
    // the size about that middle gives the corner (60 - 25, 35 - 12.5).
    layer->setScale(0.5f);
    EXPECT_EQ(layer->boundingBox(), Rect(35, 22.5f, 50, 25));  // lies by its corner, shrinks about its middle
    // From here on the position means the middle, so the corner is (10 - 25, 10 - 12.5).
    layer->setAnchorCounts(true);
    EXPECT_EQ(layer->boundingBox(), Rect(-15, -2.5f, 50, 25));
}

TEST_F(Core, ZUsesTheWholeRangeAndKeepsTheOrderOfAdding) {
    // INT_MAX minus INT_MIN doesn't fit into an int, so an order made by subtracting one z from
    // another would go wrong here.
    for (auto [name, z] : std::initializer_list<std::pair<const char*, int>>{
             {"top", INT_MAX}, {"a", 0}, {"bottom", INT_MIN}, {"b", 0}, {"top too", INT_MAX}}) {
        Node* node = Node::create();
        node->setName(name);
        scene->add(node, z);
    }
    auto order = [this] {
        std::vector<std::string> names;
        for (const auto& child : scene->children()) names.push_back(child->name());
        return names;
    };
    // Setting the z that a node already has is no change, so "a" stays before "b".
    scene->child("a")->setZ(0);
    EXPECT_THAT(order(), ElementsAre("bottom", "a", "b", "top", "top too"));
    // A change puts a node on top of its new equals.
    scene->child("a")->setZ(5);
    scene->child("a")->setZ(0);
    scene->child("bottom")->setZ(INT_MAX);
    EXPECT_THAT(order(), ElementsAre("b", "a", "top", "top too", "bottom"));
}

TEST_F(Core, ASceneThatIsBeingReplacedDoesNothingMore) {
    // The first action asks for the new page. The second action and the timer are due in the same
    // step, while the old page is still in place, and must stay silent all the same.
    scene->run(call([] { stage().replaceScene(Scene::create()); }));
    scene->run(call([this] { said.push_back("action"); }));
    scene->once(0, "timer", [this] { said.push_back("timer"); });
    stage().step();
    EXPECT_THAT(said, ElementsAre());
}

TEST_F(Core, OpacityReachesChildrenOnlyWhereSwitchedOn) {
    Node* top = box({});
    Node* middle = box({}, {}, top);
    Node* low = box({}, {}, middle);
    top->setOpacity(100);
    middle->setOpacity(51);
    // With `top` alone switched on, its opacity reaches `middle` and stops there, so `low` still
    // shows 255. Once `middle` passes it on too, `low` shows 100 * 51 / 255 = 20.
    top->setOpacityCascades(true);
    EXPECT_EQ(low->shownOpacity(), 255);
    middle->setOpacityCascades(true);
    EXPECT_EQ(low->shownOpacity(), 20);
}

// --- actions

TEST_F(Core, ActionsBeginWithTheNextStepAndCarryTheirSurplus) {
    Node* node = box({});
    int rounds = 0;
    // The two waits make 0.1 s, so a minute holds 600 rounds. If the time by which a wait
    // overshoots were lost, the rounds would grow longer and the count would fall short.
    node->run(forever(sequence(wait(0.05f), call([&] { ++rounds; }), wait(0.05f))));
    node->run(call(say("now")));
    EXPECT_TRUE(said.empty());
    stage().play(60);
    EXPECT_EQ(rounds, 600);

    Ref<Node> prepared = Node::create();
    // This action is given a step before its node is added, yet it too begins only with the step
    // after the adding.
    prepared->run(call(say("prepared")));
    stage().step();
    stage().post([&] {  // before the actions of the same step
        scene->add(prepared);
        node->run(call(say("posted")));
        node->once(0, "posted", say("posted timer"));
    });
    stage().step();
    EXPECT_THAT(said, ElementsAre("now"));
    stage().step();
    EXPECT_THAT(said, ElementsAre("now", "prepared", "posted", "posted timer"));
    said.resize(1);

    // One second is sixty steps. Both fall due in the sixtieth, and actions come before timers.
    node->run(sequence(wait(1), call(say("action"))));
    node->once(1, "timer", say("timer"));
    stage().step(59);
    EXPECT_THAT(said, ElementsAre("now"));
    stage().step();
    EXPECT_THAT(said, ElementsAre("now", "action", "timer"));
}

TEST_F(Core, StartValuesAreReadAgainOnEveryRepeat) {
    Node* node = box({0, 0});
    // At 0.15 s the second round is half over. It began at (0, 30), where place() had put the
    // node, and is on its way to (60, 0), so it stands at (30, 15). A start value kept from the
    // first round would give a y of 0.
    node->run(repeat(3, sequence(moveTo(0.1f, {60, 0}), place({0, 30}))));
    stage().play(0.15f);
    EXPECT_NEAR(node->position().x, 30, 0.01f);
    EXPECT_NEAR(node->position().y, 15, 0.01f);
    stage().play(1);
    EXPECT_EQ(node->position(), Point(0, 30));
    EXPECT_EQ(node->actionCount(), 0);
}

TEST_F(Core, AStepThatHasBegunIsFinishedAndNothingRunsLater) {
    Node* node = box({});
    // Stopping from within lets the sequence finish what is due in this step, so "same step" is
    // still said. The wait that follows is where it ends.
    node->run(sequence(wait(0.1f), call([node] { node->stopActions(); }), call(say("same step")), wait(0.1f),
                       call(say("later"))));
    Node* gone = box({});
    // The sequence that removes its node also finishes its step. The node's other action falls due
    // in that very step but has not had its turn yet, so it stays silent.
    gone->run(sequence(wait(0.1f), removeSelf(), call(say("after removal"))));
    gone->run(sequence(wait(0.1f), call(say("other action of the removed node"))));
    stage().play(1);
    EXPECT_THAT(said, ElementsAre("same step", "after removal"));
}

TEST_F(Core, RepeatingNothingRunsOnceAStep) {
    Node* node = box({});
    int calls = 0;
    // A round that takes no time runs once a step. Repeated within the step, forever() would not
    // come back.
    node->run(forever(call([&] { ++calls; })));
    node->run(forever(rotateBy(0, 17)));
    node->run(forever(animate({}, 0.1f, 20)));
    node->run(sequence(repeat(0, wait(1)), call(say("at once"))));
    // The four rounds take a step each. After 2 steps that makes 2 + 200 = 202 calls, and after 10
    // steps 10 + 400 = 410.
    node->run(sequence(repeat(4, call([&] { calls += 100; })), call(say("after four"))));
    node->run(forever(sequence(wait(0.0001f), wait(0.0001f))));  // as good as nothing
    stage().step(2);
    EXPECT_EQ(calls, 202);
    stage().step(8);
    EXPECT_EQ(calls, 410);
    EXPECT_NEAR(node->rotation(), 170, 0.001f);
    EXPECT_THAT(said, ElementsAre("at once", "after four"));
}

TEST_F(Core, MovesAddUpAndFlightsSettleEachAxis) {
    Node* both = box({0, 0});
    // The flight and the pushes run side by side and add up: x becomes 50 + 100, and the pushes up
    // and down cancel out, so y ends at 50.
    both->run(moveTo(1, {50, 50}));
    both->run(moveBy(1, {100, 0}));
    both->run(repeat(2, sequence(moveBy(0.25f, {0, 20}), moveBy(0.25f, {0, -20}))));
    stage().play(1);
    EXPECT_NEAR(both->position().x, 150, 0.01f);
    EXPECT_NEAR(both->position().y, 50, 0.01f);

    // A strip is sent up twice: it ends at its target, not twice as high.
    Node* strip = box({0, 0});
    strip->run(moveTo(1, {0, 320}));
    stage().play(0.5f);
    // The strip is at 160 by now. The second flight takes the height over from there, and what the
    // first still had to go is dropped.
    strip->run(moveTo(1, {0, 320}));
    stage().play(1);
    EXPECT_NEAR(strip->position().y, 320, 0.001f);

    // A jump crosses a crawl: the crawl keeps going along, the jump takes over the height.
    Node* hero = box({0, 0});
    hero->run(moveTo(1, {180, 0}));
    stage().play(0.25f);
    // The x given is the one the hero has now, 45, so this flight has no way to go along x and
    // leaves that axis to the crawl, which still ends at 180.
    hero->run(moveTo(0.5f, {hero->position().x, 40}));
    stage().play(1);
    EXPECT_EQ(hero->position(), Point(180, 40));

    // So does a jump in place.
    hero->run(moveTo(1, {60, 40}));
    stage().play(0.25f);
    // A quarter of a second later the single jump is at its top, 40 + 110 = 150, and the crawl
    // from 180 to 60 is half done, at 120.
    hero->run(jumpTo(0.5f, hero->position(), 110, 1));
    stage().play(0.25f);
    EXPECT_NEAR(hero->position().x, 120, 0.01f);
    EXPECT_NEAR(hero->position().y, 150, 0.01f);
    stage().play(1);
    EXPECT_EQ(hero->position(), Point(60, 40));

    // A flight that was stopped holds nothing back.
    Node* halted = box({0, 0});
    halted->run(moveTo(1, {100, 0}));
    stage().play(0.5f);
    halted->stopActions();
    // The node stands at 50 and has half a point to go. It must end exactly there, with nothing
    // left over from the way to 100.
    Point target = halted->position() + Point{0.5f, 0};
    halted->run(moveTo(0.1f, target));
    stage().play(0.2f);
    EXPECT_EQ(halted->position(), target);
}

TEST_F(Core, WaysOfEveryKindOverlap) {
    auto flights = [](Point to) { return std::vector{moveTo(1, to), jumpTo(1, to, 30, 2)}; };
    auto pushes = [](Point way) {
        return std::vector{moveBy(1, way), jumpBy(1, way, 30, 2), bezierBy(1, {7, 300}, {400, 1}, way)};
    };
    const Point start{0.1f, 0.7f}, first{200.3f, 100.9f}, second{50.7f, 160.1f};
    // Begins `later` when `earlier` is half done, then plays long enough for both to end.
    auto endOf = [&](const Action& earlier, const Action& later) {
        Node* node = box(start);
        node->run(earlier);
        stage().play(0.5f);
        node->run(later);
        stage().play(1);
        return node->position();
    };
    auto expectNear = [](Point is, Point expected) {
        EXPECT_NEAR(is.x, expected.x, 0.01f);
        EXPECT_NEAR(is.y, expected.y, 0.01f);
    };
    for (const Action& later : flights(second)) {
        for (const Action& earlier : flights(first)) EXPECT_EQ(endOf(earlier, later), second);
        // What the push still has to go when the flight begins comes on top.
        expectNear(endOf(moveBy(1, first), later), second + first * (29.f / 60));
    }
    for (const Action& later : pushes(second)) {
        // A push doesn't take an axis away from a flight: the flight still brings the node to
        // `first`, and the push adds its whole way.
        for (const Action& earlier : flights(first)) expectNear(endOf(earlier, later), first + second);
        for (const Action& earlier : pushes(first)) expectNear(endOf(earlier, later), start + first + second);
    }
}

TEST_F(Core, ValuesEndExactlyAndTheLastStartedWins) {
    Node* node = box({3, 4});
    // Two jumps in one second last half a second each, so after a quarter of a second the first is
    // at its top: 4 + 50 = 54.
    node->run(together(jumpTo(1, {3, 4}, 50, 2), scaleTo(1, 0.3f), tintTo(1, {17, 99, 201}), fadeTo(1, 33),
                       rotateTo(1, 720)));
    // Two scalings now run on one node, and the one begun last decides, so the scale ends at 2 and
    // not at 0.3.
    node->run(scaleTo(1, 2));
    stage().play(0.25f);
    EXPECT_NEAR(node->position().y, 54, 0.01f);
    stage().play(1);
    EXPECT_EQ(node->position(), Point(3, 4));
    EXPECT_EQ(node->color(), (Color3{17, 99, 201}));
    EXPECT_EQ(node->opacity(), 33);
    EXPECT_EQ(node->rotation(), 720);
    EXPECT_EQ(node->scale(), 2);
    // fadeOut(0) works at once, so fadeIn() starts from 0 and is near 128 halfway. Starting from
    // the 33 left above, it would be near 144.
    node->run(sequence(fadeOut(0), fadeIn(1)));
    stage().play(0.5f);
    EXPECT_NEAR(node->opacity(), 128, 1);
}

TEST_F(Core, ReverseUndoesAndTagsStopEveryOne) {
    Node* node = box({10, 10});
    Action way = sequence(moveBy(0.2f, {30, 0}), bezierBy(0.2f, {0, 30}, {30, 30}, {30, 0}), rotateBy(0.2f, 90));
    // To undo the way, the reverse needs each part turned round and the parts in the opposite
    // order. `way` is used twice here, so running it must not change it.
    node->run(sequence(way, reverse(way)));
    stage().play(2);
    EXPECT_NEAR(node->position().x, 10, 0.01f);
    EXPECT_NEAR(node->position().y, 10, 0.01f);
    EXPECT_NEAR(node->rotation(), 0, 0.01f);

    engine::Run first = node->run(wait(9), 7);
    // Tag 7 is given twice and both must stop, which leaves the one action with tag 8. Looking for
    // a tag that is no longer in use gives a Run that counts as done.
    node->run(wait(9), 7);
    node->run(wait(9), 8);
    EXPECT_FALSE(node->findAction(7).isDone());
    node->stopActions(7);
    EXPECT_TRUE(first.isDone());
    EXPECT_TRUE(node->findAction(7).isDone());
    EXPECT_EQ(node->actionCount(), 1);
}

TEST_F(Core, FollowKeepsANodeInViewInsideTheWorld) {
    Node* world = Node::create();
    scene->add(world);
    Node* hero = box({0, 50}, {10, 10}, world);
    // With the hero at x 0, centring him would show what lies left of the world, so the world
    // stays at 0. At 1000 he is centred. At 2000 the right edge of the world meets that of the
    // window, and he stands on it.
    world->run(follow(hero, {0, 0, 2000, 320}));
    stage().step();
    EXPECT_EQ(world->position().x, 0);
    hero->setPosition(1000, 50);
    stage().step();
    EXPECT_NEAR(hero->worldPosition().x, stage().center().x, 0.01f);
    hero->setPosition(2000, 50);
    stage().step();
    EXPECT_NEAR(hero->worldPosition().x, stage().windowSize().width, 0.01f);
    Point seen = world->position();
    // The follower must bear the end of the node it follows, and the world then rests where it was
    // last.
    hero->remove();
    stage().step();
    EXPECT_EQ(world->position(), seen);
}

// --- timers

TEST_F(Core, TimersKeepTheirRhythmAndAOneShotMaySetItsKeyAgain) {
    Node* node = box({});
    int ticks = 0, shots = 0;
    node->every(0.1f, "tick", [&] { ++ticks; });
    // The lambda refers to itself by reference, so `again` must live as long as its timers. By the
    // time a one-shot calls, its key is free, and so it can be set again from inside the call.
    std::function<void()> again = [&] {
        EXPECT_FALSE(node->isScheduled("shot"));
        if (++shots < 3) node->once(0.5f, "shot", again);
    };
    node->once(0.5f, "shot", again);
    node->every(0.2f, "thrice", say("thrice"), 3);
    stage().play(60);
    EXPECT_EQ(ticks, 600);
    EXPECT_EQ(shots, 3);
    EXPECT_EQ(said.size(), 3u);

    node->every(1, "slow", say("slow"));
    stage().play(0.75f);
    node->every(0.8f, "slow", say("slow"));  // keeps what has passed
    node->once(0.1f, "late", say("late"));
    said.clear();
    // "slow" has 0.75 s behind it and lacks three steps to 0.8, so five steps bring one call.
    // "late" needs six steps and is one short.
    stage().step(5);
    EXPECT_THAT(said, ElementsAre("slow"));
    node->once(0.1f, "late", say("late"));  // starts anew
    said.clear();
    // The old "late" would be due after one more step. The new one needs its full six, which are
    // the two here and the four below.
    stage().step(2);
    EXPECT_TRUE(said.empty());
    stage().step(4);
    EXPECT_THAT(said, ElementsAre("late"));
}

TEST_F(Core, TimersOfAnyLengthMayChangeInTheirOwnCall) {
    Node* node = box({});
    int tiny = 0, changed = 0, fast = 0;
    // An interval far below the length of a step brings one call a step, so 60 in a second.
    node->every(0.00001f, "tiny", [&] { ++tiny; });
    // The first call comes in the sixth step and puts a new timer under its own key while it is
    // still running. That one comes in each of the 54 steps left: 1 + 54 = 55.
    node->every(0.1f, "changes", [&] {
        ++changed;
        node->every(0, "changes", [&] { ++changed; });
    });
    // A hundred calls in 60 steps mean that some steps hold two. Each call is told the interval,
    // not the length of the step.
    node->every(0.01f, "fast", [&](float seconds) {
        EXPECT_FLOAT_EQ(seconds, 0.01f);
        ++fast;
    });
    node->every(0.1f, "ends", say("ended"));
    // A count of 0 ends the timer that has this key, so "ended" is never said.
    node->every(0.1f, "ends", say("ended"), 0);
    node->every(0.1f, "goes", [node] { node->unschedule("goes"); });
    stage().play(1);
    EXPECT_EQ(tiny, 60);
    EXPECT_EQ(changed, 55);
    EXPECT_EQ(fast, 100);
    EXPECT_TRUE(said.empty());
    EXPECT_FALSE(node->isScheduled("goes"));
}

// --- touch, keys, events

namespace {
struct TouchCore : Core {
    // Returning true from `began` claims the finger, and only then do the other callbacks hear of
    // it.
    OneTouch claims(std::string name, bool swallow) {
        return {.began =
                    [this, name](const Touch&) {
                        said.push_back(name + " began");
                        return true;
                    },
                .moved = [this, name](const Touch&) { said.push_back(name + " moved"); },
                .ended = [this, name](const Touch&) { said.push_back(name + " ended"); },
                .cancelled = [this, name](const Touch&) { said.push_back(name + " cancelled"); },
                .swallow = swallow};
    }
    // There is no `cancelled` here, so a cancelled touch leaves no word in the list from this
    // listener.
    AllTouches hears(std::string name) {
        return {
            .began = [this, name](const Touches& t) { said.push_back(name + " began " + std::to_string(t.size())); },
            .ended = [this, name](const Touches&) { said.push_back(name + " ended"); }};
    }
};
}  // namespace

TEST_F(TouchCore, TheFrontMostHearsFirstAndASwallowedFingerReachesNobodyElse) {
    Node* back = box({50, 50});
    Node* behindBack = box({50, 50}, {40, 40}, back);
    behindBack->setZ(-1);
    Node* front = box({50, 50});
    front->setZ(2);
    Node* global = box({50, 50}, {40, 40}, behindBack);
    global->setGlobalZ(1);
    back->onTouch(claims("back", true));
    behindBack->onTouch(claims("behind", true));
    front->onTouch(claims("front", false));
    global->onTouch(claims("global", false));
    Node* everywhere = box({});
    everywhere->setZ(9);
    everywhere->onTouches(hears("all"));
    // Global z counts first, then z, and a child with a negative z lies behind its parent. `back`
    // swallows the finger, so neither "behind" nor "all" hears of it.
    tap({50, 50});
    EXPECT_THAT(said,
                ElementsAre("global began", "front began", "back began", "global ended", "front ended", "back ended"));
    said.clear();
    // This takes `behindBack` and `global` away as well. Single-finger listeners still come before
    // those for all touches, although `everywhere` has the highest z.
    back->remove();
    tap({50, 50});
    EXPECT_THAT(said, ElementsAre("front began", "all began 1", "front ended", "all ended"));
}

TEST_F(TouchCore, ListenersAddedMeanwhileMissTheEventAndAFingerWhoseNodeIsGoneIsDropped) {
    Node* button = box({50, 50});
    Node* below = box({50, 50});
    below->setZ(-1);
    below->onTouches(hears("below"));
    button->onTouch({.began =
                         [&](const Touch&) {
                             // The new box lies in front, but its listener was added during the
                             // event and so hears only the next tap. The removed button has still
                             // swallowed this one, so "below" hears nothing.
                             box({50, 50})->onTouch(claims("new", true));
                             button->remove();
                             said.push_back("gone");
                             return true;
                         },
                     .ended = [&](const Touch&) { said.push_back("never"); },
                     .swallow = true});
    tap({50, 50});
    EXPECT_THAT(said, ElementsAre("gone"));
    said.clear();
    tap({50, 50});
    EXPECT_THAT(said, ElementsAre("new began", "new ended"));
}

TEST_F(TouchCore, APageThatGivesWayHearsNoFurtherHandsAndKeys) {
    scene->onTouch(claims("page", true));
    // This listener belongs to no node, and yet it must stay silent until the new page is in
    // place. It refers to `said`, so it is removed before the test ends.
    Ref<Listener> back = events().onKey(120, {.pressed = [&](KeyEvent&) { said.push_back("back"); }});
    for (int hand : {0, 1}) events().touch(TouchPhase::Began, {{hand, {50, 50}}});
    events().touch(TouchPhase::Ended, {{0, {50, 50}}});
    stage().replaceScene(Scene::create());
    // The second hand is still down when the page gives way, so the page hears "cancelled" in
    // place of "ended". The tap after it reaches nobody.
    events().touch(TouchPhase::Ended, {{1, {50, 50}}});
    tap({50, 50});
    events().key(KeyEvent::Back, true);
    EXPECT_THAT(said, ElementsAre("page began", "page began", "page ended", "page cancelled"));
    stage().step();
    events().key(KeyEvent::Back, true);
    EXPECT_EQ(said.back(), "back");
    back->remove();
}

TEST_F(TouchCore, HiddenNodesTakeTouchesShrunkOnesDont) {
    Node* hidden = box({50, 50});
    hidden->setVisible(false);
    hidden->setOpacity(0);
    hidden->onTouch(claims("hidden", false));
    Node* shrunk = box({50, 50});
    // Being invisible doesn't keep touches away, but having no size does: a scale of 0 squeezes
    // the child's box into a point.
    shrunk->setScale(0);
    box({0, 0}, {9, 9}, shrunk)->onTouch(claims("shrunk", true));
    tap({50, 50});
    EXPECT_THAT(said, ElementsAre("hidden began", "hidden ended"));
}

TEST_F(TouchCore, SeveralFingersAreKeptApartAndOneNodesListenersPauseAlone) {
    Node* node = box({50, 50});
    std::vector<std::pair<int, Point>> moves;
    // Finger 2 is refused, so its move isn't heard. An entry is the way since the start plus the
    // last move: (1, 0) + (1, 0) = (2, 0) for finger 1 and (0, 3) + (0, 3) = (0, 6) for finger 12.
    node->onTouch({.began = [](const Touch& t) { return t.id != 2; },
                   .moved = [&](const Touch& t) { moves.emplace_back(t.id, t.location - t.startLocation + t.delta()); },
                   .swallow = false});
    events().touch(TouchPhase::Began, {{1, {10, 10}}, {2, {20, 20}}, {12, {30, 30}}});
    events().touch(TouchPhase::Moved, {{1, {11, 10}}, {2, {20, 25}}});
    events().touch(TouchPhase::Moved, {{12, {30, 33}}});
    EXPECT_THAT(moves, ElementsAre(std::pair(1, Point{2, 0}), std::pair(12, Point{0, 6})));
    events().cancelTouches();

    box({50, 50}, {40, 40}, node)->onTouch(claims("child", false));
    node->onTouch(claims("parent", false));
    node->on("event", [&](void*) { said.push_back("event"); });
    // The pause holds back the touches of this node alone. Its child still hears them, and named
    // events still come through.
    node->pauseListeners();
    tap({50, 50});
    events().send("event");
    EXPECT_THAT(said, ElementsAre("child began", "child ended", "event"));
    said.clear();
    node->resumeListeners();
    tap({50, 50});
    EXPECT_EQ(said.size(), 4u);
}

TEST_F(TouchCore, FingersThatTheScreenReportsTogetherAreHeardOneByOne) {
    std::map<int, float> ways;
    // Only the first touch of an event is counted, so the sums are right only if each finger comes
    // in an event of its own. From 0.5 to 0.75 of a width of 568 is 142 points.
    scene->onTouches({.moved = [&](const Touches& touches) { ways[touches.front().id] += touches.front().delta().x; }});
    for (int finger : {40, 41}) touchScreen(TouchPhase::Began, finger, 0.5f, 0.5f);
    for (float share : {0.6f, 0.7f, 0.75f})
        for (int finger : {41, 40}) touchScreen(TouchPhase::Moved, finger, share, 0.5f);
    // What the screen reports is held back until the window is polled.
    EXPECT_TRUE(ways.empty());
    pollWindow();
    EXPECT_THAT(ways, ElementsAre(std::pair(0, 142), std::pair(1, 142)));
    for (int finger : {40, 41}) touchScreen(TouchPhase::Ended, finger, 0.75f, 0.5f);
}

TEST_F(TouchCore, WhoDoesntListenWhenAFingerLiftsHearsThatItIsOver) {
    Node* node = box({50, 50});
    Ref<Node> kept = node;
    node->onTouch(claims("node", true));
    box({50, 50})->onTouches(hears("all"));
    for (bool detaches : {false, true}) {
        events().touch(TouchPhase::Began, {{1, {50, 50}}});
        // The next touch event finds that the node no longer listens and tells it "cancelled". The
        // finger stays swallowed, so "all" hears neither the move nor the end.
        detaches ? node->detach() : node->pauseListeners();
        events().touch(TouchPhase::Moved, {{1, {51, 50}}});
        events().touch(TouchPhase::Ended, {{1, {51, 50}}});
        EXPECT_THAT(said, ElementsAre("node began", "node cancelled"));
        said.clear();
        node->resumeListeners();
    }
    scene->add(node);
    events().touch(TouchPhase::Began, {{1, {50, 50}}});
    node->detach();
    scene->add(node);  // back before the finger noticed
    events().touch(TouchPhase::Ended, {{1, {50, 50}}});
    EXPECT_THAT(said, ElementsAre("node began", "node ended"));
}

TEST_F(TouchCore, AFingerStaysWithThePageItTouched) {
    // This finger begins on the old page. The new page must not hear the end of a touch whose
    // beginning it has missed.
    events().touch(TouchPhase::Began, {{1, {50, 50}}});
    scene = Scene::create();
    scene->onTouches(hears("new page"));
    stage().replaceScene(scene);
    stage().step();
    events().touch(TouchPhase::Ended, {{1, {50, 50}}});
    tap({52, 50}, 1);  // an impatient second tap
    EXPECT_TRUE(said.empty());
    // This tap comes just as soon but lies about 100 points away, so it is heard.
    tap({150, 50}, 1);
    EXPECT_THAT(said, ElementsAre("new page began 1", "new page ended"));
}

TEST_F(TouchCore, ASeizedFingerIsCancelledForAllOthers) {
    Node* list = box({50, 50});
    // `drag` is captured by reference because it gets its value only when onTouch() returns,
    // before the first move can come.
    Ref<Listener> drag = list->onTouch({.began = [](const Touch&) { return true; },
                                        .moved = [&](const Touch& t) { events().seize(t.id, drag); },
                                        .ended = [&](const Touch&) { said.push_back("list ended"); }});
    box({50, 50}, {40, 40}, list)->onTouch(claims("tile", false));
    scene->onTouches({.cancelled = [&](const Touches&) { said.push_back("page cancelled"); }});
    events().touch(TouchPhase::Began, {{1, {50, 50}}});
    // The tile lies in front and hears the first move before the list does. The list then seizes
    // the finger, the others are cancelled, and the second move reaches the list alone.
    for (float x : {60.f, 70.f}) events().touch(TouchPhase::Moved, {{1, {x, 50}}});
    events().touch(TouchPhase::Ended, {{1, {70, 50}}});
    EXPECT_THAT(said, ElementsAre("tile began", "tile moved", "tile cancelled", "page cancelled", "list ended"));
}

TEST_F(TouchCore, TouchesCanBeSentAndCancelledWithinATouch) {
    // A finger slides from one key of a piano to the next.
    Node* first = box({50, 50});
    Node* second = box({100, 50});
    // Each move is sent on as a new beginning of the same finger. At x 90 the second key, from 80
    // to 120, claims it, while the first, from 30 to 70, refuses. At 100 it is offered again, yet
    // "second ended" must come only once.
    first->onTouch({.began = [=](const Touch& t) { return first->containsWorldPoint(t.location); },
                    .moved = [](const Touch& t) { events().touch(TouchPhase::Began, {t}); },
                    .ended = [&](const Touch&) { said.push_back("first ended"); }});
    second->onTouch({.began = [=](const Touch& t) { return second->containsWorldPoint(t.location); },
                     .ended =
                         [&](const Touch&) {
                             said.push_back("second ended");
                             // Cancelling in the middle of the event drops the finger for those
                             // whose turn is still to come, so "all ended" is missing.
                             events().cancelTouches();
                         }});
    scene->onTouches(hears("all"));
    events().touch(TouchPhase::Began, {{1, {50, 50}}});
    for (float x : {90.f, 100.f}) events().touch(TouchPhase::Moved, {{1, {x, 50}}});
    said.clear();
    events().touch(TouchPhase::Ended, {{1, {100, 50}}});
    EXPECT_THAT(said, ElementsAre("first ended", "second ended"));
    // The finger is forgotten by now, so a second end is heard by nobody.
    events().touch(TouchPhase::Ended, {{1, {100, 50}}});
    EXPECT_EQ(said.size(), 2u);
}

TEST_F(TouchCore, KeysGoByPriorityAndCanBeStopped) {
    // Lower numbers go first, so 119 hears the key before 120 and can stop it there.
    Ref<Listener> low = events().onKey(120, {.released = [&](KeyEvent&) { said.push_back("scene"); }});
    Ref<Listener> added;
    Ref<Listener> high =
        events().onKey(119, {.released = [&](KeyEvent& event) {
                           said.push_back("dialog");
                           event.stop();
                           // The listener removes itself during its own call. The one added at 118
                           // misses this event, but it comes first in the next, and "scene"
                           // follows because nobody stops the key any more.
                           high->remove();
                           added = events().onKey(118, {.released = [&](KeyEvent&) { said.push_back("new"); }});
                       }});
    events().key(KeyEvent::Back, false);
    EXPECT_THAT(said, ElementsAre("dialog"));
    events().key(KeyEvent::Back, false);
    EXPECT_THAT(said, ElementsAre("dialog", "new", "scene"));
    added->remove();

    said.clear();
    added = events().onKey(1, {.released = [&](KeyEvent&) {
                               // The callback removes the listener that is being called and then
                               // overwrites the Ref the test holds to it, so the engine must keep
                               // that listener alive until the call is over.
                               added->remove();
                               added = events().onKey(200, {.released = [&](KeyEvent&) { said.push_back("new"); }});
                           }});
    events().key(KeyEvent::Back, false);
    EXPECT_THAT(said, ElementsAre("scene"));  // the new one misses the event that made it
    low->remove();
    added->remove();
}

TEST_F(TouchCore, NamedEventsAreHeardAtOnceNestedAndByPriority) {
    Node* node = box({});
    // Listeners of a node take their turn between priorities -1 and 20.
    node->on("outer", [&](void* data) {
        said.push_back("node " + *static_cast<std::string*>(data));
        events().send("inner");
        // Removing by name during the event reaches the listener at 20 before its turn. The second
        // send then finds nobody, so each word is said once.
        events().removeAll("outer");
    });
    events().on("outer", 20, [&](void*) { said.push_back("removed before its turn"); });
    events().on("outer", -1, [&](void*) { said.push_back("first"); });
    Listener* inner = events().on("inner", 1, [&](void*) { said.push_back("inner"); });
    std::string data = "data";
    events().send("outer", &data);
    events().send("outer", &data);
    EXPECT_THAT(said, ElementsAre("first", "node data", "inner"));
    // This listener belongs to no node and refers to `said`, so it has to go before the test does.
    inner->remove();
}
