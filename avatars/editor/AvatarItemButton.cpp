#include "avatars/editor/AvatarItemButton.h"

#include "avatars/editor/AvatarEditor.h"
#include "avatars/editor/BasicGridAdapter.h"
#include "engine/object/World.h"

namespace Kelvex::Avatar3D {

using namespace Engine;

void AvatarItemButton::OnCreated() {
    _initialSprite = image->GetSprite();
    button->onClick.Add({this, &AvatarItemButton::Press});
}

void AvatarItemButton::SetAvatarItem(const AvatarItemModelAndAsset& entry) {
    if (!_editor) _editor = World::Now().Find<AvatarEditor>();
    ++_filling;
    _item = entry;
    auto& code = entry.model.code;
    Object().SetName(code);
    bool isItem = true;
    for (auto& [object, name] : {std::pair{shopButton, AvatarEditor::ShopButton},
                                 std::pair{wardrobeButton, AvatarEditor::WardrobeButton},
                                 std::pair{quitButton, AvatarEditor::QuitButton}}) {
        bool isThis = !entry.asset && code == name;
        if (object) object->SetActive(isThis);
        isItem = isItem && !isThis;
    }
    image->Object().SetActive(isItem);
    bool isPriced = isItem && _editor && _editor->CurrentAvatarEditorMode() == AvatarEditorMode::Shop;
    if (priceDisplayObj) priceDisplayObj->SetActive(isPriced);
    if (isPriced && priceDisplayText) priceDisplayText->SetText(std::to_string(entry.model.price));
    SetHighlighted(isItem && _editor && _editor->IsSelected(entry));
    if (!isItem) return;
    image->SetSprite(_initialSprite);
    RequestThumbnailUpdate();
}

void AvatarItemButton::SetHighlighted(bool on) { button->SetChosen(on); }

void AvatarItemButton::RequestThumbnailUpdate() {
    if (!_editor || !_item || !_item->asset) return;
    _editor->GetItemThumbnail(*_item, Picture(), this);
}

void AvatarItemButton::ApplyIsolatedThumbnail() {
    auto rig = AvatarThumbnailsRig::OfScene();
    if (rig && _item && _item->asset) rig->GetIsolatedItemThumbnail(*_item, Picture(), false);
}

AvatarThumbnailsRig::OnPicture AvatarItemButton::Picture() {
    return {this, [this, filling = _filling](AssetRef<Sprite> sprite) {
                if (filling == _filling) SetThumbnail(sprite);
            }};
}

void AvatarItemButton::SetThumbnail(AssetRef<Sprite> sprite) {
    image->SetColour({1, 1, 1, sprite ? 1.0f : 0.0f});
    image->SetSprite(sprite);
}

void AvatarItemButton::Press() {
    if (!_editor || !_item || _editor->IsSecondTap()) return;
    auto item = *_item;
    if (item.asset) _editor->SelectItemButton(item, true, true);
    else if (item.model.code == AvatarEditor::QuitButton) _editor->OnQuitPressed();
    else _editor->SwitchAvatarEditorMode();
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
