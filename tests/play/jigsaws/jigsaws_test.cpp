/*
 * Solves several kinds of jigsaw and looks both at the screen and at the quiz's own counters. Some
 * games are solved by letting the player make right and wrong moves, others by dragging chosen
 * pieces to their targets where the exact path or finger matters. The positions of the pieces are
 * measured to see that they make up a picture of the right size. Touches without a drag and two
 * halves moved at once check that attempts are counted neither for nothing nor twice.
 */
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "schema/RealWorldObjectSchema.h"
#include "tests/play/Player.h"

#include <gtest/gtest.h>

using play::Player;
using Quiz = WhApp::Quiz::AttributeBasedQuizLayer;

namespace {

// The box round all the pieces, as they lie now.
engine::Size sizeOfPieces(const Quiz* quiz) {
    // The corners start beyond the far ends, so that the first piece replaces them. Pieces that
    // reach from 0 to 100 and from 100 to 200 give a width of 200.
    engine::Point low{1000, 1000}, high;
    for (const engine::Node* piece : quiz->solutionSprites) {
        const engine::Rect box = piece->boundingBox();
        low = {std::min(low.x, box.minX()), std::min(low.y, box.minY())};
        high = {std::max(high.x, box.maxX()), std::max(high.y, box.maxY())};
    }
    return {high.x - low.x, high.y - low.y};
}

// The pieces together must measure as much as the picture, to a tenth of a point; a strip lying 2
// points too far out would make the box 2 points larger.
void expectNoSeams(const Quiz* quiz, engine::Size picture) {
    EXPECT_NEAR(sizeOfPieces(quiz).width, picture.width, 0.1);
    EXPECT_NEAR(sizeOfPieces(quiz).height, picture.height, 0.1);
}

std::string nameOf(engine::Node* half) {
    return WhApp::Schema::AttributeSpriteSchema::of(half)->object->text;
}

}  // namespace

TEST(JigsawV2Quiz, TheStripsMakeTheirPictureWhichIsNamed) {
    play::playOnBothFrames([](Player& child) {
        auto* quiz = child.opensGame<Quiz>("JigsawV2Quiz", "set_id=animals");
        EXPECT_TRUE(child.said("picture"));
        EXPECT_EQ(child.seesPictures("rectmasksprite").size(), 2u);
        engine::Node* whole = child.sees("solBg");
        // The whole picture is only a faint hint at first and must be fully opaque once both
        // strips are in place.
        EXPECT_EQ(whole->opacity(), 50);
        child.makesWrongMove();
        EXPECT_EQ(quiz->wrongAttempts, 1);
        child.makesRightMove();
        child.takesPicture("one strip");
        child.makesRightMove();
        child.waitsForSound("voice_word_");
        EXPECT_EQ(whole->opacity(), 255);
        expectNoSeams(quiz, whole->contentSize());
        child.waitsForScoreboard();
    });
}

TEST(JigsawV2Quiz, ALetterBringsAThingThatBeginsWithIt) {
    play::play([](Player& child) {
        child.opensGame("JigsawV2Quiz", "set_id=alphabet_2");
        EXPECT_FALSE(child.seesPicture("rectmasksprite"));
        EXPECT_TRUE(child.shows(child.sees("solBg"), "faint_letters/"));
        child.makesRightMove();
        child.makesRightMove();
        child.waitsForPicture("alphabet_objects/");
        // The slash in front matters: it tells the full letter from the one in faint_letters/,
        // which was shown at the start.
        EXPECT_TRUE(child.shows(child.sees("solBg"), "/letters/"));
        child.waitsForSound("phonic");
        child.takesPicture("the letter's thing");
        child.waitsForScoreboard();
    });
}

TEST(JoinThePiecesQuiz, EitherHalfJoinsItsPictureOnce) {
    play::playOnBothFrames([](Player& child) {
        auto* quiz = child.opensGame<Quiz>("JoinThePiecesQuiz");
        // Every picture has two halves in the set, so eight halves would mean four pictures to
        // join.
        const int pictures = int(quiz->solutionSet.size()) / 2;
        engine::Node* half = quiz->solutionSet.front();
        const engine::Point home = half->position();
        // A drag of 40 points that ends away from the target must bring the half back to within 2
        // points of its home.
        child.drags(half, home + engine::Point{0, 40});
        child.waitsUntilStill(half);
        EXPECT_LT(half->position().distanceTo(home), 2);
        for (int joined = 0; joined < pictures; ++joined) {
            // The first join uses the last half and the later ones the first half still in the
            // set. This relies on joined halves leaving the set, or the same one would come up
            // again.
            auto* next = (joined == 0 ? quiz->solutionSet.back() : quiz->solutionSet.front()).get();
            child.drags(next, next->targetNode->position());
            child.waitsForWords(nameOf(next));
            child.takesPicture("joined");
        }
        child.waitsForScoreboard();
        EXPECT_EQ(quiz->correctAttempts, pictures);
    });
}

TEST(JoinThePiecesQuiz, BothHalvesAtOnceCountOnce) {
    play::play([](Player& child) {
        auto* quiz = child.opensGame<Quiz>("JoinThePiecesQuiz");
        child.waits(1);
        // A copy, because the quiz may change its own set during the join while both halves are
        // still needed here.
        const auto halves = quiz->solutionSet;
        for (int finger : {0, 1}) child.putsDown(child.middleOf(halves[finger]), finger);
        // Both fingers are down before either moves, and neither lifts until both halves are at
        // their targets.
        for (int finger : {0, 1}) child.movesTo(halves[finger]->targetNode->position(), 0.3f, finger);
        for (int finger : {0, 1}) child.lifts(finger);
        child.waitsForWords(nameOf(halves.front()));
        child.waits(1.2f);
        EXPECT_EQ(quiz->correctAttempts, 1);
    });
}

TEST(Jigsaws, APieceThatIsOnlyTouchedCountsNothing) {
    play::playOnBothFrames([](Player& child) {
        for (const char* game : {"JigsawV2Quiz", "JoinThePiecesQuiz", "PuzzleManiaQuiz"}) {
            auto* quiz = child.opensGame<Quiz>(game);
            child.waits(1);
            // Goes through a copy of the list, so the loop doesn't depend on what a touch does to
            // the quiz's own.
            for (const auto& piece : Quiz::QuizSprites(quiz->solutionSprites)) {
                child.holds(child.middleOf(piece), 0.5f);
                child.waits(0.5f);
            }
            EXPECT_EQ(quiz->wrongAttempts, 0) << game;
        }
    });
}

TEST(JigsawJumbleQuiz, FourPiecesFillTheBox) {
    play::playOnBothFrames([](Player& child) {
        auto* quiz = child.opensGame<Quiz>("JigsawJumbleQuiz");
        child.makesWrongMove();
        EXPECT_TRUE(child.heardId("effect_card_flip"));
        for (int piece = 0; piece < 4; ++piece) child.makesRightMove();
        child.waits(0.4f);
        child.takesPicture("all four");
        expectNoSeams(quiz, {200, 200});
        child.waitsFor("finalImage");
        child.waitsForScoreboard();
    });
}

TEST(JigsawPuzzle, EachBlockGoesOnItsDarkTwin) {
    play::playOnBothFrames([](Player& child) {
        auto* quiz = child.opensGame<Quiz>("JigsawPuzzle");
        EXPECT_TRUE(child.said("Put the pieces back"));
        child.makesWrongMove();
        // A single wrong move is expected to count as two attempts in this game, whereas in
        // JigsawV2Quiz it counts as one.
        EXPECT_EQ(quiz->wrongAttempts, 2);
        // Five of the six blocks go in here; the sixth follows after the picture is taken.
        for (int block = 0; block < 5; ++block) child.makesRightMove();
        child.takesPicture("one is left");
        child.makesRightMove();
        child.waitsForScoreboard();
    });
}
