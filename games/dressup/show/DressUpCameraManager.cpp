/*
 * The nearer camera takes over when a round starts, the wide one when the theme changes.
 */
#include "games/dressup/show/DressUpCameraManager.h"

#include "games/dressup/DressUpGame.h"

namespace Kelvex::Games::DressUp {

REGISTER_TYPE(DressUpCameraManager)

void DressUpCameraManager::OnStarted() {
    dressUpGame->RoundStart.Add({this, &DressUpCameraManager::ZoomInCamera});
    dressUpGame->ThemeChange.Add({this, &DressUpCameraManager::ZoomOutCamera});
}

}
