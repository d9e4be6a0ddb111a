/*
 * Shows one letter of the alphabet as a puzzle and moves on when it is whole. loadView picks the
 * letter from letterIndex, reads its set and hands the altered records to the base, which runs the
 * dragging and calls back through onPartPlaced and onAssembled. Two numbers are kept apart:
 * shownIndex_ stays with the letter on the screen, while letterIndex already names the one for the
 * next visit. The closing picture is prepared at scale 0 during loading and grows when the letter
 * is done.
 */
#include "activities/assembly/AlphabetShadowActivityLayer.h"

#include "common/EndsWithApp.h"
#include "controls/dialogs/WhButton.h"
#include "services/DataController.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr std::string_view Name = "AlphabetShadowActivityLayer";
const OwnPageSettings letterPage{.activity = {.name = Name,
                                              .adId = "WHAdId_AlphabetShadowActivity_Top",
                                              .reports = Reports::None,
                                              .pageName = "AlphabetShadowActivity",
                                              .startEvent = "AlphabetShadowActivityStart",
                                              .color = {125, 203, 223, 255}},
                                 .topBarColor = "90C99C",
                                 .suggestionPage = Name};
const OwnPageRow<AlphabetShadowActivityLayer> row{Name};

constexpr std::string_view LetterFile = "json/activities/alphabet_parts/alphabet_parts_alphabet_{0}.json";
constexpr std::string_view ObjectsFile = "json/objectMeta/alphabet_object_set12.json";
constexpr std::string_view Background =
    "common/backgrounds/background_fullbleed/background_alphabet_shado_activity.png";
constexpr std::string_view Canvas = "common/chrome/quiz/canvas_alphabet_shado_activity.png";
constexpr int letterCount = 26;
constexpr float CanvasDrop = 15, LetterDrop = 16, SlotFromMiddle = 150;
constexpr int OutlineOpacity = 80, ButtonOpacity = 100;
constexpr int ButtonZ = 1500, PictureZ = 10000;
constexpr float PictureTime = 1, NextLetterTime = 5;  // since the last piece was placed
constexpr float ChangeSeconds = 1, SoundSeconds = 0.8f;

struct LetterButton {
    std::string_view type, picture;
    float x;  // a share of the screen
    int step;
};
constexpr LetterButton LetterButtons[] = {
    {"nav_button_previous", "marshwillow/tracing/previous_alphabet.png", 0.425f, -1},
    {"nav_button_next", "marshwillow/tracing/next_alphabet.png", 0.575f, 1}};

// It stands outside the class, so it outlasts any one layer; a member would start again at 0 with
// each new layer.
int& letterIndex = endsWithApp(0);  // of the letter that the next visit shows

// The strings fill AlphabetObjectSchema by position. All five have the same type, so a changed
// order of its fields would still compile and mix up pictures and sounds.
std::vector<AlphabetObjectSchema> parseObjectsSetJson(const JsonDictionary& json) {
    std::vector<AlphabetObjectSchema> objects;
    for (const JsonDictionary& object : json.getItems("objectList"))
        objects.push_back({object.getItemStringValue("objectId"), object.getItemStringValue("imageUri"),
                           object.getItemStringValue("audioSrc1"), object.getItemStringValue("audioSrc2"),
                           object.getItemStringValue("audioSrc3")});
    return objects;
}

void particalExplosion(Node* target) {
    ParticleSettings& burst =
        addBurst(target, target->contentSize().center(), "common/chrome/quiz/swatch_round.png")->settings;
    burst.duration = 1;
    burst.rate = 90;
    burst.startColor = Color3::Blue;
    burst.endColor = Color3::Magenta;
    burst.startColorVariance = burst.endColorVariance = {};
}

}  // namespace

AlphabetShadowActivityLayer::AlphabetShadowActivityLayer(const Url& uri) : AssemblyActivityLayer(letterPage, uri) {}

// --- the screen

void AlphabetShadowActivityLayer::loadView() {
    // onAssembled and the next button may leave 26 here, and the remainder turns that into 0, the
    // letter a. Index 2 gives c and the file that ends in "alphabet_c.json".
    shownIndex_ = letterIndex %= letterCount;
    letter_ = char('a' + shownIndex_);
    if (!loadSet(filled(LetterFile, letter_))) {
        ++letterIndex;  // or every visit would end at this letter
        return;
    }
    playSound("caption_match_picture_shadow");
    loadBackground(Background);
    // At z 1 the canvas lies below the parts, which the base puts at z 2.
    addPicture(contentNode, Canvas, visibleSize.center() - Point{0, CanvasDrop}, 1);
    loadLettterParts();
    createNextPreviousButtons();
    loadPictureObject();
}

void AlphabetShadowActivityLayer::loadLettterParts() {
    // This must come before loadVehicleParts, which takes place and scale of the sprites from
    // these records. The change touches the layer's own copy of the set. The letter moves down by
    // 16, about as far as the canvas, which is 15 below the middle.
    for (PartsList& part : vehicleSet.partsList) {
        part.y -= LetterDrop;
        part.scale = 1;
        part.type = part.dropAudioFile = "";
    }
    // Both slots lie at the height of the letter, 150 to the left and right of the middle. With a
    // flight of 0 seconds a piece that was let go is back at once.
    const Point middle = onScreen(0.5f, 0.45f), aside{SlotFromMiddle, 0};
    // The places of the pieces can't be seen: the fixed parts are the guide.
    loadVehicleParts({.slots = {middle - aside, middle + aside}, .flightSeconds = 0},
                     {.color = Color3::Black, .alpha = 0});
    DomUtils::setSelector(vehicleParent, "letterParent");
    for (const PartsList& part : vehicleSet.partsList) {
        // The shadow records are left out, so their sprites keep alpha 0. A fixed part whose
        // picture could not be loaded has no sprite and is passed over too.
        Sprite* outline = part.isShadow ? nullptr : sprite(part.objectId);
        if (!outline) continue;
        outline->setColor(Color3::Gray);
        outline->setOpacity(OutlineOpacity);
    }
}

void AlphabetShadowActivityLayer::loadPictureObject() {
    const auto objects =
        DataController::getInstance()->Request({.localPath = std::string(ObjectsFile)}, parseObjectsSetJson);
    // The closing picture is an extra: without the list, or without an entry such as "alphabet_c"
    // in it, pictureObject_ stays empty and the letter can still be built.
    if (!objects) return log(filled("{0} plays without {1}", Name, ObjectsFile));
    const auto found = std::ranges::find(*objects, "alphabet_" + letter_, &AlphabetObjectSchema::objectId);
    if (found == objects->end()) return;
    // The entry is copied because its sounds are needed long after this method has returned.
    pictureObject_ = *found;
    // Scale 0 hides it until showCompleteEffect; its high z then puts it over letter and buttons.
    addPicture(contentNode, found->imageUri, onScreen(0.5f, 0.45f), PictureZ, "animObject")->setScale(0);
}

void AlphabetShadowActivityLayer::createNextPreviousButtons() {
    for (const LetterButton& look : LetterButtons) {
        // The callback holds its own copy of the row, as it runs long after the loop variable is
        // gone.
        Layer* button = WhButton::createButtonWithLayer(
            look.type, look.picture, [this, look](Node*) { onNavButtonsCallback(look.type, look.step); });
        if (!button) continue;
        button->setOpacity(ButtonOpacity);
        button->setPosition(onScreen(look.x, 0.08f));
        contentNode->add(button, ButtonZ);
    }
}

// --- touches

// From the letter that is seen, also when that is whole and has been counted.
void AlphabetShadowActivityLayer::onNavButtonsCallback(std::string_view type, int step) {
    logDetail(filled("clicked button type: {0}", type));
    // Going back from 0 gives 25 here. Going on from 25 gives 26, which loadView brings back to 0.
    letterIndex = shownIndex_ + step < 0 ? letterCount - 1 : shownIndex_ + step;
    reloadPage();
}

void AlphabetShadowActivityLayer::onPartPlaced(DraggableSprite* piece) {
    particalExplosion(piece);
    playSound("effect_drop");
}

// --- the end

void AlphabetShadowActivityLayer::onAssembled() {
    // Counted at once and not after the effect, so a child who leaves during the picture still
    // gets the next letter.
    ++letterIndex;
    // The picture starts to grow after 1 second and is full after 2, which leaves 3 seconds to
    // look and listen before the page changes.
    after(PictureTime, [this] { showCompleteEffect(); });
    after(NextLetterTime, [this] { replayActivity(); });
}

void AlphabetShadowActivityLayer::showCompleteEffect() {
    // pictureObject_ is set together with the node "animObject", so this test also guards the
    // lookup below. Without a picture the finished letter stays visible.
    if (!pictureObject_) return;
    // Fading the parent is enough, since loadVehicleParts lets its opacity cascade to the parts.
    vehicleParent->run(fadeOut(ChangeSeconds));
    node("animObject")->run(scaleTo(ChangeSeconds, 1));
    play(sayInTurn({pictureObject_->audioSrc1, pictureObject_->audioSrc2, pictureObject_->audioSrc3}, SoundSeconds));
}

void AlphabetShadowActivityLayer::leave() {
    reportStage(EventType::ActivityQuit);
    AssemblyActivityLayer::leave();
}

// --- reports

void AlphabetShadowActivityLayer::report(Moment moment) {
    // The other moments send nothing from here; quitting is reported by leave.
    if (moment == Moment::Start) reportStage(EventType::ActivityStart);
}

void AlphabetShadowActivityLayer::reportStage(EventType type) const {
    // The stage counts from 0 and is read at the moment of the report: once the letter is whole,
    // it is one more than shownIndex_.
    reportEvent(type, {{"stage", Utilities::itos(letterIndex)}});
}

}  // namespace WhApp::ActivityCommon
