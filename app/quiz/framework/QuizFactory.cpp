/*
 * Holds two tables of creators, one for quiz layers and one for pages, and looks a name up in them
 * when something is to be made. Rows arrive through addQuiz and addPage, mostly before main runs.
 * registerWithBigFactory then passes the page names on, so it has to run after the page rows are
 * in.
 */
#include "quiz/framework/QuizFactory.h"

#include "common/BigFactory.h"

namespace WhApp::Common {

namespace {

// Filled while the library loads, by the rows in the quizzes' and pages' own files.
template <class Creator>
using Rows = std::map<std::string, Creator, std::less<>>;
// A static inside a function is built on first use, so a row from another source file can be added
// before this file's own globals are initialised.
Rows<QuizFactory::QuizCreator>& quizRows() {
    static Rows<QuizFactory::QuizCreator> rows;
    return rows;
}
Rows<QuizFactory::PageCreator>& pageRows() {
    static Rows<QuizFactory::PageCreator> rows;
    return rows;
}

}  // namespace

std::map<std::string, QuizType, std::less<>> QuizFactory::quizNameToKeyMap;

void QuizFactory::createQuizNameToKeyMap() {
    // emplace keeps an existing entry, so a repeated call changes nothing.
    for (QuizType type = QuizName::First; type <= QuizName::Last; ++type)
        quizNameToKeyMap.emplace(QuizName::getQuizNameFromQuizType(type), type);
}

QuizFactory::QuizCreator QuizFactory::addQuiz(std::string_view quizName, QuizCreator creator) {
    // An unknown name yields an empty creator. Storing an empty one leaves the key in the map,
    // which is why getQuizNames and createQuizLayer test the creator too.
    return std::exchange(quizRows()[std::string(quizName)], std::move(creator));
}

void QuizFactory::addPage(std::string_view pageName, PageCreator creator) {
    pageRows().insert_or_assign(std::string(pageName), std::move(creator));
}

std::vector<std::string> QuizFactory::getQuizNames() {
    std::vector<std::string> names;
    for (const auto& [name, creator] : quizRows())
        if (creator) names.push_back(name);
    return names;
}

std::vector<std::string> QuizFactory::getPageNames() {
    std::vector<std::string> names;
    for (const auto& [name, creator] : pageRows()) names.push_back(name);
    return names;
}

QuizBaseLayer* QuizFactory::createQuizLayer(std::string_view quizName) {
    auto row = quizRows().find(quizName);
    return row == quizRows().end() || !row->second ? nullptr : row->second();
}

void QuizFactory::registerWithBigFactory() {
    // Each name gets the same createNode, which looks up the row at call time, so a creator
    // replaced later still takes effect.
    for (const auto& [name, creator] : pageRows()) BigFactory::getInstance()->registerwithFactory(name, createNode);
}

Node* QuizFactory::createNode(std::string_view pageName, const std::string& uri) {
    auto row = pageRows().find(pageName);
    return row == pageRows().end() ? nullptr : row->second(uri);
}

}  // namespace WhApp::Common
