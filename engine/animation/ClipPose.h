#pragma once
#include "engine/animation/AnimationClip.h"
#include "engine/animation/ClipTarget.h"

namespace Engine {

/// Makes an object and those below it look as clips want them. Where several move a value, each counts by its weight:
///
///     _pose.Begin(Object());
///     _pose.Add(*walk, time, 0.7f), _pose.Add(*run, time, 0.3f);
///     _pose.EndLayer();                 // a later layer wins
///     _pose.Show(false);
class ClipPose {
public:
    void Begin(SceneObject& root);
    void Add(const AnimationClip& clip, float time, float weight);
    void EndLayer();
    /// Anew when others may have turned and scaled the objects since the last time.
    void Show(bool anew);
    /// When the clips may be gone.
    void ForgetClips() { _bound.clear(); }

private:
    const std::vector<ClipTarget::Value*>& Bind(const AnimationClip& clip);

    SceneObject* _root = nullptr;
    std::map<std::string, ClipTarget> _targets;
    /// What each track of a clip moves, null for nothing.
    std::map<const AnimationClip*, std::vector<ClipTarget::Value*>> _bound;
    std::vector<ClipTarget::Value*> _values;
};

}
