// A sum stands on a row of cards, and the child taps its answer among three. After ten sums a scoreboard tells how
// many were right at the first try, and a new run begins. The page's "params_operationType" names the kind of sum.
#pragma once

#include "activities/drills/DrillLayer.h"
#include "activities/drills/MathPracticeDataManager.h"

namespace WhApp::ActivityCommon {

class MathPracticeActivityLayer : public DrillLayer {
public:
    explicit MathPracticeActivityLayer(const Url& uri);

private:
    struct Card {
        div* box = nullptr;
        Sprite* background = nullptr;
        Label* label = nullptr;
        bool isAnswered = false;
    };

    void loadView() override;
    void populatePlaceholdersItems();
    Card createPlaceholderItem(std::string_view image, Color3 color, std::string_view text, std::string_view selector,
                               Point at);

    void loadNextGameLevel();
    void loadGameObject(const MathPracticeGameObject& item);
    static void resetOptionNodeState(const Card& card, const std::string& text, Color3 color);

    void processSolutionItem(Card& card);
    void hideAllQuizItems();

    MathPracticeDataManager dataManager;
    std::vector<Card> equationItems, solutionItems;
    const MathPracticeGameObject* currentSum = nullptr;
    unsigned sumCount = 0;  // asked so far
    bool isAsking = false;
};

}  // namespace WhApp::ActivityCommon
