/*
 * Shows three cakes with different words and a boy who reacts to the one that is tapped. getData
 * chooses the words and the solution first, since the bubble, the background and the cakes depend
 * on them. Right and wrong taps both end in onCakeTouched, which walks the boy over and runs a
 * timed script of films and sounds on the layer. A new tap stops the boy and that script before it
 * starts its own. The film frames are preloaded in loadItems, and leave cancels what is still
 * loading.
 */
#include "quiz/words/SightWordsQuiz.h"

#include "common/Fonts.h"
#include "controls/dialogs/WhLabel.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<SightWordsQuiz> row("SightWordsQuiz");

constexpr std::size_t CakeCount = 3;
// From back to front: a note stands behind its plate, the boy in front of the plates but behind
// the cakes, and the bubble above them all.
constexpr int TableZ = 10, NoteZ = 90, PlateZ = 100, BoyZ = 200, CakeZ = 201, BubbleZ = 10000;
// Marks the running script on the layer, so that the next tap can stop it without touching other
// actions.
constexpr int ReactionTag = 5555;
constexpr float WalkSpeed = 150;  // points a second
constexpr float NoteTextSize = 20, PanelTextSize = 80;

constexpr std::string_view Background = "common/scenes/scene207/bg_{0}.png";
constexpr std::string_view TableImage = "common/scenes/scene207/wooden_table.png";
constexpr std::string_view PlateImage = "common/scenes/scene207/sight_words_plate.png";
constexpr const char* CakeImage = "common/scenes/scene207/sight_words_cupcake.png";
constexpr std::string_view NoteImage = "common/scenes/scene207/sight_words_note.png";
constexpr std::string_view NoteColorImage = "common/scenes/scene207/sight_words_note_colour.png";
constexpr std::string_view PanelImage = "common/scenes/scene207/popup_panel.png";
constexpr std::string_view Recording = "common/words/sight_words/word_{0}.mp3";

// One numbered series of pictures. Frame "last" is included, so Looking has 100 frames and takes
// 100 * 0.04 = 4 seconds in one direction.
struct BoyFilm {
    std::string_view frame;
    int last;
    float secondsPerFrame;

    Action forwards() const { return film(frame, 0, last, secondsPerFrame); }
    Action backwards() const { return film(frame, last, 0, secondsPerFrame); }
};
constexpr BoyFilm Looking{"common/scenes/scene207/animation_frames/looking/animation_looking00{0}.png", 99, 0.04f};
constexpr BoyFilm Picking{"common/scenes/scene207/animation_frames/picking/animation_picking00{0}.png", 84, 1.f / 24};
constexpr BoyFilm Reaction{"common/scenes/scene207/animation_frames/reaction/animation_reaction00{0}.png", 94, 0.04f};

// Different words for the cakes.
std::vector<SightWordsSchema> populateSightWordsList() {
    std::vector<SightWordsSchema> all = *loadObjectFile("sight_words_set1", parseSightWordsJson), chosen;
    std::ranges::shuffle(all, rng());
    for (const SightWordsSchema& entry : all) {
        // The list may hold a word more than once. Two cakes with the same word would both count
        // as right, because loadItems compares the words.
        if (std::ranges::count(chosen, entry.word, &SightWordsSchema::word) == 0) chosen.push_back(entry);
        if (chosen.size() == CakeCount) return chosen;
    }
    throw NothingToPlay("json/objectMeta/sight_words_set1.json has too few words");
}

// 4:3 screens get 0.6, those below 1.9, such as 16:9 with about 1.78, get 0.7, and wider ones the
// full size.
float cakeScale() {
    if (Utilities::isAspect4by3()) return 0.6f;
    return Utilities::getAspectRatio() < 1.9f ? 0.7f : 1;
}

Label* addWord(Node* parent, const std::string& word, float size) {
    Label* label = WhLabel::createLabel(word, Fonts::textBold(), size);
    label->setColor(Color3::Black);
    label->setPosition(parent->contentSize().center());
    parent->add(label, 10);
    return label;
}

}  // namespace

AttributeQuizSchema* SightWordsQuiz::getData() {
    openQuizSet({.fullBleed = QuizOpening::FullBleed::Always});
    // Leaves time for the right cake: after the walk, 4 + 3.4 + 3.2 = 10.6 seconds pass before the
    // panel appears, and it fades in for another 1.5.
    scoreboardDelay = 15;
    const std::vector<SightWordsSchema> sightWords = populateSightWordsList();
    solution_ = anyOf(sightWords);

    // A copy, because the text in quizSet is still needed below as the pattern for the question.
    QuizTextsSchema texts = *quizSet;
    texts.question.clear();  // is a text here, no id
    AttributeQuizSchema* quiz = createQuizSchema(texts, solution_.word);
    quiz->questionText = filled(quizSet->question, solution_.word);
    quiz->backgroundImage = filled(Background, solution_.category);
    quiz->showQuestionBubble = false;
    addHintBubble();
    loadItems(quiz, sightWords);
    return quiz;
}

void SightWordsQuiz::addHintBubble() {
    const std::string image = imageOf("quizchrome_set1_hint_bubble_2");
    const Size size = sizeOf(image);
    // The centre is 0.52 widths from the right edge, so a bubble 200 wide leaves a margin of 4
    // points.
    const Point place = canvasOrigin + Point{canvasSize.width - 0.52f * size.width, 1.6f * size.height};
    Sprite* bubble = addPicture(this, image, place, BubbleZ, "wordBubble");
    Sprite* text = PotpourriSprite::create(
        filled("potsprite://spriteWithTextOnly/?text={0}&color={1}", solution_.word, solution_.color));
    text->setPosition(shareOf(bubble, 0.5f, 0.6f));
    scaleToFit(text, size);
    bubble->add(text, 10);
}

void SightWordsQuiz::loadItems(AttributeQuizSchema* quiz, const std::vector<SightWordsSchema>& sightWords) {
    for (const BoyFilm& each : {Looking, Picking, Reaction}) {
        preloadFilm(each.frame, 0, each.last);
        // Every preloaded frame is also listed for purging, 100 + 85 + 95 = 280 in all. A film
        // added to the loop above gets both.
        for (int number = 0; number <= each.last; ++number) texturesToPurge.push_back(filled(each.frame, number));
    }
    const Size table = sizeOf(TableImage), plate = sizeOf(PlateImage);
    addPicture(this, TableImage, canvasOrigin + table.center() - Point{0, 16}, TableZ);

    const GridSchema cakeGrid = gridOver(partOf(canvas(), 0.15f, 0, 0.8f, 0.33f), 1, CakeCount);
    const float scale = cakeScale();
    for (std::size_t i = 0; i < CakeCount; ++i) {
        const Point cell = cakeGrid.cells[i];
        addPicture(this, PlateImage, cell - Point{0, plate.height}, PlateZ, filled("plate_{0}", i));
        // A smaller cake is set lower, to stay on its plate: at scale 0.6 and with a plate 50 high
        // it moves down 20 points, at full scale not at all.
        auto* cake =
            quiz->add(AttributeSpriteSchema::create(CakeImage, cell - Point{0, (1 - scale) * plate.height}, CakeZ));
        cake->selector = filled("cake_{0}", i);
        cake->isSolution = sightWords[i].word == solution_.word;
        cake->scale = scale;
        addNote(sightWords[i], cell - Point{0.7f * scale * plate.width, 10}, 0.8f * scale, i);
    }

    const std::string boy = filled(Looking.frame, 0);
    // Puts the lower edge of his picture at 0.35 of the table's height, less 13: with a table 200
    // high, 57 points above the canvas's lower edge.
    const Point place{canvasSize.width / 2, sizeOf(boy).height / 2 + 0.35f * table.height - 13};
    boy_ = addPicture(this, boy, canvasOrigin + place, BoyZ, "boy");
}

void SightWordsQuiz::addNote(const SightWordsSchema& word, Point place, float scale, std::size_t index) {
    Sprite* note = addPicture(this, NoteImage, place, NoteZ, filled("signboard_{0}", index));
    note->setScale(scale);
    Sprite* color = addPictureInCenter(note, NoteColorImage, 1);
    color->setScale(0.8f);
    color->setColor(Utilities::parseHexColor(word.color));
    addWord(note, word.word, NoteTextSize)->setRotation(-2.5f);
}

void SightWordsQuiz::onSolutionSpriteClicked(Node* cake) {
    AttributeBasedQuizLayer::onSolutionSpriteClicked(cake);
    onCakeTouched(cake, true);
}

void SightWordsQuiz::onNonSolutionSpriteClicked(Node* cake) {
    AttributeBasedQuizLayer::onNonSolutionSpriteClicked(cake);
    onCakeTouched(cake, false);
}

// Both the boy's own actions and the script must stop, or steps of an earlier tap would still come
// in between. The walk is then measured from wherever he halted: 300 points take 2 seconds, and
// none if he is already there.
void SightWordsQuiz::onCakeTouched(Node* cake, bool isSolution) {
    boy_->stopActions();
    stopActions(ReactionTag);
    const float walk = std::abs(boy_->position().x - cake->position().x) / WalkSpeed;
    boy_->run(moveTo(walk, {cake->position().x, boy_->position().y}));
    std::vector<Cue> steps{{walk, [this, isSolution] { startBoyLookingAnimation(isSolution); }}};
    if (isSolution) {
        // Each time counts from the step before. Looking is given its full 4 seconds; Picking
        // would last 85 / 24, about 3.5, and is replaced by the reaction after 3.4.
        steps.push_back({4, [this, cake] { startBoyPickingAnimation(cake); }});
        steps.push_back({3.4f, [this] { startBoyReactionAnimation(); }});
        steps.push_back({3.2f, [this] { showPopupPanel(); }});
    } else {
        // The film up and back takes 8 seconds, so this sounds 2.4 seconds into the way back.
        steps.push_back({6.4f, say("effect_aha")});
    }
    run(script(steps), ReactionTag);
}

// From a wrong cake he looks up again.
void SightWordsQuiz::startBoyLookingAnimation(bool isSolution) {
    playSound("effect_hmm");
    boyPlays(isSolution ? Looking.forwards() : sequence(Looking.forwards(), Looking.backwards()));
}

// Once his hand is there, the cake is part of the film.
void SightWordsQuiz::startBoyPickingAnimation(Node* cake) {
    boyPlays(Picking.forwards());
    // A third of a second is eight frames of Picking at 24 a second. A change of that film's speed
    // has to be made here too.
    cake->run(sequence(wait(1.f / 3), fadeOut(0)));
}

void SightWordsQuiz::startBoyReactionAnimation() {
    playSound("effect_crunch");
    boyPlays(Reaction.forwards());
}

// In place of what he was doing.
void SightWordsQuiz::boyPlays(Action film) {
    boy_->stopActions();
    boy_->run(std::move(film));
}

void SightWordsQuiz::showPopupPanel() {
    Sprite* panel = addPicture(this, PanelImage, canvas().center(), Topmost, "wordPanel");
    // Without this the word would be visible at once, while only the panel faded in.
    panel->setOpacityCascades(true);
    addWord(panel, solution_.word, PanelTextSize);
    panel->setOpacity(0);
    panel->run(sequence(fadeIn(1.5f), say(filled(Recording, solution_.word))));
}

// Frames that are still on their way would stay in memory after the others have gone.
void SightWordsQuiz::leave() {
    textures().cancelPreloads();
    WordQuizLayer::leave();
}

}  // namespace WhApp::Quiz
