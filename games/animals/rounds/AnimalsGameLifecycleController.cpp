/*
 * Runs the rounds by two clocks that start each other: StartNewCategory opens placement and, when
 * time is up, ShowScores opens the scores, whose clock calls StartNewCategory again until the
 * rounds are used up. BeginLifecycle must come first, since CurrentCategory needs the shuffled
 * list. Drops by others can reopen the count early in the scores.
 */
#include "games/animals/rounds/AnimalsGameLifecycleController.h"

#include "core/collections/EnumUtil.h"
#include "core/language/ScriptLocalization.h"
#include "games/animals/AnimalsGame.h"
#include "games/animals/AnimalsMultiplayer.h"
#include "games/animals/panels/AnimalsPlayerPanelController.h"

namespace Kelvex::Games::Animals {

using enum AnimalsGameLifecycleState;

void AnimalsGameLifecycleController::OnCreated() {
    _playerPanelController->PlacedByOthers.Add({this, &AnimalsGameLifecycleController::CountLate});
}

void AnimalsGameLifecycleController::BeginLifecycle(int seed) {
    _currentRound = 0;
    _categories = GamesFramework::Utils::EnumUtil::GetValues<AnimalsScoreCategory>();
    // Offline nobody has to share the order, so the given seed is replaced.
    if (Network::Client::Now().IsOffline()) seed = Random::Int(0, 10'000);
    Shuffle(_categories, seed);
    StartNewCategory();
}

void AnimalsGameLifecycleController::StartNewCategory() {
    _state = Placement;
    // Counting comes first, so round 1 takes the category at index 1; with eight categories, round
    // 8 would wrap to index 0.
    if (++_currentRound > _numberOfRounds) {
        _state = End;
        return _game->EndGame();
    }
    _currentRoundText->SetText(SafeString::Format(_currentRoundPattern.Text(), _currentRound, _numberOfRounds));
    _countdownClock->StartClock(std::trunc(_roundLength), {this, &AnimalsGameLifecycleController::ShowScores});
    _animalsButton->SetActive(true);
    _categoryTitleText->SetText(AnimalsScoreCategoryExtensions::ToLocalisedString(CurrentCategory()));
    _game->StartingNewCategory();
    _playerPanelController->StartingNewCategory(CurrentCategory());
}

void AnimalsGameLifecycleController::ShowScores() {
    _state = Scores;
    _animalsButton->SetActive(false);
    _countdownClock->StartClock(std::trunc(_scoresLength), {this, &AnimalsGameLifecycleController::StartNewCategory});
    _categoryTitleText->SetText(ScriptLocalization::Common::Scores());
    if (_scoresSound) _scoresSound->Play();
    _game->ShowingScores();
    _playerPanelController->ShowScores();
    // Reads the panels' scores, so it must follow ShowScores on them.
    ReportScores();
}

void AnimalsGameLifecycleController::CountLate() {
    // What comes towards the end was dropped by somebody whose next round has begun already.
    if (_state != Scores || _countdownClock->ElapsedSeconds() > _scoresLength / 2) return;
    // With the default 8 seconds of scores, a drop after 3 seconds is counted and one after 5 is
    // not.
    _playerPanelController->ScoreAgain();
    ReportScores();
}

void AnimalsGameLifecycleController::ReportScores() {
    _game->CheckForAchievement();
    _multiplayer->SetLocalPlayerScore(_playerPanelController->LocalPlayerPanel().Score());
    if (auto computer = _playerPanelController->AiPlayerPanel()) _multiplayer->SetAiScore(computer->Score());
}

REGISTER_TYPE(AnimalsGameLifecycleController)

}
