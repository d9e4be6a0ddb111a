/*
 * Turns a quiz's number into its name by position in a fixed table, without searching. The table
 * has one place for each number from QuizName::First to QuizName::Last, in rising order and
 * without gaps. QuizFactory::createQuizNameToKeyMap walks the same range through
 * getQuizNameFromQuizType to build the opposite direction, from name to number. A new quiz
 * therefore needs a row at the end and a higher Last, and a name that no other row has, because
 * that map keeps only the first number for a name.
 */
#include "quiz/framework/QuizType.h"

#include <array>

namespace WhApp::Common {

namespace {

// One line of the table. The array's size follows from the limits: 256 - 100 + 1 = 157 rows. Too
// many rows don't compile, but too few do: the places left over at the end would be filled with
// type 0 and an empty name.
struct Row {
    // Written out for the reader; the lookup goes by the row's position and doesn't read it. A row
    // out of order would thus give its name to the wrong number.
    QuizType type;
    // Views a string literal, which lives as long as the program, so the table needs no storage of
    // its own for the text.
    std::string_view name;
};

// clang-format off
constexpr std::array<Row, QuizName::Last - QuizName::First + 1> quizNames{{
    {100, "ColorTheObjects"}, {101, "ColorAndLearnWordsQuiz"}, {102, "ColorTheObjectsSpecificLetterQuiz"},
    {103, "ColorTheObjectsAlphabetsQuiz"}, {104, "ColorTheObjectsQuizV2"}, {105, "ColorTheObjectsQuizV3"},
    {106, "ColorTheObjectsQuizV4"}, {107, "ColorTheObjectsQuizV5"}, {108, "ScratchTheItems"}, {109, "ScratchPad"},
    {110, "ScratchFunQuiz"}, {111, "LearnToTrace"}, {112, "LearnToWrite"}, {113, "LearnToWriteTrain"},
    {114, "LearnToWriteTest"}, {115, "LearnToWriteV2"}, {116, "LearnToWriteV3"}, {117, "LearnToWriteV4"},
    {118, "LearnToWriteV5"}, {119, "LearnToWriteV6"}, {120, "LearnToWriteV7"}, {121, "LearnToWriteWords"},
    {122, "LearnToWriteWordsV2"}, {123, "MatchTheShadow"}, {124, "SequentialMatchTheShadow"},
    {125, "SentenceFormationQuiz"}, {126, "MatchTheShadowActivity"}, {127, "OddOneOut"}, {128, "SameVsDifferent"},
    {129, "SortItOut"}, {130, "SortTheObjectsQuiz"}, {131, "SortTheObjectsV2Quiz"}, {132, "HideAndSeekQuiz"},
    {133, "VerticalMatch"}, {134, "ChristmasTreeDecorationQuiz"}, {135, "ChristmasTreeDecorationV2Quiz"},
    {136, "CountItem"}, {137, "MathsAddSubtract"}, {138, "MathsGreaterLess"}, {139, "MathsMatchCount"},
    {140, "Ivyreach"}, {141, "IvyreachV2"}, {142, "IvyreachV3"}, {143, "ConnectTheDotsAndTraceQuiz"},
    {144, "SpotDifferences"}, {145, "HiddenItems"}, {146, "JigsawPuzzle"}, {147, "JigsawJumbleQuiz"},
    {148, "HalloweenQuiz"}, {149, "TrickyMaze"}, {150, "MemoryGame"}, {151, "MemoryGameV2"}, {152, "MissingObjects"},
    {153, "OddItems"}, {154, "WhatComesNext"}, {155, "AdditionSubtractionQuiz"}, {156, "AscendingDescendingQuiz"},
    {157, "BalanceQuiz"}, {158, "BalloonPopQuiz"}, {159, "BalloonPopV2Quiz"}, {160, "BalloonPopV3Quiz"},
    {161, "BalloonPopUnlimitedQuiz"}, {162, "BalloonPopUnlimitedQuizV2"}, {163, "BalloonPopUnlimitedQuizV3"},
    {164, "CountComparisonQuiz"}, {165, "CountTheFeaturesQuiz"}, {166, "DragToMatchQuiz"}, {167, "HopQuiz"},
    {168, "SequentialHopQuiz"}, {169, "NumberLineQuiz"}, {170, "NumberFunQuiz"}, {171, "NumberNamesQuiz"},
    {172, "NumberNamesV2Quiz"}, {173, "CutItOffQuiz"}, {174, "HalvesAndDoublesQuiz"}, {175, "EvenOddHopQuiz"},
    {176, "NumberPlayQuiz"}, {177, "NumberPlayV2Quiz"}, {178, "TickTockQuiz"}, {179, "PuzzleManiaQuiz"},
    {180, "BeforeAfterNumberQuiz"}, {181, "PatternMatchingQuiz"}, {182, "PatternMatchingQuizV2"},
    {183, "PatternMatchingQuizV3"}, {184, "HungryFrogQuiz"}, {185, "BingoQuiz"}, {186, "BuildTheToysQuiz"},
    {187, "BuildTheToysQuizV2"}, {188, "JigsawV2Quiz"}, {189, "JoinThePiecesQuiz"}, {190, "OddInGroupQuiz"},
    {191, "MatchItemsGridQuiz"}, {192, "BubbleSequenceQuiz"}, {193, "CaterpillarMatchQuiz"},
    {194, "FillShapeHolesQuiz"}, {195, "SequenceCrawlQuiz"}, {196, "ScratchToRevealQuiz"},
    {197, "HelloPhoneticsQuiz"}, {198, "FeedTheSharkQuiz"}, {199, "HangingFruitsQuiz"}, {200, "StarPaintQuiz"},
    {201, "ColorFunQuiz"}, {202, "FlyingShapesQuiz"}, {203, "UnderwaterCatchQuiz"}, {204, "HungryFrogV2Quiz"},
    {205, "HungryFrogV3Quiz"}, {206, "SeaWonderQuiz"}, {207, "NumberCountQuiz"}, {208, "BubbleCatchQuiz"},
    {209, "MonkeyQuiz"}, {210, "JigsawWordQuiz"}, {211, "VerticalMatchQuiz"}, {212, "DrawLineMatchQuiz"},
    {213, "DrawLineMatchV2Quiz"}, {214, "ThemeBingoQuiz"}, {215, "RhymingObjectsQuiz"}, {216, "ColorBallsQuiz"},
    {217, "OddOneOutV2Quiz"}, {218, "OddOneOutV3Quiz"}, {219, "MatchItemsGridV2Quiz"}, {220, "BasicCrossWordQuiz"},
    {221, "WordRecognitionQuiz"}, {222, "AquariumNumberAddQuiz"}, {223, "TensAndOnesQuiz"},
    {224, "FractionalPizzaQuiz"}, {225, "ComparisonQuiz"}, {226, "LifeCycleQuiz"}, {227, "FloatSinkQuiz"},
    {228, "MumAndBabyQuiz"}, {229, "FiveSensesQuiz"}, {230, "StatesOfMatterQuiz"}, {231, "HomeSweetHomeQuiz"},
    {232, "HealthIsWealthQuiz"}, {233, "BodyPartsQuiz"}, {234, "BodyPartsV2Quiz"}, {235, "BingoQuizV2"},
    {236, "AlienColorMatchQuiz"}, {237, "ShapesMatchingQuiz"}, {238, "BuildRobotQuiz"}, {239, "FloatingBubblesQuiz"},
    {240, "MusicInstrumentQuiz"}, {241, "MusicInstrumentV2Quiz"}, {242, "ThemesInteractionQuiz"},
    {243, "RainingFruitsQuiz"}, {244, "SightWordsQuiz"}, {245, "SightWordsMatchShadow"},
    {246, "ConnectTheDotsAndFillColorQuiz"}, {247, "NumberSequenceQuiz"}, {248, "WordsSpellingQuiz"},
    {249, "WordsSpellingQuizV2"}, {250, "GobbleVowelQuiz"}, {251, "ColorMatchQuiz"}, {252, "ShapeMatchQuiz"},
    {253, "NumberMatchQuiz"}, {254, "AlphabetMatchQuiz"}, {255, "AnimalMatchQuiz"}, {256, "RhymingWordsMatchQuiz"}
}};
// clang-format on

}  // namespace

// Answers a string of its own rather than a view into the table. Numbers outside the range are
// caught before the table is touched, so any integer may be passed.
std::string QuizName::getQuizNameFromQuizType(QuizType type) {
    // Type 158 reads index 58, "BalloonPopQuiz"; 99 and 257 give "none". Without the two
    // comparisons, 99 would become a huge unsigned index.
    return type < First || type > Last ? "none" : std::string(quizNames[std::size_t(type - First)].name);
}

}  // namespace WhApp::Common
