/*
 * Keeps one generator for the whole process, seeded from the system's random device until a given
 * seed replaces it.
 */
#include "core/collections/RandomExtension.h"

#include <random>

#include "engine/base/ProcessWide.h"

namespace Kelvex::GamesFramework::Utils::RandomExtension {

namespace {
struct Generator : SeededRandom {
    Generator() : SeededRandom(std::int32_t(std::random_device()())) {}
};
ProcessWide<Generator> shared;
}

float Sign() { return Random::Int(0, 2) == 1 ? 1.0f : -1.0f; }
bool NextBoolean(SeededRandom& random) { return random.Next() >= 1073741824; }
SeededRandom& SharedGenerator() { return *shared; }
// Assigns into the existing object, so references from `SharedGenerator` stay valid.
void SeedSharedGenerator(int seed) { static_cast<SeededRandom&>(*shared) = SeededRandom(seed); }

}
