// The quiz description: reading the file, and choosing the set to play.
#include "common/AppManager.h"
#include "common/Url.h"
#include "common/Utilities.h"
#include "quiz/framework/QuizBaseLayer.h"
#include "quiz/framework/session/QuizManager.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"
#include "schema/RealWorldSceneSchema.h"
#include "services/ConfigurationBase.h"
#include "services/ResourceLoader.h"

#include <numeric>

namespace WhApp::Quiz {

namespace {

// Marks an `objectSrc` that names a set of the catalogue. `parseRealWorldSet` cuts it off, as the
// store is asked for the bare name.
constexpr std::string_view CatalogueSetPrefix = "realworld_set_";

// Serves both levels of the file: first the quiz, then each set, whose texts already hold a copy
// of the quiz's.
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
    // A set can switch this on but not off: if the quiz says true, a set that says false still
    // ends up full-bleed.
    texts.isFullBleed |= json.getItemBoolvalue("isFullBleed");
}

// Reads just the fields that an object listed in the file can have; the others, such as `name` and
// `shape`, keep their defaults.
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

// The two id lists don't combine: as soon as there are ids to include, those to exclude are
// ignored. A set that the store doesn't find gives an empty list rather than null.
std::vector<RealWorldObjectSchema*> catalogueObjectsOf(const QuizSetDataSchema& set) {
    auto* store = RealWorldObjectMetaInfoStore::getInstance();
    const auto objects = set.includeObjectIds.empty()
                             ? store->getSetWithoutObjectIds(set.objectSrc, set.excludeObjectIds)
                             : store->getSetWithObjectIds(set.objectSrc, set.includeObjectIds);
    return objects ? objects->objectList : std::vector<RealWorldObjectSchema*>{};
}

std::string textOf(const std::string& id) {
    return id.empty() ? "" : ResourceLoader::getInstance()->getLocString(id);
}

}  // namespace

std::unique_ptr<QuizDataSchema> QuizBaseLayer::parseQuizDataSchema(const JsonDictionary& json) {
    auto quiz = std::make_unique<QuizDataSchema>();
    // Must come before the sets, because each of them starts from the quiz's texts.
    parseQuizWrapperDataSchema(json, *quiz);
    for (const JsonDictionary& set : json.getItems("sets"))
        parseQuizSetDataSchema(set, *quiz, quiz->sets.emplace_back());
    return quiz;
}

void QuizBaseLayer::parseQuizWrapperDataSchema(const JsonDictionary& json, QuizDataSchema& quiz) {
    parseTexts(json, quiz);
    quiz.id = json.getItemStringValue("id");
    quiz.isHintOnLeft = json.getItemBoolvalue("isHintOnLeft");
}

// The wrapper step goes first, since it reads the `objectSrc` that decides here. Empty or
// "objectsList" means that the objects stand in the file itself; any other value goes to
// `parseRealWorldSet`, for a catalogue set or a scene.
void QuizBaseLayer::parseQuizSetDataSchema(const JsonDictionary& json, const QuizDataSchema& quiz,
                                           QuizSetDataSchema& set) {
    parseQuizSetWrapperDataSchema(json, quiz, set);
    if (set.objectSrc.empty() || set.objectSrc == "objectsList")
        parseObjectsDataInSet("objects", json, set.objects);
    else
        parseRealWorldSet(json, set);
}

void QuizBaseLayer::parseQuizSetWrapperDataSchema(const JsonDictionary& json, const QuizDataSchema& quiz,
                                                  QuizSetDataSchema& set) {
    // Copies only the texts part of the quiz, and has to precede `parseTexts`, or it would wipe
    // out the set's own values. If the quiz has a title and a question and the set only a
    // question, the set ends with the quiz's title and its own question.
    static_cast<QuizTextsSchema&>(set) = quiz;
    parseTexts(json, set);
    set.id = json.getItemStringValue("id");
    set.type = json.getItemStringValue("type");
    set.objectSrc = json.getItemStringValue("objectSrc");
}

// Appends to what is there, so a format can gather the objects of several keys in one list.
void QuizBaseLayer::parseObjectsDataInSet(std::string_view key, const JsonDictionary& json,
                                          std::vector<QuizSetObjectDataSchema>& objects) {
    for (const JsonDictionary& object : json.getItems(key)) objects.push_back(parseObject(object));
}

void QuizBaseLayer::parseRealWorldSet(const JsonDictionary& json, QuizSetDataSchema& set) {
    // Looks for the prefix anywhere in the name, not just at its start.
    const std::size_t prefix = set.objectSrc.find(CatalogueSetPrefix);
    if (prefix == std::string::npos) {
        // Both lists hold plain pointers into this one keeper. A deque doesn't move its elements
        // when it grows at the end, and the shared pointer keeps them in place when the set itself
        // is moved as `sets` grows, or is copied.
        auto keeper = std::make_shared<std::deque<RealWorldSceneObjectSchema>>();
        parseRealWorldSceneObjectList("sceneInclusionList", json, *keeper, set.sceneInclusionList);
        parseRealWorldSceneObjectList("sceneExclusionList", json, *keeper, set.sceneExclusionList);
        set.sceneObjects = std::move(keeper);
        return;
    }
    // "realworld_set_animals" becomes "animals". This and the two id lists must be ready before
    // `catalogueObjectsOf`, which asks the store with them.
    set.objectSrc.erase(prefix, CatalogueSetPrefix.size());
    set.includeObjectIds = json.getStrings("includeObjectIds");
    set.excludeObjectIds = json.getStrings("excludeObjectIds");
    for (const RealWorldObjectSchema* object : catalogueObjectsOf(set)) set.objects.push_back(fromCatalogue(*object));
}

// The list doesn't own its objects: `keeper` must live at least as long, and may only grow at its
// end. With a vector in its place the pointers would dangle after a reallocation.
void QuizBaseLayer::parseRealWorldSceneObjectList(std::string_view key, const JsonDictionary& json,
                                                  std::deque<RealWorldSceneObjectSchema>& keeper,
                                                  std::vector<RealWorldSceneObjectSchema*>& list) {
    for (const JsonDictionary& item : json.getItems(key)) {
        RealWorldSceneObjectSchema& object = keeper.emplace_back();
        object.objectId = item.getItemStringValue("objectId");
        object.imgSrc = item.getItemStringValue("imgSrc");
        object.x = float(item.getItemIntValue("x"));
        object.y = float(item.getItemIntValue("y"));
        object.w = float(item.getItemIntValue("w"));
        object.h = float(item.getItemIntValue("h"));
        object.zIndex = item.getItemIntValue("zIndex");
        list.push_back(&object);
    }
}

std::shared_ptr<const QuizDataSchema> QuizBaseLayer::loadQuizJson(const std::string& quizId) {
    const Query query = Query::withServerCopy(quizPath(quizId), "sets");
    logDetail("QuizNetworkUri is : " + query.serverPath);
    auto answer = DataController::getInstance()->RequestV2(query, parseQuizDataSchema,
                                                           [this](const ResponseSchema<QuizDataSchema>* newer) {
                                                               // A later answer counts only if it says that
                                                               // something changed and brings the data; otherwise
                                                               // the first one stays in `quizData`.
                                                               if (newer && newer->isModified && newer->data)
                                                                   quizData = newer->data;
                                                           });
    quizRequest_ = answer.promise;  // goes with this layer, and a late answer with it
    // Both start with the same answer. Later only `quizData` is replaced, so pointers that the
    // game holds into the first one stay valid.
    return playedQuizData_ = quizData = answer.data;
}

// Reads the turn but doesn't advance it. With 3 sets in the order 2, 0, 1 and a `setIndex` of 4,
// the place is 4 % 3 = 1, which gives set 0. Leaving early on a count of 0 also avoids a division
// by zero.
int QuizBaseLayer::getSetIndex(std::size_t count) {
    if (count == 0) return -1;
    std::vector<int>& order = descriptor->setPermutation;
    if (order.size() != count) {  // none yet, or that of another version of the file
        order.resize(count);
        std::iota(order.begin(), order.end(), 0);
        std::shuffle(order.begin(), order.end(), rng());
        descriptor->setCount = count;
        // The descriptor is this layer's own copy and goes with it, so the order is also left in
        // the catalogue's entry. Without an entry it lasts no longer than the layer.
        if (quizMetaInfo) quizMetaInfo->setPermutation = order;
    }
    return order[std::size_t(descriptor->setIndex) % count];
}

void QuizBaseLayer::takeQuizName(const std::string& name, bool ownBanner) {
    quizName = name;
    // For a quiz named "shapes" the slot is "WHAdId_shapes_Top". Otherwise the custom id stays as
    // it was, and if that is empty `beginPlay` uses the general one.
    if (ownBanner && config()->hasIndividualQuizAdIdSupport()) {
        setCustomBannerAdId(Utilities::format("WHAdId_{0}_Top", quizName));
    }
}

// Needs the descriptor, so the base `load` must have run. What it throws ends in `tryLoad`, which
// passes the quiz over.
const QuizSetDataSchema& QuizBaseLayer::openQuizSet(const QuizOpening& opening) {
    takeQuizName(opening.name.empty() ? descriptor->quizId : opening.name, opening.ownBanner);
    quizDescription = QuizManager::getInstance()->getQuizData(quizName);
    requireContent(quizDescription != nullptr, "there is no such file, or it can't be read");
    requireContent(!quizDescription->sets.empty(), "it has no sets");

    const std::vector<QuizSetDataSchema>& sets = quizDescription->sets;
    const auto wanted = std::ranges::find(sets, descriptor->setId, &QuizSetDataSchema::id);
    // An empty `setId` means that no set was asked for; without this check it would match a set
    // that has no id. An id that isn't in the file falls through to the usual choice.
    if (!descriptor->setId.empty() && wanted != sets.end()) {
        quizSetIndex = std::size_t(wanted - sets.begin());
    } else {
        quizSetIndex = std::size_t(opening.chooseSet ? opening.chooseSet(sets.size()) : getSetIndex(sets.size()));
        // Catches a chooser that answers past the end, and also -1, which the cast to an unsigned
        // type turns into a huge number.
        if (quizSetIndex >= sets.size()) quizSetIndex = 0;
    }
    quizSet = &sets[quizSetIndex];

    setIsHintOnLeftValue(quizDescription->isHintOnLeft);
    using enum QuizOpening::FullBleed;
    // The set's own flag counts only for `AsTheSetSays`. `Never` fails both comparisons, so the
    // canvas keeps the size from the constructor.
    if (opening.fullBleed == AsTheSetSays ? quizSet->isFullBleed : opening.fullBleed == Always)
        resetCanvasSizeForFullBleed();
    return *quizSet;
}

// The keys serve twice: looked up as texts for the written question, and put in unchanged for the
// audio id.
AttributeQuizSchema* QuizBaseLayer::createQuizSchema(const QuizTextsSchema& texts, const std::string& key0,
                                                     const std::string& key1, const std::string& key2) {
    AttributeQuizSchema* quiz = AttributeQuizSchema::create();
    quiz->backgroundImage = texts.bgImg;
    quiz->backgroundTopColor = texts.bgColor1;
    quiz->backgroundBottomColor = texts.bgColor2;
    quiz->questionBgColor = texts.qsBgColor;
    quiz->titleText = textOf(texts.title);
    // A blank that the text doesn't have needs no word.
    const std::string question = textOf(texts.question);
    auto word = [&question](std::string_view blank, const std::string& key) {
        // With the question "Find {0}" only `key0` is looked up; the other two give empty words,
        // even if the caller passed keys.
        return question.find(blank) == std::string::npos ? "" : textOf(key);
    };
    quiz->questionText = ResourceLoader::format(question, word("{0}", key0), word("{1}", key1), word("{2}", key2));
    if (!texts.bgMusic.empty()) {
        // Here `bgMusic` holds the id of the spoken question, which `beginPlay` plays. "find_{0}"
        // with the key "number_5" becomes "find_number_5", and that is what `getAudio` looks up.
        const std::string audioId = ResourceLoader::format(texts.bgMusic, key0, key1, key2);
        quiz->questionAudioId = ResourceLoader::getInstance()->getAudio(audioId);
    }
    return quiz;
}

std::optional<int> QuizBaseLayer::getLinkNumber(std::string_view name) const {
    const Url link(descriptor->uri);
    const std::string value = link.getParam(name);
    const bool comesAgain = link.getParam("quizSkipped") == "true" || link.getParam("quizCompleted") == "true";
    if (value.empty() || comesAgain) return std::nullopt;
    // Reads the leading digits: "3x" gives 3, and a value without digits gives 0 rather than
    // nothing. The range isn't checked, so the caller has to do that.
    return int(std::strtol(value.c_str(), nullptr, 10));
}

// Needs `quizSet`, so `openQuizSet` comes first. It asks the store again with the set's source and
// id lists, instead of using the converted copies in `objects`. For a set whose objects stand in
// the file, `objects` is the place to look.
std::vector<RealWorldObjectSchema*> QuizBaseLayer::getSetObjects() const {
    std::vector<RealWorldObjectSchema*> objects = catalogueObjectsOf(*quizSet);
    requireContent(!objects.empty(), "there is nothing in its set " + quizSet->objectSrc);
    return objects;
}

}  // namespace WhApp::Quiz
