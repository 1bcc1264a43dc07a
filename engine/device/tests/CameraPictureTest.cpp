/*
 * Checks that a camera's picture appears upright, mirrored only for front cameras, and covers its
 * room. A fake camera serves as both the list of cameras and the feed, and draws its picture as a
 * sensor built in at a given angle would deliver it. The test goes through all sixteen
 * combinations of turn, flip and facing, and looks at pixels of the captured screen.
 */
#include "engine/device/CameraPicture.h"

#include "engine/drawing/Drawing.h"
#include "engine/ui/tests/UiFixture.h"

namespace Engine {

namespace {

/// A camera before which the upper left quarter is red and all else blue.
struct TestCamera : Cameras, CameraFeed {
    int turned = 0;
    bool upsideDown = false;
    Picture picture{{64, 48}};

    TestCamera(int t, bool u) : turned(t), upsideDown(u) {
        for (int y = 0; y < 48; ++y)
            for (int x = 0; x < 64; ++x) {
                // Measured from the middle, from -31.5 to 31.5 across, so that no pixel lies on a
                // border between quarters.
                Vec2 at(float(x) - 31.5f, float(y) - 23.5f);
                if (upsideDown) at.y = -at.y;
                // Finds where the pixel belongs in the upright view. Turned by 90, (-10, -5)
                // becomes (-5, 10), so the sensor's lower left quarter is the red one.
                for (int i = 0; i < turned; i += 90) at = {at.y, -at.x};
                picture.Set(x, y, at.x < 0 && at.y > 0 ? Colour{1, 0, 0, 1} : Colour{0, 0, 1, 1});
            }
    }
    const Picture* NewPicture() override { return &picture; }
    int Rotation() const override { return turned; }
    bool IsMirrored() const override { return upsideDown; }
    std::unique_ptr<CameraFeed> Open(const std::string&) override { return std::make_unique<TestCamera>(turned, upsideDown); }
};

}

struct CameraPictureTest : UiTest {};

TEST_F(CameraPictureTest, StandsUprightHoweverTheCameraIsBuiltIn) {
    auto& room = Element("Room", *canvas, {300, 200});
    auto& shown = With<CameraPicture>("Live", room.Object(), {10, 10});
    for (int turned : {0, 90, 180, 270})
        for (bool upsideDown : {false, true})
            for (bool facesFront : {false, true}) {
                SCOPED_TRACE(std::to_string(turned) + (upsideDown ? " upside down" : "") + (facesFront ? " front" : ""));
                Cameras::Use(std::make_unique<TestCamera>(turned, upsideDown));
                ASSERT_TRUE(shown.Open({"Camera", facesFront}));
                Frame();
                Drawing::RenderFrame();
                auto screen = Screen::Now().Capture();
                // The middles of the room's quarters.
                auto isRed = [&](int x, int y) { return screen.At(640 + x, 360 + y).r > 0.5f; };
                // A front camera is shown as in a mirror, which moves red from the left to the
                // right.
                EXPECT_EQ(isRed(-75, 50), !facesFront);
                EXPECT_EQ(isRed(75, 50), facesFront);
                EXPECT_FALSE(isRed(-75, -50) || isRed(75, -50));
                // Just inside the lower corners, which are blue in every case.
                for (int x : {-148, 148}) EXPECT_GT(screen.At(640 + x, 360 - 98).b, 0.5f) << "it covers the room";
                auto size = shown.Box().Size();
                EXPECT_NEAR(size.x / size.y, 64.0f / 48, 0.01f);
            }
}

}
