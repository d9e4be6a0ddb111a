// A file of content/drawings/ as it was read, and the making of plain SVG from it.
#pragma once

#include "desktop/SvgDrawings.h"

#include <tinyxml2.h>

#include <set>

namespace desktop {

struct SvgFile {
    std::string name;
    tinyxml2::XMLDocument document;
    std::map<std::string, const tinyxml2::XMLElement*> ids;
    std::set<std::string> words;  // that its elements wait for

    // The element of this id, or the root for none.
    const tinyxml2::XMLElement& find(const std::string& id) const;
    [[noreturn]] void fail(const tinyxml2::XMLElement& element, const std::string& why) const;
};

// A drawing's elements in plain SVG, and the box that they are meant for.
struct ComposedSvg {
    std::string body;
    Box box;
    std::string fit;                 // SVG's preserveAspectRatio
    bool isPart = false;             // then the box is that of the whole, and has yet to be cropped
    std::vector<std::string> parts;  // the ids that lie in no other part, from back to front
};

ComposedSvg composeSvg(SvgDrawings& drawings, const std::string& order, Frame frame, bool lineArt);

// Split at white space, or at another sign.
std::vector<std::string> split(std::string_view text, std::string_view separators = " \t\n");
std::string attributeOf(const tinyxml2::XMLElement& element, const char* name);  // empty when it has none
std::string numbersAsText(std::initializer_list<double> numbers);

}  // namespace desktop
