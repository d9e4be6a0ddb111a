// Tile lists that ride: a train of coaches, a train of wagons whose wheels turn, and trolleys on a wire.
#include "common/Utilities.h"
#include "controls/dialogs/WhButton.h"
#include "controls/ui/DomUtils.h"
#include "controls/ui/div.h"
#include "kit/Pictures.h"
#include "page/lists/HomeTilesListViewBlock.h"

namespace WhApp::Page {

namespace {

class HomeTilesListViewBlockV3 : public HomeTilesListViewBlock {
public:
    HomeTilesListViewBlockV3() : HomeTilesListViewBlock({.raised = -38, .unscrolledPercent = -15}) {}

private:
    Widget* createFront() override {
        Layout* item = Layout::create();
        addEndPicture(item, "common/scenes/scene197/rws197_train_front.png", {9, -13.5f});
        return item;
    }

    Widget* createTileWidget(const Tile& tile, int) override {
        WhButton* button = createTileButton(tile);
        Layout* item = createItem(button->contentSize());
        const Point middle = item->contentSize().center();
        button->setPosition(middle - Point{0, 40});
        // Anchored by its lower edge, the coach stands 65 below the item whatever its height, and
        // order -1 keeps it behind the button.
        addPicture(item, "common/scenes/scene197/rws197_train_body.png", {middle.x, -65}, -1)->setAnchor(0.5f, 0);
        item->add(button);
        addCaptionAndStars(button, tile, StarTypes::Train);
        return item;
    }

    Widget* createBack() override {
        const Frames blinking = Utilities::numberedFrames("common/scenes/scene197/rws197_ping_{0}.png", 1, 2);
        Layout* item = Layout::create();
        Sprite* tail = addEndPicture(item, "common/scenes/scene197/rws197_train_back.png", {-9, -13.5f});
        const Size size = tail->contentSize();
        // The light's middle lies 1.6 tail widths along, so a light of 1.2 tail widths begins
        // right at the tail's edge. For a tail 100 wide and a light 120 wide, the light spans 100
        // to 220 in the tail.
        Sprite* light = addPicture(tail, blinking.front().path, {1.6f * size.width, size.height / 2}, -1);
        light->run(forever(animate(blinking, 0.3f)));
        // The light is a child of the tail and adds nothing to the item's size by itself, so the
        // item is widened by hand: 100 and 120 give 220.
        item->setContentSize({size.width + light->contentSize().width, size.height});
        return item;
    }

    void decorate() override {}
};

class HomeTilesListViewBlockV6 : public HomeTilesListViewBlock {
public:
    HomeTilesListViewBlockV6() : HomeTilesListViewBlock({.margin = 0, .raised = -38, .unscrolledPercent = -15}) {}

private:
    static constexpr std::string_view trainTrack = "app/common/train_track.png",
                                      trainEngineBase = "app/common/train_engin_part1.png",
                                      trainEnginePart2 = "app/common/train_engin_part2.png",
                                      trainEngineTyerSmall = "app/common/train_engin_tyer_small.png",
                                      trainEngineTyerBig = "app/common/train_engin_tyer_big.png",
                                      trainBoxBlue = "app/common/train_box_blue.png",
                                      trainBoxPurple = "app/common/train_box_purple.png",
                                      trainBoxTyerBlue = "app/common/train_tyer_blue.png",
                                      trainBoxTyerPurple = "app/common/train_tyer_purple.png";
    // The name that ties the two halves of the animation together: addTyres marks each tyre with
    // it, and the scroll handler finds them by it.
    static constexpr std::string_view Tyres = "trainTyers";

    static div* createBody(std::string_view picture) {
        div* body = div::create(Utilities::getSpriteDimensions(picture));
        body->addChildInCenter(Utilities::createSprite(picture));
        return body;
    }

    // Two tyres on the body's lower edge, `width` apart at their outer rims.
    static std::array<Node*, 2> addTyres(div* body, std::string_view picture, float width) {
        const std::array<Node*, 2> tyres{Utilities::createSprite(picture), Utilities::createSprite(picture)};
        for (Node* tyre : tyres) DomUtils::setSelector(tyre, Tyres);
        // The width counts from rim to rim: at 120, tyres 30 wide have their middles 90 apart. The
        // result holds the left tyre first, which the engine relies on when it moves one of the
        // pair.
        div* row = div::create({width, tyres[0]->contentSize().height});
        row->addChildToLeft(tyres[0]);
        row->addChildToRight(tyres[1]);
        body->addChildToBottom(row);
        body->reset();
        return tyres;
    }

    static div* createTrainEnginWidget() {
        div* engine = createBody(trainEngineBase);
        // Both big tyres move by 5, so their rims stay 105 apart. Of the small ones just the right
        // one moves, by 11, which widens that pair from 146 to 157. The shifts come after
        // addTyres, since it is what places the tyres.
        for (Node* tyre : addTyres(engine, trainEngineTyerBig, 105)) displace(tyre, {5, 0});
        displace(addTyres(engine, trainEngineTyerSmall, 146)[1], {11, 0});
        Sprite* part = Utilities::createSprite(trainEnginePart2);
        engine->addChildToBottom(part);
        displace(part, {-10, 12});
        return engine;
    }

    static div* createTrainBoxWidget(int index) {
        // Index 0 gives a purple wagon, index 1 a blue one; the tyres take the same colour.
        const bool isBlue = index % 2 != 0;
        div* wagon = createBody(isBlue ? trainBoxBlue : trainBoxPurple);
        addTyres(wagon, isBlue ? trainBoxTyerBlue : trainBoxTyerPurple, 120);
        return wagon;
    }

    static Layout* carry(div* vehicle, Point way) {
        // The item has the vehicle's own size, so `way` shifts the picture without changing the
        // room it takes in the list.
        Layout* item = createItem(vehicle->contentSize());
        vehicle->setPosition(item->contentSize().center() + way);
        item->add(vehicle);
        return item;
    }

    Widget* createFront() override { return carry(createTrainEnginWidget(), {5.5f, -13.5f}); }

    Widget* createTileWidget(const Tile& tile, int index) override {
        Layout* item = carry(createTrainBoxWidget(index), {0, -32.5f});
        WhButton* button = createTileButton(tile);
        // The wagon hangs 32.5 below the middle and the button 13.2, so the tile's middle is 19.3
        // above the wagon's. The button is added after the wagon and so lies over it.
        button->setPosition(item->contentSize().center() + Point{1.2f, -13.2f});
        item->add(button);
        return item;
    }

    void decorate() override {
        // The track belongs to the block, not to the list, so it stays in place while the wagons
        // scroll past.
        addPicture(this, trainTrack, {Utilities::getWinSize().width / 2 - 5, -27}, 9);
        list()->onScroll([this](ScrollEvent event) { selectedItemEventScrollView(event); });
    }

    void selectedItemEventScrollView(ScrollEvent event) {
        // This event has to be passed over: going on would stop the tyres, and nothing but Began
        // starts them again.
        if (event == ScrollEvent::Scrolled) return;
        for (Node* tyre : DomUtils::querySelectorAll(list(), Tyres)) {
            // Stopping first keeps a second Began from stacking another rotation on the tyre.
            // Three degrees in 0.01 seconds come to 300 a second, a full turn in 1.2 seconds, in
            // the same direction whichever way the list is scrolled.
            tyre->stopActions();
            if (event == ScrollEvent::Began) tyre->run(forever(rotateBy(0.01f, -3)));
        }
    }
};

class HomeTilesListViewBlockV7 : public HomeTilesListViewBlock {
public:
    HomeTilesListViewBlockV7()
        : HomeTilesListViewBlock({.height = 223, .margin = 25, .raised = 17, .promotionHeight = 223}) {}

private:
    Widget* createTileWidget(const Tile& tile, int index) override {
        Layout* item = Layout::create();
        // The trolley has to go in first: the layout starts out empty, and the button's place is
        // measured from the size it has afterwards. Odd indexes are yellow, even ones orange.
        addEndPicture(item, Utilities::format("app/common/chrome_trolley_{0}.png", index % 2 ? "yellow" : "orange"),
                      {});
        WhButton* button = createTileButton(tile);
        button->setPosition(item->contentSize().center() - Point{0, 25});
        item->add(button);
        addCaptionAndStars(button, tile, StarTypes::App);
        return item;
    }

    void decorate() override {
        const Size window = Utilities::getWinSize();
        // The wire too belongs to the block and doesn't scroll. It is stretched by a fifth in
        // width only; in a window of 568 by 320 its middle is at (284, 235).
        addPicture(this, "app/common/chrome_wire.png", {window.width / 2, window.height - 85}, 1)->setScale(1.2f, 1);
    }
};

const TileListRow<HomeTilesListViewBlockV3> coaches{"HomeTilesListViewBlockV3"};
const TileListRow<HomeTilesListViewBlockV6> wagons{"HomeTilesListViewBlockV6"};
const TileListRow<HomeTilesListViewBlockV7> trolleys{"HomeTilesListViewBlockV7"};

}  // namespace

}  // namespace WhApp::Page
