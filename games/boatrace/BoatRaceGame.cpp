/*
 * Runs the race as a change between questions and driving. Right answers add up until they are
 * worth a section; then the bar is hidden and the boat let go, and StartQuestionTime stops it
 * again for the next one. The finish and the time limit both end in CrossFinishLine, which takes
 * effect only once.
 */
#include "games/boatrace/BoatRaceGame.h"

#include "avatars/look/AvatarLimbs.h"
#include "core/language/ScriptLocalization.h"
#include "engine/log/Log.h"

namespace Kelvex::Games::BoatRace {

void BoatRaceGame::OnCreated() {
    Game::OnCreated();
    // The avatar isn't there yet, so its hands are set up when it has been placed.
    characterSpawn->onPlaced.Add({this, &BoatRaceGame::OnModelReturned});
    _gameLifecycle->GameInitialisationComplete();
}

void BoatRaceGame::OnModelReturned() {
    auto pilot = characterSpawn->Avatar();
    // The boat races without one, too.
    if (!pilot) return Log::Error("[BoatRaceGame] AvatarAssetBundleLoader.Collection is null.");
    bool hasWheelchair = characterSpawn->Model().HasWheelchair();
    auto& hands = pilot->Object().Add<Avatar3D::AvatarHandsIK>();
    hands.RightHandTarget = hasWheelchair ? rightHandIKTargetWheelchair : rightHandIKTarget;
    hands.LeftHandTarget = hasWheelchair ? leftHandIKTargetWheelchair : leftHandIKTarget;
}

void BoatRaceGame::StartGame() {
    constexpr float mostSeconds = 480;
    // Eight minutes; after that GameTimeout reports a score of -1.
    TimeLimit::Start(mostSeconds, {this, &BoatRaceGame::GameTimeout});
    StartQuestionTime();
    // The flight needs both the lerper and its spline; otherwise the normal camera gets a priority
    // 10 above the top one's.
    if (cameraLerper && intro) cameraLerper->StartAnimation(*intro, introDuration);
    else if (topCamera && normalCamera) normalCamera->priority = topCamera->priority + 10;
}

void BoatRaceGame::StartQuestionTime() {
    _gameLifecycle->AskQuestion();
    powerBar->Object().SetLocalScale(1);
    wobbler->wobbling = false;
    steering->stopped = true;
}

void BoatRaceGame::QuestionAnsweredCorrectly(const Answer& answer) {
    currentPointsThisRound += answer.Value;
    powerBar->SetPowerLevel(currentPointsThisRound, 10);
}

void BoatRaceGame::CorrectAnswerLockoutEnded(const Answer&) {
    // Its time may have run out meanwhile.
    if (_gameLifecycle->FinishedPlaying()) return;
    // With 5 points needed, two answers worth 2 each make 4 and bring another question; a third
    // makes 6 and starts the race. The point too many is dropped by the reset below.
    if (currentPointsThisRound < pointsPerRound) return _gameLifecycle->AskQuestion();
    _gameLifecycle->HideQuestions();
    currentPointsThisRound = 0;
    powerBar->SetPowerLevel(0, 5);
    powerBar->Object().SetLocalScale(0);
    steering->stopped = false;
    wobbler->wobbling = true;
}

void BoatRaceGame::CrossFinishLine(int score) {
    if (_gameLifecycle->FinishedPlaying()) return;
    // Who ran out of time stops where it is, or the next section's end would ask again.
    steering->stopped = true;
    // Only a negative score means not finished; arriving with 0 gems is a result.
    auto result = score < 0 ? ScriptLocalization::Common::DidNotFinish_SinglePlayer() : std::to_string(score);
    // MostAirTime holds the greatest height in metres, so it is shown as a distance.
    _gameLifecycle->ShowLocalGameResults({{result, ResultType::MainScore},
                                          {steering->TopSpeed(), ResultType::Speed},
                                          {steering->Wipeouts(), ResultType::TimesDamaged},
                                          {steering->MostAirTime(), ResultType::Distance}});
    _gameLifecycle->FinishPlaying(score, true);
    _gameLifecycle->GoToEndScreen();
}

REGISTER_TYPE(BoatRaceGame)

}
