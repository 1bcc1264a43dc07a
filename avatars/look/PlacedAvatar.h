#pragma once
#include "avatars/look/AvatarVisualiser.h"

namespace Kelvex::Avatar3D {

/// How an avatar goes about. Who sits needs a seat of the scene's, .16 high.
enum class AvatarPose { Stand, Walk, Run, Sit };
DESCRIBE_ENUM(AvatarPose, Stand, Walk, Run, Sit)

/// What it does meanwhile, until it is told otherwise.
enum class AvatarMood { Calm, Cheer, Clap, Wave, Reach, Sad };
DESCRIBE_ENUM(AvatarMood, Calm, Cheer, Clap, Wave, Reach, Sad)

/// Puts a dressed avatar where its object is: the player's own, one of the presets, or whoever a game says.
///
///     - {name: Me, at: [0, 0, 2], PlacedAvatar: {own: true, pose: Run}}
///     - {name: Extra, at: [1, 0, 2], PlacedAvatar: {seed: 3, pose: Sit}}
///     - {name: Dancer, at: [2, 0, 2], PlacedAvatar: {machine: Dances}}     # nobody yet
///
///     void DanceGame::AddPlayer(int userId, int place) {
///         _dancers[place]->onPlaced.Add({this, [this, place] { Welcome(place); }});
///         _dancers[place]->Show(userId);
///     }
///     void DanceGame::AddBot(int place) { _dancers[place]->Show(-place); }
///     void DanceGame::RemovePlayer(int place) { _dancers[place]->RemoveAvatar(); }
///
/// Whoever has a wheelchair stands, walks and runs in it. Pose and mood may change at any time.
class PlacedAvatar : public Engine::Component {
public:
    bool own = false;
    /// Which preset; the same number is the same child everywhere.
    std::optional<int> seed;
    AvatarPose pose = AvatarPose::Stand;
    AvatarMood mood = AvatarMood::Calm;
    /// A game's own moves, in place of the common ones that follow pose and mood; and those for who has a wheelchair,
    /// where they are others.
    Engine::AssetRef<Engine::StateMachine> machine, wheelchairMachine;
    /// Once it can be seen, which may take as long as its player's model is on its way. Also when there are no clothes
    /// to be had: then there is no avatar, and the game goes on without.
    Engine::Event<> onPlaced;

    /// A learner takes the place of whoever is here; for 0 and below a computer opponent. Who has no avatar yet, or
    /// whose avatar doesn't come, is one of the presets, always the same.
    void Show(int userId);
    void Show(const AvatarModel& model);
    /// Nobody is here any more, nor comes who was on the way.
    void RemoveAvatar();

    /// None before it is placed.
    Engine::Ref<AvatarVisualiser> Avatar() const { return _avatar; }
    /// As its player made it, wherever it sits now.
    const AvatarModel& Model() const { return _model; }

    void OnStarted() override;
    void OnFrame() override;

private:
    void Place(const AvatarModel& model);
    void PlacePreset(int number);
    void Build(const AvatarItemsCollection& catalogue);
    void Dress();
    void TurnWheels();

    AvatarModel _model;
    Engine::Ref<AvatarVisualiser> _avatar;
    /// Counts who came and went: what is on its way for somebody else is no longer wanted.
    int _visit = 0;
    bool _seated = false;
    DESCRIBE(PlacedAvatar, (Engine::Component), own, seed, pose, mood, machine, wheelchairMachine, onPlaced)
};

}
