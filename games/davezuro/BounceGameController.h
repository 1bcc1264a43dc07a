#pragma once
#include "framework/game/Kit.h"
#include "games/davezuro/BounceGameEvents.h"

namespace Kelvex::Games::DaveZuro {

class BounceGameProgressIndicator;
class PlusText;

/// Leads from stalk to stalk: it sees when the bean has climbed one or fallen off, counts height and stars, and ends the game.
class BounceGameController : public Component {
public:
    /// Hears what happens, from when the child has chosen how to play.
    void Subscribe();
    void Initialise();
    /// Begins a stalk, for the first time or once more.
    void Refresh();

    /// How to turn the stalk.
    void ShowInitialUI();
    void AutoCloseInitialUI();
    bool InitialUIShown() const { return _initialUIShown; }

    /// The game's time is up.
    void OnTimerDepleted();

    int NumberOfPlatforms() const { return _numberOfPlatforms; }
    bool HasPlayerFinishedCurrentTower() const { return _hasPlayerFinishedCurrentTower; }
    /// It jumps, or waits on a leaf.
    bool IsPlayerActive() const { return _isPlayerActive; }
    bool IsGameOver() const { return _isGameOver; }

    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    // The stalk
    void StartSetup();
    void MoveOn();
    void LetMoveOn(const char* message);
    float HighestPlayerHeightThisTower();
    bool PlayerHasFinished() const;
    bool PlayerHasFallen();
    bool IsPlayerOnFinalTower() const;
    void DisablePlayer(float delay, bool withConfetti);
    void HidePlayer(bool withConfetti);
    void Celebrate(bool on);
    void KeepHighestHeight();
    void CountUnfinishedTower();

    // What happens
    void OnPlayerJump(Vec3 position);
    void OnPlayerStopped();
    void OnPlayerContinued();
    void UpdateCollectiblesScore(int points);
    void OnPlayerFall();
    void OnTowerCompleted();
    void OnLifeLost(int remaining);
    void OnLivesDepleted();
    void PrepareRetry();
    void EndGame(bool won, float delay);

    // What shows it
    void ShowProgress();
    void ShowCollectiblesScore();
    void CloseInitialUI(bool byFall);

    Ref<AudioSource> jumpAudio;
    /// Stands on top of the stalk. A scene may do without it, the counter of stars and the bar.
    Ref<Renderer> trophyRenderer;
    /// Where the bean goes away.
    Ref<SceneObject> confettiPopTemplate;
    Ref<SceneObject> finishLine, player;
    /// More and more of them towards the top.
    Ref<ParticleSystem> backgroundParticles;
    Ref<PlusText> plusEffect;
    Ref<SceneObject> collectiblesScoreParent;
    Ref<Text> collectiblesScoreText;
    Ref<BounceGameProgressIndicator> progressIndicator;
    Ref<ParticleSystem> confetti;
    /// How far below its best height the bean is lost.
    float hasFallenVal = 6;

    /// None before the first stalk.
    int _numberOfPlatforms = 0;
    bool _hasPlayerFinishedCurrentTower = false, _isPlayerActive = true, _isGameOver = false;
    bool _initialUIShown = false, _initialUIClosed = false;
    Animation _autoCloseInitialUITween;
    /// Of this try, and where the bean last got higher.
    float _highestPlayerHeightThisTower = 0, _lastPlatformHeight = 0;
    /// Of all tries at this stalk.
    int _highestHeightReachedThisTower = 0;
    int _totalHeightClimbedThisGame = 0, _collectiblesScoreThisGame = 0, _collectiblesScoreThisTower = 0;
    Vec3 _originalProjectGravity{0};
    float _originalProjectFixedDeltaTime = 0;
    /// The child may go on: try again, or climb the next stalk.
    bool _playerCanProceed = false;
    float _originalJumpAudioPitch = 1;
    /// From 0.
    int _currentLevel = 0;
    /// The bean goes away a little after the finish.
    Animation _hiding;
    DESCRIBE(BounceGameController, (Component), jumpAudio, trophyRenderer, confettiPopTemplate, finishLine, player, backgroundParticles,
             plusEffect, collectiblesScoreParent, collectiblesScoreText, progressIndicator, confetti, hasFallenVal)
};

}
