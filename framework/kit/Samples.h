#pragma once
#include "framework/game/Game.h"
#include "framework/kit/hex/HexGridBuilder.h"
#include "framework/kit/objects/Harvest.h"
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

/// The smallest possible game: each right answer opens a flower, and the last one ends it.
class PracticeGame : public Games::Common::Game {
public:
    void OnCreated() override;
    void StartGame() override { _gameLifecycle->AskQuestion(); }
    void CorrectAnswerLockoutEnded(const Games::Common::Answer& answer) override;

protected:
    /// How many flowers there are now.
    virtual void OnGrown(int) {}

    /// Its children open one after the other.
    Ref<SceneObject> flowers;

private:
    int _open = 0;
    DESCRIBE(PracticeGame, (Game), flowers)
};

}
