// The child picks one of three dogs, and from a menu washes it, feeds it and plays with it, as often as they like.
#pragma once

#include "activities/kit/ActivityLayer.h"

#include <deque>

namespace WhApp::ActivityCommon {

class MyLittleDogActivityLayer : public ActivityLayer {
public:
    explicit MyLittleDogActivityLayer(const Url& uri);

private:
    using Dog = MyLittleDogActivityLayer;
    using Screen = void (Dog::*)();
    using IconClicked = void (Dog::*)(const std::string&);

    void loadView() override { loadScene1(); }

    // --- choosing a dog, and what to do
    void loadScene1();
    void dogChanged(const std::string& name);
    void showChosenDog(const std::string& name);
    void chooseActivityType();

    // --- washing, in a fixed order
    void loadScene2();
    void highlightCurrentIcon();
    void onGroomingIconClicked(const std::string& tool);
    void loadScene3();

    // --- feeding and playing, in any order
    void loadScene4();
    void onFoodIconClicked(const std::string& food);
    void loadScene5();
    std::string playmate() const;
    void onPlayIconClicked(const std::string& toy);

    // --- what the screens share
    void openScreen(std::string_view background, Screen back);
    void addDog(const std::string& name, std::string_view frames, int lastFrame, Point feet, int z);
    void addCareIcons(std::string_view picture, const std::vector<std::string>& items, std::string_view measured,
                      std::size_t firstCorner, IconClicked clicked);
    div* icon(const std::string& item) const;
    // The item is in use for so long; then it goes and its icon dims. After the last step comes the next screen.
    void useItem(const std::string& item, Node* picture, float seconds, Screen afterLast,
                 std::function<void()> beforeNext = {});

    std::string dogName;
    std::deque<std::string> pendingSteps;
    bool actionInProgress = false;
};

}  // namespace WhApp::ActivityCommon
