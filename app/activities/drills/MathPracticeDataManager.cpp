/*
 * Draws all questions of a run up front and hands them out one at a time. initialize() picks a
 * populate method by the operation's name, each one feeds addItem(), and getNextGameObject() then
 * walks the list. First answers are kept by question name, and after a multiplication run
 * updateIQLevel() turns them into a gain on the stored level. That level decides how many table
 * facts a later run can draw from.
 */
#include "activities/drills/MathPracticeDataManager.h"

#include "common/AppManager.h"
#include "common/Utilities.h"
#include "storage/DataStore.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr unsigned EasyItems = 10, DifficultItems = 16;
constexpr int FirstTable = 2, LastTable = 9, FactorSumAtLevelZero = 6;
constexpr float GainOfAPerfectRun = 0.3f;
constexpr float HighestLevel = 1000;  // beyond any child; a damaged store must not ask for endless tables

// A number from 3 to 9, and how far another one of those lies from it.
std::pair<int, int> drawNumberAndDistance() {
    const std::vector<int> two = Utilities::getNRandomNumbersV1(2, 3, 10);
    return {two[0], std::abs(two[1] - two[0])};
}

// No answer is below 3, so no option is below 1.
std::vector<int> optionsAround(int answer) {
    // The answer overwrites one of three different near misses, so the options stay distinct. For
    // 7 the list starts as 8, 5, 10, and with slot 1 drawn it becomes 8, 7, 10.
    std::vector<int> options{answer + 1, answer - 2, answer + 3};
    options[randomBelow(int(options.size()))] = answer;
    return options;
}

float storedLevel() {
    DataStore* store = AppManager::userSettings();
    const std::string text = store->getKey(MathPracticeDataManager::MultiplicationIQKey);
    if (text.empty()) store->setKey(MathPracticeDataManager::MultiplicationIQKey, "0.0");
    const float level = std::strtof(text.c_str(), nullptr);
    // strtof also reads "nan" and "inf", and either would spoil the sums made with the level.
    return std::isfinite(level) ? level : 0;
}

}  // namespace

MathPracticeDataManager::MathPracticeDataManager(std::string_view complexity, std::string_view operationType)
    : operationType(operationType), maxItems(complexity == COMPLEXITY_DIFFICULT ? DifficultItems : EasyItems) {}

// --- the questions

void MathPracticeDataManager::initialize() {
    if (operationType == Addition) populateAdditionDrillDataSet();
    if (operationType == Subtraction) populateSubtractionDrillDataSet();
    if (operationType == Multiplication) populateMultiplicationDrillDataSet();
}

void MathPracticeDataManager::populateAdditionDrillDataSet() {
    while (items.size() < maxItems) {
        const auto [number, distance] = drawNumberAndDistance();
        const int sum = number + distance;
        addItem(std::max(number, distance), std::min(number, distance), sum, optionsAround(sum));
    }
}

void MathPracticeDataManager::populateSubtractionDrillDataSet() {
    while (items.size() < maxItems) {
        const auto [number, distance] = drawNumberAndDistance();
        addItem(number + distance, distance, number, optionsAround(number));
    }
}

// Some of the facts that the level allows, in the order of the tables. The options are neighbours in the same table.
void MathPracticeDataManager::populateMultiplicationDrillDataSet() {
    // At level 0 table and factor add up to 6 at most: 4 facts for table 2, then 3, 2 and 1, ten
    // in all. Each whole level lets in one more factor per table.
    const int highestSum = int(getIQLevel()) + FactorSumAtLevelZero;
    std::vector<std::pair<int, int>> facts;
    for (int table = FirstTable; table <= LastTable; ++table)
        for (int factor = 1; table + factor <= highestSum; ++factor) facts.emplace_back(table, factor);

    std::vector<int> chosen = Utilities::getNRandomNumbersV1(maxItems, 0, unsigned(facts.size()));
    std::ranges::sort(chosen);
    for (int index : chosen) {
        const auto [table, factor] = facts[index];
        // With factor 1 the middle moves up to twice the table, or else 0 would be an option: 7 x
        // 1 offers 7, 14, 21, and 7 x 4 offers 21, 28, 35.
        const int middle = table * std::max(factor, 2);
        addItem(table, factor, table * factor, {middle - table, middle, middle + table});
    }
}

void MathPracticeDataManager::addItem(int first, int second, int answer, std::vector<int> options) {
    MathPracticeGameObject item{.name = Utilities::format("object_{0}", std::to_string(items.size() + 1)),
                                .answer = Utilities::itos(answer),
                                .firstOperand = Utilities::itos(first),
                                .secondOperand = Utilities::itos(second)};
    std::ranges::shuffle(options, rng());
    for (int option : options) item.options.push_back(Utilities::itos(option));
    items.push_back(std::move(item));
}

const MathPracticeGameObject* MathPracticeDataManager::getNextGameObject() {
    // The pointer leads into items, so it holds only while no more questions are added.
    return nextItem_ < items.size() ? &items[nextItem_++] : nullptr;
}

std::string MathPracticeDataManager::getOperationSymbol() const {
    if (operationType == Addition) return "+";
    if (operationType == Subtraction) return "-";
    return operationType == Multiplication ? "x" : "#";
}

// --- the results

int MathPracticeDataManager::getCorrectAttempts() const {
    return int(std::ranges::count_if(attempts, [](const auto& attempt) { return attempt.second; }));
}

unsigned MathPracticeDataManager::getIQLevel() {
    // Rounds to the nearest whole level: a stored 0.3 counts as 0, and 0.6 as 1.
    return unsigned(std::lround(std::clamp(storedLevel(), 0.f, HighestLevel)));
}

void MathPracticeDataManager::updateIQLevel() {
    if (operationType != Multiplication) return;
    // The divisor is the length of the run, not the number of answers given: 8 right out of 10
    // adds 0.24. A second call for the same run would add the gain again.
    const float level = float(getCorrectAttempts()) / float(maxItems) * GainOfAPerfectRun + storedLevel();
    AppManager::userSettings()->setKey(MultiplicationIQKey, Utilities::ftos(level));
}

}  // namespace WhApp::ActivityCommon
