/*
 * Picks a castle file by chance and lets the inherited `loadView` place its pictures. That calls
 * `applyRole`, which collects the shapes in `shapes`, and then `startScene`, which makes them
 * draggable. Each drop runs `place`, and when `placedShapeCount` reaches the number of shapes,
 * `celebrate` leads through `completeActivity` to the next castle.
 */
#include "activities/lessons/SandCastleActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const SceneChainSettings lesson{
    .activity = {.name = "SandCastleActivityLayer", .folder = "activities/sand_castle_activity/"}};
const GameRow<SandCastleActivityLayer> row{lesson.activity.name};

constexpr int CastleCount = 10, MostFurtherFills = 5;
constexpr std::string_view Outline = "castle_dehighlighted", ShapePrefix = "shape_", FillPrefix = "fill_";
constexpr int TalkingFrames = 10, StarFrames = 3, StarsZ = 10000;
constexpr float SecondsPerFrame = 0.2f, IntroSeconds = 4, StarSeconds = 2, AdmiringSeconds = 5;
constexpr float NameSeconds = 1.4f;  // the last shape is named before the praise

}  // namespace

SandCastleActivityLayer::SandCastleActivityLayer(const Url& uri) : SceneChainActivityLayer(lesson, uri) {}

void SandCastleActivityLayer::loadView() {
    shapes.clear();
    placedShapeCount = 0;
    // The path must be set anew for each castle, because loading a file replaces `currentJsonPath`
    // with that file's successor. The list and the count are emptied first, since the inherited
    // call fills the list again.
    const int castleIndex = Utilities::getRandomNumberWithinRange(1, CastleCount + 1);
    currentJsonPath = asset("castle_{0}.json", castleIndex);
    SceneChainActivityLayer::loadView();
}

void SandCastleActivityLayer::applyRole(Sprite* picture, const SceneChainObjectSchema& object) {
    DomUtils::setSelector(picture, object.objectId);
    picture->setVisible(!object.objectId.starts_with(FillPrefix));
    // The part after the prefix pairs a shape with its place: "shape_3" gets the fill "fill_3",
    // which stays hidden until the shape is dropped.
    if (object.objectId.starts_with(ShapePrefix))
        shapes.push_back({picture, std::string(FillPrefix) + object.objectId.substr(ShapePrefix.size()), object.name});
}

void SandCastleActivityLayer::startScene() {
    for (const Shape& shape : shapes) {
        if (!sceneHas({Outline, shape.fill})) return;
        // The shape is captured by value, so the callback has its own strings and doesn't depend
        // on the list, which the next castle clears.
        onDropInto(shape.picture, node(Outline), [this, shape] { place(shape.fill, shape.name); });
    }
    // Without shapes no drop could ever reach `celebrate`, and the child would be stuck.
    if (shapes.empty()) return giveUp("a castle has no shapes");
    // `sceneCounter` grows with each castle loaded, so only the first one is introduced.
    if (sceneCounter > 1) return;
    talk("intro");
    after(IntroSeconds, [this] { talk("instruction"); });
}

void SandCastleActivityLayer::place(const std::string& fill, const std::string& name) {
    node(fill)->setVisible(true);
    // A shape may stand for several pictures: "fill_3" also shows "fill_3_1", "fill_3_2" and so
    // on, up to "fill_3_5". The first gap ends the search, so the numbers must be consecutive.
    for (int i = 1; i <= MostFurtherFills; ++i) {
        Node* further = node(filled("{0}_{1}", fill, i));
        if (!further) break;
        further->setVisible(true);
    }
    talk(name);
    if (++placedShapeCount == std::ssize(shapes)) celebrate();
}

void SandCastleActivityLayer::talk(std::string_view sentence) {
    if (Node* character = node("character")) {
        character->stopActions();
        character->run(film(asset("character_talking_animation/talking_{0}.png"), 1, TalkingFrames, SecondsPerFrame));
    }
    speak(filled("sand_castle_activity_{0}", sentence));
}

void SandCastleActivityLayer::celebrate() {
    // This has to come before the timers below are set, or it would end them too. They then run
    // side by side: the closing words at 1.4 seconds, the stars gone at 2, the next castle at 5.
    contentNode->stopActions();  // a quick child needs no instruction any more
    const std::string frames = asset("stars_animation/stars_{0}.png");
    Sprite* stars = addPictureInCenter(contentNode, filled(frames, 1), StarsZ);
    stars->run(film(frames, 1, StarFrames, SecondsPerFrame));
    after(NameSeconds, [this] { talk("final_complete"); });
    after(StarSeconds, [stars] { stars->remove(); });
    after(AdmiringSeconds, [this] { completeActivity(); });
}

// Reports the castle as done and goes straight on to another one, in place of an end.
void SandCastleActivityLayer::completeActivity() {
    report(Moment::Complete);
    loadView();
}

}  // namespace WhApp::ActivityCommon
