// What a missing picture shows. A row of content/pictures/*.json:
//
//     "activities/popping_balls/ball_up/ball_u_{0}.png": {"size": 90, "draw": "shape circle coral", "move": "squash"}
//
// content/pictures/README.md tells all that can stand there.
#pragma once

#include "desktop/Film.h"
#include "desktop/PictureGuess.h"
#include "desktop/RowFiles.h"

#include <string>
#include <string_view>
#include <vector>

namespace desktop {

// Places and sizes are shares of the picture, from its top left.
struct PictureLayer {
    std::string draw;             // "svg dog sad", "emoji red apple", "shape star yellow", "text A", "scene sea"
    double x = 0.5, y = 0.5;      // its middle
    double toX = 0.5, toY = 0.5;  // and that in the last frame
    double width = 1, height = 1;
    double turn = 0;  // degrees, clockwise
    double opacity = 1;
    bool flip = false;
    bool inside = false;  // shows only on what lies below it
    std::string move;
    double pivotX = 0.5, pivotY = 0.5;  // shares of the layer
};

struct PictureRow {
    bool absent = false;
    double width = 0, height = 0;  // points; one of them 0: as the drawing is shaped; both: as it comes
    std::vector<PictureLayer> layers;
    std::string move;  // how the frames of a numbered picture differ
    std::string cut;
    int firstFrame = 0, frames = 1;
};

// The row that answers a path, with its blanks filled in.
struct PictureAnswer {
    PictureRow row;
    Frame frame;
    bool guessed = false;
    std::string pattern;  // the row's own path
    std::string text;     // all that the row says
    std::string fault;    // why it can't be read
};

class PictureRows {
public:
    // As in RowFiles.
    void read(const std::string& folder);
    bool add(std::string_view json, std::string_view source);
    const std::vector<std::string>& slips() const { return files_.slips(); }

    PictureAnswer find(std::string_view path) const;
    std::optional<FoundRow> findSet(std::string_view path) const;  // see PartSets.h

    // The pictures of a file's rows, or of all: with every name of their tables, and with at most so many frames of
    // a film. Other blanks stay as they are.
    std::vector<std::string> paths(std::string_view source, int mostFrames) const;

private:
    void learnWords();

    RowFiles files_{"picture"};
    PictureGuess guess_;
};

}  // namespace desktop
