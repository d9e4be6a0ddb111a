/*
 * Builds three pulley machines, each with a box and a name plate, lays a tappable thing over each
 * box, and plays the ending after a tap. getData settles the order of machines_ first; tags,
 * places and the van's stop follow from it, so it must not change later. loadView then sends the
 * van to the last machine. A tap swaps the tappable things for copies inside the boxes, so that
 * the pictures travel with them, and a chain of actions rolls, lowers and drives off.
 */
#include "quiz/science/StatesOfMatterQuiz.h"

#include "controls/dialogs/WhLabel.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizScene.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<StatesOfMatterQuiz> row("StatesOfMatterQuiz");

constexpr std::string_view pulleyBaseIdFormat = "common/scenes/scene151/rws151_pulley_base_{0}";
constexpr std::string_view pulleyIdFormat = "common/scenes/scene151/rws151_pulley_{0}";
constexpr std::string_view pulleyBoxIdFormat = "common/scenes/scene151/rws151_pulley_box_{0}";
constexpr std::string_view rectangleUnderPulleyIdFormat = "common/scenes/scene151/rws151_rectangle_{0}";
constexpr std::string_view gearOneFormat = "common/scenes/scene151/rws151_gear_1_{0}";
constexpr std::string_view gearTwoFormat = "common/scenes/scene151/rws151_gear_2_{0}";
constexpr std::string_view truckFormat = "common/scenes/scene151/rws151_truck_{0}.png";
constexpr std::string_view ThingSelector = "solutionObject";
// A thing's tag less FirstThingTag is its index in machines_: 1002 is the third machine.
constexpr int FirstThingTag = 1000, PartZ = 500, BoxZ = 501;
constexpr float RollSeconds = 2;

const RealWorldSceneObjectSchema& part(std::string_view id) {
    return *QuizScene("RealWorldScene_151").objects(id).front();
}

// A hundred steps of 0.1 seconds last ten seconds; 30 degrees a step are 300 a second. That
// outlasts the roll of two seconds, so stopAllGears has to end it.
Action turning(float degreesEachStep) {
    return repeat(100, rotateBy(0.1f, degreesEachStep));
}

// The plate hangs from the box's lower edge. Its opacity cascades, so that the fade in animateBox
// takes the text along.
Sprite* addOptionLabel(Sprite* box, const std::string& plateImage, const std::string& text) {
    Sprite* plate = addPicture(box, plateImage, {sizeOf(plateImage).width / 2, 0});
    plate->setAnchor(0.5f, 1);
    plate->setOpacityCascades(true);
    Label* label = WhLabel::createTextLabel(Utilities::inCapitals(text), 8);
    label->setColor(Color3::Black);
    label->setPosition(plate->contentSize().center() - Point{0, 4});
    plate->add(label);
    return plate;
}

// The puffs trail off the van's right end, its rear as it drives to the left. Size sets both
// distance and scale: size 2 lies 10 behind and 6 up or down, at double scale.
void addSmoke(Sprite* van, int z) {
    for (float side : {-1.f, 1.f, -1.f, 1.f, -1.f}) {
        const auto size = anyBetween(0, 3);
        const float seconds = anyBetween(1, 10) / 10;
        const Point place{van->contentSize().width + 5 * size, 3 * side * size};
        Sprite* puff = addPicture(van, part("rws151_smoke").imgSrc, place, z);
        puff->setFlippedY(true);
        puff->setScale(size);
        puff->run(repeat(50, sequence(fadeIn(seconds), fadeOut(seconds))));
    }
}

}  // namespace

AttributeQuizSchema* StatesOfMatterQuiz::getData() {
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet({.ownBanner = false}));
    quiz->hashKeys = {PegHoleKey};
    quiz->hintsEnabled = true;
    chooseObjectsOfDifferentStates();
    for (int i = 0; Machine & machine : machines_) {
        setUpPulleyAndItsParts(machine, i + 1);
        const auto [width, height] = machine.box->contentSize();
        const Rect inside(machine.box->toWorld(machine.box->position()) + Point{0, 5}, {width, height - 10});
        AttributeSpriteSchema* thing =
            quiz->add(createCandidateSprite(machine.object->imageUri, inside.center(), inside.size() * 0.8f));
        thing->zIndex = FrontZ;
        thing->tag = FirstThingTag + i++;
        thing->selector = ThingSelector;
        thing->isSolution = machine.state == quizSet->type;
    }
    return quiz;
}

// The set's keys: 1 and 2 the catalogue sets of the other two states.
void StatesOfMatterQuiz::chooseObjectsOfDifferentStates() {
    for (const std::string& setName : {quizSet->objectSrc, quizSet->customKey1, quizSet->customKey2}) {
        const QuizObjects objects = objectsOfSet(setName);
        machines_.push_back({.object = anyOf(objects), .state = objectStore->getSet(setName)->type});
    }
    // Without a thing of the asked state no tap could be right, so such a set is refused.
    requireContent(std::ranges::count(machines_, quizSet->type, &Machine::state) > 0, "nothing is " + quizSet->type);
    // From here on the position in machines_ decides the pulley's number and its place on the
    // screen.
    std::ranges::shuffle(machines_, rng());
}

// Gears and pulley hang on the base, the box on the pulley and the label on the box, so moving the
// base moves the whole machine.
void StatesOfMatterQuiz::setUpPulleyAndItsParts(Machine& machine, int number) {
    const RealWorldSceneObjectSchema& base = part(filled(pulleyBaseIdFormat, number));
    machine.place = {base.x, base.y + (quizSet->isFullBleed ? BannerHeight : 0)};
    machine.base = addPicture(this, base.imgSrc, machine.place, FrontZ);
    const auto [width, height] = machine.base->contentSize();
    for (int side : {0, 1}) {
        // For a base 100 wide the upper gears sit at 15 and 75, and the lower ones at 18 and 68,
        // half the base's height further down.
        const Point upper{0.6f * width * float(side) + 15, 0}, lower{0.5f * width * float(side) + 18, -height / 2};
        gears.push_back(addPicture(machine.base, part(filled(gearOneFormat, side + 1)).imgSrc, upper, PartZ));
        gears.push_back(addPicture(machine.base, part(filled(gearTwoFormat, side + 1)).imgSrc, lower, PartZ));
    }

    // The scene's "w" and "h" of a pulley tell where the box is hooked on.
    const RealWorldSceneObjectSchema& hook = part(filled(pulleyIdFormat, number));
    Sprite* pulley = addPicture(machine.base, hook.imgSrc, {width / 2, 2 * height / stage().contentScale()}, PartZ);
    pulley->setAnchor(0.5f, 1);
    machine.box = addPicture(pulley, part(filled(pulleyBoxIdFormat, number)).imgSrc, {hook.w / 2, hook.h}, BoxZ);
    machine.box->setAnchor(0.1f, 0.9f);
    machine.label = addOptionLabel(machine.box, part(filled(rectangleUnderPulleyIdFormat, number)).imgSrc,
                                   labelOf(*machine.object));
}

void StatesOfMatterQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    setUpVan();
}

Point StatesOfMatterQuiz::vanStop() const {
    return {machines_.back().place.x - 5, canvasOrigin.y + heightBelowBanner() / 5};
}

void StatesOfMatterQuiz::setUpVan() {
    van = addPicture(this, filled(truckFormat, quizSet->type), {1.1f * canvasSize.width, vanStop().y}, FrontZ);
    for (float x : {0.25f, 0.75f}) {
        tyres_.push_back(addPicture(van, part("rws151_truck_tire").imgSrc, shareOf(van, x, 0), FrontZ));
    }
    horn_ = addPicture(van, part("rws151_horn_1").imgSrc, shareOf(van, 0.25f, 1), FrontZ, "rws151_horn_1");
    horn_->setAnchor(0, 1);
    hootingHorn_ = part("rws151_horn_2").imgSrc;
    addSmoke(van, FrontZ);
    // Taps still count in the first 0.6 seconds and are then shut out for the 0.8 seconds of the
    // drive.
    van->run(sequence(wait(0.6f), call([this] { disableTouches(); }), moveTo(0.8f, vanStop()),
                      call([this] { enableTouches(); })));
}

// From here on the things ride in their boxes. One load is enough, also where two would have been right.
void StatesOfMatterQuiz::onSolutionSpriteClicked(Node* tapped) {
    // This also sets completionDelay, which onQuizProcessingComplete reads, so it comes before the
    // base handler.
    animatePulleys(std::size_t(tapped->tag() - FirstThingTag));
    for (Node* thing : quizSprites) thing->setVisible(false);
    solutionSet.clear();
    for (Machine& machine : machines_) {
        machine.objectCopy = addPictureInCenter(machine.box, machine.object->imageUri, FrontZ);
    }
    AttributeBasedQuizLayer::onSolutionSpriteClicked(tapped);
}

// The chosen machine has to end over the van. From the left it rolls to the last place while both
// others leave; from the middle, the right one leaves and the left one moves up; from the last
// place roll stays empty and the box comes down directly.
void StatesOfMatterQuiz::animatePulleys(std::size_t chosen) {
    constexpr float EndingSeconds[] = {6, 5, 3.5f};
    completionDelay = EndingSeconds[chosen];
    Action roll;
    if (chosen + 1 < machines_.size()) {  // the last machine hangs over the van already
        roll = moveTo(RollSeconds, machines_.back().place);
        for (Sprite* gear : gears) gear->run(turning(30));
        const Action away = moveTo(chosen == 0 ? 6 : 6.5f, {2 * canvasSize.width, canvasSize.height});
        for (std::size_t i = chosen + 1; i < machines_.size(); ++i) machines_[i].base->run(away);
        if (chosen == 1) machines_[0].base->run(moveTo(RollSeconds, machines_[1].place));
    }
    // The target is worked out inside a call, once the roll is over, because toLocal depends on
    // where the box is at that moment.
    const Action lowerBox = call([this, chosen] {
        animateBox(machines_[chosen]);
        stopAllGears();
    });
    machines_[chosen].base->run(
        sequence(roll, lowerBox, say("effect_carStart"), wait(2), call([this] { animateVan(); })));
}

void StatesOfMatterQuiz::stopAllGears() {
    for (Sprite* gear : gears) gear->stopActions();
}

// It aims at where the van stops: after a very quick tap the van is still on its way.
void StatesOfMatterQuiz::animateBox(const Machine& machine) const {
    const auto [width, height] = machine.box->boundingBox().size();
    const Point target = machine.box->toLocal(vanStop() - Point{0.25f * width, 0.5f * height});
    machine.box->run(sequence(scaleTo(0.8f, 1), moveTo(1, target), fadeOut(0.2f)));
    machine.objectCopy->run(fadeOut(2));
    machine.label->run(fadeOut(0.2f));
}

// Tyres, horn and smoke are children of the van and go with it. The tyres turn the opposite way to
// the gears, as the van drives to the left.
void StatesOfMatterQuiz::animateVan() {
    van->run(moveBy(3.5f, {-canvasSize.width, 0}));
    for (Sprite* tyre : tyres_) tyre->run(turning(-30));
    horn_->setTexture(hootingHorn_);
    horn_->setAnchor(0.5f, 0.5f);
}

}  // namespace WhApp::Quiz
