/*
 * Sorts eight pictures from a middle column into a bin on either side. getData reads the quiz's
 * JSON, picks a set and keeps two categories of four pictures in categories_, and the set's type
 * in sortType. loadView must run after it, since it builds the bins, labels and pictures from
 * these two members and not from the schema it is handed. A category's type is the key that ties
 * its pictures to its bin.
 */
#include "quiz/sorting/SortItOut.h"

#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"
#include "services/ResourceLoader.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<SortItOut> row("SortItOut");

constexpr std::size_t PicturesPerBin = 4;
// Bin, column and bin fill the width: 0.35 + 0.3 + 0.35 = 1.
constexpr float BinShare = 0.35f, ColumnShare = 0.3f;  // of the width
constexpr float LabelRoom = 40;
constexpr int BinZ = 800, LabelZ = 801, PictureZ = 802, LabelOpacity = 200;
// The right one is the left one's mirror image, and has no picture of its own.
constexpr const char* UsualBins[] = {"common/chrome/sortitout/common_left.png",
                                     "common/chrome/sortitout/common_right.png"};

// The proportions are percentages of the background image. Width and height fall back to 100 where
// the JSON doesn't give them.
SortItOutDataSetSubtypeSchema parseSubtype(const JsonDictionary& json) {
    const JsonDictionary part = json.getSubDictionary("bgTextureRectMeta");
    SortItOutDataSetSubtypeSchema subtype{
        json.getItemStringValue("type"),
        json.getItemStringValue("background"),
        json.getItemStringValue("extraObject"),
        {part.getItemIntValue("xAxisProportion"), part.getItemIntValue("yAxisProportion"),
         part.getItemIntValue("horizontalProportion", 100), part.getItemIntValue("verticalProportion", 100)}};
    for (const JsonDictionary& object : json.getItems("objects")) {
        subtype.objects.push_back(object.getItemStringValue("path") + "/" + object.getItemStringValue("name"));
    }
    return subtype;
}

}  // namespace

std::unique_ptr<SortItOutDataSchema> SortItOut::parseJson(const JsonDictionary& json) {
    auto data = std::make_unique<SortItOutDataSchema>();
    data->titleBGColor = json.getItemStringValue("titleBGColor");
    for (const JsonDictionary& set : json.getItems("sets")) {
        // Filled by position, so these values must stay in the order of the schema's fields. The
        // subtypes are added to the new entry afterwards.
        data->sets.push_back({set.getItemStringValue("type"), set.getItemStringValue("qValue"),
                              set.getItemStringValue("bgMusicValue"), set.getItemStringValue("customKey1"),
                              set.getItemStringValue("customKey2")});
        for (const JsonDictionary& subtype : set.getItems("subtypes")) {
            data->sets.back().subtypes.push_back(parseSubtype(subtype));
        }
    }
    return data;
}

// The set's keys: 1 and 2 the words in the question.
AttributeQuizSchema* SortItOut::getData() {
    quizName = "SortItOut";
    const auto data = loadQuizJson(quizName, parseJson);
    requireContent(data && !data->sets.empty(), "it has no sets");
    const SortItOutDataSetSchema& set = data->sets[std::size_t(getSetIndex(data->sets.size()))];
    sortType = set.type;

    // A copy that outlives `data`, which is freed when getData returns, and that can be cut down
    // freely.
    categories_ = set.subtypes;
    // Small categories go before the draw, so the resizing below just cuts lists short and never
    // pads them with empty entries.
    std::erase_if(categories_, [](const Category& category) { return category.objects.size() < PicturesPerBin; });
    requireContent(categories_.size() >= 2, "a set needs two categories of four pictures");
    std::ranges::shuffle(categories_, rng());
    categories_.resize(2);
    for (Category& category : categories_) {
        // Shuffled before the cut, so a longer list shows different pictures from play to play.
        std::ranges::shuffle(category.objects, rng());
        category.objects.resize(PicturesPerBin);
    }

    AttributeQuizSchema* quiz = AttributeQuizSchema::create();
    quiz->questionBgColor = data->titleBGColor;
    quiz->questionText =
        ResourceLoader::format(resourceLoader->getLocString(set.qValue), set.customKey1, set.customKey2);
    quiz->questionAudioId = resourceLoader->getAudio(set.bgMusicValue);
    quiz->hashKeys = {DarkHoleKey};
    sparklesTwice = true;
    return quiz;
}

// A strip of the canvas at full height, with start and width as shares: on a canvas 1000 wide,
// band(0.35, 0.3) runs from 350 to 650 past its origin.
Rect SortItOut::band(float from, float width) const {
    return {canvasOrigin.x + from * canvasSize.width, canvasOrigin.y, width * canvasSize.width,
            std::trunc(canvasSize.height)};
}

void SortItOut::loadView(AttributeQuizSchema*) {
    const Rect middleBlock = band(BinShare, ColumnShare);
    // A shadow and a strip on both borders between the column and the bins.
    for (float x : {middleBlock.minX(), middleBlock.maxX()}) {
        addPicture(this, "common/chrome/sortitout/shadow.png", {x, middleBlock.midY()}, LabelZ);
        addPicture(this, "common/chrome/sortitout/strip.png", {x, middleBlock.midY()}, LabelZ);
    }
    // Eight cells for two times four pictures. Shuffling them mixes the categories, which are
    // dealt out one after the other below.
    GridSchema column = gridOver(middleBlock, 4, 2);
    std::ranges::shuffle(column.cells, rng());
    const float side = std::trunc(column.cellSize.height - 20);
    // Labels are shown for both bins or for neither.
    const bool hasLabels = !categories_[0].extraObject.empty() && !categories_[1].extraObject.empty();

    auto cell = column.cells.begin();
    for (const bool isRight : {false, true}) {
        const Category& category = categories_[isRight];
        const Rect block = band(isRight ? BinShare + ColumnShare : 0, BinShare);
        AttributeQuizBaseSprite* bin = addBin(category, block, isRight);
        if (hasLabels) addExtraObjectToLayer(category.extraObject, block);
        for (const std::string& image : category.objects) {
            // Has the same key as the bin's hole, so the two categories need different types.
            AttributeSpriteSchema* record = createDarkHolePegSprite(image, category.type, "", *cell++);
            record->fitSize = {side, side};
            AttributeQuizBaseSprite* picture = addToPlay(record);
            // Sets the resting order along with the current one, so that both keep the picture
            // above bins and labels.
            picture->setZ(picture->restingZOrder = PictureZ);
            linkPeers(picture, bin);
        }
    }
}

AttributeQuizBaseSprite* SortItOut::addBin(const Category& category, Rect block, bool isRight) {
    std::string image = category.background.empty() ? UsualBins[isRight] : category.background;
    // The right-hand path is just a marker: the left image is loaded in its place and flipped
    // further down.
    const bool isMirrored = image == UsualBins[true];
    if (isMirrored) image = UsualBins[false];
    // Size of one percent, so that the proportions can be multiplied in directly. In an image 800
    // wide, a proportion of 50 gives 400.
    const auto [width, height] = sizeOf(image) / 100;
    const auto [x, y, across, down] = category.bgTextureRectMeta;
    const Rect part(width * float(x), height * float(y), width * float(across), height * float(down));
    // Also keeps the scale further down from dividing by zero.
    requireContent(part.width > 0 && part.height > 0, "nothing shows of " + image);

    AttributeQuizBaseSprite* bin = AttributeQuizBaseSprite::create();
    bin->initWithFile(image, part);
    texturesToPurge.push_back(image);
    // What is sorted comes to lie above the two buttons in the corner, and below the label.
    constexpr float ButtonsRoom = 2 * CornerButtonRoom;
    const Rect inside(block.minX(), block.minY() + ButtonsRoom, block.width, block.height - ButtonsRoom - LabelRoom);
    // Two by two cells, one for each of the category's four pictures.
    takeIntoPlay(bin, createDarkHoleSprite(image, category.type, block.center(), gridOver(inside, 2, 2)));
    bin->setFlippedX(isMirrored);
    // Stretches the part to fill the block, each way on its own: 400 wide in a block of 350 gives
    // 0.875.
    bin->setScale(block.width / part.width, block.height / part.height);
    if (sortType == "color") {
        // Cascading goes off first, so that opacity 0 hides the bin's own image without passing on
        // to its children. The rectangle in the category's colour shows the bin instead.
        bin->setOpacityCascades(false);
        bin->setOpacity(0);
        DomUtils::wrapNodeWithRectangle(bin, ColorPicker::getColorCode(category.type), 255, -2, 2);
    }
    add(bin, BinZ);
    return bin;
}

void SortItOut::addExtraObjectToLayer(const std::string& label, Rect block) {
    // Sets of other types go without labels, even if the JSON names some.
    if (sortType != "shapes" && sortType != "alphanumeric") return;
    // Shapes sit in the middle of the bin; letters and numbers touch its top edge, so a label 60
    // high is centred 30 below it.
    const float y = sortType == "shapes" ? block.midY() : block.maxY() - sizeOf(label).height / 2;
    addPicture(this, label, {block.midX(), y}, LabelZ)->setOpacity(LabelOpacity);
}

// Right drops aren't counted here, and wrong ones twice.
void SortItOut::onSolutionSpriteClicked(Node* picture) {
    AttributeQuizBaseSprite::of(picture)->isDone = true;
    playSound("effect_card_flip");
}

void SortItOut::onDropOverWrongHole(Node*) {
    wrongAttempt();
    // The same sound as for a right drop.
    playSound("effect_card_flip");
}

}  // namespace WhApp::Quiz
