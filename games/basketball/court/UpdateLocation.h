#pragma once
#include "engine/camera/Camera.h"
#include "engine/ui/Canvas.h"

namespace Kelvex::Games::Basketball {
using namespace Engine;

class ScoreBasketball;
class Shooter;
class SplineBasketball;
class TweenHoop;

/// Where the child throws from: spot after spot, in waves that lead farther away. The last wave comes again and again. Who is
/// far enough and has points enough meets a hoop that wanders.
class UpdateLocation : public Component {
public:
    /// Goes on to the next spot.
    void UpdatePlayerLocation();
    const SceneObject& Spot() const { return *Wave().at(std::size_t(spawnPosNum)); }
    /// How far the aim turns to each side, in degrees.
    Vec2 RotationClamp() const { return {rotationClampMin, rotationClampMax}; }

    void OnCreated() override;
    void OnLateFrame() override { PlaceCamera(); }

private:
    using Spots = std::vector<Ref<SceneObject>>;
    /// Each wave begins with its first spot, whatever follows.
    static void ShuffleSpots(Spots& spots);
    const Spots& Wave() const { return ListOfPointLists.at(std::size_t(listPosNum)); }
    void NextSpot();
    /// The first child of a spot is where the camera stands, lying and upright.
    void PlaceCamera();
    bool MayHoopMove() const;
    void UpdateHoop();

    Ref<SplineBasketball> spline;
    Ref<Shooter> shooter;
    Ref<ScoreBasketball> score;
    Ref<TweenHoop> tweenHoop;
    Ref<SceneObject> shootPoint, rotationPoint;
    Ref<Camera> camera;
    /// From so many points, and from that wave on, the hoop wanders.
    float hoopMoveScore = 15;
    int hoopMoveWave = 4;
    /// The waves, each with its spots.
    std::vector<Spots> ListOfPointLists;
    float rotationClamp = 90;
    /// Covers the jump from spot to spot.
    Ref<CanvasGroup> fadeCanvas;

    int spawnPosNum = -1, listPosNum = 0;
    float rotationClampMin = 0, rotationClampMax = 0;
    /// At which spot of a wave the hoop takes another pattern, and whether it did so at the last one.
    int startMoveNum = 0;
    bool moveHoop = false, firstMove = false;
    DESCRIBE(UpdateLocation, (Component), spline, shooter, score, tweenHoop, shootPoint, rotationPoint, camera, hoopMoveScore,
             hoopMoveWave, ListOfPointLists, rotationClamp, fadeCanvas)
};

}
