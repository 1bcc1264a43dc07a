/*
 * Shows and sounds whichever step the controller names, driven by the timer that OnFrame ticks.
 */
#include "games/streetracer3d/start/Countdown.h"

namespace Kelvex::Games::StreetRacer3D {

void Countdown::OnCreated() {
    _audioSource = Object().Find<AudioSource>();
    _countdown.emplace(int(Steps.size()), StepDuration, _timer, Callback<int>(this, &Countdown::ShowStep));
}

void Countdown::ShowStep(int step) {
    for (int i = 0; i < int(Steps.size()); ++i) {
        auto& [sound, shown] = Steps[std::size_t(i)];
        // Step -1 matches no index, so it hides them all.
        if (shown) shown->SetActive(i == step);
        if (i == step && sound && _audioSource) _audioSource->PlayOneShot(sound);
    }
}

REGISTER_TYPE(CountdownStep)
REGISTER_TYPE(Countdown)

}
