/*
 * Builds the wheel of category tabs and opens one when it is pressed, chosen by code or left
 * resting in the middle. All three ways go through the holder's event to SelectCategory, which
 * highlights the tab and tells the editor. The delayed opening shares one timer, which a direct
 * choice or a rebuild stops.
 */
#include "avatars/editor/AvatarCategoryPicker.h"

#include "avatars/editor/AvatarEditor.h"

namespace Kelvex::Avatar3D {

using namespace Engine;

void AvatarCategoryPicker::ClearCategories() {
    _selectionDelay.Stop();
    // The list is emptied first, so nothing finds a tab in it that is being destroyed.
    for (auto& tab : std::exchange(_tabs, {})) {
        // They keep their place until the end of the frame otherwise.
        tab->Object().SetActive(false);
        Destroy(tab->Object());
    }
}

void AvatarCategoryPicker::SetCategories(const std::vector<std::string>& categoryNames) {
    ClearCategories();
    for (auto& name : categoryNames) {
        auto known = std::ranges::find_if(avatarCategoryTabs, [&](auto& tab) { return NameOf(tab.category) == name; });
        if (known == avatarCategoryTabs.end()) continue;
        auto& object = Copy(*itemObject, itemParent.Get());
        auto button = object.Find<AvatarCategoryButton>();
        button->SetCategory(*known);
        // Count() is taken before the tab is added, so it is the tab's own place. If the first of
        // three names has no tab, the third gets index 1.
        button->AddButtonHandler({this, [this, index = Count()] { SelectItemAtIndex(index); }});
        auto tab = object.Find<AvatarCategoryTabHolder>();
        tab->categoryTab = *known;
        tab->AddButtonHandler({this, [this, tab] { SelectCategory(*tab); }});
        _tabs.push_back(tab);
    }
}

void AvatarCategoryPicker::SelectCategory(AvatarCategoryTabHolder& chosen) {
    for (auto& tab : _tabs) tab->Object().Find<AvatarCategoryButton>()->SetHighlighted(tab == &chosen);
    onOpened(chosen.Object());
    avatarEditor->SelectCategoryButton(chosen, true, true);
}

void AvatarCategoryPicker::SelectItemAtIndex(int index) {
    if (index < 0 || index >= Count()) return;
    // Otherwise a tab that rested there earlier could still open over this one.
    _selectionDelay.Stop();
    pickerScroll->ScrollTo(index);
    _tabs[std::size_t(index)]->SelectCategory();
}

bool AvatarCategoryPicker::TryToSelectItemWithCategory(AvatarItemCategory category) {
    auto found = std::ranges::find_if(_tabs, [&](auto& tab) { return tab->categoryTab.category == category; });
    if (found != _tabs.end()) SelectItemAtIndex(int(found - _tabs.begin()));
    return found != _tabs.end();
}

void AvatarCategoryPicker::OnSelected(const Ref<SceneObject>& element) {
    _selectionDelay.Stop();
    // Each new resting place restarts the half second, so only the last one opens.
    _selectionDelay = Animate::Call(*this, 0.5f, {this, [this, element] {
        auto tab = element ? element->Find<AvatarCategoryTabHolder>() : nullptr;
        // The open category is left alone, so a wheel that comes to rest on it doesn't open it
        // again.
        if (tab && NameOf(tab->categoryTab.category) != avatarEditor->SelectedCategory()) tab->SelectCategory();
    }});
}

void AvatarCategoryPicker::OnScroll(Vec2) {
    auto& view = *Rectangle::Of(pickerScroll->Object());
    float middle = view.Area().x + view.Size().x / 2;
    for (auto& tab : _tabs) {
        // Opposite corners, whose mean is the tab's centre.
        auto corners = Rectangle::Of(tab->Object())->WorldCorners();
        float way = std::abs(view.Object().PointToLocal((corners[0] + corners[2]) / 2.0f).x - middle);
        if (way > view.Size().x) continue;
        // Nearness runs from 1 in the middle to 0 at minDistance. With the default values, a tab
        // 130 away has 0.5, which makes its icon 52 large and 0.85 opaque.
        float near = std::clamp((minDistance - way) / minDistance, 0.0f, 1.0f), size = glm::mix(minSize, maxSize, near);
        auto& button = *tab->Object().Find<AvatarCategoryButton>();
        Rectangle::Of(button.Icon().Object())->SetSize(Vec2(size));
        button.Icon().SetOpacity(glm::mix(minAlpha, 1.0f, near));
        button.Name().Object().SetLocalScale(size / minSize);
    }
}

REGISTER_TYPE(AvatarCategoryPicker)

}
