/*
 * Fills the cards, tiles and rows that show received gifts. A card takes one sender with their
 * gifts, groups these by item code and copies a tile for each different item, looked up in the
 * garden's catalogue. The sender's portrait comes later: first the avatar is asked for, then the
 * portrait rig draws it, and only then is the image switched on.
 */
#include "world/gifts/GiftsFromSender.h"

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "core/language/ScriptLocalization.h"
#include "engine/random/Random.h"
#include "online/api/WebAPI.h"
#include "world/garden/GardenSingleton.h"

namespace Kelvex::Gifting {

using Avatar3D::AvatarModel;
using Avatar3D::AvatarModelAndVersion;

namespace {

/// Cards and tiles lie a little aslant, as if they had been put down by hand.
void Tilt(const Ref<SceneObject>& what) {
    // Zero is not among the angles, so nothing lies quite straight.
    constexpr float angles[] = {-2, -1.5f, -1, 1, 1.5f, 2};
    if (what) what->SetLocalEuler({0, 0, angles[Random::Int(0, int(std::size(angles)))]});
}

// The text is set in any case; for a single thing only what surrounds it is hidden.
void ShowAmount(Text& text, SceneObject& around, const std::string& shown, int amount) {
    text.SetText(shown);
    around.SetActive(amount > 1);
}

}

// A name that comes without an id, or with a negative one, is not shown.
std::string GiftSenderData::DisplayName() const { return IsSomebody() ? name : ScriptLocalization::Common::NullSenderName(); }

// Searches the groups one by one, which keeps the order of first appearance. Codes B, A, B with
// ids 1, 2, 3 give B with 1 and 3, then A with 2.
std::vector<std::pair<std::string, std::vector<int>>> ByItem(const std::vector<Achievements::UserGift>& gifts) {
    std::vector<std::pair<std::string, std::vector<int>>> groups;
    for (auto& gift : gifts) {
        auto same = std::ranges::find(groups, gift.item_code, [](auto& group) -> auto& { return group.first; });
        if (same == groups.end()) groups.push_back({gift.item_code, {gift.id}});
        else same->second.push_back(gift.id);
    }
    return groups;
}

void GiftListEntry::SetUp(const std::string& displayName, const AssetRef<Sprite>& icon, int amount) {
    ShowAmount(*amountText, *amountTextParent, std::to_string(amount) + "x", amount);
    iconImage->SetSprite(icon);
    itemNameText->SetText(displayName);
}

void SingleGiftFromSender::SetUp(const WorldItem& asset, int amount) {
    thumbnailImage->SetSprite(asset ? asset->icon : mysteryItemIcon);
    ShowAmount(*amountText, *amountTextParent, std::to_string(amount), amount);
    Tilt(rotationRandomisationTransform);
}

void GiftsFromSender::SetUp(const GiftSenderData& sender, Colour colour, const std::vector<Achievements::UserGift>& gifts,
                            const Ref<Avatar3D::AvatarThumbnailsRig>& rig) {
    senderNameText->SetText(sender.DisplayName());
    nameBackgroundImage->SetColour(colour);
    // A fifth darker than the name's background, and a fifth of the way nearer to opaque: alpha
    // 0.5 becomes 0.6.
    entryBackgroundImage->SetColour({colour.r * 0.8f, colour.g * 0.8f, colour.b * 0.8f, colour.a + (1 - colour.a) * 0.2f});
    thumbnailsRig = rig;
    if (sender.id) {
        // Copied for the callbacks, which run after the sender may be gone. A failed request still
        // leads to a portrait, made from the id alone.
        int id = *sender.id;
        ::Synchronisation::WebAPI::Get3DAvatar(
            id, {this, [this, id](const AvatarModelAndVersion& answer) { ShowPortrait(id, answer.avatar_data); }},
            {this, [this, id](int, const std::string&, const std::string&) { ShowPortrait(id, {}); }});
    } else {
        avatarImage->SetSprite(nullSenderPortrait);
        avatarImage->SetOn(true);
    }
    Tilt(rotationRandomisationTransform);
    auto& tiles = content->Object();
    for (int i = 0; i < tiles.ChildCount(); ++i) Destroy(tiles.Child(i));
    auto& catalogue = *Games::Garden::GardenSingleton::Instance()->itemsCollection;
    auto items = ByItem(gifts);
    // As many rows as columns: whoever gave much has smaller tiles, and all are on the card.
    int columns = std::max(content->columns, int(std::ceil(std::sqrt(double(items.size())))));
    // Must come before the new column count is stored, or the ratio would be 1. With 3 columns set
    // and 10 different items there are 4 columns, and the tiles shrink to three quarters.
    tiles.SetLocalScale(float(content->columns) / float(columns));
    content->columns = columns;
    for (auto& [code, ids] : items) Copy(entryTemplate, &tiles).SetUp(catalogue.GetItem(code), int(ids.size()));
}

void GiftsFromSender::ShowPortrait(int senderId, const std::optional<AvatarModel>& model) {
    auto loader = Avatar3D::AvatarAssetBundleLoader::Instance();
    if (!loader || !thumbnailsRig) return;
    loader->OnCollectionLoaded({this, [this, senderId, model](const Avatar3D::AvatarItemsCollection&) {
        // Who has none looks like the preset for their id, on every device.
        thumbnailsRig->GetPortrait(model, senderId, {this, [this](const AssetRef<Sprite>& portrait) {
                                       // The portrait arrives later, when the image may no longer
                                       // exist.
                                       if (!avatarImage) return;
                                       avatarImage->SetSprite(portrait);
                                       avatarImage->SetOn(true);
                                   }}, this);
    }});
}

REGISTER_TYPE(GiftListEntry)
REGISTER_TYPE(SingleGiftFromSender)
REGISTER_TYPE(GiftsFromSender)

}
