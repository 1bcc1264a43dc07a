/*
 * Shows an avatar and sets where its hands reach. When onPlaced fires, OnModelReturned runs, in a
 * derived class's version if there is one, and SetHandIK picks the targets.
 */
#include "games/snowtreasure/players/GameAvatarInstance.h"

namespace Kelvex::Games::SnowTreasure {

void GameAvatarInstance::OnCreated() {
    if (_avatar) _avatar->onPlaced.Add({this, &GameAvatarInstance::OnModelReturned});
}

void GameAvatarInstance::SpawnBotAvatar() {
    constexpr int always = -1;
    _avatar->Show(always);
}

void GameAvatarInstance::RemoveAvatar() { _avatar->RemoveAvatar(); }

Ref<Animator> GameAvatarInstance::Animator() const {
    auto visualiser = Visualiser();
    // Engine:: is needed because the method's own name hides the type here.
    return visualiser ? visualiser->Object().Find<Engine::Animator>() : nullptr;
}

void GameAvatarInstance::OnModelReturned() { SetHandIK(false); }

void GameAvatarInstance::SetHandIK(bool release) {
    auto visualiser = Visualiser();
    if (!usesHandIK || !visualiser) return;
    auto& body = visualiser->Object();
    auto hands = body.Find<Avatar3D::AvatarHandsIK>();
    // The component is added once and found again on later calls for the same body.
    if (!hands) hands = body.Add<Avatar3D::AvatarHandsIK>();
    bool sits = HasWheelchair();
    hands->LeftHandTarget = release ? nullptr : sits ? leftHandIKTargetWheelchair : leftHandIKTarget;
    hands->RightHandTarget = release ? nullptr : sits ? rightHandIKTargetWheelchair : rightHandIKTarget;
}

REGISTER_TYPE(GameAvatarInstance)

}
