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
    /// Nothing else comes between its parts: their orders count among themselves, the order of the whole among all else.
    bool together = false;
    int drawOrder = 0;
    /// What the pictures of those that stay together are multiplied with.
    Colour colour;

    void SetShown(bool value) { shown = value; }
    /// Animate::Value(*group, &DrawGroup::Opacity, &DrawGroup::SetOpacity, 0, 0.3f)
    float Opacity() const { return opacity; }
    void SetOpacity(float value) { opacity = value; }

    bool IsHidden() const { return !shown || opacity <= 0; }

    /// Those that matter to an object; mostly none.
    struct Groups {
        /// Hides or fades it: the nearest, unless another one hides them all.
        const DrawGroup* fading = nullptr;
        /// The outermost that keeps it together with others.
        const DrawGroup* together = nullptr;
    };
    static Groups Over(const SceneObject& object);
    /// All that are live.
    static const std::vector<DrawGroup*>& Live();
    DESCRIBE(DrawGroup, (Component), shown, opacity, together, drawOrder, colour, SetShown, SetOpacity)

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};

}
