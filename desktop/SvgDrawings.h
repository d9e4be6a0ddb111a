// Our drawings in content/drawings/: SVG with the palette's colours and a few short forms for variants, parts,
// movement and reuse (content/pictures/README.md). They are turned into plain SVG here, which librsvg draws.
#pragma once

#include "desktop/Canvas.h"
#include "desktop/Film.h"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace desktop {

// Stands alone: whatever it took from other files is in its text.
struct PlainSvg {
    std::string text;
    double width = 0, height = 0;  // in points
};

struct SvgFile;

// Each file is read once. All of these throw a PictureFault when a file or an order has a slip.
class SvgDrawings {
public:
    explicit SvgDrawings(std::string folder);
    ~SvgDrawings();

    // `order`: a drawing's name and its words, "truck blue only=wheel". `lineArt`: in black and white, to colour in.
    PlainSvg compose(const std::string& order, Frame frame, bool lineArt);
    // Orders that show what a file has: each of its drawings, alone and with each word that it knows.
    std::vector<std::string> ordersOf(const std::string& name);
    const SvgFile& file(const std::string& name);
    // The drawing in things/ that takes an emoji's place: "apple" → "things/fruit#red_apple". Empty when there is none.
    std::string thingFor(std::string_view words);
    bool hasMainColor(const std::string& drawing);

private:
    void findThings();

    std::string folder_, houseStyle_;
    std::map<std::string, std::unique_ptr<SvgFile>> files_;
    std::map<std::string, Box> partBoxes_;  // by order
    // Read when the first is asked for. The names of the emoji take long to read, and are seldom needed.
    std::optional<std::map<std::string, std::string>> things_;
    std::map<std::string, std::string> thingsByEmoji_;
};

// Into the canvas's box.
void drawSvg(Canvas& canvas, const PlainSvg& svg);

}  // namespace desktop
