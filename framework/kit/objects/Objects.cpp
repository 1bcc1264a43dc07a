/*
 * Small independent behaviours that share no state: turning, scaling in and out, tinting,
 * letterboxing, throwing copies and playing sprite frames. Those that change over time do so in
 * OnFrame, while their other methods mostly set the state it works from. The scaler, for one, only
 * notes a new state in Begin, and OnFrame carries it through to the end.
 */
#include "framework/kit/objects/Objects.h"

#include "engine/animation/Animate.h"
#include "engine/drawing/Screen.h"
#include "engine/maths/Vectors.h"
#include "engine/random/Random.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::Common {

REGISTER_TYPE(ObjectRotator)
REGISTER_TYPE(ObjectScaler)
REGISTER_TYPE(PlayerColouriser)
REGISTER_TYPE(FixedAspectRatio)

void ObjectRotator::OnFrame() {
    if (_rotating) Object().Turn(_degreesPerSecond * Time::Step());
}

void ObjectScaler::OnCreated() {
    // Kept before the scale becomes 0, since each later size is worked out from it.
    _baseScale = Object().LocalScale();
    Object().SetLocalScale(0);
    Object().SetActive(false);
}
void ObjectScaler::Begin(IndicatorState state) { _state = state, _easeProgress = 0; }
void ObjectScaler::Appear() {
    // Created by this, a hidden one hides itself first.
    Object().SetActive(true);
    Begin(IndicatorState::EasingIn);
    // Needed because OnCreated, if the first call led to it, ends by switching the object off.
    Object().SetActive(true);
}
void ObjectScaler::Disappear() { Begin(IndicatorState::EasingOut); }

// Reads the curve at the share of the time gone: 0.15 s into 0.3 s is 0.5. An axis that doesn't
// follow keeps its full base scale. Once the time is up it returns before setting a scale, so
// OnFrame sets the final one. That early return also keeps a duration of 0 from being divided by.
bool ObjectScaler::GoOn(const Curve& curve, float duration) {
    _easeProgress += Time::Step();
    if (_easeProgress >= duration) return true;
    float part = curve.At(_easeProgress / duration);
    Object().SetLocalScale(_baseScale * Vec3(_easeX ? part : 1, _easeY ? part : 1, _easeZ ? part : 1));
    return false;
}

void ObjectScaler::OnFrame() {
    if (_state == IndicatorState::EasingIn && GoOn(_easeInCurve, _easeInDuration)) {
        FinishedAppearing();
        _state = IndicatorState::Alive;
        Object().SetLocalScale(_baseScale);
    } else if (_state == IndicatorState::EasingOut && GoOn(_easeOutCurve, _easeOutDuration)) {
        _state = IndicatorState::Dead;
        Object().SetLocalScale(0);
        if (_destroyOnEaseOut) Engine::Destroy(Object());
        else Object().SetActive(false);
    }
}

void PlayerColouriser::Colourise(int playerIndex) {
    // An index outside the list throws, a negative one too, since it turns into a huge unsigned
    // number.
    _tint = PlayerColours.at(std::size_t(playerIndex));
    Colourise(TintableMeshes);
}
void PlayerColouriser::Colourise(const std::vector<Ref<Renderer>>& renderers) const {
    // Before a player's colour has been chosen, the renderers stay as they are.
    if (!_tint) return;
    for (auto& renderer : renderers) renderer->OwnMaterial().Set("_Color", *_tint);
}

void FixedAspectRatio::SetAspectRatio(float width, float height) {
    _ratio = width / height;
    Fit();
}
void FixedAspectRatio::OnFrame() {
    // Fits again only when the screen size changes, and not before a ratio is set, as Fit divides
    // by it.
    if (_ratio > 0 && _screen != Screen::Now().Size()) Fit();
}
void FixedAspectRatio::Fit() {
    _screen = Screen::Now().Size();
    // Compares the screen's shape with the wanted one. For a ratio of 2, a screen of 1000 by 1000
    // gives 0.5: full width, half the height, starting at 0.25. One of 2000 by 500 gives 2: full
    // height, half the width, starting at 0.25.
    float r = float(_screen.x) / float(_screen.y) / _ratio;
    auto camera = Object().FindBelow<Camera>(Also::Inactive);
    camera->view = r < 1 ? Rect{0, (1 - r) / 2, 1, r} : Rect{(1 - 1 / r) / 2, 0, 1 / r, 1};
}

}

namespace Kelvex::Games::BoatRace {

REGISTER_TYPE(ItemSpiller)

void ItemSpiller::Spill(int amount) {
    for (int i = 0; i < amount; ++i) {
        auto& item = Copy(_toSpill, Object().Position() + _offset, _toSpill->Object().Rotation());
        item.SetVelocity(Vec3(0, _verticalSpeed, 0) + Object().Forward() * _horizontalSpeed +
                         Random::InsideUnitSphere() * _randomness);
        // The timer is handed the copy rather than the spiller, so each copy has its own delay.
        Animate::Call(item, _destructionDelay, {&item, [object = Ref(item.Object())] { Destroy(object); }});
    }
}

}

namespace Kelvex::Games::CakeStack3D {

REGISTER_TYPE(SpriteAnimation)

void SpriteAnimation::OnCreated() {
    _renderer = Object().Find<SpriteRenderer>();
    _renderer->SetOn(false);
}

void SpriteAnimation::Play(Colour tint) {
    _renderer->colour = tint;
    _currentFrame = 0;
    if (!_frames.empty()) _renderer->sprite = _frames[0];
    _lastFrameTime = Time::RealSeconds();
    _renderer->SetOn(true);
    // A plain Play stays on the spot, even if the one before followed something.
    _followTarget = nullptr;
}
void SpriteAnimation::PlayAndFollow(Colour tint, SceneObject& target, float followSpeed) {
    Play(tint);
    // Has to come after Play, which clears the target.
    _followTarget = target, _followSpeed = followSpeed;
}
void SpriteAnimation::PlayAndFollowFrom(Vec3 start, Colour tint, SceneObject& target, float followSpeed) {
    // Keeps its own z at the start; following then moves it on all three axes.
    Object().SetPosition({start.x, start.y, Object().Position().z});
    PlayAndFollow(tint, target, followSpeed);
}

void SpriteAnimation::OnFrame() {
    if (!_frames.empty() && Time::RealSeconds() - _lastFrameTime > _frameDuration) {
        _lastFrameTime = Time::RealSeconds();
        // After the last frame it wraps to the first, and either hides or goes on as a loop.
        if (++_currentFrame == int(_frames.size())) {
            _currentFrame = 0;
            _renderer->SetOn(!_hideWhenDone);
        }
        _renderer->sprite = _frames[std::size_t(_currentFrame)];
    }
    if (_followTarget)
        Object().SetPosition(MoveTowards(Object().Position(), _followTarget->Position(), _followSpeed * Time::Step()));
}

}
