// The base of the quizzes in which cookies are handed to characters who look like them. There are two kinds of
// cookie, drawn anew for each play, which differ only in what the set's "type" says: "size", "shape" or "color".
#pragma once

#include "controls/ui/LayoutHelper.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class CookieQuiz : public AttributeBasedQuizLayer {
public:
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }
    void endSpriteMoveActionToHoleCallback(Node* cookie) override;
    void endSpriteMoveActionToHole(Node* cookie) override { onSolutionSpriteClicked(cookie); }
    void onSolutionSpriteClicked(Node* cookie) override;
    void onQuizProcessingComplete() override;

protected:
    static constexpr std::string_view Cookie = "cookie";

    // A kind of cookie, and who eats it.
    struct Group {
        std::string key, character, trayImage;  // `character` is the selector of the mouth
        std::string shape, size, color;
        int count = 0;
    };

    static std::string picture(std::string_view name);
    AttributeQuizSchema* setupPageProperties(bool ownBanner);
    void setupQuizProperties(std::vector<std::string> colors, int cookieCount, int groupOneCount);
    static void addCharacter(AttributeQuizSchema* quiz, const Group& group, Point place, Point trayPlace);
    void addCookies(AttributeQuizSchema* quiz, const GridSchema& grid) const;
    virtual void finalAnimation();

    Group one{"cookieOne", "characterOne", picture("tray_One")};
    Group two{"cookieTwo", "characterTwo", picture("tray_Two")};
};

}  // namespace WhApp::Quiz
