/*
 * Reads sets of objects from JSON and indexes them twice, the sets by name and the objects by id.
 * The constructor registers the sets that the main file holds in full; the others are read by
 * getSet, which getObject also calls when it has to work out the set from an id. Both ways lead
 * through loadTypeObjectsToObjectMap, which measures pictures without a size, fills the index and
 * holds on to the storage behind the raw pointers. The static helpers compare and filter the lists
 * they are given and don't touch the index.
 */
#include "realworld/RealWorldObjectMetaInfoStore.h"

#include "common/AppProfiler.h"
#include "common/Utilities.h"

#include <deque>
#include <set>

namespace WhApp::RealWorld {

namespace {

// Texts of an object, by the names under which games ask for them.
constexpr std::pair<std::string_view, std::string RealWorldObjectSchema::*> Properties[] = {
    {RealWorldObjectMetaInfoStore::property_objectId, &RealWorldObjectSchema::objectId},
    {RealWorldObjectMetaInfoStore::property_name, &RealWorldObjectSchema::name},
    {RealWorldObjectMetaInfoStore::property_text, &RealWorldObjectSchema::text},
    {RealWorldObjectMetaInfoStore::property_color, &RealWorldObjectSchema::color},
    {RealWorldObjectMetaInfoStore::property_colorcode, &RealWorldObjectSchema::colorcode},
    {RealWorldObjectMetaInfoStore::property_imageUri, &RealWorldObjectSchema::imageUri},
    {RealWorldObjectMetaInfoStore::property_shape, &RealWorldObjectSchema::shape},
    {RealWorldObjectMetaInfoStore::property_alphabet, &RealWorldObjectSchema::alphabet},
    {RealWorldObjectMetaInfoStore::property_senses, &RealWorldObjectSchema::senses},
    {RealWorldObjectMetaInfoStore::property_frameformat, &RealWorldObjectSchema::frameformat},
};

// "fruits" becomes json/objectMeta/fruits.json. getObject also uses this path to see whether a set
// has a file before it asks for the set.
Query setQuery(std::string_view name) {
    // The catalogue's objects can be changed, so they must not be the ones that all others share.
    return {.localPath = Utilities::format("json/objectMeta/{0}.json", name), .noCache = true, .member = "objectList"};
}

RealWorldObjectSchema parseObject(const JsonDictionary& json, float xShift) {
    RealWorldObjectSchema object;
    object.objectId = json.getItemStringValue("objectId");
    object.name = json.getItemStringValue("name");
    object.text = json.getItemStringValue("text");
    object.color = json.getItemStringValue("color");
    object.number = json.getItemStringValue("number");
    object.colorcode = json.getItemStringValue("colorcode");
    object.customKey1 = json.getItemStringValue("customKey1");
    object.audioId = json.getItemStringValue("audioId");
    object.imageUri = json.getItemStringValue("imageUri");
    object.alphabet = json.getItemStringValue("alphabet");
    object.endAlphabet = json.getItemStringValue("endAlphabet");
    object.bgImg = json.getItemStringValue("bgImg");
    object.rhyme = json.getItemStringValue("rhyme");
    object.phonic = json.getItemStringValue("phonic");
    object.shape = json.getItemStringValue("shape");
    object.senses = json.getItemStringValue("senses");
    object.w = json.getItemFloatValue("w");
    object.h = json.getItemFloatValue("h");
    object.x = json.getItemFloatValue("x") + xShift;
    object.y = json.getItemFloatValue("y");
    // A missing count means a single frame; a fraction is cut off, so 8.0 gives 8.
    object.noofframes = int(json.getItemDoubleValue("noofframes", 1));
    object.frameformat = json.getItemStringValue("frameformat");
    object.attributes = json.getAttributes();
    return object;
}

// A set of one's own, with each of the catalogue's objects as often as is asked for.
template <class HowOften>
std::unique_ptr<RealWorldTypeSchema> derive(const RealWorldTypeSchema* set, HowOften howOften) {
    if (!set) return nullptr;
    // The copy shares ownership of the objects, so its pointers stay valid as long as it lives.
    // The objects themselves aren't copied: a change to one of them shows in the catalogue too,
    // while the list can be shuffled freely.
    auto derived = std::make_unique<RealWorldTypeSchema>(*set);
    derived->objectSrc.clear();
    derived->objectList.clear();
    // Zero leaves an object out and two puts it in twice, side by side. Ids that the set doesn't
    // have are simply not met here.
    for (RealWorldObjectSchema* object : set->objectList)
        derived->objectList.insert(derived->objectList.end(), std::size_t(howOften(object->objectId)), object);
    return derived;
}

}  // namespace

RealWorldTypeSchema RealWorldObjectMetaInfoStore::parseRealWorldObjectMetaInfoSetJson(const JsonDictionary& json) {
    RealWorldTypeSchema set;
    set.name = json.getItemStringValue("name");
    set.type = json.getItemStringValue("type");
    set.suffix = json.getItemStringValue("suffix");
    set.objectSrc = json.getItemStringValue("objectSrc");
    set.imagePattern = json.getItemStringValue("imagePattern");
    // A deque leaves its elements where they are when it grows at the end. In a vector, the
    // pointers collected in objectList would dangle after a reallocation.
    auto objects = std::make_shared<std::deque<RealWorldObjectSchema>>();
    for (const JsonDictionary& item : json.getItems("objectList"))
        set.objectList.push_back(&objects->emplace_back(parseObject(item, Utilities::getVisWidthAdjIf19by9())));
    // From here on, every copy of the set shares these objects, so a size measured through one
    // copy is seen through all.
    set.objects = std::move(objects);
    return set;
}
std::vector<RealWorldTypeSchema> RealWorldObjectMetaInfoStore::parseRealWorldObjectMetaInfoJson(
    const JsonDictionary& json) {
    std::vector<RealWorldTypeSchema> sets;
    for (const JsonDictionary& item : json.getItems("typesList"))
        sets.push_back(parseRealWorldObjectMetaInfoSetJson(item));
    return sets;
}

RealWorldObjectMetaInfoStore::RealWorldObjectMetaInfoStore() {
    AppProfiler::getInstance()->markS("RealWorldObjectMetaInfoStore::initialize");
    const auto sets = DataController::getInstance()->Request(
        {.localPath = "json/RealWorldObjectMetaInfo.json", .noCache = true}, parseRealWorldObjectMetaInfoJson);
    if (!sets || sets->empty()) log("the catalogue json/RealWorldObjectMetaInfo.json has no sets");
    if (sets) {
        for (const RealWorldTypeSchema& set : *sets) {
            // A set with an objectSrc isn't registered here. Only its name is noted below, and
            // getObject loads it when an id begins with that name.
            if (set.objectSrc.empty() && loadTypeObjectsToObjectMap(set)) typeMap_[set.name] = set;
            if (!set.name.empty()) typeNames_.push_back(set.name);
        }
    }
    // With the longest first, the id "number_word_3" is tried with a set "number_word" before a
    // set "number". Names of equal length keep the order of the file.
    std::ranges::stable_sort(typeNames_, std::greater(), &std::string::size);
    AppProfiler::getInstance()->markE("RealWorldObjectMetaInfoStore::initialize");
}

// Has to run for a set before getObject can find its objects. It writes sizes into the objects
// although the set is const, because the set only holds pointers to them. An empty set is accepted
// as well.
bool RealWorldObjectMetaInfoStore::loadTypeObjectsToObjectMap(const RealWorldTypeSchema& set) {
    for (RealWorldObjectSchema* object : set.objectList) {
        // An imageUri with a scheme isn't looked up as a texture; it keeps the size from the JSON,
        // even when that is zero.
        const bool isPicture = object->imageUri.find("://") == std::string::npos;
        // One missing side is enough to replace both: 120 by 0 takes width and height from the
        // texture.
        if (isPicture && (object->w < 1 || object->h < 1)) {
            const Size size = textures().sizeOf(object->imageUri);
            object->w = size.width;
            object->h = size.height;
            ++spritesWithoutSizeCount_;
        }
        // When two sets use the same id, the one loaded later wins. Pointers given out before
        // still lead to the older object.
        objectMap_[object->objectId] = object;
    }
    registered_.push_back(set.objects);
    return true;
}

// Tries the cheapest way first: the index, then the announced sets whose name begins the id, then
// each shorter part of the id that ends before a "_". Loading a set fills the index as a side
// effect, which is why the same lookup is repeated after each getSet.
RealWorldObjectSchema* RealWorldObjectMetaInfoStore::getObject(std::string_view objectId) {
    if (const auto found = objectMap_.find(objectId); found != objectMap_.end()) return found->second;
    // Not loaded yet: the id begins with the name of its set, which is announced or has a file.
    for (const std::string& set : typeNames_) {
        if (!objectId.starts_with(set) || !getSet(set)) continue;
        if (const auto found = objectMap_.find(objectId); found != objectMap_.end()) return found->second;
    }
    // "fruits_set2_7" is tried as "fruits_set2" and then as "fruits". The search stops at a "_" in
    // first place, as the set's name would be empty and end - 1 would wrap around.
    for (auto end = objectId.rfind('_'); end != objectId.npos && end > 0; end = objectId.rfind('_', end - 1)) {
        const std::string_view set = objectId.substr(0, end);
        // Without this check, getSet would request and log a file for every part of the id that
        // isn't a set.
        if (!typeMap_.contains(set) && !files().exists(setQuery(set).localPath)) continue;
        const RealWorldTypeSchema* type = getSet(set);
        if (const auto found = objectMap_.find(objectId); found != objectMap_.end()) return found->second;
        // The set is there but doesn't list the object, so the rest of the id names a picture:
        // with the pattern "img/{0}.png", the "7" of "fruits_set2_7" gives "img/7.png". The answer
        // is final even when it is null; shorter names aren't tried after it.
        if (type && !type->imagePattern.empty()) {
            return addPictureAsObject(objectId, Utilities::format(type->imagePattern, objectId.substr(end + 1)));
        }
    }
    return nullptr;
}

// Makes an object with just an id, a picture and its size; the texts stay empty. It goes into the
// index, so the next getObject finds it at once, but not into the objectList of its set. A picture
// without a width leaves no trace and is measured again next time.
RealWorldObjectSchema* RealWorldObjectMetaInfoStore::addPictureAsObject(std::string_view objectId,
                                                                        const std::string& image) {
    const Size size = textures().sizeOf(image);
    if (size.width <= 0) return nullptr;
    const auto object = std::make_shared<RealWorldObjectSchema>(
        RealWorldObjectSchema{.objectId = std::string(objectId), .imageUri = image, .w = size.width, .h = size.height});
    // The index holds a bare pointer, so without this entry the object would be gone when the
    // method returns.
    registered_.push_back(object);
    return objectMap_[object->objectId] = object.get();
}

const RealWorldTypeSchema* RealWorldObjectMetaInfoStore::getSet(std::string_view name, bool refresh) {
    // A set that is already loaded is answered here, whatever `refresh` says. That keeps the
    // pointers of earlier callers valid.
    if (const auto found = typeMap_.find(name); found != typeMap_.end()) return &found->second;
    Query query = setQuery(name);
    if (refresh) {
        query = Query::withServerCopy(query.localPath, query.member);
        // withServerCopy starts a new query, so the setting made by setQuery has to be repeated.
        query.noCache = true;
    }
    const auto set = DataController::getInstance()->Request(query, parseRealWorldObjectMetaInfoSetJson);
    // The set is filed under the name in its JSON, which must therefore equal the name asked for;
    // otherwise the next call misses it and reads the file again. A map doesn't move its entries,
    // so the address outlasts later inserts.
    if (set && loadTypeObjectsToObjectMap(*set)) return &(typeMap_[set->name] = *set);
    static std::set<std::string> told;  // a game asks again for each of its objects
    if (told.insert(query.localPath).second) log("the set " + query.localPath + " can't be read");
    return nullptr;
}

std::unique_ptr<RealWorldTypeSchema> RealWorldObjectMetaInfoStore::getSetClone(std::string_view name) {
    return derive(getSet(name), [](const std::string&) { return 1; });
}
std::unique_ptr<RealWorldTypeSchema> RealWorldObjectMetaInfoStore::getSetWithObjectIds(
    std::string_view name, const std::vector<std::string>& ids) {
    return derive(getSet(name), [&](const std::string& id) { return std::ranges::count(ids, id); });
}
std::unique_ptr<RealWorldTypeSchema> RealWorldObjectMetaInfoStore::getSetWithoutObjectIds(
    std::string_view name, const std::vector<std::string>& ids) {
    return derive(getSet(name), [&](const std::string& id) { return std::ranges::count(ids, id) == 0; });
}
// Skips loadTypeObjectsToObjectMap, so getObject doesn't learn of these objects and missing sizes
// aren't measured. The objects live only as long as the returned set or a copy of it.
std::unique_ptr<RealWorldTypeSchema> RealWorldObjectMetaInfoStore::getSetFromPath(std::string_view name) {
    const auto set = DataController::getInstance()->Request(setQuery(name), parseRealWorldObjectMetaInfoSetJson);
    return set ? std::make_unique<RealWorldTypeSchema>(*set) : nullptr;
}

std::string RealWorldObjectMetaInfoStore::getObjectProperty(const RealWorldObjectSchema* object,
                                                            std::string_view property) {
    const auto* found = std::ranges::find(Properties, property,
                                          &std::pair<std::string_view, std::string RealWorldObjectSchema::*>::first);
    // A null object and a property outside the table both give an empty text. That includes
    // "number", which is a field of the object but has no entry, and "noofframes", which is for
    // getObjectPropertyInt.
    return object && found != std::end(Properties) ? object->*found->second : "";
}
std::string RealWorldObjectMetaInfoStore::getObjectProperty(std::string_view objectId, std::string_view property) {
    return getObjectProperty(getObject(objectId), property);
}
int RealWorldObjectMetaInfoStore::getObjectPropertyInt(const RealWorldObjectSchema* object, std::string_view property) {
    // Whatever can't be answered counts as 1, just like a frame count missing from the JSON.
    return object && property == property_noofframes ? object->noofframes : 1;
}
// Keeps the values in the order of their first appearance: red, green, red gives red, green. An
// object without the property adds an empty text, once.
std::vector<std::string> RealWorldObjectMetaInfoStore::getObjectPropertyValueSet(const Objects& objects,
                                                                                 std::string_view property) {
    std::vector<std::string> values;
    for (const RealWorldObjectSchema* object : objects) {
        const std::string value = getObjectProperty(object, property);
        if (std::ranges::find(values, value) == values.end()) values.push_back(value);
    }
    return values;
}
RealWorldObjectSchema* RealWorldObjectMetaInfoStore::queryObject(const Objects& objects, std::string_view property,
                                                                 std::string_view value) {
    const Objects all = queryObjectAll(objects, property, value);
    return all.empty() ? nullptr : all.front();
}
// An unknown property reads as empty for every object, so asking for it with an empty value
// returns the whole list.
RealWorldObjectMetaInfoStore::Objects RealWorldObjectMetaInfoStore::queryObjectAll(const Objects& objects,
                                                                                   std::string_view property,
                                                                                   std::string_view value) {
    Objects matching;
    std::ranges::copy_if(objects, std::back_inserter(matching),
                         [&](const auto* object) { return getObjectProperty(object, property) == value; });
    return matching;
}
bool RealWorldObjectMetaInfoStore::matchObjectOnProperties(const RealWorldObjectSchema* a,
                                                           const RealWorldObjectSchema* b,
                                                           const std::vector<std::string>& properties) {
    // The test for an empty list is needed because all_of would be true for it. A null `b` isn't
    // refused: its properties count as empty texts.
    return a && !properties.empty() && std::ranges::all_of(properties, [&](const std::string& property) {
               return getObjectProperty(a, property) == getObjectProperty(b, property);
           });
}
std::string RealWorldObjectMetaInfoStore::getObjectTypeFromId(std::string_view objectId) {
    // An id without "_" is returned whole, as find then gives npos. "fruits_set2_7" gives
    // "fruits", although getObject would try "fruits_set2" first.
    return std::string(objectId.substr(0, objectId.find('_')));
}

}  // namespace WhApp::RealWorld
