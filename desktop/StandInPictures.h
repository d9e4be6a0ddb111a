// Draws the pictures that the package lacks. Rows in content/pictures/*.json tell what is on them; a
// path without a row is guessed from its words.
#pragma once

#include "desktop/Canvas.h"
#include "desktop/PictureRow.h"

#include <memory>
#include <mutex>
#include <optional>
#include <set>
#include <string>
#include <string_view>

namespace desktop {

// Whether a row's drawing ("shape star yellow") names something that can be drawn.
bool canDraw(const std::string& drawing);

// `scale`: pixels for each point.
std::unique_ptr<Canvas> drawPicture(const PictureAnswer& answer, std::string_view path, double scale);

class StandInPictures {
public:
    // `rows`: the folder with the rows; `cache`: where drawn pictures are kept.
    StandInPictures(const std::string& rows, std::string cache);

    // The file of the drawn picture, or nothing when a row says that there is none. From any thread.
    std::optional<std::string> find(std::string_view path, double scale);

private:
    std::mutex mutex_;
    PictureRows rows_;
    std::string cache_;
    std::set<std::string, std::less<>> guessed_;  // logged already
};

}  // namespace desktop
