#pragma once
#include "engine/animation/AnimationClip.h"

namespace Engine {

class Animator;

/// Something that a state does besides playing its clip. Content attaches it; each animator has its own, made anew
/// whenever the animator comes to life.
///
///     class Cheer : public StateBehaviour {
///         std::string sound;
///         void OnStateEnter(Animator& animator, const At&) override { Play(sound); }
///         DESCRIBE(Cheer, (), sound)
///     };
///     # behaviours: [{Cheer: {sound: hooray}}]
class StateBehaviour : public DataAsset {
public:
    /// Which state: the ids of "Open" and of "Base.Open". And how much of it has been played, whole rounds included.
    struct At {
        int layer, name, fullPath;
        double part = 0;
    };
    /// Once, before everything else.
    virtual void OnEnabled() {}
    virtual void OnStateEnter(Animator&, const At&) {}
    virtual void OnStateExit(Animator&, const At&) {}
};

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

/// A clip in a mix, and the number at which it plays alone.
struct MixedClip {
    float at = 0;
    AssetRef<AnimationClip> clip;
    DESCRIBE(MixedClip, (), at, clip)
};

struct MachineState {
    std::string name;
    AssetRef<AnimationClip> clip;
    /// In place of one clip: several, from low to high, of which the two nearest to a parameter are blended.
    std::vector<MixedClip> mix;
    std::string mixBy;
    float speed = 1;
    /// A parameter that its speed is multiplied with, once that has been set.
    std::string speedBy;
    std::vector<MachineTransition> transitions;
    std::vector<AssetRef<StateBehaviour>> behaviours;

    /// Calls `use(clip, weight)` for what plays at that value of the parameter.
    void ForClips(float mixed, const std::function<void(const AnimationClip&, float)>& use) const;
    /// In seconds; 0 without a clip.
    float Length(float mixed) const;
    DESCRIBE(MachineState, (), name, clip, mix, mixBy, speed, speedBy, transitions, behaviours)
};

/// States of which one is played at a time; the first one is where it begins.
struct MachineLayer {
    std::string name = "Base";
    std::vector<MachineState> states;
    /// Ways that may be taken from every state.
    std::vector<MachineTransition> fromAny;
    /// How much it counts over the layers before it, until the animator is told otherwise.
    float weight = 1;
    DESCRIBE(MachineLayer, (), name, states, fromAny, weight)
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
