// The parental gate: a flyout with a small sum. Only the right one of three numbers lets through; any other
// one closes the gate, and the next gate asks another sum.
#pragma once

#include "controls/dialogs/Flyout.h"

namespace WhApp::Controls {

class InAppPurchaseQuestion {
public:
    enum class Operation { Add = 1, Subtract = 2, Multiply = 3 };

    InAppPurchaseQuestion(int a, int b);  // the larger one comes first; the operation is drawn
    InAppPurchaseQuestion(int a, int b, Operation operation);
    int getAnswer() const;
    std::string_view operationTostring() const;  // "+", "-" or "*"
    std::string inWords() const;                 // "9 * 4"

private:
    int first_, second_;
    Operation operation_;
};

//     make<ParentalFlyout>([uri] { openStore(uri); })->show();
class ParentalFlyout : public Flyout {
public:
    explicit ParentalFlyout(std::function<void()> accept, std::function<void()> reject = {});
    const InAppPurchaseQuestion& question() const { return question_; }

protected:
    Menu* createMenu() override;

private:
    MenuItem* createMenuButton(const std::string& text, Size size, std::function<void()> chosen);
    InAppPurchaseQuestion question_;
};
using PromoParentalFlyout = ParentalFlyout;  // in front of what advertises

}  // namespace WhApp::Controls
