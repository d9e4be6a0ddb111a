// The child dresses a queen. A board has a tab for each kind of thing that she wears, and each tab a list of eighteen
// choices. There is no goal and no end. The queen and all she can wear are records of the catalogue.
#pragma once

#include "activities/kit/OwnPageActivityLayer.h"

namespace WhApp::ActivityCommon {

class QueenMakeupActivityLayer : public OwnPageActivityLayer {
public:
    explicit QueenMakeupActivityLayer(const Url& uri);

private:
    struct Kind;
    static const std::array<Kind, 6> Kinds;  // in the order of their tabs, from the bottom

    void loadView() override;
    void createBoard();
    void createTabs(div* column, div* options);
    void populateOptions(const Kind& kind, div* options);
    void wear(const std::string& objectId);
    void navigateBackCallback() override { navigateToHome(); }
};

}  // namespace WhApp::ActivityCommon
