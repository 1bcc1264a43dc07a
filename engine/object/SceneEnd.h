#pragma once
#include "engine/object/World.h"

namespace Engine {

/// Ends a scene at once, in the middle of whatever goes on: disabled and destroyed hooks, then the objects are gone.
/// For those who run the frames themselves: scene changes, the packer, tests. An app calls `Scenes::Unload`.
class SceneEnd {
public:
    static void Now(Scene& scene) { World::Now().Close(scene); }
};

}
