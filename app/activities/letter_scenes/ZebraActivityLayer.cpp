/*
 * Runs two loops side by side: a light that steps through LightPhases on its own timer, and a
 * zebra that walks to the kerb and crosses when tapped. They meet in lightPhase, which a tap reads
 * to decide whether the zebra may go. After each crossing rePositionZebra either brings the zebra
 * back for another or, after the third, ends the game. The timers start once the scene is loaded
 * and the needed objects are found.
 */
#include "activities/letter_scenes/ZebraActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings zebraSettings{.name = "ZebraActivityLayer",
                                     .folder = "activities/zebra_crossing_v2/",
                                     .adId = "WHAdId_ZebraActivity_Top",
                                     .interstitialAdId = "WHAdId_ZebraActivity_Interstitial",
                                     .reports = Reports::Activity,
                                     .pageName = "ZebraActivity",
                                     .music = {"zebra_crossing_activity_traffic_noise", 0.3f},
                                     .leavingEvent = EventType::ActivityCancelled};
// Reads zebraSettings while it is being built, so it has to be defined after it.
const GameRow<ZebraActivityLayer> row{zebraSettings.name};

constexpr const char* PageFile = "json/activities/zebra_crossing_v2/zebra_crossing_v2.json";
constexpr const char* ReplayUri = "appprotocol://page?id=ActivityPage&name=ZebraActivityLayer";
constexpr std::string_view ReplayButtonPicture = "StoryApps/Larchpool/chrome/button/button_replay.png";

constexpr float lightHoldTime = 10, LightChangeTime = 2;
// One full round takes 10 + 2 + 10 + 2 = 24 seconds. The crossing light is green in the last two
// phases, so the zebra may set off during 12 of them.
constexpr struct {
    std::string_view trafficLightState, crossingLightState;
    float seconds;
    const char* sound;  // as it begins
} LightPhases[] = {{"green", "red", lightHoldTime, "zebra_crossing_activity_word_stop"},
                   {"yellow", "red", LightChangeTime, "zebra_crossing_activity_word_ready"},
                   {"red", "green", lightHoldTime, "zebra_crossing_activity_word_go"},
                   {"red_yellow", "green", LightChangeTime, ""}};

constexpr int Crossings = 3, WalkFrames = 8;
// One stride of 8 frames lasts 2 seconds, and the walking times are counted in strides.
constexpr float SecondsPerFrame = 0.25f;
constexpr float KerbFromMiddle = 210;

}  // namespace

ZebraActivityLayer::ZebraActivityLayer(const Url& uri) : ActivityLayer(zebraSettings, uri) {}

// Only the home button: no suggestions, and the visit isn't counted.
void ZebraActivityLayer::enterPage() {
    addHomeButton();
}

void ZebraActivityLayer::loadView() {
    if (!loadScene(PageFile)) return;
    addPictureInCenter(contentNode, asset("zebra_background.png"));
    for (const SceneObjectDataSchema& object : sceneData->objects) {
        const Point at = shifted(object.position());
        const int z = object.json.getItemIntValue("zIndex", 1);
        if (object.objectId != "zebra") {
            addPicture(contentNode, object.imgSrc, at, z, object.objectId);
            continue;
        }
        // Points into sceneData, which therefore has to stay loaded and unchanged; the start
        // position and the standing picture are read from it later.
        zebraRecord = &object;
        zebraSprite = Utilities::createSprite(object.imgSrc);
        // A button takes no tap while it moves itself, so it is carried.
        zebra = div::create(zebraSprite->contentSize());
        zebra->addChildInCenter(createButton(zebraSprite, [this] { moveZebraOutOfScene(); }));
        zebra->setPosition(at);
        DomUtils::setSelector(zebra, object.objectId);
        contentNode->add(zebra, z);
    }
    // The code below and the light timer use these three objects without checking for them again.
    if (!sceneHas({"zebra", "trafficlight", "crossinglight"})) return;

    moveZebraToScene();
    // The light the scene opens with gets its time here, because toggleTrafficLight steps on
    // before it shows anything.
    after(lightHoldTime, [this] { toggleTrafficLight(); });
    playSound("zebra_crossing_game_narration");
}

void ZebraActivityLayer::toggleTrafficLight() {
    // The remainder brings phase 3 back to 0, as (3 + 1) % 4 = 0.
    lightPhase = (lightPhase + 1) % std::size(LightPhases);
    const auto& phase = LightPhases[lightPhase];
    sprite("trafficlight")->setTexture(asset("zebra_trafficlight_{0}.png", phase.trafficLightState));
    sprite("crossinglight")->setTexture(asset("zebra_crossinglight_{0}.png", phase.crossingLightState));
    playSound(phase.sound);
    // Each phase books the next, so the lights keep changing whether or not the zebra moves.
    after(phase.seconds, [this] { toggleTrafficLight(); });
}

// --- the zebra

void ZebraActivityLayer::moveZebraToScene() {
    // Keeps the whole zebra in view on a narrow screen: at a width of 480 and a zebra of 200 it
    // stops at 380, not at 240 + 210 = 450.
    const float wholeOnScreen = visibleSize.width - zebra->contentSize().width / 2;
    walkTo(std::min(visibleSize.width / 2 + KerbFromMiddle, wholeOnScreen), 1);
}

void ZebraActivityLayer::moveZebraOutOfScene() {
    // Tested before isZebraMoving is set, so a tap on red leaves the zebra free to go later. The
    // light is not looked at again, and a crossing once begun is finished.
    if (LightPhases[lightPhase].crossingLightState == "red") return speak("zebra_crossing_waiting");
    if (std::exchange(isZebraMoving, true)) return;
    ++crossingCount;
    // The target is half a width beyond the left edge, where nothing of the zebra shows any more.
    walkTo(-zebra->contentSize().width / 2, 2);
    // Two strides take 4 seconds; the extra 0.1 lets the walk finish before the zebra is put back.
    // A change to the stride count or to SecondsPerFrame must be matched here.
    after(4.1f, [this] { rePositionZebra(); });
}

void ZebraActivityLayer::walkTo(float x, std::uint32_t strides) {
    const Action legs = film(asset("zebra_walking_{0}.png"), 1, WalkFrames, SecondsPerFrame, strides);
    walk.stop();  // tapped on its way to the kerb, it would be held back there
    // The move borrows its length from the film, so the zebra stops sliding as its legs stop.
    walk = zebra->run(moveTo(legs.duration(), {x, zebra->position().y}));
    // Drops an unfinished walking film along with its closing call, which would otherwise put the
    // standing picture back in the middle of the new walk.
    zebraSprite->stopActions();
    zebraSprite->run(sequence(legs, call([this] { zebraSprite->setTexture(zebraRecord->imgSrc); })));
    playSound("zebra_crossing_walking");
}

void ZebraActivityLayer::rePositionZebra() {
    // The count went up at the tap, so this is met when the third crossing is over. isZebraMoving
    // then stays true and no further crossing can start.
    if (crossingCount == Crossings) return complete();
    isZebraMoving = false;
    // Jumps back to the place given in the scene file, then walks in from there as at the start.
    zebra->setPosition(shifted(zebraRecord->position()));
    moveZebraToScene();
}

void ZebraActivityLayer::complete() {
    contentNode->stopActions();
    playSound("effect_clap_1");
    after(2, [this] {
        // The address in ReplayUri names this same activity, so the button opens it anew and does
        // not reset the counters of this one.
        addButton(this, ReplayButtonPicture, visibleSize.center(), Topmost, "replayButton",
                  [this] { navigateToNextPage(ReplayUri); });
    });
}

}  // namespace WhApp::ActivityCommon
