/*
 * Reads the JSON of pages and clusters into typed records. Each item of a cluster is looked up by
 * its type in a table of reader functions, which start from the shared tile fields and add their
 * own. The readers' results are gathered into one list, and a cluster with nothing in it becomes
 * null. The two fetchData methods only pass the fitting parser to DataController, which calls for
 * the file; the cluster model also keeps the latest data it was given.
 */
#include "controls/ui/Models.h"

#include "common/Utilities.h"

namespace WhApp::Controls {

namespace {

constexpr std::string_view GreyBackground = "F2F2F2";

// Fills the fields that the tile records have in common. The type is read from the item itself,
// the rest from the item's inner "data" dictionary, so callers must pass both.
template <class Record>
std::shared_ptr<Record> tile(const JsonDictionary& item, const JsonDictionary& data) {
    auto record = std::make_shared<Record>();
    record->type = item.getItemStringValue("type");
    record->clicktarget = data.getItemStringValue("clicktarget");
    record->backgroundColor = data.getItemStringValue("backgroundColor");
    record->image = data.getItemStringValue("image");
    record->title = data.getItemStringValue("title");
    return record;
}

template <class Record>
std::shared_ptr<Record> greyTile(const JsonDictionary& item, const JsonDictionary& data) {
    auto record = tile<Record>(item, data);
    // Set after the shared fields are read, so a colour given in the file has no effect on these
    // tiles.
    record->backgroundColor = GreyBackground;
    return record;
}

// Returns the concrete record rather than ViewData, because smallTile goes on to fill in more of
// its fields.
std::shared_ptr<SmallTileTemplateV2Schema> promoTile(const JsonDictionary& item, const JsonDictionary& data) {
    auto record = tile<SmallTileTemplateV2Schema>(item, data);
    record->name = item.getItemStringValue("name");
    // The title inside "data" wins; the item's own is used only when that one is empty.
    if (record->title.empty()) record->title = item.getItemStringValue("title");
    record->titleImg = data.getItemStringValue("titleImg");
    return record;
}

ViewData smallTile(const JsonDictionary& item, const JsonDictionary& data) {
    auto record = promoTile(item, data);
    record->homeListToggleViewType = item.getItemIntValue("homeListToggleViewType", 1);
    record->animationFrameRate = data.getItemFloatValue("animationFrameRate", 1);
    record->isAnimationSupported = data.getItemBoolvalue("isAnimationSupported");
    record->animationFrames = data.getStrings("animationFrames");
    return record;
}

ViewData chartTile(const JsonDictionary& item, const JsonDictionary& data) {
    auto record = greyTile<GenericChartTemplateSchema>(item, data);
    record->text = data.getItemStringValue("text");
    return record;
}

ViewData numberTile(const JsonDictionary& item, const JsonDictionary& data) {
    auto record = greyTile<NumberChartTemplateSchema>(item, data);
    // Kept as text here, while numberCard reads a field of the same name as an integer.
    record->number = data.getItemStringValue("number");
    record->alpha = data.getItemStringValue("alpha");
    record->color = data.getItemStringValue("color");
    return record;
}

ViewData adTile(const JsonDictionary& item, const JsonDictionary& data) {
    auto record = tile<AdTileTemplateSchema>(item, data);
    record->name = data.getItemStringValue("name");
    return record;
}

ViewData numberCard(const JsonDictionary& item, const JsonDictionary& data) {
    auto record = tile<NumbersBigObjectTemplateSchema>(item, data);
    record->number = data.getItemIntValue("number");
    for (const auto& part : data.getItems("subItems"))
        record->subItems.push_back({part.getItemStringValue("image"), part.getItemStringValue("clicktarget"),
                                    part.getItemIntValue("posX"), part.getItemIntValue("posY")});
    return record;
}

ViewData alphabetCard(const JsonDictionary& item, const JsonDictionary& data) {
    auto record = tile<AlphabetBigObjectTemplateSchema>(item, data);
    record->imageAudio = data.getItemStringValue("imageAudio");
    record->word = data.getItemStringValue("word");
    record->wordAudio = data.getItemStringValue("wordAudio");
    record->letter = data.getItemStringValue("letter");
    record->letterAudio = data.getItemStringValue("letterAudio");
    return record;
}

ViewData moduleTile(const JsonDictionary& item, const JsonDictionary& data) {
    auto record = tile<HomePageModuleTileSchema>(item, data);
    record->playimage = data.getItemStringValue("playimage");
    record->playtarget = data.getItemStringValue("playtarget");
    return record;
}

using ReadTemplate = std::function<ViewData(const JsonDictionary& item, const JsonDictionary& data)>;
// Keys must match the item's type exactly. They are views of string literals, which live as long
// as the program; a key made from a temporary string would dangle. Several types may share a
// reader, and the record still tells them apart by its type field.
const std::map<std::string_view, ReadTemplate> templates{
    {"smallTileTemplateV2", smallTile},
    {"promoTileTemplate", promoTile},
    {"largeImgTileTemplate", tile<LargeImgTileTemplateSchema>},
    {"homePageModuletilev2", tile<LargeImgTileTemplateSchema>},
    {"moreButtonTileTemplateV5", tile<LargeImgTileTemplateSchema>},
    {"wideHeaderTemplate", greyTile<WideHeaderTemplateSchema>},
    {"genericChartTemplate", chartTile},
    {"adTile300x250", adTile},
    {"alphabetsChartTemplate", greyTile<AlphabetChartTemplateSchema>},
    {"numberChartTemplate", numberTile},
    {"numbersBigObjectTemplate", numberCard},
    {"alphabetBigObjectTemplate", alphabetCard},
    {"homePageModuletile", moduleTile},
};

}  // namespace

std::string ModelBase::blockTypeOf(std::string_view type) {
    if (type.find("ChartViewBlock") != type.npos) return "ChartViewBlock";
    // The bare name comes last because it is part of all the others: tried first, it would turn a
    // V3 block into one without a version. Text around the name is ignored, so
    // "SkillsHomeTilesListViewBlock" gives "HomeTilesListViewBlock".
    for (const char* version : {"V2", "V3", "V4", "V5", "V6", "V7", "V8", "V9", "V10", ""}) {
        std::string name = std::string("HomeTilesListViewBlock") + version;
        if (type.find(name) != type.npos) return name;
    }
    return "GridViewBlock";
}

ClusterDataSchema ModelBase::processClusterDataSchema(const JsonDictionary& json) {
    ClusterDataSchema cluster;
    cluster.title = json.getItemStringValue("title");
    auto list = std::make_shared<ListViewData>();
    list->styles["layout"] = "Tov.ListView";
    // Declared outside the loop so that the last block's type is still there for blockTypeOf
    // afterwards. With no blocks at all the result is "GridViewBlock".
    std::string type;
    for (const auto& block : json.getItems("viewBlocks")) {
        type = block.getItemStringValue("type");
        // The data of this block is one level deeper: groups, each with its own items. They go to
        // skillGroups, and the continue below keeps the groups from being read as items.
        if (type == "SkillsHomeTilesListViewBlock") {
            for (const auto& group : block.getItems("data")) {
                SkillIUIComponentData skill{group.getItemStringValue("skillType"), {}};
                // Items of other types are dropped. promoTile is called directly, so the toggle
                // and animation fields that smallTile reads are left alone here.
                for (const auto& item : group.getItems("data"))
                    if (item.getItemStringValue("type") == "smallTileTemplateV2")
                        skill.components.push_back(
                            {"smallTileTemplateV2", promoTile(item, item.getSubDictionary("data"))});
                // A group is added even if none of its items were kept, and parseClusterToShow
                // then counts the cluster as not empty.
                list->skillGroups.push_back(std::move(skill));
            }
            continue;
        }
        for (const auto& item : block.getItems("data")) {
            auto found = templates.find(item.getItemStringValue("type"));
            // An item of a type not in the table is skipped without a message, and the others
            // still show.
            if (found != templates.end())
                list->components.push_back(
                    {std::string(found->first), found->second(item, item.getSubDictionary("data"))});
        }
    }
    // Exactly one block is added, even for an empty file; parseClusterToShow relies on that when
    // it takes the front one.
    cluster.viewBlocks.push_back({blockTypeOf(type), list});
    return cluster;
}

std::unique_ptr<ClusterDataSchema> ModelBase::parseClusterToShow(const JsonDictionary& json) {
    auto cluster = std::make_unique<ClusterDataSchema>(processClusterDataSchema(json));
    const ListViewData& list = *cluster->viewBlocks.front().data;
    // The condition is evaluated before the move, so the list is still owned by the cluster while
    // it is looked at.
    return list.components.empty() && list.skillGroups.empty() ? nullptr : std::move(cluster);
}

ViewData ClusterModelBase::fetchData(const Query& query) {
    // The callback holds a bare pointer to this model, so the model must still exist whenever it
    // runs.
    const auto response = DataController::getInstance()->RequestV2(
        query, parseClusterToShow, [this](const ResponseSchema<ClusterDataSchema>* answer) {
            // An answer that is missing, unmodified or without data leaves the earlier data in
            // place.
            if (answer && answer->isModified && answer->data) lastData = answer->data;
        });
    answer_ = response.promise;
    // The caller gets the data at hand now. A later answer changes only lastData, so whoever wants
    // the newer version must read that member again.
    return lastData = response.data;
}

ViewData PageModelBase::fetchData(const Query& query) {
    return DataController::getInstance()->Request(query, parsePage);
}

std::shared_ptr<const PageDataSchema> PageModelBase::fetchPage(const std::string& pageId) {
    ViewData page;
    // The id becomes part of a path, so one that is not a plain name is not looked up at all; it
    // ends like a missing file, with null and a log line.
    if (Utilities::isPlainName(pageId)) page = fetchData({.localPath = "json/pages/" + pageId + ".json"});
    if (!page) log("no page file for \"" + pageId + "\"; the page is empty");
    // The unchecked cast holds because fetchData reads with parsePage, which yields a
    // PageDataSchema. An override of fetchData must yield the same type. A null stays null.
    return std::static_pointer_cast<const PageDataSchema>(page);
}

PageDataSchema PageModelBase::parsePage(const JsonDictionary& json) {
    PageDataSchema page;
    page.id = json.getItemStringValue("id");
    page.title = json.getItemStringValue("title");
    page.bgAudio = json.getItemStringValue("bgAudio");
    page.bgImage = json.getItemStringValue("bgImage");
    // The panel is set even when the file lists no clusters, so a parsed page has one that may be
    // empty. Only each cluster's description is read here; nothing is requested from its
    // requestUri.
    auto panel = std::make_shared<PanelDataSchema>();
    for (const auto& item : json.getSubDictionary("panel").getItems("clusters")) {
        auto cluster = std::make_shared<ClusterConfigSchema>();
        cluster->name = item.getItemStringValue("name");
        cluster->title = item.getItemStringValue("title");
        cluster->type = item.getItemStringValue("type");
        cluster->requestUri = item.getItemStringValue("requestUri");
        panel->clusters.push_back(std::move(cluster));
    }
    page.panel = std::move(panel);
    return page;
}

}  // namespace WhApp::Controls
