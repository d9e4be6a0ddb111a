// Whose turn it is, from one play to the next, in the child's own store. What comes from there or from a link and is
// out of range counts as the first.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

int indexOrFirst(int index, std::size_t count);
int storedIndex(std::string_view key, std::size_t count);
void storeIndex(std::string_view key, int index);
// Likewise, and the store has it from then on. The very first play begins with `first`.
int resumeIndex(std::string_view key, std::size_t count, int first = 0);

}  // namespace WhApp::Controls
