/*
 * Lets a few monkeys or gnomes run from their places in a picture to hidden ones and counts each
 * tap on a tree or mushroom as a hit or a miss. getData picks the hiders at random and marks them
 * as solutions; loadView adds the covers, sends the hiders off and opens the search only when they
 * have arrived. Each tap goes through checkIfSolution, which compares the cover with the hiders
 * still in solutionSet. Every find ends in onHiderFound, which shrinks that set and finishes the
 * quiz when it is empty.
 */
#include "quiz/seeking/HideAndSeekQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<HideAndSeekQuiz> row("HideAndSeekQuiz");

// Must not exceed the six entries of Places, because hideMonkeys gives each hider a place of its
// own by index.
constexpr int MostHiders = 4;
// The peeking monkey lies below the hidden ones, while a dancing gnome rises above them and above
// the gnome that shakes its head.
constexpr int PeekingZ = 5, HiddenZ = 10, HeadShakerZ = 500, DancingZ = 5000;
constexpr float RunSeconds = 0.6f, GnomeSecondsPerFrame = 0.08f;
constexpr std::string_view JunglePicture = "common/scenes/scene169/{0}{1}.png";
constexpr std::string_view PeekFrame = "common/scenes/scene169/monkey_{0}_hint_{0}.png";
constexpr std::string_view DanceFrame = "common/scenes/scene206/gnome_animation/hide_and_seek_gnome_correct{0}.png";
constexpr std::string_view ShakeFrame =
    "common/scenes/scene206/gnome_wrong_animation/hide_and_seek_gnome_wrong_{0}.png";

using Places = std::array<HideAndSeekQuiz::HidingPlace, 6>;
// Each entry holds the hider's place and then the point where a hint appears, 25 to 28 points
// further right and 23 to 30 higher.
constexpr Places UsualPlaces = {{{{77, 167}, {105, 191}},
                                 {{178, 236}, {205, 260}},
                                 {{368, 235}, {395, 258}},
                                 {{499, 202}, {524, 225}},
                                 {{425, 80}, {451, 107}},
                                 {{196, 62}, {222, 92}}}};
constexpr Places SecondPlaces = {{{{112.1f, 135.3f}, {139, 159}},
                                  {{454.5f, 117.1f}, {481, 141}},
                                  {{198.2f, 215.2f}, {225, 239}},
                                  {{339.2f, 69.6f}, {366, 94}},
                                  {{191.4f, 68.9f}, {218, 93}},
                                  {{392.2f, 215.8f}, {419, 240}}}};

// On a narrow screen everything moves closer together, or the outer places would lie beside it.
Point squeezed(Point point) {
    // Only the distance from the middle shrinks. At a width of 426 the factor is 0.75, so a point
    // 100 from the middle ends up 75 from it; from 568 upwards the factor stays 1.
    constexpr float FullWidth = 568;
    const float width = Utilities::getVisibleSize().width;
    return {width / 2 + (point.x - width / 2) * std::min(width / FullWidth, 1.f), point.y};
}

}  // namespace

// "customKey2": the selectors of those who hide.
AttributeQuizSchema* HideAndSeekQuiz::getData() {
    openQuizSet();
    panelAdSupported = true;
    sceneObjects_ = QuizScene(quizSet->objectSrc).objects();
    // A copy to filter, shuffle and cut, since createSceneObjects still needs the whole list for
    // the trees and mushrooms.
    QuizScene::Objects hiders = sceneObjects_;
    std::erase_if(hiders, [](auto* object) { return object->objectId != "monkey" && object->objectId != "gnome"; });
    requireContent(!hiders.empty(), quizSet->objectSrc + " has nobody to hide");
    std::ranges::shuffle(hiders, rng());
    // One to four hiders, but no more than the scene has: if 4 are drawn and the scene holds 2,
    // both hide.
    hiders.resize(std::min(hiders.size(), std::size_t(1 + randomBelow(MostHiders))));

    AttributeQuizSchema* quiz = createQuizSchema(*quizSet);
    for (std::size_t i = 0; i < hiders.size(); ++i) {
        AttributeSpriteSchema* hider = quiz->add(createSceneSprite(*hiders[i]));
        hider->scale = hiders[i]->scale;
        hider->selector = filled(quizSet->customKey2, i);
        hider->spriteName = hiders[i]->name;
        // The child taps the cover and not the hider, which is found by its position instead.
        hider->isTouchable = false;
        hider->isSolution = true;
    }
    return quiz;
}

void HideAndSeekQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    createSceneObjects();
    // The search opens 2.1 seconds after the start, when the run of 0.6 seconds is over. An
    // earlier tap would compare the cover with a hider still on its way.
    run(sequence(wait(1.5f), call([this] { hideMonkeys(); }), wait(RunSeconds), call([this] { isSearching_ = true; })));
}

void HideAndSeekQuiz::createSceneObjects() {
    for (std::size_t i = 0; i < sceneObjects_.size(); ++i) {
        const RealWorldSceneObjectSchema& object = *sceneObjects_[i];
        const std::string& kind = object.objectId;
        // Monkeys and gnomes are left out here because the chosen ones already come as sprites of
        // the quiz, and those not chosen must not show.
        if (kind != "tree" && kind != "mushroom" && kind != "santa") continue;
        Sprite* sprite =
            addPicture(this, object.imgSrc, squeezed({object.x, object.y}), object.zIndex, filled("{0}_{1}", kind, i));
        // This one is mere scenery and gets no tap.
        if (kind == "santa") continue;
        // The kind and the name are taken by value, as the tap comes long after this loop has
        // ended.
        const auto lookBehind = [this, sprite, isTree = kind == "tree", name = object.name] {
            isTree ? animateTree(sprite) : animateMushroom(sprite, name);
        };
        onTap(sprite, lookBehind, {.allowed = [this] { return isSearching_; }});
    }
}

void HideAndSeekQuiz::hideMonkeys() {
    Places places = quizSet->id == "set_2" ? SecondPlaces : UsualPlaces;
    // The shuffle moves whole entries, so a place keeps its own hint, and no two hiders share a
    // place.
    std::ranges::shuffle(places, rng());
    for (std::size_t i = 0; i < solutionSet.size(); ++i) {
        const Point place = squeezed(shifted(places[i].place));
        solutionSet[i]->run(moveTo(RunSeconds, place));
        solutionSet[i]->setZ(HiddenZ);
        // The hint keeps its unsqueezed distance from the place: for the first usual entry it is
        // 28 to the right and 24 up, on a narrow screen too.
        hintPositions_[solutionSet[i]] = place + places[i].hint - places[i].place;
    }
}

// A hider counts as found when its position lies within the cover's bounding box. Those found
// earlier have left solutionSet and are no longer met here.
AttributeQuizBaseSprite* HideAndSeekQuiz::checkIfSolution(const Node* cover) {
    incInteraction();
    for (AttributeQuizBaseSprite* hider : solutionSet) {
        if (!cover->boundingBox().contains(hider->position())) continue;
        correctAttempt();
        return hider;
    }
    wrongAttempt();
    return nullptr;
}

void HideAndSeekQuiz::animateTree(Node* tree) {
    AttributeQuizBaseSprite* gnome = checkIfSolution(tree);
    if (!gnome) {
        playSound("effect_monkey_hint_2");
        addPicture(this, filled(ShakeFrame, 1), tree->position(), HeadShakerZ)
            ->run(sequence(film(ShakeFrame, 1, 3, GnomeSecondsPerFrame, 7), wait(0.1f), removeSelf()));
        return;
    }
    // The gnome is out, so a further tap on this tree must not count as a miss.
    tree->removeListeners();
    tree->run(scaleTo(1.5f, 0.2f));
    gnome->setZ(DancingZ);
    gnome->setScale(1);
    gnome->run(forever(film(DanceFrame, 0, 19, GnomeSecondsPerFrame)));
    onHiderFound(gnome);
}

void HideAndSeekQuiz::animateMushroom(Node* mushroom, const std::string& name) {
    AttributeQuizBaseSprite* monkey = checkIfSolution(mushroom);
    if (!monkey) {
        // The search closes with the last find, so somebody is still hidden here, and hideMonkeys
        // has noted a hint for each hider.
        showHintSprite(hintPositions_[anyOf(solutionSet)]);
        return;
    }
    mushroom->run(animate({filled(JunglePicture, name, ""), filled(JunglePicture, name, "_small")}, 0.1f));
    // Five frames of 0.1 seconds; the empty ending comes last, so that the monkey is left with its
    // usual face.
    Frames grin;
    for (const char* ending : {"_smile_1", "_smile_2", "_smile_1", "_smile_2", ""}) {
        grin.emplace_back(filled(JunglePicture, monkey->recordName, ending));
    }
    monkey->run(animate(std::move(grin), 0.1f));
    onHiderFound(monkey);
}

// One of two monkeys peeks out, each with a call of its own.
void HideAndSeekQuiz::showHintSprite(Point place) {
    const bool isFirst = randomBelow(2) == 0;
    const std::string frame = filled(PeekFrame, isFirst ? 1 : 2);
    Sprite* monkey = addPicture(this, filled(frame, 1), place, PeekingZ);
    monkey->run(film(frame, 2, isFirst ? 3 : 6, 0.2f));
    monkey->run(sequence(wait(0.5f), removeSelf()));
    playSound(filled("effect_monkey_hint_{0}", isFirst ? 2 : 1));
}

// The hider must leave the set before the test for an empty one. The search closes before the quiz
// finishes, so that taps during the ending do nothing.
void HideAndSeekQuiz::onHiderFound(AttributeQuizBaseSprite* hider) {
    playSound("effect_monkey_laugh");
    removeSpriteFromSolutionSet(hider);
    if (!solutionSet.empty()) return;
    isSearching_ = false;
    finishQuiz();
}

}  // namespace WhApp::Quiz
