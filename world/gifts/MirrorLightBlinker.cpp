/*
 * Lights a row of bulbs by swapping their materials; a show runs as a routine and ends, as it
 * began at start-up, with all of them lit.
 */
#include "world/gifts/MirrorLightBlinker.h"

namespace Kelvex::Gifting {

template <class Lit>
void MirrorLightBlinker::Light(const Lit& isLit) {
    for (std::size_t i = 0; i < lights.size(); ++i) lights[i]->materials = {isLit(int(i)) ? litMaterial : unlitMaterial};
}

void MirrorLightBlinker::OnStarted() {
    Light([](int) { return true; });
}

void MirrorLightBlinker::StartLightShow() {
    // Otherwise two shows would write to the same bulbs in turn.
    _show.Stop();
    _show = StartRoutine(*this, LightShow());
}

Routine MirrorLightBlinker::LightShow() {
    Light([](int) { return false; });
    co_await Seconds(INTERVAL);
    // Row 4 lights bulbs 0, 2 and 4, row 5 lights 1, 3 and 5.
    for (int step = 0; step < STEPS; ++step)
        for (int row = 0; row < Bulbs; ++row) {
            // Every other bulb up to the row's own.
            Light([row](int bulb) { return bulb <= row && (row - bulb) % 2 == 0; });
            co_await Seconds(INTERVAL);
        }
    Light([](int) { return true; });
}

REGISTER_TYPE(MirrorLightBlinker)

}
