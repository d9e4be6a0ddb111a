/*
 * Builds what a page shows from the record handed to render. Each view that uses its record checks
 * the type with a dynamic cast, so a null or a record of another kind gives a blank page or an
 * empty list instead of a failure. The panels wrap their clusters as list components and leave the
 * drawing to a list block. The rhyme page works in two steps: render notes the sound and onEnter
 * starts it.
 */
#include "controls/ui/PageViews.h"

#include "common/AudioManager.h"
#include "common/Utilities.h"
#include "controls/dialogs/WhLabel.h"
#include "controls/ui/ViewBlocks.h"
#include "services/ResourceLoader.h"

namespace WhApp::Controls {

namespace {
constexpr Color4 White{255, 255, 255, 255};
}

std::shared_ptr<ListViewData> listOfClusters(const ViewData& panel, std::string_view layout) {
    auto list = std::make_shared<ListViewData>();
    list->styles["layout"] = layout;
    // The list shares the panel's cluster records and does not copy them.
    if (const auto record = std::dynamic_pointer_cast<const PanelDataSchema>(panel))
        for (const auto& cluster : record->clusters) list->components.push_back({"ClusterWrapperTemplate", cluster});
    return list;
}

Node* PageView::render(const ViewData& data) {
    constexpr float TitleSize = 24, ReferenceWidth = 960;
    initWithColor(White);  // nothing lies behind a page, and the title is black
    const auto page = std::dynamic_pointer_cast<const PageDataSchema>(data);
    if (!page || page->title.empty()) return this;
    const std::string text = Utilities::inCapitals(ResourceLoader::getInstance()->getLocString(page->title));
    // The size grows with the design width: at 1920, twice the reference, 24 becomes 48.
    Label* title = WhLabel::createTextLabel(text, TitleSize * stage().designSize().width / ReferenceWidth);
    // Anchored at its lower left corner, the title starts at the same left edge however long it
    // is.
    title->setAnchor(0, 0);
    title->setPosition(46, Utilities::getWinSize().height - 35);
    title->setColor(Color3::Black);
    add(title, 2);
    return this;
}

Node* PanelView::render(const ViewData& data) {
    add(make<ListViewBlock>()->render(listOfClusters(data, "PanelView")));
    return this;
}

Node* VerticalPanelView::render(const ViewData& data) {
    initWithColor(White);
    add(make<VerticalListViewBlock>()->render(listOfClusters(data, "VerticalPanelView")));
    return this;
}

Node* RhymePageView::render(const ViewData& data) {
    initWithColor(White);
    const auto page = std::dynamic_pointer_cast<const PageDataSchema>(data);
    if (!page) return this;
    Sprite* picture = Utilities::createSprite(page->bgImage);
    picture->setPosition(Utilities::getWinCenter());
    add(picture);
    rhyme_ = page->bgAudio;
    return this;
}

// Not before: the change of page silences everything.
void RhymePageView::onEnter() {
    ViewBlock::onEnter();
    if (rhyme_.empty()) return;
    AudioManager* sound = AudioManager::getInstance();
    // Must come before the rhyme is started, or it would stop that too.
    sound->stopAllAudio();
    // The page has one field for both kinds of sound, a file or an id, and this test tells which
    // player call fits.
    if (AudioManager::isFile(rhyme_))
        sound->playBackgroundMusicFromFile(rhyme_, 1.f, true);
    else
        sound->playBackgroundMusicFromId(rhyme_, 1);
}

// Takes nothing from the record; the page's controller adds the panel.
Node* ChartPageView::render(const ViewData&) {
    initWithColor(White);
    return this;
}

}  // namespace WhApp::Controls
