// The child leads a bee along a number, a letter or a shape, in a colour of its choice. When all is traced, the rest
// of the picture appears: so many things, a thing that begins with the letter, or one of that shape.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class LearnToTrace : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
};

}  // namespace WhApp::Quiz
