#pragma once
#include "engine/object/Component.h"
#include "engine/describe/Type.h"

namespace Kelvex::Questions {

/// Counts a game's answers, repeats included, and what they were worth.
class QuestionTracker : public Engine::Component {
public:
    int CorrectAnswers = 0, IncorrectAnswers = 0, CoinsGained = 0, CoinsMissed = 0;
    void AnsweredCorrectly(int coinValue) { ++CorrectAnswers, CoinsGained += coinValue; }
    void AnsweredIncorrectly(int coinValue) { ++IncorrectAnswers, CoinsMissed += coinValue; }
    DESCRIBE(QuestionTracker, (Engine::Component))
};

}
