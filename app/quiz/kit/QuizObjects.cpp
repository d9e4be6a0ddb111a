/*
 * Finds sets and objects in the catalogue and draws different ones from them by chance. The lists
 * hold pointers, so a copied or shuffled list still leads to the same objects. objectsOfSet and
 * objectWithId insist on finding something, while imageOf makes do with a line in the log and an
 * empty path.
 */
#include "quiz/kit/QuizObjects.h"

#include "common/Utilities.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"

#include <set>

namespace WhApp::Quiz {

QuizObjects objectsOfSet(const std::string& setName) {
    const RealWorldTypeSchema* set = RealWorldObjectMetaInfoStore::getInstance()->getSet(setName);
    requireContent(set && !set->objectList.empty(), "there is nothing in " + objectFilePath(setName));
    return set->objectList;
}

RealWorldObjectSchema& objectWithId(const std::string& objectId) {
    RealWorldObjectSchema* object = RealWorldObjectMetaInfoStore::getInstance()->getObject(objectId);
    requireContent(object != nullptr, "the catalogue has no " + objectId);
    return *object;
}

QuizObjects pickObjects(QuizObjects from, std::size_t count, const Likeness& likeness) {
    return pickOptions({}, std::move(from), count, likeness);
}

QuizObjects pickOptions(QuizObjects right, QuizObjects from, std::size_t count, const Likeness& likeness) {
    // What makes two objects alike is the caller's likeness if there is one, otherwise the name,
    // and the id where the name is empty.
    auto keyOf = [&likeness](const RealWorldObjectSchema* object) {
        if (likeness) return likeness(*object);
        return object->name.empty() ? object->objectId : object->name;
    };
    QuizObjects picked = std::move(right);
    std::set<std::string> taken;
    // The right ones are all kept, even if they are alike, and they bar others like them from
    // joining.
    for (const RealWorldObjectSchema* object : picked) taken.insert(keyOf(object));
    std::ranges::shuffle(from, rng());
    for (RealWorldObjectSchema* object : from) {
        // With a cow as the right one and a count of 3, two dogs and a cat add one dog and the
        // cat. The second dog's key is already taken.
        if (picked.size() < count && taken.insert(keyOf(object)).second) picked.push_back(object);
    }
    requireContent(picked.size() >= count,
                   "it needs " + std::to_string(count) + " different things and has " + std::to_string(picked.size()));
    // Without this second shuffle the right ones would stand at the front.
    std::ranges::shuffle(picked, rng());
    return picked;
}

std::string objectFilePath(const std::string& name) {
    // The character is taken as unsigned because std::isalnum isn't defined for negative values.
    // Slashes and dots are refused, so the name can't lead to another directory.
    auto isPlain = [](unsigned char character) {
        return std::isalnum(character) || character == '_' || character == '-';
    };
    requireContent(!name.empty() && std::ranges::all_of(name, isPlain), "\"" + name + "\" is no name of a file");
    return "json/objectMeta/" + name + ".json";
}

std::string imageOf(const std::string& objectId) {
    const RealWorldObjectSchema* object = RealWorldObjectMetaInfoStore::getInstance()->getObject(objectId);
    if (!object) log("Missing content: the catalogue has no " + objectId);
    return object ? object->imageUri : "";
}

std::string wordOf(const RealWorldObjectSchema& object) {
    // "a_apple" gives "apple". Without an underscore find returns npos, and adding 1 wraps it to
    // 0, so the whole name is the word.
    return object.name.substr(object.name.find('_') + 1);
}

QuizObjects withWordLength(QuizObjects objects, std::size_t shortest, std::size_t longest) {
    // Both limits are included, and the part before the underscore doesn't count: "a_apple" has
    // length 5. The list may end up empty.
    std::erase_if(objects, [=](const RealWorldObjectSchema* object) {
        const std::size_t length = wordOf(*object).size();
        return length < shortest || length > longest;
    });
    return objects;
}

}  // namespace WhApp::Quiz
