#pragma once
#include <map>
#include <set>

#include "engine/animation/StateMachine.h"

namespace Engine {

class Animator;

/// For components beside an animator that mind its states. States are told by the ids of their name and of
/// "Layer.Name".
class IAnimatorStates {
public:
    virtual ~IAnimatorStates() = default;
    virtual void OnStateEnter(Animator& animator, int layer, int state, int fullPath) = 0;
    virtual void OnStateExit(Animator& animator, int layer, int state, int fullPath) = 0;
};

/// Plays the clips of a state machine on its object and those below.
///
///     static const int Open = Animator::Id("Open");
///     _animator->SetTrigger(Open);
///     _animator->Play("Off Instant");
///
/// It begins anew whenever it becomes live; calls on one that is not do nothing.
class Animator : public Component {
public:
    /// After everything else that moves things, before late frames.
    static constexpr int order = -1000;

    /// States and parameters go by name or by this id of it, the same everywhere.
    static int Id(std::string_view name);

    /// Stays set until a transition uses it up.
    void SetTrigger(const std::string& name) { SetTrigger(Id(name)); }
    void SetTrigger(int id);
    void ResetTrigger(const std::string& name) { ResetTrigger(Id(name)); }
    void ResetTrigger(int id) { Set(id, 0); }
    void SetBool(const std::string& name, bool value) { SetBool(Id(name), value); }
    void SetBool(int id, bool value) { Set(id, value); }
    bool GetBool(const std::string& name) const { return GetBool(Id(name)); }
    bool GetBool(int id) const { return Get(id) != 0; }
    void SetNumber(const std::string& name, float value) { Set(Id(name), value); }
    float GetNumber(const std::string& name) const { return Get(Id(name)); }

    /// Changes to a state at once, from its beginning. Unknown ones are passed over.
    void Play(const std::string& state) { Play(Id(state)); }
    void Play(int state, int layer = 0) { Enter(layer, state, 0); }
    /// Goes over into a state during a part of the present one's length.
    void CrossFade(int state, float part, int layer = 0);
    /// Whether that state is being played, or gone over into.
    bool IsIn(const std::string& state, int layer = 0) const;

    AssetRef<StateMachine> machine;
    float speed = 1;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateFrame() override;

private:
    struct Playing {
        const MachineState* state = nullptr;
        float time = 0;
        /// Of all of it, whole rounds included.
        float Part() const;
        bool IsOver() const;
    };
    struct LayerState {
        Playing now, before;
        float blend = 0, blended = 0;
        bool settled = false;
    };
    /// One value that some clip moves, and what it is where none does.
    struct Slot {
        float neutral = 0;
        std::function<void(float)> set;
        Ref<SceneObject> of;
    };

    void Set(int id, float value);
    float Get(int id) const;
    void Enter(int layer, int state, float blend);
    void Tell(bool enter, int layer, const MachineState& state);
    bool Holds(const std::string& condition) const;
    bool Take(int layer, const std::vector<MachineTransition>& transitions);
    void FollowTransitions(int layer);
    void Bind();
    Slot MakeSlot(const ClipTrack& track);
    void Pose();

    std::map<int, float> _parameters;
    std::set<int> _triggers;
    std::vector<LayerState> _layers;
    AssetRef<StateMachine> _bound;
    std::map<std::pair<std::string, std::string>, Slot> _slots;
    /// Objects that are turned: their own angles, and how far they are from them.
    std::map<int, std::shared_ptr<std::pair<Vec3, Vec3>>> _turns;
    DESCRIBE(Animator, (Component), machine, speed)
};

}
