#include "quiz/tracing/TracingQuizLayer.h"

#include "common/AudioManager.h"
#include "common/Utilities.h"
#include "controls/dialogs/WhButton.h"
#include "controls/interactive/ColorPicker.h"
#include "controls/ui/DomUtils.h"
#include "controls/ui/LayoutHelper.h"
#include "platform/Instrumentation.h"
#include "quiz/kit/QuizTurns.h"

namespace WhApp::Quiz {

namespace {

// A finger this near to the line is on it, or still close enough; and how many model points it may be ahead.
constexpr int AllowedDeviation = 12, DeviationBuffer = 15, FrontWindow = 14;

std::vector<Point> placesIn(Rect area, int rows, int columns) {
    return LayoutHelper::getLocationsInGrid(area, LayoutGrid::Regular, rows, columns).cells;
}

}  // namespace

// --- whose turn it is

void TracingQuizLayer::openTracingSet() {
    using enum TracingSettings::SetChoice;
    const std::optional<int> asked = settings_.setChoice == ButtonsOrLink ? getLinkNumber("q1_set") : std::nullopt;
    if (asked && *asked != turn_.currentSetIndex) turn_ = {.currentSetIndex = *asked};

    QuizOpening opening{.ownBanner = settings_.ownBanner};
    if (settings_.setChoice != InTurn) {
        descriptor->setId.clear();  // it would overrule the buttons
        opening.chooseSet = [this](std::size_t) { return turn_.currentSetIndex; };
    }
    openQuizSet(opening);
    panelAdSupported = true;
}

const RealWorldObjectSchema& TracingQuizLayer::takeNextObject() {
    QuizObjects characters = objectsOfSet(quizSet->objectSrc);
    std::erase_if(characters, [](const auto* character) { return !TraceableSprite::canBeTraced(character->imageUri); });
    return takeNextObject(characters);
}

const RealWorldObjectSchema& TracingQuizLayer::takeNextObject(const QuizObjects& objects) {
    requireContent(!objects.empty(), "its set " + quizSet->id + " has nothing to trace");
    objectCount_ = int(objects.size());
    objectIndex_ = indexOrFirst(turn_.nextObjectIndex, objects.size());
    turn_.nextObjectIndex = objectIndex_ + 1;
    currentObject = objects[std::size_t(objectIndex_)];
    return *currentObject;
}

// --- buttons

void TracingQuizLayer::createOptionButtons(Rect column, int z, const ButtonFace& face) {
    const int count = int(quizDescription->sets.size());
    if (count < 2 || descriptor->setAvailabilityConstraint) return;
    const std::vector<Point> places = placesIn(column, count, 1);
    for (int index = 0; index < count; ++index) {
        const QuizSetDataSchema& set = quizDescription->sets[index];
        const std::string& name = set.*settings_.setName;
        addButton(name, face(name, &set == quizSet), places[count - 1 - index], z, EventType::QuizVariationChange,
                  [this, index] { turn_ = {.currentSetIndex = index}; });
    }
}

void TracingQuizLayer::createNextPreviousButtons(Rect row, int z, const std::string& previousFace,
                                                 const std::string& nextFace) {
    const std::vector<Point> places = placesIn(row, 1, 2);
    addButton("previousCharacter", previousFace, places[0], z, EventType::QuizPreviousObject,
              [this] { turn_.nextObjectIndex = (objectIndex_ + objectCount_ - 1) % objectCount_; });
    addButton("nextCharacter", nextFace, places[1], z, EventType::QuizNextObject, [] {});
}

// Each button ends this layer; the next one finds the turn changed.
void TracingQuizLayer::addButton(const std::string& name, const std::string& face, Point position, int z,
                                 EventType report, std::function<void()> changeTurn) {
    Layer* button = WhButton::createButtonWithLayer(name, face, [this, report, changeTurn](Node*) {
        if (hasCompletionStarted()) return;  // the child has earned the scoreboard
        changeTurn();
        Instrumentation::getInstance()->logEventWithName(settings_.buttonEvent,
                                                         InstEvent::GetStringFromInstType(report));
        events().send(GameLayer::GameLayerEvent_RaiseGameSkipEvent);
    });
    button->setPosition(position);
    add(button, z);
}

// --- crayons

Node* TracingQuizLayer::createColorBoard(Rect area, int rows, int columns) {
    const TracingSettings::Crayons& crayons = settings_.crayons;
    std::vector<ColorBoardSchema>& board = quizSchema->colorBoard;
    for (Point place : placesIn(area, rows, columns)) {
        const auto& crayon = objectWithId(Utilities::format(crayons.objectId, std::to_string(board.size() + 1)));
        board.push_back({.colorCode = std::atoi(crayon.color.c_str()),
                         .colorValue = crayon.colorcode,
                         .src_img = crayon.imageUri,
                         .x = int(place.x),
                         .y = int(place.y),
                         .rotation = crayons.rotation,
                         .tintEnabled = crayons.isTinted ? "" : "false"});
    }
    chooseFirstColor();
    return ColorPicker::getInstance()->getColorBoardWithCustomMenu(board);
}

void TracingQuizLayer::chooseFirstColor() const {
    ColorPicker* picker = ColorPicker::getInstance();
    const std::string index = ColorPicker::getColorIndexFromColor4B(picker->getColor());
    int code = index.empty() ? -1 : std::stoi(index);
    if (picker->getColor() == ColorPicker::GoldTexture) code = ColorPicker::GoldTextureTag;
    if (picker->getColor() == ColorPicker::BlueTexture) code = ColorPicker::BlueTextureTag;
    const std::vector<int>& kept = settings_.crayons.keptColors;
    const bool isKept = kept.empty() ? !index.empty() : std::ranges::find(kept, code) != kept.end();
    if (!isKept) picker->setColor(Utilities::parseHexColor4B(settings_.crayons.firstColor));
}

// --- tracing

TraceableSprite* TracingQuizLayer::createTraceableSprite(const RealWorldObjectSchema& character) const {
    TraceableSprite* sprite = TraceableSprite::createTraceableSprite(character.imageUri);
    requireContent(sprite != nullptr, character.imageUri + " can't be read");
    sprite->setallowedDeviation(AllowedDeviation);
    sprite->setAllowedDeviationBuffer(DeviationBuffer);
    sprite->setFrontWindow(FrontWindow);
    sprite->audioId = character.name;
    const auto thinner = settings_.brushScales.find(quizSet->*settings_.setName);
    if (thinner != settings_.brushScales.end()) sprite->brushScale = thinner->second;
    DomUtils::setSelector(sprite, TraceableSelector);
    return sprite;
}

void TracingQuizLayer::startTracing(TraceableSprite* character) {
    character->setTestingActive();  // loads the model
    character->setPointMatcherActive();
    character->guiderHandOnDeviation = true;
    character->on(TraceableSprite::patternMatchedEvent, [this, character](void* traced) {
        if (traced != character) return;
        character->disableTouches();
        character->guiderHandOnDeviation = false;
        character->showFinalCompletedImage();
        patternMatchedEvent(character);
    });
}

Action TracingQuizLayer::particalExplosion(Node* node, Point point) {
    return call([node, point] {
        AudioManager::getInstance()->playAudioFromId("effect_sparkle");
        Particles* stars = Particles::flower();
        stars->settings.duration = 0.2f;
        stars->settings.rate = 40;
        stars->settings.speed.value = 300;
        stars->settings.startColor = Color3::Yellow;
        stars->settings.endColor = Color3::Green;
        stars->settings.startColorVariance = stars->settings.endColorVariance = {};
        stars->setTexture("common/chrome/stickerboard/star_filled.png");
        stars->setScale(0.5f);
        stars->setPosition(point);
        node->add(stars, Topmost);
    });
}

}  // namespace WhApp::Quiz
