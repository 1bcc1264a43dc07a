#pragma once
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Common::Components {
using namespace Engine;

/// Lets its object drift to and fro; the speeds scale the steps, not their frequency.
class ObjectWobbler : public Component {
public:
    void OnFrame() override;

private:
    float _xWobbleSpeed = 0, _xWobbleDistance = 0;
    float _yWobbleSpeed = 0, _yWobbleDistance = 0;
    float _zWobbleSpeed = 0, _zWobbleDistance = 0;
    DESCRIBE(ObjectWobbler, (Component), _xWobbleSpeed, _xWobbleDistance, _yWobbleSpeed, _yWobbleDistance,
             _zWobbleSpeed, _zWobbleDistance)
};

}

namespace Kelvex::Common::Effects {
using namespace Engine;

/// Keeps its object facing another.
class ForcedFocus : public Component {
public:
    void OnLateFrame() override { Object().LookAt(_focus->Position()); }

private:
    Ref<SceneObject> _focus;
    DESCRIBE(ForcedFocus, (Component), _focus)
};

}
