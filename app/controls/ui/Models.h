// Fetch the files of pages and of their clusters, and read them into records.
#pragma once

#include "schema/PageSchema.h"
#include "services/DataController.h"

namespace WhApp::Controls {

class ModelBase {
public:
    virtual ~ModelBase() = default;
    virtual ViewData fetchData(const Query& query) = 0;  // null when there is no such file

    // Reads a cluster file. The components of all its blocks go into one block, of the last block's type.
    static ClusterDataSchema processClusterDataSchema(const JsonDictionary& json);
    // The same, but null when there is nothing in it.
    static std::unique_ptr<ClusterDataSchema> parseClusterToShow(const JsonDictionary& json);
    static std::string blockTypeOf(std::string_view type);  // its name, which may have more text around it
};

class PageModelBase : public ModelBase {
public:
    ViewData fetchData(const Query& query) override;
    // The shipped "json/pages/ID.json". Null, and a log line, when there is none.
    std::shared_ptr<const PageDataSchema> fetchPage(const std::string& pageId);

    static PageDataSchema parsePage(const JsonDictionary& json);
};

class ClusterModelBase : public ModelBase {
public:
    std::shared_ptr<const ClusterDataSchema> lastData;  // the server's, once that has a newer one

    ViewData fetchData(const Query& query) override;

private:
    Ref<Promise> answer_;
};

}  // namespace WhApp::Controls
