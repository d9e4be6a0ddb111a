// How components are laid out in blocks and tables.
#include "controls/ui/CssClassFactory.h"
#include "controls/ui/Models.h"
#include "controls/ui/PageControllers.h"
#include "controls/ui/TableViewLayer.h"
#include "controls/ui/TemplateFactory.h"
#include "controls/ui/ViewBlocks.h"
#include "tests/support/OnStage.h"

using namespace WhApp;
using testing::ElementsAre;

namespace {

struct ViewBlocks : testing_support::OnStage {
    // Works with any record type that has an image. The name picks the template, so name and
    // record type have to fit together.
    template <class Record = LargeImgTileTemplateSchema>
    static IUIComponentData component(const std::string& name, const std::string& image = "a.png") {
        auto record = std::make_shared<Record>();
        record->image = image;
        return {name, record};
    }
    // Gives the list the layout style of a plain list view, whichever block draws it later.
    static std::shared_ptr<ListViewData> listOf(std::vector<IUIComponentData> components) {
        auto list = std::make_shared<ListViewData>();
        list->components = std::move(components);
        list->styles["layout"] = "Tov.ListView";
        return list;
    }
    // Positions come in the order of the children, which the tests compare with the order of the
    // components.
    static std::vector<Point> placesIn(const Node* block) {
        std::vector<Point> places;
        for (const auto& child : block->children()) places.push_back(child->position());
        return places;
    }
    const IUIComponentData small = component<SmallTileTemplateV2Schema>("smallTileTemplateV2");  // 139 x 84
    const IUIComponentData large = component("largeImgTileTemplate");                            // 191 x 127
};

}  // namespace

TEST_F(ViewBlocks, AGridFillsColumnsAndLetsNothingHangOutOrOverlap) {
    Node* grid = make<GridViewBlock>()->render(listOf({small, small, small, large, small, large}));
    // Columns fill from the top of 258 with gaps of 2: small tiles stand at 258 - 86 = 172, 86 and
    // 0. The second column starts at 139 + 2 = 141 and holds a large tile at 129 and a small one
    // at 43. The last tile needs 129 and finds only 43, so it opens a column at 141 + 191 + 2 =
    // 334.
    EXPECT_THAT(placesIn(grid), ElementsAre(Point{0, 172}, Point{0, 86}, Point{0, 0}, Point{141, 129}, Point{141, 43},
                                            Point{334, 129}));
    // The gap is counted after the last column too: 334 + 191 + 2 = 527. An empty grid keeps its
    // height and has no width.
    EXPECT_EQ(grid->contentSize(), (Size{527, 258}));
    EXPECT_EQ(make<GridViewBlock>()->render(listOf({}))->contentSize(), (Size{0, 258}));
}

TEST_F(ViewBlocks, AChartHasAsManyRowsAsItsTilesNeed) {
    for (const auto& [tiles, rows] : {std::pair(1, 1), {3, 1}, {4, 2}, {6, 2}, {7, 3}}) {
        // The list gets one component more than the tiles counted here, and that one takes no
        // place in the rows of three.
        Node* chart = make<ChartViewBlock>()->render(listOf(std::vector(std::size_t(tiles + 1), small)));
        // For 4 tiles there are two rows of 84 + 5 each, so the height is 84 + 178 + 20 = 282.
        EXPECT_EQ(chart->contentSize(), (Size{568, float(84 + 89 * rows + 20)})) << tiles;
        // The last tile always stands in the bottom row, at y 25. Tile 7 is the first of its row
        // and so is at x 35, tile 6 the third at 35 + 2 * 144 = 323.
        EXPECT_EQ(placesIn(chart).back(), (Point{float(35 + 144 * ((tiles - 1) % 3)), 25})) << tiles;
    }
}

TEST_F(ViewBlocks, OnlyAHorizontalTableHasMargins) {
    // The second component has a record that doesn't fit its template. It can't be drawn, so three
    // cells are expected and not four.
    const auto list = listOf({small, {"promoTileTemplate", small.templateData}, small, small});
    const auto widths = [&](ViewBlock* block) {
        // The cast is unchecked, so this helper is only for blocks that render a table layer.
        auto* layer = static_cast<TableViewLayer*>(block->render(list));
        EXPECT_EQ(layer->position(), (Point{0, 27}));
        std::vector<float> all;
        for (int i = 0; i < layer->numberOfCellsInTableView(nullptr); ++i)
            all.push_back(layer->tableCellSizeForIndex(nullptr, i).width);
        return all;
    };
    // A cell is its tile of 139 and a margin of 10, and the last one has 20 instead. The vertical
    // table gives the bare 139.
    EXPECT_THAT(widths(make<ListViewBlock>()), ElementsAre(149, 149, 159));
    EXPECT_THAT(widths(make<VerticalListViewBlock>()), ElementsAre(139, 139, 139));
    // The scroll view starts at 46 and steps by 139 + 30 = 169.
    EXPECT_THAT(placesIn(make<ScrollviewLayer>()->render(*list)->container()),
                ElementsAre(Point{46, 0}, Point{215, 0}, Point{384, 0}));
}

TEST_F(ViewBlocks, AbsoluteTilesPlaceThemselves) {
    auto tile = std::make_shared<AbsolutePositionTemplateSchema>();
    tile->posX = 30;
    tile->posY = 40;
    auto list = std::make_shared<AbsolutePositionViewBlockSchema>();
    // The position is in the tile's own record, and the block takes it over unchanged.
    list->components = {{"AbsolutePositionTemplateSchema", tile}};
    EXPECT_THAT(placesIn(make<AbsolutePositionViewBlock>()->render(list)), ElementsAre(Point{30, 40}));
}

TEST_F(ViewBlocks, AFluidBlockHoldsWhatCanBeDrawnWithoutPlacingIt) {
    Node* block = make<FluidListViewBlock>()->render(listOf({small, {"promoTileTemplate", small.templateData}, large}));
    // The promo tile can't be drawn from this record and leaves no empty child behind. The other
    // two stay at the origin, since the block doesn't place them.
    ASSERT_THAT(placesIn(block), ElementsAre(Point{}, Point{}));
    EXPECT_EQ(block->children().back()->contentSize(), (Size{191, 127}));
    // No list at all gives an empty block and not a null one.
    EXPECT_THAT(placesIn(make<FluidListViewBlock>()->render(nullptr)), testing::IsEmpty());
}

TEST_F(ViewBlocks, AnImageTileHasItsCaptionOnTheStripAtItsFoot) {
    // The strip is 120 by 26, so its middle, where the caption is expected, is (60, 13).
    testing_support::pictureSizes()["mtbs.png"] = {120, 26};
    auto record = std::make_shared<imageTileSchema>();
    record->image = "cow_120x90.png";
    record->caption = "Cow";
    Node* tile = make<imageTileView>()->render(record);
    EXPECT_EQ(tile->contentSize(), (Size{120, 90}));
    ASSERT_THAT(placesIn(tile), ElementsAre(Point{0, 0}, Point{60, 13}));
    // The cast to a reference throws if the last child is no label, so the order of picture and
    // caption is checked too.
    EXPECT_EQ(dynamic_cast<Label&>(*tile->children().back()).text(), "Cow");
    // A record of another type gives a tile without children.
    EXPECT_THAT(placesIn(make<imageTileView>()->render(small.templateData)), testing::IsEmpty());
}

TEST_F(ViewBlocks, AColourPageIsEmptyAndNeedsNoFile) {
    // No file has this name, yet the page must have a root.
    ColorPageController page("absent");
    ASSERT_TRUE(page.getRoot());
    EXPECT_THAT(placesIn(page.getRoot()), testing::IsEmpty());
}

TEST_F(ViewBlocks, ATemplateNeedsItsExactNameAndRecordButNoPicture) {
    // The names differ only in the case of the first letter. On the next line the template is
    // refused for a record of the wrong type.
    EXPECT_FALSE(TemplateFactory::Load({"SmallTileTemplateV2", small.templateData}));
    EXPECT_FALSE(TemplateFactory::Load({"numberChartTemplate", small.templateData}));
    Node* tile = TemplateFactory::Load(component("largeImgTileTemplate", "absent.png"));
    // The size comes from the template, so a missing picture doesn't change the layout.
    EXPECT_EQ(tile->contentSize(), (Size{191, 127}));
    CssClassFactory::addClass(tile, "Tov.HomeTile");
    EXPECT_EQ(CssClassFactory::GetCssClass(tile)->marginLeft, 46);
    // A node that was never given a class has none, and the answer is null.
    EXPECT_FALSE(CssClassFactory::GetCssClass(scene.get()));
}

TEST(AdTile, HasTheNameInItsData) {
    JsonDictionary json;
    json.initWithDescription(
        R"({"viewBlocks": [{"data": [{"type": "adTile300x250", "name": "outer", "data": {"name": "inner"}}]}]})");
    // Both the component and its data have a name, and the record must take the inner one. at()
    // throws if the component was dropped on the way.
    const ViewData tile = ModelBase::processClusterDataSchema(json).viewBlocks[0].data->components.at(0).templateData;
    EXPECT_EQ(static_cast<const AdTileTemplateSchema&>(*tile).name, "inner");
}
