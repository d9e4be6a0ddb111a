/*
 * Runs a drag puzzle around one robot, which getData picks by chance and keeps in robot_. The
 * helpers that add the scenery, the holes with their rims, and the pieces read robot_, so it has
 * to be chosen before they are called. Later steps find the sprites again by selector, and a hole
 * leads to its rim by tag. loadView colours the pieces and starts the motions; a piece that
 * reaches its hole stops that rim's blinking, and the end of the quiz sets the hand waving.
 */
#include "quiz/building/BuildRobotQuiz.h"

#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizGuide.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<BuildRobotQuiz> row("BuildRobotQuiz");

constexpr std::size_t OptionCount = 4;
constexpr int WallZ = 100, RobotZ = 500, BoundaryZ = 501, PieceZ = 502, HandZ = 510;
// Holes get 41, 42, 43 and 44 at most, and their rims 82, 84, 86 and 88, so the two series don't
// meet and a rim can be found from its hole without a table.
constexpr int FirstHoleTag = 41;  // a boundary's tag is twice that of its hole
constexpr float GearDegrees = 90, BlinkSeconds = 0.2f, HandFrameSeconds = 0.25f, WavingSeconds = 1.5f;
constexpr std::uint32_t Waves = 50;
constexpr Color3 BlinkColors[] = {{255, 82, 82}, {255, 215, 64}, {178, 255, 92}};

using C = ColorPicker;
// colorAllTheShapes gives the next entry to each node it finds without looking for the end, so
// there must be at least as many colours here as shapes to be coloured.
constexpr std::array Palette = {C::GREEN,  C::GOLD,  C::INDIGO, C::PINK,   C::ORANGE,  C::TURQUOISE,
                                C::BROWN,  C::BLUE,  C::CYAN,   C::RED,    C::CRIMSON, C::MAGENTA,
                                C::YELLOW, C::MAUVE, C::OLIVE,  C::VIOLET, C::PURPLE,  C::LIMEGREEN};

Action blinking() {
    std::vector<Action> steps;
    for (Color3 color : BlinkColors) steps.push_back(sequence(tintTo(0, color), wait(BlinkSeconds)));
    return forever(sequence(steps));
}

}  // namespace

std::unique_ptr<RobotObjectListSchema> BuildRobotQuiz::parseRobotSetJson(const JsonDictionary& json) {
    auto list = std::make_unique<RobotObjectListSchema>();
    list->name = json.getItemStringValue("name");
    list->type = json.getItemStringValue("type");
    list->suffix = json.getItemStringValue("suffix");
    for (const JsonDictionary& item : json.getItems("robotList")) {
        RobotSetSchema& robot = list->robots.emplace_back();
        robot.objectId = item.getItemStringValue("objectId");
        robot.imageUri = item.getItemStringValue("imageUri");
        robot.name = item.getItemStringValue("name");
        robot.width = item.getItemFloatValue("w");
        robot.height = item.getItemFloatValue("h");
        // A robot without this entry counts as having one frame, the still hand, and so doesn't
        // wave.
        robot.handFrames = item.getItemIntValue("handFrames", 1);
        for (const JsonDictionary& hole : item.getItems("holeList")) {
            robot.holes.push_back({hole.getItemStringValue("shape"), float(hole.getItemIntValue("shapePosX")),
                                   float(hole.getItemIntValue("shapePosY"))});
        }
    }
    return list;
}

AttributeQuizSchema* BuildRobotQuiz::getData() {
    panelAdSupported = true;
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet());
    quiz->hashKeys = {PegHoleKey};
    const auto list = loadObjectFile("robot_object_" + quizSet->id, parseRobotSetJson);
    requireContent(!list->robots.empty(), "robot_object_" + quizSet->id + " has no robots");
    // robot_ is a value and not a pointer into the list, so loadView and the later callbacks can
    // go on using it after getData has returned.
    robot_ = anyOf(list->robots);
    // loadView picks one of the holes for the guide hand, so there has to be one; and there are
    // only four options, so more holes than that could not each have a piece.
    requireContent(!robot_.holes.empty() && robot_.holes.size() <= OptionCount,
                   robot_.name + " needs one to four holes");

    setupDecorativeElements(quiz);
    createRobotPieceSprites(quiz);
    createOptionSprites(quiz, getSelectedObjList(objectsOfSet(quizSet->objectSrc)));
    return quiz;
}

Rect BuildRobotQuiz::optionRect() const {
    return partOf(canvas(), 0, 0.3f, 0.27f, 0.45f);
}

Point BuildRobotQuiz::robotPosition() const {
    return canvas().center() + Point{90, -24};
}

QuizObjects BuildRobotQuiz::getSelectedObjList(const QuizObjects& shapes) const {
    QuizObjects fitting;
    for (const RobotHoleSchema& hole : robot_.holes) {
        // The first object of the set with the hole's shape serves as its piece. The check comes
        // before the iterator is read, because a shape that the set lacks would leave it at the
        // end.
        const auto shape = std::ranges::find(shapes, hole.shape, &RealWorldObjectSchema::shape);
        requireContent(shape != shapes.end(), quizSet->objectSrc + " has no " + hole.shape);
        fitting.push_back(*shape);
    }
    return pickOptions(fitting, shapes, OptionCount, &RealWorldObjectSchema::shape);
}

void BuildRobotQuiz::setupDecorativeElements(AttributeQuizSchema* quiz) const {
    auto put = [quiz](std::string_view selector, const std::string& image, int z, Point place) {
        auto* decoration = quiz->add(createDecorativeSprite(image, place));
        decoration->selector = selector;
        decoration->zIndex = z;
    };
    const auto [width, height] = canvasSize;
    const Point origin = Utilities::getVisibleOrigin(), rack = optionRect().center();
    put("gear_1", filled(sceneObjectUriFormat, "gear_1"), WallZ, origin + Point{0.42f * width, 0.78f * height});
    put("gear_2", filled(sceneObjectUriFormat, "gear_2"), WallZ, origin + Point{0.38f * width, 0.69f * height});
    put("top_rack", filled(sceneObjectUriFormat, "rack"), WallZ, rack - Point{0, height / 5});
    put("bottom_rack", filled(sceneObjectUriFormat, "rack"), WallZ, rack + Point{0, height / 33});
    put("robot", robot_.imageUri, RobotZ, robotPosition());
    // The hand lies exactly over the robot but at a higher z than the pieces, so a piece in its
    // hole stays behind the hand. Its selector lets onQuizProcessingComplete animate it.
    put("robot_hand", filled(sceneObjectUriFormat, robot_.name + "_1"), HandZ, robotPosition());
}

// The set's custom keys begin the ids of a shape's rim (1), its piece (2) and its hole (3).
void BuildRobotQuiz::createRobotPieceSprites(AttributeQuizSchema* quiz) const {
    int tag = FirstHoleTag;
    for (const auto& [shape, x, y] : robot_.holes) {
        const Point place = robotPosition() + Point{x, y};
        // The path is turned into the hole's picture here, and below into the rim's, by swapping
        // one key for another. With the keys "rim", "peg" and "hole", a path "peg_star.png" would
        // become "hole_star.png" and then "rim_star.png".
        const std::string picture = Utilities::strReplace(objectWithId(quizSet->customKey3 + "_" + shape).imageUri,
                                                          quizSet->customKey2, quizSet->customKey3);
        auto* hole = quiz->add(createHoleSprite(picture, shape, place));
        hole->selector = filled("hole_{0}", shape);
        hole->tag = tag++;

        const std::string rim = Utilities::strReplace(picture, quizSet->customKey3, quizSet->customKey1);
        auto* boundary = quiz->add(createDecorativeSprite(rim, place));
        boundary->zIndex = BoundaryZ;
        boundary->selector = "holeBoundary";
        boundary->tag = 2 * hole->tag;
    }
}

void BuildRobotQuiz::createOptionSprites(AttributeQuizSchema* quiz, const QuizObjects& options) const {
    // Two rows of two cells; the options are matched to cells by index, so there may be no more
    // than four.
    const GridSchema optionCells = gridOver(optionRect(), 2, OptionCount / 2);
    for (std::size_t i = 0; i < options.size(); ++i) {
        const std::string& shape = options[i]->shape;
        const std::string picture = PotpourriSprite::createSpriteInsideSpriteUri(quizSet->customKey2 + "_" + shape,
                                                                                 quizSet->customKey1 + "_" + shape);
        auto* piece = quiz->add(createPegSprite(picture, shape, optionCells.cells[i]));
        piece->selector = filled("peg_{0}", shape);
        piece->touchAudioId = options[i]->name;
        piece->zIndex = PieceZ;
        // The first option's size is the box for the others too, so a shape with larger
        // measurements in the set doesn't get a larger box on the rack.
        piece->fitSize = {options.front()->w, options.front()->h};
    }
}

void BuildRobotQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    colorAllTheShapes();
    // The shape is taken from the holes and not from the options, since an option that fits
    // nowhere has no "hole_" node to point at. The nodes are looked up only after
    // absolutePositionView has put the quiz on the screen.
    const std::string targetShape = anyOf(robot_.holes).shape;
    showGuideHand(this, findNode("peg_" + targetShape)->position(), findNode("hole_" + targetShape)->position())
        ->setAnchor(0, 1);
    // The gears turn in opposite directions at the same speed, 90 degrees a second, so a full turn
    // takes four seconds.
    findNode("gear_1")->run(forever(rotateBy(1, GearDegrees)));
    findNode("gear_2")->run(forever(rotateBy(1, -GearDegrees)));
    for (Node* boundary : findNodes({"holeBoundary"})) boundary->run(blinking());
}

void BuildRobotQuiz::colorAllTheShapes() {
    // A copy is shuffled, since the palette itself is constant. Each shape takes a different
    // entry, so no entry is used twice in a round.
    auto colors = Palette;
    std::ranges::shuffle(colors, rng());
    auto color = colors.begin();
    for (Node* shape : findNodes({"objectOut"})) shape->setColor(Utilities::parseHexColor(*color++));
}

void BuildRobotQuiz::endSpriteMoveActionToHole(Node* piece) {
    onSolutionSpriteClicked(piece);
    playSound("effect_puzzle_piece_drop");
    addSparkle(this, piece->boundingBox().center());
}

void BuildRobotQuiz::onSolutionSpriteClicked(Node* piece) {
    // The piece's target must be set by now, as the rim is found through it: a hole tagged 42
    // leads to the rim tagged 84. White is the neutral tint, so the rim shows its picture's own
    // colours and not the blink colour at which it was stopped.
    if (Node* boundary = child(2 * AttributeQuizBaseSprite::of(piece)->targetNode->tag())) {
        boundary->stopActions();
        boundary->setColor(Color3::White);
    }
    AttributeBasedQuizLayer::onSolutionSpriteClicked(piece);
}

void BuildRobotQuiz::onQuizProcessingComplete() {
    // With a single frame there is nothing to play, and the hand stays as it is. The quiz ends
    // after 1.5 seconds in either case, without waiting for the film to run out.
    if (robot_.handFrames >= 2) {  // the first is the still one
        const std::string frames = filled(sceneObjectUriFormat, robot_.name + "_{0}");
        findNode("robot_hand")->run(film(frames, 2, robot_.handFrames, HandFrameSeconds, Waves));
    }
    completeAfter(WavingSeconds);
}

}  // namespace WhApp::Quiz
