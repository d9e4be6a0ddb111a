// The child's way along the story: good quizzes earn stickers, stickers complete milestones, and
// completed milestones bring gold.
#pragma once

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

class StoryManager {
public:
    static constexpr std::string_view StateDbKey = "StoryManager_stateDbKey";

    static StoryManager* getInstance();
    const StoryMetaSchema* getData();  // null without a story
    static StoryMetaSchema* parseJson(JsonDictionary* dictionary);
    const StoryStateSchema* getState();
    float getCurrSeaOffsetX() const { return currSeaOffsetX_; }
    void setCurrSeaOffsetX(float x) { currSeaOffsetX_ = x; }
    const StoryMilestoneSchema* getMilestoneMetaFromIdx(unsigned index);
    void onScoreEarnedEvent(const std::string& quizId, int stars, int maxStars);
    bool isEligibleForReward();

    bool pullStateFromDisk();
    bool pushStateToDisk();
    static std::string serializeState(const StoryStateSchema& state);
    static StoryStateSchema deserializeState(const std::string& text);
    void migrateScoreFromOldFormat(StoryStateSchema& state);

private:
    std::unique_ptr<StoryMetaSchema> data_;
    bool isLoaded_ = false;
    StoryStateSchema state_;
    float currSeaOffsetX_ = 0;
};

}  // namespace WhApp::Services
