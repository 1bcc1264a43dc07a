/*
 * Looks up what half an animal is worth in a category.
 */
#include "games/animals/hybrids/Animal.h"

namespace Kelvex::Games::Animals {

int Animal::ScoreFor(AnimalsScoreCategory category) const {
    // If a category is listed twice, the first entry counts.
    auto found = std::ranges::find(_scores, category, &AnimalScore::_category);
    return found == _scores.end() ? 0 : found->_score;
}

REGISTER_TYPE(AnimalScore)
REGISTER_TYPE(Animal)

}
