/*
 * Moves the camera through one swoop towards a stoner and then keeps it at a fixed offset from it.
 * Swoop() waits for someone to follow and sets both ends, while OnLateFrame() does the moving and
 * hands over to following.
 */
#include "games/zezovadavevoza/view/ZezovadaVevozaCamera.h"

#include "games/zezovadavevoza/stoners/Stoner.h"

namespace Kelvex::Games::ZezovadaVevoza {

void ZezovadaVevozaCamera::InitialSwoop(Callback<> onSwoopComplete) {
    _onSwoopComplete = std::move(onSwoopComplete);
    StartRoutine(*this, Swoop());
}

Vec3 ZezovadaVevozaCamera::Behind(float z) const { return {_stoner->Position().x, _followHeight, z - _followDistance}; }

Routine ZezovadaVevozaCamera::Swoop() {
    Object().Turn({_followAngle, 0, 0});
    while (!_stoner) co_await NextFrame();
    // Behind() reads the stoner's x, so neither end can be worked out before the wait is over.
    _swoopStart = Behind(Stoner::INITIAL_Z - _swoopDistance);
    _swoopEnd = Behind(_stoner->Position().z);
    Object().SetPosition(_swoopStart);
    _state = State::Swooping;
}

void ZezovadaVevozaCamera::OnLateFrame() {
    if (_state == State::Following && _stoner) Object().SetPosition(Behind(_stoner->Position().z));
    if (_state != State::Swooping) return;
    _swoopProgress += Time::Step();
    Object().SetPosition(glm::mix(_swoopStart, _swoopEnd, SmoothStep(0, 1, _swoopProgress / _swoopDuration)));
    if (_swoopProgress <= _swoopDuration) return;
    _state = State::Following;
    // The state has already changed, so this is called once per swoop.
    _onSwoopComplete();
}

REGISTER_TYPE(ZezovadaVevozaCamera)

}
