/*
 * Pins generators, digests and hashes to fixed results, so that a change in any of their steps
 * shows up as a different number.
 */
#include <gtest/gtest.h>

#include "engine/random/Digest.h"
#include "engine/random/Random.h"
#include "engine/random/StringHash.h"

using namespace Engine;

TEST(SeededRandom, DrawsTheSameNumbersEverywhere) {
    struct Case {
        int seed, first, second, belowTen;
    };
    // Seeds 1 and -1 agree because the sign is dropped.
    for (auto [seed, first, second, belowTen] : {Case{0, 1559595546, 1755192844, 7}, {1, 534011718, 237820880, 2},
                                                 {-1, 534011718, 237820880, 2}, {5, 726643700, 610783965, 3},
                                                 {42, 1434747710, 302596119, 6}}) {
        SeededRandom random(seed);
        EXPECT_EQ(random.Next(), first) << seed;
        EXPECT_EQ(random.Next(), second) << seed;
        // A fresh generator, so this scales the first number again rather than drawing a third.
        EXPECT_EQ(SeededRandom(seed).Below(10), belowTen) << seed;
    }
    EXPECT_EQ(SeededRandom(-1099313835).Below(10), 3);
}

TEST(Digests, MatchKnownValues) {
    EXPECT_EQ(Sha256("3250017t1secret"), "006b4b014afc7306bc561a3ee85386bf7807936c3fc2b7962a944cc578591bc5");
    EXPECT_EQ(Md5("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(Crc32("123456789"), 0xCBF43926u);
    EXPECT_EQ(std::uint32_t(StringHash("")), 0x162A16FEu);
    EXPECT_EQ(std::uint32_t(StringHash("a")), 0x162CB7BDu);
    EXPECT_EQ(std::uint32_t(StringHash("abc")), 0x418632AAu);
    EXPECT_EQ(std::uint32_t(StringHash("é")), 0x162CB745u);
    // Two UTF-16 units, so both running values of the hash take part; the accented letter before
    // is a single unit.
    EXPECT_EQ(std::uint32_t(StringHash("🙂")), 0x53F56CBBu);
}
