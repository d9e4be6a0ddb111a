// For those who draw: which emoji are still shown, because nobody has drawn the thing.
#pragma once

#include <set>
#include <string>

namespace desktop {

// `./run --pictures --emoji`: one line for each, the most used first. Answers the program's exit status.
int listEmoji(const std::string& content);

// The pictures that the catalogues, scenes and quizzes in a folder name.
std::set<std::string> picturesNamedIn(const std::string& folder);

}  // namespace desktop
