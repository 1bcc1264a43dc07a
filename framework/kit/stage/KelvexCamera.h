#pragma once
#include "core/helpers/KelvexGameObject.h"
#include "engine/camera/Camera.h"
#include "engine/physics/Questions.h"

/// Follows something from behind: it swings round when that turns, comes closer when a thing is between, and stays out
/// of things. Games derive cameras of their own from it. Its `Camera` stands on a child.
class KelvexCamera : public KelvexGameObject {
public:
    /// After all that moves.
    static constexpr int order = 900;
    static constexpr float COLLISION_RADIUS = 0.1f;
    /// How quickly it swings round, in degrees for each thirtieth of a second while it looks at the thing's side.
    static constexpr float DAMPING = 10;

    void OnCreated() override;
    void OnLateFrame() override;
    /// What stands between the point that it looks at and its place.
    virtual std::optional<Engine::Hit> Hit() const;
    virtual void Follow(KelvexGameObject& target) { Follow(target.Object()); }
    void Follow(Engine::SceneObject& target) { _following = target; }
    /// Looks up or down from where it would look.
    void UpdatePitch(std::optional<float> degrees) { desiredPitch = degrees; }

    float CameraDistance() const { return _cameraDist; }
    float CameraHeight() const { return _cameraHeight; }
    Engine::Vec3 CameraLookAtPosition() const;
    /// For what makes the picture tremble.
    const Engine::Ref<Engine::SceneObject>& ShakeTransform() const { return _shakeTransform; }

    /// A direction after this frame that swings about the vertical towards another one.
    static Engine::Vec3 Swing(Engine::Vec3 direction, Engine::Vec3 towards);

    float OrthographicSize() const { return _camera->halfHeight; }
    float FieldOfView() const { return _camera->fieldOfView; }
    void SetFieldOfView(float degrees) { _camera->fieldOfView = degrees; }
    Engine::Vec3 ScreenToWorldPoint(Engine::Vec3 point) const { return _camera->ScreenToWorld(point); }
    Engine::Vec3 ViewportToWorldPoint(Engine::Vec3 point) const { return _camera->ViewToWorld(point); }
    Engine::Vec3 WorldToViewportPoint(Engine::Vec3 point) const { return _camera->WorldToView(point); }
    Engine::Ray ScreenPointToRay(Engine::Vec3 point) const { return _camera->RayThrough(point); }

protected:
    float _cameraDist = 5, _cameraHeight = 1;
    Engine::Ref<Engine::SceneObject> _shakeTransform, _following;
    std::optional<float> desiredPitch;
    /// From the point that it looks at towards the camera.
    Engine::Vec3 _cameraAngle{0, 0, -1};
    Engine::Ref<Engine::Camera> _camera;
    float _nearClipPlane = 0;
    DESCRIBE(KelvexCamera, (KelvexGameObject), _cameraDist, _cameraHeight, _shakeTransform)
};
