/*
 * Lets a bus arrive, leads people through a queue of three spots and makes mishaps that the child
 * puts right. loadView starts the ride, whose end calls onBusReached; that builds the spots and
 * viruses and fills the queue. From then on triggerCharacterAction picks a step of the queue or a
 * mishap, and onCharacterInCheck sets the time for the next pick, directly after a step but only
 * through onItemPlaced after a mishap. characterQueue holds who stands where, with the one
 * farthest ahead first, and contaminationTime how long a mishap has lasted. The game ends when the
 * queue is empty.
 */
#include "activities/letter_scenes/VirusActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings virusSettings{.name = "VirusActivityLayer",
                                     .folder = "activities/virus_activity/",
                                     .adId = "WHAdId_VirusActivity_Top",
                                     .interstitialAdId = "WHAdId_VirusActivity_Interstitial",
                                     .reports = Reports::Activity,
                                     .pageName = "VirusActivity",
                                     .startEvent = "VirusActivity",
                                     .music = {"common/music/casual/background_cosy.mp3", 1},
                                     .replay = LoneReplay,
                                     .leavingEvent = EventType::ActivityCancelled};
const GameRow<VirusActivityLayer> row{virusSettings.name};

constexpr std::string_view ContaminationKey = "contaminationStarted";
constexpr std::string_view TownTile = "background/v_bg_{0}.png", DoorFrames = "bus/door_frame_{0}.png";
constexpr std::string_view ThermometerFrames = "temperature_status/tharmameter_frame_{0}.png";

constexpr int TownTiles = 6, Spots = 3;
constexpr float RideSpeed = 280;
constexpr float GroundLevel = 0.14f, IndicatorTop = 0.82f;  // shares of the screen's height
constexpr int ContaminationSeconds = 5;                     // the thermometer has a frame for each
constexpr float TickSeconds = 0.05f;
constexpr int VirusZ = 2, SpotZ = 3, MaskZ = 7, PeopleZ = 10, IndicatorZ = 500, EscalatorZ = 700;

constexpr Point SmallViruses[] = {{115, 67},  {461, 104}, {128, 95}, {148, 56}, {186, 61},
                                  {203, 89},  {235, 94},  {353, 49}, {362, 73}, {387, 81},
                                  {416, 101}, {422, 58},  {445, 79}, {486, 95}, {103, 93}};
constexpr Point BigViruses[] = {{474, 60}, {167, 86}, {222, 64}, {342, 96}};

CommonDraggableSprite* addDraggable(Node* parent, const std::string& picture, int z) {
    CommonDraggableSprite* item = CommonDraggableSprite::create();
    item->initWithFile(picture);
    item->overlapThreshold = 10;
    item->alphaThreshold = 0;
    item->restingZOrder = z;
    parent->add(item, z);
    return item;
}

// A target has no picture, only a place, a size and a name, and the name is what a pegKey is
// compared with.
Node* addTarget(Node* parent, Size size, Point at, int z, std::string_view name) {
    Sprite* target = Sprite::create();
    target->setContentSize(size);
    target->setPosition(at);
    parent->add(target, z, name);
    return target;
}

}  // namespace

VirusActivityLayer::VirusActivityLayer(const Url& uri) : ActivityLayer(virusSettings, uri) {}

void VirusActivityLayer::loadView() {
    addScenery();
    after(0.5f, [this] { moveScene(); });
    std::ranges::shuffle(characterIds, rng());

    on(CommonDraggableSprite::PegMatchedEvent,
       [this](void* item) { onItemPlaced(static_cast<CommonDraggableSprite*>(item)); });
    // The thing goes back by itself.
    on(CommonDraggableSprite::WrongPegMatchedEvent, [](void*) { playSound("negative_ding_1"); });
}

// --- the ride

void VirusActivityLayer::addScenery() {
    const Size tile = sizeOf(asset(TownTile, 1));
    backgroundStrip = Node::create();
    backgroundStrip->setContentSize(TownTiles * tile.width, tile.height);
    backgroundStrip->setPosition((visibleSize.width - tile.width) / 2, 0);
    contentNode->add(backgroundStrip, 1);
    float x = 0;
    for (int number = 1; number <= TownTiles; ++number) {
        Sprite* picture = addPicture(backgroundStrip, asset(TownTile, number), {x, 0});
        picture->setAnchor(0, 0);
        x += picture->contentSize().width;
    }

    const std::string busPicture = asset("bus/bus.png");
    bus = addPicture(contentNode, busPicture, onScreen(0.5f, GroundLevel) + Point{0, sizeOf(busPicture).height / 2},
                     PeopleZ, "bus");
    addPicture(bus, asset(DoorFrames, 1), shareOf(bus, 0.8416f, 0.467f), 0, "busDoor");
    for (auto [name, share] : {std::pair{"rearWheel", 0.204f}, {"frontWheel", 0.624f}})
        addPicture(bus, asset("bus/v_bus_tyre.png"), shareOf(bus, share, 0.117f), 0, name)
            ->run(forever(rotateBy(1, 360)));
}

void VirusActivityLayer::moveScene() {
    // The strip goes by five of its six tiles, so that the last one ends up where the first began.
    // With tiles 1200 wide that is 6000 at 280 a second, about 21.4 seconds, of which the last 3.6
    // are for braking.
    const float way = backgroundStrip->contentSize().width * (TownTiles - 1) / TownTiles;
    const float seconds = way / RideSpeed, braking = seconds / 6;
    backgroundStrip->run(moveBy(seconds, {-way, 0}));
    speak(clip("maintain_social_distance_and_wear_mask"));
    // Leaves the right quarter of the bus in view, and with it the door at 0.84 of its width. On a
    // screen 1000 wide, a bus of 800 goes from 500 to -200 and its right end is at 200.
    const Point toTheEdge{-(visibleSize.width / 2 + bus->contentSize().width / 4), 0};
    bus->run(sequence(wait(seconds - braking), moveBy(braking, toTheEdge), call([this] { onBusReached(); })));
}

void VirusActivityLayer::onBusReached() {
    node("rearWheel")->stopActions();
    node("frontWheel")->stopActions();
    node("busDoor")->run(film(asset(DoorFrames), 1, 3, 0.3f));

    Sprite* escalator = addPicture(contentNode, asset("micro_elements/v_escalator.png"), {}, EscalatorZ, "escalator");
    const Size size = escalator->contentSize();
    escalator->setPosition(onScreen(1, GroundLevel) + Point{size.width * 0.3f, size.height / 2});
    createGameElements();
    // One arrival and two moves, each of which brings in another person, fill the three spots
    // before the first action.
    play(script({{1, [this] { showNextCharacter(); }},
                 {3, [this] { moveQueueAhead(); }},
                 {3, [this] { moveQueueAhead(); }},
                 {4, [this] { triggerCharacterAction(); }}}));
}

void VirusActivityLayer::createGameElements() {
    const std::string spotPicture = asset("micro_elements/v_standing_spot.png");
    const Rect floor{onScreen(0.15f, GroundLevel), {0.7f * visibleSize.width, sizeOf(spotPicture).height}};
    const Size person = sizeOf(asset("v_character1.png"));
    for (Point spot : LayoutHelper::getLocationsInGrid(floor, LayoutGrid::Regular, 1, Spots).cells) {
        addPicture(contentNode, spotPicture, spot, SpotZ);
        const std::string name = filled("spot_{0}", spotTargets.size() + 1);
        spotTargets.emplace_back(addTarget(contentNode, person, spot + Point{0, person.height / 2}, SpotZ, name));
    }

    // Each virus is a pair: the host is there from the start, and the visible picture on it has
    // opacity 0 until fadeViruses finds it by its selector and brings it out.
    const auto hideVirus = [this](Point at, std::string_view size, const std::string& look) {
        Sprite* host =
            addPicture(contentNode, asset("micro_elements/v_invisible_virus_{0}.png", size), shifted(at), VirusZ);
        addPictureInCenter(host, asset("micro_elements/v_visible_virus_{0}.png", look), 0, "virus")->setOpacity(0);
    };
    for (Point at : SmallViruses) hideVirus(at, "small", filled("small{0}", 1 + randomBelow(3)));
    for (Point at : BigViruses) hideVirus(at, "big", "big");
}

// --- the queue

void VirusActivityLayer::showNextCharacter() {
    // Once the list is used up nobody new comes, and the queue runs empty as it moves.
    if (characterIds.empty()) return;
    const std::string name = filled("v_character{0}", characterIds.back());
    characterIds.pop_back();

    CommonDraggableSprite* person = addDraggable(contentNode, asset("{0}_masked.png", name), PeopleZ);
    const Size size = person->contentSize();
    const Point firstSpot = spotTargets.front()->position();
    person->setName(name);
    person->setPosition(0.7f * size.width, firstSpot.y);
    person->setOpacity(0);
    // Nobody can be dragged until characterMovesOutOfLine turns touch on.
    person->touchEnabled = false;
    person->targets = spotTargets;
    person->run(sequence(fadeIn(1), moveTo(1, firstSpot)));
    // The mask target is a child as large as the person, so it goes along and takes a mask dropped
    // anywhere on them. Its name tells whether they wear one.
    characterQueue.push_back({person, addTarget(person, size, size.center(), PeopleZ, "masked")});
}

void VirusActivityLayer::moveQueueAhead() {
    for (Character& character : characterQueue) {
        Node* person = character.person;
        // From spot 2 a person goes to 3, which is no spot, and so leaves by the escalator.
        if (++character.spot < Spots) {
            person->run(moveTo(1, spotTargets[character.spot]->position()));
            continue;
        }
        const Rect escalator = node("escalator")->boundingBox();
        person->run(sequence(moveTo(1, {0.9f * visibleSize.width, person->position().y}),
                             moveTo(1.5f, {escalator.maxX(), escalator.maxY()}), fadeOut(0.1f), removeSelf()));
    }
    // Whoever leaves is out of the list at once, though the node walks on for 2.6 seconds more.
    // The loop above has to be over first, since erasing shifts the others.
    std::erase_if(characterQueue, [](const Character& character) { return character.spot == Spots; });

    if (characterQueue.empty())
        play(sequence(applause(), wait(1.5f), sayLetter("v", "word_virus")));
    else
        showNextCharacter();
}

void VirusActivityLayer::triggerCharacterAction() {
    enum { Step, MaskFalls, OutOfLine, Kinds };
    if (characterQueue.empty()) return completeActivity();
    // While the queue is short, as it is once nobody new comes, it only moves on, so it ends
    // without mishaps.
    const int action = characterQueue.size() < Spots ? Step : randomBelow(Kinds);
    if (action == MaskFalls) return maskFallsOff();
    if (action == OutOfLine) return characterMovesOutOfLine();
    // Only a step sets the next action itself; after a mishap the game waits for onItemPlaced.
    moveQueueAhead();
    onCharacterInCheck();
}

void VirusActivityLayer::onCharacterInCheck() {
    stopContamination();
    after(anyBetween(55, 65) / 10, [this] { triggerCharacterAction(); });
}

// --- what the child puts right

void VirusActivityLayer::maskFallsOff() {
    const Character& character = anyOf(characterQueue);
    character.person->setTexture(asset("{0}.png", character.person->name()));
    character.maskTarget->setName("unmasked");
    showContamination(character.person->name());
    play(sayInTurn({"effect_pop_1", clip("please_wear_a_face_mask_in_public_places")}, 0.5f));

    CommonDraggableSprite* mask = addDraggable(contentNode, asset("micro_elements/v_fallen_mask.png"), MaskZ);
    mask->setPosition(onScreen(0.65f, 0.1f));
    mask->pegKey = "unmasked";
    mask->isDraggable = true;
    // The masked people are targets too, so that a mask can be dropped on the wrong one.
    for (const Character& queued : characterQueue) mask->targets.emplace_back(queued.maskTarget);
}

void VirusActivityLayer::characterMovesOutOfLine() {
    const Character& character = anyOf(characterQueue);
    CommonDraggableSprite* person = character.person;
    // Only the person's own place is right: one with spot 1 has to go back to spot_2, since the
    // names count from 1.
    person->pegKey = spotTargets[character.spot]->name();
    person->touchEnabled = person->isDraggable = true;
    person->run(moveBy(1, onScreen(0.1f, 0)));
    showContamination(person->name());
    play(sayInTurn({"effect_monkey_hint_2", clip("please_maintain_social_distance")}, 0.5f));
}

void VirusActivityLayer::onItemPlaced(CommonDraggableSprite* item) {
    item->stopActions();  // who is caught while stepping out doesn't walk on
    for (const Character& character : characterQueue) {
        // A person put back has a spot as pegKey, which no mask target is called, so the loop
        // changes something only for a mask.
        if (character.maskTarget->name() != item->pegKey) continue;
        character.person->setTexture(asset("{0}_masked.png", character.person->name()));
        character.maskTarget->setName("masked");
        item->run(sequence(fadeOut(1), removeSelf()));
    }
    onCharacterInCheck();
    playSound("effect_bubble_2");
}

// --- the sick face, the thermometer and the viruses

void VirusActivityLayer::showContamination(const std::string& name) {
    // stopContamination fades these two but doesn't remove them, and node() has to find the new
    // ones.
    for (std::string_view selector : {"characterFace", "tempMeter"})
        if (Node* old = node(selector)) old->remove();

    // They hang side by side from the same height.
    const auto hang = [this](const std::string& picture, float side, std::string_view selector) {
        const Size size = sizeOf(picture);
        const Point at = onScreen(0.5f, IndicatorTop) + Point{side * (size.width / 2 + 5), -size.height / 2};
        return addPicture(contentNode, picture, at, IndicatorZ, selector);
    };
    hang(asset("temperature_status/{0}.png", name), -1, "characterFace");
    hang(asset(ThermometerFrames, 0), 1, "tempMeter")
        ->run(film(asset(ThermometerFrames), 0, ContaminationSeconds - 1, 1));
    fadeViruses(255);

    contaminationTime = 0;
    every(TickSeconds, ContaminationKey, [this] {
        contaminationTime += TickSeconds;
        if (contaminationTime >= ContaminationSeconds) unschedule(ContaminationKey);
    });
}

// The fever takes as long to fall as it has risen.
void VirusActivityLayer::stopContamination() {
    unschedule(ContaminationKey);
    // After 2.3 seconds this is 3, so the film runs over frames 2, 1 and 0. The limit is needed
    // because the ticks can add up to a little more than five seconds, and there is no frame 5.
    const int seconds = std::min(int(std::ceil(std::exchange(contaminationTime, 0))), ContaminationSeconds);
    const Action vanish = sequence(wait(float(seconds)), fadeOut(1));
    if (Node* thermometer = node("tempMeter")) {
        thermometer->stopActions();
        // Zero is the case after a plain step of the queue; there is then no frame to start from.
        if (seconds > 0) thermometer->run(film(asset(ThermometerFrames), seconds - 1, 0, 1));
        thermometer->run(vanish);
    }
    if (Node* face = node("characterFace")) face->run(vanish);
    fadeViruses(0);
}

void VirusActivityLayer::fadeViruses(int opacity) {
    const std::vector<Node*> viruses = DomUtils::querySelectorAll(contentNode, "virus");
    // The 19 viruses change one after another, about 0.26 seconds each, so the last is done after
    // the same five seconds as the thermometer.
    const float each = float(ContaminationSeconds) / float(viruses.size());
    for (float turn = 0; Node * virus : viruses) {
        // Drops a change that is still waiting or under way, or it would work against the new one.
        virus->stopActions();
        virus->run(sequence(wait(turn++ * each), fadeTo(each, opacity)));
    }
}

}  // namespace WhApp::ActivityCommon
