/*
 * Keeps a cook's score and labels apart from the avatar, which may come later. Until it is there,
 * smiles and frowns are dropped, while the score is stored and shown.
 */
#include "games/chef/players/ChefPlayer.h"

#include "engine/log/Log.h"

namespace Kelvex::Games::Chef {

REGISTER_TYPE(ChefPlayer)

void ChefPlayer::Show(int userId, Colour colour) {
    _plate->ringColour = colour;
    // Added before Show, so that the call is not missed even if the avatar is placed at once.
    _avatar->onPlaced.Add({this, &ChefPlayer::OnPlaced});
    _avatar->Show(userId);
}

void ChefPlayer::OnPlaced() {
    if (!_avatar->Avatar()) return Log::Error("[ChefGame] AvatarAssetBundleLoader.Collection is null.");
    // Nobody sees them behind the counter, and drawing four pairs of shoes takes its time.
    for (auto hidden : {Avatar3D::AvatarItemCategory::Bottoms, Avatar3D::AvatarItemCategory::Feet}) {
        auto* item = _avatar->Avatar()->AvatarItemReferences().Find(hidden);
        // An avatar may lack such an item or its instance, and then there is nothing to hide.
        if (item && item->instance) item->instance->SetActive(false);
    }
}

void ChefPlayer::SetScore(int score) {
    _score = score;
    _scoreLabel->SetText(std::to_string(score));
}

void ChefPlayer::Trigger(const std::string& name) {
    if (auto avatar = _avatar->Avatar()) avatar->SetTrigger(name);
}

}
