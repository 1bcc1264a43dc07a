/*
 * Gives the ball its sounds and its dust through two components that wait for the same hit event.
 * The audio one also follows the ball at each fixed step and contact.
 */
#pragma once
#include "engine/object/Layers.h"
#include "engine/physics/Body.h"
#include "engine/physics/PhysicsHooks.h"
#include "engine/sound/AudioSource.h"
#include "games/minigolf/MiniGolfEvents.h"

namespace Kelvex::Games::MiniGolf {

/// The ball's sounds: the stick, and the walls, which are heard a moment before they are touched.
class MiniGolfBallAudio : public Component, public IContactBegin {
public:
    void PlayHitSound(const MiniGolfBallHitInfo& hit);
    /// From 0, which is silent, to 1.
    void PlayCollisionSound(float progress);
    // Used for both ray and contact, so equal speeds sound equally loud.
    static float VolumeFor(float speed);

    void OnStarted() override;
    void OnFixedStep() override;
    void OnContactBegin(Contact& contact) override;

private:
    // Speeds, not volumes: silence below the first, full volume from the second.
    static constexpr float MIN_VOLUME_MAGNITUDE = 1, MAX_VOLUME_MAGNITUDE = 8;

    LayerMask raycastWallLayer;
    float raycastDistance = 0.2f, raycastCooldown = 0.2f, audioCooldown = 0.2f;
    Ref<AudioSource> hitAudioSource, collisionAudioSource;
    AssetRef<AudioClip> lightHitSound, mediumHitSound, hardHitSound, collisionSound;
    Ref<RigidBody> _rb;
    // Far in the past, so the cooldowns do not swallow the first sound.
    double _lastRaycastTime = -999, _lastAudioTime = -999;
    DESCRIBE(MiniGolfBallAudio, (Component), raycastWallLayer, raycastDistance, raycastCooldown, audioCooldown, hitAudioSource,
             lightHitSound, mediumHitSound, hardHitSound, collisionAudioSource, collisionSound)
};

/// Dust behind the ball as it is hit.
class MiniGolfBallParticles : public Component {
public:
    void SetParticle(const MiniGolfBallHitInfo& hit);
    void OnStarted() override;

private:
    Ref<SceneObject> hitParticleTf;
    // A factor on hitDir, so a longer vector puts the dust further behind.
    float particleOffset = 0.05f;
    DESCRIBE(MiniGolfBallParticles, (Component), hitParticleTf, particleOffset)
};

}
