// Stickers, the child's rewards.
#pragma once

#include "common/WhApp.h"

#include <string>
#include <vector>

namespace WhApp::Schema {

struct StickerSchema {
    std::string sticker{};  // path of its picture, or its id where it is reported as earned
    std::string bg{};       // path of the picture behind it
    bool isearned = false;
    std::string setName{};
};

struct StickerSetSchema {
    std::string category;  // as shown to the child
    int completeness = 0;
    std::vector<StickerSchema> stickers;  // still to earn
    std::vector<StickerSchema> earnedstickers;
};
using StickerDataSchema = std::vector<StickerSetSchema>;

struct StickerV2MetaSchema {
    std::string id;
    std::string path;
    bool isEarned = false;  // carried only: the list of earned ids decides
};

}  // namespace WhApp::Schema
