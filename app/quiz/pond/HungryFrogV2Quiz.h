// Four bugs over a rippling pond. The frog eats whichever is tapped, and turns its colour.
#pragma once

#include "quiz/pond/FrogQuizLayer.h"

namespace WhApp::Quiz {

class HungryFrogV2Quiz : public FrogQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* bug) override;

private:
    std::string sceneFilm(std::string_view name) const;

    std::string sceneNumber_;
    Sprite* frogFace_ = nullptr;  // lies on the body and keeps its colours
};

}  // namespace WhApp::Quiz
