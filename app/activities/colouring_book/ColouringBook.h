// What the pages of the colouring book share: its pictures, and where the child's versions are kept.
#pragma once

#include "kit/SavedPictures.h"

namespace WhApp::ActivityCommon {

struct ImageObjectSchema {
    std::string id, imageUri, name;
    std::string nextId, prevId;
    bool isColored = false;
    int totalEmptyBuckets = 0;  // so many fills of white regions finish it
};

namespace ColouringBook {

inline constexpr std::string_view Folder = "activities/coloring_activity/";
inline constexpr std::string_view localFolderName = "cached_images";

std::vector<ImageObjectSchema> readImages(std::string_view file);  // none when it can't be read
std::string uriOfPicture(const std::string& id);

}  // namespace ColouringBook

}  // namespace WhApp::ActivityCommon
