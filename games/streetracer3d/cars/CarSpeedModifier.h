#pragma once
#include <queue>

#include "engine/events/Event.h"

namespace Kelvex::Games::StreetRacer3D {
using namespace Engine;

enum class ModifierState { Normal, Boosted, Slowed };

/// What makes a car quicker or slower for a while: one thing after the other, in the order in which they came.
class CarSpeedModifier {
public:
    struct Modifier {
        /// In seconds.
        float Duration;
        ModifierState Type;
    };

    ModifierState CurrentState = ModifierState::Normal;
    Event<ModifierState> OnExitState;
    /// Also when another one of the same kind follows.
    Event<ModifierState> OnEnterState;

    void Boost(float seconds) { _queuedModifiers.push({seconds, ModifierState::Boosted}); }
    void Slow(float seconds) { _queuedModifiers.push({seconds, ModifierState::Slowed}); }
    void Tick(float step);

private:
    void ChangeTo(ModifierState state);

    std::queue<Modifier> _queuedModifiers;
    float _remainingModifierTime = 0;
};

}
