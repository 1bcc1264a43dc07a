/*
 * Counts hits with a pause after each, and runs the time between being caught and beginning again.
 * The last hit starts the dark filter and a timer, whose event restores health and puts the child
 * back.
 */
#include "games/shadowmaze/shadow/ShadowMazeHealth.h"

#include "engine/time/Time.h"
#include "games/shadowmaze/ShadowMazeGame.h"
#include "games/shadowmaze/screen/FadeFilter.h"

namespace Kelvex::Games::ShadowMaze {

void ShadowMazeHealth::OnCreated() {
    _currentHealth = _maximumHealth;
    if (_caughtTextObj) _caughtTextObj->SetActive(false);
}

void ShadowMazeHealth::OnStarted() { _caughtColourFilter->Hide(0); }

void ShadowMazeHealth::OnFrame() {
    _damageTime -= Time::Step();
    _timer.Tick(Time::Step());
}

void ShadowMazeHealth::TakeHit() {
    // Health stays at 0 until Reset, so the shadow cannot catch the child twice. This may be
    // called every frame.
    if (_damageTime > 0 || _currentHealth <= 0) return;
    --_currentHealth;
    _damageTime = _damageInterval;
    _damageShaker->StartShaking();
    if (_currentHealth == 0) BeCaught();
}

void ShadowMazeHealth::BeCaught() {
    _game->PlayerCaught();
    if (_caughtTextObj) _caughtTextObj->SetActive(true);
    // With 3 seconds, the filter takes 1.5 to close, stays closed until Reset at 3, and takes 1.5
    // to open.
    _caughtColourFilter->Show(_deathTime / 2);
    _audioSource->PlayOneShot(_caughtSound);
    _timer.AddEvent(_deathTime, {this, &ShadowMazeHealth::Reset});
}

void ShadowMazeHealth::Reset() {
    _currentHealth = _maximumHealth;
    _game->ResetPlayer();
    if (_caughtTextObj) _caughtTextObj->SetActive(false);
    _caughtColourFilter->Hide(_deathTime / 2);
}

REGISTER_TYPE(ShadowMazeHealth)

}
