#pragma once
#include "avatars/catalogue/AvatarItemsCollection.h"
#include "avatars/editor/AvatarGenericButton.h"
#include "avatars/portraits/AvatarThumbnailsRig.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace Kelvex::Avatar3D {

enum class AvatarEditorMode;

/// A cell of the editor's grid: something to wear, or one of three plain buttons.
class AvatarItemButton : public Engine::Component {
public:
    void SetAvatarItem(const AvatarItemModelAndAsset& entry);
    void SetHighlighted(bool on);
    void RequestThumbnailUpdate();
    /// The item's picture without anybody who wears it.
    void ApplyIsolatedThumbnail();
    const std::optional<AvatarItemModelAndAsset>& Item() const { return _item; }

    void OnCreated() override;

private:
    void SetPriceDisplay(const AvatarItemModelAndAsset& item, AvatarEditorMode mode);
    void Press();
    /// Shows a picture that was asked for, unless the cell has been given another item by then.
    AvatarThumbnailsRig::OnPicture Picture();
    void SetThumbnail(Engine::AssetRef<Engine::Sprite> sprite);

    Engine::Ref<Engine::Image> image;
    Engine::Ref<Engine::Button> button;
    /// Each shown in place of an item. What they do is done by the cell's own button.
    Engine::Ref<AvatarGenericButton> shopButton, wardrobeButton, quitButton;
    Engine::Ref<Engine::SceneObject> priceDisplayObj;
    Engine::Ref<Engine::Text> priceDisplayText;
    /// Behind the price: of the item that is worn, and of the others.
    Engine::Ref<Engine::Graphic> priceDisplayBackground;
    Engine::Colour priceDisplayBackgroundHighlighted{1, 1, 1, 0.4f}, priceDisplayBackgroundDulled{0, 0, 0, 0.4f};

    std::optional<AvatarItemModelAndAsset> _item;
    Engine::AssetRef<Engine::Sprite> _initialSprite;
    /// Another one with each entry: a late picture of an earlier one is dropped.
    int _filling = 0;
    DESCRIBE(AvatarItemButton, (Engine::Component), image, button, shopButton, wardrobeButton, quitButton, priceDisplayObj,
             priceDisplayText, priceDisplayBackground, priceDisplayBackgroundHighlighted, priceDisplayBackgroundDulled,
             ApplyIsolatedThumbnail)
};

}
