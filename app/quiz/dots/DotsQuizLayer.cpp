/*
 * Runs the dots game that the quizzes of this folder share. getData picks a set and a picture, and
 * loadView then reads the hidden picture's outline, thins it out to dots and waits for touches.
 * Touches and the timer both go through drawLine, which joins the next dot when it is hit;
 * joinedCount_ is both the number of joined dots and the index of the next. After the last dot,
 * revealImage fades the picture in and hands over to animateFinalImage, which a derived quiz may
 * replace to add a second stage.
 */
#include "quiz/dots/DotsQuizLayer.h"

#include "common/Url.h"
#include "controls/dialogs/WhLabel.h"
#include "kit/kit.h"

namespace WhApp::Quiz {

namespace {

// The lines lie below the dots and the picture.
constexpr int LineZ = 500, DotZ = 5050;
constexpr Color3 WaitingTint{0, 0, 200}, BubbleTint{0x53, 0x6D, 0xFE}, NextTint{255, 153, 0}, JoinedTint{204, 0, 0};
// The outline is drawn in straight pieces that span five of its points.
constexpr std::size_t PointsPerSegment = 5, Letters = 26;
constexpr float SecondsPerSegment = 0.01f;
constexpr std::string_view autoConnectCheckKey = "autoConnectCheckKey";

const std::map<std::string, std::string> JoinedImages{{"star_dots_2", "common/chrome/dots/star_dots.png"},
                                                      {"bubble_dots", "common/chrome/dots/bubble_dots_2.png"},
                                                      {"button_dots", "common/chrome/dots/button_dots_2.png"}};

bool tossCoin() {
    return Utilities::getRandomNumberWithinRange(0, 2) == 0;
}

}  // namespace

// The framework's own listener stays, for what a second stage gives it to judge.
DotsQuizLayer::DotsQuizLayer(const DotsSettings& settings, DotsTurn& turn)
    : settings_(settings), turn_(turn), outline_(DrawNode::create()), rubberBand_(DrawNode::create()) {
    // Used for the beginning and the end of a touch, so a tap can join a dot without any movement.
    auto touch = [this](const Touches& touches) { drawLine(toLocal(touches.front().location)); };
    onTouches({.began = touch,
               .moved = [this](const Touches& touches) { followFinger(toLocal(touches.front().location)); },
               .ended = touch,
               .cancelled = [this](const Touches&) { rubberBand_->clear(); },
               .takes = false});
}

// --- whose turn it is

AttributeQuizSchema* DotsQuizLayer::getData() {
    // Made once for each turn. Later layers that share the turn find the rotation there and go on
    // with it.
    if (!settings_.storedKeys.empty() && !turn_.rotation) turn_.rotation.emplace(settings_.storedKeys);
    auto chooseSet = [this](std::size_t count) {
        if (turn_.rotation) return turn_.rotation->getLocalSetIndex(count);
        // A link without the parameter, or with one that isn't a number, gives 0, the first set.
        return int(std::strtol(Url(descriptor->uri).getParam("q1_set").c_str(), nullptr, 10));
    };
    AttributeQuizSchema* quiz =
        createQuizSchema(openQuizSet({.ownBanner = settings_.ownBanner, .chooseSet = chooseSet}));
    quiz->backgroundImage = filled(quizSet->bgImg, "");

    shownObject = &takeNextObject();
    imageName_ = Utilities::getAbsFileName(shownObject->imageUri);
    finalAudioId = shownObject->audioId;
    // A picture without a sound of its own gets one from the set's type and its name, such as
    // "animal_cat".
    if (finalAudioId.empty()) finalAudioId = filled("{0}_{1}", quizSet->type, shownObject->name);
    return quiz;
}

const RealWorldObjectSchema& DotsQuizLayer::takeNextObject() {
    const QuizObjects objects = getSetObjects();
    // The list is local, but it holds pointers, so the returned reference stays good after the
    // list is gone.
    if (turn_.rotation) return *objects[turn_.rotation->getLocalListIndex(quizSetIndex, objects.size())];

    // Stores the new set index and compares the old one in a single step. If a set of three
    // pictures is opened again and again, it shows 0, 1, 2 and then 0; another set starts at 0.
    const bool isSameSet = std::exchange(turn_.previousSetIndex, quizSetIndex) == quizSetIndex;
    turn_.setRepeatCount = isSameSet ? indexOrFirst(turn_.setRepeatCount + 1, objects.size()) : 0;
    return *objects[std::size_t(turn_.setRepeatCount)];
}

// --- the screen

void DotsQuizLayer::loadView(AttributeQuizSchema*) {
    imageSprite = AttributeQuizBaseSprite::create(shownObject->imageUri);
    imageSprite->isTouchable = false;
    imageSprite->setPosition(canvas().center() - Point{0, settings_.belowMiddle * canvasSize.height});
    // Only a tall picture is made smaller. With a canvas height of 600 and a scale of 0.8 the
    // limit is 480, so a picture of 560 is shown at 448.
    if (imageSprite->contentSize().height > settings_.largeScale * canvasSize.height)
        imageSprite->setScale(settings_.largeScale);
    // The picture is in place from the start but unseen until revealImage fades it in.
    imageSprite->setOpacity(0);
    add(imageSprite, DotZ);
    add(outline_, LineZ);
    add(rubberBand_, LineZ);

    // Position and scale have to be set before this, because the outline is placed by the bounding
    // box. The dots and the finger are measured against these points.
    boundaryPoints_ = imageSprite->generateBoundaryPath(imageSprite->boundingBox().origin());
    // With at least one point there is at least one dot, which the code below relies on when it
    // takes the first.
    requireContent(!boundaryPoints_.empty(), shownObject->imageUri + " has no outline");
    look_ = chooseDotLook();
    addConnectingDots();
    scheduleAutoConnect();
    logStage(EventType::quizStart);
}

std::string DotsQuizLayer::getSelectedBubbleType() const {
    std::vector<std::string> candidates;
    for (const auto& [name, value] : shownObject->attributes) {
        // Any attribute whose name contains this text adds a candidate, so a picture can offer
        // several looks, and one is drawn by chance.
        if (name.find("connect_button_type") != std::string::npos) candidates.push_back(value);
    }
    if (candidates.empty()) candidates = {"star_dots_2", "button_dots"};
    return anyOf(candidates);
}

// The set's keys: 1 the dots' labels, 2 what the finished picture does, 3 the seconds until a dot is joined by itself.
DotsQuizLayer::DotLook DotsQuizLayer::chooseDotLook() const {
    const std::string bubble = getSelectedBubbleType();
    DotLook look{
        .image = filled("common/chrome/dots/{0}.png", bubble),
        .joinedImage = JoinedImages.contains(bubble) ? JoinedImages.at(bubble) : "common/chrome/app/dot_pink.png",
        .tint = WaitingTint};
    std::string labels = quizSet->customKey1;
    // With a second stage the dots are numbered whatever the set asks for.
    if (!settings_.secondStage.empty()) {
        labels = "number";
        if (bubble == "bubble_dots") look.tint = BubbleTint;
    }
    // One toss decides for all the dots, so numbers and letters aren't mixed in a picture.
    if (labels == "shape" || labels == "NumberAndAlphabet") labels = tossCoin() ? "number" : "alphabet";
    if (labels == "number") look.dotLabelType = DotLabelType::Number;
    if (labels == "alphabet") look.dotLabelType = DotLabelType::Alphabet;
    return look;
}

void DotsQuizLayer::addConnectingDots() {
    for (std::size_t i = 0; i < boundaryPoints_.size(); ++i) {
        // A point is dropped if it is close to any chosen dot in both directions, not just to the
        // last one, so dots don't pile up where the outline comes back near itself. With a spacing
        // of 60, a gap of (50, 40) is too close and (70, 10) is not. The first point is always
        // taken, and the indices rise.
        const bool isCrowded = std::ranges::any_of(dotPointIndices_, [&](std::size_t chosen) {
            const Point gap = boundaryPoints_[i] - boundaryPoints_[chosen];
            return std::abs(gap.x) < settings_.spacing && std::abs(gap.y) < settings_.spacing;
        });
        if (!isCrowded) dotPointIndices_.push_back(i);
    }
    // Letters end at Z. Changing the look itself, before any label is made, also makes joinNextDot
    // say numbers.
    if (look_.dotLabelType == DotLabelType::Alphabet && dotPointIndices_.size() > Letters)
        look_.dotLabelType = DotLabelType::Number;

    for (std::size_t index : dotPointIndices_) {
        Sprite* dot = addPicture(this, look_.image, boundaryPoints_[index], DotZ, "dot");
        // Lets the label fade out together with its dot.
        dot->setOpacityCascades(true);
        if (look_.tint) dot->setColor(*look_.tint);
        if (look_.dotLabelType != DotLabelType::None) {
            // The dot isn't in the list yet, so the first one is labelled 1 or A.
            const std::string text = look_.dotLabelType == DotLabelType::Number
                                         ? std::to_string(dots_.size() + 1)
                                         : std::string(1, char('A' + dots_.size()));
            Label* label = WhLabel::createTextLabel(text, 24 * stage().designSize().width / 960);
            label->setColor(look_.labelColor);
            label->setPosition(shareOf(dot, 0.5f, 0.5f));
            dot->add(label);
        }
        dots_.push_back(dot);
    }
    glowEffect(dots_.front());
}

void DotsQuizLayer::glowEffect(Sprite* dot) const {
    // The hint starts after a second. Joining the dot stops its actions, so the tint can't come
    // later and paint over a joined dot.
    dot->run(sequence(wait(1), call([dot, isTinted = look_.tint.has_value()] {
                          if (isTinted) dot->setColor(NextTint);
                          dot->run(forever(pulse(0.5f, 1.15f)), Utilities::HintZoomTag);
                      })));
}

// --- joining

void DotsQuizLayer::followFinger(Point finger) {
    // The order matters: drawLine clears the old band and may join a dot, and only if it didn't is
    // a new band drawn. Before the first dot is joined, there is nothing to draw it from.
    if (!settings_.slides || drawLine(finger) || joinedCount_ == 0 || isConnectComplete()) return;
    rubberBand_->drawSegment(dots_[joinedCount_ - 1]->position(), finger, settings_.lineRadius, settings_.lineColor);
}

// Only the next dot can be joined.
bool DotsQuizLayer::drawLine(Point finger) {
    rubberBand_->clear();
    if (isConnectComplete()) return false;
    // Stands before the hit test, so that a miss restarts the wait too.
    scheduleAutoConnect();
    if (!dots_[joinedCount_]->boundingBox().contains(finger)) return false;
    joinNextDot();
    return true;
}

// The wait begins anew with every touch.
void DotsQuizLayer::scheduleAutoConnect() {
    // An empty or unreadable key gives 0, which turns the timer off.
    const float autoConnectDelay = std::strtof(quizSet->customKey3.c_str(), nullptr);
    if (!settings_.joinsByItself || autoConnectDelay <= 0) return;
    logDetail(filled("Scheduler: {0}", autoConnectCheckKey));
    once(autoConnectDelay, autoConnectCheckKey, [this] {
        // Plays a touch on the middle of the next dot. drawLine sets the timer again, so the dots
        // go on joining one by one while the child does nothing.
        if (!isConnectComplete()) drawLine(dots_[joinedCount_]->position());
    });
}

void DotsQuizLayer::joinNextDot() {
    // The count goes up first, so that the checks below already see the next dot. The index is
    // that of the dot being joined.
    const std::size_t index = joinedCount_++;
    Sprite* dot = dots_[index];
    dot->stopActions();
    dot->setTexture(look_.joinedImage);
    if (look_.tint) dot->setColor(JoinedTint);
    if (look_.dotLabelType == DotLabelType::Number) playSound(filled("number_{0}", index + 1));
    if (look_.dotLabelType == DotLabelType::Alphabet) playSound(std::string("alphabet_") + char('a' + index));

    // The first dot has none before it, so both ends are the same and no line is drawn.
    const std::size_t from = dotPointIndices_[index > 0 ? index - 1 : 0], to = dotPointIndices_[index];
    drawStretch(from, to);
    // The sparkle sits halfway along the outline between the two dots. A slow outline brings its
    // own sparkles.
    if (index > 0 && !settings_.drawsSlowly) addSparkle(this, boundaryPoints_[(from + to) / 2]);
    if (!isConnectComplete()) return glowEffect(dots_[joinedCount_]);

    // Goes on from the last dot to the end of the outline. The delay lets the stretch before it
    // finish: 52 points take ten steps, and 52 / 5 + 1 = 11 steps make 0.11 seconds.
    drawStretch(to, boundaryPoints_.size() - 1, float((to - from) / PointsPerSegment + 1) * SecondsPerSegment);
    revealImage();
}

void DotsQuizLayer::drawStretch(std::size_t from, std::size_t to, float delay) {
    std::vector<Cue> steps;
    // A stretch from 0 to 12 gives the pieces 0 to 5 and 5 to 10.
    for (std::size_t i = from + PointsPerSegment; i < to; i += PointsPerSegment) {
        const Point start = boundaryPoints_[i - PointsPerSegment], end = boundaryPoints_[i];
        auto drawSegment = [=, this] { outline_->drawSegment(start, end, settings_.lineRadius, settings_.lineColor); };
        if (!settings_.drawsSlowly) {
            drawSegment();
            continue;
        }
        delay += SecondsPerSegment;
        // The ends of the piece are captured by value, as the step runs long after this loop has
        // gone on.
        steps.emplace_back(delay, [=, this] {
            drawSegment();
            add(DomUtils::createSparkleAtPositionWithScale(end.x, end.y, 0.3f), Topmost);
        });
    }
    // Nothing is left to run if the lines were drawn at once or the stretch was too short for a
    // piece.
    if (steps.empty()) return;
    // Has the same delay as the last piece, so the pop is heard as the line arrives.
    steps.emplace_back(delay, say("effect_balloon_pop_1"));
    outline_->run(timeline(steps));
}

// --- the picture

void DotsQuizLayer::revealImage() {
    constexpr float FadeSeconds = 1.5f, ShownSeconds = 2;
    const bool hasSecondStage = !settings_.secondStage.empty();
    // With a second stage the play stays open, and the first stage is logged before
    // startSecondStage changes its number and image. Otherwise the play ends here, and the event
    // follows after two seconds.
    hasSecondStage ? logStage(EventType::quizComplete) : endPlay();
    for (Sprite* dot : dots_) dot->run(sequence(fadeOut(FadeSeconds), removeSelf()));
    imageSprite->run(fadeIn(FadeSeconds));
    // The fade takes 1.5 of these 2 seconds, so the full picture stands still for half a second
    // before its ending.
    run(sequence(wait(ShownSeconds), call([this, hasSecondStage] {
                     if (!hasSecondStage) logStage(EventType::quizComplete);
                     outline_->remove();
                     animateFinalImage();
                 })));
}

void DotsQuizLayer::animateFinalImage() {
    const std::string& ending = quizSet->customKey2;
    if (ending == "moveAnimation") {
        const auto animationType = shownObject->attributes.find("animationType");
        // Without the attribute, or with any other value, the picture leaves to the left.
        moveImageAway(animationType != shownObject->attributes.end() && animationType->second == "moveRight");
    }
    if (ending == "scaleAnimation") bounceImage();
    if (ending == "frameAnimation") imageSprite->run(frameAnimation(1));
    playSound(finalAudioId);
    // Called while the animation and the sound still run. frameAnimation has set its delay for the
    // scoreboard by then.
    complete();
}

void DotsQuizLayer::moveImageAway(bool toTheRight) {
    const float way = toTheRight ? 1 : -1;
    // It first draws back 30 points and then shoots off. To the left that is +30 and then -1000.
    imageSprite->run(sequence(moveBy(0.2f, {-30 * way, 0}), moveBy(2, {1000 * way, 0})));
    playSound("effect_whoosh");
}

void DotsQuizLayer::bounceImage() {
    const float scale = imageSprite->scale();
    // Comes back to the scale it had, since loadView may have made the picture smaller: 0.8 goes
    // to 0.9 and back.
    imageSprite->run(pulse(0.5f, scale + 0.1f, scale));
}

Action DotsQuizLayer::frameAnimation(std::uint32_t loops) {
    // Set even if the picture has no frames. In that case an empty wait is returned, so callers
    // can still put the result in a sequence.
    scoreboardDelay = 2;
    if (shownObject->frameformat.empty()) return wait(0);
    return film(shownObject->frameformat, 1, shownObject->noofframes, 0.3f, loops);
}

// --- analytics

void DotsQuizLayer::startSecondStage(const std::string& image) {
    // Stage and image change before the event is logged, so that it already tells of the new
    // stage.
    currentStage_ = 2;
    imageName_ = Utilities::getAbsFileName(image);
    logStage(EventType::quizStart);
}

void DotsQuizLayer::logStage(EventType type) const {
    const std::string_view activity = currentStage_ == 1 ? "connecting" : settings_.secondStage;
    // The last {0} is added outside the call that fills the text, and so it is still there for the
    // event. A picture "cat" gives "connecting_image_cat_{0}".
    QuizReport report{.context = filled("{0}_image_{1}", activity, imageName_) + "_{0}"};
    // Only quizzes with two stages report a stage.
    if (!settings_.secondStage.empty()) {
        std::string& stage = report.more["stage"] = filled("{0}_stage_{1}", quizName, currentStage_) + "_{0}";
        Utilities::tolower(stage);
    }
    logQuizEvent(type, report);
}

}  // namespace WhApp::Quiz
