/*
 * Changes how the marble moves: one component scales gravity by whether it rises or falls, the
 * other pushes it at random when it keeps hitting one thing.
 */
#include "games/pegboard/disk/PegboardDisk.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

namespace Kelvex::Games::Pegboard {

void PegboardDiskSettings::OnEnter(FlatBody& disk, float gravityUp, float gravityDown) {
    diskRigidbody = disk;
    gravityUpMultiplier = gravityUp;
    gravityDownMultiplier = gravityDown;
}

void PegboardDiskSettings::OnFixedStep() {
    if (diskRigidbody->kind != BodyKind::Free) return;
    Vec3 speed = diskRigidbody->Velocity();
    if (speed.y == 0) return;
    // Only the surplus over normal gravity is added: falling at 2.5 adds 1.5 times it.
    float more = (speed.y < 0 ? gravityDownMultiplier : gravityUpMultiplier) - 1;
    diskRigidbody->SetVelocity(speed + Vec3(0, Physics::Now().gravity.y * more * Time::FixedStep(), 0));
}

void PegboardDiskUnstucker::OnContactBegin(Contact& contact) {
    if (!contact.other) return;
    auto& touched = contact.other->Object();
    if (!objectsTouched.empty() && objectsTouched.back() != touched) objectsTouched.clear();
    objectsTouched.emplace_back(touched);
    // A kick doesn't clear the run, so with a limit of 5 the sixth contact kicks again.
    if (int(objectsTouched.size()) < maxTimesToHit) return;
    Vec3 way = Random::OnUnitSphere() * force;
    playerRB->Push(playerRB->Object().DirectionToWorld({way.x, way.y, 0}) * Time::FixedStep());
}

REGISTER_TYPE(PegboardDiskTrigger)
REGISTER_TYPE(PegboardDiskSettings)
REGISTER_TYPE(PegboardDiskUnstucker)

}
