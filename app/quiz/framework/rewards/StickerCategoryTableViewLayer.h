// The sticker page: a row of cards to scroll through, one for each set of stickers, the earned ones
// with their picture and the others behind a lock.
#pragma once

#include "common/BaseLayer.h"
#include "quiz/framework/rewards/StickerSchema.h"

#include <vector>

namespace WhApp::Quiz {

class StickerCategoryTableViewLayer : public BaseLayer, public TableView::Cells {
public:
    static constexpr int SceneTag = 10006;

    void show(Node* parent);
    static void hide();
    void render(StickerDataSchema stickerSets);
    static std::vector<Sprite*> getStickers(const StickerSetSchema& set);  // the earned ones first

    int numberOfCellsInTableView(TableView* table) override;
    Size tableCellSizeForIndex(TableView* table, int index) override;
    Node* tableCellAtIndex(TableView* table, int index) override;

private:
    static Sprite* createTile(const StickerSchema& sticker);
    static Node* populateStickers(const StickerSetSchema& set, float height);

    StickerDataSchema stickerSets_;
};

}  // namespace WhApp::Quiz
