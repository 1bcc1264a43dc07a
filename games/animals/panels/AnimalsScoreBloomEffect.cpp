/*
 * Plays a timed effect on one text: PlayEffect starts a countdown that OnFrame runs down while the
 * text fades. DisplayAsNormal ends it early.
 */
#include "games/animals/panels/AnimalsScoreBloomEffect.h"

#include "engine/time/Time.h"

namespace Kelvex::Games::Animals {

void AnimalsScoreBloomEffect::PlayEffect() {
    _timeLeft = _effectTime;
    Show(1, Vec3(0));
}

void AnimalsScoreBloomEffect::OnFrame() {
    if (_timeLeft <= 0) return;
    _timeLeft = std::max(_timeLeft - Time::Step(), 0.0f);
    Show(_timeLeft / _effectTime, _endScale * (_effectTime - _timeLeft / _effectTime));
}

void AnimalsScoreBloomEffect::DisplayAsNormal() {
    // Zero keeps OnFrame from changing the text again.
    _timeLeft = 0;
    Show(1, _normalScale);
}

void AnimalsScoreBloomEffect::Show(float opacity, Vec3 scale) {
    Colour colour = _normalColour;
    // At full opacity the normal colour keeps its own alpha.
    if (opacity < 1) colour.a = opacity;
    _target->SetColour(colour);
    _target->Object().SetLocalScale(scale);
    _target->Object().SetActive(true);
}

REGISTER_TYPE(AnimalsScoreBloomEffect)

}
