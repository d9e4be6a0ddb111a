/*
 * Lets the child choose a dog and then wash, feed or play with it, returning to the menu after
 * each. A screen is set up by openScreen(), which clears the old one, and by addDog() and
 * addCareIcons(), which put the idle dog and the icons there. A tap on an icon starts a film and
 * hands over to useItem(), which waits, tidies up and takes one step off pendingSteps; when none
 * is left, the next screen follows. actionInProgress keeps taps out meanwhile, and dogName carries
 * the choice from screen to screen.
 */
#include "activities/everyday/MyLittleDogActivityLayer.h"

#include "common/AppManager.h"
#include "services/ConfigurationBase.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings dogSettings{.name = "MyLittleDogActivityLayer",
                                   .folder = "activities/my_little_dog/",
                                   .music = {"activities/my_little_dog/effects/kids_playing.mp3"}};
// Stays below the settings, as it reads the name from them and the two are built in the order they
// stand here.
const GameRow<MyLittleDogActivityLayer> row{dogSettings.name};

// These words are more than labels: they are put into picture paths, sound names and button
// selectors, so a changed or added word needs matching files. The code also compares with
// "duster", "shower" and "ball" directly.
const std::vector<std::string> Dogs = {"daisy", "dodge", "duster"};
const std::vector<std::string> Tools = {"shower", "sponge", "cloth", "comb"};
const std::vector<std::string> Foods = {"bone", "flesh", "food", "veggies"};
const std::vector<std::string> Toys = {"ball", "rope"};

constexpr float IdleFrameSeconds = 0.2f, ActionFrameSeconds = 0.3f, SecondsAfterLastStep = 1.5f;
// The meal's film covers frames 4 to 13 of the dog's 17, with the same numbering, so both must be
// changed together.
constexpr int ToolFrames = 8, ToolLoops = 3, EatingFrames = 17, FirstMealFrame = 4, LastMealFrame = 13;
constexpr int Dimmed = 50;
constexpr float NarrowIconScale = 0.5f;
// The order in depth: the bowl lies behind the meal or toy, and the dog stands before both with
// DogBeforeItemZ. Where no item is shared, the plain DogZ will do. The tools cover all of them.
constexpr int BowlZ = 9, IconZ = 10, DogZ = 10, ItemZ = 11, DogBeforeItemZ = 12, ToolZ = 1000;
constexpr std::string_view GroomedDogFrames = "screen_2/dog_frames/{0}/{1}.png";

}  // namespace

MyLittleDogActivityLayer::MyLittleDogActivityLayer(const Url& uri) : ActivityLayer(dogSettings, uri) {}

// --- choosing a dog, and what to do

void MyLittleDogActivityLayer::loadScene1() {
    openScreen("screen_1/background.png", nullptr);

    Sprite* sign = addPicture(contentNode, asset("screen_1/shape_for_tittle.png"), onScreen(0.05f, 0.85f), 2);
    sign->setAnchor(0, 1);
    // Half a second down to 100 and half a second back to 255, so the title pulses once a second
    // without ever vanishing.
    addPicture(sign, asset("screen_1/tittle.png"), shareOf(sign, 0.5f, 0.4f))
        ->run(forever(sequence(fadeTo(0.5f, 100), fadeTo(0.5f, 255))));

    Sprite* box = addPicture(contentNode, asset("screen_1/box.png"), onScreen(0.98f, 0), 20);
    box->setAnchor(1, 0);
    // Both pictures start empty and get their texture from showChosenDog(), which finds them by
    // selector. They have to exist before it is called below.
    addPicture(box, {}, shareOf(box, 0.36f, 0.37f), 0, "dogTitle");
    addPicture(box, {}, shareOf(box, 0.52f, 1.1f), 0, "dogImgSp");
    // A dog is chosen at random from the start, so dogName is never empty when the child goes
    // forward without picking one. Coming back to this screen draws anew.
    showChosenDog(anyOf(Dogs));

    const Size size = sizeOf(asset("screen_1/icons/icon_for_daisy.png"));
    // The first icon's middle lies 0.6 of its width beyond the 5% margin, and each next one 1.2
    // widths further, which leaves gaps of 0.2. With icons 100 wide on a screen of 1000 they stand
    // at 110, 230 and 350. Daisy's icon is measured for all three.
    Point place{0.05f * visibleSize.width + 0.6f * size.width, size.height};
    for (const std::string& name : Dogs) {
        auto pick = [this, name] { dogChanged(name); };
        addButton(contentNode, asset("screen_1/icons/icon_for_{0}.png", name), place, IconZ, name, pick,
                  DivTouchEffect::TouchBegin);
        place.x += 1.2f * size.width;
    }

    constexpr std::string_view forward = "common/chrome/buttons/forward.png";
    const Size margin = sizeOf(forward) * 0.6f;
    addButton(contentNode, forward, {visibleSize.width - margin.width, margin.height}, Topmost - 1, "forward",
              [this] { chooseActivityType(); });
    play(script({{0, say("my_little_dog")}, {1.3f, say("my_little_dog_select_a_name")}}));
}

// Speaks the name as well, which the opening must not do: there showChosenDog() is called alone,
// since the greeting is being spoken.
void MyLittleDogActivityLayer::dogChanged(const std::string& name) {
    showChosenDog(name);
    speak("my_little_dog_" + name);
}

void MyLittleDogActivityLayer::showChosenDog(const std::string& name) {
    dogName = name;
    sprite("dogTitle")->setTexture(asset("screen_1/dog_nameplates/{0}.png", name));
    // The pattern is filled in two rounds. The first puts in the dog's name and, for the second
    // gap, a literal {0}, giving a path like .../daisy/{0}.png; the film then fills that with the
    // frame's number.
    loopFilm(sprite("dogImgSp"), asset("screen_1/dog_frames/{0}/{1}.png", name, "{0}"), 1, 7, IdleFrameSeconds);
}

void MyLittleDogActivityLayer::chooseActivityType() {
    openScreen("activity_selection_screen/background.png", &Dog::loadScene1);
    addDog(dogName, "activity_selection_screen/dog_animation_keyframes/{0}/{1}.png", 8, onScreen(0.8f, 0.05f), DogZ);

    constexpr struct {
        std::string_view name;
        float column, raised;  // in icons
        Screen screen;
    } choices[] = {{"dog_playing", 1, 0, &Dog::loadScene5},
                   {"dog_feeding", 2, 1.25f, &Dog::loadScene4},
                   {"dog_washing", 3, 0, &Dog::loadScene2}};
    // A screen of 4:3 has a ratio of 1.33 and gets icons of half size; one of 16:9, with 1.78,
    // gets them whole.
    const float scale = Utilities::getAspectRatio() < 1.55f ? NarrowIconScale : 1;
    const Size size = sizeOf(asset("activity_selection_screen/icons/dog_feeding.png"));
    for (const auto& [name, column, raised, screen] : choices) {
        const std::string picture = asset("activity_selection_screen/icons/{0}.png", name);
        // Columns and rise shrink with the icons, but the base height doesn't. With icons of 200
        // by 200 the middle one stands at 400, 450 in full size, and at 200, 325 in half size.
        const Point place{column * scale * size.width, (1 + raised * scale) * size.height};
        addButton(contentNode, picture, place, IconZ, name, std::bind(screen, this), DivTouchEffect::TouchBegin)
            ->setScale(scale);
    }
}

// --- washing

void MyLittleDogActivityLayer::loadScene2() {
    openScreen("screen_2/background_bathroom_asset.png", &Dog::chooseActivityType);
    addDog(dogName, GroomedDogFrames, 8, onScreen(0.5f, 0.05f), DogZ);
    // This fills pendingSteps with each tool once. Washing needs the shower twice and a fixed
    // order, so the list is replaced below, which has to happen after this call.
    addCareIcons("screen_2/icons/{0}.png", Tools, "shower", 0, &Dog::onGroomingIconClicked);
    for (const std::string& tool : Tools) icon(tool)->setOpacity(Dimmed);
    pendingSteps = {"shower", "sponge", "shower", "cloth", "comb"};
    highlightCurrentIcon();
}

// Needs a pending step. It serves both to announce the next tool and to remind the child of it
// after a wrong tap.
void MyLittleDogActivityLayer::highlightCurrentIcon() {
    icon(pendingSteps.front())->setOpacity(255);
    speak("my_little_dog_action_" + pendingSteps.front());
}

void MyLittleDogActivityLayer::onGroomingIconClicked(const std::string& tool) {
    // A wrong tool uses up nothing: the hint is repeated and, as actionInProgress is still false,
    // the child can try again at once.
    if (tool != pendingSteps.front()) return highlightCurrentIcon();
    auto addFilm = [](Node* parent, const std::string& frames, Point at, std::string_view selector) {
        // The first frame is set right away, so that the picture has a size before its film
        // starts; the shower's place is worked out from the size of the tub.
        Sprite* picture = addPicture(parent, filled(frames, 1), at, ToolZ, selector);
        picture->run(film(frames, 1, ToolFrames, IdleFrameSeconds, ToolLoops));
        return picture;
    };
    const bool isBath = tool == "shower";
    const std::string toolFrames = asset("{0}_frames/{1}.png", tool, "{0}");
    const std::string tubFrames = asset("dog_bathtub_assets/{0}/{1}.png", dogName, "{0}");
    Sprite* item = addFilm(contentNode, isBath ? tubFrames : toolFrames, node("dog")->position(), "groomingItem");
    if (isBath) {
        // Hidden, not removed, because its position is still needed for the later tools. useItem()
        // makes it visible again.
        node("dog")->setOpacity(0);  // the tub shows it
        // The shower hangs on the tub's picture, so removing that one item takes both away.
        addFilm(item, toolFrames, shareOf(item, 0.5f, 0.6f), "shower");
    }
    // Three rounds of eight frames at 0.2 s: the tool is in use for 4.8 s, exactly as long as its
    // film.
    useItem(tool, item, ToolLoops * ToolFrames * IdleFrameSeconds, &Dog::loadScene3,
            [this] { highlightCurrentIcon(); });
}

void MyLittleDogActivityLayer::loadScene3() {
    openScreen("screen_3/background.png", &Dog::chooseActivityType);
    addDog(dogName, GroomedDogFrames, 8, onScreen(0.5f, 0.05f), DogZ);
    addPictureInCenter(node("dog"), asset("screen_3/sparkle_effect.png"), 10);
    playAlone("my_little_dog_effect_fairy_arcade_sparkle");
    after(2, [this] { chooseActivityType(); });
}

// --- feeding

void MyLittleDogActivityLayer::loadScene4() {
    openScreen("dog_feeding_activity/background_asset.png", &Dog::chooseActivityType);
    addDog(dogName, "dog_feeding_activity/dog_constant_animation/{0}/{1}.png", 7, onScreen(0.5f, 0.02f),
           DogBeforeItemZ);
    addPicture(contentNode, asset("dog_feeding_activity/animation/bowls/{0}.png", dogName), node("dog")->position(),
               BowlZ, "bowl");
    // Sets one pending step for each of the four foods, so the menu comes back after the fourth
    // meal.
    addCareIcons("dog_feeding_activity/{0}.png", Foods, "food", 0, &Dog::onFoodIconClicked);
    speak("my_little_dog_tap_to_feed");
}

void MyLittleDogActivityLayer::onFoodIconClicked(const std::string& food) {
    Node* dog = node("dog");
    // The idle loop has to stop first, or two films would change the dog's picture by turns.
    dog->stopActions();
    dog->run(film(asset("dog_feeding_activity/animation/dog_animation/{0}/{1}.png", dogName, "{0}"), 1, EatingFrames,
                  ActionFrameSeconds));
    const std::string frames = asset("dog_feeding_activity/animation/food_animation/{0}/{1}.png", food, "{0}");
    Sprite* meal = addPicture(contentNode, filled(frames, FirstMealFrame), dog->position(), ItemZ, "foodItem");
    // The 0.9 s are the dog's first three frames of 0.3 s, so the food's frame 4 comes with the
    // dog's frame 4. The food is done at 3.9 s, the dog at 5.1 s, and then useItem() takes the
    // food away.
    meal->run(sequence(wait(0.9f), film(frames, FirstMealFrame, LastMealFrame, ActionFrameSeconds)));
    speak("my_little_dog_food_" + food);
    // Each food can be given once. That is what lets useItem() drop the front step whatever was
    // tapped: if the veggies come first, "bone" is dropped, but four foods still make four steps.
    // In washing the icons stay active, since the shower is used twice.
    icon(food)->pauseClickProcessing();
    useItem(food, meal, EatingFrames * ActionFrameSeconds, &Dog::chooseActivityType);
}

// --- playing

// Duster rests meanwhile.
std::string MyLittleDogActivityLayer::playmate() const {
    // Just the pictures and the clip of the game change; dogName stays "duster", so the menu shows
    // him again afterwards.
    return dogName == "duster" ? "daisy" : dogName;
}

void MyLittleDogActivityLayer::loadScene5() {
    openScreen("dog_playing_activity/background.png", &Dog::chooseActivityType);
    addDog(playmate(), "dog_playing_activity/dog_constant_frames/{0}/{1}.png", 8, onScreen(0.5f, 0.02f),
           DogBeforeItemZ);
    // Starting from corner 2, the two toys take the upper corners and leave the floor to the dog.
    addCareIcons("dog_playing_activity/icons/{0}.png", Toys, "ball", 2, &Dog::onPlayIconClicked);
    speak("my_little_dog_play_with_" + playmate());
}

// The toy shows in some of the frames of the dog's film, which count alike.
void MyLittleDogActivityLayer::onPlayIconClicked(const std::string& toy) {
    struct Game {
        int dogFrames, first, last;  // of the toy's frames
        float dogHeight, toyGap;     // shares of the dog and of the toy
        bool isAtRight;
    };
    // With the ball the dog's film lasts 27 frames of 0.3 s, or 8.1 s, and the ball shows from 0.6
    // s to 7.2 s. With the other toy it lasts 7.8 s, and the toy shows from 2.4 s to 3.9 s.
    constexpr Game WithBall{27, 3, 24, 0.6235f, 0.3824f, true}, WithOther{26, 9, 13, 0.56f, 0.285f, false};
    const auto& [dogFrames, first, last, dogHeightShare, toyGap, isAtRight] = toy == "ball" ? WithBall : WithOther;
    const std::string folder = asset("dog_playing_activity/play_with_{0}/", toy);
    const std::string toyFrames = folder + toy + "_frames/{0}.png";

    Node* dog = node("dog");
    const auto [dogWidth, dogHeight] = dog->contentSize();
    const auto [toyWidth, toyHeight] = sizeOf(filled(toyFrames, first));
    dog->setPosition(isAtRight ? visibleSize.width - dogWidth / 2 : dogWidth / 2, dogHeightShare * dogHeight);
    dog->stopActions();
    dog->run(film(folder + "dog_frames/" + playmate() + "/{0}.png", 1, dogFrames, ActionFrameSeconds));

    // The way from the dog's edge of the screen to the middle of the toy. For a dog 400 wide and a
    // ball 200 wide it is 400 + 0.3824 * 200, about 476, so on a screen of 1000 the ball is at
    // about 524. A share below a half lets the toy overlap the dog.
    const float way = dogWidth + toyGap * toyWidth, x = isAtRight ? visibleSize.width - way : way;
    Sprite* thing = addPicture(contentNode, filled(toyFrames, first), {x, toyHeight / 2}, ItemZ, "toyItem");
    thing->setVisible(false);
    // Frame n of the dog starts after n - 1 frames, hence first - 1. Until then the toy is hidden,
    // and it hides again after its last frame while the dog plays on.
    thing->run(sequence(wait(float(first - 1) * ActionFrameSeconds), show(),
                        film(toyFrames, first, last, ActionFrameSeconds), hide()));
    icon(toy)->pauseClickProcessing();
    useItem(toy, thing, float(dogFrames) * ActionFrameSeconds, &Dog::chooseActivityType);
}

// --- what the screens share

// A screen with a way back has a button for it in the place of the page's own.
void MyLittleDogActivityLayer::openScreen(std::string_view background, Screen back) {
    newScreen(asset(background));
    // The last step of an activity leaves this true on purpose, so without the reset here the
    // icons of the next screen would not answer.
    actionInProgress = false;
    // The page's menu lies outside the screen's content and outlives it, so it has to be moved
    // each time: a screen's width to the left to hide it, to the middle to bring it back. A page
    // without a menu is fine.
    if (Node* menu = DomUtils::querySelector(this, "NavigationMenu"))
        menu->setPosition(onScreen(back ? -1 : 0.5f, 0.5f));
    if (!back) return;
    const std::string picture = config()->getHomeButtonUri();
    addButton(contentNode, picture, sizeOf(picture).center() + Point{5, 5}, Topmost, "back", std::bind(back, this));
}

void MyLittleDogActivityLayer::addDog(const std::string& name, std::string_view frames, int lastFrame, Point feet,
                                      int z) {
    Sprite* dog = addPicture(contentNode, {}, feet, z, "dog");
    loopFilm(dog, asset(frames, name, "{0}"), 1, lastFrame, IdleFrameSeconds);
    // The picture is empty until loopFilm() sets a frame, so its height can be read only now. Half
    // of it is added to make the feet stand at the given point: feet at 35 and a height of 300 put
    // the middle at 185. From here on the dog's position means its middle.
    dog->setPosition(feet + Point{0, dog->contentSize().height / 2});
}

// One step is pending for each.
void MyLittleDogActivityLayer::addCareIcons(std::string_view picture, const std::vector<std::string>& items,
                                            std::string_view measured, std::size_t firstCorner, IconClicked clicked) {
    const auto [width, height] = sizeOf(asset(picture, measured));
    const float right = visibleSize.width - width, top = 0.85f * visibleSize.height - 0.6f * height;
    // Lower left, lower right, upper left, upper right. firstCorner plus the number of items must
    // not exceed four, as the index isn't checked.
    const Point corners[] = {{width, height}, {right, height}, {width, top}, {right, top}};
    for (const std::string& item : items) {
        // The item is copied into the handler, and the flag is read at the moment of the tap, so a
        // single check here guards washing, feeding and playing alike.
        auto tapped = [this, item, clicked] {
            if (!actionInProgress) (this->*clicked)(item);
        };
        addButton(contentNode, asset(picture, item), corners[firstCorner++], IconZ, "button_" + item, tapped,
                  DivTouchEffect::TouchBegin);
    }
    pendingSteps.assign(items.begin(), items.end());
}

// The cast isn't checked: it holds because addCareIcons() gives the prefix "button_" to buttons it
// makes itself.
div* MyLittleDogActivityLayer::icon(const std::string& item) const {
    return static_cast<div*>(node("button_" + item));
}

void MyLittleDogActivityLayer::useItem(const std::string& item, Node* picture, float seconds, Screen afterLast,
                                       std::function<void()> beforeNext) {
    actionInProgress = true;
    // Item and beforeNext are copied, since the caller's own are gone by the time this runs.
    after(seconds, [=, this] {
        picture->remove();
        icon(item)->setOpacity(Dimmed);
        // Undoes the hiding of the dog in the tub; for the other items it changes nothing.
        node("dog")->setOpacity(255);
        pendingSteps.pop_front();
        // Stays true once the list is empty, so taps are ignored during the last 1.5 s. Otherwise
        // a washing icon would ask for the front of an empty list. With steps left it turns false,
        // and the next icon can be tapped.
        actionInProgress = pendingSteps.empty();
        if (pendingSteps.empty())
            after(SecondsAfterLastStep, std::bind(afterLast, this));
        else if (beforeNext)
            beforeNext();
    });
}

}  // namespace WhApp::ActivityCommon
