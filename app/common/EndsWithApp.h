// For what a game remembers from page to page in a variable outside any object. A device may start the app again in the
// same process, and then the variable has its first value again:
//
//     int stageLevel = 1;
//     const EndsWithApp memory{stageLevel};
#pragma once

#include <functional>
#include <vector>

namespace WhApp::Common {

class EndsWithApp {
public:
    template <class... Variables>
    explicit EndsWithApp(Variables&... variables) {
        (forgetting_.push_back([&variables, first = variables] { variables = first; }), ...);
    }
    static void forgetAll() {
        for (const auto& forget : forgetting_) forget();
    }

private:
    static inline std::vector<std::function<void()>>& forgetting_ = *new std::vector<std::function<void()>>;
};

}  // namespace WhApp::Common
