#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::ZezovadaVevoza {
using namespace Engine;

class Stoner;

/// Answers for the computer, which races against a child who is alone.
class BotStonerController : public Component {
public:
    int Score = 0;

    void Activate(ZezovadaVevoza::Stoner& stoner, int playerIndex);
    void Deactivate() { _timer.ClearAllEvents(); }
    bool InUse() const { return bool(_stoner); }
    const Ref<ZezovadaVevoza::Stoner>& Stoner() const { return _stoner; }
    void OnFrame() override { _timer.Tick(Time::Step()); }

private:
    void AnswerQuestion();

    /// Seconds between two answers: longer than its hops take, else it turns round in the air.
    float _answerDelay = 11;
    /// From 0 to 1.
    float _correctAnswerFrequency = 0.8f;
    int _maxQuestionValue = 1;

    Timer _timer;
    Ref<ZezovadaVevoza::Stoner> _stoner;
    DESCRIBE(BotStonerController, (Component), _answerDelay, _correctAnswerFrequency, _maxQuestionValue)
};

}
