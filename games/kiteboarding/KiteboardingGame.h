#pragma once
#include <deque>

#include "avatars/flat/CharacterController.h"
#include "engine/animation/FlatFigure.h"
#include "framework/game/Kit.h"
#include "questions/coins/GameWidgets.h"

namespace Kelvex::Games::Kiteboarding {
using namespace Engine;

enum class KiteboarderState { IdleWater, Turning, PerformingTrick, IdleAir, WillStomp, Wipeout };

/// Something to do in the air.
struct Trick {
    std::string fallbackName;
    LocalisedText localizedName;
    std::string animationName;

    std::string DisplayName() const;
    const std::string& AnimationName() const { return animationName; }
    DESCRIBE(Trick, (), fallbackName, localizedName, animationName)
};

/// Riding the waves on a kite. A right answer is worth some jumps: the longer a trick is held, the more it counts, and twice
/// as much when it is let go just above the water. Who holds it too long falls in.
class KiteboardingGame : public Common::Game {
public:
    static constexpr int ACHIEVEMENT_SCORE = 350;

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void StartGame() override;
    void CorrectAnswerLockoutEnded(const Answer& answer) override;

    // The trick button is pressed, and let go.
    void StartTrick();
    void EndTrick();

    KiteboarderState State() const { return _kiteboarderState; }
    bool IsInAir() const;
    /// 1 to the right, -1 to the left; while it turns, where it will ride.
    float Direction() const { return _nextTurnPosition > 0 ? 1.0f : _nextTurnPosition < 0 ? -1.0f : 0.0f; }
    const Ref<FlatFigure>& Rider() const { return _armature; }

private:
    void Outro();
    void GoToEndScreen() { _gameLifecycle->GoToEndScreen(); }
    /// After each jump, however it ended.
    void CompletePlayTimeTurn();
    void RunQueuedActions();

    void SetScore(int score);
    void SetStomps(int stomps);
    void SetWipeouts(int wipeouts);
    void Announce(ComboNotice& notice, const LocalisedText& message, int count);

    void BuildRider();
    void ApplyAvatar(const Synchronisation::UserAvatar& avatar);
    void Play(const std::string& animation) { _armature->Play(animation); }
    void OnAnimationCompleted(const std::string& animation);
    void Ride();
    void StartTurn();
    void EndTurn();
    void Flip();
    void Fly();
    void Land();
    void FallIn();
    void EndWipeout();
    void SetHeight(float height);

    // Play and score
    /// In seconds of play.
    int _gameDuration = 100;
    Ref<CountdownClock> _gameTimer;
    Ref<TextCountEffect> _pointsNotice;
    int _maxBasicScore = 10, _minBasicScore = 1, _stompMultiplier = 2;
    Ref<Text> _scoreText;
    std::string _scoreTextFormat = "{0}";
    LocalisedText _scoreTextFormatLocalised{"Games/kiteboarding3D_Score_Format", ""};
    Ref<SceneObject> _trickButton;
    Ref<Text> _trickNameText;
    std::vector<Trick> _tricks;

    // Jumps
    float _gravity = 5, _minJumpImpulse = 4, _maxJumpImpulse = 6;
    /// The last seconds above the water, in which a trick is let go for double points.
    float _stompTime = 0.35f;

    // The rider
    Ref<SceneObject> _kiteboarderTransform;
    AssetRef<FlatFigures> _skeletonData;
    std::string _kiteboarderArmatureName;
    std::string _idleAirAnimationName, _idleWaterAnimationName, _wipeoutAnimationName, _turnAnimationName;
    /// Those parts that have the colour of its skin.
    std::vector<std::string> _skinnableBones;
    Ref<GamesFramework::Characters::Head> _head;
    Vec3 _normalHeadOffset{0}, _flippedHeadOffset{0}, _headScale{1};
    /// Whoever may ride, as JSON.
    std::vector<std::string> _avatars;
    /// Where it turns first; never 0.
    float _initialStrafeToPosition = 4;
    float _strafeSpeed = 3, _minStrafeDistance = 4, _maxStrafeDistance = 7;

    // How a jump ended
    Ref<ObjectShaker> _cameraShaker;
    Ref<ComboNotice> _wipeoutNotice, _stompNotice;
    LocalisedText _wipeoutNoticeMessage{"Games/kiteboarding3D_WipeoutNotice", ""};
    LocalisedText _stompNoticeMessage{"Games/kiteboarding3D_StompNotice", ""};
    Ref<AudioSource> _soundEffectsAudioSource;
    AssetRef<AudioClip> _normalSplashSound, _stompSplashSound, _painfulOohSound;
    std::vector<AssetRef<AudioClip>> _cheerSounds;

    using Action = void (KiteboardingGame::*)();
    /// What waits until the rider is on the water again.
    std::deque<Action> _actionQueue;
    KiteboarderState _kiteboarderState = KiteboarderState::IdleWater;
    double _timeOfJump = 0, _landTime = 0, _turnStartTime = 0;
    float _jumpSpeed = 0, _seaLevel = 0;
    int _turnsRemaining = 0, _score = 0, _stomps = 0, _wipeouts = 0;
    Ref<FlatFigure> _armature;
    Ref<SceneObject> _waterSpray;
    float _nextTurnPosition = 0, _scaleX = 1;
    DESCRIBE(KiteboardingGame, (Game), _gameDuration, _gameTimer, _pointsNotice, _maxBasicScore, _minBasicScore, _stompMultiplier,
             _scoreText, _scoreTextFormat, _scoreTextFormatLocalised, _trickButton, _trickNameText, _tricks, _gravity, _minJumpImpulse,
             _maxJumpImpulse, _stompTime, _kiteboarderTransform, _skeletonData, _kiteboarderArmatureName, _idleAirAnimationName,
             _idleWaterAnimationName, _wipeoutAnimationName, _turnAnimationName, _skinnableBones, _head, _normalHeadOffset,
             _flippedHeadOffset, _headScale, _avatars, _initialStrafeToPosition, _strafeSpeed, _minStrafeDistance, _maxStrafeDistance,
             _cameraShaker, _wipeoutNotice, _stompNotice, _wipeoutNoticeMessage, _stompNoticeMessage, _soundEffectsAudioSource,
             _normalSplashSound, _stompSplashSound, _painfulOohSound, _cheerSounds, StartTrick, EndTrick)
};

}
