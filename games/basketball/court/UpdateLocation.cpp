/*
 * Leads the child from spot to spot and sets up everything for the next throw.
 * UpdatePlayerLocation picks the spot, covers the jump with a fade, moves the shooting point and
 * camera, sets the limits of the aim and finally decides about the hoop. The camera is placed
 * again in each late frame.
 */
#include "games/basketball/court/UpdateLocation.h"

#include "engine/animation/Animate.h"
#include "engine/maths/Numbers.h"
#include "engine/random/Random.h"
#include "games/basketball/court/TweenHoop.h"
#include "games/basketball/score/ScoreBasketball.h"
#include "games/basketball/shooting/Shooter.h"
#include "games/basketball/shooting/SplineBasketball.h"

namespace Kelvex::Games::Basketball {

void UpdateLocation::ShuffleSpots(Spots& spots) {
    for (int i = 1, count = int(spots.size()); i < count; ++i) std::swap(spots[std::size_t(i)], spots[std::size_t(Random::Int(i, count))]);
}

void UpdateLocation::OnCreated() {
    for (auto& wave : ListOfPointLists) ShuffleSpots(wave);
}

void UpdateLocation::NextSpot() {
    // The index starts at -1, so the first call gives spot 0. In a wave of five, the call after
    // spot 4 opens the next wave.
    if (++spawnPosNum < int(Wave().size())) return;
    spawnPosNum = 0;
    int last = int(ListOfPointLists.size()) - 1;
    if (listPosNum < last) ++listPosNum;
    if (listPosNum == last) ShuffleSpots(ListOfPointLists[std::size_t(last)]);
}

void UpdateLocation::UpdatePlayerLocation() {
    NextSpot();
    spline->EnablePuller(false);
    spline->EnableAfterPuller(false);
    // A fade still running from the last jump would work against the new one.
    Animate::StopAllOf(*fadeCanvas);
    fadeCanvas->SetOpacity(1);
    Animate::Value(*fadeCanvas, &CanvasGroup::opacity, &CanvasGroup::SetOpacity, 0, 1);

    shootPoint->SetPosition(Spot().Position());
    shootPoint->SetLocalRotation(Spot().LocalRotation());
    PlaceCamera();
    float yaw = AngleBetween(0, rotationPoint->LocalEuler().y);
    // A yaw of 30 with a clamp of 90 allows -60 to 120.
    rotationClampMin = yaw - rotationClamp;
    rotationClampMax = yaw + rotationClamp;
    spline->RotatePoints(*shootPoint);

    shooter->SetCanPull(true);
    shooter->ShowWaiting();
    UpdateHoop();
}

void UpdateLocation::PlaceCamera() {
    // Late frames may come before the first spot is chosen, when Spot() would throw.
    if (spawnPosNum < 0) return;
    auto& eye = Spot().Child(0);
    camera->Object().SetPosition(eye.Position());
    camera->Object().SetLocalRotation(eye.Rotation());
}

bool UpdateLocation::MayHoopMove() const { return listPosNum >= hoopMoveWave && !moveHoop && score->Points() >= hoopMoveScore; }

void UpdateLocation::UpdateHoop() {
    // Reads `moveHoop` as the last spot left it, so this must come before it is set anew.
    bool mayMove = MayHoopMove();
    if (!firstMove && mayMove) {
        firstMove = true;
        startMoveNum = spawnPosNum;
    }
    // Never at two spots in a row.
    moveHoop = firstMove && mayMove && startMoveNum == spawnPosNum;
    if (!moveHoop) return;
    tweenHoop->KillTween();
    // The first move happens at whichever spot first allows it, say spot 3. After that only spot 0
    // of a wave qualifies.
    startMoveNum = 0;
}

REGISTER_TYPE(UpdateLocation)

}
