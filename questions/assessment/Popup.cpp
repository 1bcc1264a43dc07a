/*
 * Moves a rectangle between a hidden and a resting place, driven by one countdown. Show begins
 * Entering, and OnFrame leads on through Showing and Exiting as the time of each phase runs out.
 * After that the object switches itself off.
 */
#include "questions/assessment/Popup.h"

#include "engine/maths/Numbers.h"
#include "engine/time/Time.h"

namespace Assessments {

void Popup::OnCreated() {
    _rectTransform = Object().Find<Rectangle>();
    RestHere();
    // It may have been asked for before it was first switched on.
    if (_state == State::Hidden) Object().SetActive(false);
}

// Takes the present position as the resting one, so it must not run during a slide. With the
// factor (1, -1, 1), resting at (0, -80) means hiding at (0, 80).
void Popup::RestHere() {
    _originalPosition = Vec3(_rectTransform->AnchoredPosition(), 0);
    _hiddenPosition = _originalPosition * _hidePositionFactor;
    _rectTransform->SetAnchoredPosition(Vec2(_hiddenPosition));
}

void Popup::Show() {
    // The device has been turned meanwhile, and it has another place.
    if (_rectTransform && _state == State::Hidden && _rectTransform->AnchoredPosition() != Vec2(_hiddenPosition)) RestHere();
    Enter(State::Entering, _enterDuration);
    Object().SetActive(true);
}

void Popup::Enter(State state, float duration) {
    _state = state;
    _remainingTime = duration;
}

void Popup::Slide(Vec3 from, Vec3 to, float duration) {
    // Grows from 0 to 1: with 0.075 of 0.3 seconds left it is 0.75. A duration of 0 jumps to the
    // end.
    float done = duration > 0 ? 1 - _remainingTime / duration : 1;
    _rectTransform->SetAnchoredPosition(Vec2(glm::mix(from, to, SmoothStep(0, 1, done))));
}

void Popup::OnFrame() {
    _remainingTime -= Time::Step();
    if (_state == State::Entering) Slide(_hiddenPosition, _originalPosition, _enterDuration);
    else if (_state == State::Exiting) Slide(_originalPosition, _hiddenPosition, _exitDuration);
    if (_remainingTime >= 0) return;
    switch (_state) {
        case State::Entering: return Enter(State::Showing, _showDuration);
        case State::Showing: return Enter(State::Exiting, _exitDuration);
        default: _state = State::Hidden; Object().SetActive(false);
    }
}

REGISTER_TYPE(Popup)

}
