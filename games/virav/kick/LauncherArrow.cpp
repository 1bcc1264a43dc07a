/*
 * Turns, stretches and swaps the kick arrows each frame to match the launcher's mode and power.
 */
#include "games/virav/kick/LauncherArrow.h"

#include "engine/maths/Rotation.h"

namespace Kelvex::Games::Virav {

void LauncherArrow::OnFrame() {
    bool isLob = Launcher->Mode() == LaunchMode::Lob;
    ForwardArrowMesh->SetActive(Launcher->Enabled() && !isLob);
    LobArrowMesh->SetActive(Launcher->Enabled() && isLob);
    Vec3 along = Aimer->AimDirection;
    if (isLob) along.y = 0;
    Object().SetRotation(LookRotation(along));
    // Half power gives a length of 0.75 between 0.5 and 1.
    Object().SetLocalScale({1, 1, glm::mix(_minScale, _maxScale, std::min(Launcher->PowerRatio(), 1.0f))});
}

REGISTER_TYPE(LauncherArrow)

}
