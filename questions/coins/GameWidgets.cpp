/*
 * Runs small displays of a game: a coin total, a power bar and a number that rolls upwards. The
 * bar animates one pill at a time; the pill changes its opacity frame by frame and reports when it
 * is full or empty, upon which the bar moves on to its neighbour or stops. TextCountEffect works
 * on its own and goes from counting through fading to idle.
 */
#include "questions/coins/GameWidgets.h"

#include "engine/language/Format.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"
#include "questions/display/MultipleChoice.h"

namespace Kelvex::Questions {

void CoinTotal::OnCreated() {
    // The question panel hides it while it asks; without one it is always there.
    if (!World::Now().Find<MultipleChoiceQuestionDisplay>(Also::Inactive)) Show();
    // Adding nothing writes the starting amount.
    GainCoins(0);
}

void CoinTotal::GainCoins(int questionValue) { _text->SetText(Format("{0:n0}", {_coins += questionValue})); }

void CoinTotal::SetBackground(bool active) {
    if (_totalBackgroundObj) _totalBackgroundObj->SetActive(active);
}

void PowerPill::Animate(PowerDirection direction, float speed) {
    _direction = direction;
    _speed = speed;
}

void PowerPill::Arrive(const Event<>& told) {
    // Cleared before telling, because a callback may set this very pill going again.
    _direction = PowerDirection::None;
    told();
}

void PowerPill::OnFrame() {
    if (_direction == PowerDirection::None) return;
    auto& image = *Object().Find<Graphic>();
    bool fills = _direction == PowerDirection::Up;
    float change = (fills ? _speed : -_speed) * Time::Step();
    // The opacity is tested before it changes, so arrival is told one frame after the end is
    // reached. A pill that is already there answers at its first frame, which keeps the bar
    // moving. The exact comparison works because the clamp below ends on exactly 0 or 1.
    if (image.Opacity() == (fills ? 1 : 0)) Arrive(fills ? _onFull : _onEmpty);
    image.SetOpacity(std::clamp(image.Opacity() + change, 0.0f, 1.0f));
}

void PowerBar::OnCreated() {
    for (int i = 0; i < int(_powerPills.size()); ++i) {
        _powerPills[std::size_t(i)]->RegisterPillFull({this, [this, i] { PillFull(i); }});
        _powerPills[std::size_t(i)]->RegisterPillEmpty({this, [this, i] { PillEmpty(i); }});
    }
}

void PowerBar::SetPowerLevel(int powerLevel, float animationSpeed) {
    _speed = animationSpeed;
    // Each level is worth two pills: level 2 asks for four, and level 9 on a bar of eight gets
    // eight.
    _targetPills = std::clamp(2 * powerLevel, 0, int(_powerPills.size()));
    // _currentPill is an index and _targetPills a count. After level 2 pill 3 is current, so level
    // 1 with its target of 2 leads down, and level 3 with 6 leads up.
    _direction = _currentPill >= _targetPills ? PowerDirection::Down : PowerDirection::Up;
    AnimateCurrent();
}

void PowerBar::PillFull(int index) {
    if (index + 1 < _targetPills) {
        ++_currentPill;
        return AnimateCurrent();
    }
    if (_targetPills >= _fullBar) _lightningGauge->PlayAnimation();
}

void PowerBar::PillEmpty(int index) {
    if (index == 0) {
        _lightningGauge->StopAnimation();
        _onEmpty();
    }
    // With a target of 2, pill 2 is the last to empty; pills 0 and 1 stay full.
    if (_targetPills >= index) return;
    --_currentPill;
    AnimateCurrent();
}

REGISTER_TYPE(CoinTotal)
REGISTER_TYPE(CounterCoin)
REGISTER_TYPE(LightningGauge)
REGISTER_TYPE(PowerPill)
REGISTER_TYPE(PowerBar)

}

using namespace Engine;

void TextCountEffect::OnCreated() { _container->SetActive(false); }

void TextCountEffect::CountText(int countStart, int countTarget) {
    _currentCount = countStart;
    _countTarget = countTarget;
    _fadeOutProgress = _fadeOutTime;
    // The time for the first number only; Tick shortens each later one. The minimum of 1 avoids a
    // division by zero when there is nothing to count.
    _tickTime = _tickProgress = _countTime / float(std::max(countTarget - countStart, 1));
    _rollingText->SetText(std::to_string(countStart));
    _container->SetActive(true);
    _state = State::Counting;
}

void TextCountEffect::OnFrame() {
    if (_state == State::Counting) _currentCount < _countTarget ? Tick() : void(_state = State::Fading);
    else if (_state == State::Fading) Fade();
}

void TextCountEffect::SetTextY(float y) {
    auto& object = _rollingText->Object();
    auto at = object.LocalPosition();
    object.SetLocalPosition({at.x, y, at.z});
}

/// On a slow device several numbers fall into one frame.
void TextCountEffect::Tick() {
    // What a step overshoots is carried into the next number's time, which is already the
    // shortened one.
    for (_tickProgress -= Time::Step(); _tickProgress <= 0 && _currentCount < _countTarget; _tickProgress += _tickTime) {
        ++_currentCount;
        _tickTime *= _countAcceleration;
    }
    // The last number does not roll in: Fade writes it at rest, and OnFrame changes the state one
    // frame later.
    if (_currentCount == _countTarget) return Fade();
    _rollingText->SetText(std::to_string(_currentCount));
    float part = 1 - _tickProgress / _tickTime;
    SetTextY(_countRollDistance * part);
    SetTextAlpha(part);
}

void TextCountEffect::Fade() {
    if (_fadeOutProgress > 0) {
        _fadeOutProgress -= Time::Step();
        _rollingText->SetText(std::to_string(_countTarget));
        SetTextY(0);
        return SetTextAlpha(_fadeOutAnimationCurve.At(1 - _fadeOutProgress / _fadeOutTime));
    }
    _state = State::Idle;
    _container->SetActive(false);
}

REGISTER_TYPE(TextCountEffect)
