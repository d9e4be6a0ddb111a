/*
 * Shows one picture in two panels and hides some of its things on the right. `getData` reads the
 * sets, takes the next one and shuffles its things; `loadView` then places each thing in both
 * panels and makes the first suitable ones the differences. Twins share a number, which ties a tap
 * on either side to the same find. Finds are counted down in halves, as each is reported for both
 * twins.
 */
#include "quiz/looking/FindFourDifferencesQuizLayer.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/framework/QuizUtils.h"
#include "quiz/kit/QuizGrid.h"
#include "services/JsonDictionary.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<FindFourDifferencesQuizLayer> row("SpotDifferences");

constexpr int MostDifferences = 4;
constexpr int BackgroundZ = 800, ThingZ = 900, HolderZ = 100000;
constexpr float Gap = 5;                 // between the pictures
constexpr Point ThingShift{-2.5f, -41};  // from a description's places to the picture's
// Outlives the single quiz, so each opening takes the next set; a restart of the process begins
// with the first again.
std::size_t playCounter = 0;

}  // namespace

FFDDataSchema FindFourDifferencesQuizLayer::parseJson(const JsonDictionary& json) {
    FFDDataSchema data{.question = json.getItemStringValue("question"),
                       .bgMusic = json.getItemStringValue("bgMusic"),
                       .directory = json.getItemStringValue("directory"),
                       .titleBGColor = json.getItemStringValue("titleBGColor"),
                       .isFullBleed = json.getItemBoolvalue("isFullBleed")};
    for (const JsonDictionary& entry : json.getItems("sets")) {
        FFDDataSetSchema& set = data.sets.emplace_back();
        set.name = entry.getItemStringValue("name");
        set.background = entry.getItemStringValue("background");
        // Without the entry the schema's default of 4 stays.
        if (entry.hasMember("maxDifference")) set.maxDifference = entry.getItemIntValue("maxDifference");
        for (const JsonDictionary& object : entry.getItems("objects")) {
            set.objects.push_back({.name = object.getItemStringValue("name"),
                                   .x = object.getItemIntValue("x"),
                                   .y = object.getItemIntValue("y"),
                                   .order = object.getItemIntValue("order"),
                                   .scale = float(object.getItemDoubleValue("scale", 1))});
        }
    }
    return data;
}

AttributeQuizSchema* FindFourDifferencesQuizLayer::getData() {
    takeQuizName("FindDifferencesQuiz");
    const auto data = loadQuizJson(quizName, parseJson);
    requireContent(data && !data->sets.empty(), "it has no sets");
    if (data->isFullBleed) resetCanvasSizeForFullBleed();
    directory_ = data->directory;
    // A copy, because its things are shuffled below and are needed after the loaded data is gone.
    // With three sets the plays take 0, 1, 2 and then 0 again.
    set_ = data->sets[playCounter++ % data->sets.size()];
    unsolvedSpriteCount_ = 2 * set_.maxDifference;
    // This order decides what will be missing, since `loadView` takes the first things that show
    // enough.
    setQuizRehydrationParameters(set_.name, "",
                                 QuizUtils::random_shuffle_quiz(set_.objects.begin(), set_.objects.end()));

    AttributeQuizSchema* quiz =
        createQuizSchema({.bgMusic = data->bgMusic, .question = data->question, .qsBgColor = data->titleBGColor});
    quiz->hashKeys = {TargetTooKey};
    return quiz;
}

void FindFourDifferencesQuizLayer::loadView(AttributeQuizSchema*) {
    initWithColor({38, 50, 56, 255});
    const float margin = Utilities::getVisWidthAdjIf19by9();
    // The panels stand at the outer edges and leave twice the margin plus the gap between them. A
    // screen 1000 wide with a margin of 50 gives panels of 447.5, the right one starting at 552.5.
    const Size screen = Utilities::getVisibleSize(), panel((screen.width - 2 * margin - Gap) / 2, screen.height);
    const Point left = onScreen(0, 0), right = left + Point{screen.width - panel.width, 0};

    // Each panel shows the middle of the picture's foot.
    const std::string background = directory_ + set_.background;
    const Size whole = sizeOf(background);
    // What is too wide is cut equally on both sides, in whole pixels: 600 against a panel of 497.5
    // gives 51. The same offset must be taken from each thing's x, or the things would slide off
    // the background.
    const float cropX = std::trunc((whole.width - panel.width) / 2);
    texturesToPurge.push_back(background);
    for (Point corner : {left, right}) {
        Sprite* picture = Sprite::create(background, {{cropX, std::trunc(whole.height - panel.height)}, panel});
        requireContent(picture != nullptr, background + " is missing");
        picture->setAnchor(0, 0);
        picture->setPosition(corner);
        add(picture, BackgroundZ);
    }

    // A set may ask for fewer than four differences, but gets no more.
    const int wanted = std::min(set_.maxDifference, MostDifferences);
    int differences = 0, number = 0;
    for (const FFDDataSetObjectSchema& object : set_.objects) {
        const std::string image = filled("{0}/{1}/{2}", directory_, set_.name, object.name);
        Rect shown;
        const bool showsEnough = boundingRect(shown, cropX, float(object.x), panel, sizeOf(image));
        // A thing that lies outside the panel is left out on both sides and uses up no number.
        if (shown.width <= 0) continue;
        // A thing that shows too little is still drawn in both panels, but never becomes a
        // difference.
        const bool isDifference = showsEnough && differences < wanted;
        differences += isDifference;
        ++number;
        // Goes from the lower left corner in the whole picture to the centre of the visible part
        // in the panel. With x 100, y 200, a crop of 51, an uncut thing of 40 by 20 and scale 1,
        // the place is 100 - 51 - 2.5 + 20 = 66.5 across and 200 - 41 + 10 = 169 up.
        const Point place = Point{float(object.x) + shown.x - cropX, float(object.y)} + ThingShift +
                            shown.size().center() * object.scale;
        for (Point corner : {left, right}) {
            AttributeSpriteSchema* record = AttributeSpriteSchema::create(image, corner + place, ThingZ + object.order);
            record->scale = object.scale;
            record->attributes[TargetTooKey] = std::to_string(number);
            // Only the twin on the right is the solution. It is made transparent and not left out,
            // so that it can still be tapped.
            record->isReference = record->isSolution = isDifference && corner == right;
            if (record->isSolution) record->opacity = 0;
            AttributeQuizBaseSprite* thing = AttributeQuizBaseSprite::create();
            thing->initWithFile(image, shown);
            takeIntoPlay(thing, record);
            add(thing);
        }
    }
    requireContent(differences > 0, "its set " + set_.name + " has nothing that could be missing");
    if (margin > 0) addIndicators();
    disableTouches();  // until the question is there
}

// A very wide screen has room between the pictures to count the finds.
void FindFourDifferencesQuizLayer::addIndicators() {
    const int look = Utilities::getRandomNumberWithinRange(1, 3);
    const float margin = Utilities::getVisWidthAdjIf19by9();
    addPicture(this, filled("playground/strips/strip_{0}.png", look), canvas().center());
    // The column is as wide as the room between the panels without the gap. On a canvas 1000 high
    // it reaches from 70 to 870.
    const Rect column(canvas().midX() - margin, canvas().minY() + 0.07f * canvasSize.height, 2 * margin,
                      0.8f * canvasSize.height);
    const GridSchema grid = gridOver(column, set_.maxDifference, 1);
    for (std::size_t i = 0; i < grid.cells.size(); ++i) {
        // The name is how `onSolutionSpriteClicked` finds the holder again.
        addPicture(this, filled("playground/strips/button_holder_{0}.png", look), grid.cells[i], HolderZ,
                   filled("indicator_{0}", i));
    }
}

// Comes for the thing that was tapped, and for its twin.
void FindFourDifferencesQuizLayer::onSolutionSpriteClicked(Node* sprite) {
    AttributeBasedQuizLayer::onSolutionSpriteClicked(sprite);
    DrawNode* mark = DrawNode::create();
    mark->drawDot(sprite->contentSize().center(), 8, Color4(224, 102, 255, 127));
    sprite->add(mark);
    addSparkleEffectToNode(sprite);

    // With four differences the count starts at 8. The first find brings it to 7 and then 6, and
    // both halve to 3, so the twins share "indicator_3"; the last find ends at "indicator_0".
    Node* holder = findNode(filled("indicator_{0}", --unsolvedSpriteCount_ / 2));
    // There is no holder on a screen without the extra room, and the second twin finds the holder
    // already filled.
    if (holder && holder->childCount() == 0)
        addPicture(holder, "common/chrome/buttons/thumb_button.png", shareOf(holder, 0.5f, 0.535f))->setScale(0.6f);
}

}  // namespace WhApp::Quiz
