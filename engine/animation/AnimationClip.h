#pragma once
#include <string>
#include <vector>

#include "engine/describe/Type.h"
#include "engine/maths/Curve.h"

namespace Engine {

/// One value that a clip moves.
struct ClipTrack {
    /// A path below the animator's object, or the name of something farther below: a bone; empty for that object itself.
    std::string object;
    /// x, y, z: how far from its place; turnX, turnY, turnZ: how many degrees from its own; scale, scaleX, scaleY,
    /// scaleZ: how many times its size; opacity; active (above 0.5); or any number of a component: "Image.fillAmount".
    std::string property;
    Curve curve;
    DESCRIBE(ClipTrack, (), object, property, curve)
};

/// How values of a tree of objects go over time, drawn by designers:
///
///     Appear:
///       AnimationClip: {tracks: [{property: scale, curve: [[0, 0], [0.2, 1.15], [0.3, 1]]}]}
class AnimationClip : public DataAsset {
public:
    /// In seconds; 0 lasts to its last key.
    float length = 0;
    bool loop = false;
    std::vector<ClipTrack> tracks;

    float Length() const;
    DESCRIBE(AnimationClip, (), length, loop, tracks)
};

}
