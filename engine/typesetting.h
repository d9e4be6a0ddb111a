// Cairo keeps the glyphs of all threads in one store. Two that measure or paint text at once can end up waiting for
// each other for ever, or throw out what the other is painting. So each takes its turn, from first font to last.
#pragma once

#include <mutex>

namespace engine {

class TypesettingTurn {
public:
    TypesettingTurn();

private:
    std::unique_lock<std::mutex> turn_;
};

}  // namespace engine
