// Makes activity layers by class name. Each activity makes itself known with one row in its own source file,
//
//     static const ActivityRow row{"PoppingBallsActivityLayer", withOperationType<PoppingBallsActivityLayer>};
//
// and a name whose row isn't there answers null.
#pragma once

#include "common/Url.h"

#include <functional>

namespace WhApp::ActivityCommon {

class ActivityBaseLayer;

class ActivityFactory {
public:
    using Creator = std::function<ActivityBaseLayer*(const Url& uri)>;
    using ManagerCreator = std::function<Node*(const std::string& uri)>;

    static void registerWithBigFactory();
    // The scene of an activity page; null when its activity or its manager doesn't exist.
    static Node* createNode(const std::string& pageId, const std::string& uri);
    static ActivityBaseLayer* createQuizLayer(const std::string& name, const std::string& uri);
    // The manager that runs the activities of a page id.
    static Node* createManager(const std::string& pageId, const std::string& uri);

    static void addActivity(std::string_view name, Creator creator);
    static void addManager(std::string_view pageId, ManagerCreator creator);
    static std::vector<std::string> getActivityNames();  // those that have a row
};

struct ActivityRow {
    ActivityRow(std::string_view name, ActivityFactory::Creator creator) {
        ActivityFactory::addActivity(name, std::move(creator));
    }
};

// For activities that run over several pages under a manager of their own.
struct ActivityManagerRow {
    ActivityManagerRow(std::string_view pageId, ActivityFactory::ManagerCreator creator) {
        ActivityFactory::addManager(pageId, std::move(creator));
    }
};

// What the activities' `create` functions want to know of the page's URI.
template <class Layer>
ActivityBaseLayer* withOperationType(const Url& uri) {
    return Layer::create(uri.getParam("params_operationType"));
}
template <class Layer>
ActivityBaseLayer* withWholeUri(const Url& uri) {
    return Layer::create(uri.getUri());
}
template <class Layer>
ActivityBaseLayer* withNothing(const Url&) {
    return Layer::create();
}

}  // namespace WhApp::ActivityCommon
