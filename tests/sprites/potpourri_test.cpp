// Sprites that are described by a text: what is written, what is read, and what stands where.
#include "common/Url.h"
#include "common/WhApp.h"
#include "controls/ui/DomUtils.h"
#include "sprites/PotpourriSprite.h"
#include "tests/sprites/catalogue.h"

namespace WhApp {

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Potpourri : WithCatalogue {
    Potpourri() {
        testing_support::pictureSizes() = {{"common/chrome/quiz/balloon.png", {60, 90}},
                                           {"common/chrome/quiz/bubble.png", {80, 80}},
                                           {"common/scenes/scene162/rws162_ufo_top.png", {110, 46}},
                                           {"common/scenes/scene162/rws162_ufo_light.png", {120, 130}},
                                           {"common/chrome/quiz/matchQuiz/shadow.png", {100, 50}}};
        // A drawn balloon may be any of six outlines. All six get the same size, so the expected
        // numbers hold whichever is taken.
        for (int i = 1; i <= 6; ++i)
            testing_support::pictureSizes()["common/scenes/scene174/balloon_" + std::to_string(i) + "_outline.png"] = {
                70, 95};
    }
    ~Potpourri() override { testing_support::pictureSizes().clear(); }

    // The result of initWithFile() is dropped on purpose, because some tests want the sprite of a
    // text that yields nothing.
    PotpourriSprite* made(std::string_view text) {
        PotpourriSprite* sprite = PotpourriSprite::create();
        sprite->initWithFile(text);
        return sprite;
    }
    // A missing node is reported together with its text, and an empty node takes its place, so the
    // caller never gets a null pointer.
    Node* built(std::string_view text) {
        Node* node = made(text)->child(PotpourriSprite::TagId);
        EXPECT_TRUE(node) << text;
        return node ? node : Node::create();
    }
    static Node* childAt(Node* node, std::size_t index) { return node->children().at(index); }
    // The points come in the order of the children, which for siblings of equal z is also the
    // order of drawing.
    static std::vector<Point> places(Node* node) {
        std::vector<Point> points;
        for (auto& child : node->children()) points.push_back(child->position());
        return points;
    }
};

// Places come from float divisions, so they are compared with a small tolerance.
void expectPoint(Point point, Point expected) {
    EXPECT_NEAR(point.x, expected.x, 0.01);
    EXPECT_NEAR(point.y, expected.y, 0.01);
}

}  // namespace

// --- writing and reading

TEST(PotpourriUri, IsWrittenWithItsParametersInOrder) {
    using P = PotpourriSprite;
    // The texts are compared whole, because the order of the parameters counts too: h stands
    // before w although a Size names the width first. Empty values are still written, and numbers
    // carry no needless digits: 120 stays 120, and 40.5 keeps its one decimal.
    const std::pair<std::string, const char*> cases[] = {
        {P::createFishesInBubbleUri(4, "left"), "potsprite://fishesInBubble?numberOfFishes=4&face=left"},
        {P::createRectangleSpriteUri({120, 40.5f}, "FFFF00", 2, ""),
         "potsprite://rectangle?h=40.5&w=120&color=FFFF00&opacity=2&id="},
        {P::createReplicatedSpriteUri("star", "", 3, 10),
         "potsprite://replicatesprite?imageRWOId=star&orientation=&spacing=10&nInstances=3"},
        {P::createTickTockClockUri(3, 30), "potsprite://ticktockclock?hours=3&minutes=30"},
        {P::createJigsawSpriteUri("a", "m", "pic", "ff0000", 2, 3, 1, 0),
         "potsprite://jigsawsprite?bgId=a&maskId=m&nRows=2&nCols=3&rowIndex=1&colIndex=0&imgId=pic&bgcolor=ff0000"},
        {P::createSpriteWithTextUrl("Dog", "dog_1", "ff0000", 30),
         "potsprite://spriteWithText/?&text=Dog&id=dog_1&color=ff0000&fontSize=30"},
        {P::createSpriteWithTextOnlyUrl("A", "ffffff", 0, 30, "000000"),
         "potsprite://spriteWithTextOnly/?&text=A&color=ffffff&size=30&bgOpacity=0&fontColor=000000"},
        {P::createMatchSpriteUri("lion", "ffcc00", "", 0.75f),
         "potsprite://matchSprite?imgId=lion&boxColor=ffcc00&boxScale=0.75&imgColor="},
        {P::createBundleSpriteUri("bg", "box", "title", "ff0000", 30),
         "potsprite://bundlesprite?bgId=bg&boxId=box&title=title&titleFontSize=30&boxColor=ff0000"},
    };
    for (auto& [written, expected] : cases) EXPECT_EQ(written, expected);
}

TEST_F(Potpourri, EveryCaptionArrivesAsItWasWritten) {
    // The hard ones contain a percent sign. The caption %26 must come back as %26 and not as &,
    // which works only if the sign itself is escaped and the text is decoded exactly once.
    for (std::string caption : {"Rock & roll", "1/2", "50%", "a=b?", "%26", "Tom & Jerry 100%25"}) {
        auto* sprite = made(PotpourriSprite::createLabelInsideSpriteUri("pic_100x100", caption, "000000", 20));
        auto* label = dynamic_cast<Label*>(childAt(childAt(sprite, 0), 0));
        ASSERT_TRUE(label) << caption;
        EXPECT_EQ(label->text(), caption);
    }
}

TEST(PotpourriUri, ParametersHaveDefaults) {
    // A number is read as far as it goes, so 7px gives 7. An empty value gives the default, but a
    // word gives 0 and not the default. Texts are returned still escaped, as a%20b shows.
    Url url("potsprite://x/?seven=7px&empty=&word=a%20b&half=0.5");
    EXPECT_EQ(PotpourriSprite::readIntParam(url, "seven", 1), 7);
    EXPECT_EQ(PotpourriSprite::readIntParam(url, "empty", 1), 1);
    EXPECT_EQ(PotpourriSprite::readIntParam(url, "word", 1), 0);
    EXPECT_EQ(PotpourriSprite::readFloatParam(url, "half", 1), 0.5f);
    EXPECT_EQ(PotpourriSprite::readStringParam(url, "word", ""), "a%20b");
    EXPECT_EQ(PotpourriSprite::readStringParam(url, "absent", "none"), "none");
}

TEST_F(Potpourri, ShowsAPictureOrWhatIsDescribedOrNothing) {
    // isDescribed says whether the text has the form of a description, not whether anything comes
    // of it; an empty size means that nothing does.
    struct Case {
        const char* text;
        bool isDescribed;
        Size size;
    };
    // The slash before the question mark may be missing, but the kind must be in lower case. An
    // unknown kind or object still counts as described, although nothing is built.
    const Case cases[] = {
        {"apple_40x20.png", false, {40, 20}},
        {"potsprite://balloon_number/?number=5", true, {60, 90}},
        {"potsprite://balloon_number?number=5", true, {60, 90}},
        {"potsprite://BALLOON_NUMBER/?number=5", true, {0, 0}},
        {"potsprite://digitalclock/?hours=3", true, {0, 0}},
        {"potsprite://paramsprite?id=unknown", true, {0, 0}},
        {"absent.png", false, {0, 0}},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(PotpourriSprite::isPotpourriSprite(c.text), c.isDescribed) << c.text;
        auto* sprite = PotpourriSprite::create();
        EXPECT_EQ(sprite->initWithFile(c.text), c.size != Size{}) << c.text;
        EXPECT_EQ(sprite->contentSize(), c.size) << c.text;
        // Only a description gets a node under TagId; a plain picture is shown by the sprite
        // itself.
        EXPECT_EQ(sprite->child(PotpourriSprite::TagId) != nullptr, c.isDescribed && c.size != Size{}) << c.text;
    }
}

// --- all kinds

namespace {

// One kind with sample parameters, without the scheme in front, and the size that its sprite must
// report.
struct KindSize {
    const char* text;
    Size size;
};
// Every kind once. Pictures without a size of their own are 100 x 100.
const KindSize kinds[] = {
    {"bubble_number/?number=7", {80, 80}},
    {"bubble_alphabet/?alphabet=a", {100, 100}},
    {"bubble_shape/?id=circle", {80, 80}},
    {"balloon_number/?number=7", {60, 90}},
    {"balloon_alphabet/?alphabet=a", {60, 90}},
    {"balloon_bold_number/?number=7", {70, 95}},
    {"balloon_bold_alphabet/?alphabet=a&balloon=4", {70, 95}},
    {"ufo_number/?number=7", {120, 130}},
    {"ufo_alphabet/?alphabet=a", {120, 130}},
    {"spaceship_number/?number=7", {100, 100}},
    {"spaceship_alphabet/?alphabet=a", {100, 100}},
    {"alienspaceship/?color=ff0000", {150, 90}},
    {"fishesInBubble/?numberOfFishes=3&face=right", {200, 100}},
    {"balloon_color/?color=red", {60, 90}},
    {"balloon_color2/?color=00ff00", {70, 95}},
    {"bug_color/?color=red&sceneId=134", {100, 100}},
    {"bug2_color/?color=red", {100, 100}},
    {"bug3_color/?color=red&sceneId=190", {100, 100}},
    {"symbol_math_button/?id=plus", {100, 100}},
    {"colorsprite/?id=pic_40x20&color=rand&except=red", {40, 20}},
    {"spriteop/?id=pic_200x100&scale=0.5&rotate=30", {200, 100}},
    {"paramsprite/?id=pic_40x20", {40, 20}},
    {"rectangle/?h=100&w=50", {50, 100}},
    {"circlesprite/?h=80&w=120", {80, 80}},
    {"rectmasksprite/?id=pic_200x100&x=10&y=10&w=50&h=30", {50, 30}},
    {"masksprite/?bgid=pic_200x100&maskid=pic_60x40", {64, 44}},
    {"J3lrectmasksprite/?id=pic_200x100&x=10&y=10&w=50&h=30", {100, 100}},
    {"gridsprite/?h=300&w=400&nrow=2&ncolumn=4&padding=20", {400, 300}},
    {"bordergrid/?h=60&w=100&nrow=2&ncolumn=3&bgcolor=ff0000", {100, 60}},
    {"countsprite/?bgid=pic_200x100&numid=pic_40x20&numberItemScale=1", {200, 100}},
    {"replicatesprite/?imageRWOId=pic_40x20&spacing=10&nInstances=3", {40, 90}},
    {"tensAndOnesBeadSprite/?outerImageRWOId=pic_200x100&innerImageRWOId=pic_40x20", {200, 100}},
    {"woodenlogsprite/?id=pic_40x20&w=50&h=50&flag=true", {100, 100}},
    {"flowerplantsprite/?color=red", {150, 150}},
    {"arrowsprite/?length=120", {120, 4}},
    {"numberline/?length=400&n=5", {400, 4}},
    {"panstrip/?w=300&h=60&n=3", {300, 60}},
    {"balancesprite/?w=50&h=50", {100, 100}},
    {"spriteslice/?id=pic_300x200&nrows=2&ncols=3&idx=4", {100, 100}},
    {"colorballSprite/?bgId=pic_200x100&title=One&titleFontSize=20&foregroundId=pic_40x20", {200, 100}},
    {"jigsawsprite/?bgId=pic_300x200&maskId=pic_120x110&nRows=2&nCols=3&rowIndex=1&colIndex=2&label=A", {120, 110}},
    {"ticktockclock/?hours=3&minutes=30", {160, 160}},
    {"spriteWithText/?text=apple&id=pic_200x100", {200, 100}},
    {"spriteWithColoredText/?text=apple&id=pic_200x100", {200, 100}},
    {"textonly/?imageId=pic_200x100&innerText=Hi", {200, 100}},
    {"labelInsideSprite/?imageId=pic_200x100&text=Hi", {200, 100}},
    {"labelFromAlphabetSet/?text=ab&alphabetSetId=alphabet_set1", {240, 100}},
    {"wordSpellingSprite/?text=cab&letterBoxId=pic_40x20", {126, 20}},
    {"numberNamesOption/?number=11&text=eleven", {100, 100}},
    {"card_alphabet/?alphabet=a", {100, 100}},
    {"sticker_alphabet/?alphabet=a", {100, 100}},
    {"spriteWithFrame/?frame=frame_90x90.png&image=a/b.png", {90, 90}},
    {"spriteInsideBubble/?bubbleUri=bubble_90x90.png&spriteObjId=pic_40x20", {90, 90}},
    {"spriteInsideSprite/?ObjectIdOut=pic_200x100&ObjectIdIn=pic_40x20&ShadowCoreElement=true", {200, 100}},
    {"matchSprite/?imgId=pic_40x20&boxScale=0.5", {80, 40}},
    {"matchLabel/?text=cat", {100, 50}},
    {"borderedShadowSprite/?objectId=pic_40x20&shadowColor=ff0000", {40, 20}},
    {"bundlesprite/?bgId=pic_300x200&boxId=pic_200x100&imgId=pic_40x20&title=x&coverId=pic_300x200", {300, 200}},
    {"rhymebundlesprite/?bgId=pic_300x200&imgId=pic_40x20", {300, 200}},
};

// Those whose middle lies on the origin, not their lower-left corner.
constexpr std::string_view centredKinds[] = {"labelFromAlphabetSet", "borderedShadowSprite"};

}  // namespace

TEST_F(Potpourri, EveryKindHasItsSizeAndStandsOnItsOrigin) {
    for (const KindSize& kind : kinds) {
        SCOPED_TRACE(kind.text);
        auto* sprite = made("potsprite://" + std::string(kind.text));
        EXPECT_NEAR(sprite->contentSize().width, kind.size.width, 0.01);
        EXPECT_NEAR(sprite->contentSize().height, kind.size.height, 0.01);
        // The built node is measured inside its sprite, before the sprite goes on the scene, where
        // it might begin to move.
        Rect box = childAt(sprite, 0)->boundingBox();
        bool isCentred =
            std::ranges::any_of(centredKinds, [&](auto name) { return std::string(kind.text).starts_with(name); });
        if (box.size() == sprite->contentSize()) {
            expectPoint(isCentred ? box.center() : box.origin(), {0, 0});  // otherwise it is scaled or turned
        }
        onScene(sprite);
        // Time runs with the sprite on the scene, so that its animations are carried out too. It
        // is removed before the next kind gets its turn.
        play(0.6f);  // some move by themselves
        sprite->remove();
    }
    // Fails as soon as a kind is added to the table or taken from it, so the number has to be
    // changed along with the table.
    EXPECT_EQ(std::size(kinds) + 2, 61u);  // besides a scene of the catalogue and a caption alone
}

TEST_F(Potpourri, MissingPicturesAndObjectsNeverStopTheGame) {
    files().setStandIn([](std::string_view) { return std::nullopt; });
    textures().dropAll();
    for (const KindSize& kind : kinds) {
        std::string text = "potsprite://" + std::string(kind.text);
        // Nothing is compared: the test passes if no text brings the program down. The second text
        // ends before the question mark, so that each reader has to fall back on its default.
        made(text);
        made(text.substr(0, text.find('?')));  // without any parameter
    }
}

// --- carriers

TEST_F(Potpourri, CarriersHoldTheirContentInPlace) {
    // body is the balloon or bubble, and content the number, letter or shape that it carries as
    // its first child.
    struct Case {
        const char* text;
        int opacity;
        Color3 body, content;
        Point place;
        float scale;
    };
    const Color3 white = Color3::White, black = Color3::Black, red = Color3::Red;
    // On a balloon the given colour goes to the body and the content turns white, even for white
    // on white; without a colour the content is black. A bubble stays white and colours its
    // content. A bubble of 80 x 80 holds it in the middle, at 40 and 40, while a balloon of 60 x
    // 90 holds it at a height of 50, above the middle at 45.
    const Case cases[] = {
        {"balloon_number/?number=7", 230, white, black, {30, 50}, 0.9f},
        {"balloon_number/?number=7&color=ff0000", 230, red, white, {30, 50}, 0.9f},
        {"balloon_number/?number=7&color=FFFFFF", 230, white, white, {30, 50}, 0.9f},
        {"balloon_alphabet/?alphabet=a&color=ff0000", 230, red, white, {30, 50}, 0.6f},
        {"bubble_number/?number=7&color=ff0000", 255, white, red, {40, 40}, 1},
        {"bubble_shape/?id=circle&color=ff0000", 255, white, red, {40, 40}, 0.7f},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.text);
        Node* body = built("potsprite://" + std::string(c.text));
        EXPECT_EQ(body->opacity(), c.opacity);
        EXPECT_EQ(body->color(), c.body);
        expectPoint(childAt(body, 0)->position(), c.place);
        EXPECT_FLOAT_EQ(childAt(body, 0)->scale(), c.scale);
        EXPECT_EQ(childAt(body, 0)->color(), c.content);
    }
}

TEST_F(Potpourri, ADrawnBalloonIsColouredBehindItsOutline) {
    auto* sprite = made("potsprite://balloon_color2/?color=ff0000");
    Node* outline = childAt(sprite, 0);
    // Which of the six was taken is not fixed, but its name is kept on the sprite and as the
    // selector of the outline.
    EXPECT_THAT(sprite->spriteName, testing::MatchesRegex("balloon_[1-6]"));
    EXPECT_EQ(DomUtils::getSelector(outline), sprite->spriteName);
    EXPECT_EQ(childAt(outline, 0)->color(), Color3::Red);
    // A negative z draws the coloured child behind its parent, so the outline stays visible on
    // top.
    EXPECT_LT(childAt(outline, 0)->z(), 0);
    // The parameter balloon settles the choice, so here the name is certain.
    EXPECT_EQ(DomUtils::getSelector(built("potsprite://balloon_bold_alphabet/?alphabet=b&balloon=4")), "balloon_4");
}

TEST_F(Potpourri, AUfoCarriesACowAndFadesAsAWhole) {
    auto* sprite = onScene(made("potsprite://ufo_number/?number=7&color=ff0000"));
    Node* cow = DomUtils::querySelector(sprite, "cow_selector");
    ASSERT_TRUE(cow);
    // The beam is 120 x 130, so the cow stands in the middle of its width and at a quarter of its
    // height.
    expectPoint(cow->position(), {60, 32.5f});
    EXPECT_EQ(cow->shownOpacity(), 255);
    // The opacity is set on the outermost sprite only and has to reach every node below it, the
    // cow included.
    sprite->setOpacity(0);
    for (auto& part : DomUtils::getChildenRecursive(sprite)) EXPECT_EQ(part->shownOpacity(), 0);
}

TEST_F(Potpourri, FishesTakeCellsOfTheirOwn) {
    // Up to six fishes are shown. Seven or a negative number gives none at all, instead of the
    // nearest possible count.
    for (auto [count, shown] : {std::pair("0", 0), {"4", 4}, {"6", 6}, {"7", 0}, {"-1", 0}}) {
        Node* box = built("potsprite://fishesInBubble/?face=right&numberOfFishes=" + std::string(count));
        auto all = places(box);
        // One more than the fishes, because the bubble is a child as well. It comes last so that
        // it covers them.
        ASSERT_EQ(int(all.size()), shown + 1) << count;
        expectPoint(all.back(), {100, 50});  // the bubble, over them
        all.pop_back();
        // Sorting brings equal points next to each other, so adjacent_find() would discover two
        // fishes in the same place.
        std::ranges::sort(all);
        EXPECT_EQ(std::ranges::adjacent_find(all), all.end());
        // All fishes keep away from the rim of the 200 x 100 bubble: x runs from 15 to 185 and y
        // from 25 to 75.
        for (Point fish : all) EXPECT_TRUE(Rect(15, 25, 170, 50).contains(fish));
    }
}

TEST_F(Potpourri, InsectsHaveTheirColourAndBeatBothWingsTogether) {
    // A colour code wins over the name of a colour, so this bug is red and not blue. A name that
    // is not known gives black.
    EXPECT_EQ(built("potsprite://bug_color/?color=blue&colorCode=ff0000&sceneId=134")->color(), Color3::Red);
    EXPECT_EQ(built("potsprite://bug2_color/?color=unknown")->color(), Color3::Black);
    auto* bug = onScene(made("potsprite://bug3_color/?color=red&sceneId=190"));
    // Cuts the picture's path from its last underscore on, which leaves the number of the frame,
    // such as _1.png.
    auto frameOf = [bug](const char* part) {
        const std::string path = dynamic_cast<Sprite*>(DomUtils::querySelector(bug, part))->texture()->path();
        return path.substr(path.rfind('_'));
    };
    std::vector<std::string> frames;
    // The wings are looked at after 0.2 and after 0.7 seconds in all. Each time both must show the
    // same frame, and the two moments must show different ones; which comes first does not matter.
    for (float seconds : {0.2f, 0.5f}) {
        play(seconds);
        frames.push_back(frameOf("bug_wing_front"));
        EXPECT_EQ(frameOf("bug_wing_back"), frames.back());
    }
    EXPECT_THAT(frames, testing::UnorderedElementsAre("_1.png", "_2.png"));
}

// --- shapes and grids

TEST_F(Potpourri, ShapesThatWouldGetLostAreBlue) {
    // No colour, white and black are all replaced by the same blue, while any other colour is
    // kept.
    for (auto [color, shown] : {std::pair("", Color3{27, 161, 226}),
                                {"FFFFFF", {27, 161, 226}},
                                {"000000", {27, 161, 226}},
                                {"FF0000", Color3::Red}}) {
        Node* box = built("potsprite://rectangle/?h=7&w=9&opacity=128&color=" + std::string(color));
        Node* fill = box->child(PotpourriSprite::Tag_InnerRectange);
        EXPECT_EQ(fill->color(), shown) << color;
        EXPECT_EQ(fill->opacity(), 128);
        // With 9 x 7 the middle lies at 4.5 and 3.5. The box stays there, but its fill is moved to
        // the whole numbers 4 and 3.
        expectPoint(fill->position(), {4, 3});
        expectPoint(box->position(), {4.5f, 3.5f});
    }
}

TEST_F(Potpourri, ADiscShrinksItsPictureButNeverEnlargesIt) {
    // The picture of 120 x 60 is halved to 60 x 30. The one of 30 x 30 keeps its scale, although
    // the disc of 80 has room for more.
    for (auto [id, scale] : {std::pair("pic_30x30", 1.f), {"pic_120x60", 0.5f}})
        EXPECT_FLOAT_EQ(childAt(built("potsprite://circlesprite/?h=80&w=80&id=" + std::string(id)), 1)->scale(), scale);
}

TEST_F(Potpourri, BoxesStandOnTheCellsThatQuizzesAskFor) {
    std::string text = "potsprite://gridsprite/?h=300&w=400&nrow=2&ncolumn=4&padding=20&opacity=1&bgopacity=80";
    Node* board = built(text);
    // The cells are computed from the same text without building anything, so they must agree with
    // the places of the boxes that are built.
    GridSchema grid = PotpourriSprite::getGridLocations(Url(text));
    // With 15 left free at each edge, 370 / 4 gives 92.5 and 270 / 2 gives 135. The first cell has
    // its middle at 15 + 46.25 = 61.25 and 15 + 67.5 = 82.5. Cell 0 is at the lower left and cell
    // 7 at the upper right.
    EXPECT_EQ(grid.cellSize, Size(92.5f, 135));
    EXPECT_EQ(places(board), grid.cells);
    expectPoint(grid.cells[0], {61.25f, 82.5f});
    expectPoint(grid.cells[7], {338.75f, 217.5f});
    // A box is 5 smaller than its cell in both directions, which leaves a gap between neighbours.
    EXPECT_EQ(childAt(board, 0)->contentSize(), Size(87.5f, 130));
    // opacity belongs to the boxes and bgopacity to the board behind them.
    EXPECT_EQ(childAt(board, 0)->opacity(), 1);
    EXPECT_EQ(board->opacity(), 80);
}

TEST_F(Potpourri, RowsAndColumnsOfThingsAreEvenlySpaced) {
    using Points = std::vector<Point>;
    // Each copy takes 20 of height and 10 of spacing. Three make 90, and the first has its middle
    // at 15, so half a spacing is left at either end.
    EXPECT_EQ(places(built("potsprite://replicatesprite/?imageRWOId=pic_40x20&spacing=10&nInstances=3")),
              (Points{{20, 15}, {20, 45}, {20, 75}}));
    // The width is shared out evenly: 300 / 3 is 100, so the middles lie at 50, 150 and 250. The
    // number line does the same with 400 / 5 = 80 and begins at 40.
    EXPECT_EQ(places(built("potsprite://panstrip/?w=300&h=60&n=3")), (Points{{50, 30}, {150, 30}, {250, 30}}));
    Node* line = built("potsprite://numberline/?length=400&n=5");  // the set holds more numbers than that
    EXPECT_EQ(places(line), (Points{{40, 2}, {120, 2}, {200, 2}, {280, 2}, {360, 2}}));
    EXPECT_EQ(childAt(line, 0)->contentSize(), Size(2, 20));
}

// --- pieces

TEST_F(Potpourri, ASliceShowsItsCellCountedFromBelow) {
    std::string text = "potsprite://spriteslice/?id=pic_300x200&nrows=2&ncols=3&idx=";
    auto cut = [&](const char* index) { return dynamic_cast<Sprite*>(built(text + index))->textureRect(); };
    // Index 4 in three columns is row 1, column 1. Rows count from below but a texture rectangle
    // from above, so of two rows row 1 begins at y 0 and row 0 at y 100.
    EXPECT_EQ(cut("4"), Rect(100, 0, 100, 100));
    EXPECT_EQ(cut("0"), Rect(0, 100, 100, 100));
    EXPECT_EQ(built(text + "0")->childCount(), 1u);  // an outline
    EXPECT_EQ(built(text + "0&border=false")->childCount(), 0u);
    // Six cells have the indices 0 to 5; anything outside that yields no sprite.
    EXPECT_EQ(made(text + "6")->contentSize(), Size());
    EXPECT_EQ(made(text + "-1")->contentSize(), Size());
}

TEST_F(Potpourri, AClockShowsItsTime) {
    struct Case {
        int hours, minutes;
        float hourHand, minuteHand;
    };
    // The hour hand turns 30 degrees an hour and half a degree a minute: 3:30 gives 90 + 15 = 105.
    // The minute hand turns 6 degrees a minute, so 30 gives 180 and 59 gives 354. Hour 12 stays at
    // 360 and is not brought back to 0.
    for (const Case& c : {Case{3, 30, 105, 180}, {12, 0, 360, 0}, {0, 59, 29.5f, 354}}) {
        Node* clock = built(PotpourriSprite::createTickTockClockUri(c.hours, c.minutes));
        EXPECT_FLOAT_EQ(childAt(clock, 4)->rotation(), c.hourHand);
        EXPECT_FLOAT_EQ(childAt(clock, 5)->rotation(), c.minuteHand);
        // The hand turns about the middle of its lower end, not about its own centre.
        EXPECT_EQ(childAt(clock, 5)->anchor(), Point(0.5f, 0));
    }
}

// --- texts

TEST_F(Potpourri, CaptionsAreCapitalizedOrTellThatTheyAreMissing) {
    // Returns text and font size together, so one comparison covers both. None of the texts below
    // names a size, so each kind shows its own default.
    auto caption = [&](std::string_view text) {
        auto* label = dynamic_cast<Label*>(childAt(built("potsprite://" + std::string(text)), 0));
        return std::pair(label->text(), label->fontSize());
    };
    // Only this kind capitalises its text. The notice for a missing text is left in lower case.
    EXPECT_EQ(caption("spriteWithText/?id=pic_200x100&text=apple"), std::pair(std::string("Apple"), 50.f));
    EXPECT_EQ(caption("spriteWithText/?id=pic_200x100"), std::pair(std::string("no text"), 50.f));
    EXPECT_EQ(caption("textonly/?imageId=pic_200x100&innerText=hi"), std::pair(std::string("hi"), 35.f));
    EXPECT_EQ(caption("spriteWithTextOnly/?text=hi"), std::pair(std::string("hi"), 24.f));
}

TEST_F(Potpourri, ACaptionAloneStandsOnAnInvisibleRectangle) {
    // The white belongs to the rectangle, which has opacity 0 and so is not seen. The label does
    // not take it over and stays black.
    Node* rectangle = built("potsprite://spriteWithTextOnly/?text=Hi&color=ffffff");
    Node* label = DomUtils::querySelector(rectangle, "pLabel");
    EXPECT_EQ(rectangle->opacity(), 0);
    EXPECT_EQ(label->color(), Color3::Black);
    // The rectangle follows the measured label, with 20 added to the width and nothing to the
    // height.
    EXPECT_EQ(rectangle->contentSize(), Size(label->contentSize().width + 20, label->contentSize().height));
    EXPECT_EQ(rectangle->boundingBox().origin(), Point(0, 0));
}

TEST_F(Potpourri, LetterBoxesKnowTheirLetters) {
    // The selector named in the text is given to each box, which is how the boxes are found again.
    // Joining their letters checks number and order at once.
    Node* word = built("potsprite://wordSpellingSprite/?text=cab&letterBoxId=pic_40x20&selector=box");
    std::string letters;
    for (Node* box : DomUtils::querySelectorAll(word, "box"))
        letters += *DomUtils::getData<std::string>(box, "AssociatedLetter");
    EXPECT_EQ(letters, "cab");
}

TEST_F(Potpourri, NumberCardsShowBunchesOfFive) {
    // 11 takes three bunches, 5 + 5 + 1, so the last one need not be full. Zero and negative
    // numbers show none.
    for (auto [number, bunches] : {std::pair("0", 0u), {"5", 1u}, {"11", 3u}, {"-3", 0u}}) {
        Node* card = built("potsprite://numberNamesOption/?text=x&number=" + std::string(number));
        EXPECT_EQ(card->childCount(), bunches + 1) << number;  // and the name
    }
}

// --- tiles

TEST_F(Potpourri, BundlesArrangeWhatTheyAreGiven) {
    // Names the parameters besides the background, the node that carries the parts, and where each
    // part must lie on it.
    struct Case {
        const char* keys;
        const char* holder;  // selector of what the last part lies on
        std::vector<Point> places;
        float imageScale;  // 0: not shown
    };
    // With a box the parts lie on it, without one on the background. A picture alone lies in the
    // middle at 100; a title pushes it up to 110 and takes the place at 5. Without a box only one
    // part is laid down, and a title takes precedence over the picture. With no padding a picture
    // of 100 is doubled to fill the background's height of 200.
    const Case cases[] = {
        {"boxId=pic_200x200&imgId=pic_100x100&title=x", "bundle_inner_sprite", {{100, 110}, {100, 5}}, 1.8f},
        {"boxId=pic_200x200&imgId=pic_100x100", "bundle_inner_sprite", {{100, 100}}, 1},
        {"boxId=pic_200x200&imgId=pic_200x100", "bundle_inner_sprite", {{100, 100}}, 0.7f},
        {"boxId=pic_200x200&title=x", "bundle_inner_sprite", {{100, 100}}, 0},
        {"imgId=pic_100x100&title=x", "bundle_background_sprite", {{150, 100}}, 0},
        {"imgId=pic_100x100&innerPadding=0", "bundle_background_sprite", {{150, 100}}, 2},
        {"imgId=pic_1000x1000&innerPadding=0.5", "bundle_background_sprite", {{150, 100}}, 0.05f},
        {"", "bundle_background_sprite", {}, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.keys);
        Node* tile = built("potsprite://bundlesprite/?bgId=pic_300x200&" + std::string(c.keys));
        Node* holder = DomUtils::querySelector(tile, c.holder);
        EXPECT_EQ(places(holder), c.places);
        // The picture is the first child wherever it is shown; in the other cases there is no
        // scale to compare.
        if (c.imageScale > 0) {
            EXPECT_NEAR(childAt(holder, 0)->scale(), c.imageScale, 1e-4);
        }
    }
}

TEST_F(Potpourri, MatchingTilesLieInFourLayers) {
    Node* tile = built(PotpourriSprite::createMatchSpriteUri("pic_40x20", "ff0000", "", 0.5f));
    ASSERT_EQ(tile->childCount(), 4u);
    EXPECT_EQ(childAt(tile, 1)->color(), Color3::Red);
    // The factor 2 brings the 40 x 20 picture to 80 x 40 inside the tile. The box scale of 0.5
    // then applies to the whole tile, so the two scales multiply.
    EXPECT_FLOAT_EQ(childAt(tile, 2)->scale(), 2);  // fitted into 80 x 40
    EXPECT_FLOAT_EQ(tile->scale(), 0.5f);
}

}  // namespace WhApp
