#pragma once
#include "engine/animation/FlatFigure.h"
#include "engine/events/Callback.h"
#include "engine/routines/Routine.h"

namespace Kelvex::GamesFramework::Characters {

/// Plays the clips of a flat figure politely: what has begun is played to its end, unless somebody insists.
///
///     _player = ArmatureUtil::GetConcurrentExecutor(*figure, "idle");
///     _player->PlayAnimationIfNotBusy("wave");                          // not while another one is played
///     _player->PlayAndStop("jump");                                     // at once
///     _player->ExecuteActionWhenAnimationComplete({this, &Monster::Land});
///
/// Keep it as long as it shall play; what it waits for ends with it, and with the figure.
class ArmatureAnimationExecutor {
public:
    static constexpr const char* NO_IDLING = "";

    explicit ArmatureAnimationExecutor(Engine::FlatFigure& armature, std::string idleClipName = NO_IDLING);
    ~ArmatureAnimationExecutor();
    ArmatureAnimationExecutor(const ArmatureAnimationExecutor&) = delete;

    /// Of the last one that it began; empty before.
    std::string CurrentAnimationClipName() const { return _currentAnimationState ? _currentAnimationState->Name() : ""; }

    /// Whether it was free to do so.
    bool PlayAnimationIfNotBusy(const std::string& clipName);
    /// To be started by whoever wants it. It ends with this player.
    Engine::Routine PlayAnimationWhenCurrentIsDone(std::string clipName) { return PlayWhenFree(_life, std::move(clipName)); }
    /// Insists, and forgets who waits for the end of the clip before.
    void PlayAndStop(const std::string& clipName, int playTimes = 1, float fadeInTime = 0);
    /// The same without end; others may interrupt it. One that is being played goes on.
    void LoopAnimation(const std::string& clipName, float fadeInTime = 0);
    void PlayAnimationFromAdvancedTime(const std::string& clipName, float advance);
    /// Shows its beginning.
    void GoToAndStop(const std::string& clipName);

    /// Calls it once, when what is then the current clip has been played to its end.
    void ExecuteActionWhenAnimationComplete(Engine::Callback<> action);
    void CancelAnimationCompleteAction(const Engine::Callback<>& action);

private:
    struct Waiting {
        Engine::Callback<> action;
        Engine::RunningRoutine routine;
    };

    bool AnimationsEnabled();
    void PlayToCompletion(const std::string& clipName);
    Engine::Routine PlayWhenFree(std::weak_ptr<int> life, std::string clipName);
    void Block();
    void CancelAllActions();
    Engine::Routine WaitForCompletion(Engine::Callback<> action);
    Engine::Routine ReturnToIdle();

    std::vector<Waiting> _queuedActions;
    Engine::FlatFigure::Played _currentAnimationState;
    bool _animationsEnabled = true;
    /// The game times at which others may play again. Each counts, also one that comes before the current clip's end.
    std::vector<double> _blockEnds;
    Engine::Ref<Engine::FlatFigure> _armature;
    std::string _idleClipName;
    std::vector<Engine::RunningRoutine> _idling;
    std::shared_ptr<int> _life = std::make_shared<int>();
};

namespace ArmatureUtil {
std::unique_ptr<ArmatureAnimationExecutor> GetConcurrentExecutor(
    Engine::FlatFigure& armature, const std::string& idleClipName = ArmatureAnimationExecutor::NO_IDLING);
}

}
