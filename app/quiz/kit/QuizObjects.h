// The catalogue's things as a quiz takes them: in lists of its own, which it may shuffle and cut, and never
// one twice. What finds too few ends the opening (`NothingToPlay`), so a game needn't check.
//
//     QuizObjects animals = pickObjects(getSetObjects(), 4);
//     QuizObjects options = pickOptions({asked}, objectsOfSet("fruit_set1"), 3);
#pragma once

#include "quiz/framework/NothingToPlay.h"
#include "schema/RealWorldObjectSchema.h"
#include "services/DataController.h"

namespace WhApp::Quiz {

// The objects themselves are shared by all games: change a copy.
using QuizObjects = std::vector<RealWorldObjectSchema*>;
// Objects for which it answers the same text count as one: their first letter, say, or their colour.
using Likeness = std::function<std::string(const RealWorldObjectSchema&)>;

// --- for the opening
QuizObjects objectsOfSet(const std::string& setName);  // in the catalogue's order; at least one
RealWorldObjectSchema& objectWithId(const std::string& objectId);
// So many different ones, by chance. Without a likeness, those of one name count as one.
QuizObjects pickObjects(QuizObjects from, std::size_t count, const Likeness& likeness = {});
// The right ones and others that are unlike them and each other, so many in all, shuffled.
QuizObjects pickOptions(QuizObjects right, QuizObjects from, std::size_t count, const Likeness& likeness = {});

// A file "json/objectMeta/NAME.json" in a format of the game's own. The name comes from content.
std::string objectFilePath(const std::string& name);
template <class Parser>
auto loadObjectFile(const std::string& name, Parser parser) {
    const std::string path = objectFilePath(name);
    auto content = DataController::getInstance()->Request({.localPath = path}, std::move(parser));
    requireContent(content != nullptr, path + " can't be read");
    return content;
}

// --- at any time
std::string imageOf(const std::string& objectId);         // empty, with a log line, when the catalogue lacks it
std::string wordOf(const RealWorldObjectSchema& object);  // "cat" for the name "english_cat"
QuizObjects withWordLength(QuizObjects objects, std::size_t shortest, std::size_t longest);

}  // namespace WhApp::Quiz
