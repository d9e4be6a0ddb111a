// The child's coloured versions of pictures, in a folder of the device for each family of screens. A picture counts
// as saved when its file can be read; `keepSafe` tells when to write it.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

class SavedPictures {
public:
    // What the alphabet colouring quiz keeps, and the book of letters shows.
    static constexpr std::string_view AlphabetFolder = "CTOA_cached_images";

    explicit SavedPictures(std::string_view folder) : folder_(folder) {}

    std::string getLocalDir() const;
    std::string createUserImageUri(std::string_view fileName) const;
    // "animals/cat.png" is kept as "cat_user.png", whatever its folder.
    std::string getUserImgFilePath(std::string_view source) const;

    // Each as the child left it, or else the source itself.
    std::string pathToShow(std::string_view source) const;
    Image* getImageData(std::string_view source) const;  // null when neither can be read
    // A write that fails is logged, and leaves the earlier one as it was.
    bool saveImageToDisk(std::string_view source, const Image* coloured) const;

    // Half as large, for pages that show many; without one, as `pathToShow`.
    std::string thumbnailToShow(std::string_view source) const;
    bool saveWithThumbnail(std::string_view source, const Image* coloured) const;

private:
    std::string pathOf(std::string_view source, std::string_view ending) const;
    bool save(const std::string& file, const Image* image) const;

    std::string folder_;
};

}  // namespace WhApp::Controls
