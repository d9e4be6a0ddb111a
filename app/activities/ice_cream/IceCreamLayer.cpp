/*
 * Gives the ice-cream games their shared start and end. The constructor reports the start of the
 * activity; driveIn builds a truck from pictures, puts it on the content node and starts its
 * drive, bob and jingle. sayLetterAndComplete only returns an action, so the activity completes
 * once a game runs it.
 */
#include "activities/ice_cream/IceCreamLayer.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr const char* Jingles[] = {"icecreamtruck_1", "icecreamtruck_2"};
constexpr int TruckZ = 10, BodyZ = 2;

}  // namespace

IceCreamLayer::IceCreamLayer(std::string_view name, std::string_view folder, const Url& uri)
    : ActivityLayer({.name = name,
                     .folder = folder,
                     .reports = Reports::Activity,
                     .replay = SpinningReplay,
                     .leavingEvent = EventType::ActivityComplete},
                    uri) {
    recordEvent(EventType::ActivityStart, activityName + "Start");
}

Sprite* IceCreamLayer::driveIn(const Truck& look, Point start) {
    Node* truck = Node::create();
    truck->setContentSize(sizeOf(look.body));
    truck->setAnchor(0.5f, 0.5f);
    truck->setPosition(start);
    // The anchor is the truck's middle, so a truck 400 wide on a screen 1000 wide stops at 760,
    // with its right side at 960.
    truck->run(moveTo(DriveSeconds, {visibleSize.width - 0.6f * truck->contentSize().width, start.y}));
    contentNode->add(truck, TruckZ);

    for (Point at : look.wheelsAt) addPicture(truck, look.wheel, at, look.wheelZ)->run(forever(rotateBy(0.5f, 180)));
    Sprite* body = addPictureInCenter(truck, look.body, BodyZ);
    const Point rest = body->position(), bob{0, look.bob};
    body->run(forever(sequence(moveTo(0.5f, rest + bob), moveTo(0.5f, rest - bob))));

    AudioManager::getInstance()->playBackgroundMusicFromFile(
        filled("activities/ice_cream_activity_2/{0}.mp3", anyOf(Jingles)), look.jingleVolume, true);
    return body;
}

Action IceCreamLayer::sayLetterAndComplete() {
    return sequence(sayLetter("i", "word_icecream"), call([this] { completeActivity(); }));
}

}  // namespace WhApp::ActivityCommon
