// Balloons and insects whose point is their colour.
#include "common/Utilities.h"
#include "controls/interactive/ColorPicker.h"
#include "controls/ui/DomUtils.h"
#include "sprites/SpriteParts.h"

namespace WhApp::Common::SpriteParts {

namespace {

// For URIs that give the colour by name; the result is a code, as `tint` takes it.
std::string namedColor(const Url& url) {
    return ColorPicker::getColorCode(text(url, "color"));
}

Node* createBalloonColor(const Url& url) {
    Sprite* balloon = Sprite::create("common/chrome/quiz/balloon.png");
    if (!balloon) return nullptr;
    tint(balloon, namedColor(url));
    balloon->setOpacity(230);
    return onOrigin(balloon);
}

// Unlike `createBalloonColor`, this one reads "color" as a hex code and not as a name, and is
// white without one.
Node* createBalloonColor2(const Url& url) {
    Sprite* balloon = drawnBalloon(anyBalloon(), Utilities::parseHexColor(text(url, "color", "ffffff")));
    if (!balloon) return nullptr;
    // Lets the opacity apply to the whole balloon, including whatever is drawn on it as a child.
    balloon->setOpacityCascades(true);
    balloon->setOpacity(200);
    return balloon;
}

// --- insects: a coloured body that fades as a whole, and moving parts on it

Sprite* body(const std::string& path, std::string_view color) {
    // Null when the picture is missing; the callers then stop before adding parts.
    Sprite* body = Sprite::create(path);
    if (!body) return nullptr;
    tint(body, color);
    body->setOpacityCascades(true);
    return onOrigin(body);
}

// Puts a part in the body's centre and returns it for `flap`, which accepts null. A negative `z`
// places it behind the body.
Sprite* addPart(Sprite* body, const std::string& path, std::string_view selector, int z = 0) {
    Sprite* part = Sprite::create(path);
    DomUtils::setSelector(part, selector);
    putInCentre(body, part, z);
    return part;
}

// Shows the pictures 1 to `count` in turn for ever, beginning after `start`. `path` holds "{0}". A scene
// without such pictures leaves the part still.
void flap(Sprite* part, const std::string& path, int count, int start) {
    if (!part) return;
    Frames frames;
    for (int i = 0; i < count; ++i) {
        // The remainder wraps the sequence round: with `count` 3 and `start` 2 the pictures are 3,
        // 1, 2. Any `start` from 0 up is therefore valid.
        std::string frame = Utilities::format(path, Utilities::itos((start + i) % count + 1));
        // A size of zero means the picture isn't there, and the frame is left out.
        if (textures().sizeOf(frame) != Size{}) frames.emplace_back(frame);
    }
    if (!frames.empty()) part->run(forever(animate(std::move(frames), 0.5f)));
}

// Body and wings both come from the scene that the URI names: the scene "12" gives
// "common/scenes/scene12/rws12_". A "colorCode" in the URI goes before the named colour.
Node* createBugColor(const Url& url) {
    std::string scene = text(url, "sceneId");
    std::string prefix = Utilities::format("common/scenes/scene{0}/rws{1}_", scene, scene);
    Sprite* bug = body(prefix + "bug_body.png", text(url, "colorCode", namedColor(url)));
    if (!bug) return nullptr;
    std::string wings = prefix + "bug_wing_eye_{0}.png";
    // The random start keeps several bugs on one screen from flapping in step.
    flap(addPart(bug, Utilities::format(wings, "1"), "eye_and_wings"), wings, 3,
         Utilities::getRandomNumberWithinRange(1, 4));
    return bug;
}

// Always takes its pictures from scene 161, and its wings don't move.
Node* createBug2Color(const Url& url) {
    Sprite* bug = body("common/scenes/scene161/rws161_bug_body.png", namedColor(url));
    if (bug) addPart(bug, "common/scenes/scene161/rws161_bug_wing_eye_1.png", "eye_and_wings");
    return bug;
}

// The still pictures come from scene 190 and the moving ones from the URI's scene, so an insect is
// complete even where the scene has no frames for it. The number is drawn once, so that body,
// wings and eyes belong to the same insect.
Node* createBug3Color(const Url& url) {
    std::string insect = "_bug_" + Utilities::itos(Utilities::getRandomNumberWithinRange(1, 5));
    std::string still = "common/scenes/scene190/rws190" + insect;
    Sprite* bug = body(still + "_body.png", namedColor(url));
    if (!bug) return nullptr;
    // From back to front: back wing at -1, the body, front wing at 2, eyes at 3.
    Sprite* eyes = addPart(bug, still + "_eyes_1.png", "bug_eye", 3);
    Sprite* frontWing = addPart(bug, still + "_wing_front_1.png", "bug_wing_front", 2);
    Sprite* backWing = addPart(bug, still + "_wing_back_1.png", "bug_wing_back", -1);

    std::string scene = text(url, "sceneId");
    std::string moving = Utilities::format("common/scenes/scene{0}/rws{1}", scene, scene) + insect;
    int beat = Utilities::getRandomNumberWithinRange(1, 3);  // both wings together
    flap(frontWing, moving + "_wing_front_{0}.png", 2, beat);
    flap(backWing, moving + "_wing_back_{0}.png", 2, beat);
    // The eyes get a start of their own and needn't keep time with the wings.
    flap(eyes, moving + "_eyes_{0}.png", 2, Utilities::getRandomNumberWithinRange(1, 3));
    return bug;
}

}  // namespace

std::span<const Kind> colorKinds() {
    static constexpr Kind kinds[] = {{"balloon_color", createBalloonColor},
                                     {"balloon_color2", createBalloonColor2},
                                     {"bug_color", createBugColor},
                                     {"bug2_color", createBug2Color},
                                     {"bug3_color", createBug3Color}};
    return kinds;
}

}  // namespace WhApp::Common::SpriteParts
