// A quiz on an empty stage: pictures are plain squares that the test makes, nothing is stored, and the
// hooks that the framework calls are written down.
#pragma once

#include "platform/PlatformInteropBase.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "tests/support/fingers.h"
#include "tests/support/package.h"

namespace WhApp {

// Plays the records that the test puts on it.
class TestQuiz : public AttributeBasedQuizLayer {
public:
    using Fill = std::function<void(AttributeQuizSchema&)>;
    // An empty function is allowed and makes getData() return null, which gives a quiz without
    // data.
    explicit TestQuiz(Fill fill) : fill_(std::move(fill)) {}

    AttributeQuizSchema* getData() override {
        if (!fill_) return nullptr;
        AttributeQuizSchema* quiz = AttributeQuizSchema::create();
        fill_(*quiz);
        return quiz;
    }
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }

    void onSolutionSpriteClicked(Node* sprite) override {
        // The solution set is asked before the base class handles the tap, so the note tells how
        // things stood at that moment.
        note(isInSolutionSet(sprite) ? "right (still to solve)" : "right", sprite);
        AttributeBasedQuizLayer::onSolutionSpriteClicked(sprite);
    }
    void onNonSolutionSpriteClicked(Node* sprite) override {
        note("wrong", sprite);
        AttributeBasedQuizLayer::onNonSolutionSpriteClicked(sprite);
    }
    // Unlike the click hooks, this one doesn't pass the call on, so the base class does nothing of
    // its own here. The same goes for the solved and match hooks.
    void onDropOverWrongHole(Node* sprite) override { note("wrong hole", sprite); }
    void quizSpecificHandler() override { calls.push_back("solved"); }
    void onCorrectSpriteMatch(Sprite* first, Sprite* second) override {
        note("joined", first);
        note("with", second);
    }
    void onWrongSpriteMatch(Sprite* first, Sprite*) override { note("not joined", first); }
    void onQuizProcessingComplete() override {
        calls.push_back("complete");
        AttributeBasedQuizLayer::onQuizProcessingComplete();
    }

    // Looks through the playing sprites before the reference sprites and returns the first with
    // that name, so a peg hides a hole of the same name. Null if there is none.
    AttributeQuizBaseSprite* find(std::string_view name) const {
        for (const QuizSprites* list : {&quizSprites, &referenceSprites}) {
            for (AttributeQuizBaseSprite* sprite : *list) {
                if (sprite->recordName == name) return sprite;
            }
        }
        return nullptr;
    }
    // Hands over the calls and leaves the list empty, so the next check sees just what came after
    // this one.
    std::vector<std::string> takeCalls() { return std::exchange(calls, {}); }
    std::vector<std::string> calls;

private:
    void note(const std::string& what, Node* sprite) {
        // The cast is unchecked: sprites that reach the hooks must be AttributeQuizBaseSprite.
        calls.push_back(what + " " + static_cast<AttributeQuizBaseSprite*>(sprite)->recordName);
    }
    Fill fill_;
};

class QuizTable : public PackageTest, protected testing_support::Fingers {
protected:
    QuizTable() {
        AppManager::get()->setPlatformInteropInstance(&platform);
        stage().reset();
        // Frame and design size are equal and the scale is 1, so a point on the stage is a pixel
        // of a picture.
        stage().setFrameSize({568, 320});
        stage().setDesignSize({568, 320});
        stage().setContentScale(1);
        stage().replaceScene(Scene::create());
        // The listeners below hang on the current scene, so the new one is given a step to take
        // its place first.
        stage().step();
        for (std::string_view event :
             {GameLayer::GameLayerEvent_RaiseLevelCompleteEvent, GameLayer::GameLayerEvent_RaiseGameSkipEvent}) {
            stage().scene()->on(event, [this, event](void* data) {
                heard.emplace_back(event);
                // An event without data leaves the stats of the one before in place.
                if (data) stats = *static_cast<QuizStatsSchema*>(data);
            });
        }
    }
    ~QuizTable() override {
        // The layers go first, while the platform they may call is still set. The pointer is
        // cleared last, because the platform is a member and ends with the fixture.
        stage().reset();
        textures().dropAll();
        AppManager::get()->setPlatformInteropInstance(nullptr);
    }

    // Pictures of the package, in points.
    std::string picture(const std::string& name, int width, int height) {
        Image* image = Image::create(width, height);
        // Four bytes per pixel, all at 255, make an opaque white picture.
        std::fill_n(image->data(), width * height * 4, std::uint8_t(255));
        return picture(name, image);
    }
    std::string picture(const std::string& name, const Image* image) {
        const std::string file = name + ".png";
        ship(file, image);
        return file;
    }

    template <class Layer = TestQuiz>
    Layer* play(TestQuiz::Fill fill) {
        return begin(make<Layer>(std::move(fill)));
    }
    // The layer is on the scene before it loads. After 0.6 seconds the calls made so far are
    // thrown away, so a test sees just what it causes itself. Any Layer used here needs a calls
    // list.
    template <class Layer>
    Layer* begin(Layer* quiz) {
        stage().scene()->add(quiz);
        AvailableQuizTypeSetSchema descriptor{.quizId = "TestQuiz", .complexity = "low"};
        quiz->tryLoad(&descriptor);
        stage().play(0.6f);
        quiz->calls.clear();
        return quiz;
    }

    PlatformInteropBase platform;
    std::vector<std::string> heard;  // events for the page
    QuizStatsSchema stats;
};

}  // namespace WhApp
