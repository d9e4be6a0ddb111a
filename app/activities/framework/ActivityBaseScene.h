// The scene of every activity page. The manager of the page's id runs the activity.
#pragma once

#include "common/BaseScene.h"

namespace WhApp::ActivityCommon {

class ActivityBaseScene : public BaseScene {
public:
    static ActivityBaseScene* createWithUri(const std::string& uri);  // null when nothing can run there
};

}  // namespace WhApp::ActivityCommon
