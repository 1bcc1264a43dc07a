#pragma once
#include "games/virav/kick/Launcher.h"

namespace Kelvex::Games::Virav {
using namespace Engine;

/// Shows where a kick goes, and how hard.
class LauncherArrow : public Component {
public:
    void OnFrame() override;

private:
    /// One is seen at a time.
    Ref<SceneObject> ForwardArrowMesh, LobArrowMesh;
    Ref<Common::Aimer> Aimer;
    Ref<Virav::Launcher> Launcher;
    /// Its length without and with full power.
    float _minScale = 0.5f, _maxScale = 1;
    DESCRIBE(LauncherArrow, (Component), ForwardArrowMesh, LobArrowMesh, Aimer, Launcher, _minScale, _maxScale)
};

}
