#pragma once
#include "engine/animation/Animator.h"
#include "engine/maths/Curve.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

/// Small things that show scores and power during play.
namespace Kelvex::Questions {
using namespace Engine;

/// The coins earned in this game so far.
class CoinTotal : public Component {
public:
    void GainCoins(int questionValue);
    void Show() { SetBackground(true); }
    void Hide() { SetBackground(false); }
    void OnCreated() override;

private:
    void SetBackground(bool active);
    Ref<Text> _text;
    Ref<SceneObject> _totalBackgroundObj;
    int _coins = 0;
    DESCRIBE(CoinTotal, (Component), _text, _totalBackgroundObj, Show, Hide)
};

class CounterCoin : public Component {
public:
    bool Visible() const { return Object().Find<Image>()->IsOn(); }
    void SetVisible(bool visible) { Object().Find<Image>()->SetOn(visible); }
    DESCRIBE(CounterCoin, (Component), SetVisible)
};

/// The lightning over a full power bar.
class LightningGauge : public Component {
public:
    void PlayAnimation() { Object().Find<Animator>()->SetTrigger("LightningStrike"); }
    void StopAnimation() { Object().Find<Animator>()->SetTrigger("StopShimmer"); }
    // For the animation's own moments.
    void EnableLightningStrike() { _lightningStrike->SetOn(true); }
    void DisableLightningStrike() { _lightningStrike->SetOn(false); }
    void EnableLightningGlow() { _lightningGlow->SetOn(true); }
    void DisableLightningGlow() { _lightningGlow->SetOn(false); }

private:
    Ref<Graphic> _lightningGlow, _lightningStrike;
    DESCRIBE(LightningGauge, (Component), _lightningGlow, _lightningStrike, PlayAnimation, StopAnimation, EnableLightningStrike,
             DisableLightningStrike, EnableLightningGlow, DisableLightningGlow)
};

enum class PowerDirection { Up, Down, None };

/// One part of a power bar: it fades in and out.
class PowerPill : public Component {
public:
    void RegisterPillFull(Callback<> callback) { _onFull.Add(std::move(callback)); }
    void RegisterPillEmpty(Callback<> callback) { _onEmpty.Add(std::move(callback)); }
    void Animate(PowerDirection direction, float speed);
    void OnFrame() override;

private:
    void Arrive(const Event<>& told);
    Event<> _onFull, _onEmpty;
    float _speed = 0;
    PowerDirection _direction = PowerDirection::None;
    DESCRIBE(PowerPill, (Component))
};

/// A gauge whose parts fill and empty one after the other; a full one ends in lightning.
class PowerBar : public Component {
public:
    void SetPowerLevel(int powerLevel, float animationSpeed);
    void RegisterPowerBarEmpty(Callback<> callback) { _onEmpty.Add(std::move(callback)); }
    void OnCreated() override;

private:
    void AnimateCurrent() { _powerPills[std::size_t(_currentPill)]->Animate(_direction, _speed); }
    void PillFull(int index);
    void PillEmpty(int index);

    Ref<LightningGauge> _lightningGauge;
    std::vector<Ref<PowerPill>> _powerPills;
    int _fullBar = 10;
    Event<> _onEmpty;
    int _targetPills = 0, _currentPill = 0;
    float _speed = 0;
    PowerDirection _direction = PowerDirection::None;
    DESCRIBE(PowerBar, (Component), _lightningGauge, _powerPills, _fullBar, SetPowerLevel)
};

}

/// Rolls a number up to another one, quicker and quicker, and fades it out.
class TextCountEffect : public Engine::Component {
public:
    void CountText(int countStart, int countTarget);
    /// The height and the opacity of its number.
    float TextY() const { return _rollingText->Object().LocalPosition().y; }
    void SetTextY(float y);
    float TextAlpha() const { return _rollingText->Opacity(); }
    void SetTextAlpha(float alpha) { _rollingText->SetOpacity(alpha); }
    void OnFrame() override;
    void OnCreated() override;

private:
    enum class State { Idle, Counting, Fading };
    void Tick();
    void Fade();

    Engine::Ref<Engine::SceneObject> _container;
    Engine::Ref<Engine::Text> _rollingText;
    float _countTime = 1, _countRollDistance = 30, _countAcceleration = 0.9f;
    float _fadeOutTime = 0.5f;
    Engine::Curve _fadeOutAnimationCurve{{{0, 1}, {1, 0}}, true};
    State _state = State::Idle;
    int _currentCount = 0, _countTarget = 0;
    float _tickTime = 0, _tickProgress = 0, _fadeOutProgress = 0;
    DESCRIBE(TextCountEffect, (Engine::Component), _container, _rollingText, _countTime, _countRollDistance, _countAcceleration,
             _fadeOutTime, _fadeOutAnimationCurve, CountText)
};
