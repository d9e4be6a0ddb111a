// The end of a game that darkens the whole screen, and leaves only a gently pulsing replay button.
#pragma once

#include <functional>

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

void addDimmedReplay(Node* parent, std::function<void()> replay);

}  // namespace WhApp::ActivityCommon
