/*
 * Leads through the check-up as a chain of timed steps, with the Checks table saying what is
 * asked, used and told. After the nurse's greeting, loadScene2() runs once per check: the doctor's
 * request, the icon in his bubble, the tap, the check's own tool method, and tellResult(), which
 * moves currentCheck on and comes back to loadScene2(). When the table is used up, the activity is
 * completed. The steps share no pointers but find the figures, bubble and tools by name, so those
 * names have to agree between the methods.
 */
#include "activities/everyday/DoctorActivityLayerV2.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings checkUpSettings{.name = "DoctorActivityLayerV2",
                                       .folder = "activities/doctor_activity_v2/",
                                       .music = {"activities/doctor_activity_v2/sound_effect/backgroung_music.mp3"}};
// Must stay below checkUpSettings, whose name it reads, because the objects of one source file are
// initialised from top to bottom.
const GameRow<DoctorActivityLayerV2> row{checkUpSettings.name};

constexpr std::string_view Bubble = "speachBubbble";
constexpr float SecondsPerFrame = 0.125f, BubbleSeconds = 0.5f;
constexpr int SpeakingFrames = 5, HeartFrames = 5, Heartbeats = 7;
// Tools stand behind the people, while bubbles, screens and the stethoscope lie in front of them.
constexpr int ToolZ = 10, ArrowZ = 11, PersonZ = 20, BubbleZ = 40, FrontZ = 100;

void popUp(Node* bubble) {
    bubble->setScale(0);
    bubble->run(scaleTo(BubbleSeconds, 1));
}

}  // namespace

// Each line gives picture, sound and seconds: the first request shows text_1 and plays audio_2 for
// 2.8 seconds. The last column must name exactly the nodes that the check's method adds, because
// tellResult() takes them away by these names.
const std::vector<DoctorActivityLayerV2::Check> DoctorActivityLayerV2::Checks = {
    {"weighingmachine_icon", {1, 2, 2.8f}, {2, 4, 2.3f}, &DoctorActivityLayerV2::weigh, {"screen", "scale"}},
    {"stadiometer_icon", {3, 5, 1.3f}, {4, 8, 2.3f}, &DoctorActivityLayerV2::measure, {"stadiometer", "arrow"}},
    {"stethoscope_icon", {5, 9, 2}, {6, 11, 2.6f}, &DoctorActivityLayerV2::listen, {"stethoscope", "screen"}}};

DoctorActivityLayerV2::DoctorActivityLayerV2(const Url& uri) : ActivityLayer(checkUpSettings, uri) {}

void DoctorActivityLayerV2::loadView() {
    for (std::string_view sound : {"dialogues/audio_1", "dialogues/audio_7", "sound_effect/heartbeat"})
        AudioManager::getInstance()->preloadAudioEffect(clip(sound));
    loadScene1();
}

void DoctorActivityLayerV2::loadScene1() {
    newScreen(asset("screens/screen_1.png"));
    const std::string frames = asset("characters/nurse/frame_{0}.png");
    Sprite* nurse = addPicture(contentNode, filled(frames, 1), onScreen(0.3f, 0.03f), 2, "nurse");
    nudge(nurse, 0.5f, 0.5f);
    nurse->run(film(frames, 1, 4, SecondsPerFrame, 10));

    Sprite* bar = addPicture(contentNode, asset("text/text_bar.png"), nurse->position() + shareOf(nurse, 0, 0.3f), 4);
    bar->setFlippedX(true);
    nudge(bar, 0.6f, 0);
    addPicture(bar, asset("text/text_0.png"), shareOf(bar, 0.6f, 0.5f));
    popUp(bar);

    nudge(createBoySprite(onScreen(0.7f, 0.05f), 2), 0.5f, 0);
    play(timeline({{BubbleSeconds, say(clip("dialogues/audio_1"))}, {6.85f, [this] { loadScene2(); }}}));
}

Sprite* DoctorActivityLayerV2::createBoySprite(Point feet, int z) {
    Sprite* boy = addPicture(contentNode, asset("characters/boy/boy.png"), feet, z, "boy");
    // Lifts him by half his height so that he stands on the given point. weigh() and measure()
    // take the same half off again to find his feet.
    nudge(boy, 0, 0.5f);
    const std::string open = asset("characters/boy/eyes_open.png"), closed = asset("characters/boy/eyes_closed.png");
    // The blink ends on the open eyes, so they are what is seen during the 1.5 seconds of waiting.
    addPictureInCenter(boy, open, 2)
        ->run(forever(sequence(animate({open, closed}, 0.3f, 1, Afterwards::BringBackFirst), wait(1.5f))));
    return boy;
}

// --- the doctor

void DoctorActivityLayerV2::loadScene2() {
    // Comes before newScreen() because the last bubble and the doctor are still needed here. With
    // three checks this method is entered four times, and the fourth ends the activity.
    if (currentCheck == Checks.size()) {
        node(Bubble)->remove();
        sprite("doctor")->stopActions();  // he may still be speaking
        sprite("doctor")->setTexture(asset("characters/doctor/doctor_1.png"));
        return completeActivity();
    }
    newScreen(asset("screens/screen_2.png"));
    createBoySprite(onScreen(0.25f, 0.05f), PersonZ);
    nudge(addPicture(contentNode, asset("characters/doctor/doctor.png"), onScreen(0.726f, 0.375f), PersonZ, "doctor"),
          0, 0.5f);
    showDoctorBubble(Checks[currentCheck].request, [this] { showObjectInSpeachBubble(); });
}

void DoctorActivityLayerV2::showDoctorBubble(Line line, std::function<void()> then) {
    Node* doctor = node("doctor");
    Sprite* bubble = addPicture(contentNode, asset("text/text_bar.png"), doctor->position(), BubbleZ, Bubble);
    nudge(bubble, -0.6f, 0);
    addPicture(bubble, asset("text/text_{0}.png", line.text), shareOf(bubble, 0.4f, 0.5f));
    popUp(bubble);

    // Rounds up to whole rounds of the mouth, which last 5 x 0.125 = 0.625 seconds: 2.8 seconds
    // hold 4.48 rounds, so 5 are played. The film can therefore outlast the line, and whoever
    // changes the doctor's picture has to stop it first.
    const int repeats = int(line.talkSeconds / (SpeakingFrames * SecondsPerFrame)) + 1;
    doctor->run(film(asset("characters/doctor/doctor_speaking_animation/frame_{0}.png"), 1, SpeakingFrames,
                     SecondsPerFrame, repeats));
    play(script(
        {{BubbleSeconds, say(clip("dialogues/audio_{0}", line.dialogue))}, {line.talkSeconds, std::move(then)}}));
}

void DoctorActivityLayerV2::showObjectInSpeachBubble() {
    Node* bubble = node(Bubble);
    // The bubble itself stays and only its text makes way for the icon, so onObjectClicked() still
    // finds it by name.
    bubble->removeChildren();
    addButton(
        bubble, asset("icons/{0}.png", Checks[currentCheck].icon), shareOf(bubble, 0.5f, 0.5f), FrontZ, "icon",
        [this] { onObjectClicked(); }, DivTouchEffect::TouchBegin);
}

void DoctorActivityLayerV2::onObjectClicked() {
    // Takes the button away with the bubble, so a tool cannot be started twice, and frees the name
    // for the bubble that will tell the result.
    node(Bubble)->remove();
    playSound(clip("sound_effect/select_sound"));
    (this->*Checks[currentCheck].use)();
}

void DoctorActivityLayerV2::tellResult(float afterSeconds) {
    after(afterSeconds, [this] {
        // Moves on only now, when the tool is done, and check still refers to the old row: after
        // the weighing the index goes from 0 to 1 while the result of row 0 is told. loadScene2()
        // then finds the next check.
        const Check& check = Checks[currentCheck++];
        for (std::string_view tool : check.tools) node(tool)->remove();
        showDoctorBubble(check.result, [this] { loadScene2(); });
    });
}

// --- his tools

void DoctorActivityLayerV2::weigh() {
    const Node* boy = node("boy");
    const Point feet = boy->position() - shareOf(boy, 0, 0.5f);
    nudge(addPicture(contentNode, asset("weight_machine/weight_machine.png"), feet, ToolZ, "scale"), 0, -0.5f);

    const std::string frames = asset("weight_machine/weight_animation/frame_{0}.png");
    Sprite* screen =
        addPicture(contentNode, asset("weight_machine/weighting_screen.png"), onScreen(0.488f, 0.6f), FrontZ, "screen");
    addPictureInCenter(screen, filled(frames, 1))->run(film(frames, 1, 10, 0.28f));
    playSound(clip("sound_effect/weighing_machine"));
    // Ten frames of 0.28 seconds take 2.8 seconds, which leaves one more to read the scale.
    tellResult(3.8f);
}

void DoctorActivityLayerV2::measure() {
    const Node* boy = node("boy");
    Sprite* ruler = addPicture(contentNode, asset("stadiometer_machine/stadiometert_machine.png"),
                               boy->position() - shareOf(boy, 0, 0.5f), ToolZ, "stadiometer");
    nudge(ruler, 0.2f, 0.4f);
    Sprite* arrow = addPicture(contentNode, asset("stadiometer_machine/measuring_arrow.png"),
                               ruler->position() + shareOf(ruler, 0.34f, -0.38f), ArrowZ, "arrow");
    nudge(arrow, 0.5f, 0);

    // The arrow starts at the lowest point it may have, and the highest lies 0.655 of the ruler's
    // height above that.
    const Point bottom = arrow->position(), top = bottom + shareOf(ruler, 0, 0.655f);
    auto keepOnRuler = [=](const Touch&) {
        // The finger moves the arrow freely, so x is put back and y is held between the two ends
        // after each move.
        arrow->setPosition({bottom.x, std::clamp(arrow->position().y, bottom.y, top.y)});
    };
    auto read = [this, arrow, top](const Touch&) {
        // A tenth of the arrow's own height is forgiven: with an arrow 50 high and the top at 400,
        // letting go at 395 counts. Short of that the arrow stays where it is and can be dragged
        // on.
        if (arrow->position().y < top.y - 0.1f * arrow->contentSize().height) return false;
        arrow->setPosition(top);
        tellResult(1);
        return true;
    };
    onDrag(arrow, {.moved = keepOnRuler, .dropped = read, .goesHome = false});
    speak(clip("dialogues/audio_7"));
}

void DoctorActivityLayerV2::listen() {
    Sprite* doctor = sprite("doctor");
    doctor->stopActions();  // he may still be speaking
    doctor->setTexture(asset("characters/doctor/doctor_2.png"));
    Sprite* stethoscope =
        addPicture(contentNode, asset("stethoscope/stethoscope.png"), doctor->position(), FrontZ, "stethoscope");
    nudge(stethoscope, -0.32f, -0.38f);

    const std::string frames = asset("stethoscope/stethoscope_animation/frame_{0}.png");
    // Kept in a variable because its length also sets how long the boy stays: 5 frames of 0.125
    // seconds, seven times, make 4.375 seconds.
    const Action heartbeats = film(frames, 1, HeartFrames, SecondsPerFrame, Heartbeats);
    Sprite* screen =
        addPicture(contentNode, asset("stethoscope/stethoscope_screen.png"), onScreen(0.1f, 0.2f), FrontZ, "screen");
    nudge(screen, 0.5f, 0.5f);
    // Lets the picture inside fade in together with the screen.
    screen->setOpacityCascades(true);
    addPictureInCenter(screen, filled(frames, 1))
        ->run(sequence(wait(2), noise(clip("sound_effect/heartbeat")), heartbeats));
    for (Sprite* tool : {stethoscope, screen}) letAppear(tool, 1, 1);

    Node* boy = node("boy");
    const Point home = boy->position();
    const Point atDesk{stethoscope->position().x - 0.42f * stethoscope->contentSize().width,
                       home.y - 0.05f * boy->contentSize().height};
    // He arrives after 1 second, the heart beats from 2 to 6.375, and he leaves at 7.375. The
    // result is due at that same moment, as he sets out for home.
    const Action visit = sequence(moveTo(1, atDesk), wait(1 + heartbeats.duration() + 1));
    boy->run(sequence(visit, moveTo(1, home)));
    tellResult(visit.duration());
}

}  // namespace WhApp::ActivityCommon
