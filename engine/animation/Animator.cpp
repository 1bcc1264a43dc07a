#include "engine/animation/Animator.h"

#include <sstream>

#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"
#include "engine/object/SceneObject.h"
#include "engine/random/StringHash.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace Engine {

float AnimationClip::Length() const {
    if (length > 0) return length;
    float last = 0;
    for (auto& track : tracks)
        if (!track.curve.IsEmpty()) last = std::max(last, track.curve.keys.back().time);
    return last;
}

int Animator::Id(std::string_view name) {
    static ProcessWide<std::map<std::string, int, std::less<>>> known;
    auto found = known->find(name);
    if (found == known->end()) found = known->emplace(name, StringHash(name)).first;
    return found->second;
}

// Parameters

void Animator::Set(int id, float value) {
    if (!IsLive()) return;
    _parameters[id] = value;
    _triggers.erase(id);
}
void Animator::SetTrigger(int id) {
    Set(id, 1);
    if (IsLive()) _triggers.insert(id);
}
float Animator::Get(int id) const {
    auto found = _parameters.find(id);
    return found == _parameters.end() ? 0 : found->second;
}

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

float Animator::Playing::Part() const {
    float length = state && state->clip ? state->clip->Length() : 0;
    return length > 0 ? time / length : 1;
}
bool Animator::Playing::IsOver() const { return Part() >= 1 && !(state && state->clip && state->clip->loop); }

void Animator::OnEnabled() {
    if (!machine) return;
    _parameters.clear();
    _triggers.clear();
    if (_bound != machine) Bind();
    _layers.assign(machine->layers.size(), {});
    for (std::size_t i = 0; i < _layers.size(); ++i)
        if (!machine->layers[i].states.empty()) Enter(int(i), Id(machine->layers[i].states[0].name), 0);
    Pose();
}

void Animator::OnDisabled() { _layers.clear(); }

void Animator::Tell(bool enter, int layer, const MachineState& state) {
    int fullPath = Id(machine->layers[layer].name + "." + state.name);
    for (auto& listener : Object().FindAll<IAnimatorStates>())
        enter ? listener->OnStateEnter(*this, layer, Id(state.name), fullPath)
              : listener->OnStateExit(*this, layer, Id(state.name), fullPath);
}

void Animator::Enter(int layer, int state, float blend) {
    if (layer < 0 || layer >= int(_layers.size())) return;
    auto& states = machine->layers[layer].states;
    auto next = std::find_if(states.begin(), states.end(), [&](auto& s) { return Id(s.name) == state; });
    if (next == states.end()) return;
    auto before = _layers[layer];
    _layers[layer] = {.now = {&*next}, .before = before.now, .blend = blend};
    if (before.blended < before.blend) Tell(false, layer, *before.before.state);
    if (before.now.state && blend <= 0) Tell(false, layer, *before.now.state);
    Tell(true, layer, *next);
}

void Animator::CrossFade(int state, float part, int layer) {
    if (layer < 0 || layer >= int(_layers.size())) return;
    auto& now = _layers[layer].now;
    Enter(layer, state, now.state && now.state->clip ? part * now.state->clip->Length() : 0);
}

bool Animator::IsIn(const std::string& state, int layer) const {
    return layer < int(_layers.size()) && _layers[layer].now.state && _layers[layer].now.state->name == state;
}

bool Animator::Take(int layer, const std::vector<MachineTransition>& transitions) {
    for (auto& transition : transitions) {
        if (transition.exitTime >= 0 && _layers[layer].now.Part() < transition.exitTime) continue;
        if (!std::all_of(transition.when.begin(), transition.when.end(), [&](auto& c) { return Holds(c); })) continue;
        for (auto& condition : transition.when)
            if (_triggers.erase(Id(condition))) _parameters.erase(Id(condition));
        Enter(layer, Id(transition.to), transition.blend);
        return true;
    }
    return false;
}

void Animator::OnLateFrame() {
    if (machine && _bound != machine) OnEnabled();
    float step = Time::Step() * speed;
    bool moved = false;
    for (int i = 0; i < int(_layers.size()); ++i) {
        if (!_layers[i].now.state) continue;
        auto advance = [&](Playing& playing) { playing.time += step * playing.state->speed; };
        advance(_layers[i].now);
        if (_layers[i].blended < _layers[i].blend) {
            advance(_layers[i].before);
            _layers[i].blended += step;
            if (_layers[i].blended >= _layers[i].blend) Tell(false, i, *_layers[i].before.state);
        } else if (!Take(i, machine->layers[i].fromAny)) {
            Take(i, _layers[i].now.state->transitions);
        }
        // A listener may have switched the animator off.
        if (i >= int(_layers.size())) return;
        auto& layer = _layers[i];
        bool still = layer.now.IsOver() && layer.blended >= layer.blend;
        if (!still || !layer.settled) moved = true;
        layer.settled = still;
    }
    if (moved) Pose();
}

// What the clips move

void Animator::Bind() {
    _bound = machine;
    for (auto& layer : machine->layers)
        for (auto& state : layer.states)
            for (auto& track : state.clip ? state.clip->tracks : std::vector<ClipTrack>())
                if (auto key = std::pair(track.object, track.property); !_slots.contains(key)) {
                    auto& slot = _slots[key] = MakeSlot(track);
                    slot.of = track.object.empty() ? Ref<SceneObject>(Object()) : Object().Child(track.object);
                }
}

Animator::Slot Animator::MakeSlot(const ClipTrack& track) {
    Ref<SceneObject> object = track.object.empty() ? Ref<SceneObject>(Object()) : Object().Child(track.object);
    auto fault = [&](const std::string& what) {
        Log::Fault("A clip on " + Object().Name() + " moves " + what);
        return Slot();
    };
    if (!object) return fault("an object that is not there: " + track.object);
    auto& property = track.property;
    auto* box = Rectangle::Of(*object);
    char last = property.empty() ? ' ' : property.back();
    int axis = last == 'y' || last == 'Y' ? 1 : last == 'z' || last == 'Z' ? 2 : 0;

    if (property == "x" || property == "y" || property == "z") {
        if (box && axis < 2)
            return {0, [=, rest = box->AnchoredPosition()[axis]](float value) {
                        Vec2 position = box->AnchoredPosition();
                        position[axis] = rest + value;
                        box->SetAnchoredPosition(position);
                    }};
        return {0, [=, rest = object->LocalPosition()[axis]](float value) {
                    Vec3 position = object->LocalPosition();
                    position[axis] = rest + value;
                    object->SetLocalPosition(position);
                }};
    }
    if (property == "turnX" || property == "turnY" || property == "turnZ") {
        auto& turn = _turns[object->Id()];
        if (!turn) turn = std::make_shared<std::pair<Vec3, Vec3>>(object->LocalEuler(), Vec3(0));
        return {0, [=, turn = turn](float value) {
                    turn->second[axis] = value;
                    object->SetLocalEuler(turn->first + turn->second);
                }};
    }
    if (property == "scale") return {1, [=, rest = object->LocalScale()](float value) { object->SetLocalScale(rest * value); }};
    if (property == "scaleX" || property == "scaleY" || property == "scaleZ")
        return {1, [=, rest = object->LocalScale()[axis]](float value) {
                    Vec3 scale = object->LocalScale();
                    scale[axis] = rest * value;
                    object->SetLocalScale(scale);
                }};
    if (property == "active") return {float(object->IsActive()), [=](float value) { object->SetActive(value > 0.5f); }};
    if (property == "opacity") {
        if (auto group = object->Find<CanvasGroup>())
            return {group->opacity, [=](float value) { group->SetOpacity(value); }};
        if (auto graphic = object->Find<Graphic>())
            return {graphic->GetColour().a, [=](float value) {
                        Colour colour = graphic->GetColour();
                        colour.a = value;
                        graphic->SetColour(colour);
                    }};
        return fault("the opacity of " + object->Name() + ", which has none");
    }
    auto dot = property.find('.');
    for (int i = 0; dot != property.npos && i < object->ComponentCount(); ++i) {
        Ref<Component> component = object->ComponentAt(i);
        auto* type = Type::Of(*component);
        auto* field = type && type->name == property.substr(0, dot) ? type->FindField(property.substr(dot + 1)) : nullptr;
        if (!field || field->kind->Id() != typeid(float)) continue;
        auto* value = static_cast<float*>(field->at(type->FromTracked(*component)));
        return {*value, [=](float now) {
                    if (component) *value = now;
                }};
    }
    return fault("what " + object->Name() + " does not have: " + property);
}

void Animator::Pose() {
    auto valueOf = [](const Playing& playing, const std::pair<std::string, std::string>& key) -> std::optional<float> {
        if (!playing.state || !playing.state->clip) return {};
        auto& clip = *playing.state->clip;
        float time = clip.loop && clip.Length() > 0 ? std::fmod(playing.time, clip.Length()) : playing.time;
        for (auto& track : clip.tracks)
            if (track.object == key.first && track.property == key.second) return track.curve.At(time);
        return {};
    };
    for (auto& [key, slot] : _slots) {
        if (!slot.set || !slot.of) continue;
        float value = slot.neutral;
        for (auto& layer : _layers) {
            auto now = valueOf(layer.now, key);
            if (layer.blended >= layer.blend) {
                if (now) value = *now;
                continue;
            }
            auto before = valueOf(layer.before, key);
            float from = before.value_or(value), to = now.value_or(value);
            value = from + (to - from) * layer.blended / layer.blend;
        }
        slot.set(value);
    }
}

REGISTER_TYPE(ClipTrack)
REGISTER_TYPE(AnimationClip)
REGISTER_TYPE(MachineTransition)
REGISTER_TYPE(MachineState)
REGISTER_TYPE(MachineLayer)
REGISTER_TYPE(StateMachine)
REGISTER_TYPE(Animator)

}
