// The callbacks of the dialogs that the Java side is showing, each under the request code that it answers with.
#pragma once

#include <cstdint>
#include <map>

namespace WhApp::Social {

template <class Callback>
class OpenDialogs {
public:
    std::int64_t add(Callback callback) {
        callbacks_[++lastCode_] = std::move(callback);
        return lastCode_;
    }

    // Only the first answer to a code counts.
    template <class... Answer>
    void complete(std::int64_t code, const Answer&... answer) {
        const auto entry = callbacks_.extract(code);
        if (entry && entry.mapped()) entry.mapped()(answer...);
    }

private:
    std::int64_t lastCode_ = 0;
    std::map<std::int64_t, Callback> callbacks_;
};

}  // namespace WhApp::Social
