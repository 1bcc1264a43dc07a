#pragma once
#include "framework/kit/Samples.h"
#include "framework/together/MultiplayerGame.h"

/// The smallest game to play with others: who grows ten flowers first? It shows what such a game needs.
namespace Kelvex::GamesFramework::Samples {

class MeadowRace;

/// Brings the others into the race, and a computer where nobody comes.
class MeadowRaceTogether : public Multiplayer::MultiplayerGame {
public:
    void AddPlayer(const Participant&) override {}
    void RemovePlayer(const Participant&) override {}
    void AddBot(int place) override;
    void StartMatch() override;
    void TellFlowers(int flowers);

private:
    void GrowForBot();

    Ref<MeadowRace> race;
    float botSecondsAFlower = 5;
    /// The computer's place; -1 without one.
    int _bot = -1;
    int _botFlowers = 0;
    DESCRIBE(MeadowRaceTogether, (MultiplayerGame), race, botSecondsAFlower)
};

class MeadowRace : public PracticeGame {
public:
    void OnCreated() override { Game::OnCreated(); }
    void StartGame() override { together->JoinGame(); }
    void Begin() { PracticeGame::StartGame(); }
    int Goal() const { return flowers->ChildCount(); }

private:
    void OnGrown(int flowers) override { together->TellFlowers(flowers); }

    Ref<MeadowRaceTogether> together;
    DESCRIBE(MeadowRace, (PracticeGame), together)
};

}
