/*
 * Runs a practice of sums, each shown as five cards in a row with answers to choose from below.
 * The data manager supplies the sums, keeps the tally and says when the run is over by giving no
 * further sum. The cards are made once and refilled for each question. A wrong answer leaves the
 * question open, while the right one closes it and brings the next after a pause. One flag tells
 * whether taps count at the moment.
 */
#include "activities/drills/MathPracticeActivityLayer.h"

#include "activities/framework/ScoreboardType1.h"
#include "common/Fonts.h"
#include "controls/dialogs/WhLabel.h"

namespace WhApp::ActivityCommon {

namespace {

using Data = MathPracticeDataManager;

const ActivitySettings practiceSettings{
    .name = "MathPracticeActivity", .folder = "activities/math_practice/", .music = {"background_ambient_4", 1}};
const GameRow<MathPracticeActivityLayer> row{"MathPracticeActivityLayer"};

// The values are indexes into equationItems, so their order must be that of the table in
// populatePlaceholdersItems. EquationLength comes last and thereby is the number of cards, 5.
enum EquationPlace { FirstOperand, Operator, SecondOperand, EqualsSign, QuestionMark, EquationLength };
constexpr Color3 rightColor{0x8E, 0xEF, 0x0F}, wrongColor{0xFF, 0x08, 0x20}, SignColor{0x52, 0x50, 0x53};
constexpr Size BareCardSize{30, 30};
constexpr float CardMargin = 1.1f, TintSeconds = 0.4f, SwishDelay = 0.6f, PauseSeconds = 1, FadeSeconds = 0.5f;
constexpr float RowShare = 0.6f;  // of the screen's width
constexpr int CardZ = 999;

// Anything other than subtraction or multiplication, a missing parameter included, means addition.
std::string operationOf(const Url& uri) {
    const std::string asked = uri.getParam("params_operationType");
    return asked == Data::Subtraction || asked == Data::Multiplication ? asked : std::string(Data::Addition);
}

}  // namespace

MathPracticeActivityLayer::MathPracticeActivityLayer(const Url& uri)
    : DrillLayer(practiceSettings, uri, operationOf(uri)), dataManager(Data::COMPLEXITY_EASY, operationOf(uri)) {
    dataManager.initialize();
    std::string operation = uri.getParam("params_operationType");
    Utilities::capitalize(operation);
    pageInName = filled("MathPractionActivityLayer_{0}", operation);
}

// --- the screen

void MathPracticeActivityLayer::loadView() {
    loadBackGround();
    // The cards must exist before loadNextGameLevel, which writes the first sum into them.
    populatePlaceholdersItems();
    addProgressBar(dataManager.getMaxItems(), filled(ProgressPicture, "progressbar_block_base"));
    playSound("math_practice_" + dataManager.getOperationType());
    loadNextGameLevel();
}

void MathPracticeActivityLayer::populatePlaceholdersItems() {
    const std::pair<std::string_view, std::string> equation[] = {
        {"option_item_0", ""},
        {"decorative_item_0", dataManager.getOperationSymbol()},
        {"option_item_1", ""},
        {"decorative_item_1", "="},
        {"option_item_question_mark", "?"}};
    const Color3 color = getRandomFactorItemBgColor();
    for (Point at : placesInRow(0.6f, RowShare * visibleSize.width, EquationLength)) {
        // The number of cards made so far picks the next row of the table, so the loop needs no
        // counter of its own.
        const auto& [selector, text] = equation[equationItems.size()];
        equationItems.push_back(createPlaceholderItem(asset("option_background.png"), color, text, selector, at));
    }
    for (EquationPlace sign : {Operator, EqualsSign}) {
        // The signs use the same kind of card as the numbers, but with a background that can
        // hardly be seen, and so they need a dark colour of their own.
        equationItems[sign].background->setOpacity(1);
        equationItems[sign].label->setColor(SignColor);
    }

    for (Point at : placesInRow(0.3f, RowShare * visibleSize.width, Data::optionCount)) {
        const std::string selector = filled("solution_item_{0}", solutionItems.size());
        // The index is taken before the push_back, when the size is still the new card's place.
        // The card is looked up at the tap, because a reference taken now might not survive the
        // adding of later cards, and a copy would lose isAnswered.
        const auto choose = [this, index = solutionItems.size()] { processSolutionItem(solutionItems[index]); };
        solutionItems.push_back(createPlaceholderItem(SolutionPicture, neutralColor, "", selector, at));
        onTap(solutionItems.back().box, choose, {.when = Tap::Pressed});
    }
}

auto MathPracticeActivityLayer::createPlaceholderItem(std::string_view image, Color3 color, std::string_view text,
                                                      std::string_view selector, Point at) -> Card {
    // A picture without a size gets a box reckoned from 30 by 30, which the margin makes 33 by 33,
    // so the card can still be tapped.
    const Size size = sizeOf(image).width > 0 ? sizeOf(image) : BareCardSize;
    div* box = div::create({size.width * CardMargin, size.height * CardMargin});
    const Card card{box, addPictureInCenter(box, image, 0, "background_node"),
                    WhLabel::createLabel(text, Fonts::PoppinsSemiBold, FontSize)};
    card.background->setColor(color);
    box->addChildInCenter(card.label);
    DomUtils::setSelector(card.label, "text_label_node");
    DomUtils::setSelector(box, selector);
    box->setPosition(at);
    contentNode->add(box, CardZ);
    return card;
}

// --- the questions

void MathPracticeActivityLayer::loadNextGameLevel() {
    // No further sum means the run is over. The cards start to fade before the scoreboard is laid
    // over them.
    if (const MathPracticeGameObject* item = dataManager.getNextGameObject()) return loadGameObject(*item);
    dataManager.updateIQLevel();
    hideAllQuizItems();
    finishRun(ScoreboardType1::build(dataManager.getCorrectAttempts(), dataManager.getIncorrectAttempts(),
                                     getRandomFactorItemBgColor()));
}

void MathPracticeActivityLayer::loadGameObject(const MathPracticeGameObject& item) {
    const Color3 color = getRandomFactorItemBgColor();
    resetOptionNodeState(equationItems[FirstOperand], item.firstOperand, color);
    resetOptionNodeState(equationItems[SecondOperand], item.secondOperand, color);
    // The question mark takes on the new colour without a flip, since its text stays the same.
    equationItems[QuestionMark].background->run(tintTo(TintSeconds, color));
    play(sequence(wait(SwishDelay), say("effect_swish")));
    for (unsigned i = 0; i < Data::optionCount; ++i) {
        // The answer cards are used again, so the marks of the last question, red or green, must
        // be cleared along with isAnswered.
        solutionItems[i].isAnswered = false;
        solutionItems[i].background->setColor(neutralColor);
        solutionItems[i].label->setText(item.options[i]);
    }
    // This points at the data manager's own object, which has to stay in place until the next
    // question is loaded.
    currentSum = &item;
    ++sumCount;
    // Taps count again from here, when the options and currentSum belong to the same question.
    isAsking = true;
}

// The number changes while the card is edge-on.
void MathPracticeActivityLayer::resetOptionNodeState(const Card& card, const std::string& text, Color3 color) {
    card.background->run(tintTo(TintSeconds, color));
    // The jump from 90 to 270 keeps the new text from appearing mirrored, and the turn ends
    // upright at 360. Two flips of 0.2 seconds last as long as the tint of 0.4. Card and text are
    // captured by value because the call comes after this method has returned.
    card.box->run(sequence(flip(FlipSeconds, 0, 90), call([card, text] { card.label->setText(text); }),
                           flip(FlipSeconds, 270, 360)));
}

// --- the answers

void MathPracticeActivityLayer::processSolutionItem(Card& card) {
    // A card counts once per question, so tapping the same wrong one again costs nothing. Between
    // questions the first test ends it, and isAnswered isn't touched.
    if (!isAsking || std::exchange(card.isAnswered, true)) return;
    const bool isRight = card.label->text() == currentSum->answer;
    // sumCount starts at 1 and the bar at 0, so the third sum is recorded at 2. A right answer
    // after a wrong one is recorded at the same place.
    progressBar->recordState(sumCount - 1, isRight, isRight);
    // Wrong tries are tallied too, so one sum can add several incorrect attempts to the
    // scoreboard.
    dataManager.recordAttempt(currentSum->name, isRight);
    if (!isRight) {
        card.background->setColor(wrongColor);
        return playSound("effect_enforcement_negative");
    }

    // Closing the question at once keeps the other cards from being answered during the pause,
    // which would also set off a second loadNextGameLevel.
    isAsking = false;
    card.background->run(tintTo(TintSeconds, rightColor));
    playSound("effect_cartoon_ascent");
    after(PauseSeconds, [this] {
        // Effects still sounding are cut off so that they don't run into the next question's swish
        // or the applause.
        AudioManager::getInstance()->stopAllSoundEffects();
        loadNextGameLevel();
    });
}

// The cards fade but stay in the scene; the reload after the scoreboard replaces the whole page.
void MathPracticeActivityLayer::hideAllQuizItems() {
    for (const auto* cards : {&equationItems, &solutionItems}) {
        for (const Card& card : *cards) {
            card.background->run(fadeOut(FadeSeconds));
            card.label->run(fadeOut(FadeSeconds));
        }
    }
}

}  // namespace WhApp::ActivityCommon
