// Eight pictures stand in a column between two bins, and the child drags each into the bin of its category: its
// colour, its shape, or what the bin's label shows.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/sorting/SortItOutSchema.h"

namespace WhApp::Quiz {

class SortItOut : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* picture) override;
    void onDropOverWrongHole(Node* picture) override;

private:
    using Category = SortItOutDataSetSubtypeSchema;

    static std::unique_ptr<SortItOutDataSchema> parseJson(const JsonDictionary& json);
    Rect band(float from, float width) const;
    AttributeQuizBaseSprite* addBin(const Category& category, Rect block, bool isRight);
    void addExtraObjectToLayer(const std::string& label, Rect block);

    std::string sortType;
    std::vector<Category> categories_;  // the left one and the right one, with four pictures each
};

}  // namespace WhApp::Quiz
