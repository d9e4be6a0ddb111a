// The boxes of the rating prompts. `create` makes one for the message box, `createBadge` a taller one that
// stands inside a page.
#pragma once

#include "controls/ui/div.h"

namespace WhApp::Controls {

class FeedbackMessageBox : public div {
public:
    using Answer = std::function<void()>;

    // A box's height as a share of the screen's, and the shares that its rows have of it, from the top.
    struct Form {
        float height;
        float question, answers;
        float noteBeginning, noteEnd;
        float noteRaised, answersRaised;  // points above the row's lower edge, and above its middle
    };
    explicit FeedbackMessageBox(const Form& form);
    static div* createMessage(std::string_view textId);  // as large as its text

protected:
    static const Form Standard, Badge;

    static FeedbackMessageBox* createQuestion(const Form& form, std::string_view textId, div* menu);
    static FeedbackMessageBox* createNote(const Form& form);
    static div* createAnswers(std::string_view yesId, Answer accept, std::string_view noId, Answer reject);
};

// Whether grown-ups like the app.
class AppFeedbackMessageBox : public FeedbackMessageBox {
public:
    static FeedbackMessageBox* create(std::string_view textId, Answer accept, Answer reject);
    static FeedbackMessageBox* createBadge(std::string_view textId, Answer accept, Answer reject);
    static div* createMenu(Answer accept, Answer reject);
    static div* createTitle();
};

// Whether they will rate it.
class AppRaterMessageBox : public FeedbackMessageBox {
public:
    static FeedbackMessageBox* create(std::string_view textId, Answer accept, Answer reject);
    static FeedbackMessageBox* createBadge(std::string_view textId, Answer accept, Answer reject);
    static div* createMenu(Answer accept, Answer reject);
};

// How to write to us.
class ContactFeedbackMessageBox : public FeedbackMessageBox {
public:
    static FeedbackMessageBox* create() { return createNote(Standard); }
    static FeedbackMessageBox* createBadge() { return createNote(Badge); }
};

}  // namespace WhApp::Controls
