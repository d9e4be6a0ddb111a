// A lesson that opens on a menu of pictures, each of which begins a chain of its own. The screens of all tasks are
// numbered in one row, and each has a button that leads back to the menu.
#pragma once

#include "activities/lessons/SceneChainActivityLayer.h"

namespace WhApp::ActivityCommon {

struct TaskMenu {
    struct Task {
        std::string_view tile;  // its selector
        std::string_view firstFile;
        int firstScreen;
    };
    std::string_view sound;
    std::vector<Task> tasks;
    int backButtonZ;
};

class TaskMenuActivityLayer : public SceneChainActivityLayer {
protected:
    // The chain's first file is the menu's.
    TaskMenuActivityLayer(const SceneChainSettings& chain, const TaskMenu& menu, const Url& uri);

    void loadView() override;  // at the end of a task its last screen stays
    void completeActivity() override;
    virtual void startScreen() = 0;  // any but the menu

    void addTopBackButton();
    void playAudioFromFile(std::string_view name) const;  // a sentence of its folder
    Action saying(std::string_view name) const;           // the same as a step

    int screenIndex = -1;  // 0 is the menu

private:
    void startScene() final;
    void goTo(std::string_view file, int screen);

    const TaskMenu menu_;
    const std::string_view menuFile_;
    Ref<Node> endButtons_;
};

}  // namespace WhApp::ActivityCommon
