/*
 * Translates between the names of games and the URIs that open them, and tells afterwards whether
 * the right page came up. Names are looked up in the quiz and activity factories, while the URIs
 * on tiles are gathered by walking from the home page through the pages it leads to. The check
 * after opening reads the navigator's stack and the scene on the stage, so it makes sense only
 * once the page has had time to open.
 */
#include "desktop/Games.h"

#include "activities/framework/ActivityFactory.h"
#include "common/AppManager.h"
#include "common/Navigator.h"
#include "controls/ui/DomUtils.h"
#include "page/TilePages.h"
#include "quiz/framework/QuizBaseLayer.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/framework/session/QuizMetaInfo.h"
#include "services/ConfigurationBase.h"

#include <algorithm>

namespace desktop {
namespace {

using namespace WhApp;

const std::string PageUri = "appprotocol://page?id=";
const std::string GamePagePrefix = "ActivityCommon.";

bool holds(const std::vector<std::string>& names, std::string_view name) {
    return std::ranges::find(names, name) != names.end();
}

std::vector<std::string> gamePages() {
    std::vector<std::string> ids = ActivityFactory::getManagerPageIds();
    // An activity is opened through this page together with its name, which plainUri adds, so the
    // bare page is no game of its own.
    std::erase(ids, "ActivityPage");  // of all ordinary activities
    for (const std::string& id : QuizFactory::getPageNames())
        if (id.starts_with(GamePagePrefix)) ids.push_back(id);
    return ids;
}

// One that has a quiz's name goes by its longer one.
std::string gameNameOf(const std::string& activity) {
    // The short name must stay the quiz's, because plainUri asks for quizzes first and would never
    // reach the activity.
    return isQuiz(activity) ? GamePagePrefix + activity : activity;
}

std::string plainUri(const std::string& name) {
    if (isQuiz(name)) return PageUri + "PlayGroundPage&q1={id=" + name + "}";
    // The game's name is compared, but the activity's own goes into the URI: if "count" were both
    // a quiz and an activity, "ActivityCommon.count" would give "ActivityPage&name=count".
    for (const std::string& activity : ActivityFactory::getActivityNames())
        if (gameNameOf(activity) == name) return PageUri + "ActivityPage&name=" + activity;
    for (const std::string& id : gamePages())
        if (id == name || id == GamePagePrefix + name) return PageUri + id;
    return {};
}

// Goes depth first, in the order of the tiles: a target that is itself a page of tiles is replaced
// by what its tiles open. Pages visited aren't remembered, so one that two tiles lead to is listed
// twice, and the pages must not lead round in a circle.
void addTiles(const std::string& page, std::vector<std::string>& uris) {
    using namespace Page::TilePages;
    for (const Tile& tile : tilesOf(page)) {
        const std::string next = pageIdOf(tile->clicktarget);
        next.empty() ? uris.push_back(tile->clicktarget) : addTiles(next, uris);
    }
}

std::string whyNotPlayed(const std::string& name, const std::string& set) {
    if (!isQuiz(name)) return "No quiz is named " + name + ".";
    const auto* quiz = dynamic_cast<QuizBaseLayer*>(DomUtils::querySelector(stage().scene(), "quizLayer"));
    // The layer must be there and belong to this very quiz; one left from another quiz counts as
    // nothing to play.
    if (!quiz || quiz->quizMetaInfo->id != name) return name + " found nothing to play.";
    if (!set.empty() && quiz->quizSet && quiz->quizSet->id != set) return name + " has no set " + set + ".";
    return {};
}

}  // namespace

std::vector<std::string> gameNames() {
    std::vector<std::string> names = QuizFactory::getQuizNames();
    for (const std::string& activity : ActivityFactory::getActivityNames()) names.push_back(gameNameOf(activity));
    for (const std::string& page : gamePages()) names.push_back(page);
    return names;
}

bool isQuiz(std::string_view name) {
    return holds(QuizFactory::getQuizNames(), name);
}

std::string uriOfGame(std::string_view name, std::string_view parameters) {
    const std::string uri = plainUri(std::string(name));
    // An unknown name stays empty even with parameters, so that callers can still tell it by the
    // empty answer.
    return uri.empty() || parameters.empty() ? uri : uri + "&" + std::string(parameters);
}

std::vector<std::string> urisOfTiles() {
    std::vector<std::string> uris;
    addTiles(AppManager::appName(), uris);
    return uris;
}

std::string uriOnTile(const std::string& uri) {
    const std::vector<std::string> tiles = urisOfTiles();
    // The "&" after both makes a parameter's value count only as a whole: "name=count" fits a tile
    // with "name=count&level=2", but not one with "name=counting".
    const auto opensIt = [&](const std::string& tile) { return (tile + "&").starts_with(uri + "&"); };
    const auto found = std::ranges::find_if(tiles, opensIt);
    if (found == tiles.end()) log("No tile leads to " + uri);
    // A quiz keeps the URI it was asked by, even where a tile would add parameters to it.
    return found == tiles.end() || uri.find("PlayGroundPage") != uri.npos ? uri : *found;
}

std::string whyNotShown(const std::string& uri) {
    const bool isPage = uri.starts_with("appprotocol://page") || uri.starts_with("appprotocol://scene");
    if (!isPage && uri.find("://") != uri.npos) return {};  // it asks for something else than a page
    const Url page(uri);
    // The quiz that plainUri writes as "q1={id=...}" is asked for as "q1_id" here. Quizzes are
    // judged by their layer in the scene, everything else by the navigator.
    if (const std::string quiz = page.getParam("q1_id"); !quiz.empty())
        return whyNotPlayed(quiz, page.getParam("set_id"));
    const std::string id = page.getParam("id"), activity = page.getParam("name");
    // A page may lead on to another by itself; only one that fails leaves the child at home.
    const bool isAtHome = !Navigator::navStack().empty() && Navigator::isHomeUri(Navigator::navStack().back());
    // Being at home is a failure only when another page was asked for.
    if (!isAtHome || id == config()->appName()) return {};
    if (id == "ActivityPage" && !holds(ActivityFactory::getActivityNames(), activity))
        return "No activity is named " + activity + (isQuiz(activity) ? ": that is a quiz." : ".");
    return "The home page is shown in place of " + uri + ".";
}

}  // namespace desktop
