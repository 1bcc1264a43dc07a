/*
 * Plays clips on a flat figure and uses game time to decide when another clip may begin. A clip
 * that blocks adds its end to _blockEnds; AnimationsEnabled drops the ends that have passed, and
 * the polite starts and the return to idle ask it first. PlayAndStop and LoopAnimation do not ask,
 * and they cancel the waiting actions. Those actions watch _currentAnimationState, the clip last
 * begun here.
 */
#include "avatars/flat/ArmatureAnimationExecutor.h"

#include "engine/time/Time.h"

namespace Kelvex::GamesFramework::Characters {

using namespace Engine;

ArmatureAnimationExecutor::ArmatureAnimationExecutor(FlatFigure& armature, std::string idleClipName)
    : _armature(armature), _idleClipName(std::move(idleClipName)) {
    if (_idleClipName.empty()) return;
    _idling = {StartRoutine(armature, PlayAnimationWhenCurrentIsDone(_idleClipName)), StartRoutine(armature, ReturnToIdle())};
}

// The idling and waiting routines use this object's members, so they must stop before it goes.
ArmatureAnimationExecutor::~ArmatureAnimationExecutor() {
    CancelAllActions();
    for (auto& routine : _idling) routine.Stop();
}

bool ArmatureAnimationExecutor::AnimationsEnabled() {
    // One passed end is enough to free the player: with ends at 2 and 4 seconds, it is free from 2
    // on, until something blocks again.
    if (std::erase_if(_blockEnds, [](double end) { return end <= Time::Seconds(); })) _animationsEnabled = true;
    return _animationsEnabled;
}

void ArmatureAnimationExecutor::Block() {
    // Clears the ends already passed; otherwise an old one would free the player at the next
    // question, in the middle of the new clip.
    AnimationsEnabled();
    _animationsEnabled = false;
    _blockEnds.push_back(Time::Seconds() + (_currentAnimationState ? _currentAnimationState->Duration() : 0));
}

void ArmatureAnimationExecutor::PlayToCompletion(const std::string& clipName) {
    if (!_armature) return;
    _currentAnimationState = _armature->Play(clipName);
    Block();
}

bool ArmatureAnimationExecutor::PlayAnimationIfNotBusy(const std::string& clipName) {
    if (!AnimationsEnabled()) return false;
    PlayToCompletion(clipName);
    return true;
}

// Whoever starts this routine may keep it longer than the player lives, so life is checked before
// any member is touched, also after each wait.
Routine ArmatureAnimationExecutor::PlayWhenFree(std::weak_ptr<int> life, std::string clipName) {
    while (!life.expired() && !AnimationsEnabled()) co_await NextFrame();
    if (!life.expired()) PlayToCompletion(clipName);
}

void ArmatureAnimationExecutor::PlayAndStop(const std::string& clipName, int playTimes, float fadeInTime) {
    CancelAllActions();
    if (!_armature) return;
    _currentAnimationState = _armature->FadeIn(clipName, fadeInTime, playTimes);
    Block();
}

void ArmatureAnimationExecutor::LoopAnimation(const std::string& clipName, float fadeInTime) {
    CancelAllActions();
    // There is no Block here, so a polite start may replace the loop at once.
    _animationsEnabled = true;
    if (_armature && CurrentAnimationClipName() != clipName)
        _currentAnimationState = _armature->FadeIn(clipName, fadeInTime, 0);
}

void ArmatureAnimationExecutor::PlayAnimationFromAdvancedTime(const std::string& clipName, float advance) {
    // Neither asks whether the player is free nor blocks it.
    if (_armature) _currentAnimationState = _armature->PlayFrom(clipName, advance);
}

void ArmatureAnimationExecutor::GoToAndStop(const std::string& clipName) {
    // _currentAnimationState stays as it was, so the clip name and the waiting actions still go by
    // the clip before.
    if (_armature) _armature->StandAt(clipName, 0);
}

void ArmatureAnimationExecutor::ExecuteActionWhenAnimationComplete(Callback<> action) {
    // Entries whose routine has ended must go first, or the search below would take them for the
    // same action still waiting.
    std::erase_if(_queuedActions, [](auto& waiting) { return !waiting.routine.IsRunning(); });
    for (auto& waiting : _queuedActions)
        if (waiting.action == action) return;
    if (!_armature) return;
    // It may be called before this returns.
    if (_currentAnimationState && _currentAnimationState->IsCompleted()) return action();
    auto routine = StartRoutine(*_armature, WaitForCompletion(action));
    _queuedActions.push_back({std::move(action), std::move(routine)});
}

Routine ArmatureAnimationExecutor::WaitForCompletion(Callback<> action) {
    // Reads the current clip anew at each check, so a clip begun meanwhile is the one waited for;
    // with none yet, it waits for the first.
    co_await Until([this] { return _currentAnimationState && _currentAnimationState->IsCompleted(); });
    // The entry goes before the call, so that the action can begin another clip and queue itself
    // again.
    std::erase_if(_queuedActions, [&](auto& waiting) { return waiting.action == action; });
    action();
}

void ArmatureAnimationExecutor::CancelAnimationCompleteAction(const Callback<>& action) {
    std::erase_if(_queuedActions, [&](auto& waiting) {
        if (waiting.action != action) return false;
        waiting.routine.Stop();
        return true;
    });
}

void ArmatureAnimationExecutor::CancelAllActions() {
    // The list is emptied before the routines are stopped, so the loop runs over entries that
    // nothing else can reach.
    for (auto& waiting : std::exchange(_queuedActions, {})) waiting.routine.Stop();
}

Routine ArmatureAnimationExecutor::ReturnToIdle() {
    for (;;) {
        // The idle clip started below is not stored in _currentAnimationState, so this can stay
        // true frame after frame; asking the figure what it shows keeps the clip from restarting
        // each time.
        if (AnimationsEnabled() && CurrentAnimationClipName() != _idleClipName) {
            auto shown = _armature->Now();
            // Once is enough: it goes on without end.
            if (!shown || shown->Name() != _idleClipName || shown->IsCompleted()) _armature->FadeIn(_idleClipName, 0, 0);
        }
        co_await NextFrame();
    }
}

std::unique_ptr<ArmatureAnimationExecutor> ArmatureUtil::GetConcurrentExecutor(FlatFigure& armature,
                                                                               const std::string& idleClipName) {
    return std::make_unique<ArmatureAnimationExecutor>(armature, idleClipName);
}

}
