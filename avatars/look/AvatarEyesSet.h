#pragma once
#include "engine/drawing/Renderer.h"

namespace Kelvex::Avatar3D {

/// One eye: its iris, and the lid that closes over it.
struct EyeObjects {
    Engine::Ref<Engine::SceneObject> irisObject;
    Engine::Ref<Engine::Renderer> irisRenderer, closedEyeRenderer;
    DESCRIBE(EyeObjects, (), irisObject, irisRenderer, closedEyeRenderer)
};

/// On the look of eyes that have whites: their irises move, and lids in the colour of the skin close over them. Eyes without
/// it turn and close as a whole.
class AvatarEyesSet : public Engine::Component {
public:
    /// To the right and up, as the head sees it; 1 is farther than eyes go.
    void Look(Engine::Vec2 where);
    void OpenOrClose(bool closed);
    void ChangeEyeColour(Engine::Colour iris, Engine::Colour skin);

private:
    std::vector<EyeObjects> leftAndRightEye;
    Engine::Ref<Engine::SceneObject> openedEyesParent, closedEyesParent;
    DESCRIBE(AvatarEyesSet, (Engine::Component), leftAndRightEye, openedEyesParent, closedEyesParent)
};

}
