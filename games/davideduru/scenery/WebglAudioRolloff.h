#pragma once
#include "engine/maths/Curve.h"
#include "engine/sound/AudioSource.h"

namespace Kelvex::Games::DavidEduru {
using namespace Engine;

/// Makes its object's sound softer the farther it is to the side of the main camera. A copy of the sound is
/// what is heard.
class WebglAudioRolloff : public Component {
public:
    void OnStarted() override;
    void OnLateFrame() override;

private:
    /// How loud it is at most, by the distance.
    Curve volumeCurve;
    Ref<SceneObject> audioListenerTransform;
    Ref<AudioSource> audioSource, audioSourceCopy;
    DESCRIBE(WebglAudioRolloff, (Component), volumeCurve)
};

}
