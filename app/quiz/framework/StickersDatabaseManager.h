// All stickers of the sticker board, and those the child has earned, kept in the user store.
#pragma once

#include "quiz/framework/StickerSchema.h"

#include <string>
#include <string_view>
#include <vector>

namespace WhApp::Services {
class JsonDictionary;
}

namespace WhApp::Quiz {

// Earned stickers are held as bare ids and the full records sit in the other list, so showing an
// earned sticker takes both.
struct StickersDatabaseSchema {
    std::vector<std::string> earnedStickers;  // ids, in the order earned
    std::vector<StickerV2MetaSchema> stickersList;
};

class StickersDatabaseManager {
public:
    static constexpr std::string_view DatabaseKey = "StickerBoardV2Database";
    static constexpr std::string_view SeedFile = "json/stickerboard_v2/stickers.json";

    static StickersDatabaseManager* getInstance();
    void ensureDatabasePopulated();
    static StickersDatabaseSchema* loadStickersJson();
    static StickersDatabaseSchema* deserializeStickersSetJsonFromFile(JsonDictionary* dictionary);
    static StickersDatabaseSchema* deserializeStickersSetJsonFromCache(const std::string& text);
    static std::string serializeStrickersList(const StickersDatabaseSchema& database);

    // Returned by value: the caller may sort or trim its copy without changing the stored list.
    std::vector<std::string> getEarnedStickersList() const;
    std::vector<StickerV2MetaSchema> getAllStickersList() const;
    bool isStickerAlreadyEarned(std::string_view stickerId) const;
    int getAvailableStickersCount() const;
    std::vector<StickerV2MetaSchema> getStickersForSelection(int count) const;
    void markStickerAsEarned(const std::string& stickerId);
    int getEarnedStickersCount() const;
    // Both arguments are unsigned, so a negative start worked out by a caller wraps round to a
    // huge number instead of staying below zero.
    std::vector<StickerV2MetaSchema> getEarnedStickers(unsigned start, unsigned count) const;

private:
    // Const, yet the reference it returns can be written through, so const on a method that uses
    // it does not protect the lists.
    StickersDatabaseSchema& database() const;
};

}  // namespace WhApp::Quiz
