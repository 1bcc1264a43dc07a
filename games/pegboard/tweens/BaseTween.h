#pragma once
#include "engine/ui/Image.h"
#include "framework/game/Kit.h"

namespace Kelvex::Games::Pegboard {
using namespace Engine;

/// How a movement repeats: from its start, to and fro, or from where it came to.
enum class TweenLoop { Restart, BackAndForth, Onward };
DESCRIBE_ENUM(TweenLoop, Restart, BackAndForth, Onward)

/// Small movements to put on what should be noticed. Each kind says in `Begin` what moves.
class BaseTween : public Component {
public:
    Callback<> OnTweenCompleted;

    void OnStarted() override;
    void TweenObject();
    virtual void ResetToDefault() { sequence.Stop(); }

protected:
    virtual Animation Begin(const Motion& motion) = 0;

    /// Its own object, unless the scene names one.
    Ref<SceneObject> tweeningObject;
    bool playOnStart = true, loopTween = true;
    TweenLoop loopType = TweenLoop::Restart;
    Easing ease = Easing::Linear;
    Animation sequence;
    DESCRIBE(BaseTween, (Component), tweeningObject, playOnStart, loopTween, loopType, ease, TweenObject, ResetToDefault)
};

/// Moves up or down to a height.
class BounceUpDownTween : public BaseTween {
protected:
    Animation Begin(const Motion& motion) override;

private:
    float amountMove = 2, tweenTime = 1;
    DESCRIBE(BounceUpDownTween, (BaseTween), amountMove, tweenTime)
};

/// Swells and comes back.
class PulseTween : public BaseTween {
public:
    void OnStarted() override;
    void ResetToDefault() override;

protected:
    Animation Begin(const Motion& motion) override;

private:
    float scaleAmount = 0.2f, scaleSpeed = 1;
    int scaleVibrato = 1;
    float scaleElasticity = 0.8f;
    Vec3 originalScale{1};
    DESCRIBE(PulseTween, (BaseTween), scaleAmount, scaleSpeed, scaleVibrato, scaleElasticity)
};

/// Rocks to one side, then to the other.
class RotateBackForthTween : public BaseTween {
protected:
    Animation Begin(const Motion& motion) override;

private:
    /// In degrees.
    float rotationAmount = 10;
    /// Seconds for one side.
    float rotationSpeed = 2;
    int rotateVibrato = 1;
    float rotateElasticity = 0.8f;
    DESCRIBE(RotateBackForthTween, (BaseTween), rotationAmount, rotationSpeed, rotateVibrato, rotateElasticity)
};

/// Turns by so many degrees, also several times round.
class RotateTween : public BaseTween {
protected:
    Animation Begin(const Motion& motion) override;

private:
    Vec3 endRotationPosition{0};
    float rotationSpeed = 2;
    DESCRIBE(RotateTween, (BaseTween), endRotationPosition, rotationSpeed)
};

/// Grows on the interface to a height.
class ScaleTweenVerticalHeight : public BaseTween {
public:
    void OnStarted() override;
    void ResetToDefault() override;

protected:
    Animation Begin(const Motion& motion) override;

private:
    float targetHeight = 215, scaleDuration = 1;
    Vec2 originalSize{0};
    Ref<Rectangle> rectTransform;
    DESCRIBE(ScaleTweenVerticalHeight, (BaseTween), targetHeight, scaleDuration)
};

/// A glow behind something of the interface that comes again and again.
class FlashingTween : public BaseTween {
public:
    void OnStarted() override;
    void OnEnabled() override { ShowGlow(true); }
    void OnDisabled() override { ShowGlow(false); }
    void ResetToDefault() override;

protected:
    Animation Begin(const Motion& motion) override;

private:
    void ShowGlow(bool shown);

    Ref<Image> glowTemplate;
    float fadeTime = 1, intervalTime = 0.5f;
    Vec2 glowWidthHeight{634, 280};
    Colour startColour{192 / 255.0f, 125 / 255.0f, 0, 1 / 255.0f};
    Ref<Image> glowImage;
    DESCRIBE(FlashingTween, (BaseTween), glowTemplate, fadeTime, intervalTime, glowWidthHeight, startColour)
};

}
