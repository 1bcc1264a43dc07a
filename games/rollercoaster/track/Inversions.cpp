/*
 * Draws the upside-down sections as points and frames, all during construction. BackAndForth lays
 * its whole way by itself. The others get a 30 m fall and a corner from the constructor of
 * FallAndTurn, which runs before theirs, and go on where that path ends. The loops hand PutLoop a
 * profile of distances and heights, while Corkscrew writes its own points. Each constructor must
 * leave as many frames as points, since the two are matched by index.
 */
#include "games/rollercoaster/track/Inversions.h"

#include <algorithm>

#include "engine/maths/Vectors.h"
#include "games/rollercoaster/track/RcParams.h"

namespace Kelvex::Games::RollerCoaster {

using namespace RcParams;

namespace {

constexpr float S = SideLength, R = CornerRadius, pi = glm::pi<float>();
constexpr int C = CornerSections, straight = int(SideLength) * SamplesPerMeter;

/// A curve that bends more and more, up to where it is highest: half a loop as it feels best.
const std::vector<Vec2>& Clothoid() {
    // Sums up cos(a²/2) and sin(a²/2) in steps of 0.001, so the heading a²/2 grows ever faster. At
    // a = 2.507 it reaches 180 degrees and the curve is at its highest. What follows is cut off,
    // so the last point is the top, and the loops rely on that for their scale and their mirror
    // line. It is worked out once and then shared.
    static const std::vector<Vec2> points = [] {
        constexpr double step = 0.001;
        std::vector<Vec2> found{Vec2(0)};
        double x = 0, y = 0;
        auto add = [&](double (*f)(double), int k) {
            double a = (k + 1) * step, b = (k + 2) * step;
            return (f(a * a / 2) + f(b * b / 2)) * step / 2;
        };
        for (int k = 0; k + 1 < int(glm::pi<double>() / step); ++k) {
            x += add(std::cos, k), y += add(std::sin, k);
            found.emplace_back(x, y);
        }
        auto lower = [](Vec2 a, Vec2 b) { return a.y <= b.y; };
        auto top = std::max_element(found.begin(), found.end(), lower);
        found.erase(top + 1, found.end());
        return found;
    }();
    return points;
}

}

BackAndForth::BackAndForth() {
    constexpr float bend = R * pi / 2, first = S + R + 7.853982f, second = S - R + 7.853982f, radius = FallDistance / 4;
    // Turns a distance along the way into a point: 60 m along x, a quarter circle of 15.7 m, then
    // along z. So the folds need only move the distance back and forth, even across the corner.
    auto put = [&](float s, float height) {
        if (s < S) Put({s, 0}, height);
        else if (s < S + bend) Put({S + R * std::sin((s - S) / R), R - R * std::cos((s - S) / R)}, height);
        else Put({S + R, s + R - S - bend}, height);
    };
    // Goes down 15 m in a half circle of radius 7.5 that bulges ahead for side 1 and back for side
    // -1. The first takes the height from 30 to 15, the second from 15 to 0. The folds lie 10 m
    // either side of the middle of the way, at 67.85 m.
    auto halfLoop = [&](float at, float side, float middle) {
        for (int j = 0; j < 2 * C; ++j) {
            float t = float(j) * pi / (2 * C);
            put(at + side * radius * std::sin(t), middle + radius * std::cos(t));
        }
    };
    for (int c = 0; c <= 1556; ++c) put(float(c) / SamplesPerMeter, FallDistance);
    halfLoop(first, 1, 3 * radius);
    for (int j = 0; j < 400; ++j) put(first - float(j) / SamplesPerMeter, 2 * radius);
    halfLoop(second, -1, radius);
    for (int l = 0; l < 1558; ++l) put(second + float(l) / SamplesPerMeter, 0);

    // Between the foremost points of the two half loops it goes backwards, and the rider hangs upside down.
    auto tangents = TangentsOf(_path);
    // The first fold lies on the side along z, so going back shows as a falling z. The second lies
    // on the side along x, where going ahead again shows as a growing x. In between x stands still
    // or falls, so the search does not stop too soon.
    auto start = std::find_if(tangents.begin(), tangents.end(), [](Vec3 t) { return t.z < 0; });
    auto end = std::find_if(start, tangents.end(), [](Vec3 t) { return t.x > 0; });
    for (auto tangent = tangents.begin(); tangent != tangents.end(); ++tangent) {
        Vec3 up(0, tangent >= start && tangent < end ? -1 : 1, 0);
        Vec3 left = Normalise(glm::cross(*tangent, up));
        _bases.push_back({-left, Normalise(glm::cross(left, *tangent))});
    }
}

FallAndTurn::FallAndTurn() {
    for (int i = 0; i < straight; ++i)
        Put({float(i) / SamplesPerMeter, 0}, SmoothDrop(float(i) / straight, FallDistance));
    PutCorner(0, true);
    // Taken only after the corner is there, so that the last point of the straight looks towards
    // the first of the corner. The 1200 level frames must come before the leaning ones to match
    // the points.
    auto tangents = TangentsOf(_path);
    for (int i = 0; i < straight; ++i) _bases.push_back(Level(tangents[std::size_t(i)]));
    LeanFrames(std::size_t(straight));
}

// Stretches the distances to the 60 m of the second side, so a distance of twice the middle ends
// at z = 70. Heights are taken as they are.
void FallAndTurn::PutLoop(const std::vector<Vec2>& loop, float middle) {
    auto from = _path.size();
    for (std::size_t i = 0; i < loop.size(); ++i) {
        // Its two halves pass side by side.
        float u = float(i) / float(loop.size());
        // This is 426.667 u²(1-u)²(1-2u): 0 at both ends and at the top, 7.5 m to one side at a
        // quarter and 7.5 m to the other at three quarters. It starts and ends flat, so the loop
        // joins without a kink.
        float aside = u * u * (426.667f + u * (-1706.67f + u * (2133.33f - u * 853.333f)));
        Put({S + R + aside, R + loop[i].x * S / (2 * middle)}, loop[i].y);
    }
    auto tangents = TangentsOf(_path);
    for (auto i = from; i < _path.size(); ++i) {
        // Measured against the x axis and not the vertical, because the track itself stands
        // upright on its way round. Heading along +z gives up, heading along -z gives down, with
        // no flip between.
        Vec3 up = Normalise(glm::cross(tangents[i], Vec3(1, 0, 0)));
        _bases.push_back({glm::cross(up, tangents[i]), up});
    }
}

Corkscrew::Corkscrew() {
    constexpr int count = 1201;
    constexpr float radius = 5;
    // The radius grows from 0 to nearly 5 m in the middle and shrinks to 0 again, so the screw
    // leaves and meets the straight line softly.
    auto eased = [](float u) { return radius * std::tanh(50 * (u * (1 - u)) * (u * (1 - u))); };
    auto from = _path.size();
    for (int i = 0; i < count; ++i) {
        float b = (float(i) + 1.2f) / count, a = float(i) / count;
        Put({S + R + eased(a) * std::sin(2 * pi * a), R + S * b}, -eased(b) * std::cos(2 * pi * b));
    }
    // The frames turn evenly about this one fixed direction, once in 1201 points, and do not
    // follow the bends of the path.
    Vec3 along = Normalise(_path[from + 1] - _path[from]), left = Normalise(glm::cross(along, Vec3(0, 1, 0)));
    for (int k = 0; k < count; ++k) {
        Vec3 turned = glm::angleAxis(2 * pi * float(k) / count, along) * left;
        _bases.push_back({-turned, glm::cross(turned, along)});
    }
}

LoopTheLoop::LoopTheLoop() {
    constexpr float height = 20;
    auto& half = Clothoid();
    std::size_t count = half.size() - 1;
    std::vector<Vec2> loop(2 * count);
    // Fills both halves at once, the second mirrored about the top. Only the height is scaled
    // here, to 20 m, which keeps the top 10 m below the start of the section.
    for (std::size_t k = 0; k < count; ++k) {
        float y = half[k].y * height / half[count].y;
        loop[k] = {half[k].x, y};
        loop[2 * count - 1 - k] = {2 * half[count].x - half[k + 1].x, y};
    }
    loop[count].x = half[count].x;
    PutLoop(loop, half[count].x);
}

InvertedLoopTheLoop::InvertedLoopTheLoop() {
    auto& half = Clothoid();
    std::size_t count = half.size() - 1;
    std::vector<Vec2> loop(2 * count);
    for (std::size_t j = 0; j < count; ++j) {
        // Negative, so the loop dips 30 m below the end of the fall and comes back up to it.
        float y = -half[j].y * FallDistance / half[count].y;
        loop[j] = {half[j].x, y};
        loop[2 * count - 1 - j] = {2 * half[count].x - half[j].x, y};
    }
    PutLoop(loop, half[count].x);
}

}
