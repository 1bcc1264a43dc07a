/*
 * Plays one computer's part as a loop: AnswerQuestion climbs or pulls a face, then books itself
 * again through AnswerLater. Once the drone has won, it enters its time on the scoreboard and
 * switches itself off instead.
 */
#include "games/zavivire/drones/ZaviVireBot.h"

#include "framework/together/EndScoreboard.h"

namespace Kelvex::Games::ZaviVire {

void ZaviVireBot::AssignBot(int slot) {
    _playerIndex = slot;
    SetOn(true);
    Multiplayer::EndScoreboard::AddBot(slot);
    // So that not all of them move at once.
    Animate::Call(*this, Random::Float(0, _answerFrequency), {this, &ZaviVireBot::AnswerLater});
}

void ZaviVireBot::AnswerQuestion() {
    if (_drone->HasWon) {
        float elapsed = _drone->SecondsSinceStart();
        if (auto board = Multiplayer::EndScoreboard::Instance()) board->UpdatePlayer(_playerIndex, elapsed, _gameMetadata->FormatToWebScore(elapsed));
        return SetOn(false);
    }
    if (Random::Float() < _correctnessRatio) Climb();
    else _drone->Grimace();
    AnswerLater();
}

void ZaviVireBot::Climb() {
    // This is where the drone is heading, so a climb during a flight counts on from the
    // destination.
    auto& from = _drone->CurrentWindow;
    auto next = from ? _windows->GetNextWindows(from->Storey, from->RoomIndex) : _windows->GetNextWindows(0, _drone->StartWindowIndex());
    if (auto window = RandomItem(next)) _drone->RemoteMoveWindow(window->Storey, window->RoomIndex);
}

REGISTER_TYPE(ZaviVireBot)

}
