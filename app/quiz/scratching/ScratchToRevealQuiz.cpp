/*
 * Shows one picture under a cover to be rubbed off and plays an ending that fits its theme.
 * getData takes the set and the object from the shared rotation and describes the picture, plus a
 * clock for the number theme; loadView fixes the pivots of the clock's hands. When the picture is
 * free, the click handler removes what is left of the cover and remembers the node, and
 * onQuizProcessingComplete runs the ending on it before it reports completion. Theme ids and the
 * set's third and fourth keys choose the variants throughout.
 */
#include "quiz/scratching/ScratchToRevealQuiz.h"

#include "common/Url.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizTurns.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

constexpr const char* Name = "ScratchToRevealQuiz";
const QuizRow<ScratchToRevealQuiz> row(Name);

// It lives outside the quiz object, so the turns go on from one play to the next.
SetRotation turns("STRQ");

// Sets with ways of their own.
constexpr std::string_view LargeAnimals = "animal_scratch", Numbers = "number_name_scratch_2";

constexpr std::string_view ClockHand = "clockHand";
constexpr const char* BubbleImage = "common/chrome/quiz/bubble_3.png";
constexpr int RevealedZ = 20000;

struct OwnCover {
    std::string_view objectName, image, particle;
};
constexpr OwnCover OwnCovers[] = {
    {"snow_background", "playground/scratch_to_reveal/snow.png", "common/chrome/quiz/snowflake.png"},
    {"window_background_2", "playground/scratch_to_reveal/window_dust.png", BubbleImage},
    {"computer_background", "playground/scratch_to_reveal/screen_dust.png", ""}};

}  // namespace

// The set's keys: 1 the reward's sound, 2 the question's word, 3 a special background, trail or ending, 4 an own cover.
AttributeQuizSchema* ScratchToRevealQuiz::getData() {
    openQuizSet({.chooseSet = [](std::size_t count) { return turns.getLocalSetIndex(count); }});
    panelAdSupported = true;
    // The list index depends on quizSetIndex, so the set has to be opened first.
    currentObject_ = &quizSet->objects[turns.getLocalListIndex(quizSetIndex, quizSet->objects.size())];

    // A copy, so that filling in the question and the background leaves the catalogue's set as it
    // was.
    QuizTextsSchema texts = *quizSet;
    texts.question = filled(texts.question, texts.customKey2);
    if (texts.customKey3 == "hasImageBg") texts.bgImg = currentObject_->bgImg;
    if (texts.customKey3 == "hasCompletionAnimation") texts.bgImg = filled(texts.bgImg, currentObject_->name);
    AttributeQuizSchema* quiz = createQuizSchema(texts, texts.customKey2);
    if (quizSet->id == Numbers) createClockSprite(quiz, std::atoi(currentObject_->text.c_str()));
    createQuizSprite(quiz);
    return quiz;
}

Rect ScratchToRevealQuiz::getPictureArea() const {
    if (quizSet->customKey3 == "hasImageBg") {
        const Size size{float(currentObject_->w), float(currentObject_->h)};
        // The catalogue shifts its places only for very wide screens.
        const Point middle =
            shifted({float(currentObject_->x) - Utilities::getVisWidthAdjIf19by9(), float(currentObject_->y)});
        // The record gives the middle, the rectangle needs a corner: a middle of (240, 160) and a
        // size of 200 by 100 give (140, 110).
        return {middle - size.center(), size};
    }
    if (quizSet->id == LargeAnimals) return canvas();
    constexpr float Margin = 40;
    const Point shift = hasOwnCover() ? Point{} : quizSet->id == Numbers ? Point{3.7f, 15.7f} : Point{0, -15};
    // A canvas of 480 by 320 leaves 400 by 240. The shift moves this area without changing its
    // size.
    return {canvasOrigin + Point{Margin, Margin} + shift,
            {canvasSize.width - 2 * Margin, canvasSize.height - 2 * Margin}};
}

void ScratchToRevealQuiz::createQuizSprite(AttributeQuizSchema* quiz) const {
    const Rect area = getPictureArea();
    AttributeSpriteSchema* picture = quiz->add(AttributeSpriteSchema::create(currentObject_->imgSrc, area.center()));
    picture->spriteName = currentObject_->name;
    picture->hasTouchActions = false;
    picture->isScratchable = picture->hasEmitter = true;
    picture->attributes[ScratchKey] = Name;
    // An area of 400 by 240 with a share of 0.78 gives a fit size of 312 by 220, one unit lower
    // than the middle.
    auto fitLower = [&](float widthShare) {
        picture->position.y -= 1;
        picture->fitSize = {area.width * widthShare, area.height - 20};
    };

    // The first match wins. The own cover is asked for after two of the themes, so these keep
    // their treatment even when the fourth key is set.
    const std::string& theme = quizSet->id;
    if (theme == "vehicle_scratch_1") {
        fitLower(1);
        if (quizSet->customKey3 == "bubble_emitter") picture->emitterTexture = BubbleImage;
    } else if (theme == Numbers) {
        Url screen(
            PotpourriSprite::createSpriteInsideSpriteUri("quizchrome_set1_scratch_screen", currentObject_->objectId));
        screen.addParam("scratchLayerFileUri", "quizchrome_set1_scratch_layer");
        picture->imageUri = screen.getUri();
        picture->overlayImage = "common/chrome/quiz/scratch_layer.png";
    } else if (hasOwnCover()) {
        const auto* cover = std::ranges::find(OwnCovers, currentObject_->name, &OwnCover::objectName);
        // A name that is not in the table leaves overlay and particle as the record had them.
        if (cover != std::end(OwnCovers)) {
            picture->overlayImage = cover->image;
            picture->emitterTexture = cover->particle;
        }
    } else if (theme == "vehicle_scratch_2") {
        fitLower(0.78f);
    } else if (theme == "animal_scratch_2") {
        fitLower(1);
    } else {
        picture->fitSize = area.size();
    }
    if (theme == "image_scratch_ping" && currentObject_->name == "window_background_2") picture->position.y -= 16;
}

// It shows the hidden number as a full hour.
void ScratchToRevealQuiz::createClockSprite(AttributeQuizSchema* quiz, int hour) const {
    const float x = Utilities::isAspect4by3() ? 0.19f * canvasSize.width : canvasOrigin.x + 0.14f * canvasSize.width;
    auto addPart = [&](std::string_view part, int z) {
        auto* record = quiz->add(
            createDecorativeSprite(filled("common/chrome/quiz/{0}.png", part), {x, 0.6f * canvasSize.height}));
        record->zIndex = z;
        // Both hands share one selector, by which loadView finds them; the dial must not have it,
        // or its anchor would move too.
        if (part != "dial") record->selector = ClockHand;
        return record;
    };
    addPart("dial", 1);
    addPart("minute_hand", 2);
    // Twelve hours make 360 degrees, so 3 turns the hand by 90. The minute hand stays unturned,
    // which is the full hour.
    addPart("hour_hand", 3)->rotation = hour * 30;
}

void ScratchToRevealQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    // The hands turn about the middle of their lower end instead of their own centre.
    for (Node* hand : findNodes({ClockHand})) hand->setAnchor(0.5f, 0);
}

void ScratchToRevealQuiz::onSolutionSpriteClicked(Node* picture) {
    if (!hasOwnCover()) addSparkleEffectToNode(picture);
    if (Node* cover = DomUtils::querySelector(picture, "overlayCanvas")) cover->remove();
    // Set before the base handler is called, since the ending works on this node.
    revealedSprite_ = picture;
    AttributeBasedQuizLayer::onSolutionSpriteClicked(picture);
}

// --- the end

void ScratchToRevealQuiz::onQuizProcessingComplete() {
    revealedSprite_->setZ(RevealedZ);
    // getEnding is evaluated before the sequence starts, so the films it starts itself run beside
    // the returned action, and complete waits for that action alone.
    revealedSprite_->run(sequence(getEnding(), call([this] { complete(); })));
}

// The object's own sound goes first, then the rule of the set's type, then the set's first key and
// last the object's name. In a solar system set, "mars" becomes "solar_system_planet_mars", while
// the sun keeps its text.
std::string ScratchToRevealQuiz::getRewardSound() const {
    const QuizSetObjectDataSchema& object = *currentObject_;
    if (!object.audioId.empty()) return object.audioId;
    if (quizSet->type == "animal") return "sound_of_" + object.text;
    if (quizSet->type == "solar_system") {
        return object.text == "alphabet_object_sun" ? object.text : "solar_system_planet_" + object.text;
    }
    return quizSet->customKey1.empty() ? object.name : quizSet->customKey1;
}

// Starts what plays on by itself, and answers what the scoreboard has to wait for.
Action ScratchToRevealQuiz::getEnding() {
    const QuizSetObjectDataSchema& object = *currentObject_;
    // One frame alone makes no film.
    const bool hasFrames = object.frameCount >= 2;
    const Action reward = say(getRewardSound());
    Node* picture = revealedSprite_;

    if (quizSet->customKey3 == "frame_audio_sync") {
        if (hasFrames) {
            // These frames count from 0, so five of them run from 0 to 4, on a new picture laid
            // over the old one. The films below count from 1 and play on the picture itself.
            addPictureInCenter(picture, filled(object.frameFormat, 0), 100)
                ->run(film(object.frameFormat, 0, object.frameCount - 1, 0.1f));
        }
        return reward;
    }
    if (quizSet->id == "shape_name_scratch_v2") {
        if (hasFrames) picture->run(film(object.frameFormat, 1, object.frameCount, 0.1f));
        return reward;
    }
    if (quizSet->customKey3 == "hasCompletionAnimation") {
        if (hasFrames) picture->run(film(object.frameFormat, 1, object.frameCount, 0.3f, 3));
        // The reward's sound is left out here, and the film may still be running when the wait is
        // over.
        return wait(0.6f);
    }
    if (quizSet->id == LargeAnimals) {
        // The sound runs on the picture, two seconds in, while the interlude shows the frames. Its
        // pattern comes from the first image: "lion_1.png" becomes "lion_{0}.png".
        picture->run(sequence(wait(2), reward));
        const std::string pattern = Utilities::strReplace(object.imgSrc, "_1.png", "_{0}.png");
        return sequence(interlude(pattern, 1, object.frameCount, 0.5f), wait(0.6f));
    }
    const Action sayColor = object.color.empty() ? Action() : sequence(wait(0.2f), say(object.color));
    // A scale of 1 grows to 1.2 and returns, which takes 1.2 seconds with the wait.
    const Action pulse = sequence(scaleTo(0.5f, picture->scale() + 0.2f), scaleTo(0.5f, picture->scale()), wait(0.2f));
    return sequence(sayColor, wait(0.6f), reward, pulse);
}

// --- what is reported and remembered

QuizReport ScratchToRevealQuiz::getQuizReport(EventType) const {
    // The object may not be chosen yet when a report is asked for; its id is then left out.
    return {"scratching_" + (currentObject_ ? currentObject_->objectId : "") + "_{0}"};
}

void ScratchToRevealQuiz::onQuizQuitEvent() {
    turns.updateIdxListOnQuit();
    AttributeBasedQuizLayer::onQuizQuitEvent();
}

void ScratchToRevealQuiz::leave() {
    logDetail("WhLog::ScratchToRevealQuiz::~ScratchToRevealQuiz");
    // Without a chosen object nothing was played, so nothing is counted.
    if (currentObject_) {
        countPlay(*this, "ScratchToRevealQuizCounter", Name,
                  SetRotation::getTotalElementsFromAllSets(quizDescription->sets));
    }
    AttributeBasedQuizLayer::leave();
}

}  // namespace WhApp::Quiz
