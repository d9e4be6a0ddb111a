// The stickers that are left to earn, and those of the child's collection.

#include "common/Utilities.h"
#include "controls/ui/DomUtils.h"
#include "quiz/framework/rewards/StickersDatabaseManager.h"
#include "quiz/framework/session/QuizManager.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"
#include "services/DataController.h"
#include "services/ResourceLoader.h"
#include "storage/KVStore.h"

namespace WhApp::Quiz {

namespace {

// Keeps two lists in step: the earned ids in appScore_.stickers, newest last, and the ids still to
// earn in remainingStickers_. onStickerEarned moves an id from one to the other and stores the
// score, while shareStickersWithAlbum evens out the score and the album when the score is loaded.
// The album data, the reward tiles and the question whether a sticker is due are all worked out
// from these lists. The sticker sets of older versions are read on first use, and their earned
// stickers are turned into ids when an older score is migrated.
constexpr int allStickers = 105;  // then there are no more rewards
// getCurrentStickerSet takes a set with this completeness for full and goes on to the next.
constexpr int olderSetSize = 35;

// Compared with the whole set name. A reward set without a row here is shown with an empty
// category.
constexpr std::pair<std::string_view, std::string_view> categoryTextIds[] = {
    {"sticker_animal_set0", "word_animals"},
    {"sticker_bird_set0", "animal_birds"},
    {"sticker_candy_set0", "word_candies"},
};
// The second part is the piece that goes into the newer set name: bird gives sticker_bird_set0.
constexpr std::pair<std::string_view, std::string_view> olderFolders[] = {
    {"stickers/animals", "animal"},
    {"stickers/birds", "bird"},
    {"stickers/candies", "candy"},
};

}  // namespace

// False means that the id wasn't in the list, whether it is unknown or was already earned. The
// others keep their order, which getFirstNStickers shows.
bool QuizManager::eraseStickerFromRemainingStickers(const std::string& stickerId) {
    auto found = std::find(remainingStickers_.begin(), remainingStickers_.end(), stickerId);
    if (found == remainingStickers_.end()) return false;
    remainingStickers_.erase(found);
    return true;
}

void QuizManager::shareStickersWithAlbum() {
    StickersDatabaseManager* album = StickersDatabaseManager::getInstance();
    const std::vector<std::string> inAlbum = album->getEarnedStickersList();
    // Goes through the stickers that the album knows, so an id that only the score has is kept
    // there without being marked.
    for (const StickerV2MetaSchema& sticker : album->getAllStickersList())
        if (std::ranges::count(appScore_.stickers, sticker.id) && !std::ranges::count(inAlbum, sticker.id))
            album->markStickerAsEarned(sticker.id);
    // Ids from the album go to the end, so the last of them becomes the one that
    // getPrevEarnedSticker shows.
    for (const std::string& id : inAlbum)
        if (!std::ranges::count(appScore_.stickers, id)) appScore_.stickers.push_back(id);
}

// Earned means no longer among the remaining ones. An unknown id therefore counts as earned, and
// so does each id while that list is still empty.
bool QuizManager::isRewardEarned(const std::string& stickerId) const {
    return std::find(remainingStickers_.begin(), remainingStickers_.end(), stickerId) == remainingStickers_.end();
}

StickerDataSchema QuizManager::getStickersData() const {
    const RealWorldTypeSchema* backgrounds = RealWorldObjectMetaInfoStore::getInstance()->getSet("sticker_bg_set0");
    auto anyBackground = [backgrounds] {
        // Without backgrounds the stickers are still listed, with an empty background path.
        if (!backgrounds || backgrounds->objectList.empty()) return std::string();
        return anyOf(backgrounds->objectList)->imageUri;
    };
    StickerDataSchema sets;
    for (const auto& [name, set] : rewardSets_) {
        StickerSetSchema& shown = sets.emplace_back();
        shown.category = getStickerCategoryDisplayText(name);
        for (const RealWorldObjectSchema* object : set->objectList) {
            const bool isEarned = isRewardEarned(object->objectId);
            auto& list = isEarned ? shown.earnedstickers : shown.stickers;
            // The set name goes along with each sticker, since the category of the set holds only
            // the translated text.
            list.push_back({object->imageUri, anyBackground(), isEarned, name});
        }
    }
    return sets;
}

std::string QuizManager::getStickerCategoryDisplayText(std::string_view setName) {
    for (const auto& [name, textId] : categoryTextIds)
        if (name == setName) return ResourceLoader::getInstance()->getLocString(textId);
    return "";
}

std::string QuizManager::getPrevEarnedSticker() const {
    return appScore_.stickers.empty() ? "" : Utilities::getRealWorldObjectUriFromObjId(appScore_.stickers.back());
}

bool QuizManager::isEligibleForSticker() const {
    const int earned = int(appScore_.stickers.size());
    // Runs from 4 with no stickers to 11 with 104. With 30 earned, 30 / 105 * 8 + 4 is about 6.3,
    // so each sixth quiz earns one.
    const int period = int(double(earned) / allStickers * 8 + 4);  // ever rarer
    // The 1 stands for the quiz about to be finished, so ask before updateAppScore counts it. With
    // a period of 6, the answer is yes after 17 quizzes played.
    return earned < allStickers && (appScore_.nQuizPlayed + 1) % period == 0;
}

void QuizManager::onStickerEarned(const StickerSchema& sticker) {
    // The sticker member has to be an id here, as in the tiles of getFirstNStickers;
    // getStickersData puts a picture path there instead. The id is added without a check, so each
    // sticker may be passed only once.
    appScore_.stickers.push_back(sticker.sticker);
    eraseStickerFromRemainingStickers(sticker.sticker);
    // Counted in the loaded sets only; the stored score has no place for it.
    if (StickerSetSchema* set = getCurrentStickerSet()) ++set->completeness;
    pushScoreToDisk();
}

// The count must not be negative, as it becomes a distance from the ends of the two lists.
std::vector<Sprite*> QuizManager::getFirstNStickers(int count) const {
    constexpr std::string_view background = "common/chrome/stickerboard/blue.png";
    constexpr int lockTag = 10004;
    const int earned = int(appScore_.stickers.size()), remaining = int(remainingStickers_.size());
    const int half = count / 2;
    int fromEarned = std::min(half, earned), fromRemaining = std::min(half, remaining);
    // If one side can't fill its half, the other makes up for it. For 10 tiles with 2 earned and
    // 50 remaining, this takes 8 remaining ones; with 60 earned and 3 remaining, the next line
    // takes 7 earned ones.
    if (earned < half && half < remaining) fromRemaining = std::min(count - fromEarned, remaining);
    if (half < earned && fromRemaining < half) fromEarned = std::min(count - fromRemaining, earned);

    std::vector<Sprite*> sprites;
    auto add = [&](const std::string& id, bool isEarned) {
        Sprite* tile = Utilities::createSprite(background);
        tile->setAnchor(0, 0);
        const Point center = tile->contentSize().center();
        Sprite* picture = Utilities::createSprite(Utilities::getRealWorldObjectUriFromObjId(id));
        picture->setPosition(center);
        tile->add(picture, 1);
        if (!isEarned) {
            Sprite* lock = Utilities::createSprite("common/chrome/stickerboard/lockedStickers.png");
            lock->setPosition(center);
            tile->add(lock, 2, lockTag);
        }
        DomUtils::setData(tile, "StickerSchema",
                          std::make_shared<StickerSchema>(id, std::string(background), isEarned, ""));
        sprites.push_back(tile);
    };
    // The most recently earned ones, the oldest of them first. The limits above keep the start
    // within the list.
    std::for_each(appScore_.stickers.end() - fromEarned, appScore_.stickers.end(),
                  [&](const std::string& id) { add(id, true); });
    std::for_each_n(remainingStickers_.begin(), fromRemaining, [&](const std::string& id) { add(id, false); });
    return sprites;
}

StickerSetSchema* QuizManager::getCurrentStickerSet() {
    if (!olderStickerSets_) {
        auto sets =
            DataController::getInstance()->Request({.localPath = std::string(OlderStickersFile)}, parseStickerJson);
        // A failed request is kept as an empty list, so the file isn't asked for again at each
        // call.
        olderStickerSets_ = sets ? *sets : StickerDataSchema{};
    }
    for (StickerSetSchema& set : *olderStickerSets_)
        if (set.completeness < olderSetSize) return &set;
    // When all sets are full, the first one serves again. The pointer leads into
    // olderStickerSets_, so onStickerEarned can count up in place.
    return olderStickerSets_->empty() ? nullptr : &olderStickerSets_->front();
}

// Reads both the shipped file and the text that older versions kept under the same name.
StickerDataSchema QuizManager::parseStickerJson(const JsonDictionary& json) {
    // isEarned is what counts for stickers that don't say it themselves, and depends on the list
    // in which they stand.
    auto parseStickers = [](const JsonDictionary& set, std::string_view key, bool isEarned) {
        std::vector<StickerSchema> stickers;
        for (const JsonDictionary& item : set.getItems(key))
            stickers.push_back({item.getItemStringValue("sticker"), item.getItemStringValue("bg"),
                                item.getItemBoolvalue("isearned", isEarned), ""});
        return stickers;
    };
    StickerDataSchema sets;
    for (const JsonDictionary& item : json.getItems("sets"))
        sets.push_back({item.getItemStringValue("category"), item.getItemIntValue("completeness"),
                        parseStickers(item, "stickers", false), parseStickers(item, "earnedstickers", true)});
    return sets;
}

void QuizManager::migrateStickersFromOlderFormat(AppScore& score) {
    JsonDictionary json;
    // Without readable older sets the score stays as it is.
    if (!json.initWithDescription(KVStore::getInstance()->get(std::string(OlderStickersFile)))) return;
    for (const StickerSetSchema& set : parseStickerJson(json))
        for (const StickerSchema& sticker : set.earnedstickers) {
            // A sticker in the earned list can still say that it isn't earned, and its own word
            // counts.
            if (!sticker.isearned) continue;
            // A path in stickers/animals gives sticker_animal_set0; the id is this name, an
            // underscore and the file name.
            const std::string name =
                Utilities::format("sticker_{0}_set0", getStickerCategoryFromDeprecatePath(sticker.sticker));
            score.stickers.push_back(Utilities::format("{0}_{1}", name, Utilities::getAbsFileName(sticker.sticker)));
        }
}

std::string QuizManager::getStickerCategoryFromDeprecatePath(std::string_view path) {
    // The folder may stand anywhere in the path, so paths with a longer beginning match too.
    for (const auto& [folder, category] : olderFolders)
        if (path.find(folder) != std::string_view::npos) return std::string(category);
    return "";
}

}  // namespace WhApp::Quiz
