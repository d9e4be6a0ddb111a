// The quiz description: reading the file, and choosing the set to play.
#include "common/AppManager.h"
#include "common/Utilities.h"
#include "quiz/framework/QuizBaseLayer.h"
#include "quiz/framework/session/QuizManager.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"
#include "schema/RealWorldSceneSchema.h"
#include "services/ConfigurationBase.h"

#include <numeric>

namespace WhApp::Quiz {

namespace {

constexpr std::string_view CatalogueSetPrefix = "realworld_set_";

void parseTexts(const JsonDictionary& json, QuizTextsSchema& texts) {
    // An empty value leaves what is there: of a set, the quiz's own.
    auto read = [&json](std::string_view key, std::string& text) {
        if (std::string value = json.getItemStringValue(key); !value.empty()) text = std::move(value);
    };
    read("title", texts.title);
    read("bgImg", texts.bgImg);
    read("bgColor1", texts.bgColor1);
    read("bgColor2", texts.bgColor2);
    read("bgMusic", texts.bgMusic);
    read("question", texts.question);
    read("complexity", texts.complexity);
    read("qsBgColor", texts.qsBgColor);
    read("customKey1", texts.customKey1);
    read("customKey2", texts.customKey2);
    read("customKey3", texts.customKey3);
    read("customKey4", texts.customKey4);
    texts.isFullBleed |= json.getItemBoolvalue("isFullBleed");
}

QuizSetObjectDataSchema parseObject(const JsonDictionary& json) {
    return {.objectId = json.getItemStringValue("objectId"),
            .audioId = json.getItemStringValue("audioId"),
            .imgSrc = json.getItemStringValue("imgSrc"),
            .bgImg = json.getItemStringValue("bgImg"),
            .x = json.getItemIntValue("x"),
            .y = json.getItemIntValue("y"),
            .h = json.getItemIntValue("h"),
            .w = json.getItemIntValue("w"),
            .zIndex = json.getItemIntValue("zIndex")};
}

QuizSetObjectDataSchema fromCatalogue(const RealWorldObjectSchema& object) {
    return {.objectId = object.objectId,
            .audioId = object.audioId,
            .name = object.name,
            .number = object.number,
            .text = object.text,
            .shape = object.shape,
            .color = object.color,
            .imgSrc = object.imageUri,
            .bgImg = object.bgImg,
            .alphabet = object.alphabet,
            .senses = object.senses,
            .endAlphabet = object.endAlphabet,
            .phonic = object.phonic,
            .rhyme = object.rhyme,
            .x = int(object.x),
            .y = int(object.y),
            .h = int(object.h),
            .w = int(object.w),
            .frameCount = object.noofframes,
            .frameFormat = object.frameformat,
            .attributes = object.attributes};
}

std::vector<RealWorldObjectSchema*> catalogueObjectsOf(const QuizSetDataSchema& set) {
    auto* store = RealWorldObjectMetaInfoStore::getInstance();
    const auto objects = set.includeObjectIds.empty()
                             ? store->getSetWithoutObjectIds(set.objectSrc, set.excludeObjectIds)
                             : store->getSetWithObjectIds(set.objectSrc, set.includeObjectIds);
    return objects ? objects->objectList : std::vector<RealWorldObjectSchema*>{};
}

void readCatalogueSet(const JsonDictionary& json, QuizSetDataSchema& set) {
    set.objectSrc.erase(set.objectSrc.find(CatalogueSetPrefix), CatalogueSetPrefix.size());
    set.includeObjectIds = json.getStrings("includeObjectIds");
    set.excludeObjectIds = json.getStrings("excludeObjectIds");
    for (const RealWorldObjectSchema* object : catalogueObjectsOf(set)) set.objects.push_back(fromCatalogue(*object));
}

void readSceneLists(const JsonDictionary& json, QuizSetDataSchema& set) {
    auto objects = std::make_shared<std::vector<std::unique_ptr<RealWorldSceneObjectSchema>>>();
    auto read = [&](std::string_view key, std::vector<RealWorldSceneObjectSchema*>& list) {
        for (const JsonDictionary& item : json.getItems(key)) {
            auto& object = objects->emplace_back(std::make_unique<RealWorldSceneObjectSchema>());
            object->objectId = item.getItemStringValue("objectId");
            object->imgSrc = item.getItemStringValue("imgSrc");
            object->x = float(item.getItemIntValue("x"));
            object->y = float(item.getItemIntValue("y"));
            object->w = float(item.getItemIntValue("w"));
            object->h = float(item.getItemIntValue("h"));
            object->zIndex = item.getItemIntValue("zIndex");
            list.push_back(object.get());
        }
    };
    read("sceneInclusionList", set.sceneInclusionList);
    read("sceneExclusionList", set.sceneExclusionList);
    set.sceneObjects = std::move(objects);
}

QuizSetDataSchema parseSet(const JsonDictionary& json, const QuizDataSchema& quiz) {
    QuizSetDataSchema set;
    static_cast<QuizTextsSchema&>(set) = quiz;
    parseTexts(json, set);
    set.id = json.getItemStringValue("id");
    set.type = json.getItemStringValue("type");
    set.objectSrc = json.getItemStringValue("objectSrc");
    if (set.objectSrc.empty() || set.objectSrc == "objectsList") {
        for (const JsonDictionary& object : json.getItems("objects")) set.objects.push_back(parseObject(object));
    } else if (set.objectSrc.find(CatalogueSetPrefix) != std::string::npos) {
        readCatalogueSet(json, set);
    } else {
        readSceneLists(json, set);
    }
    return set;
}

}  // namespace

std::unique_ptr<QuizDataSchema> QuizBaseLayer::parseQuizDataSchema(const JsonDictionary& json) {
    auto quiz = std::make_unique<QuizDataSchema>();
    parseTexts(json, *quiz);
    quiz->id = json.getItemStringValue("id");
    quiz->isHintOnLeft = json.getItemBoolvalue("isHintOnLeft");
    for (const JsonDictionary& set : json.getItems("sets")) quiz->sets.push_back(parseSet(set, *quiz));
    return quiz;
}

std::shared_ptr<const QuizDataSchema> QuizBaseLayer::loadQuizJson(const std::string& quizId) {
    auto answer =
        DataController::getInstance()->RequestV2(Query::withServerCopy(quizPath(quizId), "sets"), parseQuizDataSchema,
                                                 [this](const ResponseSchema<QuizDataSchema>* newer) {
                                                     if (newer && newer->isModified && newer->data)
                                                         quizData = newer->data;
                                                 });
    quizRequest_ = answer.promise;  // goes with this layer, and a late answer with it
    return playedQuizData_ = quizData = answer.data;
}

int QuizBaseLayer::getSetIndex(std::size_t count) {
    if (count == 0) return -1;
    std::vector<int>& order = descriptor->setPermutation;
    if (order.size() != count) {  // none yet, or that of another version of the file
        order.resize(count);
        std::iota(order.begin(), order.end(), 0);
        std::shuffle(order.begin(), order.end(), rng());
        descriptor->setCount = count;
        if (quizMetaInfo) quizMetaInfo->setPermutation = order;
    }
    return order[std::size_t(descriptor->setIndex) % count];
}

QuizSetDataSchema* QuizBaseLayer::openQuizSet(const std::string& description) {
    quizName = description.empty() ? descriptor->quizId : description;
    if (config()->hasIndividualQuizAdIdSupport()) {
        setCustomBannerAdId(Utilities::format("WHAdId_{0}_Top", quizName));
    }
    QuizDataSchema* quiz = QuizManager::getInstance()->getQuizData(quizName);
    if (!quiz || quiz->sets.empty()) return quizSet = nullptr;
    quizSet = &quiz->sets[std::size_t(getSetIndex(quiz->sets.size()))];
    if (!descriptor->setId.empty()) {
        auto wanted = std::ranges::find(quiz->sets, descriptor->setId, &QuizSetDataSchema::id);
        if (wanted != quiz->sets.end()) quizSet = &*wanted;
    }
    setIsHintOnLeftValue(quiz->isHintOnLeft);
    hasNavButtonsOffset = quizSet->isFullBleed;
    if (quizSet->isFullBleed) resetCanvasSizeForFullBleed();
    return quizSet;
}

std::vector<RealWorldObjectSchema*> QuizBaseLayer::getSetObjects() const {
    return quizSet ? catalogueObjectsOf(*quizSet) : std::vector<RealWorldObjectSchema*>{};
}

}  // namespace WhApp::Quiz
