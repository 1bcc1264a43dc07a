#pragma once
#include "engine/animation/Animate.h"
#include "engine/ui/Graphic.h"

namespace Kelvex {
using namespace Engine;

/// Covers the whole screen with a colour that comes and goes.
///
///     if (auto fader = FadeController::Instance()) fader->Fade(0, 0, 1, 1, {this, &Door::Enter});
class FadeController : public Component {
public:
    /// The most recently created one.
    static Ref<FadeController> Instance();

    /// Holds one opacity for a time, then fades to another; times in game seconds.
    void Fade(float holdTime, float holdAlpha, float fadeTime, float fadedAlpha, Callback<> onComplete = {});
    /// The same once the running fade is over, in place of that one's callback. Does nothing when the screen has
    /// the faded opacity by then.
    void AppendFade(float holdTime, float holdAlpha, float fadeTime, float fadedAlpha, Callback<> onComplete = {});

    float Alpha() const { return _image->GetColour().a; }
    void SetAlpha(float alpha);
    void SetTransparent() { SetAlpha(0); }
    void SetOpaque() { SetAlpha(1); }

    void OnCreated() override;

private:
    Ref<Graphic> _image;
    Animation fadeTween;
    DESCRIBE(FadeController, (Component), _image, SetTransparent, SetOpaque)
};

}
