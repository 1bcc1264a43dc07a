/*
 * Plays for the computer by setting _verticalInput, which Player reads when it is free to act.
 * ActivateAI hooks up the bear's rest events and starts a routine that alternates pauses with
 * play. During play, OnFrame lets more than _decisionTime seconds pass between decisions to halt,
 * go home or go out, and a choice holds until the next one. OnGameEnd halts it and stops the
 * routine.
 */
#include "games/snowtreasure/input/AIInputModule.h"

#include "engine/random/Random.h"
#include "engine/time/Time.h"
#include "games/snowtreasure/SnowTreasureEvents.h"
#include "games/snowtreasure/SnowTreasureSingleton.h"
#include "games/snowtreasure/players/Player.h"

namespace Kelvex::Games::SnowTreasure::InputModules {

int AIInputModule::QuestionTimeDuration() { return Random::Int(10, 15); }
int AIInputModule::PlayTimeDuration() { return Random::Int(15, 20); }

void AIInputModule::ActivateAI() {
    _activated = true;
    auto& events = *SnowTreasureEvents::Instance();
    events.onRestEnd.Add({this, &AIInputModule::OnRestEnd});
    events.onRestStart.Add({this, &AIInputModule::OnRestStart});
    events.onGameEnd.Add({this, &AIInputModule::OnGameEnd});
    StartRoutine(*this, AnswerQuestions());
}

Routine AIInputModule::AnswerQuestions() {
    while (true) {
        _answeringQuestions = true;
        // No decision is made during a pause, so the last direction would otherwise stay in force.
        Halt();
        co_await RealSeconds(float(QuestionTimeDuration()));
        _answeringQuestions = false;
        co_await RealSeconds(float(PlayTimeDuration()));
    }
}

void AIInputModule::OnFrame() {
    if (!_activated || _answeringQuestions || Time::Seconds() <= _lastDecisionTime + _decisionTime) return;
    Decide();
    _lastDecisionTime = Time::Seconds();
}

void AIInputModule::Decide() {
    if (shouldHide && willHide) return Halt();
    if (HasEnough()) Withdraw();
    else Advance();
    // Once it has banked, it thinks anew.
    if (player->CurrentState() == Player::State::Caching) _collectionQuota = 0;
}

bool AIInputModule::HasEnough() { return player->Receptacle()->Store() >= CollectionQuota(); }

int AIInputModule::CollectionQuota() {
    if (_collectionQuota) return _collectionQuota;
    _collectionQuota = Random::Int(_collectionQuotaMin, _collectionQuotaMax);
    auto& config = *SnowTreasureSingleton::Instance()->GameConfig();
    int store = player->Receptacle()->Store();
    // With an empty box, a limit of 12 and a draw of 18, the quota becomes 12, which a capped box
    // can reach.
    if (config.hardLimit && store + _collectionQuota > config.receptacleLimit) _collectionQuota = config.receptacleLimit - store;
    return _collectionQuota;
}

void AIInputModule::OnRestEnd() {
    shouldHide = true;
    auto state = player->CurrentState();
    bool isHome = state == Player::State::Caching || state == Player::State::CanCache;
    // At home it surely hides; elsewhere a draw of 1 makes it carry on while shouldHide is set.
    willHide = isHome || Random::Int(1, failChance) != 1;
}

void AIInputModule::OnGameEnd() {
    Halt();
    StopRoutines(*this);
    _activated = false;
}

REGISTER_TYPE(AIInputModule)

}
