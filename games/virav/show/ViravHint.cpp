/*
 * Shows a hint over the ball once the delay has passed, and waves it by a repeating curve.
 */
#include "games/virav/show/ViravHint.h"

namespace Kelvex::Games::Virav {

// Hiding alone would not do: the delay is still over, so the next OnFrame would show the hint
// again.
void ViravHintDisplayer::MarkHintAsUnnecessary() {
    _hint->SetActive(false);
    SetOn(false);
}

void ViravHintDisplayer::OnFrame() {
    auto ball = _balls->CurrentBall();
    if (!ball || Time::RealSeconds() - _hintTimerStart <= _delay) return;
    _hint->SetActive(true);
    // The ball is elsewhere on the screen once the device is turned.
    _hint->SetPosition(Vec3(Vec2(_mainCamera->WorldToScreen(ball->Object().Position())), 0));
}

void ViravHintWave::OnStarted() { _startPosition = Rectangle::Of(Object())->AnchoredPosition(); }

void ViravHintWave::OnFrame() {
    // At a rate of 0.5, 3 seconds give 1.5, of which 0.5 remains: the middle of the curve.
    float height = _yPositionOverTime.At(float(std::fmod(Time::RealSeconds() * _yRateOfChange, 1.0)));
    // Set from the stored start, or the heights would add up from frame to frame.
    Rectangle::Of(Object())->SetAnchoredPosition(_startPosition + Vec2(0, height));
}

REGISTER_TYPE(ViravHintDisplayer)
REGISTER_TYPE(ViravHintWave)

}
