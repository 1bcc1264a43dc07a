/*
 * Adds up what clips want of an object's tree, layer by layer, before showing it. The values live
 * in _targets, while _bound and _values merely point into them, so both are emptied when a target
 * is erased. Begin has to come first, as binding searches from its root.
 */
#include "engine/animation/ClipPose.h"

#include "engine/log/Log.h"
#include "engine/object/Path.h"

namespace Engine {

const std::vector<ClipTarget::Value*>& ClipPose::Bind(const AnimationClip& clip) {
    auto [bound, isNew] = _bound.try_emplace(&clip);
    if (!isNew) return bound->second;
    for (auto& track : clip.tracks) {
        auto object = track.object.empty() ? Ref<SceneObject>(*_root) : _root->Child(track.object);
        if (!object) object = _root->Below(track.object);
        auto* value = object ? _targets.try_emplace(track.object, *object).first->second.Find(track.property) : nullptr;
        // Null is kept too, so that indices match the clip's tracks.
        bound->second.push_back(value);
        if (value && std::find(_values.begin(), _values.end(), value) == _values.end()) _values.push_back(value);
        if (!value)
            Log::Fault("A clip on " + PathOf(*_root) + " moves what is not there: " + track.object + " " + track.property);
    }
    return bound->second;
}

void ClipPose::Begin(SceneObject& root) {
    _root = &root;
    if (std::erase_if(_targets, [](auto& target) { return target.second.IsGone(); })) {
        _bound.clear();
        _values.clear();
    }
    for (auto& [path, target] : _targets) target.Begin();
}

void ClipPose::Add(const AnimationClip& clip, float time, float weight) {
    auto& values = Bind(clip);
    for (std::size_t i = 0; i < values.size(); ++i)
        if (values[i]) {
            values[i]->sum += weight * clip.tracks[i].curve.At(time);
            values[i]->weight += weight;
        }
}

void ClipPose::EndLayer() {
    for (auto* value : _values) {
        // Weight missing from 1 is filled by earlier layers, or the neutral value: 20 at weight
        // 0.25 over 10 gives 5 + 0.75 * 10 = 12.5. Untouched values keep what they had.
        if (value->weight > 0)
            value->wanted = value->sum + (1 - value->weight) * value->wanted.value_or(value->neutral);
        value->sum = value->weight = 0;
    }
}

void ClipPose::Show(bool anew) {
    for (auto& [path, target] : _targets) target.Show(anew);
}

}
