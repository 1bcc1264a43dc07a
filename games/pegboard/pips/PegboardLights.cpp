/*
 * Works through two queues of images, one at a time: while an animation is active nothing new
 * begins, and lighting up goes before dimming.
 */
#include "games/pegboard/pips/PegboardLights.h"

namespace Kelvex::Games::Pegboard {

Animation PegboardLights::SetImageOpacity(Image& image, float opacity, bool animate) {
    // Graphic takes a fraction: 90 becomes about 0.35.
    return Animate::Value(image, &Graphic::Opacity, &Graphic::SetOpacity, opacity / 255, animate ? FadeTime() : 0);
}

void PegboardLights::OnFrame() {
    if (_turning.IsActive()) return;
    bool on = !_lightUpQueue.empty();
    auto& queue = on ? _lightUpQueue : _lightOffQueue;
    if (queue.empty()) return;
    auto image = queue.front();
    queue.pop_front();
    _turning = Turn(*image, on);
}

}
