// Free play with a Christmas tree. The child picks one of four, hangs it with as many balls, candies and socks as
// they like from a board with tabs, and chooses the star for its top. It has no end.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class ChristmasTreeDecorationQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;

private:
    struct Tab;
    static const std::array<Tab, 4> Tabs;

    void createTreeOptions();
    void onTreeSelected(Sprite* tree);
    void loadDecorationScene();
    void populateTabContents(const Tab& tab);
    GridSchema optionsGrid(float cellShare) const;
    void populateObjectOptions(const Tab& tab);
    void populateStarOptions(const Tab& tab);
    void onStarOptionClicked(std::string_view star);

    std::vector<Sprite*> treeOptions_;
    Sprite *selectedTree_ = nullptr, *treeTopStar_ = nullptr;
    Node* decorations_ = nullptr;  // what the open tab offers
};

}  // namespace WhApp::Quiz
