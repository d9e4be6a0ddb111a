/*
 * Runs one page of the colouring book, from reading the picture's entry to turning to its
 * neighbour. Two images carry the state: one stays as it was on opening, and the other is a copy
 * that the fills write into. The picture entry and both images have to be there before the layout
 * is built, because the art board shows the working copy at once. A tap goes through the fill,
 * which also decides whether the picture is finished and the next page is due.
 */
#include "activities/colouring_book/ColoringActivityLayer.h"

#include "common/Navigator.h"
#include "kit/Filling.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr FramedPageSettings Page{.name = "ColoringActivityLayer",
                                  .folder = ColouringBook::Folder,
                                  .context = "coloring_activity",
                                  .startEvent = "ColoringActivityLayerStart"};
const GameRow<ColoringActivityLayer> row{Page.name};

constexpr const char* ImageList = "json/activities/coloring_activity/coloring_images.json";
constexpr const char* ColorList = "json/activities/coloring_activity/color_list.json";
constexpr const char* SelectionPage = "appprotocol://page?id=ActivityPage&name=ColoringSelectionActivityLayer";

// The two menus and the art board together take the whole width: 0.17 + 0.66 + 0.17 = 1. Widening
// one means narrowing another.
constexpr float MenuShare = 0.17f, ArtShare = 0.66f;  // of the screen's width
constexpr float MenuPadding = 10, ToolGap = 5;
constexpr float ListShare = 0.94f, PencilGap = 1.5f;
constexpr float TurnRowShare = 0.7f, TurnRowHeight = 40;
constexpr int PictureZ = 100;
constexpr float AdmiringSeconds = 3;

// Gives a new image with its own pixels, four bytes for each. The width is cast to size_t before
// the multiplication so that the product isn't worked out in int.
Image* copyOf(const Image* image) {
    const std::uint8_t* pixels = image->data();
    return Image::fromPixels(image->width(), image->height(),
                             {pixels, pixels + std::size_t(image->width()) * image->height() * 4});
}

}  // namespace

ColoringActivityLayer::ColoringActivityLayer(const Url& uri) : FramedPageLayer(Page, uri) {}

// An id that the book doesn't have opens its first picture.
bool ColoringActivityLayer::getPageData() {
    // An empty list has to be turned away here, because front() below needs at least one entry.
    const std::vector<ImageObjectSchema> imageList = ColouringBook::readImages(ImageList);
    if (imageList.empty()) return false;
    const auto wanted = std::ranges::find(imageList, uri.getParam("imageId"), &ImageObjectSchema::id);
    currentImage = wanted == imageList.end() ? imageList.front() : *wanted;
    // openedPicture is kept unchanged for clearColoringSprite, so fillRegion must get the copy.
    // Were both refs to share one image, the first fill would spoil what the reload button goes
    // back to.
    openedPicture = savedPictures.getImageData(currentImage.imageUri);
    if (openedPicture) picture = copyOf(openedPicture);
    return bool(picture);
}

// --- the screen

void ColoringActivityLayer::loadView() {
    // getPageData comes first because LoadArtBoard, deep in the layout, already needs currentImage
    // and picture.
    if (!getPageData()) return giveUp(filled("{0} has no picture to colour", ImageList));
    if (PencilList::read(ColorList).empty()) return giveUp(filled("{0} has no pencils", ColorList));
    loadBg(asset("tracing_background.png"));
    cretePageLayout();
    // colouringSprite is null until cretePageLayout has run, so the listener can't be set any
    // earlier.
    onFill(colouringSprite, [this](Point at) { fillAt(at); });
    keepSafe(this, [this] {
        // A page that was merely looked at writes nothing. The flag stays set after a reload, so a
        // picture that was filled and then cleared is saved in its cleared state.
        if (pictureTouched) savedPictures.saveImageToDisk(currentImage.imageUri, picture);
    });
    playSound("colouring_book_question");
}

// On a footer 1000 wide this makes menus of 170 and an art board of 660. LoadRightMenu comes
// before createNavigationMenu, as it sets the padding of the div they share.
void ColoringActivityLayer::cretePageLayout() {
    const auto [width, height] = footerDiv->contentSize();
    div* leftMenuDiv = div::create({MenuShare * width, height});
    div* rightMenuDiv = div::create({MenuShare * width, height});
    div* artDiv = div::create({ArtShare * width, height});
    footerDiv->addChildToLeft(leftMenuDiv);
    footerDiv->addChildToRight(rightMenuDiv);
    footerDiv->addChildInCenter(artDiv);
    LoadLeftMenu(leftMenuDiv);
    LoadRightMenu(rightMenuDiv);
    createNavigationMenu(rightMenuDiv);
    LoadArtBoard(artDiv);
}

div* ColoringActivityLayer::createTool(std::string_view image, std::function<void()> clicked) {
    return createButton(Utilities::createSprite(asset(image)), std::move(clicked));
}

void ColoringActivityLayer::LoadLeftMenu(div* leftMenuDiv) {
    leftMenuDiv->setPadding(MenuPadding);
    leftMenuDiv->addChildToTop(createTool("tracing_menu_icon.png", [] { Navigator::navigateToUri(SelectionPage); }));
    div* reload = createTool("tracing_reload_icon.png", [this] { clearColoringSprite(); });
    // The eraser is a white pencil without a pencil's node, so rubbing out takes the same way
    // through fillAt as colouring does.
    div* eraser = createTool("tracing_eraser.png", [this] { pencils.takeUp(nullptr, Color3::White); });
    // Both tools start in the centre and are moved apart by half their own height plus ToolGap. A
    // tool 60 high moves by 35, which leaves 10 between two of that size.
    for (const auto& [tool, side] : {std::pair{reload, 1.f}, {eraser, -1.f}}) {
        leftMenuDiv->addChildInCenter(tool);
        displace(tool, {0, side * (tool->contentSize().height / 2 + ToolGap)});
    }
}

void ColoringActivityLayer::LoadRightMenu(div* rightMenuDiv) {
    Sprite* box = Utilities::createSprite(asset("tracing_colour_box.png"));
    div* colourBoxDiv = div::create(box->contentSize());
    colourBoxDiv->addChildInCenter(box);
    rightMenuDiv->setPadding(MenuPadding);
    rightMenuDiv->addChildToTop(colourBoxDiv);
    colourBoxDiv->addChildInCenter(
        pencils.create(PencilList::read(ColorList), box->contentSize() * ListShare, PencilGap));
}

void ColoringActivityLayer::createNavigationMenu(div* rightMenuDiv) {
    // The ids are read from currentImage when the button is clicked, not when it is made.
    div* forward = createTool("tracing_forward_button.png", [this] { turnTo(currentImage.nextId); });
    div* backward = createTool("tracing_backward_button.png", [this] { turnTo(currentImage.prevId); });
    const float sideBySide = forward->contentSize().width + backward->contentSize().width;
    // The row never gets narrower than its two buttons, or they would overlap. In a menu 170 wide
    // the share gives 119, so two buttons of 70 make it 140.
    div* turnRow = div::create({std::max(TurnRowShare * rightMenuDiv->contentSize().width, sideBySide), TurnRowHeight});
    turnRow->addChildToRight(forward);
    turnRow->addChildToLeft(backward);
    rightMenuDiv->addChildToBottom(turnRow);
    displace(turnRow, {0, -MenuPadding});
}

void ColoringActivityLayer::LoadArtBoard(div* artDiv) {
    Sprite* board = addPictureInCenter(artDiv, asset("tracing_artboard.png"));
    // A board wider than its div is shrunk, and a smaller one is left alone: 660 for a board of
    // 1000 gives 0.66, while one of 500 stays at 1. The picture takes the same scale and so keeps
    // to its place on the board.
    const float artScale = std::min(1.f, artDiv->contentSize().width / board->contentSize().width);
    board->setScale(artScale);
    // The sprite starts without an image. loadColoringImage gives it one, here and again after a
    // reload.
    colouringSprite = addPictureInCenter(artDiv, {}, PictureZ, "colouringSprite");
    colouringSprite->setScale(artScale);
    loadColoringImage();
}

// The saved one may have been coloured in a window of another size.
void ColoringActivityLayer::loadColoringImage() {
    colouringSprite->setTexture(Texture::fromImage(picture));
    colouringSprite->setContentSize(sizeOf(currentImage.imageUri));
}

// --- touches

void ColoringActivityLayer::fillAt(Point world) {
    pictureTouched = true;
    const bool wasWhite = fillRegion(picture, colouringSprite, world, pencils.color());
    // Giving a coloured region another colour changes the picture but brings it no nearer to its
    // end.
    if (!wasWhite) return;
    ++filledCount;  // of this visit; an earlier one may have coloured the rest
    // Either test can finish the picture. With 12 regions the twelfth white fill does it; if 5
    // were coloured at an earlier visit, the count stops at 7 and the lack of any white decides.
    if (filledCount != currentImage.totalEmptyBuckets && whiteShare(picture) > 0) return;

    // Without this, a tap during the three seconds could finish the picture again and set off a
    // second page turn.
    colouringSprite->removeListeners();
    playSound("effect_clap");
    after(AdmiringSeconds, [this] { turnTo(currentImage.nextId); });
}

// Back to the picture as it was when the page was opened.
void ColoringActivityLayer::clearColoringSprite() {
    // A fresh copy is taken here too, so that later fills leave openedPicture alone and the button
    // works again and again.
    picture = copyOf(openedPicture);
    loadColoringImage();
}

// --- leaving

void ColoringActivityLayer::turnTo(const std::string& imageId) {
    // An id that is missing from the list still leads to a picture, since getPageData then falls
    // back to the first.
    navigateNext(ColouringBook::uriOfPicture(imageId));
}

}  // namespace WhApp::ActivityCommon
