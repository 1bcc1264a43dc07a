/*
 * Paints into a 200 by 100 screen and compares single pixels with colours worked out from the
 * numbers given to the painter; two tests instead feed Picture damaged files. The fixture begins a
 * painting on white, at one unit to a pixel with y upwards, and Paint ends it and captures the
 * screen. The test that begins anew drops that painting first.
 */
#include <gtest/gtest.h>

#include "engine/base/ProcessWide.h"
#include "engine/content/Assets.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/Screen.h"
#include "engine/maths/Colours.h"

using namespace Engine;

namespace {

// Leaves opacity out; the default tolerance is about 5 steps of 255.
void ExpectNear(Colour seen, Colour wanted, float tolerance = 0.02f) {
    EXPECT_NEAR(seen.r, wanted.r, tolerance);
    EXPECT_NEAR(seen.g, wanted.g, tolerance);
    EXPECT_NEAR(seen.b, wanted.b, tolerance);
}

struct PainterTest : testing::Test {
    PainterTest() {
        Screen::Now().Open({.size = {200, 100}});
        Screen::Now().Use();
        painter.Begin({200, 100});
        painter.Plain({0, 0, 200, 100}, HexColour(0xFFFFFF));
    }
    ~PainterTest() override { ProcessWideValues::EmptyAll(); }
    Picture Paint() {
        painter.End();
        return Screen::Now().Capture();
    }
    Painter painter;
};

TEST_F(PainterTest, APlateHasFaceLipRingAndShadowWhereItsNumbersSay) {
    PlateStyle style{.radius = 20, .top = HexColour(0x56AEFF), .base = HexColour(0x2B84EA), .lip = 8};
    style.lipColour = HexColour(0x1B5FBB);
    style.ring = 4, style.ringColour = HexColour(0xFFC02E);
    style.shadow = HexColour(0, 0.5f), style.shadowDown = 10, style.shadowSoftness = 6;
    // The plate covers y from 20 to 80. Its lip fills the lowest 8, so 24 shows the lip and 29 the
    // base colour. The ring lies outside the plate, so x = 48 and y = 82 are in it.
    painter.Plate({50, 20, 100, 60}, style);
    auto seen = Paint();
    ExpectNear(seen.At(100, 78), HexColour(0x56AEFF));
    ExpectNear(seen.At(100, 29), HexColour(0x2B84EA));
    ExpectNear(seen.At(100, 24), HexColour(0x1B5FBB));
    ExpectNear(seen.At(48, 50), HexColour(0xFFC02E));
    ExpectNear(seen.At(100, 82), HexColour(0xFFC02E));
    // This is 27 from the centre of the corner at (70, 60), beyond the radius of 20 and the ring
    // of 4.
    ExpectNear(seen.At(51, 79), HexColour(0xFFFFFF));
    // Below the ring there is just the shadow; moved down by 10, it does not show above the plate.
    EXPECT_LT(seen.At(100, 12).r, 0.7f);
    ExpectNear(seen.At(100, 90), HexColour(0xFFFFFF));
}

TEST_F(PainterTest, PicturesStandUprightInsideTheirClipWithOpacityAndEffect) {
    Picture pixels({2, 2}, HexColour(0xFF0000));
    pixels.Set(0, 1, HexColour(0x00FF00));
    auto texture = Texture::Make(Picture::Decode(pixels.EncodePng()), false);
    texture->SetFilter(TextureFilter::Point);
    painter.SetUnits(glm::scale(Mat4(1), Vec3(2)));
    // Units are doubled: the clip ends at pixel 60 while the picture goes on to 80. So 59 is
    // painted and 61 stays white.
    painter.PushClip({0, 0, 30, 50});
    painter.Picture(texture, {0, 0, 40, 40});
    painter.PopClip();
    Assets::Open();
    auto greyscale = std::make_shared<Material>(Assets::Find<Shader>("ui/Grey"));
    EXPECT_TRUE(greyscale->Has("_EffectAmount"));
    painter.SetMaterial(greyscale);
    painter.SetOpacity(0.5f);
    painter.Picture(texture, {50, 0, 40, 40});
    auto seen = Paint();
    ExpectNear(seen.At(10, 70), HexColour(0x00FF00));
    ExpectNear(seen.At(10, 10), HexColour(0xFF0000));
    ExpectNear(seen.At(59, 10), HexColour(0xFF0000));
    ExpectNear(seen.At(61, 10), HexColour(0xFFFFFF));
    // Red turns to a grey near 0.3, and half of that over half of white gives 0.65.
    Colour grey{0.65f, 0.65f, 0.65f};
    ExpectNear(seen.At(110, 10), grey);
}

/// Where only one thing moves, it is painted with all that lies over and under it, and nothing else is touched.
TEST_F(PainterTest, PaintsOnlyWhereSomethingIsNew) {
    PlateStyle soft{.radius = 10, .top = HexColour(0x56AEFF), .base = HexColour(0x2B84EA, 0.5f)};
    soft.shadow = HexColour(0, 0.5f), soft.shadowSoftness = 6;
    auto compose = [&](Painter& on, float x) {
        on.Drop();
        on.Begin({200, 100});
        on.Plain({0, 0, 200, 100}, HexColour(0xFFFFFF));
        on.Plate({x, 30, 40, 40}, soft);
        on.Plate({50, 40, 80, 20}, soft);
    };
    compose(painter, 20);
    painter.End();
    Painter other;
    other.Begin({200, 100});
    // Put on the screen without the first painter's knowledge. It has to survive that painter's
    // next painting, in which just one plate moves, from 20 to 35.
    other.Plain({180, 80, 20, 20}, HexColour(0xFF0000));
    other.End();

    compose(painter, 35);
    EXPECT_FALSE(painter.WouldRepeat());
    auto partly = Paint();
    ExpectNear(partly.At(190, 90), HexColour(0xFF0000));
    compose(painter, 35);
    EXPECT_TRUE(painter.WouldRepeat());
    compose(other, 35);
    other.End();
    auto whole = Screen::Now().Capture();
    // The rows from 80 up hold the red square and are left out.
    for (int y = 0; y < 80; ++y)
        for (int x = 0; x < 200; ++x) ASSERT_EQ(partly.At(x, y), whole.At(x, y)) << x << ", " << y;
}

TEST_F(PainterTest, AFewBytesDoNotUnfoldToGigabytes) {
    Picture small({30, 20}, HexColour(0xFF0000));
    auto png = small.EncodePng(), jpeg = small.EncodeJpeg();
    for (auto& bytes : {png, jpeg}) EXPECT_EQ(Picture::Decode(bytes).Size(), Int2(30, 20));
    // The width stands in the header of the one, and in a segment of the other.
    png[16] = png[17] = 0x0F;
    // Height 20, then width 30, two bytes each with the high one first. Setting the high ones to
    // 0xEE makes both about 60950, over three thousand million pixels.
    const std::uint8_t size[] = {0, 20, 0, 30};
    auto frame = std::search(jpeg.begin(), jpeg.end(), std::begin(size), std::end(size));
    ASSERT_NE(frame, jpeg.end());
    frame[0] = frame[2] = 0xEE;
    for (auto& bytes : {png, jpeg, std::vector<std::uint8_t>{'G', 'I', 'F', '8', '9', 'a'}})
        try {
            Picture::Decode(bytes);
            ADD_FAILURE();
        } catch (const std::runtime_error& error) {
            // Six bytes are no more than the start of a GIF, so that one may fail with another
            // message.
            EXPECT_TRUE(bytes.size() == 6 || std::string(error.what()).ends_with("is too large")) << error.what();
        }
}

/// Its library would read on past the end until the promised gigabytes are full.
TEST_F(PainterTest, APictureThatPromisesMoreThanItHasIsRefused) {
    auto png = Picture({30, 20}, HexColour(0xFF0000)).EncodePng();
    const std::uint8_t data[] = {'I', 'D', 'A', 'T'};
    // A PNG chunk has its four length bytes right before its name. Filling the upper three
    // promises about 2 or 4 gigabytes.
    auto length = std::search(png.begin(), png.end(), std::begin(data), std::end(data)) - 4;
    for (std::uint8_t promise : {0x7F, 0xFF}) {
        std::fill_n(length, 3, promise);
        EXPECT_THROW(Picture::SizeOf(png), std::runtime_error);
    }
}

TEST_F(PainterTest, MasksTakeTheColourOfTheLettersAndPartsCanBeReplaced) {
    auto atlas = Texture::MakeMask({8, 8});
    std::vector<std::uint8_t> rows(16, 255);
    // Fills a quarter of the mask. Drawn at ten pixels to a texel, it covers 40 to 80 both ways;
    // the rest stays empty and lets the white through.
    atlas->UploadMask({4, 4}, {4, 4}, rows);
    painter.Picture(atlas, {0, 0, 80, 80}, HexColour(0x3B2F57));
    auto seen = Paint();
    ExpectNear(seen.At(70, 70), HexColour(0x3B2F57));
    ExpectNear(seen.At(10, 10), HexColour(0xFFFFFF));
    EXPECT_EQ(atlas->Read().At(5, 5), HexColour(0xFFFFFF));
}

}
