// What a game remembers from page to page, outside any object. A device may start the app again in the same process,
// and then it has its first value again:
//
//     int& letterIndex = endsWithApp(0);
#pragma once

#include <functional>
#include <vector>

namespace WhApp::Common {

inline std::vector<std::function<void()>>& whatEndsWithApp() {
    static auto& endings = *new std::vector<std::function<void()>>;
    return endings;
}

template <class Value>
Value& endsWithApp(Value first) {
    Value& value = *new Value(first);
    whatEndsWithApp().push_back([&value, first] { value = first; });
    return value;
}

}  // namespace WhApp::Common
