// The queen's hair and jewels on two mannequins, her dresses and shoes in a wardrobe, and her crowns on a pillow.
#include "activities/queen/QueenDressingLayer.h"

namespace WhApp::ActivityCommon {

namespace {

// The jewel tool's colour rules the hair on this page as well.
constexpr DressingSettings Jewels{.page = QueenPage::Jewel,
                                  .file = "queen_jewel_page.json",
                                  .background = "screen4/bg.png",
                                  .audioId = "queen_choose_jewels",
                                  .toolId = "jewel"};
// The wider gap goes with the small figure, which this page alone asks for. The dress tool's
// colour also selects the shoes.
constexpr DressingSettings Dresses{.page = QueenPage::Dress,
                                   .file = "queen_dress_page.json",
                                   .background = "screen6/bg.png",
                                   .audioId = "queen_choose_dress",
                                   .toolId = "dress",
                                   .queenGap = 100};
constexpr DressingSettings Crowns{.page = QueenPage::Crown,
                                  .file = "queen_crown_page.json",
                                  .background = "screen7/bg.png",
                                  .audioId = "queen_choose_crown",
                                  .toolId = "crown"};

constexpr float TableShare = 0.9f;  // of the mirror's width

// A table with one option at a time between two arrows, under the swatches.
class QueenTableLayer : public QueenDressingLayer {
protected:
    using QueenDressingLayer::QueenDressingLayer;

    // On top of what stands on the table so far.
    div* addOptionRow(div* tableDiv, std::string_view back, std::string_view next, const std::string& toolId) {
        // Measured from the middle of the row's ends, so the arrows sit at its edges and 50 below
        // its middle.
        constexpr Point ArrowInset{0, -50};
        const Size size{tableDiv->contentSize().width, tableDiv->contentSize().height / 2};
        div* optionRowDiv = div::create(size);
        tableDiv->addChildToBottom(optionRowDiv);
        addArrows(optionRowDiv, back, next, ArrowInset, toolId);
        optionRowDiv->addChildInCenter(optionHolderDiv = div::create(size));
        // The swatches are made once: on these pages the current tool never changes, and a new
        // colour alters the options, not the choice of colours.
        addSwatchStrip(tableDiv)->addChildInCenter(createRow(createSwatches(), SwatchGap));
        return optionRowDiv;
    }

    // Set by addOptionRow, which creteTableLayout must therefore call before the first loadOption.
    div* optionHolderDiv = nullptr;
};

class QueenCrownPageLayer : public QueenTableLayer {
public:
    QueenCrownPageLayer() : QueenTableLayer(Crowns) {}

private:
    void creteTableLayout() override {
        // The order builds the stack from below: the table, the pillow on it, and then the row
        // with the crown.
        div* tableDiv = addTable(TableShare);
        tableDiv->addChildToBottom(Utilities::createSprite(asset("screen7/table.png")));
        tableDiv->addChildToBottom(Utilities::createSprite(asset("screen7/pillow.png")));
        addOptionRow(tableDiv, "screen7/back.png", "screen7/next.png", "crown");
    }

    void loadOption() override {
        // The holder is reset as well as emptied because its child is placed against an edge. The
        // make-up page, which centres its option, just empties its holder.
        optionHolderDiv->reset();
        optionHolderDiv->removeChildren();
        if (const OptionSchema* crown = shownOptionOf("crown"))
            optionHolderDiv->addChildToBottom(createOption(Utilities::createSprite(crown->imageUri), *crown));
    }
};

// Shows a jewel and a hairstyle side by side, each on its own mannequin. Both follow the same
// optionIndex, so one touch of an arrow changes the two together.
class QueenJewelPageLayer : public QueenTableLayer {
public:
    QueenJewelPageLayer() : QueenTableLayer(Jewels) {}

private:
    static constexpr int TableZ = 100;
    static constexpr float RowDrop = 5, MannequinInset = 35;

    void creteTableLayout() override {
        div* tableDiv = addTable(TableShare);
        Sprite* table = Utilities::createSprite(asset("screen5/table.png"));
        tableDiv->addChildToBottom(table);
        // The row is added after the table, so the table needs a high z to stay in front of it.
        table->setZ(TableZ);
        // The arrows count the hairstyles. With four of these and three jewels, index 3 shows a
        // hairstyle alone, and the next touch brings both back at index 0.
        displace(addOptionRow(tableDiv, "screen5/back.png", "screen5/forward.png", "hair"), {0, -RowDrop});
    }

    void loadOption() override {
        optionHolderDiv->reset();
        optionHolderDiv->removeChildren();
        // Set again after every reset and before the mannequins are added.
        optionHolderDiv->setPadding(0, MannequinInset, 0, MannequinInset);
        if (const OptionSchema* jewel = shownOptionOf("jewel"))
            optionHolderDiv->addChildToLeft(createMannequin(*jewel));
        if (const OptionSchema* hair = shownOptionOf("hair")) optionHolderDiv->addChildToRight(createMannequin(*hair));
    }

    // The option's picture becomes a child of the mannequin, at the place meant for it there, and
    // the whole mannequin is the button. A touch then puts the option on the queen with its other
    // pictures and places.
    div* createMannequin(const OptionSchema& option) {
        Sprite* mannequin = Utilities::createSprite(asset("screen5/manequin.png"));
        addPicture(mannequin, option.mimageUri, {option.mx, option.my});
        return createOption(mannequin, option);
    }
};

// Lays out all dresses and shoes of the active colour at once, so this page has no arrows and does
// not use optionIndex.
class QueenDressPageLayer : public QueenDressingLayer {
public:
    QueenDressPageLayer() : QueenDressingLayer(Dresses) {}

private:
    static constexpr float DresserDrop = 20, ShoesRaise = 50, DressesRaise = 10, ColorsDrop = 40;
    static constexpr float InnerShare = 0.8f, ShelfShare = 0.15f, RailShare = 0.5f;  // of the dresser
    static constexpr float DressGap = 6, ShoeGap = 46;

    void creteTableLayout() override {
        div* dresserDiv = addTable(TableShare);
        displace(dresserDiv, {0, -DresserDrop});
        // The shelves are measured from the picture of the dresser, not from the table div around
        // it. A dresser of 400 by 500 gives a shoe shelf and a colour shelf of 320 by 75 and a
        // dress rail of 320 by 250.
        const auto [width, height] = addPictureInCenter(dresserDiv, asset("screen6/dresser.png"))->contentSize();
        const Size shelf{InnerShare * width, ShelfShare * height};
        dresserDiv->addChildToBottom(shoeRowDiv = div::create(shelf));
        displace(shoeRowDiv, {0, ShoesRaise});
        dresserDiv->addChildInCenter(dressRowDiv = div::create({shelf.width, RailShare * height}));
        displace(dressRowDiv, {0, DressesRaise});
        // No member keeps this holder, since its swatches are not filled in again.
        div* colorHolderDiv = div::create(shelf);
        dresserDiv->addChildToTop(colorHolderDiv);
        displace(colorHolderDiv, {0, -ColorsDrop});
        colorHolderDiv->addChildInCenter(createRow(createSwatches(), SwatchGap));
    }

    // Runs on opening and after each change of colour, and refills both rows so that dresses and
    // shoes keep matching.
    void loadOption() override {
        fill(dressRowDiv, "dress", DressGap);
        fill(shoeRowDiv, "shoe", ShoeGap);
    }

    void fill(div* row, const std::string& toolId, float gap) {
        row->reset();
        row->removeChildren();
        // The margin has to be in place before the options are added. They keep the order of the
        // file; a colour without a group leaves the row empty.
        row->setItemMargin(gap, 0);
        for (const OptionSchema& option : optionsOf(toolId))
            row->addChildToLeft(createOption(Utilities::createSprite(option.mimageUri), option));
    }

    div *dressRowDiv = nullptr, *shoeRowDiv = nullptr;
};

// Each row ties one layer class to its page's name in QueenPages, under which the manager asks for
// the page.
const QueenPageRow<QueenJewelPageLayer> jewelRow{Jewels.page};
const QueenPageRow<QueenDressPageLayer> dressRow{Dresses.page};
const QueenPageRow<QueenCrownPageLayer> crownRow{Crowns.page};

}  // namespace

}  // namespace WhApp::ActivityCommon
