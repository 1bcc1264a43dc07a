/*
 * Turns a progress into the place of the fill's upper right anchor, between two set limits and
 * along one axis. A depletion is a tween that calls SetProgress at its steps, so both ways of
 * moving the bar draw through the same code.
 */
#include "core/progress/ProgressBar.h"

namespace Kelvex::Games::Loading {

void ProgressBar::SetProgress(float progress) {
    Progress = progress;
    // With limits 0.2 and 0.8, a progress of 0.25 reaches 0.2 + 0.25 * 0.6 = 0.35.
    float reach = _fillMinimumAnchor + std::clamp(progress, 0.0f, 1.0f) * (_fillMaximumAnchor - _fillMinimumAnchor);
    auto& box = *Rectangle::Of(_fillElement->Object());
    box.SetAnchors(box.AnchorMin(), _fillVertical ? Vec2(1, reach) : Vec2(reach, 1));
    if (progress >= 1) _fillElement->SetColour(_completeColour);
}

void ProgressBar::SetLabel(const std::string& text) {
    if (_label) _label->SetText(text);
}

Animation ProgressBar::DepleteOverDuration(float duration) {
    _depletionTween.Stop();
    Progress = 1;
    _depletionTween = Animate::Value(*this, &ProgressBar::Progress, &ProgressBar::SetProgress, 0, duration,
                                     {.easing = Easing::Linear});
    return _depletionTween;
}

REGISTER_TYPE(ProgressBar)

}
