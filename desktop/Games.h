// The games that are built, by name: which there are, the URI of each, and whether it has really opened.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace desktop {

// The quizzes, the activities, the pages of the activities' managers and the "ActivityCommon." pages.
std::vector<std::string> gameNames();
bool isQuiz(std::string_view name);

// Empty when no game has this name; a page is also found without its "ActivityCommon.". The parameters are
// the page's: "set_id=ufo_number&scene=3".
std::string uriOfGame(std::string_view name, std::string_view parameters = {});

// Once the app is prepared: what the tiles of the home page, the subjects and the shelves open.
std::vector<std::string> urisOfTiles();
// An activity's URI as its first tile has it, since some need a parameter. Others stay as they are.
std::string uriOnTile(const std::string& uri);

// So long after `openPage`, a page that has nothing to play has given up.
inline constexpr float SecondsToOpen = 0.3f;
// One sentence when the page that this URI asks for isn't the one shown; otherwise, and for a URI that asks
// for no page, empty.
std::string whyNotShown(const std::string& uri);

}  // namespace desktop
