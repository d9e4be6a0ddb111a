/*
 * Counts first attempts by question and draws the two totals as a panel. The member `build` takes
 * its counts from `attempts_` and hands them to the static one, which also serves callers with
 * counts of their own. Both return a panel that has no parent yet.
 */
#include "activities/framework/ScoreboardType1.h"

#include "common/Utilities.h"
#include "controls/dialogs/WhLabel.h"
#include "controls/ui/div.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr std::string_view panelImage = "activities/math_practice/scoreboard_bg.png";
constexpr std::string_view rowImage = "activities/math_practice/scoreboard_label_bg.png";
constexpr std::string_view font = "fonts/poppins-semibold.ttf";
constexpr float FontSize = 25, Padding = 5, RowGap = 4;

div* createRow(std::string_view title, int count, std::string_view hexColor, float sidePadding) {
    Sprite* plate = Utilities::createSprite(rowImage);
    plate->setColor(Utilities::parseHexColor(hexColor));
    div* row = div::create(plate->contentSize());
    row->setPadding(Padding, sidePadding, Padding, sidePadding);
    // The plate goes in before the labels, so that they lie over it. Only the plate is tinted.
    row->addChildInCenter(plate);
    row->addChildToLeft(WhLabel::createLabel(title, font, FontSize));
    row->addChildToRight(WhLabel::createLabel(Utilities::itos(count), font, FontSize));
    return row;
}

}  // namespace

ScoreboardType1* ScoreboardType1::create() {
    return make<ScoreboardType1>();
}

int ScoreboardType1::getCorrectAttempts() const {
    return int(std::ranges::count_if(attempts_, [](const auto& attempt) { return attempt.second; }));
}

int ScoreboardType1::getIncorrectAttempts() const {
    // The map holds one entry for a question, however often it was tried: with right, wrong, right
    // for three questions this gives 3 - 2 = 1.
    return int(attempts_.size()) - getCorrectAttempts();
}

Node* ScoreboardType1::build() const {
    return build(getCorrectAttempts(), getIncorrectAttempts());
}

Node* ScoreboardType1::build(int correct, int incorrect, std::optional<Color3> boardColor) {
    // The panel has the size of the board's picture even when no colour is given and the board
    // itself is left out.
    div* panel = div::create(Utilities::getSpriteDimensions(panelImage));
    if (boardColor) {
        Sprite* board = Utilities::createSprite(panelImage);
        board->setColor(*boardColor);
        panel->setBackground(board);
    }
    panel->setPadding(Padding);
    panel->setItemMargin(0, RowGap);
    panel->addChildToTop(createRow("Correct", correct, "8EEF0F", 12.5f));
    panel->addChildToTop(createRow("Incorrect", incorrect, "FF0820", 10));
    return panel;
}

}  // namespace WhApp::ActivityCommon
