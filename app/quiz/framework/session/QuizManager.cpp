/*
 * Keeps the catalogue of quizzes and hands out their data. The store holds what is known about
 * each quiz, and the app's own list picks out those on offer and lays its settings over them. The
 * list and the map of available quizzes both point into the store, so the store must be loaded
 * first and its entries must stay in place while pages use them. The data of a quiz is read at the
 * first request and then served from a cache.
 */
#include "quiz/framework/session/QuizManager.h"

#include "common/AppManager.h"
#include "common/AppProfiler.h"
#include "common/Utilities.h"
#include "quiz/framework/QuizBaseLayer.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"
#include "services/ConfigurationBase.h"
#include "services/DataController.h"

namespace WhApp::Quiz {

QuizManager::QuizManager() = default;
QuizManager::~QuizManager() = default;

// The flag is set before Initialize() starts, so a call from within the loading gets the
// half-filled instance back and doesn't start the loading again.
QuizManager* QuizManager::getInstance() {
    QuizManager* instance = Singleton::getInstance();
    // Only now: what it loads may ask for it.
    if (!std::exchange(instance->isInitialized_, true)) instance->Initialize();
    return instance;
}

bool QuizManager::Initialize() {
    AppProfiler::getInstance()->markS("QuizManager::Initialize()");
    quizInfoStore_.clear();
    loadGlobalQuizMetaInfo();
    quizDataCache_.clear();
    quizTimeQuizIndex_ = 0;
    loadAppQuizMetaInfo();
    loadRewardMetaInfo();
    InitializeAppScore();
    AppProfiler::getInstance()->markE("QuizManager::Initialize()");
    return true;
}

bool QuizManager::loadGlobalQuizMetaInfo() {
    const auto store = DataController::getInstance()->Request(
        {.localPath = "json/quiz/QuizInfoStore.json", .noCache = true}, parseJson);
    if (store) quizInfoStore_.insert(store->begin(), store->end());  // pages point at those it has already
    return store != nullptr;
}

bool QuizManager::loadAppQuizMetaInfo() {
    // What the server sends counts from the next start on, if it offers any quiz that there is.
    const std::string path = Utilities::format("json/quiz/{0}SupportedQuizList.json", AppManager::appName());
    const Query query = Query::withServerCopy(path, "quizList");
    logDetail("SupportedQuizList path: " + query.serverPath);
    const auto read = [this](const JsonDictionary& json) {
        auto offered = std::make_unique<QuizInfoList>(parseAvailableQuizJson(json));
        const auto isKnown = [this](const QuizMetaInfo& quiz) { return quizInfoStore_.contains(quiz.id); };
        // Null turns down a list without a single known quiz. One known id is enough to pass, and
        // loadAvailableQuizMetaInfo() drops the unknown ones later.
        return std::ranges::any_of(*offered, isKnown) ? std::move(offered) : nullptr;
    };
    const auto supported = DataController::getInstance()->Request(query, read);
    // If no list could be had, an empty one is used, and then no quiz is available.
    loadAvailableQuizMetaInfo(supported ? *supported : QuizInfoList{});
    return true;
}

void QuizManager::loadAvailableQuizMetaInfo(const QuizInfoList& supported) {
    availableQuizzes_.clear();
    availableQuizMap_.clear();
    for (const QuizMetaInfo& offered : supported) {
        auto known = quizInfoStore_.find(offered.id);
        if (known == quizInfoStore_.end()) continue;
        // A reference, so that the settings land in the store's own entry, to which the list and
        // the map point. Name, complexity and ages stay as the store has them.
        QuizMetaInfo& quiz = known->second;
        quiz.skipPlay = offered.skipPlay;
        quiz.networkConstraint = offered.networkConstraint;
        quiz.setAvailabilityConstraint = offered.setAvailabilityConstraint;
        quiz.setIndex = offered.setIndex;
        quiz.nSkipped = offered.nSkipped;
        quiz.nCompleted = offered.nCompleted;
        quiz.sets = offered.sets;
        availableQuizzes_.push_back(&quiz);
        availableQuizMap_[quiz.id] = &quiz;
    }
}

QuizManager::QuizInfoMap QuizManager::parseJson(const JsonDictionary& json) {
    QuizInfoMap quizzes;
    for (const JsonDictionary& item : json.getItems("quizList")) {
        QuizMetaInfo quiz;
        quiz.id = item.getItemStringValue("id");
        quiz.name = item.getItemStringValue("name");
        quiz.titleId = item.getItemStringValue("titleId");
        quiz.complexity = item.getItemStringValue("complexity");
        quiz.minage = item.getItemIntValue("minage");
        quiz.maxage = item.getItemIntValue("maxage");
        // If an id occurs twice, the later item replaces the earlier one.
        quizzes.insert_or_assign(quiz.id, quiz);
    }
    return quizzes;
}

QuizManager::QuizInfoList QuizManager::parseAvailableQuizJson(const JsonDictionary& json) {
    QuizInfoList quizzes;
    for (const JsonDictionary& item : json.getItems("quizList")) {
        QuizMetaInfo& quiz = quizzes.emplace_back();
        quiz.id = item.getItemStringValue("id");
        quiz.networkConstraint = item.getItemBoolvalue("networkConstraint");
        quiz.setAvailabilityConstraint = item.getItemBoolvalue("setAvailabilityConstraint");
        quiz.setIndex = item.getItemIntValue("setIndex");
        quiz.nCompleted = item.getItemIntValue("nCompleted");
        quiz.nSkipped = item.getItemIntValue("nSkipped");
        // Compared as text: anything but exactly "true", a missing value included, leaves the quiz
        // in the round.
        quiz.skipPlay = item.getItemStringValue("skipPlay") == "true";
        quiz.sets = item.getStrings("sets");
    }
    return quizzes;
}

QuizMetaInfo* QuizManager::getQuizInfo(std::string_view quizId) const {
    // Only quizzes on offer are found; one that is merely in the store gives null as well.
    auto found = availableQuizMap_.find(quizId);
    return found == availableQuizMap_.end() ? nullptr : found->second;
}

QuizDataSchema* QuizManager::getQuizData(const std::string& quizId) {
    if (auto cached = quizDataCache_.find(quizId); cached != quizDataCache_.end()) return cached->second.get();

    // A copy of our own: its sets are narrowed, and games write into them.
    const auto shipped = DataController::getInstance()->Request(
        {.localPath = QuizBaseLayer::quizPath(quizId), .noCache = true}, QuizBaseLayer::parseQuizDataSchema);
    // The entry is made before the result is checked. A quiz whose data couldn't be read is thus
    // remembered as null and not requested again.
    auto& data = quizDataCache_[quizId];
    if (!shipped) return nullptr;
    data = std::make_unique<QuizDataSchema>(*shipped);
    const QuizMetaInfo* quiz = getQuizInfo(quizId);
    if (quiz && !quiz->sets.empty()) {
        // The sets are rebuilt in the order in which the app's list names them: for b, a the copy
        // holds b before a. An id without a matching set adds nothing, and an empty list keeps all
        // the shipped sets.
        data->sets.clear();
        for (const std::string& id : quiz->sets)
            std::copy_if(shipped->sets.begin(), shipped->sets.end(), std::back_inserter(data->sets),
                         [&id](const QuizSetDataSchema& set) { return set.id == id; });
    }
    return data.get();
}

bool QuizManager::loadRewardMetaInfo() {
    rewardSets_.clear();
    remainingStickers_.clear();
    for (auto name : {"sticker_animal_set0", "sticker_bird_set0", "sticker_candy_set0"}) {
        auto set = RealWorldObjectMetaInfoStore::getSetFromPath(name);
        if (!set) continue;
        // The ids must be collected before the set is moved into rewardSets_, after which the
        // local pointer can't be used. A set that fails to load is passed over and the others
        // still count.
        for (const RealWorldObjectSchema* sticker : set->objectList) remainingStickers_.push_back(sticker->objectId);
        rewardSets_[name] = std::move(set);
    }
    return true;
}

}  // namespace WhApp::Quiz
