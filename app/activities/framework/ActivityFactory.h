// Makes activity layers by class name. Each activity makes itself known with one row in its own source file,
//
//     const ActivityRow row{"WhaleActivityLayer", createScreen};
//
// and a name whose row isn't there answers null. Games that are pages of their own have an `OwnPageRow`.
#pragma once

#include "common/Url.h"

#include <functional>

namespace WhApp::ActivityCommon {

class ActivityBaseLayer;

class ActivityFactory {
public:
    using Creator = std::function<ActivityBaseLayer*(const Url& uri)>;
    using CustomCreator = std::function<ActivityBaseLayer*(const std::string& uri, void* interPageData)>;
    using ManagerCreator = std::function<Node*(const std::string& uri)>;

    static void registerWithBigFactory();
    // The scene of an activity page; null when its activity or its manager doesn't exist.
    static Node* createNode(const std::string& pageId, const std::string& uri);
    static ActivityBaseLayer* createQuizLayer(const std::string& name, const std::string& uri);
    // A page that shares data with the other pages of its manager.
    static ActivityBaseLayer* createCustomActivityLayer(const std::string& name, const std::string& uri,
                                                        void* interPageData);
    // The manager that runs the activities of a page id.
    static Node* createManager(const std::string& pageId, const std::string& uri);

    static void addActivity(std::string_view name, Creator creator);
    static void addCustomActivity(std::string_view name, CustomCreator creator);
    static void addManager(std::string_view pageId, ManagerCreator creator);

    // What has a row.
    static std::vector<std::string> getActivityNames();
    static std::vector<std::string> getManagerPageIds();
};

struct ActivityRow {
    ActivityRow(std::string_view name, ActivityFactory::Creator creator) {
        ActivityFactory::addActivity(name, std::move(creator));
    }
};

// For `createCustomActivityLayer`:  const CustomActivityRow<QueenHomePageLayer> row{"QueenHomePageLayer"};
template <class Layer>
struct CustomActivityRow {
    explicit CustomActivityRow(std::string_view name) {
        ActivityFactory::addCustomActivity(
            name, [](const std::string& uri, void* interPageData) { return Layer::create(uri, interPageData); });
    }
};

// For activities that run over several pages under a manager of their own.
struct ActivityManagerRow {
    ActivityManagerRow(std::string_view pageId, ActivityFactory::ManagerCreator creator) {
        ActivityFactory::addManager(pageId, std::move(creator));
    }
};

}  // namespace WhApp::ActivityCommon
