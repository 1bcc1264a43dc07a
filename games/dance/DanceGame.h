#pragma once
#include "framework/game/Kit.h"
#include "games/dance/levels/DancerFeedbackController.h"

namespace Kelvex::Games::Dance {

class DanceAudioController;
class DanceCamera;
class DanceDaytimeController;
class DanceDiscoController;
class DanceMultiplayer;
class Dancer;
class DancerLevelController;
class TrackController;

/// Dancing to the beat, alone against the computer or with up to three others. Right answers bring turns; enough of them
/// start the music, and each star that is tapped in the ring counts. Whoever keeps the beat turns the evening into a
/// disco, where stars count double.
class DanceGame : public Common::Game {
public:
    void OnCreated() override;
    void OnFrame() override;
    void StartGame() override;
    void QuestionAnsweredCorrectly(const Answer& answer) override;
    void CorrectAnswerLockoutEnded(const Answer& answer) override;

    // From the lobby
    void AddLocalPlayer(int userId, int index);
    void AddRemotePlayer(int userId, int index);
    void AddBot(int index);
    void RemovePlayer(int index);
    void StartMatch();
    bool BotsEnabled() const { return botsEnabled; }

    // From the track
    void SuccessfulHit();
    void MissHit();

    /// The danceometer is full.
    void OnWin();
    void EnterSpecialMode();
    void ExitSpecialMode();
    bool HasWon() const { return _hasWon; }
    bool InDiscoMode() const { return _inDiscoMode; }
    /// How often a star counts there.
    int DiscoModeMultipler() const { return 2; }
    Ref<Dancer> LocalDancer();
    Dancer* DancerAt(int index) const;

private:
    void ShowBankedTurns();
    void StartPlayTime(int turns);
    void PassPlayTime();
    void EndPlayTime();
    void GoOn();
    void StartQuestionTime();
    void HandlePlayTimeFeedback(Feedback verdict);
    void GameTimeOut();
    void FinishPlaying();
    void FinishGame();

    Ref<DanceCamera> cameraController;
    Ref<DanceAudioController> audioController;
    Ref<DancerLevelController> levelController;
    Ref<TrackController> trackController;
    Ref<DancerFeedbackController> feedbackController;
    Ref<DanceMultiplayer> multiplayer;
    /// Shakes when the disco begins.
    Ref<ObjectShaker> wonShaker;
    Ref<DanceDaytimeController> daytimeController;
    Ref<DanceDiscoController> discoController;
    Ref<CountdownClock> clock;
    /// In seconds.
    int gameDuration = 300;
    /// By player.
    std::vector<Ref<Dancer>> dancers;
    /// Turns that are saved up, or the time that is left to dance.
    Ref<ProgressBar> powerBar;
    /// How many turns buy a dance, and how long it lasts, in seconds.
    int turnsPerBatch = 6;
    float timePerBatch = 12;
    bool botsEnabled = true;

    Timer timer;
    Ref<Dancer> localDancer;
    int localDancerIndex = -1, aiDancerIndex = -1;
    int bankedTurns = 0;
    bool isInPlayTime = false, gameHasEnded = false;
    float playTimeProgress = 0;
    bool playerHasTapped = false, gameplayTipShown = false;
    bool _hasWon = false, _inDiscoMode = false;
    DESCRIBE(DanceGame, (Game), cameraController, audioController, levelController, trackController, feedbackController, multiplayer, wonShaker,
             daytimeController, discoController, clock, gameDuration, dancers, powerBar, turnsPerBatch, timePerBatch, botsEnabled)
};

}
