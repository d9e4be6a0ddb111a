#include "kit/SavedPictures.h"

#include "common/Utilities.h"

namespace WhApp::Controls {

std::string SavedPictures::getLocalDir() const {
    return files().writable() + folder_;
}

std::string SavedPictures::createUserImageUri(std::string_view fileName) const {
    return getLocalDir() + "/" + std::string(fileName);
}

std::string SavedPictures::getUserImgFilePath(std::string_view source) const {
    const std::string_view name = source.substr(source.find_last_of("/\\") + 1);
    return createUserImageUri(Utilities::strRemove(name, ".png") + "_user.png");
}

std::string SavedPictures::pathToShow(std::string_view source) const {
    const std::string saved = getUserImgFilePath(source);
    return files().exists(saved) && textures().get(saved) ? saved : std::string(source);
}

Image* SavedPictures::getImageData(std::string_view source) const {
    const std::string saved = getUserImgFilePath(source);
    Image* image = files().exists(saved) ? Image::fromFile(saved) : nullptr;
    return image ? image : Image::fromFile(source);
}

bool SavedPictures::saveImageToDisk(std::string_view source, const Image* coloured) const {
    const std::string saved = getUserImgFilePath(source);
    if (!coloured || !files().makeFolder(getLocalDir()) || !coloured->save(saved)) {
        log("the coloured picture " + saved + " couldn't be saved");
        return false;
    }
    textures().drop(saved);
    return true;
}

}  // namespace WhApp::Controls
