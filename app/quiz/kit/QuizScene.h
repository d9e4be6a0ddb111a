// The ready-made scene that a quiz is played in: its places for the quiz's own things, and its things as
// records. What the scene lacks ends the opening (`NothingToPlay`).
//
//     const QuizScene scene(quizSet->bgImg);
//     for (Point slot : scene.slots("option_background", 4)) ...
//     findNodes({scene.named("main_object")})
#pragma once

#include "quiz/framework/AttributeQuizSchema.h"
#include "schema/RealWorldSceneSchema.h"

namespace WhApp::Quiz {

class QuizScene {
public:
    using Objects = std::vector<RealWorldSceneObjectSchema*>;

    // A scene's id, or a background that ends with one: "potsprite://scene/?id=RealWorldScene_218".
    explicit QuizScene(std::string_view idOrBackground);
    QuizScene forThisScreen() const;  // on a narrow screen its twin "ID_4x3", if it has one

    const RealWorldSceneSchema& record() const { return *record_; }
    const std::string& id() const { return record_->id; }
    std::string uri() const;                         // as a background, with all its things
    std::string named(std::string_view part) const;  // "rws218_main_object" for "main_object"

    // Of the things whose id has this part in it: in the scene's order, and their places from left to right.
    Objects objects(std::string_view part = {}, std::size_t atLeast = 1) const;
    std::vector<Point> slots(std::string_view part, std::size_t atLeast = 1) const;

private:
    const RealWorldSceneSchema* record_;
};

// The thing with its picture, place and depth, and its id as the selector; it stays in its depth when it is touched.
// For quizzes that play with the scene's things, before the bare "bgImgSrc". Size and direction are theirs to set.
AttributeSpriteSchema* createSceneSprite(const RealWorldSceneObjectSchema& object);

// A new node on the layer that has taken these on board where they stand, so that they can leave together.
Node* gatherInCarrier(Node* layer, const std::vector<Node*>& nodes, int z);

}  // namespace WhApp::Quiz
