// Fetches users' profile pictures and keeps them as files. They come from the host in the setting
// "facebookPictureServer", or else from the graph service's.
#pragma once

#include "common/Singleton.h"
#include "common/WhApp.h"
#include "engine/http.h"

#include <set>

namespace WhApp::Social {

// Sent with a PhotoLoaderEvent when a picture has arrived.
inline constexpr std::string_view PhotoLoaderLoadedNotification = "PhotoLoaderLoadedNotification";
struct PhotoLoaderEvent {
    std::string userId;
};

// An id that isn't a plain name has no picture.
class PhotoLoader : public Singleton<PhotoLoader> {
public:
    void download(const std::string& userId, int pixels);  // unless it is under way
    bool isDownloading(const std::string& userId) const { return pending_.contains(userId); }
    bool isPhotoExist(const std::string& userId) const;
    Texture* loadTexture(const std::string& userId) const;  // the default picture when there is none

private:
    void httpCallback(const HttpResponse& response);

    std::set<std::string> pending_;
};

}  // namespace WhApp::Social
