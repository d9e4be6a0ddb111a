/*
 * Gathers quads with placed corners and draws them in batches. `quads` appends to one list of
 * corners and extends the last batch, or starts another when look, layer or clip differ. `flush`
 * sorts the batches by layer, drops those beside the visible area, uploads the corners and changes
 * GL state only where neighbouring batches differ. `fingerprint` reads the same batches without
 * drawing, so it must be asked before `flush`, which empties them.
 */
#include "engine/renderer.h"

#include "engine/coming_pictures.h"
#include "engine/window.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <bit>
#include <functional>
#include <limits>
#include <numeric>
#include <string_view>

namespace engine {

namespace {

// A quarter of the largest float, so that the doubled width and the far edge stay finite.
constexpr float Far = std::numeric_limits<float>::max() / 4;
constexpr Rect Everywhere{-Far, -Far, 2 * Far, 2 * Far};

// Rectangles that don't meet give a width or height of zero, not a negative one, which glScissor
// would refuse: 0 to 10 and 20 to 30 give x = 20, width 0.
Rect intersection(const Rect& a, const Rect& b) {
    float x = std::max(a.minX(), b.minX()), y = std::max(a.minY(), b.minY());
    return {x, y, std::max(0.f, std::min(a.maxX(), b.maxX()) - x), std::max(0.f, std::min(a.maxY(), b.maxY()) - y)};
}

// True only when all corners are beyond the same edge. A batch with one quad off to the left and
// another off to the right is therefore kept, and one without corners counts as beside.
bool liesBeside(std::span<const Vertex> corners, Size area) {
    const auto all = [&](auto isBeyond) { return std::ranges::all_of(corners, isBeyond, &Vertex::at); };
    return all([](Point at) { return at.x < 0; }) || all([&](Point at) { return at.x > area.width; }) ||
           all([](Point at) { return at.y < 0; }) || all([&](Point at) { return at.y > area.height; });
}

GLenum glFactor(BlendFactor factor) {
    // Indexed by the enumerator's value, so a change to the order in BlendFactor has to be made
    // here too.
    constexpr GLenum InOrder[] = {GL_ZERO,      GL_ONE,
                                  GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA,
                                  GL_DST_ALPHA, GL_ONE_MINUS_DST_ALPHA,
                                  GL_SRC_COLOR, GL_ONE_MINUS_SRC_COLOR,
                                  GL_DST_COLOR, GL_ONE_MINUS_DST_COLOR};
    return InOrder[int(factor)];
}

// With the 16-bit indices that every graphics card knows. What lies behind so many quads is drawn from a new start.
constexpr std::size_t IndexedQuads = 65536 / 4;

// What all flushes share on the graphics card.
struct Shared {
    Ref<Shader> plain =
        Shader::fromSource("void main() { gl_FragColor = v_color * texture2D(u_texture, v_texCoord); }");
    // Stands in where a batch has no texture: multiplying by one leaves the corner's colour as it
    // is, and the same shader serves both.
    Ref<Texture> white = Texture::fromPremultiplied(1, 1, {255, 255, 255, 255});
    GLuint vertices = 0, indices = 0;

    void bind() {
        // `vertices` alone tells whether both buffers exist. The `lose` callback resets just this
        // one, and the next call then makes both again and refills the indices.
        const bool isNew = !vertices;
        if (isNew) {
            glGenBuffers(1, &vertices);
            glGenBuffers(1, &indices);
            onGraphicsCard()[this] = {.lose = [this] { vertices = 0; }};
        }
        glBindBuffer(GL_ARRAY_BUFFER, vertices);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
        if (!isNew) return;
        // Two triangles a quad that share the edge between corners 1 and 2: the second quad gets
        // 4, 5, 6, 6, 5, 7. The last index is 65535, the most a GLushort holds.
        std::vector<GLushort> list;
        for (std::size_t corner = 0; corner < IndexedQuads * 4; corner += 4)
            for (std::size_t i : {0, 1, 2, 2, 1, 3}) list.push_back(GLushort(corner + i));
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(list.size() * sizeof(GLushort)), list.data(), GL_STATIC_DRAW);
    }
};

// From this quad on.
void readVertices(std::size_t quad) {
    const auto attribute = [quad](GLuint index, GLint parts, GLenum type, GLboolean normalized, std::size_t offset) {
        glEnableVertexAttribArray(index);
        glVertexAttribPointer(index, parts, type, normalized, sizeof(Vertex),
                              reinterpret_cast<void*>(quad * 4 * sizeof(Vertex) + offset));
    };
    // Locations 0, 1 and 2 are the ones that Shader::program binds to its attribute names; the two
    // places must agree.
    attribute(0, 2, GL_FLOAT, GL_FALSE, offsetof(Vertex, at));
    attribute(1, 2, GL_FLOAT, GL_FALSE, offsetof(Vertex, texel));
    attribute(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, offsetof(Vertex, color));
}

Shared& shared() {
    static Shared* instance = new Shared;  // lives as long as the program
    return *instance;
}

}  // namespace

// The pointer holds only until the next call, because growing the list may move it. Only the last
// batch is ever extended: joining an earlier one would draw the quad beneath things drawn since.
Vertex* Renderer::quads(const Look& look, std::size_t count) {
    std::size_t first = vertices_.size() / 4;
    const Rect& clip = clips_.empty() ? Everywhere : clips_.back();
    if (!batches_.empty() && batches_.back().look == look && batches_.back().layer == layer_ &&
        batches_.back().clip == clip)
        batches_.back().count += count;
    else
        batches_.push_back({look, look.texture, look.shader, clip, layer_, first, count});
    vertices_.resize(vertices_.size() + count * 4);
    return vertices_.data() + first * 4;
}

void Renderer::quad(const Look& look, const Transform& toWorld, const Rect& area, const Rect& texels, Color4 ink) {
    Vertex* corner = quads(look);
    // Texels count from the top row and points from the bottom, so the lower corners take the
    // texels' maxY.
    corner[0] = {toWorld({area.minX(), area.minY()}), {texels.minX(), texels.maxY()}, ink};
    corner[1] = {toWorld({area.maxX(), area.minY()}), {texels.maxX(), texels.maxY()}, ink};
    corner[2] = {toWorld({area.minX(), area.maxY()}), {texels.minX(), texels.minY()}, ink};
    corner[3] = {toWorld({area.maxX(), area.maxY()}), {texels.maxX(), texels.minY()}, ink};
    if (look.texture && !look.texture->shrinks_) {
        // Compares squares to spare the roots; the 2 sets the limit at a factor of about 1.41. A
        // side of 100 texels on 70 pixels counts as much smaller (9800 < 10000), on 71 it doesn't
        // (10082).
        auto isMuchSmaller = [&](Point side, float pixels) {
            return (side.x * side.x + side.y * side.y) * density_ * density_ * 2 < pixels * pixels;
        };
        look.texture->shrinks_ =
            isMuchSmaller(corner[1].at - corner[0].at, texels.width * float(look.texture->width_)) ||
            isMuchSmaller(corner[2].at - corner[0].at, texels.height * float(look.texture->height_));
        if (look.texture->shrinks_) look.texture->change();
    }
    if (!around_) return;
    // Two more quads follow in the same batch, with all corners in one point so that they cover
    // nothing as they are. The offset of `corner` must be taken before they are added, since that
    // may move the list.
    if (const Rect box = boxOf(corner, 4); around_->isLandscape(box)) {
        around_->addLandscape(box, std::size_t(corner - vertices_.data()));
        std::ranges::fill_n(quads(look, 2), 8, Vertex{box.origin(), {}, {}});
    }
}

void Renderer::fill(const Transform& toWorld, const Rect& area, Color3 color, int opacity) {
    if (opacity > 0) quad({}, toWorld, area, {}, premultiplied({color, opacity}));
}

void Renderer::finishPage() {
    // Needs a `beginPage` before it: `around_` isn't checked here.
    around_->finish(vertices_);
    around_.reset();
}

void Renderer::pushClip(const Rect& world) {
    // Each entry is already cut by the one below it, so the top of the stack is all that `quads`
    // has to look at.
    clips_.push_back(clips_.empty() ? world : intersection(world, clips_.back()));
    if (around_) clips_.back() = around_->widened(clips_.back());
}

void Renderer::popClip() {
    clips_.pop_back();
}

void Renderer::flush(Size size, int pixelWidth, int pixelHeight) {
    if (batches_.empty()) return;
    // Stable, to keep the order of drawing within a layer. Only batches move; the corners stay
    // where `first` finds them.
    std::stable_sort(batches_.begin(), batches_.end(),
                     [](const Batch& a, const Batch& b) { return a.layer < b.layer; });

    // What waits beside the screen needn't have its picture read yet.
    std::erase_if(batches_, [&](const Batch& batch) { return liesBeside(cornersOf(batch), size); });
    std::vector<Texture*> unread;
    for (const Batch& batch : batches_) {
        if (!batch.texture || !batch.texture->isUnread() || std::ranges::count(unread, batch.texture.get())) continue;
        unread.push_back(batch.texture);
        hurryPicture(batch.texture->unread_);
    }
    Texture::readAndSend(unread);

    Shared& common = shared();
    common.bind();
    // Corners of dropped batches go along, since `first` counts from the start of the whole list.
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices_.size() * sizeof(Vertex)), vertices_.data(), GL_STREAM_DRAW);
    std::size_t start = 0;
    readVertices(start);

    glViewport(0, 0, pixelWidth, pixelHeight);
    glEnable(GL_BLEND);
    GLuint program = 0, texture = 0;
    // Matches the scissor test being off, as the end of each flush leaves it. An empty `blend`
    // makes the first batch set its own.
    const Rect* clip = &Everywhere;
    std::optional<Blend> blend;
    float scaleX = float(pixelWidth) / size.width, scaleY = float(pixelHeight) / size.height;
    for (const Batch& batch : batches_) {
        GLuint wanted = batch.shader ? batch.shader->program() : 0;
        // A shader that is broken gives 0 and is replaced by the plain one, so its quads still
        // appear.
        if (!wanted) wanted = common.plain->program();
        if (wanted != program) {
            program = wanted;
            glUseProgram(program);
            // The vertex shader takes 1 off after scaling: on 800 points, x = 600 gives 1.5 and
            // ends at 0.5, within GL's -1 to 1.
            glUniform2f(glGetUniformLocation(program, "u_scale"), 2 / size.width, 2 / size.height);
        }
        wanted = (batch.texture ? batch.texture : common.white)->uploaded();
        if (wanted != texture) glBindTexture(GL_TEXTURE_2D, texture = wanted);
        if (blend != batch.look.blend) {
            blend = batch.look.blend;
            // Colours are already multiplied by their alpha; doing it again would darken
            // translucent edges.
            BlendFactor source = blend->source == BlendFactor::SourceAlpha ? BlendFactor::One : blend->source;
            glBlendFunc(glFactor(source), glFactor(blend->destination));
        }
        if (!(*clip == batch.clip)) {
            clip = &batch.clip;
            if (*clip == Everywhere) {
                glDisable(GL_SCISSOR_TEST);
            } else {
                // Rounds edges rather than sizes, so clips that touch in points touch in pixels:
                // at a scale of 1.5, an edge at 5 becomes 8 for both neighbours.
                auto pixel = [](float at, float scale, int end) {
                    return int(std::lround(std::clamp(at * scale, 0.f, float(end))));
                };
                int left = pixel(clip->minX(), scaleX, pixelWidth), right = pixel(clip->maxX(), scaleX, pixelWidth);
                int bottom = pixel(clip->minY(), scaleY, pixelHeight), top = pixel(clip->maxY(), scaleY, pixelHeight);
                glEnable(GL_SCISSOR_TEST);
                glScissor(left, bottom, right - left, top - bottom);
            }
        }
        // Splits a batch where the indices run out. With first = 16380 and count = 10, four quads
        // are drawn up to 16384, then the attributes are moved there and six more follow from
        // index 0.
        for (std::size_t quad = batch.first, end = quad + batch.count, next; quad < end; quad = next) {
            const std::size_t ahead = quad % IndexedQuads;
            next = std::min(end, quad - ahead + IndexedQuads);
            if (quad - ahead != start) readVertices(start = quad - ahead);
            glDrawElements(GL_TRIANGLES, GLsizei((next - quad) * 6), GL_UNSIGNED_SHORT,
                           reinterpret_cast<void*>(ahead * 6 * sizeof(GLushort)));
        }
    }
    glDisable(GL_SCISSOR_TEST);
    forget();
}

std::size_t Renderer::fingerprint(Size size) const {
    std::size_t print = 0;
    const auto add = [&print](const auto* first, std::size_t count) {
        const std::string_view bytes(reinterpret_cast<const char*>(first), count * sizeof *first);
        // Rotating and multiplying between the parts makes their order count, not just their
        // content.
        print = (std::rotl(print, 5) ^ std::hash<std::string_view>()(bytes)) * 0x9E3779B97F4A7C15;
    };
    add(&size, 1);
    for (const Batch& batch : batches_) {
        const std::span corners = cornersOf(batch);
        if (liesBeside(corners, size)) continue;
        add(corners.data(), corners.size());
        add(&batch.look, 1);
        add(&batch.clip, 1);
        add(&batch.layer, 1);
        // The look holds only the texture's address, which stays the same when its version
        // changes.
        if (batch.texture) add(&batch.texture->version_, 1);
    }
    return print;
}

// Letting the batches go also releases their hold on textures and shaders. Clips and the layer
// stay as they are.
void Renderer::forget() {
    vertices_.clear();
    batches_.clear();
}

}  // namespace engine
