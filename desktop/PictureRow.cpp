/*
 * Reads rows from JSON into layers and settings, and answers for any path with a row, a part of a
 * set or a guess. Rows stay as JSON until they are asked for. A fault found in reading one is kept
 * in the answer with its source, so a lookup goes on and the painter reports it. The row for
 * "words" teaches the guess and is learned again after each reading.
 */
#include "desktop/PictureRow.h"

#include "desktop/PartSets.h"
#include "desktop/PictureFault.h"

#include <algorithm>
#include <tuple>

namespace desktop {
namespace {

using rapidjson::Value;

constexpr auto None = std::string::npos;
// The first is for rows that move without saying how many frames they have; the second is the
// highest frame number a row may give.
constexpr int UsualFrames = 8, MostFrames = 9999;
constexpr const char* Digits = "0123456789";
constexpr const char* Words = "words";  // the one row that is no picture: it teaches the guess

// One member of a row with its name, so that a wrong type is reported under the key where it was
// written. It refers to the value without owning it, and so must not outlive the document.
struct Key {
    std::string name;
    const Value& value;

    [[noreturn]] void fail(const std::string& wanted) const { throw PictureFault("\"" + name + "\" takes " + wanted); }
    double number() const {
        if (!value.IsNumber()) fail("a number");
        return value.GetDouble();
    }
    std::string text() const {
        if (!value.IsString()) fail("a text");
        return value.GetString();
    }
    bool flag() const {
        if (!value.IsBool()) fail("true or false");
        return value.GetBool();
    }
    // One number for both, or a pair.
    std::pair<double, double> pair() const {
        if (value.IsNumber()) return {number(), number()};
        if (!value.IsArray() || value.Size() != 2 || !value[0].IsNumber() || !value[1].IsNumber())
            fail("a number or two");
        return {value[0].GetDouble(), value[1].GetDouble()};
    }
};

PictureLayer readLayer(const Value& value) {
    // A layer that is no object must be a text, which is its drawing. Anything else fails as a
    // wrong "draw".
    if (!value.IsObject()) return {Key{"draw", value}.text()};
    PictureLayer layer;
    for (const auto& member : value.GetObject()) {
        const Key key{member.name.GetString(), member.value};
        if (key.name == "draw")
            layer.draw = key.text();
        else if (key.name == "at")
            std::tie(layer.x, layer.y) = key.pair();
        else if (key.name == "to")
            std::tie(layer.toX, layer.toY) = key.pair();
        else if (key.name == "size")
            std::tie(layer.width, layer.height) = key.pair();
        else if (key.name == "pivot")
            std::tie(layer.pivotX, layer.pivotY) = key.pair();
        else if (key.name == "turn")
            layer.turn = key.number();
        else if (key.name == "opacity")
            layer.opacity = key.number();
        else if (key.name == "flip")
            layer.flip = key.flag();
        else if (key.name == "inside")
            layer.inside = key.flag();
        else if (key.name == "move")
            layer.move = key.text();
        else
            throw PictureFault("a layer has no key \"" + key.name + "\"");
    }
    if (layer.width <= 0 || layer.height <= 0) throw PictureFault("a layer's size must be above 0");
    // A layer without "to" stays where it is. This waits until all members are read, because they
    // may stand in any order.
    if (!value.HasMember("to")) std::tie(layer.toX, layer.toY) = std::pair(layer.x, layer.y);
    return layer;
}

void readFrames(const Key& key, PictureRow& row) {
    // A count of 8 becomes 0 to 7, and the pair 3 and 10 gives 8 frames from 3 on. A count of 0
    // makes the last -1, which the next line refuses.
    auto [first, last] = key.value.IsNumber() ? std::pair(0.0, key.number() - 1) : key.pair();
    if (first < 0 || last < first || last > MostFrames) key.fail("a count, or the first and the last number");
    row.firstFrame = int(first);
    row.frames = int(last) - int(first) + 1;
}

PictureRow readRow(const Value& value) {
    PictureRow row;
    // One layer and a list of them are both taken, for the whole row as well as for its "draw".
    auto readLayers = [&row](const Value& layers) {
        if (!layers.IsArray()) return row.layers.push_back(readLayer(layers));
        for (const auto& layer : layers.GetArray()) row.layers.push_back(readLayer(layer));
    };
    // The text "absent" is a mark and not a drawing, so it gets no layers.
    row.absent = value == "absent";
    if (!value.IsObject()) {
        if (!row.absent) readLayers(value);
        return row;
    }
    for (const auto& member : value.GetObject()) {
        const Key key{member.name.GetString(), member.value};
        // The height is left alone, which tells Painter::sketch to work out both sides from the
        // first layer.
        if (key.name == "size" && key.value.IsNumber())
            row.width = key.number();  // the longer side
        else if (key.name == "size")
            std::tie(row.width, row.height) = key.pair();
        else if (key.name == "draw")
            readLayers(key.value);
        else if (key.name == "move")
            row.move = key.text();
        else if (key.name == "cut")
            row.cut = key.text();
        else if (key.name == "frames")
            readFrames(key, row);
        else
            throw PictureFault("a row has no key \"" + key.name + "\"");
    }
    auto moves = [](const PictureLayer& layer) { return !layer.move.empty(); };
    // A movement needs several frames to be seen. A row that gives "frames" keeps its own count,
    // even 1.
    if ((!row.move.empty() || std::ranges::any_of(row.layers, moves)) && !value.HasMember("frames"))
        row.frames = UsualFrames;
    return row;
}

// The last number in a file's name is its frame.
Frame frameOf(std::string_view path, const PictureRow& row) {
    // Blanks become "_" first, so that nothing inside them is taken for the frame's number.
    std::string name = replaceBlanks(std::string(path.substr(path.rfind('/') + 1)), [](const auto&) { return "_"; });
    auto last = name.find_last_of(Digits);
    if (last == None) return {0, row.frames};
    // At most six digits are read, which keeps a long number within an int.
    int number = std::stoi(name.substr(name.find_last_not_of(Digits, last) + 1, 6));
    // Numbers outside the row's frames go round. With 8 frames from 5 on, 2 is -3 from the first
    // and becomes 5. The second remainder is needed because C++ keeps the minus sign in the first.
    return {((number - row.firstFrame) % row.frames + row.frames) % row.frames, row.frames};
}

}  // namespace

void PictureRows::read(const std::string& folder) {
    files_.read(folder);
    learnWords();
}

// True when this text brought no new slip, counting those from learning its words.
bool PictureRows::add(std::string_view json, std::string_view source) {
    const std::size_t slipsBefore = slips().size();
    files_.add(json, source);
    learnWords();
    return slips().size() == slipsBefore;
}

// Learning adds or replaces: a word that is gone from the row keeps the meaning it had.
void PictureRows::learnWords() {
    const std::optional<FoundRow> words = files_.find(Words);
    if (!words) return;
    auto isText = [](const auto& member) { return member.value.IsString(); };
    // A single value that is no text refuses the whole row, so no half of it is learned.
    if (!words->value.IsObject() || !std::all_of(words->value.MemberBegin(), words->value.MemberEnd(), isText))
        return files_.noteSlip(words->source, "\"words\" takes a text for each word");
    for (const auto& word : words->value.GetObject()) guess_.learn(word.name.GetString(), word.value.GetString());
}

// A path's own row goes before the one derived from a set, so a single part can be given a picture
// of its own. The guess comes last.
PictureAnswer PictureRows::find(std::string_view path) const {
    PictureAnswer answer;
    std::optional<FoundRow> found = files_.find(path);
    if (!found) found = findPartRow(files_, path);
    if (found) {
        answer.pattern = found->pattern;
        // The text is kept before the row is read, so it is there even when reading fails.
        answer.text = textOf(found->value);
        try {
            if (!found->fault.empty()) throw PictureFault(found->fault);
            answer.row = readRow(found->value);
        } catch (const PictureFault& fault) {
            answer.fault = fault.what() + (" (" + found->source + ")");
        }
    } else {
        GuessedPicture guessed = guess_.guess(path);
        answer.guessed = true;
        answer.text = guessed.draw + "|" + guessed.move;
        answer.row = {.layers = {{guessed.draw}}, .move = guessed.move, .frames = UsualFrames};
    }
    // This comes after the row, as the frame depends on its first number and its count.
    answer.frame = frameOf(path, answer.row);
    return answer;
}

std::optional<FoundRow> PictureRows::findSet(std::string_view path) const {
    return isSetFile(path) ? files_.find(path) : std::nullopt;
}

// Lists pictures to show for the rows of a source. A set is stood for by its whole, and a row with
// a counter in its file name by some of its frames.
std::vector<std::string> PictureRows::paths(std::string_view source, int mostFrames) const {
    std::vector<std::string> all;
    for (const std::string& path : files_.paths(source)) {
        if (path == Words) continue;
        if (isSetFile(path)) {
            all.push_back(pictureOfPart(path, WholeOfSet));
            continue;
        }
        const PictureRow row = find(path).row;
        auto open = path.rfind('{');
        // A blank in a folder's name is no frame counter, so such a path is listed as it stands.
        if (open == None || row.frames == 1 || path.find('/', open) != None) {
            all.push_back(path);
            continue;
        }
        const std::string counter(path.substr(open, 3));
        // At least 2 are shown, and rows of one frame have left above, so the division below has
        // no zero under it.
        int shown = row.cut.empty() ? std::min(std::max(mostFrames, 2), row.frames) : row.frames;  // every piece
        for (int i = 0; i < shown; ++i) {
            // The numbers are spread evenly with both ends included: 9 frames from 1 on, with 3
            // shown, give 1, 5 and 9.
            std::string number = std::to_string(row.firstFrame + i * (row.frames - 1) / (shown - 1));
            // Every blank that is the same as the counter gets the number, in folders too; other
            // blanks stay.
            all.push_back(replaceBlanks(path, [&](const auto& blank) { return blank == counter ? number : blank; }));
        }
    }
    return all;
}

}  // namespace desktop
