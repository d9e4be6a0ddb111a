/*
 * Fixes the exact results of the helpers for text, lists, dates, limits, random numbers and
 * hashes. Most tests are tables of input and expected output, with the input printed when a row
 * fails. Random helpers are checked by their range, or with so few choices left that the result is
 * certain.
 */
#include "common/CityHash.h"
#include "common/Utilities.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::UnorderedElementsAre;
using WhApp::Common::cityHash64;
using WhApp::Common::Utilities;

TEST(Format, FillsTheFirstPlaceOfEachArgumentAndDeletesTheOthers) {
    struct Case {
        std::string_view text, a0, a1, filled;
    };
    // Arguments are filled in one after the other. A "{1}" that the first one brings in is
    // therefore filled by the second, but a "{0}" brought in by the second stays. A repeated {0}
    // and the unknown {7} stay as text.
    for (const Case& c : std::initializer_list<Case>{{"a{0}b{0}", "x", "", "axb{0}"},
                                                     {"{0}-{1}-{7}", "a", "", "a--{7}"},
                                                     {"{1}/{0}", "a", "b", "b/a"},
                                                     {"{0}", "{1}", "z", "z"},
                                                     {"{1}", "a", "{0}", "{0}"},
                                                     {"plain {}", "a", "b", "plain {}"}}) {
        EXPECT_EQ(Utilities::format(c.text, c.a0, c.a1), c.filled) << c.text;
    }
}

TEST(Texts, ReplaceOnceFromLeftToRight) {
    struct Case {
        std::string_view text, searched, replacement, result;
    };
    // Replaced text is not searched again: taking "ab" out of "aabb" leaves a new "ab", and "a" to
    // "aa" comes to an end. An empty search text changes nothing.
    for (const Case& c : std::initializer_list<Case>{{"a_a_x", "a_", "", "x"},
                                                     {"1-2-3", "-", "+", "1+2+3"},
                                                     {"a", "a", "aa", "aa"},
                                                     {"aabb", "ab", "", "ab"},
                                                     {"kept", "", "x", "kept"}}) {
        EXPECT_EQ(Utilities::strReplace(c.text, c.searched, c.replacement), c.result) << c.text;
    }
}

TEST(Texts, NamesAreTakenApart) {
    EXPECT_EQ(Utilities::getCanonicalName("set", "set_apple"), "apple");
    EXPECT_EQ(Utilities::getFileNameWithoutExtension("apple.png", "png"), "apple");
    EXPECT_EQ(Utilities::getTokenizedName("HelloWorld2"), "hello_world2");
    EXPECT_EQ(Utilities::getAbsFileName("dir/sub/name.png"), "name");
    // Just the last extension is cut off.
    EXPECT_EQ(Utilities::getAbsFileName("b.tar.gz"), "b.tar");
    EXPECT_EQ(Utilities::getAbsFileName(".png"), "");
}

TEST(Texts, OnlyAsciiLettersAndSpacesAreTouched) {
    std::string text = " \t\xC3\xA9\x74\xC3\xA9 \n";  // "été" between white space
    Utilities::trim(text);
    Utilities::toupper(text);
    EXPECT_EQ(text, "\xC3\xA9T\xC3\xA9");
    std::string blank = " \n ";
    Utilities::trim(blank);
    // Trimming has left the text empty, so capitalize must cope with having no first letter.
    Utilities::capitalize(blank);
    EXPECT_EQ(blank, "");
    // Each UTF-8 byte is escaped by itself, and a space becomes %20, not a plus sign.
    EXPECT_EQ(Utilities::urlencode("a b/\xC3\xA9~"), "a%20b%2F%C3%A9~");
    EXPECT_EQ(Utilities::charTostring(' '), "");
}

TEST(Texts, NumbersAreWrittenTheSameInEveryLanguage) {
    EXPECT_EQ(Utilities::ftos(0.1f), "0.1");
    EXPECT_EQ(Utilities::ftos(2), "2");
    EXPECT_EQ(Utilities::ftos(1e6f), "1e+06");
    EXPECT_EQ(Utilities::itos(-42), "-42");
    EXPECT_EQ(Utilities::ui64tos(~0ull), "18446744073709551615");
    // Each step multiplies by 31 and adds the next byte: (97 * 31 + 98) * 31 + 99 = 96354. Bytes
    // count as signed, so é gives -61 * 31 - 87 = -1978.
    EXPECT_EQ(Utilities::hash("abc"), 96354);
    EXPECT_EQ(Utilities::hash("\xC3\xA9"), -1978);
}

TEST(Lists, SplitAndJoin) {
    // An empty item in the middle is kept, but the one after the last comma is not.
    // convertStringToListString drops empty items wherever they are.
    EXPECT_THAT(Utilities::commaSeparatedStringToVector("a,,b,"), ElementsAre("a", "", "b"));
    EXPECT_THAT(Utilities::commaSeparatedStringToVector(""), IsEmpty());
    EXPECT_THAT(Utilities::convertStringToListString(",a,,b,", ","), ElementsAre("a", "b"));
    EXPECT_EQ(Utilities::convertStringListToString(std::vector<std::string>{"a", "b"}, ", "), "a, b");
}

TEST(Lists, ArgumentsOfAUri) {
    // The first of two equal names wins here, whereas Url keeps the last. A name without "="
    // becomes its own value, and later "=" signs belong to the value.
    EXPECT_THAT(Utilities::getArgMap("appprotocol://page?id=HomePage&id=x&flag"),
                ElementsAre(Pair("flag", "flag"), Pair("id", "HomePage")));
    EXPECT_THAT(Utilities::getArgMap("a=b=c&"), ElementsAre(Pair("a", "b=c")));
    EXPECT_THAT(Utilities::getArgMap("?=v"), ElementsAre(Pair("", "v")));
}

TEST(Calendar, DaysAndDurations) {
    EXPECT_EQ(Utilities::NameofDayofWeek(1, 1, 2000), "Saturday");
    EXPECT_EQ(Utilities::NameofDayofWeek(29, 2, 2024), "Thursday");
    // 1900 is no leap year because a century must divide by 400.
    const std::tuple<int, int, int> months[] = {
        {2, 1900, 28}, {2, 2000, 29}, {2, 2024, 29}, {12, 2023, 31}, {13, 2023, 30}};
    for (auto [month, year, days] : months) EXPECT_EQ(Utilities::getNumberOfDays(month, year), days) << month;
    // Days and hours appear just when needed: 90061 is 86400 + 3600 + 60 + 1, one of each unit.
    const std::pair<int, std::string> durations[] = {
        {0, "00:00"}, {59, "00:59"}, {3725, "01:02:05"}, {90061, "01:01:01:01"}, {86405, "01:00:05"}};
    for (const auto& [seconds, text] : durations) EXPECT_EQ(Utilities::FormatTimeDHMS(seconds), text);
}

TEST(Limits, ClampAndWrap) {
    EXPECT_EQ(Utilities::saturate(15, 0, 10), 10);
    // With the bounds swapped, the first one wins.
    EXPECT_EQ(Utilities::saturate(5, 10, 0), 10);
    // Passing one end jumps to the other instead of stopping there; the ends themselves are
    // inside.
    EXPECT_EQ(Utilities::overflowF(11, 0, 10), 0);
    EXPECT_EQ(Utilities::overflowF(-1, 0, 10), 10);
    EXPECT_EQ(Utilities::overflowF(0, 0, 10), 0);
}

TEST(Chance, StaysInItsRange) {
    // The upper bound is never drawn. With 0 and 2 excluded from 0 up to 3, 1 is the one number
    // left.
    for (int i = 0; i < 200; ++i) {
        EXPECT_THAT(Utilities::getRandomNumberWithinRange(-3, 2), testing::AllOf(testing::Ge(-3), testing::Lt(2)));
        EXPECT_EQ(Utilities::getUniqueRandomNumberWithInRange({0, 2}, 0, 3), 1);
    }
    EXPECT_EQ(Utilities::getRandomNumberWithinRange(5, 6), 5);
}

TEST(Chance, NothingToDrawFromIsNoFault) {
    // An empty or reversed range gives its lower bound. -1 means that every number is excluded,
    // and asking for four different numbers out of three gives none at all.
    EXPECT_EQ(Utilities::getRandomNumberWithinRange(0, 0), 0);
    EXPECT_EQ(Utilities::getRandomNumberWithinRange(7, 3), 7);
    EXPECT_EQ(Utilities::getUniqueRandomNumberWithInRange({0, 1, 2}, 0, 3), -1);
    EXPECT_THAT(Utilities::getNRandomNumbersV1(4, 0, 3), IsEmpty());
}

TEST(Chance, DifferentNumbers) {
    EXPECT_THAT(Utilities::getNRandomNumbersV1(3, 0, 3), UnorderedElementsAre(0, 1, 2));
    std::vector<int> numbers{1};
    // 3 is the size the list should reach, not how many to add: the 1 stays in front and two
    // others join it.
    Utilities::getNRandomNumbers(numbers, 3, 0, 3);
    EXPECT_THAT(numbers, UnorderedElementsAre(0, 1, 2));
    EXPECT_EQ(numbers[0], 1);
}

// Lengths on both sides of each of the function's own cases.
TEST(CityHash, KeepsTheValuesThatStoredNamesRestOn) {
    // The texts have 0, 3, 8, 13, 24, 44 and 89 bytes; CityHash64 works differently up to 16, up
    // to 32, up to 64 and beyond.
    const std::pair<std::string_view, std::uint64_t> values[] = {
        {"", 11160318154034397263u},
        {"abc", 4220206313085259313u},
        {"abcdefgh", 4864636163090995991u},
        {"abcdefghijklm", 7713535220447366990u},
        {"json/quiz/BalloonPopQuiz", 8873344355121204709u},
        {"https://content.example/app/Resources/config", 9456592443516735039u},
        {"https://content.example/app/Resources/Android/Tallycove/1.0/json/quiz/BalloonPopQuiz.json",
         5614378106340730683u},
    };
    for (const auto& [text, value] : values) EXPECT_EQ(cityHash64(text), value) << text;
}
