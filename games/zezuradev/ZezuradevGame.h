#pragma once
#include "avatars/look/PlacedAvatar.h"
#include "framework/game/Kit.h"

namespace Kelvex::Games::Zezuradev {
using namespace Engine;

class FarmManager;

/// A farm in autumn. Some right answers open it: now the child harvests as fast as it can, and builds a field for each full
/// silo. While it thinks, the crops ripen and the clock stands still.
class ZezuradevGame : public Common::Game {
public:
    /// The opening and the outro; then it is either the one or the other.
    enum class State { Cinematic, QuestionTime, PlayTime };

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void StartGame() override;
    void QuestionAnsweredCorrectly(const Answer& answer) override { _answeredQuestions += answer.Value; }
    void CorrectAnswerLockoutEnded(const Answer& answer) override;

    /// Nothing is left to do on the farm: the rest of the time is kept for later.
    void ExitPlayTimePrematurely();
    /// The farmhouse has grown.
    void PlayTierUpReaction() { TellAvatar(LevelUp); }

private:
    /// What the avatar's moves listen to.
    static constexpr const char *LevelUp = "LevelUp", *WonGame = "WonGame";

    void EnterQuestionTime();
    void EnterPlayTime();
    void ExitPlayTime();
    void StartOutro();
    void EndOutro();

    void MoveCamera(SceneObject& view, float seconds);
    /// At once, on the present view.
    void PlaceCamera();
    void PlaceAvatar();
    void TellAvatar(const char* move);

    Ref<FarmManager> _farmManager;
    /// The times are in seconds.
    Ref<ObjectMover> _cameraMover;
    float _cameraMoveDuration = 1.2f;
    Ref<SceneObject> _playTimeCameraPosition, _questionTimeCameraPosition;
    int _gameDuration = 120;
    Ref<CountdownClock> _clock;
    /// The most that one play time gets of what was kept.
    float _maximumPlayTimeExtension = 12;
    /// Also how long the camera takes at the very beginning, which comes from the same view.
    float _outroDuration = 3;
    Ref<SceneObject> _outroCameraPosition;
    /// What the answers of one play time are worth together; what is over counts for the next one.
    int _questionBatchSize = 5;
    float _playTimeDuration = 12;
    Ref<Avatar3D::PlacedAvatar> _avatarParent;
    float _avatarLocalScale = 1;

    int _answeredQuestions = 0;
    float _bankedPlayTime = 0;
    State _gameState = State::Cinematic;
    Timer _timer;
    /// Where the camera is or goes to. A screen that is turned has its views elsewhere.
    Ref<SceneObject> _view;
    Vec3 _viewPosition{0};
    DESCRIBE(ZezuradevGame, (Game), _farmManager, _cameraMover, _cameraMoveDuration, _playTimeCameraPosition,
             _questionTimeCameraPosition, _gameDuration, _clock, _maximumPlayTimeExtension, _outroDuration, _outroCameraPosition,
             _questionBatchSize, _playTimeDuration, _avatarParent, _avatarLocalScale)
};

}
