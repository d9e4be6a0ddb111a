/*
 * Holds the tables from names to creators and makes pages from them. A request for a page goes
 * from `createNode` through the scene to `createManager`, which runs the creator stored for the
 * page id. For "ActivityPage" that creator first checks that the activity has a row, and the
 * manager later gets the layer itself from `createQuizLayer`. Rows must be in place before
 * `registerWithBigFactory` runs, as it passes on just the page ids it finds.
 */
#include "activities/framework/ActivityFactory.h"

#include "activities/framework/ActivityBaseLayer.h"
#include "activities/framework/ActivityBaseScene.h"
#include "activities/framework/ActivityManager.h"
#include "common/BigFactory.h"
#include "platform/Instrumentation.h"

namespace WhApp::ActivityCommon {

namespace {

// Filled while the library loads.
template <class Creator>
std::map<std::string, Creator, std::less<>>& rowsOf() {
    // A static inside the function is built on first use, so rows in other source files can be
    // added during start-up in whatever order those files are initialised. Each creator type has a
    // map of its own.
    static std::map<std::string, Creator, std::less<>> rows;
    return rows;
}

template <class Creator>
std::vector<std::string> namesOf() {
    std::vector<std::string> names;
    for (const auto& [name, creator] : rowsOf<Creator>()) names.push_back(name);
    return names;
}

void logPageIn(const std::string& name) {
    Instrumentation::getInstance()->logEventWithName(EventType::pagein, name);
}

// An unknown name gets no page, so the child stays where it is.
Node* createActivityManager(const std::string& uri) {
    const std::string name = Url::getParam(uri, "name");
    // Checked before a manager exists, since the manager looks for its layer only on entering and
    // would then have to navigate back.
    if (rowsOf<ActivityFactory::Creator>().contains(name)) return ActivityManager::createWithUri(uri);
    logPageIn(name);
    return nullptr;
}
const ActivityManagerRow ordinary{"ActivityPage", createActivityManager};

}  // namespace

void ActivityFactory::addActivity(std::string_view name, Creator creator) {
    // A second row of the same name replaces the first.
    rowsOf<Creator>().insert_or_assign(std::string(name), std::move(creator));
}

void ActivityFactory::addCustomActivity(std::string_view name, CustomCreator creator) {
    rowsOf<CustomCreator>().insert_or_assign(std::string(name), std::move(creator));
}

void ActivityFactory::addManager(std::string_view pageId, ManagerCreator creator) {
    rowsOf<ManagerCreator>().insert_or_assign(std::string(pageId), std::move(creator));
}

std::vector<std::string> ActivityFactory::getActivityNames() {
    return namesOf<Creator>();
}

std::vector<std::string> ActivityFactory::getManagerPageIds() {
    return namesOf<ManagerCreator>();
}

void ActivityFactory::registerWithBigFactory() {
    // The same function serves every id; `createWithUri` reads the id again from the URI.
    for (const auto& [id, creator] : rowsOf<ManagerCreator>())
        BigFactory::getInstance()->registerwithFactory(id, createNode);
}

Node* ActivityFactory::createNode(const std::string&, const std::string& uri) {
    return ActivityBaseScene::createWithUri(uri);
}

Node* ActivityFactory::createManager(const std::string& pageId, const std::string& uri) {
    auto row = rowsOf<ManagerCreator>().find(pageId);
    return row == rowsOf<ManagerCreator>().end() ? nullptr : row->second(uri);
}

ActivityBaseLayer* ActivityFactory::createQuizLayer(const std::string& name, const std::string& uri) {
    Url url(uri);
    auto row = rowsOf<Creator>().find(name);
    // `url` lives only as long as this call, so a creator must copy what it wants to keep.
    ActivityBaseLayer* layer = row == rowsOf<Creator>().end() ? nullptr : row->second(url);
    // Logged after creation, because the layer itself may supply the name to log. A failed
    // creation is logged too, under the name asked for.
    logPageIn(layer && !layer->pageInName.empty() ? layer->pageInName : name);
    return layer;
}

ActivityBaseLayer* ActivityFactory::createCustomActivityLayer(const std::string& name, const std::string& uri,
                                                              void* interPageData) {
    auto row = rowsOf<CustomCreator>().find(name);
    ActivityBaseLayer* layer = row == rowsOf<CustomCreator>().end() ? nullptr : row->second(uri, interPageData);
    logPageIn(name);
    return layer;
}

}  // namespace WhApp::ActivityCommon
