#pragma once
#include "engine/physics/Walker.h"

namespace Games::ShadowMaze::Controllers {
using namespace Engine;

/// The child's own body, seen from inside: it walks and turns, and its head looks up and down.
class FirstPersonAvatar : public Component {
public:
    /// One frame long; in its own frame, +z is ahead.
    void Move(Vec3 direction);
    /// To the left, from the world's north.
    void Rotate(float yaw);
    /// To the right, from where it looks.
    void RotateAdditive(float degrees);
    /// Up.
    void Look(float pitch);

private:
    /// In metres a second.
    float _movementSpeed = 3.2f;
    Ref<SceneObject> _head;
    Ref<Walker> _characterController;
    DESCRIBE(FirstPersonAvatar, (Component), _movementSpeed, _head, _characterController)
};

}
