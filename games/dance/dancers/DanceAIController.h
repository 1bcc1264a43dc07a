#pragma once
#include "core/timer/Timer.h"
#include "games/dance/dancers/Dancer.h"

namespace Kelvex::Games::Dance {

/// Lets the computer's dancer dance. It has neither stars nor a score.
class DanceAIController : public Component {
public:
    void ActivateAI(Dance::Dancer& dancer);
    void Deactivate() { _timer.ClearAllEvents(); }
    void BotAnswerCorrectly();
    void HandleAICorrectAnswer() { _dancer->OnSuccessfulHit(); }
    Ref<Dance::Dancer> Dancer() const { return _dancer; }
    void OnFrame() override;

private:
    /// Seconds between two hits, and how much more or less it may be.
    float botQuestionAnswerRate = 2, botAnswerRateVariance = 1;
    Common::Timer _timer;
    Ref<Dance::Dancer> _dancer;
    DESCRIBE(DanceAIController, (Component), botQuestionAnswerRate, botAnswerRateVariance)
};

}
