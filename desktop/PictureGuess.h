// Guesses from the words of a path what a picture shows, as a person would.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace desktop {

struct GuessedPicture {
    std::string draw;  // as in a row
    std::string move;
};

class PictureGuess {
public:
    // What a word means: a drawing ("shape star"), a scenery for backgrounds, a sign for buttons, a movement, a
    // role, or "skip". Several meanings are separated by "; ".
    void learn(const std::string& word, std::string meaning) { words_[word] = std::move(meaning); }
    GuessedPicture guess(std::string_view path) const;

private:
    using Words = std::vector<std::string>;

    // What a word, or the first that has one, means in this way: ("scene ", "sea") → "sea". Else empty.
    std::string meaning(std::string_view way, const std::string& word) const;
    std::string first(std::string_view way, const Words& words) const;
    bool plays(std::string_view role, const Words& words) const;
    std::string scenery(std::string_view path, const Words& words) const;
    std::optional<std::string> thing(const Words& words, const std::string& color) const;

    std::map<std::string, std::string, std::less<>> words_;
};

}  // namespace desktop
