/*
 * Drives the opacity of one graphic through a hold and then a tween, with SetAlpha as the way in
 * for both. The latest instance is kept process-wide for callers elsewhere.
 */
#include "core/effects/FadeController.h"

#include "engine/base/ProcessWide.h"

namespace Kelvex {

namespace {
ProcessWide<Ref<FadeController>> instance;
}

Ref<FadeController> FadeController::Instance() { return *instance; }

void FadeController::OnCreated() {
    *instance = this;
    // Sets the opacity it already has, to bring takesPointers into line with it.
    SetAlpha(Alpha());
}

void FadeController::SetAlpha(float alpha) {
    _image->SetOpacity(alpha);
    _image->takesPointers = alpha > 0;
}

void FadeController::Fade(float holdTime, float holdAlpha, float fadeTime, float fadedAlpha, Callback<> onComplete) {
    fadeTween.Stop();
    SetAlpha(holdAlpha);
    Animate::Call(*this, holdTime, [=, this] {
        fadeTween = Animate::Value(*this, &FadeController::Alpha, &FadeController::SetAlpha, fadedAlpha, fadeTime,
                                   {.onComplete = onComplete});
    });
}

void FadeController::AppendFade(float holdTime, float holdAlpha, float fadeTime, float fadedAlpha, Callback<> onComplete) {
    auto fade = [=, this] {
        // Runs when the earlier fade is over, so it compares the opacity of that moment, not that
        // of the call.
        if (std::abs(Alpha() - fadedAlpha) > 0.001f) Fade(holdTime, holdAlpha, fadeTime, fadedAlpha, onComplete);
    };
    if (fadeTween.IsActive())
        fadeTween.OnComplete(fade);
    else
        fade();
}

REGISTER_TYPE(FadeController)

}
