// Things that come apart. One row gives a set file and the pictures of its parts, all from one drawing, so that each
// part's place is where it was drawn. content/pictures/README.md tells how such a row is written.
#pragma once

#include "desktop/Painter.h"

#include <string>
#include <string_view>

namespace desktop {

// The pictures of "json/NAME.json" are "NAME/PART.png", and "NAME/whole.png".
inline constexpr std::string_view WholeOfSet = "whole";
bool isSetFile(std::string_view path);
std::string pictureOfPart(std::string_view setFile, std::string_view part);
// The row of such a picture; nothing when no set's row has it.
std::optional<FoundRow> findPartRow(const RowFiles& files, std::string_view picture);

// The text of the set file that has this row. Throws a PictureFault.
std::string makeSetFile(Painter& painter, const PictureRows& rows, std::string_view path, FoundRow row);

}  // namespace desktop
