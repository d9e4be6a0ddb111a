/*
 * Answers a path with a file in the cache: a painted picture, a model made of strokes, or a set of
 * parts. The three public lookups hold one mutex for their whole length, because they share the
 * rows, the painter and the list of reported paths; fileOf() and report() count on it being held.
 * A picture's file is named after its recipe and announced with its size, while the painting is
 * handed to the engine as a job. A PictureFault ends in the log, with a smiley for a picture and
 * nothing for a model or set.
 */
#include "desktop/StandInPictures.h"

#include "desktop/MadeFile.h"
#include "desktop/PartSets.h"
#include "desktop/PictureFault.h"
#include "desktop/Strokes.h"
#include "engine/coming_pictures.h"
#include "engine/files.h"
#include "engine/system.h"

namespace desktop {
namespace {

void logMissing(std::string_view path, const std::string& what) {
    engine::log("Missing content: picture " + std::string(path) + " " + what);
}

}  // namespace

StandInPictures::StandInPictures(const std::string& content, std::string cache)
    : painter_(content + "/drawings"), cache_(std::move(cache)) {
    rows_.read(content + "/pictures");
}

std::optional<std::string> StandInPictures::find(std::string_view path, double scale) {
    std::scoped_lock lock(mutex_);
    const PictureAnswer answer = rows_.find(path);
    if (answer.row.absent) return std::nullopt;
    // A guessed row is only reported; it is drawn like a written one.
    if (answer.guessed) report(path, "has no row");
    try {
        return fileOf(answer, path, scale);
    } catch (const PictureFault& fault) {
        report(path, std::string("can't be drawn: ") + fault.what());
        // The smiley keeps the width and height of the row it replaces.
        PictureRow smiley{.width = answer.row.width, .height = answer.row.height, .layers = {{"shape friendly"}}};
        return fileOf({.row = smiley, .text = "in place of " + answer.text}, path, scale);
    }
}

std::optional<std::string> StandInPictures::findModel(std::string_view path) {
    const std::string picture = pictureOfModel(path);
    if (picture.empty()) return std::nullopt;
    std::scoped_lock lock(mutex_);
    try {
        // The text of the model serves as its own recipe, so a changed model gets another file.
        const std::optional<std::string> model = modelOfStrokes(painter_.drawings(), rows_.find(picture).row);
        if (model) return madeFile(cache_, *model, ".json", [&] { return *model; });
    } catch (const PictureFault& fault) {
        report(picture, std::string("can't be drawn: ") + fault.what());
    }
    return std::nullopt;
}

std::optional<std::string> StandInPictures::findSet(std::string_view path) {
    std::scoped_lock lock(mutex_);
    std::optional<FoundRow> row = rows_.findSet(path);
    if (!row) return std::nullopt;
    try {
        const std::string whole = pictureOfPart(path, WholeOfSet);
        // The key joins the recipe of the whole picture with the text of the row, so a change in
        // either gives a new file. The key is complete before the maker moves the row away.
        return madeFile(cache_, painter_.recipe(rows_.find(whole), whole) + textOf(row->value), ".json",
                        [&] { return makeSetFile(painter_, rows_, path, std::move(*row)); });
    } catch (const PictureFault& fault) {
        report(path, std::string("can't be taken apart: ") + fault.what());
        return std::nullopt;
    }
}

std::string StandInPictures::fileOf(const PictureAnswer& answer, std::string_view path, double scale) {
    // The scale is part of the name: the same picture at 1 and at 2 makes two files.
    const std::string file = fileOfRecipe(cache_, painter_.recipe(answer, path) + "|" + std::to_string(scale), ".qoi");
    // A picture that is already announced or made needs neither a sketch nor a second job.
    if (engine::sizeOfComingPicture(file) || isMade(file)) return file;
    const Sketch sketch = painter_.sketch(answer, path);
    const engine::PixelSize size{Canvas::pixelsOf(sketch.place.width, scale),
                                 Canvas::pixelsOf(sketch.place.height, scale)};
    engine::files().makeFolder(cache_);
    // The job may run after this call has returned, so it holds copies, and the path becomes a
    // string of its own. It logs directly instead of through report(), whose set is guarded by the
    // mutex that the job doesn't hold.
    engine::announcePicture(file, size, [=, path = std::string(path)] {
        try {
            int width = 0, height = 0;
            const auto pixels = sketch.paint(scale).canvas->pixels(width, height);
            engine::files().write(file, packPicture(pixels, width, height));
        } catch (const PictureFault& fault) {
            logMissing(path, std::string("can't be drawn: ") + fault.what());
        }
    });
    return file;
}

void StandInPictures::report(std::string_view path, const std::string& what) {
    // Only the first problem of a path is logged, even if another one turns up later.
    if (reported_.emplace(path).second) logMissing(path, what);
}

}  // namespace desktop
