#pragma once
#include "engine/describe/Type.h"
#include "engine/object/Component.h"

namespace Engine {

/// Gives any object other values while the screen stands upright than while it lies. Content writes only what
/// differs, and the packer makes this component of it:
///
///     - use: ui/Panel
///       at: {anchor: left, size: [410, 500]}
///       portrait: {at: {anchor: bottom}, active: false, GridGroup: {columns: 2}}
class ScreenTurn : public Component {
public:
    static constexpr int order = -998;
    void OnCreated() override;
    void OnDestroyed() override;

    /// Has all objects take their values when the screen has been turned; called before each layout.
    static void Follow();

private:
    void Take(const Json& values);
    void TakePose(const Json& pose);
    /// {class: {field: value}} with the same classes and fields in both; "active" is the object's own switch, "at" its
    /// position, turn and scale.
    Json portrait, landscape;
    DESCRIBE(ScreenTurn, (Component), portrait, landscape)
};

}
