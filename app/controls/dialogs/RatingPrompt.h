// Asks grown-ups whether they like the app and, if they do, whether they will rate it in the store. Who
// doesn't like it learns how to write to us; who doesn't want to rate it is never asked again.
#pragma once

#include "common/WhApp.h"

#include <functional>

namespace WhApp::Controls {

class div;

// The questions and what becomes of the answers. Where the boxes appear is up to the derived classes.
class RatingPrompt : public Node {
public:
    static constexpr std::string_view rateNeverKey = "never_ask_to_rate";

    static bool hasOptForRateNaver();  // the grown-up declined

    void onAcceptGoodApp();
    void onRejectGoodApp();
    void onRateNow();
    void onRateLater();

protected:
    explicit RatingPrompt(bool isBadge) : isBadge_(isBadge) {}  // a badge stands inside a page

    void ask();  // whatever is still open: the first question, the second or nothing
    // Shows a box, in place of the one before it.
    virtual void present(div* box, const std::string& name) = 0;
    virtual void finish() {}  // no other box follows

private:
    void askForFeedback();
    void askForRating();
    void thankForFeedback();

    const bool isBadge_;
};

}  // namespace WhApp::Controls
