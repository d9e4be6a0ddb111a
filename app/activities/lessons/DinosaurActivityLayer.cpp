/*
 * Takes five dinosaurs through three scenes each, working out the kind of scene and the dinosaur
 * from sceneCounter. applyRole gives the pictures their selectors and hides the places; startScene
 * then starts the narration and sets the listeners, so the child can act while it is still
 * speaking. In the first two kinds the dropped pieces are counted and the last one leads on, while
 * a colouring scene goes on by a tap on its Next picture. loadView resets the count and the crayon
 * before a new scene is loaded.
 */
#include "activities/lessons/DinosaurActivityLayer.h"

#include "kit/Filling.h"

namespace WhApp::ActivityCommon {

namespace {

const SceneChainSettings lesson{
    .activity = {.name = "DinosaurActivityLayer", .folder = "activities/dinosaur_activity/"},
    .firstFile = "dino_1.json",
    .resumes = true,
    .counterKey = "",
    .beginsSilent = true};
const GameRow<DinosaurActivityLayer> row{lesson.activity.name};

// The piece 10 belongs on the place 15, 20 on 25, and so on.
enum Role { Named = -1, Revealed = 5, PieceStep = 10, ToColour = 101, Next = 103 };
constexpr int PlaceOffset = 5;
constexpr std::string_view HideNode = "hide_node";

struct Dinosaur {
    std::string_view name;
    int pieces;
};
constexpr Dinosaur Dinosaurs[] = {
    {"triceratops", 5}, {"pterodactyl", 5}, {"tyrannosauras_rex", 5}, {"stegosaurus", 7}, {"brachiosaurus", 6}};
enum Kind { Dig, FindOut, Colouring, KindCount };  // each dinosaur's scenes
constexpr int LastScene = 14;

// Scenes 1, 2 and 3 are Dig, FindOut and Colouring, and 4 is Dig again. The first test keeps a
// counter beyond 15 from wrapping round to Dig.
Kind kindOf(int scene) {
    return scene > LastScene ? Colouring : Kind((scene - 1) % KindCount);
}

// Scene 12 gives 11 / 3 = 3, the stegosaurus. Valid from 1 to 15; 16 would read past the table.
const Dinosaur& dinosaurOf(int scene) {
    return Dinosaurs[(scene - 1) / KindCount];
}

constexpr float SkeletonSeconds = 1.8f, SuspenseSeconds = 1.6f, NameSeconds = 2.8f;

constexpr std::string_view Palette[] = {"47bcff", "662d91", "002fa6", "006837", "2be316",
                                        "f8d300", "fe7200", "b80047", "f20707"};
constexpr int NoCrayon = -1;
constexpr Point DrawnOut{-11, 0};

// Palette counts from 0 and the crayon pictures from 1, so index 0 is c_1.
std::string crayon(int index) {
    return filled("c_{0}", index + 1);
}

}  // namespace

DinosaurActivityLayer::DinosaurActivityLayer(const Url& uri) : SceneChainActivityLayer(lesson, uri) {}

void DinosaurActivityLayer::loadView() {
    // With no file to follow, the scene stays as it is, chosen crayon included, and the place is
    // stored.
    if (currentJsonPath.empty()) return storePlace();
    placedPieceCount = 0;
    selectedColorIndex = NoCrayon;
    SceneChainActivityLayer::loadView();
}

// A picture whose answer fits no branch gets no selector, so the crayons have to come as Named
// with the ids c_1 to c_9.
void DinosaurActivityLayer::applyRole(Sprite* picture, const SceneChainObjectSchema& object) {
    if (object.answer == Named) {
        DomUtils::setSelector(picture, object.objectId);
    } else if (object.answer == Revealed) {
        DomUtils::setSelector(picture, HideNode);
        picture->setVisible(false);
    } else if (object.answer == ToColour) {
        DomUtils::setSelector(picture, "touch_dino");
        setTouchDinoListeners(picture, object.imgSrc);
    } else if (object.answer == Next) {
        onTap(picture, [this] { loadView(); });
    } else if (object.answer >= PieceStep && object.answer % PlaceOffset == 0) {
        // 10 and 20 are pieces and visible; 15 and 25 are places and hidden until showPlaced.
        DomUtils::setSelector(picture, std::to_string(object.answer));
        picture->setVisible(object.answer % PieceStep == 0);
    }
}

void DinosaurActivityLayer::startScene() {
    const auto says = [this](std::string_view name) { return say(clip(name)); };
    switch (kindOf(sceneCounter)) {
        case Dig:
            play(script({{0.8f, says("hi_i_am_jim")}, {5.3f, says("dig_fossil")}, {2.8f, says("bg")}}));
            return startPieces();
        case FindOut:
            if (!sceneHas({HideNode})) return;
            play(script({{1, says("find_out")}, {3.8f, says("drag_and_drop")}, {3.8f, says("bg")}}));
            return startPieces();
        default:
            play(script({{1, says("colour_as_you_like")}, {3.3f, says("bg")}}));
            return startColouring();
    }
}

// --- bones and parts

void DinosaurActivityLayer::startPieces() {
    // The stegosaurus has seven pieces, so 10 to 70 are paired with 15 to 75.
    for (int n = 1; n <= dinosaurOf(sceneCounter).pieces; ++n) {
        const std::string piece = std::to_string(n * PieceStep), place = std::to_string(n * PieceStep + PlaceOffset);
        if (!sceneHas({piece, place})) return;
        onDropInto(node(piece), node(place), [this, place] { showPlaced(node(place)); });
    }
}

void DinosaurActivityLayer::showPlaced(Node* place) {
    place->setVisible(true);
    playSound(clip("select_sound"));
    const Dinosaur& dinosaur = dinosaurOf(sceneCounter);
    if (++placedPieceCount < dinosaur.pieces) return;

    contentNode->stopActions();  // what is left of the narration asks for what is done
    const auto goOn = [this] { loadView(); };
    // A finished Dig goes on after 1.8 s. FindOut first shows the hidden picture after 1.6 s,
    // speaks the name with it and goes on 2.8 s later, 4.4 s after the last drop.
    if (kindOf(sceneCounter) == Dig) {
        after(SkeletonSeconds, goOn);
        return;
    }
    AudioManager::getInstance()->stopAllSoundEffects();
    play(script({{SuspenseSeconds, [this] { node(HideNode)->setVisible(true); }},
                 {0, say(clip(dinosaur.name))},
                 {NameSeconds, goOn}}));
}

// --- crayons

void DinosaurActivityLayer::startColouring() {
    for (int index = 0; index < std::ssize(Palette); ++index) {
        if (!sceneHas({crayon(index)})) return;
        onTap(node(crayon(index)), [this, index] { chooseCrayon(index); });
    }
}

void DinosaurActivityLayer::setTouchDinoListeners(Sprite* picture, const std::string& path) {
    // The listener's Ref keeps the image alive, so one fill after another works on the same image.
    // If the file can't be loaded, the picture is shown but doesn't react to colouring.
    const Ref<Image> image = Image::fromFile(path);
    if (!image) return;
    onFill(picture, [this, picture, image](Point at) {
        // Until a crayon is chosen the fill is white. The index is read at the touch, so a later
        // choice needs no new listener.
        const std::string_view color = selectedColorIndex == NoCrayon ? "ffffff" : Palette[selectedColorIndex];
        fillRegion(image, picture, at, Utilities::parseHexColor4B(color));
    });
}

void DinosaurActivityLayer::chooseCrayon(int index) {
    // Needed for the line as well as the sound: a crayon drawn out from x 100 to 89 would
    // otherwise pass 89 on as the line and move to 78 itself.
    if (index == selectedColorIndex) return;
    playSound(clip("select_sound"));
    Node* chosen = node(crayon(index));
    const Point inLine = chosen->position();
    for (int any = 0; any < std::ssize(Palette); ++any) {
        Node* other = node(crayon(any));
        // Puts the crayon chosen before back in line. The crayons stand in one column, so x is
        // shared and y is their own.
        other->setPosition({inLine.x, other->position().y});
    }
    chosen->setPosition(inLine + DrawnOut);
    selectedColorIndex = index;
}

}  // namespace WhApp::ActivityCommon
