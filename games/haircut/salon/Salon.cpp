/*
 * Small components for the salon that share no state: a routine that plays one sound after each
 * random pause, an endless pulse in scale, a tap test by ray, a draw queue set at the start, and a
 * camera fitted to the screen's shape.
 */
#include "games/haircut/salon/Salon.h"

#include "engine/animation/Animate.h"
#include "engine/camera/Camera.h"
#include "engine/drawing/Renderer.h"
#include "engine/input/Input.h"
#include "engine/input/PointerHooks.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Questions.h"
#include "engine/random/Random.h"

namespace Kelvex::Games::Haircut {

Routine HaircutAmbientAudio::Play() {
    while (true) {
        randomDelay = Random::Float(minDelay, maxDelay);
        co_await Seconds(randomDelay);
        // The upper bound is exclusive, so the default case stands for 2, the spray.
        switch (Random::Int(0, 3)) {
        case 0: sfxSource->PlayOneShot(hairDryer, 0.1f); break;
        case 1: sfxSource->PlayOneShot(doorbell, 0.075f); break;
        default: sfxSource->PlayOneShot(spray, 0.75f);
        }
    }
}

void HaircutPromptPulse::OnStarted() {
    Animate::Scale(Object(), Vec3(scaleSize, 1), scaleTimer, {.easing = easeType, .loops = 0, .loop = Motion::Loop::BackAndForth});
}

void HairItemBounceAnimation::OnFrame() {
    if (!Input::ButtonWentDown(0) || !Pointers::BeganInScene()) return;
    auto ray = Camera::Main()->RayThrough(Input::PointerPosition());
    auto hit = Solid::Ray(ray.from, ray.along, 100, {.triggers = true});
    if (hit && &hit->Object() == &Object()) bounceAnimator->SetTrigger("Interact");
}

void MaskObject::OnStarted() { Object().Find<MeshRenderer>()->OwnMaterial().queue = renderQueNum; }

void CameraAspectChecker::Check() {
    // A 16:9 screen has an aspect of about 1.78 and gets 6.5; at 4:3, about 1.33, the half height
    // of 9 shows more of the scene.
    if (auto camera = Camera::Main()) camera->halfHeight = camera->Aspect() >= 1.7f ? 6.5f : 9;
}

REGISTER_TYPE(HaircutAmbientAudio)
REGISTER_TYPE(HaircutPromptPulse)
REGISTER_TYPE(HairItemBounceAnimation)
REGISTER_TYPE(MaskObject)
REGISTER_TYPE(CameraAspectChecker)

}
