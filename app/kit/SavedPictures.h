// The child's coloured versions of pictures, in a folder of the device for each family of screens. A picture counts
// as saved when its file can be read; `keepSafe` tells when to write it.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

class SavedPictures {
public:
    explicit SavedPictures(std::string_view folder) : folder_(folder) {}

    std::string getLocalDir() const;
    std::string createUserImageUri(std::string_view fileName) const;
    // "animals/cat.png" is kept as "cat_user.png": pictures of one name need folders of their own.
    std::string getUserImgFilePath(std::string_view source) const;

    // Each as the child left it, or else the source itself.
    std::string pathToShow(std::string_view source) const;
    Image* getImageData(std::string_view source) const;  // null when neither can be read
    // A write that fails is logged, and leaves the earlier one as it was.
    bool saveImageToDisk(std::string_view source, const Image* coloured) const;

private:
    std::string folder_;
};

}  // namespace WhApp::Controls
