/*
 * Follows a train that stops at six homes, drags each animal from its wagon to its shadow, and
 * checks what a right and a wrong drop do. Both tests first wait until the wanted shadow stands
 * still, as the drag and the compared positions would otherwise aim at a moving goal.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

constexpr const char* Game = "AnimalsAndHomesActivity";

Node* waitsAtHomeOf(Player& child, const std::string& animal) {
    Node* shadow = child.waitsForPicture("shadow_" + animal);
    child.waitsUntilStill(shadow);
    return shadow;
}

}  // namespace

TEST(AnimalsAndHomesActivity, TheTrainStopsAtEachHomeAndTheScenesTakeTurns) {
    play::playOnBothFrames([](Player& child) {
        // In the order in which the train stops; the second of each pair is the word that must be
        // spoken after the drop.
        const std::pair<std::string, const char*> stops[] = {{"dog", "kennel"}, {"hen", "coop"}, {"horse", "stable"},
                                                             {"frog", "pond"},  {"lion", "den"}, {"rabbit", "burrow"}};
        child.opensGame(Game, "scene=scene1");
        child.waitsForWords("drag each animal");
        for (const auto& [name, home] : stops) {
            Node* shadow = waitsAtHomeOf(child, name);
            child.takesPicture("a stop");
            Node* animal = child.seesPicture("animal_" + name);
            child.drags(animal, shadow);
            // Compared exactly: the animal must snap to the shadow, not just lie near it.
            EXPECT_EQ(animal->position(), shadow->position());
            EXPECT_FALSE(child.canSee(shadow));
            EXPECT_LT(animal->z(), child.sees("engine")->z());  // the train passes in front of it
            child.waitsForWords(home, 2);
        }
        child.waitsForSound("fireworks");
        child.waits(0.7f);
        child.takesPicture("the train drives off");
        // After the rabbit the dog turns up again, so a new round has begun without any tap.
        child.waitsForPicture("animal_dog", 6);
        child.leaves();
    });
}

TEST(AnimalsAndHomesActivity, AnAnimalAtTheWrongHomeGoesBackAndAnUnknownSceneIsTheFirst) {
    play::play([](Player& child) {
        child.opensGame(Game, "scene=../other");
        // A scene that isn't known must still begin with the dog, the first stop of scene1.
        Node* shadow = waitsAtHomeOf(child, "dog");
        Node* hen = child.seesPicture("animal_hen");
        // Both noted before the drop: the hen must return to exactly this place, and the train
        // must not drive on, which would move the shadow.
        const Point wagon = hen->position(), stop = shadow->position();
        child.drags(hen, shadow);
        EXPECT_TRUE(child.heardId("effect_card_flip"));
        child.waits(4);
        EXPECT_EQ(hen->position(), wagon);
        EXPECT_EQ(shadow->position(), stop);
    });
}
