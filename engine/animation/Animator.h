#pragma once
#include <map>
#include <set>

#include "engine/animation/ClipPose.h"
#include "engine/animation/StateMachine.h"

namespace Engine {

/// Plays the clips of a state machine on its object and those below.
///
///     static const int Open = Animator::Id("Open");
///     _animator->SetTrigger(Open);
///     _animator->Play("Off Instant");
///
/// It begins anew whenever it becomes live or gets another machine; calls on one that is not live do nothing.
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
    void SetNumber(const std::string& name, float value) { SetNumber(Id(name), value); }
    void SetNumber(int id, float value) { Set(id, value); }
    float GetNumber(const std::string& name) const { return Get(Id(name)); }

    /// Changes to a state at once, from its beginning. It may also be called "Layer.Name"; unknown ones are passed over.
    void Play(const std::string& state, int layer = 0) { Play(Id(state), layer); }
    void Play(int state, int layer = 0);
    /// Goes over into a state during a part of the present one's length.
    void CrossFade(const std::string& state, float part, int layer = 0) { CrossFade(Id(state), part, layer); }
    void CrossFade(int state, float part, int layer = 0);
    /// Whether that state is being played, or gone over into.
    bool IsIn(const std::string& state, int layer = 0) const;
    /// Its id, for `Play`; 0 when nothing is played there.
    int StateOf(int layer = 0) const;
    /// Whether one state is going over into another.
    bool IsBlending(int layer = 0) const { return Has(layer) && _layers[layer].IsBlending(); }

    /// None for a name that the machine has not.
    std::optional<int> LayerNamed(const std::string& name) const;
    int LayerCount() const { return machine ? int(machine->layers.size()) : 0; }
    /// From 0 to 1: how much a layer counts over those before it. The first one always counts wholly.
    void SetWeight(int layer, float weight);
    void SetWeight(const std::string& layer, float weight) { SetWeight(LayerNamed(layer).value_or(-1), weight); }
    float Weight(int layer) const { return Has(layer) ? _layers[layer].weight : 0; }

    AssetRef<StateMachine> machine;
    float speed = 1;

    void OnEnabled() override { Begin(); }
    void OnDisabled() override;
    void OnLateFrame() override;

private:
    struct Playing {
        const MachineState* state = nullptr;
        /// Of all of it, whole rounds included.
        double part = 0;
    };
    struct LayerState {
        Playing now, before;
        float weight = 1, blend = 0, blended = 0;
        bool settled = false;
        bool IsBlending() const { return blended < blend; }
    };

    bool IsReady();
    bool Has(int layer) const { return layer >= 0 && layer < int(_layers.size()); }
    void Begin();
    void Set(int id, float value);
    float Get(int id) const;
    bool Enter(int layer, int state, float blend);
    void Tell(bool enter, int layer, const Playing& playing);
    bool Holds(const std::string& condition) const;
    bool Take(int layer, const std::vector<MachineTransition>& transitions, bool fromAny);
    float Mixed(const MachineState& state) const { return state.mix.empty() ? 0 : Get(Id(state.mixBy)); }
    void Advance(Playing& playing, float seconds) const;
    bool Advance(int layer, float seconds);
    void Pose(bool anew);
    void Add(const Playing& playing, float weight);

    std::map<int, float> _parameters;
    std::set<int> _triggers;
    std::vector<LayerState> _layers;
    std::map<const MachineState*, std::vector<std::shared_ptr<StateBehaviour>>> _behaviours;
    /// The machine that it is playing.
    AssetRef<StateMachine> _playing;
    bool _anew = false;
    ClipPose _pose;
    DESCRIBE(Animator, (Component), machine, speed)
};

}
