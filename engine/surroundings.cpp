/*
 * While a page is drawn, `endDrawing` and `joinThings` sort the corners into things, and
 * landscapes are noted apart. `finish` then changes the corners in place, once all is known: it
 * fades or hides things beside the page, then fills the spare quads of the landscapes out to the
 * window's edges. Things lie in `things_` in drawing order without gaps, each beginning at the
 * corner where the one before ends. Most measuring is done in a `Span` along the side where the
 * window has room, so that one code serves tall and wide windows.
 */
#include "engine/surroundings.h"

#include "engine/renderer.h"

#include <algorithm>
#include <array>
#include <limits>

namespace engine {

namespace {

constexpr float AtEdge = 1;  // what ends so near an edge is meant to end there

Rect unionOf(const Rect& a, const Rect& b) {
    const float x = std::min(a.minX(), b.minX()), y = std::min(a.minY(), b.minY());
    return {x, y, std::max(a.maxX(), b.maxX()) - x, std::max(a.maxY(), b.maxY()) - y};
}

// Beyond that side of a quad its picture goes on: mirrored, and drawn out so many times.
void drawOut(const Vertex* quad, Vertex* beyond, Point side, float times) {
    constexpr std::array<std::size_t, 4> Ways[] = {{0, 1, 2, 3}, {1, 0, 3, 2}, {0, 2, 1, 3}, {2, 0, 3, 1}};
    // Each way names two parallel edges of the quad, from one end to the other. The one whose far
    // ends lie furthest towards `side` is taken, which also works for a flipped or turned quad.
    const auto [from, to, otherFrom, otherTo] = std::ranges::max(Ways, {}, [&](const auto& way) {
        const Point end = quad[way[1]].at + quad[way[3]].at;
        return end.x * side.x + end.y * side.y;
    });
    beyond[0] = quad[to];
    beyond[1] = quad[from];
    beyond[2] = quad[otherTo];
    beyond[3] = quad[otherFrom];
    // The new corner keeps the picture position of `from`, so the picture runs backwards from the
    // seam.
    beyond[1].at = quad[to].at + (quad[to].at - quad[from].at) * times;
    beyond[3].at = quad[otherTo].at + (quad[otherTo].at - quad[otherFrom].at) * times;
}

}  // namespace

Rect boxOf(const Vertex* first, std::size_t count) {
    // There must be at least one corner.
    Point low = first->at, high = low;
    for (const Vertex* corner = first; corner != first + count; ++corner) {
        low = {std::min(low.x, corner->at.x), std::min(low.y, corner->at.y)};
        high = {std::max(high.x, corner->at.x), std::max(high.y, corner->at.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

bool Surroundings::Span::reaches(Span other) const {
    // {1, 99} still reaches {0, 100}.
    return from <= other.from + AtEdge && to >= other.to - AtEdge;
}

Surroundings::Span Surroundings::along(const Rect& box) const {
    return isTall() ? Span{box.minY(), box.maxY()} : Span{box.minX(), box.maxX()};
}

Surroundings::Span Surroundings::across(const Rect& box) const {
    return isTall() ? Span{box.minX(), box.maxX()} : Span{box.minY(), box.maxY()};
}

bool Surroundings::isLandscape(const Rect& box) const {
    const auto endsAt = [](float side, float edge) { return std::abs(side - edge) <= AtEdge; };
    // A side panel may be narrow, but it must have the page's height and end at its left or right
    // side.
    const bool isSidePanel =
        box.height >= page_.height - AtEdge && (endsAt(box.minX(), page_.minX()) || endsAt(box.maxX(), page_.maxX()));
    return isSidePanel || box.width >= page_.width / 2 - AtEdge;
}

Rect Surroundings::widened(const Rect& clip) const {
    // With a page from 100 to 500 in a window 600 wide, a clip from 100 to 300 becomes 0 to 300:
    // only the side that ends with the page moves.
    const float left = clip.minX() <= page_.minX() + AtEdge ? 0 : clip.minX();
    const float right = clip.maxX() >= page_.maxX() - AtEdge ? window_.width : clip.maxX();
    const float bottom = clip.minY() <= page_.minY() + AtEdge ? 0 : clip.minY();
    const float top = clip.maxY() >= page_.maxY() - AtEdge ? window_.height : clip.maxY();
    return {left, bottom, right - left, top - bottom};
}

void Surroundings::endDrawing(const Corners& corners) {
    const std::size_t first = things_.empty() ? 0 : things_.back().end;
    // A node that drew nothing adds no thing. If the last thing ends at 8 and there are 16
    // corners, the new one has 8 to 15.
    if (first < corners.size()) things_.push_back({boxOf(&corners[first], corners.size() - first), corners.size()});
}

void Surroundings::joinThings(std::size_t first, const Rect& node) {
    // `first` is the number of things before the node and its children were drawn. A landscape
    // isn't joined, nor what would become one together, as the small things in it would then be
    // judged by its size.
    if (things_.size() < first + 2 || isLandscape(node)) return;
    Thing all = things_[first];
    for (std::size_t i = first + 1; i < things_.size(); ++i) all = {unionOf(all.box, things_[i].box), things_[i].end};
    if (isLandscape(all.box)) return;
    things_.resize(first);
    things_.push_back(all);
}

void Surroundings::finish(Corners& corners) const {
    // Hiding comes first, so that the quads drawn out afterwards copy colours that are already
    // faded.
    hideWhatWaits(corners);
    for (const Landscape& landscape : landscapes_) goOn(corners, landscape);
}

void Surroundings::hideWhatWaits(Corners& corners) const {
    constexpr float Soft = 10;  // so deep in the page a thing is seen in full
    constexpr Point Nowhere{std::numeric_limits<float>::lowest() / 4, 0};
    const auto depthOf = [page = along(page_)](Span place) {
        // The overlap with the page, negative for what lies beside it: with a page from 100 to
        // 500, a place from 480 to 560 is 20 deep and one from 520 to 560 is -20.
        return std::min(place.to, page.to) - std::max(place.from, page.from);
    };
    // What is shorter than `Soft` need only lie within the page with its whole length.
    const auto isDeep = [&](Span place) { return depthOf(place) >= std::min(Soft, place.to - place.from); };
    // To something that is seen in full, as a train's last part does.
    const auto joinsOn = [&](const Rect& box) {
        const auto meet = [](float a, float b) { return std::abs(a - b) <= 5; };
        const Span place = along(box), width = across(box);
        return std::ranges::any_of(things_, [&](const Thing& other) {
            const Span next = along(other.box), nextWidth = across(other.box);
            return isDeep(next) && (meet(place.from, next.to) || meet(place.to, next.from)) &&
                   meet(width.from, nextWidth.from) && meet(width.to, nextWidth.to);
        });
    };
    std::size_t corner = 0;
    for (const Thing& thing : things_) {
        const float depth = depthOf(along(thing.box));
        // In a wide window a landscape is never faded, even beside the page. Other things must at
        // least touch the page and join on to one that is deep in it.
        const bool goesOn = isLandscape(thing.box) ? depth > AtEdge || !isTall() : depth > AtEdge && joinsOn(thing.box);
        const bool isWhole = isDeep(along(thing.box)) || goesOn;
        // `corner` runs on from thing to thing, so it must advance for whole ones too.
        for (; corner < thing.end; ++corner) {
            if (isWhole) continue;
            // At a depth of 5 a value of 200 becomes 100.
            const auto part = [&](int value) { return int(float(value) * std::max(depth / Soft, 0.f)); };
            Vertex& v = corners[corner];
            v.color = {part(v.color.r), part(v.color.g), part(v.color.b), part(v.color.a)};
            // A colour of zero can still leave traces under some blends, so the corners go out of
            // sight as well.
            if (depth <= 0) v.at = Nowhere;
        }
    }
}

void Surroundings::goOn(Corners& corners, const Landscape& landscape) const {
    constexpr float Edge = 10;  // so much of it is drawn out to the window's edge
    const Span row = rowOf(landscape), place = along(landscape.box), page = along(page_), window = along({{}, window_});
    Vertex* quad = &corners[landscape.corner];
    const Point ahead = isTall() ? Point{0, 1} : Point{1, 0};
    // The window begins at 0, so `before` is the room on that side. With 50 of room, an edge of 10
    // and a picture 100 long, the copy is drawn 5 times as long, 500, and the window shows its
    // nearest 50: the picture's last 10, stretched.
    const float edge = std::min(Edge, place.to - place.from), before = place.from, behind = window.to - place.to;
    // Something large that is just leaving doesn't go on: it neither fills the page nor ends with it.
    const bool fills = isTall() || row.reaches(page);
    // A row that fills the page may end anywhere beyond it; another must end within `AtEdge` of
    // the page's side.
    const auto goesOn = [fills](float beyondPage) { return beyondPage >= -AtEdge && (fills || beyondPage <= AtEdge); };
    // Only the outermost picture of a row is drawn out. Each side has its own spare quad, at 4 and
    // at 8 corners after the first.
    if (before > 0 && place.from == row.from && goesOn(page.from - row.from))
        drawOut(quad, quad + 4, -ahead, before / edge);
    if (behind > 0 && place.to == row.to && goesOn(row.to - page.to)) drawOut(quad, quad + 8, ahead, behind / edge);
}

// Pictures that lie side by side are one landscape, of which the last ones go on.
Surroundings::Span Surroundings::rowOf(const Landscape& landscape) const {
    constexpr float Joint = 4;  // neighbours may overlap a little
    Span row = along(landscape.box);
    if (isTall()) return row;
    const Span width = across(landscape.box);
    // Landscapes come in drawing order, not by position, so the search repeats until a pass adds
    // nothing. It ends because each find makes the row longer.
    for (bool grows = true; std::exchange(grows, false);) {
        for (const Landscape& other : landscapes_) {
            const Span place = along(other.box), otherWidth = across(other.box);
            if (!width.reaches(otherWidth) || !otherWidth.reaches(width)) continue;
            // With a row from 0 to 300, a neighbour from 297 to 600 overlaps by 3 and extends it
            // to 600.
            const bool isNext = place.to > row.to && std::abs(place.from - row.to) <= Joint;
            const bool isBefore = place.from < row.from && std::abs(place.to - row.from) <= Joint;
            if (isNext) row.to = place.to;
            if (isBefore) row.from = place.from;
            grows = grows || isNext || isBefore;
        }
    }
    return row;
}

}  // namespace engine
