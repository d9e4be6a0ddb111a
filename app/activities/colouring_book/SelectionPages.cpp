/*
 * Builds a scrolling grid of thumbnails for two pages that differ in where their choices come
 * from. The shared layer asks the derived page for a list of images with an action for each, then
 * lays them out in lines of three. An empty list ends the page, and the derived page has by then
 * logged the reason. The folder handed to the constructor decides which saved versions the
 * thumbnails come from.
 */
#include "activities/colouring_book/SelectionPages.h"

#include "activities/kit/Lists.h"
#include "common/Navigator.h"
#include "controls/dialogs/WhButton.h"
#include "schema/ColorTheObjectSchema.h"
#include "services/DataController.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr FramedPageSettings PicturesPage{.name = "ColoringSelectionActivityLayer",
                                          .folder = ColouringBook::Folder,
                                          .context = "coloring_selection_activity",
                                          .startEvent = "ColoringSelectionActivityLayerStart"};
// Both pages report under one context and are told apart by their start events.
constexpr FramedPageSettings LettersPage{.name = "ColorBookSelectionLayer",
                                         .folder = "common/scenes/scene228/",
                                         .context = PicturesPage.context,
                                         .startEvent = "ColorBookSelectionLayerStart"};
const GameRow<ColoringSelectionActivityLayer> picturesRow{PicturesPage.name};
const GameRow<ColorBookSelectionLayer> lettersRow{LettersPage.name};

// This isn't the list that ColoringActivityLayer reads. An id that stands here but not in that one
// opens the first picture there.
constexpr const char* PictureList = "json/activities/coloring_activity/coloring_images_list.json";
constexpr const char* LetterList = "json/quiz/ColorTheObjectsAlphabetsQuiz.json";
// The outer braces belong to the value of q1; {0} is the place for the set's index.
constexpr std::string_view LetterUri =
    "appprotocol://page?id=PlayGroundPage&q1={id=ColorTheObjectsAlphabetsQuiz,set={0},loadFromUrl=true}";

constexpr std::string_view SmallArtboard = "tracing_small_artboard.png";
constexpr std::size_t Columns = 3;
constexpr float Gap = 10, ListShare = 0.9f, PictureScale = 0.35f;

}  // namespace

PictureGridLayer::PictureGridLayer(const FramedPageSettings& page, const Url& uri, std::string_view localFolderName)
    : FramedPageLayer(page, uri), savedPictures(localFolderName) {}

// getPageData is virtual, so it is called from here and not from the constructor, where the
// derived page wouldn't exist yet.
void PictureGridLayer::loadView() {
    loadBg(asset("tracing_background.png"));
    const std::vector<Choice> choices = getPageData();
    if (choices.empty()) return giveUp({});  // the log has told
    loadImages(choices);
    playSound("colouring_book_choose");
}

void PictureGridLayer::loadImages(const std::vector<Choice>& choices) {
    const Size cell = sizeOf(asset(SmallArtboard));
    // There is one gap fewer than there are columns: cells 200 wide give 3 * 210 - 10 = 620.
    const float width = Columns * (cell.width + Gap) - Gap;
    ListView* list = createList({width, ListShare * footerDiv->contentSize().height}, Gap);
    div* line = nullptr;
    for (std::size_t i = 0; i < choices.size(); ++i) {
        // A new line begins at 0, 3, 6 and so on. Seven choices make three lines, the last with a
        // single cell.
        if (i % Columns == 0) {
            list->append(line = div::create({width, cell.height}));
            line->setItemMargin(Gap, 0);
        }
        line->addChildToLeft(createCell(choices[i], cell));
    }
    footerDiv->addChildInCenter(list);
}

Node* PictureGridLayer::createCell(const Choice& choice, Size size) {
    div* cell = div::create(size);
    // The bare div still takes up its column, so the choices after it don't move up.
    if (choice.image.empty()) return cell;
    addPictureInCenter(cell, asset(SmallArtboard));
    // The button shows the saved version if there is one, but its scale is reckoned from the size
    // of choice.image, so that thumbnails come out alike.
    WhButton* button = WhButton::createButton("WhButton", savedPictures.thumbnailToShow(choice.image), choice.open);
    // The saved one may have been coloured in a window of another size.
    button->setScale(PictureScale * Utilities::getScaleF(button->contentSize(), sizeOf(choice.image)));
    DomUtils::setSelector(button, "color_image");
    cell->addChildInCenter(button);
    return cell;
}

// --- the colouring book

ColoringSelectionActivityLayer::ColoringSelectionActivityLayer(const Url& uri)
    : PictureGridLayer(PicturesPage, uri, ColouringBook::localFolderName) {}

// The id is copied into each action, since the list it comes from is gone long before the child
// taps.
std::vector<PictureGridLayer::Choice> ColoringSelectionActivityLayer::getPageData() {
    std::vector<Choice> choices;
    for (const ImageObjectSchema& image : ColouringBook::readImages(PictureList))
        choices.push_back({image.imageUri, [id = image.id] { Navigator::navigateToUri(ColouringBook::uriOfPicture(id)); }});
    if (choices.empty()) log(filled("{0} has no pictures", PictureList));
    return choices;
}

// --- the alphabet

ColorBookSelectionLayer::ColorBookSelectionLayer(const Url& uri)
    : PictureGridLayer(LettersPage, uri, SavedPictures::AlphabetFolder) {}

// The quiz takes this page's place on the way back.
std::vector<PictureGridLayer::Choice> ColorBookSelectionLayer::getPageData() {
    // A book that can't be read leaves the list empty and ends in the same log line as a book
    // without sets.
    std::vector<Choice> choices;
    if (const auto book = DataController::getInstance()->Request({.localPath = LetterList}, parseColorTheObjectJson))
        for (const ColorTheObjectQuizSetSchema& set : book->objectsList)
            choices.push_back(
                {set.drawing().img, [this, index = set.setIndex] { navigateNext(filled(LetterUri, index)); }});
    if (choices.empty()) log(filled("{0} has no pictures", LetterList));
    return choices;
}

}  // namespace WhApp::ActivityCommon
