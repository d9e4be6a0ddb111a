/*
 * Helpers for the word quizzes: letter padding for tile pictures, and the sound that belongs to a
 * sprite's word.
 */
#include "quiz/words/WordQuizLayer.h"

#include "common/Url.h"
#include "kit/kit.h"

namespace WhApp::Quiz {

std::string WordQuizLayer::withLetterPadding(const std::string& tileUri) {
    return Url::updateParam(tileUri, "innerPadding", "0.4f");
}

std::string WordQuizLayer::wordAudioOf(const Node* sprite) const {
    // The sprite's record must have its object set.
    return quizSet->customKey2 + "_" + wordOf(*AttributeSpriteSchema::of(sprite)->object);
}

void WordQuizLayer::sparkleAndSayWord(Node* sprite) {
    sparkleAndSay(sprite, wordAudioOf(sprite));
}

}  // namespace WhApp::Quiz
