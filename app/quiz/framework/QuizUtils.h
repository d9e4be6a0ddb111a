// What several quizzes share: the reported shuffle and a few ready-made sprites.
#pragma once

#include "common/WhApp.h"

#include <iterator>
#include <numeric>

namespace WhApp::Quiz {
class AttributeQuizBaseSprite;
}

namespace WhApp::Common {

class QuizUtils {
public:
    // Shuffles the range and answers the order as a code: two hex digits for each place, naming the
    // place where its element stood before. Good for up to 256 elements.
    template <std::random_access_iterator Iterator>
    static std::string random_shuffle_quiz(Iterator first, Iterator last) {
        std::vector<std::size_t> order(std::size_t(std::distance(first, last)));
        std::iota(order.begin(), order.end(), 0);
        std::shuffle(order.begin(), order.end(), rng());
        const std::vector<std::iter_value_t<Iterator>> before(first, last);
        std::string code;
        for (std::size_t place : order) {
            code += "0123456789abcdef"[place / 16 % 16];
            code += "0123456789abcdef"[place % 16];
            *first++ = before[place];
        }
        return code;
    }
    // Shows the stars that were won; opens the story page.
    static Layer* createScoreButton();

    static AttributeQuizBaseSprite* createAttributeQuizRectangle(float height, float width, std::string_view color,
                                                                 int opacity);
    // A dark grey copy of a scene, to be scratched back to colour; null for an unknown scene.
    static AttributeQuizBaseSprite* getSceneGreyscaleSprite(std::string_view sceneId);
};

}  // namespace WhApp::Common
