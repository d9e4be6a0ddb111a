// What a child waits for after a tap on the background of a picture to colour: the fill, the new texture,
// and its way to the graphics card.
#include "controls/interactive/ColorPicker.h"
#include "controls/interactive/SpriteFillUtils.h"
#include "desktop/Launch.h"

#include <benchmark/benchmark.h>

using namespace WhApp;

namespace {

void tapToNewTexture(benchmark::State& state, Color4 color) {
    constexpr int Width = 1366, Height = 768;
    stage().reset();
    if (!stage().openWindow({"", {Width, Height}, false})) return state.SkipWithError("no graphics");
    desktop::prepare();
    const Ref<Image> picture = Image::create(Width, Height);
    const Ref<RenderTarget> speck = RenderTarget::create(1, 1);  // a texture is sent when it is first drawn
    for (auto _ : state) {
        state.PauseTiming();
        drainReleasePool();
        std::fill_n(picture->data(), Width * Height * 4, std::uint8_t(255));
        state.ResumeTiming();

        SpriteFillUtils fill(picture);
        fill.floodFill({Width / 2, Height / 2}, color);
        speck->stamp(Sprite::create(Texture::fromImage(picture)));
        // Waits for the drawing, as the end of a frame does. Otherwise all textures pile up undrawn.
        if (speck->pixel(0, 0) == Color4(Color3::White)) state.SkipWithError("not drawn");
        if (fill.isWhite({0, 0}) || fill.isWhite({Width - 1, Height - 1})) state.SkipWithError("not filled");
    }
    state.SetLabel("target: at most 16 ms");
}
BENCHMARK_CAPTURE(tapToNewTexture, plain, Color4(Color3::Red))->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(tapToNewTexture, gold, ColorPicker::GoldTexture)->Unit(benchmark::kMillisecond);

}  // namespace
