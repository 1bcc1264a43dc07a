#pragma once
#include <optional>

#include "games/streetracer3d/start/CountdownController.h"

namespace Kelvex::Games::StreetRacer3D {

/// What is heard and seen at one step; either may be missing.
struct CountdownStep {
    AssetRef<AudioClip> Sound;
    Ref<SceneObject> UIObject;
    DESCRIBE(CountdownStep, (), Sound, UIObject)
};

/// Three, two, one, go.
class Countdown : public Component {
public:
    /// In seconds.
    float StepDuration = 1;
    /// The last one is shown first.
    std::vector<CountdownStep> Steps;

    /// The completion is called when the first of the steps is shown.
    void StartCountdown(Callback<> completion) { _countdown->StartCountdown(std::move(completion)); }

    void OnCreated() override;
    void OnFrame() override { _timer.Tick(Time::Step()); }

private:
    void ShowStep(int step);

    Ref<AudioSource> _audioSource;
    Timer _timer;
    std::optional<CountdownController> _countdown;
    DESCRIBE(Countdown, (Component), StepDuration, Steps)
};

}
