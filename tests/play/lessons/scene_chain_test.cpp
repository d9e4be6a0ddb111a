/*
 * Tests a lesson whose scenes follow one another and whose place is kept between sessions. A small
 * layer made for the test runs over the animals' scenes and goes on at a tap, while the stored
 * file and counter show where it stands. Further tests store places that must be refused, and read
 * scene descriptions directly, without playing, to check nesting and defaults.
 */
#include "activities/lessons/SceneChainActivityLayer.h"
#include "tests/play/Player.h"

using namespace WhApp;
using play::Player;

namespace {

const std::string Folder = "activities/animal_food_activity/";
constexpr const char *PathKey = "Resuming_CurrentRunningJson", *CounterKey = "Resuming_Number";

// The animals' scenes as a lesson that resumes; a tap on the animal leads on.
struct Resuming : SceneChainActivityLayer {
    explicit Resuming(const Url& uri)
        : SceneChainActivityLayer({.activity = {.name = "Resuming", .folder = Folder},
                                   .firstFile = "scene_1.json",
                                   .resumes = true,
                                   .counterKey = CounterKey},
                                  uri) {}
    // Objects with an id become the way on; pictures without one do not react to a tap through
    // this method.
    void applyRole(Sprite* picture, const SceneChainObjectSchema& object) override {
        if (!object.objectId.empty()) onTap(picture, [this] { loadView(); });
    }
};

void opensLesson(Player& child) {
    // The row's name must match the name in the address below. The row lives until this function
    // returns, so it is there while the page is opened.
    const GameRow<Resuming> row{"Resuming"};
    child.opens("appprotocol://page?id=ActivityPage&name=Resuming");
}

SceneChainSchema parsed(std::string_view text) {
    JsonDictionary json;
    json.initWithDescription(text);
    return SceneChainSchema::parse(json);
}

}  // namespace

TEST(SceneChain, AChildWhoComesBackGoesOnWithTheSceneThatWasInPlay) {
    play::Tablet tablet;
    tablet.play([](Player& child) {
        opensLesson(child);
        child.tapsPicture("rabbit");
        child.waits(0.5f);
        child.tapsPicture("cow");
    });
    // The same tablet keeps what the first session stored. Two taps led from scene_1 to scene_3,
    // so this session starts at the monkey, and one more tap stores scene_4 with counter 3, one
    // less than the file's number.
    tablet.play([](Player& child) {
        opensLesson(child);
        child.tapsPicture("monkey");
        EXPECT_EQ(child.stored(PathKey), Folder + "scene_4.json");
        EXPECT_EQ(child.stored(CounterKey), "3");
    });
}

TEST(SceneChain, AFinishedOrUnknownPlaceIsTheFirstScene) {
    // A sound place pairs a scene with the number before it. The first three pairs agree in that,
    // so it is their file that must be refused; the last two name a good file, but with an empty
    // counter or one that does not fit.
    const std::pair<std::string, std::string> places[] = {{"scene_14.json", "13"},
                                                          {"scene_99.json", "98"},
                                                          {"../animal_food_activity/scene_3.json", "2"},
                                                          {"scene_3.json", ""},
                                                          {"scene_3.json", "40"}};
    play::play([&](Player& child) {
        child.waitsForHome();
        for (const auto& [file, counter] : places) {
            child.stores(PathKey, Folder + file);
            child.stores(CounterKey, counter);
            opensLesson(child);
            EXPECT_TRUE(child.seesPicture("rabbit")) << file << " " << counter;
            child.leaves();
        }
    });
}

TEST(SceneChain, ListsAndScenesOnABackgroundAreReadWithTheirDefaults) {
    // The empty first entry must still count as a scene, so that the second keeps its index.
    const auto list = parsed(R"({"sceneList": [{}, {"onWhichTap": "big.mp3", "myScene": [{"answer": 1, "x": 2.5}]}]})");
    EXPECT_EQ(list.nextDelayTime, 3);
    ASSERT_EQ(list.sceneList.size(), 2u);
    EXPECT_EQ(list.sceneList[1].onWhichTap, "big.mp3");
    const SceneChainObjectSchema& big = list.sceneList[1].myScene.at(0);
    EXPECT_EQ(std::tuple(big.answer, big.x, big.scaleY), std::tuple(1, 2.5f, 1.f));

    // The key zIndex fills zOrder. The tower keeps the default opacity of 255 although the object
    // inside it has 9. Reading stops below that object: the empty one nested in it is dropped, as
    // the last check expects.
    const auto castle = parsed(R"({"objects": [{"zIndex": 4, "objects": [{"opacity": 9, "objects": [{}]}]}]})");
    const SceneChainObjectSchema& tower = castle.objects.at(0);
    EXPECT_EQ(std::tuple(tower.zOrder, tower.opacity, tower.objects.at(0).opacity), std::tuple(4.f, 255.f, 9.f));
    EXPECT_TRUE(tower.objects[0].objects.empty());
}
