// Pictures: `Image` for pixels in memory, `Texture` for what can be drawn, `Textures` for the cache.
#pragma once

#include "engine/geometry.h"
#include "engine/object.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Four bytes a pixel, straight alpha, top row first. Writable; saving keeps exact pixels.
class Image : public Object {
public:
    static Image* create(int width, int height);
    static Image* fromFile(std::string_view path);  // by content, not by file ending; null when unreadable
    static Image* fromPixels(int width, int height, std::vector<std::uint8_t> rgba);

    int width() const { return width_; }  // pixels
    int height() const { return height_; }
    bool contains(int x, int yFromTop) const { return x >= 0 && yFromTop >= 0 && x < width_ && yFromTop < height_; }
    Size size() const;  // points
    std::uint8_t* data() { return pixels_.data(); }
    const std::uint8_t* data() const { return pixels_.data(); }
    std::uint8_t* pixel(int x, int yFromTop) { return data() + (std::size_t(yFromTop) * width_ + x) * 4; }
    const std::uint8_t* pixel(int x, int yFromTop) const { return const_cast<Image*>(this)->pixel(x, yFromTop); }
    bool save(const std::string& file) const;  // PNG with alpha, written whole or not at all

private:
    int width_ = 0, height_ = 0;
    std::vector<std::uint8_t> pixels_;
};

// Premultiplied. Its pixels reach the graphics card when it is first drawn, so textures can be made
// and measured without a window. A shipped picture's file is read only then, too.
class Texture : public Object {
public:
    static Texture* fromImage(const Image* image);
    // Rows from the top, already premultiplied. An empty size: pixels / content scale.
    static Texture* fromPremultiplied(int width, int height, std::vector<std::uint8_t> rgba, Size points = {});
    ~Texture() override;
    Size size() const;  // points
    int pixelWidth() const { return width_; }
    int pixelHeight() const { return height_; }
    const std::string& path() const { return path_; }  // by which it was loaded; empty when it was made
    Image* toImage() const;                            // upright; null when it can't be read back

private:
    friend class Canvas;
    friend class Renderer;
    friend class Textures;
    Texture() = default;
    void change() { version_ = ++versions; }
    unsigned uploaded();  // its name on the graphics card, after sending what is pending
    void send(const void* pixels);
    static void readAndSend(const std::vector<Texture*>& unread);
    bool isUnread() const { return !glName_ && !unread_.empty(); }
    void setFilters() const;
    std::vector<std::uint8_t> readLate() const;
    std::string path_;
    std::string unread_;  // the file whose pixels are read when they are first needed
    int width_ = 0, height_ = 0;
    Size points_;  // empty: pixels / content scale
    bool bottomUp_ = false;
    bool shrinks_ = false, hasSmallCopies_ = false;  // drawn much smaller than it is, which needs smaller copies
    std::vector<std::uint8_t> pending_;              // not sent yet; empty: transparent
    unsigned glName_ = 0;
    static inline std::uint64_t versions = 0;
    std::uint64_t version_ = ++versions;  // no two pictures ever have the same
};

// By path. Textures in use outlive their entry; those that nobody shows give way, the stalest first.
class Textures {
public:
    Texture* get(std::string_view path);  // null when the file is missing or broken
    void preload(std::string_view path);  // in the background
    void cancelPreloads();
    bool isLoaded(std::string_view path) const;
    void drop(std::string_view path);  // a rewritten file is read anew
    void dropAll();
    void dropStale();  // between two pages: of those that nobody shows, only the latest stay
    // A picture's size in points without a sprite; (0, 0) when missing.
    Size sizeOf(std::string_view path);
    void preloadNothing();  // for tests that seldom draw: `preload` only measures

private:
    friend Textures& textures();
    Textures();
    ~Textures();
    struct State;
    State* state_;
};
Textures& textures();

}  // namespace engine
