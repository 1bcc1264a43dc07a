/*
 * Lays out track sections point by point in their constructors: a position in plan, a height and
 * sometimes a roll go into the path, and the frames come last. Where one stretch leaves out its
 * end point, the next begins there, so the order of the loops is the order of travel. Heights that
 * depend on progress use the number of points so far over a fixed total, or are written once all
 * points exist. LeanFrames then closes each constructor except End, which fills its frames itself.
 */
#include "games/rollercoaster/track/Sections.h"

#include "engine/maths/Vectors.h"
#include "games/rollercoaster/track/RcParams.h"

namespace Kelvex::Games::RollerCoaster {

using namespace RcParams;

namespace {
constexpr float S = SideLength, R = CornerRadius, quarter = glm::half_pi<float>();
// The side length is cut to whole metres before it is multiplied, so the loops that step by 1 /
// SamplesPerMeter cover a full side only if SideLength is a whole number.
constexpr int C = CornerSections, straight = int(SideLength) * SamplesPerMeter;

/// Rises quickly from 0, stays, and goes back to 0 at 1.
float FadedInAndOut(float u) { return std::tanh(50 * (u * (1 - u)) * (u * (1 - u))); }
}

// A straight run towards x = S, then a quarter ellipse with half axes R and S / 2. It ends at (S +
// R, S + R), where StartSection and LinkSection begin; the <= puts that last point in.
AccelerationSection::AccelerationSection() {
    constexpr float run = 9.94f;
    constexpr int runPoints = int(SamplesPerMeter * run), turnPoints = 600;
    for (int j = 0; j < runPoints; ++j) Put({S + float(j) / SamplesPerMeter - run, S / 2 + R}, 0);
    for (int j = 0; j <= turnPoints; ++j) {
        float t = float(j) / turnPoints * quarter;
        Put({S + R * std::sin(t), S + R - S / 2 * std::cos(t)}, 0);
    }
    LeanFrames();
}

StartSection::StartSection() {
    // Must equal the number of points laid below, as put divides the path's size by it to get the
    // progress of the drop. Another corner or run has to be added here too.
    constexpr int count = 4 * straight + 4 * C;
    auto put = [&](Vec2 plan, float roll) { Put(plan, SmoothDrop(float(_path.size()) / count, 2 * FallDistance), roll); };
    // Turns from centre + R * from towards centre + R * to, without reaching it, as the next run
    // starts on that point. The lean grows corner by corner, from a quarter of CornerRotation to
    // all of it.
    auto corner = [&](Vec2 centre, Vec2 from, Vec2 to, float lean) {
        for (int j = 0; j < C; ++j) {
            float q = float(j) * quarter / C;
            put(centre + R * (from * std::cos(q) + to * std::sin(q)), lean * CornerRotation(j));
        }
    };
    auto run = [&](Vec2 from, Vec2 to) {
        for (int j = 0; j < straight; ++j) put(from + (to - from) * (float(j) / straight), 0);
    };
    corner({S, S + R}, {1, 0}, {0, 1}, 0.25f);
    run({S, S + 2 * R}, {0, S + 2 * R});
    corner({0, S + R}, {0, 1}, {-1, 0}, 0.5f);
    run({-R, S + R}, {-R, R});
    corner({0, R}, {-1, 0}, {0, -1}, 0.75f);
    run({0, 0}, {S, 0});
    corner({S, R}, {0, -1}, {1, 0}, 1);
    run({S + R, R}, {S + R, S + R});
    LeanFrames();
}

LinkSection::LinkSection() {
    for (int j = 0; j <= C; ++j) {
        float q = float(j) * quarter / C;
        Put({S + R * std::cos(q), S + R + R * std::sin(q)}, 0, LinkRotation(j, C));
    }
    LeanFrames();
}

// The tanh crosses its middle where 15 * (0.5 - f) + 1 = 0, at f = 0.567 of the way, and there the
// height is half of FallDistance. At f = 0 it is tanh(8.5), nearly 1, so the section starts almost
// at full height.
CornerDrop::CornerDrop() {
    for (int j = 0; j < straight; ++j) Put({float(j) / SamplesPerMeter, 0}, 0);
    PutCorner(0);
    for (int j = 0; j < straight; ++j) Put({S + R, R + float(j) / SamplesPerMeter}, 0);
    // Steepest a little beyond the middle.
    for (std::size_t i = 0; i < _path.size(); ++i)
        _path[i].y = FallDistance * (std::tanh(15 * (0.5f - float(i) / float(_path.size())) + 1) * 0.5f + 0.5f);
    LeanFrames();
}

Snake::Snake() {
    // Two bulges on each straight, both to the outside of the corner. At u = 0.25 the cosine term
    // is 2 and the fade about 0.94, which gives some 9.4; at u = 0.5 it is back on the line.
    auto swing = [](int j) {
        float u = float(j) / straight;
        return 5 * FadedInAndOut(u) * (1 - std::cos(2 * glm::two_pi<float>() * u));
    };
    for (int j = 0; j < straight; ++j) Put({float(j) / SamplesPerMeter, -swing(j)}, 0);
    PutCorner(0);
    for (int j = 0; j < straight; ++j) Put({S + R + swing(j), R + float(j) / SamplesPerMeter}, 0);
    std::size_t count = _path.size();
    for (std::size_t i = 0; i < count; ++i) _path[i].y = SmoothDrop(float(i) / float(count), FallDistance);

    // It leans as much as it bends.
    auto tangents = TangentsOf(_path);
    for (std::size_t i = 0; i + 1 < count; ++i) {
        Vec3 now = tangents[i], next = tangents[i + 1];
        // Both against the present way ahead.
        float side = std::atan(now.z / now.x) - std::atan(next.z / now.x) >= 0 ? -1.0f : 1.0f;
        // Fades the roll out at both ends: b is 0.25 in the middle, where the tanh is practically
        // 1, and 0 at the first point.
        float part = float(i) / float(count - 1), b = part * (1 - part);
        float bend = glm::length(next - now) / glm::length(_path[i + 1] - _path[i]);
        float roll = std::tanh(150 * b * b) * 75 * bend;
        _rolls[i] = side * (roll > 20 ? 15 : roll);
    }
    // The loop needs a next point, so the last one takes the roll of its neighbour.
    _rolls[count - 1] = _rolls[count - 2];
    _rolls = SmoothData(_rolls);
    LeanFrames();
}

Whirlpool::Whirlpool() {
    constexpr int lead = 600, spiral = 3000;
    for (int j = 0; j < lead; ++j) {
        float u = float(j) / lead;
        // The sideways shift goes from 0 to 2 with no slope at either end, so the track enters and
        // leaves it straight ahead.
        Put({float(j) / SamplesPerMeter, 6 * u * u - 4 * u * u * u}, FallDistance);
    }
    for (int j = 0; j < spiral; ++j) {
        float t = float(j) / spiral, angle = 3 * glm::two_pi<float>() * t, radius = 14 - 4 * t;
        Put({radius * std::sin(angle) + S / 2, radius * std::cos(angle) - R - 2}, SmoothDrop(t, FallDistance),
            -20 * FadedInAndOut(t));
    }
    for (int j = 0; j < lead; ++j) {
        float x = S / 2 + float(j) / SamplesPerMeter;
        // This cubic is -2 at x = 30 and 0 at x = 60, level at both, so it joins spiral and corner
        // only for a side length of 60. Its numbers have to change along with SideLength.
        Put({x, -0.8f * x + 8 + x * x / 50 - x * x * x / 6750}, 0);
    }
    PutCorner(0);
    for (int j = 0; j < straight; ++j) Put({S + R, R + float(j) / SamplesPerMeter}, 0);
    LeanFrames();
}

End::End() {
    constexpr float fall = 40;
    // Counts just the three arcs (C + 3C + C points), so the drop is over when the level run
    // begins. The fixed 30 and 40 below meet the first arc only if CornerRadius is 10.
    constexpr int arcs = 5 * C, run = 780;
    auto put = [&](Vec2 plan) { Put(plan, SmoothDrop(float(_path.size()) / arcs, fall)); };
    for (int j = 0; j < C; ++j) {
        float q = float(j) * quarter / C;
        put({R * std::cos(q) - 2 * R, R - R * std::sin(q)});
    }
    for (int j = 0; j < 3 * C; ++j) {
        float q = float(j) * quarter / (3 * C);
        put({-2 * R - 30 * std::sin(q), 30 - 30 * std::cos(q)});
    }
    for (int j = 0; j < C; ++j) {
        float q = float(j) * quarter / C;
        put({-40 - 10 * std::cos(q), 30 + 10 * std::sin(q)});
    }
    for (int l = 1; l <= run; ++l) Put({float(l) * 39 / run - 40, 40}, 0);
    // Up stays vertical even on the slope; only the sideways axis follows the track.
    for (Vec3 tangent : TangentsOf(_path)) _bases.push_back({Normalise(glm::cross(Vec3(0, 1, 0), tangent)), Vec3(0, 1, 0)});
}

}
