#include "controls/dialogs/RatingPrompt.h"

#include "common/AppManager.h"
#include "common/UserDataManager.h"
#include "controls/dialogs/WhLabel.h"
#include "controls/ui/div.h"
#include "platform/Instrumentation.h"
#include "services/ResourceLoader.h"
#include "storage/DataStore.h"

namespace WhApp::Controls {

namespace {

DataStore* store() {
    return AppManager::userSettings();
}

void report(EventType event) {
    AppManager::get()->getInstMgr()->logEvent(event);
}

Label* createText(std::string_view id, float size, const Color3& color = Color3::Black) {
    Label* text = WhLabel::createBoldTextLabel(ResourceLoader::getInstance()->getLocString(id), size);
    text->setColor(color);
    return text;
}

div* createAnswer(std::string_view text, std::function<void()> chosen) {
    div* button = div::create({55, 17});
    button->setColor({104, 104, 104});
    button->addChildInCenter(createText(text, 10, Color3::White));
    button->onClick(std::move(chosen));
    return button;
}

}  // namespace

bool RatingPrompt::hasOptForRateNaver() {
    return store()->getBoolKey(rateNeverKey);
}

// --- boxes

void RatingPrompt::ask() {
    const UserDataManager* user = UserDataManager::getInstance();
    if (!user->hasUserGivenFeedbackAboutApp()) {
        askForFeedback();
        report(EventType::feedbackShow);
    } else if (user->hasUserGivenPositiveFeedbackAboutApp()) {
        askForRating();
        report(EventType::raterShow);
    }
}

void RatingPrompt::askForFeedback() {
    present(createQuestion(
                "rating_feedback_messagebox_message", "button_text_great", [this] { onAcceptGoodApp(); },
                "button_text_notgreat", [this] { onRejectGoodApp(); }),
            "appFeedbackMessageBox");
}

void RatingPrompt::askForRating() {
    present(createQuestion(
                "rating_apprater_messagebox_message", "button_text_oksure", [this] { onRateNow(); },
                "button_text_nothanks", [this] { onRateLater(); }),
            "apprater");
}

void RatingPrompt::thankForFeedback() {
    div* box = createBox();
    const Size size = box->contentSize();
    div* beginning = div::create({size.width, size.height * form_.noteBeginning});
    beginning->setPaddingBottom(form_.noteRaised);
    beginning->addChildToBottom(createText("contact_feedback_messagebox_message_1", 10));
    div* end = div::create({size.width, size.height * form_.noteEnd});
    end->addChildInCenter(createText("contact_feedback_messagebox_message_2", 10));
    box->addChildToTop(beginning);
    box->addChildToTop(end);
    present(box, "contactFeedbackMessageBox");
}

div* RatingPrompt::createQuestion(std::string_view text, std::string_view yes, std::function<void()> accept,
                                  std::string_view no, std::function<void()> reject) const {
    div* box = createBox();
    const Size size = box->contentSize();
    div* question = div::create({size.width, size.height * form_.question});
    question->addChildInCenter(createText(text, 11));
    div* buttons = div::create({125, 20});
    buttons->addChildToLeft(createAnswer(yes, std::move(accept)));
    buttons->addChildToRight(createAnswer(no, std::move(reject)));
    div* answers = div::create({size.width, size.height * form_.answers});
    answers->setPaddingBottom(form_.answersRaised);
    answers->addChildInCenter(buttons);
    box->addChildToTop(question);
    box->addChildToTop(answers);
    return box;
}

div* RatingPrompt::createBox() const {
    const Size screen = stage().visibleSize();
    return div::create({screen.width / 2, screen.height * form_.height});
}

// --- answers

void RatingPrompt::onAcceptGoodApp() {
    store()->setKey(UserDataManager::DidUserLikeTheApp, "true");
    askForRating();
    report(EventType::feedbackAccept);
}

void RatingPrompt::onRejectGoodApp() {
    store()->setKey(UserDataManager::DidUserLikeTheApp, "false");
    thankForFeedback();
    report(EventType::feedbackReject);
}

void RatingPrompt::onRateNow() {
    openStore();
    report(EventType::raterAccept);
    finish();
}

void RatingPrompt::onRateLater() {
    store()->setKey(rateNeverKey, "true");
    report(EventType::raterReject);
    finish();
}

}  // namespace WhApp::Controls
