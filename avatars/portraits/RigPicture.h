#pragma once
#include "engine/camera/Camera.h"
#include "engine/ui/Image.h"

namespace Kelvex::Avatar3D {

/// Shows live what a rig's camera sees, on the picture beside it: that of the scene's avatar unless named. Several pictures
/// may show one camera.
///
///     - {name: Friend, RawImage: {}, RigPicture: {camera: RigCamera}, AvatarRigVisibilityController: {_objectsToToggle: [Rig]}}
class RigPicture : public Engine::Component {
public:
    using Needs = Engine::Companions<Engine::RawImage>;
    Engine::Ref<Engine::Camera> camera;
    Engine::Int2 size{512, 512};
    void OnCreated() override;
    DESCRIBE(RigPicture, (Engine::Component), camera, size)
};

/// Switches a rig off while nobody can see the picture beside it. Whoever waits for the avatar must not be among the
/// objects.
class AvatarRigVisibilityController : public Engine::Component {
public:
    using Needs = Engine::Companions<Engine::RawImage>;
    void OnEnabled() override { OnFrame(); }
    void OnFrame() override { Toggle(IsVisible()); }
    void OnDisabled() override { Toggle(false); }
    bool IsVisible() const;

private:
    void Toggle(bool on);
    std::vector<Engine::Ref<Engine::SceneObject>> _objectsToToggle;
    float _alphaThreshold = 0.01f;
    /// In pixels: the rig wakes up a little before its picture slides into sight.
    float _screenMargin = 0;
    DESCRIBE(AvatarRigVisibilityController, (Engine::Component), _objectsToToggle, _alphaThreshold, _screenMargin)
};

}
