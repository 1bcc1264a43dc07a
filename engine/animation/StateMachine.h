#pragma once
#include "engine/animation/AnimationClip.h"

namespace Engine {

/// A way from one state to another. It is taken when all its conditions hold: "Open", "!Open", "Speed > 2", or the
/// name of a trigger, which is used up.
struct MachineTransition {
    std::string to;
    std::vector<std::string> when;
    /// How much of the clip must have been played, 1 being all of it; below 0 it does not matter.
    float exitTime = -1;
    /// Seconds in which one state goes over into the other.
    float blend = 0;
    DESCRIBE(MachineTransition, (), to, when, exitTime, blend)
};

struct MachineState {
    std::string name;
    AssetRef<AnimationClip> clip;
    float speed = 1;
    std::vector<MachineTransition> transitions;
    DESCRIBE(MachineState, (), name, clip, speed, transitions)
};

/// States of which one is played at a time; the first one is where it begins.
struct MachineLayer {
    std::string name = "Base";
    std::vector<MachineState> states;
    /// Ways that may be taken from every state.
    std::vector<MachineTransition> fromAny;
    DESCRIBE(MachineLayer, (), name, states, fromAny)
};

/// Which clips an animator plays and when it changes between them. A later layer wins where both move a value.
///
///     Door:
///       StateMachine:
///         layers:
///           - states:
///               - {name: Closed, transitions: [{to: Opening, when: [Open]}]}
///               - {name: Opening, clip: Opening, transitions: [{to: Closed, when: [Close], blend: 0.2}]}
class StateMachine : public DataAsset {
public:
    std::vector<MachineLayer> layers;
    DESCRIBE(StateMachine, (), layers)
};

}
