/*
 * Runs the climb from stalk to stalk. While the bean is active, OnFrame watches its height for a
 * finish or a fall, switches it off and raises the event; the handlers added in Subscribe then
 * count, show messages and, after a delay, let the child go on through LetMoveOn and MoveOn.
 * Refresh clears what belongs to one try, while the game's heights and stars stay in totals of
 * their own. Once EndGame has set _isGameOver, OnFrame, MoveOn and both ways to lose return at
 * once.
 */
#include "games/davezuro/BounceGameController.h"

#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "games/davezuro/BounceGameConstants.h"
#include "games/davezuro/BounceGameSingleton.h"
#include "games/davezuro/bean/RotateLevel.h"
#include "games/davezuro/display/BounceGameProgressIndicator.h"
#include "games/davezuro/display/BounceTreesDisplay.h"
#include "games/davezuro/display/LivesManager.h"
#include "games/davezuro/display/PlusText.h"
#include "games/davezuro/modes/BounceGameDifficultyManager.h"

namespace Kelvex::Games::DaveZuro {

namespace Messages = BounceGameConstants::Messages;
namespace Sounds = BounceGameConstants::Sounds;
using namespace BounceGameConstants::Config;

namespace {
BounceGameSingleton& TheGame() { return *BounceGameSingleton::Instance(); }
int Rounded(float height) { return int(Round(height)); }
}

void BounceGameController::OnCreated() {
    // Gravity and the fixed step are not this component's own, so the old values are kept for
    // OnDestroyed to put back.
    _originalProjectGravity = std::exchange(Physics::Now().gravity, GRAVITY);
    _originalProjectFixedDeltaTime = Time::FixedStep();
    Time::SetFixedStep(FIXED_DELTA_TIME);
    _originalJumpAudioPitch = jumpAudio->pitch;
    if (collectiblesScoreParent) collectiblesScoreParent->SetActive(false);
}

void BounceGameController::OnDestroyed() {
    Physics::Now().gravity = _originalProjectGravity;
    Time::SetFixedStep(_originalProjectFixedDeltaTime);
}

void BounceGameController::Subscribe() {
    auto& events = *BounceGameEvents::Instance();
    events.onPlayerFall.Add({this, &BounceGameController::OnPlayerFall});
    events.onLevelCompleted.Add({this, &BounceGameController::OnTowerCompleted});
    events.onPlayerStopped.Add({this, [this](Player&, Platform&) { OnPlayerStopped(); }});
    events.onCollectibleObtained.Add({this, &BounceGameController::UpdateCollectiblesScore});
    events.onPlayerContinued.Add({this, &BounceGameController::OnPlayerContinued});
    events.onPlayerJumped.Add({this, &BounceGameController::OnPlayerJump});
    events.onLivesDepleted.Add({this, &BounceGameController::OnLivesDepleted});
    events.onLifeLost.Add({this, &BounceGameController::OnLifeLost});
    // The button skips the _playerCanProceed test that OnFrame makes for a tap, so it works in the
    // middle of a climb too.
    events.onRefreshButtonPressed.Add({this, &BounceGameController::MoveOn});
}

void BounceGameController::Initialise() {
    if (collectiblesScoreParent) collectiblesScoreParent->SetActive(TheGame().Config().displayGems);
}

// A stalk begins

void BounceGameController::Refresh() {
    // The child can move on before the 1.5 seconds after a finish are over; a hide still waiting
    // would then take the new stalk's bean away.
    _hiding.Stop();
    Celebrate(false);
    TheGame().ShowMessage(Messages::TAP_TO_CONTINUE, false);
    _playerCanProceed = _hasPlayerFinishedCurrentTower = false;
    _isPlayerActive = true;
    _highestPlayerHeightThisTower = _lastPlatformHeight = 0;
    // Stars of a failed try are lost here; those of a finished stalk were moved to the game's
    // total by OnTowerCompleted.
    _collectiblesScoreThisTower = 0;
    StartSetup();
}

void BounceGameController::StartSetup() {
    auto& config = TheGame().Config();
    auto& difficulties = *TheGame().difficultyManager;
    int maxLevel = config.finiteNumberOfTowers ? config.maximumNumberOfTowers : 1;
    difficulties.SetCurrentDifficultyConfig(difficulties.ReturnDifficultyConfig(_currentLevel, maxLevel));
    if (trophyRenderer) trophyRenderer->materials = {difficulties.CurrentDifficultyConfig()->trophyMat};
    // 30 leaves on the first stalk, 35 on the second, 40 on the third. Being above 0 from here on,
    // it also lets OnFrame and MoveOn work.
    _numberOfPlatforms = _currentLevel * 5 + 30;
    if (progressIndicator) {
        progressIndicator->SetLevelTexts(_currentLevel);
        // Until the instructions are closed the bar stays away, and CloseInitialUI is what brings
        // it up.
        if (_initialUIClosed) progressIndicator->Show(config.visibleProgressIndicator);
    }
    ShowCollectiblesScore();
}

void BounceGameController::MoveOn() {
    if (_numberOfPlatforms == 0 || _isGameOver) return;
    TheGame().RefreshAll();
    TheGame().HideAllMessages();
}

/// By a touch, a key, or after a while by itself.
void BounceGameController::LetMoveOn(const char* message) {
    if (_isGameOver) return;
    _playerCanProceed = true;
    TheGame().ShowMessage(message);
    Animate::Call(*this, AUTO_PROCEED_DELAY, {this, [this] {
        // Refresh clears the flag, so this call does nothing if it comes while the next climb is
        // under way.
        if (_playerCanProceed) MoveOn();
    }});
}

// Where the bean is

float BounceGameController::HighestPlayerHeightThisTower() {
    // Asking also records: each call takes the maximum anew, and OnFrame calls it through
    // PlayerHasFallen, which keeps the peak current during a climb.
    return _highestPlayerHeightThisTower = std::max(_highestPlayerHeightThisTower, player->Position().y);
}
bool BounceGameController::PlayerHasFinished() const { return player->Position().y > finishLine->Position().y; }
// With a best height of 9.5 and hasFallenVal at 6, the bean is lost once it is below 3.5.
bool BounceGameController::PlayerHasFallen() { return player->Position().y < HighestPlayerHeightThisTower() - hasFallenVal; }
bool BounceGameController::IsPlayerOnFinalTower() const { return _currentLevel + 1 >= TheGame().Config().maximumNumberOfTowers; }

void BounceGameController::OnFrame() {
    if (_numberOfPlatforms == 0 || _isGameOver) return;
    if (!_isPlayerActive) {
        if (_playerCanProceed && MayPlay() && Input::SubmitWentDown()) MoveOn();
    } else if (PlayerHasFinished()) {
        constexpr float fliesOn = 1.5f;
        // The bean is switched off before the event goes out, so a try reports its finish or fall
        // once, and later frames only wait for a tap.
        DisablePlayer(fliesOn, true);
        BounceGameEvents::Instance()->onLevelCompleted();
    } else if (PlayerHasFallen()) {
        DisablePlayer(0, false);
        BounceGameEvents::Instance()->onPlayerFall();
    }
}

void BounceGameController::DisablePlayer(float delay, bool withConfetti) {
    _isPlayerActive = false;
    _hiding.Stop();
    if (delay == 0) return HidePlayer(withConfetti);
    _hiding = Animate::Call(*this, delay, {this, [this, withConfetti] { HidePlayer(withConfetti); }}, true);
}

void BounceGameController::HidePlayer(bool withConfetti) {
    player->SetActive(false);
    if (withConfetti && confettiPopTemplate) Copy(*confettiPopTemplate, player->Position(), confettiPopTemplate->Rotation());
}

void BounceGameController::OnPlayerJump(Vec3 position) {
    constexpr float higher = 0.2f;
    // Only a leaf at least 0.2 above the last best one counts as higher. Landing on the same leaf
    // or a lower one puts the pitch back to 1; from there two higher leaves sound at 1.05 and
    // 1.1025.
    if (position.y < _lastPlatformHeight + higher) {
        jumpAudio->pitch = 1;
        return jumpAudio->Play();
    }
    jumpAudio->pitch *= 1.05f;
    jumpAudio->Play();
    _lastPlatformHeight = position.y;
    ShowProgress();
    // The first leaves may lie so that it gets up there by itself.
    if (position.y > 1 && TheGame().rotateLevel->WasTurned() && _initialUIShown && !_initialUIClosed) CloseInitialUI(false);
}

void BounceGameController::OnPlayerStopped() {
    jumpAudio->pitch = _originalJumpAudioPitch - 0.4f;
    jumpAudio->Play();
}
void BounceGameController::OnPlayerContinued() { jumpAudio->pitch = _originalJumpAudioPitch; }

void BounceGameController::ShowProgress() {
    // The best height counts, so the display doesn't sink when the bean drops. At 15 of 30 the
    // progress is 0.5 and the particles' rate 2.
    float progress = HighestPlayerHeightThisTower() / float(TheGame().FinishLineHeight());
    if (progressIndicator) progressIndicator->SetProgress(progress);
    if (TheGame().treesDisplay && TheGame().Config().visibleTreesUI) TheGame().treesDisplay->SetProgress(progress);
    backgroundParticles->rate = progress * 4;
}

// Stars

void BounceGameController::UpdateCollectiblesScore(int points) {
    // The results are there already.
    if (_isGameOver) return;
    // Those that it meets as it flies on above a finished stalk are its to keep.
    (_hasPlayerFinishedCurrentTower ? _collectiblesScoreThisGame : _collectiblesScoreThisTower) += points;
    ShowCollectiblesScore();
    if (points > 0 && TheGame().Config().collectiblesPlusEffect)
        Copy(plusEffect, player->Position() + Vec3(0, 0.7f, 0), plusEffect->Object().Rotation()).SetAmount(points);
}

void BounceGameController::ShowCollectiblesScore() {
    collectiblesScoreText->SetText(std::to_string(_collectiblesScoreThisGame + _collectiblesScoreThisTower));
}

// How to turn the stalk

void BounceGameController::ShowInitialUI() {
    TheGame().ShowMessage(Messages::HOLD_TO_ROTATE);
    _initialUIShown = true;
}

void BounceGameController::AutoCloseInitialUI() {
    _autoCloseInitialUITween = Animate::Call(*this, AUTO_PROCEED_DELAY, {this, [this] {
        if (!_initialUIClosed) CloseInitialUI(false);
    }});
}

void BounceGameController::CloseInitialUI(bool byFall) {
    _initialUIClosed = true;
    // After a fall the bar stays hidden until StartSetup begins the next try.
    if (!byFall && progressIndicator) progressIndicator->Show(TheGame().Config().visibleProgressIndicator);
    TheGame().ShowMessage(Messages::HOLD_TO_ROTATE, false);
    BounceGameEvents::Instance()->onInitialUIClosed(byFall);
}

// A fall

void BounceGameController::OnPlayerFall() {
    if (progressIndicator) progressIndicator->Show(false);
    TheGame().ShowMessage(Messages::HOLD_TO_ROTATE, false);
    _hasPlayerFinishedCurrentTower = false;
    TheGame().PlaySound(Sounds::PLAYER_FALL);
    KeepHighestHeight();
    if (_initialUIShown && !_initialUIClosed) {
        _autoCloseInitialUITween.Stop();
        CloseInitialUI(true);
    }
    // With lives on, the retry waits for onLifeLost, and OnLifeLost offers none when 0 are left.
    if (!TheGame().LivesEnabled()) PrepareRetry();
}

void BounceGameController::KeepHighestHeight() {
    if (HighestPlayerHeightThisTower() > float(_highestHeightReachedThisTower))
        _highestHeightReachedThisTower = Rounded(HighestPlayerHeightThisTower());
}

void BounceGameController::PrepareRetry() {
    Animate::Call(*this, TAP_TO_RETRY_DELAY, {this, [this] { LetMoveOn(Messages::TAP_TO_RETRY); }});
}

void BounceGameController::OnLifeLost(int remaining) {
    if (remaining != 0) PrepareRetry();
}

// A stalk is climbed

void BounceGameController::OnTowerCompleted() {
    auto& config = TheGame().Config();
    if (progressIndicator) progressIndicator->Show(false);
    TheGame().ShowMessage(Messages::TAP_TO_CONTINUE, false);
    // From here on UpdateCollectiblesScore adds to the game's total, so stars met on the way up
    // survive the next Refresh.
    _hasPlayerFinishedCurrentTower = true;
    // Has to come before the count goes up, as IsPlayerOnFinalTower needs the index of the stalk
    // just climbed. Of three stalks the last has index 2; with the count raised first, the second
    // would pass for it.
    Celebrate(true);
    ++_currentLevel;
    _totalHeightClimbedThisGame += TheGame().FinishLineHeight();
    _highestHeightReachedThisTower = 0;
    _collectiblesScoreThisGame += std::exchange(_collectiblesScoreThisTower, 0);
    if (config.finiteNumberOfTowers && _currentLevel >= config.maximumNumberOfTowers) return EndGame(true, 3);
    Animate::Call(*this, TAP_TO_CONTINUE_DELAY, {this, [this] { LetMoveOn(Messages::TAP_TO_CONTINUE); }});
}

void BounceGameController::Celebrate(bool on) {
    auto& config = TheGame().Config();
    if (on) {
        confetti->Play();
        TheGame().PlaySound(Sounds::LEVEL_COMPLETED);
    } else {
        confetti->Stop();
    }
    if (progressIndicator) progressIndicator->SetCelebration(on);
    bool isDone = on && (!config.finiteNumberOfTowers || IsPlayerOnFinalTower());
    TheGame().ShowMessage(Messages::LEVEL_DONE, isDone);
    if (isDone) TheGame().PlaySound(Sounds::GAME_COMPLETED);
}

// The end

/// What was climbed and collected of a stalk that nobody will finish.
void BounceGameController::CountUnfinishedTower() {
    // A finished one is counted, and the next has not begun.
    if (!_hasPlayerFinishedCurrentTower) {
        // Tries that reached 18 and then 11 count as 18 with the setting and as 11 without.
        bool best = TheGame().Config().useHighestHeightReachedPerTower;
        _totalHeightClimbedThisGame += best ? _highestHeightReachedThisTower : Rounded(HighestPlayerHeightThisTower());
    }
    _collectiblesScoreThisGame += _collectiblesScoreThisTower;
    TheGame().HideAllMessages();
}

void BounceGameController::OnTimerDepleted() {
    if (_isGameOver) return;
    // The running try may not have been through OnPlayerFall, so its height is recorded before it
    // is counted.
    KeepHighestHeight();
    CountUnfinishedTower();
    TheGame().ShowMessage(Messages::OUT_OF_TIME);
    // Confetti only where the bean is still to be seen, not after it has fallen or flown off.
    DisablePlayer(0, player->IsActive());
    EndGame(false, 3);
}

void BounceGameController::OnLivesDepleted() {
    if (_isGameOver) return;
    CountUnfinishedTower();
    TheGame().ShowMessage(Messages::OUT_OF_LIVES, true, 1);
    EndGame(false, 4);
}

void BounceGameController::EndGame(bool won, float delay) {
    // Set before the event goes out, so whatever that sets off finds the game over already and
    // can't count the stalk again.
    _isGameOver = true;
    auto& config = TheGame().Config();
    bool hasAllLives = config.livesEnabled && TheGame().LivesRemaining() == config.livesAvailable;
    BounceGameResults results{_collectiblesScoreThisGame, _totalHeightClimbedThisGame, won && hasAllLives ? config.noLivesLostBonus : 0};
    BounceGameEvents::Instance()->onGameEnd(results, delay);
}

REGISTER_TYPE(BounceGameController)

}
