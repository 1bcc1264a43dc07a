#pragma once
#include "engine/object/SceneObject.h"
#include "framework/game/Kit.h"

namespace Kelvex::Games::StreetRacer3D {
using namespace Engine;

/// Goes along with a car, always on the same side of it. What questions do to the camera is left to one below it.
class RaceCamera : public Component {
public:
    Ref<SceneObject> Target;
    Vec3 Offset{0, 10, 0};

    void OnLateFrame() override {
        if (Target) Object().SetPosition(Target->Position() + Offset);
    }
    DESCRIBE(RaceCamera, (Component), Target, Offset)
};

}
