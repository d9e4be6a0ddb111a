/*
 * Plays small quizzes made of a few sprites and checks which judgements a touch brings, in what
 * order, and when the quiz ends. A test fills an AttributeQuizSchema, play() makes a running
 * TestQuiz of it, and press, slide, lift, tap and drag then act on it. The quiz notes its
 * judgements as text, and takeCalls() hands over those noted since it was last asked. Flights,
 * hints and endings take time, which passes through stage().play() or step(), so where a test lets
 * time pass is part of what it checks.
 */
#include "tests/quiz/quiz_table.h"

#include "controls/ui/LayoutHelper.h"
#include "quiz/framework/QuizUtils.h"

namespace WhApp {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Calls = std::vector<std::string>;

class TapsAndDrops : public QuizTable {
protected:
    // Nearly all sprites use this square, so a touch within 20 points of a sprite's middle lies on
    // it. The overlaps further down are worked out from its 40 points too.
    std::string square = picture("square", 40, 40);

    // Returns the record it was given, so that naming can be wrapped around a create call. The
    // name is what find() looks for later.
    AttributeSpriteSchema* named(const std::string& name, AttributeSpriteSchema* record) {
        record->spriteName = name;
        return record;
    }
    AttributeSpriteSchema* candidate(const std::string& name, Point at, bool isSolution) {
        AttributeSpriteSchema* record = AttributeBasedQuizLayer::createCandidateSprite(square, at, {40, 40});
        record->isSolution = isSolution;
        return named(name, record);
    }
    // The name serves as the key as well, so peg("star") belongs to hole("star"). For two pegs
    // with one key, wrap the call in named().
    AttributeSpriteSchema* peg(const std::string& name, Point at) {
        return named(name, AttributeBasedQuizLayer::createPegSprite(square, name, at));
    }
    // The suffix keeps the hole's name apart from that of the peg with the same key; otherwise
    // find() couldn't tell them apart.
    AttributeSpriteSchema* hole(const std::string& key, Point at) {
        return named(key + " hole", AttributeBasedQuizLayer::createHoleSprite(square, key, at));
    }
    bool isFinished() const { return std::ranges::count(heard, GameLayer::GameLayerEvent_RaiseLevelCompleteEvent) > 0; }
};

TEST_F(TapsAndDrops, aQuizIsFinishedWhenAllRightSpritesWereTapped) {
    TestQuiz* quiz = play([this](AttributeQuizSchema& q) {
        q.sprites = {candidate("apple", {100, 100}, true), candidate("stone", {200, 100}, false),
                     candidate("pear", {300, 100}, true)};
    });
    tap(quiz->find("apple"));
    // No "complete" yet, because the pear is still to be found.
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("right (still to solve) apple", "solved"));
    tap(quiz->find("apple"));  // is out of play
    tap(quiz->find("stone"));
    // Only the stone is noted: the second tap on the apple brought neither praise nor blame.
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("wrong stone"));
    stage().play(1);
    EXPECT_FALSE(isFinished());

    tap(quiz->find("pear"));
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("right (still to solve) pear", "solved", "complete"));
    // Taken right after the last solution, to show below that the clock stands still once the quiz
    // is complete.
    const std::int64_t taken = quiz->getTimeTaken();
    stage().play(0.1f);
    tap(quiz->find("stone"));  // nothing is judged any more
    // The event comes a little after "complete". The tap in between must neither delay it, nor
    // send it twice, nor add to the wrong attempts.
    stage().play(0.2f);
    EXPECT_EQ(std::ranges::count(heard, GameLayer::GameLayerEvent_RaiseLevelCompleteEvent), 1);
    EXPECT_EQ(stats.correctAttempts, 2);
    EXPECT_EQ(stats.wrongAttempts, 1);
    EXPECT_EQ(quiz->getTimeTaken(), taken);
}

TEST_F(TapsAndDrops, whoTapsTheRightOneDoesNothingWrong) {
    TestQuiz* quiz = play([this](AttributeQuizSchema& q) {
        // The first three lie 10 points apart and are 40 wide, so a tap on the middle one hits
        // them all. The far one keeps the quiz from ending after the first tap.
        q.sprites = {candidate("behind", {90, 100}, false), candidate("right", {100, 100}, true),
                     candidate("in front", {110, 100}, false), candidate("far", {300, 100}, true)};
    });
    tap(quiz->find("right"));
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("right (still to solve) right", "solved"));
    tap(quiz->find("right"));
    // With the right one out of play, nothing shields its neighbours any more, and both are judged
    // in the order of the list.
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("wrong behind", "wrong in front"));
}

TEST_F(TapsAndDrops, aGameCanEndItselfAndHoldBackTouches) {
    TestQuiz* quiz = play([this](AttributeQuizSchema& q) { q.sprites = {candidate("apple", {100, 100}, true)}; });
    // The last solution then brings neither "complete" nor the event, even after a second.
    quiz->suppressAutoComplete = true;
    // Touches are ignored from here until onSpriteProcessed(). The first tap is dropped, not saved
    // up, so the apple has to be tapped again.
    quiz->onStartSpriteProcessing();
    tap(quiz->find("apple"));
    EXPECT_THAT(quiz->takeCalls(), IsEmpty());
    quiz->onSpriteProcessed();
    tap(quiz->find("apple"));
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("right (still to solve) apple", "solved"));
    stage().play(1);
    EXPECT_FALSE(isFinished());
}

TEST_F(TapsAndDrops, aGameMayChangeTheSpritesWhileATouchIsJudged) {
    // Empties the list of sprites and removes the tapped one in the middle of the judging. Whoever
    // goes through the sprites under a touch must not depend on that list staying as it was.
    struct Vanishing : TestQuiz {
        using TestQuiz::TestQuiz;
        void onSolutionSpriteClicked(Node* sprite) override {
            // Comes first, while the sprite is still in place for the usual handling.
            TestQuiz::onSolutionSpriteClicked(sprite);
            quizSprites.clear();
            sprite->remove();
        }
    };
    Vanishing* quiz = play<Vanishing>([this](AttributeQuizSchema& q) {
        q.sprites = {candidate("apple", {100, 100}, true), candidate("pear", {110, 100}, true)};
    });
    tap({105, 100});  // lies on both
    // The pear was under the finger too and still counts, though the list was emptied while the
    // apple was handled.
    EXPECT_EQ(quiz->correctAttempts, 2);
    stage().play(1);
    EXPECT_TRUE(isFinished());
}

TEST_F(TapsAndDrops, whatIsFoundOnOneSideIsFoundOnTheOtherToo) {
    TestQuiz* quiz = play([this](AttributeQuizSchema& q) {
        q.hashKeys = {AttributeBasedQuizLayer::TargetTooKey};
        q.sprites = {candidate("left", {100, 100}, false), candidate("other", {200, 100}, false),
                     candidate("right", {400, 100}, true)};
        // Left and right share the value "a", while the one between them has "b". Sprites with the
        // same value under this key are found together.
        for (int i : {0, 1, 2}) q.sprites[i]->attributes[AttributeBasedQuizLayer::TargetTooKey] = i == 1 ? "b" : "a";
        q.sprites[2]->isReference = true;
    });
    tap(quiz->find("left"));
    // The left sprite is no solution itself, but its partner is. One tap therefore counts both,
    // and as nothing else is to be found, the quiz is complete.
    EXPECT_THAT(quiz->takeCalls(),
                ElementsAre("right (still to solve) left", "solved", "right (still to solve) right", "complete"));
}

TEST_F(TapsAndDrops, anEndingBeginsOnceHoweverTheChildTapsOn) {
    TestQuiz* quiz = play([this](AttributeQuizSchema& q) {
        q.sprites = {candidate("apple", {100, 100}, true), candidate("stone", {200, 100}, false)};
    });
    // The apple completes the quiz; the two taps on the stone fall into the time before the event
    // and must not start another ending.
    for (auto name : {"apple", "stone", "stone"}) tap(quiz->find(name));
    EXPECT_EQ(std::ranges::count(quiz->takeCalls(), "complete"), 1);

    // Unless there is more to solve.
    AttributeQuizBaseSprite* pear = quiz->addToPlay(candidate("pear", {300, 100}, true));
    tap(pear);
    EXPECT_EQ(std::ranges::count(quiz->takeCalls(), "complete"), 1);
    quiz->removeFromPlay(pear);
    EXPECT_EQ(quiz->find("pear"), nullptr);
}

TEST_F(TapsAndDrops, aFingerThatCameDownElsewhereIsNoTap) {
    // The stone is out of reach either when the finger comes down or when it lifts. Both have to
    // be touchable moments for a tap to count.
    for (bool isTouchableAtFirst : {false, true}) {
        TestQuiz* quiz = play([this](AttributeQuizSchema& q) {
            q.sprites = {candidate("apple", {100, 100}, true), candidate("stone", {200, 100}, false)};
        });
        AttributeQuizBaseSprite* stone = quiz->find("stone");
        stone->isTouchable = isTouchableAtFirst;
        press(stone->position());
        stone->isTouchable = false;
        lift(stone->position());
        stone->isTouchable = true;
        // The finger comes down where nothing lies and ends on the stone, which is touchable again
        // by now. That is no tap either.
        drag({400, 200}, stone->position());
        EXPECT_THAT(quiz->takeCalls(), IsEmpty()) << isTouchableAtFirst;
        // Takes the quiz off the stage, so that the next round's touches don't reach two of them.
        quiz->remove();
    }
}

// --- pegs

TEST_F(TapsAndDrops, aDragThatIsNeverJudgedEndsAtHome) {
    // Three ways in which a drop goes unjudged: the touch is cancelled, the game is busy with a
    // sprite, or touches are switched off. In each the peg hangs right over its own hole, so it
    // would have been accepted otherwise.
    const std::function<void(TestQuiz*)> interruptions[] = {[](TestQuiz*) {
                                                                touch(TouchPhase::Cancelled, {300, 200});
                                                            },
                                                            [](TestQuiz* quiz) {
                                                                quiz->onStartSpriteProcessing();
                                                                lift({300, 200});
                                                            },
                                                            [](TestQuiz* quiz) {
                                                                quiz->disableTouches();
                                                                lift({300, 200});
                                                            }};
    for (const auto& interrupt : interruptions) {
        TestQuiz* quiz = play([this](AttributeQuizSchema& q) {
            q.hashKeys = {AttributeBasedQuizLayer::PegHoleKey};
            q.sprites = {peg("star", {100, 100}), hole("star", {300, 200})};
        });
        press({100, 100});
        slide({300, 200});
        interrupt(quiz);
        // Gives the peg time to fly back to where it was picked up.
        stage().play(0.5f);
        EXPECT_EQ(quiz->find("star")->position(), (Point{100, 100}));
        EXPECT_THAT(quiz->takeCalls(), IsEmpty());
        quiz->remove();
    }
}

TEST_F(TapsAndDrops, aBoxThatDoesntKnowItsPieceTakesItAllTheSame) {
    TestQuiz* quiz = play([this](AttributeQuizSchema& q) {
        // The piece names a picture that is not the box's, so the two can't find each other by it.
        q.add(named("fish", AttributeBasedQuizLayer::createDarkHolePegSprite(square, "sea", "none", {100, 100})));
        AttributeSpriteSchema* box = q.add(hole("sea", {300, 200}));
        // Lies 5 points off the box's middle, which shows that the piece lands on the target
        // position and not on the middle.
        box->targetPositions = {{305, 205}};
    });
    AttributeQuizBaseSprite* fish = quiz->find("fish");
    // Links the piece to its box by hand, as a game would that knows better than the records.
    AttributeSpriteSchema::of(fish)->peerSprites = {quiz->find("sea hole")};
    drag(fish, {300, 200});
    stage().play(1);
    EXPECT_EQ(fish->position(), (Point{305, 205}));
}

TEST_F(TapsAndDrops, aHintPointsAtNothingBesideTheScreen) {
    TestQuiz* quiz = play([this](AttributeQuizSchema& q) {
        q.hintsEnabled = true;
        // Beyond the right edge of the screen, where a hint would be of no use to the child.
        q.sprites = {candidate("waiting", {1000, 100}, true)};
    });
    stage().play(9.6f);
    EXPECT_EQ(quiz->find("waiting")->actionCount(), 0);
    // The hint was due already and is not lost: once the sprite is in view, it appears within the
    // next second.
    quiz->find("waiting")->setPosition(100, 100);
    stage().play(1);
    EXPECT_GT(quiz->find("waiting")->actionCount(), 0);
}

TEST_F(TapsAndDrops, pegsGoIntoTheirHolesAndTheLastOneEndsTheQuizWhenItIsThere) {
    TestQuiz* quiz = play([this](AttributeQuizSchema& q) {
        q.hashKeys = {AttributeBasedQuizLayer::PegHoleKey};
        q.sprites = {peg("star", {100, 100}), peg("moon", {200, 100}), hole("star", {100, 200}),
                     hole("moon", {200, 200})};
    });
    AttributeQuizBaseSprite *star = quiz->find("star"), *moon = quiz->find("moon");

    // targetNode is the hole that was linked to the moon by its key, so the star is dropped right
    // on the wrong one.
    drag(star, moon->targetNode->position());
    // Both the hole and the peg report the mistake, the hole first.
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("wrong hole star", "wrong star"));
    stage().play(0.4f);
    EXPECT_EQ(star->position(), (Point{100, 100}));

    drag(star, {100, 200});
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("solved"));  // it counts when it has arrived
    stage().play(0.4f);
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("right star"));
    EXPECT_EQ(star->position(), (Point{100, 200}));

    drag(moon, {200, 200});
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("solved"));
    stage().play(1);
    // The last peg is judged right only on arrival, and "complete" waits for that, so the ending
    // doesn't begin while the peg is still flying.
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("right moon", "complete"));
    EXPECT_TRUE(isFinished());
    EXPECT_EQ(stats.wrongAttempts, 1);
}

TEST_F(TapsAndDrops, aPegNeedsEnoughOverlapAndAnEmptyHole) {
    // The threshold itself is enough. Without one of its own a peg needs 60 percent: 17 points off
    // leaves 23 of 40, or 57.5, and is refused. With 25, an offset of 30 leaves 10 of 40 and is
    // accepted, while 31 leaves 22.5 percent and is not.
    struct Case {
        const char* own;  // the record's threshold
        float offset;     // from the middle of the hole, of 40 points
        bool isAccepted;
    };
    // The overlap is the covered share of the square: 24 of 40 points are 60 percent.
    for (const Case& c : {Case{"", 16, true}, Case{"", 17, false}, Case{"25", 30, true}, Case{"25", 31, false}}) {
        TestQuiz* quiz = play([&](AttributeQuizSchema& q) {
            q.hashKeys = {AttributeBasedQuizLayer::PegHoleKey};
            // The far candidate is never tapped, so an accepted star doesn't end the quiz.
            q.sprites = {peg("star", {100, 100}), hole("star", {300, 200}), candidate("far", {500, 100}, true)};
            if (*c.own) q.sprites[0]->attributes[AttributeBasedQuizLayer::PegHoleOverlapKey] = c.own;
        });
        drag(quiz->find("star"), {300 + c.offset, 200});
        stage().play(0.5f);
        const Point expected = c.isAccepted ? Point{300, 200} : Point{100, 100};
        EXPECT_EQ(quiz->find("star")->position(), expected) << c.own << " " << c.offset;
        quiz->remove();
    }
    TestQuiz* quiz = play([this](AttributeQuizSchema& q) {
        q.hashKeys = {AttributeBasedQuizLayer::PegHoleKey};
        // Has the star's key under another name, so two pegs compete for one hole.
        AttributeSpriteSchema* second = named("second", peg("star", {200, 100}));
        q.sprites = {peg("star", {100, 100}), second, hole("star", {300, 200})};
    });
    drag(quiz->find("star"), {300, 200});
    stage().play(0.5f);
    drag(quiz->find("second"), {300, 200});
    stage().play(0.5f);
    // The hole was filled by the first peg, so the second goes home although it fits and covers it
    // fully.
    EXPECT_EQ(quiz->find("second")->position(), (Point{200, 100}));
}

TEST_F(TapsAndDrops, aPegThatBelongsNowhereFliesHome) {
    TestQuiz* quiz = play([this](AttributeQuizSchema& q) {
        q.hashKeys = {AttributeBasedQuizLayer::PegHoleKey};
        q.sprites = {peg("stray", {100, 100}), peg("star", {200, 100}), hole("star", {300, 200})};
        // A threshold of 0 would be met without any overlap. The peg must still not be taken, for
        // there is no hole with its key.
        q.sprites[0]->attributes[AttributeBasedQuizLayer::PegHoleOverlapKey] = "any";  // reads as 0
    });
    drag(quiz->find("stray"), {500, 200});
    // A peg without a hole can't be put wrong, so nothing is noted.
    EXPECT_THAT(quiz->takeCalls(), IsEmpty());
    stage().play(0.5f);
    EXPECT_EQ(quiz->find("stray")->position(), (Point{100, 100}));
}

TEST_F(TapsAndDrops, aPieceStaysInItsHoleWhateverTheGameMakesOfIt) {
    struct Talking : TestQuiz {
        using TestQuiz::TestQuiz;
        // Leaves out the usual handling, so the piece is not noted as right. It must stay in its
        // hole all the same.
        void onSolutionSpriteClicked(Node*) override { calls.push_back("says something first"); }
    };
    TestQuiz* quiz = play<Talking>([this](AttributeQuizSchema& q) {
        q.hashKeys = {AttributeBasedQuizLayer::PegHoleKey};
        q.sprites = {peg("star", {100, 100}), hole("star", {300, 200}), candidate("far", {500, 100}, true)};
    });
    drag(quiz->find("star"), {300, 200});
    stage().play(0.5f);
    tap(quiz->find("star"));
    stage().play(0.5f);
    EXPECT_EQ(quiz->find("star")->position(), (Point{300, 200}));
    // The later tap on the seated piece adds nothing: it is neither judged again nor sent home.
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("solved", "says something first"));
}

TEST_F(TapsAndDrops, aPieceKeepsItsSizeInTheHoleAfterAHint) {
    TestQuiz* quiz = play([this](AttributeQuizSchema& q) {
        q.hashKeys = {AttributeBasedQuizLayer::PegHoleKey};
        q.sprites = {peg("star", {100, 100}), hole("star", {300, 200})};
        q.sprites[0]->dropScale = 1.5f;
    });
    // Makes it seem that the last success was 9 seconds ago, so that a hint may be shown without
    // waiting for it.
    quiz->lastRightAttemptTicks -= 9000;
    quiz->showHint();
    // Long enough for the hint to be under way, short enough that it is still moving the star when
    // the finger takes it.
    stage().play(0.3f);
    drag(quiz->find("star"), {300, 200});
    // Leaves room for anything that remains of the hint. If it went on after the drop, it would
    // bring the scale away from 1.5.
    stage().play(4);
    EXPECT_FLOAT_EQ(quiz->find("star")->scale(), 1.5f);
}

TEST_F(TapsAndDrops, aTileChangesPlacesWithTheOneInItsCell) {
    TestQuiz* quiz = play([this](AttributeQuizSchema& q) {
        q.hashKeys = {AttributeBasedQuizLayer::PegHoleKey};
        // Each tile lies in the other one's cell, so a single exchange puts both right.
        q.sprites = {peg("one", {100, 100}), peg("two", {200, 100}), hole("one", {200, 100}), hole("two", {100, 100})};
        for (int i : {0, 1}) {
            // The two tiles and their two holes stand in the same order, which is why i and i + 2
            // belong together.
            q.sprites[i]->selector = "tiles";
            q.sprites[i]->attributes[AttributeBasedQuizLayer::SwapHoleKey] = "";
            q.sprites[i + 2]->selector = "masks";
        }
    });
    drag(quiz->find("one"), {200, 100});
    stage().play(1);
    EXPECT_EQ(quiz->find("one")->position(), (Point{200, 100}));
    // The second tile was never touched. It goes to the place the first one came from, which is
    // its own hole.
    EXPECT_EQ(quiz->find("two")->position(), (Point{100, 100}));
}

// --- dark holes

TEST_F(TapsAndDrops, aDarkHoleTakesSeveralPiecesAndIsSolvedWhenFull) {
    GridSchema cells;
    // The number of cells is the number of pieces that the pan takes, here two.
    cells.cells = {{290, 200}, {310, 200}};
    const std::string pan = picture("pan", 80, 80);
    TestQuiz* quiz = play([&](AttributeQuizSchema& q) {
        q.hashKeys = {AttributeBasedQuizLayer::DarkHoleKey};
        auto piece = [&](const std::string& name, float x) {
            return named(name, AttributeBasedQuizLayer::createDarkHolePegSprite(square, "pan", pan, {x, 60}));
        };
        q.sprites = {piece("first", 60), piece("second", 160),
                     named("pan", AttributeBasedQuizLayer::createDarkHoleSprite(pan, "pan", {300, 200}, cells))};
    });
    // The pan reaches 40 points from its middle, so this drop is well beside it. Unlike a peg
    // without a hole, the piece has one and is judged wrong.
    drag(quiz->find("first"), {400, 60});
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("wrong hole first", "wrong first"));
    stage().play(0.5f);

    drag(quiz->find("first"), {300, 200});
    stage().play(0.5f);
    EXPECT_EQ(quiz->find("first")->position(), (Point{310, 200}));  // the last cell first
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("solved", "right first"));
    // With one cell still free the pan remains to be solved. A piece that fits doesn't finish it
    // by itself.
    EXPECT_TRUE(quiz->isInSolutionSet(quiz->find("pan")));

    drag(quiz->find("second"), {300, 200});
    stage().play(1);
    EXPECT_EQ(quiz->find("second")->position(), (Point{290, 200}));
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("solved", "right second", "complete"));
    EXPECT_TRUE(isFinished());
}

TEST_F(TapsAndDrops, aBoxOfTheGamesOwnTakesAsManyPiecesAsItHasCells) {
    // Builds its box in code instead of listing it in the schema. So it has to give the box its
    // record, bring it into play and link the pieces to it, which the listed sprites of other
    // quizzes don't need.
    struct FillTheBox : TestQuiz {
        using TestQuiz::TestQuiz;
        void loadView(AttributeQuizSchema* quiz) override {
            AttributeSpriteSchema* record = AttributeSpriteSchema::create("", {300, 200});
            record->attributes[DarkHoleKey] = "box";
            record->isReference = true;
            // Two places for three pieces, so one piece has to be left over at the end.
            record->targetPositions = {{290, 200}, {310, 200}};
            AttributeQuizBaseSprite* box = QuizUtils::createAttributeQuizRectangle(80, 80, "e6e6e6", 255);
            takeIntoPlay(box, record);
            add(box);
            absolutePositionView(quiz);
            // Comes after absolutePositionView(), when the pieces from the schema exist and can be
            // linked.
            for (AttributeQuizBaseSprite* piece : quizSprites) linkPeers(piece, box);
        }
    };
    FillTheBox* quiz = play<FillTheBox>([this](AttributeQuizSchema& q) {
        q.hashKeys = {AttributeBasedQuizLayer::DarkHoleKey};
        for (const char* name : {"first", "second", "third"}) {
            // The number of sprites so far gives the place: 100, 160 and 220 from the left.
            const Point place{100.f + 60 * float(q.sprites.size()), 60};
            q.add(named(name, AttributeBasedQuizLayer::createDarkHolePegSprite(square, "box", "", place)));
        }
    });
    drag(quiz->find("third"), {300, 200});
    stage().play(0.5f);
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("solved", "right third"));
    drag(quiz->find("first"), {300, 200});
    stage().play(1);
    // Two filled places complete the quiz, whichever pieces they were. The third is not waited
    // for.
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("solved", "right first", "complete"));
    EXPECT_FALSE(quiz->find("second")->isTouchable);  // left over
}

// --- paths and lines

TEST_F(TapsAndDrops, aWalkerTakesOneStepAfterTheOther) {
    const std::string frog = picture("frog", 20, 20);
    TestQuiz* quiz = play([&](AttributeQuizSchema& q) {
        q.hashKeys = {AttributeBasedQuizLayer::SequenceHoleKey};
        AttributeSpriteSchema* walker =
            named("frog", AttributeBasedQuizLayer::createCandidateSprite(frog, {100, 100}, {20, 20}));
        // The frog itself can't be tapped; it moves when the right stone is.
        walker->isTouchable = false;
        // Begins where the frog sits and goes on to the two stones, one point for each step.
        walker->pathPoints = {{100, 100}, {200, 100}, {300, 100}};
        q.sprites = {walker};
        for (int i = 1; i <= 2; ++i) {
            AttributeSpriteSchema* stone = candidate("stone " + std::to_string(i), {100.f + 100 * i, 100}, false);
            // Both stones share one key, and their order in the list is the order in which they
            // must be tapped.
            stone->attributes[AttributeBasedQuizLayer::SequenceHoleKey] = "way";
            // Names the frog's picture, which ties the stone to the one who walks.
            stone->attributes[AttributeBasedQuizLayer::PeerUri] = frog;
            q.sprites.push_back(stone);
        }
    });
    tap(quiz->find("stone 2"));
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("wrong stone 2"));
    tap(quiz->find("stone 1"));
    // Time for one step, which takes the frog to the first stone and not beyond it.
    stage().play(0.6f);
    EXPECT_EQ(quiz->find("frog")->position(), (Point{200, 100}));
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("right stone 1"));
    tap(quiz->find("stone 2"));
    // With the last stone tapped the frog is right at once, while the stone and the ending wait
    // until it has arrived.
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("right frog"));
    stage().play(1);
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("right stone 2", "complete"));
    EXPECT_TRUE(isFinished());
}

TEST_F(TapsAndDrops, aLineJoinsAPair) {
    TestQuiz* quiz = play([this](AttributeQuizSchema& q) {
        auto member = [this](const std::string& name, const std::string& key, Point at) {
            return named(name, AttributeBasedQuizLayer::createMatchingSprite(square, key, at));
        };
        q.sprites = {member("cat", "animal", {100, 100}), member("dog", "animal", {400, 100}),
                     member("car", "thing", {100, 200}), member("bus", "thing", {400, 200})};
    });
    // With this set, a drag draws a line from the sprite and the sprite itself stays where it is.
    quiz->isLineDrawMode = true;
    // Counts the drawings directly under the quiz, which are its lines.
    auto lines = [quiz] {
        int count = 0;
        for (Node* child : quiz->children()) count += dynamic_cast<DrawNode*>(child) != nullptr;
        return count;
    };
    // Leads to the car, which has another key, so the line is refused.
    drag(quiz->find("cat"), {400, 200});
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("not joined cat"));
    tap(quiz->find("cat"));
    EXPECT_THAT(quiz->takeCalls(), IsEmpty());
    press({100, 100});
    slide({200, 100});
    // A line broken off half way has to vanish, just as the refused one did.
    events().cancelTouches();
    EXPECT_EQ(lines(), 0);

    drag(quiz->find("cat"), {400, 100});
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("joined cat", "with dog"));
    EXPECT_EQ(lines(), 1);
    // A line may start from either end. The sprite it began at is named first.
    drag(quiz->find("bus"), {100, 200});
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("joined bus", "with car", "complete"));
    EXPECT_EQ(lines(), 2);
}

// --- two hands

TEST_F(TapsAndDrops, aPieceIsDroppedOnlyByTheFingerThatHoldsIt) {
    TestQuiz* quiz = play([this](AttributeQuizSchema& q) {
        q.hashKeys = {AttributeBasedQuizLayer::PegHoleKey};
        q.sprites = {peg("star", {100, 100}), hole("star", {300, 200}), peg("moon", {200, 100}),
                     hole("moon", {400, 200})};
    });
    press({100, 100});
    press({200, 100}, 1);
    // Covers 30 of the hole's 40 points, or 75 percent, so the star is in reach of its hole while
    // still held.
    slide({290, 200});
    slide({400, 200}, 1);
    // The third finger comes down on an empty spot and holds nothing, so its lifting must not drop
    // the star.
    press({500, 50}, 2);
    lift({290, 200}, 2);  // slid onto the star, which is still held
    EXPECT_THAT(quiz->takeCalls(), IsEmpty());
    lift({400, 200}, 1);
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("solved"));
    lift({290, 200});
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("solved"));
    stage().play(0.5f);
    // The pieces arrive in the order in which they were let go, and the ending waits for the later
    // one.
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("right moon", "right star", "complete"));
}

TEST_F(TapsAndDrops, aPieceInTheOtherHandFliesHomeWhenItsHoleIsFull) {
    GridSchema cells;
    cells.cells = {{300, 200}};
    const std::string pan = picture("pan", 80, 80);
    TestQuiz* quiz = play([&](AttributeQuizSchema& q) {
        q.hashKeys = {AttributeBasedQuizLayer::DarkHoleKey};
        const auto egg = [&](const std::string& name, Point at) {
            return named(name, AttributeBasedQuizLayer::createDarkHolePegSprite(square, "pan", pan, at));
        };
        q.sprites = {egg("one", {100, 60}), egg("two", {200, 60}), candidate("far", {500, 60}, true),
                     named("pan", AttributeBasedQuizLayer::createDarkHoleSprite(pan, "pan", {300, 200}, cells))};
    });
    // The second finger holds its egg over the pan before the other hand fills the only cell.
    press({200, 60}, 1);
    slide({300, 200}, 1);
    drag(quiz->find("one"), {300, 200});
    // Fullness is checked at the moment of the drop. The pan was free when this egg was brought
    // over it, and no longer is.
    lift({300, 200}, 1);
    stage().play(1);
    EXPECT_EQ(quiz->find("one")->position(), (Point{300, 200}));
    EXPECT_EQ(quiz->find("two")->position(), (Point{200, 60}));
}

TEST_F(TapsAndDrops, eachTouchIsJudgedOnce) {
    TestQuiz* quiz = play([this](AttributeQuizSchema& q) {
        q.sprites = {candidate("stone", {100, 100}, false), candidate("stick", {200, 100}, false),
                     candidate("apple", {300, 100}, true), candidate("pear", {400, 100}, true)};
    });
    // Three fingers come down on stone, stick and apple, and each is judged when it lifts, for the
    // sprite below it alone.
    for (int finger : {0, 1, 2}) press({100.f + 100 * finger, 100}, finger);
    lift({100, 100}, 0);
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("wrong stone"));
    quiz->onStartSpriteProcessing();
    // Lifted while the game is busy, so the stick is never judged, not even once the game has
    // finished.
    lift({200, 100}, 1);
    quiz->onSpriteProcessed();
    lift({300, 100}, 2);
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("right (still to solve) apple", "solved"));
}

TEST_F(TapsAndDrops, aHandThatRestsOnTheScreenDoesntDisturbALine) {
    const Point besideAll{250, 260}, onAPiece{100, 200};
    TestQuiz* quiz = play([this](AttributeQuizSchema& q) {
        q.sprites = {named("cat", AttributeBasedQuizLayer::createMatchingSprite(square, "animal", {100, 100})),
                     named("dog", AttributeBasedQuizLayer::createMatchingSprite(square, "animal", {400, 100})),
                     named("bus", AttributeBasedQuizLayer::createMatchingSprite(square, "thing", {100, 200})),
                     named("car", AttributeBasedQuizLayer::createMatchingSprite(square, "thing", {400, 200}))};
    });
    quiz->isLineDrawMode = true;
    // A resting finger lies on the bus before the line begins, and another is added below while it
    // is being drawn.
    press(onAPiece, 1);
    press({100, 100});
    press(besideAll, 2);
    slide({300, 100});
    press(onAPiece, 3);
    // Bus and car are a pair, so if this finger counted, they would be joined here.
    lift({400, 200}, 1);  // only the line's own finger joins
    lift(besideAll, 2);
    EXPECT_THAT(quiz->takeCalls(), IsEmpty());
    // The line drawn by the first finger has come through all this and still joins.
    lift({400, 100});
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("joined cat", "with dog"));
}

TEST_F(TapsAndDrops, theQuizWaitsForThePieceThatIsStillOnItsWay) {
    GridSchema cells;
    cells.cells = {{300, 200}};
    const std::string pan = picture("pan", 80, 80);
    TestQuiz* quiz = play([&](AttributeQuizSchema& q) {
        q.hashKeys = {AttributeBasedQuizLayer::DarkHoleKey};
        q.sprites = {named("egg", AttributeBasedQuizLayer::createDarkHolePegSprite(square, "pan", pan, {100, 60})),
                     named("pan", AttributeBasedQuizLayer::createDarkHoleSprite(pan, "pan", {300, 200}, cells)),
                     candidate("stone", {500, 60}, false)};
    });
    drag(quiz->find("egg"), {300, 200});
    // The egg has been dropped but is still flying. Nothing is left to solve, yet this tap must
    // not set off the ending.
    tap(quiz->find("stone"));  // an impatient one
    stage().play(1);
    // The egg's "right" comes between the impatient tap and "complete", so its success is in the
    // statistics when the quiz ends.
    EXPECT_THAT(quiz->takeCalls(), ElementsAre("solved", "wrong hole stone", "wrong stone", "right egg", "complete"));
    EXPECT_EQ(stats.correctAttempts, 1);
}

// --- a finger on a sprite

TEST_F(TapsAndDrops, aSpriteComesForwardUnderTheFingerAndGoesBackHoweverItIsLetGo) {
    TestQuiz* quiz = play([this](AttributeQuizSchema& q) {
        q.sprites = {candidate("apple", {100, 100}, false), candidate("pear", {300, 100}, true)};
    });
    AttributeQuizBaseSprite* apple = quiz->find("apple");
    // Kept to compare with, as the sprite has to return to exactly this depth and not merely to a
    // lower one.
    const int resting = apple->z();
    // The ways a finger can leave: lifted on the sprite, cancelled, lifted while touches are off,
    // or slid away first. Each must undo the raised depth and the larger size.
    const std::function<void()> endings[] = {
        [] {
            lift({100, 100});
        },
        [] { events().cancelTouches(); },
        [quiz] {
            quiz->disableTouches();  // for an animation, say
            // This lift is not judged, but the sprite still has to be laid back. Otherwise it
            // would stay large and in front.
            lift({100, 100});
            quiz->enableTouches();
        },
        [] {
            slide({200, 200});
            lift({200, 200});
        },
    };
    for (const auto& letGo : endings) {
        press({100, 100});
        // Time for the sprite to grow to 1.1 of its size; the same wait after letting go brings it
        // back to 1.
        stage().play(0.2f);
        EXPECT_GT(apple->z(), resting);
        EXPECT_FLOAT_EQ(apple->scale(), 1.1f);
        letGo();
        stage().play(0.2f);
        EXPECT_EQ(apple->z(), resting);
        EXPECT_FLOAT_EQ(apple->scale(), 1);
    }
    EXPECT_EQ(quiz->wrongAttempts, 1);  // only the first ended on it
}

TEST_F(TapsAndDrops, floatingSpritesComeRoundAgain) {
    TestQuiz* quiz = play([this](AttributeQuizSchema& q) {
        AttributeSpriteSchema* fast = candidate("fast", {100, 100}, true);
        fast->velocityY = 13;  // 0.35 x 6 points a step
        AttributeSpriteSchema* leaving = candidate("leaving", {200, 240}, true);
        leaving->velocityY = 13;
        leaving->respawnAtBottom = true;
        q.sprites = {fast, leaving};
        q.sprites[0]->homePositions = {{100, 100}};
    });
    AttributeQuizBaseSprite *fast = quiz->find("fast"), *leaving = quiz->find("leaving");
    const float before = fast->position().y;
    stage().step();
    EXPECT_NEAR(fast->position().y - before, 2.1f, 0.001f);
    // The home position floats along with the sprite, so a piece sent home would not jump back to
    // where it stood at the start.
    EXPECT_EQ(fast->homePositions.front(), fast->position());

    // Looks at every step instead of only at the end, because the sprite is below the screen for
    // just a moment. It also checks that it never climbs above 340.
    auto lowestWithin = [](const Node* sprite, float seconds) {
        float lowest = sprite->position().y;
        for (int i = 0; i < int(seconds * 60); ++i) {
            stage().step();
            lowest = std::min(lowest, sprite->position().y);
            EXPECT_LE(sprite->position().y, 340);
        }
        return lowest;
    };
    // Near the top this one stops floating and is taken to the bottom, which the next lines
    // follow: below 0 within 1.1 seconds, then floating again at its full size.
    EXPECT_TRUE(leaving->floatSuspended);  // 55 points and half its height below the top
    EXPECT_LT(lowestWithin(leaving, 1.1f), 0);
    EXPECT_FALSE(leaving->floatSuspended);
    EXPECT_FLOAT_EQ(leaving->scale(), 1);
    // Without respawnAtBottom the sprite floats on past the top before it comes round. At 2.1
    // points a step it needs about 115 steps, or 2 seconds, from 100 to 340, and part of that has
    // passed already.
    EXPECT_LT(lowestWithin(fast, 3), 0);
}

TEST_F(TapsAndDrops, aChildWhoIsStuckSeesAHint) {
    TestQuiz* quiz = play([this](AttributeQuizSchema& q) {
        q.hintsEnabled = true;
        q.sprites = {candidate("apple", {100, 100}, true)};
    });
    AttributeQuizBaseSprite* apple = quiz->find("apple");
    stage().play(8);
    // The hint is an action on the sprite. None runs after 8 seconds without success, and by 10
    // seconds one does.
    EXPECT_EQ(apple->actionCount(), 0);
    stage().play(2);
    EXPECT_GT(apple->actionCount(), 0);
}

}  // namespace
}  // namespace WhApp
