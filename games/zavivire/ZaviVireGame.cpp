/*
 * Runs one race from the lobby to the results. A right answer adds moves to _turns, GoOn then
 * lights three windows or asks the next question, and a press on a lit window spends one move and
 * sends the own drone off. When that drone lands, FinishedMoving sets the next choice and calls
 * GoOn again, so the loop turns until EndGame. EndGame comes from the top or from the time limit,
 * and gameOver lets only the first of the two count.
 */
#include "games/zavivire/ZaviVireGame.h"

#include "engine/log/Log.h"
#include "games/zavivire/ZaviVireMultiplayer.h"
#include "games/zavivire/drones/ZaviVireBot.h"
#include "games/zavivire/view/ZaviVireCamera.h"

namespace Kelvex::Games::ZaviVire {

void ZaviVireGame::OnCreated() {
    Game::OnCreated();
    // Each callback holds its own copy of slot, so it still finds its drone long after the loop
    // has ended.
    for (int slot = 0; slot < int(_drones.size()); ++slot) DroneOf(slot).Pilot().onPlaced.Add({this, [this, slot] { OnModelReturned(slot); }});
}

void ZaviVireGame::StartGame() { _multiplayer->JoinGame(); }

// Who flies. Nobody waits for an avatar: it gets in when it comes.

void ZaviVireGame::AddLocalPlayer(int userId, int slot) {
    // Who falls back to playing alone may get another place.
    if (_localPlayerSlot >= 0 && _localPlayerSlot != slot) RemovePlayer(_localPlayerSlot);
    _localPlayerSlot = slot;
    SetUpPilot(userId, slot, PilotType::Local);
    auto& drone = DroneOf(slot);
    drone.ConnectCameraShaker(*_cameraShaker);
    _camera->FollowTarget(drone.Object());
    if (_spotlight) _spotlight->AimAt(drone.Object());
    int start = drone.StartWindowIndex();
    // A start index of 0 asks for rooms -1, 0 and 1. GetWindow goes round the tower, so -1 is the
    // last room of the storey.
    SetChoice({_windows->GetWindow(0, start - 1), _windows->GetWindow(0, start), _windows->GetWindow(0, start + 1)});
}

void ZaviVireGame::AddRemotePlayer(int userId, int slot) { SetUpPilot(userId, slot, PilotType::Remote); }

void ZaviVireGame::AddBotPlayer(int slot) {
    SetUpPilot(-slot, slot, PilotType::AI);
    _botPlayers.at(std::size_t(slot))->AssignBot(slot);
}

void ZaviVireGame::SetUpPilot(int userId, int slot, PilotType type) {
    // The others fly slot + 2 metres out: slot 1 at 3, slot 2 at 4. So no two drones share a lane
    // before the same window.
    auto& drone = DroneOf(slot);
    // The own one is always nearest to the tower.
    drone.Assign(type, type == PilotType::Local ? 1 : float(slot + 2));
    drone.Pilot().machine = _avatarAnimatorController;
    drone.Pilot().Show(userId);
}

void ZaviVireGame::OnModelReturned(int slot) {
    auto avatar = DroneOf(slot).Pilot().Avatar();
    if (!avatar) return Log::Error("[ZaviVireGame] AvatarAssetBundleLoader.Collection is null.");
    DroneOf(slot).AssignAvatar(avatar->Object());
}

void ZaviVireGame::RemovePlayer(int slot) { DroneOf(slot).RemoveAvatar(); }

// The race

void ZaviVireGame::StartMatch() {
    if (_multiplayer->PlayingAlone())
        for (int slot = 0; slot < int(_drones.size()); ++slot)
            if (slot != _localPlayerSlot) AddBotPlayer(slot);
    for (auto& drone : _drones) drone->StartClock();
    TimeLimit::Start(_gameTimeout, {this, [this] { EndGame(_gameTimeout); }});
    _gameLifecycle->AskQuestion();
}

void ZaviVireGame::CorrectAnswerLockoutEnded(const Answer& answer) {
    if (gameOver) return;
    _gameLifecycle->HideQuestions();
    // Adds instead of setting, because an answer may come while the drone still flies. Those moves
    // wait in _turns until FinishedMoving calls GoOn.
    _turns += answer.Value;
    if (OwnDrone()->IsIdle()) GoOn();
}

void ZaviVireGame::QuestionAnsweredIncorrectly(const Answer&) { OwnDrone()->Grimace(); }

void ZaviVireGame::GoOn() {
    if (_turns > 0) Highlight();
    else _gameLifecycle->AskQuestion();
}

void ZaviVireGame::Highlight() {
    for (auto& window : _currentlyHighlighted) window->Highlight();
    if (!_hand) return;
    // The middle one of the three. From the top storey there are no next windows, but
    // FinishedMoving doesn't call GoOn there, so the index holds.
    auto shown = _currentlyHighlighted[1];
    // From the grass the drone hides what is near it.
    if (!OwnDrone()->CurrentWindow)
        shown = std::ranges::max(_currentlyHighlighted, {}, [this](const Ref<Window>& window) {
            return glm::distance(window->Object().Position(), OwnDrone()->Object().Position());
        });
    _hand->SetPosition(shown->Object().Position());
    _hand->SetRotation(shown->Object().Rotation());
    _hand->SetActive(true);
}

void ZaviVireGame::Unhighlight() {
    for (auto& window : _currentlyHighlighted) window->Unhighlight();
    if (_hand) _hand->SetActive(false);
}

void ZaviVireGame::WindowClicked(Window& window) {
    if (_turns <= 0 || gameOver) return;
    // The lights go out before the drone leaves. A window passes on presses only while lit, so a
    // second finger can't spend another move on this choice.
    Unhighlight();
    OwnDrone()->MoveToWindow(window);
    --_turns;
}

void ZaviVireGame::FinishedMoving(Drone& drone, const Window& window) {
    bool isAtTop = window.Storey == _windows->Storeys() - 1, isOwn = drone.IsOwn();
    if (isOwn) SetChoice(_windows->GetNextWindows(window.Storey, window.RoomIndex));
    // Every drone that gets here rises over the roof, but only the own one ends the game; the
    // child flies on after a rival has arrived.
    if (isAtTop) {
        if (isOwn) EndGame(drone.SecondsSinceStart());
        drone.PlayEndGameAnimation();
    } else if (isOwn && !gameOver) {
        GoOn();
    }
}

void ZaviVireGame::EndGame(float elapsed) {
    if (gameOver || _gameLifecycle->FinishedPlaying()) return;
    gameOver = true;
    Unhighlight();
    for (auto& firework : _fireworks) {
        firework->Object().SetActive(true);
        firework->Restart();
    }
    _outroMover->MoveTo({0, 0, _outroPullDistance}, _outroPullDuration);
    // 59.8 seconds publishes the message, 60 exactly doesn't, nor does running out of time at the
    // default 240.
    if (elapsed < 60 && World::Now().ActiveScene().Name() == "zavivire")
        MessageBroker::Instance().PublishMessage(Message("Finished Zavi Vire Under a Minute"));
    _multiplayer->PropagateScore(_localPlayerSlot, elapsed, false);
    _gameLifecycle->FinishPlaying(_gameMetadata->GetWebScore(elapsed), true);
    _timer.AddEvent(_outroDuration, {this, [this] { _gameLifecycle->GoToEndScreen(); }});
}

REGISTER_TYPE(ZaviVireGame)

}
