#pragma once
#include "avatars/portraits/AvatarThumbnailsRig.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Text.h"
#include "online/records/AchievementRecords.h"
#include "world/items/ItemsCollection.h"

namespace Kelvex::Gifting {
using namespace Engine;
using WorldItem = AssetRef<Games::Garden::InventoryItemAsset>;

/// Who sent some gifts. Two entries of the same sender stay two.
struct GiftSenderData {
    std::optional<int> id;
    std::string name;
    bool IsSomebody() const { return id && *id >= 0; }
    /// Somebody kind, when it is nobody in particular.
    std::string DisplayName() const;
};

/// The different things among some gifts, in the order in which they first come, with the gifts of each.
std::vector<std::pair<std::string, std::vector<int>>> ByItem(const std::vector<Achievements::UserGift>& gifts);

/// A row of the plain list: what it is, and how many.
class GiftListEntry : public Component {
public:
    void SetUp(const std::string& displayName, const AssetRef<Sprite>& icon, int amount);

private:
    Ref<Text> itemNameText, amountText;
    Ref<SceneObject> amountTextParent;
    Ref<Image> iconImage;
    DESCRIBE(GiftListEntry, (Component), itemNameText, amountText, amountTextParent, iconImage)
};

/// A thing on a friend's card.
class SingleGiftFromSender : public Component {
public:
    /// None for a thing that this app does not know yet.
    void SetUp(const WorldItem& asset, int amount);

private:
    Ref<SceneObject> rotationRandomisationTransform, amountTextParent;
    Ref<Image> thumbnailImage;
    AssetRef<Sprite> mysteryItemIcon;
    Ref<Text> amountText;
    DESCRIBE(SingleGiftFromSender, (Component), rotationRandomisationTransform, amountTextParent, thumbnailImage,
             mysteryItemIcon, amountText)
};

/// A friend's card, with all that they gave.
class GiftsFromSender : public Component {
public:
    void SetUp(const GiftSenderData& sender, Colour colour, const std::vector<Achievements::UserGift>& gifts,
               const Ref<Avatar3D::AvatarThumbnailsRig>& thumbnailsRig);

private:
    void ShowPortrait(int senderId, const std::optional<Avatar3D::AvatarModel>& model);

    Ref<GridGroup> content;
    Ref<SceneObject> rotationRandomisationTransform;
    Ref<SingleGiftFromSender> entryTemplate;
    Ref<Text> senderNameText;
    Ref<Image> avatarImage;
    Ref<Graphic> nameBackgroundImage, entryBackgroundImage;
    AssetRef<Sprite> nullSenderPortrait;
    Ref<Avatar3D::AvatarThumbnailsRig> thumbnailsRig;
    DESCRIBE(GiftsFromSender, (Component), content, rotationRandomisationTransform, entryTemplate, senderNameText, avatarImage,
             nameBackgroundImage, entryBackgroundImage, nullSenderPortrait)
};

}
