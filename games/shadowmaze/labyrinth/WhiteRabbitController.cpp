/*
 * Drives the rabbit's moods from its distance to the child. Each frame of play time OnFrame
 * updates the state, then ActOnState turns it into animation, sound and running, which the manager
 * carries out. Panic is held for a set time before it is judged again. The volume is faded
 * separately, and _canPlayAudio decides whether the alert sound may start at all.
 */
#include "games/shadowmaze/labyrinth/WhiteRabbitController.h"

#include "engine/maths/Vectors.h"
#include "engine/time/Time.h"
#include "games/shadowmaze/labyrinth/WhiteRabbitManager.h"

namespace Kelvex::Games::Labyrinth {

using enum WhiteRabbitController::State;

void WhiteRabbitController::Initialise(WhiteRabbitManager& manager) {
    _manager = manager;
    auto& coat = manager.BiomeType() == BiomeType::Winter ? brownRabbitMat : whiteRabbitMat;
    for (auto& renderer : meshRenderers) renderer->materials = {coat};
}

void WhiteRabbitController::OnEnabled() {
    // OnExitReached moves the collider upwards, so the centre found at the first enabling is put
    // back at each later one.
    if (initialColliderCenter) sphereCol->SetCentre(*initialColliderCenter);
    else initialColliderCenter = sphereCol->Centre();
    looks->SetActive(true);
    glowEffects->SetActive(true);
}

// How it feels

void WhiteRabbitController::OnFrame() {
    if (!_manager || !_manager->PlayerAvatarObj()) return;
    // It keeps still while the child answers.
    if (!_manager->IsPlayTime()) return Show(false, false);
    if (_currentState != Panicked) UpdateState();
    else if ((_panicLeft -= Time::Step()) <= 0) {
        UpdateState();
        // UpdateState sets the time only on entering panic; a rabbit that is still panicked gets
        // its next spell here.
        _panicLeft = _panickedDuration;
    }
    ActOnState();
}

void WhiteRabbitController::UpdateState() {
    float distance = glm::distance(Object().Position(), _manager->PlayerAvatarObj()->Position());
    // Alert needs distanceToBeAlert to be the larger of the two. Nearer than
    // distanceToStartRunning but out of sight, the state stays what it was.
    if (distance > distanceToBeAlert) _currentState = Relaxed;
    else if (distance > distanceToStartRunning) _currentState = Alert;
    else if (CanSeePlayer() && std::exchange(_currentState, Panicked) != Panicked) _panicLeft = _panickedDuration;
}

bool WhiteRabbitController::CanSeePlayer() const {
    Vec3 eye = Object().Position() + Vec3(0, .5f, 0), way = _manager->PlayerAvatarObj()->Position() + Vec3(0, .5f, 0) - eye;
    // Anything on the mask's layers between the two points, both half a unit up, hides the child.
    return !Solid::Ray(eye, Normalise(way), glm::length(way), {.layers = mask});
}

void WhiteRabbitController::ActOnState() {
    Show(_currentState == Alert, _currentState == Panicked);
    if (_currentState == Panicked) _manager->Run(_durationBetweenCoords, _turnSpeed);
    else _manager->StopRunning();
}

void WhiteRabbitController::Show(bool looksOut, bool runs) {
    animator->SetBool(IsLookingOut, looksOut);
    animator->SetBool(IsRunning, runs);
    // The sound belongs to looking out alone; relaxed, running or waiting for answers, the rabbit
    // is silent.
    if (!looksOut) {
        if (Voice()->IsPlaying()) Voice()->Stop();
    } else if (_canPlayAudio && !Voice()->IsPlaying()) {
        Voice()->loop = true;
        Voice()->Play();
    }
}

void WhiteRabbitController::OnExitReached() {
    Show(false, false);
    // Without a manager OnFrame returns at once, so nothing overrides the farewell while the
    // collider rises for a second. Only then is the object switched off.
    _manager = nullptr;
    looks->SetActive(false);
    glowEffects->SetActive(false);
    Vec3 above = sphereCol->Centre() + Vec3(0, 5, 0);
    Animate::Value(*sphereCol, &SphereCollider::Centre, &SphereCollider::SetCentre, above, 1,
                   {.onComplete = {this, [this] { Object().SetActive(false); }}});
}

// How loud it is

void WhiteRabbitController::Mute(float seconds, Callback<> then) {
    // The clip goes only after the fade, so the sound is not cut off; the caller's callback comes
    // last.
    SetVolumeTo(0, seconds, {this, [this, then] {
                                 _canPlayAudio = false;
                                 UnassignAlertAudioClip();
                                 then();
                             }});
}

void WhiteRabbitController::Unmute(float seconds) {
    // Allowed again before the fade begins, so Show may start the sound while the volume is still
    // rising.
    _canPlayAudio = true;
    AssignAlertAudioClip();
    SetVolumeTo(_defaultAudioVolume.value_or(_audioSource->DesiredVolume()), seconds);
}

void WhiteRabbitController::SetVolumeTo(float volume, float seconds, Callback<> then) {
    // Taken before the first fade touches the volume; later the source might be at 0, and Unmute
    // would have nothing to return to.
    if (!_defaultAudioVolume) _defaultAudioVolume = _audioSource->DesiredVolume();
    _changeVolumeTween.Stop();
    _changeVolumeTween = Animate::Value(
        *_audioSource, &Audio::SimpleMixerSource::DesiredVolume, [](auto& source, float to) { source.SetDesiredVolume(to); },
        volume, seconds, {.easing = Easing::Linear, .onComplete = std::move(then)});
}

void WhiteRabbitController::UnassignAlertAudioClip() {
    Voice()->Stop();
    Voice()->clip = nullptr;
}

REGISTER_TYPE(WhiteRabbitController)

}
