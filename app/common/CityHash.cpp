/*
 * Hashes a string to 64 bits, with a formula for each range of lengths: up to 16 bytes, up to 32,
 * up to 64, and beyond. The short ones read words from both ends that may overlap, which covers
 * every byte without reading past the end. Longer text goes through rounds of 64 bytes. Sums and
 * products wrap around, and that is part of the result, as are the constants and the order of the
 * steps.
 */
#include "common/CityHash.h"

#include <bit>
#include <cstring>

namespace WhApp::Common {

namespace {

using u64 = std::uint64_t;

constexpr u64 K0 = 0xc3a5c85c97cb3127, K1 = 0xb492b66fbe98f273, K2 = 0x9ae16a3b2f90404f, K3 = 0xc949d7c7509e6557;

template <class Number = u64>
Number at(const char* s) {
    Number number;
    // The text may start at any address, and memcpy needs no alignment. The number takes the byte
    // order of the machine.
    std::memcpy(&number, s, sizeof number);
    return number;
}
u64 turn(u64 value, int bits) {
    return std::rotr(value, bits);
}
u64 shiftMix(u64 value) {
    return value ^ (value >> 47);
}
u64 mix(u64 a, u64 b) {
    constexpr u64 K = 0x9ddfea08eb382d69;
    return shiftMix((b ^ shiftMix((a ^ b) * K)) * K) * K;
}

struct Pair {
    u64 first, second;
};
Pair mix32Bytes(const char* s, u64 a, u64 b) {
    const u64 last = at(s + 24);
    a += at(s);
    b = turn(b + a + last, 21);
    // Holds the sum with the first word but without the two middle ones; the second result needs
    // it in that state.
    const u64 start = a;
    a += at(s + 8) + at(s + 16);
    return {a + last, b + turn(a, 44) + start};
}

u64 upTo16(const char* s, u64 length) {
    if (length > 8) {
        // With 9 bytes the two words are bytes 0 to 7 and 1 to 8.
        const u64 end = at(s + length - 8);
        return mix(at(s), turn(end + length, int(length))) ^ end;
    }
    if (length >= 4) return mix(length + (u64(at<std::uint32_t>(s)) << 3), at<std::uint32_t>(s + length - 4));
    if (length == 0) return K2;
    // Goes through unsigned char because a plain char may be signed, and bytes from 128 up would
    // then turn negative.
    const auto byte = [s](u64 i) { return std::uint32_t(static_cast<unsigned char>(s[i])); };
    // Length 1 uses byte 0 three times, length 2 uses bytes 0, 1 and 1, and length 3 uses 0, 1 and
    // 2.
    const std::uint32_t y = byte(0) + (byte(length / 2) << 8);
    const std::uint32_t z = std::uint32_t(length) + (byte(length - 1) << 2);
    return shiftMix(y * K2 ^ z * K3) * K2;
}

u64 upTo32(const char* s, u64 length) {
    // For 17 bytes the four words start at 0, 8, 9 and 1.
    const u64 a = at(s) * K1, b = at(s + 8), c = at(s + length - 8) * K2, d = at(s + length - 16) * K0;
    return mix(turn(a - b, 43) + turn(c, 30) + d, a + turn(b ^ K3, 20) - c + length);
}

u64 upTo64(const char* s, u64 length) {
    auto half = [](u64 a, u64 second, u64 third, u64 last) -> Pair {
        const u64 b = turn(a + last, 52);
        u64 c = turn(a, 37);
        a += second;
        c += turn(a, 7);
        a += third;
        return {a + last, b + turn(a, 31) + c};
    };
    const char* end = s + length;
    const Pair v = half(at(s) + (length + at(end - 16)) * K0, at(s + 8), at(s + 16), at(s + 24));
    const Pair w = half(at(s + 16) + at(end - 32), at(end - 24), at(end - 16), at(end - 8));
    const u64 r = shiftMix((v.first + w.second) * K2 + (w.first + v.second) * K0);
    return shiftMix(r * K0 + v.second) * K2;
}

}  // namespace

u64 cityHash64(std::string_view text) {
    const char* s = text.data();
    const u64 length = text.size();
    if (length <= 16) return upTo16(s, length);
    if (length <= 32) return upTo32(s, length);
    if (length <= 64) return upTo64(s, length);

    const char* end = s + length;
    // The last 64 bytes go in first, as the seed, so the rounds never meet a partial block.
    u64 x = at(s), y = at(end - 16) ^ K1, z = at(end - 56) ^ K0;
    Pair v = mix32Bytes(end - 64, length, y), w = mix32Bytes(end - 32, length * K1, K0);
    z += shiftMix(v.second) * K1;
    x = turn(z + x, 39) * K1;
    y = turn(y, 33) * K1;
    // Lengths from 65 to 128 make one round; 129 makes two, as (129 - 1) / 64 * 64 = 128. What the
    // rounds leave over is already in the seed.
    for (const char* last = s + (length - 1) / 64 * 64; s != last; s += 64) {
        x = turn(x + y + v.first + at(s + 16), 37) * K1;
        y = turn(y + v.second + at(s + 48), 42) * K1;
        x ^= w.second;
        y ^= v.first;
        z = turn(z ^ w.first, 33);
        v = mix32Bytes(s, v.second * K1, x + w.first);
        w = mix32Bytes(s + 32, z + w.second, y);
        std::swap(z, x);
    }
    return mix(mix(v.first, w.first) + shiftMix(y) * K1 + z, mix(v.second, w.second) + x);
}

}  // namespace WhApp::Common
