// Draws the pictures that the package lacks. Rows in content/pictures/*.json tell what is on them; a
// path without a row is guessed from its words.
#pragma once

#include "desktop/Painter.h"
#include "desktop/PictureRow.h"

#include <mutex>
#include <optional>
#include <set>
#include <string>
#include <string_view>

namespace desktop {

class StandInPictures {
public:
    // `content`: the folder with pictures/ and drawings/; `cache`: where drawn pictures are kept.
    StandInPictures(const std::string& content, std::string cache);

    // The file of the drawn picture, or nothing when a row says that there is none. From any thread. A picture that
    // has no row or can't be drawn is logged as missing content, and something is shown in its place. A new
    // picture is only measured here, and painted on another core: see engine/coming_pictures.h.
    std::optional<std::string> find(std::string_view path, double scale);
    // The file of a model path, when `path` names one and its picture's row has strokes.
    std::optional<std::string> findModel(std::string_view path);
    // A set file of a thing that comes apart, when `path` has such a row.
    std::optional<std::string> findSet(std::string_view path);

private:
    std::string fileOf(const PictureAnswer& answer, std::string_view path, double scale);
    void report(std::string_view path, const std::string& what);

    std::mutex mutex_;
    PictureRows rows_;
    Painter painter_;
    std::string cache_;
    std::set<std::string, std::less<>> reported_;
};

}  // namespace desktop
