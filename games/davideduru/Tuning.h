#pragma once
#include "core/progress/ProgressBar.h"
#include "engine/describe/IChecked.h"

/// How long and how hard the game is: both stand on its object.
namespace Kelvex::Games::DavidEduru {
using namespace Engine;

/// Rounds of questions, and the time to play that each one earns.
class QuizManager : public Component, public IChecked {
public:
    std::string FindFault() const override {
        return timeBetweenQuizzes > 0 ? "" : "timeBetweenQuizzes must be above 0";
    }

    int numRounds = 5, questionsPerRound = 3;
    Ref<Loading::ProgressBar> timerProgressBar;
    /// In seconds: a full bar; what a vegetable adds and over how long; what a tin takes.
    float timeBetweenQuizzes = 18, timeAddedPerVegetable = 0.4f, fillingSpeedDelay = 0.5f,
          timeLostPerTinCan = 2;
    /// How much faster the time runs for each vegetable on the ground.
    float depletionSpeedIncrementPerVegetableLose = 0.1f;
    DESCRIBE(QuizManager, (Component), numRounds, questionsPerRound, timerProgressBar, timeBetweenQuizzes,
             timeAddedPerVegetable, fillingSpeedDelay, timeLostPerTinCan,
             depletionSpeedIncrementPerVegetableLose)
};

/// What is thrown, and how the truck gets busier.
class GameplayManager : public Component, public IChecked {
public:
    std::string FindFault() const override {
        return vegetablesNeededToIncreaseDificulty > 0
                   ? ""
                   : "vegetablesNeededToIncreaseDificulty must be above 0";
    }

    /// Who has caught so many in a row gets tins as well, with this chance each time.
    int minStreakToSpawnGarbage = 4;
    float garbageProbability = 0.2f;
    /// After each so many the truck throws more of them, likelier, and after another time.
    int vegetablesNeededToIncreaseDificulty = 8, vegetablesIncrement = 1;
    float vegetableSpawnProbabilityIncrement = 0.04f, timeBetweenLaunches = -0.04f;
    DESCRIBE(GameplayManager, (Component), minStreakToSpawnGarbage, garbageProbability,
             vegetablesNeededToIncreaseDificulty, vegetablesIncrement, vegetableSpawnProbabilityIncrement,
             timeBetweenLaunches)
};

}
