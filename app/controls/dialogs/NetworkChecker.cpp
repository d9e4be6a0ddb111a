/*
 * Keeps a "no internet" dialog in step with the connection. handleAsPerNetworkState compares the
 * connection with what is on the page and shows or removes the dialog. No pointer to it is kept:
 * it is looked up by its selector on the running scene each time, so a new dialog must carry that
 * selector to be found again. It can be absent, hidden or visible, and a hidden one is reused.
 */
#include "controls/dialogs/NetworkChecker.h"

#include "common/AppManager.h"
#include "common/Utilities.h"
#include "controls/dialogs/WhLabel.h"
#include "controls/ui/DomUtils.h"
#include "controls/ui/div.h"
#include "platform/PlatformInteropBase.h"
#include "services/ResourceLoader.h"

namespace WhApp::Common {
namespace {

constexpr std::string_view Selector = NetworkChecker::networkDialogSelectorTag;

// On the page that runs now: a dialog goes with its page.
Node* findDialog() {
    return stage().scene() ? DomUtils::querySelector(stage().scene(), Selector) : nullptr;
}

std::string text(std::string_view id) {
    return ResourceLoader::getInstance()->getLocString(id);
}

Controls::div* createTexts(Size size) {
    auto* column = Controls::div::create(size);
    column->setPaddingTop(10);
    column->addChildToTop(WhLabel::createBoldTextLabel(text("no_internet_label_text"), 20));
    column->addChildToTop(WhLabel::createTextLabelWithDimensions(
        text("no_internet_sublabel1_text") + "\n" + text("no_internet_sublabel2_text"), 7,
        {size.width, size.height * 0.2f}));
    Label* waiting = WhLabel::createTextLabel(text("no_internet_bottom_label_text") + " .......", 7);
    // The corner is 10 wider and 5 higher than the text centred in it, which keeps the text 5 from
    // the side and 2.5 from the bottom.
    auto* corner = Controls::div::create({waiting->contentSize().width + 10, waiting->contentSize().height + 5});
    corner->addChildInCenter(waiting);
    column->addChildToBottonRight(corner);
    return column;
}

}  // namespace

// In a visible area of 480 by 320 the dialog is 336 by 144. The picture takes its own width on the
// left and the texts get the rest: beside a picture 100 wide, 236.
Controls::div* NetworkChecker::createNoInternetDialogImpl() {
    const Size size{Utilities::getVisibleSize().width * 0.7f, Utilities::getVisibleSize().height * 0.45f};
    auto* dialog = Controls::div::create(size);
    dialog->setOpacityCascades(true);
    // Without the cascade the opacity of 150 in 255 would not reach the picture and the texts.
    dialog->setOpacity(150);
    // The height goes first here, unlike in Size.
    dialog->setBackground(DomUtils::createRectangle(size.height, size.width, "00BCD4"));

    Sprite* picture = Utilities::createSprite("common/chrome/internetbox/no_internet_deer.png");
    const Size pictureSize = picture->boundingBox().size();
    auto* column = Controls::div::create(pictureSize);
    column->addChildInCenter(picture);
    dialog->addChildToLeft(column);
    dialog->addChildToLeft(createTexts({size.width - pictureSize.width, size.height}));
    DomUtils::setSelector(dialog, Selector);
    return dialog;
}

// The result isn't the connection's state. It is false only when the device is offline and the
// dialog is already up; showing it, removing it and being online all give true. A hidden dialog
// counts as not shown, so going offline brings it back.
bool NetworkChecker::handleAsPerNetworkState() {
    logDetail("WhApp::Common::NetworkChecker::handleAsPerNetworkState");
    const Node* dialog = findDialog();
    const bool isShown = dialog && dialog->isVisible();
    if (AppManager::get()->getPlatformInterop()->isConnectedToInternet()) return !isShown || disposeNoInternetDialog();
    return !isShown && showNoInternetDialog();
}

// Makes a dialog only if the scene has none, so repeated calls don't stack them. The result is
// true in every case.
bool NetworkChecker::showNoInternetDialogImpl() {
    Node* dialog = findDialog();
    if (!dialog && stage().scene()) {
        dialog = createNoInternetDialogImpl();
        dialog->setPosition(stage().center());
        stage().scene()->add(dialog);
    }
    if (dialog) dialog->setVisible(true);
    return true;
}

// Gives true whether or not there was a dialog; the Impl method tells the difference.
bool NetworkChecker::disposeNoInternetDialog() {
    disposeNoInternetDialogImpl();
    return true;
}

// A hidden dialog is left in place and also gives false.
bool NetworkChecker::disposeNoInternetDialogImpl() {
    Node* dialog = findDialog();
    if (!dialog || !dialog->isVisible()) return false;
    dialog->remove();
    return true;
}

// True means that a dialog exists, even if it was hidden before.
bool NetworkChecker::hideNoInternetDialogImpl() {
    Node* dialog = findDialog();
    if (dialog) dialog->setVisible(false);
    return dialog != nullptr;
}

}  // namespace WhApp::Common
