#pragma once
#include "avatars/editor/AvatarCategoryTabs.h"
#include "core/ui/lists/PickerWheel.h"
#include "engine/animation/Animate.h"

namespace Kelvex::Avatar3D {

class AvatarEditor;

/// The wheel of tabs: one for each category that has something to offer.
class AvatarCategoryPicker : public Engine::Component {
public:
    void ClearCategories();
    /// In this order. Those that have no tab are passed over.
    void SetCategories(const std::vector<std::string>& categoryNames);
    int Count() const { return int(_tabs.size()); }
    void SelectItemAtIndex(int index);
    /// False when there is no such tab.
    bool TryToSelectItemWithCategory(AvatarItemCategory category);
    /// A tab has come to rest in the middle: it opens after a moment.
    void OnSelected(const Engine::Ref<Engine::SceneObject>& element);
    /// The farther from the middle, the smaller and fainter tabs are.
    void OnScroll(Engine::Vec2);
    /// Which one is open now.
    Engine::Event<Engine::Ref<Engine::SceneObject>> onOpened;

private:
    void SelectCategory(AvatarCategoryTabHolder& tab);

    Engine::Ref<AvatarEditor> avatarEditor;
    /// A tab: with an AvatarCategoryTabHolder and an AvatarCategoryButton.
    Engine::Ref<Engine::SceneObject> itemObject, itemParent;
    std::vector<AvatarCategoryTab> avatarCategoryTabs;
    Engine::Ref<ListViews::PickerWheel> pickerScroll;
    /// As far from the middle icons are smallest and faintest.
    float minDistance = 260, minAlpha = 0.7f, minSize = 48, maxSize = 56;

    std::vector<Engine::Ref<AvatarCategoryTabHolder>> _tabs;
    Engine::Animation _selectionDelay;
    DESCRIBE(AvatarCategoryPicker, (Engine::Component), avatarEditor, itemObject, itemParent, avatarCategoryTabs, pickerScroll,
             minDistance, minAlpha, minSize, maxSize, onOpened, OnSelected, OnScroll)
};

}
