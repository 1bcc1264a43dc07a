#pragma once
#include "avatars/look/AvatarVisualiser.h"

namespace Kelvex::Avatar3D {

/// How an avatar goes about. Who sits needs a seat of the scene's, .16 high.
enum class AvatarPose { Stand, Walk, Run, Sit };
DESCRIBE_ENUM(AvatarPose, Stand, Walk, Run, Sit)

/// What it does meanwhile, until it is told otherwise.
enum class AvatarMood { Calm, Cheer, Clap, Wave, Reach, Sad };
DESCRIBE_ENUM(AvatarMood, Calm, Cheer, Clap, Wave, Reach, Sad)

/// Puts a dressed avatar where its object is: the player's own, or one of the presets for a computer player.
///
///     - {name: Me, at: [0, 0, 2], PlacedAvatar: {own: true, pose: Run}}
///     - {name: Rival, at: [1, 0, 2], PlacedAvatar: {seed: 3, pose: Sit}}
///
/// Whoever has a wheelchair stands, walks and runs in it. Pose and mood may change at any time.
class PlacedAvatar : public Engine::Component {
public:
    bool own = false;
    /// Which preset; the same number is the same child everywhere.
    int seed = 0;
    AvatarPose pose = AvatarPose::Stand;
    AvatarMood mood = AvatarMood::Calm;
    /// Once it can be seen, which may take as long as its player's model is on its way.
    Engine::Event<> onPlaced;

    /// None before it is placed.
    Engine::Ref<AvatarVisualiser> Avatar() const { return _avatar; }

    void OnStarted() override;
    void OnFrame() override;

private:
    void Place(const std::optional<AvatarModel>& model);
    void Dress();
    void TurnWheels();

    AvatarModel _model;
    Engine::Ref<AvatarVisualiser> _avatar;
    bool _known = false, _seated = false;
    DESCRIBE(PlacedAvatar, (Engine::Component), own, seed, pose, mood, onPlaced)
};

}
