// Picture blocks: six of them lie in a jumbled pile, and the child lays each on its dark twin. A small copy above
// shows what they will make.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Schema {

struct JigsawPuzzleImageSchema {
    std::string name;          // of a file in the directory
    std::string titleBGColor;  // of the question's bubble
};

struct JigsawPuzzleDataSchema {
    std::string directory;
    std::vector<JigsawPuzzleImageSchema> images;
};

}  // namespace WhApp::Schema

namespace WhApp::Quiz {

class JigsawPuzzleLayer : public AttributeBasedQuizLayer {
public:
    static std::unique_ptr<JigsawPuzzleDataSchema> parseJson(const JsonDictionary& json);
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* block) override;
    void onDropOverWrongHole(Node* block) override;

private:
    Point cellCentre(Point corner, int columns, int index) const;
    AttributeQuizBaseSprite* addBlock(AttributeSpriteSchema* record, int index, int z);

    std::string imagePath_;
    Size blockSize_;
};

}  // namespace WhApp::Quiz
