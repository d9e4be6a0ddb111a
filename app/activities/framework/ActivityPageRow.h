// Makes a game known that is a page of its own, "ActivityCommon." and its class name, without a manager:
//
//     const ActivityPageRow<ArcheryActivityLayer> row{"ArcheryActivityLayer"};
//
// Its `create` gets the page's URI if it takes one. A layer is put into a scene that answers the back key.
#pragma once

#include "common/BaseScene.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::ActivityCommon {

template <class Game>
struct ActivityPageRow {
    explicit ActivityPageRow(std::string_view className) {
        QuizFactory::addPage("ActivityCommon." + std::string(className), createPage);
    }

    static Node* createPage(const std::string& uri) {
        Node* game = nullptr;
        if constexpr (requires { Game::create(uri); })
            game = Game::create(uri);
        else
            game = Game::create();
        if (!game || std::derived_from<Game, Scene>) return game;
        BaseScene* scene = BaseScene::create();
        scene->add(game);
        return scene;
    }
};

}  // namespace WhApp::ActivityCommon
