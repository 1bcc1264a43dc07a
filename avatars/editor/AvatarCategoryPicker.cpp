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
        auto icon = object.FindBelow<Image>();
        auto label = object.FindBelow<Text>();
        icon->SetSprite(known->sprite);
        label->SetTerm("AvatarEditor/Category_" + name);
        object.Find<Button>()->onClick.Add({this, [this, index = int(_tabs.size())] { SelectItemAtIndex(index); }});
        _tabs.push_back({known->category, object, icon, label});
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
    onOpened(_tabs[std::size_t(index)].object);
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

void AvatarCategoryPicker::OnScroll(Vec2) {
    auto& view = *Rectangle::Of(pickerScroll->Object());
    float middle = view.Area().x + view.Size().x / 2;
    for (auto& tab : _tabs) {
        auto corners = Rectangle::Of(*tab.object)->WorldCorners();
        float way = std::abs(view.Object().PointToLocal((corners[0] + corners[2]) / 2.0f).x - middle);
        if (way > view.Size().x) continue;
        float near = std::clamp((minDistance - way) / minDistance, 0.0f, 1.0f), size = glm::mix(minSize, maxSize, near);
        Rectangle::Of(tab.icon->Object())->SetSize(Vec2(size));
        tab.icon->SetOpacity(glm::mix(minAlpha, 1.0f, near));
        tab.label->Object().SetLocalScale(size / minSize);
    }
}

REGISTER_TYPE(AvatarCategoryTab)
REGISTER_TYPE(AvatarCategoryPicker)

}
