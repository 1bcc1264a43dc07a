#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::StreetRacer3D {
using namespace Engine;

class PlayerController;
class StreetRacer3DMultiplayer;

/// A race of toy cars, alone against the computer or with up to three others. The cars drive by themselves while the child
/// answers one question after the other: a right answer makes the own car whizz, a wrong one makes it wobble.
class StreetRacer3DGame : public Common::Game {
public:
    void StartGame() override;
    void QuestionAnsweredCorrectly(const Answer& answer) override;
    void CorrectAnswerLockoutEnded(const Answer& answer) override;
    void QuestionAnsweredIncorrectly(const Answer& answer) override;

    // From the lobby
    /// The countdown is over.
    void StartRace();

    /// The child's car is over the line.
    void FinishPlaying();

private:
    /// For the badge, in seconds.
    static constexpr float QUICK_RACE = 50;

    Ref<PlayerController> _playerController;
    Ref<StreetRacer3DMultiplayer> _multiplayer;
    DESCRIBE(StreetRacer3DGame, (Game), _playerController, _multiplayer)
};

}
