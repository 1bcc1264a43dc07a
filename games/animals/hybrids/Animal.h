#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/language/Language.h"
#include "engine/sound/AudioClip.h"
#include "games/animals/rounds/AnimalsScoreCategory.h"

namespace Kelvex::Games::Animals {
using namespace Engine;

enum class AnimalPart { Front, Back, Both };
DESCRIBE_ENUM(AnimalPart, Front, Back, Both)

struct AnimalScore {
    AnimalsScoreCategory _category = AnimalsScoreCategory::Strength;
    int _score = 0;
    DESCRIBE(AnimalScore, (), _category, _score)
};

/// One that children are offered, and whose halves they mix.
struct Animal {
    /// Its place in the game's list, by which devices tell each other of it.
    int _id = 0;
    /// Of the whole animal, and what its halves add to the name of a mixed one.
    LocalisedText _name, _frontName, _backName;
    /// The figures of its halves.
    std::string _armatureFrontName, _armatureBackName;
    AssetRef<Sprite> _buttonImageNormal, _buttonImagePressed;
    AssetRef<AudioClip> _soundEffect;
    /// What either half is worth.
    std::vector<AnimalScore> _scores;

    /// 0 in a category that it knows nothing of.
    int ScoreFor(AnimalsScoreCategory category) const;
    DESCRIBE(Animal, (), _id, _name, _frontName, _backName, _armatureFrontName, _armatureBackName, _buttonImageNormal, _buttonImagePressed,
             _soundEffect, _scores)
};

}
