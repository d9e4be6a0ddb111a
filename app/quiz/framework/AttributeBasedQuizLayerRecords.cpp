// Ready-made records for the parts that quizzes are put together from.
#include "common/Url.h"
#include "common/Utilities.h"
#include "controls/ui/LayoutHelper.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

// Builds records with the settings that each kind of part needs, and hands them back for the game
// to adjust and add to its quiz. Three helpers do the common work: one makes pictures that can't
// be touched, one makes pegs, and one turns a finished peg into a hole. Pegs and holes belong
// together through an equal value under the same key. The heights keep pieces above holes and
// decorations, and those above the background.
constexpr int BackgroundZ = 1, DecorationZ = 500, PieceZ = 501;

AttributeSpriteSchema* createPicture(const std::string& image, Point position, int zIndex) {
    AttributeSpriteSchema* record = AttributeSpriteSchema::create(image, position, zIndex);
    record->isTouchable = false;
    return record;
}

// The starting place is also the home. `isSolution` stays as `create` leaves it, so a game that
// wants the peg solved sets it on the record.
AttributeSpriteSchema* createPeg(const std::string& image, const char* key, const std::string& value, Point position) {
    AttributeSpriteSchema* peg = AttributeSpriteSchema::create(image, position, PieceZ);
    peg->attributes[key] = value;
    peg->homePositions = {position};
    peg->isDraggable = true;
    return peg;
}

// Changes the given record and returns the same one. The key and its value stay, and they are what
// pairs the hole with its pegs. At one level below them, it is covered by the piece that lands in
// it.
AttributeSpriteSchema* makeHole(AttributeSpriteSchema* peg) {
    peg->zIndex = DecorationZ;
    peg->isDraggable = false;
    peg->isTouchable = false;
    peg->isReference = true;
    return peg;
}

}  // namespace

AttributeSpriteSchema* AttributeBasedQuizLayer::createBackgroundSprite(const std::string& image, Point position) {
    return createPicture(image, position, BackgroundZ);
}

AttributeSpriteSchema* AttributeBasedQuizLayer::createDecorativeSprite(const std::string& image, Point position) {
    // Above the background and level with holes, so pieces pass over it.
    AttributeSpriteSchema* decoration = createPicture(image, position, DecorationZ);
    decoration->isDecorative = true;
    return decoration;
}

AttributeSpriteSchema* AttributeBasedQuizLayer::createCandidateSprite(const std::string& image, Point position,
                                                                      Size size) {
    AttributeSpriteSchema* candidate = AttributeSpriteSchema::create(image, position, PieceZ);
    // Unlike the pictures, a candidate isn't barred from touch, as tapping it is the answer.
    candidate->fitSize = size;
    return candidate;
}

AttributeSpriteSchema* AttributeBasedQuizLayer::createPegSprite(const std::string& image, const std::string& holeId,
                                                                Point position) {
    // Use the same `holeId` as for the hole. The drop needs 60 percent overlap unless the record
    // gets a `PegHoleOverlapKey` of its own.
    return createPeg(image, PegHoleKey, holeId, position);
}

AttributeSpriteSchema* AttributeBasedQuizLayer::createHoleSprite(const std::string& image, const std::string& holeId,
                                                                 Point position) {
    return makeHole(createPegSprite(image, holeId, position));
}

AttributeSpriteSchema* AttributeBasedQuizLayer::createMatchingSprite(const std::string& image,
                                                                     const std::string& matchKey, Point position) {
    AttributeSpriteSchema* member = AttributeSpriteSchema::create(image, position, DecorationZ);
    // `processMatchingPair` searches by this selector, so both partners need the same `matchKey`.
    // Both are solutions, and one good line takes the two of them out of the set.
    member->selector = matchKey;
    member->isMatchingSprite = true;
    member->isSolution = true;
    member->hasTouchActions = false;
    return member;
}

AttributeSpriteSchema* AttributeBasedQuizLayer::createDarkHolePegSprite(const std::string& image,
                                                                        const std::string& darkHoleId,
                                                                        const std::string& peerUri, Point position) {
    AttributeSpriteSchema* peg = createPeg(image, DarkHoleKey, darkHoleId, position);
    // `processDarkHole` looks for holes only among the record's `peerSprites`, so a piece that is
    // linked with none misses everywhere.
    if (!peerUri.empty()) peg->attributes[PeerUri] = peerUri;
    return peg;
}

AttributeSpriteSchema* AttributeBasedQuizLayer::createDarkHoleSprite(const std::string& image,
                                                                     const std::string& darkHoleId, Point position,
                                                                     const GridSchema& grid) {
    AttributeSpriteSchema* hole = makeHole(createPeg(image, DarkHoleKey, darkHoleId, position));
    // Each cell is a place for one piece, used from the last to the first. Pieces move to these
    // points as they stand, so they must be in the pieces' coordinates and not relative to the
    // hole. With no cells, the hole takes nothing.
    hole->targetPositions = grid.cells;
    // The hole is itself something to solve, and leaves `solutionSet` when its last free cell is
    // taken. Until then the quiz goes on, even if the pieces aren't solutions.
    hole->isSolution = true;
    return hole;
}

void AttributeBasedQuizLayer::makePartOfPath(AttributeSpriteSchema* record) {
    // `processHoleSprites` only asks whether the key is there. The value is the image, so set that
    // before calling this.
    record->attributes[SequenceHoleKey] = record->imageUri;
    // Lowers the limit from the usual 30 percent. `processSequentialHoles` reads it from the
    // record of the one that walks, also when a stone was tapped.
    record->attributes[SequenceHoleOverlapKey] = "10";
}

AttributeSpriteSchema* AttributeBasedQuizLayer::createGridSprite(Rect area, int rows, int columns,
                                                                 std::string_view bgColor, std::string_view boxColor) {
    // Height goes in before width, to match `{4}` and `{5}`. Both lose their fractions: a width of
    // 320.8 is drawn as 320, while the centre still comes from the full area.
    return createPicture(Utilities::format("potsprite://gridsprite/"
                                           "?nrow={0}&ncolumn={1}&bgcolor={2}&boxcolor={3}&h={4}&w={5}&padding={6}",
                                           Utilities::itos(rows), Utilities::itos(columns), bgColor, boxColor,
                                           Utilities::itos(int(area.height)), Utilities::itos(int(area.width)), "5"),
                         area.center(), 0);
}

AttributeSpriteSchema* AttributeBasedQuizLayer::createRectSprite(float width, float height, std::string_view color,
                                                                 Point position) {
    Url uri("potsprite://rectangle/");
    uri.addParam("h", height);
    uri.addParam("w", width);
    uri.addParam("color", std::string(color));
    // Not made by `createPicture`, so touch isn't switched off here as it is for the grid and the
    // counters. It lies at level 0, below the background pictures.
    return AttributeSpriteSchema::create(uri.getUri(), position, 0);
}

AttributeSpriteSchema* AttributeBasedQuizLayer::createTotalCountDecorativeNode(int count, std::string_view color,
                                                                               Point position, Size size) {
    auto* store = RealWorldObjectMetaInfoStore::getInstance();
    // The count is part of the name that is looked up: 7 asks for "number_circle_set6_large_7".
    // The store therefore needs an entry for each count that a game uses.
    Url uri(store->getObjectProperty("number_circle_set6_large_" + Utilities::itos(count),
                                     RealWorldObjectMetaInfoStore::property_imageUri));
    uri.addParam("color", std::string(color));
    // These two belong to the picture's URI and are the same for each counter; the size on the
    // screen comes from `fitSize` below.
    uri.addParam("w", 100);
    uri.addParam("h", 200);
    AttributeSpriteSchema* counter = createPicture(uri.getUri(), position, 0);
    counter->fitSize = size;
    return counter;
}

AttributeSpriteSchema* AttributeBasedQuizLayer::createCountSpriteDecorativeNode(const std::string& bgId,
                                                                                const std::string& numberId,
                                                                                const std::string& numberColor,
                                                                                Point position, Size size,
                                                                                float numberScale) {
    // `numberScale` goes into the picture's URI and concerns the number, whereas `size` is for the
    // counter as a whole.
    AttributeSpriteSchema* counter =
        createPicture(PotpourriSprite::createCountSpriteUri(bgId, numberId, numberColor, numberScale), position, 0);
    counter->fitSize = size;
    return counter;
}

}  // namespace WhApp::Quiz
