/*
 * Turns a picture list in JSON into entries and builds the address that opens one of them. The
 * selection page and the colouring page both read their lists here, each from a file of its own.
 */
#include "activities/colouring_book/ColouringBook.h"

#include "kit/Pictures.h"
#include "services/DataController.h"

namespace WhApp::ActivityCommon::ColouringBook {

namespace {

// Entries keep the order of the file. That matters to both callers: the grid shows them in this
// order, and the colouring page falls back on the first.
std::vector<ImageObjectSchema> parseImageListJson(const JsonDictionary& json) {
    std::vector<ImageObjectSchema> images;
    for (const JsonDictionary& item : json.getItems("images"))
        images.push_back({.id = item.getItemStringValue("id"),
                          .imageUri = item.getItemStringValue("imageUri"),
                          .name = item.getItemStringValue("name"),
                          .nextId = item.getItemStringValue("nextId"),
                          .prevId = item.getItemStringValue("prevId"),
                          .isColored = item.getItemBoolvalue("isColored"),
                          .totalEmptyBuckets = item.getItemIntValue("totalEmptyBuckets")});
    return images;
}

}  // namespace

std::vector<ImageObjectSchema> readImages(std::string_view file) {
    // A failed request becomes an empty list, so callers have one case to test for, whether the
    // file couldn't be read or holds no pictures.
    const auto images = DataController::getInstance()->Request({.localPath = std::string(file)}, parseImageListJson);
    return images ? *images : std::vector<ImageObjectSchema>{};
}

std::string uriOfPicture(const std::string& id) {
    return filled("appprotocol://page?id=ActivityPage&name=ColoringActivityLayer&imageId={0}", id);
}

}  // namespace WhApp::ActivityCommon::ColouringBook
