// The keyboard on a page of its own, with the shipped pictures and notes: a xylophone above a piano.
#include "common/AudioManager.h"
#include "controls/interactive/PianoControl.h"
#include "tests/play/Player.h"

using namespace engine;
using namespace WhApp::Controls;
using play::Player;

namespace {

const std::string Notes[] = {"do", "re", "mi", "fa", "sol", "la", "ti", "doo"};

std::vector<PianoKeySprite*> addKeyboard(Node* page, const std::string& folder, const std::string& sound, float y) {
    constexpr Size Row{392, 130};
    PianoControl* row = PianoControl::create(Row);
    row->setPosition((stage().visibleSize().width - Row.width) / 2, y);
    std::vector<PianoKeySprite*> keys;
    for (const std::string& note : Notes) {
        const std::string picture = "activities/piano_activity_v2/" + folder + note;
        const Size size = Sprite::create(picture + "1.png")->contentSize();
        keys.push_back(PianoKeySprite::create(size, picture + "1.png", picture + "2.png", [id = sound + note] {
            WhApp::AudioManager::getInstance()->playAudioFromId(id);
        }));
        row->setItemMargin(Row.width / std::size(Notes) - size.width, 0);
        row->addChildToLeftTop(keys.back());
    }
    page->add(row);
    return keys;
}

void playsScaleAndChord(Player& child) {
    child.waitsForHome();
    Scene* page = Scene::create();
    Sprite* wall = Sprite::solid(stage().visibleSize(), {255, 236, 200});
    wall->setAnchor(0, 0);
    page->add(wall);
    const auto bars = addKeyboard(page, "xylo/keys/", "xylophone_", 170);
    const auto keys = addKeyboard(page, "piano/keys/", "piano_4_", 20);
    stage().replaceScene(page);
    child.waits(0.1f);

    child.strokes({keys.front()->worldPosition(), keys.back()->worldPosition()});
    ASSERT_EQ(child.sounds().size(), std::size(Notes));
    for (std::size_t i = 0; i < std::size(Notes); ++i)
        EXPECT_THAT(child.sounds()[i], testing::EndsWith("piano_4_" + Notes[i] + ".mp3"));

    events().touch(TouchPhase::Began,
                   {{0, keys[0]->worldPosition()}, {1, keys[2]->worldPosition()}, {2, bars[4]->worldPosition()}});
    child.waits(0.1f);
    EXPECT_EQ(child.sounds().size(), std::size(Notes) + 3);
    EXPECT_TRUE(child.heard("xylophone_sol"));
    child.takesPicture("piano_" + std::to_string(int(stage().visibleSize().width)));
}

}  // namespace

TEST(Piano, ASlidePlaysTheScaleAndThreeFingersAChord) {
    for (Size frame : {Size{1366, 768}, Size{1024, 768}}) play::Tablet(frame).play(playsScaleAndChord);
}
