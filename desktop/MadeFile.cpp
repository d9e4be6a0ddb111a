/*
 * Keeps made content in files named after the recipe it was made from, so that it is made once and
 * found again later. The name depends on nothing but the recipe and the ending, and a file that
 * exists with content is taken as finished. Packing pixels as a QOI picture stands apart from this
 * and touches no files.
 */
#include "desktop/MadeFile.h"

#include "engine/files.h"

#include <array>
#include <cstdio>
#include <cstring>
#include <filesystem>

namespace desktop {

// A 64-bit FNV-1a hash of the recipe, as 16 hex digits. Changing it would orphan every file
// already kept. The bytes are read as unsigned so that the name doesn't depend on the sign of
// char.
std::string fileOfRecipe(const std::string& folder, const std::string& recipe, const std::string& ending) {
    std::uint64_t hash = 14695981039346656037u;
    for (unsigned char c : recipe) hash = (hash ^ c) * 1099511628211u;
    char name[17];
    std::snprintf(name, sizeof name, "%016llx", static_cast<unsigned long long>(hash));
    return folder + "/" + name + ending;
}

// A power cut can leave an empty one.
bool isMade(const std::string& file) {
    std::error_code error;
    // For a missing file the size comes back as the largest number, not 0, so the error has to be
    // checked too.
    return std::filesystem::file_size(file, error) > 0 && !error;
}

// `make` runs only when the file is missing or empty. The path comes back either way and doesn't
// tell whether the write worked.
std::string madeFile(const std::string& folder, const std::string& recipe, const std::string& ending,
                     const std::function<std::string()>& make) {
    std::string file = fileOfRecipe(folder, recipe, ending);
    if (isMade(file)) return file;
    engine::files().makeFolder(folder);
    engine::files().write(file, make());
    return file;
}

// Needs four bytes for each of width * height pixels, in the order red, green, blue, alpha.
std::string packPicture(const std::vector<std::uint8_t>& pixels, int width, int height) {
    struct Pixel {
        std::uint8_t r = 0, g = 0, b = 0, a = 0;
        bool operator==(const Pixel&) const = default;
    };
    std::string out;
    out.reserve(pixels.size() / 4);
    auto put = [&](int byte) { out.push_back(char(byte)); };
    auto number = [&](std::uint32_t n) {
        for (int shift : {24, 16, 8, 0}) put(int(n >> shift & 255));
    };
    out += "qoif";
    number(std::uint32_t(width));
    number(std::uint32_t(height));
    put(4);  // channels
    put(0);  // sRGB
    // A reader starts from this same empty table and opaque black pixel; both must match or the
    // colours drift apart.
    std::array<Pixel, 64> seen{};
    Pixel last{0, 0, 0, 255};
    int run = 0;
    std::size_t count = std::size_t(width) * height;
    for (std::size_t i = 0; i < count; ++i) {
        Pixel p;
        std::memcpy(&p, &pixels[i * 4], 4);
        if (p == last) {
            // 62 is the longest run: it gives 0xFD, and the next two values mark full pixels. The
            // last pixel also ends a run.
            if (++run == 62 || i + 1 == count) {
                put(0xC0 | (run - 1));
                run = 0;
            }
            continue;
        }
        if (run > 0) put(0xC0 | (run - 1));
        run = 0;
        int slot = (p.r * 3 + p.g * 5 + p.b * 7 + p.a * 11) % 64;
        if (seen[slot] == p) {
            put(slot);
        } else {
            seen[slot] = p;
            // Differences wrap around at 8 bits, so going from 255 to 1 counts as +2.
            auto r = std::int8_t(p.r - last.r), g = std::int8_t(p.g - last.g), b = std::int8_t(p.b - last.b);
            int rg = r - g, bg = b - g;
            if (p.a != last.a) {
                put(0xFF), put(p.r), put(p.g), put(p.b), put(p.a);
            } else if (r >= -2 && r <= 1 && g >= -2 && g <= 1 && b >= -2 && b <= 1) {
                put(0x40 | (r + 2) << 4 | (g + 2) << 2 | (b + 2));
            } else if (g >= -32 && g <= 31 && rg >= -8 && rg <= 7 && bg >= -8 && bg <= 7) {
                // Red and blue are stored relative to green: differences of 12, 10 and 9 give
                // 0xAA, then 0xA7.
                put(0x80 | (g + 32));
                put((rg + 8) << 4 | (bg + 8));
            } else {
                put(0xFE), put(p.r), put(p.g), put(p.b);
            }
        }
        last = p;
    }
    out.append(7, '\0');
    put(1);
    return out;
}

}  // namespace desktop
