#pragma once
#include <array>
#include <cstdint>

#include "engine/maths/Maths.h"

namespace Engine {

/// A sequence that is the same on every device for the same seed.
///
///     SeededRandom random(user.id);
///     int preset = random.Below(count);
class SeededRandom {
public:
    explicit SeededRandom(std::int32_t seed);
    /// From 0 to 2147483646.
    std::int32_t Next();
    /// From 0 to n - 1.
    std::int32_t Below(std::int32_t n);

private:
    std::array<std::int32_t, 56> _values{};
    int _first = 0, _second = 21;
};

/// The shared source of chance. Seeding it makes all later draws follow, which tests and rooms use.
namespace Random {

void Seed(std::int32_t seed);
/// From `from` up to but not including `to`; `from` when there is nothing between.
int Int(int from, int to);
/// Both ends may come up.
float Float(float from = 0, float to = 1);
Vec3 OnUnitSphere();
Vec3 InsideUnitSphere();
Vec2 InsideUnitCircle();

}

}
