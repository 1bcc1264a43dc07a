/*
 * Listens for counts from its creation on, but asks for the first one itself, as that comes before
 * any pod is flung.
 */
#include "games/dozeved/score/Scoreboard.h"

namespace Kelvex::Games::Dozeved {

void Scoreboard::OnCreated() { _ballManager->BallCountChanged.Add({this, &Scoreboard::UpdateCount}); }

void Scoreboard::OnStarted() { UpdateCount(_ballManager->BallCount()); }

void Scoreboard::UpdateScore(int score) { _scoreText->SetText(std::to_string(score)); }

void Scoreboard::UpdateCount(int count) { _counterText->SetText(std::to_string(count)); }

REGISTER_TYPE(Scoreboard)

}
