#pragma once
#include "engine/physics/Physics.h"

namespace Kelvex::GamesFramework::Utils {
using namespace Engine;

/// Changes gravity for as long as its scene lasts.
class SceneGravity : public Component {
public:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    /// In metres a second, each second.
    Vec3 _gravity{0};
    Vec3 _originalGravity{0};
    DESCRIBE(SceneGravity, (Component), _gravity)
};

}
