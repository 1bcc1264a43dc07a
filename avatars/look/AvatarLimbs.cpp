/*
 * Points the Reach of each hand or foot at its target anew every frame, through one helper that
 * finds the limb by name below the body.
 */
#include "avatars/look/AvatarLimbs.h"

#include "avatars/look/AvatarEyesRig.h"
#include "engine/animation/Reach.h"

namespace Kelvex::Avatar3D {

using namespace Engine;

REGISTER_TYPE(AvatarHandsIK)
REGISTER_TYPE(AvatarWheelchairIK)

namespace {
void Lead(const SceneObject& body, const char* limb, const Ref<SceneObject>& target) {
    auto object = body.Below(limb);
    auto reach = object ? object->Find<Reach>() : nullptr;
    if (!reach) return;
    // Null is written too, so a limb is released as soon as its target is gone or switched off.
    reach->target = target && target->IsActiveInScene() ? target : nullptr;
    reach->turnWeight = 1;
}
}

void AvatarHandsIK::OnFrame() {
    Lead(Object(), "RightHand", RightHandTarget);
    Lead(Object(), "LeftHand", LeftHandTarget);
}

void AvatarWheelchairIK::OnFrame() {
    auto avatar = Object().Find<AvatarVisualiser>();
    auto wheelchair = avatar ? avatar->WheelchairScript() : nullptr;
    // Again and again, since an animator forgets all when it is switched off.
    if (avatar) avatar->SetBool(AvatarAnimatorIDs::Wheelchair, avatar->HasWheelchair());
    // Without a wheelchair the target is null, which releases feet that were led before.
    Lead(Object(), "RightFoot", wheelchair ? wheelchair->rightFootObj : nullptr);
    Lead(Object(), "LeftFoot", wheelchair ? wheelchair->leftFootObj : nullptr);
}

}
