/*
 * Plays a state machine on an object: every late frame moves the layers on, enters new states as
 * conditions come to hold, and gives the clips with their weights to the pose. Calls that change
 * something go through IsReady first, which begins anew if another machine was set. Conditions
 * read parameters by id, and triggers are parameters that a transition uses up. Behaviours hear of
 * state changes in the middle of this and may call back into the animator, so layers have to be
 * looked up again after Enter or Tell.
 */
#include "engine/animation/Animator.h"

#include <sstream>

#include "engine/base/ProcessWide.h"
#include "engine/describe/CopyAsset.h"
#include "engine/log/Log.h"
#include "engine/object/Guard.h"
#include "engine/object/Path.h"
#include "engine/object/SceneObject.h"
#include "engine/random/StringHash.h"
#include "engine/time/Time.h"

namespace Engine {

// Names are hashed once and then remembered; the transparent comparison finds a string_view
// without building a string.
int Animator::Id(std::string_view name) {
    static ProcessWide<std::map<std::string, int, std::less<>>> known;
    auto found = known->find(name);
    if (found == known->end()) found = known->emplace(name, StringHash(name)).first;
    return found->second;
}

void Animator::Begin() {
    _parameters.clear();
    _triggers.clear();
    _layers.clear();
    _behaviours.clear();
    // The pose remembers clips by address, which says nothing once the old machine's clips are
    // gone.
    _pose.ForgetClips();
    _playing = machine;
    if (!machine) return;
    for (auto& layer : machine->layers)
        for (auto& state : layer.states)
            for (auto& behaviour : state.behaviours) {
                if (!behaviour) continue;
                // A copy for this animator alone, so that what a behaviour stores is not shared
                // with others playing the same machine.
                auto own = _behaviours[&state].emplace_back(CopyAsset(*behaviour));
                Guard("state " + state.name, this, [&] { own->OnEnabled(); });
            }
    for (auto& layer : machine->layers) _layers.push_back({.weight = layer.weight});
    // Entering tells behaviours, which may clear the layers, so the size is read again each round.
    for (int i = 0; i < int(_layers.size()); ++i)
        if (!_playing->layers[i].states.empty()) Enter(i, Id(_playing->layers[i].states[0].name), 0);
    // Shows the first pose at once; the flag makes the next late frame pose anew too, even if no
    // layer moves.
    _anew = true;
    Pose(true);
}

// Without layers Has refuses every index, which also ends an Advance that is under way. Parameters
// stay until the next Begin.
void Animator::OnDisabled() { _layers.clear(); }

/// Live, and playing the machine that it was last given.
bool Animator::IsReady() {
    if (!IsLive()) return false;
    if (_playing != machine) Begin();
    return bool(machine);
}

// Parameters

void Animator::Set(int id, float value) {
    if (!IsReady()) return;
    _parameters[id] = value;
    _triggers.erase(id);
}
void Animator::SetTrigger(int id) {
    Set(id, 1);
    // Has to follow Set, which takes the id out of the triggers so that a plain value outlasts
    // transitions.
    if (IsReady()) _triggers.insert(id);
}
float Animator::Get(int id) const {
    auto found = _parameters.find(id);
    return found == _parameters.end() ? 0 : found->second;
}

// Reads "!Name", "Name", or a name, sign and number. "Speed > 0.5" has its sign at 6, the name
// trimmed to "Speed" and a limit of 0.5. Parameters never set count as 0.
bool Animator::Holds(const std::string& condition) const {
    if (condition.starts_with("!")) return Get(Id(std::string_view(condition).substr(1))) == 0;
    auto sign = condition.find_first_of("<>=");
    if (sign == condition.npos) return Get(Id(condition)) != 0;
    auto name = std::string_view(condition).substr(0, condition.find_last_not_of(' ', sign - 1) + 1);
    float value = Get(Id(name)), limit = 0;
    std::istringstream(condition.substr(sign + 1)) >> limit;
    return condition[sign] == '<' ? value < limit : condition[sign] == '>' ? value > limit : value == limit;
}

// States

void Animator::Tell(bool enter, int layer, const Playing& playing) {
    auto& state = *playing.state;
    auto found = _behaviours.find(&state);
    if (found == _behaviours.end()) return;
    // Filled before any behaviour runs, as `playing` may lie in _layers, which a behaviour can
    // clear.
    StateBehaviour::At at{layer, Id(state.name), Id(_playing->layers[layer].name + "." + state.name), playing.part};
    // Goes through a copy of the list, because a behaviour that makes the animator begin anew
    // empties _behaviours.
    for (auto& behaviour : std::vector(found->second))
        Guard("state " + state.name, this,
              [&] { enter ? behaviour->OnStateEnter(*this, at) : behaviour->OnStateExit(*this, at); });
}

bool Animator::Enter(int layer, int state, float blend) {
    if (!Has(layer)) return false;
    // What is told of the change may give the animator another machine.
    auto keep = _playing;
    auto& from = keep->layers[layer];
    auto next = std::find_if(from.states.begin(), from.states.end(),
                             [&](auto& s) { return Id(s.name) == state || Id(from.name + "." + s.name) == state; });
    if (next == from.states.end()) return false;
    // Copied, since the layer is overwritten next and the old states are still to be told.
    auto before = _layers[layer];
    _layers[layer] = {.now = {&*next}, .before = before.now, .weight = before.weight, .blend = blend};
    // A blend cut short drops its older state now. The state left behind hears its exit here only
    // without a blend; otherwise when the blend ends.
    if (before.IsBlending()) Tell(false, layer, before.before);
    if (before.now.state && blend <= 0) Tell(false, layer, before.now);
    Tell(true, layer, {&*next});
    return true;
}

void Animator::Play(int state, int layer) {
    if (IsReady()) Enter(layer, state, 0);
}

void Animator::CrossFade(int state, float part, int layer) {
    if (!IsReady() || !Has(layer)) return;
    auto* now = _layers[layer].now.state;
    // A part of 0.25 in a state 2 seconds long blends for 0.5 seconds; with no present state it
    // changes at once.
    Enter(layer, state, now ? part * now->Length(Mixed(*now)) : 0);
}

bool Animator::IsIn(const std::string& state, int layer) const {
    return Has(layer) && _layers[layer].now.state && _layers[layer].now.state->name == state;
}

int Animator::StateOf(int layer) const {
    return Has(layer) && _layers[layer].now.state ? Id(_layers[layer].now.state->name) : 0;
}

std::optional<int> Animator::LayerNamed(const std::string& name) const {
    for (int i = 0; i < LayerCount(); ++i)
        if (machine->layers[i].name == name) return i;
    return {};
}

void Animator::SetWeight(int layer, float weight) {
    if (!IsReady() || !Has(layer)) return;
    _layers[layer].weight = glm::clamp(weight, 0.0f, 1.0f);
    _layers[layer].settled = false;
}

bool Animator::Take(int layer, const std::vector<MachineTransition>& transitions, bool fromAny) {
    for (auto& transition : transitions) {
        auto& now = _layers[layer].now;
        // Whole rounds count, so an exit time of 0.9 is also passed at 1.2. A negative one sets no
        // limit.
        if (transition.exitTime >= 0 && now.part < transition.exitTime) continue;
        if (!std::all_of(transition.when.begin(), transition.when.end(), [&](auto& c) { return Holds(c); })) continue;
        bool triggered = false;
        // Uses triggers up only now that all conditions hold; a transition that fails leaves them
        // set for later.
        for (auto& condition : transition.when)
            if (_triggers.erase(Id(condition))) triggered = _parameters.erase(Id(condition));
        // What merely goes on to hold does not begin a state again and again.
        if (fromAny && !triggered && now.state->name == transition.to) continue;
        if (!Enter(layer, Id(transition.to), transition.blend))
            Log::Fault("The animator of " + PathOf(Object()) + " has no state '" + transition.to + "'");
        return true;
    }
    return false;
}

void Animator::Advance(Playing& playing, float seconds) const {
    float length = playing.state->Length(Mixed(*playing.state)), speed = playing.state->speed;
    // Looked up directly rather than by Get, so that a parameter never set leaves the speed alone
    // instead of making it 0.
    if (auto set = _parameters.find(Id(playing.state->speedBy)); set != _parameters.end()) speed *= set->second;
    // A hair more than passed, so that ten tenths are a whole.
    playing.part += length > 0 ? seconds * (1 + 2e-7) * speed / length : 1;
}

/// Moves a layer on; false when nothing moves there any more.
bool Animator::Advance(int index, float seconds) {
    // Holds on to the machine, whose transitions are still being read while behaviours may swap
    // it.
    auto keep = _playing;
    auto* layer = &_layers[index];
    if (!layer->now.state) return false;
    Advance(layer->now, seconds);
    // No transition is taken during a blend; triggers set meanwhile wait. Those from any state go
    // before the state's own.
    if (layer->IsBlending()) {
        Advance(layer->before, seconds);
        layer->blended += seconds;
        if (!layer->IsBlending()) Tell(false, index, layer->before);
    } else if (!Take(index, keep->layers[index].fromAny, true)) {
        Take(index, layer->now.state->transitions, false);
    }
    // What was told of a change may have switched the animator off.
    if (index >= int(_layers.size()) || !_layers[index].now.state) return false;
    layer = &_layers[index];
    bool loops = false;
    layer->now.state->ForClips(Mixed(*layer->now.state), [&](auto& clip, float) { loops |= clip.loop; });
    bool still = !loops && layer->now.part >= 1 && !layer->IsBlending();
    // True once more on the frame where the layer comes to rest, so that its last pose is shown,
    // then false until something unsettles it.
    return !std::exchange(layer->settled, still) || !still;
}

void Animator::OnLateFrame() {
    if (!IsReady()) return;
    bool moves = _anew;
    for (int i = 0; i < int(_layers.size()); ++i) moves |= Advance(i, Time::Step() * speed);
    // Asked again because behaviours may have disabled the animator or changed its machine while
    // the layers moved.
    if (moves && IsReady()) Pose(std::exchange(_anew, false));
}

// What the clips move

void Animator::Add(const Playing& playing, float weight) {
    if (!playing.state || weight <= 0) return;
    playing.state->ForClips(Mixed(*playing.state), [&](auto& clip, float share) {
        // A looping clip at 2.25 rounds shows 0.25; others stay at their end. Mixed clips of
        // different lengths keep in step, as they share the part and not the seconds.
        double part = clip.loop ? playing.part - std::floor(playing.part) : std::min(playing.part, 1.0);
        _pose.Add(clip, float(part) * clip.Length(), weight * share);
    });
}

void Animator::Pose(bool anew) {
    _pose.Begin(Object());
    for (auto& layer : _layers) {
        // At 0.1 of a 0.4 second blend the old state weighs 0.75 and the new one 0.25, both times
        // the layer's weight.
        float part = layer.IsBlending() ? layer.blended / layer.blend : 1, weight = &layer == &_layers[0] ? 1 : layer.weight;
        Add(layer.before, weight * (1 - part));
        Add(layer.now, weight * part);
        _pose.EndLayer();
    }
    _pose.Show(anew);
}

REGISTER_TYPE(Animator)

}
