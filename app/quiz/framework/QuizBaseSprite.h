// The common base of the sprites that quizzes play with.
#pragma once

#include "common/BaseSprite.h"

namespace WhApp::Quiz {

class QuizBaseSprite : public BaseSprite {};

}  // namespace WhApp::Quiz
