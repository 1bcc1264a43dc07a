/*
 * Dresses avatars and scores what they put on. A change chosen on this device goes out to the
 * others and runs here through the same ApplyClothingItemRPC, so that each device works out score,
 * clothes and reaction by itself. UpdateScore passes the points on.
 */
#include "games/dressup/clothes/DressUpClothesApplier.h"

#include "avatars/editor/AvatarConfigurator.h"
#include "engine/log/Log.h"
#include "games/dressup/clothes/DressUpClothesUI.h"
#include "games/dressup/show/DressUpAudio.h"

namespace Kelvex::Games::DressUp {

REGISTER_TYPE(DressUpClothesApplier)

void DressUpClothesApplier::OnStarted() {
    dressUpClothesUI->ChangeClothes.Add({this, &DressUpClothesApplier::ApplyClothingItem});
    dressUpClothesUI->DefaultClothes.Add({this, &DressUpClothesApplier::DefaultClothes});
}

int DressUpClothesApplier::ScoreOf(const Avatar3D::AvatarItemAsset& item, DressUpGameCategory theme) {
    auto* score = item.themeScoreDict.Find(theme);
    return score ? *score : 0;
}

void DressUpClothesApplier::ApplyClothingItem(const std::string& itemName, const std::string& categoryName, int scoreAmount, int playerIndex,
                                              const std::string& hexCodeColour1, const std::string& hexCodeColour2) {
    // The theme's number travels along, so that receivers score by the sender's theme even if
    // their own has moved on.
    int themeNumber = dressUpReferencer->GetDressUpSettingsSO().ThemeNumber();
    Object().Find<Network::NetworkView>()->CallAndKeep(
        Network::To::Others, "ApplyClothingItemRPC",
        {itemName, categoryName, scoreAmount, playerIndex, themeNumber, hexCodeColour1, hexCodeColour2});
    // To::Others leaves this device out, so the change is made here directly.
    ApplyClothingItemRPC(itemName, categoryName, scoreAmount, playerIndex, themeNumber, hexCodeColour1, hexCodeColour2);
}

void DressUpClothesApplier::ApplyClothingItemRPC(const std::string& itemName, const std::string& categoryName, int scoreAmount, int playerIndex,
                                                 int themeNumber, const std::string& hexCodeColour1, const std::string& hexCodeColour2) {
    auto& characters = dressUpReferencer->GetCharacters();
    auto player = characters.find(playerIndex);
    if (player == characters.end()) return Log::Error("Does not contain PlayerIndex " + std::to_string(playerIndex));
    auto theme = dressUpReferencer->GetDressUpSettingsSO().ThemeOf(themeNumber);
    // A number outside the match's themes changes nothing.
    if (!theme) return;
    auto catalogue = DressUpReferencer::GetAvatarItemCollection();
    auto item = catalogue ? catalogue->GetItem(itemName) : nullptr;
    // A known item's own category goes before the name that was sent.
    auto category = item ? item->category : Avatar3D::CategoryNamed(categoryName);
    auto& counting = DressUpPlayer::ItemCategories();
    if (!category || std::ranges::find(counting, *category) == counting.end()) return;
    // The sent score counts only for an item unknown here, and is held to 0 to 10: 14 becomes 10.
    int score = item ? ScoreOf(*item, *theme) : std::clamp(scoreAmount, 0, 10);
    // Comes before the check for the item, so points count even when there is nothing here to put
    // on.
    UpdateScore(*category, score, playerIndex, themeNumber, true);
    if (item) {
        player->second->Wear(item, hexCodeColour1, hexCodeColour2);
        DressUpAudio::Play("ClothesChanging");
    }
    // 3 is still Bad, 7 still Good, 8 is Best; 0 brings no reaction.
    if (score > 0) player->second->AnimatorTriggerResponse(score <= 3 ? "Bad" : score <= 7 ? "Good" : "Best");
}

void DressUpClothesApplier::DefaultClothes() {
    auto catalogue = DressUpReferencer::GetAvatarItemCollection();
    for (auto& [index, player] : dressUpReferencer->GetCharacters()) {
        // Old things come off first; without a catalogue nothing is put on in their place.
        player->Undress();
        if (!catalogue) continue;
        for (auto& item : catalogue->GetItems(defaultItemAssets))
            player->Wear(item, Avatar3D::AvatarConfigurator::DefaultColourHex, Avatar3D::AvatarConfigurator::DefaultColourHex);
    }
}

}
