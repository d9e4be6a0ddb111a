// What a missing picture shows. A row of content/pictures/*.json:
//
//     "activities/popping_balls/ball_up/ball_u_{0}.png": {"size": 90, "draw": "shape circle coral", "move": "squash"}
//
// content/pictures/README.md tells all that can stand there.
#pragma once

#include "desktop/PictureGuess.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace desktop {

struct PictureLayer {
    std::string draw;         // "emoji red apple", "shape star yellow", "sign home", "text A", "scene sea"
    double x = 0.5, y = 0.5;  // its middle, and its size, as shares of the picture; y from the top
    double width = 1, height = 1;
    double turn = 0;  // degrees, clockwise
    double opacity = 1;
    bool flip = false;
};

struct PictureRow {
    bool absent = false;
    double width = 0, height = 0;  // points; one of them 0: as the drawing is shaped; both: as it comes
    std::vector<PictureLayer> layers;
    std::string move;  // how the frames of a numbered picture differ
    int frames = 8;    // after how many the movement begins again
};

// The row that answers a path, with its blanks filled in.
struct PictureAnswer {
    PictureRow row;
    int frame = 0;
    bool guessed = false;
};

class PictureRows {
public:
    void read(const std::string& folder);
    // Also from JSON in memory; false and a log line when it can't be read.
    bool add(std::string_view json, std::string_view source);
    PictureAnswer find(std::string_view path) const;

    std::vector<std::string> drawings() const;  // of all rows, as they stand there

private:
    std::map<std::string, PictureRow, std::less<>> exact_;
    std::vector<std::pair<std::string, PictureRow>> patterns_;  // with {0} and so on
    PictureGuess guess_;
};

}  // namespace desktop
