#include "activities/framework/ActivityFactory.h"

#include "activities/framework/ActivityBaseLayer.h"
#include "activities/framework/ActivityBaseScene.h"
#include "activities/framework/ActivityManager.h"
#include "common/BigFactory.h"
#include "common/Utilities.h"
#include "platform/Instrumentation.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr std::string_view pageIds[] = {"ActivityPage",           "QueenActivityPage", "AlphabetActivityPageV2",
                                        "AlphabetActivityPageV3", "SnailActivityPage", "VaccumActivityPage",
                                        "ColoringActivityPageV2"};

// Filled while the library loads.
template <class Creator>
using Rows = std::map<std::string, Creator, std::less<>>;
Rows<ActivityFactory::Creator>& activities() {
    static Rows<ActivityFactory::Creator> rows;
    return rows;
}
Rows<ActivityFactory::ManagerCreator>& managers() {
    static Rows<ActivityFactory::ManagerCreator> rows;
    return rows;
}

const ActivityManagerRow ordinary{"ActivityPage", [](const std::string& uri) -> Node* {
                                      if (activities().contains(Url::getParam(uri, "name")))
                                          return ActivityManager::createWithUri(uri);
                                      return nullptr;
                                  }};

}  // namespace

void ActivityFactory::addActivity(std::string_view name, Creator creator) {
    activities().insert_or_assign(std::string(name), std::move(creator));
}

void ActivityFactory::addManager(std::string_view pageId, ManagerCreator creator) {
    managers().insert_or_assign(std::string(pageId), std::move(creator));
}

std::vector<std::string> ActivityFactory::getActivityNames() {
    std::vector<std::string> names;
    for (const auto& [name, creator] : activities()) names.push_back(name);
    return names;
}

void ActivityFactory::registerWithBigFactory() {
    for (auto id : pageIds) BigFactory::getInstance()->registerwithFactory(id, createNode);
}

Node* ActivityFactory::createNode(const std::string& pageId, const std::string& uri) {
    if (std::find(std::begin(pageIds), std::end(pageIds), pageId) == std::end(pageIds)) return nullptr;
    return ActivityBaseScene::createWithUri(uri);
}

Node* ActivityFactory::createManager(const std::string& pageId, const std::string& uri) {
    auto row = managers().find(pageId);
    return row == managers().end() ? nullptr : row->second(uri);
}

ActivityBaseLayer* ActivityFactory::createQuizLayer(const std::string& name, const std::string& uri) {
    Url url(uri);
    auto row = activities().find(name);
    ActivityBaseLayer* layer = row == activities().end() ? nullptr : row->second(url);
    std::string event = name;
    if (name == "MathPracticeActivityLayer") {
        std::string operation = url.getParam("params_operationType");
        Utilities::capitalize(operation);
        event = Utilities::format("MathPractionActivityLayer_{0}", operation);
    }
    Instrumentation::getInstance()->logEventWithName(EventType::pagein, event);
    return layer;
}

}  // namespace WhApp::ActivityCommon
