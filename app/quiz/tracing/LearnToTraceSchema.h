// The description of `LearnToTrace`: pictures made of images, some to trace and some that appear as the reward.
#pragma once

#include "schema/ColorBoardSchema.h"
#include "services/JsonDictionary.h"

namespace WhApp::Quiz {

struct LearnToTraceImageSetSchema {
    std::string img;
    std::string type;    // "quiz": to be traced
    int x = 0, y = 0;    // from the middle of the play area
    int sx = 0, sy = 0;  // where in the image the trail begins
    int zIndex = 0;
};

struct LearnToTraceQuizSetSchema {  // one picture
    std::string background, sound;
    std::vector<LearnToTraceImageSetSchema> imageSet;
};

struct LearnToTraceDataSetSchema {
    std::string quizType, question, bgMusic;
    std::vector<LearnToTraceQuizSetSchema> objects;
};

struct LearnToTraceSchema {
    std::string directory, titleBGColor;
    bool isFullBleed = false;
    std::vector<LearnToTraceDataSetSchema> sets;  // numbers, letters, shapes
    std::vector<ColorBoardSchema> colorSets;
};

LearnToTraceSchema parseLearnToTraceJson(const JsonDictionary& json);

}  // namespace WhApp::Quiz
