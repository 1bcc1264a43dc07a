#pragma once
#include "engine/camera/Camera.h"
#include "engine/describe/Type.h"
#include "engine/drawing/Renderer.h"
#include "engine/events/Event.h"
#include "engine/maths/Curve.h"
#include "engine/physics/Body.h"
#include "framework/together/PlayerColours.h"

/// Small behaviours for the things of a game.
namespace Kelvex::Games::Common {
using namespace Engine;

/// Turns its object about its own axes.
class ObjectRotator : public Component {
public:
    void StartRotating() { _rotating = true; }
    void StartRotating(Vec3 degreesPerSecond) { _degreesPerSecond = degreesPerSecond, _rotating = true; }
    void StopRotating() { _rotating = false; }
    void OnCreated() override { _rotating = true; }
    void OnFrame() override;

private:
    Vec3 _degreesPerSecond{0};
    bool _rotating = true;
    DESCRIBE(ObjectRotator, (Component), _degreesPerSecond, StopRotating)
};

/// Lets its object pop up and away again. It begins hidden.
class ObjectScaler : public Component {
public:
    enum class IndicatorState { Dead, EasingIn, Alive, EasingOut };

    Event<> FinishedAppearing;
    void Appear();
    void Disappear();
    IndicatorState State() const { return _state; }

    void OnCreated() override;
    void OnFrame() override;

private:
    void Begin(IndicatorState state);
    /// Whether the change is over; else it shows how far it is.
    bool GoOn(const Curve& curve, float duration);

    Curve _easeInCurve{{{0, 0}, {1, 1}}}, _easeOutCurve{{{0, 1}, {1, 0}}};
    float _easeInDuration = 0.3f, _easeOutDuration = 0.3f;
    bool _destroyOnEaseOut = false;
    /// The axes that follow the curve.
    bool _easeX = true, _easeY = true, _easeZ = true;
    Vec3 _baseScale{1};
    IndicatorState _state = IndicatorState::Dead;
    float _easeProgress = 0;
    DESCRIBE(ObjectScaler, (Component), _easeInCurve, _easeInDuration, _easeOutCurve, _easeOutDuration, _destroyOnEaseOut,
             _easeX, _easeY, _easeZ, FinishedAppearing, Appear, Disappear)
};

/// Gives things the colour of a player.
class PlayerColouriser : public Component {
public:
    void Colourise(int playerIndex);
    /// The colour given last.
    void Colourise(const std::vector<Ref<Renderer>>& renderers) const;

private:
    std::vector<Ref<Renderer>> TintableMeshes;
    /// Of the players 0 to 3.
    std::vector<Colour> PlayerColours = Kelvex::Games::PlayerColours();
    std::optional<Colour> _tint;
    DESCRIBE(PlayerColouriser, (Component), TintableMeshes, PlayerColours)
};

/// Shows a picture of one shape on every screen, however it is held, with bars beside it.
class FixedAspectRatio : public Component {
public:
    void SetAspectRatio(float width, float height);
    void OnFrame() override;

private:
    void Fit();

    /// None before it is set.
    float _ratio = 0;
    Int2 _screen{0};
    DESCRIBE(FixedAspectRatio, (Component), SetAspectRatio)
};

}

namespace Kelvex::Games::BoatRace {
using namespace Engine;

/// Throws things into the air, which are gone after a while.
class ItemSpiller : public Component {
public:
    void Spill(int amount);

private:
    Ref<RigidBody> _toSpill;
    float _verticalSpeed = 4, _horizontalSpeed = 2, _randomness = 0.3f;
    Vec3 _offset{0, 1, 0};
    float _destructionDelay = 3;
    DESCRIBE(ItemSpiller, (Component), _toSpill, _verticalSpeed, _horizontalSpeed, _randomness, _offset, _destructionDelay, Spill)
};

}

namespace Kelvex::Games::CakeStack3D {
using namespace Engine;

/// Shows pictures one after the other, on the spot or after a thing that moves. It takes no notice of pauses.
class SpriteAnimation : public Component {
public:
    using Needs = Companions<SpriteRenderer>;
    void Play(Colour tint);
    void PlayAndFollow(Colour tint, SceneObject& target, float followSpeed);
    void PlayAndFollowFrom(Vec3 start, Colour tint, SceneObject& target, float followSpeed);

    void OnCreated() override;
    void OnFrame() override;

private:
    std::vector<AssetRef<Sprite>> _frames;
    float _frameDuration = 0.05f;
    bool _hideWhenDone = true;
    Ref<SpriteRenderer> _renderer;
    double _lastFrameTime = 0;
    int _currentFrame = 0;
    Ref<SceneObject> _followTarget;
    float _followSpeed = 0;
    DESCRIBE(SpriteAnimation, (Component), _frames, _frameDuration, _hideWhenDone)
};

}
