#include "avatars/editor/AvatarCategoryPicker.h"

#include "avatars/editor/AvatarEditor.h"

namespace Kelvex::Avatar3D {

using namespace Engine;

void AvatarCategoryPicker::SetCategories(const std::vector<std::string>& categoryNames) {
    _selectionDelay.Stop();
    for (auto& tab : _tabs) {
        // They keep their place until the end of the frame otherwise.
        tab.object->SetActive(false);
        Destroy(tab.object);
    }
    _tabs.clear();
    for (auto& name : categoryNames) {
        auto known = std::find_if(avatarCategoryTabs.begin(), avatarCategoryTabs.end(),
                                  [&](auto& tab) { return NameOf(tab.category) == name; });
        if (known == avatarCategoryTabs.end()) continue;
        auto& object = Copy(*itemObject, itemParent.Get());
        object.SetName("Tab " + name);
        if (auto icon = object.Below("Icon")) icon->Find<Image>()->SetSprite(known->sprite);
        if (auto label = object.FindBelow<Text>(Also::Inactive)) label->SetTerm("AvatarEditor/Category_" + name);
        object.Find<Button>()->onClick.Add({this, [this, index = int(_tabs.size())] { SelectItemAtIndex(index); }});
        _tabs.push_back({known->category, object});
    }
}

void AvatarCategoryPicker::Highlight(std::size_t index) {
    for (std::size_t i = 0; i < _tabs.size(); ++i) _tabs[i].object->Find<Button>()->SetChosen(i == index);
}

void AvatarCategoryPicker::SelectItemAtIndex(int index) {
    if (index < 0 || index >= int(_tabs.size())) return;
    _selectionDelay.Stop();
    Highlight(std::size_t(index));
    pickerScroll->ScrollTo(index);
    avatarEditor->SelectCategoryButton(_tabs[std::size_t(index)].category, true, true);
}

bool AvatarCategoryPicker::TryToSelectItemWithCategory(AvatarItemCategory category) {
    for (std::size_t i = 0; i < _tabs.size(); ++i)
        if (_tabs[i].category == category) return SelectItemAtIndex(int(i)), true;
    return false;
}

void AvatarCategoryPicker::OnSelected(const Ref<SceneObject>& element) {
    _selectionDelay.Stop();
    _selectionDelay = Animate::Call(*this, 0.5f, {this, [this, element] {
        for (std::size_t i = 0; i < _tabs.size(); ++i)
            if (_tabs[i].object == element && NameOf(_tabs[i].category) != avatarEditor->SelectedCategory())
                SelectItemAtIndex(int(i));
    }});
}

REGISTER_TYPE(AvatarCategoryTab)
REGISTER_TYPE(AvatarCategoryPicker)

}
