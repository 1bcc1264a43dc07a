/*
 * Plays a copy of the object's sound on a child object and sets its volume each late frame from
 * the sideways distance to the camera. The original is switched off, but its volume is still read
 * as the upper limit.
 */
#include "games/davideduru/scenery/WebglAudioRolloff.h"

#include "engine/camera/Camera.h"
#include "games/davideduru/scenery/CopyComponentExtensions.h"

namespace Kelvex::Games::DavidEduru {

void WebglAudioRolloff::OnStarted() {
    auto camera = Camera::Main();
    audioSource = Object().Find<AudioSource>();
    if (!camera || !audioSource) return SetOn(false);
    audioListenerTransform = &camera->Object();
    auto& copy = SceneObject::Create("AudioSourceCopy", &Object());
    audioSourceCopy = &dynamic_cast<AudioSource&>(CopyComponentExtensions::AddComponent(copy, *audioSource));
    // Silent until the first late frame has worked out the distance.
    audioSourceCopy->volume = 0;
    audioSourceCopy->Play();
    audioSource->SetOn(false);
}

void WebglAudioRolloff::OnLateFrame() {
    if (!audioSourceCopy) return;
    float distance = std::abs(audioListenerTransform->Position().x - Object().Position().x);
    // The lower of the two wins: volume 0.8 where the curve gives 0.3 makes 0.3. The curve is held
    // at 0 or more because std::clamp needs an upper bound that isn't below the lower one.
    audioSourceCopy->volume = std::clamp(audioSource->volume, 0.0f, std::max(volumeCurve.At(distance), 0.0f));
}

REGISTER_TYPE(WebglAudioRolloff)

}
