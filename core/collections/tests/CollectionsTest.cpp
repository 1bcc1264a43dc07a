/*
 * Checks the small helpers for lists, enumerations and random order against fixed results. The
 * enumeration has a negative value and a text for only one of its values, which brings out the
 * sorting and the fallback to names.
 */
#include <gtest/gtest.h>

#include "core/collections/CollectionExtensions.h"
#include "core/collections/EnumUtil.h"
#include "core/collections/RandomExtension.h"
#include "engine/describe/Type.h"

namespace {

enum class Sign { Minus = -1, Zero = 0, Plus = 1 };
DESCRIBE_ENUM(Sign, Minus, Zero, Plus)

}

// Stands outside the unnamed namespace, because a specialization has to be declared in a scope
// that encloses its template.
template <>
inline const std::map<Sign, std::string> Kelvex::GamesFramework::Characters::EnumDescription<Sign>{{Sign::Plus, "more"}};

namespace {

using namespace Kelvex::GamesFramework;

TEST(Collections, DistinctKeepsTheFirstOfEachKeyOnEveryWalk) {
    std::vector<std::pair<int, char>> items{{1, 'a'}, {2, 'b'}, {1, 'c'}, {3, 'd'}, {2, 'e'}};
    auto distinct = Utils::IEnumerableExtensions::DistinctBy(items, [](auto& item) { return item.first; });
    // Each walk begins with an empty set of seen keys, so the second finds the same three.
    for (int walk = 0; walk < 2; ++walk) {
        std::string letters;
        for (auto& item : distinct) letters += item.second;
        EXPECT_EQ(letters, "abd");
    }
}

TEST(Collections, PoppingTakesOneOutAndRefusesABadIndex) {
    std::vector<std::string> list{"a", "b", "c"};
    EXPECT_EQ(Utils::ListExtension::PopAt(list, 1), "b");
    EXPECT_EQ(list, (std::vector<std::string>{"a", "c"}));
    // Two elements are left, so index 2 is just past the end.
    EXPECT_THROW(Utils::ListExtension::PopAt(list, 2), std::out_of_range);
}

TEST(Collections, EnumerationsTellTheirValuesAndDescriptions) {
    // Taken as unsigned, -1 is the largest number, so Minus comes last.
    EXPECT_EQ(Utils::EnumUtil::GetValues<Sign>(), (std::vector{Sign::Zero, Sign::Plus, Sign::Minus}));
    EXPECT_EQ(Characters::EnumExtensions::ToDescription(Sign::Plus), "more");
    EXPECT_EQ(Characters::EnumExtensions::ToDescription(Sign::Minus), "Minus");
    // "more" belongs to the other set of texts; this one has none for Sign, so the name is given.
    EXPECT_EQ(Utils::EnumUtil::DescriptionAttribute(Sign::Plus), "Plus");
}

TEST(Collections, SeededShufflesAreTheSameEverywhereAndGoOnUnseeded) {
    using namespace Utils::RandomExtension;
    auto digits = [] { return std::vector{0, 1, 2, 3, 4, 5, 6, 7, 8, 9}; };
    auto first = digits(), second = digits(), again = digits();
    Shuffle(first, 42);
    EXPECT_EQ(first, (std::vector{9, 0, 4, 2, 5, 7, 3, 8, 1, 6}));
    Shuffle(second);
    Engine::SeededRandom sequence(42);
    // The same list is filled anew and shuffled twice from one generator, so it ends with the
    // second shuffle after seed 42, as `second` should.
    for (auto* list : {&again, &again}) ShuffleList(sequence, *list = digits());
    EXPECT_EQ(second, again);
    EXPECT_EQ(RandomItem(digits(), 0), 7);
    EXPECT_EQ(RandomItem(std::vector<Engine::Colour>()), (Engine::Colour{0, 0, 0, 0}));
}

}
