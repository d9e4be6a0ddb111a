// The child's way along the story: good quizzes earn stickers, stickers complete milestones, and
// completed milestones bring gold.
#pragma once

#include "common/Singleton.h"
#include "common/WhApp.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace WhApp::Services {

class JsonDictionary;

struct StoryMilestoneSchema {
    std::string id;
    std::string title;
    int goldCoins = 1;
    int nStickers = 5;
    int nQuizPerSticker = 3;
    int minStarPerSticker = 1;
};

struct StoryMetaSchema {
    std::string id;
    int majorversion = 1;
    int minorversion = 1;
    std::vector<StoryMilestoneSchema> milestones;
};

struct StoryStateSchema {
    int currMilestoneIdx = 0;
    int currStickerIdx = 0;  // stickers already earned in that milestone
    int lastEarnedStickerMilestoneIdx = -1;
    int lastEarnedStickerIdx = -1;
    int pendingStars = 0;
    int pendingQuizCount = 0;  // good quizzes towards the next sticker
    int totalGoldCollected = 0;
};

class StoryManager : public Singleton<StoryManager> {
public:
    static constexpr std::string_view StateDbKey = "StoryManager_stateDbKey";
    // The album's place, from 0, for the sticker that was earned last: those that it lacks up to there are owed.
    static constexpr std::string_view AlbumDbKey = "StoryManager_albumDbKey";

    StoryManager() { Initialize(); }
    void Initialize();                                              // with what is shipped and stored, as at a start
    const StoryMetaSchema* getData() const { return data_.get(); }  // null without a story
    static StoryMetaSchema parseJson(const JsonDictionary& json);
    const StoryStateSchema* getState() const { return &state_; }
    float getCurrSeaOffsetX() const { return currSeaOffsetX_; }
    void setCurrSeaOffsetX(float x) { currSeaOffsetX_ = x; }
    const StoryMilestoneSchema* getMilestoneMetaFromIdx(int index) const;  // null past the last one
    void onScoreEarnedEvent(const std::string& quizId, int stars, int maxStars);
    // Whether a sticker is to be chosen after the quiz that was finished last.
    bool isEligibleForReward() const;

    bool pullStateFromDisk();
    bool pushStateToDisk();
    static std::string serializeState(const StoryStateSchema& state);
    static StoryStateSchema deserializeState(const std::string& text);
    void migrateScoreFromOldFormat(StoryStateSchema& state) const;

private:
    std::shared_ptr<const StoryMetaSchema> data_;
    StoryStateSchema state_;
    bool hasEarnedSticker_ = false;
    float currSeaOffsetX_ = 0;
};

}  // namespace WhApp::Services
