/*
 * Checks how a picture's outline is traced and cut into small convex pieces, and how a mesh is
 * split into its separate parts.
 */
#include "engine/physics/Pieces.h"

#include <gtest/gtest.h>

#include "engine/drawing/Outline.h"

using namespace Engine;

namespace {

TEST(PiecesTest, APicturesOutlineBecomesConvexPieces) {
    // An L, a speck beside it, and a hole that does not matter.
    Picture picture({100, 100});
    auto fill = [&](int left, int low, int right, int high, float alpha) {
        for (int y = low; y < high; ++y)
            for (int x = left; x < right; ++x) picture.Set(x, y, {1, 0, 0, alpha});
    };
    fill(10, 10, 90, 30, 1);
    fill(10, 10, 30, 80, 1);
    fill(15, 15, 20, 20, 0);
    fill(80, 80, 90, 90, 1);
    auto outline = TraceOutline(picture, 1.5f);
    EXPECT_EQ(outline.size(), 6u);
    // The foot is 80 by 20 and the upright adds 20 by 50 above it, 2600 in all. The speck and the
    // hole must not change that.
    EXPECT_FLOAT_EQ(AreaOf(outline), 80 * 20 + 20 * 50);

    auto cuts = CutConvex(outline);
    // An L has one inward corner, so one cut is enough. Equal areas show that the pieces neither
    // overlap nor leave gaps.
    EXPECT_EQ(cuts.size(), 2u);
    float area = 0;
    for (auto& cut : cuts) area += AreaOf(cut);
    EXPECT_FLOAT_EQ(area, AreaOf(outline));

    // More corners than a library takes.
    std::vector<Vec2> round;
    // 30 corners at 0.2094 radians make one full turn.
    for (int i = 0; i < 30; ++i)
        round.emplace_back(std::cos(float(i) * 0.2094f), std::sin(float(i) * 0.2094f));
    area = 0;
    for (auto& cut : CutConvex(round)) {
        EXPECT_LE(cut.size(), 8u);
        area += AreaOf(cut);
    }
    EXPECT_NEAR(area, AreaOf(round), 1e-4f);
}

TEST(PiecesTest, AMeshFallsApartIntoWhatHangsTogether) {
    std::vector<ShapePart> bed{
        {.size = {1, 0.3f, 2}},
        {.size = {0.1f, 0.3f, 0.1f}, .at = {-0.4f, -0.3f, 0}, .copies = 4, .copyAt = {0.25f, 0, 0}}};
    // One plate and four copies of the leg.
    EXPECT_EQ(PartsOf(BuildShape(bed, 40)).size(), 5u);
}

}
