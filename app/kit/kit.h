// What quizzes and activities are both made of. app/kit/README.md shows it at a glance.
#pragma once

#include "common/AudioManager.h"
#include "common/Utilities.h"
#include "controls/interactive/Touches.h"
#include "controls/ui/DomUtils.h"
#include "controls/ui/div.h"
#include "kit/Effects.h"
#include "kit/Pictures.h"
#include "kit/Script.h"
