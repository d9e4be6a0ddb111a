// Pages that are described by data: a page lists its clusters, a cluster its components, and each component
// names the template that draws it.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Schema {

// What a view can show. Records come from shared content files: nobody changes them.
struct ViewRecord {
    virtual ~ViewRecord() = default;
};
using ViewData = std::shared_ptr<const ViewRecord>;

// --- page files: "json/pages/ID.json"

struct ClusterConfigSchema : ViewRecord {
    std::string title, type, name;
    std::string requestUri;  // path of the cluster file
};

struct PanelDataSchema : ViewRecord {
    std::vector<std::shared_ptr<const ClusterConfigSchema>> clusters;
};

struct PageDataSchema : ViewRecord {
    std::string id, title, bgAudio;
    std::string bgImage;  // of a subject or shelf, in place of the home page's
    std::shared_ptr<const PanelDataSchema> panel;
};

// --- cluster files

struct IUIComponentData {
    std::string templateName;
    ViewData templateData;
};

struct SkillIUIComponentData {
    std::string skillType;
    std::vector<IUIComponentData> components;
};

struct ListViewData : ViewRecord {
    std::vector<IUIComponentData> components;
    std::vector<SkillIUIComponentData> skillGroups;
    std::map<std::string, std::string> styles;
};

struct AbsolutePositionViewBlockSchema : ViewRecord {
    std::vector<IUIComponentData> components;
};

struct ViewBlockDataSchema {
    std::string type;
    std::shared_ptr<const ListViewData> data;
};

struct ClusterDataSchema : ViewRecord {
    std::string title;
    std::vector<ViewBlockDataSchema> viewBlocks;
};

// --- what the templates draw

struct TileSchema : ViewRecord {  // everything that can be tapped on
    std::string type;
    std::string clicktarget;
    std::string backgroundColor;
    std::string image, title;
};

// "smallTileTemplateV2" and "promoTileTemplate"
struct SmallTileTemplateV2Schema : TileSchema {
    std::string name;      // of the quiz or activity
    std::string titleImg;  // the caption as a picture
    int homeListToggleViewType = 0;
    float animationFrameRate = 0;
    bool isAnimationSupported = false;
    std::vector<std::string> animationFrames;
};

// "largeImgTileTemplate", "homePageModuletilev2" and "moreButtonTileTemplateV5"
struct LargeImgTileTemplateSchema : TileSchema {};
struct WideHeaderTemplateSchema : TileSchema {};
struct GenericChartTemplateSchema : TileSchema {
    std::string text;
};
struct AlphabetChartTemplateSchema : TileSchema {};
struct NumberChartTemplateSchema : TileSchema {
    std::string number, alpha, color;
};
struct AdTileTemplateSchema : TileSchema {
    std::string name;
};
struct NumbersBigObjectSubItemTemplateSchema {
    std::string image, clicktarget;
    int posX = 0, posY = 0;
};
struct NumbersBigObjectTemplateSchema : TileSchema {
    int number = 0;
    std::vector<NumbersBigObjectSubItemTemplateSchema> subItems;
};
struct AlphabetBigObjectTemplateSchema : TileSchema {
    std::string imageAudio, word, wordAudio, letter, letterAudio;
};
struct AbsolutePositionTemplateSchema : TileSchema {
    int posX = 0, posY = 0;
};
struct imageTileSchema : ViewRecord {
    std::string image, caption;
};
struct HomePageModuleTileSchema : TileSchema {
    std::string playimage, playtarget;
};

}  // namespace WhApp::Schema
