#pragma once
#include <string>

#include "engine/describe/Kind.h"
#include "engine/describe/Type.h"

namespace Kelvex::Games::Animals {

/// What a round asks of the animals.
enum class AnimalsScoreCategory { Strength, Speed, Deadliness, Cuteness, Camouflage, Intelligence, ColdClimate, HotClimate };
DESCRIBE_ENUM(AnimalsScoreCategory, Strength, Speed, Deadliness, Cuteness, Camouflage, Intelligence, ColdClimate, HotClimate)

namespace AnimalsScoreCategoryExtensions {

constexpr const char* ANIMALS_CATEGORY_KEY_PREFIX = "Games/animals3D_Category_";

/// As the round's title says it.
std::string ToLocalisedString(AnimalsScoreCategory category);
/// In plain English, for a language that has no text for it.
std::string ToString(AnimalsScoreCategory category);

}

}
