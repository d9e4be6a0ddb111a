// All stickers of the sticker board, and those the child has earned, kept in the user store.
#pragma once

#include "common/Singleton.h"
#include "quiz/framework/rewards/StickerSchema.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace WhApp::Services {
class JsonDictionary;
}

namespace WhApp::Quiz {

struct StickersDatabaseSchema {
    std::vector<std::string> earnedStickers;  // ids, in the order earned
    std::vector<StickerV2MetaSchema> stickersList;
};

class StickersDatabaseManager : public Singleton<StickersDatabaseManager> {
public:
    static constexpr std::string_view DatabaseKey = "StickerBoardV2Database";
    static constexpr std::string_view SeedFile = "json/stickerboard_v2/stickers.json";

    void ensureDatabasePopulated() const { database(); }
    static std::shared_ptr<const StickersDatabaseSchema> loadStickersJson();  // as shipped; null without the file
    static StickersDatabaseSchema deserializeStickersSetJsonFromFile(const JsonDictionary& json);
    static std::shared_ptr<StickersDatabaseSchema> deserializeStickersSetJsonFromCache(const std::string& text);
    static std::string serializeStrickersList(const StickersDatabaseSchema& database);

    std::vector<std::string> getEarnedStickersList() const { return database()->earnedStickers; }
    std::vector<StickerV2MetaSchema> getAllStickersList() const { return database()->stickersList; }
    bool isStickerAlreadyEarned(std::string_view stickerId) const;
    int getAvailableStickersCount() const;
    std::vector<StickerV2MetaSchema> getStickersForSelection(int count) const;  // the first ones not yet earned
    bool markStickerAsEarned(const std::string& stickerId);
    int getEarnedStickersCount() const { return int(database()->earnedStickers.size()); }
    std::vector<StickerV2MetaSchema> getEarnedStickers(std::size_t start, std::size_t count) const;

private:
    std::vector<StickerV2MetaSchema> availableStickers() const;
    // The one kept by the user store; from the content file at first, and empty without it.
    std::shared_ptr<StickersDatabaseSchema> database() const;
};

}  // namespace WhApp::Quiz
