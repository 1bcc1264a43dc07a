/*
 * Holds one thing to wear with its picture, and passes pointer events to the actions that its
 * owner sets after making the cell. Clear empties it until SetClothingItemPanel fills it again.
 */
#include "games/dressup/clothes/DressUpClothesPanel.h"

namespace Kelvex::Games::DressUp {

REGISTER_TYPE(DressUpClothesPanel)

void DressUpClothesPanel::SetButtonAction(Action doubleClick, Action select, Action drag, Action deselect) {
    _doubleClick = std::move(doubleClick), _select = std::move(select), _drag = std::move(drag), _deselect = std::move(deselect);
}

void DressUpClothesPanel::Clear() {
    ++Filling;
    // Without an item the owner ignores presses and double clicks on this cell.
    avatarItemAsset = nullptr;
    clothingImage->SetOn(false);
    clotheScoreText->Object().SetActive(false);
    panelButton->SetInteractable(false);
}

void DressUpClothesPanel::SetClothingItemPanel(const AssetRef<Sprite>& picture, const Item& item) {
    avatarItemAsset = item;
    clothingImage->SetSprite(picture);
    clothingImage->SetOn(true);
    panelButton->SetInteractable(true);
    Animate::Punch(clothingImage->Object(), Animate::Of::Scale, Vec3(0.15f), 0.25f, 4, 0);
}

void DressUpClothesPanel::ShowClothesScore(int score, bool show) {
    clotheScoreText->Object().SetActive(show);
    clotheScoreText->SetText(std::to_string(score));
}

void DressUpClothesPanel::OnPointerClick(PointerEvent& event) {
    // A lastClick of -1 means no click yet; with 0.4 seconds, clicks at 10.0 and 10.3 make a
    // double click.
    if (lastClick >= 0 && Time::RealSeconds() < lastClick + interval) _doubleClick(*this, event);
    else lastClick = Time::RealSeconds();
}

}
