// Stands for one request under way. Who loses interest cancels it; who answers asks it first.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Common {

enum class PromiseState { Pending = 0, Cancelled = 2, Done = 3 };

class Promise : public Object {
public:
    static Promise* create();

    int id() const { return id_; }
    bool isCancelled() const { return state_ == PromiseState::Cancelled; }
    bool isPending() const { return state_ == PromiseState::Pending; }
    void cancel() { state_ = PromiseState::Cancelled; }
    void setState(PromiseState state) { state_ = state; }

private:
    explicit Promise(int id) : id_(id) {}
    int id_;
    PromiseState state_ = PromiseState::Pending;
};

}  // namespace WhApp::Common
