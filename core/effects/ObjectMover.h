#pragma once
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::Common::Effects {
using namespace Engine;

/// Glides its object to a target, and turns it on the way if it is told to. It is on only while it moves.
class ObjectMover : public Component {
public:
    void MoveTo(Vec3 target, float duration);
    void MoveTo(Vec3 target, Quat rotation, float duration);
    void OnFrame() override;

private:
    Vec3 Position() const;
    void SetPosition(Vec3 position);

    bool _moveLocalPosition = false;
    Vec3 _startPosition{0}, _endPosition{0};
    Quat _startRotation{1, 0, 0, 0}, _endRotation{1, 0, 0, 0};
    float _duration = 0, _progress = 0;
    bool _moving = false, _rotating = false;
    DESCRIBE(ObjectMover, (Component), _moveLocalPosition)
};

}
