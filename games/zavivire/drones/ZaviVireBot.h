#pragma once
#include "games/zavivire/drones/Drone.h"
#include "online/records/GameMetadata.h"

namespace Kelvex::Games::ZaviVire {

/// Answers for a computer, at a steady pace: each time its drone gets one storey higher, or its pilot pulls a face.
class ZaviVireBot : public Component {
public:
    void AssignBot(int slot);
    void AnswerQuestion();
    void OnFrame() override { _timer.Tick(Time::Step()); }

private:
    void AnswerLater() { _timer.AddEvent(_answerFrequency, {this, &ZaviVireBot::AnswerQuestion}); }
    void Climb();

    /// Seconds between two answers.
    float _answerFrequency = 5;
    /// How many of them are right, from 0 to 1.
    float _correctnessRatio = 0.8f;
    Ref<Drone> _drone;
    Ref<WindowGenerator> _windows;
    AssetRef<GamesFramework::Common::GameMetadata> _gameMetadata;

    Timer _timer;
    int _playerIndex = -1;
    DESCRIBE(ZaviVireBot, (Component), _answerFrequency, _correctnessRatio, _drone, _windows, _gameMetadata)
};

}
