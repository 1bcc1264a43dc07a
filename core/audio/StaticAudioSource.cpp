/*
 * Holds one process-wide reference to an audio source, which each new component overwrites with
 * the one on its own object.
 */
#include "core/audio/StaticAudioSource.h"

#include "engine/base/ProcessWide.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::Audio {

namespace {
ProcessWide<Ref<Engine::AudioSource>> latest;
}

Ref<Engine::AudioSource> StaticAudioSource::AudioSource() { return *latest; }
void StaticAudioSource::OnCreated() { *latest = Object().Find<Engine::AudioSource>(); }

REGISTER_TYPE(StaticAudioSource)

}
