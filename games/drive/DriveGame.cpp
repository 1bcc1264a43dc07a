/*
 * Turns right answers into driving time and the whole race into a score. CorrectAnswerLockoutEnded
 * fills _turnStockpile, OnFrame notices when it is enough and StartPlaying spends it as one timed
 * turn, after which TurnIsOver asks again. CrossFinishLine breaks this cycle and reports the time.
 * The lobby's calls put the others' cars into _vehicles; they need the lanes that OnStarted
 * generates.
 */
#include "games/drive/DriveGame.h"

#include "core/language/ScriptLocalization.h"
#include "engine/log/Log.h"
#include "framework/together/EndScoreboard.h"
#include "framework/together/MultiplayerPlayerManager.h"
#include "games/drive/DriveAIController.h"

namespace Kelvex::Games::Drive {

using Multiplayer::EndScoreboard;

void DriveGame::OnCreated() {
    Game::OnCreated();
    _characterSpawn->onPlaced.Add({this, [this] {
                                       if (!_characterSpawn->Avatar()) Log::Error("[DriveGame] AvatarAssetBundleLoader.Collection is null.");
                                   }});
}

void DriveGame::OnStarted() {
    constexpr auto least = std::numeric_limits<int>::min(), most = std::numeric_limits<int>::max();
    int seed = Random::Int(least, most);
    _cityGenerator->Generate();
    _trackGenerator->Generate(_trackStartX, _trackStartY, seed);
    // Only now are there lanes to put the car on.
    GoToStart();
}

void DriveGame::OnFrame() {
    // Ticking comes first so that a turn which has run out is closed before new fuel opens the
    // next; the other way round, the old turn's end would stop the new one.
    _timer.Tick(Time::Step());
    // In a match time runs on: whoever still reads how to steer loses none of it.
    if (HasFuel() && MayPlay()) StartPlaying();
}

void DriveGame::PlaceAtStart(DriveVehicle& car, int playerIndex) {
    // The player's index is also the index of the lane, so each player starts on a lane of their
    // own.
    car.SetTrackAndDistance(playerIndex, *_trackGenerator->Lanes().at(std::size_t(playerIndex)), START_DISTANCE);
}

void DriveGame::GoToStart() {
    PlaceAtStart(*_playerCar, _playerIndex);
    _playerCar->Tint(PlayerColour(_playerIndex));
    _cameraRig->SetPosition(_playerCar->Position());
    // LookAt takes a point, so the lane's direction is added to the car's position to get one just
    // ahead of it.
    _cameraRig->LookAt(_playerCar->Position() + _trackGenerator->Lanes()[0]->GetDirectionAtDistance(START_DISTANCE));
}

// The race

void DriveGame::StartGame() {
    _startTime = DateTime::UniversalNow();
    StopPlaying();
    _trafficGenerator->StartGame();
    _playerCar->StartEngine();
    StartMultiplayer();
}

void DriveGame::StartMultiplayerMatch() {
    // From here on CrossFinishLine counts and RemovePlayer leaves the cars alone.
    MatchInProgress = true;
    // Whoever waited longest in the lobby has no lead.
    GoToStart();
    _trafficGenerator->Clear();
    StartGame();
    _gameLifecycle->AskQuestion();
}

void DriveGame::CorrectAnswerLockoutEnded(const Answer& answer) {
    Game::CorrectAnswerLockoutEnded(answer);
    // The car may have rolled over the line meanwhile.
    if (_gameLifecycle->FinishedPlaying()) return;
    _turnStockpile += answer.Value;
    // With a threshold of 2 and answers worth 1 each, the first two lead to another question and
    // the third, making 3, hides them.
    if (HasFuel()) _gameLifecycle->HideQuestions();
    else _gameLifecycle->AskQuestion();
}

void DriveGame::StartPlaying() {
    _uiController->ShowUI();
    _audioController->HandlePlayTime();
    _boostController->EnableBoosts();
    _playerCar->DisableCruiseControl();
    // The stockpile is emptied as it is read, or HasFuel would stay true and OnFrame would start
    // another turn in the next frame. A stockpile of 3 at 5 seconds a point gives one turn of 15
    // seconds.
    _timer.AddEvent(_turnDuration * float(std::exchange(_turnStockpile, 0)), {this, &DriveGame::TurnIsOver});
}

void DriveGame::StopPlaying() {
    _uiController->HideUI();
    _audioController->HandleQuestionTime();
    _boostController->DisableBoosts();
    _playerCar->EnableCruiseControl();
}

void DriveGame::TurnIsOver() {
    StopPlaying();
    _gameLifecycle->AskQuestion();
}

void DriveGame::CrossFinishLine() {
    if (!MatchInProgress || _gameLifecycle->FinishedPlaying()) return;
    // Drops the pending TurnIsOver, which would ask a question after the finish. It must come
    // before the end screen's event is added below, or that would be lost too.
    _timer.ClearAllEvents();
    _turnStockpile = 0;
    // Taken once, so that score and badge judge the same time.
    auto elapsed = Elapsed();
    int score = ScoreFor(elapsed);
    if (World::Now().ActiveScene().Name() == "drive" && elapsed.TotalSeconds() <= BADGE_TARGET_TIME)
        MessageBroker::Instance().PublishMessage(Message("Finished Drive in less than 120 seconds"));
    ShowScore(_playerIndex, score, false);
    _playerCar->EnableCruiseControl();
    _playerCar->StopEngine();
    _boostController->DisableBoosts();
    _uiController->HideUI();
    _trafficGenerator->EndGame();
    _characterSpawn->mood = Avatar3D::AvatarMood::Cheer;
    _gameLifecycle->FinishPlaying(score, true);
    _gameLifecycle->HideQuestions();
    _timer.AddEvent(_endScreenDelay, {this, [this] { _gameLifecycle->GoToEndScreen(); }});
}

// Turns tenths into seconds: 654 becomes 65.45, which still falls within the same tenth after
// small rounding errors.
void DriveGame::ShowScore(int playerIndex, int score, bool isBot) {
    // From the middle of a tenth all devices come to the same one.
    _multiplayerPlayerManager->SetPlayerScore(playerIndex, (float(score) + 0.5f) / 10, isBot);
}

// Who races along

void DriveGame::AddPlayer(int playerIndex, const std::string& playerName, int userId) {
    if (auto board = EndScoreboard::Instance()) board->AddPlayer(playerName, playerIndex, userId);
    // The local player is on the scoreboard as well, but already has a car.
    if (playerIndex == _multiplayerPlayerManager->LocalPlayerIndex()) return;
    // A place that is filled again before the match gets a new car instead of a second one.
    RemovePlayer(playerIndex);
    auto& car = Copy(_playerCar);
    // It never moves: nothing may bump into it.
    for (auto& collider : car.Object().FindAllBelow<Collider>()) Destroy(*collider);
    PlaceAtStart(car, playerIndex);
    car.Tint(PlayerColour(playerIndex));
    auto driver = car.Object().FindBelow<Avatar3D::PlacedAvatar>();
    // The copied car brings the player's own avatar along, which has to go before the new driver
    // is shown.
    GamesFramework::Utils::TransformExtensions::DestroyChildren(driver->Object());
    // Without a user id the place stands in for it, negated: place 2 shows -2, so that such
    // drivers differ from one another.
    driver->Show(userId < 0 ? -playerIndex : userId);
    _vehicles[playerIndex] = car;
}

void DriveGame::UpdatePlayer(int playerIndex, const std::string& playerName, int) {
    if (auto board = EndScoreboard::Instance()) board->UpdatePlayerName(playerName, playerIndex);
}

void DriveGame::RemovePlayer(int playerIndex) {
    auto found = _vehicles.find(playerIndex);
    if (MatchInProgress || found == _vehicles.end()) return;
    Destroy(found->second->Object());
    _vehicles.erase(found);
}

void DriveGame::AddBot(int botIndex) {
    _botIndex = botIndex;
    AddPlayer(botIndex, ScriptLocalization::Common::Challenger(), -1);
    _aiController = Object().Add<DriveAIController>();
    _aiController->CrossedFinishLine.Add({this, &DriveGame::BotCrossedFinishLine});
    // AddPlayer has to come first, since it enters the car that is looked up here.
    _aiController->ActivateAI(*_vehicles.at(botIndex), _trackGenerator->Lanes()[0]->Length);
}

void DriveGame::BotCrossedFinishLine() {
    // Measured from the same _startTime as the player's own time, so the two scores compare.
    ShowScore(_botIndex, ScoreFor(Elapsed()), true);
    _aiController->CrossedFinishLine.Remove({this, &DriveGame::BotCrossedFinishLine});
    _aiController->DeactivateAI();
}

REGISTER_TYPE(DriveGame)

}
