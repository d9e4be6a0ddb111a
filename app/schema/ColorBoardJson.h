// Reads one colour of a colour board from a quiz's description.
#pragma once

#include "schema/ColorBoardSchema.h"
#include "services/JsonDictionary.h"

namespace WhApp::Schema {

// The initializers must stand in the order in which ColorBoardSchema declares its fields, as C++20
// demands. A field left out, such as tintEnabled, keeps its default. Only scale names a fallback
// of its own, 1.
inline ColorBoardSchema parseColorBoardJson(const Services::JsonDictionary& json) {
    return {.colorCode = json.getItemIntValue("colorCode"),
            .colorValue = json.getItemStringValue("colorValue"),
            .src_img = json.getItemStringValue("src_img"),
            .x = json.getItemIntValue("x"),
            .y = json.getItemIntValue("y"),
            .rotation = json.getItemIntValue("rotation"),
            .scale = json.getItemDoubleValue("scale", 1),
            .action = json.getItemStringValue("action")};
}

}  // namespace WhApp::Schema
