#pragma once
#include "framework/game/Kit.h"
#include "framework/kit/objects/CastleChicken.h"
#include "games/boatrace/boat/BoatSteering.h"
#include "games/boatrace/course/PlayerTrigger.h"

/// What makes the course livelier. None of it counts.
namespace Kelvex::Games::BoatRace {

/// Praises the child for what it has caught, with a shake.
class ComboManager : public Component {
public:
    void PlayClusterEffect();

private:
    Ref<ObjectShaker> shaker;
    Ref<ComboNotice> comboNotice;
    std::vector<LocalisedText> clusterMessages;
    DESCRIBE(ComboManager, (Component), shaker, comboNotice, clusterMessages, PlayClusterEffect)
};

/// A place where that happens, once.
class ShakeOnEnter : public PlayerTrigger {
    void OnPlayerEntered() override;
    DESCRIBE(ShakeOnEnter, (PlayerTrigger))
};

/// A hand slides from side to side while the boat races, until the child has steered for the first time.
class SteeringHint : public Component {
public:
    void OnFrame() override;

private:
    Ref<BoatSteering> boatSteering;
    Ref<SceneObject> hand;
    Vec2 _pointer{0};
    /// In seconds.
    float _steered = 0;
    DESCRIBE(SteeringHint, (Component), boatSteering, hand)
};

/// A light that goes on and off.
class Flasher : public Component {
public:
    void OnStarted() override { _start = Time::Seconds(); }
    void OnFrame() override;

private:
    /// In seconds; and the part of it that the light is on.
    float period = 1, proportionOn = 0.5f;
    Ref<Renderer> renderer;
    double _start = 0;
    DESCRIBE(Flasher, (Component), period, proportionOn, renderer)
};

/// Lets chickens out, which fly off in all directions.
class ChickenFreer : public Component {
public:
    void ReleaseThem();

private:
    std::vector<Ref<Common::CastleChicken>> forFreedom;
    DESCRIBE(ChickenFreer, (Component), forFreedom, ReleaseThem)
};

/// On what a thing called "Car" may get stuck at: the first time it bumps into one of them, it is pushed on.
class IntersectionCollisionFix : public Component, public IContactBegin {
public:
    void OnStarted() override;
    void OnContactBegin(Contact& contact) override;

private:
    /// For one step of the physics.
    Vec3 force{0};
    DESCRIBE(IntersectionCollisionFix, (Component), force)
};

}
