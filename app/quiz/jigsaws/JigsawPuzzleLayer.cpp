/*
 * Cuts one picture from a JSON list into three columns and two rows, and puts the sprites on the
 * screen itself. getData must run before loadView, because it sets the picture's path and the size
 * of a block, which cellCentre and addBlock also read. For each index, loadView makes a block in a
 * random cell of the pile and a dark twin in its proper cell, both with that index as their key. A
 * wrong drop is counted here without calling the base class.
 */
#include "quiz/jigsaws/JigsawPuzzleLayer.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<JigsawPuzzleLayer> row("JigsawPuzzle");

constexpr int Columns = 3, Rows = 2, BlockCount = Columns * Rows;
constexpr int PileColumns = 2, PileRows = BlockCount / PileColumns;
constexpr int TargetZ = 800, BlockZ = Node::Topmost - 1000;
constexpr float Margin = 20, Gap = 1;
constexpr float DecorationStep = 53, SmallCopyScale = 0.48f;
constexpr Color3 TargetShade{50, 50, 50};
constexpr const char* Question = "caption_put_pieces_back";

}  // namespace

std::unique_ptr<JigsawPuzzleDataSchema> JigsawPuzzleLayer::parseJson(const JsonDictionary& json) {
    auto data = std::make_unique<JigsawPuzzleDataSchema>();
    data->directory = json.getItemStringValue("directory");
    // The pictures keep the order of the file. An empty list passes here and is turned down by
    // getData.
    for (const JsonDictionary& image : json.getItems("images")) {
        data->images.push_back({image.getItemStringValue("name"), image.getItemStringValue("titleBGColor")});
    }
    return data;
}

AttributeQuizSchema* JigsawPuzzleLayer::getData() {
    quizName = "JigsawPuzzleQuiz";
    const auto data = loadQuizJson(quizName, parseJson);
    requireContent(data && !data->images.empty(), "it has no pictures");
    const JigsawPuzzleImageSchema& image = data->images[std::size_t(getSetIndex(data->images.size()))];
    imagePath_ = data->directory + "/" + image.name;
    const Size size = sizeOf(imagePath_);
    // Blocks are whole pixels in size. A picture 302 wide gives blocks of 100, and the last 2
    // pixels at the right belong to no block.
    blockSize_ = {std::floor(size.width / Columns), std::floor(size.height / Rows)};
    // A picture less than 3 wide or 2 high is rounded down to a block of nothing, so it is refused
    // before loadView can cut it.
    requireContent(blockSize_.width > 0 && blockSize_.height > 0, imagePath_ + " can't be cut into blocks");

    AttributeQuizSchema* quiz =
        createQuizSchema({.bgMusic = Question, .question = Question, .qsBgColor = image.titleBGColor});
    quiz->hashKeys = {PegHoleKey};
    return quiz;
}

void JigsawPuzzleLayer::loadView(AttributeQuizSchema* quiz) {
    // Half the height of the pile, margins included, lies below the middle of the screen. With
    // blocks 100 high that is (300 + 40) / 2 = 170. The dark picture stands on the same line.
    const float bottom = onScreen(0, 0.5f).y - (PileRows * blockSize_.height + 2 * Margin) / 2;
    const Point pileCorner{onScreen(0, 0).x + Margin + Gap, bottom};
    const Point targetCorner{std::floor(onScreen(1, 0).x - CornerButtonRoom - sizeOf(imagePath_).width) + Gap, bottom};

    std::vector<int> pileCells = Utilities::getNumbersInRange(0, BlockCount - 1);
    std::ranges::shuffle(pileCells, rng());
    for (int index = 0; index < BlockCount; ++index) {
        const std::string key = std::to_string(index);
        // pileCells is a shuffled run of 0 to 5, so each block gets a cell of its own and no two
        // meet.
        const Point home = cellCentre(pileCorner, PileColumns, pileCells[std::size_t(index)]);
        Sprite* mat = DomUtils::createRectangle(blockSize_.height, blockSize_.width, "F2F2F2");
        mat->setPosition(home);
        add(mat);
        AttributeSpriteSchema* block = quiz->add(createPegSprite(imagePath_, key, home));
        block->attributes[PegHoleOverlapKey] = "55";
        addBlock(block, index, BlockZ);

        // Here the index itself is the cell, in three columns, so the dark blocks form the picture
        // in its right order.
        const Point place = cellCentre(targetCorner, Columns, index);
        addBlock(quiz->add(createHoleSprite(imagePath_, key, place)), index, TargetZ)->setColor(TargetShade);
    }

    // The row of decorations starts just above the dark picture. With blocks 100 high it is 2 *
    // 101 + 5 = 207 above the bottom.
    Point corner = targetCorner + Point{0, Rows * (blockSize_.height + Gap) + 5};
    for (const std::string& path : {std::string("playground/blocks_arrangement/arrow.png"),
                                    std::string("playground/blocks_arrangement/boy.png"), imagePath_}) {
        Sprite* decoration = addPicture(this, path, corner);
        // With the anchor in the lower left, corner is where the decoration begins, not its
        // middle.
        decoration->setAnchor(0, 0);
        if (path == imagePath_) decoration->setScale(SmallCopyScale);
        corner.x += DecorationStep;
    }
}

Point JigsawPuzzleLayer::cellCentre(Point corner, int columns, int index) const {
    // With blocks of 100 by 100, cell 4 in three columns is column 1 of row 1, and its centre is
    // 151 right and 151 up from the corner. In the pile's two columns the same cell is column 0 of
    // row 2, at 50 and 252.
    const Point cell{float(index % columns) * (blockSize_.width + Gap),
                     float(index / columns) * (blockSize_.height + Gap)};
    return corner + cell + blockSize_.center();
}

// Blocks count from the picture's lower left, its rectangles from the top.
AttributeQuizBaseSprite* JigsawPuzzleLayer::addBlock(AttributeSpriteSchema* record, int index, int z) {
    // Block 0 is in the lower row, so its rectangle starts one block height down. Block 4 is in
    // the upper row, so it starts at the top, one block width in.
    const Point corner{float(index % Columns) * blockSize_.width,
                       float(Rows - 1 - index / Columns) * blockSize_.height};
    AttributeQuizBaseSprite* block = AttributeQuizBaseSprite::create();
    block->initWithFile(imagePath_, {corner, blockSize_});
    takeIntoPlay(block, record);
    block->restingZOrder = z;
    add(block, z);
    return block;
}

void JigsawPuzzleLayer::onSolutionSpriteClicked(Node* block) {
    playSound("effect_card_flip");
    AttributeBasedQuizLayer::onSolutionSpriteClicked(block);
}

// The framework counts the miss as well, so it weighs double.
void JigsawPuzzleLayer::onDropOverWrongHole(Node*) {
    wrongAttempt();
    playSound("effect_card_flip");
}

}  // namespace WhApp::Quiz
