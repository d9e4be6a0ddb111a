/*
 * Draws a random count, sets out that many copies of one picture by a table made for that count,
 * and numbers them in the order of the taps. mostObjects gives the limit, getSpriteLocations the
 * places on a table 568 wide, and onThisScreen fits these to the real screen. On a tap the base
 * class goes first, and its correctAttempts is then the number shown and said.
 */
#include "quiz/counting/NumberCountQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGuide.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<NumberCountQuiz> row("NumberCountQuiz");

constexpr int FewestObjects = 2, FewestAtTheEdges = 9, FewestInLines = 11;
constexpr int BadgeZ = 20000;
constexpr float TableWidth = 568;

// clang-format off
const std::vector<Point> HandPlaced[] = {
    {{215, 143}, {353, 143}},
    {{156, 146}, {284, 60}, {412, 146}},
    {{150, 189}, {417, 189}, {218, 62}, {349, 62}},
    {{151, 190}, {284, 190}, {412, 190}, {217, 59}, {350, 59}},
    {{128, 189}, {261, 189}, {394, 189}, {439, 62}, {306, 62}, {173, 62}},
    {{172, 192}, {283, 192}, {395, 192}, {450, 60}, {339, 60}, {228, 60}, {117, 60}},
    {{117, 192}, {228, 192}, {339, 192}, {450, 192}, {117, 60}, {228, 60}, {339, 60}, {450, 60}},
    {{116, 159}, {228, 159}, {339, 159}, {450, 159}, {63, 60}, {173, 60}, {284, 60}, {505, 60}, {395, 60}},
    {{63, 159}, {173, 159}, {284, 159}, {395, 159}, {505, 159}, {63, 60}, {173, 60}, {284, 60}, {395, 60}, {505, 60}}};

// More stand in up to three lines, from the top, of seven columns.
struct Line { int firstColumn, count; };
// The first row is for eleven things, and the counts of a row must add up to its number: 13 is 5 +
// 5 + 3. A line {0, 0} stays empty.
constexpr Line Lines[][3] = {
    {{0, 7}, {1, 4}, {0, 0}}, {{0, 7}, {1, 5}, {0, 0}}, {{1, 5}, {1, 5}, {2, 3}}, {{0, 7}, {0, 7}, {0, 0}},
    {{1, 5}, {1, 5}, {1, 5}}, {{0, 7}, {0, 7}, {2, 2}}, {{0, 7}, {0, 7}, {2, 3}}, {{0, 7}, {0, 7}, {1, 4}},
    {{0, 7}, {0, 7}, {1, 5}}, {{0, 7}, {0, 7}, {0, 6}}};
// clang-format on

std::vector<Point> getSpriteLocations(int count) {
    constexpr Point TopLeft{50, 205};
    constexpr float ColumnWidth = 78, LineHeight = 81;
    // The count must be from 2 to 20, as it picks the table row directly: 2 takes the first
    // hand-placed row, 11 the first row of Lines. In the third line for 13, {2, 3}, the things
    // stand at x 206, 284 and 362, and at y 205 - 2 * 81 = 43.
    if (count < FewestInLines) return HandPlaced[count - FewestObjects];
    std::vector<Point> places;
    float y = TopLeft.y;
    for (const Line& line : Lines[count - FewestInLines]) {
        for (int i = 0; i < line.count; ++i)
            places.push_back({TopLeft.x + ColumnWidth * float(line.firstColumn + i), y});
        y -= LineHeight;
    }
    return places;
}

// On a narrow screen, and where they would reach the buttons, the places move together.
Point onThisScreen(Point place, int count) {
    constexpr float RoomForButtons = 60;
    const float width = Utilities::getVisibleSize().width;
    const bool isTight = width + 1 < TableWidth || count >= FewestAtTheEdges;
    // Places move towards the middle, x 284, and the limit of 1 keeps them from spreading on wide
    // screens. At a width of 480 the factor is 420 / 568, about 0.74, so x 50 becomes about 111
    // before the shift.
    const float squeeze = isTight ? std::min(1.f, (width - RoomForButtons) / TableWidth) : 1;
    return shifted({TableWidth / 2 + (place.x - TableWidth / 2) * squeeze, place.y});
}

// "customKey1": how many things there can be.
int mostObjects(std::string_view key) {
    // The screen's shape goes before the key: at 4 by 3 even "max_count_20" gives nine.
    if (key == "max_count_9" || Utilities::isAspect4by3()) return 9;
    return key == "max_count_20" ? 20 : 10;
}

}  // namespace

AttributeQuizSchema* NumberCountQuiz::getData() {
    const QuizSetDataSchema& set = openQuizSet();
    requireContent(set.objectSrc.find("{0}") != std::string::npos, "its objectSrc names no film");
    const int objectCount = Utilities::getRandomNumberWithinRange(FewestObjects, mostObjects(set.customKey1) + 1);
    const std::string image = filled(set.objectSrc, 1);

    AttributeQuizSchema* quiz = createQuizSchema(set, "text_counted_objects");
    for (Point place : getSpriteLocations(objectCount)) {
        auto* object = quiz->add(createCandidateSprite(image, onThisScreen(place, objectCount), sizeOf(image)));
        object->isSolution = true;
        object->bringToFrontOnTouch = false;
    }
    return quiz;
}

void NumberCountQuiz::onSolutionSpriteClicked(Node* object) {
    AttributeBasedQuizLayer::onSolutionSpriteClicked(object);
    countAndAnimate(object);
}

void NumberCountQuiz::countAndAnimate(Node* object) {
    Sprite* badge = addPicture(object, "common/chrome/quiz/circle_small_1.png", shareOf(object, 0.07f, 0.66f), BadgeZ);
    addPictureInCenter(badge, filled("common/numbers/number_set23/number_set23_{0}.png", correctAttempts));
    run(sayNumber(correctAttempts));
    // A frame listed twice stays twice as long, so the film slows down after its first picture.
    object->run(film(quizSet->objectSrc, {1, 2, 2, 3, 3, 4, 4}, 0.1f));
}

}  // namespace WhApp::Quiz
