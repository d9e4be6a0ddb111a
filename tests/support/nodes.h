// Finds what a test wants to know of among all nodes below another, in drawing order.
#pragma once

#include "engine/engine.h"

namespace testing_support {

template <class Kind>
std::vector<Kind*> all(const engine::Node* root) {
    std::vector<Kind*> found;
    for (const auto& child : root->children()) {
        if (auto* one = dynamic_cast<Kind*>(child.get())) found.push_back(one);
        for (Kind* one : all<Kind>(child)) found.push_back(one);
    }
    return found;
}

inline std::vector<std::string> textsOn(const engine::Node* root) {
    std::vector<std::string> texts;
    for (const engine::Label* label : all<engine::Label>(root)) texts.push_back(label->text());
    return texts;
}

}  // namespace testing_support
