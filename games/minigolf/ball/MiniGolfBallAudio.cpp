/*
 * Plays the ball's sounds and places the dust of a shot. Hits arrive as events, while walls are
 * found in two ways: by a short ray ahead of the moving ball, and by the contact itself. Both ways
 * share _lastAudioTime, so one bump is not heard twice.
 */
#include "games/minigolf/ball/MiniGolfBallAudio.h"

#include "engine/maths/Vectors.h"
#include "engine/physics/Collider.h"
#include "engine/time/Time.h"
#include "games/minigolf/MiniGolfDebug.h"
#include "games/minigolf/ball/MiniGolfBallController.h"

namespace Kelvex::Games::MiniGolf {

REGISTER_TYPE(MiniGolfBallAudio)
REGISTER_TYPE(MiniGolfBallParticles)

void MiniGolfBallAudio::OnStarted() {
    _rb = Object().Find<RigidBody>();
    MiniGolfEvents::Instance()->onBallHit.Add({this, &MiniGolfBallAudio::PlayHitSound});
}

void MiniGolfBallAudio::PlayHitSound(const MiniGolfBallHitInfo& hit) {
    if (!hitAudioSource) return;
    // The limits belong to the softer sound: exactly 0.8 is still medium, exactly 0.4 still light.
    hitAudioSource->clip = hit.progress > 0.8f ? hardHitSound : hit.progress > 0.4f ? mediumHitSound : lightHitSound;
    hitAudioSource->Play();
}

float MiniGolfBallAudio::VolumeFor(float speed) {
    if (speed < MIN_VOLUME_MAGNITUDE) return 0;
    // Rises evenly between the two speeds: 4.5 gives (4.5 - 1) / 7 = 0.5, and 8 or more gives 1.
    return (std::min(speed, MAX_VOLUME_MAGNITUDE) - MIN_VOLUME_MAGNITUDE) / (MAX_VOLUME_MAGNITUDE - MIN_VOLUME_MAGNITUDE);
}

void MiniGolfBallAudio::PlayCollisionSound(float progress) {
    // A silent bump leaves before the timer is set, so it does not hold back the next audible one.
    if (!collisionAudioSource || !collisionSound || progress <= 0) return;
    _lastAudioTime = Time::Seconds();
    collisionAudioSource->PlayOneShot(collisionSound, progress);
    Debug::Log("Played Sound. progress = {0}", progress);
}

void MiniGolfBallAudio::OnFixedStep() {
    double now = Time::Seconds();
    if (!_rb || now - _lastAudioTime < audioCooldown || now - _lastRaycastTime < raycastCooldown) return;
    float speed = glm::length(_rb->Velocity());
    // Also keeps the division below away from zero.
    if (speed < 0.1f) return;
    if (!Solid::Ray(Object().Position(), _rb->Velocity() / speed, raycastDistance, {.layers = raycastWallLayer, .except = &Object()}))
        return;
    _lastRaycastTime = now;
    PlayCollisionSound(VolumeFor(speed));
}

void MiniGolfBallAudio::OnContactBegin(Contact& contact) {
    float speed = glm::length(contact.speed);
    if (speed <= 1 || Time::Seconds() - _lastAudioTime < audioCooldown) return;
    // A level floor has a normal with y = 1; 0.7 is a slope of about 45 degrees, and one point
    // that steep makes it a wall.
    bool isWall = std::any_of(contact.points.begin(), contact.points.end(), [](auto& point) { return point.normal.y <= 0.7f; });
    if (isWall) PlayCollisionSound(VolumeFor(speed));
}

void MiniGolfBallParticles::OnStarted() { MiniGolfEvents::Instance()->onBallHit.Add({this, &MiniGolfBallParticles::SetParticle}); }

void MiniGolfBallParticles::SetParticle(const MiniGolfBallHitInfo& hit) {
    if (!hitParticleTf) return;
    hitParticleTf->SetPosition(hit.golfBall->Object().Position() - hit.hitDir * particleOffset);
    hitParticleTf->LookAt(Object().Position() - hit.hitDir);
    // Anew at each shot.
    hitParticleTf->SetActive(false);
    hitParticleTf->SetActive(true);
}

}
