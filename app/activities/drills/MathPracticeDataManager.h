// The questions of one run of the maths drill, how they were first answered, and the stored level that widens the
// times tables as the child gets them right.
#pragma once

#include "common/WhApp.h"

namespace WhApp::ActivityCommon {

struct MathPracticeGameObject {
    std::string name;  // "object_1", "object_2" ...
    std::string answer, firstOperand, secondOperand;
    std::vector<std::string> options;  // the answer among them
};

class MathPracticeDataManager {
public:
    static constexpr std::string_view MultiplicationIQKey = "MathPracticeDataManager_MultiplicationIQKey";
    static constexpr std::string_view COMPLEXITY_EASY = "EASY", COMPLEXITY_DIFFICULT = "DIFFICULT";
    static constexpr std::string_view Addition = "addition", Subtraction = "subtraction",
                                      Multiplication = "multiplication";
    static constexpr unsigned optionCount = 3;

    MathPracticeDataManager(std::string_view complexity, std::string_view operationType);

    void initialize();                                  // an unknown operation has no questions
    const MathPracticeGameObject* getNextGameObject();  // null after the last
    const std::string& getOperationType() const { return operationType; }
    std::string getOperationSymbol() const;
    unsigned getMaxItems() const { return maxItems; }

    void recordAttempt(const std::string& name, bool isRight) { attempts.try_emplace(name, isRight); }
    int getCorrectAttempts() const;
    int getIncorrectAttempts() const { return int(attempts.size()) - getCorrectAttempts(); }

    static unsigned getIQLevel();
    void updateIQLevel();  // at the end of a run

private:
    void populateAdditionDrillDataSet();
    void populateSubtractionDrillDataSet();
    void populateMultiplicationDrillDataSet();
    void addItem(int first, int second, int answer, std::vector<int> options);

    const std::string operationType;
    const unsigned maxItems;
    std::vector<MathPracticeGameObject> items;
    std::size_t nextItem_ = 0;
    std::map<std::string, bool> attempts;
};

}  // namespace WhApp::ActivityCommon
