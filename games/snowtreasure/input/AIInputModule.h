#pragma once
#include "engine/routines/Routine.h"
#include "games/snowtreasure/GameConfig.h"
#include "games/snowtreasure/input/InputModule.h"

namespace Kelvex::Games::SnowTreasure::InputModules {

/// The computer's player. It fetches a few things, brings them home, stands still now and then as if it had questions to
/// answer, and sometimes forgets to stop when the bear stirs.
class AIInputModule : public InputModule {
public:
    void ActivateAI();
    /// How much it wants to have in its box before it goes home.
    int CollectionQuota();

    void OnFrame() override;

private:
    static int QuestionTimeDuration();
    static int PlayTimeDuration();
    void Halt() { _verticalInput = 0; }
    void Withdraw() { _verticalInput = 1; }
    void Advance() { _verticalInput = -1; }
    bool HasEnough();
    void Decide();
    Routine AnswerQuestions();
    void OnRestEnd();
    void OnRestStart() { shouldHide = false; }
    void OnGameEnd();

    int _collectionQuotaMin = 5, _collectionQuotaMax = 20;
    /// 0 while it has none.
    int _collectionQuota = 0;
    bool _activated = false;
    /// Seconds between two decisions.
    float _decisionTime = 0.75f;
    double _lastDecisionTime = 0;
    /// It walks on one time in so many minus one.
    int failChance = 4;
    bool willHide = false, shouldHide = false, _answeringQuestions = false;
    DESCRIBE(AIInputModule, (InputModule), _collectionQuotaMin, _collectionQuotaMax, _decisionTime, failChance)
};

}
