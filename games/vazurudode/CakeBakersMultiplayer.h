#pragma once
#include "avatars/portraits/AvatarThumbnailsRig.h"
#include "engine/drawing/Renderer.h"
#include "engine/ui/Text.h"
#include "framework/together/MultiplayerGame.h"

namespace Kelvex::Games::VazuRudode {
using namespace Engine;

class CakeBakersBot;
class CakeBakersGame;

/// Hangs the faces of those who bake along on the kitchen's wall, and brings in the computer where a child is alone.
class CakeBakersMultiplayer : public Multiplayer::MultiplayerGame {
public:
    void AddPlayer(const Participant& who) override { UpdatePlayer(who); }
    void UpdatePlayer(const Participant& who) override;
    void AddBot(int place) override;
    /// Who leaves during the match keeps the place on the wall.
    void RemovePlayer(const Participant& who) override;
    void StartMatch() override;
    void FinishGame();

    void OnStarted() override;

private:
    void SetPortrait(int index, const std::optional<Avatar3D::AvatarModel>& model, int userId);

    bool _isBotEnabled = true;
    Ref<CakeBakersGame> _cakeShopGame;
    // By place
    std::vector<Ref<Text>> playerNames;
    std::vector<Ref<SpriteRenderer>> portraits;
    /// Hidden while nobody has the place.
    std::vector<Ref<SceneObject>> frames;
    Ref<CakeBakersBot> _cakeShopBot;

    Ref<Avatar3D::AvatarThumbnailsRig> thumbnailsRig;
    DESCRIBE(CakeBakersMultiplayer, (MultiplayerGame), _isBotEnabled, _cakeShopGame, playerNames, portraits, frames, _cakeShopBot, FinishGame)
};

}
