/*
 * Turns the camera's height into a progress from 0 to 1 and places each background element between
 * its two heights by it. Setup must give the climb's height first; until then OnFrame does
 * nothing.
 */
#include "framework/kit/objects/VerticalParallax.h"

namespace Kelvex::Games::DaveZuro {

REGISTER_TYPE(BackgroundElement)

void BackgroundElement::SetProgress(float progress) {
    Vec3 at = Object().LocalPosition();
    // From 5 down to 1, a progress of 0.25 gives 5 + 0.25 * (1 - 5) = 4.
    at.y = _maxYPos + std::clamp(progress, 0.0f, 1.0f) * (minYPos - _maxYPos);
    Object().SetLocalPosition(at);
}

}

namespace Kelvex::Games {

REGISTER_TYPE(VerticalParallaxBackgroundManager)

void VerticalParallaxBackgroundManager::Setup(float maxCameraHeight) {
    _maxCameraHeight = maxCameraHeight;
    for (auto& element : backgroundElements)
        if (element) element->ResetPosition();
}

float VerticalParallaxBackgroundManager::Progress() const {
    // A height of 0 would be divided by; a camera below 0 counts as at the foot.
    return _maxCameraHeight == 0 || !cameraTf ? 0 : std::clamp(cameraTf->Position().y / _maxCameraHeight, 0.0f, 1.0f);
}

void VerticalParallaxBackgroundManager::OnFrame() {
    if (_maxCameraHeight == 0 || !cameraTf) return;
    for (auto& element : backgroundElements)
        if (element) element->SetProgress(Progress());
}

}
