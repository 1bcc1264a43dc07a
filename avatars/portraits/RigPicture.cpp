/*
 * Ties a rig's camera to a picture on the canvas, and switches rigs off while that picture can't
 * be seen. Both components work on the RawImage beside them.
 */
#include "avatars/portraits/RigPicture.h"

#include "avatars/portraits/AvatarRig.h"
#include "engine/drawing/LiveTexture.h"
#include "engine/drawing/Screen.h"
#include "engine/object/World.h"
#include "engine/ui/Canvas.h"

namespace Kelvex::Avatar3D {

using namespace Engine;

void RigPicture::OnCreated() {
    // Rigs that are switched off count too, since a visibility controller may have put this one to
    // sleep.
    if (auto rig = camera ? nullptr : World::Now().Find<AvatarRig>(Also::Inactive)) camera = rig->Object().FindBelow<Camera>(Also::Inactive);
    // A target that the camera has already is shared, so that an earlier picture of the same
    // camera stays live.
    auto texture = camera && camera->target ? camera->target : LiveTexture::Make(size);
    if (camera) camera->target = texture;
    Object().Find<RawImage>()->texture = texture;
}

bool AvatarRigVisibilityController::IsVisible() const {
    auto image = Object().Find<RawImage>();
    if (!image || !image->IsLive() || !image->Box().OnCanvas()) return false;
    float opacity = image->Opacity();
    // Opacities of groups multiply on the way up: 0.5 within 0.01 gives 0.005, which is below the
    // default threshold.
    for (Ref<SceneObject> at = Object(); at; at = at->Parent())
        if (auto* box = Rectangle::Of(*at); box && box->group) opacity *= box->group->opacity;
    if (opacity <= _alphaThreshold) return false;
    Vec2 low(1e9f), high(-1e9f), screen = Screen::Now().Size();
    for (auto& corner : image->Box().WorldCorners()) low = glm::min(low, Vec2(corner)), high = glm::max(high, Vec2(corner));
    // With a margin of 50 on a screen 1080 wide, a box that begins at 1100 counts as visible, as
    // 1100 < 1130.
    return low.x < screen.x + _screenMargin && high.x > -_screenMargin && low.y < screen.y + _screenMargin &&
           high.y > -_screenMargin;
}

void AvatarRigVisibilityController::Toggle(bool on) {
    for (auto& object : _objectsToToggle)
        if (object && object->IsActive() != on) object->SetActive(on);
}

REGISTER_TYPE(RigPicture)
REGISTER_TYPE(AvatarRigVisibilityController)

}
