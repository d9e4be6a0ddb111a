/*
 * Keeps a canvas and a coarse grid in step: a stroke stamps the brush along its way and marks the
 * cells beneath each stamp. Rubbing and painting share this path and differ only in the blend.
 * `percentDone` reads the grid and `percentClear` the pixels, so their answers can differ. Marks
 * are never taken back, not even when `cover` stamps a new picture. The brush is no child of the
 * sheet and is seen only through its stamps.
 */
#include "kit/ScratchCover.h"

#include "common/Utilities.h"

namespace WhApp::Controls {

namespace {
constexpr float CellSize = 2;  // of the grid that counts, in points
// Adds nothing of the brush's colour and keeps what its opacity leaves over: an opaque spot clears
// the canvas, one of 0.25 keeps three quarters.
constexpr Blend Erasing{BlendFactor::Zero, BlendFactor::OneMinusSourceAlpha};
}  // namespace

ScratchCover* ScratchCover::create(Size size) {
    return make<ScratchCover>(size);
}

ScratchCover* ScratchCover::create(std::string_view path) {
    Sprite* picture = Utilities::createSprite(path);
    ScratchCover* sheet = create(picture->contentSize());
    picture->setPosition(picture->contentSize().center());
    sheet->cover(picture);
    return sheet;
}

// The canvas has at least one pixel each way, but the grid may be empty for an empty size. Both
// round up: 101 by 50 points make 51 columns and 25 rows.
ScratchCover::ScratchCover(Size size)
    : canvas_(RenderTarget::create(std::max(1, int(std::ceil(size.width))), std::max(1, int(std::ceil(size.height))))),
      brush_(Utilities::createSprite(RoundBrush)),
      columns_(int(std::ceil(size.width / CellSize))),
      rows_(int(std::ceil(size.height / CellSize))),
      done_(std::size_t(columns_ * rows_)) {
    setContentSize(size);
    setAnchor(0.5f, 0.5f);
    // Half the rounded size, so that the canvas's lower-left corner falls on the sheet's and
    // stamps need no offset.
    canvas_->setPosition(std::ceil(size.width) / 2, std::ceil(size.height) / 2);
    add(canvas_);
}

void ScratchCover::cover(Node* picture) {
    canvas_->stamp(picture);
}

void ScratchCover::rub(Point from, Point to) {
    stroke(from, to, Erasing);
}

void ScratchCover::paint(Point from, Point to) {
    stroke(from, to, {});
}

float ScratchCover::percentDone() const {
    return done_.empty() ? 0 : 100 * float(doneCount_) / float(done_.size());
}

float ScratchCover::percentDone(Rect part) const {
    int cells = 0, done = 0;
    for (int row = 0; row < rows_; ++row) {
        for (int column = 0; column < columns_; ++column) {
            // A cell belongs to the part when its middle does. A part too small to hold a middle
            // counts no cells and answers 0.
            if (!part.contains(Point{float(column) + 0.5f, float(row) + 0.5f} * CellSize)) continue;
            ++cells;
            done += done_[std::size_t(row * columns_ + column)];
        }
    }
    return cells == 0 ? 0 : 100 * float(done) / float(cells);
}

float ScratchCover::percentClear() const {
    const Image* image = canvas_->toImage();
    if (!image) return 100;
    const int pixels = image->width() * image->height();
    int clear = 0;
    // Every fourth byte is the opacity. Only a full zero counts, so a faint rest left by a soft
    // brush is not clear yet.
    for (int i = 0; i < pixels; ++i) clear += image->data()[4 * i + 3] == 0;
    return 100 * float(clear) / float(std::max(pixels, 1));
}

void ScratchCover::stroke(Point from, Point to, Blend blend) {
    const Point start = toLocal(from), way = toLocal(to) - start;
    const Size size = brush_->boundingBox().size();
    const float radius = std::min(size.width, size.height) / 2;
    // Stamps lie at most a third of the radius apart, or one point for tiny brushes, so they
    // overlap: radius 15 and a way of 40 give 40 / 5 = 8. A tap without a way still gets one.
    const int stamps = std::max(1, int(std::ceil(way.length() / std::max(radius / 3, 1.f))));
    // Set for each stroke, since rubbing and painting use the same brush and the last blend would
    // stay on it.
    brush_->setBlend(blend);
    for (int i = 1; i <= stamps; ++i) {
        brush_->setPosition(start + way * (float(i) / float(stamps)));
        canvas_->stamp(brush_);
        mark(brush_->position(), radius);
    }
}

// Looks only at cells around the stamp. The ends are exclusive, so one more cell is added: middle
// 10 and radius 3 give columns 3 to 6. Clamping keeps a stamp beyond the edge from reaching
// outside `done_`.
void ScratchCover::mark(Point center, float radius) {
    auto cell = [](float points, int cells) { return std::clamp(int(points / CellSize), 0, cells); };
    for (int row = cell(center.y - radius, rows_); row < cell(center.y + radius + CellSize, rows_); ++row) {
        for (int column = cell(center.x - radius, columns_); column < cell(center.x + radius + CellSize, columns_);
             ++column) {
            const Point middle = Point{float(column) + 0.5f, float(row) + 0.5f} * CellSize;
            const auto index = std::size_t(row * columns_ + column);
            // Cells already marked are passed over, so `doneCount_` stays equal to the number of
            // marks however often the finger returns.
            if (done_[index] || middle.distanceTo(center) > radius) continue;
            done_[index] = true;
            ++doneCount_;
        }
    }
}

}  // namespace WhApp::Controls
