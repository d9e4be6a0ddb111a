/*
 * Picks a picture from a JSON description and splits its images into parts to trace and parts held
 * back as the reward. getData chooses a kind that has pictures, then one of its pictures, and
 * makes a record for each image. loadView brings only the traceable records into play, each with a
 * path from its starting point, and lays the colour board over them. Unusable content is stopped
 * by requireContent at three points: an unreadable file, no pictures, nothing to trace.
 */
#include "quiz/tracing/LearnToTrace.h"

#include "common/Utilities.h"
#include "controls/interactive/ColorPicker.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/tracing/LearnToTraceSchema.h"
#include "services/ResourceLoader.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<LearnToTrace> row("LearnToTrace");

// The order must match that of the sets in the description, for one index serves both.
constexpr const char* Kinds[] = {"number", "letter", "shape"};  // by the set's place
constexpr float ImageScale = 0.8f;
constexpr int ColorZ = 6000;

// Returns a place that is valid in both the sets and Kinds. Sets beyond the third are ignored and
// empty ones passed over: if only the second is empty, the choice is between 0 and 2.
std::size_t anyKindWithPictures(const LearnToTraceSchema& description) {
    std::vector<std::size_t> kinds;
    for (std::size_t kind = 0; kind < std::min(description.sets.size(), std::size(Kinds)); ++kind) {
        if (!description.sets[kind].objects.empty()) kinds.push_back(kind);
    }
    requireContent(!kinds.empty(), "it has no pictures");
    return anyOf(kinds);
}

// The first three count from the right edge, the others from the left; their menu counts from the middle.
std::vector<ColorBoardSchema> placedAround(Point middle, std::vector<ColorBoardSchema> colors) {
    constexpr std::size_t OnTheRight = 3;
    for (std::size_t i = 0; i < colors.size(); ++i) {
        // With the middle at 240, an x of 40 gives -200. One of the first three colours turns that
        // into 200, which is 40 from the right edge of a page 480 wide; a later one keeps -200,
        // which is 40 from the left edge.
        const float x = float(colors[i].x) - middle.x;
        colors[i].x = int(i < OnTheRight ? -x : x);
        colors[i].y = int(float(colors[i].y) - middle.y);
    }
    return colors;
}

AttributeSpriteSchema* recordOf(const LearnToTraceImageSetSchema& image, const std::string& directory, Point middle) {
    auto* record = AttributeSpriteSchema::create(directory + image.img, middle + Point{float(image.x), float(image.y)});
    record->zIndex = image.zIndex;
    record->scale = ImageScale;
    record->isSolution = image.type == "quiz";
    // An image is either traced or held back, so any type but "quiz" makes it part of the reward.
    record->showOnCompletion = !record->isSolution;
    record->traceStart = {float(image.sx), float(image.sy)};
    return record;
}

}  // namespace

AttributeQuizSchema* LearnToTrace::getData() {
    quizName = "LearnToTrace";
    const auto description = loadQuizJson(quizName, parseLearnToTraceJson);
    requireContent(description != nullptr, quizPath(quizName) + " can't be read");
    const std::size_t kind = anyKindWithPictures(*description);
    const LearnToTraceDataSetSchema& set = description->sets[kind];
    const LearnToTraceQuizSetSchema picture = anyOf(set.objects);
    // The middle is taken from the canvas, so the canvas must have its final size first. Images
    // and colour board are both placed from that middle.
    if (description->isFullBleed) resetCanvasSizeForFullBleed();
    const Point middle{canvas().midX(), heightBelowBanner() / 2};

    std::string word = ResourceLoader::format(resourceLoader->getLocString(std::string("word_") + Kinds[kind]), "");
    Utilities::trim(word);
    Utilities::tolower(word);
    AttributeQuizSchema* quiz = AttributeQuizSchema::create();
    quiz->backgroundImage = picture.background;
    quiz->questionBgColor = description->titleBGColor;
    quiz->questionText = ResourceLoader::format(resourceLoader->getLocString(set.question), word);
    // The sound is chosen by the plain name of the kind, not by the localized word that goes into
    // the question.
    quiz->questionAudioId = resourceLoader->getAudio(ResourceLoader::format(set.bgMusic, Kinds[kind]));
    quiz->hashKeys = {"colored_object"};
    quiz->colorBoard = placedAround(middle, description->colorSets);
    for (const auto& image : picture.imageSet) quiz->add(recordOf(image, description->directory, middle));
    scoreboardDelay = 2;  // the hidden images take that long to appear
    return quiz;
}

// The framework makes the hidden images when their time has come.
void LearnToTrace::loadView(AttributeQuizSchema* quiz) {
    for (AttributeSpriteSchema* record : quiz->sprites) {
        if (record->showOnCompletion) continue;
        AttributeQuizBaseSprite* part = addToPlay(record);
        part->isTraceable = true;
        part->generateTracePath(record->traceStart);
    }
    // Can be judged only after the loop, when the parts have come into play.
    requireContent(!solutionSet.empty(), "its picture has nothing to trace");
    add(ColorPicker::getInstance()->getColorBoard(quiz->colorBoard), ColorZ);
}

}  // namespace WhApp::Quiz
