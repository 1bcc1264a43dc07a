#pragma once
#include "engine/describe/Type.h"
#include "engine/object/Component.h"

namespace Kelvex::GamesFramework::Tracking {

/// Counts all answers of a game, repeated ones too, and the coins that they brought or would have brought.
class QuestionTracker : public Engine::Component {
public:
    int CorrectAnswers() const { return _correctAnswers; }
    int IncorrectAnswers() const { return _incorrectAnswers; }
    int CoinsGained() const { return _coinsGained; }
    int CoinsMissed() const { return _coinsMissed; }

    void AnsweredCorrectly(int coinValue) {
        ++_correctAnswers;
        _coinsGained += coinValue;
    }
    void AnsweredIncorrectly(int coinValue) {
        ++_incorrectAnswers;
        _coinsMissed += coinValue;
    }

private:
    int _correctAnswers = 0, _incorrectAnswers = 0, _coinsGained = 0, _coinsMissed = 0;
    DESCRIBE(QuestionTracker, (Engine::Component))
};

}
