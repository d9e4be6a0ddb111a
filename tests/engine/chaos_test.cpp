// Whatever callbacks do to the tree, to listeners, actions, timers and pages while these are being walked,
// the engine goes on. With address checking on, this finds what is used after its end.
#include "engine/engine.h"

#include <array>
#include <random>

using namespace engine;

namespace {

// Draws touches, nodes, actions and changes from one generator, so a seed that fails can be run
// again. The callbacks it hands out lead back into strike(), which changes the tree while the
// engine is still walking it. They hold this object's address, so the stage must be reset before
// the object goes.
class Chaos {
public:
    explicit Chaos(unsigned seed) : random_(seed) {}

    void newPage() {
        Scene* page = Scene::create();
        for (int i = 0; i < 4; ++i) page->add(somethingNew());
        stage().replaceScene(page);
    }
    // The phases keep no sensible order: a finger may move or end without having begun. Moved
    // stands twice and so comes up in 2 of 4 draws.
    void finger() {
        constexpr std::array phases{TouchPhase::Began, TouchPhase::Moved, TouchPhase::Moved, TouchPhase::Ended};
        events().touch(phases[below(4)], {{int(below(3)), somewhere()}});
    }
    // Does a few things to nodes anywhere. Most of them call this again, sooner or later.
    void strike() {
        // A strike can lead straight back here, for example by sending an event. Depths 0 to 3 go
        // on, so at most four calls are nested, each with one to three strikes.
        if (depth_ > 3) return;
        ++depth_;
        for (unsigned i = 0, count = 1 + below(3); i < count; ++i) strike(anyNode());
        --depth_;
    }

private:
    unsigned below(unsigned limit) { return random_() % limit; }
    Point somewhere() { return {float(below(568)), float(below(320))}; }
    // Timers and events share these three names, so a new one often meets a name that is already
    // in use.
    std::string name() { return std::to_string(below(3)); }
    std::function<void()> later() {
        return [this] { strike(); };
    }

    // The Ref keeps the node alive while a strike removes it. A kept node may be off the stage;
    // otherwise the walk goes down from the page by up to five levels and stops early at a node
    // without children.
    Ref<Node> anyNode() {
        Ref<Node> node = kept_[below(kept_.size())];
        if (node && below(4) == 0) return node;
        node = stage().scene();
        for (unsigned i = below(6); i > 0 && node->childCount(); --i)
            node = node->children()[below(unsigned(node->childCount()))];
        return node;
    }

    Node* somethingNew() {
        Node* node = nullptr;
        switch (below(6)) {
            case 0: {
                Button* button = Button::create();
                button->onClick(later());
                node = button;
                break;
            }
            case 1: {
                ListView* list = ListView::create(below(2) ? Direction::Horizontal : Direction::Vertical);
                // Nothing limits how deep lists lie within lists. The filling still comes to an
                // end, because one draw in six is a list and a list asks for four more: on average
                // 4/6 of a new list, which is less than one.
                for (int i = 0; i < 4; ++i) list->append(somethingNew());
                list->onSelect([this](int) { strike(); });
                node = list;
                break;
            }
            case 2:
                return Menu::create(
                    {MenuItem::create(Sprite::solid({50, 50}, Color3::Red), nullptr, [this](MenuItem*) { strike(); })});
            default:
                node = Sprite::solid({40, 40}, Color3::Red);
        }
        node->setContentSize({60, 60});
        node->setPosition(somewhere());
        return node;
    }

    // From depth 3 on, only the first five kinds are drawn, and none of them calls this again.
    Action anAction(int depth = 0) {
        const float seconds = std::array{0.f, 0.0001f, 0.01f, 0.3f}[below(4)];
        switch (below(depth > 2 ? 5 : 9)) {
            case 0:
                return moveTo(seconds, somewhere());
            case 1:
                return jumpBy(seconds, somewhere(), 50, 2);
            case 2:
                return fadeOut(seconds);
            case 3:
                return wait(seconds);
            case 4:
                return call(later());
            case 5:
                return together(anAction(depth + 1), anAction(depth + 1));
            case 6:
                return repeat(below(4), anAction(depth + 1));
            case 7:
                return below(4) ? forever(anAction(depth + 1)) : removeSelf();
            default:
                return sequence(anAction(depth + 1), anAction(depth + 1), anAction(depth + 1));
        }
    }

    void strike(const Ref<Node>& node) {
        // The page itself is spared removal, moving and clearing. It is given no actions either,
        // since one of them may be removeSelf().
        const bool isPage = node == stage().scene();
        auto touched = [this](const auto&) { strike(); };
        switch (below(22)) {
            case 0:
                return isPage ? void() : node->remove();
            case 1:
                return isPage ? void() : node->moveOver(stage().scene(), int(below(5)) - 2);
            case 2:
                return isPage ? void() : node->removeChildren();
            case 3:
                return node->stopActions();
            case 4:
                return node->unscheduleAll();
            case 5:
                return node->removeListeners();
            case 6:
                return below(2) ? node->pauseListeners() : node->resumeListeners();
            case 7:
                return below(2) ? node->pauseActions() : node->resumeActions();
            case 8:
                return events().removeAll(name());
            case 9:
                return events().send(name());
            case 10:
                return events().cancelTouches();
            case 11:
                return finger();
            case 12:
                return below(20) ? void() : newPage();
            case 13:
                // The last draw may be 0, and a timer set with a count of 0 is ended instead of
                // started.
                return node->every(std::array{0.f, 0.01f, 0.3f}[below(3)], name(), later(), below(4));
            case 14:
                return node->once(float(below(3)) / 10, name(), later());
            case 15:
                return void(node->on(name(), touched));
            case 16:
                return void(node->onTouches({touched, touched, touched, touched}));
            case 17: {
                auto began = [this](const Touch&) {
                    strike();
                    return below(2) == 0;
                };
                return void(node->onTouch({began, touched, touched, touched, below(2) == 0}));
            }
            case 18:
                return isPage ? void() : void(node->run(anAction(), int(below(3))));
            case 19:
                // Overwriting a slot may let go of the last reference to another node, here in the
                // middle of a walk.
                kept_[below(kept_.size())] = node;
                return;
            default:
                if (node->childCount() < 8) node->add(somethingNew(), int(below(5)) - 2);
        }
    }

    std::mt19937 random_;
    std::array<Ref<Node>, 10> kept_;
    int depth_ = 0;
};

}  // namespace

TEST(ChaosTest, NothingThatACallbackDoesBreaksTheEngine) {
    for (unsigned seed = 1; seed <= 20; ++seed) {
        SCOPED_TRACE(seed);
        stage().reset();
        Chaos chaos(seed);
        chaos.newPage();
        stage().step();
        for (int i = 0; i < 300; ++i) {
            chaos.finger();
            chaos.strike();
            stage().step();
        }
        EXPECT_TRUE(stage().scene()->isOnStage());
        // Callbacks left on the nodes point to `chaos`, so the stage is emptied before that goes
        // out of scope.
        stage().reset();
    }
    for (const char* name : {"0", "1", "2"}) events().removeAll(name);
}
