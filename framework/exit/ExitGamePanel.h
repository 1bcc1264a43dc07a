#pragma once

namespace Kelvex::GamesFramework::ExitGamePanel {

/// Whether the child is being asked if it wants to leave: what it does in the game doesn't count meanwhile.
bool Visible();
void SetVisible(bool visible);

}
