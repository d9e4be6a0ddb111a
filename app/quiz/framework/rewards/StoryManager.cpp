/*
 * Turns finished quizzes into progress along a story of milestones that is read from a content
 * file. Initialize() loads the milestones first and the stored state second, because migrating an
 * older score needs the milestones. onScoreEarnedEvent() then moves the counters in state_
 * forward, saves them, and leaves in hasEarnedSticker_ what isEligibleForReward() goes by until
 * the next quiz. Which stickers the album still lacks follows from AlbumDbKey, a number stored
 * apart from the state and compared with the album's own count.
 */
#include "quiz/framework/rewards/StoryManager.h"

#include "common/AppManager.h"
#include "common/Utilities.h"
#include "platform/DeviceInfoBase.h"
#include "quiz/framework/rewards/StickersDatabaseManager.h"
#include "quiz/framework/session/QuizManager.h"
#include "quiz/framework/session/StoredNumbers.h"
#include "services/ConfigurationBase.h"
#include "services/DataController.h"
#include "storage/DataStore.h"

#include <rapidjson/prettywriter.h>
#include <rapidjson/stringbuffer.h>

namespace WhApp::Services {

namespace {

// In the order in which they are written.
constexpr StoredNumber<StoryStateSchema> stateNumbers[] = {
    {"currMilestoneIdx", &StoryStateSchema::currMilestoneIdx},
    {"currStickerIdx", &StoryStateSchema::currStickerIdx},
    {"pendingQuizCount", &StoryStateSchema::pendingQuizCount},
    {"lastEarnedStickerIdx", &StoryStateSchema::lastEarnedStickerIdx},
    {"lastEarnedStickerMilestoneIdx", &StoryStateSchema::lastEarnedStickerMilestoneIdx},
    {"pendingStars", &StoryStateSchema::pendingStars},
    {"totalGoldCollected", &StoryStateSchema::totalGoldCollected},
};

}  // namespace

void StoryManager::Initialize() {
    hasEarnedSticker_ = false;
    const std::string path = Utilities::format("json/story/{0}.json", AppManager::get()->getDeviceInfo()->getAppName());
    data_ = DataController::getInstance()->Request({.localPath = path, .noCache = true}, parseJson);
    if (!data_ || data_->milestones.empty()) log("no milestones in " + path + "; no stickers can be earned");
    pullStateFromDisk();
}

StoryMetaSchema StoryManager::parseJson(const JsonDictionary& json) {
    StoryMetaSchema story;
    story.id = json.getItemStringValue("id");
    // The value already in the field is passed as the fallback, so a missing key keeps the
    // schema's default, such as 5 stickers to a milestone.
    story.majorversion = json.getItemIntValue("majorversion", story.majorversion);
    story.minorversion = json.getItemIntValue("minorversion", story.minorversion);
    for (const JsonDictionary& item : json.getItems("milestones")) {
        StoryMilestoneSchema& milestone = story.milestones.emplace_back();
        milestone.id = item.getItemStringValue("id");
        milestone.title = item.getItemStringValue("title");
        milestone.goldCoins = item.getItemIntValue("goldCoins", milestone.goldCoins);
        milestone.nStickers = item.getItemIntValue("nStickers", milestone.nStickers);
        milestone.nQuizPerSticker = item.getItemIntValue("nQuizPerSticker", milestone.nQuizPerSticker);
        milestone.minStarPerSticker = item.getItemIntValue("minStarPerSticker", milestone.minStarPerSticker);
    }
    return story;
}

// The pointer leads into data_, so it must not be kept across another Initialize(). A negative
// index, such as the initial -1 of the last earned milestone, gives null as well.
const StoryMilestoneSchema* StoryManager::getMilestoneMetaFromIdx(int index) const {
    return data_ && index >= 0 && index < int(data_->milestones.size()) ? &data_->milestones[std::size_t(index)]
                                                                        : nullptr;
}

// A child who hurries on before it has chosen its sticker loses none: it gets to choose one after each good quiz, until
// it has them all or the album is full.
void StoryManager::onScoreEarnedEvent(const std::string&, int stars, int) {
    hasEarnedSticker_ = false;
    const StoryMilestoneSchema* milestone = getMilestoneMetaFromIdx(state_.currMilestoneIdx);
    // Past the last milestone, or without a story, no star limit applies, so stickers that are
    // still owed can be offered. A return here leaves state and store untouched.
    if (milestone && stars < milestone->minStarPerSticker) return;
    const StickersDatabaseManager* album = StickersDatabaseManager::getInstance();
    DataStore* store = AppManager::userSettings();
    // Places count from 0, so the number of stickers in the album is also the place of the next
    // one. With 2 in the album and 3 stored, places 2 and 3 are owed; with 1 stored, none is.
    const int lastPlace = store->getIntKey(AlbumDbKey, -1), nextPlace = album->getEarnedStickersCount();
    hasEarnedSticker_ = lastPlace >= nextPlace && album->getAvailableStickersCount() > 0;
    if (!milestone) return;

    // With 3 quizzes to a sticker the count goes to 1, then 2, and the third quiz earns the
    // sticker and starts again from 0.
    if (++state_.pendingQuizCount >= milestone->nQuizPerSticker) {
        hasEarnedSticker_ = true;
        // The album's count wins where it has overtaken the stored place. With 4 stickers in the
        // album and nothing stored this gives max(0, 4) = 4, so the new sticker is owed; a plain 0
        // would count as already there.
        store->setKey(AlbumDbKey, Utilities::itos(std::max(lastPlace + 1, nextPlace)));
        state_.pendingQuizCount = 0;
        // Noted before the counters move on: completing the first milestone of 5 leaves 0 and 4
        // here, while the current pair is already 1 and 0. The story page finds the last ring by
        // this pair.
        state_.lastEarnedStickerMilestoneIdx = state_.currMilestoneIdx;
        state_.lastEarnedStickerIdx = state_.currStickerIdx;
        if (++state_.currStickerIdx >= milestone->nStickers) {
            ++state_.currMilestoneIdx;
            state_.currStickerIdx = 0;
            state_.totalGoldCollected += milestone->goldCoins;
        }
    }
    pushStateToDisk();
}

bool StoryManager::isEligibleForReward() const {
    // The switch holds back the reward but not the progress, which onScoreEarnedEvent() counts
    // regardless.
    return hasEarnedSticker_ && config()->isStoryEnabled();
}

bool StoryManager::pullStateFromDisk() {
    const std::string text = AppManager::userSettings()->getKey(StateDbKey);
    state_ = deserializeState(text);
    // Empty text means that no state has been stored. The migrated numbers stay in memory here and
    // reach the store with the next pushStateToDisk().
    if (text.empty() && !config()->purgeAllStatesOnRestart()) migrateScoreFromOldFormat(state_);
    return true;
}

bool StoryManager::pushStateToDisk() {
    return AppManager::userSettings()->setKey(StateDbKey, serializeState(state_));
}

std::string StoryManager::serializeState(const StoryStateSchema& state) {
    rapidjson::StringBuffer text;
    rapidjson::PrettyWriter writer(text);
    writer.StartObject();
    writeNumbers(writer, state, stateNumbers);
    writer.EndObject();
    return text.GetString();
}

// Text that cannot be read gives the initial state, not an error. Reading and writing share
// stateNumbers, so a new number needs an entry there to survive a restart.
StoryStateSchema StoryManager::deserializeState(const std::string& text) {
    StoryStateSchema state;
    JsonDictionary json;
    if (json.initWithDescription(text)) readNumbers(json, state, stateNumbers);
    return state;
}

void StoryManager::migrateScoreFromOldFormat(StoryStateSchema& state) const {
    if (!data_) return;  // nothing to go along, and nobody needs the stickers
    for (const StickerSetSchema& set : QuizManager::getInstance()->getStickersData())
        for (const StickerSchema& sticker : set.earnedstickers) {
            // Looked up anew for each sticker, since the one before may have completed a
            // milestone. Once the milestones run out, the remaining stickers are ignored.
            const StoryMilestoneSchema* milestone = getMilestoneMetaFromIdx(state.currMilestoneIdx);
            if (!milestone) return;
            if (sticker.isearned) ++state.currStickerIdx;
            if (state.currStickerIdx == milestone->nStickers - 1) {
                state.totalGoldCollected += milestone->goldCoins;
                ++state.currMilestoneIdx;
                state.currStickerIdx = 0;
            }
        }
}

}  // namespace WhApp::Services
