#pragma once
#include "games/virav/kick/Launcher.h"

namespace Kelvex::Games::Virav {
using namespace Engine;

/// Changes between straight kicks and lobs: it shows the present one, and on its button the other one.
class LaunchModeControl : public Component {
public:
    void ToggleMode();
    void SwitchToDriveMode();
    void SwitchToLobMode();
    void OnCreated() override { SwitchToDriveMode(); }

private:
    void Switch(LaunchMode mode);

    Ref<Image> ToggleButtonIcon, CurrentModeIcon;
    Ref<Virav::Launcher> Launcher;
    Ref<Text> CurrentModeText, ToggleButtonText;
    LocalisedText DriveModeName, LobModeName;
    AssetRef<Sprite> DriveModeIcon, LobModeIcon;
    DESCRIBE(LaunchModeControl, (Component), ToggleButtonIcon, CurrentModeIcon, Launcher, CurrentModeText, ToggleButtonText, DriveModeName, LobModeName,
             DriveModeIcon, LobModeIcon, ToggleMode, SwitchToDriveMode, SwitchToLobMode)
};

}
