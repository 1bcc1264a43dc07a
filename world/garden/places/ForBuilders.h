#pragma once
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::Games::Garden {
using namespace Engine;

/// What hangs below it is there only while somebody builds:
///
///     - {name: Way, ShownToBuilders: {}, children: [{use: look/Path, through: [[0, 0, 0], [0, 0, 4]]}]}
class ShownToBuilders : public Component {
public:
    void OnEnabled() override { OnFrame(); }
    void OnFrame() override;
    DESCRIBE(ShownToBuilders, (Component))
};

/// Whoever builds sees through it, and reaches what is behind it.
class ClearForBuilders : public Component {
public:
    static constexpr float opacity = 0.35f;
    void OnEnabled() override { OnFrame(); }
    void OnFrame() override;

private:
    bool _isClear = false;
    DESCRIBE(ClearForBuilders, (Component))
};

}
