// Texts, numbers, lists, calendar and chance. Nothing here depends on the device's locale: a comma in a
// number or another letter case would break paths and keys.
#include "common/Utilities.h"

#include <glib.h>

#include <charconv>
#include <cstdio>
#include <ctime>

namespace WhApp::Common {

namespace {

constexpr std::string_view WhiteSpace = " \t\n\v\f\r";
constexpr std::string_view HexDigits = "0123456789ABCDEF";

bool isUpper(char c) {
    return c >= 'A' && c <= 'Z';
}
bool isLower(char c) {
    return c >= 'a' && c <= 'z';
}
char upper(char c) {
    return isLower(c) ? char(c - 'a' + 'A') : c;
}
char lower(char c) {
    return isUpper(c) ? char(c - 'A' + 'a') : c;
}

// Searches from the front, so of equal items the first one counts; -1 means that there is none.
template <class Items, class Item>
int indexOf(const Items& items, const Item& item) {
    const auto found = std::find(items.begin(), items.end(), item);
    return found == items.end() ? -1 : int(found - items.begin());
}

}  // namespace

// All seven arguments are handed on, so `fill` looks for {0} to {6} on each call, and a {7} in the
// text stays as it is.
std::string Utilities::format(std::string_view text, std::string_view a0, std::string_view a1, std::string_view a2,
                              std::string_view a3, std::string_view a4, std::string_view a5, std::string_view a6) {
    return fill(text, {a0, a1, a2, a3, a4, a5, a6});
}
// Each argument replaces only the first occurrence of its place: "number_{0}.png" with "3" gives
// "number_3.png", but a second {0} would stay. Later places are also found in text that earlier
// arguments brought in: "{0}" with "{1}" and "x" ends as "x".
std::string Utilities::fill(std::string_view text, const std::vector<std::string_view>& arguments) {
    std::string filled(text);
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string place = "{" + std::to_string(i) + "}";
        if (const auto at = filled.find(place); at != std::string::npos) filled.replace(at, place.size(), arguments[i]);
    }
    return filled;
}

std::string Utilities::itos(int number) {
    return std::to_string(number);
}
std::string Utilities::i64tos(std::int64_t number) {
    return std::to_string(number);
}
std::string Utilities::ui64tos(std::uint64_t number) {
    return std::to_string(number);
}
// Six significant digits with a point in any locale: 0.5 gives "0.5" and 1234567 gives
// "1.23457e+06". The longest results have about a dozen characters, so the buffer can't run out
// and the error code needs no check.
std::string Utilities::ftos(float number) {
    char digits[32];
    const auto end = std::to_chars(digits, std::end(digits), number, std::chars_format::general, 6).ptr;
    return {digits, end};
}

// Changes ASCII letters only, so the bytes of longer UTF-8 characters stay whole; `inCapitals` is
// the one that handles those.
void Utilities::toupper(std::string& text) {
    std::transform(text.begin(), text.end(), text.begin(), upper);
}
void Utilities::tolower(std::string& text) {
    std::transform(text.begin(), text.end(), text.begin(), lower);
}
// GLib returns a new string that must go back to `g_free`, hence the deleter. The result can be
// longer than the text, as "ß" becomes "SS".
std::string Utilities::inCapitals(const std::string& text) {
    const std::unique_ptr<char, decltype(&g_free)> capitals(g_utf8_strup(text.data(), gssize(text.size())), g_free);
    return capitals.get();
}
void Utilities::capitalize(std::string& text) {
    if (!text.empty()) text[0] = upper(text[0]);
}
// In a text of nothing but white space the search gives `npos`, and erasing that many characters
// empties it.
void Utilities::ltrim(std::string& text) {
    text.erase(0, text.find_first_not_of(WhiteSpace));
}
// Here `npos` + 1 wraps round to 0, so a text of only white space is erased from its start.
void Utilities::rtrim(std::string& text) {
    text.erase(text.find_last_not_of(WhiteSpace) + 1);
}
void Utilities::trim(std::string& text) {
    rtrim(text);
    ltrim(text);
}

std::string Utilities::strReplace(std::string_view text, std::string_view searched, std::string_view replacement) {
    std::string result(text);
    // An empty text is found at every position, so the loop below would never end.
    if (searched.empty()) return result;
    // The search goes on behind the inserted text. Replacing "a" by "aa" would otherwise find its
    // own result again and again; this way "a-a" becomes "aa-aa".
    for (std::size_t at = 0; (at = result.find(searched, at)) != std::string::npos; at += replacement.size())
        result.replace(at, searched.size(), replacement);
    return result;
}
std::string Utilities::strRemove(std::string_view text, std::string_view searched) {
    return strReplace(text, searched, "");
}
// Removes the prefix wherever it occurs, not just in front: prefix "a" turns "a_b_a_c" into "b_c".
std::string Utilities::getCanonicalNameFromId(std::string_view prefix, std::string_view id) {
    return strRemove(id, std::string(prefix) + "_");
}
std::string Utilities::getCanonicalName(std::string_view prefix, std::string_view name) {
    return getCanonicalNameFromId(prefix, name);
}
std::string Utilities::getFileNameWithoutExtension(std::string_view fileName, std::string_view extension) {
    return strRemove(fileName, "." + std::string(extension));
}
// Without a slash `npos` + 1 is 0 and the whole path is the name. Only the last dot cuts, so
// "a/b.c.png" gives "b.c", and a name without a dot stays whole.
std::string Utilities::getAbsFileName(std::string_view path) {
    const auto name = path.substr(path.find_last_of("/\\") + 1);
    return std::string(name.substr(0, name.rfind('.')));
}
// Every capital but one at the very start opens a new token: "NumberLine" gives "number_line", and
// "ABC" gives "a_b_c".
std::string Utilities::getTokenizedName(std::string_view name) {
    std::string tokens;
    for (char c : name) {
        if (isUpper(c) && !tokens.empty()) tokens += '_';
        tokens += lower(c);
    }
    return tokens;
}
// Single dots are allowed, two in a row aren't: "a.b" passes, "a..b" doesn't.
bool Utilities::isPlainName(std::string_view name) {
    return !name.empty() && name.find('/') == name.npos && name.find("..") == name.npos;
}

std::string Utilities::charTostring(char character) {
    return WhiteSpace.find(character) == WhiteSpace.npos ? std::string(1, character) : "";
}
std::string Utilities::char2hex(char character) {
    // A plain `char` may be negative and would then index in front of the digits. As an unsigned
    // byte 0xE9 is 233, which gives 14 and 9, so "E9".
    const auto byte = static_cast<unsigned char>(character);
    return {HexDigits[byte / 16], HexDigits[byte % 16]};
}
// Works byte by byte, so "é" in UTF-8 becomes "%C3%A9" and a space "%20". It also encodes '/', ':'
// and '&', so pass it a single value and not a whole address.
std::string Utilities::urlencode(std::string_view text) {
    std::string encoded;
    for (char c : text) {
        const bool plain =
            isUpper(c) || isLower(c) || (c >= '0' && c <= '9') || c == '-' || c == '.' || c == '_' || c == '~';
        encoded += plain ? std::string(1, c) : "%" + char2hex(c);
    }
    return encoded;
}
// Unsigned arithmetic lets an overflow wrap round, which a signed type doesn't allow. The cast to
// `signed char` makes bytes above 127 count alike on platforms where `char` is signed and where it
// isn't. "ab" gives 97 * 31 + 98 = 3105.
std::int32_t Utilities::hash(std::string_view text) {
    std::uint32_t hash = 0;
    for (char c : text) hash = hash * 31 + static_cast<std::uint32_t>(static_cast<signed char>(c));
    return static_cast<std::int32_t>(hash);
}

// Empty pieces between commas are kept, but a comma at the end opens no further piece: "a,,b,"
// gives "a", "" and "b". An empty text gives no pieces.
std::vector<std::string> Utilities::commaSeparatedStringToVector(std::string_view text) {
    std::vector<std::string> pieces;
    while (!text.empty()) {
        const auto comma = std::min(text.find(','), text.size());
        pieces.emplace_back(text.substr(0, comma));
        text.remove_prefix(std::min(comma + 1, text.size()));
    }
    return pieces;
}
// Each character of `delimiters` separates by itself, and a run of them counts as one, so no piece
// is empty: "a,,b," split at "," gives "a" and "b".
std::vector<std::string> Utilities::convertStringToListString(std::string_view text, std::string_view delimiters) {
    std::vector<std::string> pieces;
    for (std::size_t from = 0; (from = text.find_first_not_of(delimiters, from)) != text.npos;) {
        const auto to = std::min(text.find_first_of(delimiters, from), text.size());
        pieces.emplace_back(text.substr(from, to - from));
        from = to;
    }
    return pieces;
}
// Without a '?' the whole text is read as arguments. A name without '=' is its own value, and of
// repeated names the first wins, since `emplace` doesn't overwrite: "x?a=1&b&a=2" gives a=1 and
// b=b. Percent codes aren't decoded.
std::map<std::string, std::string> Utilities::getArgMap(std::string_view uri) {
    std::map<std::string, std::string> arguments;
    if (const auto mark = uri.find('?'); mark != uri.npos) uri.remove_prefix(mark + 1);
    while (!uri.empty()) {
        const auto end = std::min(uri.find('&'), uri.size());
        const auto piece = uri.substr(0, end);
        const auto equals = piece.find('=');
        arguments.emplace(piece.substr(0, equals), equals == piece.npos ? piece : piece.substr(equals + 1));
        uri.remove_prefix(std::min(end + 1, uri.size()));
    }
    return arguments;
}
int Utilities::getVectorIndexOfStringItem(const std::vector<std::string>& items, std::string_view item) {
    return indexOf(items, item);
}
int Utilities::getVectorIndexOfItem(const std::vector<int>& items, int item) {
    return indexOf(items, item);
}
void Utilities::printIntegerVectorContents(const std::vector<int>& items) {
    std::string line = "Vector Contents: ";
    for (int item : items) line += itos(item) + " ";
    std::puts(line.c_str());
}

std::string Utilities::FormatTimeDHMS(std::int64_t seconds) {
    const std::time_t time = seconds;
    std::tm parts{};
    // The duration is read as a moment after the start of 1970 in UTC, so the day of the year is
    // the number of full days. This holds below 365 days; 3725 seconds give "01:02:05".
    gmtime_r(&time, &parts);
    auto field = [](int value) { return (value < 10 ? "0" : "") + itos(value); };
    std::string text;
    if (parts.tm_yday > 0) text += field(parts.tm_yday) + ":";
    if (parts.tm_hour > 0) text += field(parts.tm_hour) + ":";
    return text + field(parts.tm_min) + ":" + field(parts.tm_sec);
}
// January and February count as part of the year before, so that a leap day comes at that year's
// end. 1 January 2024 is reckoned with 2023: 2023 + 505 - 20 + 5 + 0 + 1 = 2514, and the remainder
// by 7 is 1, a Monday. The clamp keeps a wrong month inside the table.
int Utilities::dayofweek(int day, int month, int year) {
    static constexpr int MonthOffsets[] = {0, 3, 2, 5, 0, 3, 5, 1, 4, 6, 2, 4};
    if (month < 3) --year;
    return (year + year / 4 - year / 100 + year / 400 + MonthOffsets[std::clamp(month, 1, 12) - 1] + day) % 7;
}
std::string Utilities::NameofDayofWeek(int day, int month, int year) {
    // The order must match `dayofweek`, where 0 is Sunday.
    static constexpr std::string_view Names[] = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                                 "Thursday", "Friday", "Saturday"};
    return std::string(Names[dayofweek(day, month, year)]);
}
int Utilities::getNumberOfDays(int month, int year) {
    if (month == 2) return year % 400 == 0 || (year % 100 != 0 && year % 4 == 0) ? 29 : 28;
    const bool isLong =
        month == 1 || month == 3 || month == 5 || month == 7 || month == 8 || month == 10 || month == 12;
    return isLong ? 31 : 30;
}

// The minimum is applied last, so it wins if the bounds are crossed.
int Utilities::saturate(int value, int minimum, int maximum) {
    return std::max(std::min(value, maximum), minimum);
}
float Utilities::saturateF(float value, float minimum, float maximum) {
    if (value > maximum) value = maximum;
    return value < minimum ? minimum : value;
}
// Jumps to the opposite bound and drops the excess: between 0 and 10, 12 gives 0 and -3 gives 10.
// The bounds themselves stay.
float Utilities::overflowF(float value, float minimum, float maximum) {
    if (value > maximum) return minimum;
    return value < minimum ? maximum : value;
}

int Utilities::getRandomNumberWithinRange(std::int64_t low, std::int64_t high) {
    // A reversed range counts as 0, and a span beyond `int` is cut before the conversion.
    const auto range = std::clamp<std::int64_t>(high - low, 0, std::numeric_limits<int>::max());
    return int(low) + randomBelow(int(range));
}
// Picks from a list of the numbers still free instead of drawing until one fits, so it ends
// however few are left. `low` is included and `high` isn't: 0 to 4 without 1 and 2 leaves 0 and 3.
// With none left it returns -1.
int Utilities::getUniqueRandomNumberWithInRange(const std::vector<int>& excluded, int low, int high) {
    if (static_cast<unsigned>(high) < excluded.size()) return -1;
    std::vector<int> free;
    for (int number = low; number < high; ++number) {
        if (indexOf(excluded, number) < 0) free.push_back(number);
    }
    return free.empty() ? -1 : anyOf(free);
}
float Utilities::jsrandom() {
    return float(rng()()) * 0x1p-32f;
}
// Tops the list up to `count` different numbers: those already in it count and aren't drawn again,
// so a list of three with a count of 5 gets two more.
void Utilities::getNRandomNumbers(std::vector<int>& numbers, std::size_t count, std::int64_t low, std::int64_t high) {
    // With fewer numbers in the range than requested, the loop below could draw repeats for ever.
    // The list is then left as it was.
    if (high - low < std::int64_t(count)) {
        log("WhLog:Utilities::WARNING:getNRandomNumbers: count is less than the provided range!");
        log("WhLog:Requested random count: " + ui64tos(count) + ", Range: " + i64tos(high - low));
        return;
    }
    while (numbers.size() < count) {
        const int drawn = getRandomNumberWithinRange(low, high);
        if (indexOf(numbers, drawn) < 0) numbers.push_back(drawn);
    }
}
// The result is empty if the range is too small. The limits are widened before they are
// subtracted, so a `high` below `low` gives a negative range and no huge one.
std::vector<int> Utilities::getNRandomNumbersV1(unsigned count, unsigned low, unsigned high) {
    std::vector<int> numbers;
    getNRandomNumbers(numbers, count, low, high);
    return numbers;
}
// Unlike in `getUniqueRandomNumberWithInRange`, `high` is included: 2 to 4 gives 2, 3 and 4.
std::vector<int> Utilities::getNumbersInRange(int low, int high) {
    std::vector<int> numbers;
    for (int number = low; number <= high; ++number) numbers.push_back(number);
    return numbers;
}
std::string Utilities::getRandomAlphabet() {
    return std::string(1, char('A' + randomBelow(26)));
}

}  // namespace WhApp::Common
