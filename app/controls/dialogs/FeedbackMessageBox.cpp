/*
 * Builds the boxes that ask for feedback or a rating, and the note on how to write to us. A box is
 * two rows stacked from the top, measured as shares of the box by a Form. The public create
 * methods pick the form and have createMenu make the two answers; createQuestion then puts the
 * message above them. The callbacks are moved down to the buttons' onClick and the box keeps no
 * copy. Nothing here takes a box away after a tap, so that is left to the callbacks.
 */
#include "controls/dialogs/FeedbackMessageBox.h"

#include "controls/dialogs/WhLabel.h"
#include "services/ResourceLoader.h"

namespace WhApp::Controls {

namespace {

Label* createText(std::string_view id, float size, const Color3& color = Color3::Black) {
    Label* text = WhLabel::createBoldTextLabel(ResourceLoader::getInstance()->getLocString(id), size);
    text->setColor(color);
    return text;
}

// The box gets the label's size as it is now; it doesn't follow if the label's text changes later.
div* boxAround(Label* label) {
    div* box = div::create(label->contentSize());
    box->addChildToLeft(label);
    return box;
}

// The size is fixed whatever the text, so a long translation has to fit into 55 points.
// createAnswers counts on this width.
div* createAnswer(std::string_view text, std::function<void()> chosen) {
    div* button = div::create({55, 17});
    button->setColor({104, 104, 104});
    button->addChildInCenter(createText(text, 10, Color3::White));
    button->onClick(std::move(chosen));
    return button;
}

}  // namespace

// The rows leave a tenth of the box free: 0.4 + 0.5 for a question, 0.6 + 0.3 for a note. On a
// screen 320 high the box is 40 high and its answers' row 20, just the height of the menu from
// createAnswers. C++20 wants the designators in the order of Form's fields.
const FeedbackMessageBox::Form FeedbackMessageBox::Standard{.height = 1 / 8.f,
                                                            .question = 0.4f,
                                                            .answers = 0.5f,
                                                            .noteBeginning = 0.6f,
                                                            .noteEnd = 0.3f,
                                                            .noteRaised = 5,
                                                            .answersRaised = 0};
// Here the rows fill the whole box, half and half. On a screen 320 high it is about 53 high, with
// rows of nearly 27.
const FeedbackMessageBox::Form FeedbackMessageBox::Badge{.height = 1 / 6.f,
                                                         .question = 0.5f,
                                                         .answers = 0.5f,
                                                         .noteBeginning = 0.5f,
                                                         .noteEnd = 0.5f,
                                                         .noteRaised = 0,
                                                         .answersRaised = 3};

// The form decides only the height; the width is half the screen for both. The size must be set
// here, because createQuestion and createNote work out their rows from it right after
// construction.
FeedbackMessageBox::FeedbackMessageBox(const Form& form) {
    const Size screen = stage().visibleSize();
    setContentSize(screen.width / 2, screen.height * form.height);
}

div* FeedbackMessageBox::createMessage(std::string_view textId) {
    return boxAround(createText(textId, 11));
}

FeedbackMessageBox* FeedbackMessageBox::createQuestion(const Form& form, std::string_view textId, div* menu) {
    auto* box = make<FeedbackMessageBox>(form);
    const Size size = box->contentSize();
    div* question = div::create({size.width, size.height * form.question});
    question->addChildInCenter(createMessage(textId));
    div* answers = div::create({size.width, size.height * form.answers});
    // With 0 the menu stays in the row's middle; Badge's 3 lifts it a little towards the question.
    answers->setPaddingBottom(form.answersRaised);
    answers->addChildInCenter(menu);
    box->addChildToTop(question);
    box->addChildToTop(answers);
    return box;
}

// The text ids are fixed, so the forms differ only in their measures.
FeedbackMessageBox* FeedbackMessageBox::createNote(const Form& form) {
    auto* box = make<FeedbackMessageBox>(form);
    const Size size = box->contentSize();
    div* beginning = div::create({size.width, size.height * form.noteBeginning});
    // The first text stands at the foot of its row, next to the second row, so that the two read
    // as one. Standard lifts it by 5 points.
    beginning->setPaddingBottom(form.noteRaised);
    beginning->addChildToBottom(createText("contact_feedback_messagebox_message_1", 10));
    div* end = div::create({size.width, size.height * form.noteEnd});
    end->addChildInCenter(createText("contact_feedback_messagebox_message_2", 10));
    box->addChildToTop(beginning);
    box->addChildToTop(end);
    return box;
}

// Two buttons of 55 in a width of 125 leave 15 points between them. Change the button's width and
// this one together.
div* FeedbackMessageBox::createAnswers(std::string_view yesId, Answer accept, std::string_view noId, Answer reject) {
    div* buttons = div::create({125, 20});
    buttons->addChildToLeft(createAnswer(yesId, std::move(accept)));
    buttons->addChildToRight(createAnswer(noId, std::move(reject)));
    return buttons;
}

FeedbackMessageBox* AppFeedbackMessageBox::create(std::string_view textId, Answer accept, Answer reject) {
    return createQuestion(Standard, textId, createMenu(std::move(accept), std::move(reject)));
}

FeedbackMessageBox* AppFeedbackMessageBox::createBadge(std::string_view textId, Answer accept, Answer reject) {
    return createQuestion(Badge, textId, createMenu(std::move(accept), std::move(reject)));
}

div* AppFeedbackMessageBox::createMenu(Answer accept, Answer reject) {
    return createAnswers("button_text_great", std::move(accept), "button_text_notgreat", std::move(reject));
}

// The title is a literal and not a string id, so createText, which looks ids up, doesn't serve
// here.
div* AppFeedbackMessageBox::createTitle() {
    Label* label = WhLabel::createBoldTextLabel("Feedback", 12);
    label->setColor(Color3::Black);
    return boxAround(label);
}

FeedbackMessageBox* AppRaterMessageBox::create(std::string_view textId, Answer accept, Answer reject) {
    return createQuestion(Standard, textId, createMenu(std::move(accept), std::move(reject)));
}

FeedbackMessageBox* AppRaterMessageBox::createBadge(std::string_view textId, Answer accept, Answer reject) {
    return createQuestion(Badge, textId, createMenu(std::move(accept), std::move(reject)));
}

div* AppRaterMessageBox::createMenu(Answer accept, Answer reject) {
    return createAnswers("button_text_oksure", std::move(accept), "button_text_nothanks", std::move(reject));
}

}  // namespace WhApp::Controls
