/*
 * Pins down the edge cases of the maths functions: ties, wrapping angles, steps of zero, zero
 * vectors, opposite directions and malformed colour texts. Exact comparisons stand where a
 * function must hand back a value untouched, tolerances where rounding is expected.
 */
#include <gtest/gtest.h>

#include "engine/maths/Colours.h"
#include "engine/maths/Numbers.h"
#include "engine/maths/Rotation.h"
#include "engine/maths/Vectors.h"

using namespace Engine;

TEST(Maths, Numbers) {
    // Halves go to the even neighbour: 2.5 to 2, -3.5 to -4.
    EXPECT_EQ(Round(2.5f), 2);
    EXPECT_EQ(Round(-3.5f), -4);
    EXPECT_TRUE(AreNear(0.1f + 0.2f, 0.3f));
    // A fixed tolerance such as 1e-5 would fail here.
    EXPECT_FALSE(AreNear(0, 1e-30f));
    EXPECT_EQ(SmoothStep(2, 4, -1), 2);
    EXPECT_EQ(SmoothStep(2, 4, 0.5f), 3);
    EXPECT_EQ(SmoothStep(2, 4, 7), 4);
    EXPECT_EQ(MoveTowards(1.0f, -1.0f, 0.5f), 0.5f);
    EXPECT_EQ(MoveTowards(1.0f, 1.2f, 0.5f), 1.2f);
    // Up to 4 and back with a period of 8: 5 gives 8 - 5 = 3, and -1 is mirrored to 1.
    for (auto [t, there] : {std::pair(0, 0), {3, 3}, {5, 3}, {8, 0}, {-1, 1}}) EXPECT_EQ(PingPong(float(t), 4), there);
}

TEST(Maths, AnglesGoTheShortestWay) {
    EXPECT_EQ(AngleBetween(350, 10), 20);
    EXPECT_EQ(AngleBetween(10, 350), -20);
    // Half a turn is +180 in both directions, never -180.
    EXPECT_EQ(AngleBetween(0, 180), 180);
    EXPECT_EQ(AngleBetween(180, 0), 180);
    EXPECT_EQ(AngleBetween(-720, 90), 90);
    // The result is not wrapped: 350 plus half of the 30 degrees to 20 is 365. FollowAngle
    // likewise ends at 370, not 10.
    EXPECT_EQ(MixAngles(350, 20, 0.5f), 365);
    float velocity = 0, angle = 350;
    for (int i = 0; i < 300; ++i) angle = FollowAngle(angle, 10, velocity, 0.2f, 1 / 30.0f);
    EXPECT_NEAR(angle, 370, 1e-3);
}

TEST(Maths, FollowingNeverOvershootsAndStandsStillInAPause) {
    Vec3 velocity(0), place(0), target(10, 0, -5);
    float before = 0;
    for (int i = 0; i < 60; ++i) {
        place = Follow(place, target, velocity, 1, 1 / 30.0f);
        ASSERT_GE(place.x, before);
        ASSERT_LE(place.x, 10);
        before = place.x;
    }
    EXPECT_GT(place.x, 8.5f);
    auto kept = velocity;
    // With a step of 0 the place may differ by rounding, but the velocity must be exactly the
    // same.
    EXPECT_TRUE(AreNear(Follow(place, target, velocity, 1, 0), place));
    EXPECT_EQ(velocity, kept);
    velocity = Vec3(0);
    EXPECT_EQ(Follow(target, target, velocity, 1, 0), target);
    EXPECT_EQ(velocity, Vec3(0));
}

TEST(Maths, Vectors) {
    // A length of 1e-5 still counts as zero, since the limit itself is excluded.
    EXPECT_EQ(Normalise(Vec3(0, 1e-5f, 0)), Vec3(0));
    EXPECT_EQ(Normalise(Vec3(0, 1e-4f, 0)), Vec3(0, 1, 0));
    EXPECT_TRUE(AreNear(Vec3(1), Vec3(1.000005f, 1, 1)));
    EXPECT_FALSE(AreNear(Vec3(1), Vec3(1.00002f, 1, 1)));
    EXPECT_EQ(MoveTowards(Vec3(0), Vec3(0, 4, 0), 1), Vec3(0, 1, 0));
    EXPECT_FLOAT_EQ(SignedAngle({0, 0, 1}, {1, 0, 0}, {0, 1, 0}), 90);
    EXPECT_FLOAT_EQ(SignedAngle({1, 0, 0}, {0, 0, 1}, {0, 1, 0}), -90);
}

TEST(Maths, Rotations) {
    // Opposite directions have no single shortest turn, and lengths other than 1 must not matter.
    EXPECT_TRUE(AreNear(FromTo({0, 0, 2}, {0, 0, -1}) * Vec3(0, 0, 1), Vec3(0, 0, -1)));
    EXPECT_TRUE(AreNear(FromTo({0, 1, 0}, {3, 0, 0}) * Vec3(0, 1, 0), Vec3(1, 0, 0)));
    auto from = FromEuler({0, 350, 0}), to = FromEuler({0, 20, 0});
    EXPECT_NEAR(Angle(from, to), 30, 1e-4);
    EXPECT_NEAR(ToEuler(RotateTowards(from, to, 20)).y, 10, 1e-4);
    // 31 degrees cover the 30 between them, so `to` comes back unchanged.
    EXPECT_EQ(RotateTowards(from, to, 31), to);
    // `to` and `-to` are the same rotation, so the angle is 0 and the second argument returns with
    // its own sign.
    EXPECT_EQ(RotateTowards(to, -to, 0), -to);
}

TEST(Maths, Colours) {
    EXPECT_EQ(ReadColour("#336699"), HexColour(0x336699));
    EXPECT_EQ(ReadColour("33669900"), HexColour(0x336699, 0));
    // The last one has six characters, but a sign is no hex digit.
    for (auto wrong : {"", "#", "36", "GG0000", "12345", "-12345"}) EXPECT_FALSE(ReadColour(wrong)) << wrong;
    for (unsigned rgb : {0x000000, 0xFFFFFF, 0x336699, 0xFF0080, 0x12EF07, 0xC0C0C0}) {
        EXPECT_EQ(ReadColour(ToHex(HexColour(rgb))), HexColour(rgb));
        // Compared as text, because the way through HSV may round the floats.
        EXPECT_EQ(ToHex(FromHsv(ToHsv(HexColour(rgb)))), ToHex(HexColour(rgb)));
    }
    EXPECT_FLOAT_EQ(ToHsv(HexColour(0x00FF00)).hue, 1 / 3.0f);
    // Hue counts in whole turns, so 1.5 is 0.5, cyan; the value of 2 ends up as full brightness.
    EXPECT_EQ(ToHex(FromHsv({1.5f, 1, 2})), "00FFFF");
}

TEST(Maths, Bounds) {
    std::array points = {Vec3(1, 2, 3), Vec3(-1, 0, 5)};
    auto box = Bounds::Around(points);
    EXPECT_EQ(box.Min(), Vec3(-1, 0, 3));
    EXPECT_EQ(box.Max(), Vec3(1, 2, 5));
    // Each axis is clamped by itself: 9 to 1, 1 stays, 0 to 3.
    EXPECT_EQ(box.Nearest({9, 1, 0}), Vec3(1, 1, 3));
    // y = 2 lies on the border, which belongs to the box.
    EXPECT_TRUE(box.Contains({0, 2, 4}));
    EXPECT_FALSE(box.Contains({0, 2.1f, 4}));
    // The added box has centre 4 and size 2, so it reaches 4 + 2 / 2 = 5.
    EXPECT_EQ(box.With({Vec3(4), Vec3(2)}).Max(), Vec3(5));
}
