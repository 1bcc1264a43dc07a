/*
 * Keeps an audio source's volume equal to the desired volume times the mixer's factor. Creation
 * picks the group, takes the source's own volume as the desired one and registers with the mixer,
 * which answers with a first factor; after that either number can change and Apply multiplies them
 * again.
 */
#include "core/audio/SimpleMixerSource.h"

#include "core/audio/VolumePrefsManager.h"
#include "core/collections/EnumUtil.h"
#include "engine/animation/Animate.h"

namespace Kelvex::Audio {

void SimpleMixerSource::OnCreated() {
    _source = Object().Find<AudioSource>();
    auto group = VolumePrefsManager::TryGetGroup(GamesFramework::Utils::EnumUtil::NameOf(Channel));
    if (!group) group = VolumePrefsManager::TryGetGroup("Master");
    _source->group = group ? group->name : "";
    // Must come before registering, because RegisterSource calls SetVolumeFactor, which overwrites
    // the source's volume.
    _actualVolume = _desiredVolume = _source->volume;
    _mixer = SimpleMixer::Instance();
    _mixer->RegisterSource(*this);
    onCreationComplete();
}

void SimpleMixerSource::OnDestroyed() {
    if (_mixer) _mixer->UnregisterSource(*this);
}

void SimpleMixerSource::SetVolumeFactor(float factor) {
    _factor = factor;
    Apply();
}

void SimpleMixerSource::SetDesiredVolume(float volume) {
    _desiredVolume = volume;
    Apply();
}

void SimpleMixerSource::SetDesiredVolume(float volume, float duration) {
    Animate::Value(*this, &SimpleMixerSource::DesiredVolume,
                   static_cast<void (SimpleMixerSource::*)(float)>(&SimpleMixerSource::SetDesiredVolume), volume, duration);
}

void SimpleMixerSource::Apply() {
    _actualVolume = _desiredVolume * _factor;
    if (_source) _source->volume = _actualVolume;
}

REGISTER_TYPE(SimpleMixerSource)

}
