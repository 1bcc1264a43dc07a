/*
 * Moves a car along its spline and lets answers change its pace on all devices. Boost and Slow
 * take effect here and are then called on the other devices, where the sender is checked. Both
 * only fill a queue; as its entries come up, the enter and exit events set the walker's speed, the
 * effects and the wobble. Each device finds the finish for its own copy of the car.
 */
#include "games/streetracer3d/cars/SplineCar.h"

#include "engine/log/Log.h"

namespace Kelvex::Games::StreetRacer3D {

void SplineCar::OnCreated() {
    _view = Object().Find<Network::NetworkView>();
    _walker = Object().Find<SplineDistanceWalker>();
    _audioSource = Object().Find<AudioSource>();
    _botCar = Object().Find<BotCar>();
    if (!RaceTimer) RaceTimer = Object().Find<StreetRacer3D::RaceTimer>();
    _speedModifier.OnEnterState.Add({this, &SplineCar::EnterState});
    _speedModifier.OnExitState.Add({this, &SplineCar::ExitState});
}

void SplineCar::StartRacing() {
    _racing = true;
    RaceTimer->StartClock();
    _walker->StartWalking();
}

// Quicker and slower

void SplineCar::Boost(int n) {
    ApplyBoost(n);
    _view->Call(Network::To::Others, "ApplyBoost", {n});
}

void SplineCar::Slow() {
    ApplySlow();
    _view->Call(Network::To::Others, "ApplySlow");
}

void SplineCar::ApplyBoost(int n) {
    if (!IsFromDriver("ApplyBoost")) return;
    // The count may come from another device. Even the most that is let through, 100, queues 200
    // seconds at the default duration.
    if (n < 0 || n > MOST_BOOSTS) return Log::Info("[SplineCar] No answer is worth " + std::to_string(n) + " boosts");
    for (int i = 0; i < n; ++i) _speedModifier.Boost(ModifierDuration);
}

void SplineCar::ApplySlow() {
    if (IsFromDriver("ApplySlow")) _speedModifier.Slow(ModifierDuration);
}

// A call without a sender was made on this device, as Boost and Slow do. Otherwise it has to come
// from the learner or, for a computer's car, from the master, where BotCar plans.
bool SplineCar::IsFromDriver(const char* call) const {
    auto sender = _view->Sender();
    // This device only moves its own car, and the computer's.
    if (!sender || sender == (Learner ? Learner : _view->Connection().Master())) return true;
    Log::Info("[SplineCar] " + std::string(call) + " did not come from the driver of " + Object().Name());
    return false;
}

void SplineCar::EnterState(ModifierState state) {
    if (state == ModifierState::Slowed) {
        _walker->SetSpeedModifier(SlowSpeedModifier);
        _wobbler.StartWobbling(SlowWobbleMagnitude, SlowWobbleRate, ModifierDuration);
        if (SlowParticleEffect) SlowParticleEffect->Play();
        Play(SlowSound);
    } else if (state == ModifierState::Boosted) {
        if (BoostEffect) BoostEffect->Play({1, 1, 1, 1});
        Play(BoostSound);
        _walker->SetSpeedModifier(BoostSpeedModifier);
    }
}

void SplineCar::ExitState(ModifierState state) {
    // The exit comes before the next state is entered, so this does not undo the new speed.
    _walker->ResetSpeedModifier();
    if (state == ModifierState::Slowed) _wobbler.StopWobbling();
}

void SplineCar::Play(const AssetRef<AudioClip>& sound) const {
    if (_audioSource && sound) _audioSource->PlayOneShot(sound);
}

// The race

void SplineCar::OnFrame() {
    // A friend's boost may come before the race has begun here: it is not used up at the start.
    if (_racing) _speedModifier.Tick(Time::Step());
    // Ticked outside the race too, so that a car stopped in the middle of a wobble still turns
    // back to straight.
    if (SlowWobblePivot) SlowWobblePivot->SetLocalRotation(_wobbler.Tick(Time::Step()));
    if (_raceComplete || _walker->CurrentDistanceAlongSpline <= _walker->SplineLength() - FinishLineDistanceFromSplineEnd) return;
    _raceComplete = true;
    Deactivate();
    // Before the event, because its listener reads the duration as the score.
    RaceTimer->StopClock();
    CrossedFinishLine(*this);
}

void SplineCar::Deactivate() {
    // The queue is no longer ticked, so boosts still waiting in it are not used.
    _racing = false;
    _walker->StopWalkingAfterSlowingDown(1);
    _wobbler.StopWobbling();
}

REGISTER_TYPE(SplineCar)

}
