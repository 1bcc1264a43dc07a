/*
 * Fills the cells of the editor's grid, which are used again for other entries. The adapter hands
 * an entry to SetAvatarItem, which shows either one of the plain buttons or an item with its
 * price, highlight and picture. Pictures come later through a callback that remembers for which
 * filling it was made, and a press on an item goes to the editor.
 */
#include "avatars/editor/AvatarItemButton.h"

#include "avatars/editor/AvatarEditor.h"
#include "avatars/editor/BasicGridAdapter.h"

namespace Kelvex::Avatar3D {

using namespace Engine;

namespace {
AvatarEditor& Editor() { return *EditorPage().avatarEditor; }
}

// Kept before a thumbnail replaces it, to be put back while the picture of the next item is
// awaited.
void AvatarItemButton::OnCreated() { _initialSprite = image->GetSprite(); }

void AvatarItemButton::SetAvatarItem(const AvatarItemModelAndAsset& entry) {
    // From here on, pictures still under way for the earlier entry no longer match.
    ++_filling;
    _item = entry;
    auto& code = entry.model.code;
    Object().SetName(code);
    struct Special {
        const Ref<AvatarGenericButton>& button;
        const char* code;
        void (AvatarEditor::*press)();
    };
    bool isItem = true;
    for (auto& special : {Special{shopButton, AvatarEditor::ShopButton, &AvatarEditor::SwitchAvatarEditorMode},
                          Special{wardrobeButton, AvatarEditor::WardrobeButton, &AvatarEditor::SwitchAvatarEditorMode},
                          Special{quitButton, AvatarEditor::QuitButton, &AvatarEditor::OnQuitPressed}}) {
        // The code alone does not decide: an item with an asset stays an item even if its code
        // were ShopButton.
        bool isThis = !entry.asset && code == special.code;
        special.button->Object().SetActive(isThis);
        if (isThis) special.button->AddButtonHandler({&Editor(), special.press});
        isItem = isItem && !isThis;
    }
    image->Object().SetActive(isItem);
    // Passing Wardrobe hides the price on a plain button, also while the shop is open.
    SetPriceDisplay(entry, isItem ? Editor().CurrentAvatarEditorMode() : AvatarEditorMode::Wardrobe);
    SetHighlighted(isItem && Editor().IsSelected(entry));
    if (!isItem) return;
    button->onClick.RemoveAll();
    button->onClick.Add({this, &AvatarItemButton::Press});
    image->SetSprite(_initialSprite);
    RequestThumbnailUpdate();
}

void AvatarItemButton::SetPriceDisplay(const AvatarItemModelAndAsset& item, AvatarEditorMode mode) {
    // What everybody has costs nothing.
    priceDisplayObj->SetActive(mode == AvatarEditorMode::Shop && item.model.price > 0);
    priceDisplayText->SetText(std::to_string(item.model.price));
}

void AvatarItemButton::SetHighlighted(bool on) {
    button->SetChosen(on);
    if (priceDisplayBackground)
        priceDisplayBackground->SetColour(on ? priceDisplayBackgroundHighlighted : priceDisplayBackgroundDulled);
}

void AvatarItemButton::RequestThumbnailUpdate() {
    if (_item && _item->asset) Editor().GetItemThumbnail(*_item, Picture(), this);
}

void AvatarItemButton::ApplyIsolatedThumbnail() {
    if (_item && _item->asset) EditorPage().thumbnailsRig->GetIsolatedItemThumbnail(*_item, Picture(), false);
}

AvatarThumbnailsRig::OnPicture AvatarItemButton::Picture() {
    // A picture asked for in filling 4 that arrives in filling 5 is dropped, or the cell would
    // show the wrong item.
    return {this, [this, filling = _filling](AssetRef<Sprite> sprite) {
                if (filling == _filling) SetThumbnail(sprite);
            }};
}

void AvatarItemButton::SetThumbnail(AssetRef<Sprite> sprite) {
    // Without a sprite the image turns fully transparent.
    image->SetColour({1, 1, 1, sprite ? 1.0f : 0.0f});
    image->SetSprite(sprite);
}

void AvatarItemButton::Press() {
    // Choosing it may fill the cell anew.
    if (auto item = *_item; !Editor().IsSecondTap()) Editor().SelectItemButton(item, true, true);
}

REGISTER_TYPE(AvatarItemButton)

}

namespace Kelvex::ListViews::Grids {

void MyGridItemViewsHolder::CollectViews() { avatarItemButton = Object().Find<Avatar3D::AvatarItemButton>(); }

void BasicGridAdapter::Fill(RowHolder& row) {
    static_cast<MyGridItemViewsHolder&>(row).avatarItemButton->SetAvatarItem(Data[row.Index()]);
}

REGISTER_TYPE(BasicGridAdapter)

}
