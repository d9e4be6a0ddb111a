/*
 * Reads a figure's pieces from JSON, draws a selection, and offers them one by one as pegs for
 * holes on the figure. getData picks and numbers the pieces and parks the pegs beyond the right
 * edge; showNextItemForMatch then slides in the next number, first from loadView and after that at
 * each right drop. When none is left, the strip slides out. aspectShiftX moves the holes and the
 * grey figure alike, so the two stay aligned.
 */
#include "quiz/science/BodyPartsV2Quiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<BodyPartsV2Quiz> row("BodyPartsV2Quiz");

constexpr std::string_view pegSelectorFormat = "bodyparts_item_{0}";
constexpr std::string_view greyScreenSelector = "grey_screen";
constexpr const char* StripImage = "common/scenes/scene208/misc/grey_screen.png";
constexpr float SlideSeconds = 0.5f;

// A negative offset lies on the screen, a positive one beyond its right edge.
Point besideRightEdge(float offset) {
    return onScreen(1, 0.5f) + Point{offset, 0};
}

std::vector<BodyPartsObjectDataSchema> parsePieces(const JsonDictionary& json, std::string_view key) {
    std::vector<BodyPartsObjectDataSchema> pieces;
    for (const JsonDictionary& piece : json.getItems(key)) {
        // The shift happens here, so addPiece can use the place as it stands, but for
        // aspectShiftX.
        const Point place = shifted({piece.getItemFloatValue("x"), piece.getItemFloatValue("y")});
        pieces.push_back({piece.getItemStringValue("imgSrc"), piece.getItemStringValue("audioId"),
                          piece.getItemFloatValue("scale", 1), place.x, place.y});
    }
    return pieces;
}

}  // namespace

std::unique_ptr<BodyPartsQuizSchema> BodyPartsV2Quiz::parseQuizJson(const JsonDictionary& json) {
    auto data = std::make_unique<BodyPartsQuizSchema>();
    data->isFullBleed = json.getItemBoolvalue("isFullBleed");
    data->background = json.getItemStringValue("background");
    data->question = json.getItemStringValue("question");
    data->bgMusic = json.getItemStringValue("bgMusic");
    for (const JsonDictionary& set : json.getItems("sets")) {
        data->sets.push_back({set.getItemStringValue("id"), parsePieces(set, "objects")});
    }
    data->dresses = parsePieces(json, "dresses");
    data->hairs = parsePieces(json, "hairs");
    data->eyes = parsePieces(json, "eyes");
    data->specs = parsePieces(json, "specs");
    data->shoes = parsePieces(json, "shoes");
    return data;
}

AttributeQuizSchema* BodyPartsV2Quiz::getData() {
    quizName = descriptor->quizId;
    const auto data = loadQuizJson(quizName, parseQuizJson);
    requireContent(data && !data->sets.empty(), "it has no sets");
    setCustomBannerAdId("WHAdId_Charts_Top");
    if (data->isFullBleed) resetCanvasSizeForFullBleed();
    aspectShiftX = Utilities::isAspect4by3() ? -30 : 0;

    std::vector<BodyPartsObjectDataSchema> pieces = anyOf(data->sets).objects;
    // The order here is the order in which the pieces are offered, after the whole of one set. A
    // set of four, with just eyes and shoes filled, makes six pieces.
    for (const auto* choice : {&data->eyes, &data->hairs, &data->specs, &data->dresses, &data->shoes}) {
        if (!choice->empty()) pieces.push_back(anyOf(*choice));
    }
    requireContent(!pieces.empty(), "it has no pieces");

    AttributeQuizSchema* quiz =
        createQuizSchema({.bgImg = data->background, .bgMusic = data->bgMusic, .question = data->question});
    quiz->hashKeys = {PegHoleKey};
    // Half its width inside, the strip ends flush with the right edge.
    quiz->add(createDecorativeSprite(StripImage, besideRightEdge(-sizeOf(StripImage).width / 2)))->selector =
        greyScreenSelector;
    // Numbers start at 1 because offered_ starts at 0 and is raised before the lookup.
    for (int number = 1; const BodyPartsObjectDataSchema& piece : pieces) addPiece(quiz, piece, number++);
    return quiz;
}

// Its hole can't be seen: the grey figure shows where it goes.
void BodyPartsV2Quiz::addPiece(AttributeQuizSchema* quiz, const BodyPartsObjectDataSchema& piece, int number) const {
    const Point pegStartPosition = besideRightEdge(500);
    AttributeSpriteSchema* peg = createPegSprite(piece.imgSrc, piece.imgSrc, pegStartPosition);
    peg->selector = filled(pegSelectorFormat, number);
    AttributeSpriteSchema* hole = createHoleSprite(piece.imgSrc, piece.imgSrc, {piece.x + aspectShiftX, piece.y});
    hole->isShadowSprite = true;
    hole->opacity = 1;
    // Peg and hole get the same scale, so the piece fits the place it is meant for.
    for (AttributeSpriteSchema* record : {peg, hole}) {
        record->attributes[PegHoleOverlapKey] = "25";
        record->touchAudioId = record->touchDownAudioId = piece.audioId;
        record->scale = piece.scale;
        // A scale of 0.8 stays 0.8, while 1.4 is cut to 1.
        record->dropScale = std::min(piece.scale, 1.f);
        quiz->add(record);
    }
}

void BodyPartsV2Quiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    if (Node* figure = findNode("rws208_body_parts_figure_grey")) {
        displace(figure, {aspectShiftX, 0});
    }
    showNextItemForMatch();
}

void BodyPartsV2Quiz::showNextItemForMatch() {
    if (auto* peg = AttributeQuizBaseSprite::of(findNode(filled(pegSelectorFormat, ++offered_)))) {
        const Point pegWaitPosition = besideRightEdge(-70);
        // The home becomes the place in view, as the peg was made 500 beyond the edge.
        peg->homePositions = {pegWaitPosition};
        peg->run(moveTo(SlideSeconds, pegWaitPosition));
    } else {
        Node* strip = findNode(greyScreenSelector);
        // The strip's middle stops a full width beyond the edge: one 200 wide ends up with its
        // near side 100 outside.
        strip->run(moveTo(SlideSeconds, besideRightEdge(strip->contentSize().width)));
    }
}

void BodyPartsV2Quiz::onSolutionSpriteClicked(Node* peg) {
    // One call for each right drop keeps one piece waiting at a time.
    showNextItemForMatch();
    AttributeBasedQuizLayer::onSolutionSpriteClicked(peg);
}

}  // namespace WhApp::Quiz
