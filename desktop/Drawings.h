// What can be drawn by name: shapes, buttons' signs and whole sceneries. Each fills the canvas's box in
// the canvas's ink.
#pragma once

#include "desktop/Canvas.h"

#include <string>
#include <string_view>
#include <vector>

namespace desktop {

using Drawing = void (*)(Canvas&);

struct NamedDrawing {
    std::string_view name;
    Drawing draw;
    double width, height;  // in points, where a row names no size
};

// Never destroyed: other threads paint to the very end of the program.
const std::vector<NamedDrawing>& shapes();
const std::vector<NamedDrawing>& signs();  // white line drawings for buttons
const std::vector<NamedDrawing>& sceneries();
const NamedDrawing* findDrawing(const std::vector<NamedDrawing>& drawings, std::string_view name);

}  // namespace desktop
