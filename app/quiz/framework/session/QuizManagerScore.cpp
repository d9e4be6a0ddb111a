// The stored score.

#include "common/AppManager.h"
#include "quiz/framework/QuizStatsSchema.h"
#include "quiz/framework/session/QuizManager.h"
#include "quiz/framework/session/StoredNumbers.h"
#include "services/ConfigurationBase.h"
#include "storage/DataStore.h"
#include "storage/KVStore.h"

#include <rapidjson/prettywriter.h>
#include <rapidjson/stringbuffer.h>

#include <charconv>

namespace WhApp::Quiz {

namespace {

// In the order in which they are written.
constexpr StoredNumber<AppScore> scoreMembers[] = {
    {"totalScore", &AppScore::totalScore},
    {"maxScore", &AppScore::maxScore},
    {"stars", &AppScore::stars},
    {"maxStars", &AppScore::maxStars},
    {"nQuizPlayed", &AppScore::nQuizPlayed},
    {"nQuizCancelled", &AppScore::nQuizCancelled},
    {"level", &AppScore::level},
};
// The keys are the stored format. A renamed one would no longer find its number in text that is
// already stored, while a new one is simply absent there and leaves the default.
constexpr StoredNumber<QuizStats> quizMembers[] = {
    {"totalScore", &QuizStats::totalScore},
    {"maxScore", &QuizStats::maxScore},
    {"totalAttempts", &QuizStats::totalAttempts},
    {"correctAttempts", &QuizStats::correctAttempts},
    {"wrongAttempts", &QuizStats::wrongAttempts},
    {"totalTimeSpent", &QuizStats::totalTimeSpent},
    {"stars", &QuizStats::stars},
    {"maxStars", &QuizStats::maxStars},
    {"nQuizPlayed", &QuizStats::nQuizPlayed},
    {"nQuizCancelled", &QuizStats::nQuizCancelled},
};
constexpr StoredNumber<ProgressGraphSchema> dayMembers[] = {
    {"dateStamp", &ProgressGraphSchema::dateStamp},
    {"accuracyPercentage", &ProgressGraphSchema::accuracyPercentage},
    {"nQuizPlayed", &ProgressGraphSchema::nQuizPlayed},
};
// Only for the days that had such quizzes.
constexpr StoredNumber<ProgressGraphSchema> rareDayMembers[] = {
    {"nQuizWithoutAttempts", &ProgressGraphSchema::nQuizWithoutAttempts},
};

// Older versions kept stars only. The other numbers are estimates from them.
template <class Record>
void estimateFromStars(Record& record, int stars, int maxStars) {
    // 7 of 12 stars become 350 of 600 points, with 3 quizzes played and 1 cancelled, as the
    // divisions cut off.
    record.stars = stars;
    record.maxStars = maxStars;
    record.totalScore = 50 * stars;
    record.maxScore = 50 * maxStars;
    record.nQuizPlayed = stars / 2;
    record.nQuizCancelled = stars / 2 / 2;
}

// A missing value, or text that doesn't start with a number, gives 0, because from_chars then
// leaves the number untouched.
int olderNumber(const std::string& key) {
    const std::string text = KVStore::getInstance()->get(key);
    int number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

// Overwrites with empty text, which olderNumber reads as 0. Keys that hold nothing are left alone,
// which saves a write for each quiz without older stars.
void forgetOlderNumber(const std::string& key) {
    if (!KVStore::getInstance()->get(key).empty()) KVStore::getInstance()->add(key, "");
}

}  // namespace

// The available quizzes and the remaining stickers have to be loaded before this, since it adds
// score entries for the former and takes earned ids out of the latter.
bool QuizManager::pullScoreFromDisk() {
    const std::string text = AppManager::userSettings()->getKey(AppScoreDbKey);
    // Nothing stored yet means a first start or an update from an older version. When the
    // configuration purges all states, the older values aren't brought back.
    const bool isFresh = text.empty() && !config()->purgeAllStatesOnRestart();
    appScore_ = isFresh ? migrateAppScoreFromOlderFormat() : deSerializeAppScore(text);
    // Only quizzes with an entry are recorded, and the app has learnt new ones since the score was stored.
    for (const QuizMetaInfo* quiz : availableQuizzes_) appScore_.quizList.try_emplace(quiz->id);
    // Comes before the loop below, because it can add stickers from the album, and those have to
    // leave the remaining ones as well.
    shareStickersWithAlbum();
    for (const std::string& sticker : appScore_.stickers) eraseStickerFromRemainingStickers(sticker);
    // Entries and stickers added above to an already stored score stay in memory until the next
    // push.
    if (!isFresh) return true;
    // The older values go when the new ones are safe, and not before.
    if (!pushScoreToDisk()) return false;
    for (auto key : {"AppStars", "TotalAppStars"}) forgetOlderNumber(key);
    // These have to be the same keys that migrateAppScoreFromOlderFormat reads.
    for (const QuizMetaInfo* quiz : availableQuizzes_)
        for (auto key : {"GameStars", "TotalGameStars"}) forgetOlderNumber(quiz->id + key);
    return true;
}

// Writes the whole score each time. When it fails, the changes stay in memory and go along with
// the next push.
bool QuizManager::pushScoreToDisk() {
    return AppManager::userSettings()->setKey(AppScoreDbKey, serializeAppScore(appScore_));
}

// deSerializeAppScore looks for the same keys, so a change to the structure has to be made in
// both.
std::string QuizManager::serializeAppScore(const AppScore& score) {
    rapidjson::StringBuffer text;
    rapidjson::PrettyWriter writer(text);
    writer.StartObject();
    writeNumbers(writer, score, scoreMembers);
    writer.Key("stickers");
    writer.StartArray();
    for (const std::string& id : score.stickers) {
        // Ids without text are dropped at writing; reading takes over whatever it finds.
        if (id.empty()) continue;
        writer.StartObject();
        writer.Key("id");
        writer.String(id.c_str());
        writer.EndObject();
    }
    writer.EndArray();
    writer.Key("quizList");
    writer.StartArray();
    for (const auto& [id, quiz] : score.quizList) {
        writer.StartObject();
        writer.Key("id");
        writer.String(id.c_str());
        // The id is written apart from these, since it is the key of the map and the list holds
        // whole numbers only.
        writeNumbers(writer, quiz, quizMembers);
        writer.EndObject();
    }
    writer.EndArray();
    writer.Key("progressGraphData");
    writer.StartArray();
    for (const ProgressGraphSchema& day : score.progressGraphData) {
        writer.StartObject();
        writeNumbers(writer, day, dayMembers);
        if (day.nQuizWithoutAttempts > 0) writeNumbers(writer, day, rareDayMembers);
        writer.EndObject();
    }
    writer.EndArray();
    writer.EndObject();
    // The buffer owns this text and ends with the method, so the returned string has to be a copy.
    return text.GetString();
}

// Text that can't be parsed gives a score with its defaults, and the caller isn't told the
// difference.
AppScore QuizManager::deSerializeAppScore(const std::string& text) {
    AppScore score;
    JsonDictionary json;
    if (!json.initWithDescription(text)) return score;
    readNumbers(json, score, scoreMembers);
    for (const JsonDictionary& item : json.getItems("stickers"))
        score.stickers.push_back(item.getItemStringValue("id"));
    // The entry is reset before it is read, so if an id occurs twice, the later item replaces the
    // earlier one entirely instead of mixing with it.
    for (const JsonDictionary& item : json.getItems("quizList"))
        readNumbers(item, score.quizList[item.getItemStringValue("id")] = {}, quizMembers);
    for (const JsonDictionary& item : json.getItems("progressGraphData")) {
        // The first call adds the day and the second fills the same one, so their order matters.
        readNumbers(item, score.progressGraphData.emplace_back(), dayMembers);
        readNumbers(item, score.progressGraphData.back(), rareDayMembers);
    }
    return score;
}

// Only builds the score; pullScoreFromDisk stores it and then clears the older numbers. The
// overall stars have keys of their own and aren't summed from the quizzes.
AppScore QuizManager::migrateAppScoreFromOlderFormat() const {
    AppScore score;
    estimateFromStars(score, olderNumber("AppStars"), olderNumber("TotalAppStars"));
    for (const QuizMetaInfo* quiz : availableQuizzes_)
        estimateFromStars(score.quizList[quiz->id], olderNumber(quiz->id + "GameStars"),
                          olderNumber(quiz->id + "TotalGameStars"));
    migrateStickersFromOlderFormat(score);
    return score;
}

// Looks up the quiz before it changes anything, so an unknown one leaves the overall numbers alone
// too. The overall score and the quiz's entry thus grow by the same amounts.
QuizStats* QuizManager::recordStars(const std::string& quizId, int stars, int maxStars) {
    auto found = appScore_.quizList.find(quizId);
    if (found == appScore_.quizList.end()) return nullptr;
    // Generic, because AppScore and QuizStats are separate types with the same member names.
    // maxStars grows with each play: three plays of up to 3 stars make 9 possible ones, which
    // turns earned by possible stars into an average over all plays.
    auto add = [=](auto& record) {
        record.stars += stars;
        record.maxStars += maxStars;
        ++record.nQuizPlayed;
    };
    add(appScore_);
    add(found->second);
    return &found->second;
}

bool QuizManager::updateAppScore(const std::string& quizId, const QuizStatsSchema& stats, int maxStars) {
    QuizStats* quiz = recordStars(quizId, stats.stars, maxStars);
    if (!quiz) return false;
    quiz->totalAttempts += stats.totalAttempts;
    quiz->correctAttempts += stats.correctAttempts;
    quiz->wrongAttempts += stats.wrongAttempts;
    quiz->totalTimeSpent += stats.timeTakenSeconds;
    // Has to come before the push, which stores the graph together with the score.
    updateProgressGraphData(stats);
    return pushScoreToDisk();
}

// For quizzes that report stars alone: attempts, time and progress graph stay as they are. An
// unknown quiz writes nothing to disk.
bool QuizManager::updateAppScore(const std::string& quizId, int stars, int maxStars) {
    return recordStars(quizId, stars, maxStars) && pushScoreToDisk();
}

// An unknown quiz gives 0, just like one without stars. The lookup uses find, so that asking adds
// no entry.
int QuizManager::getQuizEarnedStars(const std::string& quizId) const {
    auto found = appScore_.quizList.find(quizId);
    return found == appScore_.quizList.end() ? 0 : found->second.stars;
}

int QuizManager::getQuizTotalStars(const std::string& quizId) const {
    auto found = appScore_.quizList.find(quizId);
    return found == appScore_.quizList.end() ? 0 : found->second.maxStars;
}

float QuizManager::getQuizAvgScore(const std::string& quizId) const {
    const int maxStars = getQuizTotalStars(quizId);
    // A quiz without possible stars gives 0 instead of a division by zero. 7 of 9 stars give about
    // 0.78.
    return maxStars < 1 ? 0 : float(double(getQuizEarnedStars(quizId)) / maxStars);
}

}  // namespace WhApp::Quiz
