// What is due in the coming steps: the running actions and timers of all nodes, in the order in which
// they were started, so that things due together happen in that order.
#pragma once

#include "engine/node.h"

namespace engine {

struct Run::State {
    Node* node = nullptr;  // null once stopped or finished
    Action action;
    std::unique_ptr<Motion> motion;
    int tag = -1;
    unsigned long long since = 0;  // counts from the step after this one
    bool begun = false;
    bool stepping = false;

    void end();
};

struct Node::Timer {
    Node* node = nullptr;  // null once ended
    std::string key;
    std::shared_ptr<TimerCall> callback;
    double interval = 0;
    double elapsed = 0;
    std::uint32_t left = 0;
    unsigned long long since = 0;
    bool once = false;
    bool begun = false;
};

class Schedule {
public:
    // Lengths of time that differ by less are the same.
    static constexpr double Tolerance = 1e-4;

    unsigned long long step = 0;

    void add(std::shared_ptr<Run::State> run) { runs_.push_back(std::move(run)); }
    void add(std::shared_ptr<Node::Timer> timer) { timers_.push_back(std::move(timer)); }
    void stepActions(float seconds);
    void stepTimers(float seconds);
    void forgetEnded();

private:
    std::vector<std::shared_ptr<Run::State>> runs_;
    std::vector<std::shared_ptr<Node::Timer>> timers_;
};

Schedule& schedule();

}  // namespace engine
