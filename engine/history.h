// What was done lately, by name, for tests.
#pragma once

#include <deque>
#include <string>
#include <utility>
#include <vector>

namespace engine {

// Entries join at the back, and past 1000 the oldest leaves at the front: after 1001 additions the
// second one comes first. Taking empties the list.
class History {
public:
    void add(std::string entry) {
        entries_.push_back(std::move(entry));
        if (entries_.size() > Kept) entries_.pop_front();
    }
    std::vector<std::string> take() {
        std::vector<std::string> taken(entries_.begin(), entries_.end());
        entries_.clear();
        return taken;
    }

private:
    static constexpr std::size_t Kept = 1000;
    std::deque<std::string> entries_;
};

}  // namespace engine
