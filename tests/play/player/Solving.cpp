// Plays attribute quizzes: reads from the layer what is still to be solved, and does that with a finger.
#include "controls/interactive/ColorPicker.h"
#include "controls/interactive/SpriteScratchUtils.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/framework/rewards/ScoreboardLayer.h"
#include "quiz/framework/rewards/StickerBoard2Layer.h"
#include "tests/play/player/Screen.h"

namespace play {
namespace {

using namespace WhApp;
using Piece = AttributeQuizBaseSprite;
using Move = std::function<void()>;  // empty: it can't be made now

constexpr float Patience = 60;  // seconds until a move has to be possible
constexpr float Breath = 0.6f;  // between two moves: a piece has arrived by then
constexpr float Glance = 0.1f;  // between two looks for a move
constexpr int MostMoves = 300;

Point middle(const Node* node) {
    return node->worldBox().center();
}

// A piece without a record gets one shared, empty record, so callers can ask for paths, peers and
// flags without a null check. It is shared by all such pieces and must stay unchanged.
const AttributeSpriteSchema& recordOf(const Piece* piece) {
    static const Ref<AttributeSpriteSchema> none = AttributeSpriteSchema::create();
    const AttributeSpriteSchema* record = AttributeSpriteSchema::of(piece);
    return record ? *record : *none;
}

// Where a pixel of its picture lies on the screen.
Point placeOfPixel(Piece* piece, int x, int y) {
    // Picture rows count from the top and node coordinates from the bottom, hence the subtraction;
    // the half aims at the pixel's middle. With a picture 200 pixels wide shown at 100 by 80, the
    // scale is 0.5 and pixel (10, 20) lies at (5.25, 69.75). One scale serves both directions, so
    // the picture must keep its proportions.
    const float scale = piece->contentSize().width / float(piece->getImageData()->width());
    return piece->toWorld({(float(x) + 0.5f) * scale, piece->contentSize().height - (float(y) + 0.5f) * scale});
}

// Finds moves without making them: rightMove() and wrongMove() only read the quiz and hand back a
// function that moves the finger. That function holds this Solver and places measured at the time
// of the look, so it has to be run at once, while the Solver lives, as makes() does.
class Solver {
public:
    explicit Solver(Player& child) : child_(child), quiz_(child.sees<AttributeBasedQuizLayer>()) {}

    // Gives the first move that is possible now. An empty one means "look again later" rather than
    // "solved", since pieces may be covered, floating or still in the air.
    Move rightMove() const {
        if (!isReady()) return {};
        for (Piece* piece : quiz_->solutionSet)
            if (Move move = solving(piece)) return move;
        // What belongs into a dark hole needn't be a solution itself.
        for (Piece* piece : quiz_->quizSprites) {
            const Piece* hole = holeFor(piece);
            if (!hole || !quiz_->isInSolutionSet(hole)) continue;
            if (Move move = dragging(piece, hole)) return move;
        }
        return {};
    }

    Move wrongMove() const {
        if (!isReady()) return {};
        for (Piece* piece : quiz_->quizSprites)
            if (Move move = failing(piece)) return move;
        return {};
    }

private:
    // Also false when there is no attribute quiz; the other methods use quiz_ without asking
    // again.
    bool isReady() const { return quiz_ && quiz_->touchesEnabled && !quiz_->isProcessingSprite; }

    // The kinds are tried from the special to the plain, as one piece may answer to several: a
    // walker can be draggable too, and has to be moved along its path rather than into a hole.
    // Tapping is what remains.
    Move solving(Piece* piece) const {
        if (!recordOf(piece).pathPoints.empty()) return hopping(piece);
        if (piece->isMatchingSprite) return joining(piece, true);
        if (piece->isScratchable) return grip(piece) ? [=, this] { child_.scribbles(piece); } : Move();
        if (piece->isTraceable) return grip(piece) ? [=, this] { traces(piece); } : Move();
        if (piece->isFillable) return filling(piece);
        if (const Piece* hole = holeFor(piece)) return dragging(piece, hole);
        // A hole is solved by bringing something to it. The empty move here lets rightMove() go on
        // to the pieces that belong into it.
        const bool isDarkHole = !recordOf(piece).targetPositions.empty();
        return isDarkHole || quiz_->isHoleSprite(piece) ? Move() : tapping(piece);
    }

    // Pieces that are done, decorative or there for reference are passed over, so the move is made
    // with a piece still in play.
    Move failing(Piece* piece) const {
        if (piece->isDone || recordOf(piece).isDecorative || recordOf(piece).isReference) return {};
        if (piece->isMatchingSprite) return joining(piece, false);
        if (!piece->isDraggable || !quiz_->isHoleSprite(piece)) {
            // A tap is wrong only if the piece is neither a solution nor the stone a walker should
            // go to next.
            const bool isRight = quiz_->isInSolutionSet(piece) || isNextStone(piece);
            return isRight ? Move() : tapping(piece);
        }
        if (const auto& path = recordOf(piece).pathPoints; !path.empty()) {
            // The next step mirrored at the walker: standing at (100, 50) with the next step at
            // (140, 50), it is dragged to (60, 50).
            const Point away = piece->worldPosition() * 2 - nextStep(piece);
            return grip(piece) ? [=, this] { child_.drags(piece, away); } : Move();
        }
        for (Piece* hole : quiz_->referenceSprites) {
            if (fits(piece, hole)) continue;
            if (Move move = dragging(piece, hole)) return move;
        }
        return {};
    }

    // --- what belongs together

    static bool fits(const Piece* piece, const Piece* hole) {
        return hole == piece->targetNode || std::ranges::count(piece->peerSprites, hole) > 0 ||
               std::ranges::count(recordOf(piece).peerSprites, hole) > 0;
    }

    // Dark holes come first, and one counts as free while its record still has target positions.
    // Only a piece without them falls back on its target and then its peers, skipping those that
    // are done. Null also for a piece that can't be dragged or is done.
    static const Piece* holeFor(const Piece* piece) {
        if (!piece->isDraggable || piece->isDone) return nullptr;
        for (const Piece* hole : recordOf(piece).peerSprites)
            if (!recordOf(hole).targetPositions.empty()) return hole;
        if (recordOf(piece).attributes.contains(AttributeBasedQuizLayer::DarkHoleKey) &&
            !recordOf(piece).peerSprites.empty())
            return nullptr;  // its dark holes are full
        if (piece->targetNode && !piece->targetNode->isDone) return piece->targetNode;
        for (const Piece* hole : piece->peerSprites)
            if (!hole->isDone) return hole;
        return nullptr;
    }

    // The path must not be empty: the callers check that first, as size() - 1 would wrap around.
    // With 4 points, a count of 0 gives point 1, and 3 stays at point 3, the last. The points are
    // in the parent's coordinates, the result in the world's.
    static Point nextStep(const Piece* walker) {
        const AttributeSpriteSchema& record = recordOf(walker);
        const std::size_t next = std::min(std::size_t(record.filledCount) + 1, record.pathPoints.size() - 1);
        return walker->parent()->toWorld(record.pathPoints[next]);
    }

    // A stone is known by its place: its box has to contain the next step of a walker among its
    // peers.
    static bool isNextStone(const Piece* stone) {
        return std::ranges::any_of(recordOf(stone).peerSprites, [&](const Piece* walker) {
            return !recordOf(walker).pathPoints.empty() && stone->worldBox().contains(nextStep(walker));
        });
    }

    // --- where a finger gets hold of it: clear of the edges and the buttons, and if possible of other pieces
    std::optional<Point> grip(Piece* piece) const {
        constexpr float Margin = 12;  // it may float on while the finger is down
        if (!piece->isTouchable || !isSeen(piece)) return std::nullopt;
        const Rect box = piece->worldBox();
        const Rect inner(Margin, Margin, screen().width - 2 * Margin, screen().height - 2 * Margin);
        const Nodes buttons = menuButtons();
        std::optional<Point> shared;
        // The middle is tried first, then 30 % of the size to the sides, up and down. For a box
        // 100 wide that is 0, 30 and -30 from the middle, nine points in all.
        for (const float up : {0.f, 0.3f, -0.3f}) {
            for (const float across : {0.f, 0.3f, -0.3f}) {
                const Point point = box.center() + Point{across * box.width, up * box.height};
                const auto isThere = [&](const Node* other) { return other->worldBox().contains(point); };
                const auto isInTheWay = [&](const Piece* other) {
                    return other != piece && other->isTouchable && !recordOf(other).isDecorative && isThere(other);
                };
                if (!inner.contains(point) || std::ranges::any_of(buttons, isThere)) continue;
                if (std::ranges::none_of(quiz_->quizSprites, isInTheWay)) return point;
                // The first point that only other pieces cover is kept as second best.
                if (!shared) shared = point;
            }
        }
        return piece->hasVelocity() ? std::nullopt : shared;  // what floats will come free
    }

    // --- the moves

    Move tapping(Piece* piece) const {
        const auto point = grip(piece);
        return point ? [=, this] { child_.taps(*point); } : Move();
    }

    // Until the piece's middle lies on the goal, which may move.
    Move dragging(Piece* piece, const std::function<Point()>& goal) const {
        const auto point = grip(piece);
        if (!point || !screen().contains(goal())) return {};
        return [=, this] {
            // Measured before the finger goes down, as the piece moves from then on. Held 30 to
            // the right of its middle, the piece is let go with the finger 30 to the right of the
            // goal.
            const Point offset = *point - middle(piece);
            child_.putsDown(*point);
            child_.movesTo(goal() + offset);
            // The goal may have moved on during the first drag, so it is asked for again and the
            // finger follows within one step.
            child_.movesTo(goal() + offset, Stage::Step);
            child_.lifts();
        };
    }

    Move dragging(Piece* piece, const Piece* hole) const {
        // The drag lasts several steps, and the Ref keeps the hole alive for that long. Its middle
        // is taken anew at each call.
        return dragging(piece, [kept = Ref(const_cast<Piece*>(hole))] { return middle(kept); });
    }

    Move hopping(Piece* walker) const {
        const AttributeSpriteSchema& record = recordOf(walker);
        // Both are in the parent's coordinates. At a count of 0 the walker may stand away from the
        // path; later, more than 1 unit off the point it has reached means the hop isn't over.
        const Point offPath = walker->position() - record.pathPoints[std::size_t(record.filledCount)];
        if (record.filledCount > 0 && offPath.length() > 1) return {};  // still in the air
        // The next step is fixed here: if the count rises during the drag, the goal doesn't jump
        // ahead.
        if (walker->isDraggable) return dragging(walker, [next = nextStep(walker)] { return next; });
        for (Piece* stone : record.peerSprites)
            if (isNextStone(stone)) return tapping(stone);
        return {};
    }

    // Two matching sprites belong together when their records have the same selector. With rightly
    // false a partner with another selector is sought instead. Both ends need a grip, and the
    // stroke runs from one to the other.
    Move joining(Piece* piece, bool rightly) const {
        const auto from = grip(piece);
        for (Piece* other : quiz_->quizSprites) {
            if (!from || other == piece || !other->isMatchingSprite) continue;
            if ((recordOf(other).selector == recordOf(piece).selector) != rightly) continue;
            if (const auto to = grip(other)) return [=, this] { child_.strokes({*from, *to}, 0.3f); };
        }
        return {};
    }

    // Begins at an end of the line, and always goes on where it is nearest to the trail.
    void traces(Piece* piece) const {
        std::vector<std::pair<Point, float>> left;  // with the distance from the trail
        for (const auto& cell : SpriteScratchUtils(piece->getImageData()).generateTracePath().cells)
            if (cell.hasPath) left.emplace_back(placeOfPixel(piece, cell.pixel.x, cell.pixel.y), screen().width);
        // This throws, so front() below has a point to give.
        if (left.empty()) child_.fails(inWords(piece) + " has no line to trace");
        child_.putsDown(left.front().first);
        while (!left.empty()) {
            const auto nearest = std::ranges::min_element(left, {}, &std::pair<Point, float>::second);
            // Copied, because erasing ends the life of what nearest points to.
            const Point point = nearest->first;
            left.erase(nearest);
            child_.movesTo(point, Stage::Step);
            // The distance is to the nearest point visited so far, not to the finger. At the end
            // of one branch, the trail therefore goes on at the fork where another was left. With
            // points at 0, 10 and 20, the last one's distance drops from 20 to 10 once 10 is
            // reached.
            for (auto& [other, distance] : left) distance = std::min(distance, other.distanceTo(point));
        }
        child_.lifts();
    }

    Move filling(Piece* piece) const {
        constexpr int Stride = 3;  // pixels; a place counts when it is white this far around
        // Without a colour the move is to pick the first swatch; the filling itself is found at
        // the next look.
        if (ColorPicker::getInstance()->noColorSelected()) {
            Node* swatch = child_.sees("menuItem");
            return swatch ? [=, this] { child_.taps(swatch); } : Move();
        }
        // Only asks whether the piece can be touched now; the point to tap is sought in the
        // picture below.
        if (!grip(piece)) return {};
        const Image* image = piece->getImageData();
        // All four channels have to be 255, so transparent white doesn't count.
        const auto isWhite = [&](int x, int y) {
            return std::ranges::count(image->pixel(x, y), image->pixel(x, y) + 4, 255) == 4;
        };
        const Nodes buttons = menuButtons();
        // Starting at 3 and ending 3 short keeps the diagonal neighbours inside the picture: at a
        // width of 100, x runs from 3 to 96 and the farthest pixel read is 99.
        for (int y = Stride; y < image->height() - Stride; y += Stride) {
            for (int x = Stride; x < image->width() - Stride; x += Stride) {
                if (!isWhite(x, y) || !isWhite(x - Stride, y - Stride) || !isWhite(x + Stride, y + Stride)) continue;
                const Point point = placeOfPixel(piece, x, y);
                const auto isThere = [&](const Node* button) { return button->worldBox().contains(point); };
                if (screen().contains(point) && std::ranges::none_of(buttons, isThere))
                    return [=, this] { child_.taps(point); };
            }
        }
        return {};
    }

    Player& child_;
    // Keeps the layer alive while a move runs, even if the app takes it off the screen.
    Ref<AttributeBasedQuizLayer> quiz_;
};

// Makes the move as soon as there is one; false when the wait was called off.
bool makes(
    Player& child, Move (Solver::*find)() const, const std::string& what,
    const std::function<bool()>& isCalledOff = [] { return false; }) {
    // The call-off is asked before each look, so no further move is made once it holds.
    for (const float start = child.seconds(); !isCalledOff(); child.waits(Glance)) {
        // Made anew for each look, as the quiz on the screen may have changed since the last.
        const Solver solver(child);
        if (const Move move = (solver.*find)()) {
            move();
            return true;
        }
        // Needed to end the loop: once the app has quit, waits() takes no step, the played time
        // stands still and Patience would never run out.
        if (child.hasLeft()) child.fails("the app has ended");
        if (child.seconds() - start < Patience) continue;
        const auto* quiz = child.sees<AttributeBasedQuizLayer>();
        if (!quiz) child.fails("there is no attribute quiz to play");
        std::string left;
        for (Piece* piece : quiz->solutionSet) left += " " + inWords(piece) + ";";
        child.fails("found no " + what + " to make. Still to be solved:" + (left.empty() ? " nothing" : left));
    }
    return false;
}

}  // namespace

// Nothing calls this wait off, so it either makes a move or fails.
void Player::makesRightMove() {
    makes(*this, &Solver::rightMove, "right move");
}

void Player::makesWrongMove() {
    makes(*this, &Solver::wrongMove, "wrong move");
}

void Player::solves(float secondsForEach) {
    // The end is told by a higher count than at the start, so quizzes finished earlier in the
    // story don't matter.
    const int before = quizzesFinished();
    const auto hasEnded = [&] { return quizzesFinished() > before; };
    // A piece of an earlier move may still be on its way.
    const Ref<AttributeBasedQuizLayer> quiz = sees<AttributeBasedQuizLayer>();
    if (quiz && quiz->getInteractionCount() > 0) waits(Breath);
    // Once the quiz has ended there may be no move left to find; hasEnded then stops the search in
    // place of a failure after 60 seconds.
    for (int moves = 0; makes(*this, &Solver::rightMove, "right move", hasEnded); ++moves) {
        if (moves == MostMoves) fails("the quiz hasn't ended after " + std::to_string(MostMoves) + " right moves");
        // Steps one at a time, so that the pause ends in the very step in which the quiz does.
        for (const float start = seconds(); seconds() - start < secondsForEach && !hasEnded();) step();
    }
}

void Player::waitsForScoreboard(float limit) {
    waitsUntil([this] { return sees(ScoreboardLayer::Selector) || sees<StickerBoard2Layer>(); }, "for the scoreboard",
               limit);
}

}  // namespace play
