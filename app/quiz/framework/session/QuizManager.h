// The quiz catalogue and what the child has achieved in it: which quizzes the app offers, their
// descriptions, the stored score, the praise for a finished quiz, and the stickers that are left to earn.
#pragma once

#include "common/Singleton.h"
#include "quiz/framework/rewards/StickerSchema.h"
#include "quiz/framework/session/AppScore.h"
#include "quiz/framework/session/QuizMetaInfo.h"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace WhApp::Common {
struct QuizStatsSchema;
}
namespace WhApp::Schema {
struct QuizDataSchema;
struct RealWorldTypeSchema;
}  // namespace WhApp::Schema
namespace WhApp::Services {
class JsonDictionary;
}

namespace WhApp::Quiz {

// The picture sets of a score badge.
enum class StarTypes { App = 1, Scene189 = 2, Train = 3, Submarine = 4 };

class QuizManager : public Singleton<QuizManager> {
public:
    static constexpr std::string_view AppScoreDbKey = "ComplexJsonKey_AppScoreDbKey";
    static constexpr std::string_view OlderStickersFile = "json/scoreboard/stickersets.json";
    using QuizInfoMap = std::map<std::string, QuizMetaInfo, std::less<>>;
    using QuizInfoList = std::vector<QuizMetaInfo>;

    static QuizManager* getInstance();
    QuizManager();
    ~QuizManager();
    bool Initialize();  // reads everything anew, as at a start

    // --- catalogue
    bool loadGlobalQuizMetaInfo();
    bool loadAppQuizMetaInfo();
    void loadAvailableQuizMetaInfo(const QuizInfoList& supported);
    bool loadRewardMetaInfo();
    static QuizInfoMap parseJson(const JsonDictionary& json);
    static QuizInfoList parseAvailableQuizJson(const JsonDictionary& json);
    const std::vector<QuizMetaInfo*>& getAvailableQuizzes() const { return availableQuizzes_; }
    QuizMetaInfo* getQuizInfo(std::string_view quizId) const;  // null when the app doesn't offer it
    // With its sets narrowed to those that the app plays; null when there is no description.
    QuizDataSchema* getQuizData(const std::string& quizId);
    // The place in the available list where playing them all goes on.
    int getQuizTimeQuizIndex() const { return quizTimeQuizIndex_; }
    void updateQuizTimeQuizIndex(int index) { quizTimeQuizIndex_ = index; }

    // --- stored score
    bool InitializeAppScore() { return pullScoreFromDisk(); }
    bool pullScoreFromDisk();
    bool pushScoreToDisk();
    static std::string serializeAppScore(const AppScore& score);
    static AppScore deSerializeAppScore(const std::string& text);
    AppScore migrateAppScoreFromOlderFormat() const;
    // Records a finished quiz; false when the quiz isn't known or nothing could be stored.
    bool updateAppScore(const std::string& quizId, const QuizStatsSchema& stats, int maxStars);
    bool updateAppScore(const std::string& quizId, int stars, int maxStars);
    const AppScore& getAppScore() const { return appScore_; }
    int getTotalStars() const { return appScore_.stars; }
    int getQuizEarnedStars(const std::string& quizId) const;
    int getQuizTotalStars(const std::string& quizId) const;
    float getQuizAvgScore(const std::string& quizId) const;  // earned of possible stars, 0 to 1

    // --- praise and progress
    const KudosInfo* getKudosInfoFromStar(int stars);  // null unless 1 to 3; kept until the next call
    Node* getQuizScoreBadge(const std::string& quizId, StarTypes type) const;  // null for what never earns stars
    const std::vector<ProgressGraphSchema>& getProgressGraphData() const { return appScore_.progressGraphData; }
    void updateProgressGraphData(const QuizStatsSchema& stats);
    std::vector<QuizStats> getAllQuizStatsForParentsSection() const;

    // --- stickers
    bool eraseStickerFromRemainingStickers(const std::string& stickerId);
    StickerDataSchema getStickersData() const;  // one set for each category
    static std::string getStickerCategoryDisplayText(std::string_view setName);
    bool isRewardEarned(const std::string& stickerId) const;
    std::string getPrevEarnedSticker() const;  // its picture; empty before the first
    bool isEligibleForSticker() const;         // whether the next finished quiz earns one
    void onStickerEarned(const StickerSchema& sticker);
    std::vector<Sprite*> getFirstNStickers(int count) const;  // half of them earned, as far as there are
    // The set that is being filled, of the sticker sets of older versions; null when none are shipped.
    StickerSetSchema* getCurrentStickerSet();
    static StickerDataSchema parseStickerJson(const JsonDictionary& json);
    static void migrateStickersFromOlderFormat(AppScore& score);
    static std::string getStickerCategoryFromDeprecatePath(std::string_view path);

private:
    void shareStickersWithAlbum();  // each has what the other has, also from an older version
    QuizStats* recordStars(const std::string& quizId, int stars, int maxStars);

    QuizInfoMap quizInfoStore_;
    std::vector<QuizMetaInfo*> availableQuizzes_;  // in the order in which the app offers them
    std::map<std::string, QuizMetaInfo*, std::less<>> availableQuizMap_;
    std::map<std::string, std::unique_ptr<QuizDataSchema>, std::less<>> quizDataCache_;
    int quizTimeQuizIndex_ = 0;
    AppScore appScore_;
    std::optional<KudosInfo> currentKudos_;

    std::map<std::string, std::unique_ptr<RealWorldTypeSchema>> rewardSets_;  // of stickers, by name
    std::vector<std::string> remainingStickers_;                              // ids of those not yet earned
    std::optional<StickerDataSchema> olderStickerSets_;
    bool isInitialized_ = false;
};

}  // namespace WhApp::Quiz
