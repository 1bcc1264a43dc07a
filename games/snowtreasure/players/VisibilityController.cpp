/*
 * Fades a DrawGroup to a clamped opacity, one fade at a time.
 */
#include "games/snowtreasure/players/VisibilityController.h"

namespace Kelvex::Games::SnowTreasure {

void VisibilityController::Setup() {
    if (!figure) figure = Object().Find<DrawGroup>();
}

void VisibilityController::SetAlpha(float alpha, float duration, Callback<> onComplete) {
    if (!figure) return;
    _fade.Stop();
    alpha = std::clamp(alpha, 0.0f, 1.0f);
    // Already there, so the callback comes at once, before this returns, and not from a tween.
    if (std::abs(figure->opacity - alpha) <= TOLERANCE) return onComplete();
    _fade = Animate::Value(*figure, &DrawGroup::Opacity, &DrawGroup::SetOpacity, alpha, duration, {.onComplete = onComplete});
}

REGISTER_TYPE(VisibilityController)

}
