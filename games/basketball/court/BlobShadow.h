#pragma once
#include "engine/drawing/Renderer.h"
#include "engine/object/Layers.h"

namespace Kelvex::Games::Basketball {
using namespace Engine;

/// Lets a thing in the air throw a soft shade while there is ground below it.
class BlobShadow : public Component {
public:
    void SetTarget(SceneObject& value);
    void CopySettingsFrom(const BlobShadow& source);

    void OnCreated() override { LeaveOutItems(); }
    void OnLateFrame() override;

private:
    /// Small things that lie about are no ground.
    void LeaveOutItems();

    Ref<SceneObject> target;
    /// The ground is looked for from so far above the target down to so far below it.
    float rayStartHeight = 1, maxRayDistance = 12;
    LayerMask groundLayers;

    /// What the target shows.
    Ref<MeshRenderer> _shown;
    DESCRIBE(BlobShadow, (Component), target, rayStartHeight, maxRayDistance, groundLayers)
};

}
