// Images, textures, their cache and the sprites that show them.
#include "engine/canvas.h"
#include "tests/offscreen.h"

#include <SDL_image.h>
#include <libdeflate.h>
#include <png.h>

#include <filesystem>
#include <thread>

using namespace engine;

namespace {

constexpr Color4 Red{255, 0, 0, 255}, Green{0, 255, 0, 255}, Blue{0, 0, 255, 255}, Yellow{255, 255, 0, 255};

// Rows count from the top here, as in the image itself. The area has to lie inside the image,
// since no bounds are checked here.
void paint(Image* image, Rect area, Color4 color) {
    for (int y = int(area.minY()); y < int(area.maxY()); ++y)
        for (int x = int(area.minX()); x < int(area.maxX()); ++x) {
            auto* p = image->pixel(x, y);
            p[0] = color.r, p[1] = color.g, p[2] = color.b, p[3] = color.a;
        }
}

// Red and green above blue and yellow.
Image* quarters(int side = 40) {
    Image* image = Image::create(side, side);
    // An odd side leaves no gap: with 5 the half is 2.5, and the truncation in paint ends the
    // first part and starts the second at 2.
    float half = float(side) / 2;
    paint(image, {0, 0, half, half}, Red);
    paint(image, {half, 0, half, half}, Green);
    paint(image, {0, half, half, half}, Blue);
    paint(image, {half, half, half, half}, Yellow);
    return image;
}

// One path serves the tests, first as a file and then as a key in the texture cache, so both have
// to be cleared between tests.
struct Pictures : Offscreen {
    std::string file = files().writable() + "picture.png";
    // This body runs before Offscreen is taken down, so the cache is still there to drop from.
    ~Pictures() override {
        textures().drop(file);
        files().remove(file);
    }
    // The order is upper left, upper right, lower left, lower right, the same as in quarters, so
    // an upright picture reads Red, Green, Blue, Yellow. The distance has to stay below half the
    // sprite's size.
    std::vector<Color4> corners(Point center, float away) {
        Ref<Image> picture = stage().takePicture();
        return {pixel(picture, center + Point{-away, away}), pixel(picture, center + Point{away, away}),
                pixel(picture, center + Point{-away, -away}), pixel(picture, center + Point{away, -away})};
    }
    Sprite* show(Sprite* sprite, Point at = {100, 100}) {
        sprite->setPosition(at);
        scene->add(sprite);
        return sprite;
    }
};

}  // namespace

// --- images and the cache

TEST_F(Pictures, SavedImagesKeepEveryPixelAlsoUnderTransparentOnes) {
    Image* image = Image::create(16, 16);
    // A row has 64 bytes, so i / 64 is its number and shifts the pattern from row to row; swapped
    // rows would show.
    for (int i = 0; i < 16 * 16 * 4; ++i) image->data()[i] = std::uint8_t(i * 7 + i / 64);
    // These pixels can't be seen but have a colour, which a writer that tidies up transparent
    // pixels would lose.
    paint(image, {0, 0, 4, 4}, {10, 20, 30, 0});
    ASSERT_TRUE(image->save(file));
    Image* read = Image::fromFile(file);
    ASSERT_TRUE(read);
    EXPECT_EQ(read->width(), 16);
    EXPECT_TRUE(std::equal(image->data(), image->data() + 16 * 16 * 4, read->data()));
    EXPECT_FALSE(image->save("/no/such/folder/picture.png"));
}

TEST_F(Pictures, EveryKindOfPngIsReadExactlyAndADamagedOneNotAtAll) {
    constexpr int Side = 64;
    struct Kind {
        png_uint_32 format;
        int channels;
        bool isGrey, hasAlpha;
    };
    const Kind kinds[] = {{PNG_FORMAT_RGBA, 4, false, true},
                          {PNG_FORMAT_RGB, 3, false, false},
                          {PNG_FORMAT_GA, 2, true, true},
                          {PNG_FORMAT_GRAY, 1, true, false}};
    for (const Kind& kind : kinds) {
        // Noise, slopes and repeated rows: each way of packing a row is the best for some of them.
        std::vector<std::uint8_t> pixels(std::size_t(Side) * Side * kind.channels);
        for (int i = 0; i < int(pixels.size()); ++i) {
            const int x = i / kind.channels % Side, y = i / kind.channels / Side, channel = i % kind.channels;
            // The largest i is 16383, and its square still fits an int.
            const int looks[] = {i * i % 251, x * 4 + channel, x * x % 256, (x + y) * 2, x * y / 16 + channel * 50};
            // The height is cut into five bands: rows 0 to 12 get the noise, 13 to 25 the first
            // slope, and so on to 52 to 63.
            pixels[std::size_t(i)] = std::uint8_t(looks[y * 5 / Side]);
        }
        // Writing goes through libpng itself, so the reader is measured against a file that the
        // engine's own save had no part in.
        png_image png{.version = PNG_IMAGE_VERSION, .width = Side, .height = Side, .format = kind.format};
        ASSERT_TRUE(png_image_write_to_file(&png, file.c_str(), 0, pixels.data(), 0, nullptr));
        const Image* image = Image::fromFile(file);
        ASSERT_TRUE(image) << kind.channels;
        int wrong = 0;
        for (int i = 0; i < Side * Side; ++i) {
            // The image has four bytes a pixel whatever the file had. Grey is expected in all
            // three colours, alpha is the last channel of its kind, and a kind without alpha must
            // come out as 255.
            const std::uint8_t *is = image->data() + i * 4, *was = &pixels[std::size_t(i * kind.channels)];
            for (int c = 0; c < 3; ++c) wrong += is[c] != was[kind.isGrey ? 0 : c];
            wrong += is[3] != (kind.hasAlpha ? was[kind.channels - 1] : 255);
        }
        EXPECT_EQ(wrong, 0) << kind.channels;

        const std::string whole = files().text(file);
        // The header survives the cut and still promises 64 by 64, so the missing rows have to be
        // noticed while unpacking.
        files().write(file, whole.substr(0, whole.size() / 2));
        EXPECT_FALSE(Image::fromFile(file)) << kind.channels;
    }
}

TEST_F(Pictures, AFileThatClaimsAnImpossibleSizeIsNoPicture) {
    // Writes the same number twice in a row, highest byte first, over width and height. For
    // 1000000 and four bytes that is 00 0F 42 40, two times. The text is a copy, so each call
    // starts from the sound file.
    const auto claims = [this](std::string damaged, std::size_t at, int bytes, std::uint32_t side) {
        for (int i = 0; i < 2 * bytes; ++i) damaged[at + std::size_t(i)] = char(side >> 8 * (bytes - 1 - i % bytes));
        if (bytes == 4) {  // a PNG's header has a sum of its own
            // The sum covers 17 bytes: the four of the chunk's name and the 13 of its data. Left
            // as it was, it would get the file refused for the wrong reason, before the size
            // mattered.
            const std::uint32_t sum = libdeflate_crc32(0, &damaged[12], 17);
            for (int i = 0; i < 4; ++i) damaged[std::size_t(29 + i)] = char(sum >> (24 - 8 * i));
        }
        files().write(file, damaged);
        EXPECT_FALSE(Image::fromFile(file)) << side;
        EXPECT_FALSE(Sprite::create(file)) << side;
        EXPECT_EQ(textures().sizeOf(file), Size{}) << side;
    };
    ASSERT_TRUE(quarters()->save(file));
    const std::string png = files().text(file);
    // The first is above PNG's limit of 2 to the 31st minus 1, and zero isn't allowed either. A
    // million is allowed, but at four bytes a pixel it would take 4 TB.
    for (const std::uint32_t side : {0x80000001u, 1000000u, 0u}) claims(png, 16, 4, side);

    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> grey(
        SDL_CreateRGBSurfaceWithFormat(0, 40, 40, 24, SDL_PIXELFORMAT_RGB24), SDL_FreeSurface);
    ASSERT_EQ(IMG_SaveJPG(grey.get(), file.c_str(), 90), 0);
    // The name still ends in .png, so the content has to decide how the file is read. It also
    // shows that the JPEG was sound before the damage.
    EXPECT_EQ(textures().sizeOf(file), (Size{40, 40}));
    // Otherwise the cache might answer for the damaged file with what it knows of the sound one.
    textures().drop(file);
    const std::string jpeg = files().text(file);
    // After the two bytes of the marker come a length of two and a precision of one, so the height
    // starts at 5. At 20000 a side the picture would need 1.6 GB.
    claims(jpeg, jpeg.find("\xff\xc0") + 5, 2, 20000);
}

TEST_F(Pictures, UnreadableFilesAreNoPictures) {
    files().write(file, "not a picture");
    EXPECT_FALSE(Image::fromFile(file));
    EXPECT_FALSE(Image::fromFile("missing.png"));
    EXPECT_FALSE(textures().get(file));
    EXPECT_EQ(textures().sizeOf(file), Size{});
    EXPECT_FALSE(Sprite::create(file));
    Sprite* sprite = Sprite::create();
    // Failing here must leave an already made sprite usable and without a size.
    EXPECT_FALSE(sprite->initWithFile("missing.png"));
    EXPECT_EQ(sprite->contentSize(), Size{});
}

TEST_F(Pictures, AChangeOfPageLetsGoOfThePicturesThatNobodyShows) {
    constexpr int Count = 12;  // of 4 MB each
    auto frame = [](int number) { return files().writable() + "frame" + std::to_string(number) + ".png"; };
    Image::create(1024, 1024)->save(frame(0));
    // Copying the bytes spares packing the same large picture eleven more times.
    for (int number = 1; number < Count; ++number) files().write(frame(number), files().text(frame(0)));
    // This reference stands for someone who still shows the picture; the others are held by the
    // cache alone once the loop is over.
    const Ref<Texture> shown = textures().get(frame(0));
    for (int number = 1; number < Count; ++number) textures().get(frame(number));
    // A step without a change of page must let nothing go.
    stage().step();
    EXPECT_TRUE(textures().isLoaded(frame(1)));

    stage().replaceScene(Scene::create());
    stage().step();
    EXPECT_TRUE(textures().isLoaded(frame(0)));
    // Number 1 was fetched longest ago among those that nobody holds, and goes. The last one
    // stays, so the cache isn't simply emptied.
    EXPECT_FALSE(textures().isLoaded(frame(1)));
    EXPECT_TRUE(textures().isLoaded(frame(Count - 1)));
}

TEST_F(Pictures, TheCacheServesAPathUntilItsFileIsRewritten) {
    quarters()->save(file);
    Ref<Texture> first = textures().get(file);
    EXPECT_EQ(textures().get(file), first);
    EXPECT_EQ(textures().sizeOf(file), (Size{40, 40}));
    // Saving over the path has to make the cache forget both the size and the texture.
    Image::create(10, 30)->save(file);
    EXPECT_EQ(textures().sizeOf(file), (Size{10, 30}));
    EXPECT_EQ(textures().get(file)->size(), (Size{10, 30}));
    textures().dropAll();
    // Dropping takes the texture from the cache, not from its holders, and the old one keeps its
    // old size.
    EXPECT_EQ(first->size(), (Size{40, 40}));
}

TEST_F(Pictures, PreloadedPicturesArriveBetweenSteps) {
    quarters()->save(file);
    // A file that can't be found comes first, so that it would hold up the next one if failures
    // blocked the queue.
    textures().preload("missing.png");
    textures().preload(file);
    // Once the file has gone, only the preload can have brought the picture.
    for (int i = 0; i < 1000 && !textures().isLoaded(file); ++i) {
        // Loading goes on beside the steps, so the loop gives it time and then a step to hand over
        // the result. It gives up after 1000 rounds.
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        stage().step();
    }
    files().remove(file);
    ASSERT_TRUE(textures().get(file));
    EXPECT_EQ(textures().get(file)->size(), (Size{40, 40}));
}

// One that the app has written is read at once: it may change before it is drawn.
TEST_F(Pictures, AShippedPictureIsReadWhenItIsFirstDrawnOrByAPreload) {
    const std::string package = files().package();
    // With the package pointing at the writable folder, the bare name picture.png counts as
    // shipped although the test can still rewrite it.
    files().setPackage(files().writable());
    const auto rewritten = [&] {
        Image* image = Image::create(40, 40);
        paint(image, {0, 0, 40, 40}, Green);
        image->save(files().writable() + "green.png");
        files().write(file, files().text("green.png"));
    };
    for (const bool isPreloaded : {false, true}) {
        quarters()->save(file);
        Sprite* sprite = show(Sprite::create("picture.png"));
        // The size is known while the pixels are not yet loaded, so layout doesn't have to wait.
        EXPECT_EQ(sprite->contentSize(), (Size{40, 40}));
        EXPECT_FALSE(textures().isLoaded("picture.png"));
        if (isPreloaded) textures().preload("picture.png");
        for (int i = 0; isPreloaded && i < 1000 && !textures().isLoaded("picture.png"); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            stage().step();
        }
        rewritten();
        // The point lies in the upper left quarter, red in the first file. A preload has fixed
        // that picture; without one the file is read at this first drawing and is already green.
        EXPECT_EQ(shown({90, 110}), isPreloaded ? Red : Green);
        sprite->remove();
        // The second round uses the same name and must not find the first round's texture. The
        // fixture's own clean-up drops the full path, not this one.
        textures().drop("picture.png");
    }
    files().setPackage(package);
}

TEST_F(Pictures, APictureThatCantBeReadForAMomentIsThereOnTheNextPage) {
    const std::string package = files().package();
    files().setPackage(files().writable());
    quarters()->save(file);
    Sprite* sprite = show(Sprite::create("picture.png"));
    // Moved away after the sprite took its size but before the first drawing, which is when the
    // pixels are wanted.
    std::filesystem::rename(file, file + ".away");
    EXPECT_EQ(shown({90, 110}), Black);
    std::filesystem::rename(file + ".away", file);
    sprite->remove();
    // A new sprite by the same name has to try the file again instead of inheriting the failure.
    show(Sprite::create("picture.png"));
    EXPECT_EQ(shown({90, 110}), Red);
    textures().drop("picture.png");
    files().setPackage(package);
}

struct Sharp : Offscreen {
    Sharp() : Offscreen(2.5f) {}
};

TEST_F(Sharp, SizesInPointsFollowTheContentScale) {
    std::string file = files().writable() + "sharp.png";
    // Divided by the scale of 2.5, 100 by 50 pixels make 40 by 20 points.
    Image::create(100, 50)->save(file);
    EXPECT_EQ(Image::fromFile(file)->size(), (Size{40, 20}));
    EXPECT_EQ(textures().sizeOf(file), (Size{40, 20}));
    EXPECT_EQ(Sprite::create(file)->contentSize(), (Size{40, 20}));
    files().remove(file);
}

// --- sprites

TEST_F(Pictures, ASpriteShowsItsPictureUpright) {
    Sprite* sprite = show(Sprite::create(Texture::fromImage(quarters())));
    EXPECT_EQ(corners({100, 100}, 15), (std::vector{Red, Green, Blue, Yellow}));
    sprite->setFlippedX(true);
    EXPECT_EQ(corners({100, 100}, 15), (std::vector{Green, Red, Yellow, Blue}));
    sprite->setFlippedX(false);
    sprite->setFlippedY(true);
    EXPECT_EQ(corners({100, 100}, 15), (std::vector{Blue, Yellow, Red, Green}));
    sprite->setFlippedY(false);
    sprite->setRotation(90);  // clockwise
    // A quarter turn clockwise carries the lower left, blue, to the upper left and red to the
    // upper right.
    EXPECT_EQ(corners({100, 100}, 15), (std::vector{Blue, Red, Yellow, Green}));
}

TEST_F(Pictures, ACutIsCountedFromTheTopLeftAndMayReachBeyondThePicture) {
    Ref<Texture> texture = Texture::fromImage(quarters());
    // The right half of the picture, green above yellow. The sprite is 20 wide, so the corners are
    // read at 8 from its centre.
    Sprite* sprite = show(Sprite::create(texture, {20, 0, 20, 40}));
    EXPECT_EQ(sprite->contentSize(), (Size{20, 40}));
    EXPECT_EQ(corners({100, 100}, 8), (std::vector{Green, Green, Yellow, Yellow}));
    // Columns -20 to 0 don't exist and stay empty instead of repeating the edge; 0 to 20 of the
    // upper half are red. Flipping mirrors the empty part along with the rest.
    sprite->setTextureRect({-20, 0, 40, 20});
    EXPECT_EQ(sprite->contentSize(), (Size{40, 20}));
    EXPECT_EQ(corners({100, 100}, 8), (std::vector{Black, Red, Black, Red}));
    sprite->setFlippedX(true);
    EXPECT_EQ(corners({100, 100}, 8), (std::vector{Red, Black, Red, Black}));
}

TEST_F(Pictures, WithoutAPictureARectangleIsSolidAndASizeAloneIsInvisible) {
    Sprite* sprite = show(Sprite::create());
    EXPECT_EQ(sprite->contentSize(), Size{});
    // A size alone takes up room, as the bounding box shows, but gives nothing to draw.
    sprite->setContentSize(40, 40);
    EXPECT_EQ(shown({100, 100}), Black);
    EXPECT_EQ(sprite->boundingBox(), Rect(80, 80, 40, 40));
    sprite->setTextureRect({0, 0, 20, 20});
    sprite->setColor({0, 0, 255});
    EXPECT_EQ(sprite->contentSize(), (Size{20, 20}));
    EXPECT_EQ(shown({100, 100}), Blue);
    // 115 is outside a width of 20, which ends at 110, and inside the 40 set below, which ends at
    // 120.
    EXPECT_EQ(shown({115, 100}), Black);
    sprite->setContentSize(40, 40);
    EXPECT_EQ(shown({115, 100}), Blue);
}

TEST_F(Pictures, SettingAPictureTakesItsSizeAndAMissingOneLeavesNone) {
    quarters()->save(file);
    Sprite* sprite = show(Sprite::create());
    sprite->setContentSize(10, 10);
    sprite->setTexture(file);
    EXPECT_EQ(sprite->contentSize(), (Size{40, 40}));
    // Set after the picture, the size stretches it; set before, as with the 10 by 10 above, it is
    // replaced by the picture's own.
    sprite->setContentSize(80, 80);  // stretches
    EXPECT_EQ(corners({100, 100}, 35), (std::vector{Red, Green, Blue, Yellow}));
    sprite->setTexture("missing.png");
    EXPECT_EQ(sprite->contentSize(), Size{});
    EXPECT_EQ(shown({100, 100}), Black);
}

TEST_F(Pictures, AFilmBringsBackThePictureFromBeforeTheOneThatItInterrupts) {
    const Ref<Texture> rest = Texture::fromImage(quarters()), up = Texture::fromImage(quarters(20));
    // Two pictures of different sizes, 40 and 20, so that the way back has to restore the size as
    // well. The same action is run by both frogs.
    const Action hop = animate({up.get(), up.get()}, 0.1f, 1, Afterwards::BringBackFirst);
    for (const bool isStopped : {false, true}) {
        Sprite* frog = show(Sprite::create(rest));
        frog->run(hop);
        // The film is still under way here. The second run therefore starts on up, and taking that
        // for the picture to bring back would leave the frog stuck in it.
        stage().play(0.15f);
        if (isStopped) frog->stopActions();
        frog->run(hop);
        stage().step(2);
        EXPECT_EQ(frog->texture(), up);
        stage().play(0.5f);
        EXPECT_EQ(frog->texture(), rest);
        EXPECT_EQ(frog->contentSize(), (Size{40, 40}));
    }
}

TEST_F(Pictures, ColourAndOpacityTintThePictureAndReachChildrenOnlyWhereSwitchedOn) {
    scene->add(ColorLayer::create({255, 255, 255, 255}), -1);
    Sprite* parent = show(Sprite::solid({80, 80}, {255, 0, 0}));
    Sprite* child = Sprite::solid({20, 20}, {255, 255, 255});
    child->setPosition(40, 40);
    parent->add(child);
    parent->setOpacity(0);
    // The child's own white covers the centre, so this alone proves little; the blue below shows
    // that the child is still drawn under an invisible parent.
    EXPECT_EQ(shown({100, 100}), White);
    EXPECT_EQ(shown({70, 100}), White);
    child->setColor({0, 0, 255});
    EXPECT_EQ(shown({100, 100}), Blue);
    parent->setOpacityCascades(true);
    EXPECT_EQ(shown({100, 100}), White);
    parent->setOpacity(51);
    // 51 is a fifth of 255, so red over white keeps 255 in red and four fifths, 204, in the other
    // two.
    EXPECT_EQ(shown({70, 100}), (Color4{255, 204, 204, 255}));
}

TEST_F(Pictures, HalfTransparentEdgesKeepTheirColour) {
    scene->add(ColorLayer::create({255, 255, 255, 255}), -1);
    Image* image = Image::create(40, 40);
    paint(image, {0, 0, 40, 40}, {255, 0, 0, 128});
    // Both ways of blending must give the same. White lets through 255 - 128 = 127, and red adds
    // 128. If alpha were applied twice, red would reach only 64 + 127 = 191.
    for (Blend blend : {Blend{}, Blend{BlendFactor::SourceAlpha, BlendFactor::OneMinusSourceAlpha}}) {
        Sprite* sprite = show(Sprite::create(Texture::fromImage(image)));
        sprite->setBlend(blend);
        EXPECT_EQ(shown({100, 100}), (Color4{255, 127, 127, 255}));
        sprite->remove();
    }
}

TEST_F(Pictures, AShaderChangesThePictureAndABrokenOneDoesNot) {
    Sprite* sprite = show(Sprite::create(Texture::fromImage(quarters())));
    // The new red is the old green, green the old blue, blue the old red: red turns blue, green
    // red, blue green and yellow magenta. The source declares neither u_texture nor v_texCoord, so
    // the shader class has to supply them.
    sprite->setShader(Shader::fromSource("void main() { gl_FragColor = texture2D(u_texture, v_texCoord).gbra; }"));
    EXPECT_EQ(corners({100, 100}, 15), (std::vector{Blue, Red, Green, Color4{255, 0, 255, 255}}));
    keepLog(true);
    sprite->setShader(Shader::fromSource("void main() { nonsense }"));
    EXPECT_EQ(corners({100, 100}, 15), (std::vector{Red, Green, Blue, Yellow}));
    // Drawn a second time so that a message repeated with each frame would appear twice in the
    // log.
    EXPECT_EQ(corners({100, 100}, 15), (std::vector{Red, Green, Blue, Yellow}));
    std::string said = takeLog();
    EXPECT_NE(said.find("doesn't compile"), std::string::npos);
    EXPECT_EQ(said.find("doesn't compile"), said.rfind("doesn't compile"));  // said once
    keepLog(false);
}

TEST_F(Pictures, TexturesMadeWithoutAWindowAppearOnceThereIsOne) {
    stage().closeWindow();
    Ref<Texture> texture = Texture::fromImage(quarters());
    EXPECT_EQ(texture->size(), (Size{40, 40}));
    // The image's own pixel counts rows from the top, so 5, 5 is in the red quarter. Without a
    // window this has to come from memory.
    EXPECT_EQ(Color4(texture->toImage()->pixel(5, 5)[0], 0, 0, 255), Red);
    show(Sprite::create(texture));
    // Drawing without a window must pass quietly, and there is no picture to take either.
    stage().draw();
    EXPECT_FALSE(stage().takePicture());
    ASSERT_TRUE(stage().openWindow({"", {568, 320}, false}));
    EXPECT_EQ(corners({100, 100}, 15), (std::vector{Red, Green, Blue, Yellow}));
    // The fixture's pixel counts from the bottom, so the same numbers now mean the blue quarter:
    // the picture itself hasn't turned over on its way through the window.
    EXPECT_EQ(pixel(texture->toImage(), {5, 5}), Blue);
}
