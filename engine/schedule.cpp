#include "engine/schedule.h"

#include "engine/stage.h"

namespace engine {

Schedule& schedule() {
    static auto* instance = new Schedule;
    return *instance;
}

void Run::State::end() {
    node = nullptr;
    if (!stepping) {
        motion.reset();
        action = {};
    }
}

void Schedule::stepActions(float seconds) {
    // By index: callbacks start new actions, which wait for the next step.
    for (std::size_t i = 0, count = runs_.size(); i < count && !stage().isChangingScene(); ++i) {
        auto* run = runs_[i].get();
        if (!run->node || !run->node->onStage_ || run->node->actionsPaused_ || run->since == step) continue;
        std::shared_ptr<Run::State> holdRun = runs_[i];
        Ref<Node> node = run->node;
        run->begun = run->stepping = true;
        bool done = !run->motion || run->motion->advance(*node, seconds) >= 0;
        run->stepping = false;
        if (done && run->node) std::erase(node->runs_, holdRun);
        if (done || !run->node) run->end();
    }
}

void Schedule::stepTimers(float seconds) {
    for (std::size_t i = 0, count = timers_.size(); i < count; ++i) {
        auto* timer = timers_[i].get();
        auto isDue = [this, timer] {
            return timer->node && timer->node->onStage_ && !timer->node->actionsPaused_ && timer->since != step &&
                   !stage().isChangingScene();
        };
        if (!isDue()) continue;
        std::shared_ptr<Node::Timer> holdTimer = timers_[i];
        Ref<Node> node = timer->node;
        timer->begun = true;
        timer->elapsed += seconds;
        // What is due more often than there are steps is called several times in one; an interval of zero
        // means once a step.
        for (bool again = false; isDue() && timer->elapsed >= timer->interval - Tolerance; again = true) {
            bool eachStep = timer->interval <= Tolerance;
            if (eachStep && again) break;
            float passed = eachStep ? seconds : float(timer->interval);
            timer->elapsed = eachStep ? 0 : timer->elapsed - timer->interval;
            // The key is free before the last call, which may set it again.
            if (timer->left != Endless && --timer->left == 0) {
                std::erase(node->timers_, holdTimer);
                timer->node = nullptr;
            }
            auto callback = timer->callback;
            (*callback)(passed);
        }
    }
}

void Schedule::forgetEnded() {
    // What an ended one held goes last of all: nodes that leave with it may start something new.
    auto takeEnded = [](auto& list) {
        std::remove_reference_t<decltype(list)> ended;
        std::erase_if(list, [&ended](const auto& entry) {
            if (!entry->node) ended.push_back(entry);
            return !entry->node;
        });
        return ended;
    };
    auto runs = takeEnded(runs_);
    auto timers = takeEnded(timers_);
}

}  // namespace engine
