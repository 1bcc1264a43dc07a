/*
 * Holds a game still while the child is asked whether to leave, and looks after the menu's place
 * and the mute button. Showing or hiding the question changes the panel and its flag first and
 * pauses or resumes afterwards, because the time scale follows from what covers the game at that
 * moment.
 */
#include "framework/exit/ExitGameButton.h"

#include "core/audio/SimpleMixer.h"
#include "engine/network/Client.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"
#include "framework/exit/ExitGamePanel.h"
#include "framework/exit/MayPlay.h"
#include "framework/game/GameManager.h"

using namespace Engine;

namespace Kelvex::GamesFramework::Manager {

// A game without metadata counts as played alone.
bool IsPlayedAlone(const Games::Common::GameManager& game) {
    return Network::Client::Now().IsOffline() || !game.Metadata() || !game.Metadata()->Multiplayer;
}

void PauseBehindPanels(const Games::Common::GameManager& game) {
    if (IsPlayedAlone(game)) Time::SetScale(IsCovered() ? 0 : 1);
}

void ExitGameButton::OnStarted() { exitButton->onClick.Add({this, &ExitGameButton::Click}); }

void ExitGameButton::Click() {
    // The question may have stopped time, and leaving must not carry that along.
    Time::SetScale(1);
    if (gameManager) gameManager->QuitFromGameMenu();
    OnClick();
}

void ExitGameButton::Pause(bool paused) {
    if (!gameManager || !gameManager->GameStarted()) return;
    PauseBehindPanels(*gameManager);
    // Sent in games with others too, although time runs on there.
    if (auto game = World::Now().Find<Games::Common::Game>()) game->Object().Send(paused ? "OnGamePaused" : "OnGameResumed");
}

void ExitGameButton::ShowConfirmationPanel() {
    confirmationPanel->SetActive(true);
    ExitGamePanel::SetVisible(true);
    Pause(true);
}

void ExitGameButton::HideConfirmationPanel() {
    confirmationPanel->SetActive(false);
    ExitGamePanel::SetVisible(false);
    Pause(false);
}

// The flag is process-wide and would otherwise stay set when the button goes with the question
// still open.
void ExitGameButton::OnDestroyed() { ExitGamePanel::SetVisible(false); }

REGISTER_TYPE(ExitGameButton)

}

void MenuCanvasController::Hide() {
    // Kept from the first call only: with an order of 20, a second Hide would otherwise remember 9
    // and Show could not bring back 20.
    if (!_originalSortingOrder) _originalSortingOrder = menuCanvas->SortingOrder();
    menuCanvas->SetSortingOrder(hiddenSortingOrder);
}

void MenuCanvasController::Show() {
    if (_originalSortingOrder) menuCanvas->SetSortingOrder(*_originalSortingOrder);
}

void MuteButton::OnStarted() {
    Object().Find<Button>()->onClick.Add({this, &MuteButton::Click});
    ShowState();
    if (!Kelvex::Audio::SimpleMixer::Instance().GameHasAudio()) Object().SetActive(false);
}

void MuteButton::Click() {
    Kelvex::Audio::SimpleMixer::Instance().ToggleMute();
    ShowState();
}

void MuteButton::ShowState() { _spriteImage->SetSprite(Kelvex::Audio::SimpleMixer::Instance().IsMuted() ? _volumeOffSprite : _volumeOnSprite); }

REGISTER_TYPE(MenuCanvasController)
REGISTER_TYPE(MuteButton)
