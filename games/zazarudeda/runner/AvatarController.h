#pragma once
#include "avatars/look/PlacedAvatar.h"

namespace Kelvex::Games::ZazaruDeda {
using namespace Engine;

class AvatarCameraController;
class CollisionController;

/// The child's own avatar, ready to run: it hangs below a point that goes along the middle of the street.
class AvatarController : public Component {
public:
    static constexpr const char* AVATAR_PARENT_NAME = "AvatarParent";

    void OnCreated() override;
    void OnFrame() override;

    // None before it is there.
    const Ref<SceneObject>& Character() const { return _character; }
    const Ref<SceneObject>& ParentTransform() const { return _parentTransform; }
    /// None when there is no avatar to be had.
    const Ref<Animator>& TheAnimator() const { return _animator; }

private:
    void SetUp();

    Ref<Avatar3D::PlacedAvatar> _avatar;
    /// Runs in its place when no avatar is to be had.
    Ref<SceneObject> _standIn;
    Ref<CollisionController> _collisionController;
    Ref<AvatarCameraController> _avatarCameraController;

    Ref<SceneObject> _character, _parentTransform;
    Ref<Animator> _animator;
    DESCRIBE(AvatarController, (Component), _avatar, _standIn, _collisionController, _avatarCameraController)
};

}
