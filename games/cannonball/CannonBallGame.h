#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::CannonBall {
using namespace Engine;

class Cannon;
class CastleManager;

/// Right answers load a ship's cannon; castle after castle falls into the sea.
class CannonBallGame : public Common::Game {
public:
    void OnCreated() override;
    void OnFrame() override;
    void StartGame() override;
    void QuestionAnsweredCorrectly(const Answer& answer) override;
    void CorrectAnswerLockoutEnded(const Answer& answer) override;

    int ShotsAvailable() const { return _shotsAvailable; }
    void ShotFired();
    /// It has hit something.
    void ShotImpacted();
    void DestroyedBlock(int value);
    void DestroyedCastle();
    void FreedChicken() { ++_chickensFreed; }

private:
    void AskQuestion();
    void ShowScore();
    void FinishPlaying();
    void ShowResults();

    Ref<Cannon> _cannon;
    Ref<CountdownClock> _clock;
    Ref<CastleManager> _castleManager;
    /// From the last shot's hit to the next question, in seconds.
    float _postCannonQuestionDelay = 1;
    Ref<SceneObject> _inGameScoreboardContainer;
    Ref<Text> _inGameScoreboardText;
    LocalisedText _inGameScoreboardTextPattern{"", "{0}"};
    /// In seconds.
    int _gameDuration = 190;
    float _outroDuration = 4;

    Timer _timer;
    int _shotsAvailable = 0;
    bool _finishedPlaying = false;
    int _score = 0, _chickensFreed = 0, _castlesDestroyed = 0, _shotsFired = 0;
    DESCRIBE(CannonBallGame, (Game), _cannon, _clock, _castleManager, _postCannonQuestionDelay, _inGameScoreboardContainer,
             _inGameScoreboardText, _inGameScoreboardTextPattern, _gameDuration, _outroDuration)
};

}
