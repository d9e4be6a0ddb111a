// Emoji, found by word through the Unicode annotations, and lettering.
#pragma once

#include "desktop/Canvas.h"

#include <string>
#include <string_view>
#include <vector>

namespace desktop {

// "red apple", "apples" or "dog" → the emoji that this word means most plainly; empty when there is none.
std::string emojiFor(std::string_view words);
std::string emojiName(const std::string& emoji);  // "red apple"

// Width by height of what is visible of an emoji.
double emojiAspect(const std::string& emoji);
// As large as fits into the canvas's box, in its middle.
void drawEmoji(Canvas& canvas, const std::string& emoji);
// The names of the emoji that have this word in their name or among their keywords.
std::vector<std::string> emojiAbout(const std::string& word);

// Text fills the canvas's box; a Line leaves room for tall and hanging letters that it may not have, so that all lines
// in boxes of one height are written equally large. A Shadow has the size and shape of what is Outlined, but open
// holes, or a 4 would be a blot.
enum class Lettering { Plain, Line, Outlined, Shadow, Colourful };
void drawText(Canvas& canvas, const std::string& text, Lettering lettering);

// "red_apple2" → "red", "apple": lower-case words without digits and signs.
std::vector<std::string> wordsOf(std::string_view text);

}  // namespace desktop
