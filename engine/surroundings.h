// What a window shows beside a page of another shape. What reaches into the page is seen whole, and what waits beside
// it stays hidden. Landscapes go on to the window's edges.
#pragma once

#include "engine/geometry.h"
#include "engine/transform.h"

#include <cstddef>
#include <vector>

namespace engine {

struct Vertex;

class Surroundings {
public:
    using Corners = std::vector<Vertex>;  // four for each quad that was drawn so far

    Surroundings(const Rect& page, Size window) : page_(page), window_(window) {}

    // A landscape is as wide as half the page, or as high as the page and at its side. It needs two more quads right
    // after its own.
    bool isLandscape(const Rect& box) const;
    void addLandscape(const Rect& box, std::size_t firstCorner) { landscapes_.push_back({box, firstCorner}); }
    Rect widened(const Rect& clip) const;  // where it ends with the page

    // A thing is what a node draws with all that it carries, as long as that is no landscape: the eyes beside the page
    // belong to the face that looks into it.
    std::size_t thingCount() const { return things_.size(); }
    void endDrawing(const Corners& corners);  // of one node
    void joinThings(std::size_t first, const Rect& node);

    void finish(Corners& corners) const;  // once all is drawn

private:
    struct Span {
        float from, to;
        bool reaches(Span other) const;
    };
    struct Thing {
        Rect box;
        std::size_t end;  // of its corners, which begin where those of the thing before end
    };
    struct Landscape {
        Rect box;
        std::size_t corner;
    };
    bool isTall() const { return page_.minX() <= 0; }  // the window is, and there is room above and below the page
    Span along(const Rect& box) const;                 // from one side of that room to the other
    Span across(const Rect& box) const;
    void hideWhatWaits(Corners& corners) const;
    void goOn(Corners& corners, const Landscape& landscape) const;
    Span rowOf(const Landscape& landscape) const;

    Rect page_;
    Size window_;
    std::vector<Thing> things_;
    std::vector<Landscape> landscapes_;
};

Rect boxOf(const Vertex* first, std::size_t count);

}  // namespace engine
