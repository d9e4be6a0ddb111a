/*
 * Keeps the list of all stickers and the ids of the earned ones in the user settings, as one JSON
 * text. Reading methods begin by fetching the database, and marking a sticker as earned writes the
 * whole of it back. The first time, it is filled from a file that comes with the app. A sticker
 * counts as earned when its id is in earnedStickers, whose order is the order of earning.
 */
#include "quiz/framework/rewards/StickersDatabaseManager.h"

#include "common/AppManager.h"
#include "services/DataController.h"
#include "storage/DataStore.h"

#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

namespace WhApp::Quiz {

// Prefers the stored database and falls back to the file when there is none to be had.
std::shared_ptr<StickersDatabaseSchema> StickersDatabaseManager::database() const {
    DataStore* store = AppManager::userSettings();
    if (auto stored = store->getObject<StickersDatabaseSchema>(DatabaseKey, deserializeStickersSetJsonFromCache))
        return stored;
    const auto seed = loadStickersJson();
    // Copied because the loaded one is const, while callers such as markStickerAsEarned change
    // what they get.
    auto database = seed ? std::make_shared<StickersDatabaseSchema>(*seed) : std::make_shared<StickersDatabaseSchema>();
    if (seed) store->setObject<StickersDatabaseSchema>(DatabaseKey, database, serializeStrickersList);
    return database;
}

std::shared_ptr<const StickersDatabaseSchema> StickersDatabaseManager::loadStickersJson() {
    return DataController::getInstance()->Request({.localPath = std::string(SeedFile), .noCache = true},
                                                  deserializeStickersSetJsonFromFile);
}

// Reads the file and, by way of the cache version, the stored text. Both must keep to the keys
// that serializeStrickersList writes.
StickersDatabaseSchema StickersDatabaseManager::deserializeStickersSetJsonFromFile(const JsonDictionary& json) {
    StickersDatabaseSchema database;
    database.earnedStickers = json.getStrings("earnedStickers");
    for (const JsonDictionary& item : json.getItems("stickersList"))
        database.stickersList.push_back(
            {item.getItemStringValue("id"), item.getItemStringValue("path"), item.getItemBoolvalue("isEarned")});
    return database;
}

std::shared_ptr<StickersDatabaseSchema> StickersDatabaseManager::deserializeStickersSetJsonFromCache(
    const std::string& text) {
    JsonDictionary json;
    // Null tells unreadable text apart from a database that is merely empty.
    if (!json.initWithDescription(text)) return nullptr;
    return std::make_shared<StickersDatabaseSchema>(deserializeStickersSetJsonFromFile(json));
}

// The names and the nesting have to match deserializeStickersSetJsonFromFile, or the child's
// stickers would be lost at the next reading. The ids are written in their order, on which the
// album's pages depend.
std::string StickersDatabaseManager::serializeStrickersList(const StickersDatabaseSchema& database) {
    rapidjson::StringBuffer text;
    rapidjson::Writer writer(text);
    writer.StartObject();
    writer.Key("earnedStickers");
    writer.StartArray();
    for (const std::string& id : database.earnedStickers) writer.String(id.c_str());
    writer.EndArray();
    writer.Key("stickersList");
    writer.StartArray();
    for (const StickerV2MetaSchema& sticker : database.stickersList) {
        writer.StartObject();
        writer.Key("id");
        writer.String(sticker.id.c_str());
        writer.Key("path");
        writer.String(sticker.path.c_str());
        writer.Key("isEarned");
        writer.Bool(sticker.isEarned);
        writer.EndObject();
    }
    writer.EndArray();
    writer.EndObject();
    return text.GetString();
}

bool StickersDatabaseManager::isStickerAlreadyEarned(std::string_view stickerId) const {
    const auto all = database();
    return std::find(all->earnedStickers.begin(), all->earnedStickers.end(), stickerId) != all->earnedStickers.end();
}

// Filters a copy and leaves the database as it is. The remaining stickers keep the order of the
// list.
std::vector<StickerV2MetaSchema> StickersDatabaseManager::availableStickers() const {
    const auto all = database();
    std::vector<StickerV2MetaSchema> available = all->stickersList;
    std::erase_if(available, [&](const auto& sticker) { return std::ranges::count(all->earnedStickers, sticker.id); });
    return available;
}

int StickersDatabaseManager::getAvailableStickersCount() const {
    return int(availableStickers().size());
}

// Takes the first ones in list order, so the same stickers are offered until one of them is
// earned. With two left and a count of 3 it returns two.
std::vector<StickerV2MetaSchema> StickersDatabaseManager::getStickersForSelection(int count) const {
    auto available = availableStickers();
    if (available.size() > std::size_t(count)) available.resize(std::size_t(count));
    return available;
}

// Adds the id without looking for it first; the board passes ids from getStickersForSelection,
// which leaves out the earned ones. The result is that of the storing.
bool StickersDatabaseManager::markStickerAsEarned(const std::string& stickerId) {
    const auto all = database();
    all->earnedStickers.push_back(stickerId);
    return AppManager::userSettings()->setObject<StickersDatabaseSchema>(DatabaseKey, all, serializeStrickersList);
}

std::vector<StickerV2MetaSchema> StickersDatabaseManager::getEarnedStickers(std::size_t start,
                                                                            std::size_t count) const {
    const auto all = database();
    const auto& ids = all->earnedStickers;
    std::vector<StickerV2MetaSchema> stickers;
    // The end is cut to the number of ids: with 23 earned, a start of 20 and a count of 10 give 20
    // to 22. A start beyond the end gives an empty list.
    for (std::size_t i = start; i < std::min(start + count, ids.size()); ++i) {
        auto found = std::find_if(all->stickersList.begin(), all->stickersList.end(),
                                  [&](const auto& sticker) { return sticker.id == ids[i]; });
        // An id that is no longer in the list is skipped, so the result can be shorter than the
        // range.
        if (found != all->stickersList.end()) stickers.push_back(*found);
    }
    return stickers;
}

}  // namespace WhApp::Quiz
