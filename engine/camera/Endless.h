#pragma once
#include "engine/camera/Camera.h"

namespace Engine {

/// Scenery without an end: whatever of its children falls behind the camera comes again in front, `length` metres
/// further. Scatter them over that length once:
///
///     - name: Trees
///       Endless: {length: 60}
///       children: [{use: look/Tree, repeat: {times: 10, step: [0, 0, 6]}}]
///
/// Flat games go sideways: {along: [1, 0, 0], behind: 8}.
class Endless : public Component {
public:
    /// After the camera.
    static constexpr int order = 930;

    /// How far it is until everything comes again, and which way that goes in the object's own space.
    float length = 40;
    Vec3 along{0, 0, 1};
    /// How far behind the camera things stay before they are taken.
    float behind = 5;
    /// Goes by this instead of the main camera.
    Ref<SceneObject> viewer;

    void OnLateFrame() override;
    DESCRIBE(Endless, (Component), length, along, behind, viewer)
};

/// A layer of a background that goes along with the camera by a part, so that it seems far away. With an `Endless`
/// beside it, it never ends:
///
///     - {name: Hills, Parallax: {follows: .7}, Endless: {length: 24, along: [1, 0, 0], behind: 12}, children: …}
class Parallax : public Component {
public:
    static constexpr int order = 920;

    /// 0 stands in the world, 1 always at the same place of the picture.
    float follows = 0.5f;
    /// The same for up and down, and for into the depth, unless it is as much.
    std::optional<float> followsUp, followsAhead;
    Ref<SceneObject> viewer;

    void OnLateFrame() override;
    DESCRIBE(Parallax, (Component), follows, followsUp, followsAhead, viewer)

private:
    /// Where it stood, and what it went by then.
    std::optional<std::pair<Vec3, Vec3>> _start;
};

}
