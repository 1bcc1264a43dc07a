/*
 * Has the wrapper's set make the named figure and keeps it in the wrapper, from where players are
 * made for it. Without a set, a fault is logged and no figure is made.
 */
#include "avatars/flat/ArmatureWrapper.h"

#include "avatars/flat/ArmatureAnimationExecutor.h"
#include "engine/log/Log.h"

namespace Kelvex::GamesFramework::Characters {

REGISTER_TYPE(ArmatureWrapper)

ArmatureWrapperModel::ArmatureWrapperModel(ArmatureWrapper& wrapper, Engine::SceneObject* parent) : ArmatureView(wrapper) {
    if (wrapper.SkeletonDataName)
        wrapper.Armature = wrapper.SkeletonDataName->Make(wrapper.ArmatureName, wrapper.SkinName, parent);
    else
        Engine::Log::Fault("The figure " + wrapper.ArmatureName + " belongs to no set");
}

std::unique_ptr<ArmatureAnimationExecutor> ArmatureWrapperModel::GetConcurrentExecutor() const {
    // Checked at each call, since the figure may never have been made.
    if (!ArmatureView || !ArmatureView->Armature) return nullptr;
    return ArmatureUtil::GetConcurrentExecutor(*ArmatureView->Armature);
}

}
