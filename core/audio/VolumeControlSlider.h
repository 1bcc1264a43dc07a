#pragma once
#include "engine/ui/Slider.h"

namespace Kelvex::Audio {
using namespace Engine;

/// Lets the slider beside it set one of the mixer's levels, which the device remembers.
class VolumeControlSlider : public Component {
public:
    static constexpr float MIN_VALUE = 0.001f, MAX_VALUE = 1;
    using Needs = Companions<Slider>;

    /// Wired to the slider's changes.
    void SetVolume(float value);
    void ResetToDefaultValues();
    void OnCreated() override;

private:
    void LoadVolume();
    /// Such as "MusicVolume".
    std::string parameterName;
    Ref<Slider> slider;
    DESCRIBE(VolumeControlSlider, (Component), parameterName, SetVolume, ResetToDefaultValues)
};

}
