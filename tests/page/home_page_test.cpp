// Cluster files, and the strip of tiles that the home page makes of them.
#include "controls/ui/ClusterControl.h"
#include "page/HomePageLayerController.h"
#include "services/JsonDictionary.h"

using namespace WhApp;

namespace {

// Turns a JSON text into the schema that the tests examine. The expectation reports a text that
// doesn't parse, which could otherwise pass for an empty cluster.
ClusterDataSchema cluster(std::string_view json) {
    JsonDictionary dictionary;
    EXPECT_TRUE(dictionary.initWithDescription(json));
    return ModelBase::processClusterDataSchema(dictionary);
}

std::string blockType(const std::string& type) {
    // A missing block makes at() throw, which fails the test instead of reading beyond the end.
    return cluster(R"({"viewBlocks": [{"type": ")" + type + R"("}]})").viewBlocks.at(0).type;
}

}  // namespace

TEST(ClusterFile, TheTypeOfTheLastBlockChoosesTheLayout) {
    // Even an empty file gives one block, a grid, so a reader can count on the first block.
    EXPECT_EQ(cluster("{}").viewBlocks.at(0).type, "GridViewBlock");
    EXPECT_EQ(blockType("ListViewBlock"), "GridViewBlock");
    // A known name is found anywhere inside the type, so what stands before and after it doesn't
    // matter.
    EXPECT_EQ(blockType("My.HomeTilesListViewBlockV5.New"), "HomeTilesListViewBlockV5");
    // The plain HomeTilesListViewBlock is also part of this type, so the longer name has to win.
    EXPECT_EQ(blockType("HomeTilesListViewBlockV10"), "HomeTilesListViewBlockV10");
    EXPECT_EQ(blockType("SkillsHomeTilesListViewBlock"), "HomeTilesListViewBlock");

    auto merged = cluster(R"({"viewBlocks": [
        {"type": "ChartViewBlock", "data": [{"type": "wideHeaderTemplate", "data": {"title": "a"}}]},
        {"type": "GridViewBlock", "data": [{"type": "SmallTileTemplateV2"}, {"type": "promoTileTemplate"}]}]})");
    // Both blocks become one, which takes its type from the last and its components from both in
    // order: the header of the first, then the promo tile.
    ASSERT_EQ(merged.viewBlocks.size(), 1u);
    EXPECT_EQ(merged.viewBlocks[0].type, "GridViewBlock");
    // SmallTileTemplateV2 with a capital S is the unknown one, so template names must match in
    // case.
    ASSERT_EQ(merged.viewBlocks[0].data->components.size(), 2u);  // an unknown template makes nothing
    EXPECT_EQ(merged.viewBlocks[0].data->components[1].templateName, "promoTileTemplate");
}

TEST(ClusterFile, SmallTilesHaveTheirDefaults) {
    auto data = cluster(R"({"viewBlocks": [{"type": "HomeTilesListViewBlock", "data": [
        {"type": "smallTileTemplateV2", "name": "Quiz", "title": "outer", "data": {"clicktarget": "uri", "image": "i"}},
        {"type": "smallTileTemplateV2", "title": "outer",
         "data": {"title": "inner", "animationFrames": ["1.png", "2.png"], "image": 7}}]}]})")
                    .viewBlocks.at(0)
                    .data;
    auto tile = [&](std::size_t i) {
        return std::dynamic_pointer_cast<const SmallTileTemplateV2Schema>(data->components.at(i).templateData);
    };
    EXPECT_EQ(tile(0)->name, "Quiz");
    // The title beside the data is used when the data has none; for the second tile the inner one
    // wins.
    EXPECT_EQ(tile(0)->title, "outer");
    EXPECT_EQ(tile(0)->clicktarget, "uri");
    // Neither this nor the frame rate is in the file, so both are defaults.
    EXPECT_EQ(tile(0)->homeListToggleViewType, 1);
    EXPECT_EQ(tile(0)->animationFrameRate, 1);
    EXPECT_EQ(tile(1)->title, "inner");
    // The file has the number 7 here; a value of the wrong kind counts as empty and the rest of
    // the tile is still read.
    EXPECT_EQ(tile(1)->image, "");
    EXPECT_THAT(tile(1)->animationFrames, testing::ElementsAre("1.png", "2.png"));
}

TEST(ClusterFile, SkillGroupsKeepOnlySmallTilesAndStayWhenEmpty) {
    auto data = cluster(R"({"viewBlocks": [{"type": "SkillsHomeTilesListViewBlock", "data": [
        {"skillType": "words", "data": [{"type": "smallTileTemplateV2"}, {"type": "largeImgTileTemplate"}]},
        {"skillType": "numbers", "data": [{"type": "largeImgTileTemplate"}]}]}]})")
                    .viewBlocks.at(0)
                    .data;
    ASSERT_EQ(data->skillGroups.size(), 2u);
    // The large tile is dropped from a skill group, though the small one beside it stays.
    EXPECT_EQ(data->skillGroups[0].components.size(), 1u);
    EXPECT_EQ(data->skillGroups[1].skillType, "numbers");
    // A group that loses all its tiles keeps its place and its skillType.
    EXPECT_TRUE(data->skillGroups[1].components.empty());
}

TEST(PageFile, WithoutAPanelItIsNoPage) {
    JsonDictionary dictionary;
    dictionary.initWithDescription(R"({"id": "x"})");
    // The text is valid JSON and has an id, but without a panel the answer is null, so callers
    // must check before they use the page.
    EXPECT_EQ(HomePageLayerController::parsePageDataJson(dictionary), nullptr);
}
