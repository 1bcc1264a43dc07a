#pragma once
#include "avatars/look/PlacedAvatar.h"
#include "engine/ui/Image.h"
#include "games/virav/show/GameEndHandler.h"
#include "games/virav/show/GoalEffectsHandler.h"
#include "games/virav/turns/TurnHandler.h"
#include "online/metrics/MetricsRecords.h"

namespace Kelvex::Games::Virav {
using namespace Engine;

class CollisionManager;

/// Whether the avatar kicks, for the learning server.
struct GoalsMetricsPayload : ::Common::MetricsPayload {
    bool avatar = false;
    DESCRIBE(GoalsMetricsPayload, (MetricsPayload), avatar)
};

/// Right answers give shots at a goal that an octopus keeps. With goals it gets harder, until the child is a legend.
class ViravGame : public Common::Game {
public:
    void OnCreated() override;
    void StartGame() override;
    void CorrectAnswerLockoutEnded(const Answer& answer) override;

    // What became of a ball.
    void ShotTaken();
    void ShotScored(const Ball& ball);
    void ShotMissed();

    // The avatar at the ball; see ViravAvatar.cpp.
    bool UseAvatar() const { return _useAvatar; }
    void SetAvatarVisible(bool value);
    /// From the button in play, and from the question before the first kick.
    void ToggleAvatar();
    void OriginalSetAvatarVisible(bool value);
    bool AvatarDialogueVisible() const { return avatarOnOffDialogue->IsActive(); }
    void SetUpForConfiguration(SceneObject& ball, Vec3 lookAt);
    void PlayKickAnimation();

private:
    void AskQuestion();
    void EarnShots(int number);
    void EndTurnAfterScoreEffects();
    void CheckForNeedToShowQuestions(bool turnOver);
    void EndGame();
    void ShowLocalGameResults();

    void OnModelReturned();
    void LoadLastConfiguration();
    void RollToBall();
    void TellOfChoice(const std::string& eventName);
    void SetAvatarTrigger(const std::string& name);

    Ref<ScoreHandler> _scoreHandler;
    Ref<LevelHandler> _levelHandler;
    Ref<TurnHandler> _turnHandler;
    Ref<PerfectShotCounter> _perfectShotCounter;
    Ref<CollisionManager> _collisionManager;
    Ref<GoalEffectsHandler> _goalEffectsHandler;
    Ref<SoundsEffectsHandler> _soundsEffectsHandler;
    /// Shown until play starts.
    Ref<SceneObject> _getReadyMessage;
    /// In seconds.
    int _gameTime = 150;
    Ref<CountdownClock> _countdownClock;
    Ref<GameEndHandler> _gameEndHandler;

    /// At the start.
    bool useAvatar = true;
    /// It stands at the ball as its parent, and beside it, as the parent sees it.
    Ref<Avatar3D::PlacedAvatar> avatarParent;
    Vec3 offsetRelativeToBall{0};
    float yRotationRelativeToBall = 0, avatarLocalScale = 1;
    Ref<Image> avatarButtonImage;
    AssetRef<Sprite> avatarOn, avatarOff;
    Ref<SceneObject> avatarOnOffDialogue;

    bool _gameEnded = false;
    bool avatarOnOffDialogueShown = false, _useAvatar = true;
    Ref<Avatar3D::AvatarVisualiser> visualiser;
    Ref<SceneObject> lastBall;
    Vec3 lastLookAt{0};
    DESCRIBE(ViravGame, (Game), _scoreHandler, _levelHandler, _turnHandler, _perfectShotCounter, _collisionManager, _goalEffectsHandler,
             _soundsEffectsHandler, _getReadyMessage, _gameTime, _countdownClock, _gameEndHandler, useAvatar, avatarParent,
             offsetRelativeToBall, yRotationRelativeToBall, avatarLocalScale, avatarButtonImage, avatarOn, avatarOff, avatarOnOffDialogue,
             ToggleAvatar, OriginalSetAvatarVisible)
};

}
