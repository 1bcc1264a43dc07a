/*
 * Draws chance from two separate places. SeededRandom keeps its own table and gives a sequence
 * fixed by its seed; the Random functions share one process-wide engine, so a draw by any caller
 * shifts what the others get next.
 */
#include "engine/random/Random.h"

#include <limits>
#include <random>

#include "engine/base/ProcessWide.h"

namespace Engine {

namespace {

constexpr std::int32_t most = std::numeric_limits<std::int32_t>::max();

std::int32_t Wrapped(std::int32_t a, std::int32_t b) { return std::int32_t(std::uint32_t(a) - std::uint32_t(b)); }

struct Source {
    std::mt19937 engine{std::random_device{}()};
    /// 24 random bits: as many as a float between 0 and 1 holds exactly.
    double Unit() { return double(engine() >> 8) / 0xFFFFFF; }
};
ProcessWide<Source> source;

}

SeededRandom::SeededRandom(std::int32_t seed) {
    // The smallest integer has no positive counterpart, so std::abs can't take it.
    std::int32_t start = seed == std::numeric_limits<std::int32_t>::min() ? most : std::abs(seed);
    std::int32_t last = _values[55] = 161803398 - start, value = 1;
    for (int i = 1; i < 55; ++i) {
        // 21 and 55 share no factor, so this visits the places 1 to 54 once each: 21, 42, 8 and so
        // on. Place 0 stays unused.
        int at = 21 * i % 55;
        _values[at] = value;
        value = Wrapped(last, value);
        if (value < 0) value += most;
        last = _values[at];
    }
    for (int round = 0; round < 4; ++round)
        for (int i = 1; i < 56; ++i) {
            _values[i] = Wrapped(_values[i], _values[1 + (i + 30) % 55]);
            if (_values[i] < 0) _values[i] += most;
        }
}

std::int32_t SeededRandom::Next() {
    if (++_first == 56) _first = 1;
    if (++_second == 56) _second = 1;
    std::int32_t drawn = Wrapped(_values[_first], _values[_second]);
    // Keeps the largest value out, so that Below stays under n.
    if (drawn == most) --drawn;
    if (drawn < 0) drawn += most;
    return _values[_first] = drawn;
}

// With n = 10, a draw of 1559595546 gives 7.26 and so 7.
std::int32_t SeededRandom::Below(std::int32_t n) { return std::int32_t(Next() * (1.0 / most) * n); }

void Random::Seed(std::int32_t seed) { source->engine.seed(std::uint32_t(seed)); }

int Random::Int(int from, int to) {
    if (to <= from) return from;
    auto range = std::uint64_t(std::int64_t(to) - from);
    // Scales 32 random bits to the range: with a range of 10, a draw of 2^31 gives 5.
    return int(from + std::int64_t((std::uint64_t(source->engine()) * range) >> 32));
}

float Random::Float(float from, float to) { return float(from + (double(to) - from) * source->Unit()); }

Vec3 Random::OnUnitSphere() {
    double height = 2 * source->Unit() - 1, angle = 2 * 3.14159265358979323846 * source->Unit();
    double radius = std::sqrt(1 - height * height);
    return {radius * std::cos(angle), height, radius * std::sin(angle)};
}

// The cube root spreads points evenly: an eighth of the volume lies within half the radius.
Vec3 Random::InsideUnitSphere() { return OnUnitSphere() * float(std::cbrt(source->Unit())); }

Vec2 Random::InsideUnitCircle() {
    double angle = 2 * 3.14159265358979323846 * source->Unit(), radius = std::sqrt(source->Unit());
    return {radius * std::cos(angle), radius * std::sin(angle)};
}

}
