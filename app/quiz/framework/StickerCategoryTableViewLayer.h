// The sticker page: a row of cards to scroll through, one for each set of stickers, the earned ones
// with their picture and the others behind a lock.
#pragma once

#include "common/BaseLayer.h"
#include "quiz/framework/StickerSchema.h"

#include <vector>

namespace WhApp::Quiz {

class StickerCategoryTableViewLayer : public BaseLayer, public TableView::Cells {
public:
    static constexpr int Tag = 10006;

    bool init() override;
    void show(Node* parent);
    static void hide();
    void render(StickerDataSchema stickerSets);
    std::vector<Sprite*> getStickers(const StickerSetSchema& set) const;
    Sprite* populateStickers(const StickerSetSchema& set, const Node* frame) const;

    int numberOfCellsInTableView(TableView* table) override;
    Size tableCellSizeForIndex(TableView* table, int index) override;
    Node* tableCellAtIndex(TableView* table, int index) override;

private:
    StickerDataSchema stickerSets_;
};

}  // namespace WhApp::Quiz
