/*
 * Builds the button that shows the child's total of stars and carries the story page's URI. The
 * count and a star picture sit in a group, the group in a panel on the button, and the button in a
 * layer of its size. The total is read once, while building, so a button already made keeps its
 * number.
 */
#include "quiz/framework/QuizUtils.h"

#include "common/AppConstants.h"
#include "common/Fonts.h"
#include "common/ProtocolHandler.h"
#include "common/Utilities.h"
#include "controls/dialogs/WhButton.h"
#include "quiz/framework/session/QuizManager.h"

namespace WhApp::Common {

Layer* QuizUtils::createScoreButton() {
    const bool isSmall = Utilities::isSmallDevice();
    WhButton* button = WhButton::createButton(
        "score", isSmall ? AssetStore::Image_Common_Score_Button_Small : AssetStore::Image_Common_Score_Button,
        ProtocolHandler::Storypage);
    const Size size = button->contentSize();

    Layout* panel = Layout::create();
    panel->setContentSize(0.75f * size.width, size.height);
    const Size area = panel->contentSize();
    const std::string stars = Utilities::itos(QuizManager::getInstance()->getTotalStars());
    // The font grows with the design width: 27 at 960, 54 at 1920.
    Text* total = Text::create(stars, Fonts::textBold(), 27 * stage().designSize().width / 960);
    total->setPosition(0.25f * area.width, 0.6f * area.height);
    ImageView* star = ImageView::create(AssetStore::Image_Common_Score_Star);
    star->setScale(0.7f);
    star->setPosition(0.75f * area.width, 0.55f * area.height);

    Layout* group = Layout::create();
    group->setContentSize(0.75f * area.width + star->contentSize().width, area.height);
    // Centres the group by the button's width: for a button of 200 and a star of 40, the panel is
    // 150, the group 112.5 + 40 = 152.5, and x is 23.75.
    group->setPosition((size.width - group->contentSize().width) / 2, 0);
    group->add(total);
    group->add(star);
    panel->add(group);
    button->add(panel);

    Layer* container = Layer::create();
    container->setContentSize(size);
    button->setPosition(size.center());
    container->add(button);
    return container;
}

}  // namespace WhApp::Common
