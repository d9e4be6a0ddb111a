/*
 * Shows a queen beside a board of tabs and lets the child change what she wears. loadView() checks
 * the catalogue, draws the queen and the board and puts on a first set of things through wear(),
 * the same method that a tapped choice calls. The tabs share one options area, and
 * populateOptions() refills it for the tab's kind. What is worn is not kept in any field: the
 * picture on contentNode, found by the kind's name, is the state.
 */
#include "activities/assembly/QueenMakeupActivityLayer.h"

#include "realworld/RealWorldObjectMetaInfoStore.h"

namespace WhApp::ActivityCommon {

namespace {

const OwnPageSettings queenPage{.activity = {.name = "QueenMakeupActivityLayer",
                                             .folder = "activities/queen_activity/",
                                             .adId = "WHAdId_QueenMakeupActivity_Top",
                                             .reports = Reports::None,
                                             .startEvent = "QueenMakeupActivityStart"},
                                .interstitial = OwnPageSettings::AfterAWhile};
const OwnPageRow<QueenMakeupActivityLayer> row{queenPage.activity.name};

// PartId takes the kind's name, the design and the variant, as in queen_activity_q_hair_4_a.
constexpr std::string_view QueenId = "queen_activity_q_queen", PartId = "queen_activity_q_{0}_{1}_{2}";
constexpr int Designs = 6;
// Backwards, because populateOptions() fills each row from the right: with three columns the child
// reads a, b, c from left to right. With one column c comes first from the top.
constexpr std::array Variants{"c", "b", "a"};
constexpr float QueenY = 121, PartDrop = 18;
constexpr int QueenZ = 1, BoardZ = 10;
constexpr float BoardScaleX = 0.7f, FrameHeight = 0.908f, TabScale = 0.8f;
constexpr float RowsInView = 3, CellShare = 0.95f, RowSpacing = 1.1f;

struct ScreenLayout {
    std::string_view background, board;
    float xOffset;   // of the queen
    float tabShare;  // of the board's width
    int columns;     // of choices
};
constexpr ScreenLayout Wide{"q_background/q_background.png", "q_background/q_assets_board.png", 0, 0.3f, 3};
constexpr ScreenLayout Narrow{"q_background/q_4by3_background.png", "q_background/q_4by3_assets_board.png", -50, 0.55f,
                              1};

// A 4:3 screen has a ratio of 1.33 and gets Narrow, a 16:9 screen has 1.78 and gets Wide.
const ScreenLayout& layout() {
    return Utilities::getAspectRatio() < 1.6f ? Narrow : Wide;
}

GridSchema gridOver(const Node* area, int rows, int columns) {
    return LayoutHelper::getLocationsInGrid(Rect({}, area->contentSize()), LayoutGrid::Regular, rows, columns);
}

}  // namespace

// The three spellings differ for some kinds and must match the catalogue and the picture files as
// they are. For the necklace, name and tab are "necklace" but choice is "neckless". firstDesign is
// the one that she wears when the screen opens.
struct QueenMakeupActivityLayer::Kind {
    std::string_view name;         // in the catalogue; also the selector of what she wears
    std::string_view tab, choice;  // as the pictures spell it
    int firstDesign = 1;
};
const std::array<QueenMakeupActivityLayer::Kind, 6> QueenMakeupActivityLayer::Kinds{
    {{"hair", "hair", "hair", 4},
     {"crown", "crown", "crown"},
     {"earring", "earing", "earing"},
     {"necklace", "necklace", "neckless"},
     {"eyes", "eyes", "eyes"},
     {"lips", "lips", "lips"}}};

QueenMakeupActivityLayer::QueenMakeupActivityLayer(const Url& uri) : OwnPageActivityLayer(queenPage, uri) {}

// --- the screen

void QueenMakeupActivityLayer::loadView() {
    ads->useRefreshedBanner("WHAdId_QueenMakeupActivity_Bottom");
    auto* catalogue = RealWorldObjectMetaInfoStore::getInstance();
    // Without the set or the queen's record there is nothing to dress, so both cases end before
    // anything is drawn. A missing part is milder: wear() logs it and the game goes on.
    if (!catalogue->getSet("queen_activity")) return giveUp({});  // the log has told
    const RealWorldObjectSchema* queen = catalogue->getObject(QueenId);
    if (!queen) return giveUp(filled("the catalogue has no {0}", QueenId));
    loadBackground(asset(layout().background))->setZ(0);
    addPicture(contentNode, queen->imageUri, {queen->x + layout().xOffset, QueenY}, QueenZ, "queen");
    createBoard();
    for (const Kind& kind : Kinds) wear(filled(PartId, kind.name, kind.firstDesign, "a"));
}

void QueenMakeupActivityLayer::createBoard() {
    Sprite* picture = Utilities::createSprite(asset(layout().board));
    picture->setScaleX(BoardScaleX);
    // The bounding box includes the horizontal scale, which the content size would not. The board
    // is a new div of that final size, and the picture is scaled inside it, so tabs and choices
    // are not squeezed along with it.
    const Size size = picture->boundingBox().size();
    div* board = div::create(size);
    board->addChildInCenter(picture);
    board->setPosition(visibleSize.width - size.width / 2, visibleSize.height / 2);
    contentNode->add(board, BoardZ);

    // For a board 280 wide and 320 high on a wide screen the tabs get 84, the choices 196, and
    // both are about 290 high.
    const float height = FrameHeight * size.height, tabWidth = layout().tabShare * size.width;
    div* frame = div::create({size.width, height});
    div* column = div::create({tabWidth, height});
    div* options = div::create({size.width - tabWidth, height});
    board->addChildInCenter(frame);
    frame->addChildToLeft(column);
    frame->addChildToRight(options);
    options->setColor(Color3::White);
    createTabs(column, options);
    // The list of the first kind, hair, is open from the start.
    populateOptions(Kinds.front(), options);
}

void QueenMakeupActivityLayer::createTabs(div* column, div* options) {
    const GridSchema grid = gridOver(column, Kinds.size(), 1);
    for (std::size_t index = 0; index < Kinds.size(); ++index) {
        const Kind& kind = Kinds[index];
        const std::string stem = asset("q_{0}_board/q_aset_brd_{1}", kind.tab, kind.tab);
        Sprite* picture = Utilities::createSprite(stem + ".png");
        picture->setScale(TabScale);
        // The handler refers to an element of the static Kinds, which outlives the tab, and to the
        // one options area that every tab refills.
        div* tab = createButton(
            picture, [this, &kind, options] { populateOptions(kind, options); }, DivTouchEffect::Jelly);
        tab->setImageSrc(stem + ".png", stem + "_press.png");
        tab->setPosition(grid.cells[index]);
        DomUtils::setSelector(tab, filled("button_{0}", index));
        column->add(tab);
    }
}

void QueenMakeupActivityLayer::populateOptions(const Kind& kind, div* options) {
    // The scroll view carries this selector whichever kind it shows, so the previous list goes
    // before the new one comes.
    if (Node* old = DomUtils::querySelector(options, "choices")) old->remove();
    const Size area = options->contentSize();
    // Eighteen choices make 6 rows of three or 18 rows of one. The number of columns must divide
    // eighteen: the loops below take a cell for each choice without checking for the end, and four
    // columns would give 4 rows and only 16 cells.
    const int rows = Designs * int(Variants.size()) / layout().columns;
    // The list is as tall as all its rows, so it scrolls. In an area 300 high a row takes 300 / 3
    // * 0.95 * 1.1 = 104.5, and six rows take 627.
    div* list = div::create({area.width, area.height / RowsInView * CellShare * RowSpacing * float(rows)});
    list->setPosition(list->contentSize().center());
    DomUtils::setSelector(list, filled("{0}Div", kind.name));

    ScrollView* view = ScrollView::create();
    view->setAnchor(0.5f, 0.5f);
    view->setContentSize(area);
    view->setInnerSize(list->contentSize());
    view->put(list);
    DomUtils::setSelector(view, "choices");
    options->addChildInCenter(view);

    const GridSchema grid = gridOver(list, rows, layout().columns);
    const Size room = grid.cellSize * CellShare;
    auto cell = grid.cells.rbegin();  // from the top, each row from the right
    for (int design = 1; design <= Designs; ++design) {
        for (const char* variant : Variants) {
            const std::string picture =
                asset("q_{0}_board/q_aset_brd_{1}_{2}_{3}.png", kind.tab, kind.choice, design, variant);
            // The picture is found by tab and choice, the record by name. The id is built now and
            // kept by value in the handler.
            div* choice = createButton(createSlot(picture, room),
                                       [this, id = filled(PartId, kind.name, design, variant)] { wear(id); });
            choice->setPosition(*cell++);
            list->add(choice);
        }
    }
}

// --- touches

// The record says what it replaces, whichever tab offered it.
void QueenMakeupActivityLayer::wear(const std::string& objectId) {
    const RealWorldObjectSchema* part = RealWorldObjectMetaInfoStore::getInstance()->getObject(objectId);
    // An unknown id leaves on whatever she wears.
    if (!part) return log(filled("{0} plays without {1}", activityName, objectId));
    // The record's name becomes the selector of the new picture and decides what is removed.
    // Without this test a record named "queen" would take away the queen herself.
    if (std::ranges::count(Kinds, part->name, &Kind::name) == 0) return;
    if (Node* worn = node(part->name)) worn->remove();
    // The record decides what covers what. Without a zorder, or with one that is not a number, it
    // is 0, which is behind the queen at 1.
    const auto z = part->attributes.find("zorder");
    // The part gets the same sideways shift as the queen, or it would not fit her. On a narrow
    // screen a record at 200, 150 is placed at 150, 132.
    addPicture(contentNode, part->imageUri, {part->x + layout().xOffset, part->y - PartDrop},
               z == part->attributes.end() ? 0 : std::atoi(z->second.c_str()), part->name);
}

}  // namespace WhApp::ActivityCommon
