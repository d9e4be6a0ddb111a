// A page of the running app that is built from a scene file and carries the drills' widgets.
#include "tests/play/Player.h"

#include "activities/framework/BaseActivityLayer.h"
#include "activities/framework/ColorThemeManager.h"
#include "activities/framework/DraggableNode.h"
#include "activities/framework/ProgressBar.h"
#include "activities/framework/ScoreboardType1.h"
#include "common/BaseScene.h"
#include "common/BigFactory.h"
#include "common/Utilities.h"
#include "controls/ui/DomUtils.h"
#include "kit/Pictures.h"

using namespace WhApp;
using play::Player;

namespace {

// Tapping the flower plays its click animation with the sound number_2. Its dClickIds name the
// basket, whose dClick animation then changes the picture from basket_0 to basket_3. The ids must
// agree for this chain to work.
constexpr std::string_view meadow = R"({
  "bgImageSrc": "activities/stories/ant/summer.png",
  "narationAudios": [{"audioId": "number_1"}],
  "objects": [
    {"objectId": "flower", "imgSrc": "activities/stories/ant/flower_pink_1.png", "x": 120, "y": 50, "anchor": "middleBottom",
     "dClickIds": ["basket"], "hasAnimation": true,
     "animations": [{"type": "click", "name": "wiggling", "attributes": {"duration": 0.5, "sfxId": "number_2"}}]},
    {"objectId": "basket", "imgSrc": "activities/stories/ant/basket_0.png", "x": 430, "y": 100, "hasAnimation": true,
     "animations": [{"type": "dClick", "name": "frame", "attributes": {"nRepeate": 1, "frames": ["activities/stories/ant/basket_3.png"]}}]}
  ]})";

struct Workshop : BaseActivityLayer {
    Workshop() {
        // The scene is loaded first, because the background and the narration below are read from
        // sceneData.
        sceneData = loadSceneJson("json/activities/meadow.json");
        addPictureInCenter(this, sceneData->bgImageSrc);
        renderSceneData();
        scheduleNarationAudios(sceneData->narationAudios);

        // The bar has room for ten questions and four are recorded. Question 2 is the wrong one,
        // so bar and scoreboard both show right, right, wrong, right.
        auto* bar = ProgressBar::create(10, "common/progressbar/progressbar_1/progressbar_star_base.png",
                                        "common/progressbar/progressbar_1/progressbar_blue.png");
        ScoreboardType1* score = ScoreboardType1::create();
        for (int question = 0; question < 4; ++question) {
            bar->recordState(question, question != 2, true);
            score->record(question, question != 2);
        }
        put(bar, 24);
        put(score->build(), 220);

        const ColorSet colors = ColorThemeManager::getInstance()->getRandomSet();
        Sprite* face = Sprite::solid({50, 50}, Utilities::parseHexColor(colors.foregrounds.at(0)));
        // With its anchor in the lower left corner the face covers the tile from the tile's own
        // origin.
        face->setAnchor(0, 0);
        DraggableNode* tile = DraggableNode::create();
        // The tile has no picture of its own, so it takes its size, 50 by 50, from the face.
        tile->setContentSize(face->contentSize());
        tile->add(face);
        // The story finds the tile by this selector when it drags it.
        DomUtils::setSelector(tile, "tile");
        put(tile, 80);
    }
    // Centres a widget across the screen; y alone keeps the widgets apart.
    void put(Node* node, float y) {
        node->setPosition(Utilities::getWinCenter().x, y);
        add(node);
    }
};

}  // namespace

TEST(ScenePage, SpeaksAnswersTapsAndShowsItsWidgets) {
    for (Size frame : {play::Wide, play::FourByThree}) {
        play::Tablet tablet(frame);
        tablet.replaces("json/activities/meadow.json", meadow);
        tablet.play([](Player& child) {
            // The page is registered inside the running app and before it is opened, since the
            // address below finds it by the id "Workshop".
            BigFactory::getInstance()->registerwithFactory("Workshop", [](auto&, auto&) {
                BaseScene* scene = BaseScene::create();
                scene->add(make<Workshop>());
                return scene;
            });
            child.opens("appprotocol://page?id=Workshop");
            // The narration, number_1, is heard before the flower is tapped, whose own sound is
            // number_2.
            child.waitsForWords("1");
            child.taps("flower");
            // Only the flower was tapped, so the basket's new picture proves that the tap was
            // passed on.
            child.waitsForPicture("basket_3");
            EXPECT_TRUE(child.said("2"));
            child.drags(child.sees("tile"), Point{200, 100});
            // The tile has to stay where it was dropped, to within one unit.
            EXPECT_LT(child.middleOf(child.sees("tile")).distanceTo({200, 100}), 1);
            child.takesPicture("widgets");
            child.leaves();
        });
    }
}
