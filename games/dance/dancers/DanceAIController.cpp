/*
 * Makes a computer dancer hit by itself: ActivateAI sets a timer, OnFrame advances it, and each
 * hit schedules the next until Deactivate clears the events.
 */
#include "games/dance/dancers/DanceAIController.h"

#include "engine/random/Random.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::Dance {

void DanceAIController::ActivateAI(Dance::Dancer& dancer) {
    _dancer = dancer;
    _timer.AddEvent(botQuestionAnswerRate, {this, &DanceAIController::BotAnswerCorrectly});
}

void DanceAIController::BotAnswerCorrectly() {
    HandleAICorrectAnswer();
    // With the defaults of 2 and 1 the next hit comes 1 to 3 seconds later, so the rhythm is
    // uneven.
    _timer.AddEvent(botQuestionAnswerRate + Random::Float(-1, 1) * botAnswerRateVariance, {this, &DanceAIController::BotAnswerCorrectly});
}

void DanceAIController::OnFrame() { _timer.Tick(Time::Step()); }

REGISTER_TYPE(DanceAIController)

}
