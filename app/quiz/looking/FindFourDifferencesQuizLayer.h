// The same picture twice, side by side; on the right some things are missing. The child taps each of them, on
// either side.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

struct FFDDataSetObjectSchema {
    std::string name;  // its file, in the set's folder
    int x = 0, y = 0;  // of its lower left corner
    int order = 0;
    float scale = 1;
};

struct FFDDataSetSchema {
    std::string name;
    std::string background;
    int maxDifference = 4;
    std::vector<FFDDataSetObjectSchema> objects;
};

struct FFDDataSchema {
    std::string question, bgMusic, directory, titleBGColor;
    bool isFullBleed = false;
    std::vector<FFDDataSetSchema> sets;
};

class FindFourDifferencesQuizLayer : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* sprite) override;
    static FFDDataSchema parseJson(const JsonDictionary& json);

private:
    void addIndicators();

    std::string directory_;
    FFDDataSetSchema set_;         // with its things shuffled
    int unsolvedSpriteCount_ = 0;  // two for each difference
};

}  // namespace WhApp::Quiz
