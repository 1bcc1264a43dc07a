#pragma once
#include "engine/describe/Type.h"
#include "engine/object/Component.h"

namespace Engine {

/// Draws all that hangs below its object as one thing: fades it as a whole, with the ground and not its own inside
/// showing through, or does not show it at all, while its colliders stay.
///
///     DrawGroup: {opacity: .4}
class DrawGroup : public Component {
public:
    bool shown = true;
    float opacity = 1;

    void SetShown(bool value) { shown = value; }
    /// Animate::Value(*group, &DrawGroup::Opacity, &DrawGroup::SetOpacity, 0, 0.3f)
    float Opacity() const { return opacity; }
    void SetOpacity(float value) { opacity = value; }

    bool IsHidden() const { return !shown || opacity <= 0; }

    /// The one that hides or fades an object: the nearest, unless another one hides them all. Mostly none.
    static const DrawGroup* Over(const SceneObject& object);
    /// All that are live.
    static const std::vector<DrawGroup*>& Live();
    DESCRIBE(DrawGroup, (Component), shown, opacity, SetShown, SetOpacity)

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};

}
