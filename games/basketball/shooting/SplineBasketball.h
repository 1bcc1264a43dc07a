#pragma once
#include "engine/drawing/Renderer.h"

namespace Kelvex::Games::Basketball {
using namespace Engine;

/// The band that a child pulls: from the ball to the finger. The last one stays, so that one can aim better.
class SplineBasketball : public Component {
public:
    SceneObject& Start() const { return *splinePoints.at(0); }
    SceneObject& End() const { return *splinePoints.at(1); }
    /// Shows or hides the last pull, as the band is now.
    void EnableAfterPuller(bool shown);
    void EnablePuller(bool shown) { cube->SetActive(shown); }
    /// Reaches from one point to the other.
    void UpdatePoints();
    /// Turns the band into that colour, little by little.
    void ChangeColourMat(Colour colour);
    void RotatePoints(const SceneObject& like) { Object().SetLocalRotation(like.LocalRotation()); }

private:
    std::vector<Ref<SceneObject>> splinePoints;
    /// The band that is pulled, and what stays of it.
    Ref<SceneObject> cube, afterCube;
    /// What of it tells by its colour how hard one pulls.
    Ref<Renderer> capsule;
    DESCRIBE(SplineBasketball, (Component), splinePoints, cube, afterCube, capsule)
};

}
