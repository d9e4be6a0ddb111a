/*
 * Turns picture files and raw pixels into textures on the graphics card, and keeps those that came
 * from files in a cache by path. For a shipped picture `Textures::get` reads just the claimed size
 * and notes the file in `unread_`. Its pixels come later, either from `readAndSend` or from the
 * preload thread through `bring`. `send` creates the texture and registers what to do when the
 * graphics card loses it. Decoding and premultiplying may run on other threads, but graphics calls
 * and changes to the cache's entries don't: the preload thread hands its results over with
 * `stage().post`.
 */
#include "engine/texture.h"

#include "engine/canvas.h"
#include "engine/coming_pictures.h"
#include "engine/files.h"
#include "engine/memory.h"
#include "engine/png_file.h"
#include "engine/stage.h"
#include "engine/system.h"
#include "engine/window.h"

#include <GLES2/gl2.h>
#include <SDL_image.h>
#include <png.h>

#include <atomic>
#include <cstring>
#include <deque>
#include <fstream>
#include <future>
#include <memory>
#include <span>
#include <unordered_map>

namespace engine {

namespace {

using namespace std::chrono_literals;

// The default, no size and no bytes, stands for failure: `fromPixels` turns it into null and `get`
// into a log line.
struct Pixels {
    int width = 0, height = 0;
    std::vector<std::uint8_t> rgba;  // straight alpha, top row first
};

using Surface = std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)>;

// Width and height that a JPEG file claims. They stand in one of its first segments, which begin with a mark, their
// kind and their length.
std::optional<PixelSize> claimedSizeOfJpeg(std::ifstream& in) {
    // Two bytes, the high one first: 0x01 0x2C is 300.
    const auto number = [](const unsigned char* bytes) { return bytes[0] << 8 | bytes[1]; };
    unsigned char start[9];
    // The caller has already read 24 bytes, so this goes back to just behind the FF D8 that opens
    // the file.
    in.seekg(2);
    while (in.read(reinterpret_cast<char*>(start), sizeof start)) {
        const int kind = start[1];
        // These kinds hold the frame's size, the height before the width. The three left out lie
        // in the same range but hold other things.
        if (kind >= 0xC0 && kind <= 0xCF && kind != 0xC4 && kind != 0xC8 && kind != 0xCC)
            return std::pair(number(start + 7), number(start + 5));
        // The stated length counts its own two bytes but not the mark and the kind. A length of 16
        // makes a segment of 18, and as nine bytes of it are read, the next step is nine ahead.
        // After a repeated mark the step is eight back, one byte on from where this round began.
        const int length = kind == 0xFF ? 1 : 2 + number(start + 2);  // a mark may be repeated
        in.seekg(length - int(sizeof start), std::ios::cur);
    }
    return std::nullopt;
}

// Width and height that the first bytes of a PNG, QOI or JPEG file claim, as nearly all pictures are.
std::optional<PixelSize> claimedSize(const std::string& file) {
    // An answer from here saves opening the file.
    if (const auto coming = sizeOfComingPicture(file)) return coming;
    unsigned char head[24];
    std::ifstream in(file, std::ios::binary);
    // A file shorter than 24 bytes has no claimed size, which isn't yet a failure: `load` still
    // tries to decode it.
    if (!in.read(reinterpret_cast<char*>(head), sizeof head)) return std::nullopt;
    if (head[0] == 0xFF && head[1] == 0xD8) return claimedSizeOfJpeg(in);
    bool png = png_sig_cmp(head, 0, 8) == 0;
    if (!png && std::memcmp(head, "qoif", 4) != 0) return std::nullopt;
    // In a PNG the size follows the signature of 8 bytes and the first chunk's length and kind, 4
    // each. In a QOI it follows the four letters. Both store the high byte first, so one reader
    // serves both.
    const unsigned char* size = head + (png ? 16 : 4);
    return std::pair(int(png_get_uint_32(size)), int(png_get_uint_32(size + 4)));
}

// Null means either that no size was found or that `canBePicture` refused it. `load` asks
// `claimedSize` too, to tell the two apart.
std::optional<PixelSize> readSize(const std::string& file) {
    const auto size = claimedSize(file);
    return size && canBePicture(size->first, size->second) ? size : std::nullopt;
}

// As `Pixels` has them; null when unreadable. Also used off the main thread.
Surface load(const std::string& file) {
    // This has to come before the file is opened below.
    awaitPicture(file);
    Surface loaded(nullptr, SDL_FreeSurface);
    // Gives `readPng` the surface's own memory, so that the pixels needn't be copied afterwards.
    const auto room = [&loaded](int width, int height) {
        loaded.reset(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32));
        return loaded ? static_cast<std::uint8_t*>(loaded->pixels) : nullptr;
    };
    if (readPng(file, room)) return loaded;
    // A file whose claimed size is refused isn't decoded at all, while one that claims none, being
    // of another kind, is left to SDL_image. The reset also frees what a failed `readPng` may have
    // left.
    loaded.reset(claimedSize(file) && !readSize(file) ? nullptr : IMG_Load(file.c_str()));
    // `bytesOf` relies on this order of bytes and on rows without gaps. The old surface is freed
    // after the new one is made, and a failed conversion leaves null.
    if (loaded && (loaded->format->format != SDL_PIXELFORMAT_RGBA32 || loaded->pitch != loaded->w * 4))
        loaded.reset(SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_RGBA32, 0));
    return loaded;
}

// A view into the surface, which must outlive it. It treats the rows as one block, so it suits
// just the surfaces that `load` has checked.
std::span<std::uint8_t> bytesOf(const Surface& surface) {
    return {static_cast<std::uint8_t*>(surface->pixels), std::size_t(surface->w) * surface->h * 4};
}

// No pixels at all: unreadable.
Pixels decode(const std::string& file) {
    const Surface loaded = load(file);
    if (!loaded) return {};
    const std::span rgba = bytesOf(loaded);
    return {loaded->w, loaded->h, {rgba.begin(), rgba.end()}};
}

// Opaque pixels are the same in both forms.
void convert(std::span<std::uint8_t> rgba, auto form) {
    // Steps by whole pixels, so the length must be a multiple of four. Alpha itself stays as it
    // is.
    for (auto p = rgba.begin(); p != rgba.end(); p += 4) {
        if (p[3] == 255) continue;
        Color4 c = form(Color4{p[0], p[1], p[2], p[3]});
        p[0] = c.r;
        p[1] = c.g;
        p[2] = c.b;
    }
}

// Must be applied once: 200 at alpha 128 becomes about 100, and a second pass would make it about
// 50.
void premultiply(std::span<std::uint8_t> rgba) {
    convert(rgba, [](Color4 c) { return premultiplied(c); });
}

// Smaller copies of a picture whose sides aren't powers of two.
bool canShrink() {
    // Asked once and remembered, so the first call needs a current graphics context.
    static bool can = std::strstr(reinterpret_cast<const char*>(glGetString(GL_EXTENSIONS)), "GL_OES_texture_npot");
    return can;
}

// Strip by strip: fresh room for a whole screen of nothing would cost more than all the rest of a new canvas.
void clearBoundTexture(int width, int height) {
    // One buffer of zeros serves each strip. A height of 100 takes strips at 0, 32 and 64, then
    // one of 4 rows at 96.
    constexpr int Strip = 32;
    const std::vector<std::uint8_t> nothing(std::size_t(width) * Strip * 4);
    for (int y = 0; y < height; y += Strip)
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, y, width, std::min(Strip, height - y), GL_RGBA, GL_UNSIGNED_BYTE,
                        nothing.data());
}

// What was drawn onto a texture is nowhere but on the graphics card.
std::vector<std::uint8_t> readBack(GLuint texture, int width, int height) {
    // Pixels can be read from a framebuffer but not from a texture, so the texture is attached to
    // a passing one. The framebuffer bound before is put back, or later drawing would go astray.
    // Rows come in the order they have in the texture, so those of a canvas start at the bottom.
    std::vector<std::uint8_t> rgba(std::size_t(width) * height * 4);
    GLint before;
    GLuint reader;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    glGenFramebuffers(1, &reader);
    glBindFramebuffer(GL_FRAMEBUFFER, reader);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, rgba.data());
    glBindFramebuffer(GL_FRAMEBUFFER, GLuint(before));
    glDeleteFramebuffers(1, &reader);
    return rgba;
}

}  // namespace

// --- Image

Image* Image::create(int width, int height) {
    if (width <= 0 || height <= 0) return nullptr;
    return fromPixels(width, height, std::vector<std::uint8_t>(std::size_t(width) * height * 4));
}

Image* Image::fromFile(std::string_view path) {
    Pixels pixels = decode(files().openable(path));
    return fromPixels(pixels.width, pixels.height, std::move(pixels.rgba));
}

// The check on the number of bytes is what lets `pixel` and `save` reach the last row without
// checks of their own.
Image* Image::fromPixels(int width, int height, std::vector<std::uint8_t> rgba) {
    if (width <= 0 || height <= 0 || rgba.size() != std::size_t(width) * height * 4) return nullptr;
    return makeWith(new (std::nothrow) Image, [&](Image& image) {
        image.width_ = width;
        image.height_ = height;
        image.pixels_ = std::move(rgba);
        return true;
    });
}

// 200 pixels at a content scale of 2 are 100 points.
Size Image::size() const {
    return Size{float(width_), float(height_)} / stage().contentScale();
}

// Encodes in memory first, so a picture that can't be encoded leaves the old file untouched.
bool Image::save(const std::string& file) const {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width = png_uint_32(width_);
    png.height = png_uint_32(height_);
    png.format = PNG_FORMAT_RGBA;
    // An upper limit. The call below replaces it with the bytes really used, to which `content` is
    // then cut.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
    std::string content(size, '\0');
    if (!png_image_write_to_memory(&png, content.data(), &size, 0, data(), 0, nullptr)) {
        log("picture not encoded: " + file + ": " + png.message);
        return false;
    }
    content.resize(size);
    if (!files().write(file, content)) return false;
    // The cache would go on serving the old picture. The entry is found by the same text, so a
    // picture cached under another spelling of the path stays.
    textures().drop(file);
    return true;
}

// --- Texture

Texture* Texture::fromImage(const Image* image) {
    if (!image) return nullptr;
    // A copy, as the image keeps its straight alpha.
    std::vector<std::uint8_t> rgba(image->data(), image->data() + std::size_t(image->width()) * image->height() * 4);
    premultiply(rgba);
    return fromPremultiplied(image->width(), image->height(), std::move(rgba));
}

// Doesn't compare the bytes with the size; `uploaded` fits them before sending. Empty bytes mean a
// transparent texture, or one still to be read when `unread_` gets set.
Texture* Texture::fromPremultiplied(int width, int height, std::vector<std::uint8_t> rgba, Size points) {
    return makeWith(new (std::nothrow) Texture, [&](Texture& texture) {
        texture.width_ = width;
        texture.height_ = height;
        texture.points_ = points;
        texture.pending_ = std::move(rgba);
        return true;
    });
}

// The registered calls hold `this`, so they must go before the object does. Without a graphics
// context there is no name left to delete.
Texture::~Texture() {
    if (!glName_) return;
    onGraphicsCard().erase(this);
    if (hasGraphics()) glDeleteTextures(1, &glName_);
}

Size Texture::size() const {
    return points_ == Size{} ? Size{float(width_), float(height_)} / stage().contentScale() : points_;
}

void Texture::setFilters() const {
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    // A filter that wants smaller copies makes a texture without them unusable. So this follows
    // the flag, works on the bound texture and has to run again once the copies exist.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, hasSmallCopies_ ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
}

// For `toImage` alone: `unread_` stays set, so drawing later reads the file again. An unreadable
// file gives no bytes, which `toImage` fills up to a transparent picture.
std::vector<std::uint8_t> Texture::readLate() const {
    Pixels pixels = decode(unread_);
    premultiply(pixels.rgba);
    return std::move(pixels.rgba);
}

// Without pixels it is transparent.
void Texture::send(const void* pixels) {
    // Both callers come here with `glName_` at 0; a name already there would be overwritten and
    // never deleted.
    glGenTextures(1, &glName_);
    glBindTexture(GL_TEXTURE_2D, glName_);
    setFilters();
    // OpenGL ES 2 needs this for sides that aren't powers of two.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width_, height_, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    // Without pixels the new texture's content is undefined.
    if (!pixels) clearBoundTexture(width_, height_);
    // After `lose` the next `uploaded` sends again, from the file or from `pending_`. The name
    // isn't deleted, as it went with the context. `keep` has to run while the context still lives:
    // what was drawn onto a canvas isn't in `pending_` until it is read back.
    onGraphicsCard()[this] = {.lose =
                                  [this] {
                                      glName_ = 0;
                                      hasSmallCopies_ = false;
                                      if (!path_.empty()) unread_ = files().openable(path_);
                                  },
                              .keep =
                                  [this] {
                                      if (bottomUp_) pending_ = readBack(glName_, width_, height_);
                                  }};
}

// Within the frame that first shows them. So a page pays only for what it shows, a film pays frame by frame, and the
// pixels move into the room that the page before has left. The other cores read a few pictures ahead.
void Texture::readAndSend(const std::vector<Texture*>& unread) {
    constexpr std::size_t Ahead = 4;
    // Decoding and premultiplying both happen here, so that only `send` is left for the thread
    // with the graphics context.
    const auto read = [](const std::string& file) {
        Surface picture = load(file);
        if (picture) premultiply(bytesOf(picture));
        return picture;
    };
    // In the order of `unread`, so that the front always belongs to the texture whose turn it is.
    std::deque<std::future<Surface>> coming;
    auto next = unread.begin();
    // `std::async` copies the file name, so the other thread doesn't touch the texture.
    const auto begin = [&](std::launch how) { coming.push_back(std::async(how, read, (*next++)->unread_)); };
    // A single picture isn't worth a thread: deferred, it is read by this one in `get` below.
    const auto aside = unread.size() > 1 ? std::launch::async | std::launch::deferred : std::launch::deferred;
    for (Texture* texture : unread) {
        while (next != unread.end() && coming.size() < Ahead) begin(aside);
        // Rather than wait for the others, this thread reads along.
        while (next != unread.end() && coming.front().wait_for(0s) == std::future_status::timeout) {
            begin(std::launch::deferred);
            // Waiting for a deferred task runs it here and now. The front is then looked at again,
            // and the loop ends as soon as it is ready.
            coming.back().wait();
        }
        const Surface picture = coming.front().get();
        coming.pop_front();
        // The texture got its size from what the file claimed. Sending fewer pixels than that
        // would read past the end of the picture.
        const bool isRead = picture && picture->w == texture->width_ && picture->h == texture->height_;
        // A failed picture is sent too, as a transparent one. Without a name it would stay unread,
        // and be read again at each drawing.
        texture->send(isRead ? picture->pixels : nullptr);
        if (isRead) continue;
        log("no picture: " + texture->path_);
        textures().drop(texture->path_);  // the next page tries again
    }
}

// Must run with a graphics context. What is unread goes first and gets its name there, which skips
// the sending of `pending_`. Smaller copies come last, as they are made from what was sent.
unsigned Texture::uploaded() {
    if (isUnread()) readAndSend({this});
    if (!glName_) {
        // The graphics card reads the full width and height, so missing bytes are filled with
        // transparent ones.
        if (!pending_.empty()) pending_.resize(std::size_t(width_) * height_ * 4);
        send(pending_.empty() ? nullptr : pending_.data());
        // A file can be read again. What was made stays in memory, in case the graphics card loses it.
        if (!path_.empty()) pending_ = std::vector<std::uint8_t>();  // with its room, which emptying would keep
    }
    // A canvas would need new copies after each stroke, and shows at its own size anyway.
    if (shrinks_ && !hasSmallCopies_ && !bottomUp_ && canShrink()) {
        // Set before `setFilters`, which looks at it. The texture is bound anew because it may
        // have been sent long before.
        hasSmallCopies_ = true;
        glBindTexture(GL_TEXTURE_2D, glName_);
        glGenerateMipmap(GL_TEXTURE_2D);
        setFilters();
    }
    return glName_;
}

Image* Texture::toImage() const {
    // The pixels come from the file, from `pending_` or, once sent, from the graphics card, where
    // a canvas has its latest strokes. The resize makes an empty buffer a transparent picture.
    std::vector<std::uint8_t> rgba = isUnread() ? readLate() : pending_;
    rgba.resize(std::size_t(width_) * height_ * 4);
    if (glName_) {
        if (!hasGraphics()) return nullptr;
        rgba = readBack(glName_, width_, height_);
    }
    convert(rgba, [](Color4 c) { return straight(c); });
    if (bottomUp_) {
        // Rows are swapped from both ends towards the middle: of five, 0 with 4 and 1 with 3,
        // while row 2 stays.
        std::size_t row = std::size_t(width_) * 4;
        for (int top = 0, bottom = height_ - 1; top < bottom; ++top, --bottom)
            std::swap_ranges(rgba.begin() + top * row, rgba.begin() + (top + 1) * row, rgba.begin() + bottom * row);
    }
    return Image::fromPixels(width_, height_, std::move(rgba));
}

// --- Textures

struct Textures::State {
    // The size is there even without a texture, so `sizeOf` needn't open the file twice.
    struct Entry {
        Ref<Texture> texture;  // null: only measured so far
        int width = 0, height = 0;
        std::uint64_t lastUse = 0;
    };
    // For pictures that nobody shows. While a page is open they may be its next frames: some thirty as large as
    // the screen. Between pages, enough for the way back.
    static constexpr std::size_t PageBudget = 160u << 20, StaleBudget = 32u << 20;

    std::unordered_map<std::string, Entry> entries;
    // Changes along with each entry in `erase`, `keep` and `dropAll`. A texture still unread
    // counts in full, though its pixels aren't in memory yet.
    std::size_t bytes = 0;  // of the textures in `entries`
    // A counter in place of a clock: the higher an entry's `lastUse`, the later it was asked for.
    std::uint64_t uses = 0;
    bool preloadsNothing = false;

    std::vector<std::string> wanted;  // preloads that haven't begun
    // Comes from `std::async`, so replacing or destroying it waits for the thread to end.
    std::future<void> loading;
    std::atomic<bool> isLoading = false, cancelled = false;

    static std::size_t bytesOf(const Entry& entry) {
        return entry.texture ? std::size_t(entry.width) * entry.height * 4 : 0;
    }

    void erase(std::unordered_map<std::string, Entry>::iterator entry) {
        bytes -= bytesOf(entry->second);
        entries.erase(entry);
    }

    // Replaces what stood under the path, taking its bytes off first; an entry that was just
    // measured takes off 0. The new one has the highest `lastUse`, so the tidying below can drop
    // it only if it exceeds the whole budget alone.
    Texture* keep(const std::string& path, Pixels pixels) {
        Texture* texture = Texture::fromPremultiplied(pixels.width, pixels.height, std::move(pixels.rgba));
        texture->path_ = path;
        Entry& entry = entries[path];
        bytes -= bytesOf(entry);
        entry = {texture, pixels.width, pixels.height, ++uses};
        bytes += bytesOf(entry);
        dropUnusedBeyond(PageBudget);
        return texture;
    }

    // Unused are those to which the cache holds the one reference. They are summed up from the
    // latest: with a budget of 32 MB and pictures of 20, 10 and 8, the sums are 20, 30 and 38, so
    // the third goes. The sum isn't lowered again, so whatever is staler goes too.
    void dropUnusedBeyond(std::size_t budget) {
        if (bytes <= budget) return;
        std::vector<decltype(entries)::iterator> unused;
        for (auto entry = entries.begin(); entry != entries.end(); ++entry)
            if (entry->second.texture && entry->second.texture->references() == 1) unused.push_back(entry);
        std::ranges::sort(unused, std::greater(), [](auto entry) { return entry->second.lastUse; });
        std::size_t latest = 0;
        for (auto entry : unused) {
            latest += bytesOf(entry->second);
            // Erasing from an unordered map leaves the other collected iterators valid.
            if (latest > budget) erase(entry);
        }
    }

    // An unread texture doesn't count as loaded, or `preload` would never fetch its pixels.
    bool has(const std::string& path) const {
        auto entry = entries.find(path);
        return entry != entries.end() && entry->second.texture &&
               (preloadsNothing || !entry->second.texture->isUnread());
    }

    // A sprite that was made meanwhile may already wait for the pixels.
    void bring(const std::string& path, Pixels pixels) {
        const auto entry = entries.find(path);
        Texture* waiting = entry == entries.end() ? nullptr : entry->second.texture.get();
        if (!waiting) {
            keep(path, std::move(pixels));
        } else if (waiting->isUnread() && waiting->width_ == pixels.width && waiting->height_ == pixels.height) {
            // Clearing `unread_` makes `uploaded` send these pixels instead of reading the file.
            // Pixels of another size, or for a texture that no longer waits, are thrown away.
            waiting->pending_ = std::move(pixels.rgba);
            waiting->unread_.clear();
        }
    }

    // One thread at a time. It takes the whole list with it, and paths that come meanwhile gather
    // in the emptied `wanted` until its last post calls this again.
    void loadWanted() {
        if (wanted.empty() || isLoading) return;
        isLoading = true;
        cancelled = false;
        loading = std::async(std::launch::async, [this, paths = std::exchange(wanted, {})] {
            for (const std::string& path : paths) {
                if (cancelled) break;
                // Shared, so that copying the posted call doesn't copy the pixels.
                auto pixels = std::make_shared<Pixels>(decode(files().openable(path)));
                premultiply(pixels->rgba);
                stage().post([this, path, pixels] {
                    // Asked again, as the preloads may have been cancelled while this waited its
                    // turn.
                    if (!cancelled && !pixels->rgba.empty()) bring(path, std::move(*pixels));
                });
            }
            // Has to come before the post: `loadWanted` would otherwise see a thread at work and
            // leave the waiting paths alone.
            isLoading = false;
            stage().post([this] { loadWanted(); });
        });
    }
};

Textures& textures() {
    static Textures instance;
    return instance;
}

Textures::Textures() : state_(new State) {
    stage();  // outlives the cache, whose loading thread posts to it
    files();
    IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG | IMG_INIT_WEBP);  // the loaders, before two threads want them at once
}
// The flag ends the loop after the picture in hand, and destroying the state then waits for the
// thread.
Textures::~Textures() {
    state_->cancelled = true;
    delete state_;
}

// Finds the texture in the cache, or makes one that reads its file later, or decodes at once. The
// last is for files the app has written and for kinds whose size `claimedSize` can't tell. An
// entry that was just measured counts as not found. A failure isn't cached, so the next call tries
// again.
Texture* Textures::get(std::string_view path) {
    std::string key(path);
    if (auto entry = state_->entries.find(key); entry != state_->entries.end() && entry->second.texture) {
        entry->second.lastUse = ++state_->uses;
        return entry->second.texture;
    }
    const std::string file = files().openable(path);
    const bool isShipped = !path.starts_with('/');  // what the app has written may change before it is drawn
    if (const auto size = isShipped ? readSize(file) : std::nullopt) {
        Texture* texture = state_->keep(key, {size->first, size->second, {}});
        texture->unread_ = file;
        return texture;
    }
    Pixels pixels = decode(file);
    if (pixels.rgba.empty()) {
        log("no picture: " + key);
        return nullptr;
    }
    premultiply(pixels.rgba);
    return state_->keep(key, std::move(pixels));
}

void Textures::preloadNothing() {
    state_->preloadsNothing = true;
}

void Textures::preload(std::string_view path) {
    if (state_->preloadsNothing) get(path);
    // A path with an unread texture still goes on, since it is the pixels that are wanted.
    if (state_->preloadsNothing || isLoaded(path)) return;
    state_->wanted.emplace_back(path);
    state_->loadWanted();
}

// The thread finishes the picture it is decoding, but the result is dropped when its post finds
// the flag set. The next `loadWanted` that starts a thread lifts the flag.
void Textures::cancelPreloads() {
    state_->wanted.clear();
    state_->cancelled = true;
}

bool Textures::isLoaded(std::string_view path) const {
    return state_->has(std::string(path));
}

// Just the cache lets go: whoever holds the texture keeps the old pixels, while the next `get`
// makes a new one.
void Textures::drop(std::string_view path) {
    if (auto entry = state_->entries.find(std::string(path)); entry != state_->entries.end()) state_->erase(entry);
}

void Textures::dropAll() {
    state_->entries.clear();
    // Clearing the map goes past `erase`, which would have kept the sum right.
    state_->bytes = 0;
}

void Textures::dropStale() {
    constexpr double MegabytesAtEase = 330;
    state_->dropUnusedBeyond(State::StaleBudget);
    // Measured after the dropping, so that what was just freed can count.
    if (megabytesHeld() > MegabytesAtEase) giveBackSpareRoom();
}

// Asks the cached entry, then the head of the file, and decodes the whole picture only when
// neither gives a size.
Size Textures::sizeOf(std::string_view path) {
    std::string key(path);
    auto entry = state_->entries.find(key);
    if (entry == state_->entries.end()) {
        auto size = readSize(files().openable(path));
        if (!size) {
            Texture* texture = get(path);
            return texture ? texture->size() : Size{};
        }
        // Without a texture it adds nothing to `bytes`, and `get` will fill in the same entry.
        entry = state_->entries.emplace(key, State::Entry{nullptr, size->first, size->second, 0}).first;
    }
    return Size{float(entry->second.width), float(entry->second.height)} / stage().contentScale();
}

}  // namespace engine
