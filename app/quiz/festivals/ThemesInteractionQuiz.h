// Christmas lights. The child switches on every light and wakes every cookie, while a carol plays, snow falls and
// the reindeer watches. Some sets count the taps aloud, in others the lights are shapes that say their names.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class ThemesInteractionQuiz : public AttributeBasedQuizLayer {
public:
    ThemesInteractionQuiz() { hasOwnMusic = true; }
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* node) override;

private:
    bool hasShapes() const { return quizSet->type == "shape"; }
    AttributeSpriteSchema* createLightOrCookie(const RealWorldSceneObjectSchema& object) const;
    void glowLight(Sprite* light) const;

    int lightTheme_ = 1;  // the family of pictures that all lights are from
};

}  // namespace WhApp::Quiz
