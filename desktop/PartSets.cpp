/*
 * Makes a set file and the pictures of its parts from one row. A part's picture has no row of its
 * own: one is derived from the set's row, asking for the same drawing with that part alone, cut
 * tight. The set file is then filled by drawing each part through the same lookup and noting where
 * its cut lay in the whole, so places and pictures agree.
 */
#include "desktop/PartSets.h"

#include "desktop/PictureFault.h"
#include "desktop/SvgFile.h"

#include <rapidjson/pointer.h>

#include <cctype>

namespace desktop {
namespace {

using rapidjson::Value;

constexpr std::string_view SetFolder = "json/", SetEnding = ".json", PictureEnding = ".png", Svg = "svg ";

std::string drawOf(const FoundRow& row) {
    const Value* draw = rapidjson::Pointer("/draw").Get(row.value);
    return draw ? textOf(*draw) : "";
}

// "wheel_2" is another "wheel".
std::string kindOf(const std::string& part) {
    // The mark must be followed by a digit: "front_wheel" stays whole.
    const std::size_t mark = part.rfind('_');
    return mark != std::string::npos && std::isdigit(part[mark + 1]) ? part.substr(0, mark) : part;
}

}  // namespace

bool isSetFile(std::string_view path) {
    return path.starts_with(SetFolder) && path.ends_with(SetEnding);
}

// The path must have passed isSetFile, as the lengths are cut off without a look. "json/car.json"
// and "wheel" give "car/wheel.png".
std::string pictureOfPart(std::string_view setFile, std::string_view part) {
    setFile.remove_prefix(SetFolder.size());
    setFile.remove_suffix(SetEnding.size());
    return std::string(setFile).append("/").append(part).append(PictureEnding);
}

std::optional<FoundRow> findPartRow(const RowFiles& files, std::string_view picture) {
    const std::size_t slash = picture.rfind('/');
    if (slash == std::string_view::npos || !picture.ends_with(PictureEnding)) return std::nullopt;
    std::optional<FoundRow> row = files.find(std::string(SetFolder).append(picture.substr(0, slash)).append(SetEnding));
    if (!row) return std::nullopt;
    const std::string part(picture.substr(slash + 1, picture.size() - slash - 1 - PictureEnding.size()));
    const std::string draw = drawOf(*row) + (part == WholeOfSet ? "" : " only=" + part);
    // This drops "at", "parts" and the other keys, which readRow would refuse in a picture's row.
    // The drawing's text was therefore read before it.
    row->value.SetObject();
    rapidjson::Pointer("/draw").Set(row->value, draw.c_str());
    if (part != WholeOfSet) rapidjson::Pointer("/cut").Set(row->value, "tight");
    return row;
}

std::string makeSetFile(Painter& painter, const PictureRows& rows, std::string_view path, FoundRow row) {
    rapidjson::Document& set = row.value;
    auto& memory = set.GetAllocator();
    const std::string draw = drawOf(row);
    const Value *left = rapidjson::Pointer("/at/0").Get(set), *bottom = rapidjson::Pointer("/at/1").Get(set);
    if (!draw.starts_with(Svg) || !left || !left->IsNumber() || !bottom || !bottom->IsNumber())
        throw PictureFault("a set takes \"draw\" with one drawing, and \"at\" with two numbers");

    Value parts(rapidjson::kArrayType);
    for (const std::string& id : composeSvg(painter.drawings(), draw.substr(Svg.size()), {}, false).parts) {
        const std::string picture = pictureOfPart(path, id), kind = kindOf(id);
        // Scale 1 will do, because only the place is used, and that is in points.
        const Picture drawn = painter.draw(rows.find(picture), picture, 1);
        const Box box = drawn.place;
        // Settings are looked up by kind, so "wheel" and "wheel_2" share them, and the picture's
        // name below as well.
        const Value* given = rapidjson::Pointer(("/parts/" + kind).c_str()).Get(set);
        Value part = given && given->IsObject() ? Value(*given, memory) : Value(rapidjson::kObjectType);
        // What the row gives for a part wins; only missing keys are filled.
        auto fillIn = [&](const char* key, Value value) {
            if (!part.HasMember(key)) part.AddMember(rapidjson::StringRef(key), value, memory);
        };
        fillIn("objectId", Value(id.c_str(), memory));
        fillIn("imageUri", Value(pictureOfPart(path, kind).c_str(), memory));
        fillIn("isShadow", Value(true));
        fillIn("zorder", Value(parts.Size() + 1));
        fillIn("w", Value(box.width));
        fillIn("h", Value(box.height));
        fillIn("x", Value(left->GetDouble() + box.x + box.width / 2));
        // Places are centres, with y counted upwards from the bottom. With a bottom of 20, a whole
        // 100 high and a box at 30 that is 40 high, y is 20 + 100 - 30 - 20 = 70.
        fillIn("y", Value(bottom->GetDouble() + drawn.wholeHeight - box.y - box.height / 2));
        parts.PushBack(part, memory);
    }
    // These can go only after the loop, which still reads from them. Other keys of the row stay in
    // the set file.
    for (const char* used : {"draw", "at", "parts"}) set.RemoveMember(used);
    set.AddMember("partsList", parts, memory);
    return textOf(set);
}

}  // namespace desktop
