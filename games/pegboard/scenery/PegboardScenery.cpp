/*
 * Holds independent helpers for the scene: an obstacle that moves to and fro, borders set to the
 * board's width, an object sized by screen pixels, and a pooled effect that switches itself off.
 */
#include "games/pegboard/scenery/PegboardScenery.h"

#include "engine/camera/Camera.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/Screen.h"
#include "engine/maths/Vectors.h"

namespace Kelvex::Games::Pegboard {

void PegboardMovementObstacle::OnStarted() {
    curPoint = leftMovementPoint;
    movementObstacle->SetLocalPosition(curPoint->LocalPosition());
}

void PegboardMovementObstacle::OnFrame() {
    Vec3 goal = curPoint->LocalPosition();
    movementObstacle->SetLocalPosition(MoveTowards(movementObstacle->LocalPosition(), goal, movementSpeed * Time::Step()));
    // It starts on the left point, so the first frame already turns it to the right one.
    if (glm::distance(movementObstacle->LocalPosition(), goal) < 0.001f) curPoint = curPoint == leftMovementPoint ? rightMovementPoint : leftMovementPoint;
}

void SetBorders::OnStarted() {
    if (!pegboardBoarderLeft || !pegboardBoarderRight) return;
    // A board 12 wide puts the borders at -6 and 6, which takes its middle to be at x = 0.
    float side = pegboardBoard->LocalScale().x / 2, y = pegboardBoard->Position().y;
    pegboardBoarderLeft->SetPosition({-side, y, 0});
    pegboardBoarderRight->SetPosition({side, y, 0});
}

void WidthHeightTo3D::SetSize() {
    auto camera = Camera::Main();
    if (!camera) return;
    // On a screen 1080 high with a half height of 5, this is 540 / 5.8, about 93 pixels a unit, so
    // 825 pixels become about 8.9 units. A larger multiplier makes the object larger.
    float pixelsAUnit = float(Screen::Now().Size().y) / 2 / (camera->HalfHeight() * orthagraphicMultiplier);
    Object().SetLocalScale(Vec3(rect / pixelsAUnit, 1));
}

void SelfPoolObject::OnStarted() {
    poolObject = Object().Find<CannonBall::Poolable>();
    _particles = Object().FindBelow<ParticleSystem>();
}

void SelfPoolObject::OnFrame() {
    // Switching off leads to OnDisabled, which does the release.
    if (_particles && !_particles->IsAlive()) Object().SetActive(false);
}

void SelfPoolObject::OnDisabled() {
    if (poolObject) poolObject->Release();
}

REGISTER_TYPE(PegboardMovementObstacle)
REGISTER_TYPE(SetBorders)
REGISTER_TYPE(WidthHeightTo3D)
REGISTER_TYPE(SelfPoolObject)

}
