// The sprite as a surface: scratched free, traced with a trail, filled with colour.
#include "common/AppProfiler.h"
#include "common/AudioManager.h"
#include "common/Url.h"
#include "common/Utilities.h"
#include "controls/interactive/ColorPicker.h"
#include "controls/interactive/SpriteScratchUtils.h"
#include "controls/ui/DomUtils.h"
#include "quiz/framework/AttributeQuizBaseSprite.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

// Tells the profiler how long an operation on the pixels takes.
class Profiled {
public:
    // Has to be a named local: the destructor sends the closing mark, so an unnamed temporary
    // would end the measurement before the work begins.
    explicit Profiled(const std::string& operation) : name_("AttributeQuizBaseSprite::" + operation) {
        AppProfiler::getInstance()->markS(name_);
    }
    ~Profiled() { AppProfiler::getInstance()->markE(name_); }

private:
    std::string name_;
};

// Rounds down, so 2 of 3 gives 66, and an empty whole gives 0 instead of a division by zero.
unsigned percent(unsigned part, unsigned whole) {
    return whole == 0 ? 0 : part * 100 / whole;
}

// Stretches the texture to the given size, since the image may have more or fewer pixels than the
// sprite has points.
Sprite* likeness(const Image* image, Size size) {
    Sprite* sprite = Sprite::create(Texture::fromImage(image));
    sprite->setContentSize(size);
    return sprite;
}

// The picture of a described sprite: what it names as its scratch layer, else how it looks.
Image* imageOfDescription(const std::string& uri) {
    const std::string layer = Url(uri).getParam("scratchLayerFileUri");
    if (!layer.empty()) return Image::fromFile(Utilities::getRealWorldObjectUriFromObjId(layer));
    PotpourriSprite* picture = PotpourriSprite::create(uri);
    const Size size = picture->contentSize();
    // A picture under one point wide or high would make an empty target; getImageData puts a blank
    // pixel in place of the null.
    if (size.width < 1 || size.height < 1) return nullptr;
    RenderTarget* target = RenderTarget::create(int(size.width), int(size.height));
    picture->setPosition(size.center());
    target->stamp(picture);
    return target->toImage();
}

}  // namespace

// --- pixels

Image* AttributeQuizBaseSprite::getImageData() {
    // Read once and kept. Shadows and fills write into this same image, so later callers see their
    // changes.
    if (!image_) {
        image_ =
            PotpourriSprite::isPotpourriSprite(filePath) ? imageOfDescription(filePath) : Image::fromFile(filePath);
        if (!image_) image_ = Image::create(1, 1);  // nothing to be seen, and nothing to be counted
    }
    return image_;
}

Image* AttributeQuizBaseSprite::getOriginalImageData() {
    if (!originalImage_) originalImage_ = Image::fromFile(filePath);
    return originalImage_;
}

// Four bytes make a pixel and the last is its alpha: pixel 1 is judged by byte 7. A half
// transparent pixel counts as a whole one.
int AttributeQuizBaseSprite::getNonAlphaPixels(const Image* image) {
    int count = 0;
    for (int i = 0; i < image->width() * image->height(); ++i) count += image->data()[i * 4 + 3] != 0;
    return count;
}

// Turns a point of the sprite, with y going up, into an image pixel, with y going down. In a
// sprite of 100 by 50 with an image 200 wide, (10, 40) becomes (20, 20). The result is not
// clamped: y = 0 gives the row just below the last, so callers have to check the range.
Point AttributeQuizBaseSprite::imagePixel(Point own) {
    if (contentSize().width <= 0) return {-1, -1};
    const float scale = float(getImageData()->width()) / contentSize().width;
    return {std::floor(scale * own.x), std::floor(scale * (contentSize().height - own.y))};
}

std::vector<Point> AttributeQuizBaseSprite::generateBoundaryPath(Point origin) {
    const Profiled profiled("generateBoundaryPath");
    Image* image = getImageData();
    // A picture without a transparent pixel gets no path.
    if (getNonAlphaPixels(image) == image->width() * image->height()) return {};
    std::vector<Point> path;
    // Measured against the bounding box, not the content size as in imagePixel, so the path fits
    // the sprite as it is scaled on its parent.
    const float scale = float(image->width()) / boundingBox().width;
    for (auto [x, y] : SpriteScratchUtils(image).generateBoundaryPath()) {
        // Flips y, then shrinks to points: with an image 120 high and a scale of 2, pixel (50, 20)
        // lands at (25, 50) from the origin.
        path.push_back(origin + Point{float(x), float(image->height() - y)} / scale);
    }
    return path;
}

// --- what is drawn over the picture

void AttributeQuizBaseSprite::setUpCanvasAndBrush() {
    // A second call keeps the canvas with what is drawn on it, and the brush with its colour and
    // scale.
    if (canvas_) return;
    canvas_ = RenderTarget::create(int(contentSize().width), int(contentSize().height));
    canvas_->setPosition(contentSize().center());
    DomUtils::setSelector(canvas_, "overlayCanvas");
    add(canvas_, 4000);
    brush_ = Utilities::createSprite("common/chrome/quiz/scratcher.png");
    // This blend adds nothing of the brush and multiplies what is on the canvas by one minus the
    // brush's alpha, so stamping rubs the cover away. Otherwise the brush paints, in cyan until
    // traceIt finds a picked colour.
    if (isScratchable)
        brush_->setBlend({BlendFactor::Zero, BlendFactor::OneMinusSourceAlpha});
    else
        brush_->setColor(Utilities::parseHexColor(ColorPicker::CYAN));
}

void AttributeQuizBaseSprite::drawOver(Sprite* cover) {
    cover->setPosition(contentSize().center());
    canvas_->stamp(cover);
}

void AttributeQuizBaseSprite::transformToGreyScale() {
    const Profiled profiled("transformToGreyScale");
    // Comes first because drawOver stamps onto the canvas made here.
    setUpCanvasAndBrush();
    scratchedCount_ = extraScratchCells_ = 0;
    scratchedCells_.clear();
    const Image* image = getImageData();
    // calculateScratchPercentage derives the number of cells to be scratched from this count.
    opaquePixelCount_ = getNonAlphaPixels(image);
    Sprite* cover =
        greyOverlayImage.empty() ? likeness(image, contentSize()) : Utilities::createSprite(greyOverlayImage);
    cover->setShader(Shader::fromFile("shader/efx_gray.fsh"));
    drawOver(cover);
}

void AttributeQuizBaseSprite::transformToShadow(Color4 color) {
    const Profiled profiled("transformToShadow");
    setUpCanvasAndBrush();
    scratchedCount_ = 0;
    scratchedCells_.clear();
    // Recolours the shared image in place, which is why the cover below is made from getImageData
    // again.
    SpriteScratchUtils(getImageData()).transformToShadow(color);
    drawOver(likeness(getImageData(), contentSize()));
}

// From where the finger was to where it is, in the sprite's own space, close enough to leave no gaps.
std::vector<Point> AttributeQuizBaseSprite::lastStroke(const Touch& touch) const {
    constexpr float Spacing = 8;
    const Point to = toLocal(touch.location);
    const Point way = to - toLocal(touch.previousLocation);
    // A way of 20 gives 3 steps, with points at one third, two thirds and the end. The starting
    // point is left out, as the previous stroke ended there. A finger that has not moved still
    // gives one point.
    const int steps = std::max(int(std::ceil(way.length() / Spacing)), 1);
    std::vector<Point> points;
    for (int i = steps - 1; i >= 0; --i) points.push_back(to - way * (float(i) / float(steps)));
    return points;
}

// The canvas covers the content size, so a point of the sprite is also the place on the canvas.
void AttributeQuizBaseSprite::stampBrush(Point own) {
    brush_->setPosition(own);
    canvas_->stamp(brush_);
}

// --- scratching

void AttributeQuizBaseSprite::scratchIt(const Touch& touch) {
    constexpr float CountedStroke = 25;
    if (!canvas_) return;
    for (Point point : lastStroke(touch)) {
        stampBrush(point);
        uncountedScratches_.push_back(point);
    }
    // The cover is rubbed off at once, but cells are counted only when the finger has gone more
    // than 25 since the last count. Moves of 10, 10 and 10 are counted together at the third, and
    // until then getScratchPercentage lags behind.
    uncountedWay_ += touch.delta().length();
    if (uncountedWay_ <= CountedStroke) return;
    // Hands over the collected points and leaves the list empty for the next stretch.
    calculateScratchPercentage(std::exchange(uncountedScratches_, {}));
    uncountedWay_ = 0;
}

// The picture is divided into cells as large as the brush. A touched one counts when anything is drawn
// where the finger was or in the cell's middle.
void AttributeQuizBaseSprite::calculateScratchPercentage(const std::vector<Point>& points) {
    const Image* image = getImageData();
    if (!brush_ || contentSize().width <= 0) return;
    const float scale = float(image->width()) / contentSize().width;
    // Shrinks the brush's size in pixels until whole cells fill the side: 100 pixels at a scale of
    // 2 with a brush of 15 want 30, need 4 cells and get 25 each. The lower limit of 1 keeps the
    // divisions below from dividing by zero.
    auto cellSize = [scale](int whole, float brush) {
        const int wanted = std::max(int(scale * brush), 1);
        return std::max(int(float(whole) / std::ceil(float(whole) / float(wanted))), 1);
    };
    const int width = cellSize(image->width(), brush_->contentSize().width);
    const int height = cellSize(image->height(), brush_->contentSize().height);
    const int columns = image->width() / width, rows = image->height() / height;
    // 5000 opaque pixels in cells of 25 by 20 make 10 expected cells.
    expectedScratchCells_ = unsigned(opaquePixelCount_) / unsigned(width * height);
    // Gives unmarked cells after a reset; at an unchanged size the marks of earlier strokes stay.
    scratchedCells_.resize(std::size_t(columns) * rows);

    for (Point point : points) {
        const Point touched = imagePixel(point);
        // Rounding can leave a strip at the right and bottom that belongs to no cell: 100 pixels
        // in cells of 14 make 7 columns, 98 pixels. Touches there, or outside the picture, go to
        // the nearest cell.
        const int x = std::clamp(int(touched.x), 0, columns * width - 1);
        const int y = std::clamp(int(touched.y), 0, rows * height - 1);
        const int column = x / width, row = y / height;
        // Setting this reaches the list only through the proxy that a std::vector<bool> hands out;
        // with another element type, auto would hold a copy and the mark would be lost.
        auto cell = scratchedCells_[std::size_t(row) * columns + column];
        const bool isDrawnHere = image->pixel(x, y)[3] != 0;
        const bool isDrawnInMiddle = image->pixel(column * width + width / 2, row * height + height / 2)[3] != 0;
        if (cell || (!isDrawnHere && !isDrawnInMiddle)) continue;
        cell = true;
        ++scratchedCount_;
        // A cell at the picture's edge with an empty middle raises the total along with the count.
        // With 10 expected cells, 6 scratched and 2 of them extra, the answer is 6 of 12, or 50.
        if (!isDrawnInMiddle) ++extraScratchCells_;
    }
}

unsigned AttributeQuizBaseSprite::getScratchPercentage() const {
    return percent(scratchedCount_, expectedScratchCells_ + extraScratchCells_);
}

// --- tracing

void AttributeQuizBaseSprite::generateTracePath(Point start) {
    const Profiled profiled("generateTracePath");
    setUpCanvasAndBrush();
    brush_->setScale(0.5f);
    // A new grid carries no traced marks, so the count below starts from 0 with it.
    traceGrid_ = std::make_unique<TraceGrid>(SpriteScratchUtils(getImageData()).generateTracePath());
    traceCellTotal_ = unsigned(std::ranges::count_if(traceGrid_->cells, &TraceGrid::Cell::hasPath));
    // At 0, traceCellsAt accepts a start anywhere on the line.
    tracedCells_ = 0;
    placeTracer(start);
}

void AttributeQuizBaseSprite::placeTracer(Point position) {
    // Made at the first call and only moved afterwards. Its z of 10000 keeps it above the canvas
    // at 4000.
    if (!tracer_) {
        tracer_ = Utilities::createSprite("common/chrome/tricky_maze/tricky_maze_bee_0.png");
        add(tracer_, 10000);
    }
    tracer_->setPosition(position);
}

void AttributeQuizBaseSprite::traceIt(const Touch& touch) {
    const Profiled profiled("traceIt");
    if (!traceGrid_) return;
    ColorPicker* picker = ColorPicker::getInstance();
    // With no colour picked, the brush keeps the one it had.
    if (!picker->noColorSelected()) brush_->setColor(picker->getColor().rgb());
    for (Point point : lastStroke(touch)) {
        // Off the line, or too far ahead of the trail, the tracer stays where it is and nothing is
        // painted.
        if (!traceCellsAt(point)) continue;
        placeTracer(point);
        stampBrush(point);
        logDetail("AttributeQuizBaseSprite::traceIt:visit");
    }
}

// The finger has to begin somewhere on the line and go on next to what is traced already: one that jumps
// ahead leaves no trail.
bool AttributeQuizBaseSprite::traceCellsAt(Point own) {
    constexpr int Reach = 4;  // cells
    // Searches the 9 by 9 cells around the given one for a traced cell; the grid answers null
    // outside its edges.
    auto isNextToTrail = [this](int x, int y) {
        for (int i = x - Reach; i <= x + Reach; ++i) {
            for (int j = y - Reach; j <= y + Reach; ++j) {
                const TraceGrid::Cell* cell = traceGrid_->at(i, j);
                if (cell && cell->isTraced) return true;
            }
        }
        return false;
    };
    const Point pixel = imagePixel(own);
    const int column = int(pixel.x) / TraceGrid::CellSize, row = int(pixel.y) / TraceGrid::CellSize;
    bool isOnLine = false;
    // Looking at the neighbouring cells too lets the finger run slightly beside the line.
    for (int x = column - 1; x <= column + 1; ++x) {
        for (int y = row - 1; y <= row + 1; ++y) {
            TraceGrid::Cell* cell = traceGrid_->at(x, y);
            if (!cell || !cell->hasPath || (tracedCells_ > 0 && !isNextToTrail(x, y))) continue;
            isOnLine = true;
            // A cell is counted once, but going back over it still answers true, so the tracer
            // follows the finger back.
            if (!std::exchange(cell->isTraced, true)) ++tracedCells_;
        }
    }
    return isOnLine;
}

unsigned AttributeQuizBaseSprite::getTracePercentage() const {
    return percent(tracedCells_, traceCellTotal_);
}

// --- filling

void AttributeQuizBaseSprite::markConnectingPoints(const std::vector<FloodFillCoordSchema>& targets) {
    hasFillTargets_ = true;
    filledCount_ = lastFillPercent_ = 0;
    fillTargets.clear();
    remainingFillColors_.clear();
    for (const FloodFillCoordSchema& target : targets) {
        const Point pixel = imagePixel(toLocal({float(target.x), float(target.y)}));
        fillTargets.push_back({int(pixel.x), int(pixel.y), target.color});
        remainingFillColors_.push_back(target.color);
    }
}

void AttributeQuizBaseSprite::floodFill(Point location) {
    const Profiled profiled("floodFill");
    ColorPicker* picker = ColorPicker::getInstance();
    // A picked colour is required in the modes that fill in turn as well, although they paint with
    // the next target's colour.
    if (picker->noColorSelected() || !hasFillTargets_) return;
    const Point pixel = imagePixel(toLocal(location));
    const Coordinate seed{int(pixel.x), int(pixel.y)};
    SpriteFillUtils filler(getImageData());
    filler.fillMode = fillMode;

    bool isFilled = false;
    if (fillMode == FillInTurn || fillMode == FillInTurnToo) {
        // A region that has its colour keeps it, and uses up no target.
        if (remainingFillColors_.empty() || !filler.isWhite(seed)) return;
        const Color4 color = remainingFillColors_.front();
        remainingFillColors_.erase(remainingFillColors_.begin());
        isFilled = filler.floodFillWithCoordinates(seed, color);
        AudioManager::getInstance()->playAudioFromId(ColorPicker::getColorName(Utilities::color4bToHex(color)));
    } else if (fillMode == FillNothing || fillMode == FillFreely) {
        // White colours nothing, and a region that it wipes is to be coloured again.
        const bool wasWhite = filler.isWhite(seed);
        // Checking the seed after the fill keeps a white one from counting. Wiping one of 3 filled
        // regions out of 4 targets takes the percentage from 75 to 50.
        isFilled = filler.floodFillWithCoordinates(seed, picker->getColor()) && !filler.isWhite(seed);
        if (!wasWhite && filler.isWhite(seed) && filledCount_ > 0) --filledCount_;
    }
    if (isFilled) {
        ++filledCount_;
        // The sparkle is added to the parent, so its place is worked out in the parent's space.
        const Point place = parent()->toLocal(location);
        parent()->add(DomUtils::createSparkleAtPosition(place.x, place.y), Topmost);
    }
    // The fill changes the image's pixels only; the sprite shows them once it has a texture made
    // from them.
    if (Texture* texture = Texture::fromImage(getImageData())) initWithTexture(texture);
}

unsigned AttributeQuizBaseSprite::getFillPercentage() const {
    return percent(filledCount_, unsigned(fillTargets.size()));
}

// Compares with the percentage at the last call and stores the new one, so asking changes the
// answer: with 4 targets and the first filled, 0 becomes 25 and gives true, and asking again gives
// false.
bool AttributeQuizBaseSprite::isSuccessfulFill() {
    const unsigned before = std::exchange(lastFillPercent_, getFillPercentage());
    return lastFillPercent_ != before;
}

// --- masks

AttributeQuizBaseSprite* AttributeQuizBaseSprite::maskedSpriteWithSprite(Sprite* source, Sprite* mask, Point offset) {
    const Size size = mask->contentSize();
    // Both sprites are moved and reblended for the drawing, so their places and blends are saved
    // here and put back afterwards.
    const Point sourcePlace = source->position(), maskPlace = mask->position();
    // Brings the point of the source that lies at the offset from its lower left corner to the
    // mask's middle: with a mask of 50 by 50, offset (40, 30) lands at (25, 25).
    source->setPosition(source->contentSize().center() + size.center() - offset);
    mask->setPosition(size.center());
    const Blend sourceBlend = source->blend(), maskBlend = mask->blend();
    // The mask goes in first and unblended, alpha included. The source then replaces it,
    // multiplied by the alpha found there, so it shows only where the mask is opaque. Stamped the
    // other way round, there would be no mask to read.
    mask->setBlend({BlendFactor::One, BlendFactor::Zero});
    source->setBlend({BlendFactor::DestinationAlpha, BlendFactor::Zero});
    RenderTarget* target = RenderTarget::create(int(size.width), int(size.height));
    target->stamp(mask);
    target->stamp(source);
    source->setBlend(sourceBlend);
    mask->setBlend(maskBlend);
    source->setPosition(sourcePlace);
    mask->setPosition(maskPlace);

    AttributeQuizBaseSprite* masked = create();
    masked->initWithTexture(target->texture());
    masked->setFlippedY(true);
    masked->setPosition(maskPlace);
    return masked;
}

}  // namespace WhApp::Quiz
