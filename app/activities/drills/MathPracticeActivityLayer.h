// A sum stands on a row of cards, and the child taps its answer among three. After ten sums a scoreboard tells how
// many were right at the first try, and a new run begins. The page's "params_operationType" names the kind of sum.
#pragma once

#include "activities/drills/DrillLayer.h"
#include "activities/drills/MathPracticeDataManager.h"

namespace WhApp::ActivityCommon {

struct MathPracticeOptionItemData {
    std::string itemName;
    bool isRight = false, isAnswered = false;
};

class MathPracticeActivityLayer : public DrillLayer {
public:
    explicit MathPracticeActivityLayer(const Url& uri);

private:
    struct Card {
        div* box = nullptr;
        Sprite* background = nullptr;
        Label* label = nullptr;
    };

    void loadView() override;
    void populatePlaceholdersItems();
    Card createPlaceholderItem(std::string_view image, Color3 color, std::string_view text, std::string_view selector,
                               Point at);

    void loadNextGameLevel();
    void loadGameObject(const MathPracticeGameObject& item);
    static void resetOptionNodeState(const Card& card, const std::string& text, Color3 color);
    static void resetSolutionNodeState(const Card& card, const MathPracticeGameObject& item, const std::string& text);

    void processSolutionItem(const Card& card);
    void hideAllQuizItems();

    MathPracticeDataManager dataManager;
    std::vector<Card> equationItems, solutionItems;
    bool isAsking = false;
};

}  // namespace WhApp::ActivityCommon
