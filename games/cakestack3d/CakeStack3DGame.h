#pragma once
#include "core/clock/CountdownClock.h"
#include "engine/animation/Animate.h"
#include "engine/object/Layers.h"
#include "framework/game/Game.h"
#include "online/records/GameMetadata.h"

namespace Kelvex::Games::CakeStack3D {
using namespace Engine;

class CakeMonster;
class CakeStack;
class GrabbingHandCursor;

/// What is drawn over what: the cake, then all that is free of it.
enum class SortingLayer { Cake, GameForeground };

/// Feeding a monster until it bursts: a right answer is worth so many slices of the cake. The score is the time that it took,
/// in tenths of a second; questions don't count.
class CakeStack3DGame : public Common::Game {
public:
    static constexpr int ACHIEVEMENT_TIME_SINCE_START = 700;
    static constexpr float ASK_QUESTION_DELAY = 0.5f;
    /// Where the monster is, and each slice that has left the cake.
    static int ForegroundLayer() { return Layers::Use("HookedItem"); }
    static constexpr SortingLayer ForegroundSortingLayer = SortingLayer::GameForeground;

    /// The time played so far, in tenths of a second.
    int SecondsSinceStart() const;
    /// Won, or out of time: nothing counts any more.
    bool IsOver() const { return _gameLifecycle->FinishedPlaying(); }

    /// A slice was dropped, or eaten out of the hand.
    void UseTurn();
    void WinGame();

    void OnCreated() override;
    void StartGame() override;
    void CorrectAnswerLockoutEnded(const Common::Answer& answer) override;
    void OnDestroyed() override { _askQuestionDelayTween.Stop(); }

private:
    void EndTurns();
    void AskQuestion();
    void TimeIsUp();
    void GoToEndScreen();

    Ref<CakeStack> _cakeStack;
    Ref<CakeMonster> _monster;
    Ref<GrabbingHandCursor> _grabbingHandCursor;
    /// In seconds: of play, and from the win to the end screen.
    float _gameTimeout = 240, _exitDelay = 5;
    AssetRef<GamesFramework::Common::GameMetadata> _metadata;
    Ref<Kelvex::Common::UI::CountdownClock> _countdownClock;

    int _remainingTurns = 0;
    Animation _askQuestionDelayTween;
    DESCRIBE(CakeStack3DGame, (Game), _cakeStack, _monster, _grabbingHandCursor, _gameTimeout, _exitDelay, _metadata, _countdownClock)
};

}
