// The first series' two colour games: each of three tinted leaves is dragged to the bug of its colour, or to the
// basket that holds such leaves. Pictures and colours are drawn from set files.
#pragma once

#include "activities/ladybug/LeafDragLayer.h"

namespace WhApp::ActivityCommon {

class LeafColorGame : public LeafDragLayer {
protected:
    struct Rules {
        ActivitySettings settings;
        std::string_view usualScene;
        std::string_view holeSetFile, pegSetFile;
        float leafScale = 1;
        std::string_view narration;  // beside the scene's own
    };

    LeafColorGame(const Rules& rules, const Url& uri);
    virtual Sprite* createHoleSprite(const SpriteDataSchema& hole, const SpriteDataSchema& leaf) const = 0;

private:
    void loadView() override;
    void LoadPageData();

    const Rules rules;
    std::vector<SpriteDataSchema> holeSet, pegSet;
};

class BugLeafMatchingGame : public LeafColorGame {
public:
    explicit BugLeafMatchingGame(const Url& uri);

private:
    Sprite* createHoleSprite(const SpriteDataSchema& bug, const SpriteDataSchema& leaf) const override;
};

class BasketLeafMatchingGame : public LeafColorGame {
public:
    explicit BasketLeafMatchingGame(const Url& uri);

private:
    Sprite* createHoleSprite(const SpriteDataSchema& basket, const SpriteDataSchema& leaf) const override;
};

}  // namespace WhApp::ActivityCommon
