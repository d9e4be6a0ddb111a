// For those who write rows and drawings: many pictures on one sheet, each with its name and size.
#pragma once

#include "desktop/Painter.h"
#include "desktop/PictureRow.h"

#include <string>
#include <vector>

namespace desktop {

// `./run --pictures WHAT... [--shot FILE]`, as content/pictures/README.md tells. Answers the program's exit status.
int showPictures(std::vector<std::string> arguments);

// One of `PictureRows::paths`, with a word or number in its free blanks where the row needs one to be drawn.
std::string withExamples(const std::string& path, const PictureRows& rows, Painter& painter);

}  // namespace desktop
