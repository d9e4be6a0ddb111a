// Makes quiz layers by quiz name and pages by page name. It knows neither the quizzes nor the pages:
// each makes itself known with one row in its own source file,
//
//     static const QuizRow<BalloonPopQuiz> row{"BalloonPopQuiz"};
//     static const PageRow page{"HomePage", [](const std::string& uri) { return PageScene::createWithUri(uri); }};
//
// and a name whose row isn't there answers null.
#pragma once

#include "quiz/framework/QuizType.h"

#include <functional>
#include <initializer_list>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace WhApp::Quiz {
class QuizBaseLayer;
}

namespace WhApp::Common {

class QuizFactory {
public:
    using QuizCreator = std::function<QuizBaseLayer*()>;
    using PageCreator = std::function<Node*(const std::string& uri)>;

    // --- quizzes
    static std::map<std::string, QuizType, std::less<>> quizNameToKeyMap;
    static void createQuizNameToKeyMap();
    static QuizBaseLayer* createQuizLayer(std::string_view quizName);

    // --- pages
    static void registerWithBigFactory();
    static Node* createNode(std::string_view pageName, const std::string& uri);

    // Answers the creator that was there before; an empty one takes the row away.
    static QuizCreator addQuiz(std::string_view quizName, QuizCreator creator);
    static void addPage(std::string_view pageName, PageCreator creator);
    // What has a row.
    static std::vector<std::string> getQuizNames();
    static std::vector<std::string> getPageNames();
};

template <class Layer>
struct QuizRow {
    explicit QuizRow(std::string_view quizName) {
        QuizFactory::addQuiz(quizName, [] { return make<Layer>(); });
    }
};

struct PageRow {
    PageRow(std::string_view pageName, QuizFactory::PageCreator creator) {
        QuizFactory::addPage(pageName, std::move(creator));
    }
    PageRow(std::initializer_list<std::string_view> pageNames, const QuizFactory::PageCreator& creator) {
        for (auto name : pageNames) QuizFactory::addPage(name, creator);
    }
};

}  // namespace WhApp::Common
