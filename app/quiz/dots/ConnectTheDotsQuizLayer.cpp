// The three quizzes that end with the picture.
#include "kit/kit.h"
#include "quiz/dots/DotsQuizLayer.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

// Because keys are given, the base class takes sets and pictures from a rotation instead of the
// link. The third quiz has other keys, so the two rotations are stored apart.
const DotsSettings firstSettings{.storedKeys = "CTDQ",
                                 .ownBanner = true,
                                 .joinsByItself = true,
                                 .spacing = 70,
                                 .belowMiddle = 0.06f,
                                 .largeScale = 0.8f,
                                 .lineRadius = 2,
                                 .lineColor = {0x4B, 0xDA, 0x9B, 255}};
const DotsSettings secondSettings;
const DotsSettings thirdSettings{.storedKeys = "CTDQV2",
                                 .ownBanner = true,
                                 .joinsByItself = true,
                                 .slides = false,
                                 .drawsSlowly = true,
                                 .spacing = 60,
                                 .belowMiddle = 0.06f,
                                 .largeScale = 0.8f};
// One turn for each quiz, so that playing one doesn't move the others on.
DotsTurn firstTurn, secondTurn, thirdTurn;

// Each picture belongs to the sky, the land or the water, which gives it its background and its dots.
class ConnectTheDotsQuizLayer : public DotsQuizLayer {
public:
    ConnectTheDotsQuizLayer() : DotsQuizLayer(firstSettings, firstTurn) {}

    AttributeQuizSchema* getData() override {
        AttributeQuizSchema* quiz = DotsQuizLayer::getData();
        pictureKind_ = shownObject->text;
        // A picture that names no kind gets sky or land by chance, but not water.
        if (pictureKind_.empty()) pictureKind_ = Utilities::getRandomNumberWithinRange(0, 2) == 0 ? "sky" : "land";
        // Replaces the background that the base class set with an empty kind. The kind has to be
        // known by now, as chooseDotLook reads it when the view is loaded.
        quiz->backgroundImage = filled(quizSet->bgImg, pictureKind_);
        return quiz;
    }

    // Analytics hears the framework's four events, and no stages.
    QuizReport getQuizReport(EventType) const override {
        // The last {0} is left in the text for the event. A report asked for before a picture is
        // chosen has an empty id.
        return {.context = "connecting_" + (shownObject ? shownObject->objectId : "") + "_{0}"};
    }
    // Goes straight to the framework's handler, past the one of DotsQuizLayer.
    void onQuizSkippedEvent() override { QuizBaseLayer::onQuizSkippedEvent(); }
    void onQuizQuitEvent() override { QuizBaseLayer::onQuizQuitEvent(); }

private:
    // The base class still calls this at the start and at the end, and here those calls log
    // nothing.
    void logStage(EventType) const override {}

    DotLook chooseDotLook() const override {
        static const std::map<std::string, DotLook> Looks{
            {"sky",
             {.image = "common/chrome/quiz/star_dots_2.png",
              .joinedImage = "common/chrome/quiz/star_dots.png",
              .labelColor = Color3::Black}},
            {"land", {"common/chrome/quiz/button_dots.png", "common/chrome/quiz/button_dots_2.png"}},
            {"water", {"common/chrome/quiz/bubble_dots.png", "common/chrome/quiz/bubble_dots_2.png"}}};
        // The look for a kind that isn't in the table: grey dots that turn pink.
        DotLook look{"common/chrome/app/dot_grey.png", "common/chrome/app/dot_pink.png"};
        if (Looks.contains(pictureKind_)) look = Looks.at(pictureKind_);
        const std::string& labels = quizSet->customKey1;
        // "shape" gives numbers here, where the base class would toss a coin between numbers and
        // letters.
        if (labels == "number" || labels == "shape") look.dotLabelType = DotLabelType::Number;
        if (labels == "alphabet") look.dotLabelType = DotLabelType::Alphabet;
        return look;
    }

    // The set's keys: 1 the dots' labels, 2 what the finished picture does.
    void animateFinalImage() override {
        const std::string& ending = quizSet->customKey2;
        // The picture leaves to the left here, whatever its attributes say.
        if (ending == "moveAnimation") moveImageAway(false);
        if (ending == "scaleAnimation") bounceImage();
        if (ending == "frameAnimation") imageSprite->run(frameAnimation(3));
        // A picture that moves away has its whoosh, so its name is said only if the labels are
        // "shape".
        if (quizSet->customKey1 == "shape" || ending == "scaleAnimation" || ending == "frameAnimation")
            playSound(shownObject->audioId);
        // Called at once, while the animation still runs.
        complete();
    }

    std::string pictureKind_;
};

// The finger slides from dot to dot, and the link names the set.
class ConnectTheDotsQuizLayerV2 : public DotsQuizLayer {
public:
    ConnectTheDotsQuizLayerV2() : DotsQuizLayer(secondSettings, secondTurn) {}
};

// The dots are tapped, and the outline draws itself with sparkles, before the picture's own background.
class ConnectTheDotsQuizLayerV3 : public DotsQuizLayer {
public:
    ConnectTheDotsQuizLayerV3() : DotsQuizLayer(thirdSettings, thirdTurn) {}

    AttributeQuizSchema* getData() override {
        AttributeQuizSchema* quiz = DotsQuizLayer::getData();
        // A picture without a background of its own keeps the one from the set.
        if (!shownObject->bgImg.empty()) quiz->backgroundImage = shownObject->bgImg;
        return quiz;
    }
};

const QuizRow<ConnectTheDotsQuizLayer> firstRow("Ivyreach");
const QuizRow<ConnectTheDotsQuizLayerV2> secondRow("IvyreachV2");
const QuizRow<ConnectTheDotsQuizLayerV3> thirdRow("IvyreachV3");

}  // namespace

}  // namespace WhApp::Quiz
