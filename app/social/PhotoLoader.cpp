/*
 * Downloads profile pictures, stores them as one file per user and loads them as textures. A
 * download goes from the id check through the HTTP request to httpCallback, which stores the
 * picture before it sends the notification, so listeners can load it at once. pending_ holds the
 * ids under way, from the request to its answer.
 */
#include "social/PhotoLoader.h"

#include "services/FileUtils.h"
#include "social/GraphObject.h"
#include "social/platform/RequestPlatform.h"

namespace WhApp::Social {

namespace {

constexpr std::string_view Folder = "facebook-images";
constexpr std::string_view DefaultPicture = "fb-default.png";

// Whatever format the picture has.
std::string fileOf(const std::string& userId) {
    return FileUtils::getDocumentPath(Folder) + "/" + userId + ".png";
}

// What is no picture doesn't replace the one that is there.
bool keepPicture(const std::string& bytes, const std::string& file) {
    FileUtils::createDirectory(Folder);
    // The bytes are tried out under another name, because the image is decoded from a file.
    const std::string trial = file + ".new";
    const bool isPicture = FileUtils::createFile(bytes, trial) && Image::fromFile(trial);
    files().remove(trial);
    return isPicture && FileUtils::createFile(bytes, file);
}

}  // namespace

void PhotoLoader::download(const std::string& userId, int pixels) {
    if (!GraphUser::isPlainId(userId)) return log("No picture is fetched for an id that isn't a plain name");
    std::string base = RequestPlatform::baseUri("facebookPictureServer");
    if (base.empty()) base = RequestPlatform::baseUri();
    if (base.empty()) return log("There is no social network to ask for a picture");
    // Comes after the checks above, so an id that was refused isn't left pending. A second call
    // for the same id ends here.
    if (!pending_.insert(userId).second) return;

    const std::string size = StringUtils::toString(pixels);
    // Nothing is put between base and id, so the base has to bring its own closing slash. The tag
    // carries the id to the answer.
    http().send({.url = base + userId + "/picture?width=" + size + "&height=" + size, .tag = userId},
                [this](const HttpResponse& response) { httpCallback(response); });
}

void PhotoLoader::httpCallback(const HttpResponse& response) {
    PhotoLoaderEvent event{response.tag};
    // Erased before the event goes out and also after a failure, so the picture can be asked for
    // again.
    pending_.erase(event.userId);
    if (response.succeeded && keepPicture(response.body, fileOf(event.userId)))
        events().send(PhotoLoaderLoadedNotification, &event);
    else
        log("The social network sent no picture. " + response.error);
}

bool PhotoLoader::isPhotoExist(const std::string& userId) const {
    return GraphUser::isPlainId(userId) && FileUtils::isFileExist(fileOf(userId));
}

Texture* PhotoLoader::loadTexture(const std::string& userId) const {
    // A file that can't be decoded leads to the default picture as well, just like a missing one.
    const Image* image = isPhotoExist(userId) ? Image::fromFile(fileOf(userId)) : nullptr;
    Texture* texture = image ? Texture::fromImage(image) : nullptr;
    return texture ? texture : textures().get(DefaultPicture);
}

}  // namespace WhApp::Social
