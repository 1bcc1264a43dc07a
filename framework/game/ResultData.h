#pragma once
#include <string>

#include "engine/describe/Type.h"

namespace Kelvex::GameResultsScreen {

/// What a line of a game's results tells.
enum class ResultType {
    Unassigned = 0, MainScore = 1, ObjectsCollected = 5, ObjectsHit = 6, ObjectsPiled = 7, ObjectsFreed = 8,
    Distance = 15, Speed = 16, BestCombo = 25, TimesDamaged = 26, AmountRevealed = 27, Tricks = 28, ShotsFired = 29,
    Rank = 30, Bonus = 50
};
DESCRIBE_ENUM(ResultType, Unassigned, MainScore, ObjectsCollected, ObjectsHit, ObjectsPiled, ObjectsFreed, Distance,
              Speed, BestCombo, TimesDamaged, AmountRevealed, Tricks, ShotsFired, Rank, Bonus)

/// One line of a game's results, as the game reports it. What needs a format (a time, a unit) is given as a text.
struct ResultData {
    std::string resultStr;
    ResultType resultType = ResultType::Unassigned;

    ResultData(std::string text, ResultType type) : resultStr(std::move(text)), resultType(type) {}
    ResultData(float number, ResultType type);
    ResultData(int number, ResultType type) : resultStr(std::to_string(number)), resultType(type) {}
};

}
