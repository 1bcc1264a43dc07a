#pragma once
#include "core/ui/KelvexButton.h"
#include "engine/animation/Animate.h"
#include "engine/ui/Image.h"

namespace Kelvex::Games::SnowTreasure {
using namespace Engine;

/// Fills with answers that were right at once. When it is full, it makes the child invisible for ten seconds of play.
class SuperBubbleButton : public Component {
public:
    void AddToFillAmount(float amount);
    void OnButtonPressed();
    /// How much of the super mode is over, from 0 to 1.
    void OnSuperModeDeplete(float progress);

    void OnStarted() override;

private:
    static constexpr float superModeDuration = 10;
    void SetFill(float amount) { fillImage->fillAmount = amount; }
    float GetFill() const { return fillImage->fillAmount; }
    void AnimateFill();
    bool IsFull() const { return _desiredFillAmount > 1 - 1e-4f; }

    Ref<::Common::Components::KelvexButton> kelvexButton;
    Ref<Image> fillImage;
    /// In seconds.
    float fillSpeed = 1.5f;

    float _desiredFillAmount = 0;
    bool _depleting = false;
    Animation _fillTween;
    DESCRIBE(SuperBubbleButton, (Component), kelvexButton, fillImage, fillSpeed, OnButtonPressed)
};

}
