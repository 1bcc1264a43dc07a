#include "framework/exit/MayPlay.h"

#include "engine/time/Time.h"
#include "framework/exit/ExitGamePanel.h"
#include "framework/instructions/Instructions.h"

namespace Kelvex::GamesFramework {

// The tap that lets time go on, which the step doesn't show yet, is none for the game.
bool MayPlay() { return Engine::Time::Step() > 0 && !IsCovered(); }

bool IsCovered() { return ExitGamePanel::Visible() || ::Common::Components::Instructions::InstructionsPopup::IsOpen(); }

}
