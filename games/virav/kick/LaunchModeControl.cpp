/*
 * Sets how the launcher kicks and shows it. Every change goes through Switch, which gives the
 * launcher its mode and then draws both labels and both icons from that same mode.
 */
#include "games/virav/kick/LaunchModeControl.h"

namespace Kelvex::Games::Virav {

// The launcher holds the mode, and no copy is kept here.
void LaunchModeControl::ToggleMode() { Launcher->Mode() == LaunchMode::Lob ? SwitchToDriveMode() : SwitchToLobMode(); }
void LaunchModeControl::SwitchToDriveMode() { Switch(LaunchMode::Forward); }
void LaunchModeControl::SwitchToLobMode() { Switch(LaunchMode::Lob); }

void LaunchModeControl::Switch(LaunchMode mode) {
    Launcher->SetLaunchMode(mode);
    bool isLob = mode == LaunchMode::Lob;
    CurrentModeText->SetText((isLob ? LobModeName : DriveModeName).Text());
    CurrentModeIcon->SetSprite(isLob ? LobModeIcon : DriveModeIcon);
    ToggleButtonText->SetText((isLob ? DriveModeName : LobModeName).Text());
    ToggleButtonIcon->SetSprite(isLob ? DriveModeIcon : LobModeIcon);
}

REGISTER_TYPE(LaunchModeControl)

}
