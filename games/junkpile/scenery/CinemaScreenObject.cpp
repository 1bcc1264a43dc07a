/*
 * Shows a random picture and changes it every 8 seconds. The first ChangeMovie starts the round,
 * and each books the next on the timer that OnFrame ticks.
 */
#include "games/junkpile/scenery/CinemaScreenObject.h"

#include "engine/random/Random.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::Junkpile {

void CinemaScreenObject::OnCreated() {
    // Kept so ChangeMovie can undo any scaling by the animator.
    _movieScale = Object().LocalScale();
    _animator = Object().Find<Animator>();
    if (_animator) _animator->SetOn(false);
}

void CinemaScreenObject::ChangeMovie() {
    Object().SetLocalScale(_movieScale);
    if (_animator) _animator->SetOn(false);
    if (!Movies.empty()) _spriteRenderer->sprite = Movies[std::size_t(Random::Int(0, int(Movies.size())))];
    _timer.AddEvent(MOVIE_DURATION, {this, &CinemaScreenObject::ChangeMovie});
}

void CinemaScreenObject::OnFrame() { _timer.Tick(Time::Step()); }

REGISTER_TYPE(CinemaScreenObject)

}
