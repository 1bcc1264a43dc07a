#pragma once
#include "engine/network/NetworkView.h"
#include "games/dressup/DressUpReferencer.h"
#include "games/dressup/players/DressUpPlayer.h"

namespace Kelvex::Games::DressUp {

class DressUpClothesUI;

/// Puts things on avatars, here and on all other devices. Beside it stands a NetworkView.
class DressUpClothesApplier : public Component {
public:
    /// Category, score, player, number of the theme, and whether to make something of it.
    Event<AvatarItemCategory, int, int, int, bool> UpdateScore;

    void ApplyClothingItem(const std::string& itemName, const std::string& categoryName, int scoreAmount, int playerIndex,
                           const std::string& hexCodeColour1, const std::string& hexCodeColour2);
    /// From any player, for any player. What a known thing is worth is known here.
    void ApplyClothingItemRPC(const std::string& itemName, const std::string& categoryName, int scoreAmount, int playerIndex, int themeNumber,
                              const std::string& hexCodeColour1, const std::string& hexCodeColour2);
    /// What everybody wears to begin with.
    void DefaultClothes();

    /// 0 for what has no points there.
    static int ScoreOf(const Avatar3D::AvatarItemAsset& item, DressUpGameCategory theme);

    void OnStarted() override;

private:
    Ref<DressUpReferencer> dressUpReferencer;
    Ref<DressUpClothesUI> dressUpClothesUI;
    std::vector<std::string> defaultItemAssets;
    DESCRIBE(DressUpClothesApplier, (Component), dressUpReferencer, dressUpClothesUI, defaultItemAssets)
    REMOTE_CALLS(DressUpClothesApplier, ApplyClothingItemRPC)
};

}
