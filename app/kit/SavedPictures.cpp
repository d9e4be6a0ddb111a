/*
 * Derives the files of a coloured copy and its thumbnail from the source's path, writes them, and
 * chooses what to show. Names are worked out anew on each call by `pathOf`, so reading and writing
 * meet at the same file. Reading falls back from the thumbnail to the full copy and then to the
 * source. Writing goes through `save`, which also drops the cached texture.
 */
#include "kit/SavedPictures.h"

#include "common/Utilities.h"

namespace WhApp::Controls {

namespace {

constexpr std::string_view ThumbnailEnding = "_thumbnail.png";

// Each pixel is the mean of four, of which the more opaque ones count more.
Image* halved(const Image* image) {
    // Never less than one pixel, even for an image one pixel wide. Of an odd width the last column
    // is left out: 5 becomes 2, made of columns 0 to 3.
    Image* half = Image::create(std::max(image->width() / 2, 1), std::max(image->height() / 2, 1));
    for (int y = 0; y < half->height(); ++y) {
        for (int x = 0; x < half->width(); ++x) {
            int sums[4] = {};
            for (auto [dx, dy] : {std::pair(0, 0), {1, 0}, {0, 1}, {1, 1}}) {
                const std::uint8_t* from =
                    image->pixel(std::min(2 * x + dx, image->width() - 1), std::min(2 * y + dy, image->height() - 1));
                // Weighted by opacity, so that clear pixels don't darken an edge. One opaque pixel
                // of 200 beside three clear ones gives 200 * 255 / 255 = 200, with an opacity of
                // 255 / 4 = 63.
                for (int channel = 0; channel < 3; ++channel) sums[channel] += from[channel] * from[3];
                sums[3] += from[3];
            }
            std::uint8_t* to = half->pixel(x, y);
            for (int channel = 0; channel < 3; ++channel)
                to[channel] = std::uint8_t(sums[channel] / std::max(sums[3], 1));
            to[3] = std::uint8_t(sums[3] / 4);
        }
    }
    return half;
}

}  // namespace

std::string SavedPictures::getLocalDir() const {
    return files().writable() + folder_;
}

std::string SavedPictures::createUserImageUri(std::string_view fileName) const {
    return getLocalDir() + "/" + std::string(fileName);
}

std::string SavedPictures::pathOf(std::string_view source, std::string_view ending) const {
    // Without a slash the search answers `npos`, and adding 1 wraps it to 0, so the whole name is
    // kept. As the folder is cut off, sources of the same name in two folders share one copy.
    const std::string_view name = source.substr(source.find_last_of("/\\") + 1);
    return createUserImageUri(Utilities::strRemove(name, ".png") + std::string(ending));
}

std::string SavedPictures::getUserImgFilePath(std::string_view source) const {
    return pathOf(source, "_user.png");
}

std::string SavedPictures::pathToShow(std::string_view source) const {
    const std::string saved = getUserImgFilePath(source);
    // The file must also load as a texture, so a damaged copy gives way to the source.
    return files().exists(saved) && textures().get(saved) ? saved : std::string(source);
}

Image* SavedPictures::getImageData(std::string_view source) const {
    const std::string saved = getUserImgFilePath(source);
    Image* image = files().exists(saved) ? Image::fromFile(saved) : nullptr;
    return image ? image : Image::fromFile(source);
}

std::string SavedPictures::thumbnailToShow(std::string_view source) const {
    const std::string thumbnail = pathOf(source, ThumbnailEnding);
    return files().exists(thumbnail) && textures().get(thumbnail) ? thumbnail : pathToShow(source);
}

bool SavedPictures::saveImageToDisk(std::string_view source, const Image* coloured) const {
    return save(getUserImgFilePath(source), coloured);
}

bool SavedPictures::saveWithThumbnail(std::string_view source, const Image* coloured) const {
    // The order matters: the first save refuses a null image, so `halved` never gets one. False
    // can also mean that only the thumbnail failed and the full copy is written.
    return saveImageToDisk(source, coloured) && save(pathOf(source, ThumbnailEnding), halved(coloured));
}

bool SavedPictures::save(const std::string& file, const Image* image) const {
    if (!image || !files().makeFolder(getLocalDir()) || !image->save(file)) {
        log("the coloured picture " + file + " couldn't be saved");
        return false;
    }
    // The path stays the same when a picture is saved again, so a texture cached under it would go
    // on showing the old colours.
    textures().drop(file);
    return true;
}

}  // namespace WhApp::Controls
