#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "games/dressup/players/DressUpPlayer.h"

namespace Kelvex::Games::DressUp {

/// A cell of the wardrobe, with something to wear in it: to be dragged onto somebody, or tapped twice. While its thing's
/// picture is on its way it is empty.
class DressUpClothesPanel : public Component, public IPointerDown, public IPointerHeld, public IPointerUp, public IPointerClick {
public:
    /// From a finger, and for the double click.
    using Action = Callback<DressUpClothesPanel&, PointerEvent&>;
    void SetButtonAction(Action doubleClick, Action select, Action drag, Action deselect);

    /// Nothing is in it.
    void Clear();
    void SetClothingItemPanel(const AssetRef<Sprite>& picture, const Item& item);
    void ShowClothesScore(int score, bool show);
    void SetPrimarySecondaryColour(const std::string& primaryHex, const std::string& secondaryHex) { primaryColour = primaryHex, secondaryColour = secondaryHex; }
    const std::string& GetPrimaryColour() const { return primaryColour; }
    const std::string& GetSecondaryColour() const { return secondaryColour; }
    const Item& GetAvatarItemAsset() const { return avatarItemAsset; }
    AssetRef<Sprite> Picture() const { return clothingImage->GetSprite(); }

    void OnPointerDown(PointerEvent& event) override { _select(*this, event); }
    void OnPointerHeld(PointerEvent& event) override { _drag(*this, event); }
    void OnPointerUp(PointerEvent& event) override { _deselect(*this, event); }
    void OnPointerClick(PointerEvent& event) override;

    /// Counts what was put in: a picture that was asked for before is no longer wanted.
    int Filling = 0;

private:
    Ref<Image> clothingImage;
    Ref<Text> clotheScoreText;
    Ref<Button> panelButton;
    /// Two clicks within so many seconds are one double click.
    float interval = 0.4f;

    Item avatarItemAsset;
    std::string primaryColour, secondaryColour;
    double lastClick = -1;
    Action _doubleClick, _select, _drag, _deselect;
    DESCRIBE(DressUpClothesPanel, (Component), clothingImage, clotheScoreText, panelButton, interval)
};

}
