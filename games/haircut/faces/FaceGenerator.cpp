/*
 * Puts a face together from random pictures and keeps it alive with timers: the eyes drift to new
 * places, and the lids close for a moment after a random wait. Smiling and blinking are routines
 * that swap objects, wait, and swap them back.
 */
#include "games/haircut/faces/FaceGenerator.h"

#include "engine/maths/Vectors.h"
#include "engine/time/Time.h"
#include "framework/game/Kit.h"

namespace Kelvex::Games::Haircut {

void EyeGenerator::RandomizeEyes() {
    // One index serves all three lists, so iris, back and mask match; a shorter list makes at()
    // throw.
    auto index = std::size_t(Random::Int(0, int(irisSprites.size())));
    irisRenderer->sprite = irisSprites.at(index);
    eyeBackRenderer->sprite = eyeBackSprites.at(index);
    eyeMaskRenderer->sprite = eyeMaskSprites.at(index);
}

void EyeMovement::OnStarted() {
    // Each new target is measured from this first place, so the eyes don't stray further with
    // every look.
    startPosition = Vec2(Object().LocalPosition());
    LookElsewhere();
}

void EyeMovement::LookElsewhere() {
    targetPosition = startPosition + Vec2(Random::Float(minX, maxX), Random::Float(minY, maxY));
    delay = Random::Float(minDelay, maxDelay);
    delayTimer = 0;
}

void EyeMovement::OnFrame() {
    delayTimer += Time::Step();
    if (delayTimer > delay) LookElsewhere();
    // The step is limited by lookSpeed, so the eyes glide to the target and then rest there until
    // the delay is over.
    Object().SetLocalPosition(Vec3(MoveTowards(Vec2(Object().LocalPosition()), targetPosition, lookSpeed * Time::Step()), 0));
}

void FaceGenerator::RandomizeFace() {
    eyeGenerator->RandomizeEyes();
    faceRenderer->sprite = RandomItem(faceSprites);
    mouthRenderer->sprite = mouthSprites.at(std::size_t(Random::Int(0, int(mouthSprites.size()) - 1)));
    Add(freckleRenderer, frecklesSprites, frecklesPercentage);
    Add(birthmarkRenderer, birthmarkSprites, birthmarkPercentage);
    vitiligoRenderer->Object().SetActive(Random::Int(0, 100) <= vitiligoPercentage);
}

void FaceGenerator::Add(const Ref<SpriteRenderer>& renderer, const std::vector<AssetRef<Sprite>>& sprites, int percentage) {
    bool shown = Random::Int(0, 100) <= percentage;
    // A picture that isn't shown keeps its old sprite, as its object is off anyway.
    renderer->Object().SetActive(shown);
    if (shown) renderer->sprite = sprites.at(std::size_t(Random::Int(0, int(sprites.size()) - 1)));
}

Routine FaceGenerator::PlaySmileAnimation() {
    // The whole face gives way to a single smiling picture for a second and a half.
    faceContainer->SetActive(false);
    smileSprite->SetActive(true);
    co_await Seconds(1.5f);
    faceContainer->SetActive(true);
    smileSprite->SetActive(false);
}

void FaceGenerator::OnStarted() { randomBlinkDelay = Random::Float(blinkMinDelay, blinkMaxDelay); }

void FaceGenerator::OnFrame() {
    blinkTimer += Time::Step();
    if (blinkTimer < randomBlinkDelay) return;
    StartRoutine(*this, Blink());
    // The wait counts from the start of a blink. With the values given here it is at least 1.5
    // seconds against 0.2 for the blink, so one ends before the next begins.
    blinkTimer = 0;
    randomBlinkDelay = Random::Float(blinkMinDelay, blinkMaxDelay);
}

Routine FaceGenerator::Blink() {
    closedEyesRenderer->Object().SetActive(true);
    eyeContainer->SetActive(false);
    co_await Seconds(blinkLength);
    closedEyesRenderer->Object().SetActive(false);
    eyeContainer->SetActive(true);
}

REGISTER_TYPE(EyeGenerator)
REGISTER_TYPE(EyeMovement)
REGISTER_TYPE(FaceGenerator)

}
