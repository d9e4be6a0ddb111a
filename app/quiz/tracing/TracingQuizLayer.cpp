/*
 * Carries a tracing quiz from the choice of its set to its ending. `openTracingSet` has to come
 * first, then `takeNextObject`, because the question, the buttons and the character are all built
 * from the set and the object that these two settle. The turn is held by reference and outlasts
 * the layer: a button changes it and raises the skip event, and the next layer starts from there.
 * When the child finishes a character, the callback set in `startTracing` tidies its look and
 * calls the quiz's own `patternMatchedEvent`, whose ending can use the steps at the bottom.
 */
#include "quiz/tracing/TracingQuizLayer.h"

#include "common/AudioManager.h"
#include "common/Utilities.h"
#include "controls/dialogs/WhButton.h"
#include "controls/interactive/ColorPicker.h"
#include "controls/ui/DomUtils.h"
#include "kit/kit.h"
#include "platform/Instrumentation.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizTurns.h"
#include "quiz/tracing/TracingInteractingObjectsSchema.h"
#include "services/ResourceLoader.h"

namespace WhApp::Quiz {

namespace {

// The thing lies far above the character, as both may stand at the same place.
constexpr int CharacterZ = 2000, InteractingObjectZ = 20000;
constexpr float HintTop = 94;
constexpr std::string_view InteractingObjectSelector = "animObject";

// As crayons have it for their tag; -1 for a colour that none can have.
int activeColorCode() {
    const Color4 color = ColorPicker::getInstance()->getColor();
    // The two textures are asked for first because they go by tags of their own; other colours go
    // by their index in the palette.
    if (color == ColorPicker::GoldTexture) return ColorPicker::GoldTextureTag;
    if (color == ColorPicker::BlueTexture) return ColorPicker::BlueTextureTag;
    const std::string index = ColorPicker::getColorIndexFromColor4B(color);
    return index.empty() ? -1 : std::stoi(index);
}

bool isGlitterChosen() {
    return TraceableSprite::isColorTextureType(ColorPicker::getInstance()->getColor().rgb());
}

}  // namespace

// --- whose turn it is

void TracingQuizLayer::openTracingSet() {
    using enum TracingSettings::SetChoice;
    const std::optional<int> asked = settings_.setChoice == ButtonsOrLink ? getLinkNumber("q1_set") : std::nullopt;
    // Another set from the link replaces the whole turn, so the remembered places in all sets are
    // dropped. If the link names the set already in play, the turn stays and the walk through its
    // characters goes on.
    if (asked && *asked != turn_.currentSetIndex) turn_ = {.currentSetIndex = *asked};

    QuizOpening opening{.ownBanner = settings_.ownBanner};
    // `InTurn` sets no chooser and leaves the choice to `openQuizSet`. Otherwise the stored index
    // decides, whatever number the chooser is given.
    if (settings_.setChoice != InTurn) {
        descriptor->setId.clear();  // it would overrule the buttons
        opening.chooseSet = [this](std::size_t) { return turn_.currentSetIndex; };
    }
    openQuizSet(opening);
    panelAdSupported = true;
}

const RealWorldObjectSchema& TracingQuizLayer::takeNextObject() {
    QuizObjects characters = objectsOfSet(quizSet->objectSrc);
    // Dropping these before the count is taken keeps `objectCount_` and the stored indexes in step
    // with what can really be traced. The list holds pointers, so the object returned doesn't
    // depend on this local copy.
    std::erase_if(characters, [](const auto* character) { return !TraceableSprite::canBeTraced(character->imageUri); });
    return takeNextObject(characters);
}

const RealWorldObjectSchema& TracingQuizLayer::takeNextObject(const QuizObjects& objects) {
    requireContent(!objects.empty(), "its set " + quizSet->id + " has nothing to trace");
    objectCount_ = int(objects.size());
    // A set met for the first time gets an entry of 0 here. The name is a reference, so the
    // assignment below writes straight into the shared turn.
    int& next = turn_.nextObjectIndex[quizSetIndex];
    const std::string walk = quizName + "_" + quizSet->id;
    // The index is stored one past the last object instead of being wrapped, which tells a
    // finished round from a first visit. With three objects the third play leaves 3; the next play
    // sees 3 == 3, reports the restart and begins again at the first.
    if (next == objectCount_) reportWalk(walk + "_cycle_restarted");
    reportWalk(walk);
    objectIndex_ = indexOrFirst(next, objects.size());
    next = objectIndex_ + 1;
    currentObject = objects[std::size_t(objectIndex_)];
    return *currentObject;
}

AttributeQuizSchema* TracingQuizLayer::createQuestion(const std::string& word, const std::string& soundWord) const {
    QuizTextsSchema texts = *quizSet;
    // The question is taken out of a copy, so the set keeps its own for later plays. It is filled
    // in separately below because it needs the word put into it.
    const std::string question = std::exchange(texts.question, "");
    AttributeQuizSchema* quiz = createQuizSchema(texts, soundWord.empty() ? word : soundWord);
    quiz->questionText = filled(resourceLoader->getLocString(question), resourceLoader->asWord(word));
    return quiz;
}

// --- analytics

void TracingQuizLayer::reportWalk(const std::string& context) const {
    using enum TracingSettings::Reports::Walk;
    if (settings_.reports.walk == Silent) return;
    // Either way the walk is logged twice, as a quiz start and as `LearnToWrite`; the choice
    // affects only the form of the first.
    if (settings_.reports.walk == InFull)
        logQuizEvent(EventType::quizStart, {context, EventType::quizStart});
    else
        Instrumentation::getInstance()->logEventWithName(EventType::quizStart, context);
    Instrumentation::getInstance()->logEventWithName(EventType::LearnToWrite, context);
}

QuizReport TracingQuizLayer::getQuizReport(EventType type) const {
    const TracingSettings::Reports& reports = settings_.reports;
    if (reports.context.empty() || !currentObject) return AttributeBasedQuizLayer::getQuizReport(type);
    // The new "{0}" is added after the filling, so it stays open for a later one. With the context
    // "tracing_image_{0}" and the file name "A" this gives "tracing_image_A_{0}".
    return {filled(reports.context, Utilities::getAbsFileName(currentObject->objectId)) + "_{0}",
            reports.namesEvent ? std::optional(type) : std::nullopt};
}

void TracingQuizLayer::onQuizLoadEvent() {
    using enum TracingSettings::Reports::Start;
    constexpr EventType Type = EventType::quizStart;
    // `Both` passes both tests and logs two starts, one with the quiz's own context and one with
    // the usual report.
    if (settings_.reports.start != Usual) logQuizEvent(Type, getQuizReport(Type));
    if (settings_.reports.start != Own) logQuizEvent(Type, AttributeBasedQuizLayer::getQuizReport(Type));
}

// --- buttons

std::vector<Node*> TracingQuizLayer::createOptionButtons(Rect column, int z, const ButtonFace& face) {
    const int count = int(quizDescription->sets.size());
    if (count < 2 || descriptor->setAvailabilityConstraint) return {};
    const bool isOnHintsSide = isHintOnLeft == (column.midX() < canvas().midX());
    // The column's lower end moves up to 94 and its height is cut only if it would pass the top.
    // On a screen 600 high, a column of 480 keeps its height, while one of 560 shrinks to 506.
    if (isOnHintsSide && column.y < HintTop) {
        column.y = HintTop;
        column.height = std::min(column.height, Utilities::getVisibleSize().height - HintTop);
    }
    std::vector<Node*> buttons;
    const std::vector<Point> places = gridOver(column, count, 1).cells;
    for (int index = 0; index < count; ++index) {
        const QuizSetDataSchema& set = quizDescription->sets[index];
        const std::string& name = set.*settings_.setName;
        const auto& ownEvents = settings_.reports.setButtons;
        const EventType report = ownEvents.contains(name) ? ownEvents.at(name) : EventType::QuizVariationChange;
        // The cells are taken from the last to the first to put the first set on top: of three
        // sets, set 0 gets `places[2]`. A tap starts a fresh turn, so the chosen set begins with
        // its first character.
        buttons.push_back(addButton(name, face(name, &set == quizSet), places[count - 1 - index], z, report,
                                    [this, index] { turn_ = {.currentSetIndex = index}; }));
    }
    return buttons;
}

void TracingQuizLayer::createNextPreviousButtons(Rect row, int z, const std::string& previousFace,
                                                 const std::string& nextFace) {
    const std::vector<Point> places = gridOver(row, 1, 2).cells;
    // Adding the count before the step back avoids a negative index: from 0 of 5 it gives 4, from
    // 3 it gives 2.
    addButton("previousCharacter", previousFace, places[0], z, EventType::QuizPreviousObject,
              [this] { turn_.nextObjectIndex[quizSetIndex] = (objectIndex_ + objectCount_ - 1) % objectCount_; });
    // Nothing to change here, as `takeNextObject` has already moved the turn on to the next
    // character.
    addButton("nextCharacter", nextFace, places[1], z, EventType::QuizNextObject, [] {});
}

std::string TracingQuizLayer::setButtonFace(const std::string& setName, bool isPlayed) {
    return imageOf((isPlayed ? "quizchrome_set1_button_press_" : "quizchrome_set1_button_") + setName);
}

void TracingQuizLayer::createPlainButtons(Side side) {
    constexpr int ButtonZ = 100;
    const auto [width, height] = Utilities::getVisibleSize();
    // Each set takes 15% of the height: three sets fill 45%, starting at 27.5%.
    const Size column{0.085f * width, 0.15f * height * float(quizDescription->sets.size())};
    const Point corner{side == Side::Left ? 0 : width - column.width, (height - column.height) / 2};
    createOptionButtons({corner, column}, ButtonZ, setButtonFace);
    createNextPreviousButtons({0, 0.4f * height, width, 0.1f * height}, ButtonZ, imageOf("quizchrome_set1_swipe_left"),
                              imageOf("quizchrome_set1_swipe_right"));
}

// Each button ends this layer; the next one finds the turn changed.
Node* TracingQuizLayer::addButton(const std::string& name, const std::string& face, Point position, int z,
                                  EventType report, std::function<void()> changeTurn) {
    Layer* button = WhButton::createButtonWithLayer(name, face, [this, report, changeTurn](Node*) {
        // The turn has to change before the skip event goes out, since that event ends the layer.
        changeTurn();
        Instrumentation::getInstance()->logEventWithName(settings_.buttonEvent,
                                                         InstEvent::GetStringFromInstType(report));
        events().send(GameLayer::GameLayerEvent_RaiseGameSkipEvent, this);
    });
    requireContent(button != nullptr, face + " can't be read");
    button->setPosition(position);
    add(button, z);
    return button;
}

// --- crayons

Node* TracingQuizLayer::createColorBoard(Rect area, int rows, int columns) {
    quizSchema->colorBoard = crayonsIn(area, rows, columns);
    // The colour must be settled before the crayons are watched, because `watchCrayons` marks the
    // crayon whose tag matches it.
    chooseFirstColor();
    Node* board = ColorPicker::getInstance()->getColorBoardWithCustomMenu(quizSchema->colorBoard);
    watchCrayons(board);
    return board;
}

std::vector<ColorBoardSchema> TracingQuizLayer::crayonsIn(Rect area, int rows, int columns) const {
    const TracingSettings::Crayons& crayons = settings_.crayons;
    std::vector<ColorBoardSchema> board;
    const GridSchema grid = gridOver(area, rows, columns);
    for (Point place : grid.cells) {
        // The number comes from the crayons already made: with two on the board, the next is
        // number 3.
        const auto& crayon = objectWithId(Utilities::format(crayons.objectId, std::to_string(board.size() + 1)));
        const int code = std::atoi(crayon.color.c_str());
        board.push_back({.colorCode = code,
                         .colorValue = code == ColorPicker::GoldTextureTag   ? "000001"
                                       : code == ColorPicker::BlueTextureTag ? "000002"
                                       : crayons.hasOwnColors                ? crayon.colorcode
                                                                             : "",
                         .src_img = crayon.imageUri,
                         .x = int(place.x),
                         .y = int(place.y),
                         .rotation = crayons.rotation,
                         .tintEnabled = crayons.isTinted ? "" : "false"});
    }
    return board;
}

void TracingQuizLayer::chooseFirstColor() const {
    const int code = activeColorCode();
    const std::vector<int>& kept = settings_.crayons.keptColors;
    // With a list, only its codes stay: for {0, 4}, a child who comes with 4 keeps it, and 5 or -1
    // gives way to the first colour. Without a list, every palette colour stays but the glitter
    // ones don't.
    const bool isKept = kept.empty() ? code >= 0 && !isGlitterChosen() : std::ranges::count(kept, code) > 0;
    if (!isKept) ColorPicker::getInstance()->setColor(Utilities::parseHexColor4B(settings_.crayons.firstColor));
}

void TracingQuizLayer::watchCrayons(Node* board) {
    // `crayons()` searches this board, so it must be set before the loop.
    colorBoard_ = board;
    for (Node* crayon : crayons()) {
        if (crayon->tag() == activeColorCode()) setCrayonActive(crayon);
    }
    on(ColorPicker::ColorChangedEvent, [this](void*) { checkAndSetCrayonActive(); });
}

std::vector<Node*> TracingQuizLayer::crayons() const {
    return DomUtils::querySelectorAll(colorBoard_, "menuItem");
}

void TracingQuizLayer::putCoverOnCrayons(std::string_view picture, int z) {
    for (Node* crayon : crayons()) addPictureInCenter(crayon, picture, z);
}

void TracingQuizLayer::putStripesOnCrayons() {
    putCoverOnCrayons("common/chrome/quiz/shadow_crayons.png", 1000);
    putCoverOnCrayons("common/chrome/quiz/stripes_crayons.png", 1001);
}

void TracingQuizLayer::checkAndSetCrayonActive() {
    for (Node* crayon : crayons()) {
        // After a change the crayon in use is known by its sparkles, not by its tag as at the
        // start.
        if (crayon->child(ColorPicker::colorMenuItemSparkelsTag)) setCrayonActive(crayon);
    }
}

void TracingQuizLayer::setCrayonActive(Node* crayon) {
    const Point shift = settings_.crayons.markShift;
    // The last crayon goes back before the new one moves out. If both are the same, the two moves
    // cancel out, so repeated taps never push a crayon further.
    if (activeCrayon_) displace(activeCrayon_, -shift);
    displace(crayon, shift);
    activeCrayon_ = crayon;
}

// --- tracing

TraceableSprite* TracingQuizLayer::createTraceableSprite(const RealWorldObjectSchema& character) const {
    TraceableSprite* sprite = TraceableSprite::createTraceableSprite(character.imageUri);
    requireContent(sprite != nullptr, character.imageUri + " can't be read");
    sprite->forgiveShakyLines();
    sprite->audioId = character.name;
    const auto thinner = settings_.brushScales.find(quizSet->*settings_.setName);
    // A set without an entry keeps the sprite's own brush scale.
    if (thinner != settings_.brushScales.end()) sprite->brushScale = thinner->second;
    DomUtils::setSelector(sprite, TraceableSelector);
    return sprite;
}

TraceableSprite* TracingQuizLayer::addCharacter(Point position) {
    TraceableSprite* character = createTraceableSprite(*currentObject);
    character->setPosition(position);
    add(character, CharacterZ);
    startTracing(character);
    return character;
}

void TracingQuizLayer::addInteractingObject(const std::string& file, Point position) {
    if (!wantsInteractingObject()) return;
    const auto things = DataController::getInstance()->Request({.localPath = file}, parseObjectsSetJson);
    if (!things) return log("Missing content: " + file + " can't be read");
    const auto thing =
        std::ranges::find(things->objectList, currentObject->name, &TracingInteractingObjectsSetSchema::objectId);
    // Without a thing no node is added, and `showCompletionEffects` then goes straight to
    // completion.
    if (thing == things->objectList.end()) return;
    addPicture(this, thing->imageUri, position, InteractingObjectZ, InteractingObjectSelector)->setScale(0);
    interactingSounds_ = {thing->audioSrc1, thing->audioSrc2, thing->audioSrc3};
}

void TracingQuizLayer::startTracing(TraceableSprite* character) {
    character->letTrace([this, character] {
        // The scale is set before the finished picture is drawn, so that the picture can use it.
        if (quizSet->*settings_.setName == "hindi") character->brushScale = settings_.hindiDotScale;
        // Where glitter isn't redrawn, the brush chosen at the moment of finishing decides, even
        // if earlier strokes had another colour.
        if (settings_.redrawsGlitter || !isGlitterChosen()) character->showFinalCompletedImage();
        patternMatchedEvent(character);
    });
}

bool TracingQuizLayer::isSpokenKind(std::string_view kind) {
    return kind == "letter" || kind == "letter_spanish" || kind == "number" || kind == "shape";
}

// --- endings

Action TracingQuizLayer::showCompletionEffects(Node* character) {
    const Ref<Node> thing = findNode(InteractingObjectSelector);
    if (!thing) return callQuizProcessingComplete();
    // Each shrinking or growing runs on its own node, so the sequence doesn't wait for it. The
    // character takes a second to vanish, the thing starts to grow halfway through, and the sounds
    // start along with it.
    return sequence(call([character = Ref<Node>(character)] { character->run(scaleTo(1, 0)); }), wait(0.5f),
                    call([thing] { thing->run(scaleTo(1, 1)); }), sayInTurn(interactingSounds_, 0.8f),
                    callQuizProcessingComplete());
}

Action TracingQuizLayer::callQuizProcessingComplete() {
    // This runs only when the sequence reaches it, so the crayons can still be tapped during the
    // effects before it.
    const auto disableCrayons = [this] {
        for (Node* crayon : crayons()) static_cast<MenuItem*>(crayon)->setEnabled(false);
    };
    return sequence(call(disableCrayons), completion());
}

Action TracingQuizLayer::particalExplosion(Node* node, Point point) {
    // The node is held by a plain pointer, so it must still exist when this step's turn comes.
    return call([node, point] { addStarBurst(node, point); });
}

}  // namespace WhApp::Quiz
