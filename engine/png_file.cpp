/*
 * Decodes PNG files with 8-bit RGB or RGBA, not interlaced, into four bytes per pixel in memory
 * that the caller provides. The file is read whole, its chunks are walked to find the header and
 * join the packed data, and that is unpacked in one go. Then each row is restored from the one
 * above it, so rows must go from top to bottom. Memory is asked for only after unpacking succeeds,
 * but an unknown filter can still end in false with some rows already written.
 */
#include "engine/png_file.h"

#include <libdeflate.h>
#include <png.h>

#include <array>
#include <cstring>
#include <fstream>

namespace engine {

namespace {

// Each byte of a row was stored as its difference from what its neighbours foretell: the one on the left, the one
// above, and the one above that on the left.
template <int Channels>
bool restoreRow(int filter, const std::uint8_t* stored, const std::uint8_t* above, std::uint8_t* row, int width) {
    const auto restore = [&](auto foretell) {
        // Beyond the left edge all neighbours count as 0.
        std::array<int, 4> left{}, aboveLeft{};
        for (int x = 0; x < width; ++x, stored += Channels, above += 4, row += 4) {
            for (int i = 0; i < Channels; ++i) {
                // The sum wraps at 256, as the format wants: 200 + 100 gives 44.
                row[i] = std::uint8_t(stored[i] + foretell(left[i], above[i], aboveLeft[i]));
                left[i] = row[i];
                aboveLeft[i] = above[i];
            }
            // Stored RGB pixels take three bytes but restored ones four, so alpha is filled in as
            // opaque.
            if (Channels == 3) row[3] = 255;
        }
        return true;
    };
    switch (filter) {
        case PNG_FILTER_VALUE_NONE:
            return restore([](int, int, int) { return 0; });
        case PNG_FILTER_VALUE_SUB:
            return restore([](int left, int, int) { return left; });
        case PNG_FILTER_VALUE_UP:
            return restore([](int, int up, int) { return up; });
        case PNG_FILTER_VALUE_AVG:
            return restore([](int left, int up, int) { return (left + up) / 2; });
        case PNG_FILTER_VALUE_PAETH:  // whichever is nearest to left + up - corner
            return restore([](int left, int up, int corner) {
                const int toLeft = std::abs(up - corner), toUp = std::abs(left - corner),
                          toCorner = std::abs(left + up - 2 * corner);
                // With left 10, up 20 and corner 12 the distances are 8, 2 and 6, so `up` is
                // taken. Ties must go to left, then up, or the row comes out different from what
                // was encoded.
                return toLeft <= toUp && toLeft <= toCorner ? left : toUp <= toCorner ? up : corner;
            });
        default:
            return false;
    }
}

}  // namespace

bool readPng(const std::string& file, const std::function<std::uint8_t*(int width, int height)>& room) {
    constexpr std::size_t Signature = 8, AroundChunk = 12, HeaderSize = 13;
    // Opened at the end, so that the position tells the size.
    std::ifstream in(file, std::ios::binary | std::ios::ate);
    if (!in) return false;
    const auto size = std::size_t(in.tellg());
    const auto content = std::make_unique_for_overwrite<std::uint8_t[]>(size);
    in.seekg(0);
    if (!in.read(reinterpret_cast<char*>(content.get()), std::streamsize(size)) || size < Signature ||
        png_sig_cmp(content.get(), 0, Signature) != 0)
        return false;

    int width = 0, height = 0, channels = 0;
    std::vector<std::uint8_t> packed;
    // The 12 bytes around a chunk's data are its length, kind and checksum, four each.
    for (std::size_t at = Signature; at + AroundChunk <= size;) {
        const std::size_t length = png_get_uint_32(&content[at]);
        // The loop's condition keeps this subtraction from going below zero.
        if (length > size - at - AroundChunk) return false;
        const std::uint8_t *kind = &content[at + 4], *data = kind + 4;
        const auto is = [kind](const char* name) { return std::memcmp(kind, name, 4) == 0; };
        // Refused, because the RGB path would make every pixel opaque.
        if (is("tRNS")) return false;
        // The packed stream may be split between chunks at any byte, so the pieces are joined
        // before unpacking.
        if (is("IDAT")) packed.insert(packed.end(), data, data + length);
        if (is("IHDR") && length == HeaderSize) {
            width = int(png_get_uint_32(data));
            height = int(png_get_uint_32(data + 4));
            const int bits = data[8], colours = data[9], interlacing = data[12];
            if (bits != 8 || interlacing != PNG_INTERLACE_NONE) return false;
            // Palette and grey pictures leave 0 here and are refused after the loop.
            channels = colours == PNG_COLOR_TYPE_RGB_ALPHA ? 4 : colours == PNG_COLOR_TYPE_RGB ? 3 : 0;
        }
        at += AroundChunk + length;
    }
    if (channels == 0 || !canBePicture(width, height)) return false;

    // An RGB row 100 pixels wide takes 301 bytes.
    const std::size_t line = 1 + std::size_t(width) * channels;  // the filter first
    const auto stored = std::make_unique_for_overwrite<std::uint8_t[]>(line * height);
    const std::unique_ptr<libdeflate_decompressor, void (*)(libdeflate_decompressor*)> unpacker(
        libdeflate_alloc_decompressor(), libdeflate_free_decompressor);
    // Without a place to report the actual size, libdeflate succeeds only if the output fills the
    // buffer exactly, so no row is left unset.
    if (!unpacker || libdeflate_zlib_decompress(unpacker.get(), packed.data(), packed.size(), stored.get(),
                                                line * height, nullptr) != LIBDEFLATE_SUCCESS)
        return false;

    // The first row has none above it and is restored against zeros.
    const std::vector<std::uint8_t> nothing(std::size_t(width) * 4);
    const std::uint8_t* above = nothing.data();
    std::uint8_t* row = room(width, height);
    for (int y = 0; row && y < height; ++y, above = row, row += std::size_t(width) * 4) {
        const std::uint8_t* from = &stored[y * line];
        if (!(channels == 4 ? restoreRow<4> : restoreRow<3>)(from[0], from + 1, above, row, width)) return false;
    }
    // Null only if `room` gave no memory; otherwise it now points just past the last row.
    return row;
}

}  // namespace engine
