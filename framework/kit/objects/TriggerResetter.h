#pragma once
#include "engine/animation/Animator.h"

namespace Kelvex::GamesFramework::Utils {
using namespace Engine;

/// Flags: when a trigger is forgotten.
enum class TriggerResetteerMode { OnStateEnter = 1, OnStateExit = 2, Both = 3 };
DESCRIBE_ENUM(TriggerResetteerMode, OnStateEnter, OnStateExit, Both)

/// Forgets a trigger that was set while its state was already being played, so that it isn't played once more.
///
///     behaviours: [{TriggerResetter: {triggerName: Jump, mode: OnStateExit}}]
class TriggerResetter : public StateBehaviour {
public:
    TriggerResetteerMode mode = TriggerResetteerMode::OnStateEnter;
    std::string triggerName;

    void OnStateEnter(Animator& animator, const At&) override { Reset(animator, TriggerResetteerMode::OnStateEnter); }
    void OnStateExit(Animator& animator, const At&) override { Reset(animator, TriggerResetteerMode::OnStateExit); }
    DESCRIBE(TriggerResetter, (), mode, triggerName)

private:
    void Reset(Animator& animator, TriggerResetteerMode now) const {
        if (int(mode) & int(now)) animator.ResetTrigger(triggerName);
    }
};

}
