/*
 * Deals ten number sequences one after another and judges each tile that is let go.
 * loadNextSequence() swaps the old tiles for new ones, and onTouchesEnded() passes dropped tiles
 * to processAttributes(), which locks a match into its gap or sends the tile back. When no gap is
 * open, the result is recorded and the next sequence is scheduled, until the index runs out and
 * the scoreboard is shown. optionNodes and openGapNodes point at tiles that contentNode holds, so
 * both lists are emptied before the tiles go.
 */
#include "activities/drills/NumberSequenceActivityLayer.h"

#include "common/AppConstants.h"
#include "common/AppManager.h"
#include "common/Fonts.h"
#include "controls/dialogs/WhLabel.h"
#include "platform/DeviceInfoBase.h"
#include "storage/DataStore.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings sequenceSettings{.name = "NumberSequenceActivity",
                                        .adId = "WHAdId_NumberSequenceActivityLayer_Top",
                                        .interstitialAdId = "WHAdId_NumberSequenceActivityLayer_Interstitial",
                                        .music = {"clock_ticking", 0.5f}};
const GameRow<NumberSequenceActivityLayer> row{"NumberSequenceActivityLayer"};

constexpr std::string_view gamePlayCountKey = "NumberSequenceActivity_GamePlayCountKey";
constexpr const char* ProgressBars[] = {"progressbar_blue", "progressbar_green", "progressbar_orange"};

constexpr int sequencesPerGame = 10, SequenceLength = 5;
constexpr int tileZOrder = 999;
constexpr float OptionGap = 20, PauseSeconds = 0.5f;

// Counts the sequence that asks, too.
int iterationsPlayedTillDate() {
    const int played = AppManager::userSettings()->getIntKey(gamePlayCountKey);
    // The sum is made in long long, so a count at the top of the int range does not overflow. The
    // count grows by one per sequence, so a full game adds ten.
    AppManager::userSettings()->setKey(gamePlayCountKey, std::to_string(played + 1LL));
    return played;
}

struct Restrictions {
    unsigned maxOptions, maxSolutions;
};

// The apps for the youngest begin with less to choose from.
Restrictions getOptionsAndSolutionRestrictions() {
    const std::string app = AppManager::get()->getDeviceInfo()->getAppName();
    // Asked before the app is looked at, so that sequences are counted in every app. The limits of
    // 20 and 10 stand for two full games and one.
    const int plays = iterationsPlayedTillDate();
    const bool isBeginner =
        (app == RegisteredApps::Ferncastle && plays < 20) || (app == RegisteredApps::Bramblewick && plays < 10);
    return isBeginner ? Restrictions{3, 1} : Restrictions{4, 2};
}

}  // namespace

NumberSequenceActivityLayer::NumberSequenceActivityLayer(const Url& uri) : DrillLayer(sequenceSettings, uri) {}

// --- the screen

void NumberSequenceActivityLayer::loadView() {
    // Both helpers must exist before loadNextSequence() runs at the end, since it uses them at
    // once.
    add(scoreboard = ScoreboardType1::create());
    add(sequenceManager = SequenceManager::create("number_sequence_drill", SequenceLength));
    playSound("caption_drag_object_pattern");

    loadBackGround();
    addProgressBar(sequencesPerGame, filled(ProgressPicture, "progressbar_star_base"),
                   filled(ProgressPicture, anyOf(ProgressBars)));

    // The tiles lie in front, so they have heard of a touch before the layer does.
    onTouches({.ended = [this](const Touches&) { onTouchesEnded(); },
               .cancelled =
                   [this](const Touches&) {
                       // A cancelled touch is not a drop. A tile left marked as touched would be
                       // judged when some other finger is lifted, so the mark stays only on tiles
                       // that are still being dragged.
                       for (DraggableNode* tile : optionNodes) tile->isTouched = tile->isDragging;
                   },
               .takes = false});
    loadNextSequence();
}

void NumberSequenceActivityLayer::loadNextSequence() {
    logDetail("NumberSequenceActivityLayer::loadNextSequence");
    wrongAttempts = 0;
    isSequenceSolved = false;
    // The index starts at -1, so the first call deals sequence 0 and the eleventh ends the game.
    // Returning here also keeps the end of a game from being counted as a play.
    if (++currentSequenceIndex >= sequencesPerGame) return showScoreboard();

    const auto [maxOptions, maxSolutions] = getOptionsAndSolutionRestrictions();
    const auto sequenceData = sequenceManager->getSequenceData(maxOptions, maxSolutions);
    // Has to come before the new tiles are made: they carry the same selector prefixes and would
    // be swept away with the old ones.
    removeExistingItems(true);
    createOptionNodes(sequenceData->options);
    createReferenceNodes(*sequenceData);
}

void NumberSequenceActivityLayer::createOptionNodes(const std::vector<int>& numbers) {
    logDetail("NumberSequenceActivityLayer::createOptionSprites");
    const int count = int(numbers.size());
    const auto places = placesInRow(0.7f, (sizeOf(SolutionPicture).width + OptionGap) * count, count);
    for (int i = 0; i < count; ++i) {
        DraggableNode* tile = createNewSceneItem(numbers[i], std::to_string(numbers[i]), neutralColor, places[i]);
        DomUtils::setSelector(tile, filled("item_option_{0}", i));
        optionNodes.push_back(tile);
    }
}

void NumberSequenceActivityLayer::createReferenceNodes(const SequenceData& sequenceData) {
    logDetail("NumberSequenceActivityLayer::createReferenceNodes");
    const Color3 tileColor = getRandomFactorItemBgColor();
    const int count = int(sequenceData.sequence.size());
    // Neighbours overlap a little, and so make one strip.
    const auto places = placesInRow(0.3f, (sizeOf(SolutionPicture).width - 1) * count - 1, count);
    for (int i = 0; i < count; ++i) {
        const int number = sequenceData.sequence[i];
        // Each place that holds a common value becomes a gap. With 2, 4, 6, 8, 10 and the common
        // value 6, the row reads 2, 4, ?, 8, 10.
        const bool isGap = std::ranges::count(sequenceData.commonValues, number) > 0;
        DraggableNode* tile = createNewSceneItem(number, isGap ? "?" : std::to_string(number), tileColor, places[i]);
        DomUtils::setSelector(tile, filled("item_reference_{0}", i));
        tile->isMovable = tile->isEnabled = false;
        tile->isGapTile = isGap;
        if (isGap) openGapNodes.push_back(tile);
    }
}

// It turns into view when the tile before it has turned away.
DraggableNode* NumberSequenceActivityLayer::createNewSceneItem(int number, const std::string& text, Color3 color,
                                                               Point at) {
    DraggableNode* tile = DraggableNode::create();
    // A gap tile shows "?" but keeps its number here, and processAttributes() compares this text
    // to find a match.
    tile->value = filled("item_{0}", number);
    tile->setContentSize(sizeOf(SolutionPicture));
    tile->setAnchor(0.5f, 0.5f);
    tile->setPosition(at);
    tile->setPositionConstraint(at);
    addPictureInCenter(tile, SolutionPicture)->setColor(color);
    Label* label = WhLabel::createLabel(text, Fonts::PoppinsSemiBold, FontSize);
    label->setPosition(tile->contentSize().center());
    tile->add(label);
    tile->setVisible(false);
    // The wait lasts as long as the old tile's turn from 0 to 90 degrees. The new one then comes
    // in edge-on at 270, so the two halves look like a single turn.
    tile->run(sequence(wait(FlipSeconds), show(), flip(FlipSeconds, 270, 360)));
    contentNode->add(tile, tileZOrder);
    return tile;
}

void NumberSequenceActivityLayer::removeExistingItems(bool animated) {
    // The lists are emptied first because the tiles are about to go, at once or when their turn
    // ends, and no pointer to them may stay behind.
    optionNodes.clear();
    openGapNodes.clear();
    for (std::string_view prefix : {"item_option_", "item_reference_"}) {
        for (Node* tile : DomUtils::querySelectorAllLike(contentNode, prefix)) {
            if (animated)
                tile->run(sequence(flip(FlipSeconds, 0, 90), removeSelf()));
            else
                tile->remove();
        }
    }
}

// --- drops

void NumberSequenceActivityLayer::onTouchesEnded() {
    logDetail("NumberSequenceActivityLayer::onTouchesEnded");
    // processAttributes() leaves optionNodes alone, and the next sequence is dealt only after a
    // pause, so the list does not change under this loop.
    for (DraggableNode* tile : optionNodes)
        if (tile->isTouched && !tile->isDragging && !tile->isLocked) processAttributes(tile);
}

void NumberSequenceActivityLayer::processAttributes(DraggableNode* tile) {
    tile->isTouched = false;
    const auto isHit = [tile](const DraggableNode* gap) { return overlaps(gap, tile); };
    // Looks for a gap that is both touched and right, not just the first one touched. A tile 8
    // that lies across the gaps for 6 and 8 goes into the gap for 8.
    const auto match = std::ranges::find_if(
        openGapNodes, [&](const DraggableNode* gap) { return isHit(gap) && gap->value == tile->value; });
    if (match != openGapNodes.end()) {
        playSound("positive_ding_1");
        tile->setPosition((*match)->position());
        tile->isLocked = true;
        tile->isMovable = tile->isEnabled = false;
        // The gap is closed last, as its position is read through match above.
        openGapNodes.erase(match);
    } else {
        playSound("effect_swish");
        tile->resetPosition();
        // Only a drop on an open gap counts as a mistake. Letting go of a tile anywhere else just
        // sends it back.
        if (std::ranges::any_of(openGapNodes, isHit)) {
            recordResult(false);
            ++wrongAttempts;
        }
    }

    // Spare tiles can still be dropped during the pause, when no gap is open. The exchange lets
    // only the first pass through, or the next sequence would be scheduled twice.
    if (!openGapNodes.empty() || std::exchange(isSequenceSolved, true)) return;
    recordResult(true);
    // Must be told before loadNextSequence() sets wrongAttempts back to 0.
    sequenceManager->recordExperience(wrongAttempts);
    after(PauseSeconds, [this] { loadNextSequence(); });
}

// Both keep a sequence's first result.
void NumberSequenceActivityLayer::recordResult(bool isSolved) {
    progressBar->recordState(unsigned(currentSequenceIndex), isSolved, isSolved);
    scoreboard->record(currentSequenceIndex, isSolved);
}

// --- the end

void NumberSequenceActivityLayer::showScoreboard() {
    removeExistingItems(false);
    finishRun(scoreboard->build());
}

}  // namespace WhApp::ActivityCommon
