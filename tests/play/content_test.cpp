// The shipped files themselves. That each quiz has something to play is the walk's business.
#include "quiz/framework/session/QuizManager.h"
#include "tests/play/Player.h"

#include <rapidjson/document.h>
#include <rapidjson/error/en.h>
#include <tinyxml2.h>

#include <filesystem>
#include <set>

namespace {

// A reader would quietly take one of the two.
void expectNoKeyTwice(const rapidjson::Value& value, const std::string& file) {
    if (value.IsArray()) {
        for (const auto& item : value.GetArray()) expectNoKeyTwice(item, file);
    }
    if (!value.IsObject()) return;
    std::set<std::string> keys;
    for (const auto& member : value.GetObject()) {
        if (!keys.insert(member.name.GetString()).second)
            ADD_FAILURE() << file << ": \"" << member.name.GetString() << "\" stands twice";
        expectNoKeyTwice(member.value, file);
    }
}

void expectJson(const std::string& file) {
    const std::string text = engine::files().text(std::filesystem::absolute(file).string());
    rapidjson::Document json;
    // The stand-ins' rows are the desktop's own, and may have comments; the app reads plain JSON.
    if (file.starts_with("content/pictures/") || file.starts_with("content/sounds/"))
        json.Parse<rapidjson::kParseCommentsFlag | rapidjson::kParseTrailingCommasFlag>(text.c_str());
    else
        json.Parse(text.c_str());
    if (!json.HasParseError()) return expectNoKeyTwice(json, file);
    const auto line = 1 + std::count(text.begin(), text.begin() + long(json.GetErrorOffset()), '\n');
    ADD_FAILURE() << file << ":" << line << ": " << rapidjson::GetParseError_En(json.GetParseError());
}

void expectXml(const std::string& file) {
    tinyxml2::XMLDocument xml;
    if (xml.LoadFile(file.c_str()) != tinyxml2::XML_SUCCESS) ADD_FAILURE() << file << ": " << xml.ErrorStr();
}

}  // namespace

TEST(Content, EveryFileParses) {
    int count = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator("content")) {
        const std::string ending = file.path().extension();
        if (ending == ".json") expectJson(file.path());
        if (ending == ".xlf" || ending == ".svg" || ending == ".plist") expectXml(file.path());
        ++count;
    }
    EXPECT_GT(count, 0);
}

// One that doesn't load would leave the child before an empty page.
TEST(Content, EveryOfferedQuizOpens) {
    play::Tablet tablet;
    tablet.realLimit = 400;  // on a new machine it makes the stand-ins of every quiz
    tablet.play([](play::Player& child) {
        child.waitsForHome();
        child.allowsMissing("");  // each quiz's own walk tells
        const auto quizzes = WhApp::QuizManager::getInstance()->getAvailableQuizzes();
        EXPECT_FALSE(quizzes.empty());
        for (const WhApp::QuizMetaInfo* quiz : quizzes) child.opensGame(quiz->id);
    });
}
