#pragma once
#include "avatars/look/PlacedAvatar.h"
#include "engine/animation/Net.h"
#include "engine/drawing/Marks.h"
#include "framework/game/Game.h"
#include "framework/game/TimeLimit.h"
#include "framework/kit/hex/HexGridBuilder.h"
#include "framework/kit/input/FirstPersonControls.h"
#include "framework/kit/input/LeftOrRightInputHandler.h"
#include "framework/kit/objects/Harvest.h"
#include "framework/kit/objects/Objects.h"
#include "framework/kit/objects/VerticalParallax.h"
#include "framework/kit/path/DollyController.h"
#include "framework/kit/tweaks/GameConfigPanel.h"

/// What the showroom adds to the kit, so that it can be looked at without a game.
namespace Kelvex::GamesFramework::Samples {
using namespace Engine;

/// Lays the board that stands on its object, there and not in the middle of the world.
class SampleBoard : public Component {
public:
    void OnStarted() override;
    DESCRIBE(SampleBoard, (Component))
};

/// Rides round and round and collects what lies on the way; it comes back a little later.
class SampleRide : public Component {
public:
    using Needs = Companions<Stage::DollyController, Games::Common::Harvester>;
    void OnStarted() override;
    /// From the next round on.
    void SetSecondsARound(float seconds) { secondsARound = seconds; }
    float SecondsARound() const { return secondsARound; }

private:
    void Begin();
    void Lay(Vec3 place);

    float radius = 2, secondsARound = 12;
    Ref<Games::Common::HarvestableObject> prize;
    int prizes = 6;
    Vec3 _middle{0};
    DESCRIBE(SampleRide, (Component), radius, secondsARound, prize, prizes)
};

/// Lets the tweak panel change the ride.
class SampleTweaks : public GameConfigManager::GameConfigApplier {
public:
    void OnValueChanged(const std::string& elementId, const std::string& value) override;
    void OnDataNotFound(GameConfigManager::GameConfigElementBase& element, const std::string& elementId) override;

private:
    Ref<SampleRide> ride;
    DESCRIBE(SampleTweaks, (GameConfigApplier), ride)
};

/// Walks as the pad on the screen says.
class SampleWalker : public Component {
public:
    using Needs = Companions<Avatar3D::PlacedAvatar>;
    void OnFrame() override;

private:
    Ref<::Games::ShadowMaze::Controllers::FirstPersonTankInput> pad;
    /// In metres and degrees a second.
    float speed = 1.5f, turning = 100;
    DESCRIBE(SampleWalker, (Component), pad, speed, turning)
};

/// Falls through a net from time to time, and leaves a splash on all that it hits.
class SampleBall : public Component, public IContactBegin {
public:
    using Needs = Companions<RigidBody, SpringCollider>;
    void OnStarted() override;
    void OnContactBegin(Contact& contact) override;

private:
    void Fall();

    Ref<Net> net;
    Ref<Marks> paint;
    AssetRef<Sprite> splash;
    std::vector<Colour> colours;
    float every = 3;
    Vec3 _start{0};
    DESCRIBE(SampleBall, (Component), net, paint, splash, colours, every)
};

/// One player's turn after the other: things take its colour, sweets fly, and a flash goes to somebody.
class SampleTurns : public Component {
public:
    void OnStarted() override { Next(); }

private:
    void Next();

    Ref<Games::Common::PlayerColouriser> colours;
    Ref<Games::BoatRace::ItemSpiller> spiller;
    Ref<Games::CakeStack3D::SpriteAnimation> flash;
    Ref<SceneObject> flashesTo;
    int _player = 0;
    DESCRIBE(SampleTurns, (Component), colours, spiller, flash, flashesTo)
};

/// Climbs to the top and begins anew, and goes to the left and right on the way. The picture keeps its shape.
class SampleClimber : public Games::Common::LeftOrRightInputHandler {
public:
    void OnStarted() override;
    void OnFrame() override;

private:
    void TurnLeft() override { _way = -1; }
    void TurnRight() override { _way = 1; }
    void StopTurning() override { _way = 0; }

    Ref<SceneObject> balloon;
    Ref<Games::VerticalParallaxBackgroundManager> background;
    Ref<Games::Common::FixedAspectRatio> frame;
    float top = 40, speed = 3;
    float _way = 0;
    DESCRIBE(SampleClimber, (LeftOrRightInputHandler), balloon, background, frame, top, speed)
};

/// The smallest possible game: each right answer opens a flower, and the last one ends it.
class PracticeGame : public Games::Common::Game {
public:
    void OnCreated() override;
    void StartGame() override;
    void CorrectAnswerLockoutEnded(const Games::Common::Answer& answer) override;

protected:
    /// How many flowers there are now.
    virtual void OnGrown(int) {}

    /// Its children open one after the other.
    Ref<SceneObject> flowers;

private:
    void Finish();

    /// A limit, when it is above 0.
    float seconds = 0;
    int _open = 0;
    DESCRIBE(PracticeGame, (Game), flowers, seconds)
};

}
