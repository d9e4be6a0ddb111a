/*
 * Plays one matching scene, named in the page's address and described by a JSON file of the same
 * name. Pictures and shadows are tied together by their selectors, which both take from the
 * object's id. A drop that finds its shadow lowers a counter, and at zero the page moves on after
 * a pause. The grids have to be worked out before the objects are placed, and the counter grows as
 * they are.
 */
#include "activities/colouring_book/OctopusSMActivityLayer.h"

#include "services/DataController.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr FramedPageSettings Page{.name = "OctopusSMActivityLayer",
                                  .folder = "activities/octopus_activity/",
                                  .context = "OctopusSM_activity",
                                  .startEvent = "OctopusSMActivityLayerStart"};
const GameRow<OctopusSMActivityLayer> row{Page.name};

// LastSceneUri below spells out the name in LastScene. If the two differed, the second scene
// wouldn't be known as the last and would lead to itself.
constexpr std::string_view FirstScene = "oa_scene1", LastScene = "oa_scene2";
constexpr const char* LastSceneUri = "appprotocol://page?id=ActivityPage&name=OctopusSMActivityLayer&scene=oa_scene2";
constexpr const char* LetterGameUri = "appprotocol://scene/?id=ActivityCommon.OctopusActivityLayer";

// Sets the cells in both grids as well as the limit in loadQuiz, so cells[i] exists for each
// object that is placed.
constexpr int Pairs = 2;
constexpr int BoxOpacity = 100, ShadowZ = 3, PictureZ = 100;
constexpr float WaitingScale = 0.5f;
constexpr float SnapSeconds = 0.2f, HomeSeconds = 0.5f, AdmiringSeconds = 3;

OAPageDataSchema parseImageListJson(const JsonDictionary& json) {
    OAPageDataSchema page{.bgUri = json.getItemStringValue("bgUri")};
    for (const JsonDictionary& item : json.getItems("objects"))
        page.objects.push_back({item.getItemStringValue("id"), item.getItemStringValue("imageUri"),
                                item.getItemStringValue("shadowUri"), item.getItemStringValue("audioId")});
    return page;
}

// The name becomes part of a file path in loadView, so just a plain one is taken. With none, or
// with any other, the first scene opens.
std::string sceneOf(const Url& uri) {
    const std::string scene = uri.getParam("scene");
    return !scene.empty() && Utilities::isPlainName(scene) ? scene : std::string(FirstScene);
}

}  // namespace

OctopusSMActivityLayer::OctopusSMActivityLayer(const Url& uri) : FramedPageLayer(Page, uri), sceneName(sceneOf(uri)) {}

// --- the screen

void OctopusSMActivityLayer::loadView() {
    const std::string file = filled("json/activities/octopus_activity/{0}.json", sceneName);
    const auto pageData = DataController::getInstance()->Request({.localPath = file}, parseImageListJson);
    // A scene without objects has to stop here: completion is noticed on a successful drop, and
    // there would be nothing to drop.
    if (!pageData || pageData->objects.empty()) return giveUp(file + " has no objects");
    loadBg(pageData->bgUri);
    cretePageLayout();
    loadQuiz(pageData->objects);
    playSound("caption_match_picture_shadow");
}

void OctopusSMActivityLayer::cretePageLayout() {
    const auto [width, height] = footerDiv->contentSize();
    // The box is as wide as its picture and the play area gets the rest: 200 of 1000 leaves 800.
    const float boxWidth = sizeOf(asset("octopus/selectionbox.png")).width;
    div* selectionBoxDiv = div::create({boxWidth, height});
    selectionBoxDiv->setColor(Color3::Black);
    selectionBoxDiv->setOpacity(BoxOpacity);
    footerDiv->addChildToRight(selectionBoxDiv);
    div* playAreaDiv = div::create({width - boxWidth, height});
    footerDiv->addChildToLeft(playAreaDiv);
    // Shadows stand side by side in one row, the waiting pictures one above the other in one
    // column. Both divs are already in the footer at this point, as their bounding boxes depend on
    // where they were put.
    shadowLocations = LayoutHelper::getLocationsInGrid(playAreaDiv->boundingBox(), LayoutGrid::Regular, 1, Pairs);
    objectLocations = LayoutHelper::getLocationsInGrid(selectionBoxDiv->boundingBox(), LayoutGrid::Regular, Pairs, 1);
}

void OctopusSMActivityLayer::loadQuiz(const std::vector<OAObjectDataSchema>& objects) {
    for (std::size_t i = 0; i < objects.size() && i < Pairs; ++i) {
        const OAObjectDataSchema& object = objects[i];
        Sprite* picture = addPicture(contentNode, object.imageUri, objectLocations.cells[i], PictureZ, object.id);
        picture->setScale(WaitingScale);
        enableTouchBehavior(picture, object.audioId);
        // The shadow gets the same selector as its picture, and findMatch relies on that.
        shadowSprites.push_back(
            addPicture(contentNode, object.shadowUri, shadowLocations.cells[i], ShadowZ, object.id));
        // Counting what was really placed lets a scene with a single object be finished too.
        ++remainingMatches;
    }
}

// --- touches

void OctopusSMActivityLayer::enableTouchBehavior(Sprite* picture, const std::string& audioId) {
    // A picture picked up on its way home may still be shrinking. Unless that is stopped, it would
    // go on pulling the scale down in the child's hand.
    auto grow = [picture](const Touch&) {
        picture->stopActions();
        picture->setScale(1);
    };
    // Returning false makes the drop a miss. The audio id is captured by value, because the page
    // data it came from is gone once loadView returns.
    auto place = [this, picture, audioId](const Touch&) {
        const Sprite* shadow = findMatch(picture);
        if (!shadow) return false;
        picture->run(moveTo(SnapSeconds, shadow->position()));
        playSound(audioId);
        playSound("effect_drop");
        if (--remainingMatches == 0) onActivityComplete();
        return true;
    };
    auto shrink = [picture] {
        playSound("effect_card_flip");
        // Shrinking takes as long as the way home, so the picture is small again just as it
        // arrives.
        picture->run(scaleTo(HomeSeconds, WaitingScale));
    };
    onDrag(picture,
           {.began = grow, .dropped = place, .missed = shrink, .homeSeconds = HomeSeconds, .heldZ = PictureZ + 1});
}

// Touching a shadow isn't enough, the ids must agree as well. Where the picture overlaps several
// shadows, the wrong ones are passed over.
Sprite* OctopusSMActivityLayer::findMatch(const Sprite* picture) const {
    for (Sprite* shadow : shadowSprites)
        if (overlaps(shadow, picture) && DomUtils::getSelector(shadow) == DomUtils::getSelector(picture)) return shadow;
    return nullptr;
}

// --- the end

void OctopusSMActivityLayer::onActivityComplete() {
    playSound("effect_clap");
    // The address is chosen by the scene: oa_scene2 leads to the letter game, and any other scene
    // leads to oa_scene2.
    after(AdmiringSeconds, [this] { navigateNext(sceneName == LastScene ? LetterGameUri : LastSceneUri); });
}

}  // namespace WhApp::ActivityCommon
