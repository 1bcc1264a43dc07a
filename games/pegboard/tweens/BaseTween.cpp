/*
 * Runs small movements through the engine's animations. OnStarted settles which object moves, and
 * TweenObject builds the common motion from the fields and passes it to Begin, where each kind
 * adds its target and duration. The running animation is kept in sequence, so that ResetToDefault
 * can stop it. A kind that restores a value must note it before it calls the base OnStarted, which
 * may start the movement at once.
 */
#include "games/pegboard/tweens/BaseTween.h"

namespace Kelvex::Games::Pegboard {

void BaseTween::OnStarted() {
    if (!tweeningObject) tweeningObject = Object();
    if (playOnStart) TweenObject();
}

void BaseTween::TweenObject() {
    // Zero loops mean no end; a single one ends with OnTweenCompleted. The loop type is converted
    // by its number, so TweenLoop must keep the order of Motion::Loop.
    sequence = Begin({.easing = ease, .loops = loopTween ? 0 : 1, .loop = Motion::Loop(loopType), .onComplete = {this, [this] { OnTweenCompleted(); }}});
}

Animation BounceUpDownTween::Begin(const Motion& motion) {
    Vec3 at = tweeningObject->LocalPosition();
    // The time covers the way there and back, so one way takes half of it. The height is a local
    // position and not an offset from the present one.
    return Animate::LocalPosition(*tweeningObject, {at.x, amountMove, at.z}, tweenTime / 2, motion);
}

void PulseTween::OnStarted() {
    // The base has not filled in the object yet, so the same fallback is needed here.
    originalScale = (tweeningObject ? *tweeningObject : Object()).LocalScale();
    BaseTween::OnStarted();
}

Animation PulseTween::Begin(const Motion& motion) {
    return Animate::Punch(*tweeningObject, Animate::Of::Scale, Vec3(scaleAmount), scaleSpeed, scaleVibrato, scaleElasticity, motion);
}

void PulseTween::ResetToDefault() {
    // Stopped first, or the animation could write over the restored scale.
    BaseTween::ResetToDefault();
    tweeningObject->SetLocalScale(originalScale);
}

Animation RotateBackForthTween::Begin(const Motion& motion) {
    // Each side gets only the easing; loops and completion belong to the sequence as a whole. With
    // the defaults, one round rocks by 10 and then by -10 degrees and takes 4 seconds.
    auto rock = [this, easing = motion.easing](float degrees) {
        return Animate::Punch(*tweeningObject, Animate::Of::LocalEuler, {0, 0, degrees}, rotationSpeed, rotateVibrato, rotateElasticity, {.easing = easing});
    };
    return Sequence().Append([=, this] { return rock(rotationAmount); }).Append([=, this] { return rock(-rotationAmount); }).Start(*this, motion);
}

Animation RotateTween::Begin(const Motion& motion) {
    Motion further = motion;
    // The angles are added to the present rotation, so 450 means one and a quarter turns.
    further.relative = true;
    return Animate::LocalEuler(*tweeningObject, endRotationPosition, rotationSpeed, further);
}

void ScaleTweenVerticalHeight::OnStarted() {
    rectTransform = (tweeningObject ? *tweeningObject : Object()).Find<Rectangle>();
    originalSize = rectTransform->Size();
    BaseTween::OnStarted();
}

Animation ScaleTweenVerticalHeight::Begin(const Motion& motion) {
    return Animate::Value(*rectTransform, &Rectangle::Size, &Rectangle::SetSize, Vec2(originalSize.x, targetHeight), scaleDuration, motion);
}

void ScaleTweenVerticalHeight::ResetToDefault() {
    BaseTween::ResetToDefault();
    rectTransform->SetSize(originalSize);
}

void FlashingTween::OnStarted() {
    // The copy becomes a sibling, so the object must have a parent.
    glowImage = Copy(glowTemplate, &*Object().Parent());
    // Right before it among its parent's children, it lies behind it.
    glowImage->Object().SetIndex(Object().Index());
    glowImage->Object().SetActive(true);
    glowImage->Box().SetAnchoredPosition(Vec2(0));
    glowImage->Box().SetSize(glowWidthHeight);
    glowImage->SetColour(startColour);
    BaseTween::OnStarted();
}

Animation FlashingTween::Begin(const Motion& motion) {
    // The fade starts at a tenth and not at the opacity of startColour.
    glowImage->SetOpacity(0.1f);
    Motion flash = motion;
    // It fades in, and rests for the remaining time.
    float whole = fadeTime + intervalTime;
    // With the defaults the whole is 1.5 seconds: full at two thirds of it, then held to the end.
    flash.curve = Curve{{{0, 0}, {fadeTime / whole, 1}, {1, 1}}};
    return Animate::Value(*glowImage, &Graphic::Opacity, &Graphic::SetOpacity, 1, whole, flash);
}

void FlashingTween::ResetToDefault() {
    BaseTween::ResetToDefault();
    glowImage->SetColour(startColour);
}

void FlashingTween::ShowGlow(bool shown) {
    // The component can be enabled before OnStarted has made the glow.
    if (glowImage) glowImage->Object().SetActive(shown);
}

REGISTER_TYPE(BounceUpDownTween)
REGISTER_TYPE(PulseTween)
REGISTER_TYPE(RotateBackForthTween)
REGISTER_TYPE(RotateTween)
REGISTER_TYPE(ScaleTweenVerticalHeight)
REGISTER_TYPE(FlashingTween)

}
