// For those who make the content: recording a model path, and measuring how near a painting comes to one.
#include "common/Utilities.h"
#include "controls/interactive/TraceableSprite.h"

namespace WhApp::Controls {

namespace {

// Shared by recording and by the thinning of a painting.
constexpr double SamePlace = 0.15;  // points that lie no further apart count as one
constexpr std::string_view TrainingFolder = "training_data/";

}  // namespace

// --- recording

Image* TraceableSprite::getImageData() {
    // Read at the first call and kept, so a later change of imagePath doesn't load another picture
    // here. A failed load is tried again at the next call.
    if (!sourceImage_) sourceImage_ = Image::fromFile(imagePath);
    return sourceImage_;
}

void TraceableSprite::setTrainingActive() {
    trainingCandidates_ = getPointsFromImageTrain(getImageData());
    // Drops the model held so far; calling this again starts the recording anew.
    modelPoints.clear();
    progress_ = {};
    mode_ = Mode::Training;
}

TraceableSprite::Points TraceableSprite::getPointsFromImageTrain(const Image* picture) {
    constexpr int Bright = 200;  // of the red part
    Points pixels;
    // No picture gives an empty list.
    for (int row = 0; picture && row < picture->height(); ++row) {
        for (int column = 0; column < picture->width(); ++column) {
            const std::uint8_t* pixel = picture->pixel(column, row);
            // Rows count from the top but y grows upwards: in a picture 100 high, row 0 becomes y
            // = 100 and row 99 becomes y = 1.
            if (pixel[0] > Bright && pixel[3] != 0) pixels.push_back({float(column), float(picture->height() - row)});
        }
    }
    // From pixels to points: at a content scale of 2, (40, 60) becomes (20, 30).
    return scaleSequenceX(std::move(pixels), 1 / stage().contentScale());
}

// Scales both coordinates, y as well as x.
TraceableSprite::Points TraceableSprite::scaleSequenceX(Points points, float factor) {
    for (Point& point : points) point = point * factor;
    return points;
}

void TraceableSprite::train(Point point) {
    // Among no candidates this is (0, 0): the first touch records that, the rest count as the same
    // place, and finishTraining then refuses the single point.
    const Point snapped = getNearestPointInSequence(point, trainingCandidates_);
    // Compared with the last point alone, so the path may cross or retrace itself.
    if (!modelPoints.empty() && snapped.distanceTo(modelPoints.back()) <= SamePlace) return;
    modelPoints.push_back(snapped);
    // Painted without entering paintedPoints, which holds the child's strokes.
    putColor({snapped});
    sparkleAt(snapped);
}

// Leaves the mode and the model as they are, so recording can go on and be written again.
bool TraceableSprite::finishTraining() {
    if (modelPoints.size() < 2) return false;
    std::vector<std::string> entries;
    for (Point point : modelPoints) {
        entries.push_back(
            Utilities::format(R"({"x": {0}, "y": {1}})", std::to_string(point.x), std::to_string(point.y)));
    }
    // Must come before the file that goes into it. Its result isn't looked at; a failure to write
    // shows in createFile's.
    createDirectory(TrainingFolder);
    const std::string file = std::string(TrainingFolder) + Utilities::getAbsFileName(imagePath) + ".json";
    return FileUtils::createFile(R"({"points":[)" + Utilities::convertStringListToString(entries, ",") + "]}",
                                 FileUtils::getDocumentPath(file));
}

// --- points as colours: twelve bits for each coordinate

Color3 TraceableSprite::getColorFromxy(Point point) {
    const int x = int(point.x), y = int(point.y);
    // Red takes the upper eight bits of x, green the lower four of x and the upper four of y, blue
    // the rest of y. (1000, 600) becomes (62, 130, 88), and back: 62 * 16 + 8 = 1000, 2 * 256 + 88
    // = 600. Fractions are lost.
    return {std::uint8_t(x / 16), std::uint8_t(x % 16 * 16 + y / 256), std::uint8_t(y)};
}

Point TraceableSprite::getxyFromColor(Color3 color) {
    return {float(color.r * 16 + color.g / 16), float(color.g % 16 * 256 + color.b)};
}

TraceableSprite::Points TraceableSprite::getPointsFromImageTest(const Image* picture) {
    Points points;
    for (int column = 0; column < picture->width(); ++column) {
        for (int row = 0; row < picture->height(); ++row) {
            const std::uint8_t* pixel = picture->pixel(column, row);
            const Color3 color{pixel[0], pixel[1], pixel[2]};
            // Black is also the colour of (0, 0), so that point can't be part of a stored model.
            if (color == Color3::Black) return points;
            points.push_back(getxyFromColor(color));
        }
    }
    return points;
}

void TraceableSprite::writePointsInImage(Image* picture) {
    // Four bytes, the last one alpha; the picture must have four bytes a pixel.
    constexpr std::uint8_t PaleBlue[] = {220, 230, 245, 200};
    for (int row = 0; row < picture->height(); ++row) {
        for (int column = 0; column < picture->width(); ++column)
            std::ranges::copy(PaleBlue, picture->pixel(column, row));
    }
}

// --- the distance between two shapes, by dynamic time warping

// The model is tried at many places, so that a good shape counts wherever it was painted.
float TraceableSprite::getDTWCoefficient() {
    // Twelve places across by five up make 60 comparisons, the unshifted model among them.
    constexpr float Step = 25, Leftmost = -150, Rightmost = 125, Lowest = -50, Highest = 50;
    // The thinned list replaces paintedPoints itself. Without thinning, stamps on one spot would
    // give directions that mean nothing.
    paintedPoints = deleteClosePointsInSequence(paintedPoints);
    const Headings drawn = convertToAngleSequence(paintedPoints), model = convertToAngleSequence(modelPoints);
    float best = NothingAlike;
    for (float dy = Lowest; dy <= Highest; dy += Step) {
        for (float dx = Leftmost; dx <= Rightmost; dx += Step) {
            best = std::min(best, computeDTWValue(drawn, shiftSequence(model, dx, dy)));
        }
    }
    return best;
}

TraceableSprite::Points TraceableSprite::deleteClosePointsInSequence(const Points& points) {
    Points kept;
    for (Point point : points) {
        // Compared with the last point kept, so slow creeping isn't lost: of 0, 0.1 and 0.2 along
        // a line, 0 and 0.2 stay.
        if (kept.empty() || point.distanceTo(kept.back()) > SamePlace) kept.push_back(point);
    }
    return kept;
}

TraceableSprite::Headings TraceableSprite::convertToAngleSequence(const Points& points) {
    Headings headings;
    for (Point point : points) {
        // The first point has no way leading to it and gets 0. Tens of degrees keep a turn from
        // outweighing the distance: 90 degrees count like 9 points.
        headings.push_back({point, headings.empty() ? 0 : getAngle(headings.back().place, point) / 10});
    }
    return headings;
}

// Works on its own copy, so the shifts in getDTWCoefficient don't add up. Directions stay the same
// under a shift.
TraceableSprite::Headings TraceableSprite::shiftSequence(Headings headings, float dx, float dy) {
    for (Heading& heading : headings) heading.place += {dx, dy};
    return headings;
}

float TraceableSprite::calculateAngleDistance(Heading a, Heading b) {
    const Point way = a.place - b.place;
    const float turn = a.direction - b.direction;
    // Places 3 and 4 apart with a turn of 120 degrees give sqrt(9 + 16 + 144) = 13.
    return std::sqrt(way.x * way.x + way.y * way.y + turn * turn);
}

// The cheapest way to pair both lists in order. Each row of costs needs only the one before it.
float TraceableSprite::computeDTWValue(const Headings& a, const Headings& b) {
    constexpr float Unreachable = std::numeric_limits<float>::infinity();
    if (a.empty() || b.empty()) return NothingAlike;
    std::vector<float> above(b.size() + 1, Unreachable), row = above;
    // The one free start, which forces the first points of both lists to be paired.
    above[0] = 0;
    for (const Heading& heading : a) {
        // After the first swap this row is the old one with its 0 in front; left there, later
        // points of `a` could start for free.
        row[0] = Unreachable;
        for (std::size_t j = 0; j < b.size(); ++j) {
            // The cheapest way here: both lists move on, `a` alone, or `b` alone. One heading
            // against two at costs 1 and 3 gives 1, then 3 + 1 = 4, and in the end 4 / 3.
            row[j + 1] = calculateAngleDistance(heading, b[j]) + std::min({above[j], above[j + 1], row[j]});
        }
        std::swap(above, row);
    }
    // The swap has left the last row in `above`. Dividing by both lengths keeps long paintings
    // comparable with short ones.
    return above.back() / float(a.size() + b.size());
}

}  // namespace WhApp::Controls
