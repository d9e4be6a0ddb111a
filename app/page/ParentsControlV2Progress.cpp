// The tab with the child's progress: how each quiz went, and the chart of the last days.
#include "common/AppManager.h"
#include "common/Utilities.h"
#include "controls/dialogs/WhLabel.h"
#include "page/ParentsControlV2.h"
#include "quiz/framework/session/QuizManager.h"
#include "services/ResourceLoader.h"

namespace WhApp::Controls {

namespace {

constexpr float RowHeight = 20, HeadingHeight = 30;
// Together 356, which fits the 357 that init leaves for the tab widget. A wider right column there
// means less room here.
constexpr float TitleWidth = 107, ValuesWidth = 249;
constexpr std::string_view DarkTeal = "065866", Sky = "47CEE5", DeepSky = "0EC6E5", PaleSky = "7FFFFF";
constexpr std::string_view Gold = "FFD901", PaleGold = "FFEDA1", White = "ffffff", Nothing = "";

Sprite* createStatsBGColorSprite(Size size, std::string_view hexColor) {
    return Sprite::solid(size, Utilities::parseHexColor(hexColor));
}

// With an empty background no sprite is added and the colour of the table behind shows through.
// Otherwise the sprite goes in before the label, so that the text lies over it.
div* createCell(Label* label, Size size, std::string_view color, std::string_view background) {
    div* cell = div::create(size);
    if (!background.empty()) cell->addChildInCenter(createStatsBGColorSprite(size, background));
    label->setColor(Utilities::parseHexColor(color));
    cell->addChildInCenter(label);
    return cell;
}

div* createStatsItem(const std::string& text, Size size, std::string_view color, std::string_view background) {
    return createCell(WhLabel::createTextLabelWithDimensions(text, 9, size), size, color, background);
}

div* createBoldFontStatsItem(const std::string& text, Size size, std::string_view color, std::string_view background) {
    return createCell(WhLabel::createBoldTextLabelWithDimensions(text, 10, size), size, color, background);
}

// Of one quiz, to the nearest second.
int averageTime(const QuizStats& quiz) {
    // A quiz never played counts as played once, which avoids a division by zero. Adding half the
    // divisor rounds to the nearest: 100 seconds in 8 games give (100 + 4) / 8 = 13, where plain
    // division would give 12.
    const int played = std::max(quiz.nQuizPlayed, 1);
    return (quiz.totalTimeSpent + played / 2) / played;
}

}  // namespace

// --- texts

std::string ParentsControlV2::getChildProgressStatString(int count) {
    return count == 0 ? "-" : Utilities::itos(count);
}

std::string ParentsControlV2::getChildProgressAVTStatString(int seconds) {
    if (seconds == 0) return "-";
    auto twoDigits = [](int number) { return (number < 10 ? "0" : "") + Utilities::itos(number); };
    // Minutes and seconds wrap at 60 but hours don't, so 360000 seconds read "100:00:00".
    return twoDigits(seconds / 3600) + ":" + twoDigits(seconds / 60 % 60) + ":" + twoDigits(seconds % 60);
}

// The heading is put in first and can't be filtered out, so the result is never empty.
// createChildPerformanceStats and createStatsTableRow both count on it being row 0.
std::vector<StatsTableItemSchema> ParentsControlV2::getChildProgressData() const {
    std::vector<StatsTableItemSchema> rows = {
        {"QUIZ", "Number of times played", "Total Attempts", "Correct Attempts", "Incorrect Attempts", "Average time"}};
    for (const QuizStats& quiz : QuizManager::getInstance()->getAllQuizStatsForParentsSection()) {
        const std::string title = Utilities::format("tiletitle_{0}_{1}", AppManager::appName(), quiz.id);
        // The list of exclusions holds text ids, so the comparison comes before the title is
        // translated. Without the parents' data nothing is excluded.
        if (corner_ && std::ranges::count(corner_->excludedQuizes, title)) continue;
        // Some quizzes count nothing but mistakes. Alone, these would say that the child was never right.
        const int mistakes = quiz.correctAttempts > 0 ? quiz.wrongAttempts : 0;
        // The numbers become texts here, and a zero shows as "-". A quiz with 0 right and 4 wrong
        // answers therefore gets a dash in both columns.
        rows.push_back({ResourceLoader::getInstance()->getLocString(title),
                        getChildProgressStatString(quiz.nQuizPlayed), getChildProgressStatString(quiz.totalAttempts),
                        getChildProgressStatString(quiz.correctAttempts), getChildProgressStatString(mistakes),
                        getChildProgressAVTStatString(averageTime(quiz))});
    }
    return rows;
}

// --- the table

div* ParentsControlV2::createStatsTableRow(const StatsTableItemSchema& item, std::size_t index) const {
    const bool isHeading = index == 0;
    const float height = isHeading ? HeadingHeight : RowHeight;
    // Quizzes start at index 1, so the first one is gold, the second pale gold, and so on in turn.
    const std::string_view titleBackground = isHeading ? Nothing : index % 2 ? Gold : PaleGold;
    div* row = div::create({tabWidget_->contentSize().width, height});
    row->addChildToLeft(createStatsItem(item.titleText, {TitleWidth, height}, DarkTeal, titleBackground));

    // The pairs refer to the item's strings without copying them, which is fine because they are
    // used up before this method returns.
    const std::pair<const std::string&, std::string_view> values[] = {
        {item.correctAttemptsText, Sky}, {item.incorrectAttemptsText, DeepSky}, {item.averageTimeText, Sky}};
    const Size cell{ValuesWidth / 3, height};
    div* block = div::create({ValuesWidth, height});
    block->setItemMargin(1, 0);
    for (const auto& [text, background] : values)
        block->addChildToLeft(isHeading ? createStatsItem(text, cell, DarkTeal, Nothing)
                                        : createBoldFontStatsItem(text, cell, White, background));
    row->addChildToLeft(block);
    return row;
}

Node* ParentsControlV2::createChildPerformanceStats() const {
    constexpr float above = 2;
    const std::vector<StatsTableItemSchema> items = getChildProgressData();
    // Five quizzes give 30 + 20 * 5 = 130. The subtraction can't wrap around, because the heading
    // is always among the items.
    const float rows = HeadingHeight + RowHeight * float(items.size() - 1);
    // It fills what is visible.
    const float height = std::max(rows, std::trunc(tabWidget_->getScrollViewSize().height));
    div* table = div::create({tabWidget_->contentSize().width, height + above});
    table->setColor(Utilities::parseHexColor(Sky));
    // Covers everything but the uppermost 30, which keep the table's own colour for the heading.
    // At a height of 130 the table is 132 high and this strip 102. It is added before the rows so
    // that they lie over it.
    table->addChildToBottom(
        createStatsBGColorSprite({table->contentSize().width, height - HeadingHeight + above}, PaleSky));
    for (std::size_t i = 0; i < items.size(); ++i) {
        div* row = createStatsTableRow(items[i], i);
        table->addChildToTop(row);
        // The row is moved down only after addChildToTop has given it its place.
        row->setPosition(row->position() - Point{0, above});
    }
    return table;
}

// --- the chart

namespace {

div* createLabelWithArrow(std::string_view text, std::string_view hexColor, int fontSize) {
    constexpr float gap = 7;
    Label* label = WhLabel::createTextLabel(text, float(fontSize));
    label->setColor(Utilities::parseHexColor(hexColor));
    Sprite* arrow = Utilities::createSprite("common/chrome/parents_section/parents_graph_arrow.png");
    const Size words = label->contentSize(), sign = arrow->contentSize();
    // The caption has to fit both parts side by side: words of 60 and an arrow of 10 make 60 + 10
    // + 7 = 77. The taller of the two sets the height.
    div* caption = div::create({words.width + sign.width + gap, std::max(words.height, sign.height)});
    caption->addChildToLeft(label);
    caption->addChildToRight(arrow);
    return caption;
}

// Used for the axes as well as for the points of the line, so a change here moves both together.
constexpr Point origin{50, 30};  // where the axes meet, from the chart's lower-left corner

DrawNode* drawGraph(Size area) {
    constexpr float thickness = 2;
    const Color4F axes = Utilities::parseHexColor4F("48CAE0"), line = Utilities::parseHexColor4F(Sky);
    DrawNode* graph = DrawNode::create(thickness);
    // Each axis is a thin filled rectangle that starts at the origin. For an area of 300 by 200
    // they reach from (50, 30) to (350, 32) and from (50, 30) to (52, 230).
    for (const Size axis : {Size{area.width, thickness}, Size{thickness, area.height}}) {
        const Point across{axis.width, 0}, up{0, axis.height};
        graph->drawPolygon({origin, origin + across, origin + across + up, origin + up}, axes, 1, axes);
    }
    const auto days = ParentsControlV2::getGraphPoints(QuizManager::getInstance()->getProgressGraphData(), area);
    // Starts with the second day, as each line needs the one before it. With one day or none only
    // the axes are drawn.
    for (std::size_t day = 1; day < days.size(); ++day) graph->drawLine(days[day - 1], days[day], line);
    return graph;
}

}  // namespace

// The number of points so far serves as the index of the day, so the first day stands on the
// vertical axis and the last one short of the right end. In an area of 300 by 200, the third of
// five days with 80 percent is at 50 + 250 * 0.4 = 150 and 30 + 170 * 0.8 = 166. An empty list
// never reaches the division.
std::vector<Point> ParentsControlV2::getGraphPoints(const std::vector<ProgressGraphSchema>& days, Size area) {
    std::vector<Point> points;
    for (const ProgressGraphSchema& day : days) {
        const float along = float(points.size()) / float(days.size()), up = float(day.accuracyPercentage) / 100;
        points.push_back(origin + Point{(area.width - origin.x) * along, (area.height - origin.y) * up});
    }
    return points;
}

Node* ParentsControlV2::createChildPerformanceGraph() {
    constexpr int front = 100;
    Sprite* frame = Utilities::createSprite("common/chrome/parents_section/parents_graph_blue.png");
    Sprite* area = Utilities::createSprite("common/chrome/parents_section/parents_graph_white.png");
    const Size size = frame->contentSize();
    div* panel = div::create(size);
    panel->addChildInCenter(frame);
    panel->addChildInCenter(area);
    // The drawing keeps to nine tenths of the white picture. Its order of 10 puts it above both
    // pictures, and the captions at 100 stay above the line.
    panel->add(drawGraph(area->contentSize() * 0.9f), 10);

    Label* title = WhLabel::createTitleLabel("PERFORMANCE", 20);
    title->setColor(Utilities::parseHexColor(DeepSky));
    title->setPosition(size.width / 2, size.height - 0.6f * title->contentSize().height);
    panel->add(title, front);
    div* across = createLabelWithArrow("date", DeepSky, 10);
    across->setPosition(size.width / 2, across->contentSize().height);
    panel->add(across, front);
    div* upwards = createLabelWithArrow("percentage of accuracy", DeepSky, 10);
    upwards->setRotation(-90);
    upwards->setPosition(12, size.height / 2);
    panel->add(upwards, front);

    // As wide as the tab widget, 420 - 63. The extra 10 in height leave 5 above and 5 below the
    // centred panel.
    div* graph = div::create({357, size.height + 10});
    graph->setColor(Utilities::parseHexColor("81FFFE"));
    graph->addChildInCenter(panel);
    return graph;
}

}  // namespace WhApp::Controls
