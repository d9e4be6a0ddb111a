// Characters to trace. One path of a drawing, "strokes print#capital_a" in a picture's row, gives both the picture
// and the model path that the finger is compared with, so the two always agree.
#pragma once

#include "desktop/PictureRow.h"
#include "desktop/SvgDrawings.h"

#include <optional>
#include <string>

namespace desktop {

// The hollow character on its writing lines, with numbered starts and arrows. Throws a PictureFault.
PlainSvg drawStrokes(SvgDrawings& drawings, const std::string& order);

// The picture that a file of json/tracing_data/ belongs to; empty for any other path.
std::string pictureOfModel(std::string_view path);
// That file's text, if the picture's row has strokes. Throws a PictureFault.
std::optional<std::string> modelOfStrokes(SvgDrawings& drawings, const PictureRow& row);

}  // namespace desktop
