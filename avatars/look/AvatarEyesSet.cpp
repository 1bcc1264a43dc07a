/*
 * Shifts irises, shows either the opened or the closed eyes, and colours irises and lids.
 */
#include "avatars/look/AvatarEyesSet.h"

namespace Kelvex::Avatar3D {

using namespace Engine;

void AvatarEyesSet::Look(Vec2 where) {
    constexpr float width = 0.03f;
    // Set from the iris's own origin, not added up: 0.2 to the right always means 0.006.
    for (auto& eye : leftAndRightEye) eye.irisObject->SetLocalPosition(Vec3(where * width, 0));
}

void AvatarEyesSet::OpenOrClose(bool closed) {
    openedEyesParent->SetActive(!closed);
    closedEyesParent->SetActive(closed);
}

void AvatarEyesSet::ChangeEyeColour(Colour iris, Colour skin) {
    for (auto& eye : leftAndRightEye) {
        eye.irisRenderer->OwnMaterial().Set("_Color", iris);
        eye.closedEyeRenderer->OwnMaterial().Set("_Color", skin);
    }
}

REGISTER_TYPE(EyeObjects)
REGISTER_TYPE(AvatarEyesSet)

}
