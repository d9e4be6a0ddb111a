// Two pictures with a plus between them make one word: "arm" and "chair". The child taps it among three answers,
// while a cat looks on.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class GuessTheWordActivityLayer : public ActivityLayer {
public:
    explicit GuessTheWordActivityLayer(const Url& uri);

private:
    void loadView() override;
    void addCat();
    void showParts();
    void showAnswers();
    void onDivClick(bool isRight, Sprite* answer);
    void showGuessedWordSprite();
    std::string currentWord() const;
    std::string pictureNamed(std::string_view name, std::string_view ending = {}) const;  // in that word's folder

    Node* optionsContainer = nullptr;
    std::size_t wordIndex = 0;
    bool acceptsAnswer = false;
};

}  // namespace WhApp::ActivityCommon
