#pragma once
#include "avatars/look/AvatarLimbs.h"
#include "avatars/look/PlacedAvatar.h"
#include "engine/animation/Animator.h"

namespace Kelvex::Games::SnowTreasure {
using namespace Engine;

/// Shows who plays here, with both hands on what is carried.
class GameAvatarInstance : public Component {
public:
    /// A learner, or the computer's player.
    void GetAvatarAndCallback(int userId) { _avatar->Show(userId); }
    void SpawnBotAvatar();
    void RemoveAvatar();
    /// Lets the hands go, or puts them back.
    void SetHandIK(bool release);

    // None before somebody has come.
    Ref<Engine::Animator> Animator() const;
    Ref<Avatar3D::AvatarVisualiser> Visualiser() const { return _avatar ? _avatar->Avatar() : nullptr; }
    bool HasWheelchair() const { return Visualiser() && Visualiser()->HasWheelchair(); }

    void OnCreated() override;

protected:
    /// Somebody stands here now.
    virtual void OnModelReturned();

private:
    Ref<Avatar3D::PlacedAvatar> _avatar;
    bool usesHandIK = false;
    Ref<SceneObject> leftHandIKTarget, rightHandIKTarget, leftHandIKTargetWheelchair, rightHandIKTargetWheelchair;
    DESCRIBE(GameAvatarInstance, (Component), _avatar, usesHandIK, leftHandIKTarget, rightHandIKTarget, leftHandIKTargetWheelchair,
             rightHandIKTargetWheelchair)
};

}
