#pragma once
#include "engine/physics/Body.h"
#include "framework/game/Kit.h"
#include "framework/kit/pool/ObjectPool.h"

namespace Kelvex::Games::Pegboard {
using namespace Engine;

/// Slides something in the marble's way to and fro between two points, which are in the same space.
class PegboardMovementObstacle : public Component {
public:
    void OnStarted() override;
    void OnFrame() override;

private:
    float movementSpeed = 1;
    Ref<SceneObject> movementObstacle, leftMovementPoint, rightMovementPoint, curPoint;
    DESCRIBE(PegboardMovementObstacle, (Component), movementSpeed, movementObstacle, leftMovementPoint, rightMovementPoint)
};

/// Puts the borders at the sides of a board, whose scale is its width.
class SetBorders : public Component {
public:
    void OnStarted() override;

private:
    Ref<SceneObject> pegboardBoard, pegboardBoarderLeft, pegboardBoarderRight;
    DESCRIBE(SetBorders, (Component), pegboardBoard, pegboardBoarderLeft, pegboardBoarderRight)
};

/// Makes its object as large in the world as a size on the screen.
class WidthHeightTo3D : public Component {
public:
    void SetSize();

private:
    /// In pixels.
    Vec2 rect{825, 905};
    float orthagraphicMultiplier = 1.16f;
    DESCRIBE(WidthHeightTo3D, (Component), rect, orthagraphicMultiplier, SetSize)
};

/// Goes back to its pool when it is switched off, which its particles do once the last of them is gone.
class SelfPoolObject : public Component {
public:
    void OnStarted() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    Ref<CannonBall::Poolable> poolObject;
    Ref<ParticleSystem> _particles;
    DESCRIBE(SelfPoolObject, (Component))
};

}
