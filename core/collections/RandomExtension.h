#pragma once
#include <span>
#include <utility>
#include <vector>

#include "engine/random/Random.h"

/// Random picks and shuffles. A seeded shuffle gives the same order on every device: multiplayer games rely
/// on it. Picks draw from the app's shared source, shuffles from a generator of their own.
namespace Kelvex::GamesFramework::Utils::RandomExtension {
using namespace Engine;

/// -1 or 1.
float Sign();
bool NextBoolean(SeededRandom& random);

/// Any element; the empty value (0, none, clear) for an empty list.
template <class T>
T RandomItem(const std::vector<T>& list) {
    if (!list.empty()) return list[Random::Int(0, int(list.size()))];
    if constexpr (std::is_same_v<T, Colour>)
        return {0, 0, 0, 0};
    else
        return T{};
}
/// The list must not be empty.
template <class T>
T RandomItem(const std::vector<T>& list, int seed) {
    return list.at(SeededRandom(seed).Below(int(list.size())));
}

template <class T>
void Shuffle(SeededRandom& rng, std::span<T> array) {
    for (auto n = int(array.size()); n > 1;) {
        int k = rng.Below(n--);
        std::swap(array[k], array[n]);
    }
}
template <class T>
void ShuffleList(SeededRandom& rng, std::vector<T>& list) {
    Shuffle(rng, std::span(list));
}

/// The generator of the shuffles below.
SeededRandom& SharedGenerator();
void SeedSharedGenerator(int seed);

template <class T>
void Shuffle(std::vector<T>& list) {
    ShuffleList(SharedGenerator(), list);
}
/// Later shuffles without a seed go on from this one.
template <class T>
void Shuffle(std::vector<T>& list, int randomSeed) {
    SeedSharedGenerator(randomSeed);
    Shuffle(list);
}

}
